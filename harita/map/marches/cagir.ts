// What the player can do with an army that is out: call it back, hurry it, bring all of them home at once.

import { BV } from "../../core/bv";
import { retMi } from "../../core/retler";
import { cantaAl, cantaEkle } from "../../core/yardimci";
import { bilgi } from "../../shell/bilgi";
import { durumDegistir } from "../../shell/durum-degistir";
import { M } from "../engine/ortak";
import { ustGuncelle } from "../engine/pus";
import { arkaEkle, arkayaAl } from "./arka";
import { seferBitir } from "./bitir";
import { arkaKalan, cikar, ekEkle, geriCagrilan, konvoyKalan, seferDegisti } from "./kayit";
import type { ArkaSefer, DuranSefer, Rota } from "./kayitlar";
import { rotaYer } from "./kirik";
import { tplRezSil } from "./toplama-liste";
import { donusO } from "./yol";

const kalabalik = (r: Rota) => !!r.toplu && (r.topluN ?? 2) > 1;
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

/** Turns an army round where it is. It walks back as far as it had come, and as it came. */
function geriDondur(e: ArkaSefer): void {
  const { r } = e;
  const oran = 1 - arkaKalan(e) / r.saniye;
  const { n, a: kose } = rotaYer(r, oran);
  const gozcu = !!e.gozcu || !!r.gozcu;
  const d: Rota = {
    p: [n, donusO(r)],
    ...(kose === r.p[0] ? { _duz: true } : { M: kose }),
    km: r.km * oran,
    saniye: Math.max(3, r.saniye * oran),
    hedef: M.benim,
    kirmizi: !!r.kirmizi || gozcu,
    dondu: true,
    gozcu,
    tip: r.kaynak ? "topla" : undefined,
    ordu: gozcu ? undefined : { ...r.ordu },
    dostlu: r.dostlu,
  };
  if (!cikar(M.ARKA, e)) return;
  tplRezSil(r);
  arkaEkle(d, true);
  if (gozcu) bilgi("🔭 Gözcü geri dönüyor");
}

/** The server lets go of an army that is still on its way. A lost answer is asked for again. */
async function serbest(e: ArkaSefer, reddet?: (hata?: string) => void): Promise<boolean> {
  const id = e.r.seferId;
  if (!id) return true;
  e.iptalBekle = true;
  let yanit = await BV.sunucuSeferIptal(id);
  if (retMi("cevapYok", yanit.hata)) yanit = await BV.sunucuSeferIptal(id);
  e.iptalBekle = false;
  if (yanit.tamam) geriCagrilan.add(id);
  else reddet?.(yanit.hata);
  return yanit.tamam;
}

async function geriCagir(r: Rota): Promise<void> {
  if (M.konvoy?.r === r && (M.konvoy.donus || !arkayaAl())) return;
  const e = arkada(r);
  if (!e || e.donus || e.iptalBekle || !esyaAl("geri")) return;
  const reddet = (hata?: string) => {
    esyaVer("geri");
    bilgi(`Geri çağrılamadı: ${hata || "ordu hedefe vardı"}`);
    seferDegisti();
  };
  if (!(await serbest(e, reddet))) return;
  const yuk = r.yardim && r.yuk;
  if (yuk) durumDegistir((d) => BV.gonderYaz(d, -(yuk.dem + yuk.ate)));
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
  if (kalanSn(r) < 2 || !esyaAl("ohiz")) return;
  const x = arkada(r) ?? M.konvoy;
  if (r.seferId && !x?.donus) {
    const { tamam, hata } = await BV.sunucuSeferHiz(r.seferId);
    if (!tamam) {
      esyaVer("ohiz");
      const yanitsiz = tamam === undefined ? "Ordu hızlandırılamadı: bağlantı yok" : "Ordu hızlandırılamadı";
      bilgi(hata || yanitsiz);
      return;
    }
  }
  // It may have moved behind the others meanwhile.
  const simdi = arkada(r) ?? (M.konvoy?.r === r ? M.konvoy : null);
  if (simdi) ekEkle(simdi, kalanSn(r) / 2);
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

const cagrilir = (e: ArkaSefer) => !!e.donus || !(kalabalik(e.r) || e.r.tgit);
const onCagrilir = () => !!M.konvoy && !M.konvoy.kusatma && !kalabalik(M.konvoy.r) && !M.konvoy.r.agac;

async function tumu(): Promise<void> {
  if (!esyaAl("hizlicek")) return;
  let n = M.SEFER.length;
  const simdi = Date.now();
  const pay = (s: DuranSefer) => Math.min(1, s.sure ? (simdi - s.t0) / 1000 / s.sure : 1);
  await Promise.all([...M.SEFER].map((s) => seferBitir(s, pay(s))));
  n -= M.SEFER.length;
  if (onCagrilir()) arkayaAl();
  const gelenler = M.ARKA.filter(cagrilir).map(async (e) => {
    if (!e.donus && !(await serbest(e))) return; // it has arrived, and fights
    if (cikar(M.ARKA, e) && !e.donus) n++;
    tplRezSil(e.r);
  });
  await Promise.all(gelenler);
  seferDegisti();
  ustGuncelle();
  bilgi(n ? "⏪ Bütün ordular kalede" : "Dışarıda ordu yok");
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
