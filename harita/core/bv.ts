// The one live object of the game. By type imports alone it knows its whole type, so everybody can import it cheaply.

import type * as bildirim from "./bildirim";
import type * as guncelleme from "./guncelleme";
import type * as hesap from "./hesap";
import type * as istemci from "./istemci";
import type * as kayipHesap from "./kayip-hesap";
import type * as kayit from "./kayit";
import type * as kazanc from "./kazanc";
import type * as komutan from "./komutan";
import type * as komutanResim from "./komutan-resim";
import type * as ayar from "./kural/ayar";
import type * as bilim from "./kural/bilim";
import type * as birlik from "./kural/birlik";
import type * as ciftlik from "./kural/ciftlik";
import type * as elmas from "./kural/elmas";
import type * as esya from "./kural/esya";
import type * as goc from "./kural/goc";
import type * as gorev from "./kural/gorev";
import type * as insaat from "./kural/insaat";
import type * as ittifakKural from "./kural/ittifak-kural";
import type * as kalkan from "./kural/kalkan";
import type * as kiyafet from "./kural/kiyafet";
import type * as komutanKural from "./kural/komutan-kural";
import type * as mucevher from "./kural/mucevher";
import type * as numara from "./kural/numara";
import type * as olayUygula from "./kural/olay-uygula";
import type * as paketTablo from "./kural/paket-tablo";
import type * as posta from "./kural/posta";
import type * as savas from "./kural/savas";
import type * as savunma from "./kural/savunma";
import type * as toplama from "./kural/toplama";
import type * as urun from "./kural/urun";
import type * as yaratik from "./kural/yaratik";
import type * as olay from "./olay";
import type * as satin from "./satin";
import type * as tani from "./tani";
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
    Yazilir<typeof kayipHesap>,
    Yazilir<typeof kayit>,
    Yazilir<typeof kazanc>,
    Yazilir<typeof kiyafet>,
    Yazilir<typeof komutan>,
    Yazilir<typeof komutanKural>,
    Yazilir<typeof komutanResim>,
    Yazilir<typeof mucevher>,
    Yazilir<typeof olay>,
    Yazilir<typeof numara>,
    Yazilir<typeof olayUygula>,
    Yazilir<typeof paketTablo>,
    Yazilir<typeof posta>,
    Yazilir<typeof satin>,
    Yazilir<typeof savas>,
    Yazilir<typeof savunma>,
    Yazilir<typeof tani>,
    Yazilir<typeof toplama>,
    Yazilir<typeof urun>,
    Yazilir<typeof yaratik>,
    Yazilir<typeof yasak>,
    Yazilir<typeof yollar>,
    Yazilir<typeof yukleme> {}

export const BV = {} as Cekirdek;
