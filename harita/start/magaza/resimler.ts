// Shop and bag open with their pictures: these come while the player looks at his castle.
import { BV } from "../../core/bv";
import { resimleriGetir } from "../../shell/resim-getir";

const SEKMELER = "elmas vip avantaj magaza canta takas kaynak hiz savas dost ekipman diger".split(" ");
const DIGER = [
  ...["mg/magaza-bas", "mg/canta-bas", "hediye-1", "hediye-2", "hediye-3", "panel/s-elmas", "panel/amb-gumus"],
  ...["h1", "a1", "a2", "v1"].map((k) => `pkt-${k}`),
  ...["fon-dost", "fon-komutan", "fon-mucevher", "kart", "baslik", "muhur", "serit", "dugme"].map(
    (ad) => `ada/gp-${ad}`,
  ),
  ...["ada/gelisme-fon", "ada/kapat-kare", "ps-dug-mavi"],
];

function baslat(): void {
  const esyalar = BV.URUN.map(({ res, simge }) => (res ? `magaza-${res}` : /gorsel\/(.+)\.webp/.exec(simge)?.[1]));
  const parcalar = Object.keys(BV.yukleOku().canta ?? {}).filter((k) => k.startsWith("ky_"));
  const hepsi = [...SEKMELER.map((k) => `mg/sk-${k}`), ...esyalar, ...DIGER];
  resimleriGetir([...hepsi, ...parcalar.map((k) => `dost/${k.replaceAll("_", "-")}`)]);
}

/** On the map they wait until it has settled, too: most players have them from the castle already. */
const HARITA_MS = 22_000;
/** One after another, once the screen stands. */
export function magazaResimKur(): void {
  if (document.querySelector("#bvyukle,#bvperde")) setTimeout(magazaResimKur, 1000);
  else if ("bvHaritaUzak" in window) setTimeout(baslat, HARITA_MS);
  else baslat();
}
