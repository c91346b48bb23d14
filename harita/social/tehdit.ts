// Enemies on their way to members of the player's alliance: a banner counts the next one down and leads there, where he can
// send support; the alliance's entry in the menu pulses.
import { BV } from "../core/bv";
import { oyuncuAdi } from "../core/dil";
import { gorunur } from "../core/gorunur";
import type { IttifakTehdidi } from "../core/sozlesme";
import { depo, iki } from "../core/yardimci";
import { koordinataGit } from "../shell/haritaya-git";
import { doldur, h, type Isaret } from "../shell/isaret";
import { ustSerit } from "../shell/serit";
import { sozlerDegisti } from "./sohbet/depo";
import "./tehdit.css";

const ILK_MS = 6000;
const HER_MS = 25_000;
const ALARM_MS = 60_000;

/** On the server's clock, the next one first. */
let liste: IttifakTehdidi[] = [];
/** How far the server's clock is ahead of the device's. */
let fark = 0;
export const sunucuSaati = (): number => Date.now() + fark;
const gorulen = new Set<string>();
const kapatilan = new Set<string>();

const kimlik = ({ tur, x, y, sx, sy, bit }: IttifakTehdidi): string => [tur, x, y, sx, sy, bit].join("|");
const gozcuMu = ({ tur }: IttifakTehdidi): boolean => tur === "gozcu";
export const yoldakiler = (tehditler: readonly IttifakTehdidi[], sunucuSimdi: number): IttifakTehdidi[] =>
  tehditler.filter((t) => t.bit > sunucuSimdi).sort((a, b) => a.bit - b.bit);

export function tehditYazisi([ilk, ...diger]: readonly IttifakTehdidi[], sunucuSimdi: number): Isaret {
  const { ad, x, y, bit } = ilk!;
  const sn = Math.max(0, Math.round((bit - sunucuSimdi) / 1000));
  const ne = gozcuMu(ilk!) ? "🔭 İttifak üyene gözcü geliyor" : "⚔️ İttifak üyene saldırı geliyor";
  return h`<b>${ne + (diger.length ? ` (${diger.length + 1})` : "")}</b><small data-cevirme><span>${oyuncuAdi(ad)}</span> · ${x}, ${y} · ${Math.floor(sn / 60)}:${iki(sn % 60)}</small>`;
}

let zaman = 0;
function ciz(): void {
  clearTimeout(zaman);
  const simdi = sunucuSaati();
  liste = yoldakiler(liste, simdi);
  const gosterilen = liste.filter((t) => !kapatilan.has(kimlik(t)));
  let serit = document.getElementById("bvsaldiri");
  if (!gosterilen.length) return serit?.remove();
  if (!serit) {
    serit = document.createElement("div");
    serit.id = "bvsaldiri";
    serit.innerHTML = '<button></button><button aria-label="Kapat">✕</button>';
    const [git, kapat] = serit.children as unknown as HTMLButtonElement[];
    git!.onclick = () => {
      const ilk = liste.find((t) => !kapatilan.has(kimlik(t)));
      if (!ilk) return;
      bvIttifakAlarm(false);
      koordinataGit(ilk.x, ilk.y);
    };
    kapat!.onclick = () => {
      for (const t of liste) kapatilan.add(kimlik(t));
      ciz();
    };
    ustSerit(serit);
  }
  doldur(serit.firstElementChild!, tehditYazisi(gosterilen, simdi));
  zaman = window.setTimeout(ciz, 1000);
}

/** Who is on the way to an ally, with the device's time of the arrival. */
export const ittifakTehditleri = (): IttifakTehdidi[] =>
  yoldakiler(liste, sunucuSaati()).map((t) => ({ ...t, bit: t.bit - fark }));

/** Asks the server anew. */
export async function tehditSor(): Promise<void> {
  if (document.hidden) return;
  if (!gorunur() || !window.bvIttifakOku?.()) {
    liste = [];
    return ciz();
  }
  const yanit = await BV.ikOku("tehdit").catch(() => null);
  if (!yanit) return;
  fark = yanit.simdi ? yanit.simdi - Date.now() : 0;
  sozlerDegisti(); // by this clock an open chat tells which rallies have left
  liste = yoldakiler(yanit.liste ?? [], sunucuSaati());
  if (liste.some((t) => !gozcuMu(t) && !gorulen.has(kimlik(t)))) bvIttifakAlarm(true);
  for (const t of liste) gorulen.add(kimlik(t));
  ciz();
}

let alarmZamani = 0;
/** Lets the alliance's entry in the menu pulse for a minute, unless the player does not want it. */
function bvIttifakAlarm(acik: boolean): void {
  clearTimeout(alarmZamani);
  const dugme = document.querySelector("#bvmenu [data-y=ittifak]");
  dugme?.classList.toggle("iuyari", acik && depo.oku("brenvald_ialarm") !== "0");
  if (acik) alarmZamani = window.setTimeout(bvIttifakAlarm, ALARM_MS, false);
}

declare global {
  interface Window {
    bvIttifakAlarm?: typeof bvIttifakAlarm;
  }
}
export function tehditKur(): void {
  window.bvIttifakAlarm = bvIttifakAlarm;
  setTimeout(tehditSor, ILK_MS);
  setInterval(tehditSor, HER_MS);
  document.addEventListener("bv-sayfa-geldi", tehditSor); // the list was emptied meanwhile
}
