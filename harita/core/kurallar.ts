// Fills `BV` with the pure rules of `kural/`. They touch no page, store or network: unit tests and the game server load this file.

import { BV } from "./bv";
import * as ayar from "./kural/ayar";
import * as bilim from "./kural/bilim";
import * as birlik from "./kural/birlik";
import * as ciftlik from "./kural/ciftlik";
import * as elmas from "./kural/elmas";
import * as esya from "./kural/esya";
import * as goc from "./kural/goc";
import * as gorev from "./kural/gorev";
import * as insaat from "./kural/insaat";
import * as ittifakKural from "./kural/ittifak-kural";
import * as kalkan from "./kural/kalkan";
import * as kiyafet from "./kural/kiyafet";
import * as komutanKural from "./kural/komutan-kural";
import * as mucevher from "./kural/mucevher";
import * as numara from "./kural/numara";
import * as olayUygula from "./kural/olay-uygula";
import * as paketTablo from "./kural/paket-tablo";
import * as posta from "./kural/posta";
import * as savas from "./kural/savas";
import * as savunma from "./kural/savunma";
import * as toplama from "./kural/toplama";
import * as urun from "./kural/urun";
import * as yaratik from "./kural/yaratik";

Object.assign(
  BV,
  posta,
  goc,
  birlik,
  insaat,
  bilim,
  ittifakKural,
  ayar,
  kiyafet,
  mucevher,
  savas,
  yaratik,
  gorev,
  kalkan,
  elmas,
  paketTablo,
  ciftlik,
  savunma,
  toplama,
  esya,
  urun,
  komutanKural,
  olayUygula,
  numara,
);

export { BV };
