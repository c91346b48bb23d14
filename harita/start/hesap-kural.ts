// What the account forms of the start page and of the settings have in common.
import type { Cekirdek } from "../core/bv";
import { retMi, retYazisi } from "../core/retler";
import { depo, sifreDuz } from "../core/yardimci";

export const epostaMi = (metin: string): boolean => /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(metin);

export const bekle = (ms: number) => new Promise<undefined>((tamam) => setTimeout(tamam, ms));
/** A promise that is waited for only so long; undefined when it failed or took longer. */
export const enCok = <S>(p: Promise<S> | undefined, ms: number): Promise<S | undefined> =>
  Promise.race([Promise.resolve(p).catch(() => undefined), bekle(ms)]);

/**
 * Sends what only this phone has before it is left: rewards and purchases that wait for their next try, and the castle. False
 * when the server did not get the castle, or what was paid for. Where another phone has taken the castle over, it takes neither.
 */
export async function sonunuGonder(BV: Cekirdek): Promise<boolean> {
  const gitti = await enCok(Promise.all([BV.sonKayit(), BV.satinSonu(), BV.kazancBekleyen()]), 4000);
  return !!depo.json<{ baskada?: true }>("brenvald_hesap")?.baskada || (!!gitti?.[0] && gitti[1]);
}

/**
 * Logs in, which puts another castle in the place of this phone's. What can't be saved before is given up only when the
 * player says so: false while he is asked.
 */
export async function baskaHesabaGir(BV: Cekirdek, gir: () => Promise<void>): Promise<boolean> {
  if (await sonunuGonder(BV)) {
    await gir();
    return true;
  }
  window.bvOnay?.(
    "Bağlantı yok: bu telefondaki kalenin son hâli kaydedilemedi. Yine de giriş yapılsın mı?",
    () => void gir(),
    "Yine de gir",
  );
  return false;
}

/** Asked before a Google account's castle takes the place of an unregistered one. */
export const BASKA_KALE = [
  "Bu Google hesabının zaten bir kalesi var. Ona geçersen bu telefondaki kayıtsız kalen kaybolur ve geri gelmez.",
  "Ona geç",
] as const;

/** The typed password first; once more in its plain form, for keyboards that add a blank or write letters their own way. */
export async function girisYap(BV: Cekirdek, eposta: string, sifre: string): ReturnType<Cekirdek["hesapGiris"]> {
  return BV.hesapGiris(eposta, sifre).catch((e: Error & { kod?: number }) => {
    if (e.kod !== 401 || sifreDuz(sifre) === sifre) throw e;
    return BV.hesapGiris(eposta, sifreDuz(sifre));
  });
}

/** The eye beside a password hides and shows it. */
export function gozDegistir(goz: HTMLElement, alan: HTMLInputElement): void {
  const gizle = alan.type === "text";
  alan.type = gizle ? "password" : "text";
  goz.style.opacity = gizle ? "0.6" : "";
  goz.ariaLabel = gizle ? "Şifreyi göster" : "Şifreyi gizle";
}

/** What the player reads when a request failed. */
export function hataYazisi(e: unknown, yoksa = "Olmadı"): string {
  if (retMi("koptu", e)) return retYazisi("koptu");
  return (e instanceof Error && e.message) || yoksa;
}
