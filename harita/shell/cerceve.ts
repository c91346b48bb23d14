// The frame under everything: the view stays at its scale, texts are not selected by accident, a turn of the phone looks
// clean, and slow devices get a lighter picture.
import { depo } from "../core/yardimci";
import { h } from "./isaret";
import { yatay } from "./yon";

const OLCEK =
  "width=device-width, initial-scale=1, minimum-scale=1, maximum-scale=1, viewport-fit=cover, user-scalable=no";

function olcekKur(): void {
  const meta = document.querySelector<HTMLMetaElement>("meta[name=viewport]")!;
  meta.content = OLCEK;
  const goz = window.visualViewport;
  if (!goz) return;
  // Some web views keep a zoom that the page has forbidden; a changed declaration makes them read it again.
  const duzelt = () => {
    if (Math.abs(goz.scale - 1) < 0.01) return;
    meta.content = OLCEK.replace("initial-scale=1,", "initial-scale=1.001,");
    requestAnimationFrame(() => {
      meta.content = OLCEK;
    });
  };
  const birkacKez = () => {
    duzelt();
    setTimeout(duzelt, 300);
    setTimeout(duzelt, 900);
  };
  addEventListener("orientationchange", birkacKez);
  addEventListener("resize", birkacKez);
  goz.addEventListener("resize", duzelt);
}

function secimKur(): void {
  document.addEventListener(
    "selectstart",
    (o) => {
      const e = o.target instanceof Element ? o.target : (o.target as Node).parentElement;
      if (!e?.closest("input,textarea,[contenteditable]")) o.preventDefault();
    },
    true,
  );
}

/** Elements with the role of a button answer Enter and the space bar like one. */
function tusKur(): void {
  document.addEventListener("keydown", (o) => {
    if ((o.key !== "Enter" && o.key !== " ") || !(o.target as Element).matches("[role=button]")) return;
    o.preventDefault();
    (o.target as HTMLElement).click();
  });
}

/**
 * A missing picture of the frame becomes its sign, as a picture of the same size: the button stays and can be read. A
 * commander's becomes his coat of arms.
 */
function resimYedekKur(): void {
  const ciz = (img: HTMLImageElement) => {
    const punto = /\p{L}/u.test(img.alt) ? 13 : 27; // a word or a sign
    const yazi = h`<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 40 40"><text x="20" y="21" fill="#fff" font-family="sans-serif" font-weight="700" font-size="${punto}" text-anchor="middle" dominant-baseline="central">${img.alt}</text></svg>`;
    img.src = `data:image/svg+xml,${encodeURIComponent(String(yazi))}`;
  };
  document.addEventListener(
    "error",
    ({ target: img }) => {
      if (!(img instanceof HTMLImageElement) || img.src.startsWith("data:")) return;
      if (img.dataset.gecici) {
        const [gorunum, en, tur] = img.dataset.gecici.split(" ");
        img.src = window.BV!.komutanGeciciResim(gorunum, Number(en), tur);
        return;
      }
      if (!img.closest("#bvbar,#bvkyn,.cdg")) return;
      const eksik = img.src;
      // Its owner may know a better one: he is asked first.
      setTimeout(() => {
        if (img.src === eksik) ciz(img);
      });
    },
    true,
  );
}

const kok = document.documentElement.classList;
let bitisZamani = 0;
let temizlikZamani = 0;
function donusBitir(): void {
  kok.add("bv-donus-bitti");
  kok.remove("bv-donus");
  clearTimeout(temizlikZamani);
  temizlikZamani = window.setTimeout(() => kok.remove("bv-donus-bitti"), 300);
  window.bvSagKur?.(); // last: whatever fails in it, the frame is back
}
function bitisiErtele(ms: number): void {
  clearTimeout(bitisZamani);
  bitisZamani = window.setTimeout(donusBitir, ms);
}
/** Hides the frame's pieces until the screen has turned. */
function bvDonusBasla(): void {
  kok.remove("bv-donus-bitti");
  kok.add("bv-donus");
  bitisiErtele(1500);
}
function donusKur(): void {
  let simdi = yatay();
  addEventListener("resize", () => {
    if (yatay() !== simdi) {
      simdi = yatay();
      bvDonusBasla();
    }
    if (kok.contains("bv-donus")) bitisiErtele(500);
  });
}

declare global {
  interface Window {
    bvDonusBasla?: typeof bvDonusBasla;
  }
}
export function cerceveKur(): void {
  window.bvDonusBasla = bvDonusBasla;
  if (depo.oku("brenvald_hafif") === "1") kok.add("bv-hafif");
  olcekKur();
  secimKur();
  tusKur();
  resimYedekKur();
  donusKur();
}
