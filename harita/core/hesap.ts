import { baglantiYok, epostaYaz, hesapOku, type IstekHatasi, soran } from "./baglanti";
import { BV } from "./bv";
import { hesapYaz } from "./dil";
import { yuklemedenBeri } from "./durum-paketi";
import { googleSor } from "./google";
import { istek } from "./istek";
import { kuyrukDegistir } from "./kazanc-kuyrugu";
import { kopruVar, telefonBiraksin } from "./kopru";
import { ayrildiMi, hesaptanAyril, kaleYok, yeniNesil } from "./nesil";
import { retYazisi } from "./retler";
import { HESAP_ANAHTARLARI } from "./saklanan";
import { kaleEksik, kaleYerlestir, resimYaz } from "./sakli-kale";
import type { Hesap, KaleDurumu, Yanit } from "./sozlesme";
import { depo, jeton, nesneMi, oturumDepo } from "./yardimci";

/** Puts another account, and its castle, in the place of the present one. */
export function hesapUygula(
  kayit: { hesap: Hesap; durum?: unknown } & Partial<Pick<KaleDurumu, "x" | "y" | "sira">>,
): boolean {
  const yeni = kayit?.hesap;
  if (!yeni?.anahtar) return false;
  const eski = hesapOku();
  yeniNesil(); // from here on this page saves nothing of the old castle
  if (String(eski?.id) !== String(yeni.id)) {
    kuyrukDegistir(eski?.id, yeni.id);
    depo.sil(...HESAP_ANAHTARLARI);
    telefonBiraksin();
  }
  const { id, anahtar, eposta } = yeni;
  const tamam = hesapYaz(JSON.stringify({ id, anahtar, eposta })) && depo.yaz("brenvald_olay", "0");
  kaleYerlestir(kayit as Partial<KaleDurumu>);
  if (!nesneMi(kayit.durum) || depo.oku("brenvald_kale") === null) kaleYok(anahtar);
  BV.oturumYenile();
  hesapOku(); // gives the phone app its copy
  return tamam;
}

function girisUygula({ id, anahtar, eposta, kale }: Yanit<"POST /hesap/giris">): void {
  if (!anahtar) throw baglantiYok();
  const { durum = null, x = null, y = null, resim, sira } = kale ?? {};
  if (!BV.hesapUygula({ hesap: { id, anahtar, eposta }, durum, x, y, sira }))
    throw new Error("Hesap bu telefona kaydedilemedi: telefonda yer aç ve yeniden dene");
  resimYaz(resim);
  oturumDepo.sil(DILEK);
}
const DILEK = "brenvald_giris_ik";
/** What each request for a login tells of this phone. However often its player tries until he is in, it is one wish. */
function telefondaki() {
  const dilek = oturumDepo.oku(DILEK) ?? jeton();
  oturumDepo.yaz(DILEK, dilek);
  return { dilek, ...(!kaleEksik() && { id: hesapOku()?.id, gecen: yuklemedenBeri() }) };
}
export async function hesapGiris(eposta: string, sifre: string): Promise<Yanit<"POST /hesap/giris">> {
  const yanit = await istek("POST /hesap/giris", { eposta, sifre, ...telefondaki() });
  girisUygula(yanit);
  return yanit;
}

/** Registers the castle. A reply with `dogrulama` means that a code was mailed, and `hesapDogrula` follows. */
export async function hesapBagla(eposta: string, sifre: string): Promise<Yanit<"POST /hesap/bagla">> {
  await BV.hesap();
  const benim = soran();
  const yanit = await istek("POST /hesap/bagla", { eposta, sifre });
  if ("dogrulama" in yanit && yanit.dogrulama) return yanit;
  if (!("eposta" in yanit) || !yanit.eposta) throw baglantiYok();
  if (benim()) epostaYaz(yanit.eposta);
  return yanit;
}
export async function hesapDogrula(kod: string): Promise<Yanit<"POST /hesap/dogrula">> {
  const benim = soran();
  const yanit = await istek("POST /hesap/dogrula", { kod: String(kod).trim() });
  if (!yanit.tamam) throw new Error(yanit.hata || retYazisi("kodYanlis"));
  if (benim()) epostaYaz(yanit.eposta);
  return yanit;
}

export function sifreIste(eposta: string): Promise<Yanit<"POST /hesap/sifre-iste">> {
  return istek("POST /hesap/sifre-iste", { eposta });
}
/** The new password that holds already, or may: its answer got lost. Sent again, because the login failed, its used code is refused. */
let tutan = "";
export async function sifreYeni(eposta: string, kod: string, sifre: string): Promise<Yanit<"POST /hesap/sifre-yeni">> {
  const bu = `${eposta}|${sifre}`;
  const yanit = await istek("POST /hesap/sifre-yeni", { eposta, kod: String(kod).trim(), sifre }).catch((e) => {
    if ((e as IstekHatasi).ag) tutan = bu;
    throw e;
  });
  if ("tamam" in yanit && yanit.tamam) {
    tutan = bu;
    return yanit;
  }
  const tutuyor = () =>
    istek("POST /hesap/giris", { eposta, sifre, ...telefondaki() }).then(
      (y) => !!y.anahtar,
      () => false,
    );
  if (bu === tutan && (await tutuyor())) return { tamam: true };
  throw new Error(("hata" in yanit && yanit.hata) || retYazisi("kodYanlis"));
}

export function googleVar(): boolean {
  return kopruVar("googleGiris");
}
/**
 * Registers the castle with a Google account, or changes to the one that this Google account already has; `gecsinMi` is asked
 * before an unregistered one is given up for it. With `giris` it only does the latter.
 */
export async function googleKaydol(
  gecsinMi?: () => Promise<boolean>,
  giris = false,
): Promise<Yanit<"POST /hesap/google">> {
  const idToken = await googleSor();
  let ret: IstekHatasi | undefined;
  await BV.hesap().catch((e: IstekHatasi) => {
    if (e.kod !== 429) throw e;
    ret = e; // his neighbours have opened too many: who has a castle needs none
  });
  await Promise.all([BV.sonKayit(), BV.satinSonu()]); // the Google account may bring another castle
  const benim = soran();
  const kaybolur = !BV.hesapEposta() && (kaleEksik() || depo.oku("brenvald_kale") !== null);
  const sor = kaybolur ? gecsinMi : undefined;
  const gonder = (ek?: { sor: 1 }) =>
    istek("POST /hesap/google", { idToken, ...(giris && { giris }), ...telefondaki(), ...ek }).catch(
      (e: IstekHatasi) => {
        throw (e.kod === 404 && !giris && ret) || e; // it has none to open, and there is none to register
      },
    );
  // A login ends the game on the phone that has the other castle: it waits for the player's yes.
  let yanit = await gonder(sor && { sor: 1 });
  if (sor && "durum" in yanit) {
    if (!(await sor())) throw new Error("iptal");
    if (!yanit.anahtar) yanit = await gonder();
  }
  if ("durum" in yanit) {
    if (!yanit.anahtar) throw baglantiYok();
    girisUygula(yanit);
  } else if (!yanit.eposta) throw baglantiYok();
  else if (benim()) epostaYaz(yanit.eposta);
  return yanit;
}

/** The account's castle as the server keeps it. */
export async function ben(): Promise<Yanit<"GET /ben">> {
  if (!hesapOku()) throw new Error("hesap yok");
  return istek("GET /ben");
}

/** Tells the server that this device leaves the account; from now on the page saves and uploads nothing. */
export async function hesapCikis(): Promise<boolean | undefined> {
  hesaptanAyril();
  if (!hesapOku()) return undefined;
  try {
    await istek("POST /hesap/cikis", undefined, { keepalive: true });
    return true;
  } catch {
    return false;
  }
}
/** When the answer to it got lost, the account may be gone all the same: its dead key can still ask for that. */
async function silindiMi({ ag, kod }: IstekHatasi): Promise<boolean> {
  if (!ag && kod !== 401) return false;
  return istek("GET /hesap/durum").then(
    (d) => d.var === false,
    () => false,
  );
}
export async function hesapSil(): Promise<Yanit<"POST /hesap/sil">> {
  const yanit = await istek("POST /hesap/sil", { onay: "SIL" }).catch(async (e: IstekHatasi) => {
    if (await silindiMi(e)) return {};
    throw e;
  });
  hesaptanAyril();
  return yanit;
}

/** The registered e-mail address, "" for a nameless account. */
export function hesapEposta(): string {
  return hesapOku()?.eposta ?? "";
}
/** Whether this screen was loaded for another account than the one that the device has now. */
export function hesapDegisti(): boolean {
  if (typeof window === "undefined") return false;
  if (ayrildiMi() || BV.oturumEski()) return true;
  const id = hesapOku()?.id;
  window.BV_YUKLU_HESAP ??= id;
  return String(window.BV_YUKLU_HESAP) !== String(id);
}
