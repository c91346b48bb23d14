// The server's word on the player's marches: after a reload, on another phone, or when a reply got lost.
import { gelisi } from "../../core/baglanti";
import { BV } from "../../core/bv";
import { gidisMi, isi } from "../../core/kural/sefer-turleri";
import type { GidenSefer, SeferTuru } from "../../core/sozlesme";
import { sayi, uyu } from "../../core/yardimci";
import { odeyerek } from "../../shell/odenen";
import { koorDunya } from "../dunya/koordinat";
import { M } from "../engine/ortak";
import { taze } from "./hata";
import { gercekHedef, kuleHedef, tarafi } from "./hedef";
import { arkayaKoy, ayir, seferDegisti, seferVar } from "./kayit";
import type { Hedef, Rota } from "./kayitlar";
import { masrafAl } from "./masraf";
import { toplamaEsitle } from "./toplama";
import { bitenleriOku } from "./toplama-liste";
import { uzaklik } from "./yol";

const ADA: SeferTuru[] = ["ada", "agar", "agoz"];
const MADEN: SeferTuru[] = ["maden", "mgozcu"];

function hedefi(s: GidenSefer): Hedef | null {
  const { tur, x, y, sv, ad, hedefId } = s;
  if (!Number.isFinite(x) || !Number.isFinite(y)) return null;
  if (s.kule) return kuleHedef({ etiket: s.kule, x, y, sv: sayi(sv, 1) });
  const o = koorDunya(x, y);
  if (ADA.includes(tur)) return { o, ad, kaleAd: ad, gercek: true, ada: hedefId, seviye: sv };
  const maden = MADEN.includes(tur);
  const taraf = { us: !maden, sahip: tarafi(hedefId), madenTid: maden ? s.toplamaId : undefined };
  return gercekHedef({ o, ad, kaleAd: maden ? `${ad} · maden` : ad, seviye: sv, hesapId: hedefId, ...taraf });
}

function esitle(s: GidenSefer, simdi: number): void {
  const id = sayi(Number(s.id));
  if (!id || s.toplu) return;
  const hedef = hedefi(s);
  const kalan = Math.max(0, sayi(s.kalanMs) / 1000);
  const tur = gidisMi(s.tur) ? s.tur : "saldiri"; // of a newer server
  const gozcu = isi({ tur }).dusman === "gozcu";
  const ordu = gozcu ? undefined : { ...s.ordu };
  const zaman = { kalan0: kalan, t0: simdi };
  const eski = M.ARKA.find((e) => e.r.seferId === id && e.r.tur !== "donus");
  if (eski) {
    Object.assign(eski, zaman, { ekQ: undefined, gec: undefined });
    // A list from before the battle still counts those who fell in it.
    Object.assign(eski.r, { tur }, ordu && !eski.r.dustu && { ordu }, hedef && !eski.r.hedef?.gercek && { hedef });
    return;
  }
  // In front, fighting, or a moment ahead of the server.
  if (!hedef || seferVar(id)) return;
  const bas = s.cikis?.every(Number.isFinite) ? koorDunya(...s.cikis) : M.benim!.o;
  const r: Rota = {
    tur,
    ordu,
    p: [bas, hedef.o],
    km: uzaklik(bas, hedef.o),
    saniye: Math.max(1, kalan, sayi(s.toplamMs) / 1000),
    hedef,
    seferId: id,
    ...(!gozcu && { dostlu: !!s.dostlu }),
    ...(s.yuk && { yuk: s.yuk }),
  };
  arkayaKoy({ r, ...zaman });
}

/** Takes over what the server knows; until then its marches don't arrive. False when it gave no answer. */
export async function seferGidenEsitle(): Promise<boolean> {
  bitenleriOku();
  const yanit = await taze(BV.seferGiden);
  const simdi = yanit ? gelisi(yanit) : Date.now();
  for (const s of yanit?.seferler ?? [])
    try {
      esitle(s, simdi);
    } catch (e) {
      console.error(e);
    }
  if (M.benim) toplamaEsitle(yanit?.toplamalar ?? [], simdi);
  for (const e of [...M.ARKA, ...M.SEFER]) delete e.esitBekle;
  seferDegisti();
  return !!yanit;
}
/**
 * Starts a march on the server, and stays at it until there is an answer. Who was refused gets back the lava for the road; only
 * for support to a castle it stays spent.
 */
export async function seferBaslat(...a: Parameters<typeof BV.sunucuSefer>): ReturnType<typeof BV.sunucuSefer> {
  const [hedefId, tur, ordu, dostlu, koor, ek] = a;
  const birak = ayir(ordu);
  const lav = masrafAl(ordu);
  const bedel = {
    ...(lav && tur !== "destek" && { iade: { ate: lav } }),
    ...(tur === "yardim" && { yuk: { dem: sayi(ek?.dem), ate: sayi(ek?.ate) } }),
  };
  try {
    const iste = (ik: string) => BV.sunucuSefer(hedefId, tur, ordu, dostlu, koor, { ...ek, ik });
    const { yanit, gec } = await odeyerek("POST /sefer", iste, bedel);
    if (!gec) return yanit;
    await ogren(); // it left some time ago
    return seferVar(yanit.id) ? yanit : { ...yanit, sure: 1 };
  } finally {
    birak();
  }
}
/** What happened to armies that are no longer on the road: some may have fallen. */
export const olaylar = async (): Promise<boolean> => !!(await BV.olaySor());
/** Asks until the server has answered. */
export async function ogren(sor: () => Promise<boolean> = seferGidenEsitle): Promise<void> {
  while (!(await sor())) await uyu(2000);
}
