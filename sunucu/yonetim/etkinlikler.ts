// Events that the staff starts: a monster on the map, and days on which creatures of one level leave gifts.
import { adet, arasi, kepHaftasi, tr } from "../../harita/core/yardimci";
import type { Dunya } from "../dunya";
import { yoneticiMi } from "../hesap/yonetici";
import { BV } from "../kural";
import type { Oyuncu, YaratikEtkK } from "../tipler";
import { canavardanEnCok, canavarSuruyor, yaratikSuruyor, yaratiktanEnCok } from "../yeryuzu/etkinlik";
import { haritada, tasinabilir, yerUygun } from "../yeryuzu/yer";
import { Ret, SAAT, temizYazi } from "../yol";
import { herkese, oyunAlicilari } from "./dagitim";
import { kaynakOku } from "./hediye";
import { satirliYazi, sozu } from "./iletisim";
import { noOku, yonetimOku, yonetimYap } from "./kapi";

const CAN = 30_000_000;
/** A monster belongs to no alliance: it needs a place that is free for everybody, at sea too. */
const HICKIMSE = { id: 0, x: 0, ittifak: 0 };
const EN_UZUN_SAAT = 90 * 24;
const GORUNEN = 50;
/** Which monster is weak against whom. */
const ZAYIF = { "hidra-mavi": "ari", "hidra-kizil": "gergedan", cerber: "at" } as const;
const gorseli = (x: unknown): keyof typeof ZAYIF | undefined =>
  (Object.keys(ZAYIF) as (keyof typeof ZAYIF)[]).find((k) => k === x);

/** Every kind is there, if only with 0. */
const odulu = (g: Record<string, unknown>) => ({
  ...{ dem: 0, ate: 0, gum: 0, elmas: 0 },
  ...kaynakOku(g).delta,
  kep: Math.min(1000, adet(g.kep)),
});
/** What one of it costs in the shop, in gems. */
function fiyati(k: string): number {
  const u = BV.URUN.find((x) => x.k === k)!;
  return (u.tamFiyat ?? u.fiyat) / (u.ver?.[1] ?? 1);
}
/**
 * In a week a moderator's events can bring each player as much as the largest pack of the shop costs, or he would give his
 * friends everything. `kez`: how many rewards of this one a player can get.
 */
function sinirdaTut(h: Oyuncu, odul: ReturnType<typeof odulu> & { dtAdet?: number; dtSv?: number }, kez: number): void {
  if (yoneticiMi(h)) return;
  const { elmas, dem, ate, gum, kep, dtAdet = 0, dtSv = 1 } = odul;
  const kaynak = dem * fiyati("kdem") + ate * fiyati("kate") + gum * fiyati("kgum");
  const deger = Math.ceil(kez * (elmas + kaynak + kep * fiyati("kep") + dtAdet * fiyati(`dt${dtSv}`)));
  const enCok = Math.max(...BV.PAKET.map(BV.paketTamFiyat));
  const hafta = kepHaftasi();
  const verilen = h.odul.etkinlik?.h === hafta ? h.odul.etkinlik.n : 0;
  if (verilen + deger > enCok)
    throw new Ret(
      409,
      `Bu etkinlik bir oyuncuya ${tr(deger)} Elmas değerinde ödül kazandırabilir: haftalık sınırın ${tr(enCok)}, kalan ${tr(enCok - verilen)}`,
    );
  h.odul.etkinlik = { h: hafta, n: verilen + deger };
}
const sifir = (o: object): boolean => !Object.values(o).some(Boolean);
const bitisi = (saat: number): number => Date.now() + Math.min(EN_UZUN_SAAT, saat) * SAAT;

function yaratikOdulu({ kep, dtAdet, dtSv, elmas, dem, ate, gum }: YaratikEtkK["odul"]): string {
  const adlar: [number, string][] = [
    [kep, "Kara Elmas"],
    [dtAdet, `Mücevher Sv ${dtSv}`],
    [elmas, "Elmas"],
    [dem, "Demir"],
    [ate, "Lav"],
    [gum, "Gümüş"],
  ];
  return adlar.flatMap(([n, ad]) => (n ? `${tr(n)} ${ad}` : [])).join(" + ");
}
/** Tells whoever has started it how it went. */
export function yaratikRaporu(dunya: Dunya, y: YaratikEtkK): void {
  dunya.yaratikEtkler.set(y.id, { ...y, raporlu: true });
  const h = dunya.oyuncular.get(y.baslatan ?? 0);
  const kisi = Object.keys(y.alanlar).length;
  const govde = `Sv ${y.sv} yaratıklar: ${tr(y.verilen)} / ${tr(y.sinir)} hediye ${tr(kisi)} oyuncuya çıktı.`;
  if (h) dunya.olayEkle(h, { tip: "posta", posta: { baslik: "🎁 Yaratık Etkinliği bitti", govde, tur: "brenvald" } });
}
/** When its report is due. */
export const yaratikVadesi = (y: YaratikEtkK): number | undefined =>
  y.raporlu || y.baslatan === undefined ? undefined : y.verilen >= y.sinir ? 0 : y.bitis;

export const ETKINLIKLER = {
  ...yonetimOku("GET /yonetim/etkinlikler", "etkinlik", (_h, _g, { dunya }) => {
    const simdi = Date.now();
    const liste = [...dunya.etkinlikler.values()].reverse();
    return {
      etkinlikler: liste
        .sort((a, b) => Number(canavarSuruyor(b, simdi)) - Number(canavarSuruyor(a, simdi)))
        .slice(0, GORUNEN)
        .map((e) => {
          const { id, ad, x, y, hak, dem, ate, gum, elmas, kep } = e;
          const vuranlar = Object.values(e.vuranlar);
          const vurus = vuranlar.reduce((t, { n }) => t + n, 0);
          const sayilar = { oyuncu: vuranlar.length, vurus, kalanMs: Math.max(0, e.bitis - simdi) };
          return { id, ad, aktif: canavarSuruyor(e, simdi), x, y, hak, dem, ate, gum, elmas, kep, ...sayilar };
        }),
    };
  }),
  ...yonetimYap("POST /yonetim/etkinlik", "etkinlik", (h, g, { dunya }) => {
    const ad = temizYazi(g.ad, 40);
    const gorsel = gorseli(g.gorsel);
    const [x, y, hak, saat] = [g.x, g.y, g.hak, g.saat].map(Number) as [number, number, number, number];
    if (ad.length < 2 || !gorsel || !Number.isFinite(x + y) || !(hak >= 1) || !(saat >= 1))
      throw new Ret(400, "Ad, koordinat, hak ve süre gerekli");
    const odul = odulu(g);
    if (sifir(odul)) throw new Ret(400, "En az bir ödül yaz");
    if (!haritada(x, y)) throw new Ret(400, "Koordinat haritanın dışında");
    if (!yerUygun(dunya, HICKIMSE, x, y)) throw new Ret(409, "Burada bir kale var");
    if (!tasinabilir(dunya, HICKIMSE, x, y)) throw new Ret(409, "Burası dolu, başka bir yer seç");
    sinirdaTut(h, odul, canavardanEnCok(hak));
    const id = dunya.no("etkinlik");
    const kayit = {
      id,
      ad,
      gorsel,
      x,
      y,
      zayif: ZAYIF[gorsel],
      can: adet(g.can) || CAN,
      hasar: 0,
      hak: Math.floor(hak),
    };
    dunya.etkinlikler.set(id, { ...kayit, baslatan: h.id, ...odul, bitis: bitisi(saat), vuranlar: {}, toplular: [] });
    return { yanit: {}, ne: "Etkinlik başladı", ayrinti: `${ad} · ${BV.koorGos(x, y)} · ${tr(saat)} saat` };
  }),
  ...yonetimYap("POST /yonetim/etkinlik-kapat", "etkinlik", (_h, g, { dunya }) => {
    const e = dunya.etkinlikler.get(noOku(g.id));
    const simdi = Date.now();
    if (!e || !canavarSuruyor(e, simdi)) throw new Ret(409, "Etkinlik bitti");
    dunya.etkinlikler.set(e.id, { ...e, bitis: simdi });
    return { yanit: {}, ne: "Etkinlik kapatıldı", ayrinti: e.ad };
  }),

  ...yonetimOku("GET /yonetim/yaratik-etkler", "etkinlik", (_h, _g, { dunya }) => {
    const simdi = Date.now();
    return {
      liste: [...dunya.yaratikEtkler.values()]
        .reverse()
        .sort((a, b) => Number(yaratikSuruyor(b, simdi)) - Number(yaratikSuruyor(a, simdi)))
        .slice(0, GORUNEN)
        .map((y) => {
          const { id, sv, oran, verilen, sinir, kisiHak, odul } = y;
          const kisi = Object.keys(y.alanlar).length;
          const kalanMs = Math.max(0, y.bitis - simdi);
          return { id, aktif: yaratikSuruyor(y, simdi), sv, oran, verilen, sinir, kisi, kisiHak, kalanMs, odul };
        }),
    };
  }),
  ...yonetimYap("POST /yonetim/yaratik-etk", "etkinlik", (h, g, { dunya }) => {
    const [sv, oran, sinir, saat] = [g.sv, g.oran, g.sinir, g.saat].map(Number) as [number, number, number, number];
    if (!sv || !oran || !(sinir >= 1) || !(saat >= 1))
      throw new Ret(400, "Seviye, oran, hediye sayısı ve süre gerekli");
    if (!Number.isInteger(sv) || sv < 1 || sv > 30 || oran < 1 || oran > 100)
      throw new Ret(400, "Seviye 1 ile 30, oran 1 ile 100 arası olmalı");
    const odul = { ...odulu(g), dtAdet: Math.min(1000, adet(g.dtAdet)), dtSv: arasi(adet(g.dtSv), 1, 5) };
    const yazi = yaratikOdulu(odul);
    if (!yazi) throw new Ret(400, "En az bir ödül gir");
    const id = dunya.no("yaratiketk");
    const sayilar = { sv, oran, kisiHak: adet(g.kisiHak), sinir: Math.floor(sinir), verilen: 0 };
    sinirdaTut(h, odul, yaratiktanEnCok(sayilar, Math.min(EN_UZUN_SAAT, saat)));
    dunya.yaratikEtkler.set(id, { id, baslatan: h.id, odul, ...sayilar, bitis: bitisi(saat), alanlar: {} });
    const mesaj = satirliYazi(g.mesaj, 400);
    const govde = `Sv ${sv} yaratıkları yen: %${tr(oran)} şansla hediye çıkar.\nHediye: ${yazi}`;
    const posta = {
      baslik: "🎁 Yaratık Etkinliği başladı",
      govde: [sozu(mesaj), govde].filter(Boolean).join("\n"),
      tur: "brenvald",
      z: Date.now(),
    };
    herkese(dunya, oyunAlicilari(dunya), () => ({ tip: "posta", posta }));
    return {
      yanit: {},
      ne: "Yaratık Etkinliği başladı",
      ayrinti: [`Sv ${sv} · %${tr(oran)} · ${tr(sinir)} hediye · ${yazi}`, sozu(mesaj)].filter(Boolean).join(" · "),
    };
  }),
  ...yonetimYap("POST /yonetim/yaratik-etk-kapat", "etkinlik", (_h, g, { dunya }) => {
    const y = dunya.yaratikEtkler.get(noOku(g.id));
    const simdi = Date.now();
    if (!y || !yaratikSuruyor(y, simdi)) throw new Ret(409, "Etkinlik bitti");
    dunya.yaratikEtkler.set(y.id, { ...y, bitis: simdi });
    return { yanit: {}, ne: "Yaratık Etkinliği kapatıldı", ayrinti: `Sv ${y.sv}` };
  }),
};
