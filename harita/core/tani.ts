import { sunucuIstek } from "./baglanti";
import { BV } from "./bv";

/** A screen in a loop of errors must not flood the server. */
const EN_COK = 12;
let gonderilen = 0;

/** Reports an error, a freeze or a finding to the server, without waiting. */
export function taniGonder(metin: string): void {
  if (gonderilen >= EN_COK) return;
  gonderilen++;
  const sayfa = location.pathname.split("/").at(-1);
  const mesaj = `[${BV.SURUM} ${sayfa}] ${metin}`.slice(0, 3900);
  sunucuIstek("/tani", { method: "POST", body: JSON.stringify({ mesaj }) }).catch(() => {});
}
