// A camp on the map: a pavilion in the army's colour, and soldiers who keep watch before it.
import type { Ordu } from "../../core/tipler";
import type { Nokta } from "../dunya/koordinat";
import type { Sahne } from "../engine/ressam";
import { suruDizi } from "../marches/ciz/dizi";
import { birimCiz, golge } from "../marches/ciz/figur";
import { kaleEkranBoy } from "../yerler/kale-duzen";

const DILIM = 6;
/** Its foot stands on the point. */
function cadirCiz({ g, simdi }: Sahne, x: number, y: number, boy: number, renk: string): void {
  const [r, duvar, sacak] = [0.46 * boy, 0.36 * boy, 0.56 * boy];
  golge(g, x, y, 1.25 * r, 0.38 * r, 0.3);
  // Strips of cloth round the wall, and from the eaves up to the tip.
  const kenar = (i: number, en: number): Nokta => {
    const a = Math.PI * (i / DILIM);
    return [x - Math.cos(a) * en, Math.sin(a) * 0.3 * en];
  };
  for (let i = 0; i < DILIM; i++) {
    const [a, b] = [kenar(i, r), kenar(i + 1, r)];
    g.fillStyle = i % 2 ? "#fff3d6" : renk;
    g.beginPath();
    g.moveTo(a[0], y + a[1] - duvar);
    g.lineTo(b[0], y + b[1] - duvar);
    g.lineTo(b[0], y + b[1]);
    g.lineTo(a[0], y + a[1]);
    g.fill();
    const [c, e] = [kenar(i, sacak), kenar(i + 1, sacak)];
    g.beginPath();
    g.moveTo(x, y - boy);
    g.quadraticCurveTo((x + c[0]) / 2, y - 0.55 * boy, c[0], y + c[1] - 0.85 * duvar);
    g.quadraticCurveTo((c[0] + e[0]) / 2, y + (c[1] + e[1]) / 2 - 0.6 * duvar, e[0], y + e[1] - 0.85 * duvar);
    g.quadraticCurveTo((x + e[0]) / 2, y - 0.55 * boy, x, y - boy);
    g.fill();
    g.strokeStyle = "rgba(60,30,10,.35)";
    g.lineWidth = 0.012 * boy;
    g.stroke();
  }
  g.fillStyle = "#4a2f1c";
  g.beginPath();
  g.moveTo(x - 0.12 * boy, y + 0.3 * r);
  g.quadraticCurveTo(x - 0.02 * boy, y - 0.2 * boy, x, y - 0.27 * boy);
  g.quadraticCurveTo(x + 0.02 * boy, y - 0.2 * boy, x + 0.12 * boy, y + 0.3 * r);
  g.fill();
  const isik = g.createLinearGradient(x - sacak, 0, x + sacak, 0);
  isik.addColorStop(0, "rgba(255,255,255,.18)");
  isik.addColorStop(0.45, "rgba(255,255,255,0)");
  isik.addColorStop(1, "rgba(30,10,0,.32)");
  g.fillStyle = isik;
  g.beginPath();
  g.moveTo(x, y - boy);
  g.quadraticCurveTo(x - 0.5 * sacak, y - 0.55 * boy, x - sacak, y - 0.85 * duvar);
  g.quadraticCurveTo(x, y + 0.3 * sacak - 0.4 * duvar, x + sacak, y - 0.85 * duvar);
  g.quadraticCurveTo(x + 0.5 * sacak, y - 0.55 * boy, x, y - boy);
  g.fill();
  // The pennant
  const dalga = 0.05 * boy * Math.sin(simdi / 260);
  g.strokeStyle = "#ffd166";
  g.lineWidth = 0.03 * boy;
  g.beginPath();
  g.moveTo(x, y - 0.98 * boy);
  g.lineTo(x, y - 1.25 * boy);
  g.stroke();
  g.fillStyle = renk;
  g.beginPath();
  g.moveTo(x, y - 1.25 * boy);
  g.quadraticCurveTo(x + 0.12 * boy, y - 1.24 * boy + dalga, x + 0.26 * boy, y - 1.16 * boy);
  g.lineTo(x, y - 1.08 * boy);
  g.fill();
}

const NOBET = [
  [-0.78, 0.02, Math.PI],
  [0.8, 0.06, 0],
  [-0.4, 0.42, Math.PI],
  [0.46, 0.46, 0],
] as const;
/** Gives the height of the tent. */
export function kampYeriCiz(s: Sahne, [x, y]: Nokta, ordu: Ordu, renk: string): number {
  const kb = kaleEkranBoy(s.gorus);
  const boy = 0.38 * kb;
  cadirCiz(s, x, y, boy, renk);
  const turler = [...new Set(suruDizi(ordu).map(([tur]) => tur))].filter((t) => t !== "yoldas");
  if (turler.length)
    for (const [no, [dx, dy, aci]] of NOBET.entries()) {
      const figur = { tur: turler[no % turler.length]!, x: x + dx * boy, y: y + dy * boy, boy: 32, no, aci };
      birimCiz(s, figur, (0.17 * kb) / 32, figur.tur === "ari" ? s.simdi : 0);
    }
  return boy;
}
