// What happens when an army arrives: one case for each kind of march. Whatever it is, its owner hears of it at once.
import { orduTopla } from "../../harita/core/kural/birlikler";
import type { SeferTuru } from "../../harita/core/sozlesme";
import { arasi, isim, tr } from "../../harita/core/yardimci";
import type { Dunya } from "../dunya";
import { tatilde } from "../hesap/engel";
import { toplanmamis } from "../hesap/kale";
import { BV } from "../kural";
import type { Oyuncu, SeferK, ToplamaK } from "../tipler";
import { KAYNAKLAR, kazilan } from "../yeryuzu/toplama";
import { yuruyusKalsin } from "../yeryuzu/yuruyus";
import { acikSavas, adaSahibineAnlat, duranaAnlat, saldiranaAnlat } from "./acik-savas";
import { Donus, uyelereYaz } from "./donus";
import { evdekiler, eveDonuyor } from "./evde";
import { dostMu, GOZCU, type Hedef, hedefBul, hedefIsmi, kalkani, SALDIRI, type Varis } from "./hedef";
import { type Katilan, kaleSavasi } from "./kale-savasi";
import { garnizonVardi, kuleyeBak, kuleyeVardi } from "./kule-savasi";
import { type GozlenenKale, gozcuMektubu, gozcuRaporu, raporla } from "./rapor";
import { alanEki, birlik, dostEvde, duranlar } from "./saflar";
import { bosMu, kalanOrdu, kayipDelta, savunmaGucu } from "./savas";
import { yolSuresi, yukDondu } from "./sefer";

function saldiri(v: Varis): void {
  const { dunya, sefer, h, hedef } = v;
  if (kalkani(dunya, hedef.sahip!, sefer.varis)) throw new Donus("Bu kalenin kalkanı açık");
  const toplu = dunya.toplular.get(sefer.toplu ?? 0);
  const uyeler: Katilan[] = (toplu?.uyeler ?? []).flatMap((u) => {
    const uye = u.hesap === h.id ? undefined : dunya.oyuncular.get(u.hesap);
    if (uye?.suphe) {
      const govde = "Kalen inceleniyor: Brenvald sensiz savaştı.";
      dunya.olayEkle(uye, { tip: "posta", posta: { baslik: "↩ Ordun geri dönüyor", govde, tur: "brenvald" } });
    }
    return uye && !uye.suphe ? { h: uye, ordu: u.ordu, dostlu: false } : [];
  });
  const katilanlar = [{ h, ordu: sefer.ordu, dostlu: sefer.dostlu }, ...uyeler];
  const kat = toplu ? BV.brenvaldKat(katilanlar.length) : 1;
  if (toplu) dunya.toplular.delete(toplu.id);
  kaleSavasi(dunya, sefer, katilanlar, kat, hedef);
}

/** The winner over a mine takes half of what was dug there by now, the loser brings the other half home. */
const yariKazilan = (t: ToplamaK): number =>
  Math.floor((t.miktar * arasi((Date.now() - t.bas) / Math.max(1, t.bit - t.bas), 0, 1)) / 2);
const kaynaktan = (t: ToplamaK, n: number) =>
  KAYNAKLAR.map((_, i) => (i === t.tur ? n : 0)) as [number, number, number];

function gozlenen(v: Varis): GozlenenKale {
  const { dunya, hedef, sefer } = v;
  const o = hedef.sahip!;
  const d = dunya.guncel(o);
  const { hesap, ada } = sefer.hedef;
  const { toplama } = hedef;
  const kalede = !ada && !toplama;
  const burada = duranlar(dunya, (yer) => (ada ? yer.ada === ada : hesap !== undefined && yer.hesap === hesap));
  const destekler = burada.flatMap(({ hesap: id, ordu }) => {
    const kim = dunya.oyuncular.get(id);
    return kim ? { kim, ad: dunya.adi(kim), ordu } : [];
  });
  const dost = dostEvde(dunya, o, d);
  const dostVar = kalede && (dost.evde || dost.kristal);
  const evde = kalede ? evdekiler(dunya, o, d) : (toplama?.ordu ?? {});
  const ben = birlik(dunya, o, d, evde, dostVar, "sav");
  const destek = destekler.map(({ kim, ordu }) => birlik(dunya, kim, dunya.guncel(kim), ordu, false, "sav"));
  const duran = kalede ? { savunan: ben, destek } : { destek: [ben, ...destek] };
  const [dem, ate] = toplama ? kaynaktan(toplama, 2 * yariKazilan(toplama)) : [d.dem, d.ate];
  const { gorunum, sv } = o.komutan;
  return {
    id: hedef.sahip?.id,
    ad: hedef.ad,
    sv: hedef.sv,
    koor: BV.koorGos(hedef.x, hedef.y),
    d: { ...d, dem, ate, ...hedef.ada?.depo },
    evde,
    destekler,
    destekOrdu: orduTopla(destekler.map((m) => m.ordu)),
    dostVar,
    kalkanli: !toplama && kalkani(dunya, o),
    toplanmamis: kalede ? toplanmamis(o) : [0, 0],
    savunma: savunmaGucu({ ...duran, kalede, alan: kalede ? alanEki(dunya, o) : 0 }).D,
    yer: kalede ? "kale" : ada ? "ada" : "maden",
    ...(gorunum && { komutan: { gorunum, sv } }),
  };
}
function gozcu(v: Varis): void {
  const { dunya, sefer, h, hedef } = v;
  const rapor = hedef.ittifak ? kuleyeBak(dunya, hedef) : gozcuRaporu(dunya.guncel(h), gozlenen(v));
  raporla(dunya, h, { tip: "gozcu", sefer: sefer.id }, rapor, gozcuMektubu(rapor), [hedef.x, hedef.y]);
  const o = hedef.sahip;
  if (!o || o === h) return;
  const govde = `${isim(dunya.adi(h))} seni gözetledi. Savunmanı hazırla.`;
  dunya.olayEkle(o, {
    tip: "gozetlendi",
    posta: {
      baslik: `👁 Gözetlendin · ${isim(dunya.adi(h))}`,
      govde,
      tur: "gozcu",
      koor: [h.x ?? 0, h.y ?? 0],
      z: Date.now(),
    },
  });
}

function yardim({ dunya, sefer, h, hedef }: Varis): void {
  const { dem = 0, ate = 0 } = sefer.yuk ?? {};
  const govde = `${isim(dunya.adi(h))} sana ${tr(dem)} Demir ve ${tr(ate)} Lav gönderdi.`;
  dunya.olayEkle(hedef.sahip!, {
    tip: "yardim",
    delta: { dem, ate },
    posta: { baslik: `📦 Yardım geldi · ${isim(dunya.adi(h))}`, govde, tur: "brenvald", z: Date.now() },
  });
  dunya.olayEkle(h, { tip: "yardim", sefer: sefer.id });
}
/** Support and garrisons stay. */
function kal({ dunya, sefer, h, hedef: { sahip } }: Varis): void {
  if (sahip && sahip !== h && !dostMu(dunya, h, sahip)) throw new Donus("İttifak değişti: ordun döndü");
  dunya.duranlar.set(sefer.id, { sefer: sefer.id, hesap: h.id, yer: sefer.hedef, ordu: sefer.ordu });
  dunya.olayEkle(h, { tip: "destek", sefer: sefer.id });
}

function maden({ dunya, sefer, h, hedef }: Varis): void {
  const t = hedef.toplama!;
  const o = hedef.sahip!;
  const yarim = yariKazilan(t);
  const sonuc = acikSavas(dunya, sefer, h, hedef, "maden", [{ h: o, ordu: t.ordu }], (tasinan) =>
    kaynaktan(t, Math.min(yarim, Math.floor(tasinan))),
  );
  const satir = sonuc.s.destek[0]!;
  const kalan = kalanOrdu(satir);
  const yenildi = sonuc.s.kazandi;
  saldiranaAnlat(dunya, sefer, h, sonuc);
  if (yenildi) kazilan(dunya, t, 2 * yarim);
  else dunya.toplamalar.set(t.id, { ...t, ordu: kalan });
  const olay = { tip: "madenSavas" as const, toplamaId: t.id, yenildi, kalan };
  const maden = { ...hedef, ad: BV.KAYNAK_AD[t.tur], sv: t.sv };
  duranaAnlat(dunya, o, satir, sonuc.savunma, maden, olay, yenildi ? kaynaktan(t, yarim) : undefined);
}

function ada({ dunya, sefer, h, hedef }: Varis): void {
  const a = hedef.ada!;
  if (kalkani(dunya, hedef.sahip!, sefer.varis)) throw new Donus("Bu adanın kalkanı açık");
  const garnizon = duranlar(dunya, (yer) => yer.ada === a.id).flatMap((d) => {
    const kim = dunya.oyuncular.get(d.hesap);
    return kim ? { d, h: kim, ordu: d.ordu } : [];
  });
  const sonuc = acikSavas(dunya, sefer, h, hedef, "ada", garnizon, (tasinan) => {
    const pay = Math.min(1 - BV.ADA_KORU, tasinan / Math.max(1, a.depo.dem + a.depo.ate));
    return [Math.floor(a.depo.dem * pay), Math.floor(a.depo.ate * pay)];
  });
  const [dem, ate] = sonuc.rapor.ganimet;
  dunya.adalar.set(a.id, { ...a, depo: { ...a.depo, dem: a.depo.dem - dem, ate: a.depo.ate - ate } });
  saldiranaAnlat(dunya, sefer, h, sonuc);
  garnizon.forEach(({ d, h: kim }, i) => {
    const satir = sonuc.s.destek[i]!;
    const kalan = kalanOrdu(satir);
    const bitti = sonuc.s.kazandi || bosMu(kalan);
    if (bitti) dunya.duranlar.delete(d.sefer);
    else dunya.duranlar.set(d.sefer, { ...d, ordu: kalan });
    const olay = { tip: "destek" as const, sefer: d.sefer, kalan, bitti };
    // The owner reads of all of it at once.
    if (kim === hedef.sahip) dunya.olayEkle(kim, { ...olay, delta: kayipDelta(satir) });
    else duranaAnlat(dunya, kim, satir, sonuc.savunma, hedef, olay);
  });
  adaSahibineAnlat(dunya, sonuc, garnizon, hedef);
}

const VARIS: Record<SeferTuru, (v: Varis) => void> = {
  saldiri,
  gozcu,
  mgozcu: gozcu,
  agoz: gozcu,
  kgoz: gozcu,
  yardim,
  destek: kal,
  agar: kal,
  kgar: garnizonVardi,
  maden,
  ada,
  kule: kuleyeVardi,
};

/** They may have become friends on the way, or he is on holiday since. Who marches to his own tower frees it. */
function vurulabilir(dunya: Dunya, sefer: SeferK, h: Oyuncu, { ittifak, sahip }: Hedef): void {
  if (h.suphe && sahip !== h) throw new Donus("Kalen inceleniyor");
  const o = ittifak ?? sahip;
  if (SALDIRI.has(sefer.tur) && o && ittifak?.id !== h.ittifak && dostMu(dunya, h, o))
    throw new Donus("Dost ittifaka saldırılamaz");
  if (sahip && (SALDIRI.has(sefer.tur) || GOZCU.has(sefer.tur)) && tatilde(sahip, sefer.varis))
    throw new Donus("Bu kale tatil modunda");
}

/** Two points that are nearer than this are the same place. */
const AYNI_YER = 2;

export function seferVardi(dunya: Dunya, sefer: SeferK): void {
  dunya.seferler.delete(sefer.id);
  const h = dunya.oyuncular.get(sefer.hesap);
  if (!h) return;
  const hedef = hedefBul(dunya, sefer.hedef);
  const [, , x, y] = sefer.p;
  try {
    if (!hedef || Math.hypot(hedef.x - x, hedef.y - y) > AYNI_YER) throw new Donus("Hedef artık orada değil");
    vurulabilir(dunya, sefer, h, hedef);
    VARIS[sefer.tur]({ dunya, sefer, h, hedef });
    yuruyusKalsin(dunya, sefer);
  } catch (e) {
    if (!(e instanceof Donus)) throw e;
    seferBitmedi(dunya, sefer, h, e.message);
  }
  if (dunya.duranlar.has(sefer.id)) return;
  const yol = yolSuresi(h, dunya.bak(h), Math.hypot(x - sefer.p[0], y - sefer.p[1]));
  const olay = dunya.olaylar.get(h.id)?.findLast((o) => o.sefer === sefer.id);
  eveDonuyor(dunya, h, sefer.ordu, yol, olay, sefer.dostlu);
}
/** The march ends without a result: its load and its troops are free again, and whoever went along reads why. */
export function seferBitmedi(dunya: Dunya, sefer: SeferK, h: Oyuncu, hata: string): void {
  const { yuk, toplu = 0, hedef } = sefer;
  const [, , x, y] = sefer.p;
  const kim = toplu ? "Brenvald" : GOZCU.has(sefer.tur) ? "Gözcün" : "Ordun";
  const yer = hedefBul(dunya, hedef);
  const posta = {
    baslik: `↩ ${kim} geri dönüyor · ${yer ? hedefIsmi(yer) : BV.koorGos(x, y)}`,
    govde: `${hata}.${yuk ? "\nGönderdiğin kaynaklar kalene geri geldi." : ""}`,
    tur: "brenvald",
    koor: [x, y] as [number, number],
    z: Date.now(),
  };
  uyelereYaz(dunya, dunya.toplular.get(toplu), posta);
  dunya.toplular.delete(toplu);
  if (yuk) {
    yukDondu(h, yuk);
    dunya.oyuncular.set(h.id, h);
  }
  dunya.olayEkle(h, { tip: "seferHata", sefer: sefer.id, toplu: sefer.toplu, hata, posta, ...(yuk && { delta: yuk }) });
}
