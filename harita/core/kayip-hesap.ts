// An account whose key the server refuses: it may be gone, or the server has lost it, because its data was put back from a copy.
import { baglantiYok, cihaziBosalt, gecici, hesapOku, jsonKaydi, sunucuIstek } from "./baglanti";
import { BV } from "./bv";
import { hesapYaz } from "./dil";
import { hesaptanAyril } from "./nesil";
import { retMi } from "./retler";
import { SURE_MS } from "./sira";
import type { Hesap } from "./sozlesme";
import { depo, nesneMi } from "./yardimci";

let denetlenen = "";
/**
 * Its key was refused. An account that was deleted leads nowhere when it is nameless or has no castle here: the device is emptied
 * and play starts over. Of one that the server itself has lost the castle goes on.
 */
export async function hesapDenetle(hesap: Hesap): Promise<void> {
  if (denetlenen === hesap.anahtar) return;
  denetlenen = hesap.anahtar;
  try {
    const veri = await hesapSor(hesap);
    const benim = () => hesapOku()?.anahtar === hesap.anahtar;
    if (!benim()) return;
    if (taninir(veri)) return void hesapYaz(JSON.stringify({ ...hesapOku()!, baskada: true } satisfies EskiHesap));
    if (veri.var === false && (!hesap.eposta || depo.oku("brenvald_kale") === null)) return cihaziBosalt();
    const yeni = (await yineTaninan()) ?? (veri.kayip === true ? await sunucuIstek("POST /hesap/yeni") : undefined);
    if (yeni?.anahtar && benim()) await hesaplaDevam(yeni, hesap);
  } catch {
    denetlenen = ""; // no answer, or a busy server's: the next refusal asks again
  }
}
async function hesapSor(
  { id, anahtar, eposta }: Hesap,
  adres = `/hesap/durum${eposta ? `?id=${id}` : ""}`,
): Promise<Record<string, unknown>> {
  const yanit = await fetch(BV.API + adres, {
    headers: { authorization: `Bearer ${anahtar}` },
    signal: AbortSignal.timeout(SURE_MS),
  });
  const veri = jsonKaydi(await yanit.text());
  if (!veri || gecici({ kod: yanit.status })) throw baglantiYok();
  return veri;
}
const taninir = (veri: object): boolean => "kayitli" in veri || "adressiz" in veri;

const ESKILER = "brenvald_hesap_eski";
interface EskiHesap extends Hesap {
  /** The last event that the castle had when it left this account; null where there was none on the device. */
  olay?: string | null;
  /** This phone has heard that another one has taken it over: what it plays on without it is older than the castle there. */
  baskada?: true;
}
const eskiler = (): EskiHesap[] => depo.json<EskiHesap[]>(ESKILER) ?? [];
/**
 * An account that this castle had before, and that the server knows again: it had run with an older copy of its data. Where another
 * phone has taken it over only since, a login would replace what was played here.
 */
async function yineTaninan(): Promise<EskiHesap | undefined> {
  for (const { olay, ...eski } of eskiler()) {
    if (!taninir(await hesapSor(eski))) continue;
    const veri = await hesapSor(eski, olay === null ? "/ben" : "/ciftlik");
    if (olay === null) return Object.keys(veri).length ? { ...eski, olay } : eski;
    if (eski.baskada || !retMi("giris", veri.hata)) return { ...eski, olay };
  }
  return undefined;
}
/** The server has lost the account, not the phone its castle: that goes on under another one. */
async function hesaplaDevam({ olay, ...yeni }: EskiHesap, eski: Hesap): Promise<void> {
  if (olay === null)
    BV.hesapUygula({ hesap: yeni }); // what has begun here since must not replace the castle on the server
  else {
    const kalesi = nesneMi(depo.json("brenvald_kale"));
    const birakilan: EskiHesap = { ...eski, olay: kalesi ? (depo.oku("brenvald_olay") ?? "0") : null };
    depo.yaz(ESKILER, JSON.stringify([...eskiler(), birakilan].filter(({ anahtar }) => anahtar !== yeni.anahtar)));
    const sigdi = hesapYaz(JSON.stringify(yeni));
    window.BV_YUKLU_HESAP = yeni.id; // else the page begins anew as soon as its player looks at it again
    if (olay) depo.yaz("brenvald_olay", olay); // what waited there meanwhile is older than the other one's last event
    depo.sil("brenvald_konum_h"); // the place stays its own
    // What the device has no room for is in this page alone.
    if (!sigdi || (depo.eldeMi("brenvald_kale") && !(await BV.sonKayit()))) return;
  }
  hesaptanAyril();
  BV.oturumYenile();
  location.reload();
}
