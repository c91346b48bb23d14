// What a new day brings by itself: the login gift, the VIP reward; and the farms of older versions.
import { BV } from "../core/bv";
import { gorunur } from "../core/gorunur";
import type { Durum } from "../core/tipler";
import { depo, kepGunu, tr } from "../core/yardimci";
import { sirayaBilgi } from "../shell/bilgi";
import { durumDegistir } from "../shell/durum-degistir";

/** The day whose login gift was taken. */
export const ALINAN_GUN = "brenvald_girisgun";
const GOSTERILEN_GUN = "brenvald_girisgos";
const VIP_GUNU = "brenvald_vipgun";
export const olaylariCek = () => void BV.olayCek().then(() => window.bvUstGuncelle?.());

function girisOdulDenetle(): void {
  const bugun = kepGunu();
  if (depo.oku(ALINAN_GUN) === bugun || depo.oku(GOSTERILEN_GUN) === bugun) return;
  if (depo.yaz(GOSTERILEN_GUN, bugun)) void window.bvGirisOdul?.(true);
}

const vipVar = (d: Durum) => (d.vip ?? 0) > Date.now();

async function vipDenetle(): Promise<void> {
  const d = BV.yukle();
  if (!vipVar(d) && BV.cantaAdet(d, "vip") > 0) durumDegistir((d) => BV.kullan(d, "vip"), "👑 VIP açıldı (10 gün)");
  const bugun = kepGunu();
  if (!vipVar(BV.yukle()) || depo.oku(VIP_GUNU) === bugun) return;
  const y = await BV.vipGunluk().catch(() => null);
  if (!y) return; // the next check asks again
  depo.yaz(VIP_GUNU, bugun);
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
  setTimeout(girisOdulDenetle, 3500);
  setTimeout(() => void ciftlikTasi(), 5000);
  setTimeout(() => void vipDenetle(), 8000);
  setInterval(() => {
    if (gorunur()) void vipDenetle();
  }, 600_000);
}
