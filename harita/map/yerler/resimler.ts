// The pictures of castles and mines, ready to be drawn, and which one a castle shows.
import { BV } from "../../core/bv";
import { depo } from "../../core/yardimci";
import { gorunumKosulu, gorunumTam } from "../../shell/gorunum";
import type { Taraf, Yer } from "../dunya/kayitlar";
import { butunu, gorunen } from "../dunya/uzam";
import { yarilariVer } from "../engine/boylar";
import { HAFIF } from "../engine/cozunurluk";
import { perde, perdeKosulu } from "../engine/hazir";
import { iscisiz } from "../engine/isci";
import { resmiKaldir } from "../engine/kaldir";
import { ciz, cizSolarak } from "../engine/kare";
import { M } from "../engine/ortak";
import { RESIM_ISTEGI } from "../engine/resim-al";
import { uykudaBirak } from "../engine/uyku";
import { pikselden, type Resim } from "../engine/yuzey";
import { yerlesimKosulu } from "../zemin/karo";
import { SPRITE, spriteBaslat } from "./sprite-basla";
import type { SpriteIstek, SpritePikselleri, SpriteYanit } from "./sprite-isci";
import type { SpriteIsi, SpriteSonucu } from "./sprite-yap";
import type { Sprite } from "./taban";

/** From each of these castle levels on, the castle has another picture. */
const KALE_SV_SIRA = [1, 6, 11, 15, 20, 25, 30, 35, 40, 45];
const KALE_SV = new Map<number, Sprite>();
const US: Partial<Record<Taraf, Sprite>> = {};
export const ROZET: Record<string, Sprite | undefined> = {};
/** By mine kind: iron, lava, silver. */
export const KAYNAK_RES: (Sprite | undefined)[] = [];

const kaleSvK = ({ seviye }: Pick<Yer, "seviye">): number => KALE_SV_SIRA.findLast((sv) => sv <= (seviye ?? 1)) ?? 0;
const gosterilen = new WeakMap<Yer, number>();
/** The level whose picture a castle shows: one that rises keeps its old one until the new one has come. */
export function gosterilenSvK(yer: Yer): number {
  const yeni = kaleSvK(yer);
  const svK = KALE_SV.has(yeni) ? yeni : (gosterilen.get(yer) ?? yeni);
  gosterilen.set(yer, svK);
  return svK;
}
/** The castle's picture; none while it has not loaded. */
export const kaleBina = (yer: Pick<Yer, "sahip">, svK: number): Sprite | undefined =>
  KALE_SV.get(svK) ?? US[yer.sahip ?? "mavi"];

// Preparing

let isNo = 0;
/** Pictures that are being prepared. */
let yapilan = 0;
/** What it leaves behind takes more memory than all the pictures that it has made. */
const ISSIZ_MS = 5000;
let issiz: ReturnType<typeof setTimeout> | undefined;
function isciBirak(): void {
  clearTimeout(issiz);
  issiz = setTimeout(() => {
    if (yapilan) return;
    SPRITE.isci?.terminate();
    SPRITE.isci &&= undefined;
  }, ISSIZ_MS);
}
const spriteOlustur = ({ boylar, ...s }: SpritePikselleri, tam: boolean): Sprite => {
  const [resim, ...yarilar] = boylar.slice(tam ? 0 : 1).map(pikselden) as [Resim, ...Resim[]];
  return { ...s, resim, yarilar };
};
/** Without `tam` its largest picture is half as high. */
function iscide(is: SpriteIsi, tam: boolean): Promise<SpriteSonucu> {
  return new Promise((tamam, hata) => {
    if (SPRITE.isci === undefined) spriteBaslat();
    const w = SPRITE.isci;
    if (!w) throw new Error("no worker");
    const no = ++isNo;
    const bitir = new AbortController();
    const olmadi = () => {
      bitir.abort();
      hata(new Error("no worker"));
    };
    const geldi = ({ data }: MessageEvent<SpriteYanit>) => {
      if (data.no !== no) return;
      bitir.abort();
      const { sonuc } = data;
      if (sonuc) tamam(Object.fromEntries(Object.entries(sonuc).map(([ad, s]) => [ad, spriteOlustur(s, tam)])));
      else hata(new Error("not prepared"));
    };
    w.addEventListener("message", geldi, { signal: bitir.signal });
    w.addEventListener("error", olmadi, { signal: bitir.signal });
    w.postMessage({ ...is, no } satisfies SpriteIstek);
  });
}
const hazirla = (is: SpriteIsi, tam: boolean): Promise<SpriteSonucu> =>
  iscide(is, tam)
    .catch(async () => (await iscisiz()).spriteYap(is))
    .catch((e) => {
      console.error(e);
      return {};
    });

const PARMAK_MS = 300;
const PARMAK_EN_COK_MS = 2000;
const BIRIKME_MS = { perdede: 50, sonra: 200 };
/** Sharper ones of what shows already, and those of which nothing is in view, wait for each other: each time all is painted anew. */
const KESKIN_EN_COK_MS = 1200;
let gelenler: (() => void)[] = [];
let eksikGeldi = false;
/** Pictures arrive one by one, and show together: else a strip that is painted meanwhile would show half of one. */
function toplucaGoster(yerlestir: () => void, eksikti: boolean): void {
  gelenler.push(yerlestir);
  eksikGeldi ||= eksikti;
  if (gelenler.length > 1) return;
  const ara = BIRIKME_MS[perde() ? "perdede" : "sonra"];
  const basi = Date.now();
  const goster = () => {
    const gecen = Date.now() - basi;
    // All is painted anew then: no finger that moves the map should wait for it.
    const parmak = Date.now() - M.etkilesim < PARMAK_MS && gecen < PARMAK_EN_COK_MS;
    if (parmak || (!eksikGeldi && yapilan && gecen < KESKIN_EN_COK_MS)) {
      setTimeout(goster, ara);
      return;
    }
    for (const y of gelenler) y();
    gelenler = [];
    eksikGeldi = false;
    cizSolarak();
  };
  setTimeout(goster, ara);
}

/** From here on what has no picture is shown as a sign: until then its picture is on its way. */
let bekleme = true;
const BEKLEME_MS = 8000;
export const simgeyle = (): boolean => !bekleme;
function beklemeBitti(): void {
  if (!bekleme) return;
  bekleme = false;
  if (!gelenler.length) ciz(); // else all is about to be painted anyway
}

/** Castle pictures on their way, by level. */
const gelecek = new Set<number>();
let kaleAl: (sv: number) => unknown = () => {};
/** Those of castles that the player has seen, and seen from near. */
const gorunenSv = new Set<number>();
const yakinSv = new Set<number>();
/** Height of their pictures; half of it does for all but the nearest view. */
let kaleBoy = 760;
/** So high castles are drawn. */
let cizilenBoy = 0;
const yakin = () => 2 * cizilenBoy > kaleBoy;
/** A castle is in view: its picture is needed, as large as it is drawn, if it is not here yet. */
export function kaleResmiIste(yer: Pick<Yer, "seviye">, boy = cizilenBoy): void {
  cizilenBoy = boy;
  const sv = kaleSvK(yer);
  if (gorunenSv.has(sv) && KALE_SV.has(sv) && (yakinSv.has(sv) || !yakin())) return;
  gorunenSv.add(sv);
  if (yakin()) yakinSv.add(sv);
  kaleAl(sv);
}

export async function resimlerKur(): Promise<void> {
  setTimeout(beklemeBitti, BEKLEME_MS);
  perdeKosulu(() => !!M.benim && !!kaleBina(M.benim, kaleSvK(M.benim)));
  const kalelerHazir = () => window.BV_GERCEK !== undefined && !gelecek.size;
  perdeKosulu(kalelerHazir);
  yerlesimKosulu(kalelerHazir); // their pictures' widths decide how far they push each other aside
  gorunumKosulu(() => !yapilan && KAYNAK_RES.length === 3);
  const net = depo.oku("brenvald_net2") !== "0" && !HAFIF;
  if (!net) kaleBoy = Math.max(300, Math.min(760, Math.round(310 * M.gorus.dpr)));
  const al = async (is: SpriteIsi, yerlestir: (s: SpriteSonucu) => void, vardi = () => false, tam = true) => {
    yapilan++;
    const sonuc = await hazirla(is, tam).finally(() => yapilan--);
    if (!yapilan) isciBirak();
    for (const { resim, yarilar: kucukler } of Object.values(sonuc)) if (kucukler) yarilariVer(resim, kucukler);
    const eksikti = !vardi();
    if (perde()) yerlestir(sonuc); // nobody sees the halves, and the curtain waits for the own castle
    toplucaGoster(() => yerlestir(sonuc), eksikti);
  };
  // The own castle's picture comes first: the player looks for it, and from near. The others are as large as the first view
  // shows them, until it is complete, or as long as none of them was in view.
  const benim = kaleSvK({ seviye: BV.yukleOku().kale });
  yakinSv.add(benim);
  let buyuk = false;
  const buyukMu = (sv: number) => sv === benim || (buyuk && gorunenSv.has(sv));
  const adres = (sv: number) => `gorsel/${buyukMu(sv) ? "" : "ilk/"}kale-sv${sv}.webp`;
  /** Which picture a castle is to have: in the nearest view it takes four times the memory. */
  const hangi = (sv: number) => `${adres(sv)}|${yakinSv.has(sv)}`;
  const alinan = new Map<string, Promise<void>>();
  const kale = (sv: number) => {
    const no = hangi(sv);
    let is = alinan.get(no);
    if (!is) {
      gelecek.add(sv);
      const yerlestir = (s: SpriteSonucu) => {
        if (s[""] && (no === hangi(sv) || !KALE_SV.has(sv))) KALE_SV.set(sv, s[""]);
        gelecek.delete(sv);
      };
      is = al(
        { tur: "kale", adres: adres(sv), boy: kaleBoy },
        yerlestir,
        () => KALE_SV.has(sv) || !gorunenSv.has(sv),
        yakinSv.has(sv) || !buyukMu(sv),
      );
      alinan.set(no, is);
    }
    return is;
  };
  kaleAl = kale;
  // While nobody looks, only castles that are seen from near keep their full picture: the others' comes again when it is needed.
  uykudaBirak(() => {
    const onde = new Set(yakin() ? gorunen(M.ILCE, butunu(M.gorus), 0).map(kaleSvK) : []);
    for (const sv of yakinSv) {
      const s = KALE_SV.get(sv);
      const [yari, ...yarilar] = s?.yarilar ?? [];
      if (!s || !yari || onde.has(sv) || !buyukMu(sv)) continue;
      alinan.delete(hangi(sv));
      yakinSv.delete(sv);
      yarilariVer(yari, yarilar);
      KALE_SV.set(sv, { ...s, resim: yari, yarilar });
      if ("close" in s.resim) s.resim.close();
    }
    for (const s of KALE_SV.values()) {
      const boylar = [s.resim, ...(s.yarilar ?? [])];
      for (const [i, resim] of boylar.entries())
        resmiKaldir(resim, (yeni) => {
          boylar[i] = yeni;
          const [tam, ...yarilar] = boylar as [Resim, ...Resim[]];
          Object.assign(s, { resim: tam, yarilar });
          yarilariVer(tam, yarilar);
        });
    }
  });
  const ilk = kale(benim);
  // On its way while the worker starts, who finds it here.
  await fetch(adres(benim), { ...RESIM_ISTEGI, priority: "high" })
    .then((y) => y.blob())
    .catch(() => {});
  await ilk;
  await Promise.all(
    ["demirkan", "atessu", "gumus"].map((ad, tur) =>
      al({ tur: "maden", adres: `gorsel/ilk/maden-${ad}.webp`, boy: 220 }, (s) => {
        KAYNAK_RES[tur] = s[""];
      }),
    ),
  );
  await gorunumTam();
  buyuk = true;
  await Promise.all([
    al({ tur: "rozet", adres: "gorsel/rozetler.webp", boy: 160 }, (s) => Object.assign(ROZET, s)),
    ...KALE_SV_SIRA.map(kale),
  ]);
  if (KALE_SV.size < KALE_SV_SIRA.length)
    await al({ tur: "us", adres: "gorsel/us.webp", boy: 320 }, (s) => Object.assign(US, s));
  beklemeBitti();
}

/** Where a sprite with its ground goes, when its figure is w × h with the foot in the middle of the line y. */
export const spriteKutu = ({ gE, gB, gK }: Sprite, x: number, y: number, w: number, h: number) => ({
  x: x - (w * gE) / 2,
  y: y - h + h * gK,
  w: w * gE,
  h: h * gB,
});
