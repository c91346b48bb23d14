// Gifts: a chest of gems for somebody in the room, paid from what the player has bought. Everybody sees it fly.

import type { IstekHatasi } from "../../core/baglanti";
import { BV } from "../../core/bv";
import { cevir, tarihDili } from "../../core/dil";
import { SANDIKLAR } from "../../core/kural/sinirlar";
import type { SesKisisi, Yanit } from "../../core/sozlesme";
import { isim, tr } from "../../core/yardimci";
import { bilgi } from "../../shell/bilgi";
import { h, type Isaret, vurgulu } from "../../shell/isaret";
import { avatar, bos, dugme, liste, miktar, satir, secenekler, yazilan } from "../../shell/parca";
import type { Icerik } from "../../shell/pencere";
import { sohbetCek } from "../sohbet/depo";
import { hediyeGosterisi, sandikResmi } from "./gosteri";
import { botMu, type Elmas, type Kisi } from "./kural";
import { oda, odaHata } from "./oda";
import { kisileriAl, kisiSatiri, oturanlarOnce, sayfa } from "./sayfa";

type Gecmis = Yanit<"GET /hediye/gecmis">;
type Sekme = "alinan" | "gonderilen";
const SEKMELER: Record<Sekme, { ad: string; yok: string }> = {
  alinan: { ad: "Aldıklarım", yok: "Henüz hediye almadın." },
  gonderilen: { ad: "Gönderdiklerim", yok: "Henüz hediye göndermedin." },
};
let sekme: Sekme = "alinan";

const SAAT = new Intl.DateTimeFormat(tarihDili(), { hour: "2-digit", minute: "2-digit" });
const GUN = new Intl.DateTimeFormat(tarihDili(), { day: "numeric", month: "short" });
const zamanYaz = (z: number): string =>
  (new Date(z).toDateString() === new Date().toDateString() ? SAAT : GUN).format(z);

const alabilir = ({ id }: Pick<Kisi, "id">): boolean => !!id && !botMu(id) && id !== oda.d?.ben.id;

function gecmisCiz(g: Gecmis | string | undefined): Isaret {
  if (typeof g !== "object") return bos(g ?? "Yükleniyor…");
  return liste(
    g[sekme].map(({ ad, resim, zaman, elmas }) =>
      satir({
        resim: avatar(window.bvResimSrc?.(resim), undefined, ad),
        ad: yazilan(ad),
        yazi: zamanYaz(zaman),
        son: miktar("elmas", elmas),
      }),
    ),
    SEKMELER[sekme].yok,
  );
}
function icerik(kime: Kisi | undefined, g: Gecmis | string | undefined): Icerik {
  return {
    ad: "🎁 Hediye",
    yan: h`<p class="p-not">${kime ? h`Kime: <b>${yazilan(kime.ad)}</b>` : "Sandığa dokun, kime göndereceğini seç"}</p>
      <div class="sandiklar">${SANDIKLAR.map(
        (n) =>
          h`<button data-is="sandik" data-n="${n}"><img src="${sandikResmi(n)}" alt="">${miktar("elmas", n)}</button>`,
      )}</div>${
        typeof g === "object" &&
        h`<p class="p-not">${`Hediye hakkın: ${tr(g.hak)} 💎 · Bu hafta: ${tr(g.hafta)} / ${tr(g.haftaSinir)}`}</p>`
      }`,
    ic: h`${secenekler(
      (Object.keys(SEKMELER) as Sekme[]).map((k) => [k, SEKMELER[k].ad] as const),
      sekme,
    )}${gecmisCiz(g)}`,
  };
}

export function hediyeAc(kime?: Kisi): void {
  if (kime && !alabilir(kime)) return bilgi("Bu oyuncuya hediye gönderilemez");
  let gecmis: Gecmis | string | undefined;
  const p = sayfa(
    () => icerik(kime, gecmis),
    {
      secenek(e) {
        sekme = e.dataset.k as Sekme;
      },
      sandik(e) {
        const elmas = Number(e.dataset.n) as Elmas;
        const hak = typeof gecmis === "object" ? gecmis.hak : elmas;
        if (hak >= elmas) return kime ? onayla(kime, elmas) : kimeSor(elmas);
        bilgi(
          hak > 0
            ? "Hediye hakkın yetmiyor: yalnız satın aldığın elmasla hediye gönderebilirsin"
            : "Hediye göndermek için önce mağazadan elmas satın almalısın",
        );
      },
    },
    { tam: true },
  );
  void BV.hediyeGecmis()
    .catch((e: Error) => e.message || "Bağlantı yok")
    .then((g) => {
      gecmis = g;
      p.ciz();
    });
}

function kimeSor(elmas: Elmas): void {
  let kisiler: SesKisisi[] | undefined;
  const p = sayfa(
    () => ({
      ad: "🎁 Kime gönderilsin?",
      ic: kisiler
        ? liste(
            kisiler.map((k) => kisiSatiri(k, { son: miktar("elmas", elmas) })),
            "Odada hediye gönderebileceğin kimse yok. Sohbette birinin adına dokunup Hediye'yi de seçebilirsin.",
          )
        : bos("Yükleniyor…"),
    }),
    { kisi: (e) => onayla(kisiler!.find((k) => String(k.id) === e.dataset.id)!, elmas) },
    { tam: true },
  );
  kisileriAl(p, (liste) => {
    kisiler = liste.filter(alabilir).sort(oturanlarOnce);
  });
}

function onayla({ id, ad }: Pick<Kisi, "id" | "ad">, elmas: Elmas): void {
  let gidiyor = false;
  sayfa(
    () => ({
      ad: "🎁 Hediye gönderilsin mi?",
      ic: h`<div class="p-tanitim"><img src="${sandikResmi(elmas)}" alt=""></div><p class="soru">${vurgulu(`${isim(ad)} adlı oyuncuya ${isim(cevir(`${tr(elmas)} Elmas`))} sandığı gönderilecek. Geri alınamaz.`)}</p>`,
      alt: h`${!gidiyor && h`<button class="dg kp">Vazgeç</button>`}${dugme(gidiyor ? "Gönderiliyor…" : "Gönder", { is: "gonder", tur: "ana", kapali: gidiyor })}`,
    }),
    {
      async gonder(_, p) {
        gidiyor = true;
        p.ciz();
        try {
          await BV.hediyeGonder(id, elmas, oda.tur);
          p.kapat();
          hediyeGosterisi({ alici: id, aad: ad, elmas });
          setTimeout(() => void sohbetCek(), 400);
        } catch (e) {
          gidiyor = false;
          odaHata(e as IstekHatasi);
        }
      },
    },
  );
}
