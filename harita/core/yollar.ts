import { baglantiYok, hesapOku, soran } from "./baglanti";
import { BV } from "./bv";
import { sonucaDek, yanitaDek } from "./israr";
import { alarak, gerekli, hesapli, istek, paketli, sade, sessiz } from "./istek";
import { kanca } from "./kanca";
import { resimYaz } from "./sakli-kale";
import { EN_COK_MS } from "./sira";
import type { Devami, Govde, Istek, IttifakSirasi, OyuncuSirasi, SadeYol, Siralama, Yanit } from "./sozlesme";
import type { Durum, Ordu } from "./tipler";
import { depo, gunAnahtari, jeton, sayi, uyu } from "./yardimci";

const hesapYok = (): never => {
  throw new Error("hesap yok");
};
const hic = () => null;
const tam = (x: unknown) => Math.floor(sayi(Number(x)));
const idIle = (id: unknown) => ({ id: tam(id) });
const yanitBekleniyor = () => kanca("bvBilgi", "Bağlantı yok: yanıt bekleniyor");

// Marches and gathering

export const sunucuSefer = paketli(
  "POST /sefer",
  (
    hedefId: number,
    tur: Istek<"POST /sefer">["tur"],
    ordu: Ordu,
    dostlu?: boolean,
    koor?: string,
    ek: Pick<Istek<"POST /sefer">, "ada" | "kule" | "toplamaId" | "dem" | "ate" | "dilim" | "ik"> = {},
  ) => ({ hedefId, tur, ordu, dostlu: dostlu !== false, koor: koor ?? "", ...ek }),
);
// These two are for whoever else uses `BV`: the map asks in `marches/cagir.ts`, together with what the player pays.
export const sunucuSeferHiz = sessiz(
  sade("POST /sefer/hizlandir", (id: number) => ({ id })),
  {} as { tamam?: boolean; hata?: string },
);
export async function sunucuSeferIptal(id: number): Promise<{ tamam: boolean; hata?: string }> {
  try {
    const yanit = await istek("POST /sefer/iptal", { id });
    if (yanit.tamam) void BV.olayCek();
    return yanit;
  } catch (e) {
    return { tamam: false, hata: (e as Error).message || "bağlantı yok" };
  }
}
export const seferGiden = gerekli("GET /sefer/giden", hesapYok);

export async function toplamaBasla(kayit: Istek<"POST /toplama/basla">): Promise<Yanit<"POST /toplama/basla"> | null> {
  await BV.hesap().catch(hic);
  return hesapOku() && istek("POST /toplama/basla", kayit);
}
export function toplamaBitir(id: number, miktar: number, odul?: boolean | number): Promise<void> {
  return BV.madenBildir("bitir", { id, miktar, ...(odul && { odul: 1 }) });
}
export function toplamaKisalt(id: number, kalan: number): Promise<void> {
  return BV.madenBildir("kisalt", { id, kalan: Math.max(0, Math.round(sayi(kalan))) });
}
export const toplamalar = sade("GET /harita/toplamalar");

export const yuruyusBildir = sessiz(
  gerekli("POST /yuruyus", hic, (kayit: Istek<"POST /yuruyus">) => kayit),
  null,
);
export async function yuruyusBitir(id: number): Promise<Yanit<"POST /yuruyus/bitir"> | null> {
  return id && hesapOku() ? istek("POST /yuruyus/bitir", { id }).catch(hic) : null;
}
/** For whoever else uses `BV`: the map asks in `marches/diger.ts`, without the account's key. */
export const yuruyuslerAl = sessiz(
  alarak(sade("GET /harita/yuruyusler"), (y) => y.liste ?? []),
  null,
);

// The map

type Konum = { x: number; y: number };
const kendiKalem = ({ kaleler = [] }: Yanit<"GET /harita/kaleler">): Konum | null => {
  const kale = kaleler.find((k) => String(k.id) === String(BV.benimId()));
  if (kale?.x == null) return null;
  const [x, y] = [Number(kale.x), Number(kale.y)];
  return x || y ? { x, y } : null;
};

export const gercekKaleler = alarak(hesapli("GET /harita/kaleler"), ({ kaleler = [] }) =>
  kaleler.filter((k) => String(k.id) !== String(BV.benimId())),
);
export async function sunucuKonum(): Promise<Konum | null> {
  return hesapOku() && istek("GET /harita/kaleler").then(kendiKalem, hic);
}
/** Unlike `sunucuKonum` it tells a castle that has no place from a server that gave no answer. */
export async function sunucuKonumKesin(kati?: boolean): Promise<Konum | { yok: true }> {
  if (hesapOku()) return kendiKalem(await istek("GET /harita/kaleler")) ?? { yok: true };
  return kati ? hesapYok() : { yok: true };
}
export const kuleler = alarak(sade("GET /harita/kuleler"), (y) => y.kuleler ?? []);
export const amblemlerAl = sade("GET /harita/amblemler");
export const isaretlerAl = sade("GET /harita/isaretler");
export const etkinlikler = alarak(sade("GET /harita/etkinlik"), (y) => y.etkinlikler ?? []);
export const etkinlikSaldir = sade("POST /etkinlik/saldir", (id: number, ordu: Ordu) => ({ id, ordu }));
export const etkinlikToplu = sade("POST /etkinlik/toplu", (id: number, dk: number, tid: number, ordu: Ordu) => ({
  id,
  dk,
  tid,
  ordu,
}));
export const yaratikEtk = alarak(sade("GET /yaratik-etk"), (y) => y.liste ?? []);

// Rallies

export const topluListe = gerekli("GET /toplu", () => ({ liste: [] as Yanit<"GET /toplu">["liste"] }));
type TopluIsleri = {
  [I in Devami<"POST /toplu/">]: (govde: Istek<`POST /toplu/${I}`>) => Promise<Yanit<`POST /toplu/${I}`>>;
};
const TOPLU: TopluIsleri = {
  ac: paketli("POST /toplu/ac", (govde: Istek<"POST /toplu/ac">) => govde),
  katil: paketli("POST /toplu/katil", (govde: Istek<"POST /toplu/katil">) => govde),
  ayril: hesapli("POST /toplu/ayril", (govde: Istek<"POST /toplu/ayril">) => govde),
  iptal: hesapli("POST /toplu/iptal", (govde: Istek<"POST /toplu/iptal">) => govde),
};
export function topluSunucu<I extends keyof TopluIsleri>(
  islem: I,
  govde: Istek<`POST /toplu/${I}`>,
): Promise<Yanit<`POST /toplu/${I}`>> {
  return TOPLU[islem](govde);
}

// Farms and islands

export const ciftlikDurum = sade("GET /ciftlik");
export const ciftlikTopla = paketli("POST /ciftlik/topla", (bina?: number) => ({ bina: bina ?? -1 }));
export const ciftlikYukselt = paketli("POST /ciftlik/yukselt", (bina: number, sv?: number) => ({ bina, sv }));
export const ciftlikGecis = paketli("POST /ciftlik/gecis");
export const adaDurum = hesapli("GET /ada");
export const adaListe = sade("GET /harita/adalar");
export const adaKur = paketli("POST /ada/kur", (no: number, x: number, y: number) => ({ no, x, y }));
export const adaTasi = paketli("POST /ada/tasi", (no: number, x: number, y: number) => ({ no, x, y }));
export const adaGec = paketli("POST /ada/gec", (no?: number) => ({ no: no ?? 0 }));
export const adaIsimYaz = paketli("POST /ada/isim", (no: number, isim: string) => ({ no, isim }));
export const adaTopla = paketli("POST /ada/topla", (no: number) => ({ no }));
export const adaYukselt = paketli("POST /ada/yukselt", (no: number, bina: number, sv?: number) => ({ no, bina, sv }));
export const adaAktar = paketli("POST /ada/aktar", (no: number) => ({ no }));

// Support troops

export const destekListe = sade("GET /destek");
export const destekGeri = sade("POST /destek/geri", (govde: Istek<"POST /destek/geri">) => govde);
export const destekKapAl = sade("GET /destek/kap", (hedef: number) => ({ hedef }));

// Alliance, help and gifts

type IttifakIslemi = Devami<"POST /ittifak/", SadeYol>;
/** Without an operation the own alliance, and those that can be joined. */
export function ittifakSunucu(): Promise<Yanit<"GET /ittifak">>;
export function ittifakSunucu<I extends IttifakIslemi>(
  islem: I,
  ...govde: Govde<`POST /ittifak/${I}`>
): Promise<Yanit<`POST /ittifak/${I}`>>;
export async function ittifakSunucu<I extends IttifakIslemi>(islem?: I, ...govde: Govde<`POST /ittifak/${I}`>) {
  if (islem) return BV.ikIs(islem, ...govde);
  await BV.hesap();
  return istek("GET /ittifak");
}
/** One of the alliance's operations, by how its path goes on. */
export function ikIs<I extends IttifakIslemi>(
  islem: I,
  ...govde: Govde<`POST /ittifak/${I}`>
): Promise<Yanit<`POST /ittifak/${I}`>> {
  return BV.api(`/ittifak/${islem}`, ...govde);
}
export async function ikOku<I extends Devami<"GET /ittifak/">>(ad: I): Promise<Yanit<`GET /ittifak/${I}`>> {
  await BV.hesap();
  return istek(`GET /ittifak/${ad}`);
}
// What costs something is for whoever else uses `BV`: the alliance's windows ask in `ittifak/odeme.ts`, together with what is paid.
export const ikKur = paketli("POST /ittifak/kule");
export const ikAmbar = paketli("POST /ittifak/ambar", (dem: number, ate: number) => ({ dem, ate }));
export const ikKalkan = paketli("POST /ittifak/kalkan");
export const ikKalkanBoz = paketli("POST /ittifak/kalkan-boz");
export const ikBagis = paketli("POST /ittifak/bagis", (dem: number, ate: number) => ({ dem, ate }));
export function amblemSrc(kod: string): string {
  return BV.IK_AMBLEM.some((k) => k === kod) ? `gorsel/ik/${kod}.webp` : "";
}

type Yardim = Istek<"POST /yardim/iste">;
export const yardimIste = paketli(
  "POST /yardim/iste",
  (tur: Yardim["tur"], kod: string, toplamSn: number, kalanSn: number) => ({ tur, kod, toplamSn, kalanSn }),
);
export const yardimListe = hesapli("POST /yardim/liste", () => ({ tuket: 1 as const }));
export const yardimEt = hesapli("POST /yardim/et", () => ({}));

type Hediye = Istek<"POST /hediye/gonder">;
export async function hediyeGonder(
  alici: number,
  elmas: Hediye["elmas"],
  kanal: Hediye["kanal"],
): Promise<Yanit<"POST /hediye/gonder">> {
  await BV.hesap();
  const govde = { alici, elmas, kanal };
  const ver = async () => {
    const yanit = await istek("POST /hediye/gonder", govde);
    await BV.olayCek(); // the price: the giver's window waits for it, and giving anew is the same gift until then
    return yanit;
  };
  return sonucaDek("/hediye/gonder", govde, ver, {
    once: () => BV.sonKayit(), // the server decides by the gems that it knows of
    koptu: yanitBekleniyor,
  });
}
export const hediyeGecmis = hesapli("GET /hediye/gecmis");

const bugunGonderilen = (d: Durum) => (d.gonderi?.gun === gunAnahtari() ? sayi(d.gonderi.top) : 0);
/** What may still be sent to alliance members today. */
export function gonderKalan(d: Durum): number {
  return Math.max(0, BV.IK.gonder - bugunGonderilen(d));
}
/** Books a sending; one that comes back is negative, and earns nothing when it comes back on another day. */
export function gonderYaz(d: Durum, miktar: number): void {
  d.gonderi = { gun: gunAnahtari(), top: Math.max(0, bugunGonderilen(d) + sayi(miktar)) };
}

// Chat, messages and translation

export const sohbetAl = sade("GET /sohbet");
type Kanal = Istek<"POST /sohbet">["kanal"];
/** Whoever sends a line again later brings its key. */
export const sohbetGonder = sade("POST /sohbet", (kanal: Kanal, yazi: string, ik?: string) => ({
  kanal,
  yazi,
  ...(ik && { ik }),
}));
export const mesajAl = sade("GET /mesaj");
export const mesajSil = sade("POST /mesaj/sil", (kim: number) => ({ kim }));
export const mesajGonder = sade("POST /mesaj", (kimeId: number, yazi: string, ik?: string) => ({
  kimeId,
  yazi,
  ...(ik && { ik }),
}));

/** Translations that this screen already has: "en|Merhaba". */
export const CEV: Record<string, Yanit<"POST /ceviri">> = {};
export function cevirDil(): string {
  return depo.oku("brenvald_dil") || "tr";
}
export async function cevir(metin: string, dil: string = BV.cevirDil()): Promise<Yanit<"POST /ceviri">> {
  const anahtar = `${dil}|${metin}`;
  BV.CEV[anahtar] ??= await istek("POST /ceviri", { metin, hedef: dil });
  return BV.CEV[anahtar];
}

// Rewards for being there: achievements, the login series, the VIP day

export const basarimListe = hesapli("POST /basarim/liste", () => ({}));
export const basarimAl = paketli("POST /basarim/al", (kod: string, kademe: number) => ({ kod, kademe }));
export const girisDurum = sade("GET /giris/durum");
export const girisAl = paketli("POST /giris/odul");
export const vipGunluk = paketli("POST /vip/gunluk");

// Reports, rankings and other players

export const raporOku = hesapli("GET /rapor", idIle);
/** By power, or by what `tur` says. */
export function siralama(tur: "ittifak"): Promise<Siralama<IttifakSirasi>>;
export function siralama(tur?: string): Promise<Siralama<OyuncuSirasi>>;
export async function siralama(tur?: string): Promise<Yanit<"GET /siralama">> {
  await BV.hesap();
  return istek("GET /siralama", tur === "oldurme" || tur === "ittifak" ? { tur } : {});
}
export const oyuncuGuc = alarak(
  sade("GET /siralama", (hid: number) => ({ hid })),
  (y) => y.hedef,
);
export const oyuncuKart = sade("GET /oyuncu/kart", idIle);
export const oyuncuEkipman = sade("GET /oyuncu/ekipman", idIle);
export const kaleOzet = sade("GET /kale/ozet", idIle);
export const takipDurum = sade("GET /takip/durum", idIle);
export const takipListe = sade("GET /takip");
export const takipEt = sade("POST /takip", (id: number, ac: boolean) => ({ id: tam(id), ac }));
export async function oldurmeBildir(n: number): Promise<void> {
  await BV.api("/oldurme", { n: Math.round(sayi(n)) }).catch(hic);
}

// Pictures

export function resimUrl(ad: string): string {
  return /^[a-z0-9-]{3,60}\.jpg$/.test(ad) ? `${BV.API}/resim/${ad}` : "";
}
export function benimResim(): string {
  return depo.oku("brenvald_resim") ?? "";
}
/** Sends a new own picture and keeps the name that the server gives it. */
async function resimDegistir<Y>(gonder: () => Promise<Y>, ad: (yanit: Y) => string): Promise<Y> {
  await BV.hesap();
  const benim = soran();
  const yanit = await gonder();
  if (benim()) resimYaz(ad(yanit));
  kanca("bvKaleOdulBak");
  return yanit;
}
export function resimYukle(veri: string): Promise<Yanit<"POST /resim">> {
  return resimDegistir(
    () => istek("POST /resim", { veri }),
    (y) => y.dosya,
  );
}
export function resimAvatar(kod: Istek<"POST /resim/avatar">["kod"]): Promise<Yanit<"POST /resim/avatar">> {
  return resimDegistir(
    () => istek("POST /resim/avatar", { kod }),
    (y) => y.resim,
  );
}
export async function resimSil(): Promise<Yanit<"POST /resim/sil">> {
  const yanit = await istek("POST /resim/sil");
  resimYaz("");
  return yanit;
}
export const resimSikayet = sade("POST /resim/sikayet", (hedefId: number) => ({ hedefId }));

// The account's flag, the game's staff

export const ulkeYaz = sade("POST /hesap/ulke", (ulke: string) => ({ ulke: String(ulke ?? "") }));
export const destekYaz = hesapli("POST /destek", (yazi: string) => ({ yazi }));
export const destekBenim = sade("GET /destek/benim");
/** The staff's deeds that are on their way: nothing is shown before it is known what became of them. */
let belirsiz: Promise<unknown> = Promise.resolve();
/** The administration console: reads without a body, acts with one. A read may bring its query in the address. */
export function yonetim<I extends Devami<"GET /yonetim/">>(
  islem: I | `${I}?${string}`,
): Promise<Yanit<`GET /yonetim/${I}`>>;
export function yonetim<I extends Devami<"POST /yonetim/">>(
  islem: I,
  govde: Istek<`POST /yonetim/${I}`>,
): Promise<Yanit<`POST /yonetim/${I}`>>;
export async function yonetim(islem: string, govde?: unknown): Promise<unknown> {
  const yol = `/yonetim/${islem}`;
  await Promise.race([belirsiz, uyu(EN_COK_MS).then(() => Promise.reject(baglantiYok()))]);
  if (!govde) return istek(`GET ${yol}` as "GET /yonetim/ayarlar");
  const ik = jeton();
  let giden: object = { ik, ...(govde as object) };
  const iste = () => istek(`POST ${yol}` as "POST /yonetim/ayar", giden as Istek<"POST /yonetim/ayar">);
  const is = yanitaDek(iste, () => {
    giden = { ik, vazgec: 1 }; // was it done? If not, it stays undone: he may decide anew, here or on another device
    yanitBekleniyor();
  });
  belirsiz = Promise.all([belirsiz, is.catch(hic)]);
  const yanit = await is;
  if ("tamam" in yanit) throw new Error("İşlem yapılamadı");
  return yanit;
}
