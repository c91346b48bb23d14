// Rallies: members walk to the founder's castle, and all of them march from there as one army.
import { orduTopla } from "../../harita/core/kural/birlikler";
import { TOPLU_DK } from "../../harita/core/kural/sinirlar";
import type { Toplu } from "../../harita/core/sozlesme";
import { askerToplam } from "../../harita/core/yardimci";
import type { Dunya } from "../dunya";
import { supheliyiDurdur } from "../hesap/buyume";
import { BV } from "../kural";
import { sohbeteYaz } from "../sosyal/sohbet";
import type { Oyuncu, TopluK } from "../tipler";
import { hesapli, paketli, Ret } from "../yol";
import { topluDagilsin, uyelereYaz } from "./donus";
import { disaridaSay, evdekiler } from "./evde";
import { type Hedef, hedefBul, hedefIsmi } from "./hedef";
import { dostGelir } from "./saflar";
import { bosMu, enAz } from "./savas";
import { hizli, kalkaniBirak, orduAl, saldiriDenetle, seferEkle, yolSuresi } from "./sefer";

/** A rally of one, which a stone begins, sets out after a minute. */
const SURELER = [1, ...TOPLU_DK];

function satir(dunya: Dunya, h: Oyuncu, t: TopluK): Toplu[] {
  const kurucu = dunya.oyuncular.get(t.hesap);
  const hedef = hedefBul(dunya, { hesap: t.hedef });
  if (!kurucu || !hedef) return [];
  const simdi = Date.now();
  const sefer = t.sefer === undefined ? undefined : dunya.seferler.get(t.sefer);
  const benKurucu = kurucu === h;
  const ben = t.uyeler.find((u) => u.hesap === h.id);
  return [
    {
      id: t.id,
      durum: t.sefer === undefined ? "bekliyor" : "yolda",
      kalan: Math.max(0, Math.ceil((t.kalkis - simdi) / 1000)),
      ...(sefer && {
        seferId: sefer.id,
        varis: Math.max(0, Math.ceil((sefer.varis - simdi) / 1000)),
        yer: [sefer.p[2], sefer.p[3]] as [number, number],
      }),
      uyeler: t.uyeler.flatMap((u) => {
        const o = dunya.oyuncular.get(u.hesap);
        return o ? { ad: dunya.adi(o), asker: askerToplam(u.ordu) } : [];
      }),
      kisi: t.kisi,
      kurucuId: kurucu.id,
      kurucu: dunya.adi(kurucu),
      benKurucu,
      ben: !!ben,
      hedefId: t.hedef,
      hedef: hedef.ad,
      hedefSv: hedef.sv,
      asker: askerToplam(orduTopla(t.uyeler.map((u) => u.ordu))),
      ...(ben && { ordu: ben.ordu }),
      dostlu: t.dostlu,
    },
  ];
}

/** The stone of an attack that never set off comes back. */
const tasi = (t: TopluK) => t.kisi === 1 && { delta: { urun: { ttas: 1 } } };

/** Why the target can't be attacked any more: whoever sees a rally gather raises his shield. */
function engeli(dunya: Dunya, h: Oyuncu, hedef: Hedef): string {
  try {
    saldiriDenetle(dunya, h, hedef);
    return "";
  } catch (e) {
    if (e instanceof Ret) return e.message;
    throw e;
  }
}

/** The time is up: everybody who has arrived marches from the founder's castle. */
export function topluKalksin(dunya: Dunya, t: TopluK): void {
  const h = dunya.oyuncular.get(t.hesap);
  const hedef = hedefBul(dunya, { hesap: t.hedef });
  // Some may have fallen at home meanwhile.
  const ordu = h && enAz(t.uyeler[0]!.ordu, evdekiler(dunya, h));
  const engel = h && hedef && engeli(dunya, h, hedef); // asked first: who marches off gives up his own shield
  if (!ordu || !hedef || h.x === null || h.y === null || bosMu(ordu) || engel) {
    dunya.toplular.delete(t.id);
    const eksik = hedef ? "Kurucunun askerleri kalede değil" : "Hedef artık orada değil";
    const baslik = `⚔ Brenvald yola çıkamadı${hedef ? ` · ${hedefIsmi(hedef)}` : ""}`;
    const posta = { baslik, govde: engel ? `${engel}.` : `${eksik}.`, tur: "brenvald", z: Date.now() };
    uyelereYaz(dunya, t, posta);
    if (h) dunya.olayEkle(h, { tip: "seferHata", hata: engel || eksik, posta, ...tasi(t) });
    return;
  }
  for (const u of t.uyeler) {
    const o = dunya.oyuncular.get(u.hesap);
    if (!o) continue;
    dunya.oyuncular.set(o.id, o);
    kalkaniBirak(dunya, o);
  }
  const sure = yolSuresi(h, dunya.bak(h), Math.hypot(hedef.x - h.x, hedef.y - h.y));
  const p: [number, number, number, number] = [h.x, h.y, hedef.x, hedef.y];
  const kim = { hesap: h.id, tur: "saldiri", hedef: { hesap: t.hedef }, p, ordu } as const;
  const sefer = seferEkle(dunya, { ...kim, dostlu: t.dostlu, toplu: t.id }, sure);
  const [kurucu, ...uyeler] = t.uyeler;
  dunya.toplular.set(t.id, { ...t, uyeler: [{ ...kurucu!, ordu }, ...uyeler], sefer: sefer.id });
}

/** Who has left the game can't be attacked: those who were gathering against him may open another rally at once. */
export function hedefGitti(dunya: Dunya, id: number): void {
  for (const t of dunya.toplular.values()) if (t.hedef === id && t.sefer === undefined) topluKalksin(dunya, t);
}

const bekleyen = (dunya: Dunya, id: unknown): TopluK | undefined => {
  const t = dunya.toplular.get(Number(id));
  return t?.sefer === undefined ? t : undefined;
};

export const TOPLU = {
  ...hesapli("GET /toplu", (h, _g, { dunya }) => ({
    liste: [...dunya.toplular.values()]
      .filter((t) => {
        const kurucu = dunya.oyuncular.get(t.hesap);
        return kurucu === h || t.uyeler.some((u) => u.hesap === h.id) || (!!h.ittifak && kurucu?.ittifak === h.ittifak);
      })
      .flatMap((t) => satir(dunya, h, t)),
  })),
  ...paketli("POST /toplu/ac", (h, g, { dunya }) => {
    const [kisi, dk, hedefId] = [Number(g.kisi), Number(g.dk), Number(g.hedefId)];
    if (![1, 3, 10].includes(kisi) || !SURELER.includes(dk)) throw new Ret(400, "Geçersiz");
    const hedef = hedefBul(dunya, { hesap: hedefId });
    if (!hedef || hedef.sahip === h || h.x === null) throw new Ret(404, "Hedef bulunamadı");
    if ([...dunya.toplular.values()].some((t) => t.hesap === h.id)) throw new Ret(409, "Zaten bir Brenvald kurdun");
    supheliyiDurdur(h);
    saldiriDenetle(dunya, h, hedef);
    const d = dunya.guncel(h);
    if (disaridaSay(dunya, h) >= BV.orduHakki(d)) throw new Ret(409, "Ordu hakkın dolu");
    const ordu = orduAl(dunya, h, d, g.ordu);
    kalkaniBirak(dunya, h);
    const simdi = Date.now();
    const sure = Math.max(1, Math.round((dk * 60) / hizli()));
    const kalkis = simdi + 1000 * sure;
    const id = dunya.no("sefer"); // the target sees marches and rallies in one list
    const uyeler = [{ hesap: h.id, ordu, varis: simdi }];
    dunya.toplular.set(id, {
      id,
      hesap: h.id,
      hedef: hedefId,
      kisi,
      dostlu: g.dostlu === true && dostGelir(dunya, h, d),
      acilis: simdi,
      kalkis,
      uyeler,
    });
    if (kisi > 1 && h.ittifak) {
      const m = `⚔ Brenvald hazırlanıyor › ${hedefIsmi(hedef)} · ${BV.koorGos(hedef.x, hedef.y)} · ${dk} dk içinde yola çıkıyor.`;
      sohbeteYaz(dunya, h, h.ittifak, m, { toplu: id, bitis: kalkis });
    }
    return { id, sure };
  }),
  ...paketli("POST /toplu/katil", (h, g, { dunya }) => {
    const t = dunya.toplular.get(Number(g.id));
    if (!t) throw new Ret(409, "Bu Brenvald yola çıktı"); // and is over
    const kurucu = dunya.oyuncular.get(t.hesap);
    if (!kurucu || !h.ittifak || kurucu.ittifak !== h.ittifak) throw new Ret(403, "Bu ittifakta değilsin");
    if (t.sefer !== undefined || t.kalkis <= Date.now()) throw new Ret(409, "Bu Brenvald yola çıktı");
    if (t.uyeler.some((u) => u.hesap === h.id)) throw new Ret(409, "Bu Brenvald’ya zaten katıldın");
    if (t.uyeler.length >= t.kisi) throw new Ret(409, "Brenvald dolu");
    if (h.x === null || h.y === null) throw new Ret(409, "Kalenin haritada yeri yok");
    supheliyiDurdur(h);
    const d = dunya.guncel(h);
    if (disaridaSay(dunya, h) >= BV.orduHakki(d)) throw new Ret(409, "Ordu hakkın dolu");
    const yol = yolSuresi(h, d, Math.hypot(kurucu.x! - h.x, kurucu.y! - h.y));
    const varis = Date.now() + 1000 * yol;
    if (varis > t.kalkis) throw new Ret(409, "Ordun yetişemez");
    const ordu = orduAl(dunya, h, d, g.ordu);
    const yuruyus = { id: dunya.no("sefer"), cikis: Date.now() };
    dunya.toplular.set(t.id, { ...t, uyeler: [...t.uyeler, { hesap: h.id, ordu, varis, yol: yuruyus }] });
    return { yol, ordu, yer: [kurucu.x!, kurucu.y!] };
  }),
  ...hesapli("POST /toplu/ayril", (h, g, { dunya }) => {
    const t = dunya.toplular.get(Number(g.id));
    if (!t?.uyeler.some((u) => u.hesap === h.id) || t.hesap === h.id) return {};
    if (t.sefer !== undefined) throw new Ret(409, "Brenvald yola çıktı");
    dunya.toplular.set(t.id, { ...t, uyeler: t.uyeler.filter((u) => u.hesap !== h.id) });
    return {};
  }),
  ...hesapli("POST /toplu/iptal", (h, g, { dunya }) => {
    const t = bekleyen(dunya, g.id);
    if (t?.hesap !== h.id) return {};
    topluDagilsin(dunya, t);
    const iade = tasi(t);
    if (iade) dunya.olayEkle(h, { tip: "iade", ...iade });
    return { tamam: true };
  }),
};
