// The management's mail: answers to players, and announcements to all of them.
import { BV } from "../core/bv";
import type { Yanit } from "../core/sozlesme";
import { bilgi } from "../shell/bilgi";
import { h, type Isaret } from "../shell/isaret";
import { alan, dugme } from "../shell/parca";
import { bolum, git, kaydaGit, notCiz, yap } from "./cerceve";
import { duyuruGovdesi, girilen, kaynakAlanlari, kaynakYazisi } from "./form";
import { kimYaz } from "./kart";
import { zamanSoz, zamanYaz } from "./yazi";

type Mesajlar = Yanit<"GET /yonetim/mesajlar">;
type Mesaj = Mesajlar["mesajlar"][number];
const bul = (e: HTMLElement, { mesajlar }: Mesajlar): Mesaj =>
  mesajlar.find(({ id }) => String(id) === e.closest<HTMLElement>("[data-id]")!.dataset.id)!;

const kart = ({ id, kimden, ad, sv, zaman, yazi, cevap, cevapZaman }: Mesaj): Isaret =>
  h`<article class="yo mektup ${cevap ? "bitti" : "acik"}" id="yon-mesaj${id}" data-id="${id}"><b>${kimYaz(kimden, ad, "Oyuncu")}</b><small>${`Sv ${sv} · ${zamanYaz(zaman)}`}</small>
    <p data-cevirme>${yazi}</p>${cevap && h`<p class="cevap">↩ <span data-cevirme>${cevap}</span> (${zamanSoz(cevapZaman)})</p>`}
    <form data-is="cevapla"><input name="cevap" maxlength="600" autocomplete="off" aria-label="Cevap" placeholder="${cevap ? "Yeniden cevap yaz (Brenvald Yönetim olarak gider)" : "Cevap yaz (Brenvald Yönetim olarak gider)"}"><div class="isler"><button class="bv-altin">Cevapla</button><button type="button" class="dg sakin" data-is="oyuncu">Oyuncu</button><button type="button" class="dg tehlike" data-is="sil">Sil</button></div></form></article>`;

/** A deed changes its own row alone: half-written answers to others stay. */
export const mesaj = bolum<Mesajlar>({
  getir: () => BV.yonetim("mesajlar"),
  ciz: ({ mesajlar }) => (mesajlar?.length ? h`<div class="p-liste">${mesajlar.map(kart)}</div>` : notCiz("Mesaj yok")),
  eylemler: {
    cevapla(e, veri, p) {
      const alan = e.querySelector("input")!;
      const yazi = alan.value.trim();
      if (yazi.length < 2) return bilgi("Cevabı yaz");
      const m = bul(e, veri);
      return yap({
        gonder: () => BV.yonetim("mesaj-cevap", { id: m.id, yazi }),
        oldu: "Cevap gönderildi",
        sonra() {
          Object.assign(m, { cevap: yazi, cevapZaman: Date.now() });
          if (alan.value.trim() === yazi) alan.value = "";
          p.ciz();
        },
      });
    },
    oyuncu: (e, veri) => git({ aramaYazi: String(BV.oyuncuNo(bul(e, veri).kimden)), bolum: "oyuncu" }),
    sil(e, veri, p) {
      const { id, kimden, ad } = bul(e, veri);
      return yap({
        soru: "Bu mesaj silinsin mi?",
        kim: { id: kimden, ad: ad || "Oyuncu" },
        evet: "Sil",
        gonder: () => BV.yonetim("mesaj-sil", { id }),
        sonra() {
          veri.mesajlar = veri.mesajlar.filter((m) => m.id !== id);
          p.ciz();
        },
      });
    },
  },
});

export const duyuru = bolum<void>({
  ciz: () =>
    h`<form class="p-form dar" data-is="gonder" novalidate><p class="p-uyari">Haritada kalesi olan BÜTÜN oyuncuların posta kutusuna gider. Geri alınamaz.</p>
      ${alan("Başlık", { ad: "baslik", enCok: 60, ek: h`autocomplete="off"` })}${alan("Duyuru yazısı", { ad: "govde", enCok: 600, satir: 6 })}
      <h3>🎁 Herkese kaynak (isteğe bağlı)</h3>${kaynakAlanlari()}${dugme("Herkese gönder", { tur: "ana" })}</form>`,
  eylemler: {
    gonder(e) {
      const f = girilen(e);
      if (!f) return;
      const govde = duyuruGovdesi(f);
      if (govde.baslik.length < 3 || govde.govde.length < 3) return bilgi("Başlık ve yazı gerekli");
      const hediye = kaynakYazisi(govde);
      return yap({
        soru: `Duyuru bütün oyunculara gönderilsin mi?${hediye && `\nHerkese: ${hediye}`}`,
        evet: "Gönder",
        gonder: () => BV.yonetim("duyuru", govde),
        oldu: ({ adet }) => `${adet} oyuncuya gönderildi`,
        sonra() {
          if (e.isConnected) kaydaGit(); // else he has opened the console anew, and may be writing there
        },
      });
    },
  },
});
