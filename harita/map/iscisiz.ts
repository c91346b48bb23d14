// What the workers do, for a page that has none or whose worker broke: few phones ever load this.
export { pencereUret } from "./dunya/pencere-uret";
export { Oynatici } from "./engine/oynat";
export { spriteYap } from "./yerler/sprite-yap";
export { kabaBoya, yeniZeminBoya } from "./zemin/zemin-boya";
export { sinifAl, zeminYukle } from "./zemin/zemin-yukle";
