// Everything that is paid, each once: purchases, achievements, daily gifts, and what was won on the map.
import type { Delta } from "../../harita/core/sozlesme";
import type { Durum } from "../../harita/core/tipler";
import { adet, arasi, kepGunu, sayi, tr } from "../../harita/core/yardimci";
import { type Dunya, ozet } from "../dunya";
import { sandikDussun } from "../ittifak/sandik";
import { BV } from "../kural";
import type { Oyuncu } from "../tipler";
import { yaratikHediyesi } from "../yeryuzu/etkinlik";
import { KAYNAKLAR, toplamaKes } from "../yeryuzu/toplama";
import {
  type Cagri,
  DK,
  hesapli,
  onunGunu,
  paketli,
  Ret,
  SAAT,
  sinirla,
  sureyeSigdir,
  YANIT_MS,
  yanitAdi,
  yenileriSinirla,
  yoklama,
  yonetimIcin,
} from "../yol";
import { odemeYaz } from "../yonetim/odemeler";
import { playAlisi } from "./google";
import { komutanKazandir } from "./komutan";

const odulVer = (dunya: Dunya, h: Oyuncu, delta: Delta, baslik: string, govde: string) =>
  dunya.olayEkle(h, { tip: "odul", delta, posta: { baslik, govde, tur: "brenvald" } });

const SATIN_SAKLANAN = 50_000;

// What was won on the map

/** The best army digs this much faster than the table of hours, and this many of them dig at once. */
const EN_HIZLI = 12;
const ORDULAR = 5;

/** What VIP allowed when an army set out is allowed when it wins, and when a phone that was off tells of it. */
const VIP_SONRASI_MS = 24 * SAAT;
const avHakki = (d: Durum): number => BV.yaratikHak({ ...d, vip: sayi(d.vip) + VIP_SONRASI_MS });

/** A phone whose clock is fast begins its new day so long before the server does. It hunts for none that is days away. */
const erkeni = ({ saatFarki = 0 }: Oyuncu): number => arasi(-saatFarki, SAAT / 6, 12 * SAAT);
/**
 * Counts a hunt, and tells how many there were that day. When today is full it is one of yesterday's, told late, or its phone
 * has a fast clock and a new day. Each day pays its own hunts and no more, in whatever order they are told.
 */
function avSay(h: Oyuncu, hak: number, dilim: unknown): number {
  for (const erken of [0, erkeni(h)]) {
    const { g, n } = h.odul.yaratik;
    const gun = onunGunu(dilim, g, Date.now() + erken);
    const dun = onunGunu(dilim, "", Date.now() + erken - 24 * SAAT);
    if (gun !== g) h.odul.yaratik = { g: gun, n: 0, dunku: !g ? hak : g < dun ? 0 : n };
    const av = h.odul.yaratik;
    if (av.n < hak) return av.n++;
    if (av.dunku < hak) return av.dunku++;
  }
  throw new Ret(409, "Bugünkü yaratık hakkın doldu");
}

function yaratikOde(dunya: Dunya, h: Oyuncu, sv: number, dilim: unknown, gec: unknown) {
  const d = dunya.guncel(h);
  const [dem, ate, gum, kep] = BV.yaratikOdul(sv, avSay(h, avHakki(d), dilim));
  dunya.olayEkle(h, { tip: "ganimet", delta: { dem, ate, gum, ...(kep > 0 && { urun: { kep } }) } });
  const hediye = yaratikHediyesi(dunya, h, sv, Math.min(1000 * adet(gec), 24 * SAAT));
  const xp = BV.komutanCanavarXp(sv) * BV.yaratikXpKat(sv);
  return { ...komutanKazandir(h, xp, d.kale), ...(hediye && { hediye: {} }) };
}

/**
 * A phone that never learned whether its army was registered at the mine claims what it dug. If it was, that gathering ends
 * here, or has been paid already; if not, a registration that is still on its way comes too late. Where its player has logged in
 * since, the army digs on: he has it as the server does.
 */
function toplamaBasladi({ dunya, anahtar }: Cagri, h: Oyuncu, basla: unknown, miktar: number): boolean {
  const ad = yanitAdi(h, "POST /toplama/basla", basla);
  if (!ad) return false;
  const yanit = dunya.yanitlar.oku(ad) as { id?: number } | undefined;
  const t = dunya.toplamalar.get(yanit?.id ?? 0);
  if (t && (t.telefon ?? anahtar) === anahtar) toplamaKes(dunya, t, miktar);
  if (!yanit) dunya.yanitlar.yaz(ad, {}, Date.now() + YANIT_MS);
  return !!yanit;
}

// First steps

/** For a name and for a picture. */
const ILK_ELMAS = 500;
/** What he has done for the first time and was not rewarded for yet. */
function ilkler(h: Oyuncu): ["kaleAd" | "resim", string][] {
  const liste: ["kaleAd" | "resim", string][] = [];
  if (h.ozet?.ad && !h.odul.kaleAd) liste.push(["kaleAd", "🎁 Kalene isim verdin: +500 Elmas"]);
  if (h.resim && !h.odul.resim) liste.push(["resim", "🎁 Profil resmi koydun: +500 Elmas"]);
  return liste;
}
const ilkDurumu = ({ odul }: Oyuncu) => ({ ad: !!odul.kaleAd, resim: !!odul.resim });

/** How far the beginner's guide has come, and what the finished steps bring. */
function rehber(dunya: Dunya, h: Oyuncu) {
  const ek = { cft: Math.max(...h.ciftlik.map(({ sv }) => sv)), ad: !!h.ozet?.ad, eposta: !!h.eposta };
  const d = dunya.guncel(h);
  let adim = h.odul.rehber ?? 0;
  let verilen = 0;
  while (BV.rehberTamam(d, adim, ek)) verilen += BV.REHBER[adim++]![2];
  return { adim, ek, verilen };
}

// Purchases

/** The pack of gems that is told to be paid, the store's word for that, and the name under which it is kept. */
function alinan(g: { urun?: unknown; jeton?: unknown }) {
  const jeton = String(g.jeton ?? "");
  return { p: BV.ELMAS_PAKET.find(({ k }) => g.urun === `elmas_${k}`), jeton, ad: ozet(jeton) };
}
const dogrulanamadi = (kod: 402 | 503) => new Ret(kod, "Satın alma doğrulanamadı; Elmas birazdan eklenecek");

export const ODUL = {
  ...hesapli("POST /kazanc", (h, g, c) => {
    const { dunya } = c;
    const sv = Number(g.sv);
    if (!Number.isInteger(sv) || sv < 1) throw new Ret(400, "Geçersiz");
    if (g.tur === "yaratik" && sv <= 30) return yaratikOde(dunya, h, sv, g.dilim, g.gec);
    const kaynak = KAYNAKLAR[Number(g.kaynak)];
    const miktar = adet(g.miktar);
    if (g.tur !== "topla" || sv > 8 || !kaynak) throw new Ret(400, "Geçersiz");
    if (toplamaBasladi(c, h, g.basla, miktar) || !miktar) return {};
    const yatak = { tur: Number(g.kaynak) as 0 | 1 | 2, sv };
    const dolu = BV.kaynakMiktar(sv) * BV.kaynakKat(yatak);
    const n = Math.min(miktar, dolu);
    sureyeSigdir(h, "topla", ((n / dolu) * BV.TOPLAMA_SAAT[sv]! * SAAT) / EN_HIZLI / ORDULAR);
    dunya.olayEkle(h, { tip: "ganimet", delta: { [kaynak]: n } });
    return {};
  }),

  // Purchases
  ...hesapli(
    "POST /elmas/play",
    (h, g, { dunya, alis }) => {
      const { p, ad } = alinan(g);
      const eski = dunya.jetonlar.oku(ad);
      if (eski) {
        // The staff sees that once: who sends one purchase all day pushes nobody else's out of their list.
        if (!eski.tekrar) {
          dunya.jetonlar.yaz(ad, { ...eski, tekrar: true });
          odemeYaz(dunya, h, "tekrar", g, eski);
        }
        return { tamam: true };
      }
      if (!p || !alis) throw dogrulanamadi(503);
      dunya.jetonlar.yaz(ad, { hesap: h.id, tur: "elmas", k: p.k, z: Date.now(), ...alis });
      odemeYaz(dunya, h, "verildi", g, alis, p.elmas);
      h.alinanElmas += p.elmas;
      sandikDussun(dunya, h, p.elmas);
      dunya.olayEkle(h, {
        tip: "satin",
        delta: { elmas: p.elmas },
        posta: {
          baslik: "💎 Elmasların geldi",
          govde: `${p.ad}: +${tr(p.elmas)} Elmas. Teşekkürler!`,
          tur: "brenvald",
        },
      });
      return { tamam: true, yeni: true };
    },
    {
      // The staff sees the refused ones too. A refusal takes back what its own step has written, so this is one before it.
      once: async (g, c) => {
        const { dunya, anahtar, gelistirme } = c;
        const { p, jeton, ad } = alinan(g);
        const h = dunya.anahtardan(anahtar);
        if (!h || dunya.jetonlar.oku(ad)) return {}; // delivered again: the gems came at the first time
        if (p && gelistirme && /^test-[\w-]{1,80}$/.test(jeton)) return { alis: { deneme: true } };
        // The store answers only so many questions a day: whoever makes purchases up must not use them up.
        sinirla(`play|${h.id}`, 40, 10 * DK);
        yenileriSinirla("play", h, c, 200, 10 * DK);
        const alis = p ? await playAlisi(`elmas_${p.k}`, jeton) : 402;
        if (typeof alis === "object") return { alis };
        if (dunya.jetonlar.oku(ad)) return {}; // another window was faster
        try {
          yonetimIcin("odeme", h, c);
          dunya.islem(() => odemeYaz(dunya, h, "hata", g));
        } catch {} // however full their list is of his, his phone hears what the store said
        throw dogrulanamadi(alis);
      },
    },
  ),
  ...hesapli("POST /kayit/satin", (h, g, { dunya }) => {
    const urun = g.tur === "urun" && BV.URUN.find(({ k }) => k === g.k);
    const paket = g.tur === "paket" && BV.PAKET.find(({ k }) => k === g.k);
    if (!urun && !paket) throw new Ret(400, "Geçersiz");
    const elmas = urun ? urun.fiyat : paket ? BV.paketFiyat(paket) : 0;
    const no = dunya.no("satin");
    dunya.satinlar.set(no, { hesap: h.id, tur: String(g.tur), k: String(g.k), elmas, z: Date.now() });
    dunya.satinlar.delete(no - SATIN_SAKLANAN);
    return {};
  }),

  // First steps
  ...yoklama(
    "POST /odul/kale",
    (h) => (ilkler(h).length ? undefined : { ...ilkDurumu(h), verilen: 0 }),
    (h, _g, { dunya }) => {
      const yeni = ilkler(h);
      for (const [ne, baslik] of yeni) {
        h.odul[ne] = 1;
        odulVer(dunya, h, { elmas: ILK_ELMAS }, baslik, "Kalen güzelleşiyor.");
      }
      return { ...ilkDurumu(h), verilen: ILK_ELMAS * yeni.length };
    },
    { simdi: ilkDurumu },
  ),
  ...yoklama(
    "POST /odul/rehber",
    (h, { dunya }) => {
      const r = rehber(dunya, h);
      return r.verilen ? undefined : r;
    },
    (h, _g, { dunya }) => {
      const r = rehber(dunya, h);
      h.odul.rehber = r.adim;
      if (r.verilen) dunya.olayEkle(h, { tip: "odul", delta: { elmas: r.verilen } });
      return r;
    },
    { simdi: (h, { dunya }) => ({ adim: h.odul.rehber ?? 0, ek: rehber(dunya, h).ek }) },
  ),

  // Achievements and daily gifts
  ...hesapli("POST /basarim/liste", (h) => ({ alinan: h.odul.basarim })),
  ...paketli("POST /basarim/al", (h, g, { dunya }) => {
    const kademe = Number(g.kademe);
    const odul = BV.BASARIM_KADEME[kademe - 1];
    const basarim = BV.BASARIM.find(([k]) => k === g.kod);
    if (!odul || !basarim) throw new Ret(400, "Geçersiz");
    const ad = `${basarim[0]}:${kademe}`;
    if (h.odul.basarim.includes(ad)) throw new Ret(409, "Bu ödül alındı");
    if (BV.basarimKademe(dunya.bak(h), basarim[0]) < kademe) throw new Ret(409, "Bu kademeye henüz ulaşmadın");
    h.odul.basarim.push(ad);
    const { elmas, psayfa } = odul[2];
    const mucevher: Record<string, number> = [{}, { dt1: 2 }, { dt2: 1 }][kademe - 1]!;
    const ek = ["", " · 2 Mücevher Sv 1", " · 1 Mücevher Sv 2"][kademe - 1];
    odulVer(
      dunya,
      h,
      { elmas, urun: { psayfa, ...mucevher } },
      `🏆 ${basarim[1]} · ${odul[0]}`,
      `Başarım ödülün: +${elmas} Elmas · ${psayfa} Parşömen Sayfası${ek}`,
    );
    return {};
  }),
  ...hesapli("GET /giris/durum", (h) => {
    const { gun, alindi } = girisGunu(h);
    return { gun, bugunAlindi: alindi, odul: BV.GIRIS_ODUL, bugun: kepGunu() };
  }),
  ...paketli("POST /giris/odul", (h, _g, { dunya }) => {
    if (!h.eposta) throw new Ret(403, "Günlük ödül için kaydol");
    const { gun, alindi } = girisGunu(h);
    const { dem, ate, urun } = BV.GIRIS_ODUL[gun - 1]!;
    if (!alindi) {
      h.odul.giris = { g: kepGunu(), gun };
      const esyalar = Object.entries(urun ?? {}).map(([k, n]) => `${n} ${BV.URUN.find((u) => u.k === k)?.ad ?? k}`);
      const govde = [`+${tr(dem)} Demir`, `+${tr(ate)} Lav`, ...esyalar].join(" · ");
      odulVer(dunya, h, { dem, ate, urun }, `🎁 Günlük giriş ödülü · ${gun}. gün`, govde);
    }
    return { tamam: !alindi, gun, odul: { dem, ate }, bugun: kepGunu() };
  }),
  ...paketli("POST /vip/gunluk", (h, _g, { dunya }) => {
    if (!BV.vipKalan(dunya.bak(h))) throw new Ret(403, "VIP yok");
    const [seviye, kat] = h.alinanElmas >= 720_000 ? [3, 2] : h.alinanElmas >= 135_000 ? [2, 1.5] : [1, 1];
    const odul = { dem: 50_000 * kat, ate: 50_000 * kat, kep: Math.round(3 * kat) };
    const tamam = h.odul.vip !== kepGunu();
    if (tamam) {
      h.odul.vip = kepGunu();
      dunya.olayEkle(h, { tip: "odul", delta: { dem: odul.dem, ate: odul.ate, urun: { kep: odul.kep } } });
    }
    return { tamam, seviye, odul, bugun: kepGunu() };
  }),
};
/** Which day of the login series is due today. A missed day starts it again. */
function girisGunu(h: Oyuncu): { gun: number; alindi: boolean } {
  const { g, gun } = h.odul.giris;
  if (g === kepGunu()) return { gun, alindi: true };
  const dun = g === kepGunu(Date.now() - 86_400_000);
  return { gun: dun ? (gun % BV.GIRIS_ODUL.length) + 1 : 1, alindi: false };
}
