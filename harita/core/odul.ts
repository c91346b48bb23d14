// Rewards that the server gives for being there: achievements, the login series, the VIP day.
import { hesapli, paketli, sade } from "./istek";

export const basarimListe = hesapli("POST /basarim/liste", () => ({}));
export const basarimAl = paketli("POST /basarim/al", (kod: string, kademe: number) => ({ kod, kademe }));
export const girisDurum = sade("GET /giris/durum");
export const girisAl = paketli("POST /giris/odul");
export const vipGunluk = paketli("POST /vip/gunluk");
