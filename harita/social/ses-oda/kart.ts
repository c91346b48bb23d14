// Who somebody in the room is, and what can be done: follow, write, give; block and report; and, for hosts, calm him down.

import type { IstekHatasi } from "../../core/baglanti";
import { BV } from "../../core/bv";
import type { Istek, Yanit } from "../../core/sozlesme";
import { sayi, tr } from "../../core/yardimci";
import { ac } from "../../shell/ac";
import { bilgi } from "../../shell/bilgi";
import { h, type Isaret } from "../../shell/isaret";
import { oyuncuAvatar } from "../../shell/oyuncu";
import { dugme, liste, satir, yazilan } from "../../shell/parca";
import type { Eylem, Icerik, Pencere } from "../../shell/pencere";
import { sozlerDegisti } from "../sohbet/depo";
import { hediyeAc } from "./hediye";
import { botMu, type Kisi, type Yonetim, yonetimler } from "./kural";
import { degistir, engelBildir, iste, oda, odaCiz, odaHata } from "./oda";
import { rolAdi, sayfa } from "./sayfa";

const YONETIM: Record<Yonetim, { simge: string; ad: string; agir?: true }> = {
  ac: { simge: "🗣️", ad: "Susturmayı aç" },
  sustur: { simge: "🤐", ad: "24 saat sustur" },
  indir: { simge: "⬇️", ad: "Koltuktan indir" },
  at: { simge: "🚪", ad: "Odadan çıkar (1 saat)", agir: true },
  yetkiVer: { simge: "⭐", ad: "Oda yetkilisi yap" },
  yetkiAl: { simge: "⭐", ad: "Oda yetkisini al" },
};
type Neden = Istek<"POST /ittifak/ses/sikayet">["neden"];
const NEDENLER: Record<Neden, string> = {
  küfür: "Küfür",
  taciz: "Taciz",
  nefret: "Nefret söylemi",
  reklam: "Reklam",
  diğer: "Diğer",
};

/** What the server tells of him while the card is open. Its places are kept, so that nothing moves under the finger. */
interface Gelen {
  guc?: number;
  kayit?: Yanit<"GET /oyuncu/kart">;
  takip?: boolean;
}

const yuvarlak = (k: string, ad: string, hal: string | false = ""): Isaret =>
  h`<button class="${hal}" data-is="${k}"><img src="gorsel/kk-${k}.webp" alt=""><span>${ad}</span></button>`;
const eylemSatiri = (simge: string, ad: string, is: string, agir = false): Isaret =>
  satir({ resim: h`<i>${simge}</i>`, ad: agir ? h`<span class="agir">${ad}</span>` : ad, is });

function kunye({ id, ad, sv, resim, rol }: Kisi, { guc, kayit }: Gelen): Isaret {
  const bot = botMu(id);
  const itt = kayit?.itt;
  const sayilar = [
    ["Galibiyet", kayit?.galibiyet],
    ["Yenilgi", kayit?.yenilgi],
    ["Leş", kayit?.les],
  ] as const;
  return h`<div class="kunye">${oyuncuAvatar({ id, ad, resim })}<div>
    ${!bot && !!id && h`<small>${`ID ${BV.oyuncuNo(id)}`}</small>`}
    <p>${!bot && sv > 0 && h`<em>${`🏰 Kale Sv ${Math.floor(sv)}`}</em>`}${!bot && h`<em class="${guc === undefined && "bekler"}">${`⚔️ Güç ${tr(guc ?? 1_000_000)}`}</em>`}${rol && h`<em>${rolAdi(rol)}</em>`}</p>
    ${!bot && h`<p class="${!itt?.ad && "bekler"}">🛡️ ${itt && yazilan(`${itt.kisa && `[${itt.kisa}] `}${itt.ad}`)}</p>`}</div></div>${
      !bot &&
      h`<div class="sayilar ${!kayit && "bekler"}">${sayilar.map(
        ([etiket, n]) => h`<div><b>${tr(sayi(n))}</b><small>${etiket}</small></div>`,
      )}</div>`
    }`;
}
function icerik(k: Kisi, gelen: Gelen): Icerik {
  const ad = yazilan(k.ad);
  const ust = kunye(k, gelen);
  if (botMu(k.id)) return { ad, ic: h`${ust}<p class="p-not">🔒 Profili kapalı</p>` };
  const profil = yuvarlak("profil", "Profil");
  if (!oda.d || k.id === oda.d.ben.id)
    return {
      ad,
      ic: h`${ust}<nav class="yuvarlak">${profil}</nav>`,
      alt: !!oda.d && oda.d.ben.koltuk >= 0 && dugme("Koltuktan kalk", { is: "kalk" }),
    };
  const { takip } = gelen;
  return {
    ad,
    yan: h`${ust}<nav class="yuvarlak">${yuvarlak(
      "takip",
      takip ? "✔️ Takip ediliyor" : "➕ Takip et",
      takip === undefined ? "bekler" : takip && "secili",
    )}${yuvarlak("mesaj", "Mesaj")}${yuvarlak("hediye", "Hediye")}${profil}</nav>`,
    // Whoever must calm the room down finds that first.
    ic: liste([
      ...yonetimler(oda.d, k, oda.tur).map((is) =>
        eylemSatiri(YONETIM[is].simge, YONETIM[is].ad, is, YONETIM[is].agir),
      ),
      window.bvEngelli?.(k.ad, k.id)
        ? eylemSatiri("🔊", "Engeli kaldır", "engel")
        : eylemSatiri("🔇", "Sesini kapat ve engelle", "engel"),
      eylemSatiri("🚩", "Şikâyet et", "sikayet", true),
    ]),
  };
}

function sikayet({ id, ad }: Kisi): void {
  sayfa(
    () => ({
      ad: h`${yazilan(ad)}: şikâyet`,
      ic: h`<p class="p-yazi">Neden şikâyet ediyorsun? Şikâyetin yönetime gider, kişiye kim olduğun söylenmez.</p><div class="nedenler">${Object.entries(
        NEDENLER,
      ).map(([k, yazi]) => dugme(yazi, { is: "neden", veri: { k } }))}</div>`,
    }),
    {
      async neden(e, p) {
        try {
          if (!(await iste("sikayet", { hedef: id, neden: e.dataset.k as Neden }))) return;
          p.kapat();
          bilgi("Şikâyetin alındı");
        } catch (hata) {
          odaHata(hata as IstekHatasi);
        }
      },
    },
  );
}

export function odaOyuncuKarti(k: Kisi): void {
  const { id, ad, resim, sv } = k;
  const gelen: Gelen = {};
  /** Does something to him in the room; the sheet stays where it was refused. */
  const yap = async (p: Pencere, is: Promise<boolean>, yazi?: string) => {
    if (!(await is)) return;
    p.kapat();
    if (yazi) bilgi(yazi);
  };
  const yonet =
    (is: "sustur" | "ac" | "indir" | "at"): Eylem =>
    (_, p) =>
      yap(p, degistir("yonet", { hedef: id, is }));
  const p = sayfa(() => icerik(k, gelen), {
    async takip() {
      try {
        const { takip } = await BV.takipEt(id, !gelen.takip);
        gelen.takip = takip;
        bilgi(takip ? "Takip ediliyor" : "Takip bırakıldı");
      } catch (e) {
        odaHata(e as IstekHatasi);
      }
    },
    mesaj(_, p) {
      p.kapat();
      ac("bvMesaj", ad, id, resim);
    },
    hediye: () => hediyeAc(k),
    profil(_, p) {
      p.kapat();
      ac("bvOyuncuProfil", { id, ad, sv, resim });
    },
    kalk: (_, p) => yap(p, degistir("kalk", {})),
    engel(_, p) {
      window.bvEngelDegistir?.(ad, id);
      p.kapat();
      engelBildir();
      odaCiz();
      sozlerDegisti();
    },
    sikayet: () => sikayet(k),
    yetkiVer: (_, p) => yap(p, degistir("yetkili", { hedef: id, ver: true }), "Oda yetkilisi yapıldı"),
    yetkiAl: (_, p) => yap(p, degistir("yetkili", { hedef: id, ver: false }), "Oda yetkisi alındı"),
    sustur: yonet("sustur"),
    ac: yonet("ac"),
    indir: yonet("indir"),
    at: yonet("at"),
  });
  if (botMu(id) || !id) return;
  /** What does not come leaves its place empty. */
  const al = <A extends keyof Gelen>(alan: A, istek: Promise<Gelen[A]>) =>
    istek.then(
      (deger) => {
        gelen[alan] = deger;
        p.ciz();
      },
      () => {},
    );
  void al(
    "guc",
    BV.oyuncuGuc(id).then((g) => (g && g.guc >= 0 ? g.guc : undefined)),
  );
  void al("kayit", BV.oyuncuKart(id));
  void al(
    "takip",
    BV.takipDurum(id).then(({ takip, kendi }) => (kendi ? undefined : takip)),
  );
}
