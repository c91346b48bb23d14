// The commanders of a battle: the player's own with what he earned, and the other side's.
import { BV } from "../../core/bv";
import type { Rapor, RaporKomutani } from "../../core/tipler";
import { bulunmaEki, sayi, tekOndalik, tr } from "../../core/yardimci";
import { bizim, h, type Isaret } from "../../shell/isaret";
import { bolum } from "./parca";

const XP_YOK: Record<string, string> = {
  az: "az asker: XP yok",
  ittifak: "aynı ittifak: XP yok",
  yeni: "yeni hesap: XP yok",
  cift: "bugün bu rakipten XP sınırı",
  gun: "günlük XP sınırı doldu",
  tavan: "tavanda: kaleni yükselt",
};
const xp = (k: RaporKomutani): string => {
  if (sayi(k.xp) > 0) return ` · +${tr(k.xp!)} XP`;
  return k.xpYok && Object.hasOwn(XP_YOK, k.xpYok) ? ` · ${XP_YOK[k.xpYok]}` : "";
};

export function komutanlar(r: Rapor): Isaret | false {
  const gecerli = (k: unknown): k is RaporKomutani =>
    typeof k === "object" && k !== null && BV.komutanGorunumVar((k as RaporKomutani).gorunum);
  const adi = (k: RaporKomutani) => BV.komutanAd(k.gorunum);
  const sv = (k: RaporKomutani) => Math.floor(sayi(k.sv));
  const kart = (k: RaporKomutani, baslik: string, alt: string) =>
    h`<div class="rkom">${bizim(BV.komutanImg(k.gorunum))}<b>${baslik} · Sv ${sv(k)}${sayi(k.atladi) > 0 && " ⬆ Seviye atladı!"}</b><small>${alt}${xp(k)}</small></div>`;
  const satirlar: Isaret[] = [];
  const { komutan: giden, komutanBen: savunan, komutanO: oteki } = r;
  if (gecerli(giden)) satirlar.push(kart(giden, adi(giden), `⚔ Saldırı +%${tekOndalik(sayi(giden.sal))}`));
  if (gecerli(savunan)) {
    const esik = BV.KOM_AYAR.yetenek.find((y) => y.alan === "sav")?.esik ?? 20;
    const sav = sayi(savunan.sav);
    satirlar.push(
      kart(
        savunan,
        `Kaleni ${adi(savunan)} savundu`,
        sav > 0 ? `🛡 +%${tekOndalik(sav)} savunma` : `🛡 Kale Kalkanı Sv ${esik}${bulunmaEki(esik)} açılır`,
      ),
    );
  }
  if (gecerli(oteki)) {
    const guc = [
      ["⚔", oteki.sal],
      ["🛡", oteki.sav],
    ] as const;
    satirlar.push(
      h`<p class="rn">${r.tip === "gozcu" ? "Kalenin komutanı" : "Rakibin komutanı"}: ${adi(oteki)} · Sv ${sv(oteki)}${guc.map(
        ([simge, x]) => typeof x === "number" && ` · ${simge} +%${tekOndalik(x)}`,
      )}</p>`,
    );
  }
  return satirlar.length > 0 && bolum("🎖️ KOMUTAN", h`${satirlar}`);
}
