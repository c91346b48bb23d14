// Incoming threats: warnings, the strip that counts them down on the castle screen, and the card with the attacker's troops.

import { ardindan } from "../core/ardindan";
import { BV } from "../core/bv";
import { aynen, disariCevir } from "../core/dil";
import { gorunur, sahipMi } from "../core/gorunur";
import { yayimla } from "../core/kanca";
import { kopru } from "../core/kopru";
import { BIRIMLER } from "../core/kural/birlikler";
import type { Gelen } from "../core/sozlesme";
import { adet, depo, kalanMs, saatYaz, tr, uyu } from "../core/yardimci";
import { bilgi } from "../shell/bilgi";
import { koordinataGit } from "../shell/haritaya-git";
import { doldur, h, type Isaret } from "../shell/isaret";
import { type Pencere, pencereAc } from "../shell/pencere";
import { ustSerit } from "../shell/serit";
import { type Tehdit, tehditler } from "../shell/tehdit";
import { alarmMi, dakika, geliyor, kartBasligi, tehditYap, uyari } from "./gelen-kural";
import "./gelen.css";

/** The server settles an arrival within this time. */
const SONUC_MS = 700;
/** Without a word from it the phone's own clock holds. */
const CEVAPSIZ_MS = 3000;
const TEKRAR_MS = 2000;
let sonIlk = 0;
let sonucZamani = 0;

/** So long before an arrival the server is told of everything soon: it fights with the castle that it knows. */
const YAKIN_MS = 20_000;
/** A full mailbox goes along: the server takes no more of them in an evening of attacks. */
const ARA_MS = 10_000;
/** What is done in the last moment does not wait. */
const SON_MS = 2000;
const ilkVaris = (): number => Math.min(...tehditler().map((t) => t.bitis));
const varmakUzere = (): boolean => ilkVaris() - Date.now() < YAKIN_MS;
let sonYukleme = 0;
let yuklendi = 0;
async function hemenYukle(): Promise<void> {
  const bu = ++sonYukleme; // a later one takes the whole castle along
  if (!varmakUzere()) return;
  await uyu(Math.max(0, Math.min(yuklendi + ARA_MS, ilkVaris() - SON_MS) - Date.now()));
  while (bu === sonYukleme && varmakUzere()) {
    yuklendi = Date.now();
    if (await BV.sunucuyaYaz(true)) return;
    await uyu(TEKRAR_MS);
  }
}

/** Is there still a reason for the red frame? */
export const saldiriYolda = (): boolean => tehditler().some(alarmMi);

function haberVer(t: Tehdit): void {
  window.bvGelenBasladi?.(t);
  const gozcuUyarisi = depo.oku("brenvald_gozuyari") !== "0";
  if (alarmMi(t)) window.bvAlarm?.(true);
  else if (gozcuUyarisi) window.bvAlarm?.(saldiriYolda());
  const { bilgi: kisa, baslik, govde } = uyari(t, Date.now());
  bilgi(kisa);
  kopru("bildirim", disariCevir(baslik), disariCevir(govde));
}

/**
 * An arrival is asked for when it happens, or when the player looks again: the frame goes out with the clock, and the next
 * threat moves up.
 */
function sonucuSor(yolda = tehditler(0)): void {
  clearTimeout(sonucZamani);
  const bitis = Math.min(...yolda.map((t) => t.bitis));
  if (Number.isFinite(bitis)) sonucZamani = window.setTimeout(vardi, bitis - Date.now() + SONUC_MS);
}
async function vardi(): Promise<void> {
  if (!gorunur()) return;
  const bu = sonucZamani;
  if (sahipMi()) await Promise.race([BV.olayCek(), uyu(CEVAPSIZ_MS)]);
  if (bu !== sonucZamani) return; // the server has told what follows
  if (!saldiriYolda()) window.bvAlarm?.(false);
  sonucuSor(tehditler());
}

function bvGelenGercek(liste: Gelen[]): void {
  const simdi = Date.now();
  const onceki = tehditler(0);
  const bilinen = new Set(onceki.map((t) => t.id));
  const [ilk, ...diger] = (Array.isArray(liste) ? liste : []).map((g) => tehditYap(g, simdi));
  window.BV_GELEN_DIGER = diger;
  if (!ilk) {
    if (!window.BV_GELEN) return;
    window.BV_GELEN = null;
    seritCiz();
    window.bvAlarm?.(false);
    return;
  }
  window.BV_GELEN = ilk;
  if (ilk.id !== sonIlk) {
    sonIlk = ilk.id;
    haberVer(ilk);
    void hemenYukle();
  } else if (diger.some((t) => alarmMi(t) && !bilinen.has(t.id))) window.bvAlarm?.(true); // it follows a scout
  // The attack was called back, or has arrived: a scout who still comes is no reason for the frame.
  if (onceki.some(alarmMi) && !saldiriYolda()) window.bvAlarm?.(false);
  seritCiz();
  sonucuSor();
}

let seritZamani = 0;
function seritCiz(): void {
  clearTimeout(seritZamani);
  const simdi = Date.now();
  const ilk = window.BV_GELEN && window.BV_GELEN.bitis > simdi;
  window.bvSeferYaz?.();
  let serit = document.getElementById("bvgelen");
  if (ilk) seritZamani = window.setTimeout(seritCiz, 1000);
  if (!ilk || window.BV_GELEN_LISTE) {
    serit?.remove(); // the map's list of marches shows them
    return;
  }
  if (!serit) {
    serit = document.createElement("div");
    serit.id = "bvgelen";
    serit.onclick = (o) => {
      const id = (o.target as Element).closest<HTMLElement>("[data-id]")?.dataset.id;
      if (id) bvGelenAc(Number(id));
    };
    ustSerit(serit);
  }
  const satirlar = tehditler(simdi);
  while (serit.childElementCount > satirlar.length) serit.lastElementChild!.remove();
  satirlar.forEach((t, i) => {
    // The buttons stay, or a tap during the redraw would be lost.
    const d = (serit.children[i] as HTMLButtonElement) ?? serit.appendChild(document.createElement("button"));
    d.dataset.id = String(t.id);
    const yazi = h`${geliyor(t)} · ${aynen(t.ad)} (Sv ${t.sv}) ${dakika(t.bitis, simdi)}${t.asker > 0 && h`<span> · ⚔ ${tr(t.asker)}</span>`}`;
    doldur(d, yazi);
  });
}

const satir = (ad: string, deger: Isaret | string): Isaret => h`<p class="gs"><span>${ad}</span><b>${deger}</b></p>`;
function kart(t: Tehdit): Isaret {
  const birimler = BIRIMLER.filter((b) => adet(t.ordu[b]) > 0);
  const toplu = t.tur === "toplu";
  const askerli = t.tur !== "gozcu";
  return h`<h3 class="gk">${t.ittifak && h`<i data-cevirme>[${t.ittifak}] </i>`}${aynen(t.ad)} <small>${`Sv ${t.sv}`}</small></h3>
    <div class="gl">${satir(toplu ? "Yola çıkmasına kalan" : "Varışa kalan", saatYaz(kalanMs(t.bitis) / 1000))}
      ${askerli && satir("Toplam asker", tr(t.asker))}
      ${askerli && (toplu || t.kisi > 1) && satir("Katılan kişi", tr(t.kisi))}
      ${askerli && t.komSv > 0 && satir("Komutan", `Sv ${t.komSv}`)}
      ${askerli && t.dostlu && satir("Dost", "🐾")}</div>
    ${askerli && h`<div class="gb">${birimler.map((b) => h`<span><img src="gorsel/os-${b}.webp" alt=""><b>${tr(adet(t.ordu[b]))}</b><small>${BV.AD[b]}</small></span>`)}</div>`}
    ${!askerli && h`<p class="gn">Gözcü asker getirmez, yalnız bilgi toplar.</p>`}
    ${toplu && h`<p class="gn">Yola çıkana kadar katılanlarla asker sayısı artabilir.</p>`}`;
}

function bvGelenAc(id: number): void {
  const bul = () => tehditler().find((t) => t.id === id);
  let t = bul();
  if (!t) return;
  let pen: Pencere | undefined;
  const icerik = () => {
    const simdiki = bul();
    if (!simdiki) queueMicrotask(() => pen?.kapat());
    t = simdiki ?? t!;
    const git = !!window.bvGelenGit && t.x !== undefined;
    return {
      ad: kartBasligi(t),
      ic: kart(t),
      alt: h`<button class="kp">Kapat</button>${git && h`<button class="bv-altin" data-is="git">Saldıranın yerine git</button>`}`,
    };
  };
  pen = pencereAc(
    "bvgelenkart",
    icerik,
    {
      git(_, p) {
        const simdiki = bul();
        p.kapat();
        if (simdiki) window.bvGelenGit?.(simdiki);
      },
    },
    { saat: true, dar: true },
  );
}

/** An ally under attack: a shortcut to the place. */
function ittifakHapi(): void {
  const its = depo.json<{ ad: string; x: number; y: number; bitis: number }>("brenvald_its");
  let hap = document.getElementById("bvits");
  if (!its || !(its.bitis > Date.now())) {
    hap?.remove();
    return;
  }
  if (!hap) {
    hap = document.createElement("button");
    hap.id = "bvits";
    document.body.append(hap);
  }
  const yazi = `⚔ Saldırıyı göster · ${aynen(its.ad)}`;
  if (hap.textContent !== yazi) hap.textContent = yazi;
  hap.onclick = () => {
    window.bvIttifakAlarm?.(false);
    const [ox, oy] = BV.KOOR_OFS;
    koordinataGit(Math.round(its.x) + ox, Math.round(its.y) + oy);
  };
}

declare global {
  interface Window {
    /** The map's list of marches shows the threats. */
    BV_GELEN_LISTE?: boolean;
    bvGelenAc?: typeof bvGelenAc;
  }
}
export function gelenKur(): void {
  yayimla({ bvGelenGercek, bvGelenAc });
  ardindan(BV, "sunucuyaYaz", (_, zorla) => void (zorla || hemenYukle()));
  document.addEventListener("visibilitychange", () => sonucuSor());
  setTimeout(ittifakHapi, 600);
  setInterval(ittifakHapi, 2000);
}
