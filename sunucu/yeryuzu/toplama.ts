// Armies at work in mines: one owner a mine, and nobody digs faster, or more, than his army can.
import { retYazisi } from "../../harita/core/retler";
import type { Durum, Ordu } from "../../harita/core/tipler";
import { adet, arasi } from "../../harita/core/yardimci";
import { EN_UZUN_YOL_SN } from "../../harita/core/yol-suresi";
import { pencereNo } from "../../harita/map/dunya/tohum";
import type { Dunya } from "../dunya";
import { haritadaOl } from "../hesap/engel";
import { BV } from "../kural";
import { disaridaSay, eveDonuyor } from "../savas/evde";
import { dostGelir } from "../savas/saflar";
import { orduAl, yolSuresi } from "../savas/sefer";
import type { Oyuncu, ToplamaK } from "../tipler";
import { hesapli, Ret, SAAT, sureyeSigdir } from "../yol";

/** What the phone plans may differ from the server's plan by this much: its castle is a little newer. */
const PAY = 1.1;
const EN_UZUN_MS = 48 * SAAT;
/** Phone and server may differ by this much over when an army began. */
const YOLDA_MS = 10_000;
export const KAYNAKLAR = ["dem", "ate", "gum"] as const;

/** Players stand on whole points, mines between them. */
const yeri = (mx: number, my: number) => `${Math.round(mx)},${Math.round(my)}`;
const kapasite = ({ tur, sv }: Pick<ToplamaK, "tur" | "sv">) =>
  Math.round(BV.kaynakMiktar(sv) * BV.kaynakKat({ tur, sv }));

function alinan(dunya: Dunya, mx: number, my: number): number {
  const a = dunya.alinanlar.get(yeri(mx, my));
  return a?.pen === pencereNo() ? a.alinan : 0;
}
/** Ends a gathering and takes what was dug out of the mine; gives as much as was still in there. */
export function kazilan(dunya: Dunya, t: ToplamaK, miktar: number): number {
  dunya.toplamalar.delete(t.id);
  const { mx, my } = t;
  const eski = alinan(dunya, mx, my);
  const n = Math.max(0, Math.min(Math.floor(miktar), kapasite(t) - eski));
  if (n) dunya.alinanlar.set(yeri(mx, my), { pen: pencereNo(), mx, my, alinan: eski + n });
  return n;
}
/** Ends a gathering and pays for it. */
function toplamaBitir(dunya: Dunya, t: ToplamaK, miktar: number): void {
  const n = kazilan(dunya, t, miktar);
  const h = dunya.oyuncular.get(t.hesap);
  if (n && h) dunya.olayEkle(h, { tip: "toplama", toplamaId: t.id, delta: { [KAYNAKLAR[t.tur]]: n } });
}
/** Its time is up. */
export function toplamaDoldu(dunya: Dunya, t: ToplamaK): void {
  const h = dunya.oyuncular.get(t.hesap);
  toplamaBitir(dunya, t, h?.bot ? 0 : t.miktar); // demo players leave the few mines around them to those who play
  if (!h || h.x === null || h.y === null) return;
  const yol = yolSuresi(h, dunya.bak(h), Math.hypot(t.mx - h.x, t.my - h.y), "toplama");
  const olay = dunya.olaylar.get(h.id)?.findLast((o) => "toplamaId" in o && o.toplamaId === t.id);
  eveDonuyor(dunya, h, t.ordu, yol, olay, t.dostlu);
}
/** The phone ends it; no more than can have been dug by now is paid. */
export function toplamaKes(dunya: Dunya, t: ToplamaK, istenen: unknown, odul = true): void {
  const gecen = arasi((Date.now() + YOLDA_MS - t.bas) / Math.max(1, t.bit - t.bas), 0, 1);
  (odul ? toplamaBitir : kazilan)(dunya, t, Math.min(adet(istenen), t.miktar * gecen));
}

function planla(d: Durum, t: Pick<ToplamaK, "tur" | "sv">, ordu: Ordu, dostlu: boolean) {
  const { hedefMiktar, sure } = BV.toplamaHesap(t, ordu, dostlu, d);
  return { miktar: hedefMiktar * BV.kaynakKat(t) * PAY, sure: sure / PAY };
}
const benim = (dunya: Dunya, h: Oyuncu, id: unknown): ToplamaK | undefined => {
  const t = dunya.toplamalar.get(Number(id));
  return t?.hesap === h.id ? t : undefined;
};

export const TOPLAMA = {
  ...hesapli("POST /toplama/basla", (h, g, { dunya, anahtar: telefon }) => {
    const [mx, my, sv, tur] = [g.mx, g.my, g.sv, g.tur].map(Number) as [number, number, number, 0 | 1 | 2];
    if (![mx, my].every(Number.isFinite) || !KAYNAKLAR[tur] || !BV.TOPLAMA_SAAT[sv]) throw new Ret(400, "Geçersiz");
    haritadaOl(h);
    const burada = [...dunya.toplamalar.values()].filter((t) => yeri(t.mx, t.my) === yeri(mx, my));
    if (burada.some((t) => t.hesap !== h.id)) throw new Ret(409, retYazisi("madenDolu"));
    const d = dunya.guncel(h);
    // The phone then digs on its own, and is paid for less: `/kazanc`.
    if (disaridaSay(dunya, h) >= BV.orduHakki(d)) throw new Ret(409, "Ordu hakkın dolu");
    const ordu = orduAl(dunya, h, d, g.ordu, {}); // they may have left already
    const plan = planla(d, { tur, sv }, ordu, g.dostlu === true);
    // A second army of his digs what the first one leaves.
    const bos = burada.reduce((n, t) => n - t.miktar, kapasite({ tur, sv }) - alinan(dunya, mx, my));
    const miktar = Math.round(arasi(adet(g.miktar), 0, Math.max(0, Math.min(bos, plan.miktar))));
    // An army that was there before its phone could say so has dug already: that time must have passed.
    const gereken = plan.sure * Math.min(1, miktar / Math.max(1, plan.miktar / PAY));
    // Nobody else can dig there meanwhile: a soldier with a shovel does not keep a mine for days.
    const sure = arasi(adet(g.sure), 3, Math.max(60, 2 * plan.sure));
    const kazildi = 1000 * Math.max(0, PAY * gereken - sure);
    if (kazildi) sureyeSigdir(h, "topla", kazildi / 5);
    const simdi = Date.now();
    const varis = g.varildi ? simdi : simdi + 1000 * arasi(adet(g.yol), 1, EN_UZUN_YOL_SN);
    const oto = g.oto === 1;
    const id = dunya.no("toplama");
    const zaman = { bas: varis - kazildi, bit: varis + Math.min(1000 * sure, EN_UZUN_MS) };
    const kayit = { id, hesap: h.id, mx, my, tur, sv, ordu, miktar, ...zaman };
    const dostlu = g.dostlu === true && dostGelir(dunya, h, d);
    dunya.toplamalar.set(id, {
      ...kayit,
      ...(oto && { oto }),
      ...(dostlu && { dostlu }),
      ik: String(g.ik ?? "").slice(0, 60),
      telefon,
    });
    return { id, miktar, ordu, ...(oto && { oto: 1 as const }) };
  }),
  ...hesapli("POST /toplama/bitir", (h, g, { dunya }) => {
    const t = benim(dunya, h, g.id);
    if (!t) return {}; // the server ended and paid it
    toplamaKes(dunya, t, g.miktar, !!g.odul);
    return {};
  }),
  ...hesapli("POST /toplama/kisalt", (h, g, { dunya }) => {
    const t = benim(dunya, h, g.id);
    if (!t) return {};
    const simdi = Date.now();
    // Where the line was dead, it was paid for some time ago.
    const an = simdi - Math.min(1000 * adet(g.gec), EN_UZUN_MS);
    // Half of what is left can be bought off; an army that arrived early has its whole work before it.
    const enAz = Math.min((t.bit - an) / 2 / PAY, t.bit - t.bas);
    const bit = Math.min(t.bit, an + Math.max(enAz, 1000 * adet(g.kalan)));
    const kesilen = t.bit - bit;
    if (kesilen) sureyeSigdir(h, "topla", kesilen / 5); // only its phone knows whether it was paid for
    dunya.toplamalar.set(t.id, { ...t, bit, bas: Math.min(t.bas - kesilen, simdi) }); // what was bought counts as dug
    return {};
  }),
};
/** Six-hour windows that are over are forgotten. */
export function eskiYataklar(dunya: Dunya): void {
  const pen = pencereNo();
  for (const [k, a] of dunya.alinanlar) if (a.pen !== pen) dunya.alinanlar.delete(k);
}
