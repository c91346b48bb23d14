// How the game talks to the player: the short message, the question, the prompt for a line of text or for a number.
import type { Urun } from "../core/kural/urun";
import { adet, adTemizle, arasi, sayi, tr } from "../core/yardimci";
import { durumDegistir } from "./durum-degistir";
import { h, type Isaret } from "./isaret";
import { magazaAc } from "./menu";
import { bilgiYerlestir } from "./pencere";
import "./diyalog.css";

let bilgiZamani = 0;
function bvBilgi(metin: unknown): void {
  const yazi = String(metin);
  const b = document.getElementById("bvbilgi") ?? document.createElement("div");
  b.id = "bvbilgi";
  b.role = "status";
  b.textContent = yazi;
  if (b !== document.body.lastElementChild) document.body.append(b); // above a dialog of the same layer
  bilgiYerlestir();
  b.offsetWidth; // lets the first message fade in as well
  b.classList.add("acik");
  clearTimeout(bilgiZamani);
  bilgiZamani = window.setTimeout(() => b.classList.remove("acik"), arasi(45 * yazi.length, 1800, 7000));
}

/** A dialog over everything; `kapat` hides it. A tap beside the box closes it where that is no loss. */
function kutu(id: string, isaret: Isaret, disariKapatir: boolean): { d: HTMLElement; kapat: () => void } {
  const d = document.getElementById(id) ?? document.createElement("div");
  d.id = id;
  d.className = "bvsor";
  d.innerHTML = String(h`<div class="kutu" role="dialog" aria-modal="true">${isaret}</div>`);
  d.style.display = "flex";
  const kapat = () => {
    d.style.display = "none";
  };
  d.onclick = (o) => {
    if (disariKapatir && o.target === d) kapat();
  };
  document.body.append(d);
  return { d, kapat };
}
const bul = <E extends HTMLElement = HTMLButtonElement>(d: HTMLElement, secici: string) => d.querySelector<E>(secici)!;

function bvOnay(metin: string, evet: () => void, evetYazi = "Evet"): void {
  const { d, kapat } = kutu(
    "bvonay",
    h`<p>${metin}</p><div class="dg"><button class="evet">${evetYazi}</button><button class="hayir">Vazgeç</button></div>`,
    true,
  );
  bul(d, ".hayir").onclick = kapat;
  bul(d, ".evet").onclick = () => {
    kapat();
    evet();
  };
}

/** What the player typed, fit to stand anywhere. */
export function adAyikla(yazi: string, enCok: number): string {
  return adTemizle(yazi).slice(0, enCok);
}
function bvAdSor(baslik: string, ilk: string | null | undefined, kaydedince: (yazi: string) => void, enCok = 16): void {
  const { d, kapat } = kutu(
    "bvad",
    h`<h3>${baslik}</h3><input maxlength="${enCok}" value="${ilk ?? ""}" autocomplete="off" aria-label="${baslik}"><small>En çok ${enCok} karakter. Uygunsuz yazılar oyunda değiştirilir.</small><div class="dg"><button class="hayir">Vazgeç</button><button class="bv-altin">Kaydet</button></div>`,
    false,
  );
  const alan = bul<HTMLInputElement>(d, "input");
  setTimeout(() => alan.focus(), 50);
  const kaydet = () => {
    const yazi = adAyikla(alan.value, enCok);
    kapat();
    if (yazi) kaydedince(yazi);
  };
  alan.onkeydown = (o) => {
    if (o.key === "Enter") kaydet();
  };
  bul(d, ".hayir").onclick = kapat;
  bul(d, ".bv-altin").onclick = kaydet;
}

function bvAdetSor(urun: Pick<Urun, "ad" | "ver">, varOlan: number, tamam: (n: number) => void): void {
  const { d, kapat } = kutu(
    "bvadet",
    h`<h3>${urun.ad}</h3><p>Çantada ${varOlan} tane · kaç tane kullanılsın?</p><div class="say"><button data-n="-10">−10</button><button data-n="-1">−</button><input type="number" inputmode="numeric" min="1" max="${varOlan}" value="1" aria-label="Adet"><button data-n="1">+</button><button data-n="10">+10</button></div><b class="kazanc"></b><div class="dg"><button class="hayir">Vazgeç</button><button class="tum">Tümü</button><button class="evet">Kullan</button></div>`,
    true,
  );
  const alan = bul<HTMLInputElement>(d, "input");
  let n = 1;
  const yaz = (yeni: number) => {
    n = arasi(adet(yeni) || 1, 1, varOlan);
    alan.value = String(n);
    bul(d, ".kazanc").textContent = `+${tr(n * (urun.ver?.[1] ?? 0))}`;
  };
  yaz(1);
  alan.oninput = () => yaz(Number(alan.value));
  bul(d, ".say").onclick = (o) => {
    const adim = (o.target as Element).closest<HTMLElement>("[data-n]")?.dataset.n;
    if (adim) yaz(n + Number(adim));
  };
  bul(d, ".tum").onclick = () => yaz(varOlan);
  bul(d, ".hayir").onclick = kapat;
  bul(d, ".evet").onclick = () => {
    kapat();
    tamam(n);
  };
}

/** Offers to buy an item that is wanted right now; `sonra` uses it. */
function bvHizliAl(k: string, sonra?: () => void, neden?: string): void {
  const BV = window.BV!;
  const u = BV.URUN.find((x) => x.k === k);
  if (!u) {
    magazaAc("magaza");
    return;
  }
  const elmas = Math.floor(sayi(BV.yukle().elmas));
  const soru = `${u.ad} çantanda yok.\n${tr(u.fiyat)} 💎 ile hemen alıp kullanılsın mı? (sende ${tr(elmas)} 💎)`;
  bvOnay(
    neden ? `${neden}\n\n${soru}` : soru,
    () => {
      const alindi = durumDegistir((d) => {
        if (BV.satinAl(d, k)) return "";
        return sayi(d.elmas) < u.fiyat ? "Elmasın yetmiyor" : "Alınamadı (aylık elmas hakkı dolmuş olabilir)";
      });
      if (alindi && sonra) setTimeout(sonra, 60);
    },
    `💎 Al · ${tr(u.fiyat)}`,
  );
}

declare global {
  interface Window {
    bvBilgi?: typeof bvBilgi;
    bvOnay?: typeof bvOnay;
    bvAdSor?: typeof bvAdSor;
    bvAdetSor?: typeof bvAdetSor;
    bvHizliAl?: typeof bvHizliAl;
  }
}
export function diyalogKur(): void {
  Object.assign(window, { bvBilgi, bvOnay, bvAdSor, bvAdetSor, bvHizliAl });
}
