// What has happened in an alliance, in a line each.
import { isim } from "../../harita/core/yardimci";
import type { Dunya } from "../dunya";
import type { IttifakK } from "../tipler";
import { hesapli } from "../yol";

const SAKLANAN = 100;

/** An alliance inside a sentence. */
export const ittifakIsmi = ({ kisa, ad }: Pick<IttifakK, "kisa" | "ad">): string => isim(`[${kisa}] ${ad}`);

export function gunlugeYaz(dunya: Dunya, { id }: IttifakK, m: string): void {
  dunya.gunlukler.set(id, [{ m, z: Date.now() }, ...(dunya.gunlukler.get(id) ?? [])].slice(0, SAKLANAN));
}

export const GUNLUK = hesapli("GET /ittifak/gunluk", (h, _g, { dunya }) => ({
  liste: dunya.gunlukler.get(h.ittifak) ?? [],
}));
