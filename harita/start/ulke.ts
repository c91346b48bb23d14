// The player's country: its flag stands beside his name, on his profile and on the card that others open.
import { soran } from "../core/baglanti";
import { BV } from "../core/bv";
import { tarihDili } from "../core/dil";
import { ULKE_KODLARI } from "../core/kural/ulke-kod";
import { depo } from "../core/yardimci";
import { ac } from "../shell/ac";
import { h, type Isaret } from "../shell/isaret";
import { pencereleriCiz } from "../shell/pencere";
import "./ulke.css";

/** A code, or "" for no flag, which is a choice too. Without it nothing was chosen yet. */
const ANAHTAR = "brenvald_ulke";
/** The flag sheet's columns and rows. */
const KARE = 16;

let adlar: Intl.DisplayNames | null | undefined;
function ad(kod: string): string {
  try {
    adlar ??= new Intl.DisplayNames([tarihDili()], { type: "region" });
    return adlar.of(kod) || kod;
  } catch {
    return kod;
  }
}

const gecerli = (kod: string): boolean => ULKE_KODLARI.includes(kod);
/** The flag as a sign of the phone's own letters. */
const bayrak = (kod: string): string =>
  gecerli(kod) ? String.fromCodePoint(...[...kod].map((harf) => 127_397 + harf.charCodeAt(0))) : "";
/** The flag as a picture, this many pixels wide. */
function resim(kod: string, boy = 28): Isaret | "" {
  const i = ULKE_KODLARI.indexOf(kod);
  if (i < 0) return "";
  const yer = [i % KARE, Math.floor(i / KARE)].map((n) => `${((n / (KARE - 1)) * 100).toFixed(2)}%`).join(" ");
  return h`<span class="bvbf" style="width:${boy}px;height:${Math.round(0.75 * boy)}px;background-image:url(gorsel/bayraklar.webp);background-position:${yer}"></span>`;
}

function oku(): string {
  const kod = depo.oku(ANAHTAR) ?? "";
  return gecerli(kod) ? kod : "";
}
let sonIstek: Promise<unknown> = Promise.resolve();
/** Requests follow each other, so that the last choice is the one that stays. */
function kaydet(kod: string): Promise<unknown> {
  depo.yaz(ANAHTAR, kod);
  const gonder = () => BV.ulkeYaz(kod);
  sonIstek = sonIstek.then(gonder, gonder);
  return sonIstek;
}

/** The first region among the phone's languages: AT of "de-AT", CN of "zh-Hans-CN". */
function bolgeBul(diller: readonly string[]): string | undefined {
  return diller.map((d) => /[-_]([a-z]{2})\b/i.exec(d)?.[1]?.toUpperCase() ?? "").find(gecerli);
}
const secilmedi = () => depo.oku(ANAHTAR) === null;
/** On a phone that knows no choice the account may have one; only a player who never chose gets his region's flag. */
async function tahminEt(): Promise<void> {
  if (!secilmedi() || !BV.hesapVar()) return;
  const benim = soran();
  try {
    const { ulke } = await BV.kaleOzet(BV.benimId());
    if (!benim() || !secilmedi()) return;
    const tahmin =
      typeof ulke === "string" ? undefined : bolgeBul([...(navigator.languages ?? []), navigator.language]);
    if (typeof ulke === "string") depo.yaz(ANAHTAR, ulke);
    else if (tahmin)
      await kaydet(tahmin).catch(() => {
        if (benim() && depo.oku(ANAHTAR) === tahmin) depo.sil(ANAHTAR); // the next screen tries again
      });
    pencereleriCiz(".ad");
  } catch {} // nobody knows what he chose: the next screen asks again
}

const BV_ULKE = {
  kodlar: ULKE_KODLARI,
  ad,
  bayrak,
  resim,
  oku,
  /** Opens the choice; `secince` gets the picked code, "" for no flag. */
  sayfa: (secince?: (kod: string) => void): void => ac("bvUlkeSec", secince),
  kaydet,
};

declare global {
  interface Window {
    BV_ULKE?: typeof BV_ULKE;
  }
}
export function ulkeKur(): void {
  window.BV_ULKE = BV_ULKE;
  setTimeout(() => void tahminEt(), 4000);
}
