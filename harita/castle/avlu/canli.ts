// The life of the courtyard: sprite effects, walkers, lights and mist. All of it moves by transform and opacity of
// prepared boxes; nothing here is drawn again frame by frame.
import { gorunur } from "../../core/gorunur";
import { depo } from "../../core/yardimci";
import { h, type Isaret } from "../../shell/isaret";
import { yanMi } from "../../shell/yon";
import { av, type Nokta } from "./duzen";
import "../../shell/kare.css";
import "./canli.css";

/** Effects by picture: part of its address, row of the effects sheet, left, top and width in per cent, seconds a cycle. */
const KFX: readonly (readonly [string, number, number, number, number, number])[] = [
  ["cf-dem", 0, 10, -45, 80, 1.4],
  ["cf-ate", 1, 15, -25, 70, 1.3],
  ["cf-gum", 2, 25, -20, 50, 1.8],
  ["gergedan", 1, 30, -5, 45, 1.2],
  ["ari", 0, 28, -18, 48, 1.9],
  ["koc", 0, 30, -22, 40, 2.1],
  ["at", 0, 30, -22, 40, 2.2],
  ["karinca", 0, 30, -22, 40, 2],
  ["tamir", 2, 36, 2, 28, 2],
  ["arastirma", 2, 38, 6, 26, 1.7],
  ["kule", 2, 38, -6, 26, 2.3],
  ["destek", 2, 40, 0, 22, 2.1],
  ["maket", 2, 40, 4, 22, 2.4],
];

/** Walkers: row of the walkers' sheet, from, to, layout units a second, size. */
const KY: Record<"dik" | "yan", readonly (readonly [number, Nokta, Nokta, number, number])[]> = {
  dik: [
    [0, [110, 785], [610, 785], 22, 4.4],
    [1, [230, 728], [500, 728], 16, 4.6],
    [0, [80, 1188], [300, 1188], 20, 4.4],
    [1, [436, 1188], [654, 1188], 16, 4.6],
  ],
  yan: [
    [1, [445, 277], [905, 277], 18, 2.3],
    [0, [55, 518], [555, 518], 22, 2.2],
    [0, [925, 296], [925, 500], 20, 2.2],
    [1, [758, 518], [925, 518], 16, 2.3],
  ],
};

/** Lights and patches of mist: x, y, size. */
const KC: Record<"dik" | "yan", { kp: readonly [number, number, number][]; ks: readonly [number, number, number][] }> =
  {
    dik: {
      kp: [[360, 398, 130]],
      ks: [
        [72, 492, 70],
        [594, 492, 70],
        [150, 1366, 115],
        [558, 1366, 115],
      ],
    },
    yan: {
      kp: [[650, 52, 115]],
      ks: [
        [100, 152, 62],
        [320, 104, 56],
        [965, 104, 56],
        [1170, 157, 62],
        [85, 686, 72],
        [290, 693, 82],
        [455, 606, 60],
        [840, 606, 60],
        [1010, 693, 82],
        [1180, 698, 72],
      ],
    },
  };

const duzenAdi = () => (yanMi() ? "yan" : "dik");
const sahne = () => document.getElementById("sahne")!;

/** A box that plays one row of a sprite sheet. */
function kare(
  sinif: string,
  satir: number,
  kutu: [number, number, number] | null,
  sure: number,
  gecikme: number,
): HTMLElement {
  const e = document.createElement("i");
  e.className = `kare ${sinif}`;
  if (kutu) {
    const [sol, ust, en] = kutu;
    e.style.cssText = `left:${sol}%;top:${ust}%;width:${en}%;`;
  }
  e.style.setProperty("--satir", String(satir));
  e.style.animationDuration = `${sure}s`;
  e.style.animationDelay = `-${gecikme.toFixed(2)}s`;
  return e;
}

/** Gives every item of the scene the effects that fit what it shows. */
function kfxKur(): void {
  const ogeler = document.querySelectorAll<HTMLElement>("#sahne .b, #sahne .bx, #sahne .cfb, #minikale");
  ogeler.forEach((el, a) => {
    const res = el.querySelector("img");
    const src = res?.dataset.src ?? "";
    const bina = el.classList.contains("b");
    if (el.classList.contains("cfb") && res && !res.style.animationDelay)
      res.style.animationDelay = `-${((0.53 * a) % 3.2).toFixed(2)}s`;
    if (bina && !el.querySelector(".isk")) el.append(kare("isk", 1, [28, 30, 44], 1.1, (0.29 * a) % 1.1));
    if (bina || el.classList.contains("bx")) {
      const insaat = el.textContent!.includes("🔨");
      el.classList.toggle("insaat", insaat);
      if (insaat && !el.querySelector(".usta")) el.append(kare("yuruyen usta", 3, null, 0.8, 0));
    }
    const eski = el.querySelector<HTMLElement>(":scope > .kfx");
    if (eski?.dataset.src === src) return;
    eski?.remove();
    const satir = KFX.find(([ad]) => src.includes(`/${ad}`));
    if (!satir) return;
    const [, s, sol, ust, en, sure] = satir;
    const yeni = kare("kfx", s, [sol, ust, en], sure, (0.37 * a) % sure);
    yeni.dataset.src = src;
    el.append(yeni);
  });
}

let yuruyenler = "";
/**
 * The walkers of the present layout. Their way is written in units of the scene's width, so zooming takes them along
 * without building anything again.
 */
function kyKur(): void {
  const ad = duzenAdi();
  if (yuruyenler === ad) return;
  yuruyenler = ad;
  for (const e of document.querySelectorAll("#sahne .yol")) e.remove();
  const { W, H } = av();
  const stil = document.getElementById("kystil") ?? document.head.appendChild(document.createElement("style"));
  stil.id = "kystil";
  let kurallar = "";
  KY[ad].forEach(([satir, [x1, y1], [x2, y2], hiz, boy], c) => {
    const u = 1.3 * boy; // the box, in per cent of the scene's width
    const yer = (x: number, y: number) =>
      `translate(${((x / W) * 100 - u / 2).toFixed(2)}cqw,${((y / W) * 100 - 0.96 * u).toFixed(2)}cqw)`;
    const k = (2 * Math.hypot(x2 - x1, y2 - y1)) / hiz;
    const gecikme = ((7.3 * c) % k).toFixed(1);
    // The sheet's figures look right: the one who sets out to the left starts turned.
    const [git, don] = x2 < x1 ? [-1, 1] : [1, -1];
    kurallar += `@keyframes ky${c}{0%,100%{transform:${yer(x1, y1)}}50%{transform:${yer(x2, y2)}}}`;
    kurallar += `@keyframes kd${c}{0%,49.9%{transform:scaleX(${git})}50%,100%{transform:scaleX(${don})}}`;
    const yol = document.createElement("div");
    yol.className = "yol";
    yol.style.cssText = `width:${u}cqw;z-index:${10 + Math.round((Math.max(y1, y2) / H) * 50)};animation:ky${c} ${k.toFixed(1)}s linear -${gecikme}s infinite`;
    const donen = document.createElement("div");
    donen.style.cssText = `animation:kd${c} ${k.toFixed(1)}s linear -${gecikme}s infinite`;
    donen.append(kare("yuruyen", satir, null, 0.6, 0));
    yol.append(donen);
    sahne().append(yol);
  });
  stil.textContent = kurallar;
}

let isiklar = "";
/** Pulsing lights and drifting mist of the present layout; small devices get half the mist. */
function kcKur(): void {
  const ad = duzenAdi();
  let katman = document.getElementById("kcanli");
  if (!katman) {
    katman = document.createElement("div");
    katman.id = "kcanli";
    sahne().prepend(katman);
  }
  if (isiklar === ad) return;
  isiklar = ad;
  const { W, H } = av();
  const bellek = (navigator as { deviceMemory?: number }).deviceMemory ?? 8;
  const zayif = (navigator.hardwareConcurrency || 8) <= 4 || bellek <= 3;
  const leke = (sinif: string, x: number, y: number, en: number, boy: number, sure: number, gecikme: number): Isaret =>
    h`<i class="${sinif}" style="left:${(x / W) * 100}%;top:${(y / H) * 100}%;width:${(en / W) * 100}%;height:${(boy / H) * 100}%;animation-duration:${sure}s;animation-delay:-${gecikme.toFixed(1)}s"></i>`;
  katman.innerHTML = String(
    h`${KC[ad].kp.map(([x, y, s]) => leke("kp", x, y, s, s, 6.5, 0))}${KC[ad].ks.map(([x, y, w], l) => [
      leke("ks", x, y, w, 0.42 * w, 5 + (l % 3), 1.3 * l),
      !zayif && leke("ks", x + 0.12 * w, y - 0.06 * w, 0.75 * w, 0.32 * w, 6 + (l % 2), 1.3 * l + 2.6),
    ])}`,
  );
}

/** After the items found their places. */
export function canliYerles(): void {
  kcKur();
  kfxKur();
  kyKur();
}

const PENCERE = ".ypen:not([hidden]),.bvkat.acik:not(.yanda),#bvada,.bvses-acik";
/** Is the scene covered? Then everything on it rests. Asked many times a second: sizes would cost a layout each time. */
export const ortulu = (): boolean => !!document.querySelector(PENCERE);

/** Switches the animations on 3 s after the start, and off whenever nobody can see them. */
export function canliKur(): void {
  const basi = performance.now();
  const bak = () => {
    const ayar = depo.oku("brenvald_kalecanli") === "1";
    const acik = performance.now() - basi >= 3000 && gorunur() && !ortulu();
    const sinif = document.body.classList;
    sinif.toggle("kcanli", ayar);
    sinif.toggle("kbcanli", acik);
    sinif.toggle("kcvar", acik && ayar);
    document.getElementById("kcanli")?.classList.toggle("acik", acik && ayar);
    kfxKur();
  };
  setInterval(bak, 1500);
  document.addEventListener("visibilitychange", bak);
  document.addEventListener("bv-ses-oda", bak);
  addEventListener("bv-ses-oda", bak);
}
