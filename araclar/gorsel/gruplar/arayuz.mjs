// The interface: window frames, plates, buttons, badges, and the sheets from which the shell cuts its frames.
import sharp from "sharp";
import { crop, cut, cutSheet } from "../sheets.mjs";

const FLAT = { elev: 0, n: 20, ppu: 1 };
const mid = (w, h) => ({ w, h, foot: [w / 2, h / 2], ...FLAT });

export default {
  async cerceve(a) {
    const frame = async (model, args, w, h, file) => a.save(await a.draw({ model, args: { w, h, ...args }, ...mid(w, h) }), file);
    await frame("frame", {}, 1024, 1536, "panel/cerceve2.webp");
    await frame("frame", {}, 1536, 1024, "panel/cerceve2-yan.webp");
    await frame("panel", {}, 1021, 1536, "panel/cerceve.webp");
    await frame("panel", { plain: 1 }, 1021, 1536, "ordum/cerceve.webp");
    await frame("plate", { r: 46, e: 13, c: "#14235f" }, 700, 120, "ordum/baslik.webp");
    await frame("plate", { r: 30, e: 8, c: "#1b3476", rim: "#5f7fd0" }, 300, 88, "ordum/sekme.webp");
    await frame("plate", { r: 30, e: 9, c: "#2f66d8" }, 300, 88, "ordum/sekme-sec.webp");
    await frame("plate", { r: 44, e: 16, c: "#142a5e" }, 640, 900, "kaydol-zemin.webp");
    await frame("plate", { r: 48, e: 11, c: "#0f1d44" }, 340, 110, "ada/ust-plaka.webp");
    await frame("plate", { r: 110, e: 26, c: "#14235f" }, 900, 280, "acilis-dugme.webp");
  },
  async dugme(a) {
    await a.all([["btn-altin", "gold"], ["btn-mavi", "navy"], ["btn-mor", "purple"]], async ([n, kind]) =>
      a.save(await a.draw({ model: "button", args: { w: 298, h: 118, kind }, ...mid(300, 120) }), `panel/${n}.webp`),
    );
    await a.all(["navy", "gold", "red", "green", "purple", "sky"], async (kind) =>
      a.save(await a.draw({ model: "badge", args: { r: 95, kind }, ...mid(192, 192) }), `rozet-${kind}.webp`, { parca: 1 }),
    );
    await a.save(await a.draw({ model: "close", args: { r: 47 }, ...mid(96, 96) }), "ps-kapat.webp");
    await a.save(await a.draw({ model: "castle", args: { lv: 5 }, fit: [440, 460], elev: 22 }), "kale.webp", { parca: 1 }); // a layer of icons
    await a.save(await a.draw({ model: "ring", args: { R: 117, r: 11 }, ...mid(256, 256) }), "ada/ust-halka.webp");
    await a.save(await a.draw({ model: "ring", args: { R: 114, r: 13, tag: 1 }, ...mid(256, 256) }), "pr/cerceve.webp");
    await a.save(await a.draw({ model: "medal", args: { r: 47 }, ...mid(96, 96) }), "ada/ust-rozet.webp");
  },
  /** Frames that the shell cuts out at its start: their names go by place and size. */
  async kesilen(a) {
    const part = async (model, args, w, h, x, y) => ({ p: await crop(await a.draw({ model, args: { w, h, ...args }, ...mid(w, h) }), 128), x, y });
    const arayuz = await Promise.all([
      part("button", { kind: "gold" }, 420, 168, 16, 20),
      part("button", { kind: "navy" }, 420, 168, 452, 20),
      part("sheet5", {}, 400, 400, 888, 20),
      part("plate", { r: 36, e: 10, c: "#14235f" }, 300, 110, 1304, 20),
      part("medal", { r: 119, c: "#1d45ae" }, 240, 240, 1340, 160),
    ]);
    const s1 = cutSheet(1640, 440, arayuz);
    if (cut(s1, 9).length !== 5) console.log("arayuz:", cut(s1, 9).length, "pieces");
    await a.sheetOut(s1, "arayuz.webp", arayuz, 5);
    const ust = await Promise.all([
      part("plate", { r: 60, e: 13 }, 1100, 150, 10, 10),
      part("plate", { r: 60, e: 13, c: "#1d45ae" }, 760, 150, 20, 180),
      part("plate", { r: 50, e: 11 }, 520, 120, 30, 350),
      part("plate", { r: 46, e: 11 }, 420, 110, 40, 490),
      part("medal", { r: 120 }, 250, 242, 1140, 10),
      part("plate", { r: 50, e: 16, c: "#1d45ae" }, 280, 280, 1150, 280),
    ]);
    const s2 = cutSheet(1500, 700, ust, [...Array(6).keys()].map((k) => [100 + 200 * k, 640, 16]));
    if (cut(s2, 99).length !== 12) console.log("ust:", cut(s2, 99).length, "pieces");
    await a.sheetOut(s2, "ust.webp", ust, 12);
  },
  /** The page of the troops window: five framed rows. */
  async asker(a) {
    const rows = [[218, 434, 203, 458], [521, 756, 503, 788], [844, 1072, 828, 1092], [1144, 1369, 1128, 1398], [1453, 1674, 1438, 1702]];
    const piece = async (args, x0, y0, x1, y1, grow) => {
      const [w, h] = [x1 - x0 + 2 * grow, y1 - y0 + 2 * grow];
      return { input: await a.png(await a.draw({ model: "plate", args: { w, h, ...args }, ...mid(w, h) })), left: x0 - grow, top: y0 - grow };
    };
    const parts = [
      await piece({ r: 60, e: 20, c: "#13235c" }, 14, 14, 837, 1835, 0),
      await piece({ r: 34, e: 9, c: "#1d45ae" }, 78, 72, 773, 186, 0),
      await piece({ r: 36, e: 10, c: "#2f66d8" }, 275, 1747, 580, 1816, 4),
    ];
    for (const [py0, py1, ty0, ty1] of rows) {
      parts.push(await piece({ r: 26, e: 7, c: "#0f1b48", rim: "#5f7fd0" }, 282, ty0, 797, ty1, 4));
      parts.push(await piece({ r: 22, e: 12, c: "#0f1b48" }, 56, py0, 257, py1, 10));
    }
    await a.save(sharp({ create: { width: 851, height: 1849, channels: 3, background: "#0b1638" } }).composite(parts).removeAlpha(), "asker-cerceve.webp", { quality: 82 });
  },
  /** The drawing after which the top and the bottom bar are laid out. */
  async taslak2(a) {
    const bar = (y, h) => `<rect x="8" y="${y + 8}" width="871" height="${h - 16}" rx="40" fill="url(#n)" stroke="#e0a030" stroke-width="6"/><rect x="24" y="${y + 16}" width="839" height="${h * 0.3}" rx="26" fill="#fff" opacity=".1"/>`;
    const svg = `<svg width="887" height="1774"><defs><linearGradient id="n" x2="0" y2="1"><stop stop-color="#2f55a4"/><stop offset="1" stop-color="#12234f"/></linearGradient></defs><rect width="887" height="1774" fill="#0a1530"/>${bar(0, 142)}${bar(1584, 190)}</svg>`;
    await a.save(sharp(Buffer.from(svg)).removeAlpha(), "taslak.webp", { quality: 80 });
  },
};
