// What is written under the seats: the same lines as in the text chat, each to be read in the player's language.

import type { IstekHatasi } from "../../core/baglanti";
import { BV } from "../../core/bv";
import { depo, isim, sayi, tr } from "../../core/yardimci";
import { DILLER } from "../../dil/diller";
import { ac } from "../../shell/ac";
import { koordinataGit } from "../../shell/haritaya-git";
import { h, type Isaret, vurgulu } from "../../shell/isaret";
import { secenekler, yazilan } from "../../shell/parca";
import type { Eylem } from "../../shell/pencere";
import { gunlerle } from "../gun";
import { raporHedefi, sozYazisi } from "../sohbet/bag";
import { type SohbetSatiri, sohbetOku, sozlerDegisti } from "../sohbet/depo";
import { gidenEylem, soz } from "../sohbet/soz";
import { sunucuSaati } from "../tehdit";
import { odaOyuncuKarti } from "./kart";
import { oda, odaGizle, odaHata } from "./oda";
import { sayfa } from "./sayfa";

const DIL = "brenvald_ses_cevir_dil";
function ceviriDili(): string {
  const diller = [depo.oku(DIL), BV.cevirDil()];
  return diller.find((d) => d && Object.hasOwn(DILLER, d)) ?? "tr";
}

/** What lines say in another language, by their text; "…" while the answer is on its way. */
const ceviriler = new Map<string, "…" | { dil: string; metin: string }>();
async function cevir(metin: string, dil: string): Promise<void> {
  const once = ceviriler.get(metin);
  ceviriler.set(metin, "…");
  sozlerDegisti();
  try {
    ceviriler.set(metin, { dil, metin: (await BV.cevir(metin, dil)).ceviri });
  } catch (e) {
    const { kod, message } = e as IstekHatasi;
    if (once && once !== "…") ceviriler.set(metin, once);
    else ceviriler.delete(metin);
    odaHata({ ...(kod && { kod }), message: message || "Çeviri yapılamadı" });
  }
  sozlerDegisti();
}
function ceviriBagi({ ben, m }: SohbetSatiri): Isaret | false {
  if (ben || !m) return false;
  const c = ceviriler.get(m);
  if (c === "…") return h` <span class="ceviri">…</span>`;
  if (!c) return h` <button class="koor ceviri" data-is="cevir" data-m="${m}">🌐 Çevir</button>`;
  return h`<span class="bvcevm" dir="auto" data-cevirme>${c.metin}</span><button class="koor ceviri" data-is="dil" data-m="${m}" data-cevirme>${DILLER[c.dil] ?? c.dil} ▾</button>`;
}

function raporBagi({ rap, gad, ad }: SohbetSatiri): Isaret {
  const { id, gozcu, sav, kazandi, hedef, A, D } = rap!;
  const kim = yazilan(gad ?? ad);
  const olan = gozcu
    ? "🔭 Gözcü raporu"
    : sav
      ? kazandi
        ? vurgulu(`🛡 ${isim(gad ?? ad)} savundu`)
        : h`🛡 ${kim} · kale düştü`
      : kazandi
        ? h`🏆 ${kim} kazandı`
        : h`⚔️ ${kim} kaybetti`;
  return h`<button class="rapor ${gozcu ? "gozcu" : !kazandi && "kayip"}" data-is="rapor" data-k="${id}"><b>${olan}${hedef && h` · ${raporHedefi(hedef)}`}</b><small>${
    gozcu ? "Raporu aç ›" : h`⚔ ${tr(sayi(A))} / 🛡 ${tr(sayi(D))} · İzle ›`
  }</small></button>`;
}
const hediyeSatiri = ({ hed }: SohbetSatiri): Isaret =>
  h`<span class="hediye">${vurgulu(`🎁 ${isim(hed!.aad)} adlı oyuncuya ${tr(sayi(hed!.elmas))} Elmas hediye gönderdi`)}</span>`;
function cagri({ tid, tbit, ben }: SohbetSatiri): Isaret | false {
  if (!tid) return false;
  if (tbit && tbit < sunucuSaati()) return h` <span class="tgec">⚔ Brenvald yola çıktı</span>`;
  return !ben && h` <button class="koor tkat" data-is="katil" data-k="${tid}">⚔ KATIL</button>`;
}
/** Here the player goes by his name, too; what he has just written looks as his last line did. */
function adli(s: SohbetSatiri): SohbetSatiri {
  if (!s.ben) return s;
  const { genel, ittifak } = sohbetOku();
  const {
    gad = oda.d?.ben.ad,
    itt,
    vip,
    cins,
  } = s.kim ? s : ([...genel, ...ittifak].findLast((x) => x.ben && x.kim) ?? s);
  return { ...s, ad: gad || s.ad, ...(itt && { itt }), ...(vip && { vip }), ...(cins && { cins }) };
}
function satir(ham: SohbetSatiri): Isaret {
  const s = adli(ham);
  if (s.rap) return soz(s, raporBagi(s));
  if (s.hed) return soz(s, hediyeSatiri(s));
  return soz(s, h`<span dir="auto" data-cevirme>${sozYazisi(s)}</span>${cagri(s)}${ceviriBagi(s)}`);
}
export function satirlar(): Isaret[] {
  const sozler = sohbetOku()[oda.tur].filter((s) => s.ben || !window.bvEngelli?.(s.gad ?? s.ad, s.kim));
  const hepsi = gunlerle(sozler, (s) => s.z, satir);
  return hepsi.length ? hepsi : [h`<p class="p-not">Henüz mesaj yok. İlk sen yaz.</p>`];
}

function dilSec(metin: string): void {
  const c = ceviriler.get(metin);
  const secili = c && c !== "…" ? c.dil : ceviriDili();
  sayfa(
    () => ({ ad: "Çeviri dili", ic: h`<div data-cevirme>${secenekler(Object.entries(DILLER), secili, "dil")}</div>` }),
    {
      dil(e, p) {
        const dil = e.dataset.k!;
        depo.yaz(DIL, dil);
        p.kapat();
        void cevir(metin, dil);
      },
    },
  );
}

export const KONUSMA: Record<string, Eylem> = {
  ...gidenEylem(() => oda.tur),
  kisi(e) {
    const kim = Number(e.dataset.k);
    const s = sohbetOku()[oda.tur].find((x) => x.kim === kim);
    if (!oda.d || !s?.kim || s.ben) return;
    const { gad = s.ad, sv = 0, resim = "" } = s;
    odaOyuncuKarti(oda.d.koltuklar.find((k) => k.id === kim) ?? { id: kim, ad: gad, sv, resim, koltuk: -1 });
  },
  koor(e) {
    odaGizle();
    koordinataGit(Number(e.dataset.x), Number(e.dataset.y));
  },
  katil(e) {
    odaGizle();
    ac("bvTopluKatilNo", Number(e.dataset.k));
  },
  rapor: (e) => ac("bvPaylasilanRapor", Number(e.dataset.k)),
  cevir: (e) => void cevir(e.dataset.m!, ceviriDili()),
  dil: (e) => dilSec(e.dataset.m!),
};
