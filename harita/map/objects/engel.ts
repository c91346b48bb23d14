// Woods and rocks that cover empty places, until an army clears them.

import { BV } from "../../core/bv";
import { aynen } from "../../core/dil";
import { depo, sayi, tr } from "../../core/yardimci";
import { bilgi } from "../../shell/bilgi";
import type { Engel, Yer } from "../dunya/kayitlar";
import type { Nokta } from "../dunya/koordinat";
import { GORUNME, kaleYakin } from "../dunya/koordinat";
import { dogrusal } from "../dunya/tohum";
import { gorunen, kutuda } from "../dunya/uzam";
import { resimCiz } from "../engine/boylar";
import { durgunNo } from "../engine/durgun";
import { ciz } from "../engine/kare";
import { M } from "../engine/ortak";
import { ustGuncelle } from "../engine/pus";
import { resimAl } from "../engine/resim-al";
import type { Ressam } from "../engine/ressam";
import type { Resim } from "../engine/yuzey";
import { eveDon } from "../marches/don";
import type { VarisIsi } from "../marches/varis";
import { panelSefer } from "../panel";
import { kaynakVar, yaratikVar } from "../yerler/maden";
import { acikArazi, YZ } from "../zemin/zemin-veri";

const ANAHTAR = "brenvald_agac";
const ODUL = [2000, 1000] as const;
const TECRUBE = 30;
const yerAnahtari = (y: Yer) => `${y.il}|${y.ad}`;
const temizlenen = (): string[] => {
  const t = depo.json<string[]>(ANAHTAR);
  return Array.isArray(t) ? t : [];
};

/** The same draw for every place at every load; places in use stay free. */
export function engelUret(
  yerler: readonly Yer[],
  dolu: (y: Yer) => boolean,
  temiz: ReadonlySet<string>,
  cek = dogrusal(9191),
): Engel[] {
  return yerler.flatMap((ilce) => {
    const n = cek();
    if (n >= 0.6 || dolu(ilce) || temiz.has(yerAnahtari(ilce))) return [];
    return [{ o: ilce.o, ilce, tur: n < 0.46 ? ("agac" as const) : ("kaya" as const) }];
  });
}

interface Doga {
  o: Nokta;
  /** Picture 0 to 4: trees, then rocks. */
  t: number;
  k: number;
  ilce: Yer;
}
const SECIM = { agac: [0, 0, 1, 2, 1], kaya: [3, 4, 4] };
export function dogaUret(engeller: readonly Engel[], cek = dogrusal(5151)): Doga[] {
  const hepsi = engeller.flatMap(({ ilce, tur, o: [cx, cy] }) => {
    const adet = tur === "agac" ? 4 : 3;
    const secim = SECIM[tur];
    const w = ilce.x1 - ilce.x0 || 20;
    const b = ilce.y1 - ilce.y0 || 20;
    const ara = Math.min(2.4, 0.07 * Math.max(w, b));
    const konan: Doga[] = [];
    for (let i = 0; i < 14 * adet && konan.length < adet; i++) {
      const o: Nokta = [cx + (cek() - 0.5) * w * 0.8, cy + (cek() - 0.5) * b * 0.8];
      const t = secim[Math.floor(cek() * secim.length)]!;
      const k = 0.8 + 0.45 * cek();
      const yakin = konan.some((d) => Math.hypot(d.o[0] - o[0], d.o[1] - o[1]) < ara);
      const icinde = o[0] > ilce.x0 && o[0] < ilce.x1 && o[1] > ilce.y0 && o[1] < ilce.y1; // a place's outline is its box
      if (!yakin && icinde) konan.push({ o, t, k, ilce });
    }
    return konan;
  });
  return hepsi.sort((a, b) => a.o[1] - b.o[1]);
}

/** Height of a grove, in km: its trees are as high as those of the land. */
const BOY_KM = 3.2;
const DOGA: Doga[] = [];
let resimler: Resim[] | undefined;
/** The one of each place that shows; a place is looked at when it comes into view. */
const secilenler = new Map<Yer, Doga | undefined>();
/** One where nothing else grows: more would be sown evenly over the land. */
function gosterilir(d: Doga): boolean {
  const { ilce } = d;
  if (!secilenler.has(ilce) && YZ.sinif) {
    const burada = kutuda(DOGA, ilce).filter((x) => x.ilce === ilce);
    secilenler.set(
      ilce,
      burada.sort((x, y) => x.o[1] - y.o[1]).find((x) => acikArazi(x.o)),
    );
  }
  return secilenler.get(ilce) === d;
}

let bakilan = { no: -1, kac: 0 };
let kaleler: readonly Yer[] = [];
const yerlesilen = new Map<Doga, boolean>();
/** Has somebody settled there since? While the view moves, each strip asks: the answers hold until the map changes. */
function yerlesildi(d: Doga): boolean {
  if (bakilan.no !== durgunNo() || bakilan.kac !== M.ILCE.length) {
    bakilan = { no: durgunNo(), kac: M.ILCE.length };
    kaleler = M.ILCE.filter((y) => y.us);
    yerlesilen.clear();
  }
  let cevap = yerlesilen.get(d);
  if (cevap === undefined) {
    cevap = kaleler.some((y) => kaleYakin(d.o, y.o));
    yerlesilen.set(d, cevap);
  }
  return cevap;
}

export const dogaRessami: Ressam = {
  ad: "doga",
  katman: "durgun",
  ciz(s) {
    if (s.zd < GORUNME || !resimler) return;
    const taban = BOY_KM * s.gorus.kam.z;
    const adim = 0.04 * taban;
    for (const d of gorunen(DOGA, s, 90 * s.d + 1.4 * taban)) {
      if (!gosterilir(d) || yerlesildi(d)) continue;
      const { o, t, k } = d;
      // In steps: trees of one size share a picture.
      const boy = Math.round((taban * k * (t < 3 ? 1 : 0.6)) / adim) * adim;
      const resim = resimler[t]!;
      const en = (boy * resim.width) / resim.height;
      const yer = s.gorus.zeminEkran(o);
      const [x, y] = [yer[0] - en / 2, yer[1] - 0.82 * boy];
      if (x < s.x1 + 1 && x + en > s.x0 - 1 && y < s.y1 + 1 && y + boy > s.y0 - 1)
        resimCiz(s.g, resim, { x, y, w: en, h: boy });
    }
  },
};

export const agacVarisi: VarisIsi<"agac"> = (v) => {
  const engel = v.r.agac;
  const { ilce, tur } = engel;
  const i = M.ENGEL.indexOf(engel);
  if (i >= 0) M.ENGEL.splice(i, 1);
  DOGA.splice(0, DOGA.length, ...DOGA.filter((x) => x.ilce !== ilce));
  secilenler.delete(ilce);
  depo.yaz(ANAHTAR, JSON.stringify([...new Set([...temizlenen(), yerAnahtari(ilce)])]));
  const d = BV.yukle();
  BV.tecrube(d, TECRUBE);
  d.dem = sayi(d.dem) + ODUL[0];
  d.ate = sayi(d.ate) + ODUL[1];
  BV.kaydet(d);
  ustGuncelle();
  const ne = tur === "agac" ? "Ağaçlar temizlendi" : "Kayalar kırıldı";
  const odul = `+${tr(ODUL[0])} Demir, +${tr(ODUL[1])} Lav`;
  if (v.onde) {
    const il = M.IL[ilce.il]?.ad ?? "";
    panelSefer(`${ne}.`, ` ${odul}.`, `${aynen(`${il} › ${ilce.ad}`)} artık boş arazi: ışınlanılabilir. Ordu dönüyor`);
  } else bilgi(`${ne}: ${odul}`);
  ciz();
  eveDon(v, {}, 900);
};

/** Stands behind the first mines and creatures in the map's start. */
export function engelKur(): void {
  const dolu = (y: Yer) => y.us || y === M.benim || !!kaynakVar(y) || !!yaratikVar(y);
  M.ENGEL.push(...engelUret(M.ILCE, dolu, new Set(temizlenen())));
  DOGA.push(...dogaUret(M.ENGEL));
  void Promise.all([1, 2, 3, 4, 5].map((n) => resimAl(`gorsel/doga-${n}.webp`, "low"))).then((r) => {
    if (!r.every((x) => !!x)) return; // all or none
    resimler = r;
    ciz();
  });
}
