// The strip that reminds an unregistered player.
import { gorunur } from "../core/gorunur";
import { h } from "../shell/isaret";
import "./kayit.css";

/** Above the bottom menu where that stands at the bottom, else where thumbs rest. */
function altKenar(menu: HTMLElement): string {
  const { top, height } = menu.getBoundingClientRect();
  return height && top > innerHeight / 2
    ? `${Math.round(innerHeight - top + 70)}px`
    : "calc(env(safe-area-inset-bottom) + 134px)";
}

function bvKayitSerit(zorla?: boolean): void {
  if (window.BV_GIZLI || (!zorla && !gorunur())) return;
  const BV = window.BV;
  const menu = document.getElementById("bvmenu");
  let serit = document.getElementById("bvkayitserit");
  if (!BV || !menu || BV.hesapEposta() || BV.yukleOku().kale < 6) {
    serit?.remove();
    return;
  }
  if (!serit) {
    serit = document.createElement("div");
    serit.id = "bvkayitserit";
    serit.innerHTML = String(
      h`<span>⚠️ Hesabın kayıtlı değil · <b>2 gün girmezsen kalen silinir</b></span><button>Kaydet</button>`,
    );
    serit.onclick = () => window.bvKayitKart?.();
    document.body.append(serit);
  }
  const alt = altKenar(menu);
  if (serit.dataset.alt !== alt) {
    serit.dataset.alt = alt;
    serit.style.setProperty("--alt", alt);
  }
}

declare global {
  interface Window {
    bvKayitSerit?: typeof bvKayitSerit;
  }
}
export function kayitKur(): void {
  window.bvKayitSerit = bvKayitSerit;
  setInterval(() => window.bvKayitSerit?.(), 3000);
}
