// The map's beginning: places, own castle, the first view, and the jobs that go on while the page lives.
import { BV } from "../../core/bv";
import { kendiYazar } from "../../core/gorunur";
import { uyu } from "../../core/yardimci";
import { type HaritaVerisi, ulkeler, yerler } from "../dunya/yerler";
import { boyut } from "./cozunurluk";
import { yakinAc } from "./gezinme";
import { M } from "./ortak";
import { ustGuncelle } from "./pus";
import { bekleyenGit, gizliyseBekle, hashYolu } from "./sayfa";

const SN = 1000;

async function veriAl(): Promise<HaritaVerisi> {
  for (;;) {
    const yanit = await fetch("veri/harita.json").catch(() => null);
    if (yanit?.ok) return (await yanit.json()) as HaritaVerisi;
    await uyu(3 * SN);
    while (document.hidden) await uyu(SN);
  }
}
/**
 * Lays out the land and its places. The own castle stands on the middle one until its place is known: the world's first
 * mines and creatures leave that place free on every device.
 */
export async function yerleriKur(): Promise<void> {
  const veri = await veriAl();
  M.IL.push(...ulkeler(veri));
  M.ILCE.push(...yerler(veri));
  M.benim = Object.assign(M.ILCE[Math.floor(M.ILCE.length / 2)]!, {
    us: true,
    sahip: "mavi" as const,
    kaleAd: "Kalen",
    seviye: Math.max(1, Math.floor(BV.yukleOku().kale)),
  });
}

/** The first view: where the address or another screen leads, else the own castle. */
export function ilkGorunum(): void {
  boyut();
  const yol = hashYolu(location.hash);
  const gitti = bekleyenGit(); // also with an address that leads elsewhere: an old wish must not wait for the next visit
  if (yol) setTimeout(yol, 600);
  else if (!gitti) yakinAc();
}

function bakim(): void {
  if (!kendiYazar()) return;
  const d = BV.yukle();
  if (!BV.bakimIsle(d)) return;
  BV.kaydet(d);
  ustGuncelle();
}
/** What goes on while the page lives. */
export function zamanlaKur(): void {
  const isler: [is: () => unknown, ilkMs: number, herMs: number][] = [
    [() => window.bvGercekYenile?.(), 0, 60 * SN],
    [() => window.bvKuleYenile?.(), 0, 20 * SN],
    [ustGuncelle, 0, SN],
    [bakim, 60 * SN, 60 * SN],
  ];
  for (const [is, ilk, her] of isler)
    setTimeout(() => {
      is();
      setInterval(gizliyseBekle(is), her);
    }, ilk);
}
