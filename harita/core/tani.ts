import { BV } from "./bv";
import { istek } from "./istek";

/** A screen in a loop of errors must not flood the server. */
const EN_COK = 12;
let gonderilen = 0;

/** Reports an error, a freeze or a finding to the server, without waiting. */
export function taniGonder(metin: string): void {
  if (gonderilen >= EN_COK) return;
  gonderilen++;
  const sayfa = location.pathname.split("/").at(-1);
  const mesaj = `[${BV.SURUM} ${sayfa}] ${metin}`.slice(0, 3900);
  istek("POST /tani", { mesaj }).catch(() => {});
}
