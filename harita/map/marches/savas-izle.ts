// A battle from a report, fought once more before the player's eyes where it happened.

import { BV } from "../../core/bv";
import { uyu } from "../../core/yardimci";
import { bilgi } from "../../shell/bilgi";
import type { Nokta } from "../dunya/koordinat";
import { koorDunya } from "../dunya/koordinat";
import { kamGit } from "../engine/gezinme";
import { kareIste } from "../engine/kare";
import { M } from "../engine/ortak";
import { kare } from "./bekle";
import { dagiliyor } from "./dagil";
import type { Is, Rota, Yuruyen } from "./kayitlar";
import { sahneIste } from "./ordu-sahne/yukle";
import { savasSn } from "./varis";
import { uzaklik } from "./yol";

let oynayan: Yuruyen | null = null;
/** The battle that is shown again, for the drawers. */
export const izlenenSavas = (): Yuruyen | null => oynayan;

interface Savas {
  sv: number;
  yaratik?: boolean;
}
async function oyna(o: Nokta, { sv, yaratik }: Savas, bitince?: () => void): Promise<void> {
  const p: [Nokta, Nokta] = [[o[0] - 70, o[1] + 36], o];
  const h = { o, ad: "", seviye: sv };
  const ne: Is = yaratik ? { tur: "canavar", yaratik: { o, ilce: h, sv } } : { tur: "saldiri" };
  const r: Rota = { ...ne, p, km: uzaklik(...p), saniye: 1, hedef: h };
  const diger = { id: 0, renk: "#ff4d5e", ad: "", saldiri: true, itt: "" };
  const t0 = performance.now();
  const sure = 1000 * savasSn(r);
  const savas: Yuruyen = { r, diger, dostsuz: true, kusatma: true, t0, sonT: t0 + sure, belirir: true };
  oynayan = savas;
  while (oynayan === savas && !M.konvoy && performance.now() - t0 < sure) {
    kareIste();
    await kare();
  }
  if (oynayan !== savas) return;
  oynayan = null;
  kareIste();
  if (M.konvoy) return; // an army of his own matters more
  await uyu(300);
  bitince?.();
}

/** `x` and `y` as players read them. False when the player's own army needs the stage. */
function bvSavasIzle(x: number, y: number, savas: Savas, bitince?: () => void): boolean {
  if (M.konvoy || dagiliyor()) {
    bilgi("Ordun şu an yolda: canlandırma ordun dönünce izlenebilir");
    return false;
  }
  const o = koorDunya(...BV.koorIc(x, y));
  const sahne = savas.yaratik ? undefined : sahneIste();
  kamGit(o, async () => {
    await Promise.all([uyu(350), Promise.race([sahne, uyu(4000)])]);
    if (M.konvoy) bitince?.();
    else await oyna(o, savas, bitince);
  });
  return true;
}

declare global {
  interface Window {
    bvSavasIzle?: typeof bvSavasIzle;
  }
}
export function savasIzleKur(): void {
  window.bvSavasIzle = bvSavasIzle;
}
