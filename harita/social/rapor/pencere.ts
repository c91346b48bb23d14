// The report window: one battle, hunt, defence or look into a castle, readable at a glance.

import { BV } from "../../core/bv";
import { aynen, terim, yerAynen } from "../../core/dil";
import { koorBul } from "../../core/koor";
import type { Rapor } from "../../core/tipler";
import { nesneMi, sayi } from "../../core/yardimci";
import { bilgi } from "../../shell/bilgi";
import { durumDegistir } from "../../shell/durum-degistir";
import { koordinataGit } from "../../shell/haritaya-git";
import { h } from "../../shell/isaret";
import { type Pencere, pencereAc, pencereBul } from "../../shell/pencere";
import { bvSavasVideo, filmHazirla, filmiVar } from "./film";
import { gozcuRaporu, kapaliRapor, kuleRaporu } from "./gozcu";
import { komutanlar } from "./komutan";
import type { Gorunum, Okur } from "./parca";
import { raporPaylas } from "./paylas";
import { destekRaporu, saldiriRaporu, savunmaRaporu } from "./savas";
import "./rapor.css";

interface Secenek {
  /** The report belongs to another player, who showed it. */
  paylasilan?: boolean;
  sahip?: string;
}
const KELIME = { zf: "Zafer", yn: "Bozgun", kesif: "Keşif" };

/** A report with its players' names as they were written. Rows of troops have a key, and names of ours. */
function adlari(x: unknown): unknown {
  if (Array.isArray(x)) return x.map(adlari);
  if (!nesneMi(x)) return x;
  const adMi = (k: string, v: unknown): v is string =>
    typeof v === "string" && /^(?:ad|hedefAd|kaleAd|adaAd)$/.test(k) && !("k" in x) && !/^\d+\. Ada$/.test(v);
  // A mine is called by what is dug there.
  const yaz = (k: string, ad: string) => (k === "kaleAd" && x.yer === "maden" ? terim(ad) : yerAynen(ad));
  return Object.fromEntries(Object.entries(x).map(([k, v]) => [k, adMi(k, v) ? yaz(k, v) : adlari(v)]));
}

export function raporGorunumu(rapor: Rapor, { paylasilan = false, sahip }: Secenek): Gorunum {
  const r = adlari(rapor) as Rapor;
  const okur: Okur = { paylasilan, ben: paylasilan ? aynen(sahip) || "Oyuncu" : "Sen" };
  if (r.tip === "savunma") return r.destek ? destekRaporu(r, okur) : savunmaRaporu(r, okur);
  if (r.tip === "gozcu") return r.kapali ? kapaliRapor(r) : r.yer ? kuleRaporu(r) : gozcuRaporu(r, okur);
  return saldiriRaporu(r, okur);
}

function git(r: Rapor, p: Pencere): void {
  const yer = koorBul(String(r.koor));
  if (!yer) return;
  p.kapat();
  pencereBul("bvposta")?.kapat();
  koordinataGit(...yer);
}

/** The map fights the battle once more, then comes its film, then the report again. Defences have neither, hunts no film. */
function savasIzle(r: Rapor, secenek: Secenek): void {
  const yer = r.tip === "savunma" ? null : koorBul(String(r.koor));
  const film = () => bvSavasVideo(r, () => bvRaporAc(r, secenek), secenek);
  const savas = { sv: sayi(r.sv), yaratik: "yaratik" in r && !!r.yaratik };
  const haritada = yer && window.bvSavasIzle?.(...yer, savas, film);
  if (!haritada && !filmiVar(r)) {
    if (haritada !== false) bilgi("Bu savaşın filmi yok"); // else the map has said why it can't show it now
    return;
  }
  for (const id of ["bvrapor", "bvposta", "bvchat"]) pencereBul(id)?.kapat();
  filmHazirla(r, true);
  if (!haritada) film();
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
  const paylasilan = new Set<string>();
  const kanal = (k: "ittifak" | "genel", ad: string) =>
    h`<button data-is="kanal" data-k="${k}"${paylasilan.has(k) && h` disabled`}>${ad}</button>`;
  filmHazirla(r);
  if (benim && (r.komutan || r.komutanBen)) void BV.komutanTazele().catch(() => {});
  const izle = (yazi: string) => !gozcu && h`<button data-is="izle">${yazi}</button>`;
  pencereAc(
    "bvrapor",
    () => ({
      ad: g.baslik,
      yan: h`${!benim && h`<p class="rpay">📢 ${aynen(secenek.sahip) || "Oyuncu"} bu raporu paylaştı</p>`}
        <div class="rban ${g.sonuc}"><i>${g.simge}</i><h2 class="${g.sonuc}">${KELIME[g.sonuc]}</h2></div><div class="rust">${g.ust}</div>${g.kisaca}`,
      ic: h`<div class="rapor">${g.govde}${g.not.some(Boolean) && h`<div class="rnot">${g.not.map((x) => x && h`<p>${x}</p>`)}</div>`}${komutanlar(r)}</div>`,
      alt: !benim
        ? h`${izle("🎬 Savaşı izle")}<button class="bv-altin kp">Tamam</button>`
        : r.raporId
          ? h`${kanal("ittifak", "📣 İttifakta")}${kanal("genel", "🌍 Genelde")}${izle("🎬 İzle")}<button data-is="sil">🗑 Sil</button><button class="bv-altin kp">Tamam</button>`
          : h`<button data-is="paylas" ${paylasildi && h`disabled`}>📣 İttifakta paylaş</button><button class="bv-altin kp">Tamam</button>`,
    }),
    {
      git: (_, p) => git(r, p),
      kim: () => window.bvOyuncuProfil?.({ id: r.kim!, ad: r.ad ?? "", sv: r.sv }),
      sil: (_, p) => sil(r.raporId!, p),
      paylas() {
        paylasildi = !!window.bvRaporPaylas?.(g.paylas.join("\n"), PAYLAS_SIMGE(r));
      },
      async kanal(e) {
        const k = e.dataset.k as "ittifak" | "genel";
        if (await raporPaylas(r.raporId!, k)) paylasilan.add(k);
      },
      izle: () => savasIzle(r, secenek),
    },
    { tam: !kapali, dar: kapali },
  );
}

/** A report that somebody has shared in a chat. */
export async function bvPaylasilanRapor(id: number): Promise<void> {
  try {
    const { rapor } = await BV.raporOku(id);
    if (!rapor?.veri) throw new Error("Rapor silinmiş");
    const { veri, ben, sahip } = rapor;
    bvRaporAc({ ...veri, raporId: rapor.id }, ben ? {} : { paylasilan: true, sahip });
  } catch (e) {
    bilgi((e as Error).message || "Rapor açılamadı");
  }
}

declare global {
  interface Window {
    bvPaylasilanRapor?: typeof bvPaylasilanRapor;
    bvRaporAc?: typeof bvRaporAc;
  }
}
