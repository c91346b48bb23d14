// Translations come from a service of the installation's own: CEVIRI is its address. It gets {q, source, target, format} and
// answers {translatedText}, as LibreTranslate does. Without one the text comes back with its language in front.
import { servisSor } from "../servis";
import { acik, DK, Ret, sinirla, temizYazi } from "../yol";

const EN_COK = 500;
/** The phone gives up after eight seconds. */
const SURE_MS = 6000;
const SAKLANAN = 5000;
/** What was translated lately: many read the same line. */
const elde = new Map<string, string>();

async function sor(adres: string, metin: string, hedef: string): Promise<string> {
  const soru = { q: metin, source: "auto", target: hedef, format: "text" };
  const yanit = await servisSor("translation", adres, soru, SURE_MS);
  const veri = (await yanit?.json().catch(() => ({}))) as { translatedText?: unknown } | undefined;
  if (typeof veri?.translatedText === "string") return veri.translatedText;
  if (yanit) console.error("The translation service answered without a translatedText");
  throw new Ret(503, "Çeviri yapılamadı");
}
async function cevir(metin: string, hedef: string): Promise<string> {
  const adres = process.env.CEVIRI;
  if (!adres) return `[${hedef}] ${metin}`;
  const ad = `${hedef}|${metin}`;
  const ceviri = elde.get(ad) ?? (await sor(adres, metin, hedef));
  elde.delete(ad);
  elde.set(ad, ceviri); // asked for last, forgotten last
  if (elde.size > SAKLANAN) elde.delete(elde.keys().next().value!);
  return ceviri;
}

export const CEVIRI = acik("POST /ceviri", (_g, { ceviri }) => ({ ceviri: ceviri! }), {
  once: async (g, { dunya, anahtar, adres }) => {
    const metin = temizYazi(g.metin, EN_COK);
    const hedef = String(g.hedef ?? "");
    if (!metin) throw new Ret(400, "Çevrilecek yazı yok");
    if (!/^[a-z]{2}$/.test(hedef)) throw new Ret(400, "Geçersiz");
    sinirla(`ceviri|${dunya.anahtardan(anahtar)?.id ?? adres}`, 30, DK); // a made-up key is nobody new
    return { ceviri: await cevir(metin, hedef) };
  },
});
