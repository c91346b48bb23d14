// Another player's card: who he is, how strong, who fights at his side, and what can be done about him. It stands at once
// with what its caller knows; four requests fill in the rest.
import { BV } from "../../core/bv";
import { aynen } from "../../core/dil";
import type { Yanit } from "../../core/sozlesme";
import { adet, depo, sayi, tr } from "../../core/yardimci";
import { bilgi } from "../../shell/bilgi";
import { ekranAc } from "../../shell/haritaya-git";
import { bizim, h, type Isaret } from "../../shell/isaret";
import { HAYVAN_AD, type OyuncuKimligi, oyuncuAvatar, oyuncuResmi } from "../../shell/oyuncu";
import { koorKopyala } from "../../shell/pano";
import { dugme, type Karo, karolar, satir, yazilan } from "../../shell/parca";
import { type Icerik, pencereAc } from "../../shell/pencere";
import "./kart.css";

/** What the server tells of him; null where it did not. */
interface Gelen {
  guc?: { guc: number; sira: number } | null;
  ozet?: Yanit<"GET /kale/ozet"> | null;
  komutan?: { gorunum: string; sv: number };
  takip?: boolean | null;
}

const bekleyen = (x: unknown): string => (x === undefined ? "…" : "—");

function rakamlar(kim: OyuncuKimligi, { guc, ozet }: Gelen): Karo[] {
  const gucu = guc?.guc ?? kim.guc;
  const korunan = sayi(ozet?.sv, kim.sv ?? 1) <= BV.YENI_KORUMA;
  const hal = ozet?.kalkanli ? "Kalkanlı" : korunan ? "Korumada" : "Açık";
  return [
    ...(kim.id || gucu ? [["panel/amb-guc", gucu === undefined ? bekleyen(guc) : tr(gucu), "Güç"] satisfies Karo] : []),
    ["pr/hbasarim", guc ? `${tr(guc.sira)}.` : bekleyen(guc), "Sıra"],
    ["mg/pk-elmas", ozet ? (ozet.dt ? "Takılı" : "Yok") : bekleyen(ozet), "Dost Kristali", !!ozet?.dt && "iyi"],
    ["panel/amb-kalkan", ozet ? hal : bekleyen(ozet), "Saldırı durumu", !!ozet && (hal === "Açık" ? "kotu" : "iyi")],
  ];
}

/** Companion and commander; a tap shows what they wear. */
function yanindakiler({ ozet, komutan }: Gelen): Isaret {
  const dost = ozet?.dost;
  const kod = dost && Object.hasOwn(HAYVAN_AD, dost.kod) && dost.kod;
  const src = `gorsel/dost/dost-dugme${kod ? `-${kod}` : ""}.webp`;
  return h`<div class="yaninda">${satir({
    resim: h`<img src="${src}" alt="">`,
    ad: "Dost",
    yazi: dost ? `${kod ? HAYVAN_AD[kod]! : "Dost"} · Sv ${adet(dost.sv) || 1}` : "Ekipmanı",
    is: "ekipman",
    veri: { k: "dost" },
  })}${satir({
    resim: komutan ? bizim(BV.komutanImg(komutan.gorunum, "portre")) : "gorsel/pr/sordu.webp",
    ad: "Komutan",
    yazi: komutan ? `${BV.komutanAd(komutan.gorunum)} · Sv ${komutan.sv}` : "Ekipmanı",
    is: "ekipman",
    veri: { k: "komutan" },
  })}</div>`;
}

function icerik(kim: OyuncuKimligi, gelen: Gelen): Icerik {
  const { ozet, takip } = gelen;
  const benim = !!kim.id && kim.id === BV.benimId();
  const bayrak = ozet?.ulke && window.BV_ULKE?.resim(ozet.ulke, 24);
  const ittifak = ozet ? ozet.ittifak : kim.ittifak;
  const yuz = { ...kim, resim: ozet?.resim ?? kim.resim, sv: sayi(ozet?.sv, kim.sv ?? 1) };
  const yuklenmis = !!oyuncuResmi(yuz) && !yuz.resim?.startsWith("av-");
  return {
    ad: h`${bayrak && h`<button data-is="ulke" data-cevirme>${bayrak}</button>`}${kim.ad ? yazilan(kim.ad) : "Oyuncu"}`,
    yan: h`<div class="kimlik">${oyuncuAvatar(yuz)}<div>
      <p>${ittifak ? h`İttifak: <b data-cevirme>${ittifak}</b>` : (ozet || !kim.id) && "İttifaksız"}</p>
      ${kim.unvan && h`<p class="unvan">${kim.unvan}</p>`}
      ${!!kim.id && h`<p><span>${`ID: ${BV.oyuncuNo(kim.id)}`}</span>${ozet?.vip === true && h`<em class="p-cip">VIP</em>`}</p>`}
      ${kim.koor && h`<p><button data-is="koor">📍 ${kim.koor}</button>${kim.yol && h`<span>${kim.yol}</span>`}</p>`}</div></div>`,
    ic: h`${karolar(rakamlar(kim, gelen))}${!!kim.id && yanindakiler(gelen)}${
      yuklenmis && !benim && h`<button class="sikayet" data-is="sikayet">🚩 Resmi şikâyet et</button>`
    }`,
    alt:
      !benim &&
      h`${kim.engelle && dugme("Engelle", { is: "engelle", tur: "tehlike" })}${
        kim.destek && !!kim.id && dugme("🛡 Destek Gönder", { is: "destek" })
      }${
        !!kim.id &&
        takip !== null &&
        dugme(takip ? "Takip ediliyor" : "Takip et", {
          is: "takip",
          tur: takip ? "sakin" : undefined,
          kapali: takip === undefined,
        })
      }${dugme("Mesaj yaz", { is: "mesaj", tur: "ana" })}`,
  };
}

const hataYaz = (yoksa: string) => (e: Error) => bilgi(e.message || yoksa);

export function bvOyuncuProfil(kim: OyuncuKimligi): void {
  if (!window.BV || !kim) return;
  const { id, ad } = kim;
  const gelen: Gelen = {};
  const p = pencereAc("bvoyuncu", () => icerik(kim, gelen), {
    ulke: () => bilgi(aynen(window.BV_ULKE!.ad(gelen.ozet!.ulke!))),
    koor: () => void koorKopyala(kim.koor!),
    ekipman: (e) => window.bvEkipman?.(kim, e.dataset.k as "dost" | "komutan"),
    takip: () =>
      BV.takipEt(id, !gelen.takip).then(({ takip }) => {
        gelen.takip = takip;
        bilgi(takip ? "Takip ediliyor" : "Takip bırakıldı");
        document.dispatchEvent(new Event("bv-takip"));
      }, hataYaz("Olmadı")),
    mesaj(_, p) {
      p.kapat();
      window.bvMesaj?.(ad, id, gelen.ozet?.resim ?? kim.resim);
    },
    destek(_, p) {
      p.kapat();
      if (window.bvDestekAc) return void window.bvDestekAc(id);
      depo.yaz("brenvald_destekhedef", String(id));
      void ekranAc("turkiye.html");
    },
    engelle: (_, p) =>
      window.bvOnay?.(
        `${aynen(ad)} engellensin mi? Yazılarını görmezsin.`,
        () => {
          kim.engelle!();
          p.kapat();
        },
        "Engelle",
      ),
    sikayet: () =>
      window.bvOnay?.(
        "Bu resim uygunsuz mu? Şikâyetin yönetime iletilir.",
        () => void BV.resimSikayet(id).then(() => bilgi("Şikâyetin alındı"), hataYaz("Gönderilemedi")),
        "Şikâyet et",
      ),
  });
  if (!id) {
    Object.assign(gelen, { guc: null, ozet: null });
    p.ciz();
    return;
  }
  /** Each answer is kept with the card that asked for it. */
  const doldur = <A extends keyof Gelen>(alan: A, istek: Promise<Gelen[A]>, yoksa: Gelen[A]) =>
    istek
      .catch(() => yoksa)
      .then((deger) => {
        gelen[alan] = deger ?? yoksa;
        p.ciz();
      });
  void doldur("guc", BV.oyuncuGuc(id), null);
  void doldur(
    "ozet",
    BV.kaleOzet(id).then((o) => (Object.keys(o).length ? o : null)),
    null,
  );
  void doldur(
    "takip",
    BV.takipDurum(id).then(({ takip, kendi }) => (kendi ? null : takip)),
    null,
  );
  void doldur(
    "komutan",
    BV.komutanOyuncu(id).then((k) => {
      const { gorunum, sv } = k?.komutan ?? {};
      return BV.komutanGorunumVar(gorunum) ? { gorunum, sv: adet(sv) } : undefined;
    }),
    undefined,
  );
}

declare global {
  interface Window {
    bvOyuncuProfil?: typeof bvOyuncuProfil;
  }
}
