// The start screen: its table of contents. What stands here runs in this order.
import "./start/acilis.css";
import { baslat } from "./shell/baslat";
import { hesapKopyaKur, oynaKur, oyundaKur, yaziKur } from "./start/acilis";
import { formKur } from "./start/acilis-form";

baslat([yaziKur, oyundaKur, hesapKopyaKur, formKur, oynaKur]);
