// The members: who wants in, who is there, and what their leaders decide over them.
import { BV } from "../../core/bv";
import { aynen, terim } from "../../core/dil";
import type { IttifakRolu, IttifakUyesi } from "../../core/sozlesme";
import { isim, sayi, tr } from "../../core/yardimci";
import { ac } from "../../shell/ac";
import { h, type Isaret, vurgulu } from "../../shell/isaret";
import { oyuncuAvatar } from "../../shell/oyuncu";
import { dugme, liste, satir, yazilan } from "../../shell/parca";
import { pencereAc } from "../../shell/pencere";
import { birKez } from "../../shell/tik";
import type { IttifakKaydi } from "../ittifak-kayit";
import { dz, ikIsYap, ikSor, kayit, rutbeCipi, rutbeEtiket, type Sekme, sonGoruldu, yetkiVar } from "./ortak";

const rutbe = (rol: string | undefined) => BV.ikRutbe(rol ?? "");
const uye = (id: string | undefined): IttifakUyesi | undefined =>
  kayit()?.uyeler?.find((u) => String(u.id) === String(id));

function uyeSatiri(k: IttifakKaydi, u: IttifakUyesi): Isaret {
  const veri = { id: u.id };
  const altim = !u.ben && rutbe(u.rol) < rutbe(k.benRol);
  return satir({
    resim: oyuncuAvatar(u),
    ad: h`${yazilan(u.ad)}${u.ben && " · sen"}`,
    son: dz(
      !u.ben && dugme(h`<span aria-label="Profil">👤</span>`, { is: "profil", veri }),
      altim && yetkiVar("rol") && dugme(h`<span aria-label="Rütbe">🎖️</span>`, { is: "rol", veri }),
      altim && yetkiVar("uye") && dugme("At", { is: "at", veri, tur: "tehlike" }),
      !u.ben &&
        k.benRol === "Kurucu" &&
        dugme(h`<span aria-label="Liderliği devret">👑</span>`, { is: "devret", veri }),
    ),
    ek: h`${rutbeCipi(u.rol)}<small>${`Sv ${u.sv} · ⚔ ${tr(sayi(u.guc))} · ⭐ ${tr(sayi(u.puan))} · ${sonGoruldu(u.son)}`}</small>`,
    hal: u.ben && "secili",
  });
}

function rolSec(u: IttifakUyesi): Promise<IttifakRolu | null> {
  let yanit: IttifakRolu | null = null;
  const benim = rutbe(kayit()?.benRol);
  const roller = BV.IK_ROL.filter((r) => r !== "Kurucu" && rutbe(r) < benim);
  return new Promise((tamam) => {
    pencereAc(
      "bvikrol",
      () => ({
        ad: yazilan(u.ad),
        ic: h`<p>${`Şu an: ${rutbeEtiket(u.rol)}`}</p><div class="ikdug tek">${roller.map((r) =>
          dugme(`${rutbeEtiket(r)}${r === u.rol ? " ✓" : ""}`, {
            is: "sec",
            veri: { k: r },
            tur: r === u.rol ? "ana" : undefined,
            kapali: r === u.rol,
          }),
        )}</div>`,
        alt: h`<button class="dg kp hayir">Vazgeç</button>`,
      }),
      {
        sec(e, p) {
          yanit = e.dataset.k as IttifakRolu;
          p.kapat();
        },
      },
      { dar: true, sinif: "bvsor", kapaninca: () => tamam(yanit) },
    );
  });
}

const basvuru = (e: HTMLElement, kabul: boolean) =>
  ikIsYap("basvuru", { hesapId: Number(e.dataset.id), kabul }, () =>
    kabul ? "Başvuru kabul edildi" : "Başvuru reddedildi",
  );

export const uyeler: Sekme = {
  ciz(k) {
    const bekleyen = yetkiVar("uye") ? (k.basvurular ?? []) : [];
    const hepsi = [...(k.uyeler ?? [])].sort((a, b) => rutbe(b.rol) - rutbe(a.rol) || sayi(b.guc) - sayi(a.guc));
    return h`<section>${
      bekleyen.length > 0 &&
      h`<h3>BAŞVURULAR</h3>${liste(
        bekleyen.map((b) =>
          satir({
            ad: yazilan(b.ad),
            yazi: `Kale Sv ${b.sv} · güç ${tr(sayi(b.guc))}`,
            son: dz(
              dugme("Kabul", { is: "kabul", veri: { id: b.id }, tur: "ana" }),
              dugme("Reddet", { is: "reddet", veri: { id: b.id }, tur: "tehlike" }),
            ),
          }),
        ),
      )}`
    }</section><section class="uyeler"><h3>${`ÜYELER (${hepsi.length} / ${k.sinir || 50})`}</h3>${liste(hepsi.map((u) => uyeSatiri(k, u)))}${
      hepsi.length === 1 &&
      h`<p class="p-not">Henüz tek başınasın. İttifakı olmayan oyuncular seni ittifak listesinde görüp katılabilir.</p>`
    }
      <p class="p-not">👤 profil · 🎖️ rütbe · 👑 liderliği devret. R4 üye kabul eder / atar, kalkan açar, kule kurar, teknoloji yükseltir; R3 haritaya işaret koyar.</p></section>`;
  },
  eylemler: {
    kabul: birKez((e) => basvuru(e, true)),
    reddet: birKez((e) => basvuru(e, false)),
    profil(e) {
      const u = uye(e.dataset.id);
      if (!u) return;
      const { ad, id, resim, sv, ben } = u;
      ac("bvOyuncuProfil", { ad, id, resim: resim || "", sv, ittifak: kayit()?.kisa ?? "", destek: !ben });
    },
    async rol(e) {
      const u = uye(e.dataset.id);
      const rol = u && (await rolSec(u));
      if (!u || !rol || rol === u.rol || rol === "Kurucu") return;
      await ikIsYap("rol", { hesapId: u.id, rol }, () => `${aynen(u.ad)} artık ${terim(rutbeEtiket(rol))}`);
    },
    async at(e) {
      const u = uye(e.dataset.id);
      if (!u) return;
      const kaybi = [u.puan > 0 && `${tr(u.puan)} ittifak puanı silinir.`, "Kuledeki askerleri kalesine döner."];
      const soru = h`<b>${yazilan(u.ad)}</b> ittifaktan atılacak.<small>${kaybi.filter(Boolean).join("\n")}</small>`;
      if (await ikSor(soru, "At", true))
        await ikIsYap("at", { hesapId: u.id }, () => `${aynen(u.ad)} ittifaktan atıldı`);
    },
    async devret(e) {
      const u = uye(e.dataset.id);
      if (!u) return;
      const soru = vurgulu(
        `Liderlik ${isim(u.ad)} adlı üyeye devredilecek. Sen R4 · Yardımcı olursun; bunu yalnız yeni lider geri alabilir.`,
      );
      if (await ikSor(soru, "Devret", true))
        await ikIsYap("devret", { hesapId: u.id }, () => `${aynen(u.ad)} artık lider`);
    },
  },
};
