// Chat lines are kept here; the windows that show them ask for them.
import type { SohbetEki } from "../../harita/core/sozlesme";
import type { Dunya } from "../dunya";
import type { Oyuncu } from "../tipler";
import { hesapli, Ret, sinirla, type Yollar } from "../yol";

const EN_COK = 160;
/** Lines that a channel keeps. */
const SAKLANAN = 200;

/** `kanal` is an alliance's number, or 0 for everybody. */
export function sohbeteYaz(dunya: Dunya, h: Oyuncu, kanal: number, m: string, ek?: SohbetEki): void {
  const id = dunya.no("sohbet");
  dunya.sohbetler.set(id, { id, kanal, hesap: h.id, m, z: Date.now(), ...(ek && { ek }) });
  const eskiler = [...dunya.sohbetler.values()].filter((s) => s.kanal === kanal).slice(0, -SAKLANAN);
  for (const s of eskiler) dunya.sohbetler.delete(s.id);
}

export const SOHBET: Yollar = {
  ...hesapli("POST /sohbet", (h, g, { dunya }) => {
    // The sender finds his line again by its letters: only what could be markup or break the line is replaced.
    const m = String(g.yazi ?? "")
      .replace(/[\p{Cc}<>]/gu, " ")
      .trim()
      .slice(0, EN_COK);
    if (!m) throw new Ret(400, "Geçersiz");
    if (g.kanal === "ittifak" && !h.ittifak) throw new Ret(409, "Bir ittifakta değilsin");
    sinirla(`sohbet|${h.id}`, 1, 2000);
    sohbeteYaz(dunya, h, g.kanal === "ittifak" ? h.ittifak : 0, m);
    return {};
  }),
};
