// The report window: one battle, hunt, defence or look into a castle, readable at a glance.

import { BV } from "../../core/bv";
import { koorBul } from "../../core/koor";
import type { Rapor } from "../../core/tipler";
import { sayi } from "../../core/yardimci";
import { yakinda } from "../../shell/ac";
import { bilgi } from "../../shell/bilgi";
import { durumDegistir } from "../../shell/durum-degistir";
import { koordinataGit } from "../../shell/haritaya-git";
import { h } from "../../shell/isaret";
import { type Pencere, pencereAc, pencereBul } from "../../shell/pencere";
import { gozcuRaporu, kapaliRapor } from "./gozcu";
import { komutanlar } from "./komutan";
import type { Gorunum, Okur } from "./parca";
import { destekRaporu, saldiriRaporu, savunmaRaporu } from "./savas";
import "./rapor.css";

interface Secenek {
  /** The report belongs to another player, who showed it. */
  paylasilan?: boolean;
  sahip?: string;
}
const KELIME = { zf: "Zafer", yn: "Bozgun", kesif: "Keşif" };

export function raporGorunumu(r: Rapor, { paylasilan = false, sahip }: Secenek): Gorunum {
  const okur: Okur = { paylasilan, ben: paylasilan ? sahip || "Oyuncu" : "Sen" };
  if (r.tip === "savunma") return r.destek ? destekRaporu(r, okur) : savunmaRaporu(r, okur);
  if (r.tip === "gozcu") return r.kapali ? kapaliRapor(r) : gozcuRaporu(r, okur);
  return saldiriRaporu(r, okur);
}

function git(r: Rapor, p: Pencere): void {
  const yer = koorBul(String(r.koor));
  if (!yer) return;
  p.kapat();
  pencereBul("bvposta")?.kapat();
  koordinataGit(...yer);
}

/** The map fights the battle once more, then the report comes back. */
function savasIzle(r: Rapor, secenek: Secenek, p: Pencere): void {
  const yer = r.tip === "savunma" || r.tip === "gozcu" ? null : koorBul(String(r.koor));
  if (!yer || !window.bvSavasIzle) return yakinda();
  const savas = { sv: sayi(r.sv), yaratik: "yaratik" in r && !!r.yaratik };
  if (!window.bvSavasIzle(...yer, savas, () => bvRaporAc(r, secenek))) return;
  p.kapat();
  pencereBul("bvposta")?.kapat();
}

const PAYLAS_SIMGE = (r: Rapor): string =>
  r.tip === "gozcu" ? "🔭" : r.tip === "savunma" ? "🛡" : r.yaratik ? "🐉" : "⚔️";

/** The owner's deletion takes the report out of every chat, too. */
function sil(raporId: number, p: Pencere): void {
  window.bvOnay?.(
    "Rapor silinsin mi? Paylaştığın bütün sohbetlerden de (herkesten) silinir.",
    async () => {
      try {
        await BV.api("/rapor/sil", { id: raporId });
      } catch (e) {
        bilgi(`Silinemedi: ${(e as Error).message || "bağlantı yok"} — tekrar dene`);
        return;
      }
      durumDegistir((d) => {
        d.posta = d.posta?.filter((m) => m.veri?.raporId !== raporId);
      }, "🗑 Rapor silindi");
      p.kapat();
      document.dispatchEvent(new Event("bv-sohbet-yenile"));
      if (pencereBul("bvposta")) window.bvPosta?.("ayni");
    },
    "Sil",
  );
}

export function bvRaporAc(r?: Rapor | null, secenek: Secenek = {}): void {
  const BV = window.BV;
  if (!r || !BV) return;
  const g = raporGorunumu(r, secenek);
  const gozcu = r.tip === "gozcu";
  const kapali = gozcu && !!r.kapali;
  const benim = !secenek.paylasilan;
  let paylasildi = false;
  if (benim && (r.komutan || r.komutanBen)) void BV.komutanTazele().catch(() => {});
  const izle = (yazi: string) => !gozcu && h`<button data-is="izle">${yazi}</button>`;
  pencereAc(
    "bvrapor",
    () => ({
      ad: g.baslik,
      yan: h`${!benim && h`<p class="rpay" data-cevirme>📢 ${secenek.sahip || "Oyuncu"} bu raporu paylaştı</p>`}
        <div class="rban ${g.sonuc}"><i>${g.simge}</i><h2 class="${g.sonuc}">${KELIME[g.sonuc]}</h2></div><div class="rust">${g.ust}</div>${g.kisaca}`,
      ic: h`<div class="rapor">${g.govde}${g.not.some(Boolean) && h`<div class="rnot">${g.not.map((x) => x && h`<p>${x}</p>`)}</div>`}${komutanlar(r)}</div>`,
      alt: !benim
        ? h`${izle("🎬 Savaşı izle")}<button class="bv-altin kp">Tamam</button>`
        : r.raporId
          ? h`<button data-is="ittifak">📣 İttifakta</button><button data-is="genel">🌍 Genelde</button>${izle("🎬 İzle")}<button data-is="sil">🗑 Sil</button><button class="bv-altin kp">Tamam</button>`
          : h`<button data-is="paylas" ${paylasildi && h`disabled`}>📣 İttifakta paylaş</button><button class="bv-altin kp">Tamam</button>`,
    }),
    {
      git: (_, p) => git(r, p),
      sil: (_, p) => sil(r.raporId!, p),
      paylas() {
        if (window.bvRaporPaylas) paylasildi = window.bvRaporPaylas(g.paylas.join("\n"), PAYLAS_SIMGE(r));
        else yakinda();
      },
      ittifak: yakinda,
      genel: yakinda,
      izle: (_, p) => savasIzle(r, secenek, p),
    },
    { tam: !kapali, dar: kapali },
  );
}

declare global {
  interface Window {
    bvRaporAc?: typeof bvRaporAc;
  }
}
