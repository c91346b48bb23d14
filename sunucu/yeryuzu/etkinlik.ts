// Events of the map: a monster that everybody attacks together, and days on which creatures leave gifts.
import { ETKINLIK_TOPLU_DK } from "../../harita/core/kural/sinirlar";
import type { HaritaEtkinligi, Yuruyus } from "../../harita/core/sozlesme";
import type { Ordu } from "../../harita/core/tipler";
import { arasi, kalanMs, kepGunu, tr } from "../../harita/core/yardimci";
import type { Dunya } from "../dunya";
import { supheliyiDurdur } from "../hesap/buyume";
import { komutanKazandir } from "../hesap/komutan";
import { yoneticiMi } from "../hesap/yonetici";
import { BV } from "../kural";
import { orduAl } from "../savas/sefer";
import type { EtkinlikK, Oyuncu, YaratikEtkK } from "../tipler";
import { acik, DK, hesapli, Ret } from "../yol";

/** Hits against the weak side count more; the reward follows the damage, measured by a hundredth of the health. */
const ZAYIF_KAT = 1.5;
const ODUL_ARASI = [0.5, 2] as const;
const TOPLU_KAT = 2;
/** The last reward of who hit hardest; the two behind him get one less each. */
const BIRINCI_KAT = 4;
/** The commander learns as from a creature of this level. */
const KOMUTAN_SV = 10;

/** Gifts a day for each player, where the event has no limit of its own. */
const GUNLUK_HEDIYE = 20;

/** How many rewards of an event one player can get at most. */
export const canavardanEnCok = (hak: number): number => TOPLU_KAT * ODUL_ARASI[1] * hak + BIRINCI_KAT;
export const yaratiktanEnCok = ({ kisiHak, sinir }: Pick<YaratikEtkK, "kisiHak" | "sinir">, saat: number): number =>
  Math.min(sinir, kisiHak || GUNLUK_HEDIYE * (Math.ceil(saat / 24) + 1)); // it may begin in the middle of a day

export const canavarSuruyor = (e: EtkinlikK, simdi = Date.now()): boolean => e.bitis > simdi && e.hasar < e.can;
export const yaratikSuruyor = (y: YaratikEtkK, simdi = Date.now()): boolean => y.bitis > simdi && y.verilen < y.sinir;

const kalanHak = (e: EtkinlikK, h: Oyuncu) => Math.max(0, e.hak - (e.vuranlar[h.id]?.n ?? 0));
/** A moderator who has set the reward does not earn it himself. */
const kendininki = ({ baslatan }: Pick<YaratikEtkK, "baslatan">, h: Oyuncu) => baslatan === h.id && !yoneticiMi(h);

/** Marches are announced in whole kilometres. */
const YAKIN_KM = 3;
const varislari = ({ varislar }: EtkinlikK, h: Oyuncu): number[] => varislar?.[h.id] ?? [];
/** An army that will be there in time may strike after the end: its phone can sleep until then. */
export function canavaraGider(dunya: Dunya, h: Oyuncu, { p: [, , x, y], bit }: Yuruyus): void {
  for (const e of dunya.etkinlikler.values()) {
    if (!canavarSuruyor(e, bit) || Math.hypot(x - e.x, y - e.y) > YAKIN_KM) continue;
    const sirali = [...varislari(e, h), bit].sort((a, b) => a - b);
    dunya.etkinlikler.set(e.id, { ...e, varislar: { ...e.varislar, [h.id]: sirali.slice(0, e.hak) } });
  }
}

function acikEtkinlik(dunya: Dunya, h: Oyuncu, id: unknown, vurur?: true): EtkinlikK {
  supheliyiDurdur(h); // one blow of a made-up army would end it for everybody
  const e = dunya.etkinlikler.get(Number(id));
  if (!e || !(canavarSuruyor(e) || (vurur && varislari(e, h)[0]! <= e.bitis))) throw new Ret(409, "Etkinlik bitti");
  if (kendininki(e, h)) throw new Ret(409, "Kendi başlattığın etkinliğe katılamazsın");
  return e;
}
/** The army stands before the monster already: what the phone counts as outside says nothing. */
const secilen = (dunya: Dunya, h: Oyuncu, ordu: unknown): Ordu =>
  orduAl(dunya, h, dunya.guncel(h), ordu, {}, new Ret(400, "Asker seç"));

function say(e: EtkinlikK, h: Oyuncu, ne: "hasar" | "n", kac: number): void {
  const eski = e.vuranlar[h.id] ?? { hasar: 0, n: 0 };
  e.vuranlar = { ...e.vuranlar, [h.id]: { ...eski, [ne]: eski[ne] + kac } };
}
/** What this army would tear down of a monster without end. */
function vurusGucu(dunya: Dunya, e: EtkinlikK, h: Oyuncu, ordu: Ordu): number {
  const d = dunya.bak(h);
  const guc = (o: Ordu) => BV.saldiriGucu(d, 1, o, { tur: "yaratik" });
  return Math.round(guc(ordu) + (ZAYIF_KAT - 1) * guc({ [e.zayif]: ordu[e.zayif] }));
}
/** One hit with its reward. */
function vur(dunya: Dunya, e: EtkinlikK, h: Oyuncu, guc: number, kat = 1) {
  const { kale } = dunya.bak(h);
  const hasar = Math.min(e.can - e.hasar || e.can, guc); // it may have fallen since the army was there
  const pay = kat * arasi(hasar / (e.can / 100), ...ODUL_ARASI);
  const [dem, ate, gum, elmas, kep] = [e.dem, e.ate, e.gum, e.elmas, e.kep].map((n) => Math.round(n * pay)) as number[];
  e.hasar = Math.min(e.can, e.hasar + hasar);
  say(e, h, "hasar", hasar);
  dunya.etkinlikler.set(e.id, e);
  dunya.oyuncular.set(h.id, h);
  const adlar = [
    `${tr(dem!)} Demir`,
    `${tr(ate!)} Lav`,
    `${tr(gum!)} Gümüş`,
    `${tr(elmas!)} Elmas`,
    `${kep} Kara Elmas`,
  ];
  const kazanilan = [dem, ate, gum, elmas, kep].flatMap((n, i) => (n ? `+${adlar[i]}` : [])).join(", ");
  const yazi = `${tr(hasar)} hasar verdin. ${kazanilan}`;
  dunya.olayEkle(h, {
    tip: "etkinlik",
    delta: { dem, ate, gum, elmas, ...(kep && { urun: { kep } }) },
    posta: { baslik: `🐉 ${e.ad}`, govde: yazi, tur: "zafer", z: Date.now() },
  });
  return { yazi, ...komutanKazandir(h, BV.komutanCanavarXp(KOMUTAN_SV, true), kale) };
}
function zaferPayi(dunya: Dunya, e: EtkinlikK, h: Oyuncu, sira: number): void {
  const kat = Math.max(1, BIRINCI_KAT - sira);
  const govde = kat > 1 ? `${sira + 1}. sıradasın: ${kat} kat ödül kalende.` : "Katılan herkese bir ödül daha.";
  dunya.olayEkle(h, {
    tip: "etkinlik",
    delta: {
      dem: e.dem * kat,
      ate: e.ate * kat,
      gum: e.gum * kat,
      elmas: e.elmas * kat,
      ...(e.kep && { urun: { kep: e.kep * kat } }),
    },
    posta: { baslik: `🏆 Yenildi · ${e.ad}`, govde, tur: "zafer", z: Date.now() },
  });
}
/** The last hit ends the event: once more for the best three, and for everybody who helped. */
function olduyse(dunya: Dunya, e: EtkinlikK): void {
  if (e.hasar < e.can) return;
  e.bitis = Math.min(e.bitis, Date.now());
  dunya.etkinlikler.set(e.id, e);
  const sira = Object.entries(e.vuranlar).sort(([, a], [, b]) => b.hasar - a.hasar);
  sira.forEach(([id], i) => {
    const h = dunya.oyuncular.get(Number(id));
    if (h) zaferPayi(dunya, e, h, i);
  });
}
/** All members hit at once: what is left of the monster they share, or the first would leave nothing for the others. */
export function etkinlikToplusu(dunya: Dunya, e: EtkinlikK, tid: number): void {
  const t = e.toplular.find((x) => x.tid === tid);
  e.toplular = e.toplular.filter((x) => x.tid !== tid);
  dunya.etkinlikler.set(e.id, e);
  const kalan = e.can - e.hasar;
  if (kalan <= 0) return;
  const uyeler = (t?.uyeler ?? []).flatMap(({ hesap, ordu }) => {
    const h = dunya.oyuncular.get(hesap);
    return h ? { h, guc: vurusGucu(dunya, e, h, ordu) } : [];
  });
  const toplam = uyeler.reduce((n, { guc }) => n + guc, 0);
  const pay = Math.min(1, kalan / Math.max(1, toplam));
  for (const { h, guc } of uyeler) vur(dunya, e, h, Math.ceil(guc * pay), TOPLU_KAT);
  olduyse(dunya, e);
}

export const ETKINLIK = {
  ...acik("GET /harita/etkinlik", (_g, { dunya, anahtar }) => {
    const h = dunya.anahtardan(anahtar);
    const simdi = Date.now();
    const suren = [...dunya.etkinlikler.values()].filter((e) => canavarSuruyor(e, simdi));
    return {
      etkinlikler: suren.map((e): HaritaEtkinligi => {
        const { baslatan, varislar, vuranlar, toplular, bitis, ...acikta } = e;
        return {
          ...acikta,
          kalanMs: bitis - simdi,
          benHasar: (h && vuranlar[h.id]?.hasar) ?? 0,
          kalan: h ? kalanHak(e, h) : e.hak,
          toplu: toplular.map(({ tid, bitis: son, uyeler }) => {
            const kurucu = dunya.oyuncular.get(uyeler[0]!.hesap);
            const ben = uyeler.some((u) => u.hesap === h?.id);
            return { tid, ad: kurucu ? dunya.adi(kurucu) : "", kisi: uyeler.length, kalanMs: kalanMs(son, simdi), ben };
          }),
        };
      }),
    };
  }),
  ...hesapli("POST /etkinlik/saldir", (h, g, { dunya }) => {
    const e = acikEtkinlik(dunya, h, g.id, true);
    if (!kalanHak(e, h)) throw new Ret(409, "Saldırı hakkın bitti");
    const ordu = secilen(dunya, h, g.ordu);
    const [yeni, dustu] = [!e.vuranlar[h.id], e.hasar >= e.can];
    say(e, h, "n", 1);
    e.varislar = { ...e.varislar, [h.id]: varislari(e, h).slice(1) };
    const sonuc = vur(dunya, e, h, vurusGucu(dunya, e, h, ordu));
    if (!dustu) olduyse(dunya, e);
    else if (yeni) zaferPayi(dunya, e, h, Object.keys(e.vuranlar).length - 1);
    return { kalan: kalanHak(e, h), can: e.can, canKalan: e.can - e.hasar, olu: e.hasar >= e.can, ...sonuc };
  }),
  ...hesapli("POST /etkinlik/toplu", (h, g, { dunya }) => {
    const e = acikEtkinlik(dunya, h, g.id);
    if (!kalanHak(e, h)) throw new Ret(409, "Saldırı hakkın bitti");
    const [dk, tid] = [Number(g.dk), Number(g.tid)];
    if (e.toplular.some((t) => t.uyeler.some((u) => u.hesap === h.id))) throw new Ret(409, "Zaten katıldın");
    const uye = { hesap: h.id, ordu: secilen(dunya, h, g.ordu) };
    if (tid) {
      const t = e.toplular.find((x) => x.tid === tid);
      if (!t) throw new Ret(409, "Bu Brenvald yola çıktı");
      e.toplular = e.toplular.map((x) => (x === t ? { ...t, uyeler: [...t.uyeler, uye] } : x));
    } else {
      if (!ETKINLIK_TOPLU_DK.includes(dk)) throw new Ret(400, "Geçersiz");
      const yeni = { tid: dunya.no("toplu"), bitis: Date.now() + dk * DK, uyeler: [uye] };
      e.toplular = [...e.toplular, yeni].sort((a, b) => a.bitis - b.bitis); // the clock looks at the first
    }
    say(e, h, "n", 1);
    dunya.etkinlikler.set(e.id, e);
    return { kalan: kalanHak(e, h) };
  }),
  ...acik("GET /yaratik-etk", (_g, { dunya, anahtar }) => {
    const h = dunya.anahtardan(anahtar);
    const simdi = Date.now();
    const suren = [...dunya.yaratikEtkler.values()].filter((y) => yaratikSuruyor(y, simdi));
    return {
      liste: suren.map(({ sv, oran, odul, kisiHak, sinir, verilen, alanlar }) => ({
        sv,
        oran,
        odul,
        kisiHak,
        benAdet: (h && alanlar[h.id]) ?? 0,
        sinir,
        verilen,
      })),
    };
  }),
};

/** Phones fight alone against creatures. The gifts are counted: none goes to a castle whose whole army is too weak by far. */
function yenebilir(dunya: Dunya, h: Oyuncu, sv: number): boolean {
  const d = dunya.bak(h);
  return !h.suphe && 2 * BV.saldiriGucu(d, 1, d.suru, { tur: "yaratik" }) > BV.yaratikGuc(sv);
}
/** A win over a creature, so long ago, may bring the gift of an event that ran then; of several each gives its own. */
export function yaratikHediyesi(dunya: Dunya, h: Oyuncu, sv: number, gecMs = 0): boolean {
  const simdi = Date.now();
  const suren = [...dunya.yaratikEtkler.values()].filter((y) => y.sv === sv && yaratikSuruyor(y, simdi - gecMs));
  if (!suren.length || !yenebilir(dunya, h, sv)) return false;
  return suren.map((y) => hediyeCikar(dunya, h, y, simdi)).includes(true);
}
function hediyeCikar(dunya: Dunya, h: Oyuncu, y: YaratikEtkK, simdi: number): boolean {
  if (kendininki(y, h)) return false;
  const g = kepGunu(simdi);
  const bugun = y.bugun?.g === g ? y.bugun.n : {};
  const [alinan, bugunku] = [y.alanlar[h.id] ?? 0, bugun[h.id] ?? 0];
  if (y.kisiHak ? alinan >= y.kisiHak : bugunku >= GUNLUK_HEDIYE) return false;
  if (Math.random() * 100 >= y.oran) return false;
  const alanlar = { ...y.alanlar, [h.id]: alinan + 1 };
  const sayilan = { alanlar, bugun: { g, n: { ...bugun, [h.id]: bugunku + 1 } } };
  dunya.yaratikEtkler.set(y.id, { ...y, verilen: y.verilen + 1, ...sayilan });
  const { dem, ate, gum, elmas, kep, dtSv, dtAdet } = y.odul;
  const urun = { ...(kep && { kep }), ...(dtAdet && { [`dt${dtSv}`]: dtAdet }) };
  const govde = `Seviye ${y.sv} yaratıktan etkinlik hediyesi çıktı.`;
  dunya.olayEkle(h, {
    tip: "etkinlik",
    delta: { dem, ate, gum, elmas, urun },
    posta: { baslik: "🎁 Yaratık hediyesi", govde, tur: "zafer", z: simdi },
  });
  return true;
}
