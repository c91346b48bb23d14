// The beginner's guide: an assistant names the next step and its reward, and a finger shows what to press.
import { BV } from "../core/bv";
import { terim } from "../core/dil";
import { gorunur } from "../core/gorunur";
import type { Durum } from "../core/tipler";
import { depo, oturumDepo } from "../core/yardimci";
import { ac } from "../shell/ac";
import { bilgi, sirayaBilgi } from "../shell/bilgi";
import { ekranAc } from "../shell/haritaya-git";
import { h } from "../shell/isaret";
import { pencereBul } from "../shell/pencere";
import { enCok } from "./hesap-kural";
import {
  ADIMLAR,
  adimi,
  anahtar,
  epostaKaldi,
  gorunenAdim,
  ITTIFAK,
  ittifakaCagir,
  orduYolda,
  type RehberKaydi,
  rehberBitti,
  rehberSusuyor,
  sorulacak,
} from "./ilk-rehber-kural";
import { parmakKaldir, parmakKoy } from "./ilk-rehber-parmak";
import "./ilk-rehber.css";

const KAYIT = "brenvald_rehber";
const KAPANMA = "brenvald_rehber_kapat_t";
/** The step to begin with on the castle screen, when the map leads there. */
const YOL = "brenvald_yolgit";
const ILK_MS = 2500;
const SORU_MS = 1500;
const CIZ_MS = 500;
const SEVINC_MS = 3500;
/** Who has neither pressed nor scrolled for so long doesn't know how to go on. */
const KAYIP_MS = 15_000;

const haritada = () => !!window.bvHaritaUzak;
const hedefi = (k: string | undefined) => {
  const secici = !haritada() && k && ADIMLAR[k]?.hedef;
  return secici ? document.querySelector<HTMLElement>(secici) : null;
};

/** The record, with what the phone knows earlier than the server. */
function kayitOku(d?: Durum): RehberKaydi {
  const r = depo.json<RehberKaydi>(KAYIT) ?? {};
  if (d) r.ek = { ...r.ek, ad: r.ek?.ad || d.kaleAd, eposta: r.ek?.eposta || BV.hesapEposta() };
  return r;
}
const yaz = (r: RehberKaydi) => depo.yaz(KAYIT, JSON.stringify(r));

// --- The server's step -----------------------------------------------------------------------------------------------

let sorgu: { son: number; adim: number | undefined } = { son: 0, adim: undefined };
let suren: Promise<void> | undefined;
let sevinc = 0;
/** When a farm's button was pressed on this screen. */
let cftZamani = 0;

async function sor(gonder: boolean): Promise<void> {
  const basi = Date.now();
  sorgu.son = basi;
  try {
    if (gonder) await enCok(BV.sonKayit(), 4000); // it pays for what it knows
    const { adim, ek, verilen } = await BV.api("/odul/rehber", {});
    if (typeof adim !== "number") return;
    const kayit: RehberKaydi = { ...kayitOku(), adim, ek: ek ?? {} };
    if (adim === 1 && (ek?.cft ?? 1) < 2 && basi - cftZamani > 2000) delete kayit.cftBasti; // no farm was raised after all
    yaz(kayit);
    if (verilen > 0) {
      sevinc = Date.now() + SEVINC_MS;
      sirayaBilgi(`🎁 +${verilen} 💎`);
      window.bvEfekt?.("rehber");
      void BV.olayCek().then(() => window.bvUstGuncelle?.());
    }
    ciz();
  } catch {
    sorgu.adim = undefined; // the next look asks again
  }
}
/** Asks the server for the current step, and with it for the rewards of the finished ones. */
function esitle(gonder = false): Promise<void> | undefined {
  if (!BV.hesapVar()) return undefined;
  suren ??= sor(gonder).finally(() => {
    suren = undefined;
  });
  return suren;
}

// --- The way to a step -----------------------------------------------------------------------------------------------

const gorunsun = (e: Element) => e.scrollIntoView({ behavior: "smooth", block: "center", inline: "center" });

/** Takes the player to where the step is done. */
function git(k: string): void {
  if (k === "canavar") {
    if (!haritada()) void ekranAc("turkiye.html");
    else {
      bilgi("Haritada bir canavara dokun ve saldır");
      bulundu = false;
    }
  } else if (k === "isim") {
    if (!BV.hesapEposta() && window.bvKayitKart) window.bvKayitKart();
    else window.bvProfil?.();
  } else if (k === ITTIFAK) {
    ac("bvIttifak");
  } else if (haritada()) {
    oturumDepo.yaz(YOL, k);
    void ekranAc("kale.html");
  } else {
    const hedef = hedefi(k);
    if (!hedef) return;
    gorunsun(hedef);
    if (document.querySelector(".bvkat.acik:not(.yanda)")) return; // he is there, or elsewhere, already
    hedef.click();
    const { sonra } = ADIMLAR[k]!;
    if (sonra) document.querySelector<HTMLButtonElement>(`#${sonra}:enabled`)?.click();
  }
}

/** A new step begins: what belonged to the one before closes, and the place of the new one comes into view. */
function sonrakineGec(onceki: string | undefined, k: string | undefined): void {
  setTimeout(() => {
    for (const e of document.querySelectorAll(".ypen.acik")) pencereBul(e.id)?.kapat();
    if (onceki === "isim") pencereBul("bvprofil")?.kapat();
    const hedef = hedefi(k);
    if (hedef) gorunsun(hedef);
  }, 700);
}

// --- Drawing ---------------------------------------------------------------------------------------------------------

let cizilen: number | undefined;
/** The creature of the fourth step has been shown. */
let bulundu = false;
let icerik = "";
/** The last touch. */
let dokunma = Date.now();

function kaldir(): void {
  document.getElementById("bvyol")?.remove();
  icerik = "";
  parmakKaldir();
}

/** Whom the assistant looks like: the commander, else what the player chose. */
function cinsi(): "k" | "e" {
  const { gorunum } = BV._kom?.v ?? {};
  if (gorunum === "kralice") return "k";
  return gorunum !== "kral" && depo.oku("bv_cins") === "k" ? "k" : "e";
}

function balonYap(): HTMLElement {
  const b = document.createElement("div");
  b.id = "bvyol";
  b.onclick = (o) => {
    const d = BV.yukleOku();
    const k = simdiki(d, kayitOku(d));
    if (!(o.target as Element).closest(".kapat")) return k && git(k);
    if (d.kale < 3) depo.yaz(KAPANMA, String(Date.now()));
    else yaz({ ...kayitOku(), kapat: 1 });
    kaldir();
  };
  document.body.append(b);
  return b;
}
function balonCiz(k: string | undefined, r: RehberKaydi): void {
  const b = document.getElementById("bvyol") ?? balonYap();
  // Below what hangs under the top bar: armies on the road, dangers.
  const serit = document.getElementById("bvseritler")?.getBoundingClientRect();
  b.style.setProperty("--serit", `${serit?.height ? Math.round(serit.bottom + 4) : 0}px`);
  const aferin = Date.now() < sevinc;
  const eposta = epostaKaldi(k, r);
  const yeni = `${aferin} ${cinsi()} ${k} ${eposta}`;
  if (yeni === icerik) return;
  icerik = yeni;
  b.classList.toggle("aferin", aferin);
  const { length } = BV.REHBER;
  const n = BV.REHBER.findIndex(([x]) => x === k);
  const [, yazi, odul] = BV.REHBER[n] ?? [k, "Bir ittifaka katıl", 0];
  const gorev = eposta
    ? h`<b>E-postanı bağla<small>${`Sonra: ${terim(BV.REHBER[n + 1]![1])}`}</small></b>`
    : h`<b>${yazi}</b>`;
  const simge = (i: number) =>
    h`<i style="background-image:url(gorsel/asistan-ik.webp);background-position-x:${12.5 * i}%"></i>`;
  b.innerHTML = String(
    h`<div class="yeni"><img class="kisi" src="gorsel/asistan-${cinsi()}-${aferin ? 2 : 1}.webp" alt="">
      <button class="balon">${simge(aferin ? 8 : ADIMLAR[k!]!.simge)}<small>${`${n + 1 || length}/${length}`}</small>${
        aferin ? h`<b class="af">Aferin!</b>` : h`<em>${odul > 0 && h`+${odul} ${simge(8)}`}</em>${gorev}`
      }</button><button class="kapat" aria-label="Kapat"><img src="gorsel/ps-kapat.webp" alt=""></button></div>`,
  );
}

let ortulen: string | undefined;
/** The step whose place lies under the balloon. */
let altinda: string | undefined;
/** The offer to decorate the castle leaves when armies and guide fill an upright screen, or when it covers the step's place. */
function yerAc(k: string | undefined, hedef: HTMLElement | null): void {
  const { left = 0, right = 0, top = 0, bottom = 0 } = hedef?.getBoundingClientRect() ?? {};
  if (hedef && document.elementFromPoint((left + right) / 2, (top + bottom) / 2)?.closest("#bvodul")) ortulen = k;
  const balonda = (y: number) => document.elementFromPoint((left + right) / 2, y)?.closest<HTMLElement>("#bvyol");
  const ortu = hedef && (balonda(top - 34) ?? balonda((top + bottom) / 2)); // the arrow, and what it shows
  if (ortu) {
    altinda = k;
    ortu.style.setProperty("--yana", `${Math.round(right + 8)}px`);
  }
  const dolu = !document.body.classList.contains("yan") && !!document.querySelector("#bvseritler > *");
  const yana = !!k && altinda === k;
  const { classList } = document.getElementById("bvyol")!;
  classList.toggle("yana", yana);
  classList.toggle("tek", dolu || yana || (!!k && ortulen === k));
}

/** Neither in an alliance nor on the way into one; before the server's first word nobody knows. */
const yalniz = () => !window.bvIttifakOku?.() && window.BV_IK_BASVURU === 0;
/** What the player is to do now. */
const simdiki = (d: Durum, r: RehberKaydi): string | undefined =>
  anahtar(gorunenAdim(d, r)) ?? (ittifakaCagir(d, r, !yalniz()) ? ITTIFAK : undefined);

function ciz(): void {
  const d = BV.yukleOku();
  const r = kayitOku(d);
  const n = gorunenAdim(d, r);
  const k = simdiki(d, r);
  const simdi = Date.now();
  const onceki = cizilen;
  cizilen = n;

  // Rewards come to whoever earned them, also while the guide is silent and after its last step.
  const susuyor = rehberSusuyor(d, Number(depo.oku(KAPANMA)), simdi);
  const soru = !suren && !rehberBitti(d, r) && sorulacak(d, r, sorgu, simdi);
  if (soru === "odul") sorgu = { ...sorgu, adim: r.adim ?? 0 };
  if (soru === "odul" || (soru && !susuyor)) void esitle(soru === "odul");

  if (susuyor || (simdi >= sevinc && (!k || (k !== ITTIFAK && rehberBitti(d, r))))) return kaldir();
  if (!haritada() && onceki !== undefined && n > onceki) sonrakineGec(anahtar(onceki), k);
  balonCiz(k, r);
  const avda = k === "canavar" && haritada();
  // Nothing more is to be pressed: the army has to arrive, or the server to hear of the creature or the name.
  const yolda = avda && orduYolda(d, window.BV_DISARDA);
  const bekle = yolda || BV.rehberTamam(d, n, r.ek);
  if (avda && !bekle && !bulundu) bulundu = !!window.bvRehberCanavar?.();
  const hedef = hedefi(k);
  yerAc(k, hedef);
  const gosterildi = parmakKoy({
    dugmeler: k && !bekle ? adimi(k, r).dugmeler : [],
    cikis: simdi - dokunma > KAYIP_MS && !document.activeElement?.matches("input,textarea"),
    hedef,
    yer: avda && !bekle ? window.bvRehberCanavarYer : undefined,
  });
  const { classList } = document.getElementById("bvyol")!;
  classList.toggle("bas", !gosterildi && !bekle && simdi >= sevinc);
  classList.toggle("savas", yolda);
}

/** The farms tell nobody when they are raised: the press of their button counts until the server knows better. */
function dokunusuIzle(o: MouseEvent): void {
  if ((o.target as Element).closest("#cfpen [data-y]:enabled")) {
    cftZamani = Date.now();
    yaz({ ...kayitOku(), cftBasti: 1 });
    setTimeout(async () => {
      await suren; // it may have asked too early
      await esitle();
    }, 2500);
  }
  setTimeout(ciz, 120);
}

export function ilkRehberKur(): void {
  document.addEventListener("click", dokunusuIzle, true);
  const dokundu = () => {
    dokunma = Date.now();
  };
  for (const olay of ["pointerdown", "wheel", "keydown"])
    addEventListener(olay, dokundu, { capture: true, passive: true });
  setTimeout(async () => {
    // On a new phone only the server knows how far he is: no step is shown that he has long done.
    if (kayitOku().adim === undefined) await enCok(esitle(), SORU_MS);
    ciz();
    const yol = oturumDepo.oku(YOL);
    if (yol && !haritada()) {
      oturumDepo.sil(YOL);
      setTimeout(() => git(yol), 600);
    }
    setInterval(() => {
      if (gorunur()) ciz();
    }, CIZ_MS);
  }, ILK_MS);
}
