// The voice room from a screen's first moment: whether there is one, and whether the player is in it already.
import { BV } from "../../core/bv";
import { yayimla } from "../../core/kanca";
import { kopruVar, SES_BAGLI, surenBaglanti } from "../../core/kopru";
import { depo } from "../../core/yardimci";
import { pencereBul } from "../../shell/pencere";
import { resimleriGetir } from "../../shell/resim-getir";
import type { OdaTuru } from "./kural";
import { ayrilmis, bvSesOlay, oda, odadanCik, odaSec, surdur, YOL, yaziliSohbet, yokla, yoklamaKur } from "./oda";

const RESIMLER = "oda-fon sohbet-fon yuvarlak menu-ik geri sira koltuk-bos kure dost"
  .split(" ")
  .map((ad) => `ses-${ad}`);
const RESIM_MS = 4000;

/** The room that the phone is connected to. Who joins an alliance there still talks with everybody. */
function bagliOda(): OdaTuru {
  const tur = depo.oku(SES_BAGLI);
  return tur === "genel" || tur === "ittifak" ? tur : odaSec();
}
/** Tells whether the phone is in a room; then this page is, too. */
function devral(): boolean {
  const { bag, mik, ses } = surenBaglanti();
  if (!bag || bag === "yok") return false;
  surdur(bagliOda(), { bag, mik: !!mik, ses: ses !== false });
  return true;
}
/** Opens the room in place of the text chat, unless there are no rooms now. */
function ac(): void {
  if (oda.kapali) yaziliSohbet();
  else window.bvSesPanel?.();
}
/** Who has followed a link to a place wants to see it, and hears the others meanwhile. */
function odayaDon(adres: string): void {
  if (adres.startsWith("#git=")) void yokla();
  else ac();
}
/** On the screen that was shown meanwhile the player may have come into a room, sat down, or gone. */
function geldi({ detail: adres }: CustomEvent<string>): void {
  const icerideydi = oda.bag !== "yok";
  if (!devral()) ayrilmis();
  else if (icerideydi) void yokla();
  else odayaDon(adres);
}
/** Where the phone carries voices people talk in a room, elsewhere they write. */
export function bvKonus(): void {
  if (window.bvSesOda) window.bvSesOda.ac();
  else window.bvSohbetAc?.();
}
/** The ranking as a sheet over the lower part of the screen. */
async function bvSiraAlttan(tur?: string): Promise<void> {
  await window.bvSiralama?.(tur);
  pencereBul("bvsiralama")?.kap.classList.add("alttan");
}

declare global {
  interface Window {
    bvSesOda?: { ac: () => void; kapat: () => void };
    bvSiraAlttan?: typeof bvSiraAlttan;
    bvKonus?: typeof bvKonus;
  }
}
/** Only a phone app that carries voices has the room. */
export function sesOdaKur(): void {
  if (!kopruVar("sesGir") || window.bvSesOda) return;
  yayimla({ bvSesOlay, bvSesOda: { ac, kapat: odadanCik }, bvSiraAlttan });
  setTimeout(resimleriGetir, RESIM_MS, RESIMLER);
  document.addEventListener("visibilitychange", yoklamaKur);
  document.addEventListener("bv-sayfa-geldi", (o) => geldi(o as CustomEvent<string>));
  if (devral()) return odayaDon(location.hash);
  depo.sil(SES_BAGLI); // the app was closed in a room
  oda.tur = odaSec();
  BV.ikOku(YOL[oda.tur]).then(
    (d) => {
      oda.kapali = !!d.kapali;
    },
    () => {},
  );
}
