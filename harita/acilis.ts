// The start screen: its table of contents. What stands here runs in this order.
import "./shell/temel.css";
import "./start/acilis.css";
import { baslat } from "./shell/baslat";
import { sesKur } from "./shell/ses";
import { simgeYaziKur } from "./shell/simge-yazi";
import { oynaKur, oyundaKur, telefonKur, yaziKur } from "./start/acilis";
import { formKur } from "./start/acilis-form";

baslat([yaziKur, oyundaKur, telefonKur, formKur, oynaKur, sesKur, simgeYaziKur]);
