// The rankings: the best players by killed soldiers and by power, the best alliances, and the own place among all.
import { BV } from "../core/bv";
import type { IttifakSirasi, OyuncuSirasi, Siralama } from "../core/sozlesme";
import { tr } from "../core/yardimci";
import { h, type Isaret } from "../shell/isaret";
import { oyuncuAvatar } from "../shell/oyuncu";
import { bos, liste, satir, sekmeler, yazilan } from "../shell/parca";
import { type Icerik, type Pencere, pencereAc } from "../shell/pencere";
import "./siralama.css";

const TURLER = {
  oldurme: {
    ad: "Savaşçı",
    alt: "En çok asker öldüren 50 oyuncu (saldırı + savunma + Brenvald)",
    kupa: "gorsel/ik/kupa-savasci.webp",
  },
  guc: { ad: "Güç", alt: "En güçlü 50 oyuncu", kupa: "gorsel/ik/kupa-guc.webp" },
  ittifak: {
    ad: "İttifak",
    alt: "En güçlü 50 ittifak (üyelerin toplam gücü)",
    kupa: "gorsel/ik/kupa-ittifak.webp",
  },
} as const;
type Tur = keyof typeof TURLER;
type Sira = Siralama<OyuncuSirasi> | Siralama<IttifakSirasi>;

/** One of the best, whoever he is. */
interface Yer {
  resim: Isaret;
  ad: Isaret;
  yazi: Isaret | string;
  deger: string;
  benim: boolean;
  /** A player, whose card a tap opens. */
  id?: number;
}

/** Each ranking as it last came: it stands there at once, and whatever the server answers lands in its own place. */
const gelen = new Map<Tur, Sira | null>();
let tur: Tur = "oldurme";
let pencere: Pencere | undefined;

const noktali = (...parcalar: (string | false | undefined)[]) => parcalar.filter(Boolean).join(" · ");
function oyuncuYeri(o: OyuncuSirasi): Yer {
  const no = BV.benimNo();
  return {
    resim: oyuncuAvatar(o),
    ad: yazilan(o.ad || "?"),
    yazi: o.ittifak ? yazilan(`[${o.ittifak}]`) : "İttifaksız",
    deger: `${tur === "oldurme" ? "☠" : "⚔"} ${tr(o.guc)}`,
    benim: no > 0 && BV.oyuncuNo(o.id) === no,
    id: o.id,
  };
}
const ittifakYeri = (i: IttifakSirasi): Yer => ({
  resim: h`<img class="amblem" src="${BV.amblemSrc(i.amblem) || "gorsel/mg/menu-ittifak.webp"}" alt="">`,
  ad: yazilan(`[${i.kisa}] ${i.ad}`),
  yazi: noktali(`Sv ${i.sv}`, `${i.uye} üye`, !!i.kule && `🗼 ${i.kule}`),
  deger: `⚔ ${tr(i.guc)}`,
  benim: i.id === window.bvIttifakOku?.()?.id,
});
const yerleri = (s: Sira): Yer[] =>
  tur === "ittifak" ? (s.ilk as IttifakSirasi[]).map(ittifakYeri) : (s.ilk as OyuncuSirasi[]).map(oyuncuYeri);

/** The first three, the best in the middle. */
function kursu(ilkUc: readonly Yer[]): Isaret {
  const basamak = (y: Yer | undefined, n: number) => {
    if (!y) return h`<div></div>`;
    const ic = h`${tur !== "ittifak" && h`<i>👑</i>`}${y.resim}<b>${y.ad}</b><small>${y.yazi}</small><span>${y.deger}</span>
      <div class="basamak"><img src="gorsel/mg/sira-${n}.webp" alt=""><em>${n}</em></div>`;
    const sinif = `y${n} ${y.benim ? "benim" : ""}`;
    return y.id
      ? h`<button class="${sinif}" data-is="kisi" data-id="${y.id}">${ic}</button>`
      : h`<div class="${sinif}">${ic}</div>`;
  };
  return h`<div class="kursu">${[2, 1, 3].map((n) => basamak(ilkUc[n - 1], n))}</div>`;
}

function benimSiram(s: Sira): Isaret | string {
  if (s.sira)
    return h`${tur === "ittifak" ? "İttifakının sırası:" : "Senin sıran:"} <b>${tr(s.sira)}</b> / ${tr(s.toplam)}`;
  if (tur === "oldurme") return "Henüz asker öldürmedin: saldır ya da savun";
  if (tur === "guc") return "Sıralamaya girmek için haritada kalen olmalı";
  return window.bvIttifakOku?.() ? "İttifakın henüz sıralamada yok" : "Sıralamaya girmek için bir ittifakta ol";
}

function icerik(): Icerik {
  const s = gelen.get(tur);
  const { ad, alt, kupa } = TURLER[tur];
  const yerler = s ? yerleri(s) : [];
  return {
    ad: `${ad} Sıralaması`,
    amblem: kupa,
    yan: sekmeler(
      (Object.keys(TURLER) as Tur[]).map((t) => [t, TURLER[t].ad, TURLER[t].kupa] as const),
      tur,
    ),
    ic: s
      ? h`<p class="p-not">${alt}</p>${yerler.length > 0 && kursu(yerler.slice(0, 3))}${liste(
          yerler.slice(3).map(({ resim, ad, yazi, deger, benim, id }, i) =>
            satir({
              resim: h`<em>${i + 4}</em>${resim}`,
              ad,
              yazi,
              son: deger,
              hal: benim && "secili",
              ...(id && { is: "kisi", veri: { id } }),
            }),
          ),
        )}`
      : bos(s === null ? "Sıralama alınamadı (bağlantı yok)" : "Yükleniyor…"),
    alt: h`<p class="benim">${s ? benimSiram(s) : s === undefined && "…"}</p>`,
  };
}

async function yukle(t: Tur): Promise<void> {
  try {
    gelen.set(t, await BV.siralama(t));
  } catch {
    if (!gelen.get(t)) gelen.set(t, null);
  }
  pencere?.ciz();
}

export function bvSiralama(istenen?: string): void {
  tur = istenen && Object.hasOwn(TURLER, istenen) ? (istenen as Tur) : "oldurme";
  if (gelen.get(tur) === null) gelen.delete(tur);
  if (pencere?.acik()) pencere.ciz();
  else
    pencere = pencereAc(
      "bvsiralama",
      icerik,
      {
        sekme: (e) => bvSiralama(e.dataset.k),
        kisi(e) {
          const o = (gelen.get(tur) as Siralama<OyuncuSirasi>).ilk.find((o) => String(o.id) === e.dataset.id)!;
          const { id, ad, resim, sv, ittifak } = o;
          window.bvOyuncuProfil?.({ id, ad, resim, sv, ittifak });
        },
      },
      { tam: true },
    );
  void yukle(tur);
}

declare global {
  interface Window {
    bvSiralama?: typeof bvSiralama;
  }
}
