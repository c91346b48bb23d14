// What a column carries: banners at its rear, torches at its front.
import { BV } from "../../../core/bv";
import { kareIste } from "../../engine/kare";
import { M } from "../../engine/ortak";
import { resimAl } from "../../engine/resim-al";
import type { Sahne } from "../../engine/ressam";
import type { Resim } from "../../engine/yuzey";
import { atesCiz } from "../../yerler/efekt";
import { kaleEkranBoy } from "../../yerler/kale-duzen";
import { yayaMi } from "./dizi";
import { type Kolon, type KolonFiguru, yumusat } from "./kolon";
import { buyukSancakCiz, fotoDaire, type Icerik, sancakCiz } from "./sancak";

// Pictures, once each

const resimler = new Map<string, { c?: Resim }>();
function resim(yol: string): Resim | undefined {
  let r = resimler.get(yol);
  if (!r) {
    r = {};
    resimler.set(yol, r);
    void resimAl(yol).then((c) => {
      r!.c = c;
      kareIste();
    });
  }
  return r.c;
}

/** The first banner shows the alliance's emblem, the second its tag; some emblems have banners of their own. */
export function orduSancakIcerik({ y }: Pick<Kolon, "y">): [Icerik, Icerik] {
  const etiket = (y.diger ? y.diger.itt : M.ikBen) ?? "";
  const yazi = [...etiket].slice(0, 3).join("");
  const kod = M.ikAmblem.get(etiket);
  if (!kod || !BV.IK_AMBLEM.includes(kod)) return [{ yazi }, { yazi }];
  const tam = resim(`gorsel/ik/sancak-${kod}.webp`);
  const ikisi = { tam, yazi };
  return tam ? [ikisi, ikisi] : [{ yazi, resim: resim(`gorsel/ik/${kod}.webp`) }, { yazi }];
}

const fotosu = ({ y }: Kolon) => fotoDaire(window.bvResimSrc?.(y.diger ? y.diger.resim : BV.benimResim()));

function arabaSancagi(s: Sahne, k: Kolon, araba: KolonFiguru): void {
  const dik = Math.abs(Math.sin(araba.aci));
  const boy = 118 * k.birim;
  const p = k.yol(araba.p - boy * (dik <= 0.38 ? 0.8 : dik <= 0.82 ? 0.55 : 0.35) * 0.5);
  const icerik = orduSancakIcerik(k)[0];
  const o = { renk: k.renk, t: s.simdi / 1000, icerik, en: Math.cos(p.aci) >= 0 ? -1 : 1, d: s.d };
  sancakCiz(s.g, p.x, p.y - 0.3 * boy, 1.05 * boy, o);
}

/** As faint as those who carry them, on their way through a gate. */
function soluk(g: Sahne["g"], { opak = 1 }: KolonFiguru, ciz: () => void): void {
  const once = g.globalAlpha;
  g.globalAlpha = once * opak;
  ciz();
  g.globalAlpha = once;
}

export function sancaklariCiz(s: Sahne, k: Kolon): void {
  const { g, d, simdi, gorus } = s;
  const araba = k.figurler.find((f) => f.tur === "araba");
  if (araba) return soluk(g, araba, () => arabaSancagi(s, k, araba));
  const tasiyan = k.figurler.filter((f) => f.sancak).sort((a, b) => a.no - b.no);
  if (!tasiyan.length) return;
  const { aci } = k.yol(k.bas);
  const pay = Math.max(0.45, ...k.figurler.map((f) => f.pay));
  const kb = kaleEkranBoy(gorus);
  const buyuk = resim("gorsel/ik/sancak-buyuk.webp");
  const icerik = orduSancakIcerik(k);
  if (!buyuk) {
    const h = Math.min(62 * k.birim * 1.35, 0.43 * kb) * pay;
    tasiyan.forEach((f, i) => {
      const ab = f.boy * k.birim * f.pay;
      const o = { renk: k.renk, t: simdi / 1000 + i, icerik: icerik[i ? 1 : 0], en: Math.cos(aci) >= 0 ? -1 : 1, d };
      soluk(g, f, () => sancakCiz(g, f.x - Math.cos(aci) * ab * 0.12, f.y - 0.45 * ab, h, o));
    });
    return;
  }
  const h = 1.45 * Math.min(62 * k.birim, 0.32 * kb) * pay * 1.25;
  const en = (h * buyuk.width) / buyuk.height;
  const yerler = tasiyan.map((f) => {
    const ab = f.boy * k.birim * f.pay;
    const x = f.x - Math.cos(aci) * ab * 0.2;
    return { x, ilk: x, y: f.y - Math.sin(aci) * ab * 0.1 - 0.42 * ab, f, ab };
  });
  const [a, b] = yerler;
  if (a && b) {
    const fark = a.x - b.x;
    const ortusur = Math.abs(fark) < 1.12 * en && Math.abs(a.y - b.y) < 0.9 * h;
    // Where the road turns they change sides; on a level one the difference trembles around 0.
    const ara = en * yumusat(k.y, "sancak", ortusur ? (fark < 0.02 * en ? -1.12 : 1.12) : fark / en, simdi);
    a.x += (ara - fark) / 2;
    b.x -= (ara - fark) / 2;
  }
  const foto = fotosu(k);
  for (const [i, { x, ilk, y, f, ab }] of yerler.entries())
    soluk(g, f, () => {
      if (Math.abs(x - ilk) > 2) {
        g.beginPath();
        g.moveTo(f.x, f.y - 0.35 * ab);
        g.lineTo(x, y - 0.1 * h);
        g.strokeStyle = "#5a3d22";
        g.lineWidth = Math.max(1.5, 0.025 * h);
        g.stroke();
      }
      const t = simdi / 1000 + 1.3 * i;
      buyukSancakCiz(g, x, y, h, { resim: buyuk, t, yazi: icerik[1].yazi ?? "", foto: i ? undefined : foto, d });
    });
}

export function mesaleleriCiz({ g, simdi }: Sahne, { figurler, birim: n }: Kolon): void {
  const yaya = figurler.filter((f) => f.no && !f.sancak && yayaMi(f.tur));
  const on = Math.max(...yaya.map((f) => f.boyunca));
  const sira = yaya.filter((f) => f.boyunca === on).sort((a, b) => a.yana - b.yana);
  for (const [i, f] of [...new Set([sira[0], sira.at(-1)])].entries()) {
    if (!f) continue;
    const boy = f.boy * n * f.pay;
    const x = f.x + (Math.cos(f.aci) < 0 ? -0.22 : 0.22) * boy;
    const y = f.y - 0.62 * boy;
    g.beginPath();
    g.moveTo(x, y + 0.15 * boy);
    g.lineTo(x, y - 0.15 * boy);
    g.strokeStyle = "#5a3a1c";
    g.lineWidth = Math.max(1.5, 0.045 * boy);
    g.stroke();
    atesCiz(g, x, y - 0.1 * boy, 0.42 * boy, simdi + 53 * i);
  }
}
