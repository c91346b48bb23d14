// What battles against castles and against creatures have in common.
import { BV } from "../bv";
import type { Birim, Durum, Ordu, SavasRaporu, SavasSatiri } from "../tipler";
import { adet, tr } from "../yardimci";
import { BIRIMLER } from "./birlikler";

const giden = (d: Durum, ordu: Ordu | null | undefined, b: Birim) =>
  Math.min(adet(d.suru[b]), ordu ? adet(ordu[b]) : adet(d.suru[b]));

/** The troops that march: never more than there are. */
export function gidenOrdu(d: Durum, ordu?: Ordu | null): Ordu {
  return Object.fromEntries(BIRIMLER.map((b) => [b, giden(d, ordu, b)]));
}
/** The body of a battle's mail. */
export function savasOzeti(
  satirlar: readonly SavasSatiri[],
  A: number,
  D: number,
  ganimet: SavasRaporu["ganimet"],
): string {
  const gidenler = satirlar.filter((s) => s.giden > 0);
  const top = (alan: "giden" | "yarali" | "olen") => satirlar.reduce((t, s) => t + s[alan], 0);
  const [dem = 0, ate = 0, , kep = 0] = ganimet;
  return [
    `${tr(top("giden"))} askerle saldırdın (${gidenler.map((s) => `${s.ad} ${tr(s.giden)}`).join(", ")}).`,
    `Saldırı gücün ${tr(A)} · karşı güç ${tr(D)}.`,
    dem || ate ? `Ganimet: +${tr(dem)} Demir, +${tr(ate)} Lav${kep ? `, +${kep} Kara Elmas` : ""}.` : null,
    `Yaralı ${tr(top("yarali"))} · kayıp ${tr(top("olen"))}.`,
  ]
    .filter((s) => s !== null)
    .join("\n");
}
/** Posts a battle's mail with its report, and keeps the report. */
export function raporYaz(d: Durum, rapor: SavasRaporu, baslik: string, govde: string): SavasRaporu {
  BV.postaEkle(
    d,
    `${rapor.kazandi ? "Kazandın" : "Kaybettin"} · ${baslik}`,
    govde,
    rapor.kazandi ? "zafer" : "yenilgi",
    {
      ...rapor,
      tip: "savas",
      gucBen: BV.guc(d),
      kaleBen: d.kale,
    },
  );
  d.rapor = rapor;
  return rapor;
}
