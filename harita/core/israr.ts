// Wishes that must not stay open: when the answer got lost, the same is asked until the server says what became of it.
import { hesapOku, type IstekHatasi, soran } from "./baglanti";
import { dilekAdi, dilekCevapsiz } from "./dilek";
import { jeton, uyu } from "./yardimci";

const BEKLE_MS = [1000, 2000, 4000, 8000];

/** Nobody knows whether the server did it: no answer came, or only one of a gateway in between. */
const belirsiz = ({ ag, kod }: IstekHatasi): boolean => !!ag || kod === 502 || kod === 504;

/**
 * Runs `iste` until there is an answer; a refusal is thrown. `koptu` hears of the first answer that got lost. It gives up when
 * another player takes the device.
 */
export async function yanitaDek<T>(iste: () => Promise<T>, koptu?: () => void): Promise<T> {
  const benim = soran();
  for (let i = 0; ; i++)
    try {
      return await iste();
    } catch (e) {
      if (!belirsiz(e as IstekHatasi) || !benim()) throw e;
      if (!i) koptu?.();
      await uyu(BEKLE_MS[Math.min(i, BEKLE_MS.length - 1)]!);
    }
}

interface Secenek {
  /** The wish's key, when it is older than this page. */
  ik?: string;
  koptu?: () => void;
}
/** The same for `iste`, which sends this body to this path: all its requests carry one key, whatever others learn meanwhile. */
export const sonucaDek = <T>(
  yol: string,
  govde: object | undefined,
  iste: () => Promise<T>,
  { ik = jeton(), koptu }: Secenek = {},
): Promise<T> =>
  yanitaDek(() => {
    dilekCevapsiz(dilekAdi(yol, govde, hesapOku()?.id), ik);
    return iste();
  }, koptu);
