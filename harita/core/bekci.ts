// Notices what goes wrong on a player's phone: uncaught errors and frames that come far too late.
import { BV } from "./bv";
import { kanca } from "./kanca";

const DONMA_MS = 700;
/** The start of a page is slow on old phones; that is known. */
const ACILIS_MS = 6000;
const EN_COK_DONMA = 5;
const NABIZ_MS = 100;

export function bekciKur(): void {
  addEventListener("error", (o) => {
    const dosya = String(o.filename ?? "")
      .split("/")
      .at(-1);
    BV.taniGonder(`HATA ${o.message} @${dosya}:${o.lineno}:${o.colno}`);
  });
  addEventListener("unhandledrejection", ({ reason }) => {
    BV.taniGonder(`RED ${reason?.stack ? String(reason.stack).slice(0, 600) : String(reason)}`);
  });

  const basi = performance.now();
  let onceki = 0; // 0: nothing to compare with
  let donma = 0;
  document.addEventListener("visibilitychange", () => {
    onceki = 0;
  });
  const kare = (t: number) => {
    const ara = onceki ? t - onceki : 0;
    onceki = document.hidden ? 0 : t;
    if (ara > DONMA_MS && !document.hidden && t - basi > ACILIS_MS) {
      const sn = Math.floor((t - basi) / 1000);
      BV.taniGonder(`DONMA ${Math.round(ara)} ms · acilistan ${sn} sn · ${kanca("bvTaniEk") ?? ""}`);
      if (++donma >= EN_COK_DONMA) return;
    }
    setTimeout(nabiz, NABIZ_MS);
  };
  // Only a late heartbeat asks for a frame: asking for each would keep an idle screen drawing sixty times a second.
  const nabiz = () => {
    const simdi = performance.now();
    if (onceki && simdi - onceki > 2 * NABIZ_MS) {
      requestAnimationFrame(kare);
      return;
    }
    onceki = document.hidden ? 0 : simdi;
    setTimeout(nabiz, NABIZ_MS);
  };
  requestAnimationFrame(kare);
}
