// Towers: who beats the garrison stays and tears the tower down, unless the alliance drives him away.
import { orduTopla } from "../../harita/core/kural/birlikler";
import type { KuleGozcuRaporu } from "../../harita/core/tipler";
import { askerToplam, isim, tr } from "../../harita/core/yardimci";
import type { Dunya } from "../dunya";
import { gunlugeYaz } from "../ittifak/gunluk";
import { kuleCan, kuleCanMax, kusatanlar } from "../ittifak/kule";
import { BV } from "../kural";
import type { DuranK, IttifakK, Oyuncu } from "../tipler";
import { DK } from "../yol";
import { type AcikSonuc, acikSavas, duranaAnlat, saldiranaAnlat } from "./acik-savas";
import { Donus } from "./donus";
import type { Hedef, Varis } from "./hedef";
import { duranlar } from "./saflar";
import { bosMu, kalanOrdu } from "./savas";

/** Health that one soldier tears down in a minute. */
const YIKIM_DK = 5;

/** How long the tower stands, after an army has come or gone. */
export function kusatmaGuncelle(dunya: Dunya, ittifak: IttifakK): void {
  const kule = ittifak.kule;
  if (!kule) return;
  const simdi = Date.now();
  const asker = kusatanlar(dunya, ittifak.kisa).reduce((t, d) => t + askerToplam(d.ordu), 0);
  Object.assign(kule, { can: kuleCan(kule, simdi), t: simdi });
  if (asker) {
    kule.yikimBas ??= simdi;
    const enErken = kule.yikimBas + BV.IK_YIKIM_EN_AZ_DK * DK;
    kule.yikim = Math.max(enErken, simdi + (kule.can / (YIKIM_DK * asker)) * DK);
  } else {
    kule.yikim = undefined;
    kule.yikimBas = undefined;
  }
  dunya.ittifaklar.set(ittifak.id, ittifak);
}

interface Duran {
  d: DuranK;
  h: Oyuncu;
  ordu: DuranK["ordu"];
}
const sahipli = (dunya: Dunya, liste: DuranK[]): Duran[] =>
  liste.flatMap((d) => {
    const h = dunya.oyuncular.get(d.hesap);
    return h ? { d, h, ordu: d.ordu } : [];
  });
/** The standing armies after a battle: the beaten go home, the others stay with whom they have left. */
function durananlar(dunya: Dunya, liste: Duran[], { s, savunma }: AcikSonuc, hedef: Hedef): void {
  liste.forEach(({ d, h }, i) => {
    const satir = s.destek[i]!;
    const kalan = kalanOrdu(satir);
    const bitti = s.kazandi || bosMu(kalan);
    if (bitti) dunya.duranlar.delete(d.sefer);
    else dunya.duranlar.set(d.sefer, { ...d, ordu: kalan });
    const tip = bitti || d.kusatma ? "kuleBirlik" : "kuleGarnizon";
    duranaAnlat(dunya, h, satir, savunma, hedef, { tip, sefer: d.sefer, kalan, bitti });
  });
}

const saldiranAdi = (dunya: Dunya, h: Oyuncu): string =>
  isim([dunya.etiket(h) && `[${dunya.etiket(h)}]`, dunya.adi(h)].filter(Boolean).join(" "));

export function kuleyeVardi({ dunya, sefer, h, hedef }: Varis): void {
  const ittifak = hedef.ittifak!;
  const kule = ittifak.kule!;
  const kurtarma = h.ittifak === ittifak.id;
  if (!kurtarma && kule.kalkan > sefer.varis) throw new Donus("Kulenin kalkanı açık");
  const karsi = sahipli(
    dunya,
    kurtarma ? kusatanlar(dunya, ittifak.kisa) : duranlar(dunya, (yer) => yer.kule === ittifak.kisa),
  );
  if (kurtarma && !karsi.length) throw new Donus("Kule kuşatma altında değil");

  const sonuc = acikSavas(dunya, sefer, h, hedef, kurtarma ? "kusatma" : "kule", karsi);
  durananlar(dunya, karsi, sonuc, hedef);
  const isgal = sonuc.s.kazandi && !kurtarma;
  if (isgal)
    dunya.duranlar.set(sefer.id, { sefer: sefer.id, hesap: h.id, yer: sefer.hedef, ordu: sonuc.kalan, kusatma: true });
  kusatmaGuncelle(dunya, ittifak);
  if (kurtarma && sonuc.s.kazandi) gunlugeYaz(dunya, ittifak, `🗼 ${isim(dunya.adi(h))} kuşatmayı kırdı`);
  if (!isgal) return saldiranaAnlat(dunya, sefer, h, sonuc);
  gunlugeYaz(dunya, ittifak, `⚔️ ${saldiranAdi(dunya, h)} kuleyi kuşattı`);
  const yikimDk = Math.ceil(((kule.yikim ?? 0) - Date.now()) / DK);
  const rapor = { ...sonuc.rapor, kule: true as const, yikimDk };
  saldiranaAnlat(dunya, sefer, h, { ...sonuc, rapor }, { tip: "kuleIsgal", kalan: sonuc.kalan });
}

/** A garrison stays, once it has beaten who stands around the tower. */
export function garnizonVardi({ dunya, sefer, h, hedef }: Varis): void {
  const ittifak = hedef.ittifak!;
  if (h.ittifak !== ittifak.id) throw new Donus("Bu kule ittifakının değil");
  const karsi = sahipli(dunya, kusatanlar(dunya, ittifak.kisa));
  const yerles = (ordu: DuranK["ordu"]) =>
    dunya.duranlar.set(sefer.id, { sefer: sefer.id, hesap: h.id, yer: sefer.hedef, ordu });
  if (!karsi.length) {
    yerles(sefer.ordu);
    return dunya.olayEkle(h, { tip: "destek", sefer: sefer.id });
  }
  const sonuc = acikSavas(dunya, sefer, h, hedef, "kusatma", karsi);
  durananlar(dunya, karsi, sonuc, hedef);
  const { kazandi } = sonuc.s;
  if (kazandi) yerles(sonuc.kalan);
  kusatmaGuncelle(dunya, ittifak);
  const tip = kazandi ? "kuleGarnizon" : "kuleBirlik";
  saldiranaAnlat(dunya, sefer, h, sonuc, { tip, kalan: sonuc.kalan, bitti: !kazandi });
}

/** A tower that is torn down: its besiegers share part of the store and go home. */
export function kuleDustu(dunya: Dunya, ittifak: IttifakK): void {
  const kule = ittifak.kule!;
  const kusatan = kusatanlar(dunya, ittifak.kisa);
  const hepsi = Math.max(
    1,
    kusatan.reduce((t, d) => t + askerToplam(d.ordu), 0),
  );
  for (const d of duranlar(dunya, (yer) => yer.kule === ittifak.kisa).concat(kusatan)) {
    dunya.duranlar.delete(d.sefer);
    const h = dunya.oyuncular.get(d.hesap);
    if (!h) continue;
    const pay = d.kusatma ? ((BV.IK_YAGMA / 100) * askerToplam(d.ordu)) / hepsi : 0;
    const delta = { dem: Math.floor(kule.depo.dem * pay), ate: Math.floor(kule.depo.ate * pay) };
    const baslik = `🗼 ${isim(`[${ittifak.kisa}]`)} kulesi yıkıldı`;
    const govde = d.kusatma
      ? `Ambarından payın: ${tr(delta.dem)} Demir, ${tr(delta.ate)} Lav. Ordun kalene dönüyor.`
      : "Garnizonun kalene dönüyor.";
    const posta = { baslik, govde, tur: d.kusatma ? "zafer" : "yenilgi", z: Date.now() };
    dunya.olayEkle(h, { tip: "kuleBirlik", sefer: d.sefer, kalan: d.ordu, bitti: true, delta, posta });
  }
  const kalan = kusatan.length ? 1 - BV.IK_YAGMA / 100 : 1;
  ittifak.kalanDepo = { dem: Math.floor(kule.depo.dem * kalan), ate: Math.floor(kule.depo.ate * kalan) };
  ittifak.kule = undefined;
  dunya.ittifaklar.set(ittifak.id, ittifak);
  gunlugeYaz(dunya, ittifak, "🗼 Kule yıkıldı");
}

/** What a scout tells of a tower. It has no watchtower that could hide anything. */
export function kuleyeBak(dunya: Dunya, { ittifak, ad, sv, x, y }: Hedef): KuleGozcuRaporu {
  const { kisa, kule } = ittifak!;
  const simdi = Date.now();
  const garnizon = duranlar(dunya, (yer) => yer.kule === kisa);
  const kimler = (liste: DuranK[]) =>
    sahipli(dunya, liste).map(({ h, ordu }) => ({ ad: dunya.adi(h), n: askerToplam(ordu) }));
  return {
    tip: "gozcu",
    yer: "kule",
    ad,
    sv,
    koor: BV.koorGos(x, y),
    can: [kuleCan(kule!, simdi), kuleCanMax(kule!)],
    kalkanli: kule!.kalkan > simdi,
    depo: [kule!.depo.dem, kule!.depo.ate],
    garnizon: kimler(garnizon),
    ordu: orduTopla(garnizon.map((d) => d.ordu)),
    kusatan: kimler(kusatanlar(dunya, kisa)),
  };
}
