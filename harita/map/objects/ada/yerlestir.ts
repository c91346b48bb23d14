// Founding an island and moving one: a strip asks for a place at sea, a card confirms it. The server knows which places serve.

import { BV } from "../../../core/bv";
import { terim } from "../../../core/dil";
import { sonucaDek } from "../../../core/israr";
import { depo, tr } from "../../../core/yardimci";
import { bilgi } from "../../../shell/bilgi";
import { durumDegistir } from "../../../shell/durum-degistir";
import { h, type Isaret } from "../../../shell/isaret";
import type { Nokta } from "../../dunya/koordinat";
import { koor } from "../../dunya/koordinat";
import { kareIste } from "../../engine/kare";
import { type Ada, M } from "../../engine/ortak";
import { hataYazi } from "../../marches/hata";
import { koorYaz } from "../../marches/hedef";
import { panelBosalt, panelYaz, ykKart } from "../../panel";
import { OZEL, TIK } from "../dagit";
import { adaYeri, DENIZ } from "../yer-sec";
import { adalarim, adalarYukle } from "./adalar";

const RESIM = "gorsel/ada/ada.webp";
const ISTEK = "brenvald_adakur";
const ACILIS_MS = 1500;

/** The island that waits for a place. */
let kurulan: { no: number; tasi: boolean } | undefined;
/** A request is under way: a second tap would pay twice. */
let suruyor = false;

const isim = (no: number): string => BV.adaIsim(adalarim().find((a) => a.no === no) ?? { no });
const tasSayisi = () => BV.cantaAdet(BV.yukleOku(), "adaisin");
const tasFiyati = () => tr(BV.URUN.find((u) => u.k === "adaisin")?.fiyat ?? 0);

/** The first island that the player may found and has not; 0 when there is none. */
function bosAdaNo(): number {
  const olan = new Set(adalarim().map((a) => a.no));
  const hak = BV.adaHak(BV.yukleOku().kale);
  return Array.from({ length: hak }, (_, i) => i + 1).find((no) => !olan.has(no)) ?? 0;
}

function bvAdaKurBasla(no: number, tasi = false): void {
  document.getElementById("adakurserit")?.remove();
  kurulan = { no, tasi };
  const serit = document.createElement("div");
  serit.id = "adakurserit";
  const ne = tasi ? "taşımak" : "kurmak";
  serit.innerHTML = String(
    h`<img src="gorsel/ada/${tasi ? "ik-isin" : "ik-kur"}.webp" alt=""><span>${`${BV.adaAd(no)}: ${ne} için denizde, kıyıya yakın bir yere dokun`}</span><button aria-label="Vazgeç">✕</button>`,
  );
  serit.querySelector("button")!.onclick = adaKurBitir;
  document.body.append(serit);
}
function adaKurBitir(): void {
  kurulan = undefined;
  depo.sil(ISTEK);
  document.getElementById("adakurserit")?.remove();
  OZEL.yerSecSil?.();
  panelBosalt();
  kareIste();
}

/** The server takes its own price, and a page hears of a new one minutes later: the player must have read what he pays. */
async function fiyatDegisti(): Promise<boolean> {
  const okunan = tasFiyati();
  if (tasSayisi()) return false;
  await BV.ayarYenile?.();
  return tasFiyati() !== okunan;
}

/** True when the island stands where it was wanted. */
async function adaKurYap(tasi: boolean, no: number, o: Nokta): Promise<boolean> {
  if (suruyor) return false;
  suruyor = true;
  try {
    if (tasi && (await fiyatDegisti())) {
      bilgi("Fiyat değişti");
      adaKurBitir();
      return false;
    }
    const [x, y] = koor(o);
    const { kalan } = await sonucaDek(
      tasi ? "/ada/tasi" : "/ada/kur",
      { no, x, y },
      () => (tasi ? BV.adaTasi : BV.adaKur)(no, x, y),
      { koptu: () => bilgi("Bağlantı yok: yanıt bekleniyor") },
    );
    if (kalan)
      durumDegistir((d) => {
        if (kalan.adaisin !== undefined) d.canta.adaisin = kalan.adaisin;
        if (kalan.elmas !== undefined) d.elmas = kalan.elmas;
      });
    bilgi(`${terim(isim(no))} ${tasi ? "ışınlandı" : "kuruldu"}`);
    adaKurBitir();
    await adalarYukle();
    return true;
  } catch (e) {
    bilgi(hataYazi(e));
    return false;
  } finally {
    suruyor = false;
  }
}

const kart = (baslik: string, o: Nokta, govde: Isaret, dugme: Isaret) =>
  ykKart({ resim: RESIM, baslik, koor: koorYaz(o), govde, dugme, sinif: "yk-ada" });

function adaKurPanel(o: Nokta, no: number, tasi = false): void {
  adaYeri(o);
  const bedel = tasi
    ? `Taşımak 1 Ada Işınlanma Taşı (sende ${tasSayisi()}) ya da ${tasFiyati()} elmas.`
    : "Kurmak ücretsiz.";
  panelYaz(
    kart(
      `${BV.adaAd(no)} · buraya ${tasi ? "taşı" : "kur"}`,
      o,
      h`<p>${`Ada denize, karaya en çok ${BV.ADA_KIYI} birim uzağa kurulur.`} ${bedel}</p>`,
      h`<button id="vazgec">Vazgeç</button><button class="bv-altin evet" id="adayap">${tasi ? "Taşı" : "Adayı kur"}</button>`,
    ),
    {
      vazgec: adaKurBitir,
      async adayap(dugme) {
        const b = dugme as HTMLButtonElement;
        b.disabled = true;
        await adaKurYap(tasi, no, o);
        b.disabled = false;
      },
    },
  );
  kareIste();
}

/** Which of the islands shall move here? */
function adaIsinlaListe(o: Nokta, adalar: readonly Ada[]): void {
  const n = tasSayisi();
  panelYaz(
    kart(
      "Hangi adayı ışınlayalım?",
      o,
      h`<p>${n ? `1 Ada Işınlanma Taşı (sende ${n})` : `Ada Işınlanma Taşın yok: ${tasFiyati()} elmas`}</p>
      <div class="adasec">${adalar.map(
        (a) =>
          h`<button id="ada${a.no}"><img src="${RESIM}" alt=""><b>${BV.adaIsim(a)}</b><small>${BV.adaAd(a.no)}</small></button>`,
      )}</div>`,
      h`<button id="vazgec">Vazgeç</button>`,
    ),
    {
      vazgec: adaKurBitir,
      ...Object.fromEntries(
        adalar.map((a) => [
          `ada${a.no}`,
          async (dugme: HTMLElement) => {
            const hepsi = dugme.parentElement!.querySelectorAll("button");
            for (const b of hepsi) b.disabled = true;
            OZEL.yerSecSil?.();
            await adaKurYap(true, a.no, o);
            for (const b of hepsi) b.disabled = false;
          },
        ]),
      ),
    },
  );
}

/** The long press on the sea. */
function denizdeKur(o: Nokta): void {
  const no = bosAdaNo();
  if (no) return adaKurPanel(o, no);
  const hak = BV.adaHak(BV.yukleOku().kale);
  const sv = BV.ADA_SV[hak];
  bilgi(sv ? `${hak + 1}. ada Kale Sv ${sv}'te açılır` : "Bütün adaların kurulu");
}

declare global {
  interface Window {
    bvAdaKurBasla?: typeof bvAdaKurBasla;
  }
}
export function adaYerlestirKur(): void {
  window.bvAdaKurBasla = bvAdaKurBasla;
  TIK.adaKur = (p) => {
    const k = kurulan;
    return k && (() => adaKurPanel(p, k.no, k.tasi));
  };
  DENIZ.kur = denizdeKur;
  DENIZ.tasi = (o) => adaIsinlaListe(o, adalarim());
  DENIZ.tasinir = () => M.DENIZ_US.some((a) => a.benim);
  // The castle screen sent the player here to found one.
  const istek = depo.json<{ no: number; tasi?: boolean }>(ISTEK);
  if (istek?.no) setTimeout(() => bvAdaKurBasla(istek.no, !!istek.tasi), ACILIS_MS);
}
