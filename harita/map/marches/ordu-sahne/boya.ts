// What the scene paints itself, once for each use: its damage numbers and the arrow.

import { yaziTipi } from "../../engine/yazi";
import { type Firca, yuzeyAc } from "../../engine/yuzey";

type Tuval = Firca["canvas"];

/** `boy` is the height of the letters; the picture is `YAZI_PAY` times as high. */
export const YAZI_PAY = 1.6;
export function yaziBoya(metin: string, boy: number, kritik: boolean): Tuval {
  const tip = yaziTipi(boy, 900);
  const olcu = yuzeyAc(1, 1);
  olcu.font = tip;
  const g = yuzeyAc(Math.ceil(olcu.measureText(metin).width + 0.6 * boy), Math.ceil(YAZI_PAY * boy));
  const { width, height } = g.canvas;
  g.font = tip;
  g.textAlign = "center";
  g.textBaseline = "middle";
  g.lineJoin = "round";
  g.lineWidth = 0.2 * boy;
  g.strokeStyle = "#3a1606";
  g.shadowColor = "rgba(0,0,0,.55)";
  g.shadowBlur = 0.12 * boy;
  g.shadowOffsetY = 0.06 * boy;
  g.strokeText(metin, width / 2, height / 2);
  g.shadowColor = "transparent";
  const renk = g.createLinearGradient(0, height / 2 - 0.4 * boy, 0, height / 2 + 0.4 * boy);
  renk.addColorStop(0, kritik ? "#fff" : "#fff6b8");
  renk.addColorStop(1, kritik ? "#ff8a1e" : "#ffc21e");
  g.fillStyle = renk;
  g.fillText(metin, width / 2, height / 2);
  return g.canvas;
}

const SAP = 18;
const IZ = 2.6 * SAP;
const UC = 6;
/** The share of the arrow's picture that lies behind its head, and its length. */
export const OK_UC = (IZ + SAP) / (IZ + SAP + UC);
export const OK_BOY = IZ + SAP + UC;
/** The shaft with its head, and the faint streak that it leaves; it flies to the right. */
export function okBoya(d: number): Tuval {
  const g = yuzeyAc(Math.ceil(OK_BOY * d), Math.ceil(6 * d));
  g.scale(d, d);
  const iz = g.createLinearGradient(0, 0, IZ, 0);
  iz.addColorStop(0, "rgba(255,220,160,0)");
  iz.addColorStop(1, "rgba(255,220,160,.4)");
  g.fillStyle = iz;
  g.fillRect(0, 2.5, IZ, 1);
  g.fillStyle = "#5a3416";
  g.fillRect(IZ, 2.1, SAP, 1.8);
  g.fillStyle = "#e8ecf4";
  g.beginPath();
  g.moveTo(OK_BOY, 3);
  g.lineTo(IZ + SAP, 0.4);
  g.lineTo(IZ + SAP, 5.6);
  g.fill();
  return g.canvas;
}
