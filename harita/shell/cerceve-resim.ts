// The pictures of bar, menu and round buttons come in one file, small as phones show them: thirty requests would keep a
// slow line busy for seconds. The build looks for their addresses in the modules that name them.
import { dosyaIste, hatGelince } from "../core/hat";
import { uyu } from "../core/yardimci";
import { gorunumKosulu } from "./gorunum";
import { resimYukle } from "./taslak";

const PAKET = "gorsel/cerceve.bin";

/** Those that styles paint, by the names under which they find them. */
const STIL = {
  "dg-arti": "gorsel/panel/dg-arti.webp",
  "dg-eksi": "gorsel/panel/dg-eksi.webp",
  "dg-sohbet": "gorsel/panel/dg-sohbet.webp",
  "dg-yaratik": "gorsel/panel/dg-yaratik.webp",
  "dg-ara": "gorsel/panel/dg-ara.webp",
  "ust-plaka": "gorsel/ada/ust-plaka.webp",
  "ust-halka": "gorsel/ada/ust-halka.webp",
  "ust-rozet": "gorsel/ada/ust-rozet.webp",
};
const KAYNAK = ["gorsel/kesik/demir.webp", "gorsel/kesik/lav.webp"] as const;

let gelen: Map<string, string> | undefined;
/** Where a picture of the frame is to be had; null while they are on their way. */
export const cerceveResmi = (yol: string): string | null => (gelen ? (gelen.get(yol) ?? yol) : null);

let yanitladi = false;
/** One line that lists names and lengths, then the pictures. */
async function paketAl(): Promise<Map<string, string>> {
  const yanit = await dosyaIste(PAKET);
  yanitladi = true;
  if (!yanit.ok) throw new Error(`${PAKET}: ${yanit.status}`);
  const dosya = new Uint8Array(await yanit.arrayBuffer());
  let yer = dosya.indexOf(10) + 1;
  const liste: [ad: string, boy: number][] = JSON.parse(new TextDecoder().decode(dosya.subarray(0, yer)));
  const adresler = liste.map(([ad, boy]) => {
    const resim = new Blob([dosya.subarray(yer, yer + boy)], { type: "image/avif" });
    yer += boy;
    return [ad, URL.createObjectURL(resim)] as const;
  });
  await resimYukle(adresler[0]![1]); // an old device may not know the format
  return new Map(adresler);
}

let kuruldu = false;
function geldi(resimler: Map<string, string>): void {
  gelen = resimler;
  if (kuruldu) cerceveCiz();
}
/** On a line that fell silent no request fails, for minutes. A slow one answers, and then needs its time for the file. */
async function sessizlik(): Promise<void> {
  await uyu(10_000);
  if (yanitladi) await uyu(35_000);
}
let istek: Promise<void> | undefined;
/** A screen that waits for its castle asks for them before that. Where the file does not come, each picture is asked for by itself. */
export function cerceveIste(): Promise<void> {
  const tekTek = () => {
    if (!gelen) geldi(new Map());
  };
  istek ??= Promise.race([
    paketAl().then(geldi, (e) => {
      tekTek();
      if (e instanceof TypeError) hatGelince(paketAl).then(geldi, () => {}); // the line was cut
    }),
    sessizlik().then(tekTek),
  ]);
  return istek;
}
export async function cerceveResimKur(): Promise<void> {
  gorunumKosulu(() => !!gelen);
  if (!gelen) await cerceveIste(); // else the frame is drawn with them at once, and not twice
  kuruldu = true;
  cerceveCiz();
}
function cerceveCiz(): void {
  const { style, classList } = document.documentElement;
  for (const [ad, yol] of Object.entries(STIL))
    style.setProperty(`--${ad}`, `url("${new URL(cerceveResmi(yol)!, document.baseURI)}")`);
  const [demir, lav] = KAYNAK;
  window.BV_KAYNAK = [cerceveResmi(demir)!, cerceveResmi(lav)!];
  classList.add("bv-ust2");
  window.bvUstGuncelle?.();
  document.dispatchEvent(new Event("bv-simge"));
}

declare global {
  interface Window {
    /** Icons of iron and lava, for everybody who shows an amount. */
    BV_KAYNAK?: [demir: string, lav: string];
  }
}
