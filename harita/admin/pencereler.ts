// The staff's windows. Few players ever open one, so their code is a file of its own that comes with the first tap.
import type { PencereListesi } from "../shell/pencere-yukle";

export const YONETIM_PENCERELERI: PencereListesi = {
  bvYonetim: () => import("./konsol"),
  bvYon2Sor: () => import("./ikinci-sifre"),
  bvFiyatSayfasi: () => import("./fiyatlar"),
};
