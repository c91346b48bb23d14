// Ranks: who gets one, who loses his place, who leads.

import type { IttifakRolu } from "../../harita/core/sozlesme";
import { isim } from "../../harita/core/yardimci";
import { BV } from "../kural";
import { hesapli, Ret, yetkinYok } from "../yol";
import { gunlugeYaz, ittifakIsmi } from "./gunluk";
import { mektup, uyeCikar } from "./uyelik";
import { hedefUye, ustuOl, yetkiliOl } from "./yetki";

export const UYELER = {
  ...hesapli("POST /ittifak/at", (h, g, { dunya }) => {
    const benim = yetkiliOl(dunya, h, "uye");
    const hedef = hedefUye(dunya, benim, g.hesapId);
    ustuOl(benim, hedef);
    const { i } = benim;
    uyeCikar(dunya, i, hedef.o, `🚫 ${isim(dunya.adi(hedef.o))} atıldı (${isim(dunya.adi(h))})`);
    mektup(
      dunya,
      hedef.o,
      "🚫 İttifaktan atıldın",
      `${isim(dunya.adi(h))} seni ${ittifakIsmi(i)} ittifakından çıkardı.`,
    );
    return {};
  }),
  ...hesapli("POST /ittifak/rol", (h, g, { dunya }) => {
    const benim = yetkiliOl(dunya, h, "rol");
    const hedef = hedefUye(dunya, benim, g.hesapId);
    ustuOl(benim, hedef);
    const rol = BV.IK_ROL.find((r) => r === g.rol && r !== "Kurucu") as IttifakRolu | undefined;
    if (!rol) throw new Ret(400, "Geçersiz");
    ustuOl(benim, { uye: { ...hedef.uye, rol } });
    if (rol === hedef.uye.rol) return {};
    hedef.uye.rol = rol;
    dunya.ittifaklar.set(benim.i.id, benim.i);
    gunlugeYaz(dunya, benim.i, `🎖️ ${isim(dunya.adi(hedef.o))} artık ${BV.IK_ROL_AD[rol]}`);
    return {};
  }),
  ...hesapli("POST /ittifak/devret", (h, g, { dunya }) => {
    const benim = yetkiliOl(dunya, h, "dagit");
    if (benim.ben.rol !== "Kurucu") throw yetkinYok();
    const { o, uye } = hedefUye(dunya, benim, g.hesapId);
    if (o === h) throw new Ret(404, "Üye bulunamadı");
    uye.rol = "Kurucu";
    benim.ben.rol = "Yardımcı";
    dunya.ittifaklar.set(benim.i.id, benim.i);
    gunlugeYaz(dunya, benim.i, `👑 ${isim(dunya.adi(h))} liderliği ${isim(dunya.adi(o))} adlı üyeye devretti`);
    mektup(
      dunya,
      o,
      "👑 İttifakın yeni lideri sensin",
      `${isim(dunya.adi(h))} ${isim(`[${benim.i.kisa}]`)} liderliğini sana devretti.`,
    );
    return {};
  }),
};
