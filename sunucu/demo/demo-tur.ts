// What the demo players do: there is always an army under way, a mine at work and a rally to join. They visit only who is
// there to answer: nobody comes back from a weekend to a plundered castle.
import type { ListeTuru } from "../../harita/core/sozlesme";
import { arasi } from "../../harita/core/yardimci";
import type { Maden } from "../../harita/map/dunya/kayitlar";
import { koor, koorDunya } from "../../harita/map/dunya/koordinat";
import { kaleAltinda } from "../../harita/map/dunya/maden-uret";
import type { Dunya } from "../dunya";
import { seviyesi } from "../hesap/kale-ozeti";
import { BV } from "../kural";
import { evdekiler } from "../savas/evde";
import { dostMu, kalkani } from "../savas/hedef";
import { destekYeri, seferEkle, yolSuresi } from "../savas/sefer";
import type { Oyuncu } from "../tipler";
import { dagMi, denizMi, madenler } from "../yeryuzu/arazi";
import { canavarSuruyor, yaratikSuruyor } from "../yeryuzu/etkinlik";
import { kaleOrter, kuleYaninda, ortulu } from "../yeryuzu/yer";
import { duyur } from "../yeryuzu/yuruyus";
import { DK, GUN, SAAT } from "../yol";
import { botOrdusu, type Zar } from "./botlar";
import { basvurular, kuleler, toplular, yardimlasma } from "./ittifak-turu";
import { konusmalar } from "./konusma";
import { oynuyor, sec } from "./ortak";

const YOLDA = 8;
const MADENDE = 5;
const MADEN_KM = 60;
/** Where fewer mines are free, neighbours leave them to those who play. */
const BOS_MADEN = 3;

/** Marches of the neighbours among themselves, for everybody to see. */
function yuruyusler(dunya: Dunya, bot: Oyuncu[], zar: Zar): void {
  const yolda = [...dunya.duyurulanlar.values()].filter((y) => dunya.oyuncular.get(y.hid)?.bot);
  if (yolda.length >= YOLDA) return;
  const h = sec(
    zar,
    bot.filter((b) => !yolda.some((y) => y.hid === b.id)),
  );
  const tur = sec<ListeTuru>(zar, ["topla", "topla", "canavar", "canavar", "destek", "gozcu", "agac", "donus"])!;
  const o = sec(zar, bot);
  if (!h || !o || o === h) return;
  const ev = [h.x!, h.y!] as const;
  const [aci, km] = [2 * Math.PI * zar(), 15 + 45 * zar()];
  const uzak = ["destek", "gozcu"].includes(tur)
    ? [o.x!, o.y!]
    : [ev[0] + km * Math.cos(aci), ev[1] + km * Math.sin(aci)];
  const [x, y] = uzak.map(Math.round) as [number, number];
  const p: [number, number, number, number] = tur === "donus" ? [x, y, ...ev] : [...ev, x, y];
  duyur(dunya, h, p, tur, Math.max(40, Math.hypot(x - ev[0], y - ev[1])));
}

/** The mines near his castle that every phone shows: none lies under a castle or an island, and nobody has dug there. */
function bosMadenler(dunya: Dunya, h: Oyuncu): Maden[] {
  const kazilan = new Set([...dunya.toplamalar.values(), ...dunya.alinanlar.values()].map((t) => `${t.mx},${t.my}`));
  let bos = madenler().filter(({ o }) => {
    const [x, y] = koor(o);
    return Math.hypot(x - h.x!, y - h.y!) < MADEN_KM && !kazilan.has(`${x},${y}`);
  });
  for (const { x, y } of [...dunya.oyuncular.values(), ...dunya.adalar.values()]) {
    if (x === null || y === null) continue;
    const altinda = kaleAltinda(bos, koorDunya(x, y));
    if (altinda.length) bos = bos.filter((m) => !altinda.includes(m));
  }
  return bos;
}
function madenlerde(dunya: Dunya, bot: Oyuncu[], zar: Zar): void {
  const calisan = [...dunya.toplamalar.values()].filter((t) => dunya.oyuncular.get(t.hesap)?.bot);
  const h = sec(zar, bot);
  if (calisan.length >= MADENDE || !h || calisan.some((t) => t.hesap === h.id)) return;
  const bos = bosMadenler(dunya, h);
  if (bos.length < BOS_MADEN) return;
  const { o, tur, sv } = sec(zar, bos)!;
  const [mx, my] = koor(o);
  const ordu = { karinca: 200 + 40 * seviyesi(h), koc: 100 * seviyesi(h) };
  const id = dunya.no("toplama");
  const miktar = Math.round(BV.kaynakMiktar(sv) * BV.kaynakKat({ tur, sv }));
  const bas = Date.now();
  const bit = bas + Math.round((0.5 + 2 * zar()) * SAAT);
  dunya.toplamalar.set(id, { id, hesap: h.id, mx, my, tur, sv, ordu, miktar, bas, bit, oto: true });
}

/** An army that he can beat: about half as strong as what stands at home. */
function yenilirOrdu(dunya: Dunya, bot: Oyuncu, h: Oyuncu) {
  const d = dunya.guncel(h);
  const savunma = BV.saldiriGucu(d, 1, evdekiler(dunya, h, d), { tur: "savunma" }) / BV.dostCarpan(d);
  const b = dunya.guncel(bot);
  const bin = BV.saldiriGucu(b, 1, { koc: 500, at: 300, ari: 200 }, { tur: "kale" }) / BV.dostCarpan(b);
  const kat = arasi((0.5 * savunma) / Math.max(1, bin), 0.02, 500);
  return { koc: Math.ceil(500 * kat), at: Math.ceil(300 * kat), ari: Math.ceil(200 * kat) };
}
/** So many players at most get theirs in one turn: the others follow in the next ones. */
const TURDA = 50;
/** The first scout comes after minutes, the first attack soon after; then one of each an hour, while he plays. */
function ziyaretler(dunya: Dunya, bot: Oyuncu[], simdi: number, zar: Zar): void {
  let kalan = TURDA;
  for (const h of dunya.oyuncular.values()) {
    if (!kalan) return;
    if (h.x === null || !oynuyor(dunya, h, simdi) || seviyesi(h) <= BV.YENI_KORUMA) continue;
    const z = h.ziyaret;
    if (!z || simdi > z.saldiri + 2 * SAAT) {
      kalan--;
      dunya.oyuncular.set(h.id, Object.assign(h, { ziyaret: { gozcu: simdi + 3 * DK, saldiri: simdi + 8 * DK } }));
      continue;
    }
    const tur = z.gozcu <= simdi ? "gozcu" : z.saldiri <= simdi ? "saldiri" : undefined;
    if (!tur) continue;
    kalan--;
    h.ziyaret = { ...z, [tur]: simdi + SAAT };
    dunya.oyuncular.set(h.id, h);
    const sv = seviyesi(h);
    const yakin = bot.filter((b) => !dostMu(dunya, b, h) && seviyesi(b) > BV.YENI_KORUMA);
    const b = sec(zar, yakin.sort((x, y) => Math.abs(seviyesi(x) - sv) - Math.abs(seviyesi(y) - sv)).slice(0, 4));
    if (!b || (tur === "saldiri" && kalkani(dunya, h, simdi))) continue;
    const gozcu = tur === "gozcu";
    const sure = Math.max(
      gozcu ? 20 : 90,
      yolSuresi(b, dunya.bak(b), Math.hypot(b.x! - h.x, b.y! - h.y!), gozcu ? "gozcu" : undefined),
    );
    const p: [number, number, number, number] = [b.x!, b.y!, h.x, h.y!];
    const ordu = gozcu ? {} : yenilirOrdu(dunya, b, h);
    seferEkle(dunya, { hesap: b.id, tur, hedef: { hesap: h.id }, p, ordu, dostlu: false }, sure);
  }
}

/** Somebody of the own alliance stands guard with him, once there is a support centre. */
function destekler(dunya: Dunya, bot: Oyuncu[], simdi: number, zar: Zar): void {
  for (const h of dunya.oyuncular.values()) {
    if (zar() > 0.02 || h.x === null || !h.ittifak || !oynuyor(dunya, h, simdi)) continue; // chance first: it is quick
    const gelen = [...dunya.duranlar.values()].some((d) => d.yer.hesap === h.id);
    const yolda = [...dunya.seferler.values()].some((s) => s.tur === "destek" && s.hedef.hesap === h.id);
    const { bos } = destekYeri(dunya, { hesap: h.id });
    const b = sec(
      zar,
      bot.filter((x) => x.ittifak === h.ittifak),
    );
    if (gelen || yolda || !bos || !b) continue;
    const n = Math.min(bos, 40 * seviyesi(b) ** 2);
    const ordu = { koc: Math.floor(0.6 * n), at: Math.floor(0.4 * n) };
    const sure = Math.max(60, yolSuresi(b, dunya.bak(b), Math.hypot(b.x! - h.x, b.y! - h.y!)));
    const p: [number, number, number, number] = [b.x!, b.y!, h.x, h.y!];
    seferEkle(dunya, { hesap: b.id, tur: "destek", hedef: { hesap: h.id }, p, ordu, dostlu: false }, sure);
  }
}

/** Land near some castle, with room for a monster. */
function canavarYeri(dunya: Dunya, bot: Oyuncu[], zar: Zar): { x: number; y: number } | undefined {
  for (let i = 0; i < 60; i++) {
    const h = sec(zar, bot)!;
    const [x, y] = [h.x! + 14 + Math.round(12 * zar()), h.y! - 16 - Math.round(12 * zar())];
    const dolu = kuleYaninda(dunya, x, y) || ortulu(dunya, x, y) || kaleOrter(dunya, x, y);
    if (!dolu && !denizMi(x, y) && !dagMi(x, y)) return { x, y };
  }
  return undefined;
}
/** Monsters and gifts follow each other without a pause. */
function etkinlikler(dunya: Dunya, bot: Oyuncu[], simdi: number, zar: Zar): void {
  const turler = [
    { gorsel: "hidra-mavi", ad: "Mavi Hidra", zayif: "ari" },
    { gorsel: "cerber", ad: "Cerber", zayif: "at" },
  ] as const;
  // The staff still sees how they went.
  for (const tablo of [dunya.etkinlikler, dunya.yaratikEtkler])
    for (const { id, bitis } of tablo.values()) if (bitis <= simdi - 7 * GUN) tablo.delete(id);
  for (const t of turler) {
    if ([...dunya.etkinlikler.values()].some((e) => e.gorsel === t.gorsel && canavarSuruyor(e, simdi))) continue;
    const yer = canavarYeri(dunya, bot, zar);
    if (!yer) continue;
    const id = dunya.no("etkinlik");
    const odul = { dem: 30_000, ate: 25_000, gum: 5000, elmas: 60, kep: 1 };
    const kayit = { id, ...t, ...yer, bitis: simdi + GUN, can: 30_000_000, hasar: 0, hak: 5, ...odul };
    dunya.etkinlikler.set(id, { ...kayit, vuranlar: {}, toplular: [] });
  }
  if ([...dunya.yaratikEtkler.values()].some((y) => yaratikSuruyor(y, simdi))) return;
  const id = dunya.no("yaratiketk");
  const odul = { kep: 1, dtSv: 1, dtAdet: 1, elmas: 20, dem: 5000, ate: 5000, gum: 0 };
  const sayilar = { oran: 30, kisiHak: 3, sinir: 500, verilen: 0 };
  dunya.yaratikEtkler.set(id, { id, sv: 3, odul, ...sayilar, bitis: simdi + 2 * GUN, alanlar: {} });
}

/** Beaten neighbours recover, and some castles stay as they are for everybody to see. */
function iyiles(dunya: Dunya, bot: Oyuncu[], simdi: number, zar: Zar): void {
  const h = sec(zar, bot)!;
  dunya.gorundu(h);
  const d = dunya.kaleler.get(h.id) ?? dunya.guncel(h); // a damaged one was deleted, and no phone brings it back
  const tam = botOrdusu(d.kale);
  const suru = { ...d.suru };
  for (const k of Object.keys(tam) as (keyof typeof tam)[])
    if (suru[k] < 0.7 * tam[k]) suru[k] = Math.round(suru[k] + 0.1 * tam[k]);
  const kalkan = (d.kalkan ?? 0) > simdi && d.kalkan! < simdi + 2 * SAAT ? simdi + GUN : d.kalkan;
  const [dem, ate] = [Math.max(d.dem, 20_000 * d.kale), Math.max(d.ate, 15_000 * d.kale)];
  dunya.kaleler.set(h.id, { ...d, suru, yarali: { koc: 0, ari: 0, at: 0, gergedan: 0, karinca: 0 }, kalkan, dem, ate });
  dunya.ozetle(h);
  // On their islands there is something to win, too.
  const depo = { dem: 5000 * d.kale, ate: 4000 * d.kale, gum: 1000 * d.kale };
  for (const a of dunya.adalar.values())
    if (a.sahip === h.id && a.depo.dem < depo.dem) dunya.adalar.set(a.id, { ...a, depo });
}

interface Tur {
  dunya: Dunya;
  bot: Oyuncu[];
  simdi: number;
  zar: Zar;
}
const ISLER: readonly ((t: Tur) => void)[] = [
  ({ dunya, bot, zar }) => {
    for (let i = 0; i < 3; i++) yuruyusler(dunya, bot, zar);
  },
  ({ dunya, bot, zar }) => madenlerde(dunya, bot, zar),
  ({ dunya, bot, simdi, zar }) => toplular(dunya, bot, simdi, zar),
  ({ dunya, bot, simdi, zar }) => yardimlasma(dunya, bot, simdi, zar),
  ({ dunya, simdi }) => basvurular(dunya, simdi),
  ({ dunya, bot, simdi, zar }) => ziyaretler(dunya, bot, simdi, zar),
  ({ dunya, bot, simdi, zar }) => destekler(dunya, bot, simdi, zar),
  ({ dunya, bot, simdi, zar }) => etkinlikler(dunya, bot, simdi, zar),
  ({ dunya, bot, simdi, zar }) => kuleler(dunya, bot, simdi, zar),
  ({ dunya, bot, simdi, zar }) => iyiles(dunya, bot, simdi, zar),
  ({ dunya, bot, simdi, zar }) => konusmalar(dunya, bot, simdi, zar),
];
const botlar = (dunya: Dunya): Oyuncu[] => [...dunya.oyuncular.values()].filter((h) => h.bot && !h.tatil);
/** One turn, as a step of the world. */
export function demoTuru(dunya: Dunya, zar: Zar = Math.random, isler = ISLER, bot = botlar(dunya)): void {
  if (bot.length) for (const is of isler) is({ dunya, bot, simdi: Date.now(), zar });
}

/** They take their time. */
const TUR_MS = 5000;
export const DEMO_MS = TUR_MS / ISLER.length;
/**
 * What comes back does one part of a turn after the other: among ten thousand players a whole one would keep them waiting, and
 * so would looking for the neighbours among them each time.
 */
export function demoSirasi(dunya: Dunya): () => void {
  let sira = 0;
  let kimler: number[] = [];
  return () => {
    if (!sira) kimler = botlar(dunya).map((h) => h.id);
    const bot = kimler.flatMap((id) => dunya.oyuncular.get(id) ?? []);
    const is = ISLER[sira]!;
    sira = (sira + 1) % ISLER.length;
    dunya.islem(() => demoTuru(dunya, Math.random, [is], bot));
  };
}
