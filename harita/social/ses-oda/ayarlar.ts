// The room's settings: those that its hosts decide, and for everybody the rules and the way out.
import type { IstekHatasi } from "../../core/baglanti";
import { BV } from "../../core/bv";
import { sayi } from "../../core/yardimci";
import { bilgi } from "../../shell/bilgi";
import { h, type Isaret } from "../../shell/isaret";
import { bos, dugme, liste, satir, secenekler, yazilan } from "../../shell/parca";
import type { Icerik, Pencere } from "../../shell/pencere";
import { birKez } from "../../shell/tik";
import { sohbetCek } from "../sohbet/depo";
import { KOLTUK } from "./kural";
import { degistir, oda, odadanCik, odaHata } from "./oda";
import { sayfa } from "./sayfa";

const EN_COK_BOT = 80;

const paragraflar = (satirlar: readonly string[]): Isaret => h`${satirlar.map((s) => h`<p class="p-yazi">${s}</p>`)}`;
const kimGirer = (): string =>
  oda.tur === "ittifak"
    ? "Yalnız ittifak üyeleri girer."
    : oda.d?.herkes
      ? "Herkes dinleyebilir ve koltuklara oturabilir."
      : "Herkes dinleyebilir, koltuklara yalnız VIP oyuncular oturur.";
const KAYIT = "Konuşmalar kaydedilmez, yalnız odadakilere iletilir.";

/** Before the first visit: without agreement nobody comes in. */
export function kuralSor(kabul: () => void, vazgecti: () => void): void {
  let tamam = false;
  sayfa(
    () => ({
      ad: "Sesli Oda Kuralları",
      ic: paragraflar([
        kimGirer(),
        KAYIT,
        "Küfür, taciz, nefret ve reklam yasaktır. Kötü davranışı oyuncunun üstüne dokunup şikâyet edebilir, sesini kendin için kapatabilirsin.",
        "Mikrofon yalnız koltuğa oturunca ve sen açınca çalışır.",
      ]),
      alt: dugme("Anladım, gir", { is: "gir", tur: "ana" }),
    }),
    {
      gir(_, p) {
        tamam = true;
        p.kapat();
        kabul();
      },
    },
    { kapaninca: () => tamam || vazgecti() },
  );
}
const kurallar = (): Pencere =>
  sayfa(() => ({
    ad: "Oda Kuralları",
    ic: paragraflar([
      kimGirer(),
      KAYIT,
      "Küfür, taciz, nefret ve reklam yasaktır.",
      oda.tur === "genel"
        ? "Oda yetkilileri susturabilir ve koltuktan indirebilir."
        : "R4 ve R5 üyeleri susturabilir, koltuktan indirebilir, odadan çıkarabilir ve koltuk sayısını 10 ya da 15 yapabilir.",
    ]),
  }));

const ikili = (is: string, birinci: string, ikinci: string, secili: boolean): Isaret =>
  secenekler(
    [
      ["1", birinci],
      ["0", ikinci],
    ],
    secili ? "1" : "0",
    is,
  );
const koltukSayisi = (): number => oda.d?.koltuklar.length ?? KOLTUK;
const genelde = (): boolean => oda.tur === "genel";

function sahibinkiler(bot: number): Isaret {
  const { herkes, kayitsizYaz, yetkililer = [] } = oda.d!;
  return h`<h3>Koltuğa kim oturabilir</h3>${ikili("herkes", "Herkes", "VIP", !!herkes)}${
    kayitsizYaz !== undefined &&
    h`<h3>Kayıtsız oyuncular</h3>${ikili("kayitsiz", "Yazabilir ve mikrofona çıkabilir", "Yazamaz ve mikrofona çıkamaz", kayitsizYaz !== 0)}`
  }<h3>${`Dinleyici bot sayısı: ${bot} (en çok ${EN_COK_BOT})`}</h3><input type="range" min="0" max="${EN_COK_BOT}" value="${bot}" data-is="bot" aria-label="Bot sayısı">
    <h3>Oda yetkilileri (atamak için oyuncunun üstüne dokun)</h3>${
      yetkililer.length
        ? liste(
            yetkililer.map(({ id, ad }) =>
              satir({ ad: yazilan(ad), son: dugme("Yetkiyi al", { is: "yetkiAl", veri: { id } }) }),
            ),
          )
        : bos("Henüz yetkili yok.")
    }`;
}
function icerik(bot: number): Icerik {
  const ben = oda.d?.ben;
  const n = koltukSayisi();
  return {
    ad: "Oda Ayarları",
    ic: h`${
      (genelde() ? ben?.sahip : ben?.yonetir) &&
      h`<h3>Koltuk sayısı</h3>${secenekler(
        [10, 15].map((k) => [String(k), `${k} Koltuk`] as const),
        String(n),
        "koltuk",
      )}`
    }${genelde() && ben?.sahip && sahibinkiler(bot)}
      <div class="dugmeler">${dugme("Oda kuralları", { is: "kurallar" })}${
        BV.yoneticiMi() &&
        dugme(genelde() ? "Genel sohbeti sil" : "İttifak sohbetini sil", { is: "sil", tur: "tehlike" })
      }${dugme("Odadan çık", { is: "cik", tur: "tehlike" })}</div>`,
  };
}

export function odaAyarlari(): void {
  let bot = oda.d?.botSayi ?? 30;
  const yap = async (is: Promise<boolean>, yazi: string) => {
    if (await is) bilgi(yazi);
  };
  const koltukYap = (koltuk: 10 | 15, p: Pencere) =>
    yap(
      degistir("mod", { koltuk }).then((oldu) => {
        if (oldu) p.kapat();
        return oldu;
      }),
      `Koltuk sayısı: ${koltuk}`,
    );
  /** The choice that is not yet so; a tap on the other says nothing new. */
  const secilen = (e: HTMLElement): boolean | undefined =>
    e.getAttribute("aria-current") === "true" ? undefined : e.dataset.k === "1";

  const p = sayfa(() => icerik(bot), {
    koltuk(e, p) {
      const n = e.dataset.k === "15" ? 15 : 10;
      if (n === koltukSayisi()) return;
      if (!oda.d?.koltuklar.some(({ id, no }) => id && no >= n)) return koltukYap(n, p);
      return sayfa(
        () => ({
          ad: "10 koltuğa dönülsün mü?",
          ic: h`<p class="soru">İç koltuklardakiler koltuktan iner, odada dinleyici olarak kalır.</p>`,
          alt: h`<button class="dg kp">Vazgeç</button>${dugme("Evet, 10 koltuk yap", { is: "evet", tur: "ana" })}`,
        }),
        { evet: (_, p) => koltukYap(10, p) },
      );
    },
    herkes(e) {
      const herkes = secilen(e);
      if (herkes === undefined) return;
      return yap(
        degistir("koltuk-izin", { herkes }),
        herkes ? "Koltuklara artık herkes oturabilir" : "Koltuklara artık yalnız VIP oyuncular oturabilir",
      );
    },
    kayitsiz(e) {
      const acik = secilen(e);
      if (acik === undefined) return;
      return yap(
        degistir("kayitsiz-yaz", { acik }),
        acik ? "Kayıtsızlar artık yazabilir ve mikrofona çıkabilir" : "Kayıtsızlar artık yazamaz ve mikrofona çıkamaz",
      );
    },
    bot(e) {
      bot = Number((e as HTMLInputElement).value);
    },
    yetkiAl: birKez((e) => degistir("yetkili", { hedef: Number(e.dataset.id), ver: false })),
    kurallar,
    sil: sohbetiSil,
    cik: odadanCik,
  });
  // The number goes out when the slider is let go.
  p.kap.addEventListener("change", ({ target }) => {
    if ((target as HTMLElement).dataset.is === "bot") void yap(degistir("bot", { sayi: bot }), `Bot sayısı: ${bot}`);
  });
}

function sohbetiSil(): void {
  const kanal = oda.tur;
  sayfa(
    () => ({
      ad: "Sohbet silinsin mi?",
      ic: h`<p class="soru">${kanal === "genel" ? "Genel sohbetteki" : "İttifak sohbetindeki"} bütün mesajlar herkes için silinir. Geri alınamaz.</p>`,
      alt: h`<button class="dg kp">Vazgeç</button>${dugme("Evet, sil", { is: "evet", tur: "tehlike" })}`,
    }),
    {
      async evet(_, p) {
        try {
          const { silinen } = await BV.yonetim("sohbet-temizle", { kanal });
          p.kapat();
          void sohbetCek();
          bilgi(silinen === undefined ? "Sohbet silindi" : `Sohbet silindi (${sayi(silinen)} mesaj)`);
        } catch (e) {
          odaHata(e as IstekHatasi);
        }
      },
    },
  );
}
