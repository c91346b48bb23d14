// Armies on their way to the player, as the server lists them, and what is said of them.

import { BV } from "../core/bv";
import { aynen, terim } from "../core/dil";
import type { Gelen } from "../core/sozlesme";
import { iki, kalanMs } from "../core/yardimci";
import type { Tehdit } from "../shell/tehdit";

const TUR: Record<string, Tehdit["tur"]> = { gozcu: "gozcu", mgozcu: "gozcu", maden: "maden", toplu: "toplu" };

export function tehditYap(g: Gelen, simdi: number): Tehdit {
  return {
    gercek: true,
    id: g.id,
    tur: (Object.hasOwn(TUR, g.tur) && TUR[g.tur]) || "ordu",
    hamTur: g.tur,
    ad: g.ad,
    sv: g.sv,
    x: g.x,
    y: g.y,
    ittifak: g.ittifak || "",
    ordu: g.ordu ?? {},
    asker: g.asker || 0,
    kisi: g.kisi || 1,
    dostlu: !!g.dostlu,
    komSv: g.komSv || 0,
    ada: g.ada ?? null,
    t0: simdi - (g.toplamMs - g.kalanMs),
    bitis: simdi + g.kalanMs,
  };
}

/** Scouts of the castle are no danger: every other threat keeps the red frame on. */
export const alarmMi = (t: Tehdit): boolean => t.hamTur !== "gozcu";

interface Uyari {
  bilgi: string;
  baslik: string;
  govde: string;
}
const SALDIRI = ["⚠ Kalene saldırı geliyor!", "Kalen saldırı altında!", "ordusuyla kalene yürüyor."];
const UYARI: Record<string, readonly string[]> = {
  mgozcu: [
    "🔭 Madendeki orduna gözcü geliyor!",
    "Madendeki orduna gözcü geliyor",
    "madendeki ordunu gözetlemeye geliyor.",
  ],
  maden: [
    "⚠ Madendeki orduna saldırı geliyor!",
    "Madendeki ordun saldırı altında!",
    "ordusuyla madendeki orduna yürüyor.",
  ],
  gozcu: ["🔭 Kalene gözcü geliyor!", "Kalene gözcü geliyor", "kaleni gözetlemeye geliyor."],
};
/** For an island, which is named behind them. */
const ADA_UYARI: Record<string, readonly string[]> = {
  saldiri: ["⚠ Adana saldırı geliyor", "Adan saldırı altında!", "ordusuyla adana yürüyor"],
  gozcu: ["🔭 Adana gözcü geliyor", "Adana gözcü geliyor", "adanı gözetlemeye geliyor"],
};
/** What the player is told when a threat comes first in the list. */
export function uyari(t: Tehdit, simdi: number): Uyari {
  const kim = `${aynen(t.ad)} (Sv ${t.sv})`;
  const dk = Math.max(1, Math.ceil((t.bitis - simdi) / 60_000));
  if (t.hamTur === "toplu")
    return {
      bilgi: `⚔ Kalene Brenvald kuruluyor! ${dk} dk sonra yola çıkacak`,
      baslik: "Kalene Brenvald kuruluyor!",
      govde: `${kim} kalene toplu saldırı hazırlıyor: ${dk} dk sonra yola çıkacak. Kalkan aç ya da destek iste.`,
    };
  if (t.ada) {
    const [bilgi, baslik, ne] = ADA_UYARI[t.tur === "gozcu" ? "gozcu" : "saldiri"]!;
    const ada = BV.adaIsim(t.ada);
    return { bilgi: `${bilgi}: ${terim(ada)}`, baslik: baslik!, govde: `${kim} ${ne}: ${terim(ada)}.` };
  }
  const [bilgi, baslik, ne] = (Object.hasOwn(UYARI, t.hamTur) && UYARI[t.hamTur]) || SALDIRI;
  return { bilgi: bilgi!, baslik: baslik!, govde: `${kim} ${ne}` };
}

/** The strip's clock doesn't split minutes into hours: 62:05. */
export function dakika(bitis: number, simdi: number): string {
  const sn = Math.ceil(kalanMs(bitis, simdi) / 1000);
  return `${Math.floor(sn / 60)}:${iki(sn % 60)}`;
}
export const geliyor = (t: Tehdit): string =>
  t.ada
    ? t.tur === "gozcu"
      ? "🔭 Adana gözcü"
      : "⚔ Adana saldırı"
    : t.tur === "gozcu"
      ? "🔭 Gözcü geliyor"
      : "⚔ Saldırı geliyor";

const BASLIK = [
  ["hamTur", "mgozcu", "🔭 MADENE GÖZCÜ"],
  ["tur", "maden", "⚔ MADENE SALDIRI"],
  ["tur", "toplu", "⚔ BRENVALD KURULUYOR"],
  ["tur", "gozcu", "🔭 GÖZCÜ GELİYOR"],
] as const;
export const kartBasligi = (t: Tehdit): string =>
  (t.ada && (t.tur === "gozcu" ? "🔭 ADAYA GÖZCÜ" : "⚔ ADAYA SALDIRI")) ??
  BASLIK.find(([alan, deger]) => t[alan] === deger)?.[2] ??
  "⚔ SALDIRI GELİYOR";
