// The small card of a player on the map: who he is, how strong, how far away, and who fights at his side.
import { BV } from "../../core/bv";
import { sayi, tr } from "../../core/yardimci";
import { yakinda } from "../../shell/ac";
import { bizim, h, type Isaret } from "../../shell/isaret";
import { koorKopyala } from "../../shell/pano";
import type { OyuncuKimligi } from "../../shell/sonra";
import type { Yer } from "../dunya/kayitlar";
import type { Nokta } from "../dunya/koordinat";
import { M } from "../engine/ortak";
import { gercekKale, koorYaz, tarafi } from "../marches/hedef";
import { cikisO, sureYaz, uzaklik, yolSuresi } from "../marches/yol";
import { kmYaz } from "../panel";
import { kaleAdi, RENK } from "../yerler/kale-ad";

let gosterilen: Yer | null = null;
const kart = () => document.getElementById("bvprof");
export function kartGizle(): void {
  gosterilen = null;
  kart()?.remove();
}

/** What the server tells of him, as it arrives. */
interface Ek {
  guc?: string;
  dost?: { kod: string; sv: number };
  komutan?: { gorunum: string; sv: number };
}
const gucYaz = (guc: number) => `Güç: ${tr(guc)}`;

function ciz(y: Yer, ek: Ek, koorsuz: boolean): Isaret {
  const benim = y === M.benim;
  const resim = window.bvResimSrc?.(benim ? BV.benimResim() : y.resim) || "gorsel/mg/pk-arma.webp";
  const kristal = benim ? BV.kristalKalan(BV.yukleOku()) > 0 : sayi(y.dt) > 0;
  const sv = y.seviye || 1;
  const km = uzaklik(cikisO(), y.o);
  const cip = (k: string, img: Isaret, s: number) => h`<button data-k="${k}">${img}Sv ${Math.floor(s)} ›</button>`;
  return h`<header><img src="${resim}" data-yedek="gorsel/mg/pk-arma.webp" alt=""><b data-cevirme style="color:${y.sahip ? RENK[y.sahip] : "#fff"}">${kaleAdi(y)}</b>${
    y.unvan && h`<small>${BV.unvanAd(y.unvan)}</small>`
  }<span>Sv ${sv} · ${ek.guc}</span></header>
    <div class="pk"><span title="Dost Kristali"><img src="gorsel/mg/pk-elmas.webp" alt="">${kristal ? "Takılı" : "Yok"}</span>${
      ek.dost &&
      cip(
        "dost",
        h`<img src="gorsel/dost/dost-dugme-${ek.dost.kod}.webp" data-yedek="gorsel/dost/dost-dugme.webp" alt="">`,
        ek.dost.sv,
      )
    }${ek.komutan && cip("komutan", bizim(BV.komutanImg(ek.komutan.gorunum, "portre")), ek.komutan.sv)}</div>
    <p>${kmYaz(km)} km · ${sureYaz(yolSuresi(km))}${sv <= BV.YENI_KORUMA && " · 🛡️ korumada"}</p>
    ${!koorsuz && h`<div class="pk"><button data-k="koor">📍 ${koorYaz(y.o)}</button><button class="bv-altin" data-k="mesaj">Mesaj</button></div>`}`;
}

/** Another player as his card wants him: his castle, or what is known of him at a point of the map. */
export function oyuncuYeri({ id, ad, sv, resim, ittifak }: OyuncuKimligi, o: Nokta): Yer {
  const [x, y] = o;
  return (
    gercekKale(id) ?? {
      ...{ o, ad, kaleAd: ad, seviye: sv, resim, ittifakKisa: ittifak, il: -1, hs: [], x0: x, y0: y, x1: x, y1: y },
      ...{ us: true, gercek: true, hesapId: id, sahip: tarafi(id) },
    }
  );
}

/** Shows the card of a castle's owner, or hides it when it shows already. `koorsuz` leaves out place and message. */
export function kartGoster(y: Yer, koorsuz = false): void {
  const acik = gosterilen === y;
  kartGizle();
  if (acik) return;
  gosterilen = y;
  const el = document.createElement("div");
  el.id = "bvprof";
  const ek: Ek = {
    guc: y === M.benim ? gucYaz(BV.guc(BV.yukleOku())) : y.gercek ? "Güç: …" : gucYaz(BV.kaleGucu(y.seviye || 1)),
  };
  const yenile = (yeni: Ek) => {
    if (gosterilen !== y) return; // another card stands there by now
    Object.assign(ek, yeni);
    el.innerHTML = String(ciz(y, ek, koorsuz));
  };
  el.addEventListener(
    "error",
    ({ target: img }) => {
      if (!(img instanceof HTMLImageElement) || !img.dataset.yedek) return;
      img.src = img.dataset.yedek;
      delete img.dataset.yedek;
    },
    true,
  );
  el.addEventListener("click", (o) => {
    const k = (o.target as Element).closest<HTMLElement>("[data-k]")?.dataset.k;
    if (k === "koor") void koorKopyala(koorYaz(y.o));
    else if (k === "mesaj") document.querySelector<HTMLElement>("#panel #pmesaj")?.click();
    else if (k === "dost" || k === "komutan") {
      if (window.bvEkipman) window.bvEkipman({ id: y.hesapId!, ad: kaleAdi(y) }, k);
      else yakinda();
    }
  });
  yenile({});
  document.body.append(el);
  if (!y.gercek || !y.hesapId || y === M.benim) return;
  BV.oyuncuGuc(y.hesapId).then(
    (c) => yenile({ guc: c?.guc ? gucYaz(c.guc) : "" }),
    () => yenile({ guc: "" }),
  );
  BV.kaleOzet(y.hesapId).then(
    (c) => c?.dost && /^[a-z]+$/.test(c.dost.kod) && yenile({ dost: c.dost }),
    () => {},
  );
  BV.komutanOyuncu(y.hesapId).then(
    (c) => {
      const { gorunum, sv } = c?.komutan ?? {};
      if (BV.komutanGorunumVar(gorunum)) yenile({ komutan: { gorunum, sv: sayi(sv, 1) } });
    },
    () => {},
  );
}
