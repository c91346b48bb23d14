// What no honest phone sends: whatever the fields hold, a request is answered or refused, and the world stays whole.
import { afterAll, beforeAll, expect, test, vi } from "vitest";
import { karisik } from "../harita/map/dunya/tohum";
import { YOLLAR } from "./api";
import { Deneme, paket } from "./deneme";
import type { HazirOyuncu } from "./hesap/oyuncular";

const deneme = new Deneme(1);
vi.spyOn(console, "log").mockImplementation(() => {});
beforeAll(deneme.ac);
afterAll(deneme.kapat);

const TURLER = "saldiri gozcu maden mgozcu yardim destek ada agar agoz kule kgar kgoz yaratik topla savas".split(" ");
const ORDULAR = [{ koc: 40, karinca: 9 }, { at: 1e12 }, { ari: 3000, koc: 3000 }];
const KALELER = Array.from({ length: 12 }, (_, i) => 900_001 + 3 * i);
/** What each field may well hold. */
const ALANLAR: Record<string, unknown[]> = {
  ...{
    id: [1, 2, 3, 4, 5, 9, 900_002],
    hedefId: KALELER,
    hedef: KALELER,
    hid: KALELER,
    toplamaId: [1, 2, 3],
    ada: [1, 2, 3],
  },
  ...{ tur: [...TURLER, 0, 1, 2, "urun"], ordu: ORDULAR, dostlu: [true, false], kule: ["KRT", "ASL", "AYI"] },
  ...{
    dem: [5000, 0],
    ate: [7000],
    mx: [1200, 1210.4],
    my: [500],
    sv: [1, 3, 8],
    sure: [3, 600],
    miktar: [0, 500, 9e9],
  },
  ...{
    oto: [1],
    varildi: [1],
    yol: [5],
    kalan: [0, 60],
    odul: [1],
    kisi: [1, 3, 10],
    dk: [1, 2, 4, 5, 7],
    tid: [0, 8],
  },
  ...{
    no: [0, 1, 2, 3, 4],
    x: [1200, 655, 100],
    y: [500, 810, 90],
    isim: ["Ada"],
    bina: [-1, 0, 3, 11, 17],
    kod: ["zafer"],
  },
  ...{
    kademe: [1, 2, 3],
    urun: ["elmas_e1"],
    jeton: ["test-1", "test-2"],
    n: [10],
    k: ["hiz5"],
    kanal: ["ittifak", "genel"],
  },
  ...{
    yazi: ["Selam"],
    seferId: [1, 2, 3, 20],
    sohbetId: [1, 2],
    x0: [1],
    y0: [1],
    x1: [90],
    y1: [90],
    kaynak: [0, 1, 2],
  },
  ...{
    alici: KALELER,
    kimeId: KALELER,
    kim: KALELER,
    elmas: [5000, 20_000],
    ac: [true, false],
    ulke: ["TR", ""],
    metin: ["Selam"],
  },
  ...{
    hesapId: [...KALELER, 1, 2, 3, 4, 5, 6],
    rol: ["Üye", "Komutan", "Yardımcı"],
    kabul: [true, false],
    is: ["sustur", "ac", "indir", "at", "ad", "kisa", "hazine", "lider", "kalkan-kapat"],
    koltuk: [10, 15],
    acik: [true, false],
    ver: [true, false],
    amblem: ["a03"],
    kisa: ["AYI", "YNİ"],
    minSv: [1, 8],
    onayli: [true, false],
    kalanSn: [900, 9000],
    neden: ["küfür"],
  },
  ...{
    gorunum: ["kral"],
    adet: [1, 50],
    mesaj: ["a"],
    ad: ["Bozkır"],
    gun: [0, 1, 3, 7, 30],
    yasak: [true, false],
    zaman: [new Date().toISOString()],
    eposta: ["a@b.test"],
    sifre: ["gizli-1"],
  },
};
const BOZUK = [
  -1,
  0.5,
  1e308,
  "constructor",
  "__proto__",
  null,
  true,
  [],
  [[]],
  {},
  { koc: -5 },
  { ari: "x" },
  "<b>".repeat(90),
];
/** Rare, because they have the whole request refused. */
const OKUNMAZ = [{ toString: 1 }, [[{ toString: 1 }]], JSON.parse('{"__proto__":null}')];

/** A reply without what grows from one moment to the next. */
const duran = (yanit: object): object =>
  JSON.parse(JSON.stringify(yanit, (alan, x) => (alan === "birikmis" ? undefined : x)));

test("nothing that a phone can send breaks a handler", async () => {
  const hata = vi.spyOn(console, "error").mockImplementation(() => {});
  const { TOHUM = "11", ISTEK = "250" } = process.env;
  const zar = karisik(Number(TOHUM));
  const sec = <T>(l: readonly T[]): T => l[Math.floor(zar() * l.length) % l.length]!;
  const oyuncular: HazirOyuncu[] = []; // so many that nobody is told to slow down
  while (oyuncular.length < 12) oyuncular.push(await deneme.oyuncu("zengin"));
  vi.stubEnv("YONETICI", oyuncular.map(({ id }) => id).join()); // the staff's paths are open to them, too
  const cihazlar: string[] = [];
  for (const o of oyuncular)
    cihazlar.push((await deneme.iste("POST /yon2/kur", o.anahtar, { sifre: "ikinci-şifre", hatirla: true })).y.anahtar);
  const sonlandiran = ["POST /hesap/cikis", "POST /hesap/sil", "POST /hesap/giris", "POST /hesap/google"];
  const yollar = Object.keys(YOLLAR).filter((y) => !sonlandiran.includes(y));
  for (let i = 0; i < Number(ISTEK); i++) {
    const yol = sec(yollar);
    const o = oyuncular[i % oyuncular.length]!;
    const govde: Record<string, unknown> = { ik: `istek-${i}` };
    const bozuk = sec([0, 0.02, 0.07]);
    for (const [alan, uygun] of Object.entries(ALANLAR)) govde[alan] = sec(zar() < bozuk ? BOZUK : uygun);
    const sorgu = new URLSearchParams(Object.entries(govde).map(([k, v]) => [k, String(v).slice(0, 50)]));
    if (zar() < 0.04) govde[sec(Object.keys(ALANLAR))] = sec(OKUNMAZ);
    const istek = { ...govde, ...paket(o, { olayTamam: Date.now() }) };
    const gonder = () =>
      deneme.iste(
        yol.startsWith("GET") ? `${yol}?${sorgu}` : yol,
        o.anahtar,
        yol.startsWith("GET") ? undefined : istek,
        cihazlar[i % oyuncular.length],
      );
    const { kod, y } = await gonder();
    expect(kod, `${yol} ${JSON.stringify(y).slice(0, 200)}`).toBeLessThan(500);
    expect(hata.mock.calls, `${yol} ${JSON.stringify(govde)}`).toEqual([]);
    if (!yol.startsWith("POST") || kod !== 200 || y.anahtar) continue;
    const { olaylar: _, ...ilk } = y;
    expect(duran((await gonder()).y), yol).toMatchObject(duran(ilk)); // a connection broke before the reply
  }
});
