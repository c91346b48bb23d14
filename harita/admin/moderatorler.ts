// Who helps the administrators, and with what.
import { BV } from "../core/bv";
import type { Yanit } from "../core/sozlesme";
import { bilgi } from "../shell/bilgi";
import { h, type Isaret } from "../shell/isaret";
import { dugme, yazilan } from "../shell/parca";
import { bolum, notCiz, yap } from "./cerceve";
import { zamanSoz } from "./yazi";

type Liste = Yanit<"GET /yonetim/moderatorler">;

const kutular = (yetkiler: Liste["yetkiler"], verilen: readonly string[] = []): Isaret =>
  h`<div class="yetkiler" data-baska>${Object.entries(yetkiler).map(
    ([k, ad]) =>
      h`<label><input type="checkbox" name="${k}"${verilen.includes(k) && h` checked`}><span>${ad}</span></label>`,
  )}</div>`;
/** The boxes beside the pressed button. */
const kutulari = (e: Element) => [...e.closest(".yo")!.querySelectorAll<HTMLInputElement>("input[type=checkbox]")];
const secilen = (e: Element): string[] =>
  kutulari(e)
    .filter((k) => k.checked)
    .map((k) => k.name);
const sec = (e: HTMLElement, { liste }: Liste) => liste.find(({ id }) => String(id) === e.dataset.id)!;

/** The account that a typed number means: a player's number, or the account's own. */
const hesapNo = (yazi: string): number => {
  const n = Math.floor(Number(yazi)) || 0;
  return n >= 10_000 ? n - 10_000 : n;
};

export const mod = bolum<Liste>({
  getir: () => BV.yonetim("moderatorler"),
  ciz: ({ yetkiler, liste }) => h`<h3>👮 Yeni moderatör</h3>
    <form class="yo p-form" data-is="yeni"><div class="ara"><input name="no" type="number" inputmode="numeric" placeholder="Oyuncu ID" aria-label="Oyuncu ID"><button type="button" class="dg sakin" data-is="hepsi">Hepsi</button></div>
      ${kutular(yetkiler)}<button class="bv-altin">Moderatör yap</button></form>
    <h3>Moderatörler · ${liste.length}</h3>
    ${
      liste.length
        ? h`<div class="p-liste">${liste.map(
            ({ id, ad, son, yetki }) =>
              h`<article class="yo" id="yo${id}"><b>${ad ? yazilan(ad) : "(kalesiz)"}</b> <span>ID ${BV.oyuncuNo(id)}</span><small>son giriş ${zamanSoz(son)}</small>${kutular(yetkiler, yetki)}<div class="isler">${dugme("Kaydet", { is: "kaydet", veri: { id } })}${dugme("Moderatörlüğü kaldır", { is: "kaldir", veri: { id }, tur: "tehlike" })}</div></article>`,
          )}</div>`
        : notCiz("Henüz moderatör yok")
    }`,
  eylemler: {
    hepsi(e) {
      for (const k of kutulari(e)) k.checked = true;
    },
    yeni(e, { yetkiler: adlar }) {
      const hedefId = hesapNo(e.querySelector<HTMLInputElement>("[name=no]")!.value);
      const yetkiler = secilen(e);
      if (hedefId <= 0) return bilgi("Oyuncu ID yaz");
      if (!yetkiler.length) return bilgi("En az bir yetki seç");
      return yap({
        soru: `ID ${BV.oyuncuNo(hedefId)} moderatör olsun mu?\n${yetkiler.map((k) => adlar[k]).join(", ")}`,
        gonder: () => BV.yonetim("moderator", { hedefId, yetkiler }),
        oldu: "Moderatör yapıldı",
      });
    },
    kaydet(e) {
      const yetkiler = secilen(e);
      return yap({
        gonder: () => BV.yonetim("moderator", { hedefId: Number(e.dataset.id), yetkiler }),
        oldu: "Yetkiler kaydedildi",
      });
    },
    kaldir(e, veri) {
      const kim = sec(e, veri);
      return yap({
        soru: `ID ${BV.oyuncuNo(kim.id)} moderatörlükten çıkarılsın mı?`,
        kim,
        evet: "Kaldır",
        gonder: () => BV.yonetim("moderator", { hedefId: kim.id, yetkiler: [] }),
        oldu: "Moderatörlük kaldırıldı",
      });
    },
  },
});
