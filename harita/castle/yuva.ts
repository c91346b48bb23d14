// Outfit slots and gem sockets: the same pieces for the companion and the commander.
import { BV } from "../core/bv";
import type { Durum, Parca } from "../core/tipler";
import { adet, arti, tr } from "../core/yardimci";
import { h, type Isaret } from "../shell/isaret";
import { dugme, satir } from "../shell/parca";
import "./yuva.css";

export type Kim = "dost" | "komutan";
export const TUR_AD: Record<string, string> = { sal: "Saldırı", sav: "Savunma", can: "Can", hiz: "Yürüyüş" };
const TUR_RES: Record<string, string> = { sal: "saldiri", sav: "savunma", can: "can", hiz: "yuruyus" };

export const kiyafetRes = (kim: Kim, parca: string, kademe: number): string =>
  `gorsel/${kim}/ky-${parca}-${Math.max(1, kademe)}.webp`;
export const mucevherRes = (sv: number): string => `gorsel/dost/dt${Math.min(4, sv)}.webp`;

/** A row of the outfit table, as a record. */
export function parcaBilgi(i: number) {
  const [k, ad, tur, yuzde] = BV.KIYAFET[i]!;
  return { k: k as Parca, ad, tur, yuzde, turAd: TUR_AD[tur]! };
}
export const kademeYuzde = (i: number, kademe: number): number => parcaBilgi(i).yuzde * (BV.KY_KAT[kademe] ?? 0);

export const parcaResim = (kim: Kim, parca: string, kademe: number): Isaret =>
  h`<img class="parca-resmi${!kademe && " bos"}" style="--renk:${BV.KY_RENK[kademe] || "#7f93bd"}" src="${kiyafetRes(kim, parca, kademe)}" alt="">`;

function yuva(kim: Kim, i: number, kademe: number, taslar: readonly number[]): Isaret {
  const { k, ad } = parcaBilgi(i);
  return h`<div class="yuva"><button class="parca" data-is="parca" data-p="${i}" aria-label="${ad}">${parcaResim(kim, k, kademe)}${kademe > 0 && h`<b>${arti(kademeYuzde(i, kademe))}</b>`}</button>
    <div class="taslar">${taslar.map(
      (sv, j) =>
        h`<button data-is="yuva" data-p="${i}" data-t="${j}" aria-label="${sv ? `Mücevher Sv ${sv}` : "Boş yuva"}">${sv ? h`<img src="${mucevherRes(sv)}" alt=""><b>${arti(BV.dtY(sv))}</b>` : "+"}</button>`,
    )}</div></div>`;
}

/** Three pieces on each side of the hero, their sockets under them. */
export function donanim(
  kim: Kim,
  giyilen: Partial<Record<Parca, number>>,
  taslar: readonly (readonly number[])[],
  figur: Isaret,
): Isaret {
  const sutun = (a: number) =>
    h`<div>${[a, a + 1, a + 2].map((i) => yuva(kim, i, adet(giyilen[parcaBilgi(i).k]), taslar[i] ?? []))}</div>`;
  return h`<div class="donanim">${sutun(0)}<div class="govde">${figur}</div>${sutun(3)}</div>`;
}

/** The two ways to raise a socketed gem; a way that can't be paid is closed. */
export function mucevherYukselt(d: Durum, sv: number): Isaret {
  const kep = BV.cantaAdet(d, "kep");
  const yakit = BV.dtYakit(d);
  const [kepBedel, tasBedel] = [BV.KEP_BEDEL[sv - 1]!, BV.DT_YUK[sv - 1]!];
  return h`<button class="dg" data-is="kep" ${kep < kepBedel && h`disabled`}><img src="gorsel/dost/kara-elmas.webp" alt=""> Kara Elmasla yükselt · ${kepBedel} (sende ${tr(kep)})</button>
    <button class="dg" data-is="tas" ${yakit < tasBedel && h`disabled`}>💠 Mücevherle yükselt · ${tasBedel} × Sv 1 (çantada ${tr(yakit)})</button>`;
}

/** The four totals of outfits and gems. */
export const toplamlar = (yuzde: (tur: string) => number): Isaret =>
  h`<div class="toplamlar">${Object.entries(TUR_AD).map(
    ([tur, ad]) =>
      h`<div><img src="gorsel/dost/dk-${TUR_RES[tur]}.webp" alt=""><span>${ad}</span><b>${arti(yuzde(tur))}</b></div>`,
  )}<small>Toplam (Kıyafet + Mücevher)</small></div>`;

/** The experience bar with its caption. */
export const tecrubeCubugu = (oran: number, yazi: string): Isaret =>
  h`<div class="tecrube"><i style="width:${Math.min(100, Math.max(0, 100 * oran)).toFixed(1)}%"></i><span>${yazi}</span></div>`;

/** One row of the level-up layer: a book, how many, read. */
export function kitapSatiri(k: {
  no: string;
  simge: string;
  ad: string;
  xp: string;
  elde: number;
  enCok: number;
}): Isaret {
  const yok = k.elde < 1;
  return satir({
    resim: h`<i>${k.simge}</i>`,
    ad: k.ad,
    yazi: `+${k.xp} XP · sende ${tr(k.elde)}`,
    son: h`<input type="number" inputmode="numeric" min="1" max="${k.enCok}" value="1" data-n="${k.no}" aria-label="${k.ad}" ${yok && h`disabled`}>${dugme("Kullan", { is: "kitap", veri: { kitap: k.no }, tur: "ana", kapali: yok })}`,
    hal: yok && "sonuk",
  });
}
/** After the reading each field starts at one book again. */
export function kitapAlanlariSifirla(kap: Element): void {
  for (const alan of kap.querySelectorAll<HTMLInputElement>("input[data-n]")) alan.value = alan.defaultValue;
}
/** How many books the player asks for: at least one, at most what the field allows. */
export function kitapAdedi(kap: Element, no: string): number {
  const alan = kap.querySelector<HTMLInputElement>(`input[data-n="${no}"]`)!;
  return Math.min(Number(alan.max), Math.max(1, Math.floor(Number(alan.value) || 1)));
}
