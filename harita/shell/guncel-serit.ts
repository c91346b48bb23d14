// The strip that tells of a newer version, and how it gets here.

import { BV } from "../core/bv";
import { kopru, kopruVar } from "../core/kopru";
import { INDIRME_SAYFASI } from "../core/kurulum";
import { depo } from "../core/yardimci";
import { bilgi } from "./bilgi";
import { h } from "./isaret";
import "./guncel-serit.css";

const ILERLEME = (yuzde: number): [yazi: string, acik: boolean] => {
  if (yuzde === -2) return ["Ayarda 'bu kaynaktan izin ver'i aç, sonra tekrar Güncelle", true];
  if (yuzde < 0) return ["İndirilemedi, tekrar dene", true];
  if (yuzde < 100) return [`İndiriliyor %${yuzde}`, false];
  return ["Kurulum ekranında 'Güncelle'ye bas, bitince 'Aç'a dokun", false];
};

function guncelle(yazi: Element, dugme: HTMLButtonElement): void {
  if (!BV._siteGuncel || kopru("siteMi") === false) BV.guncelle();
  else if (kopruVar("siteGuncelle")) {
    dugme.disabled = true;
    yazi.textContent = "İndiriliyor…";
    window.bvGuncelIlerleme = (yuzde) => {
      const [metin, acik] = ILERLEME(yuzde);
      yazi.textContent = metin;
      dugme.disabled = !acik;
    };
    kopru("siteGuncelle");
  } else if (INDIRME_SAYFASI) location.href = INDIRME_SAYFASI;
  else bilgi("Bağlantı yok");
}

function bvGuncelSerit(): void {
  if (document.getElementById("bvgunc")) return;
  const surum = BV._siteGuncel;
  const serit = document.createElement("div");
  serit.id = "bvgunc";
  serit.innerHTML = String(
    h`<span>${surum ? `🔄 Yeni sürüm var (${surum})` : "🔄 Yeni sürüm var"}</span><button>Güncelle</button>`,
  );
  const dugme = serit.querySelector("button")!;
  dugme.onclick = () => guncelle(serit.querySelector("span")!, dugme);
  document.body.append(serit);
}

declare global {
  interface Window {
    bvGuncelIlerleme?: (yuzde: number) => void;
  }
}
export function guncelSeritKur(): void {
  window.bvGuncelSerit = bvGuncelSerit;
  depo.sil("brenvald_gunc_kapat"); // older versions let the strip be closed
}
