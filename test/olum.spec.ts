// The server dies at random moments while players do things. Whatever it has acknowledged is there afterwards, once.
import { expect } from "@playwright/test";
import type { Olay, OzelMesaj } from "../harita/core/sozlesme";
import type { HazirOyuncu } from "../sunucu/hesap/oyuncular";
import { zar } from "./ortak";
import { test } from "./sunucu";

test.skip(({ viewport }) => viewport?.width !== 390, "no page is involved");

const TOHUM = Number(process.env.TOHUM ?? 7);
const OYUNCU = 6;
const OLUM = 6;
const HEDIYE = 5000;

const bekle = (ms: number) => new Promise((tamam) => setTimeout(tamam, ms));

/** A phone: it applies what the server tells, uploads, and repeats what got no reply. */
class Telefon {
  private tamam = 0;
  private sira = 0;
  private no = 0;
  private readonly d;
  elmas: number;
  alinan = 0;
  /** Gems given, by whom they went to, and letters written. */
  readonly verilen: number[] = [];
  readonly yazilan: string[] = [];
  /** Acknowledged requests. */
  yapilan = 0;
  ciftlikSv = 8;

  constructor(
    private readonly adres: string,
    readonly o: HazirOyuncu,
    private readonly rastgele: () => number,
  ) {
    this.d = { ...o.kale.durum!, dem: 1e9, ate: 1e9, kale: 40 };
    this.elmas = this.d.elmas;
  }
  // biome-ignore lint/suspicious/noExplicitAny: each call knows its reply
  private async iste(method: string, yol: string, govde?: object): Promise<any> {
    const istek = {
      method,
      headers: { authorization: `Bearer ${this.o.anahtar}` },
      body: govde && JSON.stringify(govde),
    };
    for (; ; await bekle(20)) {
      // A connection that broke, at whatever moment, means the same request again.
      const yanit = await fetch(`${this.adres}/api${yol}`, istek).catch(() => undefined);
      const y = await yanit?.json().catch(() => undefined);
      if (!yanit || !y || yanit.status === 429) continue;
      expect(yanit.status, `${yol} ${y.hata}`).toBe(200);
      this.yapilan++;
      return y;
    }
  }
  private paket() {
    const durum = { ...this.d, elmas: this.elmas };
    return { durum, x: null, y: null, ittifak: "", disarda: null, olayTamam: this.tamam, sira: ++this.sira };
  }
  async olaylariAl(): Promise<void> {
    const { olaylar } = (await this.iste("GET", "/olaylar")) as { olaylar: Olay[] };
    for (const olay of olaylar.filter(({ id }) => id > this.tamam)) {
      this.elmas += olay.delta?.elmas ?? 0;
      this.tamam = olay.id;
    }
  }
  yukle = () => this.iste("PUT", "/kale", this.paket());
  mesajlar = async (): Promise<OzelMesaj[]> => (await this.iste("GET", "/mesaj")).mesajlar;
  /** Gives a chest to somebody, with a letter. */
  private async ver(alici: number, ik: string): Promise<void> {
    await this.iste("POST", "/hediye/gonder", { alici, elmas: HEDIYE, kanal: "genel", ik });
    this.verilen.push(alici);
    if (this.yazilan.length >= 4) return; // more in a few seconds are refused
    await this.iste("POST", "/mesaj", { kimeId: alici, yazi: ik, ik });
    this.yazilan.push(ik);
  }
  async oyna(digerleri: Telefon[]): Promise<void> {
    const ne = this.rastgele();
    const ik = `istek-${this.o.id}-${++this.no}`;
    if (ne < 0.3) {
      await this.iste("POST", "/elmas/play", { urun: "elmas_e1", jeton: `test-${ik}` });
      this.alinan++;
    } else if (ne < 0.36 && this.alinan > this.verilen.length && this.verilen.length < 20) {
      await this.ver(digerleri[this.no % digerleri.length]!.o.id, ik);
    } else if (ne < 0.45 && this.ciftlikSv < 30) {
      const { sv } = await this.iste("POST", "/ciftlik/yukselt", { ...this.paket(), bina: 0, ik });
      expect(sv).toBe(++this.ciftlikSv);
    } else if (ne < 0.7) await this.olaylariAl();
    else await this.yukle();
  }
}

test("whatever was acknowledged outlives the server, once", async ({ sunucu }) => {
  const rastgele = zar(TOHUM);
  const telefonlar: Telefon[] = [];
  for (let i = 0; i < OYUNCU; i++)
    telefonlar.push(new Telefon(sunucu.adres, await sunucu.oyuncu("orta"), zar(TOHUM + i + 1)));
  let bitti = false;
  const oyun = telefonlar.map(async (t) => {
    const digerleri = telefonlar.filter((x) => x !== t);
    while (!bitti) await t.oyna(digerleri);
  });
  const yapilan = () => telefonlar.reduce((n, t) => n + t.yapilan, 0);
  for (let i = 0; i < OLUM; i++) {
    const sinir = yapilan() + 10 + 60 * rastgele();
    while (yapilan() < sinir) await bekle(2);
    await sunucu.oldur();
    await sunucu.baslat();
  }
  bitti = true;
  await Promise.all(oyun);

  const verilen = telefonlar.flatMap((t) => t.verilen);
  for (const t of telefonlar) {
    await t.olaylariAl();
    await t.yukle();
    const hediye = HEDIYE * (verilen.filter((id) => id === t.o.id).length - t.verilen.length);
    const kayitli = (await sunucu.sor(t.o, "/ben")).kale.durum;
    const { binalar } = await sunucu.sor(t.o, "/ciftlik");
    expect([kayitli.elmas, binalar[0].sv]).toEqual([t.o.kale.durum!.elmas + 6000 * t.alinan + hediye, t.ciftlikSv]);
    expect((await t.mesajlar()).filter(({ ben }) => ben).map(({ m }) => m)).toEqual(t.yazilan);
    expect((await sunucu.sor(t.o, "/olaylar")).olaylar).toEqual([]);
  }
  expect(telefonlar.reduce((n, t) => n + t.alinan, 0)).toBeGreaterThan(OLUM);
  expect(verilen.length).toBeGreaterThan(OLUM);
});
