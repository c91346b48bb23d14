// Honours and gifts: cups of the rankings, chests, seal, crest, the seats of the voice room; and the two figures of the guide.
import sharp from "sharp";
import { kara } from "../dunya-kara.mjs";

const onur = (a, args, o) => a.draw({ model: "honour", args, n: 24, ...o });

export default {
  async onur(a) {
    await a.all(["savasci", "guc", "ittifak"], async (kind) => a.save(await onur(a, { code: "kupa", kind }, { elev: 10, fit: [254, 254] }), `ik/kupa-${kind}.webp`));
    await a.save(await onur(a, { code: "sandik" }, { elev: 18, yaw: -20, fit: [254, 254] }), "ik/sandik.webp");
    await a.save(await onur(a, { code: "mucevher" }, { elev: 0, fit: [158, 94], pad: 1 }), "ps-mucevher.webp");
    const muhur = await onur(a, { code: "muhur" }, { elev: 0, w: 300, h: 294, ppu: 146, foot: [150, 147] });
    await a.save(muhur, "ada/gp-muhur.webp");
    const k = await kara();
    const land = Array.from({ length: 180 }, (_, j) => Array.from({ length: 360 }, (_, i) => +(k(i - 179.5, 89.5 - j) > 0.5)).join(""));
    await a.save(await onur(a, { code: "tepe", land }, { elev: 4, fit: [478, 198] }), "ps-dil-tepe.webp");
    await a.all([1, 2, 3], async (rank) => a.save(await a.draw({ model: "showcase", args: { code: "sandik", rank }, elev: 14, yaw: -10, fit: [382, 383], n: 24 }), `hediye-${rank}.webp`));
  },
  /** Ring round a speaker, and the same ring round an empty chair. */
  async koltuk(a) {
    const halka = await a.draw({ model: "ring", args: { R: 83, r: 9 }, w: 192, h: 192, ppu: 1, foot: [96, 96], elev: 0, n: 20 });
    await a.save(halka, "ses-kure.webp");
    const bos = await a.draw({ model: "ring", args: { R: 83, r: 8, c: "#7d92d8" }, w: 192, h: 192, ppu: 1, foot: [96, 96], elev: 0, n: 20 });
    const sandalye = await onur(a, { code: "koltuk" }, { elev: 10, fit: [100, 104] });
    const zemin = `<svg width="192" height="192"><radialGradient id="g" cy=".3"><stop stop-color="#2b478f"/><stop offset="1" stop-color="#111d4c"/></radialGradient><circle cx="96" cy="96" r="82" fill="url(#g)" opacity=".88"/></svg>`;
    await a.save(sharp(Buffer.from(zemin)).composite([{ input: await a.png(sandalye), left: (192 - sandalye.w) >> 1, top: 44 }, { input: await a.png(bos) }]), "ses-koltuk-bos.webp");
  },
  /** The four take each other's place: one scale, one foot. */
  async asistan(a) {
    const kisi = [["k", 0], ["e", 1]].flatMap(([g, man]) => [[`${g}-1`, man, 0], [`${g}-2`, man, 1]]);
    await a.all(kisi, async ([ad, man, cheer]) =>
      a.save(await a.draw({ model: "guide", args: { man, cheer }, yaw: -52, elev: 10, w: 248, h: 330, ppu: 161, foot: [123, 324], n: 28 }), `asistan-${ad}.webp`),
    );
  },
};
