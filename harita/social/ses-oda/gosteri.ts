// A gift on its way: a chest opens in the room and its gems fly to the one who gets them.
import type { SohbetEki } from "../../core/sozlesme";
import { tr } from "../../core/yardimci";
import { h } from "../../shell/isaret";
import { yazilan } from "../../shell/parca";
import type { Kanal, SohbetSatiri } from "../sohbet/depo";
import { parlat } from "./koltuk";
import { sandikNo } from "./kural";

export type Hediye = Omit<Extract<SohbetEki, { hediye: unknown }>["hediye"], "id">;

const ELMAS_SAYISI = [9, 13, 18];
const SURE_MS = 3900;
const VARIS_MS = 2500;

export const sandikResmi = (elmas: number): string => `gorsel/hediye-${sandikNo(elmas) + 1}.webp`;

const gorulen = new Set<number>();
/** The gift that has just been given in this room by somebody else. All are noted, so that none is shown later. */
export function yeniHediye(sohbet: Record<Kanal, readonly SohbetSatiri[]>, tur: Kanal): Hediye | undefined {
  let yeni: Hediye | undefined;
  for (const kanal of ["genel", "ittifak"] as const)
    for (const { hed, ben } of sohbet[kanal]) {
      if (!hed || gorulen.has(hed.id)) continue;
      gorulen.add(hed.id);
      if (!ben && kanal === tur) yeni = hed;
    }
  return yeni;
}

function uc(img: HTMLImageElement, i: number, n: number, [dx, dy]: readonly [number, number]): void {
  const aci = (2 * Math.PI * i) / n + 0.5 * Math.random();
  const r = 50 + 45 * Math.random();
  const [x, y] = [Math.cos(aci) * r, Math.sin(aci) * r - 20];
  const yer = (x: number, y: number, boy: number) => `translate(${x}px, ${y}px) scale(${boy})`;
  img.animate(
    [
      { transform: yer(0, 0, 0.3), opacity: 0 },
      { transform: yer(x, y, 1.1), opacity: 1, offset: 0.32 },
      { transform: yer(0.8 * x, 0.8 * y + 8, 1), opacity: 1, offset: 0.5 },
      { transform: yer(dx, dy, 0.45), opacity: 0.35 },
    ],
    {
      duration: 1500 + 300 * Math.random(),
      delay: 1050 + 35 * i,
      easing: "cubic-bezier(.45, 0, .3, 1)",
      fill: "both",
    },
  );
}

export function hediyeGosterisi({ alici, aad, elmas }: Hediye): void {
  const cerceve = document.querySelector("#bvsesp > .pen")?.getBoundingClientRect();
  if (!cerceve) return;
  const x = cerceve.left + cerceve.width / 2;
  const y = cerceve.top + Math.min(0.42 * cerceve.height, 260);
  const hafif = document.documentElement.classList.contains("bv-hafif");
  const n = hafif ? 0 : ELMAS_SAYISI[sandikNo(elmas)]!;
  const kap = document.createElement("div");
  kap.id = "bvseshediye";
  kap.style.cssText = `left:${x}px;top:${y}px`;
  kap.innerHTML = String(
    h`<i></i><img class="sandik" src="${sandikResmi(elmas)}" alt=""><p>🎁 ${yazilan(aad)} · ${`${tr(elmas)} Elmas`}</p>${Array.from({ length: n }, () => h`<img class="elmas" src="gorsel/panel/s-elmas.webp" alt="">`)}`,
  );
  document.body.append(kap);
  const yuz = document.querySelector(`#bvsesp .koltuk[data-id="${alici}"] .p-avatar`)?.getBoundingClientRect();
  const hedef = yuz
    ? ([yuz.left + yuz.width / 2 - x, yuz.top + yuz.height / 2 - y] as const)
    : ([0, cerceve.bottom - 70 - y] as const);
  kap.querySelectorAll<HTMLImageElement>(".elmas").forEach((img, i) => {
    uc(img, i, n, hedef);
  });
  if (yuz) setTimeout(parlat, VARIS_MS, alici);
  setTimeout(() => kap.remove(), SURE_MS);
}
