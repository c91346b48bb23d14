// Stands in for the phone app around the game: purchases, Google sign-in, notifications, updates, the back key. `npm run dev`
// shows it with a panel (`pano.ts`); the browser tests put the same function in front of a page.
import type { Kopru } from "../../harita/core/kopru";

export interface Cagri {
  ad: string;
  veri: unknown[];
}
/** How a purchase ends: paid; paid and reported twice; paid, but the game is gone; given up; refused by the store. */
type Odeme = "olur" | "iki" | "sonra" | "iptal" | "hata";
export interface Bellek {
  /** The game's copy of the account. */
  hesap: string;
  /** Paid and not yet consumed: the store reports them until the game has them credited. */
  alinan: { urun: string; jeton: string }[];
  bildirim: boolean;
  /** Installed from the game's own site, not from the store. */
  site: boolean;
  /** The store has a newer version. */
  yeniSurum: boolean;
  /** The microphone may be used. */
  mikrofon: boolean;
}
export interface Telefon {
  /** What the game asked for on this page, newest last. */
  cagrilar: Cagri[];
  /** What waits for the player's answer. */
  sorular: Set<"satinAl" | "googleGiris" | "siteGuncelle">;
  odeme(sonuc: Odeme): void;
  /** Chooses a Google account; without one the player closes the list. */
  google(eposta?: string): void;
  /** Progress of a download in percent; below 0 it failed. */
  ilerleme(yuzde: number): void;
  geri(): void;
  /** What becomes of the sound: "koptu", "atildi". */
  hat(durum: string): void;
  bellek: Bellek;
  sifirla(): void;
}
/** What the game publishes for the app. */
interface Oyun {
  bvGoogleSonuc?(sonuc: string): void;
  bvSatinGeldi?(urun: string, jeton: string): void;
  bvSatinHata?(kod: string): void;
  bvGuncelleme?(kod: number): void;
  bvGuncelIlerleme?(yuzde: number): void;
  bvGeri?(): boolean;
  bvSesOlay?(olay: object): void;
}
declare global {
  interface Window {
    telefon?: Telefon;
  }
}

/** Self-contained, because the browser tests hand its source to the page. */
export function telefonKur(): void {
  const BOS: Bellek = { hesap: "", alinan: [], bildirim: true, site: false, yeniSurum: false, mikrofon: true };
  // A phone forgets nothing when the game's store is emptied: so it can't live there.
  const cerezOku = <T>(ad: string, bos: T): T => {
    const metin = new RegExp(`(?:^|; )${ad}=([^;]*)`).exec(document.cookie)?.[1];
    return metin ? { ...bos, ...JSON.parse(decodeURIComponent(metin)) } : bos;
  };
  const cerezYaz = (ad: string, deger: object, omur = "") => {
    const metin = encodeURIComponent(JSON.stringify(deger));
    // biome-ignore lint/suspicious/noDocumentCookie: the game waits for the answer, the Cookie Store comes later
    document.cookie = `${ad}=${metin}; path=/; samesite=strict${omur}`;
  };
  const oku = () => cerezOku("telefon", BOS);
  const yaz = (yeni: Partial<Bellek>) => cerezYaz("telefon", { ...oku(), ...yeni }, "; max-age=31536000");

  const oyun = window as Oyun;
  const telefon: Telefon = {
    cagrilar: [],
    sorular: new Set(),
    odeme(sonuc) {
      telefon.sorular.delete("satinAl");
      if (sonuc === "iptal") return oyun.bvSatinHata?.("iptal");
      if (sonuc === "hata") return oyun.bvSatinHata?.("odeme:3");
      const alinan = { urun: istenen, jeton: `test-${crypto.getRandomValues(new Uint32Array(2)).join("-")}` };
      yaz({ alinan: [...oku().alinan, alinan] });
      for (let i = { olur: 1, iki: 2, sonra: 0 }[sonuc]; i > 0; i--) oyun.bvSatinGeldi?.(alinan.urun, alinan.jeton);
    },
    google(eposta) {
      telefon.sorular.delete("googleGiris");
      oyun.bvGoogleSonuc?.(eposta ? `test:${eposta}` : "hata:iptal");
    },
    ilerleme(yuzde) {
      if (yuzde < 0 || yuzde >= 100) telefon.sorular.delete("siteGuncelle");
      oyun.bvGuncelIlerleme?.(yuzde);
    },
    geri() {
      if (!oyun.bvGeri?.()) history.back();
    },
    hat(bag) {
      hatYaz(SESSIZ);
      oyun.bvSesOlay?.({ t: "durum", d: bag });
    },
    get bellek() {
      return oku();
    },
    set bellek(yeni) {
      yaz(yeni);
    },
    sifirla: () => yaz(BOS),
  };

  // The sound of a voice room is not heard here: the phone only says what it would say. Its connection outlives the pages,
  // and is the same for all of them.
  const SESSIZ = { bag: "yok", mik: false, ses: true };
  const hat = () => cerezOku("telefonHat", SESSIZ);
  const hatYaz = (yeni: Partial<typeof SESSIZ>) => cerezYaz("telefonHat", { ...hat(), ...yeni });
  let baglanti = 0;
  setInterval(() => {
    const { id } = JSON.parse(localStorage.brenvald_hesap ?? "{}");
    if (hat().bag === "bagli") oyun.bvSesOlay?.({ t: "konusan", ids: hat().mik ? [id] : [] });
  }, 2000);

  let istenen = "";
  // No `muzikArka` and no `klavyeBildirir`: an app that offers them plays the music and measures the keyboard itself.
  const uygulama: Kopru = {
    hesapGetir: () => oku().hesap,
    hesapSakla: (hesap) => yaz({ hesap }),
    googleGiris: () => void telefon.sorular.add("googleGiris"),
    satinAl(urun) {
      istenen = urun;
      telefon.sorular.add("satinAl");
    },
    satinBekleyen() {
      for (const { urun, jeton } of oku().alinan) oyun.bvSatinGeldi?.(urun, jeton);
    },
    satinTuket: (jeton) => yaz({ alinan: oku().alinan.filter((a) => a.jeton !== jeton) }),
    guncellemeBak: () => void setTimeout(() => oyun.bvGuncelleme?.(Number(oku().yeniSurum)), 300),
    guncelle() {},
    siteMi: () => oku().site,
    siteGuncelle: () => void telefon.sorular.add("siteGuncelle"),
    zamanla() {},
    titret() {},
    pgsBasarim() {},
    pgsSkor() {},
    yon() {},
    dilBildir() {},
    telBildirim: (bildirim) => yaz({ bildirim }),
    telBildirimAcik: () => oku().bildirim,
    sesGir() {
      hatYaz({ ...SESSIZ, bag: "baglaniyor" });
      clearTimeout(baglanti);
      baglanti = window.setTimeout(() => {
        hatYaz({ bag: "bagli" });
        oyun.bvSesOlay?.({ t: "durum", d: "bagli" });
      }, 500);
    },
    sesCik() {
      clearTimeout(baglanti);
      hatYaz(SESSIZ);
    },
    sesMik: (mik) => hatYaz({ mik }),
    sesRol() {},
    sesHoparlor: (ses) => hatYaz({ ses }),
    sesEngel() {},
    sesMikIzni: () => oku().mikrofon,
    sesMikIzniIste: () => void setTimeout(() => oyun.bvSesOlay?.({ t: "izin", v: oku().mikrofon }), 300),
    sesDurum: () => JSON.stringify(hat()),
  };
  window.BrenvaldApp = new Proxy(uygulama, {
    get(app, ad: keyof Kopru) {
      const islem = app[ad] as ((...a: unknown[]) => unknown) | undefined;
      if (typeof islem !== "function") return islem;
      return (...veri: unknown[]) => {
        telefon.cagrilar.push({ ad, veri });
        const sonuc = islem(...veri);
        dispatchEvent(new Event("telefon"));
        return sonuc;
      };
    },
  });
  window.telefon = telefon;
}
