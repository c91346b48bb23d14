// Hands a castle's siege over to its own scene, and lets the army stand there until it leaves.

import { mipKare } from "../../engine/boylar";
import { herKareCiz } from "../../engine/canli";
import type { Sahne } from "../../engine/ressam";
import { duvarUzak, kaleCizimi } from "../../yerler/kale-duzen";
import { donusRota } from "../kayit";
import type { Yuruyen } from "../kayitlar";
import { birlikBoy, cikisUzak, DURAK, type SahneKaydi } from "../ordu-sahne/an";
import { devMi, duzen, sancakli } from "./dizi";
import { ekranYolu } from "./ekran-yolu";
import { yuruyusu } from "./kare";
import { kavgaliMi, kavgaYeri } from "./kavga-yeri";
import { yuruyusBirimBoy } from "./kolon";
import { kolonCiz } from "./kolon-ciz";
import { komutanBoyu, komutanFigurCiz, konvoyKomutan } from "./komutan";
import { izYeri, sahnelenen, sonIz } from "./kusatma-izi";
import { durakUzak, kusatmaGeom, YATIK } from "./kusatma-yeri";

/** A commander's height for a unit of size. */
const KOM_ORAN = komutanBoyu({ boy: 1, dev: false });

interface Sahnedeki {
  kim: string;
  t0: number;
  /** The last frame in which it was shown. */
  an: number;
  kom: ReturnType<typeof sonIz>;
  dev: ReturnType<typeof sonIz>;
}
/** A siege that nobody has looked at for so long gives the scene free. */
const BIRAK_MS = 800;
let sahnedeki: Sahnedeki | null = null;
/** There is one scene: it shows a siege to its end, unless the player's own begins. */
function sahneAl(y: Yuruyen, simdi: number, t0: number): Sahnedeki | null {
  const kim = y.diger ? `${y.diger.id}|${y.r.hedef?.o}` : `ben|${t0}`;
  // The clock of the server, by which others' sieges go, is measured again and again.
  if (sahnedeki?.kim === kim && Math.abs(sahnedeki.t0 - t0) < 1500) {
    sahnedeki.an = simdi;
    return sahnedeki;
  }
  const dolu = sahnedeki && simdi - sahnedeki.an < BIRAK_MS;
  if (dolu && (y.diger || sahnedeki!.kim.startsWith("ben"))) return null;
  sahnedeki = { kim, t0, an: simdi, kom: sonIz(y, "kom"), dev: sonIz(y, "dev") };
  return sahnedeki;
}

function kayit(s: Sahne, y: Yuruyen, { t0, kom, dev }: Sahnedeki): SahneKaydi {
  const { gorus, d } = s;
  const o = y.r.hedef!.o;
  const geom = kusatmaGeom(s, o);
  const { cx, cy, kb, halkaK, komsu } = geom;
  const yol = ekranYolu(s, y.r);
  const durak = durakUzak(geom, yol(yol.boy).aci);
  const bas = yol(yol.boy - durak);
  const dizi = duzen(y);
  const [tur] = dizi[0]!;
  const liderVar = tur !== "yoldas" || !(y.dostsuz || y.r.dostlu === false);
  const giden = duzen({ r: donusRota(y.r, "saldiri") }); // a rally's giants don't walk home
  const birimBoy = yuruyusBirimBoy(giden);
  const uzun = -Math.min(...sancakli(giden).map((x) => x[1]));
  const ciz = kaleCizimi(o, gorus)?.ciz;
  return {
    ...{ t0, W: gorus.W, H: gorus.H, d, cx, cy, kb, halkaK, komsu },
    kale: ciz ? { ...ciz, res: mipKare(ciz.res.resim, ciz.h) } : null,
    durak: (DURAK * (kavgaYeri(s, y.r, 0)?.durak ?? durak)) / durak,
    aci: Math.atan2((cy - bas.y) / YATIK, cx - bas.x),
    sv: y.r.hedef?.seviye || 10,
    benimki: !y.diger,
    duzen: giden,
    birimBoy,
    cikis: Math.min(
      cikisUzak(durak, kb, (uzun * birlikBoy(kb, d)) / birimBoy),
      yol.boy - duvarUzak(kaleCizimi(y.r.p[0], gorus), yol(0).aci), // a near neighbour's army stands between both castles
    ),
    lider: (liderVar && yuruyusu(tur)) || null,
    brenvald: liderVar && devMi(tur),
    bvN: dizi.filter(([t]) => devMi(t)).length,
    bvBas: izYeri(s, dev),
    komBas: izYeri(s, kom),
    komOran: KOM_ORAN,
    dost: yuruyusu("yoldas") ?? null,
  };
}

/** Formed up for the way home, also while it is not known yet which way that is. */
function bekleyenKolon(s: Sahne, { r, dostsuz, bitti }: Yuruyen): boolean {
  const yol = bitti?.yol ?? donusRota(r, "saldiri", { geldi: r });
  return kolonCiz(s, { r: yol, dostsuz, durur: true, gidilen: 0, kalan: yol.saniye, t0d: Date.now() });
}

/** False where the scene can't show this siege: the map then draws its own. */
export function sahneyeVer(s: Sahne, y: Yuruyen): boolean {
  if (y.bitti && sahnelenen.has(y.r)) return bekleyenKolon(s, y);
  sahnelenen.delete(y.r); // where the scene is lost meanwhile, the army stands in the map's own ring at the end
  const sahne = window.BVS;
  if (!sahne?.hazir || y.bitti || !y.r.hedef || kavgaliMi(y.r)) return false;
  const yer = sahneAl(y, s.simdi, y.t0 ?? s.simdi);
  if (!yer) return false;
  if (!sahne.ciz(kayit(s, y, yer))) return false;
  herKareCiz(); // the scene lies on a surface of its own
  if (!y.diger) sahnelenen.add(y.r);
  const kom = konvoyKomutan(y);
  if (!kom || !sahne.kom) return true;
  const { x, y: ky, b, kay, hop, yuru, ux, uy } = sahne.kom;
  const ilk = (izYeri(s, yer.kom)?.bh ?? b * KOM_ORAN) / KOM_ORAN;
  const boy = ilk + (b - ilk) * kay;
  komutanFigurCiz(s, { kom, x, y: ky, hop, boy, dev: false, aci: Math.atan2(uy, ux) }, yuru ? s.simdi : 0);
  return true;
}
