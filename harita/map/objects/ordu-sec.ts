// The army dialog: every march that takes troops out of the castle is put together here. It takes the march's lava and hands
// the army to whoever asked; what becomes of it is theirs.

import { BV } from "../../core/bv";
import type { Birim } from "../../core/tipler";
import { askerToplam, cantaAl, tr } from "../../core/yardimci";
import { bilgi } from "../../shell/bilgi";
import { durumDegistir } from "../../shell/durum-degistir";
import { type Eylem, type Pencere, pencereAc } from "../../shell/pencere";
import { M } from "../engine/ortak";
import { orduHazirla } from "../marches/ciz/komutan";
import { dostDisardaMi, evdeki, seferSayisi, yolHazir } from "../marches/kayit";
import { masrafOde } from "../marches/masraf";
import { bvPanelKapat, panelBosalt } from "../panel";
import { dostSecilir, type Hazirlik, type Istek, masraf, orduIcerigi } from "./ordu-gorunum";
import { birimSec, kayitli, kismi, type Secim, sigdir } from "./ordu-hesap";
import "./ordu-sec.css";

type Eylemler = Record<string, Eylem>;

/** What changes the army. */
function secimEylemleri(z: Hazirlik): Eylemler {
  const { d, sinir } = z;
  return {
    sec(e) {
      z.bosAlan = null;
      z.secim = birimSec(z.secim, e.dataset.k as Birim, Number((e as HTMLInputElement).value), d.suru, sinir);
    },
    yaz(e) {
      const { value } = e as HTMLInputElement;
      const b = e.dataset.k as Birim;
      z.bosAlan = value === "" ? b : null;
      z.secim = birimSec(z.secim, b, Number(value), d.suru, sinir);
    },
    oran(e) {
      z.bosAlan = null;
      z.secim = kismi(d.suru, Number(e.dataset.n), sinir);
    },
    ordu(e) {
      const ordu = d.hazir[Number(e.dataset.n)];
      if (!ordu) return;
      z.bosAlan = null;
      z.secim = kayitli(d.suru, ordu, sinir);
      if (dostSecilir(z)) M.dostsuz = !!ordu._dostsuz;
    },
    kaydet(e) {
      const i = Number(e.dataset.n);
      const ordu = { ...z.secim, ...(M.dostsuz && { _dostsuz: 1 as const }) };
      durumDegistir(
        (k) => {
          k.hazir = [k.hazir?.[0] ?? null, k.hazir?.[1] ?? null, ...(k.hazir ?? []).slice(2)];
          k.hazir[i] = ordu;
          d.hazir = k.hazir;
        },
        `Ordu ${i + 1} kaydedildi · ${M.dostsuz ? "dostsuz" : "dostlu"}`,
      );
    },
    dost() {
      M.dostsuz = !M.dostsuz;
    },
    komutan: () => window.bvKomutan?.(),
  };
}

const tasFiyati = (): number => BV.URUN.find((u) => u.k === "ttas")?.fiyat ?? 3000;

/** What sends it. `bitir` closes the dialog, and what stood in the panel behind it. */
function gonderEylemleri(z: Hazirlik, onay: (ordu: Secim) => unknown, bitir: (p: Pencere) => void): Eylemler {
  const bos = (): boolean => {
    if (askerToplam(z.secim)) return false;
    bilgi("En az bir birlik seç");
    return true;
  };
  const tasKullan = (p: Pencere) => {
    if (!durumDegistir((k) => cantaAl(k, "ttas") || "Çantanda Brenvald Taşı yok")) return;
    bitir(p);
    z.istek.tasla!({ ...z.secim });
  };
  return {
    gonder(_, p) {
      if (bos()) return;
      const ordu = { ...z.secim };
      bitir(p);
      if (!masrafOde(ordu, masraf(z))) return;
      onay(ordu);
      M.dostsuz = false;
    },
    tas(_, p) {
      if (bos()) return;
      if (BV.cantaAdet(BV.yukleOku(), "ttas")) return tasKullan(p);
      const fiyat = tasFiyati();
      window.bvOnay?.(
        `Çantanda Brenvald Taşı yok. ${tr(fiyat)} 💎 kristalle kullanılsın mı?`,
        async () => {
          // The server may have sent new prices while he read the question.
          const hata = tasFiyati() === fiyat ? await BV.ttasElmasla() : "Fiyat değişti";
          if (hata) bilgi(hata);
          else if (p.acik()) tasKullan(p);
        },
        "Kristalle kullan",
      );
    },
  };
}

/** Opens as soon as it is known who is out: right after the map's start the armies on the road are still to come. */
export function orduSec(istek: Istek, onay: (ordu: Secim) => unknown): void {
  void yolHazir.then(() => ac(istek, onay));
}
function ac(istek: Istek, onay: (ordu: Secim) => unknown): void {
  const hak = BV.orduHakki(BV.yukleOku());
  if (!istek.hakli && seferSayisi() >= hak) {
    bilgi(`Ordu hakkın dolu (${seferSayisi()}/${hak}). Kale 15 ve 20. seviyede artar.`);
    return;
  }
  orduHazirla();
  const d = evdeki(BV.yukle());
  const sinir = BV.seferSiniri(d);
  const z: Hazirlik = {
    istek,
    d,
    sinir,
    disarda: dostDisardaMi(),
    secim: sigdir({ ...d.suru }, sinir),
    bosAlan: null,
  };
  M.dostsuz = false;

  let gonderildi = false;
  const bitir = (p: Pencere) => {
    gonderildi = true;
    p.kapat();
    panelBosalt();
  };
  const eylemler = { ...secimEylemleri(z), ...gonderEylemleri(z, onay, bitir) };
  const p = pencereAc("rapor", () => orduIcerigi(z), eylemler, {
    tam: true,
    sinif: `ordusec ${istek.amblem}`,
    kapaninca() {
      document.getElementById("panel")?.classList.remove("osgizli");
      if (!gonderildi) bvPanelKapat();
    },
  });
  document.getElementById("panel")?.classList.add("osgizli");
  BV.komutanAl().then(
    () => p.ciz(),
    () => {},
  );
}
