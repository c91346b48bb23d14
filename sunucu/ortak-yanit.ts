// A reply that is the same for everybody: made and compressed once a second, or less often, however many phones ask.

import { promisify } from "node:util";
import { constants, crc32, deflateRaw } from "node:zlib";
import { akan } from "./akan";

const sik = promisify(deflateRaw);
const OMUR_MS = 1000;

interface Hazir {
  t: number;
  surum: number;
  yazi: string;
  metin: Buffer;
  /** Compressed up to a byte's border, so that a last piece can follow. */
  sikisik: Buffer;
  crc: number;
}
const BASLIK = Buffer.from([0x1f, 0x8b, 8, 0, 0, 0, 0, 0, 0, 3]);

export class OrtakYanit {
  private hazir: Hazir | undefined;
  private yapilan: { surum: number; sonuc: Promise<Hazir> } | undefined;

  /**
   * `son` gives fields that must be fresh in each reply, `surum` a number whose change makes the list anew at once, `omur` how
   * old it may be, in ms.
   */
  constructor(
    private readonly yap: () => string,
    private readonly diskte: () => Promise<void>,
    private readonly son?: () => object,
    private readonly surum: () => number = () => 0,
    private readonly omur: () => number = () => OMUR_MS,
  ) {}

  private async tazele(surum: number): Promise<Hazir> {
    const t = akan();
    const yazi = this.yap();
    await this.diskte();
    if (yazi === this.hazir?.yazi) return { ...this.hazir, t, surum };
    const metin = Buffer.from(yazi.slice(0, -1));
    const sikisik = await sik(metin, { level: 5, finishFlush: constants.Z_SYNC_FLUSH });
    return { t, surum, yazi, metin, sikisik, crc: crc32(metin) };
  }
  async al(gzip: boolean): Promise<Buffer<ArrayBuffer>> {
    const surum = this.surum();
    if (!this.hazir || this.hazir.surum !== surum || akan() - this.hazir.t > this.omur()) {
      if (this.yapilan?.surum !== surum) this.yapilan = { surum, sonuc: this.tazele(surum) };
      const { sonuc } = this.yapilan;
      this.hazir = await sonuc.finally(() => {
        if (this.yapilan?.sonuc === sonuc) this.yapilan = undefined;
      });
    }
    const { metin, sikisik, crc } = this.hazir;
    const kuyruk = Buffer.from(this.son ? `,${JSON.stringify(this.son()).slice(1)}` : "}");
    if (!gzip) return Buffer.concat([metin, kuyruk]);
    // The last piece goes uncompressed: final block, its length and the length's complement, then sum and size of it all.
    const bas = Buffer.alloc(5, 1);
    bas.writeUInt16LE(kuyruk.length, 1);
    bas.writeUInt16LE(0xffff - kuyruk.length, 3);
    const bitis = Buffer.alloc(8);
    bitis.writeUInt32LE(crc32(kuyruk, crc), 0);
    bitis.writeUInt32LE((metin.length + kuyruk.length) >>> 0, 4);
    return Buffer.concat([BASLIK, sikisik, bas, kuyruk, bitis]);
  }
}
