// Where everything lies at one moment of a siege, and where the commander goes meanwhile. Pure.
import type { Nokta } from "../../dunya/koordinat";
import { type An, birlikBoy, DONUS_BAS, DURAK, type Kom, type SahneKaydi, yaricap, yumusak } from "./an";

type Yerler = Pick<An, "F" | "k" | "A" | "B" | "G" | "N" | "R" | "L" | "Q" | "V" | "sol" | "T" | "kom">;

/** He glides from the march to his post beside the leader, watches, and walks to the head of the column that gathers. */
function komutan(F: number, k: SahneKaydi, N: number, Q: Nokta, V: Nokta, sol: Nokta, T: Nokta): Kom {
  const a = 1.3125 * N;
  const [ox, oy] = [k.cx - Q[0], k.cy - Q[1]];
  const uzak = Math.hypot(ox, oy) || 1;
  const o: Nokta = [ox / uzak, oy / uzak];
  const bas: Nokta = k.komBas ? [k.komBas.x, k.komBas.y] : [Q[0] + o[0] * a, Q[1] + o[1] * a];
  const yan: Nokta = [Q[0] - o[0] * 0.6 * a + sol[0] * 2.2 * a, Q[1] - o[1] * 0.6 * a + sol[1] * 2.2 * a];
  const kay = yumusak(F / 2.2);
  const w = yumusak((F - 5) / 4.5);
  const yay = Math.sin(Math.PI * w) * 0.6 * a;
  const yer = (i: 0 | 1) => {
    const p = bas[i] + (yan[i] - bas[i]) * kay;
    return p + (T[i] + V[i] * a - p) * w + sol[i] * yay;
  };
  const [x, y] = [yer(0), yer(1)];
  const [ux, uy] = F < 2.2 ? [yan[0] - bas[0], yan[1] - bas[1]] : F < 5 ? [k.cx - x, k.cy - y] : V;
  return { x, y, hop: 0, kay, b: 1.25 * N, sag: ux >= 0, yuru: F < 2.2 || F >= 5, ux, uy };
}

export function yerleriBul(F: number, k: SahneKaydi): Yerler {
  const { cx, cy, kb, d, kale } = k;
  const A = yaricap(kb, d, k.W, k.H) * k.halkaK;
  const B = 0.6 * A;
  const G = k.aci + Math.PI;
  const N = birlikBoy(kb, d);
  const [gx, gy] = [Math.cos(G) * A, Math.sin(G) * B];
  const U = Math.hypot(gx, gy);
  const Z = Math.min(0.55, (2 * N) / U);
  const V: Nokta = [gx / U, gy / U];
  const disarda = (r: number): Nokta => [cx + gx * r, cy + gy * r];
  const { durak = DURAK + Z } = k;
  const Q = disarda(durak + (DURAK + Z - durak) * yumusak(F / 2.2));
  const acilan = Math.min(1, Math.max(0, (F - 5.5) / 7));
  const T = disarda(DURAK + Z + Math.max(0, (k.cikis ?? DONUS_BAS * U) / U - DURAK - Z) * acilan);
  const sol: Nokta = V[1] >= 0 ? [-V[1], V[0]] : [V[1], -V[0]];
  return {
    ...{ F, A, B, G, N, Q, V, sol, T },
    k: { ...k, sv: k.sv || 10, duzen: k.duzen ?? [], komOran: k.komOran ?? 1.31 },
    R: kale ? kale.alt - 0.12 * kale.h : cy,
    L: kale ? kale.y + 0.3 * kale.h : cy - 0.6 * kb,
    kom: komutan(F, k, N, Q, V, sol, T),
  };
}
