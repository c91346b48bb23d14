// Two records that were made from the same one, and each holds a step that the other lacks.
import { BV } from "../bv";
import type { Durum } from "../tipler";
import { nesneMi, sayi } from "../yardimci";
import { durumTamamla, hastaneBosalt, type KayitliDurum } from "../yeni-durum";

/** Larger numbers are moments, and count nothing. */
const AN = 1e11;
const sayimMi = (...x: unknown[]): boolean =>
  x.every((n) => n === undefined || (typeof n === "number" && Math.abs(n) < AN));

function listeler(taban: unknown[], benim: unknown[], onun: unknown[]): unknown[] {
  const [t, b, o] = [taban, benim, onun].map((liste) => new Set(liste.map((x) => JSON.stringify(x))));
  const yeni = benim.filter((x) => !t!.has(JSON.stringify(x)) && !o!.has(JSON.stringify(x)));
  const kalan = onun.filter((x) => b!.has(JSON.stringify(x)) || !t!.has(JSON.stringify(x)));
  return yeni.includes(benim[0]) ? [...yeni, ...kalan] : [...kalan, ...yeni];
}

function birlesik(taban: unknown, benim: unknown, onun: unknown): unknown {
  const [t, b, o] = [taban, benim, onun].map((x) => JSON.stringify(x));
  if (b === t) return onun;
  if (o === t) return benim;
  if (sayimMi(taban, benim, onun)) {
    const n = Math.max(0, sayi(onun) + sayi(benim) - sayi(taban));
    return n || (benim !== undefined && onun !== undefined) ? n : undefined;
  }
  if (typeof benim === "number" && typeof onun === "number") return Math.max(benim, onun);
  if (Array.isArray(benim) && Array.isArray(onun)) {
    const eski = Array.isArray(taban) ? taban : [];
    if ([...benim, ...onun].every(nesneMi)) return listeler(eski, benim, onun);
    const uzun = benim.length > onun.length ? benim : onun;
    return uzun.map((_, i) => birlesik(eski[i], benim[i], onun[i])); // levels and gems: each belongs to its place
  }
  if (!nesneMi(benim) || !nesneMi(onun)) return benim;
  const eski = nesneMi(taban) ? taban : {};
  const alanlar = [...new Set([...Object.keys(onun), ...Object.keys(benim)])];
  const kayit = alanlar.map((k) => [k, birlesik(eski[k], benim[k], onun[k])] as const);
  return Object.fromEntries(kayit.filter(([, x]) => x !== undefined));
}

/** A record as the rules see it now: a job that has ended meanwhile is no step of the player. */
export function tamam(kayit: KayitliDurum): Durum {
  const d = durumTamamla(structuredClone(kayit));
  hastaneBosalt(d);
  for (const is of [BV.islerBitir, BV.bilIsle, BV.tuzakIsle, BV.surIsle]) is(d);
  return d;
}
/** Lays what was done between two records over a third one. What both spent of the same is owed. */
export function birlestir(once: KayitliDurum, sonra: KayitliDurum, onun: Durum): Durum {
  const [taban, benim] = [tamam(once), tamam(sonra)];
  const d = birlesik(taban, benim, onun) as Durum;
  for (const k of ["dem", "ate", "gum", "elmas"] as const) {
    const eksik = taban[k] - benim[k] - onun[k];
    if (eksik > 0) d.borc = { ...d.borc, [k]: sayi(d.borc?.[k]) + eksik };
  }
  return d;
}
