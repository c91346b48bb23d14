// What we want to reach on a slow phone, and whether a measurement did.
/** In ms, but for the first eight rows: pixels, a percentage of such a frame without armies, and MB. */
const HEDEFLER = {
  "harita: geri alınan piksel": 0,
  "kale: geri alınan piksel": 0,
  "harita: 40 ordulu kayan karenin çip payı": 125,
  "kale: bellek": 278,
  "kale: bellek, üç kez haritadan dönünce": 450,
  "harita: bellek": 500,
  "harita: bellek, 40 yer gezince": 550,
  "harita: bellek, 15 sn arkada": 350,
  "harita: açılış, ilk": 4000,
  "harita: açılış, sonra": 2500,
  "harita: sonraki 20 sn'nin hesabı": 3000,
  "harita: kayan kare, ortanca": 8,
  "harita: kayan kare, 95.": 20,
  "kale: açılış, ilk": 2500,
  "kale: açılış, sonra": 1200,
  "yoldaş: açılış": 1500,
  "yavaş hat, yoldaş": 2000,
  "yavaş hat, kale": 3000,
  "yavaş hat, harita": 6000,
};
const olculen = new Map();

export function hedefOlc(ad, deger) {
  if (!(ad in HEDEFLER)) throw new Error(`no such goal: ${ad}`);
  olculen.set(ad, Math.max(deger, olculen.get(ad) ?? 0));
}
export function hedefleriYaz() {
  const satir = ([ad, hedef]) => {
    const deger = olculen.get(ad);
    const sonuc = deger === undefined ? "ölçülmedi" : deger <= hedef ? "tamam" : "DEĞİL";
    return [ad, { ölçülen: deger === undefined ? "" : Math.round(deger), hedef, sonuc }];
  };
  console.table(Object.fromEntries(Object.entries(HEDEFLER).map(satir)));
}
