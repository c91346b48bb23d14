// From outlines to rows of cells.
import { izdusum } from "./dunya.mjs";

/** A ring that crosses the date line jumps by 360 degrees there: this one runs on. */
function surekli(halka) {
  const r = [halka[0]];
  for (let i = 1; i < halka.length; i++) {
    const once = r[i - 1][0];
    let boylam = halka[i][0];
    while (boylam - once > 180) boylam -= 360;
    while (once - boylam > 180) boylam += 360;
    r.push([boylam, halka[i][1]]);
  }
  return r;
}

/** For every row of the box, the sorted columns (as broken numbers, 0 = centre of the first cell) where outlines cross it. */
function kesisimler(halkalar, { x0, y0, adim, en, boy, adimY = adim }) {
  const satirlar = Array.from({ length: boy }, () => []);
  for (const duz of halkalar.map(surekli)) {
    if (Math.abs(duz[0][0] - duz.at(-1)[0]) > 1) continue; // runs around the pole
    for (const kayma of [-360, 0, 360]) {
      const halka = duz.map(([boylam, enlem]) => {
        const [x, y] = izdusum([boylam + kayma, enlem]);
        return [(x - x0) / adim - 0.5, (y - y0) / adimY - 0.5];
      });
      if (halka.every(([x]) => x < -1) || halka.every(([x]) => x > en)) continue;
      for (let i = 0, j = halka.length - 1; i < halka.length; j = i++) {
        const [a, b] = halka[j][1] < halka[i][1] ? [halka[j], halka[i]] : [halka[i], halka[j]];
        for (let y = Math.max(0, Math.ceil(a[1])); y < b[1] && y < boy; y++)
          satirlar[y].push(a[0] + ((y - a[1]) * (b[0] - a[0])) / (b[1] - a[1]));
      }
    }
  }
  for (const s of satirlar) s.sort((p, q) => p - q);
  return satirlar;
}

/** Writes `deger` into every cell whose centre lies inside the outlines. */
export function boya(hedef, halkalar, kutu, deger) {
  kesisimler(halkalar, kutu).forEach((s, y) => {
    for (let k = 0; k + 1 < s.length; k += 2)
      for (let x = Math.max(0, Math.ceil(s[k])); x < s[k + 1] && x < kutu.en; x++) hedef[y * kutu.en + x] = deger;
  });
}

/** How much of every cell lies inside the outlines, 0 to 1. */
export function ortu(halkalar, kutu) {
  const KAT = 4; // lines a row
  const { en, boy, adim, adimY = adim } = kutu;
  const pay = new Float32Array(en * boy);
  kesisimler(halkalar, { ...kutu, adimY: adimY / KAT, boy: boy * KAT }).forEach((s, alt) => {
    const satir = Math.floor(alt / KAT) * en;
    for (let k = 0; k + 1 < s.length; k += 2) {
      const [a, b] = [Math.max(0, s[k] + 0.5), Math.min(en, s[k + 1] + 0.5)]; // from cell centres to cell edges
      for (let x = Math.floor(a); x < b; x++) pay[satir + x] += (Math.min(b, x + 1) - Math.max(a, x)) / KAT;
    }
  });
  return pay;
}
