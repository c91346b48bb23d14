// Who takes part in a siege, where each stands, when he sets off and which way he goes. Pure.
import type { Nokta } from "../../dunya/koordinat";
import { type An, type Asker, DURAK, gurultu, halkada, type Rol, yumusak } from "./an";

const GRUPLAR: readonly [Rol, adet: number, yaricap: number, yanYana: number][] = [
  ["gergedan", 8, 0.9, 1],
  ["gergedan", 8, 1, 1],
  ["gergedan", 8, 1.06, 1],
  ["okcu", 72, 1.26, 3],
  ["ari", 40, 0.55, 2],
];
/** Rams strike the castle's flanks, wherever the army came from: degrees on the ring. */
const KANAT = [-40, -14, 14, 40, 140, 166, 194, 220];
const GIDIS: Record<Rol, [bas: number, adim: number]> = { gergedan: [0, 0.09], ari: [0.45, 0.05], okcu: [1.05, 0.04] };
const DONUS: Record<Rol, [bas: number, adim: number]> = {
  okcu: [5.4, 0.045],
  ari: [5.9, 0.06],
  gergedan: [6.6, 0.11],
};
/** Ring radii a scene second. */
const HIZ = 3.5;
const DONUS_HIZ = 2;

/** `G` is the side from which the army comes, `bas` where it stands there, in ring radii. */
export function birlikKur(G: number, bas = DURAK): Asker[] {
  const liste: Asker[] = [];
  for (const [rol, adet, yaricap, yanYana] of GRUPLAR)
    for (let r = 0; r < adet; r++) {
      const sira = r % yanYana;
      const i = Math.floor(r / yanYana) + (sira % 2) / 2;
      const n = Math.ceil(adet / yanYana);
      const halka = yaricap + 0.07 * sira;
      const tur = rol === "gergedan" ? ((KANAT[i % 8]! * Math.PI) / 180 - G) / (2 * Math.PI) : (i + 0.5) / n;
      const u0 = tur - Math.floor(tur);
      const yan = u0 < 0.5 ? 1 : -1;
      const del = 2 * Math.PI * (yan > 0 ? u0 : 1 - u0);
      const id = liste.length + 1;
      liste.push({
        ...{ rol, id, i, n, halka, sira, yan, del, bas, faz: gurultu(7.3 * id + rol.length) },
        yol: Math.abs(bas - halka) + del * halka,
        ...{ kalkis: 0, varT: 0, kol: 0, donKalkis: 0, vurus: -1 },
      });
    }
  for (const rol of ["gergedan", "okcu", "ari"] as const) {
    const hepsi = liste.filter((a) => a.rol === rol);
    for (const yan of [1, -1])
      hepsi
        .filter((a) => a.yan === yan)
        .sort((a, b) => b.del - a.del || a.halka - b.halka)
        .forEach((a, k) => {
          a.kalkis = GIDIS[rol][0] + k * GIDIS[rol][1];
          a.varT = a.kalkis + a.yol / HIZ;
        });
    hepsi
      .sort((a, b) => a.del - b.del || b.halka - a.halka)
      .forEach((a, k) => {
        a.kol = k;
        a.donKalkis = DONUS[rol][0] + k * DONUS[rol][1];
      });
  }
  return liste;
}

/** The swarm is complete; from then on it circles slowly. */
export const suruTam = (birim: readonly Asker[]): number =>
  Math.max(...birim.filter((a) => a.rol === "ari").map((a) => a.varT));

/** Places behind the gathering point, in heights of a trooper: back towards the castle, and across. */
function toplanma({ rol, kol }: Pick<Asker, "rol" | "kol">): [geri: number, yana: number] {
  if (rol === "okcu") return [1.3 + 0.55 * Math.floor(kol / 8), 0.62 * ((kol % 8) - 3.5)];
  if (rol === "gergedan") return [6.6 + 0.75 * Math.floor(kol / 6), 0.85 * ((kol % 6) - 2.5)];
  return [1.3 + 0.45 * Math.floor(kol / 2), kol % 2 ? 3 : -3];
}

export interface Adim {
  x: number;
  y: number;
  /** Where he looks; no unit length. */
  dx: number;
  dy: number;
  yurur: boolean;
}
const DONUS_ACISI = 0.025 * 2 * Math.PI;

/** Where a trooper is after `s` ring radii of his way, turned on by `ek`. */
function yolda(an: An, { halka, yan, bas }: Asker, s: number, ek: number): Nokta {
  const giris = Math.abs(bas - halka);
  return s < giris
    ? halkada(an, bas + Math.sign(halka - bas) * s, an.G)
    : halkada(an, halka, an.G + (yan * (s - giris)) / halka + ek);
}

/** Null before he sets off. `tam` is when the swarm was complete. */
export function yerAl(an: An, a: Asker, tam: number): Adim | null {
  const { F, k, N, T, V } = an;
  if (F < a.kalkis) return null;
  const ek = (t: number) => (a.rol === "ari" ? DONUS_ACISI * Math.max(0, t - tam) : 0);
  if (F < a.donKalkis) {
    const s = Math.min(a.yol, HIZ * (F - a.kalkis));
    const [x, y] = yolda(an, a, s, ek(F));
    if (s === a.yol) return { x, y, dx: k.cx - x, dy: k.cy - y, yurur: false };
    const [x1, y1] = yolda(an, a, s + 0.03, ek(F));
    return { x, y, dx: x1 - x, dy: y1 - y, yurur: true };
  }
  // Back the way he came, with what he has circled since.
  const giris = Math.abs(a.bas - a.halka);
  const donen = { ...a, yan: 1 };
  const aci = a.yan * a.del + ek(a.donKalkis);
  donen.yan = Math.sign(aci) || 1;
  const kalan = giris + Math.abs(aci) * a.halka - DONUS_HIZ * (F - a.donKalkis);
  if (kalan > giris) {
    const [x, y] = yolda(an, donen, kalan, 0);
    const [x1, y1] = yolda(an, donen, Math.max(giris, kalan - 0.03), 0);
    return { x, y, dx: x1 - x, dy: y1 - y, yurur: true };
  }
  const [geri, yana] = toplanma(a);
  const hedef: Nokta = [T[0] - V[0] * geri * N - V[1] * yana * N, T[1] - V[1] * geri * N + V[0] * yana * N];
  const bas = halkada(an, a.halka, an.G);
  const [dx, dy] = [hedef[0] - bas[0], hedef[1] - bas[1]];
  const uzak = Math.hypot(dx, dy) || 1;
  const pay = Math.min(1, ((giris - kalan) * an.A) / uzak);
  const yurur = pay < 1;
  return { x: bas[0] + dx * pay, y: bas[1] + dy * pay, ...(yurur ? { dx, dy } : { dx: V[0], dy: V[1] }), yurur };
}

const SATIR: Record<Rol, string> = { okcu: "koc", gergedan: "gergedan", ari: "ari" };
/** The marching column's places for a kind of trooper, on the screen. */
export function kolonYerleri({ k, N, T, V }: An, rol: Rol): Nokta[] {
  const f = N / (k.birimBoy || 32);
  return k.duzen
    .filter(([tur]) => tur === SATIR[rol])
    .map(([, a, c]) => [T[0] + (V[0] * a - V[1] * c) * f, T[1] + (V[1] * a + V[0] * c) * f]);
}
/** Draws a trooper into the marching column, and fades the one for whom it has no place. */
export function kolonaGir({ F, T }: An, adim: Adim, kol: number, yerler: readonly Nokta[]): number {
  const m = yumusak((F - 11) / 1.2);
  const [x, y] = yerler[kol % yerler.length] ?? T;
  adim.x += (x - adim.x) * m;
  adim.y += (y - adim.y) * m;
  return kol < yerler.length ? 1 : 1 - yumusak((F - 11.5) / 0.7);
}
