import { hesapOku, soran, sunucuIstek } from "./baglanti";
import { BV } from "./bv";
import { durumPaketiKur } from "./durum-paketi";
import { duzeltUygula } from "./duzelt";
import { kanca, kancaVar } from "./kanca";
import { ayrildiMi } from "./nesil";
import { durumYerlestir, KALE_ANAHTARLARI, konumYaz } from "./sakli-kale";
import type { KaleCevabi } from "./sozlesme";
import { adTemizle, depo, nesneMi } from "./yardimci";

/** Browsers let a request outlive its page only below 64 kB. */
const CANLI_BAYT = 60_000;

let bekleyen: ReturnType<typeof setTimeout> | undefined;
let ucus: Promise<boolean> | undefined;
let sonYanit = 0;

/** The server replaces the whole castle; the page starts again with it. */
function sifirla({ t, durum }: NonNullable<KaleCevabi["sifir"]>): void {
  depo.sil(...KALE_ANAHTARLARI);
  if (!durumYerlestir(durum, { _sifirGordu: t })) return;
  BV.oturumYenile();
  location.reload();
}

function kaleCevabi(yanit: KaleCevabi): void {
  sonYanit = Date.now();
  const ad = typeof yanit.kaleAd === "string" ? adTemizle(yanit.kaleAd) : "";
  if (ad) {
    const d = BV.yukle();
    if (d.kaleAd !== ad) {
      d.kaleAd = ad;
      BV.kaydet(d);
      kanca("bvAdDegisti");
    }
  }
  const { x, y } = yanit.konum ?? {};
  if (Number.isFinite(x) && Number.isFinite(y)) {
    if (kancaVar("bvKonumGeriAl")) kanca("bvKonumGeriAl", x!, y!);
    else konumYaz(x, y);
  }
  if (nesneMi(yanit.sifir?.durum)) {
    sifirla(yanit.sifir!);
  } else if (nesneMi(yanit.duzelt)) {
    const d = BV.yukle();
    duzeltUygula(d, yanit.duzelt);
    BV.kaydet(d);
    kanca("bvDurumDegisti");
  }
}

async function gonder(): Promise<void> {
  await BV.hesap();
  const benim = soran();
  const body = JSON.stringify(durumPaketiKur()); // built last, so that it carries what was saved meanwhile
  const keepalive = new TextEncoder().encode(body).length < CANLI_BAYT;
  const yanit = await sunucuIstek<KaleCevabi>("/kale", { method: "PUT", body, keepalive });
  if (benim()) kaleCevabi(yanit);
}

/** Tells whether the server has the castle now. */
function kaleGonder(): Promise<boolean> {
  clearTimeout(bekleyen);
  bekleyen = undefined;
  if (ucus) return ucus;
  if (ayrildiMi() || BV.oturumEski()) return Promise.resolve(true); // this page has nothing to save any more
  // A failed upload needs no queue: the next one carries the whole state again.
  ucus = gonder()
    .then(
      () => true,
      () => false,
    )
    .finally(() => {
      ucus = undefined;
    });
  return ucus;
}

/** Uploads the state: at once with `true`, else one upload for the whole burst of saves. */
export function sunucuyaYaz(zorla: true): Promise<boolean>;
export function sunucuyaYaz(zorla?: false): void;
export function sunucuyaYaz(zorla?: boolean): Promise<boolean> | undefined {
  if (zorla) return kaleGonder();
  bekleyen ??= setTimeout(kaleGonder, Math.max(6000, 15_000 - (Date.now() - sonYanit)));
}

/** Sends everything saved until now; false when the server did not get it. */
export async function sonKayit(): Promise<boolean> {
  if (!hesapOku()) return true;
  await ucus;
  return kaleGonder();
}
