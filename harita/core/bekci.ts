// Notices what goes wrong on a player's phone: uncaught errors and freezes.
import { BV } from "./bv";
import { gorunur } from "./gorunur";
import { kanca } from "./kanca";

const DONMA_MS = 700;
/** The start of a page is slow on old phones; that is known. */
const ACILIS_SN = 6;
const EN_COK_DONMA = 5;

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

  donmaIzle();
}

/** The browser itself tells how long the page could do nothing else. A timer that is only late, as on a saving phone, is none. */
function donmaIzle(): void {
  if (!globalThis.PerformanceObserver?.supportedEntryTypes?.includes("longtask")) return;
  const basi = performance.now();
  let donma = 0;
  const izleyen = new PerformanceObserver((liste) => {
    for (const { startTime, duration } of liste.getEntries()) {
      const sn = Math.floor((startTime + duration - basi) / 1000);
      if (duration <= DONMA_MS || sn < ACILIS_SN || !gorunur()) continue;
      BV.taniGonder(`DONMA ${Math.round(duration)} ms · acilistan ${sn} sn · ${kanca("bvTaniEk") ?? ""}`);
      if (++donma < EN_COK_DONMA) continue;
      izleyen.disconnect();
      return;
    }
  });
  izleyen.observe({ type: "longtask" });
}
