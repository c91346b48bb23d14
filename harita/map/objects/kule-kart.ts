// What a player does with an alliance tower, and what comes of it.

import { ardindan } from "../../core/ardindan";
import { BV } from "../../core/bv";
import { aynen } from "../../core/dil";
import { BIRIMLER, orduTopla } from "../../core/kural/birlikler";
import { savasSonucu } from "../../core/sefer-sonuc";
import type { HaritaKulesi } from "../../core/sozlesme";
import type { Okunan, Ordu, SavasRaporu } from "../../core/tipler";
import { adet, tr } from "../../core/yardimci";
import { bilgi } from "../../shell/bilgi";
import { h } from "../../shell/isaret";
import { kareIste } from "../engine/kare";
import { M } from "../engine/ortak";
import { kmYaz, ustGuncelle } from "../engine/pus";
import { afisGoster } from "../marches/afis";
import { destekBaslat } from "../marches/destek";
import { eveDon } from "../marches/don";
import { hataYazi } from "../marches/hata";
import { hedefAdi, koorYaz, kuleHedef } from "../marches/hedef";
import { dostDisardaMi, enAz, kayipDus, seferSayisi, yerlesti } from "../marches/kayit";
import { NESNE } from "../marches/nesne";
import { planla } from "../marches/plan";
import { raporYolu, sonucBekle } from "../marches/sonuc";
import type { VarisIsi } from "../marches/varis";
import { cikisO, sureYaz, uzaklik, yolSuresi } from "../marches/yol";
import { bvPanelKapat, panelHaber, panelSefer, panelYaz, ykHucre, ykKart, ykSat } from "../panel";
import { ittifakKim } from "../yerler/kale-ad";
import { acigaCek } from "./acikta";
import { ittifakaSaldir } from "./cikis-denetle";
import { TIK } from "./dagit";
import { kuleBoyu } from "./kule-ciz";
import { kuleDurumu } from "./kule-durum";
import { orduSec } from "./ordu-sec";
import { sunucuYuru } from "./sunucu-yuru";
import { kuleVurus } from "./vurus";

const birlikYaz = (ordu: Ordu | undefined): string =>
  BIRIMLER.filter((b) => adet(ordu?.[b]))
    .map((b) => `${BV.AD[b]} ${tr(adet(ordu![b]))}`)
    .join(" · ");

/** Is there a march left to send? */
export function seferHakki(): boolean {
  const hak = BV.orduHakki(BV.yukleOku());
  if (seferSayisi() < hak) return true;
  bilgi(`Ordu hakkın dolu (${seferSayisi()}/${hak})`);
  return false;
}

/** Fills the own tower's card while it still stands. */
async function garnizonYaz(k: HaritaKulesi): Promise<void> {
  const yeri = document.getElementById("kulegar");
  if (!yeri) return;
  const yanit = await BV.ittifakSunucu().catch(() => null);
  if (!yeri.isConnected) return;
  if (!yanit) {
    yeri.replaceChildren();
    return;
  }
  const liste = yanit.ittifak?.garnizon ?? [];
  const toplam = liste.reduce((t, g) => t + adet(g.n), 0);
  const yazi = String(
    h`<p>Garnizon: <b>${tr(toplam)}</b> / ${tr(BV.ikGarKap(k.sv))}</p>${
      liste.length
        ? h`<p>${birlikYaz(orduTopla(liste.map((g) => g.ordu)))}</p>${liste.map((g) => h`<p><b>${aynen(g.ad)}${g.ben && " · sen"}</b>: ${tr(g.n)}<br><small>${birlikYaz(g.ordu)}</small></p>`)}`
        : h`<p>Kulede asker yok</p>`
    }`,
  );
  if (yazilan?.yeri === yeri && yazilan.yazi === yazi) return;
  yazilan = { yeri, yazi };
  yeri.innerHTML = yazi;
  acigaCek(kuleDurumu(k).o); // the card has grown
}
/** What stands there: asked for again, it seldom differs. */
let yazilan: { yeri: HTMLElement; yazi: string } | undefined;

/** What the card tells of a tower beside its garrison. */
const imzasi = (k: HaritaKulesi): string => {
  const { oran, kalkanli, yikim } = kuleDurumu(k);
  return JSON.stringify([k.x, k.y, k.sv, k.isgal, Math.round(100 * oran), kalkanli, yikim]);
};
let gosterilen = "";
/** News of the towers have come: the open card follows, unless the player is just choosing an army. */
function kartYenile(): void {
  const panel = document.getElementById("panel");
  if (!panel?.querySelector(".yk-kule") || panel.classList.contains("osgizli")) return;
  const etiket = M.plan?.hedef?.kule;
  if (!etiket) return;
  const k = (window.BV_KULE ?? []).find((x) => x.etiket === etiket);
  if (!k)
    bvPanelKapat(); // it has fallen
  else if (imzasi(k) !== gosterilen) kuleSec(k);
  else if (kuleDurumu(k).benim) void garnizonYaz(k);
}

function kuleSec(k: HaritaKulesi): void {
  const hal = kuleDurumu(k);
  gosterilen = imzasi(k);
  const bas = hal.benim ? M.benim!.o : cikisO();
  const km = uzaklik(bas, hal.o);
  const r = planla({ tur: "kule", p: [bas, hal.o], km, saniye: yolSuresi(km), hedef: kuleHedef(k) });
  const ad = aynen(`[${k.etiket}]`);

  const yolla = async (tur: "kule" | "kgar" | "kgoz", ordu: Ordu) => {
    const dostlu = tur === "kule" && !dostDisardaMi() && !M.dostsuz;
    const gitti = await sunucuYuru({ r: { ...r, tur }, kime: 0, ordu, dostlu, ek: { kule: k.etiket } });
    if (gitti) setTimeout(() => window.bvKuleYenile?.(), 1500);
  };
  const saldir = (baslik: string, hedef: string) => () =>
    orduSec({ baslik, hedef, dugme: "Saldır", amblem: "saldiri", yol: r.saniye, dostSecilir: true }, (ordu) =>
      yolla("kule", ordu),
    );
  const isler: Record<string, () => unknown> = {
    kulesal: () => ittifakaSaldir(k.etiket, saldir("Kuleye saldırı", ad)),
    kulegoz: () => (hal.benim ? yolla("kgoz", {}) : ittifakaSaldir(k.etiket, () => void yolla("kgoz", {}))),
    kuleyer: () =>
      orduSec(
        {
          baslik: "Garnizon",
          hedef: `${ad} kulesi`,
          dugme: "Yerleştir",
          amblem: "destek",
          dostKalir: true,
          yol: r.saniye,
        },
        (ordu) => yolla("kgar", ordu),
      ),
    kulekir: saldir("Kuşatmayı kır", `${ad} kulesi`),
  };
  const dugme = (id: string, yazi: string, sinif = "", kapali = false) =>
    h`<button id="${id}" class="${sinif}" ${kapali && h`disabled`}>${yazi}</button>`;
  const kap = tr(BV.ikGarKap(k.sv));
  const dost = ittifakKim(k.etiket) === "dost";
  const yazi = dost
    ? "Dost ittifakın kulesi: saldırılamaz."
    : hal.benim
      ? `Garnizon kuleyi savunur (kapasite ${kap}). Kuşatma varsa önce kuşatanlarla savaşır.`
      : `${
          hal.yikim
            ? "Kuşatma sürüyor: garnizon yoksa ordun savaşmadan yıkım ordusuna katılır, yıkım hızlanır."
            : `Garnizonu yenersen ordun kulede kalıp onu yıkar (en az ${BV.dkYaz(BV.IK_YIKIM_EN_AZ_DK)}).`
        } Yıkılınca ambarın %${BV.IK_YAGMA}'u kuşatanların.`;
  panelYaz(
    ykKart({
      ikon: "kule",
      sinif: "yk-kule",
      baslik: h`${ad} İttifak Kulesi <small>Sv ${k.sv}</small>`,
      koor: koorYaz(hal.o),
      govde: h`<p>Can <b>${tr(hal.can)}</b> / ${tr(k.canMax)}</p><div class="etkcan"><i style="width:${100 * hal.oran}%"></i></div>
        ${hal.kalkanli && h`<p>🛡️ Kalkan açık</p>`}${
          hal.yikim &&
          h`<p class="kotu">⚔️ KUŞATMA: ${tr(k.isgal)} asker yıkıyor · ~${BV.dkYaz(Math.ceil(hal.kalanMs / 60_000))}</p>`
        }${ykSat(ykHucre("konum", "Uzaklık", `${kmYaz(km)} km`), ykHucre("kronometre", "varış", `~${sureYaz(r.saniye)}`))}
        ${hal.benim && h`<div id="kulegar"><p>Garnizon: <b>…</b> / ${kap}</p></div>`}<small>${yazi}</small>`,
      dugme: hal.benim
        ? h`${dugme("kulegoz", "Gözcü")}${hal.yikim && dugme("kulekir", "Kuşatmayı kır", "kirmizi")}${dugme("kuleyer", "Asker yerleştir", "bv-altin")}`
        : dost
          ? undefined
          : h`${dugme("kulegoz", "Gözcü")}${dugme("kulesal", hal.yikim ? "Yıkıma katıl" : "Kuleye saldır", "bv-altin", hal.kalkanli && !hal.yikim)}`,
    }),
    Object.fromEntries(Object.entries(isler).map(([id, is]) => [id, () => seferHakki() && is()])),
  );
  if (hal.benim) void garnizonYaz(k);
  kareIste();
}

function sonucYazisi(ad: string, kazandi: boolean, { ganimet, yer }: Okunan<SavasRaporu>): string {
  if (yer === "kusatma") return kazandi ? `${ad}: kuşatma kırıldı.` : `${ad}: kuşatma sürüyor.`;
  const [dem = 0, ate = 0] = ganimet ?? [];
  return kazandi ? `${aynen(ad)} yağmalandı. +${tr(dem)} Demir, +${tr(ate)} Lav.` : `${aynen(ad)} dayandı.`;
}

/** An attack on a tower or an island has arrived: the server says how it went. */
export const kuleVarisi: VarisIsi<"kule"> = async (v) => {
  const { r, onde } = v;
  const ad = hedefAdi(r.hedef);
  const ada = !!r.hedef?.ada;
  const simge = ada ? "🏝️" : "🗼";
  if (onde) panelSefer(ad, ": savaş sonucu bekleniyor…");
  try {
    const olay = await sonucBekle(v);
    if (!olay) return;
    // Who has slept hears last how his siege held against others.
    if (olay.tip === "kuleBirlik" && olay.bitti !== false) {
      const baslik = olay.posta?.baslik ?? `${ad}: kuşatma bitti`;
      bilgi(`${simge} ${baslik} — rapor posta kutunda`);
      if (onde) panelSefer("", baslik, "Ordu geri dönüyor");
      void window.bvKuleYenile?.();
      eveDon(v, { ordu: enAz(r.ordu, olay.kalan) });
      return;
    }
    const rapor = savasSonucu(olay);
    if (rapor) kayipDus(r, rapor);
    NESNE.kalkanOku?.();
    ustGuncelle();
    void window.bvKuleYenile?.();
    if (olay.tip === "kuleIsgal" || olay.tip === "kuleBirlik") {
      yerlesti(r);
      destekBaslat({ ...r, ordu: enAz(r.ordu, olay.kalan) }, v.t);
      if (onde) {
        afisGoster(true, "KUŞATMA");
        panelHaber(
          h`<b>⚔️ Kule kuşatıldı!</b><span>${`Askerlerin kuleyi yıkıyor (~${rapor?.yikimDk ?? "?"} dk).`}</span>
          <small>Sol üstteki ordu listesinden geri çağırabilirsin.</small>`,
          6000,
        );
      }
      bilgi(`⚔️ ${aynen(ad)} kuşatıldı: yıkım başladı`);
      return;
    }
    const kazandi = !!rapor?.kazandi;
    if (onde && rapor) {
      afisGoster(kazandi, kazandi ? "ZAFER" : "YENİLGİ");
      const yazi = ` ${sonucYazisi(ad, kazandi, rapor)}`;
      panelSefer(kazandi ? "Zafer!" : "Yenildin.", yazi, "", raporYolu(olay.posta));
    }
    bilgi(`${simge} ${ad}: ${kazandi ? "ZAFER" : "yenilgi"} — rapor posta kutunda`);
    if (ada) void window.bvAdaYenile?.();
    eveDon(v, {}, 2200);
  } catch (e) {
    bilgi(`Saldırı yapılamadı: ${hataYazi(e)}`);
    if (onde) panelSefer("", "Ordu geri dönüyor");
    eveDon(v, {}, 900);
  }
};

export function kuleKur(): void {
  ardindan(window, "bvKuleYenile", kartYenile);
  TIK.kule = (p, g) => {
    const k = (window.BV_KULE ?? []).find((x) => kuleVurus(g, kuleDurumu(x).o, p, kuleBoyu(g)));
    return k && (() => kuleSec(k));
  };
}
