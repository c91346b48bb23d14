// Windows whose code loads when the screen stands. Their openers are published at once and answer earlier calls,
// too: these wait for the code. All of it loads together, so that one window finds the others there.
import { yavasHat } from "../core/hat";
import { SES_BAGLI } from "../core/kopru";
import { depo, uyu } from "../core/yardimci";
import type { Acici } from "./ac";
import { baslat } from "./baslat";
import { bilgi } from "./bilgi";
import { gorunumKosulu, perdeKalkti } from "./gorunum";

type Islem = (...a: never[]) => unknown;
/** Published names whose callers can wait: nobody gets a result. */
type Acilan = {
  [K in Acici]: ReturnType<Extract<Window[K], Islem>> extends void | Promise<void> ? K : never;
}[Acici];
interface PencereListesi<K extends Acilan> {
  adlar: readonly K[];
  /** Their code: it exports each opener by its name. */
  getir: () => Promise<{ [A in K]: NonNullable<Window[A]> }>;
}
type Acicilar = Record<string, (...a: unknown[]) => unknown>;

let arkadakiler = async (): Promise<void> => {};
/** A start list that nobody misses in the first view: it runs before the first window opens, and by itself behind the view. */
export function arkadanKur(getir: () => Promise<{ ARKADAN: readonly (() => unknown)[] }>): void {
  let is: Promise<void> | undefined;
  arkadakiler = async () => {
    is ??= getir().then(({ ARKADAN }) => baslat(ARKADAN));
    try {
      await is;
    } catch (e) {
      is = undefined;
      throw e;
    }
  };
}

/** Loads the code behind a list, once; after a failure the next tap tries again. */
function yukleyici(getir: () => Promise<unknown>) {
  let acicilar: Acicilar | undefined;
  let yuklenen: Promise<Acicilar> | undefined;
  const yukle = (): Promise<Acicilar> => {
    yuklenen ??= Promise.all([getir(), arkadakiler()])
      .then(([kod]) => (acicilar = kod as Acicilar))
      .catch((e) => {
        yuklenen = undefined;
        window.bvKopuk?.(); // some browsers never ask for the same code again
        throw e;
      });
    return yuklenen;
  };
  return { yukle, hazir: () => acicilar };
}

/** Who waits longer than this for a window is told why nothing opens: once, for other messages come meanwhile. */
const AN_MS = 400;
/** The opener that was tapped last. */
let dokunulan = "";
function acici(ad: string, { yukle, hazir }: ReturnType<typeof yukleyici>): (...a: unknown[]) => unknown {
  let cagri = 0;
  return (...a) => {
    const dokunuldu = window.event?.type === "click"; // what opens by itself takes no other window's place
    if (dokunuldu) dokunulan = ad;
    const acicilar = hazir();
    if (acicilar) return acicilar[ad]!(...a);
    const bu = ++cagri;
    const soz = dokunuldu ? setTimeout(bilgi, AN_MS, "Yükleniyor…") : undefined;
    return yukle()
      .finally(() => clearTimeout(soz))
      .then(
        // Who taps again while it loads wants one window.
        (hepsi) => (bu === cagri && (!dokunuldu || dokunulan === ad) ? hepsi[ad]!(...a) : undefined),
        () => bilgi("Bağlantı yok"),
      );
  };
}

/** Lists whose code comes by itself. */
const gelecekler: (() => Promise<unknown>)[] = [];
/** `istenince`: few players ever open these windows, so their code comes with the first tap. */
export function pencereleriYayimla<K extends Acilan>({ adlar, getir }: PencereListesi<K>, istenince = false): void {
  const y = yukleyici(getir);
  for (const ad of adlar) Object.assign(window, { [ad]: acici(ad, y) });
  if (!istenince) gelecekler.push(y.yukle);
}

/** On a slow line the last pictures of the view go first, but no longer than this: then somebody may want to tap. */
const GORUNUM_MS = 500;
/** Runs last: the code comes as soon as the player can tap. Who talks in a voice room finds that at once. */
export async function pencereleriYukle(): Promise<void> {
  let yolda = yavasHat();
  gorunumKosulu(() => !yolda); // what can wait for the view would take the line from it
  if (!depo.oku(SES_BAGLI)) {
    await perdeKalkti();
    if (yolda) await uyu(GORUNUM_MS);
  }
  await Promise.allSettled(gelecekler.map((yukle) => yukle()));
  yolda = false;
}
