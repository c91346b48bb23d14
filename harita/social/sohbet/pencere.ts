// The chat: a small window over castle and map that leaves the game playable. Everybody's channel and the alliance's.
import { BV } from "../../core/bv";
import { cevir } from "../../core/dil";
import { SOHBET_HARF } from "../../core/kural/sinirlar";
import { depo } from "../../core/yardimci";
import { ac } from "../../shell/ac";
import { bilgi } from "../../shell/bilgi";
import { ekranAc, koordinataGit } from "../../shell/haritaya-git";
import { h, type Isaret } from "../../shell/isaret";
import { secenekler } from "../../shell/parca";
import { bilgiYerlestir, type Eylem, type Pencere, pencereAc, pencereBul } from "../../shell/pencere";
import { yatay } from "../../shell/yon";
import { akisYaz } from "../akis";
import { gunlerle } from "../gun";
import { bvCevBag, ekBaglari, sozYazisi } from "./bag";
import { type Kanal, kanalSec, type SohbetSatiri, sohbetCek, sohbetOku } from "./depo";
import { gidenEylem, soz } from "./soz";
import { emojiEkle, giris, yazilaniGonder, yazmaBirak, yazmaCiz } from "./yazma";

const NOT: Record<Kanal, string> = {
  genel: "Genel: bütün oyuncular görür.",
  ittifak: "İttifak: yalnız ittifak üyelerin görür.",
};
const EMOJI = [..."😀😂😍😎😮😢😡👍👏🙏🔥", "⚔️", "🛡️", "🏰", "💎", "❤️"];
const ACIK = "brenvald_sohbet_acik";

const satir = (s: SohbetSatiri): Isaret =>
  soz(s, h`<span dir="auto" data-cevirme>${sozYazisi(s)}</span>${ekBaglari(s)}${bvCevBag(s)}`);
const not = (metin: string): Isaret => h`<small class="not">${cevir(metin)}</small>`;
function satirlar(): Isaret[] {
  const s = sohbetOku();
  const gorunen = s[s.kanal].filter((x) => x.ben || !window.bvEngelli?.(x.ad, x.kim));
  const sozler = gunlerle(gorunen, (x) => x.z, satir);
  return [not(NOT[s.kanal]), ...(sozler.length ? sozler : [not("Sohbet boş.")])];
}

let buyuk = false;
let emojiler = false;
/** The player has written, or looks at another channel: the list shows its end. */
let sona = false;

function icerik() {
  return {
    ad: h`${secenekler(
      [
        ["genel", "💬 Genel"],
        ["ittifak", "👥 İttifak"],
      ],
      sohbetOku().kanal,
      "kanal",
    )}${!yatay() && h`<button class="boy" data-is="boy">${buyuk ? "⤡ Küçük" : "⤢ Büyük"}</button>`}`,
    ic: h`<div class="lis" data-baska></div>`,
    alt: h`${emojiler && h`<div class="emojiler">${EMOJI.map((e) => h`<button data-is="emoji" data-k="${e}">${e}</button>`)}</div>`}<form data-is="gonder"><button type="button" data-is="emojiler" aria-label="Emoji" aria-expanded="${String(emojiler)}">😀</button><input class="gir" maxlength="${SOHBET_HARF}" placeholder="Mesajını yaz…" aria-label="Mesajını yaz…" enterkeyhint="send" autocomplete="off" dir="auto"><button class="gon bv-altin" aria-label="Gönder">➤</button></form>`,
  };
}

/** Somebody of the chat, as the card wants to know him. */
function kisiAc(e: HTMLElement, p: Pencere): void {
  const { ad = "", k } = e.dataset;
  const kim = Number(k);
  const s = sohbetOku();
  const bulunan = s[s.kanal].find((x) => (x.kim ?? 0) === kim && x.ad === ad);
  if (!ad || ad === "İttifak") return;
  if (bulunan?.ben) return ac("bvProfil");
  const { gad = ad, resim = "", sv = 1, itt: ittifak = "" } = bulunan ?? {};
  const engelle = () => {
    if (!window.bvEngelli?.(gad, kim)) window.bvEngelDegistir?.(gad, kim);
    p.ciz();
  };
  ac("bvOyuncuProfil", { ad: gad, id: kim, resim, sv: sv || 1, ittifak, engelle });
}
function kaldir(sohbetId: number): void {
  window.bvOnay?.(
    "Bu paylaşım sohbetten kaldırılsın mı? (Rapor sende kalır)",
    async () => {
      try {
        await BV.api("/rapor/kaldir", { sohbetId });
        document.dispatchEvent(new Event("bv-sohbet-yenile"));
        bilgi("Paylaşım sohbetten kaldırıldı");
      } catch (e) {
        bilgi((e as Error).message || "Kaldırılamadı");
      }
    },
    "Kaldır",
  );
}
function katil(id: number): void {
  if (id && window.bvTopluKatilNo) void window.bvTopluKatilNo(id);
  else if (window.bvTopluKatil) window.bvTopluKatil();
  else void ekranAc("turkiye.html");
}

const EYLEMLER: Record<string, Eylem> = {
  kanal(e) {
    kanalSec(e.dataset.k as Kanal);
    sona = true;
  },
  boy(_, p) {
    buyuk = !buyuk;
    if (buyuk) setTimeout(() => giris(p).focus(), 30);
  },
  emojiler() {
    emojiler = !emojiler;
  },
  emoji(e, p) {
    emojiler = false;
    emojiEkle(p, e.dataset.k!);
  },
  gonder(_, p) {
    if (yazilaniGonder(p)) sona = true;
  },
  ...gidenEylem(() => sohbetOku().kanal),
  kisi: kisiAc,
  alici: (e) => ac("bvOyuncuProfil", { id: Number(e.dataset.k), ad: e.dataset.ad! }),
  rapor: (e) => window.bvPaylasilanRapor?.(Number(e.dataset.k)),
  kaldir: (e) => kaldir(Number(e.dataset.k)),
  katil(e, p) {
    p.kapat();
    katil(Number(e.dataset.k));
  },
  koor(e, p) {
    p.kapat();
    koordinataGit(Number(e.dataset.x), Number(e.dataset.y));
  },
};

/** The round button opens and closes it; it always begins with what everybody says. */
export function bvSohbetAc(): void {
  const acik = pencereBul("bvchat");
  if (acik) return acik.kapat();
  kanalSec("genel");
  buyuk = emojiler = false;
  const kok = document.documentElement;
  const ciz = () => p.ciz();
  /** A touch beside it is meant for the game; what lies over it came from here. */
  const disari = ({ target }: Event) => {
    if (!(target as Element).closest(".bvkat,#bvserit,#bvbilgi")) p.kapat();
  };
  const p = pencereAc("bvchat", icerik, EYLEMLER, {
    tam: true,
    sinif: "yanda",
    cizince({ kap }) {
      buyuk &&= !yatay();
      kap.classList.toggle("buyuk", buyuk);
      yazmaCiz({ kap }, sohbetOku().kanal);
      akisYaz(kap.querySelector(".lis")!, satirlar(), sona);
      sona = false;
      bilgiYerlestir(); // the window may have grown under the message
    },
    kapaninca() {
      yazmaBirak(p);
      document.removeEventListener("bv-sohbet", ciz);
      removeEventListener("resize", ciz);
      document.removeEventListener("pointerdown", disari, true);
      kok.classList.remove("bv-sohbet-acik");
      depo.yaz(ACIK, "0");
    },
  });
  document.addEventListener("bv-sohbet", ciz);
  addEventListener("resize", ciz);
  document.addEventListener("pointerdown", disari, true);
  const ust = p.kap.firstElementChild!.getBoundingClientRect().top;
  kok.style.setProperty("--bv-sohbet", `${Math.round(innerHeight - ust + 6)}px`);
  kok.classList.add("bv-sohbet-acik");
  depo.yaz(ACIK, "1");
  void sohbetCek();
}

declare global {
  interface Window {
    bvSohbetAc?: typeof bvSohbetAc;
  }
}
