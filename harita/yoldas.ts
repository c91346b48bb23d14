// The companion choice: its table of contents. What stands here runs in this order.
import "./shell/temel.css";
import "./start/yoldas.css";
import { baslat } from "./shell/baslat";
import { cerceveKur } from "./shell/cerceve";
import { ciftDokunusKur } from "./shell/cift-dokunus";
import { diyalogKur } from "./shell/diyalog";
import { kesKur } from "./shell/kes";
import { sesKur } from "./shell/ses";
import { simgeYaziKur } from "./shell/simge-yazi";
import { sonrakiGetir } from "./shell/sonraki";
import { yoldasKur } from "./start/yoldas";

baslat([ciftDokunusKur, cerceveKur, kesKur, diyalogKur, yoldasKur, sesKur, simgeYaziKur, () => sonrakiGetir("kale")]);
