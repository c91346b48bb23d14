// Windows whose code loads behind the screen's first picture. Their openers are published at once and answer earlier calls,
// too: these wait for the code. All of it loads together, so that one window finds the others there.
import { SES_BAGLI } from "../core/kopru";
import { oturumDepo } from "../core/yardimci";
import type { Acici } from "./ac";
import { baslat } from "./baslat";
import { bilgi } from "./bilgi";
import { gorunumTam } from "./gorunum";

type Islem = (...a: never[]) => unknown;
type Modul = Record<string, (...a: unknown[]) => unknown>;
/** Published names, each with the module that exports the opener by this name. */
export type PencereListesi = {
  [K in Acici]?: ReturnType<Extract<Window[K], Islem>> extends void | Promise<void>
    ? () => Promise<Record<K, NonNullable<Window[K]>>>
    : never; // nobody can wait for a result
};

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
function yukleyici(liste: PencereListesi) {
  let moduller: Map<string, Modul> | undefined;
  let yuklenen: Promise<Map<string, Modul>> | undefined;
  const yukle = (): Promise<Map<string, Modul>> => {
    yuklenen ??= arkadakiler()
      .then(() =>
        Promise.all(
          Object.entries(liste).map(async ([ad, getir]) => [ad, (await getir()) as unknown as Modul] as const),
        ),
      )
      .then((m) => (moduller = new Map(m)))
      .catch((e) => {
        yuklenen = undefined;
        throw e;
      });
    return yuklenen;
  };
  return { yukle, hazir: () => moduller };
}

function acici(ad: string, { yukle, hazir }: ReturnType<typeof yukleyici>): (...a: unknown[]) => unknown {
  let cagri = 0;
  return (...a) => {
    const moduller = hazir();
    if (moduller) return moduller.get(ad)![ad]!(...a);
    const bu = ++cagri;
    return yukle().then(
      (m) => (bu === cagri ? m.get(ad)![ad]!(...a) : undefined), // who taps again while it loads wants one window
      () => bilgi("Bağlantı yok"),
    );
  };
}

/** Lists whose code comes by itself. */
const gelecekler: (() => Promise<unknown>)[] = [];
/** `istenince`: few players ever open these windows, so their code comes with the first tap. */
export function pencereleriYayimla(liste: PencereListesi, istenince = false): void {
  const y = yukleyici(liste);
  for (const ad of Object.keys(liste)) Object.assign(window, { [ad]: acici(ad, y) });
  if (!istenince) gelecekler.push(y.yukle);
}

/** Runs last: the code comes behind all that the screen shows. Who talks in a voice room finds that at once. */
export async function pencereleriYukle(): Promise<void> {
  if (!oturumDepo.oku(SES_BAGLI)) await gorunumTam();
  for (const yukle of gelecekler) yukle().catch(() => {});
}
