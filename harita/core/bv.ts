// The one live object of the game. By type imports alone it knows its whole type, so everybody can import it cheaply.
import type * as ayar from "./ayar";
import type * as bildirim from "./bildirim";
import type * as bilim from "./bilim";
import type * as birlik from "./birlik";
import type * as ciftlik from "./ciftlik";
import type * as elmas from "./elmas";
import type * as esya from "./esya";
import type * as goc from "./goc";
import type * as gorev from "./gorev";
import type * as guncelleme from "./guncelleme";
import type * as hesap from "./hesap";
import type * as insaat from "./insaat";
import type * as istemci from "./istemci";
import type * as ittifakKural from "./ittifak-kural";
import type * as kalkan from "./kalkan";
import type * as kayit from "./kayit";
import type * as kazanc from "./kazanc";
import type * as kiyafet from "./kiyafet";
import type * as komutan from "./komutan";
import type * as komutanKural from "./komutan-kural";
import type * as komutanResim from "./komutan-resim";
import type * as mucevher from "./mucevher";
import type * as olay from "./olay";
import type * as olayUygula from "./olay-uygula";
import type * as paketTablo from "./paket-tablo";
import type * as posta from "./posta";
import type * as satin from "./satin";
import type * as savas from "./savas";
import type * as savunma from "./savunma";
import type * as tani from "./tani";
import type * as urun from "./urun";
import type * as yaratik from "./yaratik";
import type * as yasak from "./yasak";
import type * as yollar from "./yollar";
import type * as yukleme from "./yukleme";

type Yazilir<T> = { -readonly [K in keyof T]: T[K] };

/** Every exported name of these modules is a member. */
export interface Cekirdek
  extends Yazilir<typeof ayar>,
    Yazilir<typeof bildirim>,
    Yazilir<typeof bilim>,
    Yazilir<typeof birlik>,
    Yazilir<typeof ciftlik>,
    Yazilir<typeof elmas>,
    Yazilir<typeof esya>,
    Yazilir<typeof goc>,
    Yazilir<typeof gorev>,
    Yazilir<typeof guncelleme>,
    Yazilir<typeof hesap>,
    Yazilir<typeof insaat>,
    Yazilir<typeof istemci>,
    Yazilir<typeof ittifakKural>,
    Yazilir<typeof kalkan>,
    Yazilir<typeof kayit>,
    Yazilir<typeof kazanc>,
    Yazilir<typeof kiyafet>,
    Yazilir<typeof komutan>,
    Yazilir<typeof komutanKural>,
    Yazilir<typeof komutanResim>,
    Yazilir<typeof mucevher>,
    Yazilir<typeof olay>,
    Yazilir<typeof olayUygula>,
    Yazilir<typeof paketTablo>,
    Yazilir<typeof posta>,
    Yazilir<typeof satin>,
    Yazilir<typeof savas>,
    Yazilir<typeof savunma>,
    Yazilir<typeof tani>,
    Yazilir<typeof urun>,
    Yazilir<typeof yaratik>,
    Yazilir<typeof yasak>,
    Yazilir<typeof yollar>,
    Yazilir<typeof yukleme> {}

export const BV = {} as Cekirdek;
