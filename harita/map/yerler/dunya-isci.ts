// Lays out the world beside the page, from the land classes that it loads by itself.
import { type DunyaVerisi, dunyaUret } from "../dunya/dunya-uret";
import { birden } from "../dunya/parca-kos";
import type { SinifIzgara } from "../dunya/sinif";
import { sinifAl } from "../zemin/zemin-yukle";

/** The page gets the classes too: it asks them for seas and mountains. Nothing without them. */
export type DunyaYaniti = { veri: DunyaVerisi; sinif: SinifIzgara } | null;

const yukleniyor = sinifAl();
addEventListener("message", async ({ data }: MessageEvent<{ yerler: Int16Array<ArrayBuffer> }>) => {
  const sinif = await yukleniyor;
  if (!sinif) return postMessage(null satisfies DunyaYaniti);
  const veri = birden(dunyaUret({ sinif, yerler: data.yerler }));
  const devir = [veri, veri.maden, veri.yaratik, { sinif }].flatMap((v) =>
    Object.values(v).flatMap((d) => (ArrayBuffer.isView(d) ? [d.buffer as ArrayBuffer] : [])),
  );
  postMessage({ veri, sinif } satisfies DunyaYaniti, { transfer: devir });
});
