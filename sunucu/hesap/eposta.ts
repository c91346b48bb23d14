// Outgoing mail goes through a service of the installation's own: EPOSTA is its address, which gets {kime, baslik, govde}.
// Without one it appears in the console, where a developer looks for his code.
import { DESTEK_ADRESI } from "../../harita/core/kurulum";
import { akan } from "../akan";
import type { Dunya } from "../dunya";
import { BV } from "../kural";
import { servisSor } from "../servis";
import type { Oyuncu } from "../tipler";
import { DK } from "../yol";
import { epostaYazilari } from "./eposta-yazilari";

/** Whether the service took it. */
export async function epostaYolla(kime: string, baslik: string, govde: string): Promise<boolean> {
  const adres = process.env.EPOSTA;
  if (!adres) {
    console.log(`E-posta yerine: ${kime} için ${govde}`);
    return true;
  }
  return !!(await servisSor("mail", adres, { kime, baslik, govde }, 20_000));
}
/** A service that is busy, or starts anew, gets it again while its code is valid: nobody may ask for many. */
const YENIDEN_MS = [15_000, 3 * DK, 8 * DK];
/** One that is silent for so long may have taken it all the same. Where none can be reached, that is known after eleven seconds. */
const RET_MS = 15_000;
/** Nobody waits for it: how long a reply takes must not tell whether a mail was sent. */
export function epostaGonder(kime: string, baslik: string, govde: string, [ms, ...sonra] = YENIDEN_MS): void {
  const bas = akan();
  void epostaYolla(kime, baslik, govde).then((gitti) => {
    if (!gitti && ms && akan() - bas < RET_MS) setTimeout(epostaGonder, ms, kime, baslik, govde, sonra);
  });
}

/**
 * Tells the owner what is about to change about the way into his account, at the address that he has until then: whoever
 * holds his phone cannot keep it from him.
 */
export function haberVer(dunya: Dunya, h: Oyuncu, ne: "yeniSifre" | "yeniEposta"): void {
  const [baslik, yazi] = epostaYazilari(dunya.dili(h))[ne];
  const govde = yazi.replace("#", String(BV.oyuncuNo(h.id)));
  if (h.eposta) epostaGonder(h.eposta, baslik, [govde, DESTEK_ADRESI].join(" ").trim());
}
