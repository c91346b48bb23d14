// The alliance's tower: founding and moving it, its health and who besieges it, garrison, shield, store.

import { BV } from "../../core/bv";
import { aynen } from "../../core/dil";
import { BIRIMLER } from "../../core/kural/birlikler";
import { AMBAR } from "../../core/kural/sinirlar";
import type { GarnizonBirligi, IttifakKulesi } from "../../core/sozlesme";
import { adet, sayi, tr } from "../../core/yardimci";
import { h, type Isaret } from "../../shell/isaret";
import { bos, cubukSatiri, dugme, kaynakSim, liste, satir, yazilan } from "../../shell/parca";
import { birKez } from "../../shell/tik";
import { type IttifakKaydi, kayitYasi } from "../ittifak-kayit";
import { kaynakDugmeleri, noktaAlanlari, verilen, yazilanNokta } from "./alanlar";
import { ode } from "./odeme";
import { dz, haritadaGoster, ikIsYap, ikSor, kalanYaz, kayit, type Sekme, tazele, yetkiVar } from "./ortak";

const resmi = (sv: number): string => `gorsel/ik/kule-${sv >= 8 ? 3 : sv >= 4 ? 2 : 1}.webp`;

function kulesiz(): Isaret {
  const d = BV.yukleOku();
  const { kur, kurAte } = BV.IK;
  return bos(
    h`<b>İttifakının kulesi yok</b><br>${`Kule kalenin yanına kurulur. ~7 kalelik alanı kaplar; alan her seviyede aynı kalır (${Math.round(BV.ikR())} birim yarıçap). Alandaki üye kaleleri kule seviyesi kadar % savunma alır. İttifak kalkanı açılınca BÜTÜN üyeler korunur.`}`,
    {
      resim: resmi(1),
      son: yetkiVar("kule")
        ? dugme(`🗼 Kule kur · ${tr(kur)} Demir + ${tr(kurAte)} Lav`, {
            is: "kuleKur",
            tur: "ana",
            kapali: adet(d.dem) < kur || adet(d.ate) < kurAte,
          })
        : h`<p>Kuleyi R4 ve R5 kurar.</p>`,
    },
  );
}

const git = (kule: IttifakKulesi, yazi: string, sinif = "") =>
  h`<button class="${sinif || "bag"}" data-is="git" data-x="${kule.x}" data-y="${kule.y}">${yazi}</button>`;

function canBolumu(k: IttifakKaydi, kule: IttifakKulesi, gecen: number): Isaret {
  const can = BV.ikKuleCan(kule, gecen);
  const oran = can / Math.max(1, kule.canMax);
  const kusatan = k.kusatan ?? [];
  const yikim = `⚔️ KUŞATMA: ~${BV.dkYaz(Math.ceil(Math.max(0, kule.yikimMs - gecen) / 60_000))} içinde yıkılır!`;
  return h`<section><h3>❤ KULE CANI</h3>${kule.yikim && h`<p class="p-uyari">${yikim}</p>`}
    ${cubukSatiri("", oran, `${tr(can)} / ${tr(kule.canMax)}`, kule.yikim ? "kirmizi" : "")}
    ${
      kusatan.length
        ? h`<h4>Kuşatanlar</h4>${liste(
            kusatan.map((x) =>
              satir({
                ad: yazilan(`[${x.itt}] ${x.ad}`),
                yazi: `${tr(sayi(x.n))} asker kuleyi yıkıyor`,
                son: dz(git(kule, "⚔️ Haritada", "dg tehlike")),
              }),
            ),
          )}<p class="p-not">Haritada kuleye dokun › Kuşatmayı kır ya da Asker yerleştir: kuşatanları yenersen yıkım durur. Kuşatma varken kalkan açılmaz.</p>`
        : h`<p class="p-not">${`Kuşatma yokken can ${BV.IK_ONARIM_SA} saatte dolar. Düşman garnizonu yenerse kuleyi kuşatıp yıkar (en az ${BV.IK_YIKIM_EN_AZ_DK} dk); yıkılınca ambarın %${BV.IK_YAGMA}'u gider.`}</p>`
    }</section>`;
}

const ordusu = (g: GarnizonBirligi): string =>
  BIRIMLER.filter((b) => adet(g.ordu?.[b]))
    .map((b) => `${BV.AD[b]} ${tr(adet(g.ordu[b]))}`)
    .join(", ");
function garnizonBolumu(k: IttifakKaydi, kule: IttifakKulesi): Isaret {
  const g = k.garnizon ?? [];
  const toplam = g.reduce((t, x) => t + adet(x.n), 0);
  return h`<section><h3>${`🗼 GARNİZON (${tr(toplam)} / ${tr(BV.ikGarKap(kule.sv))})`}</h3>${liste(
    g.map((x) =>
      satir({
        ad: h`${yazilan(x.ad)}${x.ben && " · sen"}`,
        yazi: [`${tr(adet(x.n))} asker`, ordusu(x)].filter(Boolean).join(" · "),
        hal: x.ben && "secili",
      }),
    ),
    "Kulede asker yok. Haritada kuleye dokun › 🛡️ Asker yerleştir. Garnizon saldırıları karşılar; geri çağırmak için haritadaki ordu listesini kullan.",
  )}</section>`;
}

function kalkanBolumu(k: IttifakKaydi, kule: IttifakKulesi, gecen: number): Isaret {
  const { kalkanSaat, kalkanBekle } = BV.IK;
  const n = BV.cantaAdet(BV.yukleOku(), "ikalkan");
  const acik = sayi(kule.kalkanMs) - gecen;
  const bekle = sayi(kule.bekleMs) - gecen;
  let ic: Isaret;
  if (acik > 0)
    ic = h`<p class="p-uyari iyi">${`AÇIK · ${kalanYaz(acik)} kaldı`}</p><p class="p-yazi">Bütün üye kaleleri korunuyor. Saldıran ya da gözcü gönderen üyenin yalnız kendi koruması kalkar${
      k.korumam === false && h` — <b class="kotu">senin koruman bozuk</b>`
    }.</p>`;
  else if (bekle > 0)
    ic = h`<p class="p-uyari">${`⏳ ${kalanYaz(bekle)} sonra yeniden açılabilir`}</p><p class="p-yazi">${`Kalkan bitince ${kalkanBekle} saat beklenir.`}</p>`;
  else
    ic = h`<p class="p-yazi"><b>Kapalı</b> ${`· ${kalkanSaat} saat boyunca BÜTÜN üyeleri korur. Bittikten sonra ${kalkanBekle} saat açılamaz. Çantanda: ${n} İttifak Kalkanı.`}</p>${
      yetkiVar("kalkan")
        ? h`<div class="ikdug tek">${dugme(`🛡️ Kalkanı aç (${kalkanSaat} sa)`, { is: "kalkan", tur: "ana", kapali: !n })}</div>${
            !n && h`<p class="p-not">İttifak Kalkanı mağazada ya da ittifak mağazasında (R4+).</p>`
          }`
        : h`<p class="p-not">Kalkanı R4 ve R5 açar.</p>`
    }`;
  return h`<section><h3>🛡️ İTTİFAK KALKANI</h3>${ic}</section>`;
}

function tasimaBolumu(k: IttifakKaydi, kule: IttifakKulesi, gecen: number): Isaret {
  const bekle = sayi(kule.tasiBekleMs) - gecen;
  const kapali = bekle > 0 || sayi(k.hazine) < BV.IK_TASI_BEDEL;
  return h`<section id="iktasi"><h3>🚚 KULEYİ TAŞI</h3>
    <p class="p-yazi">${`Kule bir üye kalesinin yanına (${BV.IK_TASI_YAKIN} birim içine) taşınır. Bedel 🏦 ${tr(BV.IK_TASI_BEDEL)} hazine puanı, ${BV.IK_TASI_SAAT} saatte bir.`}${
      bekle > 0 && h` <b>${`${kalanYaz(bekle)} sonra taşınabilir.`}</b>`
    }</p><div class="ikform">${noktaAlanlari()}</div>
    <div class="ikdug">${dugme("🏰 Kalemin yanına", { is: "tasi", kapali })}${dugme("📍 Bu koordinata", { is: "tasi", veri: { nokta: 1 }, kapali })}</div></section>`;
}

function ambarBolumu(kule: IttifakKulesi): Isaret {
  const enUst = kule.sv >= BV.IK.ust;
  const gerek = BV.ikBedel(kule.sv);
  const kap = (tur: "dem" | "ate", ad: string) =>
    cubukSatiri(
      h`${kaynakSim(tur)} ${ad}`,
      enUst ? 1 : sayi(kule[tur]) / gerek,
      `${tr(sayi(kule[tur]))}${enUst ? "" : ` / ${tr(gerek)}`}`,
      "altin",
    );
  return h`<section><h3>${`📦 KULE AMBARI${enUst ? "" : " (seviye atlatır)"}`}</h3>${kap("dem", "Demir:")}${kap("ate", "Lav:")}
    ${!enUst && kaynakDugmeleri(AMBAR, "ambar", "+")}</section>`;
}

/** Pays, and shows everywhere what has come of it. */
async function odeVeTazele(...a: Parameters<typeof ode>): Promise<void> {
  await ode(...a);
  await tazele(a[0]);
}

export const kule: Sekme = {
  ciz(k) {
    const t = k.kule;
    if (!t) return kulesiz();
    const gecen = kayitYasi();
    const savunma = Math.round(100 * BV.ikAlanSav(t.sv, k.tek));
    return h`<section>${satir({
      resim: resmi(t.sv),
      ad: `Kule Sv ${t.sv}${t.sv >= BV.IK.ust ? " (en üst)" : ""}`,
      yazi: `Alan yarıçapı ${Math.round(t.r)} · alandaki üyelere +%${savunma} savunma`,
      son: git(t, `📍 ${BV.koorGos(t.x, t.y)}`),
    })}</section>${canBolumu(k, t, gecen)}${garnizonBolumu(k, t)}${kalkanBolumu(k, t, gecen)}${
      yetkiVar("kule") && tasimaBolumu(k, t, gecen)
    }${ambarBolumu(t)}`;
  },
  eylemler: {
    git: (e, p) => haritadaGoster(p, Number(e.dataset.x), Number(e.dataset.y)),
    kuleKur: birKez(() => odeVeTazele("kule", BV.IK.kur, BV.IK.kurAte)),
    async kalkan() {
      const { kalkanSaat, kalkanBekle } = BV.IK;
      const soru = `İttifak kalkanı ${kalkanSaat} saat boyunca BÜTÜN üyeleri koruyacak. Bittikten sonra ${kalkanBekle} saat yeniden açılamaz. Açılsın mı?`;
      if (await ikSor(soru, "Kalkanı aç")) await odeVeTazele("kalkan");
    },
    async tasi(e, p) {
      const nokta = e.dataset.nokta ? yazilanNokta(p) : undefined;
      if (nokta === null || !kayit()) return;
      const nereye = nokta ? `📍 ${aynen(nokta.yazi)} koordinatına` : "kalenin yanına";
      const soru = `İttifak kulesi ${nereye} taşınsın mı? Hazineden ${tr(BV.IK_TASI_BEDEL)} puan düşer.`;
      if (!(await ikSor(soru, "Taşı"))) return;
      await ikIsYap("kule-tasi", nokta ? { x: nokta.x, y: nokta.y } : {}, () => "🗼 Kule taşındı");
    },
    ambar: birKez((e) => odeVeTazele("ambar", ...verilen(e))),
  },
};
