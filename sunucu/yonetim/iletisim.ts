// The management's own mail: answers to what players wrote, and announcements to everybody.
import { isim } from "../../harita/core/yardimci";
import type { Dunya } from "../dunya";
import type { YonetimeK } from "../tipler";
import { Ret, temizYazi } from "../yol";
import { herkese, oyunAlicilari } from "./dagitim";
import { kaynakOku } from "./hediye";
import { hedefOyuncu, noOku, verilebilir, yonetimOku, yonetimYap } from "./kapi";

const GORUNEN = 200;

/** Lines stay as they were written. */
export const satirliYazi = (x: unknown, enCok: number): string =>
  String(x ?? "")
    .replace(/\r\n?/g, "\n")
    .replace(/[^\P{Cc}\n]/gu, " ")
    .trim()
    .slice(0, enCok);
/** What the staff wrote, as a part of a mail: phones leave it as it is. Each line is marked, because each is translated alone. */
export const sozu = (yazi: string): string =>
  yazi
    .split("\n")
    .map((satir) => isim(satir))
    .join("\n");

function mektupBul(dunya: Dunya, id: unknown): { kimden: number; liste: YonetimeK[]; mektup: YonetimeK } {
  for (const [kimden, liste] of dunya.yonetimeler) {
    const mektup = liste.find((m) => m.id === noOku(id));
    if (mektup) return { kimden, liste, mektup };
  }
  throw new Ret(404, "Mesaj bulunamadı");
}

export const ILETISIM = {
  ...yonetimOku("GET /yonetim/mesajlar", "mesaj", (_h, _g, { dunya }) => ({
    mesajlar: [...dunya.yonetimeler]
      .flatMap(([kimden, liste]) => liste.map((m) => ({ kimden, ...m })))
      .sort((a, b) => Number(!!a.cevap) - Number(!!b.cevap) || b.z - a.z)
      .slice(0, GORUNEN)
      .map(({ kimden, id, yazi, z, cevap }) => {
        const { ad = "", sv = 0 } = dunya.oyuncular.get(kimden)?.ozet ?? {};
        return { id, kimden, ad, sv, zaman: z, yazi, cevap: cevap?.yazi ?? "", cevapZaman: cevap?.z ?? 0 };
      }),
  })),
  ...yonetimYap("POST /yonetim/mesaj-cevap", "mesaj", (_h, g, { dunya }) => {
    const { kimden, liste, mektup } = mektupBul(dunya, g.id);
    const yazi = satirliYazi(g.yazi, 600);
    if (yazi.length < 2) throw new Ret(400, "Cevabı yaz");
    const z = Date.now();
    dunya.yonetimeler.set(
      kimden,
      liste.map((m) => (m === mektup ? { ...m, cevap: { yazi, z } } : m)),
    );
    const hedef = hedefOyuncu(dunya, kimden);
    dunya.olayEkle(hedef, {
      tip: "posta",
      posta: { baslik: "Yönetimden cevap", govde: sozu(yazi), tur: "brenvald", z },
    });
    return { yanit: {}, ne: "Mesaja cevap", hedef, ayrinti: yazi };
  }),
  ...yonetimYap("POST /yonetim/mesaj-sil", "mesaj", (_h, g, { dunya }) => {
    const { kimden, liste, mektup } = mektupBul(dunya, g.id);
    dunya.yonetimeler.set(
      kimden,
      liste.filter((m) => m !== mektup),
    );
    return { yanit: {}, ne: "Mesaj silindi", hedef: dunya.oyuncular.get(kimden), ayrinti: mektup.yazi };
  }),
  ...yonetimYap("POST /yonetim/duyuru", "duyuru", (h, g, { dunya }) => {
    const baslik = temizYazi(g.baslik, 60);
    const govde = satirliYazi(g.govde, 600);
    if (baslik.length < 3 || govde.length < 3) throw new Ret(400, "Başlık ve yazı gerekli");
    const { delta, yazi } = kaynakOku(g);
    const kisiler = oyunAlicilari(dunya);
    const posta = { baslik: sozu(baslik), govde: sozu(govde), tur: "brenvald", z: Date.now() };
    const hediyeli = { ...posta, govde: `${posta.govde}\nHediyen: ${yazi}` };
    herkese(dunya, kisiler, (o) => ({
      tip: "posta",
      ...(yazi && verilebilir(h, o) ? { posta: hediyeli, delta } : { posta }),
    }));
    return {
      yanit: { adet: kisiler.length },
      ne: "Duyuru",
      ayrinti: [baslik, govde, yazi, `${kisiler.length} oyuncu`].filter(Boolean).join(" · "),
    };
  }),
};
