// Tabs that each show a list of the server: gift chests, weekly goals, relations with other alliances, the log.

import { BV } from "../../core/bv";
import { adlarAynen, tarihDili } from "../../core/dil";
import type { HedefKodu, Iliski } from "../../core/sozlesme";
import { sayi, tr } from "../../core/yardimci";
import { bilgi } from "../../shell/bilgi";
import { h } from "../../shell/isaret";
import { bos, cubukSatiri, dugme, liste, satir, yazilan } from "../../shell/parca";
import { birKez } from "../../shell/tik";
import {
  amblemCiz,
  dz,
  etiketTemizle,
  ikIsYap,
  ikSor,
  kayit,
  kunye,
  listeAl,
  listeCiz,
  listeYukle,
  type Sekme,
  sonGoruldu,
  yetkiVar,
} from "./ortak";

/** One chest, or all that are closed. What was in them comes with the next events. */
async function sandikAc(id?: number): Promise<void> {
  const oldu = await ikIsYap(
    "hediye-ac",
    id ? { id } : {},
    ({ yazi }) => `🎁 ${yazi || "Sandık açıldı"} (posta kutunda)`,
  );
  await listeYukle("hediyeler");
  if (oldu) void BV.olayCek();
}

export const hediye: Sekme = {
  ciz(k) {
    const kapali = listeAl("hediyeler")?.filter((s) => !s.acildi).length ?? sayi(k.hediye);
    return h`<section>${bos(
      h`<b>${`${kapali} kapalı sandık`}</b><br>${`Bir üye mağazadan elmas aldığında bütün üyelere ittifak sandığı düşer (${BV.IK_HEDIYE_GUN} gün içinde aç).`}`,
      { resim: "gorsel/ik/sandik.webp", son: kapali > 0 && dugme("🎁 Hepsini aç", { is: "ac", tur: "ana" }) },
    )}</section><section>${listeCiz("hediyeler", (l) =>
      liste(
        l.map((s) =>
          satir({
            resim: h`<i>${s.tur === "buyuk" ? "🧰" : "🎁"}</i>`,
            ad: s.tur === "buyuk" ? "Büyük sandık" : "Küçük sandık",
            yazi: h`${yazilan(s.kimden)}${` · ${yas(s.z)}`}`,
            son: s.acildi ? "Açıldı" : dz(dugme("Aç", { is: "ac", veri: { id: s.id }, tur: "ana" })),
            hal: s.acildi && "sonuk",
          }),
        ),
      ),
    )}</section>`;
  },
  eylemler: { ac: (e) => sandikAc(Number(e.dataset.id) || undefined) },
};
/** A chest is not online, however young it is. */
const yas = (z: number): string => (Date.now() - z < 300_000 ? "az önce" : sonGoruldu(z));

function odulYazisi(k: string): string {
  const { odul = {}, puan = 0 } = BV.IK_HEDEF.find((x) => x.k === k) ?? {};
  const { dem, ate, urun = {} }: (typeof BV.IK_HEDEF)[number]["odul"] = odul;
  const esyalar = Object.entries(urun).map(([u, n]) => `${n} × ${BV.URUN.find((x) => x.k === u)?.ad ?? u}`);
  const parcalar = [dem && `${tr(dem)} Demir`, ate && `${tr(ate)} Lav`, ...esyalar].filter(Boolean);
  return `🎁 ${parcalar.join(" + ")} · ⭐ ${puan}`;
}
export const hedef: Sekme = {
  ciz: () => h`<p class="p-not">Haftalık ittifak hedefleri (her pazartesi yenilenir). Tamamlanınca HER üye ödülünü bir kez alır.</p>
    <section>${listeCiz("hedefler", (l) =>
      liste(
        l.map((g) => {
          const oldu = g.n >= g.hedef;
          return satir({
            ad: g.ad,
            yazi: odulYazisi(g.k),
            son: dz(
              g.alindi
                ? dugme("Alındı ✓", { kapali: true })
                : oldu
                  ? dugme("Ödülü al", { is: "odul", veri: { k: g.k }, tur: "ana" })
                  : dugme("Sürüyor", { kapali: true }),
            ),
            ek: cubukSatiri("", g.n / g.hedef, `${tr(g.n)} / ${tr(g.hedef)}`, oldu ? "altin" : ""),
            hal: g.alindi && "sonuk",
          });
        }),
      ),
    )}</section>`,
  eylemler: {
    async odul(e) {
      const k = e.dataset.k as HedefKodu;
      const oldu = await ikIsYap("hedef-al", { k }, () => "🏅 Ödül alındı: posta kutuna bak");
      await listeYukle("hedefler");
      if (oldu) void BV.olayCek();
    },
  },
};

const DURUS: Record<Iliski, string> = { dost: "🤝 Dost", savas: "⚔️ Savaş" };
const durus = (d: Iliski | ""): string => (d ? DURUS[d] : "—");

export const diplomasi: Sekme = {
  ciz() {
    const yonetir = yetkiVar("dip");
    return h`<p class="p-not">${"İki ittifak birbirini Dost seçerse birbirine saldıramaz, gözcü gönderemez (haritada yeşil). Savaş tek taraflı ilan edilir (haritada kırmızı)."}</p>
    <section id="ikdip">${
      yonetir
        ? h`<div class="ikform"><input name="kisa" maxlength="4" placeholder="Kısaltma" aria-label="İttifak kısaltması" autocomplete="off" autocapitalize="characters">${dugme("🤝 Dost", { is: "yeni", veri: { tur: "dost" } })}${dugme("⚔️ Savaş", { is: "yeni", veri: { tur: "savas" }, tur: "tehlike" })}</div>`
        : h`<p class="p-not">Diplomasiyi R4 ve R5 yönetir.</p>`
    }</section><section><h3>İLİŞKİLER</h3>${listeCiz("iliski", (l) =>
      liste(
        l.map((o) => {
          const tur = (t: Iliski | "yok", simge: string, ad: string, tehlike?: "tehlike") =>
            dugme(h`<span aria-label="${ad}">${simge}</span>`, {
              is: "iliski",
              veri: { kisa: o.kisa, tur: t },
              tur: tehlike,
            });
          return satir({
            resim: amblemCiz(o.amblem, 32),
            ad: kunye(o),
            yazi: h`${`Biz: ${durus(o.benden)} · Onlar: ${durus(o.ondan)}`}${o.benden === "dost" && o.ondan === "dost" && h`<b class="iyi"> · DOST</b>`}`,
            son:
              yonetir &&
              dz(
                o.benden !== "dost" && tur("dost", "🤝", "Dost"),
                o.benden !== "savas" && tur("savas", "⚔️", "Savaş", "tehlike"),
                !!o.benden && tur("yok", "🕊️", "İlişkiyi bitir"),
              ),
          });
        }),
        yonetir ? "Henüz ilişki yok. İlkini yukarıya kısaltmasını yazarak kur." : "Henüz ilişki yok",
      ),
    )}</section>`;
  },
  eylemler: {
    async yeni(e, p) {
      const alan = p.kap.querySelector<HTMLInputElement>("[name=kisa]")!;
      const kisa = etiketTemizle(alan.value);
      if (kisa.length < 2) return bilgi("İttifak kısaltmasını yaz (2-4 harf)");
      const dost = e.dataset.tur === "dost";
      const soru = h`${yazilan(`[${kisa}]`)} ${
        dost
          ? "ittifakına dostluk önerilsin mi? Onlar da dost seçerse birbirinize saldıramazsınız."
          : "ittifakına savaş ilan edilsin mi?"
      }`;
      if (!(await ikSor(soru, dost ? "Dostluk öner" : "Savaş ilan et", !dost))) return;
      if (!(await ikIsYap("iliski", { kisa, tur: dost ? "dost" : "savas" }, () => "Kaydedildi"))) return;
      alan.value = "";
      await listeYukle("iliski");
    },
    iliski: birKez(async (e) => {
      const { kisa = "", tur } = e.dataset;
      await ikIsYap("iliski", { kisa, tur: tur as Iliski | "yok" });
      await listeYukle("iliski");
    }),
  },
};

const gunu = new Intl.DateTimeFormat(tarihDili(), {
  day: "numeric",
  month: "short",
  hour: "2-digit",
  minute: "2-digit",
});
/** Who may stand in the log. */
const adlar = () => [...(kayit()?.uyeler ?? []), ...(listeAl("iliski") ?? [])].map((x) => x.ad);
export const gunluk: Sekme = {
  ciz: () =>
    listeCiz("gunluk", (l) =>
      liste(
        l.map((x) => satir({ ad: adlarAynen(x.m, adlar), yazi: gunu.format(sayi(x.z)) })),
        "Günlükte kayıt yok. Katılan, ayrılan, yükselen ve kurulan ne varsa buraya yazılır.",
      ),
    ),
};
