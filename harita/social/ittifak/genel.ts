// The first tab: what there is to do today, the alliance at a glance, and its leader's settings.
import { BV } from "../../core/bv";
import { aynen } from "../../core/dil";
import type { Yanit } from "../../core/sozlesme";
import { isim, sayi, tr } from "../../core/yardimci";
import { bilgi } from "../../shell/bilgi";
import { adSor, sayiSor } from "../../shell/diyalog";
import { h, type Isaret, vurgulu } from "../../shell/isaret";
import { cubuk, dugme, rozet, satir, yazilan } from "../../shell/parca";
import { pencereAc } from "../../shell/pencere";
import { type IttifakKaydi, kayitYasi } from "../ittifak-kayit";
import { yardimEt } from "../yardim";
import {
  amblemCiz,
  etiketTemizle,
  ikIsYap,
  ikSor,
  kalanYaz,
  kayit,
  listeAl,
  type Sekme,
  sekmeIkonu,
  veri,
  yetkiVar,
} from "./ortak";
import { katilinir } from "./toplu";

const GUN_MS = 86_400_000;

function bekleyenler(k: IttifakKaydi): Isaret {
  const hazir = listeAl("hedefler")?.filter((g) => g.n >= g.hedef && !g.alindi).length ?? 0;
  const isler = [
    ["savas", "Katılabileceğin Brenvald", veri.toplu?.liste.filter(katilinir).length ?? 0],
    ["hediye", "Kapalı sandık", sayi(k.hediye)],
    ["hedef", "Hazır hedef ödülü", hazir],
    ["uye", "Bekleyen başvuru", yetkiVar("uye") ? (k.basvurular ?? []).length : 0],
  ] as const;
  const satirlar = isler
    .filter(([, , n]) => n > 0)
    .map(([sekme, ad, n]) =>
      satir({ resim: sekmeIkonu(sekme), ad, son: rozet(n) || "", is: "sekme", veri: { k: sekme } }),
    );
  return h`<h3>Bekleyen işler</h3>${satirlar}${!satirlar.length && h`<p class="p-not">Şu an bekleyen iş yok.</p>`}`;
}

const kutu = (deger: string, etiket: string, sinif = ""): Isaret =>
  h`<div class="${sinif}"><b>${deger}</b><small>${etiket}</small></div>`;
function kalkanKutusu(k: IttifakKaydi): Isaret {
  const gecen = kayitYasi();
  const acik = sayi(k.kule?.kalkanMs) - gecen;
  const bekle = sayi(k.kule?.bekleMs) - gecen;
  const bozuk = k.korumam === false && acik > 0;
  return kutu(
    acik > 0 ? kalanYaz(acik) : bekle > 0 ? `⏳ ${kalanYaz(bekle)}` : "Kapalı",
    `🛡️ İttifak kalkanı${bozuk ? " · senin koruman bozuk" : ""}`,
    acik > 0 ? "acik" : "",
  );
}

function ayarlar(k: IttifakKaydi): Isaret {
  const bekle = sayi(k.adBekleMs) - kayitYasi();
  const kapali = bekle > 0 || sayi(k.hazine) < BV.IK_AD_BEDEL;
  return h`<h3>LİDER AYARLARI</h3><div class="ikdug">
    ${dugme("🏳️ Amblem seç", { is: "amblem" })}
    ${dugme(k.onayli ? "🔒 Katılım: başvuruyla" : "🔓 Katılım: herkese açık", { is: "onayli" })}
    ${dugme(`🏰 En az kale seviyesi: Sv ${k.minSv || 1}`, { is: "minSv" })}
    ${dugme(`✏️ Ad / etiket değiştir · 🏦 ${tr(BV.IK_AD_BEDEL)}${bekle > 0 ? ` · ${Math.ceil(bekle / GUN_MS)} gün sonra` : ""}`, { is: "ad", kapali })}
    </div><p class="p-not">${`${BV.IK_AD_GUN} günde bir değişir; bedel hazineden düşer.`}</p>`;
}

function amblemSec(simdiki: string): Promise<string | null> {
  let secilen = simdiki;
  let yanit: string | null = null;
  return new Promise((tamam) => {
    pencereAc(
      "bvikamb",
      () => ({
        ad: "🏳️ İttifak amblemi",
        ic: h`<p class="p-not">Haritada kulende, il hakimiyetinde ve sıralamada görünür.</p><div class="ambler">${BV.IK_AMBLEM.map(
          (a, i) =>
            h`<button data-is="sec" data-k="${a}" aria-label="${`Amblem ${i + 1}`}" aria-pressed="${a === secilen ? "true" : "false"}">${amblemCiz(a, 56)}</button>`,
        )}</div>`,
        alt: h`<button class="dg kp hayir">Vazgeç</button><button class="bv-altin" data-is="kaydet" ${(!secilen || secilen === simdiki) && h`disabled`}>Kaydet</button>`,
      }),
      {
        sec(e) {
          secilen = e.dataset.k!;
        },
        kaydet(_, p) {
          yanit = secilen;
          p.kapat();
        },
      },
      { dar: true, sinif: "bvsor", kapaninca: () => tamam(yanit) },
    );
  });
}

async function adDegistir(): Promise<void> {
  const k = kayit();
  const ad = await adSor("Yeni ittifak adı", k?.ad, 24);
  if (!ad) return;
  if (ad.length < 3) return bilgi("Ad en az 3 harf olmalı");
  const yazilanKisa = await adSor("Yeni kısaltma (2-4 harf)", k?.kisa, 4);
  if (!yazilanKisa) return;
  const kisa = etiketTemizle(yazilanKisa);
  if (kisa.length < 2) return bilgi("Kısaltma 2-4 harf olmalı");
  if (ad === k?.ad && kisa === k.kisa) return;
  const soru = vurgulu(
    `İttifak ${isim(`[${kisa}] ${ad}`)} olacak. Hazineden ${tr(BV.IK_AD_BEDEL)} puan düşer, ${BV.IK_AD_GUN} gün yeniden değiştirilemez.`,
  );
  if (await ikSor(soru, "Değiştir"))
    await ikIsYap("ad", { ad, kisa }, (y) => `✏️ İttifak artık ${aynen(`[${y.kisa}] ${y.ad}`)}`);
}

/** The screen's own button does it where it stands. */
function uyelereYardim(): Promise<void> | void {
  const b = document.getElementById("bvyardim");
  if (b?.offsetWidth) return b.click();
  const yazi = ({ adet, dem }: Yanit<"POST /yardim/et">) =>
    adet > 0
      ? `🤝 ${adet} üyeye yardım ettin${dem > 0 ? ` (+${tr(dem)} Demir)` : ""}`
      : "Şu an yardım bekleyen üye yok";
  return yardimEt(yazi, "Bağlantı yok");
}

export const genel: Sekme = {
  ciz(k) {
    const lider = k.benRol === "Kurucu";
    const [xp, gerek] = [sayi(k.xp), sayi(k.xpGerek)];
    return h`<section>${bekleyenler(k)}
      <div class="ikdug">${dugme("🤝 Üyelere yardım et", { is: "yardim", tur: "ana" })}${dugme("💝 Bağış yap", { is: "sekme", veri: { k: "bagis" } })}${dugme("🚩 Haritada işaretler", { is: "sekme", veri: { k: "savas" } })}</div></section>
      <section><h3>📢 Duyuru ${yetkiVar("duyuru") && h`<button class="bag" data-is="duyuru">✏️ Düzenle</button>`}</h3>
      <p class="duyuru">${k.duyuru ? yazilan(k.duyuru) : "Duyuru yok"}</p></section>
      <section><h3>${`İttifak seviyesi ${k.sv || 1}${gerek > 0 ? ` · ${tr(xp)} / ${tr(gerek)} XP` : " · en üst seviye"}`}</h3>
      ${cubuk(gerek > 0 ? xp / gerek : 1, "altin")}
      <p class="p-not">Bağış seviyeyi yükseltir: her seviye +5 üye yeri ve teknoloji tavanı. 1.000 kaynak = 1 XP + 1 hazine + 1 kişisel puan.</p>
      <div class="ikkut">${kutu(tr(sayi(k.hazine)), "🏦 Hazine")}${kutu(tr(sayi(k.benPuan)), "⭐ Senin puanın")}${
        k.kule ? kutu(`Sv ${k.kule.sv}`, `🗼 Kule · alan ${Math.round(k.kule.r)}`) : kutu("—", "🗼 Kule yok")
      }${kalkanKutusu(k)}</div></section>
      ${yetkiVar("ayar") && h`<section>${ayarlar(k)}</section>`}
      <section><h3>ÜYELİK</h3><div class="ikdug">${
        lider
          ? dugme("⚠ İttifakı dağıt", { is: "dagit", tur: "tehlike" })
          : dugme("🚪 İttifaktan ayrıl", { is: "ayril", tur: "tehlike" })
      }</div>${lider && h`<p class="p-not">Lider ayrılamaz: önce liderliği bir üyeye devret ya da ittifakı dağıt.</p>`}</section>`;
  },
  eylemler: {
    yardim: uyelereYardim,
    async duyuru() {
      const yazi = await adSor("İttifak duyurusu", kayit()?.duyuru, 80);
      if (yazi) await ikIsYap("duyuru", { yazi }, () => "Duyuru kaydedildi");
    },
    async amblem() {
      const amblem = await amblemSec(kayit()?.amblem ?? "");
      if (amblem) await ikIsYap("amblem", { amblem }, () => "🏳️ Amblem kaydedildi");
    },
    onayli: () =>
      ikIsYap("ayar", { onayli: !kayit()?.onayli }, (y) =>
        y.onayli ? "Artık yalnız onayladığın oyuncular katılır" : "İttifak herkese açık",
      ),
    async minSv() {
      const yazi = await sayiSor("Katılmak için en az kale seviyesi (1-50)", kayit()?.minSv || 1, 2);
      if (!yazi) return;
      const minSv = Math.floor(Number(yazi));
      if (!(minSv >= 1 && minSv <= 50)) bilgi("Seviye 1 ile 50 arasında olmalı");
      else await ikIsYap("ayar", { minSv }, () => "En az kale seviyesi kaydedildi");
    },
    ad: adDegistir,
    async dagit() {
      const k = kayit();
      if (!k) return;
      const giden = [k.hazine && `${tr(k.hazine)} hazine puanı`, k.kule && `Sv ${k.kule.sv} kule ve ambarı`].filter(
        Boolean,
      );
      const soru = h`${vurgulu(`${isim(`[${k.kisa}] ${k.ad}`)} dağıtılacak; bütün üyeler ittifaksız kalır.`)}${giden.length > 0 && h`<small>${`Yok olur: ${giden.join(", ")}.`}</small>`}`;
      if (await ikSor(soru, "Dağıt", true)) await ikIsYap("dagit", {}, () => "İttifak dağıtıldı");
    },
    async ayril() {
      const k = kayit();
      if (!k) return;
      const silinen = [k.benPuan && `${tr(k.benPuan)} ittifak puanın`, k.hediye && `${k.hediye} kapalı sandığın`];
      const kaybi = silinen.filter(Boolean).join(", ");
      const soru = h`${vurgulu(`${isim(`[${k.kisa}] ${k.ad}`)} ittifakından ayrılacaksın.`)}<small>${`${kaybi && `Silinir: ${kaybi}. `}Kuledeki askerlerin kalene döner.`}</small>`;
      if (await ikSor(soru, "Ayrıl", true)) await ikIsYap("ayril", {}, () => "İttifaktan ayrıldın");
    },
  },
};
