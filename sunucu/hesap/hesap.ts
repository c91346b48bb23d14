// Accounts: keys, passwords, codes.

import { randomBytes } from "node:crypto";
import { ULKE_KODLARI } from "../../harita/core/kural/ulke-kod";
import { retYazisi } from "../../harita/core/retler";
import type { KaleDurumu } from "../../harita/core/sozlesme";
import { sayi } from "../../harita/core/yardimci";
import { type Dunya, ozet } from "../dunya";
import { ittifaktanAl } from "../ittifak/uyelik";
import { konsola } from "../konsol";
import { BV } from "../kural";
import { kusatmaGuncelle } from "../savas/kule-savasi";
import { hedefGitti } from "../savas/toplu";
import { sohbettenCik } from "../sosyal/ayrilan";
import type { GoogleHesabi, Oyuncu } from "../tipler";
import { acik, agi, type Cagri, DK, type Govde, hesapli, Ret, SAAT, sinirla, vakitAyir, yanitAdi } from "../yol";
import { gunSay } from "../yonetim/olcum";
import { devret } from "./devir";
import { girebilir, girisEngeli } from "./engel";
import { epostaGonder, haberVer } from "./eposta";
import { epostaYazilari } from "./eposta-yazilari";
import { kayipMi, telefondaKalsin } from "./geri-konan";
import { googleHesabi } from "./google";
import { kodGecer, kodKullan, kodKur, postala } from "./kod";
import { ayniSifre, sifrele } from "./sifre";
import { yoneticiMi } from "./yonetici";

const BOS = randomBytes(16).toString("hex");
/** What an entered password comes to with the salt of that account; it takes as long when there is none. */
async function girileni(g: Record<string, unknown>, { dunya, adres, gelistirme }: Cagri) {
  const eposta = epostaOku(g.eposta);
  const tahminler = [
    sinirla(`giris|${adres}`, 60, 10 * DK),
    sinirla(`giris|${agi(adres)}|${eposta}`, 10, 10 * DK), // guesses from elsewhere never lock the owner out
  ];
  const h = dunya.epostadan(eposta);
  const girilen = String(g.sifre ?? "").slice(0, 200);
  const sifre = await sifrele(girilen.normalize("NFC"), agi(adres), h?.sifre?.tuz ?? BOS);
  // Who knows it has not guessed: thousands of neighbours log in from the one address of their mobile carrier.
  if (h && ayniSifre(sifre, h.sifre)) {
    if (!gelistirme) vakitAyir(h, adres, GIRIS_YUKU);
    for (const sayma of tahminler) sayma();
  }
  return { sifre };
}
/** A login costs as much as so many light requests: a slow hash, and a whole castle. */
const GIRIS_YUKU = 50;
const epostaOku = (x: unknown): string =>
  String(x ?? "")
    .trim()
    .toLowerCase()
    .slice(0, 200);
function sifreOku(x: unknown): string {
  const sifre = String(x ?? "").normalize("NFC");
  if (sifre.length < 6) throw new Ret(400, "Şifre en az 6 karakter olmalı");
  return sifre.slice(0, 200);
}

export function adresOku(x: unknown): string {
  const eposta = epostaOku(x);
  if (!/^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(eposta)) throw new Ret(400, "Geçerli bir e-posta yaz");
  return eposta;
}
/** Each caller for himself: a stranger who asks never keeps the owner from his code. */
const postaSinirla = (adres: string, eposta: string) =>
  sinirla(`posta|${agi(adres)}|${eposta}`, 3, SAAT, "Çok sık kod istendi");

export function kaleDurumu(h: Oyuncu, dunya: Dunya): KaleDurumu {
  const kayit = dunya.kaydi(h);
  const durum = kayit && h.odul.rehber === BV.REHBER.length ? { ...kayit, rehberBitti: 1 as const } : kayit;
  return { durum, x: h.x, y: h.y, ...(h.resim && { resim: h.resim }), sira: h.sira };
}
/** A new address gets no codes for the second password before he has told that: whoever holds his phone could have them. */
function adresVer(dunya: Dunya, h: Oyuncu, eposta: string): void {
  if (h.ikinciSifre) h.ikinciSifre.eposta ??= h.eposta ?? "";
  dunya.epostaVer(h, eposta);
}
/** The address that the staff has replaced: his phone names it until it asks again. */
const eskiAdresi = (dunya: Dunya, h: Oyuncu, eposta: string): boolean =>
  [...dunya.kayitlar.values()].some((k) => k.hedef === h.id && k.eposta?.[0] === eposta);
/** Hundreds come at once: a school, or a carrier on the first day. More is one phone's work, or a proxy that names nobody. */
function yeniSinirla(adres: string): void {
  try {
    sinirla(`yeni|${adres}`, 600, SAAT);
    sinirla(`yeniler|${agi(adres)}`, 3000, SAAT);
  } catch (e) {
    konsola(
      "New players are refused: too many came from one address within an hour. If it is a proxy's, see VEKIL in the README.",
    );
    throw e;
  }
}
/** The first registration is rewarded. */
function kaydet(h: Oyuncu, { dunya }: Cagri): void {
  if (h.odul.kayit) return;
  h.odul.kayit = 1;
  dunya.olayEkle(h, {
    tip: "odul",
    delta: { elmas: 500, urun: { isin: 1 } },
    posta: {
      baslik: "🎁 Kayıt hediyesi",
      govde: "Kaleni kaydettin: +500 Elmas ve 1 Işınlanma Taşı çantanda.",
      tur: "brenvald",
    },
  });
}
/** Each player's last login: for which wish of his phone, and the key that it got. */
const girisler = new Map<number, { ad: string | undefined; anahtar: string }>();
/**
 * `id`: whose castle lies on the phone, where it says so; `gecen`: how long ago it was uploaded. Pages that were opened before an
 * update don't tell that, and have just been played. A line that was cut can bring a login when its player has come in with the
 * next tap: his key stays.
 */
function girisYap(h: Oyuncu, { dunya, anahtar }: Cagri, { id, gecen = 0, dilek }: Govde<"POST /hesap/giris">) {
  girebilir(h);
  const eski = dunya.anahtardan(anahtar);
  const kalsin = id === h.id && telefondaKalsin(dunya, h, anahtar, sayi(gecen, Infinity));
  const ad = yanitAdi(h, "giris", dilek);
  let giris = girisler.get(h.id);
  if (!ad || giris?.ad !== ad || dunya.anahtardan(ozet(giris.anahtar)) !== h) {
    if (!kalsin) devret(dunya, h);
    dunya.anahtarlariBitir(h);
    giris = { ad, anahtar: dunya.anahtarVer(h) };
    girisler.set(h.id, giris);
  }
  const yanit = { id: h.id, anahtar: giris.anahtar, eposta: h.eposta ?? "", kale: kaleDurumu(h, dunya) };
  if (kalsin) yanit.kale.durum = null;
  if (eski && eski !== h) dunya.telefonBirakti(eski); // another account has played there until now
  return yanit;
}
/**
 * Whose castle a Google account opens. It is noted by its number, which stays when its owner gives it another address; older
 * notes name the address instead, until he comes, and are void where the staff has replaced that.
 */
function googleninki(dunya: Dunya, { no, adres }: GoogleHesabi): Oyuncu | undefined {
  const { oyuncular, googlelar } = dunya;
  const gecersiz = (h: Oyuncu) => !!h.google?.includes("@") && eskiAdresi(dunya, h, h.google);
  const notu = oyuncular.get(googlelar.get(no) ?? googlelar.get(adres) ?? 0);
  const h = notu && !gecersiz(notu) ? notu : dunya.epostadan(adres);
  if (h && (!h.google || h.google === adres || gecersiz(h))) {
    if (h.google) googlelar.delete(h.google);
    h.google = no;
    googlelar.set(no, h.id);
    oyuncular.set(h.id, h);
  }
  return h;
}
async function googleOku(g: Record<string, unknown>, { gelistirme }: Cagri) {
  const jeton = String(g.idToken ?? "");
  const deneme = gelistirme && /^test:(.+@.+)$/.exec(jeton)?.[1];
  const google = deneme ? { no: deneme, adres: deneme } : await googleHesabi(jeton);
  if (!google) throw new Ret(401, "Google girişi doğrulanamadı");
  return { google: { ...google, adres: epostaOku(google.adres) } };
}

export const HESAP = {
  // A device that is told "no such account" empties itself: only a key whose account is gone may hear that.
  ...acik("GET /hesap/durum", (g, { dunya, anahtar }) => {
    if (!anahtar) throw new Ret(401, retYazisi("giris"));
    const kim = dunya.anahtarlar.get(anahtar);
    const h = dunya.oyuncular.get(kim?.hesap ?? 0);
    if (kim?.silindi) return { var: false };
    if (kayipMi(dunya, anahtar, Number(g.id))) return { var: true, kayip: true };
    const engel = h && girisEngeli(h);
    // Whose castle is played elsewhere now does not learn the address.
    const adres = h?.eposta
      ? { kayitli: true as const, ...(!kim?.oldu && { eposta: h.eposta }) }
      : { adressiz: true as const };
    const sira = h && h.sira > 0 && !kim?.oldu && { sira: h.sira };
    return { var: true, ...(h && adres), ...sira, ...(engel && { yasak: true, ...engel }) };
  }),
  ...acik("POST /hesap/yeni", (_g, { dunya, adres, gelistirme }) => {
    if (!gelistirme) yeniSinirla(adres);
    gunSay(dunya, "yeni");
    // A world begun anew under the old settings counts from one again: no stranger gets its administrator's number. One that was
    // closed for weeks has left out so many that the demo players' are next.
    let id = dunya.no("hesap");
    while (yoneticiMi({ id }) || dunya.oyuncular.has(id)) id = dunya.no("hesap");
    return { id, anahtar: dunya.anahtarVer(dunya.oyuncuAc(id)) };
  }),
  ...acik(
    "POST /hesap/giris",
    (g, c) => {
      const h = c.dunya.epostadan(epostaOku(g.eposta));
      if (!h || !ayniSifre(c.sifre, h.sifre)) throw new Ret(401, "E-posta ya da şifre yanlış");
      return girisYap(h, c, g);
    },
    { once: girileni },
  ),
  ...acik(
    "POST /hesap/google",
    (g, c) => {
      const { no, adres } = c.google!;
      const sahip = googleninki(c.dunya, c.google!);
      const h = c.dunya.anahtardan(c.anahtar); // nobody where another phone has taken his castle up: he comes back for it
      if (sahip && sahip !== h) {
        if (g.sor) return { durum: "giris" };
        if (!c.gelistirme) vakitAyir(sahip, c.adres, GIRIS_YUKU);
        return { durum: "giris", ...girisYap(sahip, c, g) };
      }
      // From a registered castle it is a login: his brother's Google account is not bound to it.
      if (!h || (!sahip && (h.eposta || g.giris))) throw new Ret(404, "Böyle bir hesap yok");
      girebilir(h);
      if (!h.eposta) {
        h.google = no;
        c.dunya.googlelar.set(no, h.id);
        adresVer(c.dunya, h, adres);
        kaydet(h, c);
      }
      return { eposta: h.eposta ?? adres };
    },
    { once: googleOku },
  ),
  ...hesapli(
    "POST /hesap/bagla",
    (h, g, c) => {
      const eposta = adresOku(g.eposta);
      const sahip = c.dunya.epostadan(eposta);
      if (h.eposta && (sahip === h || eskiAdresi(c.dunya, h, eposta))) {
        haberVer(c.dunya, h, "yeniSifre");
        h.sifre = c.sifre;
        c.dunya.anahtarlariBitir(h, c.anahtar);
        return { eposta: h.eposta };
      }
      const suren = c.dunya.kodlar.get(`kayit|${h.id}`);
      try {
        sinirla(`kod|${h.id}`, 3, SAAT, "Çok sık kod istendi");
        postaSinirla(c.adres, eposta);
      } catch (e) {
        // A small phone drops the game whenever its player looks for the code: he gets no more mails, but can type what he has.
        if (!kodGecer(suren, c.adres) || suren.eposta !== eposta) throw e;
        suren.sifre = c.sifre;
        return { dogrulama: true };
      }
      const kod = kodKur(c.dunya, `kayit|${h.id}`, c.adres, { eposta, sifre: c.sifre });
      // Whose address it is learns only who reads its mail.
      const dil = c.dunya.dili(h);
      if (sahip) epostaGonder(eposta, ...epostaYazilari(c.dunya.dili(sahip) ?? dil).hesapVar);
      else postala(kod, "adres", dil);
      return { dogrulama: true };
    },
    {
      once: async (g, { anahtar, adres }) => {
        adresOku(g.eposta);
        const sifre = sifreOku(g.sifre);
        sinirla(`bagla|${anahtar}`, 10, SAAT, "Çok sık kod istendi");
        return { sifre: await sifrele(sifre, `bagla|${agi(adres)}`) }; // a neighbour who logs in does not wait for them, either
      },
    },
  ),
  ...hesapli("POST /hesap/dogrula", (h, g, c) => {
    const kod = kodKullan(c.dunya, `kayit|${h.id}`, c.adres, g.kod);
    if (typeof kod === "string") return { tamam: false, hata: kod };
    const { eposta, sifre } = kod;
    if (c.dunya.epostadan(eposta)) throw new Ret(409, "Bu e-posta başka bir hesapta kayıtlı");
    haberVer(c.dunya, h, "yeniEposta");
    h.sifre = sifre;
    adresVer(c.dunya, h, eposta);
    kaydet(h, c);
    return { tamam: true, eposta };
  }),
  ...acik("POST /hesap/sifre-iste", (g, { dunya, adres }) => {
    const eposta = epostaOku(g.eposta);
    const ad = `sifre|${eposta}`;
    try {
      sinirla(`kod|${adres}`, 20, SAAT, "Çok sık kod istendi");
      postaSinirla(adres, eposta);
    } catch (e) {
      if (kodGecer(dunya.kodlar.get(ad), adres)) return {}; // he can type what he has, as above
      throw e;
    }
    // An address without an account gets a code that nobody learns, so that every later answer is the same too.
    const kod = kodKur(dunya, ad, adres, { eposta });
    const h = dunya.epostadan(eposta);
    if (h) postala(kod, "sifre", dunya.dili(h));
    return {};
  }),
  ...acik(
    "POST /hesap/sifre-yeni",
    (g, { dunya, adres, sifre }) => {
      const eposta = epostaOku(g.eposta);
      const kod = kodKullan(dunya, `sifre|${eposta}`, adres, g.kod);
      if (typeof kod === "string") return { hata: kod };
      const h = dunya.epostadan(eposta);
      if (!h) return { hata: retYazisi("kodYanlis") };
      haberVer(dunya, h, "yeniSifre");
      h.sifre = sifre;
      dunya.anahtarlariBitir(h);
      return { tamam: true };
    },
    {
      once: async (g, { adres }) => {
        const sifre = sifreOku(g.sifre);
        sinirla(`kodbak|${adres}`, 60, SAAT);
        return { sifre: await sifrele(sifre, agi(adres)) };
      },
    },
  ),
  ...hesapli("POST /hesap/cikis", (h, _g, { dunya }) => {
    // A nameless castle has no other way in: it may go on with this key on a new phone that was set up from a copy of this one.
    if (h.eposta) dunya.anahtarlariBitir(h);
    dunya.telefonBirakti(h);
    return {};
  }),
  ...hesapli("POST /hesap/ulke", (h, g, { dunya }) => {
    const ulke = String(g.ulke ?? "-");
    if (ulke && !ULKE_KODLARI.includes(ulke)) throw new Ret(400, "Geçersiz");
    h.ulke = ulke;
    dunya.oyuncular.set(h.id, h);
    return {};
  }),
  ...hesapli("POST /hesap/sil", (h, g, { dunya }) => {
    if (g.onay !== "SIL") throw new Ret(400, "Onay için SİL yazmalısın");
    sohbettenCik(dunya, h);
    ittifaktanAl(dunya, h);
    dunya.sil(h);
    hedefGitti(dunya, h.id);
    for (const i of dunya.ittifaklar.values()) kusatmaGuncelle(dunya, i); // perhaps it was he who stood at their tower
    return {};
  }),
  ...hesapli("GET /ben", (h, _g, { dunya }) => (dunya.kaleler.has(h.id) ? { kale: kaleDurumu(h, dunya) } : {}), {
    yuk: 50, // with a mailbox of a megabyte
  }),
};
