// What the alliance lives on: donations fill its treasury, the treasury raises technologies, personal points buy items.

import { BV } from "../../core/bv";
import { aynen, cevir, terim } from "../../core/dil";
import { BAGISLAR } from "../../core/kural/sinirlar";
import type { IttifakTeknigi } from "../../core/sozlesme";
import { sayi, tr } from "../../core/yardimci";
import { h, type Isaret } from "../../shell/isaret";
import { dugme, esyaSim, liste, satir, yazilan } from "../../shell/parca";
import { birKez } from "../../shell/tik";
import { kaynakDugmeleri, verilen } from "./alanlar";
import { ode } from "./odeme";
import { dz, ikIsYap, ikSor, kayit, rutbeEtiket, type Sekme, tazele, veri, yetkiVar } from "./ortak";

export const teknoloji: Sekme = {
  ciz(k) {
    const ittifakSv = k.sv || 1;
    const hazine = sayi(k.hazine);
    const yukseltir = yetkiVar("tek");
    const son = (kod: IttifakTeknigi): Isaret | string => {
      const n = BV.ikTekYuzde(k.tek, kod);
      if (n >= BV.IK_TEK_UST) return "En üst";
      const tavanda = n >= ittifakSv;
      const bedel = BV.ikTekBedel(n);
      return dz(
        dugme(tavanda ? `İttifak Sv ${n + 1}` : `🏦 ${tr(bedel)}`, {
          is: "yukselt",
          veri: { k: kod },
          tur: "ana",
          kapali: !yukseltir || tavanda || hazine < bedel,
        }),
      );
    };
    return h`<section><h3>${`🏦 Hazine: ${tr(hazine)} puan`}</h3><p class="p-yazi">${`Hazine bağışla dolar. Teknoloji ittifak seviyesini (${ittifakSv}) geçemez. Etkiler sunucunun hesapladığı oyuncu savaşlarında geçerlidir.`}</p></section>
      <section>${liste(
        BV.IK_TEK.map((t) => {
          const n = BV.ikTekYuzde(k.tek, t.k);
          return satir({
            resim: h`<i>${t.simge}</i>`,
            ad: `${t.ad} · Sv ${n}`,
            yazi: `${t.yazi}: +%${n}${n < BV.IK_TEK_UST ? ` → +%${n + 1}` : ""}`,
            son: son(t.k),
          });
        }),
      )}${!yukseltir && h`<p class="p-not">Teknolojiyi R4 ve R5 yükseltir.</p>`}</section>`;
  },
  eylemler: {
    async yukselt(e) {
      const t = BV.IK_TEK.find(({ k }) => k === e.dataset.k)!;
      const n = BV.ikTekYuzde(kayit()?.tek, t.k);
      const soru = `${aynen(`${t.simge} ${cevir(t.ad)}`)} ${n + 1}. seviyeye çıkarılsın mı? Hazineden ${tr(BV.ikTekBedel(n))} puan harcanır.`;
      if (await ikSor(soru, "Yükselt")) await ikIsYap("tek", { k: t.k }, () => `${terim(t.ad)} yükseltildi`);
    },
  },
};

export const bagis: Sekme = {
  ciz(k) {
    const d = BV.yukleOku();
    const kalan = Math.max(0, BV.IK_BAGIS_GUN - sayi(k.bugunBagis));
    const enCok = [...(k.uyeler ?? [])].sort((a, b) => sayi(b.bagis) - sayi(a.bagis)).slice(0, 10);
    return h`<section><h3>💝 Bağış yap</h3><p class="p-yazi">${`Bugün kalan: ${tr(kalan)} (günlük ${tr(BV.IK_BAGIS_GUN)}). Sende ${tr(Math.floor(sayi(d.dem)))} Demir · ${tr(Math.floor(sayi(d.ate)))} Lav.`}</p>
      ${kaynakDugmeleri(BAGISLAR, "bagis", "", kalan)}
      <p class="p-not">1.000 kaynak = 1 ittifak XP + 1 hazine + 1 kişisel puan (⭐ mağazada harcanır).</p></section>
      <section><h3>EN ÇOK BAĞIŞ YAPANLAR</h3>${liste(
        enCok.map((u, i) =>
          satir({
            resim: h`<i class="sira">${i + 1}</i>`,
            ad: yazilan(u.ad),
            yazi: rutbeEtiket(u.rol),
            son: tr(sayi(u.bagis)),
            hal: u.ben && "secili",
          }),
        ),
      )}</section>`;
  },
  eylemler: {
    bagis: birKez(async (e) => {
      await ode("bagis", ...verilen(e));
      delete veri.liste.hedefler; // they count it: their tab asks for them again
      await tazele("bagis");
    }),
  },
};

const urun = (k: string) => BV.URUN.find((u) => u.k === k);
export const magaza: Sekme = {
  ciz(k) {
    const puan = sayi(k.benPuan);
    const benim = BV.ikRutbe(k.benRol ?? "");
    return h`<section><h3>${`⭐ Puanın: ${tr(puan)}`}</h3><p class="p-yazi">Puan bağıştan, üyelere yardımdan (yardım başına 5) ve haftalık hedeflerden gelir.</p></section>
      <section>${liste(
        BV.IK_MAGAZA.map((m) => {
          const u = urun(m.k);
          const dusuk = benim < (m.rutbe ?? 1);
          return satir({
            resim: esyaSim(m.k),
            ad: u?.ad ?? m.k,
            yazi: u?.yazi,
            son: dz(
              dugme(dusuk ? `R${m.rutbe}+` : `⭐ ${tr(m.puan)}`, {
                is: "satinAl",
                veri: { k: m.k },
                tur: "ana",
                kapali: dusuk || puan < m.puan,
              }),
            ),
          });
        }),
      )}</section>`;
  },
  eylemler: {
    async satinAl(e) {
      const m = BV.IK_MAGAZA.find(({ k }) => k === e.dataset.k)!;
      const soru = `${urun(m.k)?.ad ?? m.k} · ⭐ ${tr(m.puan)} ittifak puanıyla alınsın mı?`;
      if (!(await ikSor(soru, "Al"))) return;
      if (await ikIsYap("magaza-al", { k: m.k }, () => "🛒 Çantana kondu (posta kutuna bak)")) void BV.olayCek();
    },
  },
};
