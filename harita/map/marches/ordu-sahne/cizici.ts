// The one file that knows the renderer library. Each frame the scene says anew what it shows: pictures by their depth, and
// lines below or above them. The renderer's own objects are made once and used again.
import {
  BufferImageSource,
  Container,
  Graphics,
  ImageSource,
  Rectangle,
  Sprite,
  Texture,
  WebGLRenderer,
} from "pixi.js";
import "pixi.js/unsafe-eval"; // the renderer does without code made at run time, which the pages forbid
import type { FilmKaresi } from "../../engine/film";
import type { CizgiCiz, Cizici, Doku, Isik, Izgara, Kaynak, Resim } from "./firca";

const isikKaynagi = ({ piksel: resource, width, height }: Isik) =>
  new BufferImageSource({ resource, width, height, alphaMode: "premultiplied-alpha" });

/** Rejects where nothing can draw: no WebGL, or it was lost at once. */
export async function ciziciAc(tuval: HTMLCanvasElement): Promise<Cizici> {
  const ressam = new WebGLRenderer();
  await ressam.init({
    canvas: tuval,
    width: 2,
    height: 2,
    backgroundAlpha: 0,
    antialias: false,
    powerPreference: "low-power",
    skipExtensionImports: true,
  });
  const kok = new Container();
  const [alt, orta, ust] = [new Graphics(), new Container(), new Graphics()];
  kok.addChild(alt, orta, ust);
  let liste: Resim[] = [];
  const dokular = new Map<Kaynak | FilmKaresi<Kaynak>, Texture>();
  /** Sheets of films; their frames share them. */
  const filmler = new Map<Kaynak, ImageSource>();
  const sayfalar: Texture[] = [];
  const cevir = (resim: Kaynak | Isik): Texture =>
    new Texture({ source: "piksel" in resim ? isikKaynagi(resim) : new ImageSource({ resource: resim }) });
  function filmKaresi({ resim, x, y, w, h }: FilmKaresi<Kaynak>): Texture {
    let source = filmler.get(resim);
    if (!source) {
      source = new ImageSource({ resource: resim });
      filmler.set(resim, source);
    }
    return new Texture({ source, frame: new Rectangle(x, y, w, h) });
  }
  const cizgi =
    (g: Graphics): CizgiCiz =>
    (noktalar, { en, renk, alfa }) => {
      g.moveTo(noktalar[0]!, noktalar[1]!);
      for (let i = 2; i < noktalar.length; i += 2) g.lineTo(noktalar[i]!, noktalar[i + 1]!);
      g.stroke({ width: en, color: renk, alpha: alfa, cap: "round", join: "round" });
    };

  return {
    doku(resim) {
      let t = dokular.get(resim);
      if (!t) {
        t = "resim" in resim ? filmKaresi(resim) : cevir(resim);
        dokular.set(resim, t);
      }
      return t;
    },
    izgara(resim, { kare, sutun }: Izgara) {
      const sayfa = cevir(resim);
      sayfalar.push(sayfa);
      const { source, width, height } = sayfa;
      const satir = Math.ceil(kare / sutun);
      const [en, boy] = [Math.floor(width / sutun), Math.floor(height / satir)];
      return Array.from({ length: kare }, (_, k): Doku => {
        const x = Math.round(((k % sutun) * width) / sutun);
        const y = Math.round((Math.floor(k / sutun) * height) / satir);
        return new Texture({ source, frame: new Rectangle(x, y, en, boy) });
      });
    },
    resim(r) {
      liste.push(r);
    },
    altCizgi: cizgi(alt),
    ustCizgi: cizgi(ust),
    ciz(en, boy) {
      if (tuval.width !== en || tuval.height !== boy) ressam.resize(en, boy);
      liste.sort((a, b) => a.z - b.z);
      for (let i = orta.children.length; i < liste.length; i++) orta.addChild(new Sprite());
      const { children } = orta;
      for (let i = 0; i < children.length; i++) {
        const s = children[i] as Sprite;
        const r = liste[i];
        if (!r) {
          if (s.alpha) s.alpha = 0;
          continue;
        }
        const { doku, boy, en = (boy * doku.width) / doku.height } = r;
        s.texture = doku as Texture;
        s.anchor.set(r.ax ?? 0.5, r.ay ?? 0.96);
        s.position.set(r.x, r.y);
        s.scale.set(((r.sola ? -1 : 1) * en) / doku.width, boy / doku.height);
        s.rotation = r.aci ?? 0;
        s.alpha = r.alfa ?? 1;
        s.tint = r.renk ?? 0xffffff;
      }
      ressam.render(kok);
      liste = [];
      alt.clear();
      ust.clear();
    },
    bosalt() {
      for (const o of orta.removeChildren()) o.destroy();
      for (const [resim, t] of dokular) t.destroy(!("resim" in resim));
      for (const sayfa of filmler.values()) sayfa.destroy();
      dokular.clear();
      filmler.clear();
    },
    kapat() {
      for (const t of sayfalar) t.destroy(true);
      kok.destroy({ children: true });
      ressam.destroy();
    },
  };
}
