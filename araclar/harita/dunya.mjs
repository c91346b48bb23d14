// The flat world of the map in km, x to the east and y to the south, and the grid of land classes that lies over it.
const KM = 111.32; // one degree of latitude
const COS = Math.cos((39 * Math.PI) / 180); // true to scale at Turkey's latitude

export const izdusum = ([boylam, enlem]) => [boylam * COS * KM, -enlem * KM];
export const derece = (x, y) => [x / (COS * KM), -y / KM];

/** A box of the world with the side of its cells in km. */
export const DUNYA = { x0: -9591, y0: -8307, adim: 6, en: 3740, boy: 1952 };

export const SINIF = { deniz: 0, kar: 1, kaya: 2, orman: 3, cayir: 4, kurak: 5, sikOrman: 6, kum: 7, tundra: 8 };

/** Class at a point; 0 outside the world. */
export function sinifAt(siniflar, x, y) {
  const c = Math.floor((x - DUNYA.x0) / DUNYA.adim);
  const r = Math.floor((y - DUNYA.y0) / DUNYA.adim);
  return c < 0 || r < 0 || c >= DUNYA.en || r >= DUNYA.boy ? 0 : siniflar[r * DUNYA.en + c];
}

export function icinde([x, y], halka) {
  let ic = false;
  for (let i = 0, j = halka.length - 1; i < halka.length; j = i++) {
    const [a, b] = [halka[i], halka[j]];
    if (a[1] > y !== b[1] > y && x < ((b[0] - a[0]) * (y - a[1])) / (b[1] - a[1]) + a[0]) ic = !ic;
  }
  return ic;
}

export function alan(halka) {
  let toplam = 0;
  for (let i = 0, j = halka.length - 1; i < halka.length; j = i++)
    toplam += halka[j][0] * halka[i][1] - halka[i][0] * halka[j][1];
  return Math.abs(toplam) / 2;
}
