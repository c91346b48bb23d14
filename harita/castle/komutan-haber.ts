// News of the commander: who hears of a new record, his picture on the frame, books and levels that come with rewards.
import { ardindan } from "../core/ardindan";
import { BV } from "../core/bv";
import { gorunur } from "../core/gorunur";
import { yayimla } from "../core/kanca";
import type { KomutanKaydi } from "../core/sozlesme";
import { depo } from "../core/yardimci";
import { sirayaBilgi } from "../shell/bilgi";
import { komutanDugme, komutanDugmeYaz } from "../shell/dost-dugme";
import { pencereleriCiz } from "../shell/pencere";

type Dinleyen = (kayit: KomutanKaydi) => void;
const dinleyenler: Dinleyen[] = [];
export function bvKomutanDinle(f: Dinleyen): void {
  if (typeof f === "function") dinleyenler.push(f);
}
function bvKomutanDegisti(kayit: KomutanKaydi): void {
  for (const f of dinleyenler) {
    try {
      f(kayit);
    } catch {}
  }
  pencereleriCiz();
}

/** The frame shows the commander's face, other screens know him by it. */
function yuzunuYaz({ gorunum: g }: KomutanKaydi): void {
  const resim = g && BV.komutanGorunumVar(g) && `gorsel/komutan/komutan-dugme-${BV.KOM_GORUNUM[g]!.dosya}.webp`;
  komutanDugmeYaz(resim || "");
  const cins = g === "kral" ? "e" : g === "kralice" ? "k" : null;
  if (cins && depo.oku("bv_cins") !== cins) depo.yaz("bv_cins", cins);
}

interface OdulYaniti {
  komutan?: { atladi?: number; sv?: number } | null;
  komutanOdul?: Record<string, number> | null;
}
/** Books and a new level that came with a reward. */
function komutanOdulBildir(yanit: OdulYaniti | null | undefined): void {
  if (!yanit || (!yanit.komutan && !yanit.komutanOdul)) return;
  const parcalar = (["kk1", "kk2", "kk3"] as const).flatMap((k) => {
    const n = Math.floor(yanit.komutanOdul?.[k] ?? 0);
    return n > 0 ? [`${BV.KOM_ESYA[k].simge} Kitap +${n}`] : [];
  });
  if ((yanit.komutan?.atladi ?? 0) > 0) parcalar.push(`🎖️ Komutan Sv ${Math.floor(yanit.komutan!.sv ?? 0)}`);
  if (parcalar.length) sirayaBilgi(parcalar.join(" · "));
  void BV.komutanTazele();
}

declare global {
  interface Window {
    bvKomutanDinle?: typeof bvKomutanDinle;
  }
}

export function komutanHaberKur(): void {
  yayimla({ bvKomutanDinle, bvKomutanDegisti });
  bvKomutanDinle(yuzunuYaz);
  // Without a record, the medal. A medal that turns into a face a moment later would catch the eye: the record comes first.
  setTimeout(() => komutanDugmeYaz(komutanDugme() ?? ""), 6000);
  ardindan(BV, "kazancIste", (yanit) => komutanOdulBildir(yanit as OdulYaniti));
  ardindan(BV, "etkinlikSaldir", (yanit) => komutanOdulBildir(yanit as OdulYaniti));
  // A new player's account is made while his first castle already stands on screen.
  const ilkKayit = () => {
    if (depo.oku("brenvald_hesap")) BV.komutanAl().catch(() => {});
    else setTimeout(ilkKayit, 1500);
  };
  ilkKayit(); // his statue stands in the castle's first view
  document.addEventListener("bv-sayfa-geldi", () => void BV.komutanTazele());
  setInterval(() => {
    if (gorunur() && BV._kom && Date.now() - BV._kom.t > 300_000) BV.komutanAl(true).catch(() => {});
  }, 60_000);
}
