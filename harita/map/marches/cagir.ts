// What the player can do with an army that is out: call it back, hurry it, bring all of them home at once.

import { BV } from "../../core/bv";
import { istek } from "../../core/istek";
import { isi } from "../../core/kural/sefer-turleri";
import { cantaAl, cantaEkle, uyu } from "../../core/yardimci";
import { bilgi } from "../../shell/bilgi";
import { durumDegistir } from "../../shell/durum-degistir";
import { odeyerek, yarimKalanlar } from "../../shell/odenen";
import { M } from "../engine/ortak";
import { ustGuncelle } from "../engine/pus";
import { arkayaAl } from "./arka";
import { seferBitir } from "./bitir";
import { dagiliyor } from "./dagil";
import { yolYenile } from "./duyuru";
import { seferGidenEsitle } from "./esitle";
import { hataYazi } from "./hata";
import {
  arkaEkle,
  arkaKalan,
  donusRota,
  ekEkle,
  geriCagrilan,
  geriYol,
  konvoyKalan,
  seferDegisti,
  yerindenAl,
  yoldakilerEve,
} from "./kayit";
import type { ArkaSefer, DuranSefer, Rota } from "./kayitlar";
import { yukDondu } from "./masraf";
import { planBirak } from "./plan";
import { tplRezSil } from "./toplama-liste";
import { kalabalik } from "./yol";

const arkada = (r: Rota): ArkaSefer | undefined => M.ARKA.find((e) => e.r === r);

/** Asks for one bag item and uses it; without one it is offered for gems, to be used at once. */
function esyaIle(k: string, neden: string, soru: string, dugme: string, is: () => unknown): void {
  const n = BV.cantaAdet(BV.yukle(), k);
  if (!n) window.bvHizliAl?.(k, () => void is(), neden);
  else window.bvOnay?.(`${soru} (sende ${n}).`, () => void is(), dugme);
}
/** Taken before the server is asked, so that two quick taps can't share one. */
const esyaAl = (k: string) => durumDegistir((d) => cantaAl(d, k));
const esyaVer = (k: string) => durumDegistir((d) => cantaEkle(d, k, 1));

/** Turns an army round where it is. */
function geriDondur(e: ArkaSefer): void {
  const { r } = e;
  if (r.tur === "donus") return;
  const yol = geriYol(e);
  const d = donusRota(r, r.tur, { ...yol, saniye: Math.max(3, yol.saniye), sonucId: undefined });
  if (!yerindenAl(e)) return;
  tplRezSil(r);
  arkaEkle(d);
  if (isi(r).dusman === "gozcu") bilgi("🔭 Gözcü geri dönüyor");
}

/** The server lets go of an army that is still on its way. Gives why it did not, and the item that was paid comes back. */
async function serbest(e: ArkaSefer, urun?: string): Promise<string> {
  const id = e.r.seferId;
  if (!id) return "";
  e.iptalBekle = true;
  try {
    const bedel = { ...(urun && { iade: { urun } }), sefer: id };
    const { yanit } = await odeyerek("POST /sefer/iptal", (ik) => istek("POST /sefer/iptal", { id, ik }), bedel);
    if (!yanit.tamam) return yanit.hata || "ordu hedefe vardı";
    geriCagrilan.add(id);
    yukDondu(e.r);
    void BV.olayCek(); // it may have brought something back
    return "";
  } catch (hata) {
    return hataYazi(hata);
  } finally {
    e.iptalBekle = false;
  }
}
/** Whom the server let go while another screen was played on: in the store they still march on. */
export function cagrilanlarDonsun(): void {
  for (const e of [...M.ARKA]) if (geriCagrilan.has(e.r.seferId ?? 0)) geriDondur(e);
}
/** What the page before this one asked for, and never heard of. */
export function yarimIsler(): void {
  yarimKalanlar((yol, sefer) => {
    const e = yol === "POST /sefer/iptal" && M.ARKA.find(({ r }) => r.seferId === sefer);
    if (e) {
      geriCagrilan.add(sefer);
      yukDondu(e.r);
      geriDondur(e);
    } else void seferGidenEsitle();
  });
}

/** The army did not wait while the player was asked. */
const VARDI = "Ordu hedefe vardı";
async function geriCagir(r: Rota): Promise<void> {
  if (M.konvoy?.r === r && r.tur !== "donus") arkayaAl();
  const e = arkada(r);
  if (!e) return bilgi(VARDI);
  if (r.tur === "donus" || e.iptalBekle || !esyaAl("geri")) return;
  const hata = await serbest(e, "geri");
  if (hata) {
    bilgi(`Geri çağrılamadı: ${hata}`);
    seferDegisti();
    return;
  }
  geriDondur(e);
}
export function geriCagirSor(r: Rota): void {
  if (kalabalik(r)) {
    bilgi("Brenvald yola çıktı: birden çok kişiyle kurulan Brenvald geri çekilemez");
    return;
  }
  esyaIle(
    "geri",
    "Yoldaki orduyu geri çağırmak için gerekir.",
    "Ordu geri çağrılsın mı? 1 Geri Çağırma kullanılır",
    "Geri çağır",
    () => geriCagir(r),
  );
}

const kalanSn = (r: Rota): number => {
  const e = arkada(r);
  if (e) return arkaKalan(e);
  return M.konvoy?.r === r && !M.konvoy.kusatma ? konvoyKalan(M.konvoy) : 0;
};
async function hizlandir(r: Rota): Promise<void> {
  if (kalanSn(r) < 2) return bilgi(VARDI);
  if (!esyaAl("ohiz")) return;
  if (r.seferId && r.tur !== "donus") {
    const { seferId: id } = r;
    const bedel = { iade: { urun: "ohiz" }, sefer: id };
    try {
      const iste = (ik: string) => istek("POST /sefer/hizlandir", { id, ik });
      const { yanit, gec } = await odeyerek("POST /sefer/hizlandir", iste, bedel);
      if (!yanit.tamam) {
        bilgi(yanit.hata || "Ordu hızlandırılamadı");
        return;
      }
      if (gec) {
        await seferGidenEsitle(); // nobody knows when it was half the way
        return;
      }
    } catch (e) {
      bilgi(`Ordu hızlandırılamadı: ${hataYazi(e)}`);
      return;
    }
  }
  // It may have moved behind the others meanwhile.
  const simdi = arkada(r) ?? (M.konvoy?.r === r ? M.konvoy : null);
  if (simdi) ekEkle(simdi, kalanSn(r) / 2);
  yolYenile(r);
  bilgi("Ordu hızlandı");
  seferDegisti();
}
export function hizlandirSor(r: Rota): void {
  if (kalanSn(r) < 2) return;
  esyaIle(
    "ohiz",
    "Orduyu hızlandırmak için gerekir.",
    "Kalan yolun yarısı atlansın mı? 1 Ordu Hızlandırma kullanılır",
    "Hızlandır",
    () => hizlandir(r),
  );
}

/** A gathering is hurried for gems. */
export function toplamaHizlandirSor(s: DuranSefer): void {
  const kalan = () => s.sure - (Date.now() - s.t0) / 1000;
  if (kalan() < 2) return;
  const bedel = Math.max(1, Math.ceil(kalan() / 60));
  window.bvOnay?.(
    `Kalan sürenin yarısı atlansın mı? Bedel ${bedel} 💎`,
    () => {
      if (!M.SEFER.includes(s) || kalan() < 2 || !durumDegistir((d) => BV.elmasHarca(d, bedel))) return;
      s.t0 -= kalan() * 500;
      if (s.oto && s.tid) void BV.toplamaKisalt(s.tid, kalan());
      seferDegisti();
    },
    "Hızlandır",
  );
}

// Everybody home at once

/** Does an army fight, or does the server lead one? Then the castle can't move. */
export function savasta(): boolean {
  const k = M.konvoy;
  const giden = (r: Rota) => !!r.seferId && r.tur !== "donus" && isi(r).dusman !== "gozcu";
  if (k && (k.kusatma || k.r.toplu || k.r.tur === "agac" || giden(k.r))) return true;
  return M.ARKA.some((a) => giden(a.r)) || !!M.topluBekle || dagiliyor();
}
/** So long the castle waits for the server to let go of armies that stand elsewhere; later ones walk home. */
const BIRAKMA_MS = 1500;
/** Roads are given up. */
function yollariBirak(): void {
  for (const { r } of [...(M.konvoy ? [M.konvoy] : []), ...M.ARKA]) tplRezSil(r);
  yoldakilerEve();
  seferDegisti();
}
/** The castle moves: standing armies end as far as they came. */
export async function herkesEve(): Promise<void> {
  const duranlar = [...M.SEFER].map((s) => seferBitir(s, gecenPay(s)).catch((e) => console.error(e)));
  yollariBirak(); // first: who turns to his castle meanwhile leaves a page that stores nothing
  await Promise.race([Promise.all(duranlar), uyu(BIRAKMA_MS)]);
  yollariBirak(); // of those who stood elsewhere
  planBirak();
}
/** The share of its time that an army has stayed. */
const gecenPay = (s: DuranSefer) => Math.min(1, s.sure ? (Date.now() - s.t0) / 1000 / s.sure : 1);

/** Scouts go on when everybody is called home: nobody needs them there, and the player waits for their report. */
const gozetler = (r: Rota): boolean => r.tur !== "donus" && isi(r).dusman === "gozcu";
const cagrilir = ({ r }: ArkaSefer) => r.tur === "donus" || !(kalabalik(r) || r.tur === "katilim" || gozetler(r));
const onCagrilir = () => {
  const k = M.konvoy;
  return !!k && !k.kusatma && !kalabalik(k.r) && k.r.tur !== "agac" && !gozetler(k.r);
};

async function tumu(): Promise<void> {
  if (!esyaAl("hizlicek")) return;
  let geldi = 0;
  const eveAl = (kimler: (e: ArkaSefer) => boolean) => {
    if (onCagrilir()) arkayaAl();
    const gelenler = M.ARKA.filter(kimler).map(async (e) => {
      if (e.r.tur !== "donus" && (await serbest(e))) return; // it has arrived, and fights
      if (yerindenAl(e)) geldi++;
      tplRezSil(e.r);
      seferDegisti();
    });
    return Promise.all(gelenler);
  };
  const duranlar = [...M.SEFER];
  // None waits for the answer about another: an attack would arrive, and who dug would walk.
  const duranAl = async (s: DuranSefer) => {
    await seferBitir(s, gecenPay(s));
    if (!M.SEFER.includes(s)) geldi++;
    await eveAl(({ r }) => r.tur === "donus");
  };
  await Promise.all([eveAl(cagrilir), ...duranlar.map(duranAl)]);
  seferDegisti();
  ustGuncelle();
  if (!geldi) esyaVer("hizlicek");
  bilgi(geldi ? "⏪ Bütün ordular kalede" : "Geri çekilemedi: ordular hedefe vardı");
}
export function tumunuCek(): void {
  if (!M.SEFER.length && !M.ARKA.some(cagrilir) && !onCagrilir()) {
    bilgi("Geri çekilecek ordu yok");
    return;
  }
  esyaIle(
    "hizlicek",
    "Bütün orduları anında kaleye almak için gerekir.",
    "Bütün ordular anında kaleye dönsün mü? 1 Hızlı Çek kullanılır",
    "Geri Çek",
    tumu,
  );
}
