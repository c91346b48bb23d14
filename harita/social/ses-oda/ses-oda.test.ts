// The voice room's visits, in all orders in which players, hosts, phone and network can act; and its plain rules.
import { beforeEach, describe, expect, it, vi } from "vitest";
import { BV } from "../../core/kurallar";
import type { SesOdaDurumu } from "../../core/sozlesme";
import { type Kisi, koltukYeri, oturmaEngeli, yonetimler } from "./kural";

type Oda = typeof import("./oda");
type Yol = "ses" | "ses-genel";
const TUR = { ses: "ittifak", "ses-genel": "genel" } as const;

/** The same numbers for the same seed. */
function zar(tohum: number): () => number {
  let a = tohum;
  return () => {
    a = (a + 0x6d2b79f5) | 0;
    let t = Math.imul(a ^ (a >>> 15), 1 | a);
    t = (t + Math.imul(t ^ (t >>> 7), 61 | t)) ^ t;
    return ((t ^ (t >>> 14)) >>> 0) / 4_294_967_296;
  };
}
const bekle = (ms: number) => new Promise((r) => setTimeout(r, ms));

/** The player's place in both rooms, behind a line that delays, reorders and (if wanted) loses what is said. */
function sunucuYap(rastgele: () => number, kayip: number) {
  const bos = () => ({ icerde: false, koltuk: -1, mik: false, sustu: false, atildi: false });
  const odalar = { ses: bos(), "ses-genel": bos() };
  let kapali = false;
  const durum = (yol: Yol): SesOdaDurumu => {
    const { koltuk, mik, atildi, sustu } = odalar[yol];
    return {
      koltuklar: Array.from({ length: 10 }, (_, no) => ({
        ...{ no, id: no === koltuk ? 1 : 0, ad: "", resim: "", sv: 1, rol: "", sustu: 0 as const },
        mik: no === koltuk && mik ? (1 as const) : (0 as const),
      })),
      ben: {
        ...{ id: 1, koltuk, yasak: atildi, yonetir: false, sahip: false, rol: "Kurucu", vip: true, susturma: sustu },
        ad: yol, // tells whose answer this is
        resim: "",
      },
      kisi: 1,
      herkes: true,
    };
  };
  const ret = (kod: number, message: string) => Object.assign(new Error(message), { kod });
  const ISLER: Record<string, (o: (typeof odalar)["ses"], govde: { no?: number; acik?: boolean }) => void> = {
    gir(o) {
      if (o.atildi) throw ret(403, "59 dakika bu odaya giremezsin");
      o.icerde = true;
    },
    cik: (o) => void Object.assign(o, { icerde: false, koltuk: -1, mik: false }),
    otur(o, { no }) {
      if (!o.icerde || o.sustu) throw ret(403, "Önce odaya gir");
      Object.assign(o, { koltuk: no, mik: false });
    },
    mik(o, { acik }) {
      o.mik = !!acik && o.koltuk >= 0 && !o.sustu;
    },
  };
  async function hat<Y>(isle: () => Y): Promise<Y> {
    const kopar = () => {
      if (rastgele() < kayip) throw Object.assign(new Error("Bağlantı yok"), { ag: true });
    };
    await bekle(rastgele() * 900);
    kopar();
    const yanit = structuredClone(isle());
    await bekle(rastgele() * 900);
    kopar();
    return yanit;
  }
  return {
    odalar,
    kapat: (k: boolean) => {
      kapali = k;
    },
    ikOku: (yol: Yol) => hat(() => (kapali ? { kapali: true } : durum(yol))),
    ikIs: vi.fn((adres: string, govde = {}) =>
      hat(() => {
        const [yol, is] = adres.split("/") as [Yol, string];
        if (kapali && is === "gir") throw ret(503, "Ses bağlantısı koptu");
        ISLER[is]!(odalar[yol], govde);
        return is === "gir" ? { url: "x", token: yol, durum: durum(yol) } : durum(yol);
      }),
    ),
  };
}

/** The phone's side: what it is connected to, and what it is told. */
function telefonYap(rastgele: () => number) {
  const t = { oda: "", bag: "yok", mik: false, konusur: false, izin: true, cagri: [] as string[] };
  const soyle = (o: object) => window.bvSesOlay!(o as never);
  const uygulama = {
    sesGir(_: string, token: string) {
      const bu = Object.assign(t, { oda: token, bag: "baglaniyor", mik: false, konusur: false }).cagri.push(token);
      setTimeout(() => {
        if (t.cagri.length === bu) t.bag = "bagli";
        // Said also when he has just left.
        if (t.cagri.length === bu || !t.cagri.at(-1)) soyle({ t: "durum", d: "bagli" });
      }, rastgele() * 700);
    },
    sesCik: () => void Object.assign(t, { oda: "", bag: "yok", mik: false, konusur: false }).cagri.push(""),
    sesMik: (mik: boolean) => void Object.assign(t, { mik }),
    sesRol: (konusur: boolean) => void Object.assign(t, { konusur }),
    sesHoparlor() {},
    sesEngel() {},
    sesMikIzni: () => t.izin,
    sesMikIzniIste: () =>
      void setTimeout(() => {
        t.izin = rastgele() < 0.7;
        soyle({ t: "izin", v: t.izin });
      }, rastgele() * 4000),
    sesDurum: () => JSON.stringify({ bag: t.bag, mik: t.mik }),
  };
  return { t, uygulama, soyle };
}

const bilgiler: string[] = [];
const yaziliSohbet = vi.fn();
/** `onceki`: another page of the same player, on the same phone. */
async function kur(
  tohum: number,
  kayip = 0,
  onceki?: { sunucu: ReturnType<typeof sunucuYap>; telefon: ReturnType<typeof telefonYap> },
) {
  vi.resetModules();
  const rastgele = zar(tohum);
  const { sunucu, telefon } = onceki ?? { sunucu: sunucuYap(rastgele, kayip), telefon: telefonYap(rastgele) };
  const kayitlar = new Map<string, string>([
    ["brenvald_ses_kural", "1"],
    ["brenvald_ses_kural_genel", "1"],
  ]);
  const depo = {
    getItem: (k: string) => kayitlar.get(k) ?? null,
    setItem: (k: string, v: string) => void kayitlar.set(k, v),
    removeItem: (k: string) => void kayitlar.delete(k),
  };
  const globaller = { localStorage: depo, sessionStorage: depo, BrenvaldApp: telefon.uygulama, bvSesOda: undefined };
  for (const [ad, deger] of Object.entries(globaller)) vi.stubGlobal(ad, deger);
  const { BV } = await import("../../core/kurallar");
  Object.assign(BV, { ikIs: sunucu.ikIs, ikOku: sunucu.ikOku });
  const oda: Oda = await import("./oda");
  let acik = false;
  vi.stubGlobal("bvSesPanel", () => {
    if (acik) return;
    acik = true;
    const kapat = () => {
      acik = false;
    };
    oda.odaAc({ ciz() {}, konusanlar() {}, sohbet() {}, kuralSor: (k) => k(), kapat });
  });
  const { sesOdaKur } = await import("./kur");
  sesOdaKur();
  return { ...oda, sesOdaKur, sunucu, telefon, rastgele, acikMi: () => acik };
}

beforeEach(() => {
  vi.useFakeTimers();
  bilgiler.length = 0;
  yaziliSohbet.mockClear();
  vi.stubGlobal("window", globalThis);
  const createElement = () => ({});
  vi.stubGlobal("document", Object.assign(new EventTarget(), { hidden: false, createElement }));
  vi.stubGlobal("bvBilgi", (m: string) => bilgiler.push(m));
  vi.stubGlobal("bvSohbetAc", yaziliSohbet);
  vi.stubGlobal("bvIttifakOku", () => ({ id: 1 }));
  vi.stubGlobal("BV", BV);
});

describe("a visit", () => {
  it.each([0, 0.08])(
    "never reaches into another one (%f of all answers lost)",
    async (kayip) => {
      for (let tohum = 1; tohum <= 120; tohum++) {
        const o = await kur(tohum, kayip);
        const { oda, sunucu, rastgele, telefon } = o;
        const { t, soyle } = telefon;
        const burada = () => sunucu.odalar[oda.tur === "ittifak" ? "ses" : "ses-genel"];
        const olaylar: Record<string, () => void> = {
          ac: () => window.bvSesOda!.ac(),
          gizle: o.odaGizle,
          cik: o.odadanCik,
          degis: () => o.acikMi() && o.odaDegistir(oda.tur === "genel" ? "ittifak" : "genel"),
          otur: () => o.acikMi() && void o.koltugaOtur(Math.floor(rastgele() * 10)),
          mik: () => o.acikMi() && o.mikDegistir(),
          izin: () => void Object.assign(t, { izin: !t.izin }),
          indir: () => void Object.assign(burada(), { koltuk: -1 }),
          sustur: () => void Object.assign(burada(), { sustu: !burada().sustu, mik: false }),
          at: () => void Object.assign(burada(), { atildi: true, icerde: false, koltuk: -1, mik: false }),
          bagisla() {
            if (oda.bag !== "yok") return; // he has not heard of it yet
            for (const x of Object.values(sunucu.odalar)) x.atildi = false;
          },
          kop() {
            if (t.bag === "yok") return;
            Object.assign(t, { oda: "", bag: "yok", mik: false, konusur: false }).cagri.push("koptu");
            soyle({ t: "durum", d: rastgele() < 0.5 ? "koptu" : "atildi" });
          },
          uyu() {
            vi.setSystemTime(Date.now() + 120_000);
            Object.assign(burada(), { icerde: false, koltuk: -1, mik: false });
          },
          sakla: () => void Object.assign(document, { hidden: !document.hidden }),
        };
        const adlar = [...Object.keys(olaylar), "ac", "ac", "otur", "otur", "mik"];
        const gecmis: string[] = [];
        for (let i = 0; i < 60; i++) {
          const ad = adlar[Math.floor(rastgele() * adlar.length)]!;
          gecmis.push(ad);
          olaylar[ad]!();
          // Mostly at once, sometimes when everything has been said.
          await vi.advanceTimersByTimeAsync(rastgele() < 0.7 ? rastgele() * 900 : 9000);
          const nerede = `seed ${tohum}: ${gecmis.slice(-12).join(" ")}`;
          if (oda.d) expect(TUR[oda.d.ben.ad as Yol], nerede).toBe(oda.tur);
          if (t.oda) expect(TUR[t.oda as Yol], nerede).toBe(oda.tur);
          if (oda.bag === "yok") expect(t.bag, nerede).toBe("yok");
          if (t.mik) expect([oda.mik, t.konusur, oda.d!.ben.koltuk >= 0], nerede).toEqual([true, true, true]);
          if (t.konusur) expect(oda.d!.ben.koltuk, nerede).toBeGreaterThanOrEqual(0);
        }
        // Everything comes to rest: who still hears the room is in it, who has left is nowhere.
        await vi.advanceTimersByTimeAsync(30_000);
        const son = `seed ${tohum}: ${gecmis.join(" ")}`;
        const yerler = Object.values(sunucu.odalar).filter((x) => x.icerde).length;
        // Who has lost the sound keeps his place while the room stands open before him.
        if (!kayip && (t.oda || !o.acikMi())) expect(yerler, son).toBe(t.oda ? 1 : 0);
        if (!kayip && t.oda && burada().koltuk >= 0) expect(t.konusur, son).toBe(true);
        o.odadanCik();
        await vi.advanceTimersByTimeAsync(30_000);
        if (!kayip)
          expect(
            Object.values(sunucu.odalar).some((x) => x.icerde),
            son,
          ).toBe(false);
        expect([t.bag, vi.getTimerCount()], son).toEqual(["yok", 0]);
      }
    },
    60_000,
  );

  it("goes on with one microphone on all of a player's pages", async () => {
    vi.stubGlobal("location", { hash: "#git=5,5" });
    const kale = await kur(7);
    const { sunucu, telefon } = kale;
    const yer = sunucu.odalar.ses;
    window.bvSesOda!.ac();
    await vi.advanceTimersByTimeAsync(5000);
    void kale.koltugaOtur(3);
    await vi.advanceTimersByTimeAsync(5000);
    sunucu.ikIs.mockRejectedValueOnce(new Error("Bağlantı yok"));
    kale.mikDegistir();
    await vi.advanceTimersByTimeAsync(9000);
    expect([telefon.t.mik, yer.mik], "a lost word is said again").toEqual([true, true]);
    const ikIs = sunucu.ikIs.getMockImplementation()!;
    sunucu.ikIs
      .mockImplementationOnce((...a) => bekle(900).then(() => ikIs(...a)))
      .mockImplementationOnce((...a) => ikIs(...a).then((y) => bekle(1400).then(() => y)));
    kale.mikDegistir();
    kale.mikDegistir();
    await vi.advanceTimersByTimeAsync(15_000);
    expect([telefon.t.mik, yer.mik], "of two words that overtook each other the last one counts").toEqual([true, true]);

    const harita = await kur(8, 0, kale);
    await vi.advanceTimersByTimeAsync(5000);
    harita.mikDegistir();
    await vi.advanceTimersByTimeAsync(5000);
    const kac = sunucu.ikIs.mock.calls.length;
    await vi.advanceTimersByTimeAsync(60_000);
    expect([telefon.t.mik, yer.mik, sunucu.ikIs.mock.calls.length], "and only once").toEqual([false, false, kac]);

    harita.mikDegistir();
    await vi.advanceTimersByTimeAsync(5000);
    expect(telefon.t.mik).toBe(true);
    Object.assign(yer, { koltuk: -1, mik: false }); // while no page looks
    await kur(9, 0, kale);
    await vi.advanceTimersByTimeAsync(2000);
    expect([telefon.t.mik, telefon.t.konusur], "nobody is heard without a seat").toEqual([false, false]);

    // Before a page has its answer another one takes its place, where he sits, or closes the microphone beside it.
    for (const gizli of [true, false]) {
      yer.koltuk = gizli ? -1 : 3;
      telefon.t.mik = true;
      await kur(10, 0, kale);
      vi.stubGlobal("BV_GIZLI", gizli);
      telefon.t.mik = gizli;
      await vi.advanceTimersByTimeAsync(5000);
      vi.stubGlobal("BV_GIZLI", false);
      expect([telefon.t.mik, yer.mik], "what a page knows no more it leaves alone").toEqual([gizli, false]);
    }
  });

  it("leads to the text chat where there is no room, and goes on where the phone is still connected", async () => {
    const o = await kur(7);
    o.sunucu.odalar.ses.atildi = true;
    window.bvSesOda!.ac();
    await vi.advanceTimersByTimeAsync(5000);
    expect([o.acikMi(), yaziliSohbet.mock.calls.length, bilgiler]).toEqual([
      false,
      1,
      ["59 dakika bu odaya giremezsin"],
    ]);

    window.bvSesOda!.ac(); // nobody has sent him out of the other room
    await vi.advanceTimersByTimeAsync(5000);
    expect(o.oda.d?.ben.ad).toBe("ses-genel");

    o.sunucu.odalar.ses.atildi = false;
    o.odaDegistir("ittifak");
    await vi.advanceTimersByTimeAsync(5000);
    o.odaGizle(); // he plays on, and his next page finds him in the room
    const cagrilar = o.telefon.t.cagri.length;
    vi.stubGlobal("bvSesOda", undefined);
    vi.stubGlobal("location", { hash: "" });
    o.sesOdaKur();
    await vi.advanceTimersByTimeAsync(5000);
    expect([o.acikMi(), o.oda.d?.ben.ad, o.telefon.t.cagri.length]).toEqual([true, "ses", cagrilar]);

    o.sunucu.odalar.ses.icerde = false; // another page of his has left for both
    void o.koltugaOtur(3);
    await vi.advanceTimersByTimeAsync(9000);
    expect([o.oda.d?.ben.koltuk, bilgiler.length]).toEqual([3, 1]);

    o.sunucu.kapat(true);
    await vi.advanceTimersByTimeAsync(5000);
    expect([o.acikMi(), o.telefon.t.bag, yaziliSohbet.mock.calls.length]).toEqual([false, "yok", 2]);
    window.bvSesOda!.ac();
    expect([o.acikMi(), yaziliSohbet.mock.calls.length]).toEqual([false, 3]);

    o.sunucu.kapat(false);
    o.oda.kapali = false;
    window.bvSesOda!.ac();
    await vi.advanceTimersByTimeAsync(5000);
    expect(o.telefon.t.bag).toBe("bagli");
    o.sunucu.kapat(true); // while his phone is in a pocket
    vi.setSystemTime(Date.now() + 120_000);
    await vi.advanceTimersByTimeAsync(15_000);
    expect([o.acikMi(), o.telefon.t.bag, yaziliSohbet.mock.calls.length]).toEqual([false, "yok", 4]);
  });
});

it("seats the leader in the middle, and nobody where he may not sit", () => {
  const yerler = (n: number, tur: "genel" | "ittifak", yatay: boolean) =>
    Array.from({ length: n }, (_, no) =>
      Object.values(koltukYeri(no, n, tur, yatay))
        .map(Math.round)
        .join(" "),
    );
  expect(yerler(10, "ittifak", false).slice(0, 6)).toEqual(["50 28", "10 28", "30 28", "70 28", "90 28", "10 55"]);
  expect(yerler(10, "genel", true).slice(7)).toEqual(["88 47", "13 73", "38 73"]);
  for (const n of [10, 15])
    for (const yatay of [true, false]) expect(new Set(yerler(n, "ittifak", yatay)).size).toBe(n);

  const oda = (ben: object, ek = {}) => ({ koltuklar: [], kisi: 0, ben, ...ek }) as unknown as SesOdaDurumu;
  expect(oturmaEngeli(oda({ vip: false }), 3, "genel")).toMatch(/VIP/);
  expect(oturmaEngeli(oda({ vip: false }, { herkes: true }), 3, "genel")).toBeUndefined();
  expect(oturmaEngeli(oda({ rol: "Yardımcı" }), 0, "ittifak")).toBe("Bu koltuk ittifak liderinin");
  expect(oturmaEngeli(oda({ rol: "Üye", susturma: true, susturmaMs: 5.2 * 3_600_000 }), 3, "ittifak")).toBe(
    "Bu odada susturuldun: 6 saat konuşamazsın",
  );
});

it("gives each host his rights and no more", () => {
  const yetkili = { yonetir: true };
  const sahip = { yonetir: true, sahip: true };
  const r4 = { yonetir: true, rol: "Yardımcı" };
  const [oturan, dinleyen, susmus] = [{}, { koltuk: -1 }, { sustu: 1 }];
  const TABLO: [tur: "genel" | "ittifak", ben: object, kisi: object, isler: string][] = [
    ["genel", {}, oturan, ""],
    ["genel", yetkili, oturan, "sustur indir"],
    ["genel", yetkili, dinleyen, "sustur"],
    ["genel", yetkili, susmus, "indir"],
    ["genel", yetkili, { rol: "Oda Yetkilisi" }, ""],
    ["genel", sahip, { ...susmus, id: 5 }, "ac indir at yetkiAl"],
    ["genel", sahip, dinleyen, "sustur at yetkiVer"],
    ["ittifak", r4, { rol: "Komutan" }, "sustur indir at"],
    ["ittifak", r4, { rol: "Yardımcı" }, ""],
    ["ittifak", { rol: "Komutan" }, { rol: "Üye" }, ""],
  ];
  for (const [tur, ben, kisi, isler] of TABLO) {
    const d = { ben, yetkililer: [{ id: 5, ad: "" }] } as unknown as SesOdaDurumu;
    expect(yonetimler(d, { id: 2, ...kisi } as Kisi, tur).join(" "), JSON.stringify([tur, ben, kisi])).toBe(isler);
  }
});
