// The handbook: sixteen folding sections, in the player's language, with pictures and a video.

import { BV } from "../core/bv";
import { cevir } from "../core/dil";
import { REHBER_VIDEO } from "../core/kurulum";
import { bilgi } from "./bilgi";
import { bizim, h, type Isaret } from "./isaret";
import { pencereAc, pencereBul } from "./pencere";
import { type RehberSatiri, rehberTr } from "./rehber-tr";
import "./rehber.css";

const KIMLIK = "bvrehber";
/** Pictures of each section, by their numbers. */
const RESIMLER: readonly (readonly number[])[] = [
  [0],
  [1, 4],
  [10],
  [5],
  [3, 2],
  [6],
  [7, 8],
  [11],
  [12],
  [13],
  [14],
  [15],
  [9],
  [16],
  [17],
  [18],
];
const dil = () => window.BV_DIL?.kod ?? "tr";
const resim = (n: number) => `gorsel/rehber-${n}.jpg`;

declare global {
  interface Window {
    /** The handbook in another language, set by its table file. */
    BV_REHBER?: readonly RehberSatiri[];
    bvRehber?: typeof bvRehber;
  }
}

/** The Turkish table of this screen: the one that the language layer translates. */
let turkce: readonly RehberSatiri[] = [];
let soruldu = false;
/** A language may bring its own handbook; where it has none, the Turkish one is translated like every other text. */
function tabloYukle(kod: string): void {
  soruldu = true;
  const betik = document.createElement("script");
  betik.src = `dil/rehber-${kod}.js`;
  betik.onload = () => pencereBul(KIMLIK)?.ciz();
  document.head.append(betik);
}

function bolum([emoji, baslik, yazi]: RehberSatiri, i: number, acik: boolean): Isaret {
  const resimler = (RESIMLER[i] ?? []).map((n) =>
    n === 0 && REHBER_VIDEO
      ? h`<div class="rhv" data-is="video" data-baska><img src="${resim(0)}" alt=""><i>▶</i><b data-cevirme>${cevir("Videolu rehberi izle")}</b></div>`
      : h`<img class="rhr" data-is="resim" data-n="${n}" src="${resim(n)}" alt="" loading="lazy">`,
  );
  return h`<section><button class="rhb" data-is="bolum" data-i="${i}" aria-expanded="${acik ? "true" : "false"}"><i>${emoji}</i><span>${baslik}</span><em>${acik ? "▴" : "▾"}</em></button><div class="rhy" ${!acik && h`hidden`}>${resimler}<p>${bizim(yazi)}</p></div></section>`;
}

function videoKapat(kutu: HTMLElement): void {
  const video = kutu.querySelector("video");
  video?.pause();
  video?.remove();
  kutu.querySelector("button")?.remove();
  for (const e of kutu.children) (e as HTMLElement).hidden = false;
}
function videoAc(kutu: HTMLElement): void {
  if (kutu.querySelector("video")) return;
  for (const e of kutu.children) (e as HTMLElement).hidden = true;
  const video = document.createElement("video");
  video.src = REHBER_VIDEO;
  video.controls = true;
  video.playsInline = true;
  video.preload = "auto";
  video.disablePictureInPicture = true;
  video.setAttribute("controlslist", "nofullscreen nodownload noplaybackrate");
  video.onended = () => videoKapat(kutu);
  video.onerror = () => {
    videoKapat(kutu);
    bilgi(cevir("Video açılamadı"));
  };
  const kapat = document.createElement("button");
  kapat.dataset.is = "videoKapat";
  kapat.dataset.cevirme = "";
  kapat.textContent = `✕ ${cevir("Videoyu kapat")}`;
  kutu.append(video, kapat);
  const dur = () => {
    if (!video.isConnected) document.removeEventListener("visibilitychange", dur);
    else if (document.hidden) video.pause();
  };
  document.addEventListener("visibilitychange", dur);
  video.play().catch(() => {
    video.muted = true; // without a touch only silent films may start
    video.play().catch(() => {});
    document.getElementById(KIMLIK)?.addEventListener("pointerdown", () => (video.muted = false), { once: true });
  });
  kutu.scrollIntoView({ block: "nearest" });
}

function buyut(n: string): void {
  pencereAc("bvrehberres", () => ({
    ad: "📖 Oyun Rehberi",
    ic: h`<img class="rhb1 kp" src="${resim(Number(n))}" alt="">`,
  }));
}

function ac(): void {
  const acik = new Set([0]);
  const icerik = () => {
    const tablo = (dil() !== "tr" && window.BV_REHBER) || turkce;
    return {
      ad: "📖 Oyun Rehberi",
      ic: h`<div class="rhi" ${tablo !== turkce && h`data-cevirme="1"`}>${tablo.map((s, i) => bolum(s, i, acik.has(i)))}</div>`,
    };
  };
  const { kap } = pencereAc(
    KIMLIK,
    icerik,
    {
      bolum(e) {
        const i = Number(e.dataset.i);
        if (!acik.delete(i)) acik.add(i);
      },
      resim: (e) => buyut(e.dataset.n!),
      video: videoAc,
      videoKapat: (e) => videoKapat(e.parentElement!),
    },
    { tam: true },
  );
  const film = kap.querySelector<HTMLElement>(".rhv");
  if (film) videoAc(film);
}

/** Opens the handbook, or closes it when it is open. */
export function bvRehber(): void {
  turkce = rehberTr(BV); // its figures may have changed since
  const acik = pencereBul(KIMLIK);
  if (acik) acik.kapat();
  else {
    ac();
    if (dil() !== "tr" && !soruldu) tabloYukle(dil());
  }
}
