// Wishes that must not stay open: when the answer got lost, the same is asked until the server says what became of it.
import { hesapOku, type IstekHatasi, soran } from "./baglanti";
import { dilekAdi, dilekCevapsiz } from "./dilek";
import { jeton, uyu } from "./yardimci";

const BEKLE_MS = [1000, 2000, 4000, 8000];

/** Nobody knows whether the server did it: no answer came, or only one of a gateway in between. */
const belirsiz = ({ ag, kod }: IstekHatasi): boolean => !!ag || kod === 502 || kod === 504;

interface Secenek {
  /** The wish's key, when it is older than this page. */
  ik?: string;
  /** The first answer got lost. */
  koptu?: () => void;
}
/**
 * Runs `iste`, which sends this body to this path, until there is an answer. All its requests carry one key, whatever other
 * requests learn meanwhile; a refusal is thrown. It gives up when another player takes the device.
 */
export async function sonucaDek<T>(
  yol: string,
  govde: object | undefined,
  iste: () => Promise<T>,
  { ik = jeton(), koptu }: Secenek = {},
): Promise<T> {
  const benim = soran();
  for (let i = 0; ; i++) {
    dilekCevapsiz(dilekAdi(yol, govde, hesapOku()?.id), ik);
    try {
      return await iste();
    } catch (e) {
      if (!belirsiz(e as IstekHatasi) || !benim()) throw e;
      if (!i) koptu?.();
      await uyu(BEKLE_MS[Math.min(i, BEKLE_MS.length - 1)]!);
    }
  }
}
