// Pictures of what moves, one every few tenths of a second, side by side on one sheet.
import sharp from "sharp";

/** Time that runs frame by frame before each picture; what lies between them is skipped. */
const KARE_MS = 50;
/** Time can only be stopped at a moment to come, also for a page that is busy. */
const DUR_MS = 1000;
const SAYFA_EN = 2400;

/** Stops the page's clock (`clock.install()`), so that the pictures lie evenly however slowly this machine draws. */
export async function seriCek(sayfa, { sayi, ara, dosya, kes }) {
  const { width, height } = sayfa.viewportSize();
  const [w, h] = kes ?? [width, height];
  const clip = { x: (width - w) / 2, y: (height - h) / 2, width: w, height: h };
  await sayfa.clock.pauseAt((await sayfa.evaluate(() => Date.now())) + DUR_MS);
  const resimler = [];
  for (let i = 0; i < sayi; i++) {
    if (i && ara > KARE_MS) await sayfa.clock.fastForward(ara - KARE_MS);
    if (i) await sayfa.clock.runFor(Math.min(ara, KARE_MS));
    resimler.push(await sayfa.screenshot({ clip }));
  }
  await sayfa.clock.resume();

  const sutun = Math.min(sayi, Math.max(3, Math.round(Math.sqrt((sayi * h) / w))));
  const en = Math.min(2 * w, Math.floor(SAYFA_EN / sutun));
  const boy = Math.round((h * en) / w);
  const kucukler = await Promise.all(
    resimler.map((r) =>
      sharp(r)
        .resize(en - 4, boy - 4)
        .toBuffer(),
    ),
  );
  await sharp({ create: { width: en * sutun, height: boy * Math.ceil(sayi / sutun), channels: 3, background: "#fff" } })
    .composite(kucukler.map((input, i) => ({ input, left: en * (i % sutun), top: boy * Math.floor(i / sutun) })))
    .png()
    .toFile(dosya);
}
