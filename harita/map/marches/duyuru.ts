// The player's own marches as the others see them: each is announced once while it walks, renewed when its time changes, and
// withdrawn when it ends. Nobody has to ask for it: this follows the lists.
import { BV } from "../../core/bv";
import { ayniKale } from "../../core/nesil";
import type { Yuruyus } from "../../core/sozlesme";
import { arasi, askerToplam } from "../../core/yardimci";
import type { Nokta } from "../dunya/koordinat";
import { koor } from "../dunya/koordinat";
import { M } from "../engine/ortak";
import { yolSimdi, yurutenMi } from "./kayit";
import type { Rota } from "./kayitlar";
import { saatOrnek, saatVar, sunucuSimdi } from "./sunucu-saati";
import { yolTuru } from "./yol";

interface Durum {
  /** Failed tries since the last answer, announcements again because the list lacked it, renewals of its time. */
  say: number;
  ek: number;
  yen: number;
  /** When the last answer came. */
  t: number;
  iste?: boolean;
}
const TEKRAR_MS = [2000, 5000, 10_000];
const EN_COK = 3;

const durumlar = new Map<Rota, Durum>();
/** When an announcement was sent: the server's clock follows from its record's beginning. */
const gonderimler = new Map<number, { t: number; h: number }>();

const yoldakiler = (): Rota[] => {
  const k = M.konvoy;
  return [...(k && !k.kusatma ? [k.r] : []), ...M.ARKA.map((e) => e.r)];
};

async function gonder(r: Rota, d: Durum): Promise<void> {
  const simdi = yolSimdi(r);
  if (!simdi || d.iste || !ayniKale()) return; // after a login nobody may see them march in the next player's name
  const sure = simdi.son;
  if (sure <= 0) return;
  const f = arasi(1 - simdi.kalan / Math.max(1e-6, r.saniye), 0, 1);
  const [bas, son] = r.p;
  const [x0, y0] = koor([bas[0] + (son[0] - bas[0]) * f, bas[1] + (son[1] - bas[1]) * f]);
  const [x1, y1] = koor(son);
  const t1 = Date.now();
  d.iste = true;
  const govde = { x0, y0, x1, y1, sure: Math.max(1, sure), tur: yolTuru(r), n: askerToplam(r.ordu) };
  const id = (await BV.yuruyusBildir(govde))?.id;
  d.iste = false;
  d.t = Date.now();
  if (id && !durumlar.has(r))
    void BV.yuruyusBitir(id); // it ended meanwhile
  else if (id) {
    r._yid = id;
    d.say = 0;
    gonderimler.set(id, { t: (t1 + d.t) / 2, h: (d.t - t1) / 2 });
    if (gonderimler.size > 20) gonderimler.delete(gonderimler.keys().next().value!);
  } else {
    const ms = TEKRAR_MS[d.say++];
    if (ms) setTimeout(() => durumlar.get(r) === d && !r._yid && (yolSimdi(r)?.son ?? 0) >= 3 && gonder(r, d), ms);
  }
}
function yenile(r: Rota, d: Durum): void {
  if (r._yid) void BV.yuruyusBitir(r._yid);
  delete r._yid;
  d.say = 0;
  void gonder(r, d);
}
/** It was hurried: the others hear it at once, however often that happens. */
export function yolYenile(r: Rota): void {
  const d = durumlar.get(r);
  if (d) yenile(r, d);
}

/** Behind every change of the armies: who is new on the road is announced, who is gone withdrawn. */
export function duyuruEsitle(): void {
  if (!yurutenMi()) return;
  const yolda = new Set(yoldakiler());
  const suren = new Set([...yolda].map((r) => r._yid));
  for (const r of durumlar.keys())
    if (!yolda.has(r)) {
      durumlar.delete(r);
      if (r._yid && !suren.has(r._yid)) void BV.yuruyusBitir(r._yid);
    }
  for (const r of yolda) {
    if (durumlar.has(r)) continue;
    const d: Durum = { say: 0, ek: 0, yen: 0, t: 0 };
    durumlar.set(r, d);
    // After a reload the server still has it: the next list tells.
    if (!r._yb) void gonder(r, d);
    r._yb = true;
  }
}

const yakin = (a: number, b: number, fark: number) => Math.abs(a - b) <= fark;
const sonunda = (y: Yuruyus, [x, z]: Nokta) => yakin(y.p[2], x, 3) && yakin(y.p[3], z, 3);

/** Compares the own marches with their records in the list that was asked for at `t1`. */
export function kendiYolDenetle(kayitlar: readonly Yuruyus[], t1: number): void {
  for (const y of kayitlar) {
    const g = y.sid ? undefined : gonderimler.get(y.id);
    if (g) saatOrnek(y.bas - g.t, g.h);
    if (g) gonderimler.delete(y.id);
  }
  const alinan = new Set([...durumlar.keys()].map((r) => r._yid));
  for (const [r, d] of durumlar) {
    const simdi = yolSimdi(r);
    if (!simdi || d.iste || t1 - d.t < 3500) continue;
    const son = koor(r.p[1]);
    if (r.tur !== "donus" && kayitlar.some((y) => y.sid && (y.sid === r.seferId || sonunda(y, son)))) continue;
    const kalanMs = 1000 * simdi.son;
    const bitis = sunucuSimdi() + kalanMs;
    const tur = yolTuru(r);
    const aday = () => {
      const benzer = kayitlar.filter((y) => !y.sid && !alinan.has(y.id) && y.tur === tur && sonunda(y, son));
      const enYakin = benzer.sort((a, b) => Math.abs(a.bit - bitis) - Math.abs(b.bit - bitis))[0];
      return enYakin && yakin(enYakin.bit, bitis, saatVar() ? 8000 : 60_000) ? enYakin : undefined;
    };
    const kayit = r._yid ? kayitlar.find((y) => y.id === r._yid) : aday();
    if (kayit) {
      r._yid = kayit.id;
      alinan.add(kayit.id);
      if (saatVar() && !yakin(kayit.bit, bitis, 5000) && d.yen++ < EN_COK) yenile(r, d);
    } else if (kalanMs > 3000 && d.ek++ < EN_COK) yenile(r, d);
  }
}
