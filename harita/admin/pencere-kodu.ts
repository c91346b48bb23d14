// The code behind the staff's windows.

export { bvFiyatSayfasi } from "./fiyatlar";
export { bvYon2Sor } from "./ikinci-sifre";
export { bvYonetim } from "./konsol";
