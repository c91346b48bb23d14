// The window of one farm: collect, collect all, raise by one level. The server does it; the goods come as events.

import type { IstekHatasi } from "../../core/baglanti";
import { BV } from "../../core/bv";
import { terim } from "../../core/dil";
import { tr } from "../../core/yardimci";
import { bilgi } from "../../shell/bilgi";
import { h } from "../../shell/isaret";
import {
  bedelHucreleri,
  cubukSatiri,
  gerekenler,
  type KaynakTuru,
  karsiSatirlari,
  pSim,
  rakamSatirlari,
  tanitim,
} from "../../shell/parca";
import { type Icerik, pencereAc } from "../../shell/pencere";
import { type Ciftlik, ciftlikKaydi, ciftlikTekrar, ciftlikUygula, ciftlikYukle, stok } from "./ciftlik";
import { durum, goster } from "./sayfa";

const ISARET: Record<KaynakTuru, string> = { dem: "⛏", ate: "🔥", gum: "💎" };

function icerik(i: number, c: Ciftlik, yerel: number): Icerik {
  const d = durum();
  const kale = Math.max(1, Math.floor(d.kale || ciftlikKaydi()?.kale || 1));
  const bedel = c.bedel ?? BV.cftBedel(c.sv);
  const engel = BV.cftYukseltEngel(c.sv, kale, d.dem, d.ate);
  const ust = engel?.neden === "ust";
  const buyume = ust ? 1 : BV.cftSaatlik(c.sv + 1, c.tur) / BV.cftSaatlik(c.sv, c.tur);
  const figurler = [
    ["Saatlik Üretim", c.saatlik, "s-saat"],
    ["Depo", c.depo, "amb-depo"],
  ] as const;
  const stokta = stok(c, yerel);
  let uyari = "";
  if (engel?.neden === "kale") uyari = `Kale Sv ${c.sv + 1} gerekli`;
  if (engel?.neden === "kaynak") {
    const eksik = [
      [bedel[0] - d.dem, "Demir"],
      [bedel[1] - d.ate, "Lav"],
    ] as const;
    const yazi = eksik.filter(([n]) => n > 0).map(([n, ad]) => `${tr(n)} ${ad}`);
    uyari = `Kaynak yetmiyor · ${terim(yazi.join(", "))} eksik`;
  }
  return {
    ad: `${BV.CFT_AD[c.tur]} · ${c.sv}`,
    amblem: c.tur === "gum" ? "gorsel/panel/amb-gumus.webp" : window.BV_KAYNAK?.[c.tur === "dem" ? 0 : 1],
    yan: h`${tanitim(`gorsel/panel/cf-${c.tur}.webp`, { adim: !ust && c.sv })}
      ${cubukSatiri("Depo", c.depo ? stokta / c.depo : 0, `${tr(stokta)} / ${tr(c.depo)}`, stokta >= c.depo ? "altin" : "")}
      <p class="p-not">(4 saatte dolar, dolunca üretim durur)</p>`,
    ic: h`${
      ust
        ? rakamSatirlari(figurler.map(([ad, n, s]) => [ad, tr(n), s]))
        : karsiSatirlari(figurler.map(([ad, n, s]) => [ad, tr(n), tr(n * buyume), s]))
    }
      ${
        ust
          ? h`<p class="p-uyari iyi">En üst seviye</p>`
          : h`<h4>Yükseltme Gereksinimleri</h4>${gerekenler([
              ...bedelHucreleri([bedel[0], bedel[1], 0], d),
              { simge: pSim("amb-kale"), deger: `Kale Sv ${c.sv + 1}`, sende: `Sende Sv ${kale}`, tamam: kale > c.sv },
            ])}<p class="p-not">Beklemeden yükselir · üst sınır Sv ${Math.min(c.enCok ?? BV.CFT_MAX, kale)}</p>
          ${uyari && h`<p class="p-uyari">${uyari}</p>`}`
      }`,
    alt: h`<button class="dg" data-is="topla" data-t="${i}">Topla</button><button class="dg" data-is="topla" data-t="-1">Tümünü topla</button>${
      !ust && h`<button class="bv-altin yy" data-is="yukselt" data-y="${i}" ${engel && h`disabled`}>Yükselt</button>`
    }`,
  };
}

const toplananYazi = (i: number, tur: KaynakTuru, t: Partial<Record<KaynakTuru, number>>): string => {
  const turler = ["dem", "ate", "gum"] as const;
  if (i >= 0) {
    const n = turler.reduce((a, k) => a + (t[k] ?? 0), 0);
    return n > 0 ? `+${tr(n)} ${BV.CFT_AD[tur]} kalene eklendi` : "Toplanacak ürün yok";
  }
  const parcalar = turler.filter((k) => (t[k] ?? 0) > 0).map((k) => `+${tr(t[k]!)} ${BV.CFT_AD[k]}`);
  return parcalar.length ? `${terim(parcalar.join(", "))} kalene eklendi` : "Toplanacak ürün yok";
};

export function ciftlikAc(i: number): void {
  const k = ciftlikKaydi();
  if (!k) {
    ciftlikTekrar();
    return;
  }
  if (!k.binalar[i]) return;
  /** The events bring the goods or take the price; only then does the page know its new stock. */
  const yanitGeldi = async (binalar: Ciftlik[] | undefined) => {
    if (binalar) ciftlikUygula({ binalar });
    await BV.olayCek().catch(() => {});
    goster();
  };
  const dene = async (is: () => Promise<void>, olmadi: string) => {
    try {
      await is();
    } catch (e) {
      bilgi((e as Error).message || olmadi);
      if (!(e as IstekHatasi).ag) return;
      // The answer was lost, perhaps not the deed: what a second tap would do must be seen first.
      await Promise.all([ciftlikYukle(), BV.olayCek()]);
      goster();
    }
  };
  pencereAc(
    "cfpen",
    () => {
      const k = ciftlikKaydi()!;
      return icerik(i, k.binalar[i]!, k.yerel);
    },
    {
      topla: (e, p) =>
        dene(async () => {
          const t = Number(e.dataset.t);
          const { tur } = ciftlikKaydi()!.binalar[i]!;
          const yanit = await BV.ciftlikTopla(t);
          bilgi(toplananYazi(t, tur, yanit.toplanan ?? {}));
          p.kapat();
          await yanitGeldi(yanit.binalar);
        }, "Toplanamadı"),
      yukselt: () =>
        dene(async () => {
          const { tur, sv } = ciftlikKaydi()!.binalar[i]!;
          const yanit = await BV.ciftlikYukselt(i, sv + 1);
          bilgi(`${ISARET[tur]} ${BV.CFT_AD[tur]} Sv ${yanit.sv} oldu`);
          await yanitGeldi(yanit.binalar);
        }, "Yükseltilemedi"),
    },
    { sinif: "ypen" },
  );
}
