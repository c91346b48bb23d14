// A game screen that opens while the phone is still turning stays dark until its layout fits, instead of jumping.
import { kopruVar } from "./kopru";
import { depo } from "./yardimci";

const EN_COK_MS = 1500;
const DURULMA_MS = 80;

export function yonKapisi(): void {
  if (!/kale|turkiye/.test(location.pathname)) return;
  const secim = depo.oku("brenvald_yan");
  if (secim === null || !kopruVar("yon")) return; // the window is taken as it is
  const uyar = () => innerWidth > innerHeight === (secim === "1");
  if (uyar()) return;
  const stil = document.createElement("style");
  stil.textContent = "html{background:#040a22!important}body{visibility:hidden!important}";
  document.head.append(stil);
  const ac = () => {
    removeEventListener("resize", bak);
    stil.remove();
    dispatchEvent(new Event("resize"));
  };
  let birak = setTimeout(ac, EN_COK_MS);
  function bak() {
    if (!uyar()) return;
    clearTimeout(birak);
    birak = setTimeout(ac, DURULMA_MS);
  }
  addEventListener("resize", bak);
}
