// Every kind of march, a row each. Phones and the game server ask this table what an army is about; nobody guesses it.
import type { ListeTuru, SeferTuru } from "../sozlesme";

interface Satir {
  ad: string;
  simge: string;
  renk: string;
  liste: ListeTuru;
  /** It comes as an enemy, to fight or to look around. */
  dusman?: "saldiri" | "gozcu";
  /** Seconds that it is seen fighting before its arrival is settled. */
  savasSn?: number;
  /** What it does where it arrives: the row in the map's `VARISLAR`. */
  varis: string;
  /** It stays there until it is called home. */
  kalir?: true;
  /** It goes with a cart, to fetch something or to bring it. */
  araba?: true;
  /** It can't be called back on its way, nor hurried. */
  donmez?: true;
  hizlanmaz?: true;
}

export const KUSATMA_SN = 25;
const YARATIK_SN = 5;

const SALDIRI = { ad: "Saldırı", simge: "⚔️", renk: "#ff6a5c", liste: "savas", dusman: "saldiri" } as const;
const GOZCU = { ad: "Gözcü", simge: "🔭", renk: "#ff6a5c", liste: "gozcu", dusman: "gozcu", varis: "gozcu" } as const;
const DESTEK = { ad: "Destek", simge: "🛡", renk: "#8fd0ff", liste: "destek", varis: "destek", kalir: true } as const;
const BRENVALD = { ad: "Brenvald", simge: "🚩", renk: "#ff3df0", liste: "brenvald" } as const;
const CANAVAR = { ad: "Canavar", simge: "🐉", renk: "#ff9a3c", liste: "canavar", dusman: "saldiri" } as const;

/** Those that the server runs carry its names. */
export const SEFER_TURLERI = {
  saldiri: { ...SALDIRI, savasSn: KUSATMA_SN, varis: "savas" },
  // Who gathers has no walls: the battle comes as mail.
  maden: { ...SALDIRI, varis: "ziyaret" },
  kule: { ...SALDIRI, varis: "kule" },
  ada: { ...SALDIRI, varis: "kule" },
  gozcu: GOZCU,
  mgozcu: GOZCU,
  kgoz: GOZCU,
  agoz: GOZCU,
  destek: DESTEK,
  kgar: { ...DESTEK, ad: "Garnizon" },
  agar: DESTEK,
  yardim: { ad: "Yardım", simge: "📦", renk: "#8fd0ff", liste: "yardim", varis: "yardim", araba: true },

  /** A rally; one that only shows how it looks; a member's army on its way to the founder. */
  brenvald: { ...BRENVALD, dusman: "saldiri", savasSn: KUSATMA_SN, varis: "savas" },
  gosteri: { ...BRENVALD, dusman: "saldiri", varis: "ziyaret" },
  katilim: { ...BRENVALD, varis: "katilim", donmez: true, hizlanmaz: true },

  canavar: { ...CANAVAR, savasSn: YARATIK_SN, varis: "yaratik" },
  etkinlik: { ...CANAVAR, savasSn: YARATIK_SN, varis: "etkinlik" },
  topla: { ad: "Toplama", simge: "⛏", renk: "#6dee8f", liste: "topla", varis: "toplama", araba: true },
  ciftlik: { ad: "Çiftlik", simge: "🌾", renk: "#c6f06d", liste: "ciftlik", varis: "ciftlik", araba: true },
  agac: { ad: "Ağaç / kaya", simge: "🪓", renk: "#d8b26a", liste: "agac", varis: "agac", araba: true, donmez: true },
  kamp: { ad: "Kamp", simge: "⛺", renk: "#8fd0ff", liste: "kamp", varis: "kamp", kalir: true },
  ziyaret: { ad: "Yürüyüş", simge: "🚩", renk: "#8fd0ff", liste: "destek", varis: "ziyaret" },
} as const satisfies Record<SeferTuru, Satir> & Record<string, Satir>;

/** What an army was sent out for. */
export type GidisTuru = keyof typeof SEFER_TURLERI;
export type VarisTuru = (typeof SEFER_TURLERI)[GidisTuru]["varis"];
type Sefer = Readonly<Satir> & { readonly varis: VarisTuru };
/** An army's row in the table, also on its way home. */
export const isi = (r: { tur: GidisTuru } | { tur: "donus"; nereden: GidisTuru }): Sefer =>
  SEFER_TURLERI[r.tur === "donus" ? r.nereden : r.tur];
export const gidisMi = (tur: unknown): tur is GidisTuru => Object.hasOwn(SEFER_TURLERI, String(tur));

type Gorunus = Pick<Satir, "ad" | "simge" | "renk" | "savasSn">;
/** What everybody reads of an army in the list; of several rows with one name there the first counts. */
export const LISTE = Object.fromEntries<Gorunus>([
  ["donus", { ad: "Dönüş", simge: "↩", renk: "#ffb3a8" }],
  ...Object.values<Satir>(SEFER_TURLERI)
    .reverse()
    .map((s) => [s.liste, s] as const),
]) as Record<ListeTuru, Gorunus>;
