// What marching feet leave behind: dust on land, foam on the sea, a trodden trail and the giants' footprints.
import { HAFIF } from "../../engine/cozunurluk";
import { kareIste } from "../../engine/kare";
import { M } from "../../engine/ortak";
import { resimAl } from "../../engine/resim-al";
import { gorunur, type Sahne } from "../../engine/ressam";
import { type Resim, yuzeyAc } from "../../engine/yuzey";
import { denizNokta, YZ } from "../../zemin/zemin-veri";
import { devMi, ucanMi } from "./dizi";
import { srnd } from "./efekt";
import { DEV_AGIR, DEV_KAT } from "./figur";
import type { Kolon, KolonFiguru } from "./kolon";

/** In one frame: armies with dust, puffs, and sources an army. Others leave some of it to the army in front. */
const EN_COK = { ordu: 6, tutam: 200, kaynak: 32 };
const ONE_AYRILAN = { ordu: 1, tutam: 64 };
const OMUR = 1100;
const IZ_OMUR = 3200;
const IZ_ADIM = 300 * DEV_AGIR;
const DURMA_MS = 8000;

const resimler: { toz?: Resim; kopuk?: Resim; iz?: Resim } = {};
let istendi = false;
function resimleriAl(): void {
  if (istendi) return;
  istendi = true;
  for (const [k, ad] of [
    ["toz", "efekt-toz"],
    ["kopuk", "efekt-kopuk"],
    ["iz", "ayak-izi"],
  ] as const)
    void resimAl(`gorsel/${ad}.webp`).then((r) => {
      resimler[k] = r;
      kareIste();
    });
}

let dur = 0;
/** The map's resolution at its start: a phone that had to lower it since has no dust. */
let ilkDpr = 0;
export function tozKur(): void {
  ilkDpr = M.gorus.dpr;
}
const kare = { an: 0, ordu: 0, tutam: 0 };
/** Dust waits while frames are slow because the ground is still being made. */
export function tozVar({ simdi }: Sahne): boolean {
  if (HAFIF) return false;
  if (M.olcu.cizim > 60 && M.olcu.zeminKaro && !M.olcu.zeminTam && simdi - M.gorunurAn > 3000) dur = simdi + DURMA_MS;
  return simdi >= dur;
}

const denizler = new Map<number, boolean>();
function denizde({ gorus }: Sahne, x: number, y: number): boolean {
  const p = gorus.dunya(x, y);
  const k = 65536 * Math.round(p[0] / 4) + Math.round(p[1] / 4);
  let v = denizler.get(k);
  if (v === undefined) {
    if (!YZ.sinif) return false;
    if (denizler.size > 4096) denizler.clear();
    v = denizNokta(p);
    denizler.set(k, v);
  }
  return v;
}

/** On the ground, below the figures. */
export function izCiz(s: Sahne, k: Kolon): void {
  if (k.pay <= 0 || k.pay >= 1 || !tozVar(s)) return;
  resimleriAl();
  const yuruyen = k.figurler.filter((f) => !ucanMi(f.tur));
  s.g.save();
  if (yuruyen.length > 2) cignenen(s, k, yuruyen);
  for (const f of yuruyen) if (devMi(f.tur)) ayakIzleri(s, k, f, s.simdi);
  s.g.restore();
}

/** Across the trail: twice as dark in its middle. */
let cignenmis: Resim | undefined;
function cignenmisYap(): Resim {
  const c = yuzeyAc(4, 50);
  c.fillStyle = "#2a2208";
  c.globalAlpha = 0.5;
  c.fillRect(0, 0, 4, 50);
  c.globalAlpha = 1;
  c.fillRect(0, 7, 4, 36);
  return c.canvas;
}
const CIGNENEN = 260;
const PARCA = 7;
/** Grass that many feet have trodden down, behind the last row; it straightens up again. */
function cignenen(s: Sahne, { yol, birim: n }: Kolon, yuruyen: readonly KolonFiguru[]): void {
  const { g, d } = s;
  const son = Math.min(...yuruyen.map((f) => f.p));
  const en = (2 * Math.max(...yuruyen.map((f) => Math.abs(f.yana))) + 16) * n;
  const boy = Math.min(son, CIGNENEN * n);
  if (en <= 6 * d || boy <= 0) return;
  const noktalar = Array.from({ length: PARCA + 1 }, (_, i) => yol(son - (boy * i) / PARCA));
  if (![noktalar[0]!, noktalar[PARCA]!].some(({ x, y }) => gorunur(s, x, y, boy))) return;
  cignenmis ??= cignenmisYap();
  for (const [i, { x, y }] of noktalar.slice(1).entries()) {
    const once = noktalar[i]!;
    if (denizde(s, (x + once.x) / 2, (y + once.y) / 2)) continue;
    g.save();
    g.globalAlpha = 0.18 * (1 - (i + 0.5) / PARCA);
    g.translate(x, y);
    g.rotate(Math.atan2(once.y - y, once.x - x));
    g.drawImage(cignenmis, 0, -en / 2, boy / PARCA, en);
    g.restore();
  }
}

function ayakIzleri(s: Sahne, k: Kolon, dev: KolonFiguru, simdi: number): void {
  const { g, d } = s;
  const f = dev.boy * k.birim * dev.pay * DEV_KAT;
  if (f < 14 * d) return;
  const son = Math.floor(simdi / IZ_ADIM);
  for (let q = son - Math.ceil(IZ_OMUR / IZ_ADIM); q <= son; q++) {
    const yas = simdi - (q + 0.5) * IZ_ADIM;
    if (yas < 0 || yas >= IZ_OMUR) continue;
    const p = k.yol(dev.p - (k.hiz * yas) / 1000);
    const yan = q % 2 ? 1 : -1;
    const c = dev.yana * k.birim + yan * 0.17 * f;
    const [x, y] = [p.x - Math.sin(p.aci) * c, p.y + Math.cos(p.aci) * c];
    if (!gorunur(s, x, y, f) || denizde(s, x, y)) continue;
    const { iz } = resimler;
    g.save();
    g.globalAlpha = Math.min(1, yas / 90) * (1 - yas / IZ_OMUR) * (iz ? 0.9 : 0.45);
    g.translate(x, y);
    g.scale(1, 0.55);
    g.rotate(Math.atan2(Math.sin(p.aci) / 0.55, Math.cos(p.aci)) + Math.PI / 2);
    g.scale(yan > 0 ? -1 : 1, 1);
    if (iz) {
      const [en, boy] = [0.26 * f, (0.26 * f * iz.height) / iz.width];
      g.drawImage(iz, -en / 2, -boy / 2, en, boy);
    } else {
      g.fillStyle = "#2a2208";
      g.beginPath();
      g.ellipse(0, 0, 0.07 * f, 0.13 * f, 0, 0, 7);
      g.fill();
    }
    g.restore();
  }
}

interface Kaynak {
  p: number;
  yana: number;
  boy: number;
  yan: -1 | 0 | 1;
  arka?: boolean;
}
/** Where dust rises: beside each row, behind the last one, beside the leader and the commander. */
function kaynaklar({ figurler, birim: n, kom }: Kolon): Kaynak[] {
  const yuruyen = figurler.filter((f) => !ucanMi(f.tur));
  const siralar = new Map<number, KolonFiguru[]>();
  for (const f of yuruyen) {
    if (!f.no) continue;
    const a = Math.round(10 * f.boyunca);
    siralar.set(a, [...(siralar.get(a) ?? []), f]);
  }
  const kaynak = (f: KolonFiguru, yan: Kaynak["yan"], arka?: boolean): Kaynak => ({
    p: f.p,
    yana: f.yana * n,
    boy: f.boy * n * f.pay * (devMi(f.tur) ? DEV_KAT : 1),
    yan,
    arka,
  });
  const son = Math.min(...siralar.keys());
  const hepsi = [...siralar].flatMap(([a, sira]) => {
    const dizi = sira.sort((x, y) => x.yana - y.yana);
    const yanlar = [kaynak(dizi[0]!, -1), kaynak(dizi.at(-1)!, 1)];
    return a === son ? [...yanlar, ...dizi.map((f) => kaynak(f, 0, true))] : yanlar;
  });
  const lider = yuruyen.find((f) => !f.no);
  if (lider) hepsi.push(kaynak(lider, -1), kaynak(lider, 1));
  if (kom && !kom.dev) for (const yan of [-1, 1] as const) hepsi.push({ p: kom.p, boy: 0.8 * kom.boy, yana: 0, yan });
  if (hepsi.length <= EN_COK.kaynak) return hepsi;
  return Array.from({ length: EN_COK.kaynak }, (_, k) => hepsi[Math.floor((k * hepsi.length) / EN_COK.kaynak)]!);
}

export function tozCiz(s: Sahne, k: Kolon): void {
  const { g, d, simdi } = s;
  const { toz, kopuk } = resimler;
  if (!toz || !kopuk || d < ilkDpr || k.pay <= 0 || k.pay >= 1 || !tozVar(s)) return;
  if (kare.an !== simdi) Object.assign(kare, { an: simdi, ordu: 0, tutam: 0 });
  const onde = k.y === M.konvoy;
  if (kare.ordu >= EN_COK.ordu - (onde ? 0 : ONE_AYRILAN.ordu)) return;
  const sinir = EN_COK.tutam - (onde ? 0 : ONE_AYRILAN.tutam);
  let cizildi = false;
  kaynaklar(k).forEach((q, no) => {
    const { boy, yan, arka } = q;
    if (boy < 10 * d || kare.tutam >= sinir) return;
    const yer = k.yol(q.p);
    if (!gorunur(s, yer.x, yer.y, 2 * boy)) return;
    if (!cizildi) kare.ordu++;
    cizildi = true;
    const deniz = denizde(s, yer.x, yer.y);
    for (let tutam = 0; tutam < 2; tutam++) {
      const an = (simdi + 367 * no + 550 * tutam) / OMUR;
      const yas = an % 1;
      const r = srnd(3 * Math.floor(an) + 7 * no + tutam);
      const p = k.yol(q.p - k.hiz * yas * (OMUR / 1000));
      const [c, sn] = [Math.cos(p.aci), Math.sin(p.aci)];
      const yana = q.yana + (arka ? (r < 0.5 ? -1 : 1) * boy * (0.12 + 0.3 * yas) : yan * boy * (0.18 + 0.5 * yas));
      const geri = boy * (0.1 + 0.22 * yas) * (arka ? 1.4 : 0.5);
      const x = p.x - sn * yana - c * geri;
      const y = p.y + c * yana - 0.5 * sn * geri - 0.08 * boy * yas;
      const serit = deniz ? kopuk : toz;
      const w = serit.width / 4;
      const en = boy * (deniz ? 1.05 : 0.85) * (arka ? 1.3 : 1) * (0.7 + 0.65 * yas) * (0.85 + 0.3 * r);
      const yuk = (en * serit.height) / w;
      g.globalAlpha = Math.min(1, Math.sin(Math.PI * yas) * (deniz ? 0.85 : 0.7) * (arka ? 1.1 : 1));
      g.drawImage(serit, Math.min(3, Math.floor(4 * yas)) * w, 0, w, serit.height, x - en / 2, y - 0.75 * yuk, en, yuk);
      kare.tutam++;
    }
  });
  g.globalAlpha = 1;
}
