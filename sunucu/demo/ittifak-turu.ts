// What the neighbours do in their alliances: rallies, help, towers.
import type { YardimTuru } from "../../harita/core/sozlesme";
import type { Dunya } from "../dunya";
import { seviyesi } from "../hesap/kale-ozeti";
import { basvuruKabul } from "../ittifak/katilim";
import { kuleCanMax } from "../ittifak/kule";
import { sinir, uyeleri, uyeSayisi } from "../ittifak/uyelik";
import { yardimEt } from "../ittifak/yardim";
import { yardimIste } from "../ittifak/yardim-istegi";
import { BV } from "../kural";
import { kalkani } from "../savas/hedef";
import { kusatmaGuncelle } from "../savas/kule-savasi";
import type { Oyuncu } from "../tipler";
import { SAAT } from "../yol";
import { botOrdusu, type Zar } from "./botlar";
import { duranKoy, topluKur } from "./ittifaklar";
import { soyle } from "./konusma";
import { sec } from "./ortak";
import { TOPLUYA_KATILDIM } from "./sozler";

/** Rallies of the neighbours that can be joined, or were a moment ago. */
const ACIK_TOPLU = 2;

/** Allies come to a rally of the own alliance, and open one now and then. */
export function toplular(dunya: Dunya, bot: Oyuncu[], simdi: number, zar: Zar): void {
  for (const t of dunya.toplular.values()) {
    const kurucu = dunya.oyuncular.get(t.hesap);
    const eksik = t.sefer === undefined && t.kalkis > simdi + 5000 && t.uyeler.length < Math.min(t.kisi, 5);
    if (!eksik || zar() > 0.25) continue;
    const b = sec(
      zar,
      bot.filter((x) => x.ittifak === kurucu?.ittifak && !t.uyeler.some((u) => u.hesap === x.id)),
    );
    if (!b) continue;
    const { koc, at } = botOrdusu(seviyesi(b), 0.3);
    const uye = { hesap: b.id, ordu: { koc, at }, varis: simdi };
    dunya.toplular.set(t.id, { ...t, uyeler: [...t.uyeler, uye] });
    if (kurucu && !kurucu.bot) soyle(dunya, b, b.ittifak, TOPLUYA_KATILDIM, { ad: dunya.adi(kurucu) }, zar);
  }
  const [krt, asl] = [...dunya.ittifaklar.values()];
  const acik = [...dunya.toplular.values()].filter((t) => dunya.oyuncular.get(t.hesap)?.bot);
  if (!krt || !asl || acik.length >= ACIK_TOPLU || zar() > 0.02) return;
  const h = sec(
    zar,
    bot.filter((b) => b.ittifak === krt.id && seviyesi(b) > 10 && !acik.some((t) => t.hesap === b.id)),
  );
  const hedef = sec(
    zar,
    bot.filter((b) => b.ittifak === asl.id && seviyesi(b) > BV.YENI_KORUMA && !kalkani(dunya, b, simdi)),
  );
  if (h && hedef) topluKur(dunya, h, hedef, acik.some((t) => t.kisi === 10) ? 3 : 10);
}

const ISLER: [YardimTuru, string][] = [
  ["insaat", "depo"],
  ["insaat", "koc"],
  ["egitim", "at"],
  ["egitim", "ari"],
  ["arastirma", "koc"],
];
const ACIK_ISTEK = 3;
const KARAR_MS = 20_000;
/** One of them helps the players of his alliance, another one needs help himself. */
export function yardimlasma(dunya: Dunya, bot: Oyuncu[], simdi: number, zar: Zar): void {
  for (const i of dunya.ittifaklar.values()) {
    const uyeler = bot.filter((b) => b.ittifak === i.id);
    if (!uyeler.length || uyeler.length === uyeSayisi(i)) continue; // nobody is there to see it
    const [eden, isteyen] = [sec(zar, uyeler)!, sec(zar, uyeler)!];
    if (zar() < 0.15) yardimEt(dunya, i, eden, (o) => !o.bot);
    const acik = uyeler.filter((b) => dunya.yardimlar.get(b.id)?.some((y) => y.bitis > simdi)).length;
    if (acik >= ACIK_ISTEK || zar() > 0.05) continue;
    const [tur, kod] = sec(zar, ISLER)!;
    yardimIste(dunya, isteyen, tur, kod, Math.round(600 + 2400 * zar()));
  }
}

/** Their leaders welcome players who apply, after a moment. */
export function basvurular(dunya: Dunya, simdi: number): void {
  for (const b of dunya.basvurular.values()) {
    const o = dunya.oyuncular.get(b.hesap);
    const i = dunya.ittifaklar.get(b.ittifak);
    const lider = i && uyeleri(dunya, i).find((u) => u.bot && i.uyeler[u.id]!.rol === "Kurucu");
    if (lider && o && !o.bot && simdi - b.z > KARAR_MS && uyeSayisi(i) < sinir(i)) basvuruKabul(dunya, i, lider, o);
  }
}

/** Towers fall and rise again; now and then one is besieged or raises its shield. */
export function kuleler(dunya: Dunya, bot: Oyuncu[], simdi: number, zar: Zar): void {
  const kusatma = [...dunya.duranlar.values()].some((d) => d.kusatma);
  for (const i of dunya.ittifaklar.values()) {
    const uyeler = bot.filter((b) => b.ittifak === i.id).sort((a, b) => seviyesi(b) - seviyesi(a));
    const [lider] = uyeler;
    if (!lider) continue;
    if (!i.kule) {
      const depo = { dem: 600_000, ate: 500_000 };
      const kule = { x: lider.x! + 18, y: lider.y! + 12, sv: 2, t: simdi, kalkan: 0, depo };
      dunya.ittifaklar.set(i.id, { ...i, kule: { ...kule, can: kuleCanMax(kule) } });
    } else if (i.kisa === "BOZ" && i.kule.kalkan <= simdi && zar() < 0.01)
      dunya.ittifaklar.set(i.id, { ...i, kule: { ...i.kule, kalkan: simdi + 8 * SAAT } });
    else if (i.kisa === "AYI" && !kusatma && zar() < 0.005) {
      const asl = [...dunya.ittifaklar.values()].find((x) => x.kisa === "ASL");
      for (const b of bot.filter((x) => x.ittifak === asl?.id).slice(0, 2)) duranKoy(dunya, b, i.kisa, true);
      kusatmaGuncelle(dunya, i);
    }
  }
}
