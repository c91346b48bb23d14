// Training soldiers in their barracks.
import { BV } from "../../core/bv";
import type { Birim, Durum } from "../../core/tipler";
import { adet, tr } from "../../core/yardimci";
import { h } from "../../shell/isaret";
import { bedelHucreleri, figurSatirlari, gerekenler, type Satir, yeter } from "../parca";
import { pSim, ypen } from "../pencere";
import { sureY } from "../sure";
import { BINA } from "./duzen";
import { binaSv, egitimSiparisi, enCokEgitim, insBul, KISLALAR, kislaBos, kislaDolu, kislaKap } from "./formul";
import { AMBLEM } from "./metin";
import { bitir, durum } from "./sayfa";
import { bilgiAc, ode, odenemez } from "./yukselt";

export const INSAATTA = "Bu bina yükseltiliyor: inşaat bitince asker eğitebilirsin";

function birimSatirlari(d: Durum, b: Birim): Satir[] {
  if (b === "karinca")
    return [
      ["Sağlam", tr(adet(d.suru[b])), "s-asker"],
      ["Yaralı", tr(adet(d.yarali[b])), "amb-sifa"],
      ["Bir Seferde Eğitim", tr(binaSv(d, b) * BV.EGITIM_KAP), "s-migfer"],
    ];
  const p = BV.kislaKat(d, b) * (1 + (BV.AR_PUAN / 100) * BV.arSv(d, b));
  const arti = (x: number) => `+%${tr(x)}`;
  return [
    ["Saldırı", arti(100 * (p * BV.ekGuc(d) - 1)), "s-kilic"],
    ["Savunma", arti(100 * (p * BV.ekGuc(d, { tur: "savunma" }) - 1)), "amb-kalkan"],
    ["Can", arti(BV.parsYuzde(d, "can")), "amb-sifa"],
  ];
}

/** Why another unit's window can't be entered now. */
function kapali(d: Durum, b: Birim): string {
  if (d.kuyruk[b]) return "Bu binada eğitim sürüyor";
  return insBul(d, b) ? INSAATTA : "";
}

/** Opens the training window of a unit; a full barracks says so instead. */
export function uretAc(b: Birim): void {
  const d = durum();
  const ad = BV.URETIM[b][0];
  if (!kislaBos(d, b)) {
    window.bvBilgi?.(
      `Kapasite dolu (${tr(kislaDolu(d, b))} / ${tr(kislaKap(d, b))}): daha fazla ${ad} için binayı yükselt`,
    );
    return;
  }
  const enCok = enCokEgitim(d, b);
  let n = enCok;
  const bina = BINA.find((x) => x.kod === b)!;
  const pen = ypen(
    "uret",
    h`<h3 class="pb">${pSim(`amb-${AMBLEM[b]}`)}<span>${ad} Eğit</span></h3>
      <div class="pres"><img src="gorsel/panel/egit-${b}.webp" alt=""></div>
      <div class="pg"><div class="ub"><b>${ad}</b><button class="bi" aria-label="Bilgi">i</button></div>
      ${figurSatirlari(birimSatirlari(d, b))}<p class="pa">${bina.yazi}</p>
      <div class="usec">${KISLALAR.map(
        (k) =>
          h`<button data-u="${k}" class="${k === b ? "secili" : kapali(d, k) || !kislaBos(d, k) ? "kapali" : ""}" aria-label="${BV.URETIM[k][0]}"><img src="gorsel/panel/egit-${k}.webp" alt=""></button>`,
      )}</div>
      <div class="uad"><span>Eğitilecek Adet:</span><button class="ua" aria-label="Azalt">−</button><b class="un"></b><button class="uar" aria-label="Artır">+</button></div>
      <input class="ur" type="range" min="1" max="${enCok}" value="${enCok}" aria-label="Eğitilecek Adet">
      <p class="uo"></p>
      <h4>Gereken Kaynaklar</h4><div class="ug"></div>
      <div class="usat"><span>${pSim("s-saat")}Süre <b class="us"></b></span><span>${pSim("s-cadir")}Kapasite <b>${tr(kislaDolu(d, b))} / ${tr(kislaKap(d, b))}</b></span></div>
      <div class="ydg"><button class="uh">Anında Eğit <span class="el">${pSim("s-elmas")}<b></b></span></button><button class="ue">Eğit</button></div></div>`,
  );
  const q = <E extends HTMLElement>(secici: string) => pen.querySelector<E>(secici)!;
  const aralik = q<HTMLInputElement>(".ur");

  const yaz = (yeni: number) => {
    n = Math.min(enCok, Math.max(1, yeni));
    aralik.value = String(n);
    const d = durum();
    const s = egitimSiparisi(d, b, n);
    q(".un").textContent = tr(n);
    q(".uo").textContent = `${tr(n)} / ${tr(enCok)}`;
    q(".us").textContent = sureY(s.sn);
    q(".uh .el b").textContent = tr(s.elmas);
    q(".ug").innerHTML = String(gerekenler(bedelHucreleri(s.bedel, d, false)));
  };
  yaz(n);
  aralik.oninput = () => yaz(Number(aralik.value));
  q(".ua").onclick = () => yaz(n - 1);
  q(".uar").onclick = () => yaz(n + 1);
  q(".bi").onclick = () => bilgiAc(b);
  q(".usec").onclick = (o) => {
    const k = (o.target as Element).closest<HTMLElement>("[data-u]")?.dataset.u as Birim | undefined;
    if (!k || k === b) return;
    const hata = kapali(durum(), k);
    if (hata) window.bvBilgi?.(hata);
    else uretAc(k);
  };

  const basla = (d: Durum, sn: number | null) => {
    const simdi = Date.now();
    d.kuyruk[b] = (
      sn === null ? { adet: n, bitis: simdi } : { adet: n, bas: simdi, bitis: simdi + 1000 * sn }
    ) as Durum["kuyruk"][Birim];
    bitir();
    pen.remove();
  };
  /** The state may have moved on since the window was drawn. */
  const olmaz = (d: Durum) => kapali(d, b) || (kislaBos(d, b) < n ? "Kapasite dolu" : "");
  q(".ue").onclick = () => {
    const d = durum();
    const s = egitimSiparisi(d, b, n);
    const hata = olmaz(d) || (ode(d, s.bedel) ? "" : odenemez(d, s.bedel));
    if (hata) {
      window.bvBilgi?.(hata);
      return;
    }
    window.bvEfekt?.("egitim");
    basla(d, s.sn);
  };
  q(".uh").onclick = () => {
    const d = durum();
    const s = egitimSiparisi(d, b, n);
    let hata = olmaz(d);
    if (!hata && d.elmas < s.elmas) hata = `Elmas yetmiyor (${s.elmas} gerekir)`;
    if (!hata && !yeter(s.bedel, d)) hata = "Kaynak yetmiyor";
    hata ||= BV.elmasHarca(d, s.elmas);
    if (hata) {
      window.bvBilgi?.(hata);
      return;
    }
    ode(d, s.bedel);
    basla(d, null);
  };
}
