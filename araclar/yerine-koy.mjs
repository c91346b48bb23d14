// Where a build makes what it makes, and how that takes the place of what was there before.
import {
  existsSync,
  lstatSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  readlinkSync,
  renameSync,
  rmSync,
  statSync,
  writeFileSync,
} from "node:fs";
import { dirname, join, resolve } from "node:path";

const GUN = 86_400_000;
const KOD = "assets";
/** Files of earlier builds, and since when the builds are without them. */
const ESKILER = join(KOD, "eskiler.json");
/** What lies directly in the game's folder, and what in those inside it. */
const SAYFALAR = /\.(html|txt|css|ttf)(\.br)?$/;
const DOSYALAR = /\.(avif|bin|css|jpg|js|json|mp[34]|paket|png|ttf|webp|woff2)(\.br)?$/;

/** Where a link leads, also when nothing lies there yet. */
const hedef = (yol) =>
  lstatSync(yol, { throwIfNoEntry: false })?.isSymbolicLink() ? hedef(resolve(dirname(yol), readlinkSync(yol))) : yol;

function calisiyor(pid) {
  try {
    return process.kill(pid, 0);
  } catch (e) {
    return e.code === "EPERM"; // somebody else's
  }
}

/**
 * A new folder of this process's own, inside the one that gets what it will hold: on the same disk. It goes when the process
 * ends, and what a killed one left goes now: that would keep a full disk full, for the game that runs there.
 */
export function yeniKlasor(yer) {
  mkdirSync(hedef(yer), { recursive: true });
  for (const ad of readdirSync(yer)) {
    const pid = Number(/^yeni-(\d+)$/.exec(ad)?.[1]);
    if (pid === process.pid || (pid && !calisiyor(pid))) rmSync(join(yer, ad), { recursive: true });
  }
  const yeni = resolve(yer, `yeni-${process.pid}`);
  process.once("exit", () => rmSync(yeni, { recursive: true, force: true, maxRetries: 9 })); // a thread may still write there
  for (const k of ["SIGINT", "SIGTERM"]) process.once(k, () => process.exit(1));
  mkdirSync(yeni);
  return yeni;
}

function bitisler(yol) {
  try {
    return JSON.parse(readFileSync(yol, "utf8"));
  } catch {
    return {}; // a first build, or a power cut has emptied it
  }
}

/**
 * Each file changes hands in one step, pages last: a server that runs meanwhile always has a whole game. The folder itself stays,
 * because it may be a link, a mounted disk, a part of a container's image, or what a running container shows.
 */
export function yerineKoy(yeni, yer) {
  const altlar = readdirSync(yeni, { recursive: true }).filter((ad) => statSync(join(yeni, ad)).isDirectory());
  const klasorler = [...altlar, ""];
  for (const k of klasorler) mkdirSync(join(yer, k), { recursive: true });
  // The game's files are known by their endings. What else lies there is not ours: a disk has its lost+found, another build its own
  // folder, and a server that was started here its data, by whatever name, and perhaps in one of the game's folders.
  const oyunun = (ad) => (dirname(ad) === "." ? SAYFALAR : DOSYALAR).test(ad);
  const icindeki = (k) => readdirSync(join(yer, k), { recursive: true }).map((ad) => join(k, ad));
  const fazlalar = [...readdirSync(yer), ...altlar.filter((k) => dirname(k) === ".").flatMap(icindeki)].filter(
    (ad) => ad !== ESKILER && !existsSync(join(yeni, ad)) && oyunun(ad),
  );

  // Pages that are open meanwhile ask for their own code later: it stays for a day.
  const bitenler = bitisler(join(yer, ESKILER));
  const kalanlar = {};
  for (const ad of fazlalar) {
    const bitis = bitenler[ad] ?? Date.now();
    if (dirname(ad) === KOD && Date.now() - bitis <= GUN) kalanlar[ad] = bitis;
  }
  if (altlar.includes(KOD)) writeFileSync(join(yeni, ESKILER), JSON.stringify(kalanlar));

  for (const k of klasorler)
    for (const d of readdirSync(join(yeni, k), { withFileTypes: true }))
      if (!d.isDirectory()) renameSync(join(yeni, k, d.name), join(yer, k, d.name));
  for (const ad of fazlalar) if (!(ad in kalanlar)) rmSync(join(yer, ad), { recursive: true, force: true });
}
