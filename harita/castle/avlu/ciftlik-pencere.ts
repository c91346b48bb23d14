// The window of one farm: collect, collect all, raise by one level. The server does it; the goods come as events.
import type { IstekHatasi } from "../../core/baglanti";
import { BV } from "../../core/bv";
import { tr } from "../../core/yardimci";
import { h } from "../../shell/isaret";
import { bedelHucreleri, cubuk, gerekenler, type KaynakTuru, kaynakSim } from "../parca";
import { pSim, ypen } from "../pencere";
import { type Ciftlik, ciftlikKaydi, ciftlikTekrar, ciftlikUygula, ciftlikYukle, stok } from "./ciftlik";
import { durum, goster } from "./sayfa";

const ISARET: Record<KaynakTuru, string> = { dem: "⛏", ate: "🔥", gum: "💎" };

function icerik(i: number, c: Ciftlik, yerel: number) {
  const d = durum();
  const kale = Math.max(1, Math.floor(d.kale || ciftlikKaydi()?.kale || 1));
  const bedel = c.bedel ?? BV.cftBedel(c.sv);
  const engel = BV.cftYukseltEngel(c.sv, kale, d.dem, d.ate);
  const ust = engel?.neden === "ust";
  const buyume = ust ? 1 : BV.cftSaatlik(c.sv + 1, c.tur) / BV.cftSaatlik(c.sv, c.tur);
  const satir = (ad: string, n: number) =>
    h`<div class="fs"><span>${ad}</span><b>${tr(n)}</b>${!ust && h`<i>»</i><b class="yeni">${tr(n * buyume)}</b>`}</div>`;
  const stokta = stok(c, yerel);
  let uyari = "";
  if (engel?.neden === "kale") uyari = `Kale Sv ${c.sv + 1} gerekli`;
  if (engel?.neden === "kaynak") {
    const eksik = [
      [bedel[0] - d.dem, "Demir"],
      [bedel[1] - d.ate, "Lav"],
    ] as const;
    const yazi = eksik.filter(([n]) => n > 0).map(([n, ad]) => `${tr(n)} ${ad}`);
    uyari = `Kaynak yetmiyor · ${yazi.join(", ")} eksik`;
  }
  return h`<h3 class="pb">${c.tur === "gum" ? pSim("amb-gumus") : kaynakSim(c.tur)}<span>${BV.CFT_AD[c.tur]} · ${c.sv}</span></h3>
    <div class="pres"><img src="gorsel/panel/cf-${c.tur}.webp" alt="">${!ust && h`<span class="svr"><b>${c.sv}</b>${pSim("s-cift")}<b>${c.sv + 1}</b></span>`}</div>
    <div class="pg">${satir("Saatlik Üretim", c.saatlik)}${satir("Depo", c.depo)}
    <div class="fd"><span>Depo</span>${cubuk(c.depo ? stokta / c.depo : 0, stokta >= c.depo ? "tam" : "")}<b>${tr(stokta)} / ${tr(c.depo)}</b></div>
    <p class="pa">(4 saatte dolar, dolunca üretim durur)</p>
    <div class="ydg"><button data-t="${i}">Topla</button><button data-t="-1">Tümünü topla</button></div>
    ${
      ust
        ? h`<p class="uy iyi">En üst seviye</p>`
        : h`<h4>Yükseltme Gereksinimleri</h4>${gerekenler([
            ...bedelHucreleri([bedel[0], bedel[1], 0], d),
            { simge: pSim("amb-kale"), deger: `Kale Sv ${c.sv + 1}`, sende: `Sende Sv ${kale}`, tamam: kale > c.sv },
          ])}<p class="pa">Beklemeden yükselir · üst sınır Sv ${Math.min(c.enCok ?? BV.CFT_MAX, kale)}</p>
          ${uyari && h`<p class="uy">${uyari}</p>`}
          <div class="ydg"><button class="yy" data-y="${i}" ${engel && h`disabled`}>Yükselt</button></div>`
    }</div>`;
}

const toplananYazi = (i: number, tur: KaynakTuru, t: Partial<Record<KaynakTuru, number>>): string => {
  const turler = ["dem", "ate", "gum"] as const;
  if (i >= 0) {
    const n = turler.reduce((a, k) => a + (t[k] ?? 0), 0);
    return n > 0 ? `+${tr(n)} ${BV.CFT_AD[tur]} kalene eklendi` : "Toplanacak ürün yok";
  }
  const parcalar = turler.filter((k) => (t[k] ?? 0) > 0).map((k) => `+${tr(t[k]!)} ${BV.CFT_AD[k]}`);
  return parcalar.length ? `${parcalar.join(", ")} kalene eklendi` : "Toplanacak ürün yok";
};

export function ciftlikAc(i: number): void {
  const k = ciftlikKaydi();
  if (!k) {
    ciftlikTekrar();
    return;
  }
  if (!k.binalar[i]) return;
  document.getElementById("cfpen")?.remove();
  const ciz = () => {
    const k = ciftlikKaydi()!;
    const pen = ypen("cfpen", icerik(i, k.binalar[i]!, k.yerel));
    pen.classList.add("ust");
    return pen;
  };
  const pen = ciz();

  /** The events bring the goods or take the price; only then does the page know its new stock. */
  const yanitGeldi = (binalar: Ciftlik[] | undefined, sonra?: () => void) => {
    if (binalar) ciftlikUygula({ binalar });
    void BV.olayCek().finally(() => {
      goster();
      sonra?.();
    });
  };
  pen.addEventListener("click", async (o) => {
    const dugme = (o.target as Element).closest<HTMLButtonElement>("button[data-t],button[data-y]");
    if (!dugme || dugme.disabled) return;
    dugme.disabled = true;
    const tur = ciftlikKaydi()!.binalar[i]!.tur;
    const { t } = dugme.dataset;
    try {
      if (t !== undefined) {
        const yanit = await BV.ciftlikTopla(Number(t));
        yanitGeldi(yanit.binalar);
        window.bvBilgi?.(toplananYazi(Number(t), tur, yanit.toplanan ?? {}));
        pen.remove();
      } else {
        const yanit = await BV.ciftlikYukselt(i);
        yanitGeldi(yanit.binalar, () => pen.isConnected && ciz());
        window.bvBilgi?.(`${ISARET[tur]} ${BV.CFT_AD[tur]} Sv ${yanit.sv} oldu`);
      }
    } catch (e) {
      window.bvBilgi?.((e as Error).message || (t !== undefined ? "Toplanamadı" : "Yükseltilemedi"));
      if ((e as IstekHatasi).ag) {
        // The answer was lost, perhaps not the deed: what a second tap would do must be seen first.
        await Promise.all([ciftlikYukle(), BV.olayCek()]);
        goster();
        if (pen.isConnected) ciz();
      }
      dugme.disabled = false;
    }
  });
}
