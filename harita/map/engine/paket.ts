// Files that come as one, in the order in which they are needed: each is there as soon as its own part has arrived.
import { dosyaIste, hatGelince } from "../../core/hat";
import { adresi } from "./resim-al";

type Bayt = Uint8Array<ArrayBuffer>;
/** Hands out the parts of a file that begins with one line of names and lengths. */
export async function paketOku(akis: AsyncIterable<Bayt>, ver: (ad: string, parca: Bayt) => void): Promise<void> {
  let elde: Bayt = new Uint8Array();
  let liste: [ad: string, boy: number][] | undefined;
  for await (const gelen of akis) {
    const hepsi = new Uint8Array(elde.length + gelen.length);
    hepsi.set(elde);
    hepsi.set(gelen, elde.length);
    elde = hepsi;
    if (!liste) {
      const son = elde.indexOf(10);
      if (son < 0) continue;
      liste = JSON.parse(new TextDecoder().decode(elde.subarray(0, son))) as typeof liste;
      elde = elde.subarray(son + 1);
    }
    while (liste?.[0] && elde.length >= liste[0][1]) {
      const [ad, boy] = liste.shift()!;
      ver(ad, elde.slice(0, boy));
      elde = elde.subarray(boy);
    }
  }
  if (!liste || liste.length) throw new Error("the file ended early");
}

async function* indir(adres: string): AsyncGenerator<Bayt> {
  const yanit = await dosyaIste(adresi(adres));
  if (!yanit.ok || !yanit.body) throw new Error(`${adres}: ${yanit.status}`);
  const okur = yanit.body.getReader();
  for (let p = await okur.read(); !p.done; p = await okur.read()) yield p.value as Bayt;
}

type Gelen = Bayt | undefined;
/** Gives the parts by name; nothing for one that is missing. */
export function paketAc(adres: string): (ad: string) => Promise<Gelen> {
  const yerler = new Map<string, { soz: Promise<Gelen>; tamam: (b: Gelen) => void }>();
  let bitti = false;
  const yer = (ad: string) => {
    let y = yerler.get(ad);
    if (!y) {
      let tamam!: (b: Gelen) => void;
      const soz = new Promise<Gelen>((t) => {
        tamam = t;
      });
      if (bitti) tamam(undefined);
      y = { soz, tamam };
      yerler.set(ad, y);
    }
    return y;
  };
  const oku = () => hatGelince(() => paketOku(indir(adres), (ad, parca) => yer(ad).tamam(parca)));
  void oku()
    .catch(oku) // a file that ended early is often whole the next time
    .catch(() => {})
    .then(() => {
      bitti = true;
      for (const y of yerler.values()) y.tamam(undefined);
    });
  return (ad) => yer(ad).soz;
}
