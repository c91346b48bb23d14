// Lays out the world beside the page.
import { type DunyaIstegi, dunyaUret } from "./dunya-uret";
import { birden } from "./parca-kos";

addEventListener("message", ({ data }: MessageEvent<DunyaIstegi>) => {
  const veri = birden(dunyaUret(data));
  const devir = [veri, veri.maden, veri.yaratik].flatMap((v) =>
    Object.values(v).flatMap((d) => (ArrayBuffer.isView(d) ? [d.buffer as ArrayBuffer] : [])),
  );
  postMessage(veri, { transfer: devir });
});
