// Lays out the world beside the page, from the land classes that it loads by itself.
import { birden } from "../dunya/parca-kos";
import { type PencereIstegi, type PencereVerisi, pencereUret } from "../dunya/pencere-uret";
import type { SinifIzgara } from "../dunya/sinif";
import { sinifAl } from "../zemin/zemin-yukle";

/** The page gets the classes too: it asks them for seas and mountains. Nothing without them. */
export type DunyaYaniti = { veri: PencereVerisi; sinif: SinifIzgara } | null;

const yukleniyor = sinifAl();
addEventListener("message", async ({ data }: MessageEvent<PencereIstegi>) => {
  const sinif = await yukleniyor;
  if (!sinif) return postMessage(null satisfies DunyaYaniti);
  const veri = birden(pencereUret(sinif, data));
  const devir = [veri, veri.maden, veri.yaratik, veri.deniz, veri.denizEk, { sinif }].flatMap((v) =>
    Object.values(v).flatMap((d) => (ArrayBuffer.isView(d) ? [d.buffer as ArrayBuffer] : [])),
  );
  postMessage({ veri, sinif } satisfies DunyaYaniti, { transfer: devir });
});
