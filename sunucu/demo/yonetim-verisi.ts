// What the staff of a game finds that has been played for a month: figures, purchases, complaints and reports.
import { kepGunu } from "../../harita/core/yardimci";
import { version } from "../../package.json";
import type { Dunya } from "../dunya";
import { seviyesi } from "../hesap/kale-ozeti";
import { BV } from "../kural";
import { resimDegistir } from "../sosyal/resim";
import { yonetimeYaz } from "../sosyal/yonetime";
import type { Oyuncu } from "../tipler";
import { DK, GUN, SAAT } from "../yol";
import type { Zar } from "./botlar";
import { sec } from "./ortak";
import kale from "./resim/kale.jpg?inline";
import yolcu from "./resim/yolcu.jpg?inline";

const ESKI_SURUM = "1.21.60";

function gunler(dunya: Dunya, simdi: number, zar: Zar): void {
  for (let i = 1; i < 30; i++) {
    const haftaSonu = [0, 6].includes(new Date(simdi - i * GUN).getUTCDay());
    dunya.gunler.set(kepGunu(simdi - i * GUN), {
      aktif: Math.round((haftaSonu ? 31 : 24) + 8 * zar() - i / 4),
      yeni: Math.floor((haftaSonu ? 4 : 3) * zar()),
      savas: Math.round((haftaSonu ? 60 : 35) + 25 * zar()),
    });
  }
}

/** The day's sum of what was sold follows from the payments. */
function odemeler(dunya: Dunya, bot: Oyuncu[], simdi: number, zar: Zar): void {
  const yaz = (h: Oyuncu, once: number, k: string, sonuc: "verildi" | "hata", siparis: string) => {
    const p = BV.ELMAS_PAKET.find((x) => x.k === k)!;
    const id = dunya.no("odeme");
    const elmas = sonuc === "verildi" ? p.elmas : 0;
    const kayit = { id, hesap: h.id, sonuc, urun: `elmas_${k}`, elmas, deneme: false, siparis, z: simdi - once };
    dunya.odemeler.set(id, {
      ...kayit,
      ...(sonuc === "hata" && { ayrinti: "Mağaza cevap vermedi, yeniden denenecek" }),
    });
    if (!elmas) return;
    const gun = kepGunu(simdi - once);
    const eski = dunya.gunler.get(gun);
    dunya.gunler.set(gun, { ...eski, gelir: (eski?.gelir ?? 0) + elmas });
    dunya.oyuncular.set(h.id, Object.assign(h, { alinanElmas: h.alinanElmas + elmas }));
  };
  const siparis = () =>
    `GPA.${[4, 4, 4, 5].map((n) => String(Math.floor(10 ** n * zar())).padStart(n, "0")).join("-")}`;
  const alanlar = [...bot].sort((a, b) => seviyesi(b) - seviyesi(a)).slice(0, 6);
  for (let i = 9; i >= 0; i--) {
    const h = sec(zar, alanlar)!;
    const [once, no] = [(3 * i + 0.3) * GUN * (0.9 + 0.1 * zar()), siparis()];
    if (i === 2) yaz(h, once + 3 * DK, "e2", "hata", no);
    yaz(h, once, i === 2 ? "e2" : sec(zar, ["e1", "e1", "e2", "e3"])!, "verildi", no);
  }
}

function yukselisler(dunya: Dunya, bot: Oyuncu[], simdi: number, zar: Zar): void {
  const yukselen = bot.filter((h) => seviyesi(h) > 4).slice(0, 14);
  const sira = yukselen.map((h, i) => ({
    h,
    z: simdi - (i < 3 ? (i + 0.3) * SAAT : i * 1.9 * GUN * (0.9 + 0.1 * zar())),
  }));
  for (const { h, z } of sira.sort((a, b) => a.z - b.z)) {
    const id = dunya.no("yukselis");
    const yeni = seviyesi(h);
    dunya.yukselisler.set(id, { id, hesap: h.id, eski: yeni - (zar() < 0.2 ? 2 : 1), yeni, z });
  }
}

function sikayetler(dunya: Dunya, bot: Oyuncu[], simdi: number): void {
  [kale, yolcu].forEach((resim, i) => {
    const dosya = `demo-${i + 1}.jpg`;
    resimDegistir(dunya, bot[i + 2]!, dosya);
    dunya.resimler.yaz(dosya, resim.slice(resim.indexOf(",") + 1));
    dunya.resimSahipleri.set(dosya, { sahip: bot[i + 2]!.id, sikayet: bot.slice(10, 13 - i).map((h) => h.id) });
  });
  const id = dunya.no("sikayet");
  const kayit = { id, hesap: bot[6]!.id, hedef: bot[9]!.id, neden: "küfür", etiket: "", z: simdi - 5 * SAAT };
  dunya.sesSikayetleri.set(id, kayit);
  const suphe = dunya.no("suphe");
  const ayrinti = "Elmas 3.120 → 53.120 (açıklanamayan +50.000)";
  dunya.supheler.set(suphe, { id: suphe, hesap: bot[12]!.id, ayrinti, z: simdi - 2 * GUN });
}

function tanilar(dunya: Dunya, bot: Oyuncu[], simdi: number, zar: Zar): void {
  const yaz = (once: number, h: Oyuncu | undefined, m: string) => {
    const id = dunya.no("tani");
    dunya.tanilar.set(id, { id, hesap: h?.id ?? 0, m, z: simdi - once });
  };
  const donma = (surum: string, ms: number, isci: string) =>
    `[${surum} turkiye.html] DONMA ${ms} ms · acilistan ${Math.round(4 + 90 * zar())} sn · harita cizim ${Math.round(ms / 9)} ms (karo 42 · isci ${isci}) · dpr 2/2 · cv 780x1688`;
  for (let i = 6; i > 0; i--)
    yaz(
      i * 3 * SAAT,
      sec(zar, bot),
      donma(i % 3 ? version : ESKI_SURUM, Math.round(600 + 420 * i * zar()), i % 3 ? "12/31ms" : "yok"),
    );
  yaz(2 * SAAT, undefined, `[${ESKI_SURUM} kale.html] HATA Bağlantı yok (kale.html:1)`);
}

function mektuplar(dunya: Dunya, bot: Oyuncu[], simdi: number): void {
  yonetimeYaz(dunya, bot[3]!, {
    yazi: "Merhaba, elmas paketi aldım ama kaleme gelmedi. Sipariş numaram var, bakar mısınız?",
    z: simdi - 4 * SAAT,
  });
  yonetimeYaz(dunya, bot[17]!, {
    yazi: "Genel sohbette sürekli reklam yapan biri var.\nLütfen ilgilenin, teşekkürler.",
    z: simdi - 26 * SAAT,
    cevap: { yazi: "Bildirdiğin için sağ ol, bakıyoruz.", z: simdi - 25 * SAAT },
  });
}

function alisverisler(dunya: Dunya, bot: Oyuncu[], simdi: number): void {
  ["hiz60", "kristal24", "vip", "isin", "kalkan8"].forEach((k, i) => {
    const elmas = BV.URUN.find((u) => u.k === k)!.fiyat;
    dunya.satinlar.set(dunya.no("satin"), {
      hesap: bot[2 * i + 1]!.id,
      tur: "urun",
      k,
      elmas,
      z: simdi - (6 - i) * 10 * DK,
    });
  });
}

export function yonetimVerisi(dunya: Dunya, bot: Oyuncu[], zar: Zar): void {
  const simdi = Date.now();
  gunler(dunya, simdi, zar);
  odemeler(dunya, bot, simdi, zar);
  yukselisler(dunya, bot, simdi, zar);
  sikayetler(dunya, bot, simdi);
  tanilar(dunya, bot, simdi, zar);
  mektuplar(dunya, bot, simdi);
  alisverisler(dunya, bot, simdi);
  bot.forEach((h, i) => {
    const son = simdi - (i % 6 ? 10 * zar() : 90) * DK; // some have left
    dunya.oyuncular.set(h.id, Object.assign(h, { son }));
    dunya.ziyaretler.set(h.id, [
      [son - GUN / 2, son - GUN / 2 + 25 * DK],
      [son - 40 * DK * zar(), son],
    ]);
  });
}
