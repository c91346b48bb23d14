// Prices that the phone takes itself once the server has agreed. Until it does, its castle still shows the old stock, and a
// second tap would pay with the same iron: so what was agreed is remembered until the phone knows of it.
import { adet } from "../../harita/core/yardimci";
import type { Dunya } from "../dunya";
import type { BedelK, Oyuncu } from "../tipler";
import { Ret } from "../yol";

export type Bedel = Partial<Omit<BedelK, "olay">>;

export function bedelAl(dunya: Dunya, h: Oyuncu, bedel: Bedel, yetmez = new Ret(402, "Kaynak yetmiyor")): void {
  const d = dunya.guncel(h);
  const bekleyen = (h.bedeller ?? []).filter(({ olay }) => olay > h.tamam);
  const borc = (k: keyof Bedel) => bekleyen.reduce((t, b) => t + b[k], 0);
  const stok = { dem: d.dem, ate: d.ate, ikalkan: adet(d.canta.ikalkan) };
  const yeni = { dem: 0, ate: 0, ikalkan: 0, ...bedel };
  for (const k of ["dem", "ate", "ikalkan"] as const) if (yeni[k] && stok[k] - borc(k) < yeni[k]) throw yetmez;
  // An event without content: it comes along with this reply, and the next state that the phone sends tells that it has both.
  dunya.olayEkle(h, { tip: "odul" });
  const olay = dunya.olaylar.get(h.id)?.at(-1)?.id ?? 0;
  h.bedeller = [...bekleyen, { olay, ...yeni }];
  dunya.oyuncular.set(h.id, h);
}
