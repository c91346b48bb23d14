// Events that the staff starts: a monster on the map, or days on which creatures leave gifts.

import { BV } from "../core/bv";
import { aynen, cevir, terim } from "../core/dil";
import type { Yanit } from "../core/sozlesme";
import { tr } from "../core/yardimci";
import { bilgi } from "../shell/bilgi";
import { h, type Isaret } from "../shell/isaret";
import { alan, dugme, satir, secenekler } from "../shell/parca";
import type { Pencere } from "../shell/pencere";
import { bolum, hataBildir, notCiz, yap } from "./cerceve";
import { canavarGovdesi, type Girilen, girilen, sayiAlani, yaratikGovdesi } from "./form";
import { sayiYaz } from "./yazi";

type Tur = "canavar" | "yaratik";
type Canavar = Yanit<"GET /yonetim/etkinlikler">["etkinlikler"][number];
type Yaratik = Yanit<"GET /yonetim/yaratik-etkler">["liste"][number];
interface Etkinlikler {
  tur: Tur;
  canavarlar: Canavar[];
  yaratiklar: Yaratik[];
  /** What stands in the creatures' form: the line below it computes with it. */
  form: Girilen;
}

declare global {
  interface Window {
    /** The kind of event that was looked at last. */
    __bvEtkTur?: Tur;
  }
}

/** Only what is above 0. */
const toplami = (liste: readonly (readonly [n: number | undefined, ad: string])[]): string =>
  liste.flatMap(([n, ad]) => (n && n > 0 ? `${sayiYaz(n)} ${ad}` : [])).join(" + ");
export const yaratikOdulu = ({ kep, dtAdet, dtSv, elmas, dem, ate, gum }: Partial<Yaratik["odul"]>): string =>
  toplami([
    [kep, "Kara Elmas"],
    [dtAdet, `Mücevher Sv${dtSv || 1}`],
    [elmas, "Elmas"],
    [dem, "Demir"],
    [ate, "Lav"],
    [gum, "Gümüş"],
  ]);
const canavarOdulu = ({ dem, ate, gum, elmas, kep }: Canavar): string =>
  toplami([
    [dem, "Dem"],
    [ate, "Ate"],
    [gum, "Güm"],
    [elmas, "Elmas"],
    [kep, "Kara Elmas"],
  ]) || "yok";
const kalanYaz = (aktif: boolean, ms: number): string =>
  aktif ? `bitmesine ${Math.floor(ms / 3_600_000)} sa ${Math.floor((ms % 3_600_000) / 60_000)} dk` : "bitti";

/** What an event of creatures comes to; nothing while something is missing. */
export function yaratikOzeti(f: Girilen): string {
  const { sv, oran, sinir, kisiHak } = yaratikGovdesi(f);
  if (!sv || !oran || !sinir) return "";
  const kacta = Math.max(1, Math.round(100 / oran));
  const av = Math.ceil((100 * sinir) / oran);
  const hak = kisiHak ? `${sayiYaz(kisiHak)} hediye (etkinlik boyunca)` : "günde 20 hediye";
  return `Sv ${sv} yaratıkların yaklaşık her ${kacta} tanesinden 1'inde hediye · ${sayiYaz(sinir)} hediye dağıtılınca biter · bu kadar hediye için yaklaşık ${sayiYaz(av)} yaratık avlanmalı · her oyuncu en çok ${hak}`;
}

const GORSELLER = [
  ["hidra-mavi", "Mavi Hidra"],
  ["hidra-kizil", "Kızıl Hidra"],
  ["cerber", "Lav Canavarı"],
] as const;

const canavarFormu = (): Isaret =>
  h`<p class="p-yazi">Haritada bir koordinata etkinlik canavarı koyar. Her oyuncu, verdiğin hak kadar saldırır; her saldırıda verdiği hasara göre ödül alır (canın %1’i kadar hasar = tam ödül; 0,5 ile 2 kat arası). Canavarın canı bitince ölür: en çok vuran ilk 3 ek ödül, vuran herkes zafer ödülü alır. Mavi Hidra Gök Akıncıya, Kızıl Hidra Çelik Muhafıza, Lav Canavarı Fırtına Süvarisine karşı zayıftır (x1,5).</p>
  <form class="p-form dar" data-is="canavar" novalidate>${alan("Canavarın adı (örn. Kızıl Ejder)", { ad: "ad", enCok: 40, ek: h`autocomplete="off"` })}
    <h3>🐉 Canavar (kale büyüklüğünde, hareketli)</h3><div class="canavarlar" data-baska>${GORSELLER.map(
      ([k, ad], i) =>
        h`<label><input type="radio" name="gorsel" value="${k}"${i === 0 && h` checked`}><i style="background-image:url(gorsel/film/etk-${k}-1.webp)"></i>${ad}</label>`,
    )}</div>
    <div class="ikili">${sayiAlani("Koordinat X", "x")}${sayiAlani("Koordinat Y", "y")}${sayiAlani("Oyuncu başına hak (örn. 3)", "hak", { enAz: 1 })}${sayiAlani("Süre (saat, örn. 24)", "saat", { enAz: 1 })}<div class="genis">${sayiAlani("Canavarın canı (boş = 30 milyon)", "can")}</div></div>
    <h3>🎁 Her saldırıda verilecek ödül</h3><div class="ikili">${sayiAlani("Demir", "dem")}${sayiAlani("Lav", "ate")}${sayiAlani("Gümüş", "gum")}${sayiAlani("Elmas", "elmas")}<div class="genis">${sayiAlani("Kara Elmas", "kep")}</div></div>
    ${dugme("Etkinliği başlat", { tur: "ana" })}</form>`;

function yaratikFormu(f: Girilen): Isaret {
  const n = (etiket: string, ad: string, enAz = 0, enCok?: number) =>
    sayiAlani(etiket, ad, { deger: f[ad], enAz, ...(enCok && { enCok }), is: "ozetle" });
  return h`<p class="p-yazi">Haritadaki seçtiğin seviyedeki yaratıkların bir kısmına hediye koyar. Oyuncu o seviyede yaratık yenince oran kadar şansla hediye çıkar; toplam hediye sayısı dolunca ya da süre bitince biter. Başlayınca herkese Brenvald Mail gider, bitince sana rapor gelir.</p>
  <form class="p-form dar" data-is="yaratik" novalidate><div class="ikili">${n("Yaratık seviyesi (örn. 12)", "sv", 1, 30)}${n("Oran: 100 yaratıktan kaçı (örn. 20)", "oran", 1, 100)}${n("Toplam hediye (örn. 100)", "sinir", 1)}${n("Süre (saat, örn. 24)", "saat", 1)}<div class="genis">${n("Oyuncu başına hediye hakkı (boş = günde 20)", "kisiHak")}</div></div>
    <h3>🎁 Her hediyede verilecek</h3><div class="ikili">${n("Kara Elmas", "kep")}${n("Mücevher adedi", "dtAdet")}<div class="p-alan"><label><span>Mücevher seviyesi</span><select name="dtSv" data-is="ozetle">${[1, 2, 3, 4, 5].map((sv) => h`<option value="${sv}">${sv === 1 ? "Mücevher Sv 1" : `Sv ${sv}`}</option>`)}</select></label></div>${n("Elmas", "elmas")}${n("Demir", "dem")}${n("Lav", "ate")}<div class="genis">${n("Gümüş", "gum")}</div></div>
    ${alan("Oyunculara mesaj (isteğe bağlı)", { ad: "mesaj", enCok: 400, satir: 3, ek: h`placeholder="${cevir(MESAJ_IPUCU)}"` })}
    <p class="ozeti">${yaratikOzeti(f)}</p>${dugme("Yaratık Etkinliğini başlat", { tur: "ana" })}</form>`;
}
const MESAJ_IPUCU = "örn. 12 level yaratıklarda Mücevher ve Kara Elmas var, avlanın!";

const basi = (aktif: boolean, ad: string | Isaret): Isaret =>
  h`<span class="${aktif ? "iyi" : "soluk"}">${aktif ? "● " : "○ "}${ad}</span>`;
const kapatan = (aktif: boolean, is: string, id: number) =>
  aktif && dugme("Kapat", { is, veri: { id }, tur: "tehlike" });

const canavarListesi = (liste: readonly Canavar[]): Isaret =>
  h`<h3>Etkinlikler</h3>${
    liste.length
      ? h`<div class="p-liste">${liste.map((e) =>
          satir({
            ad: basi(e.aktif, h`${terim(e.ad)} <small>${`· 📍 ${BV.koorGos(e.x, e.y)}`}</small>`),
            yazi: `Hak ${e.hak} · ödül ${canavarOdulu(e)}\n${e.oyuncu} oyuncu · ${e.vurus} saldırı · ${kalanYaz(e.aktif, e.kalanMs)}`,
            son: kapatan(e.aktif, "canavarKapat", e.id),
          }),
        )}</div>`
      : notCiz("Etkinlik yok")
  }`;
const yaratikListesi = (liste: readonly Yaratik[]): Isaret =>
  h`<h3>Yaratık Etkinlikleri</h3>${
    liste.length
      ? h`<div class="p-liste">${liste.map((y) => {
          const hak = y.kisiHak ? sayiYaz(y.kisiHak) : "20/gün";
          return satir({
            ad: basi(y.aktif, `Sv ${y.sv} · %${y.oran}`),
            yazi: `${sayiYaz(y.verilen)} / ${sayiYaz(y.sinir)} hediye · ${y.kisi} oyuncu · kişi başı ${hak} · ${yaratikOdulu(y.odul) || "-"}\n${kalanYaz(y.aktif, y.kalanMs)}`,
            son: kapatan(y.aktif, "yaratikKapat", y.id),
          });
        })}</div>`
      : notCiz("Etkinlik yok")
  }`;

/** The lists alone: what stands in the form stays. */
async function listele(veri: Etkinlikler, p?: Pencere): Promise<void> {
  try {
    if (veri.tur === "canavar") veri.canavarlar = (await BV.yonetim("etkinlikler")).etkinlikler ?? [];
    else veri.yaratiklar = (await BV.yonetim("yaratik-etkler")).liste ?? [];
    p?.ciz();
  } catch (e) {
    hataBildir(e);
  }
}

export const etkinlik = bolum<Etkinlikler>({
  async getir() {
    const veri: Etkinlikler = { tur: window.__bvEtkTur ?? "canavar", canavarlar: [], yaratiklar: [], form: {} };
    await listele(veri);
    return veri;
  },
  ciz: (veri) =>
    h`${secenekler(
      [
        ["canavar", "🐉 Harita Canavarı"],
        ["yaratik", "🎁 Yaratık Etkinliği"],
      ],
      veri.tur,
      "tur",
    )}<div class="formlu"><section>${veri.tur === "canavar" ? canavarFormu() : yaratikFormu(veri.form)}</section><section>${
      veri.tur === "canavar" ? canavarListesi(veri.canavarlar) : yaratikListesi(veri.yaratiklar)
    }</section></div>`,
  eylemler: {
    tur(e, veri) {
      if (e.dataset.k === veri.tur) return; // what is written there stays
      window.__bvEtkTur = e.dataset.k as Tur;
      window.__bvYonSekme?.("etkinlik");
    },
    ozetle(e, veri) {
      const form = e.closest("form")!;
      veri.form = Object.fromEntries([...new FormData(form)].map(([k, v]) => [k, String(v)]));
    },
    canavar(e) {
      const f = girilen(e);
      if (!f) return;
      const govde = canavarGovdesi(f);
      const { ad, hak, saat, dem, ate, gum, elmas, kep } = govde;
      if (ad.length < 2 || !f.x || !f.y || hak < 1 || saat < 1) return bilgi("Ad, koordinat, hak ve süre gerekli");
      if (!(dem || ate || gum || elmas || kep)) return bilgi("En az bir ödül yaz");
      return yap({
        soru: `${aynen(`"${ad}"`)} ${aynen(BV.koorGos(govde.x, govde.y))} koordinatına konsun mu? Oyuncu başına ${hak} saldırı, ${saat} saat.`,
        evet: "Başlat",
        gonder: () => BV.yonetim("etkinlik", govde),
        oldu: "Etkinlik başladı",
      });
    },
    yaratik(e, veri, p) {
      const f = girilen(e);
      if (!f) return;
      const govde = yaratikGovdesi(f);
      const { sv, oran, sinir, saat, kisiHak } = govde;
      if (!sv || !oran || !sinir || !saat) return bilgi("Seviye, oran, hediye sayısı ve süre gerekli");
      const odul = yaratikOdulu(govde);
      if (!odul) return bilgi("En az bir ödül gir");
      const hak = kisiHak ? tr(kisiHak) : "günde 20";
      return yap({
        soru: `Sv ${sv} yaratıklarda %${oran} şansla ${sayiYaz(sinir)} hediye (${terim(odul)}) · ${saat} saat · kişi başı ${hak}. Başlasın mı? Herkese duyuru gidecek.`,
        evet: "Başlat",
        gonder: () => BV.yonetim("yaratik-etk", govde),
        oldu: "Yaratık Etkinliği başladı, herkese duyuruldu",
        sonra: () => void listele(veri, p),
      });
    },
    canavarKapat(e, veri, p) {
      const id = Number(e.dataset.id);
      return yap({
        soru: `Etkinlik kapatılsın mı?\n${veri.canavarlar.find((x) => x.id === id)!.ad}`,
        evet: "Kapat",
        gonder: () => BV.yonetim("etkinlik-kapat", { id }),
        oldu: "Etkinlik kapatıldı",
        sonra: () => void listele(veri, p),
      });
    },
    yaratikKapat(e, veri, p) {
      const id = Number(e.dataset.id);
      return yap({
        soru: `Yaratık Etkinliği kapatılsın mı?\nSv ${veri.yaratiklar.find((x) => x.id === id)!.sv}`,
        evet: "Kapat",
        gonder: () => BV.yonetim("yaratik-etk-kapat", { id }),
        oldu: "Kapatıldı",
        sonra: () => void listele(veri, p),
      });
    },
  },
});
