// The siege of a castle, played on a surface of its own above the map: which siege it is, its time, and one frame after another.
import { BV } from "../../../core/bv";
import type { FilmKaresi } from "../../engine/film";
import { resimAl } from "../../engine/resim-al";
import { yuzeyAc } from "../../engine/yuzey";
import type { An, Hal, SahneKaydi, Sayfalar } from "./an";
import { yerleriBul } from "./an-kur";
import { birlikCiz } from "./birlik";
import { AYAR, AYARLAR, type Bvs } from "./bvs";
import { cemberCiz } from "./cember";
import { onderCiz, yarikCiz } from "./dev";
import { etkiCiz, etkiKur, etkiTasi } from "./etki";
import type { Cizici, Doku, Isik, Izgara, Kaynak } from "./firca";
import { birlikKur } from "./plan";

/** The surface vanishes soon after the map has stopped asking for frames; what goes on is forgotten a little later. */
const BEKCI_MS = 200;
const SESSIZ_MS = 250;
const UNUT_MS = 3000;

const SAYFA: Record<"gergedan" | "okcu" | "ari" | "brenvaldYum" | "yonler" | "ates", [dosya: string, Izgara]> = {
  gergedan: ["saldiri-gergedan", { kare: 24, sutun: 8 }],
  okcu: ["saldiri-okcu", { kare: 24, sutun: 8 }],
  ari: ["saldiri-ari", { kare: 24, sutun: 8 }],
  brenvaldYum: ["saldiri-brenvald", { kare: 40, sutun: 8 }],
  yonler: ["saldiri-yonler", { kare: 108, sutun: 12 }],
  ates: ["efekt-ates-saydam", { kare: 16, sutun: 16 }],
};

type Duraklar = [pay: number, alfa: number][];
const DISK_R = 32;
/** A white disc that fades between these shares of its radius. */
function disk(cizici: Cizici, duraklar: Duraklar): Doku {
  const g = yuzeyAc(2 * DISK_R, 2 * DISK_R);
  const boya = g.createRadialGradient(DISK_R, DISK_R, 0, DISK_R, DISK_R, DISK_R);
  for (const [pay, alfa] of duraklar) boya.addColorStop(pay, `rgb(255 255 255 / ${alfa})`);
  g.fillStyle = boya;
  g.fillRect(0, 0, 2 * DISK_R, 2 * DISK_R);
  return cizici.izgara(g.canvas, { kare: 1, sutun: 1 })[0]!;
}
/** A glow, brightest and steepest in its middle. */
function isikDiski(cizici: Cizici): Doku {
  const en = 2 * DISK_R;
  const piksel = new Uint8Array(4 * en * en);
  for (let i = 0; i < en * en; i++) {
    const r = Math.hypot((i % en) + 0.5 - DISK_R, Math.floor(i / en) + 0.5 - DISK_R) / DISK_R;
    const isik = r < 0.45 ? 1 - (0.6 * r) / 0.45 : Math.max(0, (0.4 * (1 - r)) / 0.55);
    piksel.fill(Math.round(255 * isik), 4 * i, 4 * i + 3);
  }
  return cizici.izgara({ width: en, height: en, piksel }, { kare: 1, sutun: 1 })[0]!;
}
/** A sheet of lights, prepared beside the page; the bare picture where its pixels can't be read. */
function isikAl(yol: string): Promise<Isik | ImageBitmap | undefined> {
  return new Promise((tamam) => {
    const isci = new Worker(new URL("./isik-isci.ts", import.meta.url), { type: "module", name: document.baseURI });
    const bitir = (isik?: Isik | ImageBitmap) => {
      isci.terminate();
      tamam(isik);
    };
    isci.onmessage = ({ data }: MessageEvent<Isik | ImageBitmap | null>) => bitir(data ?? undefined);
    isci.onerror = () => bitir();
    isci.postMessage(yol);
  });
}

/** Null without one of the three sheets that no siege can do without. */
async function sayfalariAl(cizici: Cizici): Promise<Sayfalar | null> {
  const al = async (ad: keyof typeof SAYFA): Promise<Doku[] | undefined> => {
    const [dosya, izgara] = SAYFA[ad];
    const resim = await (ad === "ates" ? isikAl : resimAl)(`gorsel/${dosya}.webp`);
    return resim && cizici.izgara(resim, izgara);
  };
  const [gergedan, okcu, ari, brenvaldYum, yonler, ates] = await Promise.all([
    al("gergedan"),
    al("okcu"),
    al("ari"),
    al("brenvaldYum"),
    al("yonler"),
    al("ates"),
  ]);
  if (!gergedan || !okcu || !ates) return null;
  return {
    ...{ gergedan, okcu, ari, brenvaldYum, yonler, ates },
    yuvarlak: disk(cizici, [
      [0.92, 1],
      [1, 0],
    ]),
    golge: disk(cizici, [
      [0.65, 1],
      [1, 0],
    ]),
    isik: isikDiski(cizici),
  };
}

/** Rejects where nothing can draw it. */
export async function sahneAc(
  tuval: HTMLCanvasElement,
  ciziciAc: (tuval: HTMLCanvasElement) => Promise<Cizici>,
): Promise<Bvs> {
  tuval.hidden = true;
  const cizici = await ciziciAc(tuval);
  const s = await sayfalariAl(cizici);
  const doku = (resim: Kaynak | FilmKaresi<Kaynak>) => cizici.doku(resim);
  let hal: (Hal & { yer: [number, number, number] }) | null = null;
  let bekci = 0;
  let sonKare = 0;

  function kare(k: SahneKaydi, s: Sayfalar): void {
    const simdi = performance.now();
    const yer: [number, number, number] = [k.cx, k.cy, k.kb];
    const yerler = yerleriBul(Math.max(0, ((simdi - k.t0) / 1000) * AYAR.hiz), k);
    if (hal?.t0 !== k.t0) hal = { t0: k.t0, birim: birlikKur(yerler.G, k.durak), etki: etkiKur(), son: new Set(), yer };
    if (hal.yer.some((x, i) => x !== yer[i])) etkiTasi(hal.etki, hal.yer, yer);
    hal.yer = yer;
    const an: An = { ...yerler, f: cizici, s, doku, hal };
    for (const ciz of [cemberCiz, birlikCiz, onderCiz, yarikCiz, etkiCiz]) ciz(an);
    cizici.ciz(k.W, k.H);
    bvs.kom = an.kom;
    tuval.hidden = false;
    sonKare = simdi;
    bekci ||= window.setInterval(bekle, BEKCI_MS);
  }
  function bekle(): void {
    const sessiz = performance.now() - sonKare;
    if (sessiz > UNUT_MS) bvs.gizle();
    else if (sessiz > SESSIZ_MS) tuval.hidden = true;
  }
  function boz(hata: unknown): false {
    bvs.hazir = false;
    BV.taniGonder?.(`ordu-sahne: ${(hata as Error)?.message ?? hata}`);
    bvs.gizle();
    return false;
  }
  const bvs: Bvs = {
    hazir: !!s,
    kom: null,
    ciz(k) {
      if (!bvs.hazir || !s) return false;
      try {
        kare(k, s);
        return true;
      } catch (hata) {
        return boz(hata);
      }
    },
    dur() {
      tuval.hidden = true;
    },
    gizle() {
      clearInterval(bekci);
      bekci = 0;
      if (!hal) return;
      hal = null;
      tuval.hidden = true;
      cizici.bosalt();
    },
    kapat() {
      bvs.hazir = false;
      bvs.gizle();
      cizici.kapat();
      tuval.remove();
    },
    ...AYARLAR,
  };
  tuval.addEventListener("webglcontextlost", () => bvs.hazir && boz("webglcontextlost"));
  return bvs;
}
