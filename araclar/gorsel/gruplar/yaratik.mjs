// What stands on the map and threatens: creatures by level, and those of the map's events.
import { serit } from "../serit.mjs";

const kare = (code) => (t) => ({ model: "creature", args: { code, t }, yaw: -50, elev: 18 });
const yaratik = (code, i) => [`yaratik-${i + 1}`, (a) => serit(a, `video-yaratik-${i + 1}.webp`, { kare: kare(code), n: 30, en: 256, boy: 256 })];
const etkinlik = (code) => [`etk-${code}`, (a) => serit(a, `video-etk-${code}.webp`, { kare: kare(code), n: 12, en: 384, boy: 384, zemin: 0.9 })];

export default Object.fromEntries([
  ...["golge", "dev", "akrep", "minotor", "ejder", "ates"].map(yaratik),
  ...["hidra-mavi", "hidra-kizil", "cerber"].map(etkinlik),
]);
