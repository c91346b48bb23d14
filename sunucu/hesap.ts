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

function kodKur({ kodlar }: Dunya, ad: string, alanlar: Pick<Kod, "eposta" | "sifre">): Kod {
  const simdi = Date.now();
  for (const [k, { bitis }] of kodlar) if (simdi > bitis + SAAT) kodlar.delete(k);
  const kod = { ...alanlar, kod: String(randomInt(1_000_000)).padStart(6, "0"), bitis: simdi + 15 * DK, deneme: 0 };
  kodlar.set(ad, kod);
  return kod;
}
const postala = ({ eposta, kod }: Kod) => console.log(`E-posta yerine: ${eposta} için kod ${kod}`);
/** What the entered code stands for, or the message when it does not fit. A code serves once. */
function kodKullan({ kodlar }: Dunya, ad: string, girilen: unknown): Kod | string {
  const k = kodlar.get(ad);
  if (!k) return "Kod yanlış";
  if (Date.now() > k.bitis || k.deneme >= KOD_DENEME) return "Kodun süresi doldu";
  k.deneme++;
  if (k.kod !== String(girilen ?? "").trim()) return "Kod yanlış";
  kodlar.delete(ad);
  return k;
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
    if (!gelistirme) sinirla(`yeni|${adres}`, 100, 10 * DK);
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
    c.dunya.degisti();
    return { eposta: h.eposta };
  }),
  ...hesapli("POST /hesap/bagla", (h, g, c) => {
    const eposta = epostaOku(g.eposta);
    if (!/^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(eposta)) throw new Ret(400, "Geçerli bir e-posta yaz");
    sinirla(`bagla|${h.id}`, 10, SAAT);
    const sifre = sifrele(sifreOku(g.sifre));
    const sahip = c.dunya.epostadan(eposta);
    if (sahip && sahip !== h) throw new Ret(409, "Bu e-posta başka bir hesapta kayıtlı");
    if (sahip) {
      h.sifre = sifre;
      c.dunya.anahtarlariBitir(h, c.anahtar);
      return { eposta };
    }
    sinirla(`kod|${h.id}`, 3, SAAT);
    postala(kodKur(c.dunya, `kayit|${h.id}`, { eposta, sifre }));
    return { dogrulama: true };
  }),
  ...hesapli("POST /hesap/dogrula", (h, g, c) => {
    const kod = kodKullan(c.dunya, `kayit|${h.id}`, g.kod);
    if (typeof kod === "string") return { tamam: false, hata: kod };
    const { eposta, sifre } = kod;
    if (c.dunya.epostadan(eposta)) throw new Ret(409, "Bu e-posta başka bir hesapta kayıtlı");
    Object.assign(h, { eposta, sifre });
    kaydet(h, c);
    c.dunya.degisti();
    return { tamam: true, eposta };
  }),
  ...acik("POST /hesap/sifre-iste", (g, { dunya, adres }) => {
    const eposta = epostaOku(g.eposta);
    const cokSik = "Çok sık kod istendi";
    sinirla(`kod|${adres}`, 20, SAAT, cokSik);
    sinirla(`kod|${eposta}`, 3, SAAT, cokSik);
    // An address without an account gets a code that nobody learns, so that every later answer is the same too.
    const kod = kodKur(dunya, `sifre|${eposta}`, { eposta });
    if (dunya.epostadan(eposta)) postala(kod);
    return {};
  }),
  ...acik("POST /hesap/sifre-yeni", (g, { dunya, adres }) => {
    sinirla(`kodbak|${adres}`, 60, SAAT);
    const eposta = epostaOku(g.eposta);
    const sifre = sifreOku(g.sifre);
    const kod = kodKullan(dunya, `sifre|${eposta}`, g.kod);
    if (typeof kod === "string") return { hata: kod };
    const h = dunya.epostadan(eposta);
    if (!h) return { hata: "Kod yanlış" };
    h.sifre = sifrele(sifre);
    dunya.anahtarlariBitir(h);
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
