// What players write to the management, and what it answered.
import { YONETIME_HARF } from "../../harita/core/kural/sinirlar";
import type { Dunya } from "../dunya";
import type { Oyuncu, YonetimeK } from "../tipler";
import { hesapli, Ret, yonetimIcin } from "../yol";

const SAKLANAN = 50;

export function yonetimeYaz(dunya: Dunya, { id: kim }: Oyuncu, kayit: Omit<YonetimeK, "id">): void {
  const eskiler = (dunya.yonetimeler.get(kim) ?? []).slice(1 - SAKLANAN);
  dunya.yonetimeler.set(kim, [...eskiler, { id: dunya.no("yonetime"), ...kayit }]);
}

export const YONETIME = {
  ...hesapli("POST /destek", (h, g, c) => {
    // Its lines stay as they were written.
    const yazi = String(g.yazi ?? "")
      .replace(/\r\n?/g, "\n")
      .replace(/[^\P{Cc}\n]/gu, " ")
      .trim()
      .slice(0, YONETIME_HARF);
    if (yazi.length < 3) throw new Ret(400, "Mesajın en az 3 harf olmalı");
    yonetimIcin("destek", h, c);
    yonetimeYaz(c.dunya, h, { yazi, z: Date.now() });
    return {};
  }),
  ...hesapli("GET /destek/benim", (h, _g, { dunya }) => ({
    mesajlar: (dunya.yonetimeler.get(h.id) ?? []).map(({ yazi, z, cevap }) => ({
      yazi,
      zaman: z,
      cevap: cevap?.yazi ?? "",
      cevap_zaman: cevap?.z ?? null,
    })),
  })),
};
