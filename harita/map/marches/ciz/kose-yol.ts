// A road on the screen, walked by its length: two straight legs with a rounded corner. Pure.
import type { Nokta } from "../../dunya/koordinat";

export interface YolNoktasi {
  x: number;
  y: number;
  /** The heading there. */
  aci: number;
}
export interface KoseYol {
  (uzaklik: number): YolNoktasi;
  boy: number;
  /** Where the rounding begins and ends; none on a straight road. */
  kose?: [bas: number, son: number];
}
const uzak = (a: Nokta, b: Nokta) => Math.hypot(b[0] - a[0], b[1] - a[1]);

/** Before its beginning and behind its end the road goes straight on. */
export function koseYol(bas: Nokta, kose: Nokta | null, son: Nokta, yaricap: number): KoseYol {
  const duz = (a: Nokta, b: Nokta) => {
    const boy = uzak(a, b) || 1;
    const [ux, uy] = [(b[0] - a[0]) / boy, (b[1] - a[1]) / boy];
    const aci = Math.atan2(uy, ux);
    return (u: number): YolNoktasi => ({ x: a[0] + ux * u, y: a[1] + uy * u, aci });
  };
  const [L1, L2] = kose ? [uzak(bas, kose), uzak(kose, son)] : [0, 0];
  const r = Math.min(yaricap, 0.45 * L1, 0.45 * L2);
  if (!kose || r < 0.5) return Object.assign(duz(bas, son), { boy: uzak(bas, son) });
  const [ilk, ikinci] = [duz(bas, kose), duz(kose, son)];
  const [a, b] = [ilk(L1 - r), ikinci(r)];
  const yol = (u: number): YolNoktasi => {
    if (u <= L1 - r) return ilk(u);
    if (u >= L1 + r) return ikinci(u - L1);
    const t = (u - L1 + r) / (2 * r);
    const q = 1 - t;
    return {
      x: q * q * a.x + 2 * q * t * kose[0] + t * t * b.x,
      y: q * q * a.y + 2 * q * t * kose[1] + t * t * b.y,
      aci: Math.atan2(q * (kose[1] - a.y) + t * (b.y - kose[1]), q * (kose[0] - a.x) + t * (b.x - kose[0])),
    };
  };
  return Object.assign(yol, { boy: L1 + L2, kose: [L1 - r, L1 + r] as [number, number] });
}

/** The same road from its end to its beginning. */
export function tersYol(yol: KoseYol): KoseYol {
  const { boy, kose } = yol;
  const ters = (u: number): YolNoktasi => {
    const p = yol(boy - u);
    return { ...p, aci: p.aci + Math.PI };
  };
  return Object.assign(ters, { boy, kose: kose && ([boy - kose[1], boy - kose[0]] as [number, number]) });
}

/** The last part of a road, as a share of it. */
export function yolSonu(yol: KoseYol, pay: number): KoseYol {
  const bas = yol.boy * (1 - pay);
  const kose = yol.kose?.map((u) => Math.max(0, u - bas)) as [number, number] | undefined;
  return Object.assign((u: number) => yol(bas + u), { boy: yol.boy - bas, kose });
}
