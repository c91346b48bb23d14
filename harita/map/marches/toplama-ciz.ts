// Who gathers at the mines, drawn over them, and the card of another player's army there.

import { BV } from "../../core/bv";
import { aynen } from "../../core/dil";
import type { Toplama } from "../../core/sozlesme";
import { arasi, tr } from "../../core/yardimci";
import { h } from "../../shell/isaret";
import type { Kim, Maden } from "../dunya/kayitlar";
import type { Nokta } from "../dunya/koordinat";
import { GORUNME } from "../dunya/koordinat";
import { gorunen } from "../dunya/uzam";
import { pencere } from "../engine/cozunurluk";
import { damgala } from "../engine/damga";
import { M } from "../engine/ortak";
import { kmYaz } from "../engine/pus";
import type { Ressam, Sahne } from "../engine/ressam";
import { yaziTipi } from "../engine/yazi";
import { yaziEn } from "../engine/yazi-olc";
import { panelYaz, ykHucre, ykKart, ykSat } from "../panel";
import { ittifakKim } from "../yerler/kale-ad";
import { yaziYeri } from "../yerler/kale-duzen";
import { madenBoy } from "../yerler/maden-ciz";
import { koorYaz, TATIL, tatilde } from "./hedef";
import type { Hedef, Rota } from "./kayitlar";
import { NESNE } from "./nesne";
import { planla } from "./plan";
import { gercekYola } from "./sonuc";
import { tplBul, tplKalan, tplVar } from "./toplama-liste";
import { cikisO, sureYaz, uzaklik, yolSuresi } from "./yol";

/** The plate of who gathers, by whose army it is. */
const PLAKA: Record<Kim, string> = {
  ben: "#7a5410e6",
  uye: "#1d6b35e6",
  dost: "#1f5591e6",
  savas: "#8c1f18e6",
  yabanci: "#3a4257e6",
};
const RENK = ["#ff7a3c", "#ffd23f", "#dfe8f5"];
const PAY = 80;

const etiketli = (t: Toplama) => aynen(t.ittifak ? `[${t.ittifak}] ${t.ad}` : t.ad);
const payi = (t: Toplama, simdi: number) => arasi((simdi - t.bas) / Math.max(1, t.bit - t.bas), 0, 1);

/** Who works at a mine: above it, or below it where there is no room. */
function plaka(s: Sahne, [x, maden]: Nokta, resim: number, yazi: string, kim: Kim): void {
  const { g, d } = s;
  const boy = pencere.buyut * arasi(9 * s.gorus.olcek(), 9 * d, 13 * d);
  const tip = yaziTipi(boy, 700);
  const en = yaziEn(yazi, boy) + 10 * d;
  const yer = (y: number) => ({ y, x0: x - en / 2, x1: x + en / 2, y0: y - 0.8 * boy, y1: y + 0.8 * boy });
  const ust = maden - 0.66 * resim - 0.8 * boy;
  const y =
    yaziYeri(s, [ust, maden + 0.5 * resim + boy, ust - 1.7 * boy].map(yer))?.y ?? (kim === "ben" ? ust : undefined);
  if (y === undefined) return; // whoever taps the mine learns it all the same
  const kutu = () => ({ yan: en / 2, ust: 0.75 * boy, alt: 0.75 * boy });
  damgala(g, x, y, `plaka|${yazi}|${boy}|${kim}`, kutu, (c) => {
    c.roundRect(-en / 2, -0.75 * boy, en, 1.5 * boy, 0.5 * boy);
    c.fillStyle = PLAKA[kim];
    c.fill();
    c.font = tip;
    c.textAlign = "center";
    c.textBaseline = "middle";
    c.fillStyle = "#fff";
    c.fillText(yazi, 0, 0);
  });
}
function madenCiz(s: Sahne, m: Maden, simdi: number, ben: number): void {
  const t = tplBul(m);
  const [x, y] = s.gorus.zeminEkran(m.o);
  const alinan = tplKalan(m) + (t ? Math.floor(t.miktar * payi(t, simdi)) : 0);
  if (!t && !alinan) return;
  const { g, d } = s;
  const n = s.gorus.olcek();
  const kalan = arasi(1 - alinan / Math.max(1, BV.kaynakMiktar(m.sv) * BV.kaynakKat(m)), 0, 1);
  const [en, boy] = [30 * n, Math.max(3 * d, 3.2 * n)];
  g.fillStyle = "#0b1020d9";
  g.fillRect(x - en / 2 - d, y + 7 * n - d, en + 2 * d, boy + 2 * d);
  g.fillStyle = RENK[m.tur]!;
  g.fillRect(x - en / 2, y + 7 * n, en * kalan, boy);
  if (!t) return;
  const yolda = t.bas > simdi;
  const benim = BV.oyuncuNo(t.hid) === ben;
  const kim = benim ? "ben" : ittifakKim(t.ittifak);
  plaka(
    s,
    [x, y],
    madenBoy(s.gorus, m).boy,
    `${yolda ? "🚶" : "⛏"} ${benim ? "Sen" : etiketli(t)}${yolda ? " · yolda" : ""}`,
    kim,
  );
}
export const toplamaRessami: Ressam = {
  ad: "toplamalar",
  katman: "canli",
  yavas: true,
  ciz(s) {
    if (s.zd < GORUNME || !tplVar()) return;
    const [simdi, ben] = [Date.now(), BV.benimNo()];
    for (const m of gorunen(M.KAYNAK, s, PAY)) madenCiz(s, m, simdi, ben);
  },
};

const BARIS: Partial<Record<Kim, string>> = {
  uye: "İttifak arkadaşın burada topluyor.",
  dost: "Dost ittifaktan bir oyuncu burada topluyor: saldırılamaz.",
};
/** Another player's army at a mine: to look at, and when he is no friend to scout and attack. */
export function tplPanel(t: Toplama, m: Maden): void {
  const baris = BARIS[ittifakKim(t.ittifak)] ?? (tatilde(t.hid) ? TATIL : undefined);
  const hedef: Hedef = {
    o: m.o,
    ad: t.ad,
    kaleAd: `${t.ad} · maden`,
    gercek: true,
    kopya: true,
    hesapId: t.hid,
    madenTid: t.id,
    seviye: t.sv,
  };
  const p: Rota["p"] = [cikisO(), m.o];
  const km = uzaklik(...p);
  const r = planla({ tur: "maden", p, km, saniye: yolSuresi(km), hedef } satisfies Rota);
  const yuzde = Math.round(100 * payi(t, Date.now()));
  panelYaz(
    ykKart({
      ikon: "kazma",
      baslik: etiketli(t),
      koor: koorYaz(m.o),
      govde: h`${ykSat(ykHucre(m.tur === 1 ? "lavdamla" : "kulce", BV.KAYNAK_AD[m.tur], `Sv ${m.sv} · %${yuzde}`))}
        <div class="etkcan"><i style="width:${yuzde}%"></i></div>
        ${ykSat(ykHucre("migfer", "Asker", tr(t.n)))}
        ${ykSat(ykHucre("konum", "Uzaklık", `${kmYaz(km)} km · varış ~${sureYaz(r.saniye)}`))}
        <p><small>${baris ?? "Madendeki orduya saldırıda yalnız ordular savaşır (sur / tuzak yok)."}</small></p>`,
      dugme: h`<button id="tplPr">Profil</button>${!baris && h`<button id="tplGz">Gözcü</button><button class="bv-altin" id="tplSl">Saldır</button>`}`,
    }),
    {
      tplPr: () => window.bvOyuncuProfil?.({ ad: t.ad, id: t.hid, resim: t.resim || "" }),
      tplGz: () => gercekYola({ ...r, tur: "mgozcu" }),
      tplSl: () =>
        NESNE.orduSec?.(
          {
            baslik: "Saldır",
            hedef: `${aynen(t.ad)} (maden)`,
            dugme: "Saldır",
            amblem: "saldiri",
            dostKalir: true,
            yol: r.saniye,
          },
          (ordu) => gercekYola({ ...r, ordu }),
        ),
    },
  );
}
