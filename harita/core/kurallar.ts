// Fills `BV` with the pure rules. They touch no page, store or network: unit tests and the game server load this file.
import * as ayar from "./ayar";
import * as bilim from "./bilim";
import * as birlik from "./birlik";
import { BV } from "./bv";
import * as ciftlik from "./ciftlik";
import * as elmas from "./elmas";
import * as esya from "./esya";
import * as goc from "./goc";
import * as gorev from "./gorev";
import * as insaat from "./insaat";
import * as ittifakKural from "./ittifak-kural";
import * as kalkan from "./kalkan";
import * as kiyafet from "./kiyafet";
import * as komutanKural from "./komutan-kural";
import * as mucevher from "./mucevher";
import * as olayUygula from "./olay-uygula";
import * as paketTablo from "./paket-tablo";
import * as posta from "./posta";
import * as savas from "./savas";
import * as savunma from "./savunma";
import * as urun from "./urun";
import * as yaratik from "./yaratik";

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
  esya,
  urun,
  komutanKural,
  olayUygula,
);

export { BV };
