// The mailbox: the player's conversations, reports of battles and scouts, mail from the management.

import { BV } from "../core/bv";
import { adlarAynen } from "../core/dil";
import type { Posta } from "../core/tipler";
import { adet, saati, uyu } from "../core/yardimci";
import { bilgi } from "../shell/bilgi";
import { durumDegistir } from "../shell/durum-degistir";
import { noktayaGit } from "../shell/haritaya-git";
import { h, type Isaret } from "../shell/isaret";
import { avatar, bos, rozet, type Secim, satir, satirlar, secenekler, sekmeler, yazilan } from "../shell/parca";
import { type Eylem, type Pencere, pencereAc } from "../shell/pencere";
import { gunlerle } from "./gun";
import { bvKisiRes, type Konusma, konusmalar, konusmaSil } from "./mesaj/depo";
import {
  acilacak,
  gozcuOzeti,
  type PostaSekme,
  postaKimligi,
  postalar,
  type RaporSekme,
  raporlar,
  yonetimMi,
} from "./posta-kural";
import { yazismaGetir, yazismalar } from "./yonetime";
import "./posta.css";

/** Badges count no further here. */
const EN_COK_YENI = 9;

let sekme: PostaSekme = "rapor";
let raporSekme: RaporSekme = "savas";
/** The ticked mails, or partners; null outside of selection mode. */
let secilen: Set<string> | null = null;
/** The window, while it shows these lists: a conversation has the same place. */
let kutu: Pencere | undefined;
const acikKutu = (): Pencere | undefined => (kutu?.acik() ? kutu : undefined);
/**
 * Mails that were new when the window opened, or came since: they keep their mark until it closes, and their list's tab keeps
 * one until the player has looked there (true).
 */
const gosterilen = new Map<string, boolean>();

const mesajYeni = (): number => adet(window.bvMesajYeniSay?.());
const yeniMi = (p: Posta): boolean => !!p.yeni || gosterilen.has(postaKimligi(p));
const yeniVar = (k: RaporSekme | "brenvald", liste: Posta[]): boolean =>
  k !== (sekme === "rapor" ? raporSekme : sekme) &&
  liste.some((p) => p.yeni || gosterilen.get(postaKimligi(p)) === false);

const secimKutusu = (k: string): Isaret | null =>
  secilen &&
  h`<label><input type="checkbox" data-is="sec" data-k="${k}" ${secilen.has(k) && h`checked`} aria-label="Seç"></label>`;
function mesajSatiri({ ad, satirlar, yeni, sessiz }: Konusma): Isaret {
  const son = satirlar.at(-1)!;
  const engelli = window.bvEngelli?.(ad);
  const hal = engelli ? h` <small>engelli</small>` : sessiz && " 🔕";
  return h`<div class="kon">${secimKutusu(ad)}${satir({
    resim: avatar(bvKisiRes(ad), undefined, ad),
    ad: h`${yazilan(ad)}${hal}`,
    yazi: h`${son.ben && "Sen: "}${yazilan(son.m)}`,
    son: h`${rozet(yeni, EN_COK_YENI)}<time>${saati(son.z)}</time>`,
    hal: yeni > 0 && "yeni",
    is: "konusma",
    veri: { k: ad },
  })}</div>`;
}
function raporSatiri(p: Posta): Isaret {
  const k = postaKimligi(p);
  const { ad, hedefAd, kaleAd, yaratik } = (p.veri ?? {}) as Partial<Record<string, string>>;
  const yaz = (metin: string) => adlarAynen(metin, () => (yaratik ? [] : [ad, hedefAd, kaleAd])); // a creature has no name
  const ilkSatir = yaz(String(p.govde ?? "").split("\n")[0]!);
  return h`<article class="${p.tur} ${yeniMi(p) && "yeni"}">${secimKutusu(k)}<div><header><b>${yaz(p.baslik)}</b><time>${saati(p.z)}</time></header><p>${p.veri ? ilkSatir : satirlar(p.govde)}</p>${
    p.veri && h`<button class="pr" data-is="rapor" data-k="${k}">Raporu aç ›</button>`
  }${!p.veri && p.tur === "gozcu" && h`<button class="pr" data-is="paylas" data-k="${k}">📣 İttifakta paylaş</button>`}</div></article>`;
}
function yonetimSatiri(p: Posta): Isaret {
  const { koorGos } = BV;
  return h`<article class="yonetim ${yeniMi(p) && "yeni"}"><img src="gorsel/yonetim-amblem.webp" alt=""><div><header><small>Brenvald Yönetim</small><time>${saati(p.z)}</time></header><b>${p.baslik}</b><p>${satirlar(p.govde)}</p>${
    p.koor &&
    h`<button class="pr" data-is="git" data-x="${p.koor[0]}" data-y="${p.koor[1]}">📍 ${koorGos(...p.koor)} · Git</button>`
  }</div></article>`;
}

const BOS = {
  mesaj: "Henüz sohbet yok. Haritada bir oyuncunun kalesine dokun, ✉ düğmesine bas.",
  gozcu: "Henüz gözcü raporu yok.",
  savas: "Henüz savaş raporu yok. Saldırı, savunma ve toplama raporların buraya düşer.",
  brenvald: "Brenvald Yönetim’den mesaj yok.",
};

/** The frames of the strip of signs, in their order. */
const SIMGELER = ["mesaj", "rapor", "brenvald", "savas", "gozcu", "sec"] as const;
const simge = (k: (typeof SIMGELER)[number]): Isaret =>
  h`<i style="background:url(gorsel/ps-mesaj-ik.webp) ${-20 * SIMGELER.indexOf(k)}px 0/120px 20px"></i>`;

/** The tools above a tab's list, and the list. */
type Sayfa = [arac: Isaret | false, liste: Isaret];

const secimAraci = (): Isaret =>
  h`<div class="parac"><button data-is="secim">${secilen ? "Vazgeç" : h`${simge("sec")}Seç`}</button>${
    secilen &&
    h`<button data-is="hepsi">Tümünü seç</button><button class="sil" data-is="sil">🗑 Sil (${secilen.size})</button>`
  }</div>`;
function mesajSayfasi(): Sayfa {
  const liste = konusmalar();
  return [
    liste.length > 0 && secimAraci(),
    liste.length ? h`${gunlerle(liste, (k) => k.satirlar.at(-1)!.z, mesajSatiri)}` : bos(BOS.mesaj),
  ];
}
function raporSayfasi(hepsi: Posta[]): Sayfa {
  const liste = raporlar({ posta: hepsi }, raporSekme);
  const alt = (k: RaporSekme, ad: string): Secim<RaporSekme> => {
    const p = raporlar({ posta: hepsi }, k);
    return [k, `${ad} (${p.length})`, simge(k), yeniVar(k, p)];
  };
  return [
    h`${secenekler([alt("savas", "Savaş Raporları"), alt("gozcu", "Gözcü Raporları")], raporSekme, "alt")}${liste.length > 0 && secimAraci()}`,
    liste.length ? h`${gunlerle(liste, (p) => p.z, raporSatiri)}` : bos(BOS[raporSekme]),
  ];
}
function yonetimSayfasi(hepsi: Posta[]): Sayfa {
  const liste = hepsi.filter(yonetimMi);
  return [
    h`<div class="parac"><button data-is="yaz">✉ Yönetime yaz</button></div>`,
    h`${liste.length ? gunlerle(liste, (p) => p.z, yonetimSatiri) : bos(BOS.brenvald)}${yazismalar()}`,
  ];
}
const SAYFA: Record<PostaSekme, (hepsi: Posta[]) => Sayfa> = {
  mesaj: mesajSayfasi,
  rapor: raporSayfasi,
  brenvald: yonetimSayfasi,
};

/** Without the reports of battles that the player still watches. */
const gorunenler = (): Posta[] => postalar(BV.yukleOku()).filter((p) => !window.bvSavasSuruyor?.(p));

function icerik() {
  const hepsi = gorunenler();
  const sekmeListesi: Secim<PostaSekme>[] = [
    ["mesaj", `Sohbetler (${konusmalar().length})`, simge("mesaj"), rozet(mesajYeni(), EN_COK_YENI)],
    ["rapor", `Raporlar (${raporlar({ posta: hepsi }).length})`, simge("rapor")],
    ["brenvald", "Brenvald Mail", simge("brenvald"), yeniVar("brenvald", hepsi.filter(yonetimMi))],
  ];
  const [arac, liste] = SAYFA[sekme](hepsi);
  return {
    ad: "Posta Kutusu",
    amblem: "gorsel/mg/menu-mesaj.webp",
    yan: h`${sekmeler(sekmeListesi, sekme)}${arac}`,
    ic: h`<div class="plis">${liste}</div>`,
  };
}

/** What has been shown is no longer new. The rows keep their mark while the window stands. */
function okundu(): void {
  if (sekme === "mesaj") return;
  const yeniler = gorunenler().filter((p) => yeniMi(p) && (sekme === "rapor" || yonetimMi(p)));
  const bakilan = sekme === "rapor" ? raporlar({ posta: yeniler }, raporSekme) : yeniler;
  for (const p of yeniler) {
    const k = postaKimligi(p);
    gosterilen.set(k, gosterilen.get(k) || bakilan.includes(p));
  }
  const kimlikler = new Set(yeniler.filter((p) => p.yeni).map(postaKimligi));
  if (!kimlikler.size) return;
  durumDegistir((d) => {
    for (const p of postalar(d)) if (kimlikler.has(postaKimligi(p))) p.yeni = 0;
  });
}

/** So many deletions the server takes from one player at a time, beside everything else that he does. */
const SIL_GRUP = 15;
const SIL_ARA_MS = 1000;

/** Deletes on the server what lies there too; only what is gone there leaves the mailbox. */
async function raporSil(kimlikler: Set<string>): Promise<void> {
  const cikar = (giden: Posta[]) => {
    const k = new Set(giden.map(postaKimligi));
    durumDegistir((d) => {
      d.posta = postalar(d).filter((p) => !k.has(postaKimligi(p)));
    });
    acikKutu()?.ciz();
  };
  const secili = postalar(BV.yukleOku()).filter((p) => kimlikler.has(postaKimligi(p)));
  const sunucuda = secili.filter((p) => p.veri?.raporId);
  cikar(secili.filter((p) => !p.veri?.raporId));
  let kalan = 0;
  for (let i = 0; i < sunucuda.length; i += SIL_GRUP) {
    if (i) await uyu(SIL_ARA_MS);
    const grup = sunucuda.slice(i, i + SIL_GRUP);
    const sonuc = await Promise.allSettled(grup.map((p) => BV.api("/rapor/sil", { id: p.veri!.raporId! })));
    const giden = grup.filter((_, j) => sonuc[j]!.status === "fulfilled");
    kalan += grup.length - giden.length;
    cikar(giden);
  }
  if (kalan) bilgi(`${kalan} rapor silinemedi (bağlantı): tekrar dene`);
  document.dispatchEvent(new Event("bv-sohbet-yenile"));
}

const bul = (e: HTMLElement): Posta | undefined => postalar(BV.yukleOku()).find((p) => postaKimligi(p) === e.dataset.k);

const EYLEMLER: Record<string, Eylem> = {
  sekme: (e) => bvPosta(e.dataset.k),
  alt(e) {
    raporSekme = e.dataset.k as RaporSekme;
    secilen = null;
  },
  secim() {
    secilen = secilen ? null : new Set();
  },
  sec(e) {
    const k = e.dataset.k!;
    if ((e as HTMLInputElement).checked) secilen?.add(k);
    else secilen?.delete(k);
  },
  hepsi() {
    const liste =
      sekme === "mesaj"
        ? konusmalar().map((x) => x.ad)
        : raporlar({ posta: gorunenler() }, raporSekme).map(postaKimligi);
    secilen = secilen?.size === liste.length ? new Set() : new Set(liste);
  },
  sil() {
    const secili = secilen;
    if (!secili?.size) {
      bilgi("Silmek için kutucukları işaretle");
      return;
    }
    const mesaj = sekme === "mesaj";
    window.bvOnay?.(
      `${secili.size} ${mesaj ? "sohbet" : "rapor"} silinsin mi?`,
      () => {
        secilen = null;
        if (mesaj) for (const ad of secili) konusmaSil(ad);
        acikKutu()?.ciz();
        if (!mesaj) void raporSil(secili);
      },
      "Sil",
    );
  },
  konusma(e) {
    const k = e.dataset.k!;
    if (!secilen) window.bvMesaj?.(k);
    else if (!secilen.delete(k)) secilen.add(k);
  },
  rapor: (e) => window.bvRaporAc?.(bul(e)?.veri),
  paylas(e) {
    const p = bul(e);
    if (p) window.bvRaporPaylas?.(gozcuOzeti(p));
  },
  yaz: () => window.bvDestek?.(),
  git(e, p) {
    p.kapat();
    noktayaGit(Number(e.dataset.x), Number(e.dataset.y));
  },
};

/** What the management has answered comes from the server. */
function yanitlariGetir(p: Pencere): void {
  if (sekme === "brenvald") void yazismaGetir().then((var_) => var_ && sekme === "brenvald" && p.ciz());
}

/** "mesaj", "rapor", "brenvald"; "ayni" draws the open window again; without a wish the news decide. */
export function bvPosta(gorunum?: string): void {
  const BV = window.BV;
  if (!BV) return;
  const pen = acikKutu();
  if (gorunum === "ayni") {
    pen?.ciz();
    if (pen) yanitlariGetir(pen);
    return;
  }
  const istenen = (["mesaj", "rapor", "brenvald"] as const).find((s) => s === gorunum);
  if (istenen !== sekme) secilen = null;
  if (istenen) sekme = istenen;
  else {
    secilen = null;
    const [s, r] = acilacak({ posta: gorunenler() }, mesajYeni()) ?? [sekme];
    sekme = s;
    raporSekme = r ?? raporSekme;
  }
  if (pen) pen.ciz();
  else {
    gosterilen.clear();
    // What stands behind the window tells of new mail, too, and is drawn again: the window itself comes first.
    const cizince = () => requestAnimationFrame(() => setTimeout(okundu));
    kutu = pencereAc("bvposta", icerik, EYLEMLER, { tam: true, cizince });
  }
  yanitlariGetir(pen ?? kutu!);
}

declare global {
  interface Window {
    bvPosta?: typeof bvPosta;
  }
}
