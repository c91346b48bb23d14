// What the staff does to one player. What changes his castle reaches his phone as an event.
import { mektup } from "../ittifak/uyelik";
import { resimDegistir } from "../sosyal/resim";
import { Ret, type Yollar } from "../yol";
import { hedefOyuncu, yonetimYap } from "./kapi";

export const OYUNCU_ISLERI: Yollar = {
  ...yonetimYap("POST /yonetim/resim-kaldir", ["resim", "oyuncu"], (_h, g, { dunya }) => {
    const hedef = hedefOyuncu(dunya, g.hedefId);
    if (!dunya.resimSahipleri.has(hedef.resim)) throw new Ret(409, "Kaldırılacak resim yok");
    resimDegistir(dunya, hedef);
    mektup(
      dunya,
      hedef,
      "🖼️ Profil resmin kaldırıldı",
      "Resmin kurallara uymadığı için kaldırıldı. Yenisini seçebilirsin.",
    );
    return { yanit: {}, ne: "Resim kaldırıldı", hedef };
  }),
};
