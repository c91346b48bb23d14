// What a scout brings home: a look into a castle, or the reason why there was none.

import { BV } from "../../core/bv";
import { terim } from "../../core/dil";
import { birimleri, birimMi, SAVASANLAR, yenen } from "../../core/kural/birlikler";
import type { Birim, GozcuRaporu, KapaliRapor, KuleGozcuRaporu, Okunan, Rapor, Tuzak } from "../../core/tipler";
import { adet, askerToplam, sayi } from "../../core/yardimci";
import { h } from "../../shell/isaret";
import { bolum, type Deger, type Gorunum, kutular, n, type Okur, rakipAdi, tablo, yer } from "./parca";

const gozcu = { sonuc: "kesif", baslik: "Gözcü Raporu", simge: "🔭" } as const;
const kim = (r: Rapor) => h`<p>${rakipAdi(r)} · Sv ${r.sv ?? "—"}${yer(r)}</p>`;

const kapaliNeden = (r: Okunan<KapaliRapor>): string =>
  r.engel
    ? "🚫 Gözcü Engelleme Taşı: hiçbir şey görülemedi"
    : r.fark
      ? "Gözcü Kulesi farkı çok büyük"
      : "Gözcü Kulesi sizden üst seviyede";
/** What helps: against a stone only the time, when the towers are near enough to each other. */
function kapaliAciklama({ fark, engel, kule }: Okunan<KapaliRapor>): string[] {
  const { GOZ_FARK, KULE_FARK } = BV;
  if (fark)
    return [
      `Gözcü Kulesi farkı en çok ${GOZ_FARK} seviye olabilir (senin kulen Sv ${fark[0]}, onların Sv ${fark[1]}). Kuleni yükselt (🔬).`,
    ];
  if (engel || !kule) return ["Bu kale 24 saatlik Gözcü Engelleme Taşı kullanıyor. Süresi bitince yeniden dene."];
  return [
    `Onların kulesi ${kule[1]} · senin kulen ${kule[0]}. Gözcün içeri bakamadı.`,
    `Kuleni en az ${Math.max(1, sayi(kule[1]) - KULE_FARK)}. seviyeye çıkar (🔬 düğmesi).`,
  ];
}
export function kapaliRapor(r: Okunan<KapaliRapor>): Gorunum {
  const neden = kapaliNeden(r);
  return {
    ...gozcu,
    ust: h`${kim(r)}<p><b>${neden}</b></p>${kapaliAciklama(r).map((a) => h`<p>${a}</p>`)}`,
    govde: h``,
    not: [],
    paylas: [`Gözcü raporu · ${r.ad} (Sv ${r.sv}) ${r.koor ?? ""}`.trimEnd(), neden],
  };
}

/** An alliance's tower. */
export function kuleRaporu(r: Okunan<KuleGozcuRaporu, "tip" | "yer">): Gorunum {
  const { AD } = BV;
  const ordu = r.ordu ?? {};
  const kimler = (simge: string, liste: KuleGozcuRaporu["garnizon"] = []) =>
    liste.length > 0 &&
    tablo(
      [],
      liste.map((k) => [`${simge} ${k.ad}`, n(k.n)]),
    );
  const birimler = DESTEK_SIRA.filter((b) => adet(ordu[b]));
  const kusatan = (r.kusatan ?? []).reduce((t, k) => t + sayi(k.n), 0);
  const garnizon = n(askerToplam(ordu));
  return {
    ...gozcu,
    ust: kim(r),
    kisaca: bolum("KULE", [
      kutular(["Can", `${n(r.can?.[0])} / ${n(r.can?.[1])}`], ["Kalkan", r.kalkanli ? ["AÇIK", "kotu"] : "Yok"]),
      kutular(["Garnizon", garnizon], ["Kuşatan asker", [n(kusatan), kusatan ? "kotu" : ""]]),
    ]),
    govde: h`${bolum("AMBAR", kutular(["Demir", n(r.depo?.[0])], ["Lav", n(r.depo?.[1])]))}${bolum("GARNİZON", [
      birimler.length > 0
        ? tablo(
            [],
            birimler.map((b) => [AD[b], n(ordu[b])]),
          )
        : h`<p class="rn">Kulede asker yok: savunmasız.</p>`,
      kimler("🛡", r.garnizon),
    ])}${kusatan > 0 && bolum("KUŞATANLAR", [kimler("⚔", r.kusatan)])}`,
    not: [!!r.kalkanli && "🛡️ Kalkanı açık: saldırılamaz."],
    paylas: [`Gözcü raporu · ${r.ad} (Sv ${r.sv}) ${r.koor ?? ""}`.trimEnd(), `Garnizon: ${garnizon} asker`],
  };
}

const DOST: Record<string, string> = {
  true: "Dostu kalede: savunmaya katılır.",
  false: "Dostu dışarıda: savunmaya katılmaz.",
};

/** Troops in a place stand in an order of their own. */
const DESTEK_SIRA = birimleri({ koc: 0, at: 0, ari: 0, gergedan: 0, karinca: 0 } satisfies Record<Birim, 0>).map(
  ([b]) => b,
);

export function gozcuRaporu(r: Okunan<GozcuRaporu>, { paylasilan }: Okur): Gorunum {
  const { AD } = BV;
  const gizli = (d: Deger): Deger => (r.kisitli ? "?" : d);
  const say = (b: Birim) => adet(r.sayi?.[b]);
  const yaklasik = (b: Birim) => h`<td>${AD[b]}</td><td>≈ ${n(say(b))}</td>`;
  const toplam = BV.AR_KOD.reduce((t, b) => t + say(b), 0);
  const kalkan = r.kalkanli ? "AÇIK" : r.korumada ? "Yeni oyuncu" : "Yok";
  const dost = DOST[String(r.dostVar)];
  const destek = [sayi(r.destek?.[0]), sayi(r.destek?.[1])];
  const { agir: enCok = "", ar, tuzak, destekOrdu } = r;
  const karsiBirim = yenen(enCok);
  const karsi = karsiBirim && AD[karsiBirim];
  const agir = karsi && birimMi(enCok) && AD[enCok];
  const kimler: { ad: string; n: number }[] = Array.isArray(r.destekKim) ? r.destekKim : [];
  const toplanmamis = r.toplanmamis ?? [0, 0];
  return {
    ...gozcu,
    ust: h`${kim(r)}${
      !!r.kisitli &&
      h`<p>👁 Gözcü Kulesi farkı ${BV.GOZ_TAM}'dan fazla: savunma, araştırma, sur / tuzak ve destek ayrıntısı görülemedi.</p>`
    }`,
    kisaca: bolum("KALE", [
      kutular(
        ["Güç puanı", `≈ ${n(r.guc)}`],
        ["Kale savunması", gizli(n(r.savunma))],
        !paylasilan && ["Senin gücün", n(BV.guc(BV.yukleOku()))],
      ),
      !!dost && h`<p class="rn">${dost}</p>`,
      !!r.kule &&
        h`${kutular(
          ["Gözcü Kulesi", `Sv ${r.kule[1]}`],
          ["Toplam asker", `≈ ${n(toplam)}`],
          ["Hastanede", gizli(n(r.yarali))],
        )}${kutular(
          ["Karınca", gizli(n(r.karinca))],
          ["Kalkan", [kalkan, r.kalkanli ? "kotu" : ""]],
          ["Dost kalede", r.dostVar === undefined ? "?" : r.dostVar ? "Evet" : "Hayır"],
        )}`,
    ]),
    govde: h`${!!ar && bolum("ARAŞTIRMA", kutular(...BV.AR_KOD.map((b) => [AD[b], `Sv ${adet(ar[b])}`] as const)))}${
      !!r.sur &&
      bolum("SUR VE TUZAKLAR", [
        kutular(
          ["Sur", `${n(r.sur[0])} / ${n(r.sur[1])}`],
          ["Durum", r.yanan ? [`🔥 yanıyor ${Math.ceil(r.yanan / 60_000)} dk`, "kotu"] : "sağlam"],
        ),
        !!tuzak &&
          kutular(
            ...Object.entries(BV.TUZAK).map(([k, [ad, simge]]) => [`${simge} ${ad}`, n(tuzak[k as Tuzak])] as const),
          ),
      ])
    }${bolum(
      "KAYNAKLAR",
      tablo(
        ["", "Depoda", "Toplanmamış"],
        [
          ["Demir", n(r.depo?.[0]), `+${n(toplanmamis[0])}`],
          ["Lav", n(r.depo?.[1]), `+${n(toplanmamis[1])}`],
        ],
      ),
    )}${bolum(
      "ORDU",
      h`<table><tr>${yaklasik("koc")}${yaklasik("at")}</tr><tr>${yaklasik("ari")}${yaklasik("gergedan")}</tr></table>${
        !!agir &&
        h`<p class="rn">Ordunun ağırlığı ${terim(agir)}: ${terim(karsi)} ile saldırırsan %25 fazla vurursun.</p>`
      }`,
    )}${bolum("DESTEK ASKERİ", [
      kutular(["Kalede bekleyen", `≈ ${n(destek[0])}`], ["Kapasite", n(destek[1])]),
      !!destekOrdu &&
        destek[0]! > 0 &&
        tablo(
          [],
          DESTEK_SIRA.filter((b) => adet(destekOrdu[b])).map((b) => [AD[b], n(destekOrdu[b])]),
        ),
      kimler.length > 0 &&
        tablo(
          [],
          kimler.map((k) => [`🛡 ${k.ad}`, n(k.n)]),
        ),
    ])}`,
    not: [
      !!r.gercek &&
        (r.kalkanli ? "🛡️ Kalkanı açık: saldırılamaz." : !!r.korumada && "🛡️ Yeni oyuncu korumasında: saldırılamaz."),
      'Karşı tarafa "gözetlendin" bildirimi gitti.',
    ],
    paylas: [
      `Gözcü raporu · ${r.ad} (Sv ${r.sv}) ${r.koor ?? ""}`.trimEnd(),
      `Sürü: ${SAVASANLAR.map((b) => `${AD[b]} ${n(say(b))}`).join(" · ")}`,
      ...(agir ? [`ağırlık ${terim(agir)} → ${terim(karsi)} ile saldır`] : []),
      ...(dost ? [dost] : []),
    ],
  };
}
