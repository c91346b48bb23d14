// What client and game server say to each other: one row a request. Each subject's rows stand in its own file, with the
// records that they speak of; a new file joins the list below.
// Names that end in Ms hold milliseconds left when the reply was made; `z`, `bas`, `bit` and `bitis` hold epoch milliseconds
// of the server's clock; `sure`, `yol` and `kalan` seconds. Map points count from the corner of the world.
import type { CiftlikYollari } from "./ciftlik";
import type { HaritaYollari } from "./harita";
import type { HesapYollari } from "./hesap";
import type { IttifakYollari } from "./ittifak";
import type { OdulYollari } from "./odul";
import type { Bos, Yok } from "./ortak";
import type { SeferYollari } from "./sefer";
import type { SesYollari } from "./ses";
import type { SosyalYollari } from "./sosyal";
import type { YonetimYollari } from "./yonetim";

export type * from "./ciftlik";
export type * from "./harita";
export type * from "./hesap";
export type * from "./ittifak";
export type * from "./odul";
export type * from "./ortak";
export type * from "./sefer";
export type * from "./ses";
export type * from "./sosyal";
export type * from "./yonetim";

/**
 * Every POST that does something also carries `ik` in its body: made once for each wish of the player and kept for its
 * repeats, which get the first reply. A refusal is decided anew. `vazgec` beside it gives a wish up: one that was not done by then is
 * answered with `{ tamam: false, vazgec: 1 }`, and so is its own request when that arrives later.
 */
export interface Sozlesme
  extends CiftlikYollari,
    HaritaYollari,
    HesapYollari,
    IttifakYollari,
    OdulYollari,
    SeferYollari,
    SesYollari,
    SosyalYollari,
    YonetimYollari {}

/** "GET /takip" */
export type Yol = keyof Sozlesme;
/** The paths that take the player's state along, and those that do not. */
export type PaketliYol = { [Y in Yol]: Sozlesme[Y] extends { paketli: true } ? Y : never }[Yol];
export type SadeYol = Exclude<Yol, PaketliYol>;
/** What a caller sends, and what he gets. */
export type Istek<Y extends Yol> = Sozlesme[Y]["istek"];
export type Yanit<Y extends Yol> = Sozlesme[Y]["yanit"];
/** The last argument of a request; one that needs no fields may go without. */
export type Govde<Y extends Yol> =
  Bos extends Istek<Y> ? [govde?: Istek<Y>] : Istek<Y> extends Yok ? [] : [govde: Istek<Y>];
/** How the paths go on behind `Bas`: `Devami<"POST /toplu/">` is "ac" | "katil" | … */
export type Devami<Bas extends string, Y extends Yol = Yol> = Y extends `${Bas}${infer Son}` ? Son : never;
