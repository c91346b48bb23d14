// What a new day brings by itself: the login gift, the VIP reward; and the farms of older versions.
import { BV } from "../core/bv";
import { gorunur } from "../core/gorunur";
import { hatVar } from "../core/hat";
import type { Durum } from "../core/tipler";
import { depo, kepGunu, tr, uyu } from "../core/yardimci";
import { sirayaBilgi } from "../shell/bilgi";
import { durumDegistir } from "../shell/durum-degistir";

/** The day whose login gift was taken, and the one on which the player closed its window. */
const ALINAN_GUN = "brenvald_girisgun";
const GOSTERILEN_GUN = "brenvald_girisgos";
const GUNLER = [ALINAN_GUN, GOSTERILEN_GUN] as const;
const VIP_GUNU = "brenvald_vipgun";
const ARA_MS = 600_000;
/**
 * The day of which the server has spoken. A phone whose clock is fast begins its own before, and asks again until the server has
 * it, too. One whose clock is slow notes the day that it still shows: with the next one's name it would not ask on that.
 */
const yanitGunu = ({ bugun = kepGunu(Date.now() - 600_000) }: { bugun?: string }): string =>
  [bugun, kepGunu()].sort()[0]!;
type GunYaniti = Parameters<typeof yanitGunu>[0];
export const girisAlindi = (yanit: GunYaniti): void => void depo.yaz(ALINAN_GUN, yanitGunu(yanit));
export const girisKapandi = (yanit: GunYaniti): void => void depo.yaz(GOSTERILEN_GUN, yanitGunu(yanit));
export const olaylariCek = () => void BV.olayCek().then(() => window.bvUstGuncelle?.());

/** What the gift would cover or take the place of: a battle's film, an army that is being chosen, a half-written letter. */
const MESGUL = ".bvkat.acik:not(.yanda),:is(input,textarea):focus";
const mesgul = (): boolean => !!document.querySelector(MESGUL);

const odulBekler = (gun = kepGunu()): boolean => gorunur() && GUNLER.every((k) => depo.oku(k) !== gun);
/** The server has answered: nothing has come in between, and on its day, too, the player has not closed the window. */
export const odulAcilir = (durum: GunYaniti): boolean => odulBekler(yanitGunu(durum)) && !mesgul();
let bakiyor = false;
/**
 * The login gift is offered once a day, so it waits for its moment. Only the player's own hand ends that: who left the page or
 * lost the line just then meets it on the next screen.
 */
async function girisOdulDenetle(): Promise<void> {
  if (bakiyor) return;
  bakiyor = true;
  try {
    for (; odulBekler(); await uyu(1000)) {
      if (mesgul()) continue;
      await hatVar(); // a phone that wakes up may have no line yet
      await window.bvGirisOdul?.(true);
      if (!mesgul()) break; // else it stands open, or the player has opened something before the answer came
    }
  } finally {
    bakiyor = false;
  }
}

const vipVar = (d: Durum) => (d.vip ?? 0) > Date.now();
const vipeBak = () => {
  if (gorunur()) void vipDenetle();
};
let vipSonu = 0;

async function vipDenetle(): Promise<void> {
  const d = BV.yukle();
  if (!vipVar(d) && BV.cantaAdet(d, "vip") > 0) durumDegistir((d) => BV.kullan(d, "vip"), "👑 VIP açıldı (10 gün)");
  const kalan = BV.vipKalan(d);
  clearTimeout(vipSonu); // each look sets it anew
  if (kalan && kalan < ARA_MS) vipSonu = window.setTimeout(vipeBak, kalan); // the next card follows at once
  if (!vipVar(BV.yukle()) || depo.oku(VIP_GUNU) === kepGunu()) return;
  const y = await BV.vipGunluk().catch(() => null);
  if (!y) return; // the next check asks again
  depo.yaz(VIP_GUNU, yanitGunu(y));
  if (!y.tamam) return;
  const { dem = 0, ate = 0, kep = 0 } = y.odul ?? {};
  const sv = y.seviye ? ` ${y.seviye}` : "";
  sirayaBilgi(`👑 VIP${sv} günlük ödülü: +${tr(dem)} Demir · +${tr(ate)} Lav · +${kep} Kara Elmas`);
  olaylariCek();
}

/** The server moves farms of the old map beside the castle, once. */
async function ciftlikTasi(): Promise<void> {
  if (!BV.yukleOku().farm?.length) return;
  const y = await BV.ciftlikGecis().catch(() => null);
  if (!y) return;
  durumDegistir((d) => {
    d.farm = [];
  });
  if (!y.delta) return;
  sirayaBilgi("🌾 Çiftliklerin kalenin yanına taşındı, içindeki ürün kalene eklendi");
  olaylariCek();
}

export function gunlukKur(): void {
  setTimeout(() => void girisOdulDenetle(), 3500);
  setTimeout(() => void ciftlikTasi(), 5000);
  setTimeout(() => void vipDenetle(), 8000); // also in a page that opens unseen
  setInterval(() => {
    void girisOdulDenetle(); // who plays on over midnight sees it, too
    vipeBak();
  }, ARA_MS);
  // Phones keep the game open for days: a new one begins when the player looks again.
  document.addEventListener("visibilitychange", () => {
    setTimeout(() => void girisOdulDenetle(), 3500);
    setTimeout(vipeBak, 8000);
  });
}
