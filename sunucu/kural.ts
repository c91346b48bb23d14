// The game's own rules, as the client has them. What they would ask of a page is answered here.
import { BV } from "../harita/core/kurallar";
import { yeniDurum } from "../harita/core/yeni-durum";

Object.assign(BV, { yukle: yeniDurum, kaydet() {}, oldurmeBildir: async () => {} });

export { BV };
