// What players pay for their alliance out of their own castle: the tower, its store, donations, the shield. The server agrees
// and the phone pays, once: what it has asked for is kept until the answer is known, also over a change of screen.
import { hesapOku, type IstekHatasi } from "../../core/baglanti";
import { BV } from "../../core/bv";
import { paketliGonder } from "../../core/durum-paketi";
import { yanitaDek } from "../../core/israr";
import type { Yanit } from "../../core/sozlesme";
import { adet, cantaAl, depo, jeton, sayi, tr } from "../../core/yardimci";
import { kaleTaninsin } from "../../core/yukleme";
import { bilgi } from "../../shell/bilgi";
import { durumDegistir } from "../../shell/durum-degistir";

const ANAHTAR = "brenvald_ittifak_odeme";
/** Later the player has decided anew: an old wish is not begun any more. */
const OMUR_MS = 10 * 60_000;

/** The words for its success, and for a refusal without a reason. */
const ISLER = {
  kule: { oldu: () => "İttifak Kulesi kuruldu", olmadi: "Kurulamadı" },
  kalkan: { oldu: () => "🛡️ İttifak kalkanı açıldı", olmadi: "Açılamadı" },
  ambar: {
    oldu: ({ yukseldi, kule }: Yanit<"POST /ittifak/ambar">) =>
      yukseldi ? `🗼 İttifak Kulesi ${kule.sv}. seviye oldu: savunma arttı!` : "Ambara kondu",
    olmadi: "Gönderilemedi",
  },
  bagis: {
    oldu: ({ puan, yukseldi, sv }: Yanit<"POST /ittifak/bagis">, toplam: number) =>
      `💝 ${tr(toplam)} bağışlandı: +${tr(puan)} puan${yukseldi ? ` · İttifak ${sv}. seviye!` : ""}`,
    olmadi: "Bağışlanamadı",
  },
};
type IsAdi = keyof typeof ISLER;

interface Odeme {
  is: IsAdi;
  dem: number;
  ate: number;
  ik: string;
  hesap: unknown;
  t: number;
}
const bekleyenler = (): Odeme[] => {
  const liste = depo.json<Odeme[]>(ANAHTAR);
  return Array.isArray(liste) ? liste.filter((o) => o && Object.hasOwn(ISLER, o.is)) : [];
};
function yaz(liste: Odeme[]): void {
  if (liste.length) depo.yaz(ANAHTAR, JSON.stringify(liste));
  else depo.sil(ANAHTAR);
}
/** True for the one that takes it off the list. */
function bitir(ik: string): boolean {
  const liste = bekleyenler();
  const kalan = liste.filter((o) => o.ik !== ik);
  yaz(kalan);
  return kalan.length < liste.length;
}

/** What this page asks about. */
const sorulan = new Set<string>();
async function yurut({ is, dem, ate, ik, hesap, t }: Odeme, tekrar = false): Promise<boolean> {
  const { oldu, olmadi } = ISLER[is];
  const eski = Date.now() - t >= OMUR_MS;
  const govde = eski ? { ik, vazgec: 1 } : { ik, dem, ate };
  sorulan.add(ik);
  try {
    const yanit = await yanitaDek(
      () => paketliGonder(`POST /ittifak/${is}`, govde as never),
      () => !eski && bilgi("Bağlantı yok: yanıt bekleniyor"),
      tekrar,
    );
    const verildi = !("tamam" in yanit); // else it was given up, here or by another page
    // Two pages may have asked: the first to hear of it pays. After a login the giver does it when he is back.
    if (hesap === hesapOku()?.id && bitir(ik) && verildi)
      durumDegistir((d) => {
        if (is === "kalkan") cantaAl(d, "ikalkan");
        d.dem = Math.max(0, sayi(d.dem) - dem);
        d.ate = Math.max(0, sayi(d.ate) - ate);
      });
    if (verildi) bilgi(oldu(yanit as never, dem + ate));
    return verildi;
  } catch (e) {
    const { ag, message } = e as IstekHatasi;
    if (!ag) bitir(ik);
    if (!eski) bilgi(message || olmadi);
    return false;
  } finally {
    sorulan.delete(ik);
  }
}

/** Tells whether it was done. */
export async function ode(is: IsAdi, dem = 0, ate = 0): Promise<boolean> {
  const d = BV.yukle();
  if (adet(d.dem) < dem || adet(d.ate) < ate) {
    bilgi("Kaynak yetmiyor");
    return false;
  }
  await BV.hesap();
  const hesap = hesapOku()?.id;
  const liste = bekleyenler();
  if (liste.some((o) => o.is === is && o.dem === dem && o.ate === ate && o.hesap === hesap)) {
    bilgi("Bağlantı yok: yanıt bekleniyor");
    return false;
  }
  const odeme = { is, dem, ate, ik: jeton(), hesap, t: Date.now() };
  yaz([...liste, odeme]);
  return yurut(odeme);
}

/** What another screen left open. Other accounts of this device pay when they are back. */
export async function odemeleriBitir(): Promise<void> {
  const acik = new Set(bekleyenler().map((o) => o.ik));
  if (acik.size) await kaleTaninsin();
  for (const o of bekleyenler())
    if (acik.has(o.ik) && !sorulan.has(o.ik) && o.hesap === hesapOku()?.id)
      void yurut(o, true).then((oldu) => {
        if (oldu) window.bvIttifakEsitle?.().catch(() => {});
      });
}
