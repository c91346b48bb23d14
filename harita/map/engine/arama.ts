// Finding a coordinate or a player, and telling others of a place.
import { bilgi } from "../../shell/bilgi";
import "./arama.css";
import { BV } from "../../core/bv";
import { koorBul, koorKlavyesi } from "../../core/koor";
import { kopru } from "../../core/kopru";
import { isaretsiz } from "../../core/yardimci";
import { h } from "../../shell/isaret";
import { pencereAc } from "../../shell/pencere";
import { rakamla } from "../../shell/rakam";
import { bvKoordinatGit, kamGit } from "./gezinme";
import { M } from "./ortak";
import { UST } from "./ust";

const bul = <E extends HTMLElement>(id: string) => document.getElementById(id) as E;
const kutu = () => bul("arakutu");
const alan = () => bul<HTMLInputElement>("arai");
/** The phone app lifts the keyboard over the page instead of shrinking it. */
const klavyeUst = (acik: boolean) => kopru("klavyeUstAc", acik);

/** A player's number: five to nine digits and nothing else. */
const oyuncuNo = (metin: string): string | undefined => {
  const [no, baska] = metin.match(/\d+/g) ?? [];
  return no && !baska && /^\d{5,9}$/.test(no) ? no : undefined;
};

function kapat(): void {
  kutu().classList.remove("acik");
  alan().blur();
}
function ara(): void {
  const metin = alan().value.trim();
  const koor = koorBul(metin);
  if (koor) {
    kapat();
    return bvKoordinatGit(...koor);
  }
  if (!/^\d{5,9}$/.test(metin)) {
    bilgi("Koordinatı yaz ya da yapıştır (7965-4668) ya da oyuncu ID");
    return;
  }
  const kale = M.ILCE.find((y) => y.gercek && BV.oyuncuNo(y.hesapId) === Number(metin));
  if (!kale) {
    bilgi("Bu ID ile kale bulunamadı");
    return;
  }
  kapat();
  kamGit(kale.o, () => UST.hedefSec?.(kale.o, true));
}
async function yapistir(): Promise<void> {
  const metin = rakamla(kopru("panodanOku") ?? (await navigator.clipboard?.readText().catch(() => "")) ?? "");
  const koor = koorBul(metin);
  const yazi = koor ? koor.join("-") : oyuncuNo(metin);
  if (!yazi) {
    bilgi("Panoda koordinat yok");
    return;
  }
  alan().value = yazi;
  ara();
}

/** The open box stands at the left of its button, but above the keyboard, which lies over the page. */
function aramaYer(): void {
  const k = kutu();
  if (!k.classList.contains("acik")) return;
  const d = bul("arad").getBoundingClientRect();
  k.style.right = `${Math.max(6, innerWidth - d.left + 6)}px`;
  const ust = d.top + d.height / 2 - k.offsetHeight / 2;
  k.style.top = `${Math.max(6, Math.min(Math.max(130, 0.4 * innerHeight) - k.offsetHeight, ust))}px`;
}
function aramaAc(): void {
  if (kutu().classList.toggle("acik")) {
    aramaYer();
    alan().value = "";
    // An iPhone's keypad for whole numbers has no sign that could stand between the two.
    alan().inputMode = koorKlavyesi("decimal");
    klavyeUst(true);
    alan().focus();
    setTimeout(() => {
      if (kutu().classList.contains("acik") && document.activeElement !== alan()) alan().focus();
    }, 80);
  } else alan().blur();
}

// Sharing

const KANALLAR = {
  genel: ["💬 Genel sohbet", "📤 Genel sohbette paylaşıldı"],
  ittifak: ["👥 İttifak sohbeti", "📤 İttifak sohbetinde paylaşıldı"],
} as const;

/** What is shared of a panel: the name of what it shows, and its coordinate. */
function paylasilan(dugme: Element, panel: Element): string | null {
  const koor = isaretsiz(dugme.textContent!).replace(/[📍⧉]/gu, "").trim();
  if (!/\d/.test(koor)) return null;
  const baslik = (dugme.closest(".pb,.yk-bas,.mks") ?? panel).querySelector("b");
  const ilk = baslik?.firstChild;
  const ad = isaretsiz((ilk?.nodeType === Node.TEXT_NODE ? ilk.textContent : baslik?.textContent) ?? "")
    .replace(/\s+/g, " ")
    .trim()
    .slice(0, 40);
  return ad && ad !== koor ? `${ad} ${koor}` : koor;
}
async function gonder(kanal: keyof typeof KANALLAR, metin: string): Promise<void> {
  try {
    await BV.sohbetGonder(kanal, metin);
    bilgi(KANALLAR[kanal][1]);
    dispatchEvent(new Event("bv-sohbet-yenile"));
  } catch (e) {
    bilgi((e as Error).message || "Paylaşılamadı");
  }
}
function paylas(metin: string): void {
  const kanal = (k: keyof typeof KANALLAR) =>
    h`<button class="dg" data-is="gonder" data-kanal="${k}">${KANALLAR[k][0]}</button>`;
  pencereAc(
    "bvpaysec",
    () => ({
      ad: "📤 Koordinatı paylaş",
      ic: h`<p class="p-not" data-cevirme>${window.bvKoorBagla?.(metin) ?? metin}</p>${kanal("genel")}${kanal("ittifak")}`,
      alt: h`<button class="dg kp">Vazgeç</button>`,
    }),
    {
      gonder(e, p) {
        p.kapat();
        void gonder(e.dataset.kanal as keyof typeof KANALLAR, metin);
      },
      koor(e, p) {
        p.kapat();
        bvKoordinatGit(Number(e.dataset.x), Number(e.dataset.y));
      },
    },
    { dar: true },
  );
}
/** The button beside a panel's coordinate shares it; cards bring theirs. */
function paylasKur(): void {
  const panel = bul("panel");
  new MutationObserver(() => {
    const d = panel.querySelector("#paylas");
    if (!d || d.nextElementSibling?.matches(".bvpay")) return;
    d.insertAdjacentHTML("afterend", '<button class="bvpay" title="Paylaş">📤</button>');
  }).observe(panel, { childList: true, subtree: true });
  panel.addEventListener(
    "click",
    (o) => {
      const d = (o.target as Element).closest(".bvpay");
      if (!d) return;
      o.stopPropagation();
      const metin = paylasilan(d.previousElementSibling!, panel);
      if (metin) paylas(metin);
    },
    true,
  );
}

declare global {
  interface Window {
    /** Opens and closes the search for a place or a player. */
    bvAra?: typeof aramaAc;
  }
}
export function aramaKur(): void {
  document.body.insertAdjacentHTML(
    "beforeend",
    String(
      h`<div id="arakutu"><input id="arai" maxlength="40" placeholder="7965-4668 / ID" autocomplete="off" aria-label="Koordinat ya da oyuncu ID"><button id="arayap">Yapıştır</button><button id="arag" class="bv-altin" aria-label="Git">➜</button></div>`,
    ),
  );
  window.bvAra = aramaAc;
  bul("arag").onclick = ara;
  bul("arayap").onclick = () => void yapistir();
  alan().onkeydown = (o) => {
    if (o.key === "Enter") ara();
  };
  alan().addEventListener("blur", () =>
    setTimeout(() => {
      if (document.activeElement !== alan()) klavyeUst(false);
    }, 500),
  );
  document.addEventListener("focusin", (o) => {
    const e = o.target as Element;
    if (!e.matches("input,textarea") || (e.matches("#bvchat .gir") && window.BrenvaldApp?.klavyeBildirir)) return;
    klavyeUst(e === alan());
  });
  document.addEventListener(
    "pointerdown",
    (o) => {
      if (!(o.target as Element).closest?.("#arakutu,#arad")) kapat();
    },
    true,
  );
  addEventListener("resize", aramaYer);
  paylasKur();
}
