// The companion choice: its table of contents. What stands here runs in this order.
import "./start/yoldas.css";
import { baslat } from "./shell/baslat";
import { yoldasKur } from "./start/yoldas";

baslat([yoldasKur]);
