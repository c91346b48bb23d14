// The picture that others see beside the player's name: a ready portrait, or a photo of his own.
import { BV } from "../../core/bv";
import { HAYVANLAR, RESIM_KENAR } from "../../core/kural/sinirlar";
import { okunur } from "../../core/okunur";
import type { Istek } from "../../core/sozlesme";
import { depo } from "../../core/yardimci";
import { bilgi } from "../../shell/bilgi";
import { h } from "../../shell/isaret";
import { HAYVAN_AD } from "../../shell/oyuncu";
import { dugme } from "../../shell/parca";
import { type Icerik, pencereAc, pencereleriCiz } from "../../shell/pencere";
import "./resim.css";

type Hayvan = Istek<"POST /resim/avatar">["kod"];

/** The middle of a photo, small enough to be sent; undefined when the browser can't read it. */
async function kucult(dosya: Blob): Promise<string | undefined> {
  if (!okunur()) return undefined; // others would see noise
  const img = new Image();
  img.src = URL.createObjectURL(dosya);
  try {
    await img.decode();
  } catch {
    return undefined;
  } finally {
    URL.revokeObjectURL(img.src);
  }
  const tuval = document.createElement("canvas");
  tuval.width = tuval.height = RESIM_KENAR;
  const g = tuval.getContext("2d", { willReadFrequently: true })!;
  g.fillStyle = "#111"; // behind transparent parts
  g.fillRect(0, 0, RESIM_KENAR, RESIM_KENAR);
  g.imageSmoothingQuality = "high";
  const { naturalWidth: en, naturalHeight: boy } = img; // as the photo was held
  const k = Math.min(en, boy);
  g.drawImage(img, (en - k) / 2, (boy - k) / 2, k, k, 0, 0, RESIM_KENAR, RESIM_KENAR);
  return tuval.toDataURL("image/jpeg", 0.82);
}

/** A photo is on its way. */
let yukleniyor = false;

function icerik(): Icerik {
  const kod = BV.benimResim();
  const adres = window.bvResimSrc?.(kod);
  const kendi = !!kod && !kod.startsWith("av-");
  const portreler = HAYVANLAR.filter((k) => window.BV_PORTRE?.[k]);
  const yukle = yukleniyor ? "Yükleniyor…" : kendi ? "Fotoğrafı değiştir" : "Resim Yükle";
  return {
    ad: "📷 Profil resmi",
    yan: h`<div class="simdiki">${adres ? h`<img src="${adres}" alt="">` : "👤"}</div>`,
    ic: h`<h4>Hazır avatar seç</h4>
      <div class="avatarlar">${portreler.map(
        (k) =>
          h`<button data-is="avatar" data-k="${k}" aria-label="${HAYVAN_AD[k]}" aria-pressed="${kod === `av-${k}` ? "true" : "false"}"><img src="${window.BV_PORTRE![k]}" alt=""></button>`,
      )}</div>
      <h4>ya da kendi fotoğrafın</h4>
      <div class="kendi"><input type="file" accept="image/*" data-is="dosya" hidden>${dugme(yukle, {
        is: "yukle",
        tur: "ana",
        kapali: yukleniyor,
      })}${dugme("Kaldır", { is: "kaldir", kapali: !kod || yukleniyor })}</div>
      <p class="p-yazi">Resmin sıralamada, profilinde ve diğer oyunculara görünür. <b>Çıplaklık, şiddet, hakaret, nefret, reklam ve başkasına ait fotoğraf yasaktır.</b> Uygunsuz resimler kaldırılır, tekrarında hesap kapatılabilir. Yeni resim yükleyince öncekisi silinir.</p>`,
  };
}

/** Opens the choice; `degisti` runs after each change. */
export function bvResim(degisti?: () => void): void {
  /** Every change ends here: the new face stands wherever the own one is shown. */
  async function degistir(istek: Promise<unknown>, tamam: string, olmadi: string): Promise<void> {
    try {
      await istek;
    } catch (e) {
      return bilgi((e as Error).message || olmadi);
    }
    depo.sil("brenvald_profil"); // chosen in an older version
    bilgi(tamam);
    window.bvUstGuncelle?.();
    pencereleriCiz();
    document.dispatchEvent(new Event("bv-sohbet-yenile"));
    degisti?.();
  }
  const p = pencereAc("bvresim", icerik, {
    avatar: (e) => degistir(BV.resimAvatar(e.dataset.k as Hayvan), "Avatar seçildi", "Seçilemedi"),
    kaldir: () => degistir(BV.resimSil(), "Resim kaldırıldı", "Kaldırılamadı"),
    yukle: (e) => e.parentElement!.querySelector("input")!.click(),
    async dosya(e) {
      const alan = e as HTMLInputElement;
      const dosya = alan.files?.[0];
      alan.value = ""; // the same photo can be chosen again
      if (!dosya) return;
      const heic = /hei[cf]/i.test(dosya.type + dosya.name);
      if (!dosya.type.startsWith("image/") && !heic) return bilgi("Bir resim seç");
      yukleniyor = true;
      p.ciz();
      try {
        const veri = await kucult(dosya);
        if (veri) await degistir(BV.resimYukle(veri), "Profil resmin yüklendi", "Yüklenemedi");
        else bilgi(heic ? "HEIC resimler açılamıyor: JPEG ya da PNG seç" : "Resim açılamadı");
      } catch {
        bilgi("Resim işlenemedi");
      } finally {
        yukleniyor = false;
        pencereleriCiz();
      }
    },
  });
}

declare global {
  interface Window {
    bvResim?: typeof bvResim;
  }
}
