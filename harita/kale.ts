import { baslat } from "./shell/baslat";

baslat([]);
