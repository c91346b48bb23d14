// Islands: on the map, from inside, and as the quiet ground of a card.
import sharp from "sharp";
import { img } from "../sheets.mjs";

export default {
  async ada(a) {
    const ada = await a.draw({ model: "islet", w: 640, h: 640, ppu: 172, foot: [320, 397], elev: 30, n: 24 });
    await a.save(ada, "ada/ada.webp");
    const png = await a.png(ada);
    const deniz = `<svg width="1024" height="1536"><linearGradient id="g" x2="0" y2="1"><stop stop-color="#2b6fa8"/><stop offset="1" stop-color="#123a66"/></linearGradient><rect width="1024" height="1536" fill="url(#g)"/></svg>`;
    const perde = `<svg width="1024" height="1536"><rect width="1024" height="1536" fill="#0b1a3c" opacity=".62"/></svg>`;
    const yerler = [[300, 620, 60], [560, 90, 330], [260, 700, 760], [640, 200, 940]];
    const adalar = await Promise.all(yerler.map(async ([boy, left, top]) => ({ input: await sharp(png).resize(boy).png().toBuffer(), left, top })));
    const resim = await sharp(Buffer.from(deniz)).composite(adalar).png().toBuffer();
    await a.save(sharp(await sharp(resim).blur(5).png().toBuffer()).composite([{ input: Buffer.from(perde) }]).removeAlpha(), "ada/ada-bilgi-fon.webp", { quality: 76 });
  },
  async adaKapat(a) {
    const levha = await a.draw({ model: "plate", args: { w: 186, h: 186, r: 44, e: 17, c: "#c22f3c" }, w: 192, h: 192, ppu: 1, foot: [96, 96], elev: 0, n: 20 });
    const carpi = await a.png(await a.draw({ model: "sign", args: { code: "carpi" }, elev: 0, fit: [100, 100], n: 20 }));
    const { width, height } = await sharp(carpi).metadata();
    await a.save(img(levha).composite([{ input: carpi, left: (192 - width) >> 1, top: (192 - height) >> 1 }]), "ada/kapat-kare.webp");
  },
  async adaIci(a) {
    const d = { model: "isle", ppu: 100, elev: 30, n: 20, sm: 4096 };
    const kaydet = async (p, ad) => a.save(sharp(await a.png(p)).flatten({ background: "#1c82ba" }), `ada/${ad}.webp`, { quality: 82 });
    await kaydet(await a.draw({ ...d, w: 1024, h: 1536, foot: [512, 768] }), "ada-ici");
    await kaydet(await a.draw({ ...d, args: { wide: 1 }, w: 1536, h: 1024, foot: [768, 512] }), "ada-ici-yan");
  },
};
