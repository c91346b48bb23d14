// What players pay for their alliance out of their own castle: the tower, its store, donations, the shield. The server agrees
// and the phone pays, once: what it has asked for is kept until the answer is known, also over a change of screen.
import { hesapOku, type IstekHatasi } from "../../core/baglanti";
import { BV } from "../../core/bv";
import { paketliGonder } from "../../core/durum-paketi";
import { sonucaDek, yanitaDek } from "../../core/israr";
import { adet, cantaAl, depo, jeton, sayi, tr } from "../../core/yardimci";
import { kaleTaninsin } from "../../core/yukleme";
import { bilgi } from "../../shell/bilgi";
import { durumDegistir } from "../../shell/durum-degistir";

const ANAHTAR = "brenvald_ittifak_odeme";
/** Later the player has decided anew: an old wish is not begun any more. */
const OMUR_MS = 10 * 60_000;

interface Is {
  /** Sends it, and gives the words for its success. */
  gonder(dem: number, ate: number, toplam: number): Promise<string>;
  olmadi: string;
}
const ISLER = {
  kule: {
    gonder: () => BV.ikKur().then(() => "İttifak Kulesi kuruldu"),
    olmadi: "Kurulamadı",
  },
  kalkan: {
    gonder: () => BV.ikKalkan().then(() => "🛡️ İttifak kalkanı açıldı"),
    olmadi: "Açılamadı",
  },
  ambar: {
    async gonder(dem, ate) {
      const { yukseldi, kule } = await BV.ikAmbar(dem, ate);
      return yukseldi ? `🗼 İttifak Kulesi ${kule.sv}. seviye oldu: savunma arttı!` : "Ambara kondu";
    },
    olmadi: "Gönderilemedi",
  },
  bagis: {
    async gonder(dem, ate, toplam) {
      const { puan, yukseldi, sv } = await BV.ikBagis(dem, ate);
      return `💝 ${tr(toplam)} bağışlandı: +${tr(puan)} puan${yukseldi ? ` · İttifak ${sv}. seviye!` : ""}`;
    },
    olmadi: "Bağışlanamadı",
  },
} satisfies Record<string, Is>;
type IsAdi = keyof typeof ISLER;

/** Those that say how much. */
const miktarli = (is: IsAdi): boolean => is === "ambar" || is === "bagis";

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

/** Gives an old wish up, unless it was done. */
const gecerliMi = async ({ is, ik }: Odeme): Promise<boolean> =>
  !("tamam" in (await yanitaDek(() => paketliGonder(`POST /ittifak/${is}`, { ik, vazgec: 1 } as never))));

async function yurut(o: Odeme): Promise<boolean> {
  const { is, dem, ate, ik, hesap } = o;
  const { gonder, olmadi }: Is = ISLER[is];
  const govde = miktarli(is) ? { dem, ate } : undefined;
  const eski = Date.now() - o.t >= OMUR_MS;
  try {
    if (eski && !(await gecerliMi(o))) {
      bitir(ik);
      return false;
    }
    const yazi = await sonucaDek(`/ittifak/${is}`, govde, () => gonder(dem, ate, dem + ate), {
      ik,
      koptu: () => bilgi("Bağlantı yok: yanıt bekleniyor"),
    });
    // Two pages may have asked: the first to hear of it pays. After a login the giver does it when he is back.
    if (hesap === hesapOku()?.id && bitir(ik))
      durumDegistir((d) => {
        if (is === "kalkan") cantaAl(d, "ikalkan");
        d.dem = Math.max(0, sayi(d.dem) - dem);
        d.ate = Math.max(0, sayi(d.ate) - ate);
      });
    bilgi(yazi);
    return true;
  } catch (e) {
    const { ag, message } = e as IstekHatasi;
    if (!ag) bitir(ik);
    if (!eski) bilgi(message || olmadi);
    return false;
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
    if (acik.has(o.ik) && o.hesap === hesapOku()?.id)
      void yurut(o).then((oldu) => {
        if (oldu) window.bvIttifakEsitle?.().catch(() => {});
      });
}
