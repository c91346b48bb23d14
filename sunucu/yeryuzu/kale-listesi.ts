// The castles as everybody sees them. Ten thousand of them are not written anew each second: a row changes with its player,
// with his alliance's tag, or when something in it runs out.
import { crc32 } from "node:zlib";
import type { HaritaKalesi } from "../../harita/core/sozlesme";
import { kalanMs } from "../../harita/core/yardimci";
import { akan } from "../akan";
import type { Dunya } from "../dunya";
import { tatilde } from "../hesap/engel";
import { ozetSv } from "../hesap/kale-ozeti";
import type { Oyuncu } from "../tipler";

interface KaleSatiri {
  metin: string;
  /** Of all that players see, but not of the seconds that a fire still has. */
  iz: number;
  /** From this moment on it is another one. */
  bitis: number;
}

/** When the shield of his alliance ends. */
const ikKalkani = (dunya: Dunya, h: Oyuncu): number => dunya.ittifaki(h)?.kule?.kalkan ?? 0;
function kale(dunya: Dunya, h: Oyuncu, simdi: number): HaritaKalesi | undefined {
  const o = h.ozet;
  if (h.x === null || h.y === null || !o) return undefined;
  return {
    id: h.id,
    x: h.x,
    y: h.y,
    sv: ozetSv(o, simdi),
    ad: o.ad,
    resim: h.resim,
    ittifak: dunya.etiket(h),
    kalkanli: o.kalkan > simdi,
    ...(ikKalkani(dunya, h) > simdi && { ikKorur: dunya.ittifakKalkani(h, simdi) }),
    tatil: tatilde(h, simdi),
    unvan: o.unvan,
    vip: o.vip > simdi,
    dt: o.kristal > simdi ? 1 : 0,
    yanan: kalanMs(o.yangin, simdi),
  };
}
function satir(dunya: Dunya, h: Oyuncu, simdi: number): KaleSatiri | undefined {
  const k = kale(dunya, h, simdi);
  if (!k) return undefined;
  const { yukselis, kalkan, vip, kristal } = h.ozet!;
  const sonlar = [yukselis, kalkan, vip, kristal, h.tatil?.bitis ?? 0, ikKalkani(dunya, h)].filter((t) => t > simdi);
  const { yanan, ...gorunen } = k;
  return {
    metin: JSON.stringify(k),
    iz: crc32(`${JSON.stringify(gorunen)}${yanan > 0}`),
    bitis: yanan ? simdi : Math.min(...sonlar),
  };
}

/** The more castles there are, the less often phones fetch them again, or ten thousand would do it all the time. */
const KALE_BAKIS_MS = 10;
const EN_SIK_MS = 2000;
/** Rows that are made ahead in one go: a few milliseconds of work. */
const HAZIRLANAN = 200;

export class KaleListesi {
  private readonly satirlar = new Map<number, KaleSatiri>();
  private readonly degisen: Set<number>;
  private readonly degisenIttifak: Set<number>;
  private readonly ittifaklar = new Map<number, string>();
  /** The sum of all rows' marks: the same castles have the same one after a restart, too. */
  private iz = 0;
  private yazi: string | undefined;
  private soylenen: { t: number; surum: string } | undefined;

  constructor(private readonly dunya: Dunya) {
    this.degisen = dunya.oyuncular.izle();
    this.degisenIttifak = dunya.ittifaklar.izle();
  }

  private koy(id: number, yeni: KaleSatiri | undefined): void {
    const eski = this.satirlar.get(id);
    if (yeni) this.satirlar.set(id, yeni);
    else this.satirlar.delete(id);
    this.iz += (yeni?.iz ?? 0) - (eski?.iz ?? 0);
    if (yeni?.metin !== eski?.metin) this.yazi = undefined;
  }
  /** Tag and shield of an alliance stand in the rows of all its members. */
  private ittifaklariIzle(): void {
    const baska = new Set<number>();
    for (const id of this.degisenIttifak) {
      const i = this.dunya.ittifaklar.get(id);
      const gorunen = `${i?.kisa} ${i?.kule?.kalkan}`;
      if (this.ittifaklar.get(id) !== gorunen) baska.add(id);
      this.ittifaklar.set(id, gorunen);
    }
    this.degisenIttifak.clear();
    if (baska.size) for (const h of this.dunya.oyuncular.values()) if (baska.has(h.ittifak)) this.degisen.add(h.id);
  }
  private satirlariYenile(enCok = Infinity): void {
    const simdi = Date.now();
    let n = 0;
    for (const id of this.degisen) {
      if (n++ >= enCok) return;
      const h = this.dunya.oyuncular.get(id);
      this.koy(id, h && satir(this.dunya, h, simdi));
      this.degisen.delete(id);
    }
  }
  /** A part of what has changed: whoever asks next waits for the rest only. */
  hazirla(): void {
    this.satirlariYenile(HAZIRLANAN);
  }
  private guncelle(): void {
    const simdi = Date.now();
    this.ittifaklariIzle();
    for (const [id, { bitis }] of this.satirlar) if (bitis <= simdi) this.degisen.add(id);
    this.satirlariYenile();
  }

  /** The list as text: the very same one as long as nothing has changed. */
  metin(): string {
    this.guncelle();
    this.yazi ??= `[${Array.from(this.satirlar.values(), (s) => s.metin).join(",")}]`;
    return this.yazi;
  }
  /** A mark that changes with the list: phones then fetch it again. */
  surum(): string {
    const t = akan();
    if (!this.soylenen || t - this.soylenen.t >= Math.max(EN_SIK_MS, KALE_BAKIS_MS * this.dunya.oyuncular.size)) {
      this.guncelle();
      this.soylenen = { t, surum: this.iz.toString(36) };
    }
    return this.soylenen.surum;
  }
  /** When a mark was told last: whoever fetches the list for it must not get an older one. */
  soylendi(): number {
    return this.soylenen?.t ?? 0;
  }
}
