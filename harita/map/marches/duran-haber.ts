// The server's news of an army that stands somewhere: who fell there, and when its stay is over.
import type { DuranOlayi } from "../../core/sozlesme";
import { askerToplam } from "../../core/yardimci";
import { bilgi } from "../../shell/bilgi";
import { kareIste } from "../engine/kare";
import { M } from "../engine/ortak";
import { seferBitir } from "./bitir";
import { enAz, geriCagrilan, savastanKalan, seferDegisti, yerindenAl } from "./kayit";

function bvKuleOlay(olay: DuranOlayi): void {
  const s = M.SEFER.find((x) => x.r.seferId && Number(x.r.seferId) === Number(olay.sefer));
  const saldirildi = olay.tip === "saldiri";
  if (!s || (saldirildi && !s.r.hedef?.kule) || (olay.tip === "destek" && !olay.kalan)) return; // it has just arrived
  s.ordu = enAz(
    s.ordu,
    saldirildi ? savastanKalan(s.ordu, olay.posta?.veri) : "kalan" in olay ? olay.kalan : undefined,
  );
  s.r.ordu = { ...s.ordu };
  const bitti = saldirildi || olay.tip === "seferHata" || ("bitti" in olay && !!olay.bitti);
  // Without a mail of its own another event tells what happened.
  const haber = olay.posta?.baslik ?? "";
  if (bitti) {
    geriCagrilan.add(s.r.seferId!);
    delete s.r.seferId; // the server has let them go: nobody is asked again
  }
  if (bitti && askerToplam(s.ordu)) void seferBitir(s, 0, 0, haber);
  else {
    if (bitti) yerindenAl(s);
    if (haber) bilgi(haber);
  }
  if (s.r.hedef?.kule) void window.bvKuleYenile?.();
  else if (s.r.hedef?.ada) void window.bvAdaYenile?.();
  seferDegisti();
  kareIste();
}

export function duranHaberKur(): void {
  window.bvKuleOlay = bvKuleOlay;
}
