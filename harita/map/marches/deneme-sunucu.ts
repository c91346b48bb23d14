// For tests: the game server as the player's armies know it, behind a connection that loses requests and replies.
import type { Istek } from "../../core/test-ekrani";
import type { Birim, Ordu } from "../../core/tipler";
import { askerToplam } from "../../core/yardimci";

interface Yolda {
  id: number;
  tur: string;
  hedefId: number;
  ordu: Ordu;
  cikis: number;
  varis: number;
  toplu?: true;
}
interface Toplu {
  id: number;
  kalkis: number;
  ordu: Ordu;
  hedefId: number;
  seferId?: number;
  benKurucu: boolean;
}
interface Madende {
  id: number;
  ik: string;
  mx: number;
  my: number;
  ordu: Ordu;
  miktar: number;
  bas: number;
  bit: number;
}
const uyu = (ms: number) => new Promise((ok) => setTimeout(ok, ms));

/** `zar` gives numbers from 0 to 1. One player, whose castle stands at the server's zero. */
export function denemeSunucu(zar: () => number) {
  const yolda: Yolda[] = [];
  const duran: Yolda[] = [];
  const toplular: Toplu[] = [];
  const toplamalar: Madende[] = [];
  let olaylar: { id: number; [alan: string]: unknown }[] = [];
  const yanitlar = new Map<unknown, object>();
  let no = 0;
  /** Goes on evenly, whatever the phone's clock is set to; the test moves it. */
  const zaman = { simdi: Date.now() };
  const saat = () => zaman.simdi;
  /** How often a message gets lost, either way. */
  const hat = { kayip: 0 };
  /** Everybody who fell or was wounded. */
  const dusenler: Ordu = {};
  /** Soldiers that were sent while they were away. */
  const hatalar: string[] = [];

  const olay = (o: object) => olaylar.push({ id: ++no, ...o });
  const ele = <T>(liste: T[], kosul: (t: T) => boolean) => {
    const giden = liste.filter(kosul);
    for (const t of giden) liste.splice(liste.indexOf(t), 1);
    return giden;
  };
  function savas({ id, ordu }: Yolda): void {
    const satir = Object.entries(ordu).map(([k, n]) => {
      const dusen = Math.floor(n * zar() * 0.4);
      return { k, giden: n, yarali: Math.floor(dusen / 2), olen: dusen - Math.floor(dusen / 2) };
    });
    const alan = (f: (s: (typeof satir)[number]) => number) => Object.fromEntries(satir.map((s) => [s.k, f(s)]));
    const delta = { suru: alan((s) => -s.yarali - s.olen), yarali: alan((s) => s.yarali) };
    for (const s of satir) dusenler[s.k as Birim] = (dusenler[s.k as Birim] ?? 0) + s.yarali + s.olen;
    const veri = { kazandi: zar() < 0.5, ganimet: [1, 1], satir };
    olay({ tip: "saldiri", sefer: id, delta, posta: { baslik: "", govde: "", tur: "zafer", veri } });
  }
  const yenilenler = new Set<number>();
  /** Iron that the player believes to have, because he had not heard yet that his army was beaten. */
  const iz = { kapilan: 0 };
  /** A gathering ends, and is paid when it still stood. */
  function kazildi(id: number, dem: number): void {
    if (ele(toplamalar, (t) => t.id === id).length) olay({ tip: "toplama", toplamaId: id, delta: { dem } });
    else if (yenilenler.has(id)) iz.kapilan += dem;
  }
  /** Somebody attacks an army at a mine. */
  function baskin(id?: number): void {
    const t = toplamalar.find((x) => x.id === id);
    if (!t) return;
    const kalan = Object.fromEntries(Object.entries(t.ordu).map(([k, n]) => [k, Math.ceil(n * (0.5 + 0.5 * zar()))]));
    const dusen = Object.entries(t.ordu).map(([k, n]) => [k as Birim, n - kalan[k]!] as const);
    for (const [k, n] of dusen) dusenler[k] = (dusenler[k] ?? 0) + n;
    const yenildi = zar() < 0.5;
    if (yenildi) ele(toplamalar, (x) => x === t);
    if (yenildi) yenilenler.add(t.id);
    t.ordu = kalan;
    const delta = { suru: Object.fromEntries(dusen.map(([k, n]) => [k, -n])) };
    olay({ tip: "madenSavas", toplamaId: t.id, yenildi, kalan, delta });
  }
  /** Everything that is due by now. */
  function isle(): void {
    const simdi = saat();
    for (const t of toplular) {
      if (t.seferId || t.kalkis > simdi) continue;
      t.seferId = ++no;
      const { hedefId, ordu, kalkis } = t;
      const s: Yolda = {
        id: t.seferId,
        tur: "saldiri",
        hedefId,
        ordu,
        cikis: kalkis,
        varis: kalkis + 20_000,
        toplu: true,
      };
      yolda.push(s);
    }
    for (const s of ele(yolda, (x) => x.varis <= simdi)) {
      ele(toplular, (t) => t.seferId === s.id);
      if (s.tur === "saldiri") savas(s);
      else olay({ tip: s.tur, sefer: s.id });
      if (s.tur === "destek") duran.push(s);
    }
  }
  const disarida = (): Ordu => {
    const ordular = [...yolda, ...duran, ...toplular.filter((t) => !t.seferId)].map((s) => s.ordu);
    const top: Ordu = {};
    for (const ordu of ordular) for (const [k, n] of Object.entries(ordu)) top[k as Birim] = (top[k as Birim] ?? 0) + n;
    return top;
  };
  const konum = (hedefId: number) => ({ x: 10 * hedefId, y: 7 });

  // biome-ignore lint/suspicious/noExplicitAny: each row knows its request
  type Govde = Record<string, any>;
  const yollar: Record<string, (g: Govde) => object> = {
    "PUT /kale": () => ({}),
    "POST /tani": () => ({}),
    "POST /kazanc": ({ miktar, basla }) => {
      const baslayan = yanitlar.get(basla) as { id?: number } | undefined;
      if (baslayan) kazildi(baslayan.id ?? 0, miktar);
      else olay({ tip: "ganimet", delta: { dem: miktar } });
      if (basla && !baslayan) yanitlar.set(basla, {});
      return {};
    },
    "POST /yuruyus": () => ({ id: ++no }),
    "POST /yuruyus/bitir": () => ({}),
    "GET /olaylar": () => ({ olaylar, gelen: [], yonetici: false }),
    "GET /harita/toplamalar": () => ({ toplama: [], kalan: [] }),
    "POST /sefer": ({ tur, hedefId, ordu, durum }) => {
      const dis = disarida();
      for (const [k, n] of Object.entries(ordu as Ordu)) {
        const evde = (durum as { suru: Ordu }).suru[k as Birim]! - (dis[k as Birim] ?? 0);
        if (n > evde) hatalar.push(`${k}: ${n} of ${evde}`);
      }
      const simdi = saat();
      const s = { id: ++no, tur, hedefId, ordu, cikis: simdi, varis: simdi + 5000 + Math.floor(zar() * 40_000) };
      yolda.push(s);
      return { id: s.id, sure: (s.varis - simdi) / 1000, ordu };
    },
    "GET /sefer/giden": () => ({
      seferler: yolda.map((s) => ({
        ...s,
        ...konum(s.hedefId),
        cikis: [0, 0],
        sv: 9,
        ad: "Komşu",
        kalanMs: s.varis - saat(),
        toplamMs: s.varis - s.cikis,
      })),
      toplamalar: toplamalar.map((t) => {
        const maden = { tur: 0, sv: 1, dostlu: false, oto: true };
        return { ...t, ...maden, basMs: t.bas - saat(), kalanMs: t.bit - saat() };
      }),
    }),
    "POST /sefer/iptal": ({ id }) => ({ tamam: ele(yolda, (s) => s.id === id && !s.toplu).length > 0 }),
    "POST /sefer/hizlandir": ({ id }) => {
      const s = yolda.find((x) => x.id === id);
      if (!s) return { tamam: false, hata: "Ordu hedefe vardı" };
      s.varis -= (s.varis - saat()) / 2;
      return { tamam: true };
    },
    "GET /destek": () => ({
      gelen: [],
      giden: duran.map((s) => ({
        ...konum(s.hedefId),
        seferId: s.id,
        ordu: s.ordu,
        hedef: s.hedefId,
        sv: 9,
        ad: "Komşu",
      })),
    }),
    "POST /destek/geri": ({ seferId }) => {
      if (!ele(duran, (s) => s.id === seferId).length) return { http: 404, hata: "Böyle bir ordu yok" };
      return {};
    },
    "POST /toplama/basla": ({ ik, mx, my, ordu, miktar, sure }) => {
      const bas = saat();
      toplamalar.push({ id: ++no, ik, mx, my, ordu, miktar, bas, bit: bas + 1000 * sure });
      return { id: no, oto: 1 };
    },
    "POST /toplama/bitir": ({ id, miktar }) => {
      kazildi(id, miktar);
      return {};
    },
    "POST /toplama/kisalt": ({ id, kalan }) => {
      const t = toplamalar.find((x) => x.id === id);
      if (t) t.bit = Math.min(t.bit, saat() + 1000 * kalan);
      return {};
    },
    "GET /toplu": () => ({
      liste: toplular.map((t) => ({
        ...t,
        durum: t.seferId ? "yolda" : "bekliyor",
        kalan: Math.max(0, (t.kalkis - saat()) / 1000),
        varis: ((yolda.find((s) => s.id === t.seferId)?.varis ?? 0) - saat()) / 1000,
        uyeler: [{ ad: "Sen", asker: askerToplam(t.ordu) }],
        kisi: 10,
        ben: true,
        kurucuId: 1,
        hedef: "Komşu",
        dostlu: true,
      })),
    }),
    "POST /toplu/ac": ({ ordu, hedefId, dk }) => {
      if (toplular.some((t) => t.benKurucu)) return { http: 409, hata: "Zaten bir Brenvald kurdun" };
      toplular.push({ id: ++no, kalkis: saat() + 10_000 * dk, ordu, hedefId, benKurucu: true });
      return { id: no, sure: 10 * dk };
    },
    "POST /toplu/iptal": ({ id }) => (ele(toplular, (t) => t.id === id && !t.seferId).length ? { tamam: true } : {}),
  };

  const cevapla =
    (yol: string) =>
    async ({ govde }: Istek) => {
      await uyu(zar() * 900);
      if (zar() < hat.kayip) throw new TypeError("lost on the way there");
      isle();
      const tamam = Number(govde?.olayTamam ?? 0);
      olaylar = olaylar.filter((o) => o.id > tamam);
      const ik = yol.startsWith("POST") && govde?.ik;
      const yanit: object = (ik && yanitlar.get(ik)) || yollar[yol]!((govde ?? {}) as Govde);
      if (ik && !("http" in yanit)) yanitlar.set(ik, yanit);
      const metin = JSON.stringify(yanit); // as it was when it left
      await uyu(zar() * 900);
      if (zar() < hat.kayip) throw new TypeError("lost on the way back");
      return JSON.parse(metin) as object;
    };
  const kapi = Object.fromEntries(Object.keys(yollar).map((yol) => [yol, cevapla(yol)]));
  return { iz, zaman, kapi, hat, hatalar, dusenler, yolda, duran, toplular, isle, disarida, baskin };
}
