// Together on the map: open rallies, and the markers that members see there.
import { BV } from "../../core/bv";
import { koorBul } from "../../core/koor";
import type { IsaretTuru, Toplu } from "../../core/sozlesme";
import { iki, kalanMs, sayi, tr } from "../../core/yardimci";
import { bilgi } from "../../shell/bilgi";
import { h, type Isaret } from "../../shell/isaret";
import { bos, dugme, liste, satir, yazilan } from "../../shell/parca";
import { birKez } from "../../shell/tik";
import { alan, noktaAlanlari, yazilanNokta } from "./alanlar";
import { dz, haritadaGoster, ikIsYap, kalanYaz, listeCiz, listeYukle, type Sekme, veri, yetkiVar } from "./ortak";
import { katilinir } from "./toplu";

const saat = (sn: number): string => {
  const s = Math.max(0, Math.ceil(sn));
  return `${Math.floor(s / 60)}:${iki(s % 60)}`;
};

function topluSatiri(t: Toplu, gecenSn: number): Isaret {
  const zaman =
    t.durum === "yolda" ? `yolda, varış ${saat(sayi(t.varis) - gecenSn)}` : `çıkış ${saat(t.kalan - gecenSn)}`;
  const tasla = t.kisi === 1; // with a rally stone: nobody can join
  return satir({
    ad: h`⚔ ${yazilan(t.hedef)}${` (Sv ${t.hedefSv})`}`,
    yazi: h`${`${tasla ? "Tek Kişilik Brenvald" : `${t.kisi === 3 ? "Küçük Brenvald" : "Brenvald"} · ${t.uyeler.length} kişi`} · kuran `}${yazilan(t.kurucu)}${` · ${tr(sayi(t.asker))} asker · ${zaman}`}`,
    son: katilinir(t)
      ? dz(dugme("Katıl", { is: "topluKatil", veri: { id: t.id }, tur: "ana" }))
      : t.ben
        ? "Katıldın"
        : t.durum !== "yolda" && !tasla && "Dolu",
    hal: t.ben && "secili",
  });
}

export const savas: Sekme = {
  ciz() {
    const { liste: toplular = [], t = Date.now() } = veri.toplu ?? {};
    const gecen = (Date.now() - t) / 1000;
    const koyar = yetkiVar("isaret");
    return h`<section><h3>AÇIK BRENVALDLAR</h3>${liste(
      toplular.map((x) => topluSatiri(x, gecen)),
      "Açık Brenvald yok. Haritada düşman kalesine dokun › Ralli.",
    )}</section>
    <section><h3>HARİTA İŞARETLERİ</h3>
      <p class="p-not">${`R3 ve üstü haritaya en çok ${BV.IK_ISARET_N} işaret koyar (${BV.IK_ISARET_SA} saat durur); ittifak sohbetine de düşer.`}</p>
      <div>${listeCiz("isaretler", (l) =>
        l.length
          ? liste(
              l.map((i) => {
                const [simge, ad] = BV.IK_ISARET_TUR[i.tur] ?? ["📍", ""];
                return satir({
                  resim: h`<i>${simge}</i>`,
                  ad: h`${ad}${i.yazi && h` · ${yazilan(i.yazi)}`}`,
                  yazi: h`${`📍 ${BV.koorGos(i.x, i.y)} · `}${yazilan(i.kim)}${` · ${kalanYaz(kalanMs(i.bitis))} kaldı`}`,
                  son: dz(
                    dugme("Git", { is: "git", veri: { x: i.x, y: i.y } }),
                    koyar &&
                      dugme(h`<span aria-label="İşareti sil">✕</span>`, {
                        is: "sil",
                        veri: { id: i.id },
                        tur: "tehlike",
                      }),
                  ),
                });
              }),
            )
          : bos(koyar ? "İşaret yok. Aşağıdan ilkini koy." : "İşaret yok"),
      )}</div></section>
    ${
      koyar &&
      h`<section id="ikisaret"><h3>Yeni işaret</h3><div class="ikform"><select name="tur" aria-label="İşaret türü">${Object.entries(
        BV.IK_ISARET_TUR,
      ).map(([k, [simge, ad]]) => h`<option value="${k}">${`${simge} ${ad}`}</option>`)}</select>${noktaAlanlari()}
      <input name="yazi" maxlength="40" placeholder="Not (isteğe bağlı)" aria-label="Not" autocomplete="off"></div>
      <div class="ikdug">${dugme("📍 Kalemin yeri", { is: "yerim" })}${dugme("🚩 İşaret koy", { is: "koy", tur: "ana" })}</div></section>`
    }`;
  },
  eylemler: {
    topluKatil(e, p) {
      p.kapat();
      void window.bvTopluKatilNo?.(Number(e.dataset.id));
    },
    git: (e, p) => haritadaGoster(p, Number(e.dataset.x), Number(e.dataset.y)),
    sil: birKez(async (e) => {
      await ikIsYap("isaret-sil", { id: Number(e.dataset.id) });
      await listeYukle("isaretler");
    }),
    yerim(_, p) {
      const yer = window.bvBenimKoor?.();
      if (!yer) {
        bilgi("Kalenin yeri haritada bilinir: harita ekranından dene");
        return;
      }
      const [x, y] = koorBul(BV.koorGos(...yer))!;
      alan(p, "x").value = String(x);
      alan(p, "y").value = String(y);
    },
    async koy(_, p) {
      const nokta = yazilanNokta(p);
      if (!nokta) return;
      const { x, y } = nokta;
      const isaret = { x, y, tur: alan(p, "tur").value as IsaretTuru, yazi: alan(p, "yazi").value.trim() };
      const kondu = await ikIsYap(
        "isaret",
        isaret,
        () => "🚩 İşaret kondu: haritada herkes görür, ittifak sohbetine de yazıldı",
      );
      if (!kondu) return;
      for (const ad of ["x", "y", "yazi"]) alan(p, ad).value = "";
      await listeYukle("isaretler");
    },
  },
};
