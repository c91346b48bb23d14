// Reports of battles: the own attack or hunt, the own castle's defence, and a friend's castle that was supported.
import { BV } from "../../core/bv";
import { SAVAS_YERLERI } from "../../core/kural/savas-yerleri";
import type { DestekRaporu, HerSavas, HerSavunma, Okunan, Ordu, SavasRaporu, SavunmaRaporu } from "../../core/tipler";
import { sayi } from "../../core/yardimci";
import { h } from "../../shell/isaret";
import {
  bolum,
  destekler,
  eksi,
  type Gorunum,
  kaleBonusu,
  kaleOrdusu,
  kayiplar,
  kayipSatiri,
  kutular,
  n,
  type Okur,
  ordular,
  ozet,
  rakipAdi,
  rakipKaybi,
  satirlar,
  tablo,
  topla,
  toplular,
  turlar,
  uyari,
  yer,
} from "./parca";

type Saldiri = Okunan<SavasRaporu>;
const sonuc = (r: Partial<HerSavas>) => (r.kazandi ? "zf" : "yn");
const sv = (x: unknown): string => (typeof x === "number" ? String(x) : "—");
const dayandi = (r: Partial<HerSavas>): readonly [string, "iyi" | "kotu"] =>
  r.kazandi ? ["Dayandı", "iyi"] : [r.yer ? "Yenildi" : "Düştü", "kotu"];
const YARALI = "Yaralılar hastanede; kalenden iyileştirebilirsin.";

/** The attacker's troops against those that the reader had there. */
const savunanOrdular = (r: Partial<HerSavunma>, ben: string) =>
  !!r.ordu &&
  ordular(
    { ad: "Saldıran", ordu: r.ordu, bonus: r.bonusO ?? kaleBonusu(sayi(r.sv)) },
    { ad: ben, ordu: r.orduBen, bonus: r.bonusBen },
  );

/** What a beaten army had dug, and who has it now. */
function kazilan({ kazilan: eve, kayip }: Okunan<DestekRaporu, "tip" | "destek">) {
  const kutu = BV.KAYNAK_BIRIM.flatMap((ad, i) => {
    const [gelen, giden] = [sayi(eve?.[i]), sayi(kayip?.[i])];
    if (!gelen && !giden) return [];
    return [[`${ad} · kalene`, [`+${n(gelen)}`, "iyi"]] as const, [`${ad} · yağma`, [eksi(giden), "kotu"]] as const];
  });
  return !!eve && kutu.length > 0 && bolum("KAZILAN", kutular(...kutu));
}

export function destekRaporu(r: Okunan<DestekRaporu, "tip" | "destek">, { ben, paylasilan }: Okur): Gorunum {
  const yeri = SAVAS_YERLERI[r.yer ?? "kale"];
  const sira = r.kazandi ? 0 : 1;
  const asker = topla(satirlar(r), "giden");
  const kalan = sayi(r.kalanSay);
  const kale = `${r.kaleAd ?? ""} · Sv ${sv(r.kaleSv)}`;
  return {
    sonuc: sonuc(r),
    baslik: yeri.rapor[sira],
    simge: "🛡",
    ust: h`<p>${yeri.yer}: ${kale}${yer(r)}</p><p>⚔ Saldıran: ${rakipAdi(r)} · Sv ${sv(r.sv)}</p>${toplular(r)}`,
    kisaca: h`${bolum(
      "KAYIP",
      kutular(["Asker", n(asker)], ["Hastaneye", n(r.yarali)], ["Ölen", n(r.olen)], ["Kalan", n(kalan)]),
    )}${kazilan(r)}`,
    govde: h`${ozet(
      {
        ad: r.ad ?? "",
        alt: `Kale Sv ${sv(r.sv)} · saldıran`,
        dusman: true,
        satirlar: [["Saldırı gücü", n(r.A)], ["Asker", `≈ ${n(r.asker)}`], rakipKaybi(r)],
      },
      {
        ad: ben,
        alt: kale,
        satirlar: [
          [r.yer ? "Savunma gücü" : "Kalenin savunması", n(r.D)],
          [yeri.asker, n(asker)],
          ["Sonuç", dayandi(r)],
        ],
      },
    )}${turlar(r, true, ben)}${kayiplar("KAYIPLAR", r)}${destekler(r)}${savunanOrdular(r, ben)}`,
    not: [
      !r.kazandi
        ? `${r.yer ? "" : "Kale düştü: "}${r.yer ? "Sağ" : "sağ"} kalan ${n(kalan)} asker geri döndü.`
        : kalan > 0
          ? `Kalan ${n(kalan)} asker ${r.yer ? "yerinde" : "savunmada"}.`
          : `${r.yer ? "Birlik" : "Destek birliği"} tükendi.`,
      sayi(r.yarali) > 0 && !paylasilan && YARALI,
    ],
    paylas: [
      `${yeri.paylas[sira]} · ${r.kaleAd} · ${r.ad} (Sv ${sv(r.sv)}) saldırdı`,
      `Hastaneye ${n(r.yarali)} · Ölen ${n(r.olen)} · Kalan ${n(kalan)}`,
    ],
  };
}

function dostNotu(r: Partial<HerSavunma>, paylasilan: boolean): string {
  if (r.dostVar && r.kristal)
    return paylasilan
      ? "Dost Kristali takılıydı: dostu seferdeyken de savundu."
      : "Dost Kristali takılıydı: dostun seferdeyken de savundu.";
  const dost = paylasilan ? "Dostu" : "Dostun";
  if (r.dostVar) return `${dost} kaledeydi ve savundu.`;
  return `${dost} dışarıdaydı: gücü savunmaya katılmadı.${paylasilan ? "" : " Dost Kristali takarsan seferdeyken de savunur."}`;
}

/** Three in ten who fall are dead whatever happens (each kind is rounded by itself); more die only for want of a bed. */
const yatakYoktu = (yarali: number, olen: number): boolean => olen > 0.3 * (yarali + olen) + 3;

export function savunmaRaporu(r: Okunan<SavunmaRaporu>, { ben, paylasilan }: Okur): Gorunum {
  const ada = r.yer === "ada";
  const neresi = ada ? (paylasilan ? "Adası" : "Adan") : paylasilan ? "Kalesi" : "Kalen";
  const nereye = ada ? (paylasilan ? "adasına" : "adana") : paylasilan ? "kalesine" : "kalene";
  const kayip = (i: number) => {
    const x = sayi(r.kayip?.[i]);
    return [eksi(x), x ? "kotu" : "iyi"] as const;
  };
  const yandi = sayi(r.surH) > 0;
  return {
    sonuc: sonuc(r),
    baslik: `${neresi} ${r.kazandi ? "Savunuldu" : ada ? "Yağmalandı" : "Düştü"}!`,
    simge: "⚔",
    ust: h`<p>${rakipAdi(r)} · Sv ${sv(r.sv)} ${nereye} saldırdı${ada && h`: 🏝️ ${r.adaAd ?? ""}${yer(r)}`}</p>${toplular(r)}`,
    kisaca: bolum(
      "KAYIP",
      kutular(["Demir", kayip(0)], ["Lav", kayip(1)], ["Hastaneye", n(r.yarali)], ["Ölen", n(r.olen)]),
    ),
    govde: h`${ozet(
      {
        ad: r.ad ?? "",
        alt: `Kale Sv ${sv(r.sv)} · saldıran`,
        dusman: true,
        satirlar: [
          ["Saldırı gücü", n(r.A)],
          ["Asker", `≈ ${n(r.asker)}`],
          ["Güç puanı", `≈ ${n(r.gucO)}`],
          rakipKaybi(r),
        ],
      },
      {
        ad: ben,
        alt: ada
          ? `🏝️ ${r.adaAd ?? ""}`
          : h`Kale Sv ${sv(r.kaleBen)} · ${r.dostVar ? "dost savundu" : h`<em class="kotu">dost kalede yoktu</em>`}`,
        satirlar: [
          ["Savunma gücü", n(r.D)],
          ["Güç puanı", n(r.gucBen)],
          ["Sonuç", dayandi(r)],
        ],
      },
    )}${turlar(r, true, ben)}${
      !ada &&
      Array.isArray(r.sur) &&
      bolum("SUR", [
        kutular(
          ["Sur", `${n(r.sur[0])} / ${n(r.sur[1])}`],
          ["Sur hasarı", [eksi(sayi(r.surH)), yandi ? "kotu" : ""]],
          ["Tuzak gücü", n(r.tuzakGuc)],
        ),
        yandi && !paylasilan && uyari("🔥 Kalen 30 dakika yanacak: kaledeki 🧱 düğmesinden söndürebilirsin."),
      ])
    }${kayiplar("KAYIPLAR", r)}${destekler(r)}${savunanOrdular(r, ben)}`,
    not: [
      ada ? !sayi(r.D) && "Adada destek askeri yoktu: adayı yalnız onlar savunur." : dostNotu(r, paylasilan),
      r.kazandi
        ? "Saldırı püskürtüldü; saldıran geri çekildi."
        : paylasilan
          ? "Savunması yetmedi."
          : "Savunman yetmedi.",
      r.gercek === false
        ? "Deneme saldırısı: asker ve kaynakların değişmedi."
        : !!r.gercek &&
          yatakYoktu(sayi(r.yarali), sayi(r.olen)) &&
          `Hastanede yer kalmadığı için ${n(r.olen)} asker kaybedildi.`,
    ],
    paylas: [
      `${r.kazandi ? "SAVUNDUM" : "Kalem düştü"} · ${r.ad} (Sv ${sv(r.sv)}) saldırdı`,
      `Saldırı ${n(r.A)} / savunmam ${n(r.D)}`,
    ],
  };
}

function baslikSaldiri(r: Saldiri): string {
  if (r.yaratik) return r.kazandi ? "Av Başarılı!" : "Av Başarısız!";
  return r.kazandi ? SAVAS_YERLERI[r.yer ?? "kale"].alindi : "Saldırı Yenildi!";
}

/** A stone won in battle. */
function tasNotu(r: Saldiri) {
  const { TAS } = BV;
  const tas = typeof r.tas === "string" && Object.hasOwn(TAS, r.tas) ? TAS[r.tas] : undefined;
  return (
    tas &&
    h`<p class="rtas"><img src="gorsel/tas-${r.tas}.webp" alt="">${tas.tur === "sal" ? "Saldırı" : "Savunma"} Taşı +%${tas.yuzde} kazandın: 7 gün geçerli. Profilinden tak.</p>`
  );
}

type TopluSatiri = NonNullable<SavasRaporu["topluListe"]>[number];
function topluTablosu(r: Saldiri) {
  if (!Array.isArray(r.topluListe)) return false;
  const s = r.topluListe;
  const satir = (ad: string, x: Omit<TopluSatiri, "ad" | "kurucu">) => [
    ad,
    n(x.giden),
    [n(x.yarali), "sari"] as const,
    [n(x.olen), "kotu"] as const,
    n(sayi(x.dem) + sayi(x.ate)),
  ];
  const toplam = {
    giden: topla(s, "giden"),
    yarali: topla(s, "yarali"),
    olen: topla(s, "olen"),
    dem: topla(s, "dem"),
    ate: topla(s, "ate"),
  };
  return bolum(
    `BRENVALD RAPORU · ${s.length} kişi${r.topluBonus ? ` · +%${r.topluBonus} güç` : ""}`,
    tablo(
      ["Oyuncu", "Asker", "Hastaneye", "Ölen", "Ganimet"],
      s.map((x) => satir(`${x.kurucu ? "👑 " : ""}${x.ad}`, x)),
      satir("Toplam", toplam),
    ),
  );
}

export function saldiriRaporu(r: Saldiri, { ben, paylasilan }: Okur): Gorunum {
  const { AD, kaleGucu } = BV;
  const gidenler = satirlar(r);
  const yarali = topla(gidenler, "yarali");
  const olen = topla(gidenler, "olen");
  const hedef = r.yaratik ? "Yaratık" : r.hedefAd || "Rakip";
  const ganimet = [sayi(r.ganimet?.[0]), sayi(r.ganimet?.[1])];
  const agir = r.agir && (AD[r.agir as keyof typeof AD] ?? r.agir);
  const giden = Object.fromEntries(gidenler.map((s) => [s.k, s.giden])) as Ordu;
  const rakip = r.yaratik
    ? { ad: "Yaratık", ordu: null, bonus: 100 }
    : {
        ad: "Rakip",
        ordu: r.rakipOrdu ?? kaleOrdusu(sayi(r.sv), r.agir ?? ""),
        bonus: r.rakipBonus ?? kaleBonusu(sayi(r.sv)),
        yaklasik: !r.rakipOrdu,
      };
  return {
    sonuc: sonuc(r),
    baslik: baslikSaldiri(r),
    simge: "⚔",
    ust: h`<p>${r.yaratik ? "Yaratık" : rakipAdi(r, r.hedefAd)} · Sv ${sv(r.sv)}${yer(r)}</p>${tasNotu(r)}`,
    kisaca: bolum(
      "GANİMET",
      kutular(
        ["Demir", `+${n(ganimet[0])}`],
        ["Lav", `+${n(ganimet[1])}`],
        r.yer === "maden" ? ["Gümüş", `+${n(r.ganimet?.[2])}`] : !r.yer && ["Dost tecrübesi", `+${n(r.xp)}`],
      ),
    ),
    govde: h`${ozet(
      {
        ad: ben,
        alt: h`Kale Sv ${sv(r.kaleBen)} · ${r.dostlu === false ? h`<em class="kotu">dost bu orduda yoktu</em>` : `Dost Sv ${sv(r.yoldasSv)}`}`,
        satirlar: [["Saldırı gücü", n(r.A)], ["Asker", n(topla(gidenler, "giden"))], kayipSatiri(yarali, olen)],
      },
      {
        ad: hedef,
        alt: `Sv ${sv(r.sv)}${agir ? ` · ağırlık ${agir}` : ""}`,
        dusman: true,
        satirlar: [
          [r.yaratik ? "Yaratık gücü" : "Savunma gücü", n(r.D)],
          [
            "Güç puanı",
            r.yaratik || r.rakipGuc === 0 ? "—" : r.rakipGuc ? n(r.rakipGuc) : `≈ ${n(kaleGucu(sayi(r.sv)))}`,
          ],
          !!r.rakipDestek && ["Destek askeri", n(r.rakipDestek)],
          rakipKaybi(r),
          ["Sonuç", r.kazandi ? ["Yenildi", "kotu"] : "Dayandı"],
        ],
      },
    )}${!r.yaratik && turlar(r, !!r.turSav, ben)}${ordular({ ad: ben, ordu: giden, bonus: r.bonus }, rakip)}${kayiplar("TAKIM BİLGİSİ", r)}${topluTablosu(r)}`,
    not: [
      sayi(r.kat) > 1 && `Brenvald: ${r.kat} üyenin gücü birleşti.`,
      yarali > 0 && !paylasilan && YARALI,
      yatakYoktu(yarali, olen) && "Hastanede yer kalmadığı için bir kısım asker kaybedildi.",
      !!r.atla && !paylasilan && `Dostun Sv ${sv(r.yoldasSv)} oldu!`,
    ],
    paylas: [
      `${r.kazandi ? "ZAFER" : "Yenilgi"} · ${r.yaratik ? `Yaratık Sv ${sv(r.sv)}` : `${r.hedefAd} (Sv ${sv(r.sv)})`} ${r.koor ?? ""}`.trimEnd(),
      `Saldırı ${n(r.A)} / savunma ${n(r.D)}`,
      `Ganimet +${n(ganimet[0])} / +${n(ganimet[1])} · kayıp ${n(yarali + olen)}`,
    ],
  };
}
