// The ways to the islands: four places in the profile and under the top bar's island button, a row beside it in landscape,
// and the marks that tell of full farms and of attacks.

import { BV } from "../../../core/bv";
import { gorunur } from "../../../core/gorunur";
import { yayimla } from "../../../core/kanca";
import { depo, oturumDepo } from "../../../core/yardimci";
import { bilgi } from "../../../shell/bilgi";
import { ekranAc } from "../../../shell/haritaya-git";
import { doldur, h, type Isaret } from "../../../shell/isaret";
import { pencereBul, pencereleriCiz } from "../../../shell/pencere";
import { tehditler } from "../../../shell/tehdit";
import { adaDegisince, adaDolu, adaDurumAl, adaDurumAni, adaDurumu, adayaGec, benimAda, benimAdalar } from "./durum";
import "./slot.css";

const SN = 1000;
const DK = 60 * SN;
/** A state is asked for again when it is older than this. */
const TAZE_MS = 5 * SN;

const bul = (id: string) => document.getElementById(id);
const adaDugmesi = () => document.querySelector<HTMLElement>("#bvbar .ad2");
const resim = (ad: string): Isaret => h`<img src="gorsel/ada/ik-${ad}.webp" alt="">`;

// Marks

/** Islands to which an army is on its way; scouts are no danger. */
const saldirilan = () =>
  new Set(
    tehditler()
      .filter((t) => t.tur !== "gozcu")
      .map((t) => t.ada?.no),
  );
function adaIsaretle(): void {
  const saldiri = saldirilan();
  const gecen = Date.now() - adaDurumAni();
  const dolu = new Set(
    benimAdalar()
      .filter((a) => adaDolu(a, gecen))
      .map((a) => a.no),
  );
  const isaretle = (e: Element, sal: boolean, tam: boolean) => {
    e.classList.toggle("sal", sal);
    e.classList.toggle("dolu", tam && !sal);
  };
  const dugme = adaDugmesi();
  if (dugme)
    isaretle(
      dugme,
      benimAdalar().some((a) => saldiri.has(a.no)),
      dolu.size > 0,
    );
  for (const e of document.querySelectorAll<HTMLElement>(".padd.ac[data-no]")) {
    const no = Number(e.dataset.no);
    isaretle(e, saldiri.has(no), dolu.has(no));
  }
}

/** The button of an own island; `is` where it stands in a window and is an action of it. */
export const adaCipi = (no: number, ad: string, sinif = "", is = ""): Isaret =>
  h`<button class="padd ac ${sinif} ${adaDurumu()?.us === no && "us"}" ${is && h`data-is="${is}"`} ${sinif === "bu" && h`aria-current="true"`} data-no="${no}">${resim("ada")}<span>${ad}</span></button>`;

// The four places

function slot(no: number): Isaret {
  const ada = benimAda(no);
  if (ada) return adaCipi(no, BV.adaIsim(ada));
  const sv = BV.ADA_SV[no - 1]!;
  const acik = Math.floor(BV.yukleOku().kale) >= sv;
  return h`<button class="padd ${acik ? "kur" : "kilit"}" data-no="${no}">${resim(acik ? "kur" : "kilit")}<span>${acik ? "Ada kur" : `Sv ${sv}`}</span></button>`;
}
function slotBas(o: Event): void {
  const e = (o.target as Element).closest<HTMLElement>(".padd");
  if (!e) return;
  const no = Number(e.dataset.no);
  if (e.matches(".ac")) window.bvAdaSayfa?.(no);
  else if (e.matches(".kilit")) bilgi(`${no}. Ada kale Sv ${BV.ADA_SV[no - 1]}'da açılır`);
  else {
    pencereBul("bvprofil")?.kapat();
    if (window.bvAdaKurBasla) return window.bvAdaKurBasla(no, false);
    depo.yaz("brenvald_adakur", JSON.stringify({ no, tasi: false }));
    void ekranAc("turkiye.html");
  }
}
function slotlariCiz(kap: HTMLElement): void {
  doldur(kap, h`${slot(1)}${slot(2)}<b>${resim("adalar")}Adalar</b>${slot(3)}${slot(4)}`);
}
function bvAdaDugmeleri(kap: HTMLElement | null): void {
  if (!kap) return;
  kap.classList.add("pada");
  kap.onclick = slotBas;
  slotlariCiz(kap);
  adaIsaretle();
  if (Date.now() - adaDurumAni() > TAZE_MS) adaDurumAl().catch(() => {}); // its coming draws them again
}

/** Opens the places under the top bar's island button, or closes them. */
export function bvAdaMenu(): void {
  const acik = bul("bvadamenu");
  if (acik) {
    acik.remove();
    return;
  }
  const menu = document.createElement("div");
  menu.id = "bvadamenu";
  const kap = document.createElement("div");
  menu.append(kap);
  document.body.append(menu);
  bvAdaDugmeleri(kap);
  const d = adaDugmesi()?.getBoundingClientRect() ?? { left: 8, width: 0, bottom: 70 };
  const en = menu.getBoundingClientRect().width;
  menu.style.left = `${Math.max(6, Math.min(innerWidth - en - 6, d.left + (d.width - en) / 2))}px`;
  menu.style.top = `${d.bottom + 6}px`;
  const bitir = new AbortController();
  const kapat = () => {
    bitir.abort();
    menu.remove();
  };
  menu.addEventListener("click", (o) => (o.target as Element).closest(".padd") && setTimeout(kapat));
  const disari = (o: Event) => {
    const e = o.target as Element;
    if (!menu.contains(e) && !e.closest("#bvbar .ad2")) kapat();
  };
  setTimeout(() => document.addEventListener("pointerdown", disari, { capture: true, signal: bitir.signal }));
}

// The row in landscape

let siradaki = "";
function adaSiraKur(): void {
  const dugme = adaDugmesi()?.getBoundingClientRect();
  const adalar = benimAdalar();
  let sira = bul("bvadasira");
  // As wide as the top bar's amounts leave room; on the smallest phones the island button alone leads there.
  const yer = (bul("bvkyn")?.getBoundingClientRect().left ?? 0) - (dugme?.right ?? 0) - 12;
  const en = Math.floor(Math.min(1.5 * (dugme?.height ?? 0), yer / Math.max(1, adalar.length) - 5));
  if (innerWidth <= innerHeight || en < 42 || !adalar.length || bul("bvada")) {
    if (sira) sira.hidden = true;
    return;
  }
  if (!sira) {
    sira = document.createElement("div");
    sira.id = "bvadasira";
    sira.onclick = slotBas;
    document.body.append(sira);
    siradaki = "";
  }
  sira.hidden = false;
  sira.style.cssText = `left:${dugme!.right + 6}px;top:${dugme!.top + 0.04 * dugme!.height}px;--ah:${Math.round(0.95 * dugme!.height)}px;--en:${en}px`;
  const yeni = h`${adalar.map((a) => adaCipi(a.no, BV.adaIsim(a)))}`;
  if (String(yeni) === siradaki) return;
  siradaki = String(yeni);
  doldur(sira, yeni);
}

function tazele(): void {
  adaSiraKur();
  adaIsaretle();
}

// Asking the server

let sonDeneme = 0;
function ilkDurum(): void {
  if (!gorunur()) return;
  if (!adaDurumu() && Date.now() - sonDeneme > 30 * SN) {
    sonDeneme = Date.now();
    adaDurumAl().catch(() => {});
  }
  tazele();
}
function araliklaAl(): void {
  const adasiz = adaDurumu()?.adalar.length === 0 && Date.now() - adaDurumAni() < 30 * DK;
  if (gorunur() && !adasiz) adaDurumAl().catch(() => {});
}

/** Whoever starts the game starts it in his castle, also when he left it on an island. */
async function acilistaKaleye(deneme = 5): Promise<void> {
  if (window.bvHaritaUzak || (deneme === 5 && oturumDepo.oku("brenvald_acilis_ana"))) return;
  oturumDepo.yaz("brenvald_acilis_ana", "1");
  try {
    if ((await adaDurumAl()).us && !bul("bvada")) await adayaGec(0);
  } catch {
    if (deneme > 1) setTimeout(() => void acilistaKaleye(deneme - 1), 5 * SN);
  }
}

declare global {
  interface Window {
    /** Fills an element with the four places for islands. */
    bvAdaDugmeleri?: typeof bvAdaDugmeleri;
    bvAdaMenu?: typeof bvAdaMenu;
  }
}
export function adaBaslat(): void {
  yayimla({ bvAdaDugmeleri, bvAdaMenu });
  adaDegisince(() => {
    document.querySelectorAll<HTMLElement>(".pada").forEach(slotlariCiz);
    tazele();
    pencereleriCiz();
  });
  setInterval(ilkDurum, 4 * SN);
  setTimeout(() => {
    araliklaAl();
    setInterval(araliklaAl, 180 * SN);
  }, 8 * SN);
  setTimeout(() => void acilistaKaleye(), 1.5 * SN);
  // He may have founded one on the map.
  document.addEventListener("bv-sayfa-geldi", () => void adaDurumAl().catch(() => {}));
  addEventListener("resize", () => setTimeout(tazele, 300));
}
