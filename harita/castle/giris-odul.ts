// The seven-day login gift.

import { gecici, type IstekHatasi } from "../core/baglanti";
import { BV } from "../core/bv";
import { tr } from "../core/yardimci";
import { bilgi } from "../shell/bilgi";
import { h, type Isaret } from "../shell/isaret";
import { esyaSim, kaynakSim } from "../shell/parca";
import { pencereAc } from "../shell/pencere";
import { girisAlindi, girisKapandi, odulAcilir, olaylariCek } from "./gunluk";
import "./giris-odul.css";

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

/** Today's gift, while it is on its way. */
let alinan: ReturnType<typeof BV.girisAl> | undefined;

/** Opens the login gift. By itself (`sessiz`) it says nothing when there is nothing to give. */
export async function bvGirisOdul(sessiz?: boolean): Promise<void> {
  const soyle = (metin: string) => {
    if (!sessiz) bilgi(metin);
  };
  if (!BV.hesapEposta()) return soyle("Günlük giriş hediyeleri üyelere özel: Profil → Kaydol");
  await alinan?.catch(() => {}); // its window may have been closed meanwhile
  const durum = await BV.girisDurum().catch(() => null);
  if (!durum) return soyle("Günlük ödül alınamadı, bağlantıyı kontrol et");
  const { gun, bugunAlindi } = durum;
  if (sessiz && bugunAlindi) return girisAlindi(durum);
  if (sessiz && !odulAcilir(durum)) return; // the next look asks again
  const oduller: readonly GunOdulu[] = durum.odul ?? BV.GIRIS_ODUL;
  /** He wanted it, and the server has not answered: the window that he closes then comes again. */
  let istendi = false;
  pencereAc(
    "bvsira",
    () => ({
      ad: "🎁 Günlük Giriş Ödülü",
      ic: h`<p class="p-not">Her gün gir, ödülünü al. Bir gün kaçırırsan seri 1. güne döner.</p>
        <div class="gunler">${oduller.map((o, i) => gunKutusu(o, i + 1, gun, !!bugunAlindi))}</div>`,
      alt: h`<button class="bv-altin gral" data-is="al" ${(bugunAlindi || alinan) && h`disabled`}>${bugunAlindi ? "Bugünkü ödül alındı · yarın gel" : `${gun}. gün ödülünü al`}</button>`,
    }),
    {
      async al(_, p) {
        istendi = true;
        alinan = BV.girisAl();
        try {
          const y = await alinan;
          girisAlindi(y);
          p.kapat();
          olaylariCek();
          if (!y.tamam) return bilgi("Bugünkü ödül zaten alınmış");
          bilgi(
            `🎁 ${y.gun}. gün ödülü alındı: +${tr(y.odul?.dem ?? 0)} Demir · +${tr(y.odul?.ate ?? 0)} Lav · çantana bak`,
          );
        } catch (e) {
          istendi = gecici(e as IstekHatasi);
          bilgi((e as Error).message || "Alınamadı");
        } finally {
          alinan = undefined;
        }
      },
    },
    // Closed by accident, it would be gone for today, and the series with it.
    { kendiliginden: sessiz, kapaninca: () => istendi || girisKapandi(durum) },
  );
}

declare global {
  interface Window {
    bvGirisOdul?: typeof bvGirisOdul;
  }
}
