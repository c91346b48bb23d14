// The castle's name and the player's picture bring gems, once each. A board at the top of the screen offers them.
import { BV } from "../core/bv";
import { depo, tr } from "../core/yardimci";
import { sirayaBilgi } from "../shell/bilgi";
import { doldur, h, type Isaret } from "../shell/isaret";
import { enCok } from "./hesap-kural";
import { kaleAdiSor } from "./kale-adi";
import "./kale-odul.css";

/** What the server last said that was rewarded. */
interface KaleOdulKaydi {
  ad?: boolean;
  resim?: boolean;
}
const ANAHTAR = "brenvald_kodul";
const KAPALI = "brenvald_kodul_kapat";
const KAPALI_MS = 86_400_000;
const KAYMA_MS = 450;
const ILK_MS = 25_000;

const pano = () => document.getElementById("bvodul");
/** Up and out of the screen, unless it is offered again meanwhile. */
function kaldir(): void {
  const p = pano();
  p?.classList.remove("acik");
  setTimeout(() => p?.matches(":not(.acik)") && p.remove(), KAYMA_MS);
}

const GOREVLER = [
  ["ad", "🏰", "İsim koy"],
  ["resim", "🖼️", "Resim koy"],
] as const;
const satir = (alindi: boolean | undefined, [k, simge, yazi]: (typeof GOREVLER)[number]): Isaret =>
  alindi
    ? h`<div><img src="gorsel/panel/s-tik.webp" alt="✔"><span>${yazi}</span><b>Alındı</b></div>`
    : h`<button data-k="${k}"><i>${simge}</i><span>${yazi}</span><b>+500 💎</b></button>`;

function bas(o: MouseEvent): void {
  const dugme = (o.target as Element).closest<HTMLElement>("button");
  if (!dugme) return;
  if (dugme.dataset.k === "ad") kaleAdiSor();
  else if (dugme.dataset.k === "resim") window.bvResim?.();
  else {
    depo.yaz(KAPALI, String(Date.now() + KAPALI_MS));
    kaldir();
  }
}
function goster(k: KaleOdulKaydi): void {
  if (k.ad && k.resim) return kaldir();
  if (Number(depo.oku(KAPALI)) > Date.now()) return;
  let p = pano();
  if (!p) {
    p = document.createElement("div");
    p.id = "bvodul";
    p.onclick = bas;
    document.body.append(p);
  }
  doldur(
    p,
    h`<h3>Kaleni süsle, elmas kazan!</h3>${GOREVLER.map((g) => satir(k[g[0]], g))}<button class="kx" aria-label="Kapat">✕</button>`,
  );
  requestAnimationFrame(() => requestAnimationFrame(() => p.classList.add("acik"))); // it slides in
}

async function sor(zorla: boolean): Promise<void> {
  try {
    await enCok(BV.sonKayit(), 4000); // the server pays for what it knows
    const { ad, resim, verilen } = await BV.api("/odul/kale", {});
    const kayit = { ad: !!ad, resim: !!resim };
    depo.yaz(ANAHTAR, JSON.stringify(kayit));
    if (verilen > 0) {
      sirayaBilgi(`🎁 +${tr(verilen)} 💎`);
      void BV.olayCek().then(() => window.bvUstGuncelle?.());
      if (pano() || !kayit.ad || !kayit.resim) depo.sil(KAPALI);
    }
    if (zorla || pano() || verilen > 0) goster(kayit);
  } catch {} // the next change or screen asks again
}

let suren: Promise<void> | undefined;
async function bvKaleOdulBak(zorla = false): Promise<void> {
  if (!BV.hesapVar()) return;
  const k = depo.json<KaleOdulKaydi>(ANAHTAR);
  if (zorla && k?.ad && k.resim) return;
  suren ??= sor(zorla).finally(() => {
    suren = undefined;
  });
  return suren;
}

export function kaleOdulKur(): void {
  window.bvKaleOdulBak = bvKaleOdulBak;
  setTimeout(() => void bvKaleOdulBak(true), ILK_MS);
}
