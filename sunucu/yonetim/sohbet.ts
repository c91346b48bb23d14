// Order in the talk: what is written in the chats, and what is complained about in the voice rooms.
import { BV } from "../kural";
import { kanalNo } from "../sosyal/sohbet";
import { Ret } from "../yol";
import { degisir, noOku, yonetimOku, yonetimYap } from "./kapi";

const GORUNEN = 200;

export const SOHBETLER = {
  ...yonetimOku("GET /yonetim/sohbet", "sohbet", (_h, _g, { dunya }) => ({
    liste: [...dunya.sohbetler.values()]
      .sort((a, b) => b.id - a.id)
      .slice(0, GORUNEN)
      .map(({ id, kanal, hesap, m, z }) => {
        const etiket = dunya.ittifaklar.get(kanal)?.kisa;
        return {
          id,
          ad: dunya.oyuncular.get(hesap)?.ozet?.ad ?? "",
          kanal: etiket ? `[${etiket}] ittifakı` : "Genel",
          hesapId: hesap,
          yazi: m,
          zaman: z,
        };
      }),
  })),
  ...yonetimYap("POST /yonetim/sohbet-sil", "sohbet", (_h, g, { dunya }) => {
    const s = dunya.sohbetler.get(noOku(g.id));
    if (!s) throw new Ret(404, "Mesaj bulunamadı");
    dunya.sohbetler.delete(s.id);
    return { yanit: {}, ne: "Sohbet mesajı silindi", hedef: dunya.oyuncular.get(s.hesap), ayrinti: s.m };
  }),
  ...yonetimYap("POST /yonetim/sohbet-temizle", "sohbet", (h, g, { dunya }) => {
    if (g.kanal !== "genel" && g.kanal !== "ittifak") throw new Ret(400, "Geçersiz");
    const kanal = kanalNo(h, g.kanal);
    const silinen = [...dunya.sohbetler.values()].filter((s) => s.kanal === kanal);
    for (const { id } of silinen) dunya.sohbetler.delete(id);
    if (!silinen.length) return { yanit: { silinen: 0 }, ne: null };
    const yeri = kanal ? `[${dunya.etiket(h)}] ittifakı` : "Genel";
    return {
      yanit: { silinen: silinen.length },
      ne: "Sohbet temizlendi",
      ayrinti: `${yeri} · ${silinen.length} mesaj`,
    };
  }),

  ...yonetimOku("GET /yonetim/ses-sikayet", "sohbet", (_h, _g, { dunya }) => {
    const adi = (id: number) => dunya.oyuncular.get(id)?.ozet?.ad ?? "";
    return {
      sikayetler: [...dunya.sesSikayetleri.values()]
        .reverse()
        .sort((a, b) => Number(!!a.bakildi) - Number(!!b.bakildi))
        .slice(0, GORUNEN)
        .map(({ id, neden, etiket, bakildi, hedef, hesap, z }) => ({
          id,
          neden,
          kisa: etiket,
          bakildi: !!bakildi,
          hedef,
          hedef_ad: adi(hedef),
          kimden: hesap,
          kimden_ad: adi(hesap),
          zaman: z,
        })),
    };
  }),
  ...yonetimYap("POST /yonetim/ses-sikayet/bakildi", "sohbet", (_h, g, { dunya }) => {
    const s = dunya.sesSikayetleri.get(noOku(g.id));
    if (!s) throw new Ret(404, "Şikâyet bulunamadı");
    degisir(!s.bakildi);
    dunya.sesSikayetleri.set(s.id, { ...s, bakildi: true });
    const kimden = `şikâyet eden ID ${BV.oyuncuNo(s.hesap)}`;
    return {
      yanit: {},
      ne: "Ses şikâyetine bakıldı",
      hedef: dunya.oyuncular.get(s.hedef),
      ayrinti: `${s.neden} · ${kimden}`,
    };
  }),
};
