// The seven-day login gift, the daily VIP reward, and the farms of older versions.

import { BV } from "../core/bv";
import { gorunur } from "../core/gorunur";
import type { Durum } from "../core/tipler";
import { depo, kepGunu, tr } from "../core/yardimci";
import { bilgi } from "../shell/bilgi";
import { durumDegistir } from "../shell/durum-degistir";
import { h, type Isaret } from "../shell/isaret";
import { esyaSim, kaynakSim } from "../shell/parca";
import { pencereAc } from "../shell/pencere";
import "./giris-odul.css";

const ALINAN_GUN = "brenvald_girisgun";
const GOSTERILEN_GUN = "brenvald_girisgos";
const VIP_GUNU = "brenvald_vipgun";
const olaylariCek = () => void BV.olayCek().then(() => window.bvUstGuncelle?.());

interface GunOdulu {
  dem?: number;
  ate?: number;
  urun?: Record<string, number>;
}

const esyaAdi = (k: string) => BV.URUN.find((u) => u.k === k)?.ad ?? k;
function gunKutusu(o: GunOdulu, d: number, gun: number, alindi: boolean): Isaret {
  const bugun = d === gun;
  const tamam = d < gun || (bugun && alindi);
  const esyalar = Object.entries(o.urun ?? {});
  return h`<div class="gun${bugun ? " bugun" : tamam ? " gecti" : ""}"><b>${d}. gün${tamam && " ✓"}</b>
    <div>${esyalar.length ? esyalar.map(([k]) => esyaSim(k)) : h`${o.dem && kaynakSim("dem")}${o.ate && kaynakSim("ate")}`}</div>
    ${esyalar.map(([k, n]) => h`<span>${n} ${esyaAdi(k)}</span>`)}${o.dem && h`<span>${tr(o.dem)} Demir</span>`}${o.ate && h`<span>${tr(o.ate)} Lav</span>`}</div>`;
}

/** Today's gift is on its way. */
let aliniyor = false;

/** Opens the login gift. By itself (`sessiz`) it says nothing when there is nothing to give. */
async function bvGirisOdul(sessiz?: boolean): Promise<void> {
  const soyle = (metin: string) => {
    if (!sessiz) bilgi(metin);
  };
  if (!BV.hesapEposta()) return soyle("Günlük giriş hediyeleri üyelere özel: Profil → Kaydol");
  const durum = await BV.girisDurum().catch(() => null);
  if (!durum) return soyle("Günlük ödül alınamadı, bağlantıyı kontrol et");
  const { gun, bugunAlindi } = durum;
  if (sessiz && bugunAlindi) {
    depo.yaz(ALINAN_GUN, kepGunu());
    return;
  }
  const oduller: readonly GunOdulu[] = durum.odul ?? BV.GIRIS_ODUL;
  pencereAc(
    "bvsira",
    () => ({
      ad: "🎁 Günlük Giriş Ödülü",
      ic: h`<p class="p-not">Her gün gir, ödülünü al. Bir gün kaçırırsan seri 1. güne döner.</p>
        <div class="gunler">${oduller.map((o, i) => gunKutusu(o, i + 1, gun, !!bugunAlindi))}</div>`,
      alt: h`<button class="bv-altin gral" data-is="al" ${(bugunAlindi || aliniyor) && h`disabled`}>${bugunAlindi ? "Bugünkü ödül alındı · yarın gel" : `${gun}. gün ödülünü al`}</button>`,
    }),
    {
      async al(_, p) {
        aliniyor = true;
        try {
          const y = await BV.girisAl();
          depo.yaz(ALINAN_GUN, kepGunu());
          p.kapat();
          olaylariCek();
          if (!y.tamam) return bilgi("Bugünkü ödül zaten alınmış");
          bilgi(
            `🎁 ${y.gun}. gün ödülü alındı: +${tr(y.odul?.dem ?? 0)} Demir · +${tr(y.odul?.ate ?? 0)} Lav · çantana bak`,
          );
        } catch (e) {
          bilgi((e as Error).message || "Alınamadı");
        } finally {
          aliniyor = false;
        }
      },
    },
  );
}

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
  bilgi(`👑 VIP${sv} günlük ödülü: +${tr(dem)} Demir · +${tr(ate)} Lav · +${kep} Kara Elmas`);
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
  bilgi("🌾 Çiftliklerin kalenin yanına taşındı, içindeki ürün kalene eklendi");
  olaylariCek();
}

declare global {
  interface Window {
    bvGirisOdul?: typeof bvGirisOdul;
  }
}

export function vipKur(): void {
  setTimeout(() => void vipDenetle(), 8000);
  setInterval(() => {
    if (gorunur()) void vipDenetle();
  }, 600_000);
}
export function girisOdulKur(): void {
  window.bvGirisOdul = bvGirisOdul;
  setTimeout(girisOdulDenetle, 3500);
}
export function ciftlikTasiKur(): void {
  setTimeout(() => void ciftlikTasi(), 5000);
}
