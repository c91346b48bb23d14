// Repeatable chance: the same point gives the same value on every machine, at every run.

/** 0 to 1 for two whole numbers. */
export function karma(x, y) {
  let h = Math.imul(x, 374761393) ^ Math.imul(y, 668265263);
  h = Math.imul(h ^ (h >>> 13), 1274126177);
  return ((h ^ (h >>> 16)) >>> 0) / 4294967296;
}

function dalga(x, y) {
  const [i, j] = [Math.floor(x), Math.floor(y)];
  let [u, v] = [x - i, y - j];
  u = u * u * (3 - 2 * u);
  v = v * v * (3 - 2 * v);
  return (
    (karma(i, j) * (1 - u) + karma(i + 1, j) * u) * (1 - v) + (karma(i, j + 1) * (1 - u) + karma(i + 1, j + 1) * u) * v
  );
}

/** Smooth noise of four octaves, 0 to 1. */
export const gurultu = (x, y) =>
  (dalga(x, y) +
    dalga(2 * x + 7, 2 * y + 3) * 0.5 +
    dalga(4 * x + 1, 4 * y + 9) * 0.25 +
    dalga(8 * x + 5, 8 * y + 2) * 0.125) /
  1.875;
