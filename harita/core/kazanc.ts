import { gecici, hesapOku, type IstekHatasi } from "./baglanti";
import { BV } from "./bv";
import { istek } from "./istek";
import { kanca } from "./kanca";
import { anahtarlariTamamla, bekleyenler, type Talep, talepBitti, talepSakla } from "./kazanc-kuyrugu";
import { retMi } from "./retler";
import type { Istek, Yanit } from "./sozlesme";
import { jeton } from "./yardimci";

/** Claims that are on the way; the queue must not send them a second time meanwhile. */
const yolda = new Set<string>();

/** What happened at a mine waits in the same queue: the server pays by it. */
const MADEN = { bitir: "POST /toplama/bitir", kisalt: "POST /toplama/kisalt" } as const;

/**
 * Who is banned or on holiday (403) has earned it all the same: his phone claims it when he may play again. So has who plays on another
 * phone now (401), but that one has his armies at the mines: what was done to them here is void.
 */
const bekler = (e: IstekHatasi, tur: string) =>
  gecici(e) ||
  (e.kod === 401 && !Object.hasOwn(MADEN, tur)) ||
  e.kod === 403 ||
  retMi("koptu", e) ||
  retMi("cokSik", e);

type Kazanc<T extends string> = Partial<Omit<Extract<Istek<"POST /kazanc">, { tur: T }>, "tur">>;
type KazancAlanlari = Kazanc<"yaratik"> | Kazanc<"topla">;
/**
 * Claims a reward that the player earned on the map; the reward comes as an event. The claim waits in the store until the
 * server has answered it, and bears a key by which the server pays it once however often it arrives.
 */
export async function kazancIste(tur: string, veri: KazancAlanlari = {}): Promise<Yanit<"POST /kazanc"> | null> {
  const talep: Talep = { ik: jeton(), ...veri, tur };
  if (yolda.has(talep.ik)) return null;
  talepSakla(talep);
  if (!hesapOku()) return null; // a new player may win before his account is there
  yolda.add(talep.ik);
  try {
    const yol = Object.hasOwn(MADEN, tur) ? MADEN[tur as keyof typeof MADEN] : "POST /kazanc";
    const gec = talep.z && { gec: Math.max(0, Math.round((Date.now() - talep.z) / 1000)) };
    const yanit = await istek(yol as "POST /kazanc", { ...talep, ...gec } as Istek<"POST /kazanc">);
    talepBitti(talep.ik);
    void BV.olayCek();
    return yanit;
  } catch (e) {
    if (!bekler(e as IstekHatasi, tur)) {
      talepBitti(talep.ik);
      if (!Object.hasOwn(MADEN, tur)) kanca("bvBilgi", (e as Error).message);
    }
    return null;
  } finally {
    yolda.delete(talep.ik);
  }
}

let gonderiliyor = false;
/** Sends the claims that are still unanswered again, one after another. */
export async function kazancBekleyen(): Promise<void> {
  if (gonderiliyor || !hesapOku()) return;
  gonderiliyor = true;
  try {
    anahtarlariTamamla();
    const denenen = new Set<string>();
    /** Gatherings of which a message is still unanswered: a later one must not overtake it. */
    const takilan = new Set<unknown>();
    for (;;) {
      const talep = bekleyenler().find((t) => !denenen.has(t.ik)); // a login meanwhile takes the old account's claims away
      if (!talep) break;
      const { ik, id, tur } = talep;
      denenen.add(ik);
      if (takilan.has(id)) continue;
      if (!yolda.has(ik)) await BV.kazancIste(tur, talep);
      if (id && bekleyenler().some((t) => t.ik === ik)) takilan.add(id);
    }
  } finally {
    gonderiliyor = false;
  }
}

const YENIDEN_MS = 20_000;
/** Tells the server of a gathering; what was told of it before goes first. */
export async function madenBildir<T extends keyof typeof MADEN>(tur: T, veri: Istek<(typeof MADEN)[T]>): Promise<void> {
  if (!veri.id || !hesapOku()) return;
  const talep = { ik: jeton(), ...veri, tur, ...(tur === "kisalt" && { z: Date.now() }) };
  talepSakla(talep);
  await BV.kazancBekleyen();
  // As long as it thinks that the army digs, it lets those soldiers go nowhere.
  if (bekleyenler().some((t) => t.ik === talep.ik)) setTimeout(() => void BV.kazancBekleyen(), YENIDEN_MS);
}
/** What the server is still to hear of a gathering, the last of it. */
export const madenBekleyen = ({ id, ik }: { id: number; ik?: string }): string | undefined =>
  bekleyenler().findLast((t) => t.id === id || (!!ik && t.basla === ik))?.tur;
