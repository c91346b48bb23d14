// The companion choice: which animal grows up with the castle, and its name.
import { hatVar } from "../core/hat";
import { kopru } from "../core/kopru";
import type { Yoldas } from "../core/tipler";
import { depo, oturumDepo, uyu } from "../core/yardimci";
import { gorunumKosulu, gorunumTam } from "../shell/gorunum";
import { h } from "../shell/isaret";
import { taslaklar } from "../shell/taslak";
import { kareCiz, type Resim, zeminGeldi } from "./yoldas-sahne";

interface Hayvan {
  kod: string;
  ad: string;
  renk: string;
  soz: string;
  oz: readonly [saldiri: number, dayaniklilik: number, hiz: number, tasima: number];
  ozel: readonly [string, string];
}
const HAYVANLAR: readonly Hayvan[] = [
  {
    kod: "aslan",
    ad: "Aslan",
    renk: "#e0a030",
    soz: "Gururlu ve güçlü. İlk vuruşu o yapar.",
    oz: [5, 3, 3, 3],
    ozel: ["Kükreme", "savaşın ilk vuruşu daha güçlü olur."],
  },
  {
    kod: "kartal",
    ad: "Kartal",
    renk: "#4fd2ff",
    soz: "Hızlı ve keskin. Herkesten önce varır.",
    oz: [3, 2, 5, 1],
    ozel: ["Uçuş", "haritada en hızlı o gider."],
  },
  {
    kod: "ayi",
    ad: "Ayı",
    renk: "#6f8cff",
    soz: "Sakin ve koruyucu. Arkadaşını bırakmaz.",
    oz: [2, 4, 2, 5],
    ozel: ["Siper", "yanındaki arkadaşlarına gelen hasarı azaltır."],
  },
];
const OZ_AD = ["Saldırı", "Dayanıklılık", "Hız", "Taşıma"];
const OZ_SIM = ["ssavas", "kalkan", "hafif", "skaynak"];
const ASAMALAR = [
  ["Yavru", ""],
  ["Yetişkin", "kalkan"],
  ["Savaş Hali", "ssavas"],
] as const;

const oge = <E extends HTMLElement>(id: string) => document.getElementById(id) as E;
const DEGIS = new URLSearchParams(location.search).get("degistir") === "1";

let secili = 0;
let asama = 0;
let gecis = 0;
let figurler: Resim[][] | null = null;

/** The page that sent the player here to change his companion. */
function donus(): string {
  const sayfa = oturumDepo.oku("brenvald_dost_don") ?? "";
  return /^[a-z]+\.html$/.test(sayfa) && sayfa !== "yoldas.html" ? sayfa : "kale.html";
}

function goster(): void {
  const hv = HAYVANLAR[secili]!;
  document.querySelector("meta[name=theme-color]")?.setAttribute("content", hv.renk);
  document.documentElement.style.setProperty("--renk", hv.renk);
  oge("ad").textContent = hv.ad;
  oge("soz").textContent = hv.soz;
  oge("ozellikler").innerHTML = String(
    h`${hv.oz.map(
      (n, i) =>
        h`<div><img src="gorsel/pr/${OZ_SIM[i]}.webp" alt=""><span>${OZ_AD[i]}</span><i><u style="width:${20 * n}%"></u></i></div>`,
    )}`,
  );
  oge("ozel").innerHTML = String(h`<i>i</i><span><b>${hv.ozel[0]}:</b> ${hv.ozel[1]}</span>`);
  for (const [kap, n] of [
    ["kartlar", secili],
    ["asamalar", asama],
  ] as const)
    [...oge(kap).children].forEach((e, i) => {
      e.classList.toggle("secili", i === n);
      e.ariaPressed = String(i === n);
    });
  const i = secili;
  if (figurler) void gorunumTam().then(() => buyuklerAl(i));
  gecis = performance.now();
}

function kartlariKur(): void {
  const kap = oge("kartlar");
  kap.innerHTML = String(
    h`${HAYVANLAR.map((hv, i) => h`<button data-i="${i}" style="--renk:${hv.renk}"><canvas></canvas><span>${hv.ad}</span></button>`)}`,
  );
  HAYVANLAR.forEach((_, i) => {
    kartCiz(i);
  });
}
function kartCiz(i: number): void {
  const yogun = Math.min(devicePixelRatio || 1, 2);
  const tuval = oge("kartlar").querySelectorAll("canvas")[i]!;
  const f = figurler![i]![1]!;
  tuval.width = tuval.offsetWidth * yogun;
  tuval.height = tuval.offsetHeight * yogun;
  const k = Math.min((1.4 * tuval.height) / f.height, (1.05 * tuval.width) / f.width);
  const c = tuval.getContext("2d")!;
  c.imageSmoothingQuality = "high";
  c.drawImage(f, (tuval.width - f.width * k) / 2, 0.06 * tuval.height, f.width * k, f.height * k);
}

/** While a companion comes in, every second picture of a display is enough; light and dust drift far more slowly. */
const [GELIS_MS, GELIS_KARE_MS, KARE_MS] = [1000, 30, 62];
let cizildi = 0;
function ciz(t: number): void {
  requestAnimationFrame(ciz);
  if (t - cizildi < (t - gecis < GELIS_MS ? GELIS_KARE_MS : KARE_MS)) return;
  cizildi = t;
  const tuval = oge<HTMLCanvasElement>("zemin");
  const yogun = Math.min(devicePixelRatio || 1, 2);
  const en = Math.round(innerWidth * yogun);
  const boy = Math.round(innerHeight * yogun);
  if (tuval.width !== en || tuval.height !== boy) {
    tuval.width = en;
    tuval.height = boy;
  }
  const c = tuval.getContext("2d")!;
  c.setTransform(yogun, 0, 0, yogun, 0, 0);
  kareCiz({
    c,
    en: innerWidth,
    boy: innerHeight,
    kutu: oge("sahneKutu").getBoundingClientRect(),
    t,
    gecis,
    renk: HAYVANLAR[secili]!.renk,
    figurler: figurler?.[secili] ?? null,
    asama,
  });
}

/** The large figures of one animal: the chosen one's first. */
const istenen = new Set<number>();
function buyuklerAl(i: number): void {
  if (istenen.has(i)) return;
  istenen.add(i);
  window.brenvaldFigurler!(`gorsel/hayvan-${HAYVANLAR[i]!.kod}.webp`, 3)
    .then((f) => {
      if (f.length < 3) return;
      figurler![i] = f;
      kartCiz(i);
    })
    .catch(() => istenen.delete(i)); // asked for again when it is next chosen
}
type Taslak = readonly [en: number, boy: number, adres: string];
/** Decoded beside the page: a plain picture would be decoded when it is first painted, and hold everything up. */
async function yukle([en, boy, adres]: Taslak): Promise<Resim> {
  const dosya = await (await fetch(adres)).blob();
  return createImageBitmap(dosya, { resizeWidth: en, resizeHeight: boy });
}
const YENIDEN_MS = 3000;
/** All animals at once as light stand-ins; where these are missing, their sheets. */
async function figurleriAl(): Promise<void> {
  try {
    const kucukler = await taslaklar<Taslak[]>("dost");
    figurler = await Promise.all(
      HAYVANLAR.map(async ({ kod }): Promise<Resim[]> => {
        const taslak = await Promise.all((kucukler[kod] ?? []).map(yukle)).catch(() => []);
        return taslak.length ? taslak : window.brenvaldFigurler!(`gorsel/hayvan-${kod}.webp`, 3);
      }),
    );
    if (figurler.some((f) => f.length < 3)) throw new Error("figures missing");
  } catch {
    figurler = null;
    oge("yukleniyor").textContent = "Resimler yüklenemedi.";
    await Promise.all([hatVar(), uyu(YENIDEN_MS)]);
    return figurleriAl();
  }
  oge("yukleniyor").remove();
  kartlariKur();
  goster();
  void gorunumTam().then(() => {
    HAYVANLAR.forEach((_, i) => {
      buyuklerAl(i);
    });
  });
}

function secilince(kap: string, sec: (i: number) => void): void {
  oge(kap).onclick = (o) => {
    const dugme = (o.target as Element).closest<HTMLElement>("[data-i]");
    if (!dugme) return;
    sec(Number(dugme.dataset.i));
    goster();
  };
}

export function yoldasKur(): void {
  const kayit = depo.json<Partial<Yoldas>>("brenvald_yoldas");
  const eski = HAYVANLAR.findIndex((hv) => hv.kod === kayit?.kod);
  if (eski >= 0) {
    // At once, not after the cut: whoever presses the button early keeps his companion and its name.
    secili = eski;
    oge<HTMLInputElement>("isim").value = String(kayit?.ad ?? "").slice(0, 14);
  }
  const sec = oge("sec");
  sec.textContent = DEGIS ? "Dostumu Değiştir" : "Bu benim dostum";
  if (DEGIS) {
    document.querySelector("h1")!.textContent = "DOSTUNU DEĞİŞTİR";
    oge("altyazi").textContent = "Seviyesi, kıyafetleri ve taşları aynen kalır.";
    const vazgec = document.createElement("button");
    vazgec.id = "vazgec";
    vazgec.textContent = "Vazgeç";
    vazgec.onclick = () => {
      location.href = donus();
    };
    oge("alt").prepend(vazgec);
    oge("alt").classList.add("iki");
    document.body.classList.add("iki");
  }
  kopru("yon", false);

  oge("asamalar").innerHTML = String(
    h`${ASAMALAR.map(
      ([ad, sim], i) =>
        h`<button data-i="${i}">${sim ? h`<img src="gorsel/pr/${sim}.webp" alt="">` : "🐾"} ${ad}</button>`,
    )}`,
  );
  secilince("asamalar", (i) => {
    asama = i;
  });
  secilince("kartlar", (i) => {
    secili = i;
    asama = 0;
  });
  sec.onclick = () => {
    const yeni: Yoldas = { kod: HAYVANLAR[secili]!.kod, ad: oge<HTMLInputElement>("isim").value.trim() };
    depo.yaz("brenvald_yoldas", JSON.stringify(yeni));
    location.href = DEGIS ? donus() : "kale.html";
  };
  addEventListener("resize", () => {
    if (!figurler) return;
    kartlariKur();
    goster();
  });
  goster();
  requestAnimationFrame(ciz);
  gorunumKosulu(() => !!figurler && zeminGeldi());
  void figurleriAl();
}
