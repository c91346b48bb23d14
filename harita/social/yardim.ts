// Members of an alliance shorten each other's jobs. The phone asks for help with its castle's long jobs by itself, takes over
// what help has come, and shows how many requests of the others wait for the player.
import { gecici, hesapOku, type IstekHatasi, soran } from "../core/baglanti";
import { BV } from "../core/bv";
import { dilekAdi, dilekCevapsiz } from "../core/dilek";
import { gorunur, sahipMi } from "../core/gorunur";
import { sonucaDek } from "../core/israr";
import { YARDIM_EN_KISA_SN } from "../core/kural/sinirlar";
import type { Yanit, YardimTuru } from "../core/sozlesme";
import type { Durum } from "../core/tipler";
import { adet, depo, jeton, tr } from "../core/yardimci";
import { bilgi, sirayaBilgi } from "../shell/bilgi";
import { durumDegistir } from "../shell/durum-degistir";
import "./yardim.css";

const ILK_MS = 5000;
const HER_MS = 30_000;
/** How often each own request was helped, as far as it was taken over: older servers tell only the sum. */
const ALINAN = "brenvald_yardim";
/** Key of the list that was asked for last, until it is taken over. */
const SORULAN = "brenvald_yardim_ik";

/**
 * For which end of each job the alliance was asked to help: one that ends at another time is asked for anew, but what the server
 * knows already needs no second request from the next page. The record ends with the membership: the next alliance is asked anew.
 */
const istendi = (tur: YardimTuru, kod: string, bitis: number) =>
  window.bvIttifakOku?.()?.istenen?.[`${tur}|${kod}`] === bitis;
function istendiYaz(tur: YardimTuru, kod: string, bitis: number): void {
  const kayit = window.bvIttifakOku?.();
  if (kayit) window.bvIttifakYaz?.({ ...kayit, istenen: { ...kayit.istenen, [`${tur}|${kod}`]: bitis } });
}

type Gelen = NonNullable<Yanit<"POST /yardim/liste">["yeni"]>;
/** Shortens the jobs; gives the seconds. Help for a job that has ended meanwhile is lost. */
export function yardimUygula(d: Durum, gelen: Gelen, simdi: number = Date.now()): number {
  const isler = BV.yardimIsleri(d, simdi);
  let toplam = 0;
  for (const { tur, kod, adet: n, birim } of gelen) {
    const is = isler.find((i) => i.tur === tur && i.kod === kod)?.is;
    if (!is || !(n > 0)) continue;
    const biliniyor = istendi(tur, kod, is.bitis);
    is.bitis = Math.max(simdi + 1000, is.bitis - 1000 * n * birim);
    if (biliniyor) istendiYaz(tur, kod, is.bitis); // the server has shortened it, too
    toplam += n * birim;
  }
  return toplam;
}
export function yeniYardimlar({ yeni, benim = [] }: Yanit<"POST /yardim/liste">): Gelen {
  if (Array.isArray(yeni)) return yeni;
  const alinan = depo.json<Record<string, number>>(ALINAN) ?? {};
  const gelen = benim.map(({ id, sayi: n, ...is }) => ({ ...is, adet: n - adet(alinan[id]) }));
  for (const { id, sayi: n } of benim) alinan[id] = Math.max(n, adet(alinan[id]));
  depo.yaz(ALINAN, JSON.stringify(alinan));
  return gelen;
}

let isteniyor = false;
/** One request after another: each takes the whole castle along, and all at once they would keep a slow line busy for minutes. */
async function yardimIste(): Promise<void> {
  if (isteniyor) return;
  isteniyor = true;
  try {
    for (const { tur, kod, is } of BV.yardimIsleri(BV.yukle())) {
      const kalan = (is.bitis - Date.now()) / 1000;
      if (kalan <= YARDIM_EN_KISA_SN || istendi(tur, kod, is.bitis)) continue;
      try {
        await BV.yardimIste(tur, kod, kalan, kalan);
        istendiYaz(tur, kod, is.bitis);
      } catch (e) {
        if (gecici(e as IstekHatasi)) return;
      }
    }
  } finally {
    isteniyor = false;
  }
}

/** The button stands only while somebody waits for help. */
function dugmeCiz(n: number): void {
  let b = document.getElementById("bvyardim");
  if (!b) {
    if (!n) return;
    b = document.createElement("button");
    b.id = "bvyardim";
    b.onclick = () => void yardimEt(yardimYazisi, "Yardım edilemedi");
    document.body.append(b);
  }
  b.hidden = !n;
  b.textContent = `🤝 Yardım et (${n})`;
}

/**
 * What others have done since the last time. The server tells it once: a list that got lost, perhaps with the page that asked
 * for it, is asked for again.
 */
function listeAl(): ReturnType<typeof BV.yardimListe> {
  const ik = depo.oku(SORULAN) ?? jeton();
  depo.yaz(SORULAN, ik);
  dilekCevapsiz(dilekAdi("/yardim/liste", { tuket: 1 }, hesapOku()?.id), ik);
  return BV.yardimListe();
}

let edildi = 0;
async function sor(): Promise<void> {
  // Only the page that saves may take help over.
  if (!gorunur() || !sahipMi() || BV.oturumEski()) return;
  if (!window.bvIttifakOku?.()) return dugmeCiz(0);
  void yardimIste();
  const [benim, soruldu] = [soran(), Date.now()];
  const yanit = await listeAl().catch(() => null);
  if (!yanit || !benim()) return;
  depo.sil(SORULAN);
  if (edildi < soruldu) dugmeCiz(yanit.liste?.length ?? 0);
  const gelen = yeniYardimlar(yanit);
  let sn = 0;
  const uygula = (d: Durum) => {
    sn = yardimUygula(d, gelen);
    return sn > 0;
  };
  if (gelen.length && durumDegistir(uygula))
    sirayaBilgi(`🤝 İttifak yardımı geldi: süre ${Math.round(sn / 60)} dk kısaldı`);
}

type Edilen = Yanit<"POST /yardim/et">;
const yardimYazisi = ({ adet: n, dem }: Edilen): string =>
  n > 0 ? `🤝 ${n} isteğe yardım ettin${dem ? ` · +${tr(dem)} Demir` : ""}` : "Bekleyen yardım isteği yok";
/** Helps everybody who waits. It counts as the player's deed; his iron comes with the events. */
export async function yardimEt(yazi: (yanit: Edilen) => string, olmadi: string): Promise<void> {
  dugmeCiz(0);
  edildi = Date.now();
  try {
    const yanit = await sonucaDek("/yardim/et", {}, BV.yardimEt, {
      koptu: () => bilgi("Bağlantı yok: yanıt bekleniyor"),
    });
    edildi = Date.now();
    if (yanit.adet > 0) {
      durumDegistir((d) => BV.gorevSay(d, "yardim", yanit.adet));
      window.bvIttifakEsitle?.().catch(() => {}); // it earns points there
    }
    bilgi(yazi(yanit));
    void BV.olayCek();
  } catch (e) {
    bilgi((e as IstekHatasi).message || olmadi);
  }
}

export function yardimKur(): void {
  setTimeout(sor, ILK_MS);
  setInterval(sor, HER_MS);
}
