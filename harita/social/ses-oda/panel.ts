// The voice room's window: who sits around the fire, and what is written under it. It stands over the game and beside the
// menus, so that castle and map can be played on while people talk.
import { BV } from "../../core/bv";
import { SOHBET_HARF } from "../../core/kural/sinirlar";
import type { SesKisisi } from "../../core/sozlesme";
import { saatYaz } from "../../core/yardimci";
import { ac } from "../../shell/ac";
import { koordinataGit } from "../../shell/haritaya-git";
import { h, type Isaret } from "../../shell/isaret";
import { bos, liste, satir, yazilan } from "../../shell/parca";
import { type Eylem, type Icerik, pencereAc, pencereBul } from "../../shell/pencere";
import { yatay } from "../../shell/yon";
import { akisYaz } from "../akis";
import { sohbetCek, sohbetOku } from "../sohbet/depo";
import { emojiEkle, yazilaniGonder, yazmaBirak, yazmaCiz } from "../sohbet/yazma";
import { ittifakTehditleri, tehditSor } from "../tehdit";
import { kuralSor, odaAyarlari } from "./ayarlar";
import { hediyeGosterisi, yeniHediye } from "./gosteri";
import { hediyeAc } from "./hediye";
import { odaOyuncuKarti } from "./kart";
import { koltuklar } from "./koltuk";
import { KONUSMA, satirlar } from "./konusma";
import { KOLTUK, type OdaTuru } from "./kural";
import {
  koltugaOtur,
  mikDegistir,
  oda,
  odaAc,
  odaDegistir,
  odadanCik,
  odaGizle,
  odaVar,
  odayaGir,
  sesDegistir,
} from "./oda";
import { kisileriAl, kisiSatiri, oturanlarOnce, sayfa } from "./sayfa";
import "./ses-oda.css";

const BASLIK = { ittifak: "İttifak Sohbet Odası", genel: "Genel Sohbet Odası" };
const HAL: Record<string, readonly [sinif: string, yazi: string]> = {
  bagli: ["canli", "Canlı"],
  baglaniyor: ["bekler", "Bağlanıyor"],
};
const EMOJI = [..."😀😂😍😎😢😡👍👏🙏🔥❤💪🎉😴🤔👑"];

/** The stage makes room for what is written. */
let kucuk = false;
let emojiler = false;
/** The player has written, or has come into another room: the lines show their end. */
let sona = false;

/** A picture of a sheet; under it the sign that shows where the sheet is missing. */
const dilim = (sayfa: string, [x, y]: readonly [number, number], simge = ""): Isaret =>
  h`<i class="dilim ${sayfa}">${simge}<img src="gorsel/ses-${sayfa}.webp" alt="" style="left:${-100 * x}%;top:${-100 * y}%"></i>`;
const yuvarlak = (is: string, ad: string, simge: string, yer: readonly [number, number]): Isaret =>
  h`<button type="button" data-is="${is}" aria-label="${ad}">${dilim("yuvarlak", yer, simge)}</button>`;
const tek = (sinif: string, ad: string, simge: string, resim: string, ek?: Isaret): Isaret =>
  h`<button class="${sinif}" ${ek} aria-label="${ad}"><i class="dilim">${simge}<img src="gorsel/${resim}.webp" alt=""></i></button>`;

function durumSatiri(): Isaret {
  const [sinif, yazi] = HAL[oda.bag] ?? ["yok", "Bağlı değil"];
  const { d } = oda;
  const dolu = d?.koltuklar.filter(({ id }) => id).length;
  return h`<p class="hal ${sinif}"><span>${yazi}</span>${d && ` · ${`${dolu}/${d.koltuklar.length} koltuk · ${d.kisi} kişi`}`}${
    sinif === "yok" && h`<button data-is="baglan">Bağlan</button>`
  }</p>`;
}
function sahne(): Isaret {
  const gelen = oda.tur === "ittifak" ? ittifakTehditleri().length : 0;
  return h`<div class="sahne">${durumSatiri()}<div class="kose">${
    oda.tur === "ittifak" &&
    h`<button class="tehdit ${gelen > 0 && "var"}" data-is="tehdit" aria-label="İttifaka gelen saldırılar">⚔${gelen > 0 && h`<b>${gelen}</b>`}</button>`
  }<button class="sira" data-is="sira" aria-label="Sıralama"><img src="gorsel/ses-sira.webp" alt=""><span>Sıra</span></button></div>${(oda.d?.koltuklar.length ?? 0) <= KOLTUK && h`<i class="ates">🔥</i>`}${koltuklar(yatay())}</div>`;
}
function menu(): Isaret {
  const kisi = oda.d?.kisi;
  const giris = (k: string, ad: string, x: number) =>
    h`<button data-is="${k === "genel" || k === "ittifak" ? "oda" : k}" data-k="${k}" aria-current="${k === oda.tur ? "true" : "false"}">${dilim("menu-ik", [x, 0])}<span>${ad}</span></button>`;
  return h`<nav class="menu">${giris("genel", "Sohbet", 0)}${giris("ittifak", "İttifak", 1)}${giris(
    "kisiler",
    kisi ? `${kisi} Kişi` : "Kişiler",
    2,
  )}${giris("ayarlar", "Ayarlar", 3)}<button class="boy" data-is="boy" aria-label="Üst tarafı aç / kapat" aria-expanded="${String(!kucuk)}">${kucuk ? "▾" : "▴"}</button></nav>`;
}
const sutun = (): Isaret =>
  h`<div class="sutun">${yuvarlak("mik", "Mikrofon", "🎤", oda.mik ? [3, 0] : [2, 0])}${yuvarlak("ses", "Ses", "🔊", oda.ses ? [0, 1] : [1, 1])}${yuvarlak("hediye", "Hediye", "🎁", [2, 1])}${tek("", "Dostlar", "👥", "ses-dost", h`data-is="dostlar"`)}${yuvarlak("profil", "Profil", "👤", [1, 0])}${tek("kp", "Sohbeti kapat", "✕", "ps-kapat")}</div>`;

function icerik(): Icerik {
  const yaz = oda.tur === "genel" ? "Genel sohbete yaz…" : "İttifaka yaz…";
  return {
    ad: h`${tek("kp", "Geri", "‹", "ses-geri")}<span>${BASLIK[oda.tur]}</span>${yatay() && menu()}`,
    yan: h`${sahne()}${!yatay() && menu()}`,
    ic: h`<div class="lis" data-baska></div>${sutun()}`,
    alt: h`${emojiler && h`<div class="emojiler">${EMOJI.map((e) => h`<button data-is="emoji" data-k="${e}">${e}</button>`)}</div>`}<form data-is="gonder">${yuvarlak("emojiler", "İfade", "😀", [3, 1])}<input class="gir" maxlength="${SOHBET_HARF}" placeholder="${yaz}" aria-label="${yaz}" enterkeyhint="send" autocomplete="off" dir="auto"><button class="gon" aria-label="Gönder">${dilim("yuvarlak", [0, 2], "➤")}</button></form>`,
  };
}

function odayaGec(tur: OdaTuru): void {
  if (tur === oda.tur || !odaVar(tur)) return;
  const gec = () => {
    sona = true;
    odaDegistir(tur);
    void tehditSor();
  };
  if (!oda.d || oda.d.ben.koltuk < 0) return gec();
  sayfa(
    () => ({
      ad: "Oda değişsin mi?",
      ic: h`<p class="soru">Koltuktan kalkacaksın ve diğer odaya dinleyici olarak geçeceksin.</p>`,
      alt: h`<button class="dg kp">Vazgeç</button><button class="bv-altin" data-is="evet">Evet, geç</button>`,
    }),
    {
      evet(_, p) {
        p.kapat();
        gec();
      },
    },
  );
}

function kisilerAc(): void {
  let kisiler: SesKisisi[] | undefined;
  const p = sayfa(
    () => ({
      ad: kisiler ? `Katılımcılar (${kisiler.length})` : "Katılımcılar",
      ic: kisiler
        ? liste(
            kisiler.map((k) => kisiSatiri(k, { benim: k.id === oda.d?.ben.id })),
            "Şu an kimse yok.",
          )
        : bos("Yükleniyor…"),
    }),
    { kisi: (e) => odaOyuncuKarti(kisiler!.find((k) => String(k.id) === e.dataset.id)!) },
    { tam: true },
  );
  kisileriAl(p, (liste) => {
    kisiler = liste.sort((a, b) => oturanlarOnce(a, b) || BV.ikRutbe(b.rol) - BV.ikRutbe(a.rol));
  });
}

/** Who is on the way to an ally; each row leads to the place. */
function tehditlerAc(): void {
  const gelenler = ittifakTehditleri();
  const yer = (x: number, y: number) =>
    h`<button class="koor" data-is="koor" data-x="${x}" data-y="${y}">📍 ${x}, ${y}</button>`;
  sayfa(
    () => ({
      ad: "⚔ İttifaka gelenler",
      ic: liste(
        gelenler.map(({ tur, sad, sit, sx, sy, ad, x, y, bit }) =>
          satir({
            resim: h`<i>${tur === "gozcu" ? "🔭" : "⚔️"}</i>`,
            ad: h`${tur === "gozcu" ? "Gözcü" : "Saldırı"}: ${
              sx === undefined || sy === undefined
                ? "?"
                : h`${yazilan(`${sit ? `[${sit}] ` : ""}${sad}`)} ${yer(sx, sy)}`
            }`,
            yazi: h`Hedef: ${yazilan(ad)} ${yer(x, y)}`,
            son: saatYaz((bit - Date.now()) / 1000),
          }),
        ),
        "Şu an ittifakına gelen saldırı ya da gözcü yok.",
      ),
    }),
    {
      koor(e) {
        odaGizle();
        koordinataGit(Number(e.dataset.x), Number(e.dataset.y));
      },
    },
    { saat: true },
  );
}

const EYLEMLER: Record<string, Eylem> = {
  ...KONUSMA,
  koltuk(e) {
    const k = oda.d?.koltuklar[Number(e.dataset.no)];
    if (k?.id) odaOyuncuKarti(k);
    else if (k) void koltugaOtur(k.no);
  },
  baglan: odayaGir,
  tehdit: tehditlerAc,
  sira: () => void window.bvSiraAlttan?.("guc"),
  oda: (e) => odayaGec(e.dataset.k as OdaTuru),
  kisiler: kisilerAc,
  ayarlar: odaAyarlari,
  boy() {
    kucuk = !kucuk;
  },
  mik: mikDegistir,
  ses: sesDegistir,
  hediye: () => hediyeAc(),
  profil: () => ac("bvProfil"),
  async dostlar() {
    await window.bvDostlar?.();
    pencereBul("bvdostlar")?.kap.classList.add("odada");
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
};

/** Opens the room; who has come back finds himself where he was. */
export function bvSesPanel(): void {
  if (!window.bvSesOda || pencereBul("bvsesp")) return;
  kucuk = emojiler = false;
  sona = true;
  const govde = document.body.classList;
  const haber = () => document.dispatchEvent(new Event("bv-ses-oda"));
  /** Gifts that were given before he came are not shown. */
  let izliyor = false;
  const sohbetDegisti = () => {
    const hediye = yeniHediye(sohbetOku(), oda.tur);
    if (hediye && izliyor) hediyeGosterisi(hediye);
    p.ciz();
  };
  const ciz = () => p.ciz();
  /** Beside the room the game is touched, as it is; the mark of the open column closes what lies over it. */
  const disari = (o: Event) => {
    const t = o.target as Element;
    if (emojiler && !t.closest(".emojiler,[data-is=emojiler]")) {
      emojiler = false;
      ciz();
    }
    if (yatay() || !t.closest("#bvsag > .mn")) return;
    o.stopPropagation();
    odadanCik();
  };
  let gizlendi = false;
  const p = pencereAc("bvsesp", icerik, EYLEMLER, {
    tam: true,
    sinif: "yanda",
    cizince({ kap }) {
      kap.classList.toggle("sk", kucuk);
      yazmaCiz({ kap }, oda.tur);
      akisYaz(kap.querySelector(".lis")!, satirlar(), sona);
      sona = false;
    },
    kapaninca() {
      yazmaBirak(p);
      document.removeEventListener("bv-sohbet", sohbetDegisti);
      removeEventListener("resize", ciz);
      document.removeEventListener("click", disari, true);
      govde.remove("bvses-acik");
      haber();
      pencereBul("bvsesk")?.kapat();
      if (!gizlendi) odadanCik();
    },
  });
  document.addEventListener("bv-sohbet", sohbetDegisti);
  addEventListener("resize", ciz);
  document.addEventListener("click", disari, true);
  govde.add("bvses-acik");
  haber();
  odaAc({
    ciz,
    konusanlar() {
      for (const e of p.kap.querySelectorAll<HTMLElement>(".koltuk"))
        e.classList.toggle("kon", oda.konusan.has(Number(e.dataset.id)));
    },
    kapat() {
      gizlendi = true;
      p.kapat();
    },
    kuralSor: (kabul) => kuralSor(kabul, () => oda.bag === "yok" && odaGizle()),
    sohbet: () => void sohbetCek(),
  });
  void sohbetCek().then(() => {
    yeniHediye(sohbetOku(), oda.tur);
    izliyor = true;
  });
  void tehditSor();
}

declare global {
  interface Window {
    bvSesPanel?: typeof bvSesPanel;
  }
}
