// Who gathers at the mines, drawn over them, and the card of another player's army there.
import { BV } from "../../core/bv";
import type { Toplama } from "../../core/sozlesme";
import { arasi, tr } from "../../core/yardimci";
import { h } from "../../shell/isaret";
import type { Maden } from "../dunya/kayitlar";
import type { Nokta } from "../dunya/koordinat";
import { GORUNME } from "../dunya/koordinat";
import { gorunen } from "../dunya/uzam";
import { damgala } from "../engine/damga";
import { durgunNo } from "../engine/durgun";
import { M } from "../engine/ortak";
import type { Ressam, Sahne } from "../engine/ressam";
import { yaziTipi } from "../engine/yazi";
import { yaziEn } from "../engine/yazi-olc";
import { panelYaz, ykHucre, ykKart, ykSat } from "../panel";
import { kaleVurus } from "../yerler/kale-duzen";
import { koorYaz } from "./hedef";
import type { Hedef, Rota } from "./kayitlar";
import { NESNE } from "./nesne";
import { planla } from "./plan";
import { gercekYola } from "./sonuc";
import { tplBul, tplKalan, tplVar } from "./toplama-liste";
import { cikisO, sureYaz, uzaklik, yolSuresi } from "./yol";

const RENK = ["#ff7a3c", "#ffd23f", "#dfe8f5"];
const PAY = 80;

const etiketli = (t: Toplama) => (t.ittifak ? `[${t.ittifak}] ${t.ad}` : t.ad);
const payi = (t: Toplama, simdi: number) => arasi((simdi - t.bas) / Math.max(1, t.bit - t.bas), 0, 1);

/** For this layout of the castles: does one with its own name stand where a mine's plate would be? */
const doluluk = { no: "", yerler: new Map<string, boolean>() };
function kaleVar({ gorus, d }: Sahne, m: Maden, x: number, y: number, yan: number): boolean {
  const no = `${gorus.kam.z}|${durgunNo()}|${M.ILCE.length}`;
  if (doluluk.no !== no) {
    doluluk.no = no;
    doluluk.yerler.clear();
  }
  const yer = `${m.o}|${yan}`;
  let dolu = doluluk.yerler.get(yer);
  if (dolu === undefined) {
    dolu = !!(kaleVurus(x, y - 18 * d, gorus) || kaleVurus(x - yan, y, gorus) || kaleVurus(x + yan, y, gorus));
    doluluk.yerler.set(yer, dolu);
  }
  return dolu;
}
/** Who works at a mine: above it, or below it where there is no room. */
function plaka(s: Sahne, m: Maden, [x, maden]: Nokta, yazi: string, benim: boolean, n: number): void {
  const { g, d } = s;
  const boy = arasi(9 * n, 9 * d, 13 * d);
  const tip = yaziTipi(boy, 700);
  const en = yaziEn(yazi, boy) + 10 * d;
  const ust = maden - 32 * n;
  const y = kaleVar(s, m, x, ust, en / 2 + 12 * d) ? maden + 12 * n + boy + 3 * d : ust;
  const kutu = () => ({ yan: en / 2, ust: 0.75 * boy, alt: 0.75 * boy });
  damgala(g, x, y, `plaka|${yazi}|${boy}|${benim}`, kutu, (c) => {
    c.roundRect(-en / 2, -0.75 * boy, en, 1.5 * boy, 0.5 * boy);
    c.fillStyle = benim ? "#1d6b35e6" : "#7a1f1ae6";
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
  plaka(s, m, [x, y], `${yolda ? "🚶" : "⛏"} ${benim ? "Sen" : etiketli(t)}${yolda ? " · yolda" : ""}`, benim, n);
}
export const toplamaRessami: Ressam = {
  ad: "toplamalar",
  katman: "canli",
  ciz(s) {
    if (s.zd < GORUNME || !tplVar()) return;
    const [simdi, ben] = [Date.now(), BV.benimNo()];
    for (const m of gorunen(M.KAYNAK, s, PAY)) madenCiz(s, m, simdi, ben);
  },
};

/** Another player's army at a mine: to look at, scout and attack. */
export function tplPanel(t: Toplama, m: Maden): void {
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
  const uzak = km < 10 ? km.toFixed(1) : String(Math.round(km));
  panelYaz(
    ykKart({
      ikon: "kazma",
      baslik: etiketli(t),
      koor: koorYaz(m.o),
      govde: h`${ykSat(ykHucre(m.tur === 1 ? "lavdamla" : "kulce", BV.KAYNAK_AD[m.tur], `Sv ${m.sv} · %${yuzde}`))}
        <div class="etkcan"><i style="width:${yuzde}%"></i></div>
        ${ykSat(ykHucre("migfer", "Asker", tr(t.n)))}
        ${ykSat(ykHucre("konum", "Uzaklık", `${uzak} km · varış ~${sureYaz(r.saniye)}`))}
        <p><small>Madendeki orduya saldırıda yalnız ordular savaşır (sur / tuzak yok).</small></p>`,
      dugme: h`<button id="tplPr">Profil</button><button id="tplGz">Gözcü</button><button class="bv-altin" id="tplSl">Saldır</button>`,
    }),
    {
      tplPr: () => window.bvOyuncuProfil?.({ ad: t.ad, id: t.hid, resim: t.resim || "" }),
      tplGz: () => gercekYola({ ...r, tur: "mgozcu" }),
      tplSl: () =>
        NESNE.orduSec?.(
          { baslik: "Saldır", hedef: `${t.ad} (maden)`, dugme: "Saldır", amblem: "saldiri", yol: r.saniye },
          (ordu) => gercekYola({ ...r, ordu }),
        ),
    },
  );
}
