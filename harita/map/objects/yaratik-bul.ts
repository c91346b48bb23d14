// The side button that leads to the nearest creature of a chosen strength, and the guide's first one.

import { BV } from "../../core/bv";
import { yayimla } from "../../core/kanca";
import { uyu } from "../../core/yardimci";
import { bilgi } from "../../shell/bilgi";
import { h } from "../../shell/isaret";
import type { Yaratik } from "../dunya/kayitlar";
import { acik, kamGit, merkezO } from "../engine/gezinme";
import { M } from "../engine/ortak";
import { UST } from "../engine/ust";
import { dunyaHazir } from "../yerler/dunya";
import { kusak, YARATIK_AD, yaratikKarti } from "./yaratik-resim";
import { enYakinlar, yaratikGosterildi } from "./yaratik-yer";

const TEKRAR_MS = 20_000;
const EN_COK = 12;
/** Whoever has waited longer for the world looks at something else by now. */
const BEKLE_MS = 15_000;
let son: { kusak: number; y: Yaratik; t: number } | null = null;
/** Counts the player's wishes: only the last one is still waited for. */
let dilek = 0;

async function bul(k: number): Promise<void> {
  const no = ++dilek;
  const merkez = merkezO();
  const ust = BV.yaratikSinir(BV.yukleOku());
  if (!merkez) return;
  if (5 * k + 1 > ust) {
    bilgi(`🔒 Sv ${5 * k} canavarı yendikten sonra açılır`);
    return;
  }
  const ara = () => enYakinlar(merkez, EN_COK, (y) => kusak(y.sv) === k && y.sv <= ust);
  let yakinlar = ara();
  if (!yakinlar.length) {
    window.bvPanelKapat?.(); // whatever is open after the wait was opened since
    bilgi("Harita hazırlanıyor…");
    await Promise.race([dunyaHazir(), uyu(BEKLE_MS)]); // right after the start only few stand there
    if (no !== dilek || acik()) return; // the player has gone on meanwhile
    yakinlar = ara();
  }
  // The same button again soon: the next one.
  const sira = son?.kusak === k && Date.now() - son.t < TEKRAR_MS ? yakinlar.indexOf(son.y) + 1 : 0;
  const y = yakinlar[sira % yakinlar.length];
  if (!y) {
    bilgi("Yaratık bulunamadı");
    return;
  }
  son = { kusak: k, y, t: Date.now() };
  kamGit(y.o, () => UST.hedefSec?.(y.o));
}

function bvYaratikBul(): void {
  const dugme = document.querySelector(".ybul")!;
  const eski = document.getElementById("bvyrsec");
  if (eski) {
    eski.remove();
    return;
  }
  if (!M.benim) return;
  const ust = BV.yaratikSinir(BV.yukleOku());
  const pen = document.createElement("div");
  pen.id = "bvyrsec";
  pen.innerHTML = String(
    h`${YARATIK_AD.map((ad, k) => {
      const kapali = 5 * k + 1 > ust;
      return h`<button data-k="${k}" title="${ad}" class="${kapali && "kapali"}">${yaratikKarti(5 * k + 1, kapali ? 2 : 1)}<span>Sv ${5 * k + 1}-${5 * k + 5}</span>${kapali && h`<em>🔒</em>`}</button>`;
    })}`,
  );
  const r = dugme.getBoundingClientRect();
  pen.style.right = `${Math.max(8, innerWidth - r.left + 8)}px`;
  const bar = document.getElementById("bvbar")?.getBoundingClientRect().bottom ?? 0;
  pen.style.top = `${Math.max(bar + 6, Math.min(innerHeight - 190, r.top - 60))}px`;
  const kapat = new AbortController();
  const birak = () => {
    pen.remove();
    kapat.abort();
  };
  pen.onclick = (o) => {
    const k = (o.target as Element).closest<HTMLElement>("[data-k]")?.dataset.k;
    if (k === undefined) return;
    birak();
    void bul(Number(k));
  };
  addEventListener(
    "pointerdown",
    (o) => {
      if (!pen.contains(o.target as Node) && !dugme.contains(o.target as Node)) birak();
    },
    { capture: true, signal: kapat.signal },
  );
  document.body.append(pen);
}

let rehberin: Yaratik | undefined;
/** The guide's creature: a weak one near home. */
function bvRehberCanavar(): boolean {
  const merkez = merkezO();
  if (!merkez) return false;
  const ust = Math.min(5, BV.yaratikSinir(BV.yukleOku()));
  rehberin = enYakinlar(merkez, 1, (y) => y.sv <= ust)[0];
  yaratikGosterildi(rehberin);
  if (rehberin) kamGit(rehberin.o);
  return !!rehberin;
}
function bvRehberCanavarYer(): [number, number] | null {
  if (!rehberin) return null;
  const { gorus } = M;
  const [x, y] = gorus.ekran(rehberin.o).map((v) => v / gorus.dpr) as [number, number];
  return x > 0 && x < innerWidth && y > 40 && y < innerHeight - 40 ? [x, y] : null;
}

declare global {
  interface Window {
    bvYaratikBul?: typeof bvYaratikBul;
    bvRehberCanavar?: typeof bvRehberCanavar;
    bvRehberCanavarYer?: typeof bvRehberCanavarYer;
  }
}
export function yaratikBulKur(): void {
  yayimla({ bvRehberCanavar, bvRehberCanavarYer });
  if (M.secenek.temiz === null) window.bvYaratikBul = bvYaratikBul;
}
