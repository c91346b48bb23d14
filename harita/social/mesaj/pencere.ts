// A conversation between two players. It lies where the mailbox lies, and ‹ leads back there.

import { BV } from "../../core/bv";
import { ADSIZ, aynen, cevir, oyuncuAdi } from "../../core/dil";
import { yayimla } from "../../core/kanca";
import { HAYVANLAR, MESAJ_HARF } from "../../core/kural/sinirlar";
import { bosYazi, saati } from "../../core/yardimci";
import { koordinataGit } from "../../shell/haritaya-git";
import { h, type Isaret } from "../../shell/isaret";
import { basHarf, dugme, yazilan } from "../../shell/parca";
import { type Eylem, type Icerik, pencereAc, pencereBul } from "../../shell/pencere";
import { birKez } from "../../shell/tik";
import { akisYaz } from "../akis";
import { type Giden, gidenler, yenidenGonder } from "../giden";
import { gunlerle } from "../gun";
import { bvCevBag, bvKoorBagla } from "../sohbet/bag";
import { gidenHali, gidenNotu } from "../sohbet/soz";
import {
  bvKisiRes,
  kimligi,
  konusmaAdi,
  konusmaSil,
  mesajVazgec,
  mesajYaz,
  mesajYokla,
  okunduYap,
  resimKaydet,
  satirlari,
  sessizDegistir,
  sessizMi,
} from "./depo";
import type { MesajSatiri } from "./kural";
import "../sohbet/sohbet.css";
import "./mesaj.css";

/** The same words again so soon are one tap too many. */
const CIFT_MS = 1500;

/** Who has no picture gets a companion's, always the same. */
function kisiResmi(ad: string): string {
  const toplam = [...ad].reduce((t, c) => t + c.charCodeAt(0), 0);
  return bvKisiRes(ad) || (window.BV_PORTRE?.[HAYVANLAR[toplam % HAYVANLAR.length]!] ?? "");
}

/** What fits under a picture. Half a number would be somebody else's. */
const kisaAd = (ad: string): string => (ADSIZ.test(ad) ? oyuncuAdi(ad) : [...ad].slice(0, 10).join(""));

interface Kisi {
  ad: string;
  kim: number;
}
function satir({ ben, m, z }: MesajSatiri, { ad }: Kisi, benimAd: string, giden?: Giden): Isaret {
  return h`<div class="soz ${ben && "ben"} ${giden && gidenHali(giden)}"><div><p><b data-cevirme>${ben ? benimAd : oyuncuAdi(ad)}:</b> <span dir="auto" data-cevirme>${bvKoorBagla(m)}</span>${bvCevBag({ ben, m })} <time>${saati(z)}</time></p>${
    giden && gidenNotu(giden, z)
  }</div></div>`;
}
function satirlar(kisi: Kisi): Isaret[] {
  const liste = satirlari(kisi.ad);
  if (!liste.length) return [h`<small class="not">İlk mesajı yaz.</small>`];
  const benimAd = BV.yukleOku().kaleAd || cevir("Sen");
  const yolda = new Map(kisi.kim ? gidenler(kisi.kim).map((g) => [g.z, g]) : []);
  return gunlerle(
    liste,
    (s) => s.z,
    (s) => satir(s, kisi, benimAd, s.ben && yolda.get(s.z)),
  );
}

function icerik({ ad, kim }: Kisi): Icerik {
  const engelli = !!window.bvEngelli?.(ad, kim);
  const resim = kisiResmi(ad);
  const benimResim = window.bvProfilRes?.();
  const yuz = (src: string | undefined, yedek: string, alti: string) =>
    h`<span class="yuz"><i>${yedek}</i>${src && h`<img src="${src}" alt="">`}<small data-cevirme>${alti}</small></span>`;
  const yazamaz = "Engellediğin kişiye yazamazsın";
  return {
    ad: h`<button class="geri" data-is="geri" aria-label="Geri">‹</button>${resim && h`<img src="${resim}" alt="">`}${yazilan(ad)}`,
    yan: h`<div class="parac">${dugme(sessizMi(ad) ? "🔕 Sessizde" : "🔔 Sessize al", { is: "sessiz" })}${dugme(
      engelli ? "Engeli kaldır" : "🚫 Engelle",
      { is: "engel", tur: "tehlike" },
    )}<button class="dg tehlike" data-is="sil" aria-label="Sohbeti sil">🗑</button></div>`,
    ic: h`<div class="konusma"><div class="lis" data-baska></div><div class="yuzler">${yuz(resim, basHarf(ad), kisaAd(ad))}${yuz(benimResim, "🐾", cevir("Sen"))}</div></div>`,
    alt: h`<form data-is="gonder"><input class="gir" maxlength="${MESAJ_HARF}" placeholder="${engelli ? yazamaz : "Mesaj yaz…"}" aria-label="Mesaj yaz…" enterkeyhint="send" autocomplete="off" dir="auto"${engelli && h` disabled`}><button class="gon bv-altin"${engelli && h` disabled`}>Gönder</button></form>${
      !kim && h`<small class="deneme">Deneme kalesi: mesaj yalnız bu telefonda durur, cevap gelmez.</small>`
    }`,
  };
}

/** What was being written when a conversation was left. */
const taslaklar = new Map<string | number, string>();
let sonGiden = { m: "", t: 0 };

export function bvMesaj(verilenAd: string, id?: number, resim?: string): void {
  if (!verilenAd || !window.BV) return;
  pencereBul("bvchat")?.kapat();
  const no = Number(id) || 0;
  const ilkAd = konusmaAdi(verilenAd, no);
  if (resim) resimKaydet(ilkAd, resim);
  const kim = no || kimligi(ilkAd);
  /** The poll may give him his new name while he is on the screen. */
  const kisi = (): Kisi => ({ ad: window.BV_MESAJ_ACIK || ilkAd, kim });
  let sona = true;

  const eylemler: Record<string, Eylem> = {
    geri: () => window.bvPosta?.("mesaj"),
    gonder() {
      const { ad } = kisi();
      const m = alan.value.trim();
      if (bosYazi(m) || window.bvEngelli?.(ad, kim)) return;
      const simdi = { m: `${ad}|${m}`, t: Date.now() };
      if (simdi.m === sonGiden.m && simdi.t - sonGiden.t < CIFT_MS) return;
      sonGiden = simdi;
      alan.value = "";
      alan.focus({ preventScroll: true });
      mesajYaz(ad, kim, m);
      sona = true;
    },
    tekrar: () => yenidenGonder(kim),
    vazgec: birKez((e) => mesajVazgec(kisi().ad, e.dataset.k!, Number(e.dataset.z))),
    sessiz: () => sessizDegistir(kisi().ad),
    engel(_, p) {
      const { ad } = kisi();
      if (window.bvEngelli?.(ad, kim)) return window.bvEngelDegistir?.(ad, kim);
      window.bvOnay?.(
        `${aynen(ad)} engellensin mi? Mesajlarını ve sohbet yazılarını görmezsin.`,
        () => {
          if (!window.bvEngelli?.(ad, kim)) window.bvEngelDegistir?.(ad, kim);
          p.ciz();
        },
        "Engelle",
      );
    },
    sil() {
      const { ad } = kisi();
      window.bvOnay?.(
        `${aynen(ad)} ile sohbet silinsin mi?`,
        () => {
          konusmaSil(ad);
          window.bvPosta?.("mesaj");
        },
        "Sil",
      );
    },
    koor(e, p) {
      p.kapat();
      koordinataGit(Number(e.dataset.x), Number(e.dataset.y));
    },
  };

  const p = pencereAc("bvposta", () => icerik(kisi()), eylemler, {
    tam: true,
    sinif: "onde",
    cizince({ kap }) {
      akisYaz(kap.querySelector(".lis")!, satirlar(kisi()), sona);
      sona = false;
    },
    kapaninca() {
      taslaklar.set(kim || ilkAd, alan.value);
      window.BV_MESAJ_ACIK = "";
    },
  });
  const alan = p.kap.querySelector<HTMLInputElement>(".gir")!;
  alan.value = taslaklar.get(kim || ilkAd) ?? "";
  yayimla({ BV_MESAJ_ACIK: ilkAd, bvMesajListe: p.ciz, bvMesajCiz: p.ciz });
  okunduYap(ilkAd);
  p.kap.querySelector(".palt")!.addEventListener("mousedown", (o) => {
    if ((o.target as Element).closest("button")) o.preventDefault(); // the keyboard stays
  });
  setTimeout(() => {
    if (p.acik() && !alan.disabled) alan.focus({ preventScroll: true });
  }, 120);
  void mesajYokla();
}

declare global {
  interface Window {
    bvMesaj?: typeof bvMesaj;
    /** Draws the lines of the open conversation anew, or all of it. What is being written stays either way. */
    bvMesajListe?: () => void;
    bvMesajCiz?: () => void;
  }
}
