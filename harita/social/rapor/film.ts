// The film of a battle: a short clip over the whole screen, with who fought whom and how it ended. However it ends, its caller
// hears of it once.
import { aynen, yerAynen } from "../../core/dil";
import type { Rapor } from "../../core/tipler";
import { sayi, tr } from "../../core/yardimci";
import { h } from "../../shell/isaret";
import { type Pencere, pencereAc } from "../../shell/pencere";
import { satirlar, topla } from "./parca";
import "./film.css";

const SN = 1000;
const BASLIK = { brenvald: "BRENVALD SALDIRISI", kule: "KULE KUŞATMASI", kale: "SALDIRI" };

type Saldiri = Extract<Rapor, { tip?: "savas" }>;
export const filmiVar = (r: Rapor | null | undefined): r is Saldiri =>
  !!r && r.tip !== "gozcu" && r.tip !== "savunma" && !r.yaratik;
const turu = (r: Saldiri): keyof typeof BASLIK =>
  r.kule || r.yer === "kule" ? "kule" : r.topluListe || sayi(r.kat) > 1 ? "brenvald" : "kale";
/** Each was shot twice: a phone that is held upright is filled by the high one. */
const adresi = (r: Saldiri): string =>
  `gorsel/video/savas-${turu(r)}-${r.kazandi ? "zafer" : "yenilgi"}${innerHeight > innerWidth ? "-dik" : ""}.mp4`;

/** What it brought, and what it cost. */
export function filmSonucu(r: Saldiri): string {
  const [dem = 0, ate = 0] = r.ganimet ?? [];
  const kayip = topla(satirlar(r), "yarali") + topla(satirlar(r), "olen");
  const ganimet = dem || ate ? `+${tr(sayi(dem))} Demir · +${tr(sayi(ate))} Lav` : "";
  return ganimet + (kayip > 0 ? ` · kayıp ${tr(kayip)}` : "");
}

let hazir: HTMLVideoElement | undefined;
/** Loads the beginning of a report's film, so that it starts at once. */
export function filmHazirla(r: Rapor, hepsi = false): void {
  if (!filmiVar(r)) return;
  const src = adresi(r);
  if (hazir?.getAttribute("src") !== src) {
    hazir = document.createElement("video");
    hazir.muted = hazir.playsInline = true;
    hazir.setAttribute("src", src);
  }
  hazir.preload = hepsi ? "auto" : "metadata";
}

/** Browsers may paint smaller canvases without the graphics chip, and fetch each frame back from it. */
const [ZEMIN_EN, ZEMIN_BOY] = [320, 256];
/** Of so few points a side only the film's colours are left. */
const NOKTA = 12;
/** What the film leaves free of the screen takes its colours, frame by frame as long as it plays. */
function zeminYap(film: HTMLVideoElement): HTMLCanvasElement {
  const c = document.createElement("canvas");
  [c.width, c.height] = [ZEMIN_EN, ZEMIN_BOY];
  const g = c.getContext("2d", { alpha: false })!;
  g.imageSmoothingQuality = "high";
  const boya = () => {
    const dolu = innerHeight > innerWidth && film.videoHeight > film.videoWidth;
    if (!dolu) {
      g.drawImage(film, 0, 0, NOKTA, NOKTA);
      g.drawImage(c, 0, 0, NOKTA, NOKTA, 0, 0, ZEMIN_EN, ZEMIN_BOY);
    }
    film.requestVideoFrameCallback(boya);
  };
  film.requestVideoFrameCallback?.(boya);
  return c;
}

interface Secenek {
  paylasilan?: boolean;
  sahip?: string;
}
export function bvSavasVideo(r: Rapor | null | undefined, bitince?: () => void, secenek: Secenek = {}): void {
  if (!filmiVar(r)) {
    bitince?.();
    return;
  }
  filmHazirla(r, true);
  const film = hazir!;
  hazir = undefined;
  const ben = secenek.paylasilan ? aynen(secenek.sahip) || "Oyuncu" : "Sen";
  let sonda = false;
  const zamanlar: number[] = [];
  const sonra = (ms: number, is: () => void) => zamanlar.push(window.setTimeout(is, ms));
  const bitir = () => p.kapat();

  const p: Pencere = pencereAc(
    "bvsvid",
    () => ({
      ic: h`<div class="perde" data-baska></div>
        <p class="ust"><small>${BASLIK[turu(r)]}</small><b>${ben}</b><i>⚔</i><b>${yerAynen(r.hedefAd ?? "") || "Rakip"}</b></p>
        <div class="son ${sonda && "acik"} ${r.kazandi ? "zf" : "yn"}"><b>${r.kazandi ? "ZAFER" : "YENİLGİ"}</b><span>${filmSonucu(r)}</span></div>
        <button data-is="ses" aria-label="Ses">${film.muted ? "🔇" : "🔊"}</button><button class="kp">Geç ›</button>`,
    }),
    {
      ses() {
        film.muted = !film.muted;
        film.volume = 0.6;
      },
    },
    {
      tam: true,
      kapaninca() {
        for (const z of zamanlar) clearTimeout(z);
        film.pause();
        film.removeAttribute("src"); // nothing of it is loaded any more
        film.load();
        bitince?.();
      },
    },
  );
  const sureBelli = () => {
    const d = Number.isFinite(film.duration) ? film.duration : 0; // endless ones end, too
    clearTimeout(zamanlar.shift());
    sonra(SN * ((d || 6) + 2.5), bitir);
    sonra(SN * Math.max(1.5, (d || 5) - 1.8), () => {
      sonda = true;
      p.ciz();
    });
  };
  sonra(9 * SN, bitir);
  film.addEventListener("error", () => film.hasAttribute("src") && bitir());
  film.addEventListener("ended", () => sonra(0.9 * SN, bitir));
  p.kap.querySelector(".perde")!.append(zeminYap(film), film);
  if (film.error) bitir();
  else if (film.readyState >= HTMLMediaElement.HAVE_METADATA) sureBelli();
  else film.addEventListener("loadedmetadata", sureBelli, { once: true });
  film.play().catch(() => {}); // the timers end it all the same
}

declare global {
  interface Window {
    bvSavasVideo?: typeof bvSavasVideo;
  }
}
