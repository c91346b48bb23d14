// The staff's windows. Few players ever open one, so their code is a file of its own that comes with the first tap.
export const YONETIM_PENCERELERI = {
  getir: () => import("./pencere-kodu"),
  adlar: ["bvYonetim", "bvYon2Sor", "bvFiyatSayfasi"],
} as const;
