// The courtyard: its items on their places, and the camera over it.
import { birimMi } from "../../core/kural/birlikler";
import { cerceveResmi } from "../../shell/cerceve-resim";
import { h } from "../../shell/isaret";
import { asamali, resimKoy } from "../../shell/taslak";
import { yanMi } from "../../shell/yon";
import { canliYerles } from "./canli";
import { av, BINA, type EkBina, type Nokta } from "./duzen";
import { fareKur } from "./fare";
import "./sahne.css";

const bul = (id: string) => document.getElementById(id);
export const sahne = (): HTMLElement => bul("sahne")!;
const kaydir = (): HTMLElement => bul("kaydir")!;

/** An element from our own markup. */
function yap(isaret: unknown): HTMLElement {
  const kap = document.createElement("template");
  kap.innerHTML = String(isaret);
  return kap.content.firstElementChild as HTMLElement;
}

const binalar: HTMLElement[] = [];
const ekBinalar = new Map<EkBina, HTMLElement>();
const tarlalar: HTMLElement[] = [];
const etiketler: HTMLElement[] = [];

export const binaEl = (i: number): HTMLElement => binalar[i]!;
export const ekBinaEl = (kod: EkBina): HTMLElement => ekBinalar.get(kod)!;
export const tarlaEl = (i: number): HTMLElement => tarlalar[i]!;

const TARLA_TURU = ["dem", "ate", "gum"] as const;
/** Plots 0 to 3 grow iron, 4 to 7 lava, 8 to 11 silver. */
const tarlaTuru = (i: number): (typeof TARLA_TURU)[number] => TARLA_TURU[Math.floor(i / 4)]!;

/** Creates every item of the courtyard; `kaleYerlesim` puts them on their places. */
export function sahneKur(): void {
  const s = sahne();
  s.append(
    yap(
      h`<div id="yoldas" role="button" tabindex="0" aria-label="Dostun"><canvas width="300" height="300"></canvas><img class="hk" alt=""></div>`,
    ),
    yap(
      h`<div id="minikale" role="button" tabindex="0" aria-label="Kale"><img alt=""><b class="mkn"></b><span class="mke" hidden></span></div>`,
    ),
  );
  BINA.forEach((b, i) => {
    const kisla = birimMi(b.kod);
    const el = yap(
      h`<div class="b${kisla && " mini"}${b.kod === "depo" && " alt"}" data-i="${i}" data-k="${b.kod}" role="button" tabindex="0" aria-label="${b.ad}"><img class="bres" data-ad="${b.kod}" alt="" draggable="false"><span class="bad"></span><span class="rz" hidden></span></div>`,
    );
    binalar.push(el);
  });
  for (const [kod] of av().ek) {
    const el = yap(
      h`<div class="bx${kod === "kule" && " alt"}" data-k="${kod}" role="button" tabindex="0"><img class="bres" alt="" draggable="false"><span class="bad"></span><span class="rz" hidden></span></div>`,
    );
    ekBinalar.set(kod, el);
  }
  for (let i = 0; i < 12; i++)
    tarlalar.push(
      yap(
        h`<div class="cfb" data-i="${i}" role="button" tabindex="0" aria-label="Çiftlik"><img class="bres" data-ad="cf-${tarlaTuru(i)}" alt="" draggable="false"><i class="dol" hidden><u></u></i></div>`,
      ),
    );
  etiketler.push(
    yap(h`<div id="kadl" class="et"></div>`),
    yap(h`<div class="et sat">Ordular (Kışlalar)</div>`),
    ...av().sat.map(([ad]) => yap(h`<div class="et sat"><img alt="" hidden>${ad}</div>`)),
  );
  s.append(...binalar, ...ekBinalar.values(), ...tarlalar, ...etiketler);
  for (const img of s.querySelectorAll<HTMLImageElement>("[data-ad]"))
    resimKoy(img, `gorsel/kale2/${img.dataset.ad}.webp`);
}

/** The number plate of an item: red on barracks, gold on everything else; none at level 0. */
export function plaka(el: HTMLElement, sv: number): void {
  let p = el.querySelector<HTMLElement>(".sv");
  if (!sv) {
    p?.remove();
    return;
  }
  if (!p) {
    p = document.createElement("b");
    p.className = "sv";
    el.append(p);
  }
  if (p.textContent !== String(sv)) p.textContent = String(sv);
}

/** Lower in the picture means nearer: drawn over what stands behind. */
export const derinlik = (y: number): number => 10 + Math.round((y / av().H) * 50);

function koy(el: HTMLElement | null | undefined, x: number, y: number, en?: number, z = derinlik(y)): void {
  if (!el) return;
  const { W, H } = av();
  el.style.left = `${(x / W) * 100}%`;
  el.style.top = `${(y / H) * 100}%`;
  if (en !== undefined) el.style.width = `${en}%`;
  el.style.zIndex = String(z);
  el.dataset.z = String(z);
}
const ETIKET = 70;

/** Lays the scene out for the present orientation. */
export function kaleYerlesim(): void {
  const a = av();
  const s = sahne();
  s.style.setProperty("--oran", String(a.W / a.H));
  arkaPlan();
  koy(bul("yoldas"), ...a.dost);
  koy(bul("minikale"), ...a.kale);
  const taht = bul("tuzaklar");
  if (taht) taht.style.zIndex = String(derinlik(a.kom[1]));
  for (const [i, el] of binalar.entries()) {
    const [x, y, en] = a.yer[BINA[i]!.kod];
    // The name of a barracks hangs at its foot: the castle's wall and the smoke of the house below must stay behind it.
    const onde = derinlik(a.kale[1]) + Math.round(20 * (1 - y / a.H));
    koy(el, x, y, en, el.matches(".mini") ? onde : undefined);
  }
  for (const [kod, x, y, en] of a.ek) koy(ekBinalar.get(kod), x, y, en);
  for (const [i, el] of tarlalar.entries()) koy(el, ...a.cf[i]!, a.cften);
  const etiket = (el: HTMLElement | undefined, [x, y]: Nokta) => koy(el, x, y, undefined, ETIKET);
  etiket(etiketler[0], a.ad);
  etiket(etiketler[1], a.ordu);
  const simgeler = [...(window.BV_KAYNAK ?? [null, null]), cerceveResmi("gorsel/panel/amb-gumus.webp")];
  a.sat.forEach(([, x, y], i) => {
    const el = etiketler[2 + i]!;
    etiket(el, [x, y]);
    const img = el.querySelector("img")!;
    const src = simgeler[i];
    if (src && img.getAttribute("src") !== src) {
      img.src = src;
      img.hidden = false;
    }
  });
  koy(bul("bvsurdg"), ...a.sur, undefined, ETIKET);
  canliYerles();
}

let zemin = "";
/** The style gets the ground once it is there: one that is missing would be asked for again with every change of the page. */
function arkaPlan(): void {
  const adres = `${av().res}.webp`;
  if (adres === zemin) return;
  zemin = adres;
  const avlu = bul("avlu")!;
  asamali(adres, avlu, (src) => {
    if (adres === zemin) avlu.style.setProperty("--avlu", `url("${new URL(src, document.baseURI)}")`);
  }).catch(() => {
    setTimeout(() => {
      if (adres === zemin) zemin = "";
    }, 30_000);
  });
}
/** Whether ground and houses show anything yet. */
export const sahneGorunur = (): boolean => {
  const evler = [...document.querySelectorAll<HTMLImageElement>("#sahne .bres, #minikale > img")];
  return evler.length > 1 && evler.every((r) => r.naturalWidth) && !!bul("avlu")?.style.getPropertyValue("--avlu");
};
export function arkaPlanKur(): void {
  setInterval(() => {
    if (!window.BV_GIZLI) arkaPlan();
  }, 4000);
}

const EN_YAKIN = 2.6;
/** The land beyond the courtyard's right edge, as wide as the column of round buttons. */
const KENAR = 58;
const ADIM = 1.45;
let zum = 1;

/** Zooms around a point of the visible area, by default its centre: what lies under it stays there. */
function kaleZum(z: number, x?: number, y?: number): void {
  const k = kaydir();
  const s = sahne();
  const px = x ?? k.clientWidth / 2;
  const py = y ?? k.clientHeight / 2;
  const fx = (k.scrollLeft + px) / s.offsetWidth;
  const fy = (k.scrollTop + py) / s.offsetHeight;
  zumYaz(sinirla(z, 1, EN_YAKIN));
  k.scrollLeft = fx * s.offsetWidth - px;
  k.scrollTop = fy * s.offsetHeight - py;
}
function zumYaz(z: number): void {
  zum = z;
  sahne().style.setProperty("--zum", String(z));
  const [eksi, arti] = document.querySelectorAll<HTMLButtonElement>("#kzum button");
  if (arti) arti.disabled = z >= EN_YAKIN - 0.01;
  if (eksi) eksi.disabled = z <= 1.01;
}

/** On wide portrait screens the sky alone would fill the first view: there the camera sinks until the castle stands in it. */
function kaleGorunsun(): void {
  if (yanMi()) return;
  const k = kaydir();
  const { kale, H } = av();
  const menu = 0.22 * k.clientWidth + 30;
  const enAz = (kale[1] / H) * sahne().offsetHeight + menu - k.clientHeight;
  if (k.scrollTop < enAz) k.scrollTop = enAz;
}
/** The camera's first place: centred, in landscape a little below the sky. */
export function kaleBasla(): void {
  const k = kaydir();
  k.scrollLeft = (sahne().offsetWidth - k.clientWidth) / 2;
  k.scrollTop = yanMi() ? 0.08 * (k.scrollHeight - k.clientHeight) : 0;
  kaleGorunsun();
}

/** After a turn: the whole courtyard again, at its first place. */
export function kameraSifirla(): void {
  zumYaz(1);
  kaleYerlesim();
  requestAnimationFrame(kaleBasla);
}

const uzaklik = (a: Touch, b: Touch) => Math.hypot(a.clientX - b.clientX, a.clientY - b.clientY);

/**
 * Two fingers move and scale the finished picture of the scene; it is laid out anew, and sharp again, as soon as they rest.
 */
function kistirmaKur(k: HTMLElement) {
  const avlu = bul("avlu")!;
  let uzaklik0 = 0;
  let zum0 = 1;
  /** The layout that the picture was made with. */
  let taban = { zum: 1, sol: 0, ust: 0, en: 0, boy: 0 };
  /** Where the camera is. */
  let z = 1;
  let sol = 0;
  let ust = 0;
  let dinlenme = 0;
  const tabanAl = () => {
    taban = { zum, sol: k.scrollLeft, ust: k.scrollTop, en: sahne().offsetWidth, boy: sahne().offsetHeight };
    ({ zum: z, sol, ust } = taban);
  };
  const yerlestir = () => {
    clearTimeout(dinlenme);
    if (!avlu.style.transform) return;
    avlu.style.transform = "";
    zumYaz(z);
    k.scrollTo(sol, ust);
  };
  return {
    basla(uzaklik: number): void {
      yerlestir();
      uzaklik0 = uzaklik;
      zum0 = zum;
      avlu.style.willChange = "transform";
      tabanAl();
    },
    oynat(uzaklik: number, x: number, y: number): void {
      const yeni = sinirla((zum0 * uzaklik) / uzaklik0, 1, EN_YAKIN);
      const oran = yeni / taban.zum;
      sol = sinirla(((sol + x) * yeni) / z - x, 0, taban.en * oran + KENAR - k.clientWidth);
      ust = sinirla(((ust + y) * yeni) / z - y, 0, taban.boy * oran - k.clientHeight);
      z = yeni;
      sonKayma = performance.now();
      avlu.style.transform = `translate(${taban.sol - sol}px,${taban.ust - ust}px) scale(${oran})`;
      clearTimeout(dinlenme);
      dinlenme = window.setTimeout(() => {
        yerlestir();
        tabanAl();
      }, DINLENME_MS);
    },
    bitir(): void {
      yerlestir();
      avlu.style.willChange = "";
    },
  };
}
const DINLENME_MS = 160;
const sinirla = (n: number, enAz: number, enCok: number) => Math.max(enAz, Math.min(n, enCok));

function dokunmaKur(k: HTMLElement): void {
  const kistirma = kistirmaKur(k);
  let kistiriyor = false;
  let surukle: { x: number; y: number; sol: number; ust: number; basladi: boolean } | null = null;
  const tut = (t: Touch) => {
    surukle = { x: t.clientX, y: t.clientY, sol: k.scrollLeft, ust: k.scrollTop, basladi: false };
  };
  k.addEventListener(
    "touchstart",
    (o) => {
      const [a, b] = o.touches;
      surukle = null;
      if (o.touches.length === 2) {
        kistiriyor = true;
        kistirma.basla(uzaklik(a!, b!));
      }
      if (o.touches.length === 1) tut(a!);
    },
    { passive: true },
  );
  k.addEventListener(
    "touchmove",
    (o) => {
      const [a, b] = o.touches;
      if (kistiriyor && o.touches.length === 2) {
        o.preventDefault();
        kistirma.oynat(uzaklik(a!, b!), (a!.clientX + b!.clientX) / 2, (a!.clientY + b!.clientY) / 2);
        return;
      }
      if (!surukle || o.touches.length !== 1) return;
      o.preventDefault();
      const dx = a!.clientX - surukle.x;
      const dy = a!.clientY - surukle.y;
      if (surukle.basladi) {
        k.scrollTo(surukle.sol - 0.9 * dx, surukle.ust - 0.9 * dy);
      } else if (Math.abs(dx) + Math.abs(dy) >= 8) {
        tut(a!); // from here on, so that the first pixels make no jump
        surukle.basladi = true;
      }
    },
    { passive: false },
  );
  const birak = (o: TouchEvent) => {
    if (kistiriyor && o.touches.length < 2) {
      kistiriyor = false;
      kistirma.bitir();
    }
    surukle = null;
    if (o.touches.length === 1) tut(o.touches[0]!);
  };
  k.addEventListener("touchend", birak);
  k.addEventListener("touchcancel", birak);
}

let sonKayma = 0;
/** When the player last moved the scene. */
export const kaymaZamani = (): number => sonKayma;

export function kameraKur(): void {
  const dugmeler = yap(
    h`<div id="kzum"><button aria-label="Uzaklaştır" disabled>−</button><button aria-label="Yakınlaştır">+</button></div>`,
  );
  document.body.append(dugmeler);
  const [eksi, arti] = dugmeler.querySelectorAll("button");
  eksi!.onclick = () => kaleZum(zum / ADIM);
  arti!.onclick = () => kaleZum(zum * ADIM);
  const k = kaydir();
  k.style.setProperty("--kenar", `${KENAR}px`);
  dokunmaKur(k);
  fareKur(k);
  k.addEventListener(
    "scroll",
    () => {
      sonKayma = performance.now();
    },
    { passive: true },
  );

  kaleYerlesim();
  const yakin = !yanMi();
  if (yakin) zumYaz(ADIM); // now: after the first frame it would lay everything out once more
  requestAnimationFrame(() => {
    kaleBasla();
    if (!yakin) return;
    k.scrollTop = ((ADIM - 1) * k.clientHeight) / 2; // as if the whole courtyard had been zoomed around the screen's centre
    kaleGorunsun();
  });
  document.addEventListener("bv-simge", kaleYerlesim); // the labels of the farm rows get their icons
}
