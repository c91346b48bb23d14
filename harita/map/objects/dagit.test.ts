// What a tap selects when several things lie under the finger, and when nothing may be selected.
import { beforeEach, expect, it, vi } from "vitest";
import { BV } from "../../core/kurallar";
import { sahne } from "../../core/test-ekrani";
import type { Maden, Yer } from "../dunya/kayitlar";
import { Gorus, KAMERA_MODU, koor } from "../dunya/koordinat";
import { M } from "../engine/ortak";
import { UST } from "../engine/ust";
import type { Rota, Yuruyen } from "../marches/kayitlar";
import { dagitKur, OZEL, TIK } from "./dagit";

const olan: string[] = [];
const yaz = (ne: string) => () => void olan.push(ne);
let vurulan: Yer | undefined;
let gider = true;
vi.mock("../yerler/kale-duzen", () => ({ kaleVurus: () => vurulan }));
vi.mock("../engine/gezinme", () => ({ kamGecis: () => olan.push("yaklas") }));
vi.mock("../marches/arka", () => ({ arkayaAl: () => gider }));
vi.mock("../marches/toplama-ciz", () => ({ tplPanel: () => olan.push("toplama") }));
vi.mock("./hedef-panel", () => ({ hedefPanel: (_: Yer, m?: Maden) => olan.push(m ? "maden" : "kale") }));

const yer = (x: number, ek: Partial<Yer> = {}): Yer => ({
  ...{ o: [x, 0], ad: "", il: 0, us: false, sahip: null, hs: [[x - 9, -9, x + 9, -9, x + 9, 9, x - 9, 9]] },
  ...{ x0: x - 9, y0: -9, x1: x + 9, y1: 9 },
  ...ek,
});
const [ev, kale, bos] = [yer(90, { us: true }), yer(30, { us: true, sahip: "yesil" }), yer(0)];
const yolda = (ek: Partial<Yuruyen> = {}, r: Partial<Rota> = {}): Yuruyen => ({
  r: { tur: "saldiri", p: [ev.o, kale.o], km: 1, saniye: 1, hedef: kale, ...r } as Rota,
  ...ek,
});

interface Durum {
  /** What lies under the finger. */
  kale?: Yer;
  altta?: (keyof typeof TIK)[];
  /** A mine, and the player whose army works there. */
  maden?: number;
  z?: number;
  toplaniyor?: true;
  konvoy?: Yuruyen;
  /** The army in front can't be moved behind the others. */
  kalir?: true;
}
function kur({ kale: k, altta = [], maden, z = 19.2, toplaniyor, konvoy = null as never, kalir }: Durum): void {
  vurulan = k;
  gider = !kalir;
  Object.assign(M, { benim: ev, konvoy, topluBekle: toplaniyor ? {} : null, plan: null });
  M.gorus = new Gorus({ x: 0, y: 0, z }, 400, 800, 1, KAMERA_MODU.normal);
  M.ILCE.splice(0, M.ILCE.length, ev, kale, bos);
  M.KAYNAK.length = M.TOPLAMALAR.length = olan.length = 0;
  if (maden !== undefined) M.KAYNAK.push({ o: [0, 0], ilce: bos, tur: 0, sv: 1 });
  if (maden) {
    const [mx, my] = koor([0, 0]);
    const t = { id: 1, mx, my, hid: maden, ad: "", ittifak: "", sv: 1, tur: 0 as const, n: 1, miktar: 1, resim: "" };
    M.TOPLAMALAR.push({ ...t, bas: 0, bit: Number.POSITIVE_INFINITY });
  }
  for (const tur of ["adaKur", "ada", "ciftlik", "kule", "etkinlik", "yaratik"] as const)
    TIK[tur] = () => altta.includes(tur) && yaz(tur);
}

beforeEach(() => {
  sahne();
  Object.assign(document, { querySelector: () => null });
  Object.assign(BV, { benimNo: () => 10_001 });
  OZEL.benimMenu = yaz("ev");
  dagitKur();
});

it.each<[ne: string, durum: Durum, acilan: string]>([
  ["the own castle also while a rally gathers", { kale: ev, toplaniyor: true }, "ev"],
  ["nothing else while a rally gathers", { kale, toplaniyor: true }, ""],
  ["nothing during the own siege", { kale, konvoy: yolda({ kusatma: true, t0: performance.now() }) }, ""],
  ["nothing while a rally walks in front", { kale, konvoy: yolda({}, { toplu: 5 }) }, ""],
  ["a nearer view first, from far away", { z: 3, altta: ["yaratik"] }, "yaklas"],
  ["the place for a new island before all", { altta: ["yaratik", "kule", "ada", "adaKur"] }, "adaKur"],
  ["an island before a farm", { altta: ["yaratik", "ciftlik", "ada"] }, "ada"],
  ["a farm before a tower", { altta: ["kule", "ciftlik"] }, "ciftlik"],
  ["a tower before an event", { altta: ["etkinlik", "kule"] }, "kule"],
  ["an event before a creature", { altta: ["yaratik", "etkinlik"] }, "etkinlik"],
  ["a creature before the castle behind it", { kale, altta: ["yaratik"] }, "yaratik"],
  ["a castle before the mine beside it", { kale, maden: 0 }, "kale"],
  ["a free mine", { maden: 0 }, "maden"],
  ["the mine of the own army", { maden: 1 }, "maden"],
  ["another's army at a mine", { maden: 2 }, "toplama"],
  ["nothing on free land", {}, ""],
  ["a tower, behind which the running army goes on", { altta: ["kule"], konvoy: yolda() }, "kule"],
  ["nothing when that army must stay in front", { altta: ["kule"], konvoy: yolda(), kalir: true }, ""],
])("a tap selects %s", (_, durum, acilan) => {
  kur(durum);
  UST.hedefSec!([0, 0]);
  expect(olan.join()).toBe(acilan);
});

it("who was sent to a mine gets it, also when a creature stands before it", () => {
  kur({ maden: 0, altta: ["yaratik"] });
  UST.hedefSec!([0, 0], true);
  expect(olan.join()).toBe("maden");
});

it("who was sent to a castle gets it, not the neighbour whose picture covers it", () => {
  kur({ kale });
  UST.hedefSec!(ev.o, true);
  expect(olan.join()).toBe("ev");
});
