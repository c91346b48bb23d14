// Marches: setting out, the lists of those under way, calling back, speeding up. One test of `varis` decides what still can be done.
import { BIRIMLER, orduTopla } from "../../harita/core/kural/birlikler";
import type { Gelen, GidenSefer, GidenToplama, SeferTuru } from "../../harita/core/sozlesme";
import type { Durum, Ordu } from "../../harita/core/tipler";
import { adet, askerToplam, kalanMs, nesneMi } from "../../harita/core/yardimci";
import { type HizTuru, yolSn } from "../../harita/core/yol-suresi";
import type { Dunya } from "../dunya";
import { supheliyiDurdur } from "../hesap/buyume";
import { tatilde } from "../hesap/engel";
import { seviyesi } from "../hesap/kale-ozeti";
import { BV } from "../kural";
import type { Oyuncu, SeferK } from "../tipler";
import { hesapli, onunGunu, paketli, Ret, SAAT } from "../yol";
import { disaridaSay, gonderilebilir } from "./evde";
import { dostMu, GOZCU, type Hedef, hedefBul, KALAN, kalkani, SALDIRI } from "./hedef";
import { hizHakki } from "./hiz-hakki";
import { dostGelir, duranlar } from "./saflar";
import { bosMu } from "./savas";

/** A faster world for trying things out. */
export const hizli = (): number => Math.max(1, Number(process.env.HIZLI) || 1);

export function yolSuresi(h: Oyuncu, d: Durum, km: number, tur: HizTuru = "saldiri"): number {
  const komutan = tur !== "gozcu" && h.komutan.gorunum ? BV.komHizYuzde(h.komutan.sv) : 0;
  const sn = yolSn(km, tur, BV.parsYuzde(d, "hiz") + komutan);
  return Math.max(1, Math.round(sn / hizli()));
}

/** What he wants to send, cut to who is at home and to what one march takes; an army of nobody is refused. */
export function orduAl(
  dunya: Dunya,
  h: Oyuncu,
  d: Durum,
  istenen: unknown,
  cihaz?: Ordu,
  yok = new Ret(409, "Askerlerin kalede değil"),
): Ordu {
  const evde = gonderilebilir(dunya, h, d, cihaz);
  let yer = BV.seferSiniri(d);
  const ordu: Ordu = {};
  for (const k of BIRIMLER) {
    const n = Math.min(nesneMi(istenen) ? adet(istenen[k]) : 0, adet(evde[k]), yer);
    if (n) ordu[k] = n;
    yer -= n;
  }
  if (bosMu(ordu)) throw yok;
  return ordu;
}

/** An attack that may not be; scouts pass more. */
export function saldiriDenetle(dunya: Dunya, h: Oyuncu, hedef: Hedef, gozcu = false): void {
  const o = hedef.ittifak ?? hedef.sahip!;
  if (dostMu(dunya, h, o)) throw new Ret(409, "Dost ittifaka saldırılamaz");
  if (hedef.sahip && tatilde(hedef.sahip)) throw new Ret(409, "Bu kale tatil modunda");
  if (gozcu || !hedef.sahip || hedef.toplama) return;
  if (kalkani(dunya, hedef.sahip)) throw new Ret(409, "Bu kalenin kalkanı açık");
  if (Math.min(seviyesi(h), seviyesi(hedef.sahip)) <= BV.YENI_KORUMA)
    throw new Ret(409, "Bu kale yeni oyuncu korumasında");
}
/** Whoever attacks or scouts gives up his shields: of alliances, whichever he joins, all that are raised by now. */
export function kalkaniBirak(dunya: Dunya, h: Oyuncu): void {
  if ((h.ozet?.kalkan ?? 0) > Date.now()) dunya.olayEkle(h, { tip: "kalkan", delta: { kalkanBoz: true } });
  h.korumasiz = Date.now() + BV.IK.kalkanSaat * SAAT;
}

/** What a castle, an island or a tower takes of allies' troops, and what of it is still free once all on their way are there. */
export function destekYeri(dunya: Dunya, yer: SeferK["hedef"]): { kap: number; bos: number } {
  const { ittifak, sahip } = hedefBul(dunya, yer) ?? {};
  const kap = ittifak ? BV.ikGarKap(ittifak.kule?.sv) : sahip ? BV.destekKap(dunya.bak(sahip)) : 0;
  const burada = (o: SeferK["hedef"]) => o.hesap === yer.hesap && o.ada === yer.ada && o.kule === yer.kule;
  const gelen = [...dunya.seferler.values()].filter((s) => KALAN.has(s.tur) && burada(s.hedef));
  const dolu = [...duranlar(dunya, burada), ...gelen].reduce((t, { ordu }) => t + askerToplam(ordu), 0);
  return { kap, bos: Math.max(0, kap - dolu) };
}
function yukAl(
  h: Oyuncu,
  d: Durum,
  g: { dem?: unknown; ate?: unknown; dilim?: unknown },
): { dem: number; ate: number } {
  const [dem, ate] = [adet(g.dem), adet(g.ate)];
  const gun = onunGunu(g.dilim, h.odul.gonderi?.g);
  const n = (h.odul.gonderi?.g === gun ? h.odul.gonderi.n : 0) + dem + ate;
  if (!(dem + ate)) throw new Ret(400, "Geçersiz");
  if (n > BV.IK.gonder) throw new Ret(409, "Bugünkü gönderme sınırın doldu");
  if (d.dem < dem || d.ate < ate) throw new Ret(402, "Kaynak yetmiyor");
  h.odul.gonderi = { g: gun, n };
  return { dem, ate };
}
/** A load that comes back does not count against the day's limit. */
export function yukDondu(h: Oyuncu, { dem, ate }: NonNullable<SeferK["yuk"]>): void {
  if (h.odul.gonderi) h.odul.gonderi.n = Math.max(0, h.odul.gonderi.n - dem - ate);
}

/** Attacks and scouts set out from the island in use, what serves friends or the own tower from the castle. */
const KALEDEN = new Set<SeferTuru>(["destek", "agar", "kgar", "yardim"]);
function cikisYeri(dunya: Dunya, h: Oyuncu, tur: SeferTuru, hedef: Hedef): [number, number] {
  if (h.us && !KALEDEN.has(tur) && !kendiMi(h, hedef))
    for (const a of dunya.adalar.values()) if (a.sahip === h.id && a.no === h.us) return [a.x, a.y];
  if (h.x === null || h.y === null) throw new Ret(409, "Kalenin haritada yeri yok");
  return [h.x, h.y];
}

type Hedefi = (g: { hedefId?: unknown; toplamaId?: unknown; ada?: unknown; kule?: unknown }) => SeferK["hedef"];
const kaleye: Hedefi = (g) => ({ hesap: Number(g.hedefId) });
const madene: Hedefi = (g) => ({ toplama: Number(g.toplamaId) });
const adaya: Hedefi = (g) => ({ ada: Number(g.ada) });
const kuleye: Hedefi = (g) => ({ kule: String(g.kule) });
const TURLER: Record<SeferTuru, Hedefi> = {
  saldiri: kaleye,
  gozcu: kaleye,
  yardim: kaleye,
  destek: kaleye,
  maden: madene,
  mgozcu: madene,
  ada: adaya,
  agar: adaya,
  agoz: adaya,
  kule: kuleye,
  kgar: kuleye,
  kgoz: kuleye,
};

const kendiMi = (h: Oyuncu, hedef: Hedef): boolean =>
  hedef.ittifak ? hedef.ittifak.id === h.ittifak : hedef.sahip === h;
/** May this march go there at all? */
function hedefDenetle(dunya: Dunya, h: Oyuncu, tur: SeferTuru, hedef: Hedef): void {
  const kendi = kendiMi(h, hedef);
  const gozcu = GOZCU.has(tur);
  if (tur === "kgar" && !kendi) throw new Ret(409, "Bu kule ittifakının değil");
  if (!hedef.ittifak && kendi && tur !== "agar" && tur !== "agoz") throw new Ret(404, "Hedef bulunamadı");
  if (kendi) return;
  if (SALDIRI.has(tur) || gozcu) saldiriDenetle(dunya, h, hedef, gozcu);
  else if (!dostMu(dunya, h, hedef.sahip!)) throw new Ret(409, "Yalnız ittifakına gönderebilirsin");
}
function destekDenetle(dunya: Dunya, yer: SeferK["hedef"], ordu: Ordu): void {
  const { kap, bos } = destekYeri(dunya, yer);
  if (!kap) throw new Ret(409, "Bu kalenin Destek Merkezi yok");
  if (bos < askerToplam(ordu)) throw new Ret(409, "Destek yeri doldu");
}

/** Whose castle, island or digging army a march is after. */
const hedefteki = (dunya: Dunya, { ada, toplama, hesap }: SeferK["hedef"]): number | undefined =>
  dunya.adalar.get(ada ?? 0)?.sahip ?? dunya.toplamalar.get(toplama ?? 0)?.hesap ?? hesap;
/** A hostile march has changed: its target shall not wait for his next turn to hear of it. */
function uyar(dunya: Dunya, { tur, hedef }: Pick<SeferK, "tur" | "hedef">): void {
  const id = GOZCU.has(tur) || SALDIRI.has(tur) ? hedefteki(dunya, hedef) : undefined;
  if (id) dunya.acele.add(id);
}

export function seferEkle(dunya: Dunya, s: Omit<SeferK, "id" | "cikis" | "varis">, sure: number): SeferK {
  const cikis = Date.now();
  const sefer = { ...s, id: dunya.no("sefer"), cikis, varis: cikis + 1000 * sure };
  dunya.seferler.set(sefer.id, sefer);
  uyar(dunya, sefer);
  return sefer;
}

const benim = (dunya: Dunya, h: Oyuncu, id: unknown): SeferK | undefined => {
  const s = dunya.seferler.get(Number(id));
  return s?.hesap === h.id && s.varis > Date.now() ? s : undefined;
};
function giden(dunya: Dunya, s: SeferK): GidenSefer[] {
  const hedef = hedefBul(dunya, s.hedef);
  const simdi = Date.now();
  if (!hedef || s.varis <= simdi) return [];
  const [x0, y0, x, y] = s.p;
  return [
    {
      id: s.id,
      tur: s.tur,
      ...(s.hedef.kule !== undefined && { kule: s.hedef.kule }),
      ...(s.hedef.toplama !== undefined && { toplamaId: s.hedef.toplama }),
      x,
      y,
      sv: hedef.sv,
      hedefId: hedef.sahip?.id ?? 0,
      ad: hedef.ad,
      ordu: s.ordu,
      dostlu: s.dostlu,
      cikis: [x0, y0],
      kalanMs: s.varis - simdi,
      toplamMs: s.varis - s.cikis,
      ...(s.yuk && { yuk: s.yuk }),
      ...(s.toplu && { toplu: true }),
    },
  ];
}

/** His armies at mines, for the phone that he plays on now. */
function kendiToplamalari(dunya: Dunya, h: Oyuncu): GidenToplama[] {
  const simdi = Date.now();
  return [...dunya.toplamalar.values()]
    .filter((t) => t.hesap === h.id && t.bit > simdi)
    .map(({ id, mx, my, tur, sv, ordu, miktar, bas, bit, ik, oto = false, dostlu = false }) => {
      const zaman = { basMs: bas - simdi, kalanMs: bit - simdi };
      return { id, ik, mx, my, tur, sv, ordu, dostlu, miktar, oto, ...zaman };
    });
}

const saldiranKim = (dunya: Dunya, o: Oyuncu, simdi: number) => ({
  ad: dunya.adi(o),
  sv: seviyesi(o, simdi),
  ...(o.x !== null && o.y !== null && { x: o.x, y: o.y }),
  ittifak: dunya.etiket(o),
  komSv: o.komutan.gorunum ? o.komutan.sv : 0,
});
/** Hostile armies on their way to a player, the next one first. */
export function gelenler(dunya: Dunya, h: Oyuncu): Gelen[] {
  const simdi = Date.now();
  const liste: Gelen[] = [];
  for (const s of dunya.seferler.values()) {
    const gozcu = GOZCU.has(s.tur);
    if (s.varis <= simdi || (!gozcu && !SALDIRI.has(s.tur)) || s.hedef.kule !== undefined) continue;
    if (hedefteki(dunya, s.hedef) !== h.id) continue;
    const adasi = dunya.adalar.get(s.hedef.ada ?? 0);
    const o = dunya.oyuncular.get(s.hesap);
    if (!o) continue;
    const toplu = dunya.toplular.get(s.toplu ?? 0);
    const ordu = toplu ? orduTopla(toplu.uyeler.map((u) => u.ordu)) : s.ordu;
    liste.push({
      id: s.id,
      tur: s.tur === "mgozcu" || s.tur === "maden" ? s.tur : gozcu ? "gozcu" : "saldiri",
      ...saldiranKim(dunya, o, simdi),
      x: s.p[0],
      y: s.p[1],
      ordu,
      asker: askerToplam(ordu),
      kisi: toplu?.uyeler.length ?? 1,
      dostlu: s.dostlu,
      ...(adasi && { ada: { no: adasi.no, isim: adasi.isim } }),
      toplamMs: s.varis - s.cikis,
      kalanMs: kalanMs(s.varis, simdi),
    });
  }
  for (const t of dunya.toplular.values()) {
    const o = dunya.oyuncular.get(t.hesap);
    if (t.hedef !== h.id || t.sefer !== undefined || !o) continue;
    const ordu = orduTopla(t.uyeler.map((u) => u.ordu));
    const sureler = { toplamMs: t.kalkis - t.acilis, kalanMs: kalanMs(t.kalkis, simdi) };
    liste.push({
      id: t.id,
      tur: "toplu",
      ...saldiranKim(dunya, o, simdi),
      ordu,
      kisi: t.uyeler.length,
      dostlu: t.dostlu,
      asker: askerToplam(ordu),
      ...sureler,
    });
  }
  return liste.sort((a, b) => a.kalanMs - b.kalanMs || a.id - b.id);
}

export const SEFER = {
  ...paketli("POST /sefer", (h, g, { dunya }) => {
    const tur = String(g.tur) as SeferTuru;
    if (!Object.hasOwn(TURLER, tur)) throw new Ret(400, "Geçersiz");
    const yer = TURLER[tur](g);
    const hedef = hedefBul(dunya, yer);
    if (!hedef) throw new Ret(404, "Hedef bulunamadı");
    if (hedef.sahip !== h) supheliyiDurdur(h);
    hedefDenetle(dunya, h, tur, hedef);
    const d = dunya.guncel(h);
    if (disaridaSay(dunya, h) >= BV.orduHakki(d)) throw new Ret(409, "Ordu hakkın dolu");
    const gozcu = GOZCU.has(tur);
    const ordu = gozcu ? {} : orduAl(dunya, h, d, g.ordu);
    if (KALAN.has(tur)) destekDenetle(dunya, yer, ordu);
    const yuk = tur === "yardim" ? yukAl(h, d, g) : undefined;
    // Only where the player was asked: not over mines, and not when he frees his own tower.
    if ((gozcu || SALDIRI.has(tur)) && !hedef.toplama && !kendiMi(h, hedef)) kalkaniBirak(dunya, h);

    const [x, y] = cikisYeri(dunya, h, tur, hedef);
    const sure = yolSuresi(h, d, Math.hypot(hedef.x - x, hedef.y - y), gozcu ? "gozcu" : undefined);
    const dostlu = !gozcu && tur !== "maden" && !KALEDEN.has(tur) && g.dostlu === true && dostGelir(dunya, h, d);
    const p: SeferK["p"] = [x, y, hedef.x, hedef.y];
    const { id } = seferEkle(dunya, { hesap: h.id, tur, hedef: yer, p, ordu, dostlu, ...(yuk && { yuk }) }, sure);
    return { id, sure, ordu, cikis: [x, y], yer: [hedef.x, hedef.y] };
  }),
  ...hesapli("GET /sefer/giden", (h, _g, { dunya }) => ({
    seferler: [...dunya.seferler.values()].filter((s) => s.hesap === h.id).flatMap((s) => giden(dunya, s)),
    toplamalar: kendiToplamalari(dunya, h),
  })),
  ...hesapli("POST /sefer/hizlandir", (h, g, { dunya }) => {
    const s = benim(dunya, h, g.id);
    if (!s) return { tamam: false, hata: "Ordu hedefe vardı" };
    if (!hizHakki(dunya, h)) return { tamam: false, hata: "Çantanda Ordu Hızlandırma yok" };
    // Both parts of the way shrink, so that the army goes on from where it is.
    const simdi = Date.now();
    const yarim = (t: number) => Math.round(simdi + (t - simdi) / 2);
    dunya.seferler.set(s.id, { ...s, cikis: yarim(s.cikis), varis: yarim(s.varis) });
    uyar(dunya, s);
    return { tamam: true };
  }),
  ...hesapli("POST /sefer/iptal", (h, g, { dunya }) => {
    const s = benim(dunya, h, g.id);
    if (!s) return { tamam: false, hata: "Ordu hedefe vardı" };
    if ((dunya.toplular.get(s.toplu ?? 0)?.uyeler.length ?? 1) > 1)
      return { tamam: false, hata: "Brenvald geri çağrılamaz" };
    dunya.seferler.delete(s.id);
    if (s.toplu) dunya.toplular.delete(s.toplu);
    uyar(dunya, s);
    if (s.yuk) {
      dunya.olayEkle(h, { tip: "iade", delta: s.yuk });
      yukDondu(h, s.yuk);
    }
    return { tamam: true };
  }),
};
