import { beforeAll, beforeEach, describe, expect, it, vi } from "vitest";
import type { IstekHatasi } from "../../core/baglanti";
import { BV } from "../../core/kurallar";
import type { SohbetMesaji, Yanit } from "../../core/sozlesme";
import { type Giden, gidenler, yenidenGonder } from "../giden";
import { bvKoorBagla, ekBaglari, sozYazisi } from "./bag";
import { alan, sohbetCek, sohbeteYaz, sohbetKur, sohbetOku, sohbetteBirak } from "./depo";

const depo = new Map<string, string>();
const sunucu = { genel: [] as SohbetMesaji[], ittifak: [] as SohbetMesaji[], ittifakVar: true, hata: [] as Error[] };
const gelen: string[] = [];
const bilgi = vi.fn();
const degisti = vi.fn();
const mesaj = (id: number, m: string, ben = false): SohbetMesaji => ({
  ...{ id, ad: "Mert", m, ben, kim: ben ? 1 : 7, resim: "", sv: 9, itt: "KRT", vip: false, cins: "" },
});

beforeAll(() => {
  vi.useFakeTimers();
  vi.stubGlobal("localStorage", {
    getItem: (k: string) => depo.get(k) ?? null,
    setItem: (k: string, v: string) => void depo.set(k, v),
    removeItem: (k: string) => void depo.delete(k),
  });
  vi.stubGlobal("window", globalThis);
  vi.stubGlobal("document", Object.assign(new EventTarget(), { hidden: false }));
  vi.stubGlobal("addEventListener", () => {});
  vi.stubGlobal("bvBilgi", bilgi);
  const core = {
    benimId: () => 1,
    oturumEski: () => false,
    sohbetAl: async (): Promise<Yanit<"GET /sohbet">> => structuredClone(sunucu),
    async sohbetGonder(kanal: "genel" | "ittifak", m: string, ik: string) {
      gelen.push(`${ik} ${m}`);
      const hata = sunucu.hata.shift();
      if (hata) throw hata;
      sunucu[kanal].push(mesaj(sunucu[kanal].length + 1, m, true));
      return {};
    },
  };
  vi.stubGlobal("BV", Object.assign(BV, core));
  document.addEventListener("bv-sohbet", degisti);
  sohbetKur();
});
beforeEach(() => {
  depo.clear();
  gelen.length = 0;
  Object.assign(sunucu, { genel: [], ittifak: [], ittifakVar: true, hata: [] });
  alan.geriAl = undefined;
  vi.clearAllMocks();
});
const metinler = (kanal: "genel" | "ittifak" = "genel") => sohbetOku()[kanal].map((s) => s.m);
const ag = () => Object.assign(new Error("Bağlantı yok") as IstekHatasi, { ag: true as const });
const bekle = (ms = 0) => vi.advanceTimersByTimeAsync(ms);

describe("chat lines", () => {
  it("demo lines, then the server's; the same reply again changes nothing", async () => {
    expect([metinler().length, metinler("ittifak").length]).toEqual([3, 3]);
    sunucu.genel = [mesaj(1, "Selam")];
    sunucu.ittifak = [mesaj(2, "Akşam dokuzda")];
    await sohbetCek();
    await sohbetCek();
    expect([metinler(), metinler("ittifak")]).toEqual([["Selam"], ["Akşam dokuzda"]]);
    expect(degisti).toHaveBeenCalledTimes(1);
    sunucu.ittifakVar = false; // he has left, and the list still comes
    await sohbetCek();
    expect(metinler("ittifak")).toEqual([]);
  });

  it("quick lines arrive once, in their order, also when answers are lost or the server is busy", async () => {
    await sohbetCek();
    sunucu.hata = [ag(), new Error("Çok sık")];
    for (const m of ["bir", "iki", "üç"]) sohbeteYaz("genel", m);
    expect(metinler()).toEqual(["bir", "iki", "üç"]);
    await bekle(10_000);
    expect(metinler()).toEqual(["bir", "iki", "üç"]);
    expect(sohbetOku().genel.every((s) => s.kim === 1)).toBe(true);
    expect(new Set(gelen).size).toBe(3); // a repeat has the key of the first time
    expect(bilgi).not.toHaveBeenCalled();
  });

  it("a refused line comes back into the field, or waits for the player's word", async () => {
    await sohbetCek();
    sunucu.hata = [new Error("Yazmak için kaydol")];
    alan.geriAl = () => true;
    sohbeteYaz("genel", "aynı");
    await bekle();
    expect(bilgi).toHaveBeenCalledWith("Mesaj gönderilemedi: Yazmak için kaydol");
    expect([metinler(), gidenler("genel")]).toEqual([[], []]);

    sunucu.hata = [new Error("Yazmak için kaydol")];
    alan.geriAl = () => false; // he types the next one already
    sohbeteYaz("genel", "dolu alan");
    await bekle(20_000);
    expect(gidenler("genel")).toMatchObject([{ m: "dolu alan", hata: "Yazmak için kaydol" }]);
    yenidenGonder("genel");
    await bekle();
    expect([metinler(), gidenler("genel")]).toEqual([["dolu alan"], []]);
  });

  it("without a line only the last text comes back; the others go by themselves, once and in order", async () => {
    await sohbetCek();
    const donen: string[] = [];
    alan.geriAl = ({ m, ik }) => {
      donen.push(m, ik);
      return true;
    };
    sunucu.hata = Array.from({ length: 6 }, ag);
    sohbeteYaz("genel", "bir");
    sohbeteYaz("genel", "iki");
    await bekle(8000);
    expect([donen, metinler()]).toEqual([[], ["bir", "iki"]]);
    sohbeteYaz("genel", "üç");
    await bekle(20_000);
    expect([donen, metinler(), gidenler("genel")]).toEqual([[], ["bir", "iki", "üç"], []]);
    expect(sunucu.genel.map((s) => s.m)).toEqual(["bir", "iki", "üç"]);

    sunucu.hata = [ag(), ag()];
    sohbeteYaz("genel", "dört");
    await bekle(5000);
    expect([donen[0], metinler().length]).toEqual(["dört", 3]);
    sohbeteYaz("genel", "dört", donen[1]!); // its answer may have been lost: the server knows it by its key
    await bekle(5000);
    expect([metinler().at(-1), new Set(gelen.filter((g) => g.endsWith("dört"))).size]).toEqual(["dört", 1]);
  });

  it("what came back and was left waits in the list, unless only its answer was lost", async () => {
    const saat = Date.now() + 3_600_000; // the phone's clock is an hour slow
    sunucu.genel = [{ ...mesaj(1, "bir", true), z: saat }];
    await sohbetCek();
    let donen!: Giden;
    alan.geriAl = (g) => {
      donen = g;
      return true;
    };
    sunucu.hata = [ag(), ag()];
    sohbeteYaz("genel", "bir");
    await bekle(5000);
    sohbetteBirak({ ...donen, hesap: 2 }); // by now another player uses the phone
    expect(metinler()).toEqual(["bir"]);
    sohbetteBirak(donen);
    await sohbetCek();
    expect([metinler(), gidenler("genel").length], "he had said the same before").toEqual([["bir", "bir"], 1]);
    sunucu.genel.push({ ...mesaj(2, "bir", true), z: saat + 1 });
    await sohbetCek();
    expect([metinler(), gidenler("genel")]).toEqual([["bir", "bir"], []]);
  });

  it("what others add is cut, kept to sixty, and sent only when it is the player's own", async () => {
    for (let i = 0; i < 61; i++) window.bvSohbetEkle!("ittifak", "Ece", `${i}`);
    expect([metinler("ittifak").length, metinler("ittifak")[0]]).toEqual([60, "1"]);
    window.bvSohbetEkle!("ittifak", "Sen", "a".repeat(159) + "🔥".repeat(40), { ben: 1 });
    window.bvSohbetEkle!("constructor", "Sen", "hiçbir yere", { ben: 1 });
    expect(metinler("ittifak").at(-1)!.length).toBe(199); // no half flame
    await bekle();
    expect(gelen.map((g) => g.split(" ")[1]!.length)).toEqual([159]);
  });
});

describe("links in lines", () => {
  const baglar = (m: string) =>
    [...String(bvKoorBagla(m)).matchAll(/data-x="(.*?)" data-y="(.*?)"/g)].map(([, x, y]) => `${x} ${y}`);
  it.each([
    ["kalem 7123-4056, gel", "7123 4056"],
    ["X:7123 Y:4056", "7123 4056"],
    ["x7123 y4056", "7123 4056"],
    ["7123/4056 ve 7123 : 4056.", "7123 4056|7123 4056"],
    ["7123, 4056", "7123 4056"],
    ["7123 4056", "7123 4056"],
    ["12-34", "12 34"],
    ["batıda -120-4056", "-120 4056"],
    ["X:-1481 Y:3953, -1481/3953, (-1481, 3953), -1481 3953", Array(4).fill("-1481 3953").join("|")],
    ["-7965, 4668 -7965-4668", "7965 4668|7965 4668"],
    ["الهجوم → \u2068-120-4056\u2069", "-120 4056"],
    ["٧١٢٣-٤٠٥٦ ٢١:٣٠", "7123 4056"],
    ["21:30", ""],
    ["12.10.2026", ""],
    ["2026-10-12", ""],
    ["100000-4056", ""],
    ["7123,4056", ""],
    ["0532 123 45 67", ""],
  ])("%s", (m, beklenen) => expect(baglar(m).join("|")).toBe(beklenen));

  it("players' words never become markup", () => {
    const kotu = `"><img src=x onerror=alert(1)> 7123-4056 <b>`;
    expect(String(bvKoorBagla(kotu))).not.toMatch(/<(img|b)\b/);
    const rap = { id: 3, gozcu: true, sav: false, kazandi: false, hedef: kotu, A: 0, D: 0 };
    expect(String(ekBaglari({ ad: kotu, m: kotu, rap }))).not.toMatch(/<(img|b)\b/);
  });
  it("of a marker's line only the kind is ours to translate", () => {
    vi.stubGlobal("BV_DIL", { kod: "en", cevir: (m: string) => m.replace("Toplanın", "Gather") });
    const isr = { id: 1, tur: "topla", yazi: "Toplanın", x: 1, y: 2, kim: "Ece", bitis: 0 } as const;
    const yazi = (m: string) => String(sozYazisi({ ad: "Ece", m, isr }));
    expect(yazi("🚩 Toplanın · Toplanın")).toBe("🚩 Gather · Toplanın");
    expect(yazi("Toplanın")).toBe("Toplanın");
    vi.stubGlobal("BV_DIL", undefined);
  });
  it("a rally that has left can't be joined", () => {
    expect(String(ekBaglari({ ad: "a", m: "", tid: 5, tbit: Date.now() - 1 }))).toContain("⚔ Brenvald yola çıktı");
    expect(String(ekBaglari({ ad: "a", m: "", tid: 5, tbit: Date.now() + 1000 }))).toContain('data-k="5"');
  });
});
