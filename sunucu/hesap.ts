// Accounts: keys, passwords, codes.
import { randomBytes, randomInt, scryptSync, timingSafeEqual } from "node:crypto";
import type { KaleDurumu } from "../harita/core/sozlesme";
import type { Dunya, Kod, Oyuncu, SifreOzeti } from "./dunya";
import { acik, type Cagri, hesapli, Ret, sinirla, type Yollar } from "./yol";

const DK = 60_000;
const SAAT = 60 * DK;
const KOD_DENEME = 5;

export function sifrele(sifre: string): SifreOzeti {
  const tuz = randomBytes(16).toString("hex");
  return { tuz, ozet: scryptSync(sifre, tuz, 32).toString("hex") };
}
const BOS = sifrele(randomBytes(16).toString("hex"));
/** Takes the same time whether there is such an account or not. */
function sifreDogru(sifre: string, kayitli: SifreOzeti | undefined): boolean {
  const { tuz, ozet } = kayitli ?? BOS;
  const ayni = timingSafeEqual(scryptSync(sifre, tuz, 32), Buffer.from(ozet, "hex"));
  return ayni && kayitli !== undefined;
}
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

function kodGonder(h: Oyuncu, kod: Omit<Kod, "kod" | "bitis" | "deneme">): void {
  const sayi = String(randomInt(1_000_000)).padStart(6, "0");
  h.kod = { ...kod, kod: sayi, bitis: Date.now() + 15 * DK, deneme: 0 };
  console.log(`E-posta yerine: ${kod.eposta} için kod ${sayi}`);
}
/** The message of a code that does not fit; null when it does. A code serves once. */
function kodBak(h: Oyuncu | undefined, amac: Kod["amac"], girilen: unknown): string | null {
  const k = h?.kod;
  if (!h || k?.amac !== amac) return "Kod yanlış";
  if (Date.now() > k.bitis || k.deneme >= KOD_DENEME) return "Kodun süresi doldu";
  k.deneme++;
  return k.kod === String(girilen ?? "").trim() ? null : "Kod yanlış";
}

export function kaleDurumu(h: Oyuncu): KaleDurumu {
  return { durum: h.durum, x: h.x, y: h.y, ...(h.resim && { resim: h.resim }) };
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
function girisYap(h: Oyuncu, dunya: Dunya) {
  return { id: h.id, anahtar: dunya.anahtarVer(h, true), eposta: h.eposta ?? "", kale: kaleDurumu(h) };
}
function googleEposta(jeton: unknown, gelistirme: boolean): string {
  const eposta = /^test:(.+@.+)$/.exec(String(jeton ?? ""))?.[1];
  if (!gelistirme || !eposta) throw new Ret(401, "Google girişi doğrulanamadı");
  return epostaOku(eposta);
}

export const HESAP: Yollar = {
  // A device that is told "no such account" empties itself: only a key whose account is gone may hear that.
  ...acik("GET /hesap/durum", (_g, { dunya, anahtar }) => {
    if (!anahtar) throw new Ret(401, "Giriş gerekli");
    const h = dunya.oyuncular.get(dunya.anahtarlar.get(anahtar)?.hesap ?? 0);
    return h ? { var: true, ...(h.eposta && { kayitli: true }) } : { var: false };
  }),
  ...acik("POST /hesap/yeni", (_g, { dunya, adres, gelistirme }) => {
    if (!gelistirme) sinirla(`yeni|${adres}`, 30, 10 * DK);
    const h = dunya.oyuncuAc();
    return { id: h.id, anahtar: dunya.anahtarVer(h) };
  }),
  ...acik("POST /hesap/giris", (g, { dunya, adres }) => {
    const eposta = epostaOku(g.eposta);
    sinirla(`giris|${adres}`, 60, 10 * DK);
    sinirla(`giris|${eposta}`, 10, 10 * DK);
    const h = dunya.epostadan(eposta);
    const sifre = String(g.sifre ?? "").slice(0, 200);
    if (!sifreDogru(sifre.normalize("NFC"), h?.sifre)) throw new Ret(401, "E-posta ya da şifre yanlış");
    return girisYap(h!, dunya);
  }),
  ...hesapli("POST /hesap/google", (h, g, c) => {
    const google = googleEposta(g.idToken, c.gelistirme);
    const sahip = [...c.dunya.oyuncular.values()].find((o) => o.google === google) ?? c.dunya.epostadan(google);
    if (sahip && sahip !== h) return { durum: "giris", ...girisYap(sahip, c.dunya) };
    h.google = google;
    h.eposta ??= google;
    kaydet(h, c);
    return { eposta: h.eposta };
  }),
  ...hesapli("POST /hesap/bagla", (h, g, c) => {
    const eposta = epostaOku(g.eposta);
    if (!/^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(eposta)) throw new Ret(400, "Geçerli bir e-posta yaz");
    const sifre = sifrele(sifreOku(g.sifre));
    const sahip = c.dunya.epostadan(eposta);
    if (sahip && sahip !== h) throw new Ret(409, "Bu e-posta başka bir hesapta kayıtlı");
    if (sahip) {
      h.sifre = sifre;
      c.dunya.anahtarlariBitir(h, c.anahtar);
      return { eposta };
    }
    sinirla(`kod|${h.id}`, 5, SAAT);
    kodGonder(h, { amac: "kayit", eposta, sifre });
    c.dunya.degisti();
    return { dogrulama: true };
  }),
  ...hesapli("POST /hesap/dogrula", (h, g, c) => {
    const hata = kodBak(h, "kayit", g.kod);
    if (hata) return { tamam: false, hata };
    const { eposta, sifre } = h.kod!;
    h.kod = undefined;
    if (c.dunya.epostadan(eposta)) throw new Ret(409, "Bu e-posta başka bir hesapta kayıtlı");
    Object.assign(h, { eposta, sifre });
    kaydet(h, c);
    c.dunya.degisti();
    return { tamam: true, eposta };
  }),
  ...acik("POST /hesap/sifre-iste", (g, { dunya, adres }) => {
    const eposta = epostaOku(g.eposta);
    sinirla(`kod|${adres}`, 20, SAAT);
    sinirla(`kod|${eposta}`, 3, SAAT);
    const h = dunya.epostadan(eposta);
    if (h) kodGonder(h, { amac: "sifre", eposta });
    return {};
  }),
  ...acik("POST /hesap/sifre-yeni", (g, { dunya, adres }) => {
    sinirla(`kodbak|${adres}`, 60, SAAT);
    const h = dunya.epostadan(epostaOku(g.eposta));
    const sifre = String(g.sifre ?? "");
    if (sifre.length < 6) return { hata: "Şifre en az 6 karakter olmalı" };
    const hata = kodBak(h, "sifre", g.kod);
    if (hata) return { hata };
    h!.kod = undefined;
    h!.sifre = sifrele(sifreOku(sifre));
    dunya.anahtarlariBitir(h!);
    return { tamam: true };
  }),
  ...hesapli("POST /hesap/cikis", (_h, _g, { dunya, anahtar }) => {
    dunya.anahtarlar.get(anahtar)!.oldu = true;
    dunya.degisti();
    return {};
  }),
  ...hesapli("POST /hesap/sil", (h, g, { dunya }) => {
    if (g.onay !== "SIL") throw new Ret(400, "Onay için SİL yazmalısın");
    dunya.sil(h);
    return {};
  }),
  ...hesapli("GET /ben", (h) => (h.durum ? { kale: kaleDurumu(h) } : {})),
};
