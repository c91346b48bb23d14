// Players' pictures. What is uploaded is painted anew: nothing of the sent file reaches others but its colours.
import { randomBytes } from "node:crypto";
import sharp from "sharp";
import { HAYVANLAR, RESIM_KENAR } from "../../harita/core/kural/sinirlar";
import type { Dunya } from "../dunya";
import type { Oyuncu } from "../tipler";
import { hesapli, Ret, SAAT, sinirla } from "../yol";

const EN_BUYUK = 200_000;
const JPEG_BASI = Buffer.from([0xff, 0xd8, 0xff]);
const BAS = "data:image/jpeg;base64,";

async function boya(veri: unknown): Promise<string> {
  const metin = String(veri ?? "");
  if (!metin.startsWith(BAS)) throw new Ret(400, "Resim okunamadı");
  const dosya = Buffer.from(metin.slice(BAS.length), "base64");
  if (dosya.length > EN_BUYUK) throw new Ret(413, "Resim çok büyük");
  // Only a JPEG gets as far as being decoded, and only one of this size is painted.
  if (!dosya.subarray(0, 3).equals(JPEG_BASI)) throw new Ret(400, "Resim okunamadı");
  try {
    const resim = sharp(dosya, { limitInputPixels: RESIM_KENAR * RESIM_KENAR });
    const { format, width, height } = await resim.metadata();
    if (format !== "jpeg" || width !== RESIM_KENAR || height !== RESIM_KENAR) throw new Error("another picture");
    return (await resim.autoOrient().jpeg({ quality: 84 }).toBuffer()).toString("base64");
  } catch {
    throw new Ret(400, "Resim okunamadı");
  }
}

export function resimOku(dunya: Dunya, ad: string): Uint8Array<ArrayBuffer> | undefined {
  const [, kod] = /^([a-z0-9-]{3,60})\.jpg$/.exec(ad) ?? [];
  const resim = kod && dunya.resimler.oku(`${kod}.jpg`);
  return resim ? new Uint8Array(Buffer.from(resim, "base64")) : undefined;
}
/** Gives him another picture, or none. An uploaded one that he had is gone for good. */
export function resimDegistir(dunya: Dunya, h: Oyuncu, resim = ""): void {
  if (dunya.resimSahipleri.delete(h.resim)) dunya.resimler.sil(h.resim);
  h.resim = resim;
  dunya.oyuncular.set(h.id, h);
}

export const RESIM = {
  ...hesapli(
    "POST /resim",
    (h, _g, { dunya, resim }) => {
      const dosya = `${randomBytes(12).toString("hex")}.jpg`;
      resimDegistir(dunya, h, dosya);
      dunya.resimler.yaz(dosya, resim!);
      dunya.resimSahipleri.set(dosya, { sahip: h.id, sikayet: [] });
      return { dosya };
    },
    {
      boy: 300_000,
      once: async (g, { anahtar }) => {
        sinirla(`resim|${anahtar}`, 5, SAAT);
        return { resim: await boya(g.veri) };
      },
    },
  ),
  ...hesapli("POST /resim/avatar", (h, g, { dunya }) => {
    const kod = HAYVANLAR.find((k) => k === g.kod);
    if (!kod) throw new Ret(400, "Geçersiz");
    resimDegistir(dunya, h, `av-${kod}`);
    return { resim: h.resim };
  }),
  ...hesapli("POST /resim/sil", (h, _g, { dunya }) => {
    resimDegistir(dunya, h);
    return {};
  }),
  ...hesapli("POST /resim/sikayet", (h, g, { dunya }) => {
    sinirla(`sikayet|${h.id}`, 10, SAAT);
    const ad = dunya.oyuncular.get(Number(g.hedefId))?.resim ?? "";
    const kayit = dunya.resimSahipleri.get(ad);
    if (kayit && !kayit.sikayet.includes(h.id))
      dunya.resimSahipleri.set(ad, { ...kayit, sikayet: [...kayit.sikayet, h.id] });
    return {};
  }),
};
