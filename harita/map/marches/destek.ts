// Soldiers in another player's castle, at a tower or on an island: their arrival, their card, and the server's word on them.

import { BV } from "../../core/bv";
import { BIRIMLER } from "../../core/kural/birlikler";
import { duranOlayi } from "../../core/sefer-sonuc";
import type { Yanit } from "../../core/sozlesme";
import type { Birim, Ordu } from "../../core/tipler";
import { adet, askerToplam, tr } from "../../core/yardimci";
import { bilgi } from "../../shell/bilgi";
import { h } from "../../shell/isaret";
import { koorDunya } from "../dunya/koordinat";
import { noktayaGit } from "../engine/gezinme";
import { M } from "../engine/ortak";
import { ustGuncelle } from "../engine/pus";
import { bvPanelKapat, panelHaber, panelSefer, panelYaz, ykKart } from "../panel";
import { seferBitir } from "./bitir";
import {
  destekKaleBul,
  destekYerGuncelle,
  esitMi,
  gercekHedef,
  gercekKale,
  hedefAdi,
  koorYaz,
  kuleHedef,
  tarafi,
} from "./hedef";
import { arkaEkle, duranEkle, seferDegisti, seferVar, yerindenAl } from "./kayit";
import type { DuranSefer, Hedef, Rota } from "./kayitlar";
import type { VarisIsi } from "./varis";
import { uzaklik, yolSuresi } from "./yol";

/** Own soldiers that already stand there. */
export const destekToplam = (h: Hedef): number =>
  M.SEFER.filter((s) => s.r.tur === "destek" && esitMi(s.r.hedef?.o, h.o)).reduce((t, s) => t + askerToplam(s.ordu), 0);

export function destekBaslat(r: Rota, t0: number = Date.now()): DuranSefer {
  const yer = hedefAdi(r.hedef);
  const ad = r.tur === "kule" ? `⚔️ Yıkım · ${yer}` : r.tur === "kgar" ? `🗼 Garnizon · ${yer}` : `Destek · ${yer}`;
  return duranEkle({ ad, t0, sure: Infinity, r, ordu: { ...r.ordu }, dostlu: r.dostlu });
}
/** Who arrives may have had to fight, or find nobody there: what the server says of it holds for the army that stands now. */
function varisiSor(r: Rota, seferId: number, onde: boolean): void {
  BV.olayBekle(seferId).then(
    (olay) => {
      if (!duranOlayi(olay)) return;
      window.bvKuleOlay?.(olay);
      // They have not stayed, as the panel says.
      if (onde && !r.seferId && document.querySelector("#panel > .phaber"))
        panelSefer("", olay.posta?.baslik ?? hedefAdi(r.hedef), askerToplam(r.ordu) ? "Ordu geri dönüyor" : "");
    },
    () => {}, // the next look at the server's list tells
  );
}
const nereye = (tur: Rota["tur"]) => (tur === "agar" ? "adaya" : tur === "kgar" ? "kuleye" : "kaleye");
/** What they will defend. */
const savunur = (tur: Rota["tur"]) =>
  tur === "agar"
    ? "Ada saldırı alırsa onu savunurlar."
    : tur === "kgar"
      ? "Kule saldırı alırsa onu savunurlar."
      : "Kale saldırı alırsa onunla birlikte savunurlar.";
export const destekVarisi: VarisIsi<"destek"> = ({ r, t, onde }) => {
  const { ad } = destekBaslat(r, t);
  if (r.seferId) varisiSor(r, r.seferId, onde);
  if (!onde) {
    bilgi(`${ad}: ordu yerine ulaştı`);
    return;
  }
  panelHaber(
    h`<p><b data-cevirme>${hedefAdi(r.hedef)}</b>${`: destek askerlerin ${nereye(r.tur)} yerleşti.`}</p>
    <small>${savunur(r.tur)} Sol üstteki listeden geri çağırabilirsin.</small>`,
    6000,
  );
};

export function destekKart(s: DuranSefer): void {
  if (destekYerGuncelle(s, destekKaleBul(s))) seferDegisti();
  const o = s.r.p[1];
  noktayaGit(o);
  const birimler = BIRIMLER.filter((k) => adet(s.ordu[k]));
  const satir = (k: Birim) =>
    h`<div class="yk-sat"><span><img src="gorsel/os-${k}.webp" alt="" />${BV.AD[k]}<b>${tr(adet(s.ordu[k]))}</b></span></div>`;
  panelYaz(
    ykKart({
      ikon: "kalkan",
      baslik: s.ad,
      koor: koorYaz(o),
      govde: h`<div class="yk-sat"><span>Toplam<b>${tr(askerToplam(s.ordu))}</b></span></div>${birimler.map(satir)}
        <p>Kale saldırı alırsa askerlerin onu savunur; yaralılar senin hastanene gelir.</p>`,
      dugme: h`<button class="bv-altin" id="dstGeri">↩ Geri çağır</button>`,
    }),
    {
      dstGeri() {
        bvPanelKapat();
        void seferBitir(s, 0);
      },
    },
  );
}

type Giden = Yanit<"GET /destek">["giden"][number];

function hedefi(g: Giden): Hedef | null {
  const { x, y, sv, ad } = g;
  const yeri = Number.isFinite(x) && Number.isFinite(y);
  if (g.kule) return yeri ? kuleHedef({ etiket: g.kule, x, y, sv }) : null;
  if (g.ada) {
    const adi = (ad || "Ada").replace(/^🏝️ Ada desteği · /u, "");
    return yeri ? { o: koorDunya(x, y), ad: adi, kaleAd: adi, gercek: true, ada: g.ada, seviye: sv } : null;
  }
  if (!g.hedef) return null;
  const hesapId = g.hedef;
  if (!yeri) return gercekKale(hesapId) ?? null;
  return gercekHedef({ o: koorDunya(x, y), ad, kaleAd: ad, seviye: sv, hesapId, us: true, sahip: tarafi(hesapId) });
}
const sayilari = (ordu: Ordu): Ordu => Object.fromEntries(BIRIMLER.map((k) => [k, adet(ordu[k])]));

/** A list that was asked for before the army arrived does not know it yet. */
const YENI_MS = 15_000;
/**
 * Brings the armies that stand elsewhere into step with the server: who fell, who came home, whose host has moved. False
 * when it gave no answer.
 */
export async function destekEsitle(): Promise<boolean> {
  const basi = Date.now();
  const yanit = await BV.destekListe().catch(() => null);
  if (!Array.isArray(yanit?.giden) || !M.benim) return false;
  let degisti = false;
  const duranlar = M.SEFER.filter((x) => x.r.seferId && basi - x.t0 > YENI_MS && !x.geriBekle);
  const bul = (s: DuranSefer) => yanit.giden.find((x) => x.seferId === s.r.seferId);
  // Who is missing may still be on the way there: this phone's clock can be ahead.
  const yolda = duranlar.every(bul) ? { seferler: [] } : await BV.seferGiden().catch(() => null);
  if (!yolda) return false;
  // What happened to them says more than that they are gone: some may have fallen.
  if (!duranlar.every(bul) && !(await BV.olaySor())) return false;
  for (const s of duranlar) {
    const g = bul(s);
    if (!g) {
      if (!yerindenAl(s)) continue;
      const y = yolda.seferler.find((x) => x.id === s.r.seferId);
      if (y) {
        arkaEkle(s.r, y.kalanMs / 1000);
        continue;
      }
      const ne = s.r.hedef?.kule ? "birlik kuleden ayrıldı" : "destek bitti";
      bilgi(`${s.ad}: ${ne}, sağ kalanlar kalende`);
      degisti = true;
      continue;
    }
    const ordu = sayilari(g.ordu);
    if (JSON.stringify(ordu) !== JSON.stringify(sayilari(s.ordu))) {
      s.ordu = ordu;
      degisti = true;
    }
    if (destekYerGuncelle(s, hedefi(g) ?? undefined)) degisti = true;
  }
  for (const g of yanit.giden) {
    const hedef = g.seferId && !seferVar(g.seferId) && hedefi(g);
    if (!hedef) continue;
    const p: Rota["p"] = [M.benim.o, hedef.o];
    const km = uzaklik(...p);
    const tur = g.kusatma ? "kule" : g.kule ? "kgar" : g.ada ? "agar" : "destek";
    const { seferId } = g;
    destekBaslat({ tur, p, km, saniye: yolSuresi(km), hedef, seferId, ordu: sayilari(g.ordu) });
    degisti = true;
  }
  if (degisti) {
    seferDegisti();
    ustGuncelle();
  }
  return true;
}
