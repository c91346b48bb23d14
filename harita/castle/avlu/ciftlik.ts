// The twelve farms of the castle. They live on the game server; here stands what it last told, and what the plots show.

import { BV } from "../../core/bv";
import { gorunur } from "../../core/gorunur";
import type { CiftlikDurumu } from "../../core/sozlesme";
import { sirayaBilgi } from "../../shell/bilgi";
import { plaka, tarlaEl } from "./sahne";

type CiftlikKaydi = CiftlikDurumu & {
  /** When it arrived here. */
  yerel: number;
};

let CFT_V: CiftlikKaydi | null = null;
export const ciftlikKaydi = (): CiftlikKaydi | null => CFT_V;

let sayac = 0;
/** Number of the newest state that stands here: replies to earlier requests must not bring an old stock back. */
let uygulanan = 0;
let hataSoylendi = false;
let deneme = 0;

export function ciftlikUygula(yanit: Pick<CiftlikDurumu, "binalar"> & Partial<CiftlikDurumu>): void {
  uygulanan = ++sayac;
  CFT_V = { ...CFT_V, ...yanit, yerel: Date.now() } as CiftlikKaydi;
  tarlaCiz();
}

export async function ciftlikYukle(): Promise<void> {
  const no = ++sayac;
  try {
    await BV.hesap(); // a new player's first request may be this one
    const yanit = await BV.ciftlikDurum();
    if (!yanit?.binalar || no < uygulanan) return;
    uygulanan = no;
    CFT_V = { ...yanit, yerel: Date.now() };
    hataSoylendi = false;
    tarlaCiz();
  } catch (e) {
    if (CFT_V) return;
    if (deneme < 2) {
      deneme++;
      setTimeout(ciftlikYukle, 3000);
    } else if (!hataSoylendi) {
      hataSoylendi = true;
      sirayaBilgi(`Çiftlikler yüklenemedi: ${(e as Error).message || "sunucuya ulaşılamadı"}`);
    }
  }
}
/** Somebody wants to see the farms: a failure may be told once more. */
export function ciftlikTekrar(): void {
  hataSoylendi = false;
  void ciftlikYukle();
}

export type Ciftlik = CiftlikDurumu["binalar"][number];
/** What lies in a farm's store now. */
export function stok(c: Ciftlik, yerel: number): number {
  const saat = (Date.now() - yerel) / 3_600_000;
  return Math.min(c.depo, c.birikmis + c.saatlik * Math.max(0, saat));
}

function tarlaCiz(): void {
  const k = CFT_V;
  k?.binalar.slice(0, 12).forEach((c, i) => {
    const el = tarlaEl(i);
    const dolu = c.depo ? stok(c, k.yerel) / c.depo : 0;
    plaka(el, c.sv);
    const cubuk = el.querySelector<HTMLElement>(".dol")!;
    cubuk.hidden = false;
    cubuk.classList.toggle("tam", dolu >= 1);
    (cubuk.firstElementChild as HTMLElement).style.width = `${Math.round(100 * dolu)}%`;
  });
}

export function ciftlikKur(): void {
  void ciftlikYukle();
  setInterval(() => {
    if (gorunur()) void ciftlikYukle();
  }, 60_000);
  setInterval(tarlaCiz, 5000);
}
