// The map's place until there is one.
import "./shell/temel.css";
import "./start/harita-yakinda.css";
import { baslat } from "./shell/baslat";
import { cerceveKur } from "./shell/cerceve";

baslat([cerceveKur]);
