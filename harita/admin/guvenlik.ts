// What the staff has done, whose castle jumped, and the players' pictures.
import { BV } from "../core/bv";
import type { Yanit } from "../core/sozlesme";
import { h } from "../shell/isaret";
import { dugme, liste, satir } from "../shell/parca";
import { aramaCiz, aranan, bolum, git, notCiz, oyuncuAc, yap, yonHal } from "./cerceve";
import { ayrintiYaz, kimYaz, noYaz } from "./kart";
import { zamanYaz } from "./yazi";

/** So many lines come at once. */
const SAYFA = 300;

export const kayit = bolum<Yanit<"GET /yonetim/kayit">>({
  getir: () => BV.yonetim(`kayit?q=${encodeURIComponent(yonHal().kayitAra)}&sayfa=${yonHal().kayitSayfa}`),
  ciz: ({ kayit: satirlari }) =>
    h`${aramaCiz("Oyuncu ID ya da işlem", yonHal().kayitAra)}${
      satirlari?.length
        ? liste(
            satirlari.map(({ ne, hedef, ayrinti, zaman, kim }) =>
              satir({
                ad: hedef ? `${ne} → ${noYaz(hedef)}` : ne,
                yazi: h`${ayrinti && h`${ayrintiYaz(ne, ayrinti)}\n`}${`${zamanYaz(zaman)} · ${kim ? `yönetici ${noYaz(kim)}` : "Yönetim"}`}`,
              }),
            ),
          )
        : notCiz("Kayıt yok")
    }<div class="isler">${yonHal().kayitSayfa > 0 && dugme("‹ Daha yeni", { is: "sayfa", veri: { n: -1 }, tur: "sakin" })}${
      satirlari?.length === SAYFA && dugme("Daha eski ›", { is: "sayfa", veri: { n: 1 }, tur: "sakin" })
    }</div>`,
  eylemler: {
    ara: (e) => git({ kayitAra: aranan(e), kayitSayfa: 0 }),
    sayfa: (e) => git({ kayitSayfa: yonHal().kayitSayfa + Number(e.dataset.n) }),
  },
});

const supheli = ({ ad, sv, hesapId, ayrinti, zaman }: Yanit<"GET /yonetim/suphe">["liste"][number]) => ({
  ad: kimYaz(hesapId, ad),
  yazi: `Sv ${sv} · ${zamanYaz(zaman)}\n${ayrinti}`,
  veri: { id: hesapId },
});
export const suphe = bolum<Yanit<"GET /yonetim/suphe">>({
  getir: () => BV.yonetim("suphe"),
  ciz: ({ liste: supheler, durdurulan }) =>
    h`${
      !!durdurulan?.length &&
      h`<p class="p-not">Bu kaleler geçen sürede olabileceğinden çok büyümüş: sahipleri oynar, ama başka oyunculara ordu gönderemez. Bak, sonra serbest bırak.</p>${liste(
        durdurulan.map((s) =>
          satir({
            ...supheli(s),
            ac: "oyuncu",
            son: dugme("Serbest bırak", { is: "birak", veri: { id: s.hesapId } }),
          }),
        ),
      )}`
    }<p class="p-not">Sunucunun yakaladığı olağan dışı sıçramalar (yalnız kayıt; kimse engellenmez). Yönetimin gönderdiği kaynaklar sayılmaz.</p>${
      supheler?.length
        ? liste(supheler.map((s) => satir({ ...supheli(s), is: "oyuncu", son: "›" })))
        : notCiz("Şüpheli kayıt yok")
    }`,
  eylemler: {
    oyuncu: (e) => oyuncuAc(Number((e.closest<HTMLElement>("[data-id]") ?? e).dataset.id)),
    birak(e, { durdurulan }) {
      const { hesapId, ad } = durdurulan!.find((s) => String(s.hesapId) === e.dataset.id)!;
      return yap({
        soru: "Bu oyuncu yeniden ordu gönderebilsin mi?",
        kim: { id: hesapId, ad },
        evet: "Serbest bırak",
        gonder: () => BV.yonetim("suphe-kaldir", { hedefId: hesapId }),
        oldu: "Oyuncu serbest",
      });
    },
  },
});

export const resim = bolum<Yanit<"GET /yonetim/resimler">>({
  getir: () => BV.yonetim("resimler"),
  ciz: ({ resimler }) =>
    resimler?.length
      ? h`<div class="resimler">${resimler.map((r) => {
          const adres = BV.resimUrl(r.resim);
          return h`<figure>${adres ? h`<img src="${adres}" alt="" loading="lazy">` : h`<i></i>`}<figcaption>${kimYaz(r.id, r.ad, "Oyuncu")}</figcaption>${!!r.sikayet && h`<small class="kotu">${`🚩 ${r.sikayet} şikâyet`}</small>`}${dugme("Kaldır", { is: "kaldir", veri: { id: r.id }, tur: "tehlike" })}</figure>`;
        })}</div>`
      : notCiz("Yüklenmiş fotoğraf yok"),
  eylemler: {
    kaldir(e, { resimler }) {
      const kim = resimler.find(({ id }) => String(id) === e.dataset.id)!;
      return yap({
        soru: "Bu resim kaldırılsın mı? Oyuncuya bildirim gider.",
        kim,
        evet: "Kaldır",
        gonder: () => BV.yonetim("resim-kaldir", { hedefId: kim.id, resim: kim.resim }),
        oldu: "Resim kaldırıldı",
      });
    },
  },
});
