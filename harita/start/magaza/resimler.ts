// Shop and bag open with their pictures: these come while the player looks at his castle.
import { BV } from "../../core/bv";

const SEKMELER = "elmas vip avantaj magaza canta takas kaynak hiz savas dost ekipman diger".split(" ");
const DIGER = [
  ...["mg/magaza-bas", "mg/canta-bas", "hediye-1", "hediye-2", "hediye-3", "panel/s-elmas", "panel/amb-gumus"],
  ...["h1", "a1", "a2", "v1"].map((k) => `pkt-${k}`),
  ...["fon-dost", "fon-komutan", "fon-mucevher", "kart", "baslik", "muhur", "serit", "dugme"].map(
    (ad) => `ada/gp-${ad}`,
  ),
  ...["ada/gelisme-fon", "ada/kapat-kare", "ps-dug-mavi"],
];

/** Held, so that the browser keeps them at hand. */
const elde: HTMLImageElement[] = [];
const bosta = (is: () => void): void => {
  if ("requestIdleCallback" in window) requestIdleCallback(is, { timeout: 3000 });
  else setTimeout(is, 200);
};

function siradaki(kalan: (string | undefined)[]): void {
  const ad = kalan.shift();
  if (!ad) return;
  const img = document.createElement("img"); // an `Image` would be decoded at once, and all of them are 30 MB
  img.onload = img.onerror = () => bosta(() => siradaki(kalan));
  img.src = `gorsel/${ad}.webp`;
  elde.push(img);
}
function baslat(): void {
  const esyalar = BV.URUN.map(({ res, simge }) => (res ? `magaza-${res}` : /gorsel\/(.+)\.webp/.exec(simge)?.[1]));
  const parcalar = Object.keys(BV.yukleOku().canta ?? {}).filter((k) => k.startsWith("ky_"));
  const hepsi = [...SEKMELER.map((k) => `mg/sk-${k}`), ...esyalar, ...DIGER];
  siradaki([...new Set([...hepsi, ...parcalar.map((k) => `dost/${k.replaceAll("_", "-")}`)])].filter((ad) => !!ad));
}

/** One after another, once the screen stands. */
export function magazaResimKur(): void {
  if (document.querySelector("#bvyukle,#bvperde")) setTimeout(magazaResimKur, 1000);
  else bosta(baslat);
}
