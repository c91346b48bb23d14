import { BV } from "./bv";
import { disariCevir, terim } from "./dil";
import { kopru, kopruVar } from "./kopru";
import { BINA_ADI, birimMi } from "./kural/birlikler";
import type { Bina, Durum } from "./tipler";
import { adet, sayi, tr } from "./yardimci";

/** Who looks at the game needs no message about what ends within these 20 seconds. */
const ESIK_MS = 20_000;

interface Bildirim {
  /** Names the job. */
  i: string;
  t: number;
  b: string;
  y: string;
}

function planla(d: Durum): Bildirim[] {
  const plan: Bildirim[] = [];
  const sinir = Date.now() + ESIK_MS;
  const ekle = (i: string, bitis: unknown, b: string, y: string) => {
    if (sayi(bitis) > sinir) plan.push({ i, t: Math.round(bitis as number), b: disariCevir(b), y: disariCevir(y) });
  };
  const sirada: Partial<Record<string, number>> = {};
  for (const { kod, bitis } of BV.insaatlar(d)) {
    if (!kod) continue;
    if (kod === "kale") {
      const baslik = `🏰 Kalen ${adet(d.kale) + 1}. seviye oldu!`;
      ekle("ins-kale", bitis, baslik, "Kale yükseltmesi bitti. Yeni binalar ve seviyeler açıldı, gel bak.");
      continue;
    }
    sirada[kod] = (sirada[kod] ?? adet(d.bina?.[kod as Bina])) + 1;
    const ad = (BINA_ADI as Partial<Record<string, string>>)[kod];
    const govde = `${terim(ad ?? "Binan")} ${sirada[kod]}. seviyeye yükseldi.`;
    ekle(`ins-${kod}`, bitis, `🔨 ${terim(ad ?? "Bina")} inşaatı bitti`, govde);
  }
  for (const [kod, is] of Object.entries(d.kuyruk ?? {}))
    if (is) {
      const govde = `${tr(adet(is.adet))} ${terim(birimMi(kod) ? BV.AD[kod] : "asker")} ordunda hazır.`;
      ekle(`egt-${kod}`, is.bitis, "⚔️ Asker eğitimi bitti", govde);
    }
  for (const [kod, is] of Object.entries(d.arQ ?? {}))
    if (is) ekle(`ar-${kod}`, is.bitis, "🔬 Araştırma bitti", "Araştırman tamamlandı, yenisini başlat.");
  const kule = d.bilQ?.tur === "kule";
  ekle(
    "bil",
    d.bilQ?.bitis,
    kule ? "🗼 Gözcü Kulesi yükseltmesi bitti" : "🔬 Araştırma bitti",
    "İş tamamlandı, kalene gel.",
  );
  ekle("dst", d.dstQ?.bitis, "🛡️ Destek Merkezi yükseltmesi bitti", "Destek Merkezi bir seviye yükseldi.");
  const iyi = "Hastanedeki yaralı askerlerin ordusuna döndü.";
  ekle("iyi", d.iyilesme?.bitis, "🏥 Askerlerin iyileşti", iyi);
  return plan;
}

let son = "";
/** Gives the phone app the ends of all running jobs; its list replaces the one before. */
export function bildirimPlanla(d: Durum): void {
  if (!d || !kopruVar("zamanla")) return;
  try {
    const plan = JSON.stringify(planla(d));
    if (plan === son) return;
    son = plan;
    kopru("zamanla", plan);
  } catch {}
}
