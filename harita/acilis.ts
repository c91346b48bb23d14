// The start screen: its table of contents. What stands here runs in this order.
import "./shell/temel.css";
import "./start/acilis.css";
import { depo } from "./core/yardimci";
import { baslat } from "./shell/baslat";
import { ciftDokunusKur } from "./shell/cift-dokunus";
import { rakamKur } from "./shell/rakam";
import { sesKur } from "./shell/ses";
import { simgeYaziKur } from "./shell/simge-yazi";
import { sonrakiGetir } from "./shell/sonraki";
import { oynaKur, oyundaKur, telefonKur, yaziKur } from "./start/acilis";
import { formKur } from "./start/acilis-form";

/** Who has a companion goes straight to his castle. */
const sonrakiler = () => sonrakiGetir(...(depo.oku("brenvald_yoldas") ? [] : ["yoldas"]), "kale");
baslat([ciftDokunusKur, yaziKur, oyundaKur, telefonKur, formKur, rakamKur, oynaKur, sesKur, simgeYaziKur, sonrakiler]);
