// The line around the home seas, on their open side only, and the names of the seas.
import { GORUNME, type Nokta } from "../dunya/koordinat";
import { MV_KM, MV_YAZI } from "../dunya/mavi-vatan";
import { icinde } from "../dunya/uzam";
import { pencere } from "../engine/cozunurluk";
import { M } from "../engine/ortak";
import type { Ressam, ZeminSahnesi } from "../engine/ressam";
import { yaziTipi } from "../engine/yazi";

const ALT_YAZI = "M A V İ   V A T A N";
/** A point this near to land, in km, belongs to the coast. */
const KIYI = 38;

/** The western seas' edges between two points away from land; made when the outlines of the land are there. */
let kenarlar: [Nokta, Nokta][] | undefined;
/**
 * A corner is open when neither it nor any of eight probes on a circle of `KIYI` km around it
 * falls inside an outline of `M.IL`. An edge stays only if both its corners are open, so one
 * corner near the coast drops the two edges that meet there.
 */
function acikKenarlar(): [Nokta, Nokta][] {
  const halka = MV_KM[0]!;
  const noktalar = Array.from({ length: halka.length / 2 }, (_, i): Nokta => [halka[2 * i]!, halka[2 * i + 1]!]);
  const karada = (p: Nokta) => M.IL.some((il) => icinde(p, il));
  const acik = noktalar.map(
    ([x, y]) =>
      !karada([x, y]) &&
      [0, 1, 2, 3, 4, 5, 6, 7].every((k) => {
        // Steps of 45 degrees: `k` = 2 gives a quarter turn, so that probe lies at (x, y + 38).
        const a = (k * Math.PI) / 4;
        return !karada([x + KIYI * Math.cos(a), y + KIYI * Math.sin(a)]);
      }),
  );
  return noktalar.flatMap((p, i) => {
    // The remainder joins the last corner to the first and closes the ring.
    const j = (i + 1) % noktalar.length;
    return acik[i] && acik[j] ? [[p, noktalar[j]!] as [Nokta, Nokta]] : [];
  });
}

function sinir({ g, gorus, d, x0, y0, x1, y1 }: ZeminSahnesi): void {
  // Worked out at the first drawing and then kept, even if empty, so `M.IL` must be filled by
  // then.
  kenarlar ??= acikKenarlar();
  // The margin catches edges just outside whose stroke, up to 2.1 `d` to either side, still
  // reaches in.
  const k = gorus.kutu(x0 - 5 * d, y0 - 5 * d, x1 + 5 * d, y1 + 5 * d);
  const gorunen = kenarlar.filter(
    ([a, b]) =>
      Math.min(a[0], b[0]) < k.x1 &&
      Math.max(a[0], b[0]) > k.x0 &&
      Math.min(a[1], b[1]) < k.y1 &&
      Math.max(a[1], b[1]) > k.y0,
  );
  if (!gorunen.length) return;
  g.beginPath();
  for (const [a, b] of gorunen) {
    g.moveTo(...gorus.ekran(a));
    g.lineTo(...gorus.ekran(b));
  }
  g.setLineDash([7 * d, 5 * d]);
  // One path, stroked twice: the narrow bright line covers the middle of the dark one and leaves a
  // rim of 1.1 `d` on each side.
  for (const [renk, en] of [
    ["rgba(2,16,44,.55)", 4.2],
    ["rgba(120,210,255,.95)", 2],
  ] as const) {
    g.strokeStyle = renk;
    g.lineWidth = en * d;
    g.stroke();
  }
  // The dashes would otherwise carry over to the outlines of the letters in `adlar`.
  g.setLineDash([]);
}

function adlar({ g, gorus, d, zd, x0, y0, x1, y1 }: ZeminSahnesi): void {
  if (zd < GORUNME) return;
  const kat = pencere.buyut * (zd > 8.4 ? 1.5 : 1);
  const yaz = (yazi: string, [x, y]: Nokta, boy: number, kalin: number, renk: string) => {
    g.font = yaziTipi(boy * d, kalin);
    g.lineWidth = Math.max(3, 0.22 * boy) * d;
    g.strokeStyle = "rgba(2,16,44,.8)";
    g.strokeText(yazi, x, y);
    // Filled after the stroke, which would otherwise eat into the letters.
    g.fillStyle = renk;
    g.fillText(yazi, x, y);
  };
  g.textAlign = "center";
  g.textBaseline = "middle";
  for (const { ad, o, alt } of MV_YAZI) {
    const [x, y] = gorus.ekran(o);
    // Only the middle of a name is tested, hence the wide margin sideways.
    if (x < x0 - 300 * d || x > x1 + 300 * d || y < y0 - 60 * d || y > y1 + 60 * d) continue;
    const adalar = ad === "ADALAR DENİZİ";
    yaz(ad, [x, y], (alt ? (adalar ? 10 : 12) : 9) * kat, 600, "rgba(215,238,255,.97)");
    if (alt)
      yaz(ALT_YAZI, [x, y + (adalar ? 14 : 19) * kat * d], (adalar ? 10.5 : 15) * kat, 700, "rgba(255,255,255,.98)");
  }
}

export const maviVatanRessami: Ressam = {
  ad: "mavi-vatan",
  katman: "zemin",
  dunya: "da",
  temizde: true,
  ciz(s: ZeminSahnesi) {
    if (M.secenek.temiz === "2") return;
    sinir(s);
    adlar(s);
  },
};
