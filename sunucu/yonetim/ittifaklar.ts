// Alliances as the staff sees them, and what it changes about them.
import { isim, kalanMs, sade } from "../../harita/core/yardimci";
import type { Dunya } from "../dunya";
import { seviyesi } from "../hesap/kale-ozeti";
import { kisaDegistir } from "../ittifak/ayarlar";
import { gunlugeYaz, ittifakIsmi } from "../ittifak/gunluk";
import { adOku } from "../ittifak/katilim";
import { ittifakBitir, mektup, uyeleri, uyeSayisi } from "../ittifak/uyelik";
import type { IttifakK, Oyuncu } from "../tipler";
import { Ret } from "../yol";
import { degisir, noOku, yonetimOku, yonetimYap } from "./kapi";

const GORUNEN = 60;

function ittifaki(dunya: Dunya, id: unknown): IttifakK {
  const i = dunya.ittifaklar.get(noOku(id));
  if (!i) throw new Ret(404, "Böyle bir ittifak yok");
  return i;
}
const lideri = (i: IttifakK): number =>
  Number(Object.keys(i.uyeler).find((id) => i.uyeler[Number(id)]?.rol === "Kurucu"));

/** Each gives back what the log says of it. */
const ISLER: Record<
  string,
  (dunya: Dunya, i: IttifakK, g: Record<string, unknown>) => [ne: string, ayrinti?: string, hedef?: Oyuncu]
> = {
  ad(dunya, i, g) {
    const { ad } = adOku(dunya, { ad: g.ad, kisa: i.kisa }, i);
    const eski = i.ad;
    degisir(ad !== eski);
    i.ad = ad;
    gunlugeYaz(dunya, i, `✏️ Yönetim ittifakın adını değiştirdi: ${ittifakIsmi({ ...i, ad })}`);
    return ["İttifak adı değişti", `${eski} → ${ad}`];
  },
  kisa(dunya, i, g) {
    const { kisa } = adOku(dunya, { ad: i.ad, kisa: g.kisa }, i);
    const eski = i.kisa;
    degisir(kisa !== eski);
    kisaDegistir(dunya, i, kisa);
    i.kisa = kisa;
    gunlugeYaz(dunya, i, `✏️ Yönetim ittifakın etiketini değiştirdi: ${ittifakIsmi({ ...i, kisa })}`);
    return ["İttifak etiketi değişti", `${eski} → ${kisa}`];
  },
  hazine(dunya, i, g) {
    const n = typeof g.miktar === "number" && Number.isFinite(g.miktar) ? Math.trunc(g.miktar) : 0;
    if (!n || Math.abs(n) > 1e12) throw new Ret(400, "Sayı yaz");
    if (i.hazine + n < 0) throw new Ret(409, "Hazine sıfırın altına inmez");
    i.hazine += n;
    gunlugeYaz(dunya, i, `🏦 Yönetim hazineyi değiştirdi: ${n > 0 ? "+" : ""}${n}`);
    return ["İttifak hazinesi", `${n > 0 ? "+" : ""}${n}`];
  },
  "kalkan-kapat"(dunya, i) {
    if (!i.kule || !kalanMs(i.kule.kalkan)) throw new Ret(409, "Kalkan açık değil");
    i.kule.kalkan = Date.now();
    gunlugeYaz(dunya, i, "🛡️ Yönetim ittifak kalkanını kapattı");
    return ["İttifak kalkanı kapatıldı"];
  },
  lider(dunya, i, g) {
    const hedef = dunya.oyuncular.get(noOku(g.hedefId));
    const uye = hedef && i.uyeler[hedef.id];
    if (!uye) throw new Ret(404, "Üye bulunamadı");
    degisir(uye.rol !== "Kurucu");
    const eski = i.uyeler[lideri(i)];
    if (eski) eski.rol = "Yardımcı";
    uye.rol = "Kurucu";
    gunlugeYaz(dunya, i, `👑 Yönetim liderliği ${isim(dunya.adi(hedef))} adlı üyeye verdi`);
    mektup(dunya, hedef, "👑 İttifakın yeni lideri sensin", `Yönetim ${isim(`[${i.kisa}]`)} liderliğini sana verdi.`);
    return ["İttifak lideri değişti", dunya.adi(hedef), hedef];
  },
};

export const ITTIFAKLAR = {
  ...yonetimOku("GET /yonetim/ittifaklar", "ittifak", (_h, g, { dunya }) => {
    const q = sade(String(g.q ?? "").trim());
    const uyar = ({ kisa, ad }: IttifakK) => [kisa, ad].some((s) => sade(s).includes(q));
    const liste = [...dunya.ittifaklar.values()]
      .filter(uyar)
      .map((i) => ({ i, uye: uyeSayisi(i), tam: sade(i.kisa) === q }))
      .sort((a, b) => Number(b.tam) - Number(a.tam) || b.uye - a.uye || a.i.id - b.i.id)
      .slice(0, GORUNEN);
    return {
      liste: liste.map(({ i, uye }) => {
        const { id, kisa, ad, amblem, sv, hazine, kule } = i;
        const o = dunya.oyuncular.get(lideri(i));
        const kulesi = { kule: kule?.sv ?? 0, kalkan: kalanMs(kule?.kalkan) > 0 };
        return { id, kisa, ad, amblem, sv, uye, lider: o ? dunya.adi(o) : "", hazine, ...kulesi };
      }),
    };
  }),
  ...yonetimOku("GET /yonetim/ittifak", "ittifak", (_h, g, { dunya }) => {
    const i = ittifaki(dunya, g.id);
    const { id, kisa, ad, sv, xp, hazine, onayli, tek, kule } = i;
    const gunluk = dunya.gunlukler.get(id) ?? [];
    const uyeler = uyeleri(dunya, i).map((o) => {
      const { rol, puan, bagis } = i.uyeler[o.id]!;
      return { id: o.id, ad: o.ozet?.ad ?? "", rol, sv: seviyesi(o), puan, bagis, son: dunya.sonIstek(o) };
    });
    return {
      ittifak: { id, kisa, ad, sv, xp, hazine, zaman: i.z ?? 0, onayli, tek },
      kule: kule ? { sv: kule.sv, x: kule.x, y: kule.y, kalkanMs: kalanMs(kule.kalkan) } : null,
      iliski: Object.entries(i.iliski).map(([kisa, tur]) => ({ kisa, tur })),
      uyeler: uyeler.sort((a, b) => Number(b.rol === "Kurucu") - Number(a.rol === "Kurucu") || b.puan - a.puan),
      gunluk: gunluk.map(({ m, z }) => ({ yazi: m, zaman: z })),
    };
  }),
  ...yonetimYap("POST /yonetim/ittifak", "ittifak", (_h, g, { dunya }) => {
    const i = ittifaki(dunya, g.id);
    const kim = `[${i.kisa}] ${i.ad}`;
    if (g.is === "dagit") {
      for (const o of uyeleri(dunya, i))
        mektup(dunya, o, "🛡️ İttifakın dağıtıldı", `Yönetim ${ittifakIsmi(i)} ittifakını dağıttı.`);
      ittifakBitir(dunya, i);
      return { yanit: {}, ne: "İttifak dağıtıldı", ittifak: i, ayrinti: kim };
    }
    const is = String(g.is);
    if (!Object.hasOwn(ISLER, is)) throw new Ret(400, "Geçersiz");
    const [ne, ayrinti, hedef] = ISLER[is]!(dunya, i, g);
    dunya.ittifaklar.set(i.id, i);
    return { yanit: {}, ne, hedef, ittifak: i, ayrinti: [kim, ayrinti].filter(Boolean).join(" · ") };
  }),
};
