// What was said before the first player came, and the acquaintances of prepared players.
import { isim } from "../../harita/core/yardimci";
import type { Dunya } from "../dunya";
import { seviyesi } from "../hesap/kale-ozeti";
import { BV } from "../kural";
import { ornekRaporlar } from "../savas/ornek-raporlar";
import { deftereYaz, hediyeSatiri } from "../sosyal/hediye";
import { mesajYaz } from "../sosyal/mesaj";
import { raporEki } from "../sosyal/rapor-paylas";
import { sohbeteYaz } from "../sosyal/sohbet";
import { takipEt } from "../sosyal/takip";
import { yonetimeYaz } from "../sosyal/yonetime";
import type { Oyuncu } from "../tipler";
import { DK, GUN, SAAT } from "../yol";

/** Two neighbours of this name tell whether a phone keeps their conversations apart. */
export const ADAS = "Selim";

const yeri = (h: Oyuncu): string => BV.koorGos(h.x, h.y);

export function ilkSohbet(dunya: Dunya, bot: Oyuncu[]): void {
  const [krt, asl] = [...dunya.ittifaklar.values()];
  const krtli = bot.filter((b) => b.ittifak === krt?.id);
  const aslli = bot.filter((b) => b.ittifak === asl?.id);
  const [a, b, c, d, savasci] = krtli;
  const [yeni, ...baskalari] = [...aslli].sort((x, y) => seviyesi(x) - seviyesi(y));
  const [e, f] = baskalari.reverse();
  if (!krt || !a || !b || !c || !d || !e || !f || !yeni || !savasci) return;
  const genel = (h: Oyuncu, m: string, ek?: Parameters<typeof sohbeteYaz>[4]) => sohbeteYaz(dunya, h, 0, m, ek);
  const klan = (h: Oyuncu, m: string, ek?: Parameters<typeof sohbeteYaz>[4]) => sohbeteYaz(dunya, h, krt.id, m, ek);

  genel(c, `Yeni gelenler varsa kalem ${yeri(c)}, çekinmeden yazın.`);
  genel(yeni, "Ben varım, dün başladım. Önce kışlayı mı yükselteyim kaleyi mi?");
  genel(c, "Kaleyi. Hiçbir bina onu geçemiyor.");
  const zafer = ornekRaporlar(dunya, savasci, dunya.guncel(savasci)).find(
    ({ veri }) => veri?.tip === "savas" && veri.kazandi,
  )?.veri;
  if (zafer?.raporId) {
    dunya.raporlar.yaz(zafer.raporId, { sahip: savasci.id, veri: zafer });
    genel(savasci, "📣 Rapor paylaştı", { rapor: raporEki(zafer.raporId, zafer, dunya.adi(savasci)) });
    genel(f, "Helal olsun, temiz iş 👏");
  }
  const kalkis = Date.now() - SAAT;
  const m = `⚔ Brenvald hazırlanıyor › ${isim(dunya.adi(e))} · ${yeri(e)} · 7 dk içinde yola çıkıyor.`;
  genel(a, m, { toplu: dunya.no("sefer"), bitis: kalkis });
  const isaret = krt.isaretler[0];
  if (isaret) {
    const yazi = `🚩 ${isaret.yazi} · ${BV.koorGos(isaret.x, isaret.y)}`;
    const koyan = krtli.find((x) => dunya.adi(x) === isaret.kim) ?? a;
    genel(koyan, yazi, { isaret });
    klan(koyan, yazi, { isaret });
  }
  deftereYaz(dunya, d, yeni, 5000);
  hediyeSatiri(dunya, d, yeni, 5000, 0);
  genel(yeni, `${dunya.adi(d)}, çok sağ ol! Daha ilk haftam 🙏`);

  klan(b, "Kulenin canı yarıda. Ordusu boşta olan nöbete girsin.");
  klan(c, "Ben girdim, sabaha kadar duruyorum.");
  klan(d, "Akşam dokuzda Brenvald kuruyoruz, hastanenizi boşaltın.");
}

/** Friends, letters and gifts of somebody who has played for a while. */
export function tanidiklar(dunya: Dunya, h: Oyuncu): void {
  const bot = [...dunya.oyuncular.values()].filter((b) => b.bot);
  const [bir, iki] = bot.filter((b) => dunya.adi(b) === ADAS);
  if (!bir || !iki) return;
  const simdi = Date.now();
  const yazisma: [Oyuncu, boolean, string, number][] = [
    [bir, false, "Selam! Kule nöbeti için birini arıyoruz, akşam müsait misin?", 26 * SAAT],
    [bir, true, "Olur, dokuzdan sonra buradayım.", 25 * SAAT],
    [iki, false, `Merhaba komşu. Kalem ${yeri(iki)}, çevrede senden başka kimseyi tanımıyorum 🙂`, 5 * SAAT],
    [iki, true, "Merhaba! Ben de yeni taşındım sayılır.", 5 * SAAT - 4 * DK],
    [iki, false, "Güzel. Birimiz saldırı yerse öbürü destek yollar, anlaştık mı?", 5 * SAAT - 9 * DK],
    [bir, false, "Nöbet için sağ ol, gece rahat geçti.", 2 * SAAT],
  ];
  for (const [o, benden, m, once] of yazisma) {
    const [kimden, kime] = benden ? [h, o] : [o, h];
    mesajYaz(dunya, kimden.id, kime.id, m, simdi - once);
  }
  const digerleri = bot.filter((b) => b !== bir && b !== iki).slice(0, 4);
  for (const b of [...digerleri, iki, bir]) takipEt(dunya, b.id, h.id, true);
  for (const b of [digerleri[0]!, bir]) takipEt(dunya, h.id, b.id, true);
  deftereYaz(dunya, digerleri[1]!, h, 5000, simdi - 12 * GUN);
  deftereYaz(dunya, bir, h, 10_000, simdi - 9 * GUN);
  if (h.alinanElmas) {
    h.verilenElmas = 5000;
    deftereYaz(dunya, h, bir, 5000, simdi - 8 * GUN);
  }
  yonetimeYaz(dunya, h, {
    yazi: "Merhaba, kalemi taşımak istiyorum ama Işınlanma Taşım kalmadı. Nereden bulabilirim?",
    z: simdi - 3 * GUN,
    cevap: {
      yazi: "Merhaba! Günlük giriş ödülünün yedinci günü bir Işınlanma Taşı getirir, mağazada da bulursun.\nİyi oyunlar.",
      z: simdi - 3 * GUN + 2 * SAAT,
    },
  });
}
