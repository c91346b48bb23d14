// The update button of the settings: the store's build asks the store, the site's build asks the game server.

import { BV } from "../core/bv";
import { aynen } from "../core/dil";
import { kopru } from "../core/kopru";
import { bilgi } from "../shell/bilgi";
import { pencereBul } from "../shell/pencere";

const BAKILIYOR = "Güncelleme kontrol ediliyor…";

async function siteyeSor(): Promise<void> {
  bilgi(BAKILIYOR);
  try {
    const yanit = await fetch(`${BV.API}/surum`, { cache: "no-store" });
    const surum: unknown = (await yanit.json())?.surum;
    if (!yanit.ok) throw new Error(`http ${yanit.status}`);
    if (typeof surum !== "string" || !BV.surumBuyuk(surum, BV.SURUM)) {
      bilgi(`Oyun güncel (sürüm ${aynen(BV.SURUM)})`);
      return;
    }
    BV._siteGuncel = surum;
    window.bvOnay?.(
      `Yeni sürüm ${aynen(surum)} hazır. Şimdi indirilip kurulsun mu? (Kalen ve hesabın kalır.)`,
      () => {
        for (const id of ["bvayar", "bvdiger", "bvprofil"]) pencereBul(id)?.kapat(); // the strip hides under windows
        window.bvGuncelSerit?.(1);
        document.querySelector<HTMLElement>("#bvgunc button")?.click();
      },
      "Güncelle",
    );
  } catch {
    bilgi("Bağlantı yok: güncelleme kontrol edilemedi");
  }
}

export function guncelleBas(): void {
  const BV = window.BV;
  if (!BV) return;
  if (kopru("siteMi")) {
    void siteyeSor();
    return;
  }
  window.bvGuncelSonuc = (kod) => {
    window.bvGuncelSonuc = undefined;
    if (kod > 0)
      window.bvOnay?.(
        "Yeni sürüm hazır. Şimdi güncellensin mi? Oyun güncellemeden sonra yeniden açılır.",
        () => BV.guncelle(),
        "Güncelle",
      );
    else if (!BV.magazaVar()) bilgi(`Oyun güncel (sürüm ${aynen(BV.SURUM)})`);
    else if (kod === 0)
      window.bvOnay?.(
        `Oyun güncel (sürüm ${aynen(BV.SURUM)}). Google Play sayfası açılsın mı?`,
        () => BV.guncelle(),
        "Play'i aç",
      );
    else {
      bilgi("Google Play açılıyor…");
      BV.guncelle();
    }
  };
  if (BV.guncelBak()) bilgi(BAKILIYOR);
  else {
    window.bvGuncelSonuc = undefined;
    bilgi("Güncelleme yalnız Google Play uygulamasında");
  }
}
