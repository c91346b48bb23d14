import { gecici, hesapOku, type IstekHatasi } from "./baglanti";
import { BV } from "./bv";
import { type Istek, istek, type Yanit } from "./istek";
import { kanca } from "./kanca";
import { anahtarlariTamamla, bekleyenler, type Talep, talepBitti, talepSakla } from "./kazanc-kuyrugu";
import { jeton } from "./yardimci";

/** Claims that are on the way; the queue must not send them a second time meanwhile. */
const yolda = new Set<string>();

const bekler = (e: IstekHatasi) => gecici(e) || /abort|fetch|network|çok sık/i.test(e.message);

/**
 * Claims a reward that the player earned on the map; the reward comes as an event. The claim waits in the store until the
 * server has answered it, and bears a key by which the server pays it once however often it arrives.
 */
export async function kazancIste(tur: string, veri: object = {}): Promise<Yanit<"POST /kazanc"> | null> {
  if (!hesapOku()) return null;
  const talep: Talep = { ik: jeton(), ...veri, tur };
  if (yolda.has(talep.ik)) return null;
  yolda.add(talep.ik);
  talepSakla(talep);
  try {
    const yanit = await istek("POST /kazanc", talep as Istek<"POST /kazanc">);
    talepBitti(talep.ik);
    void BV.olayCek();
    return yanit;
  } catch (e) {
    if (!bekler(e as IstekHatasi)) {
      talepBitti(talep.ik);
      kanca("bvBilgi", (e as Error).message);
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
    for (const { ik } of bekleyenler()) {
      const talep = bekleyenler().find((t) => t.ik === ik); // a login meanwhile takes the old account's claims away
      if (talep && !yolda.has(ik)) await BV.kazancIste(talep.tur, talep);
    }
  } finally {
    gonderiliyor = false;
  }
}
