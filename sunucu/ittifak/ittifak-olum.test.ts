// Twenty players found, join, leave, give, help and throw each other out while the server is killed again and again: in the
// end everybody has what he was promised, once, and the alliances have what they were given.
import { afterAll, beforeAll, expect, test, vi } from "vitest";
import type { Ittifak, Olay } from "../../harita/core/sozlesme";
import { yeniDurum } from "../../harita/core/yeni-durum";
import { karisik } from "../../harita/map/dunya/tohum";
import { Deneme } from "../deneme";
import { BV } from "../kural";

const OYUNCU = 20;
const OLUM = 4;
const ADIM = 30;
const KALE = 12;

const deneme = new Deneme();
vi.spyOn(console, "log").mockImplementation(() => {});
beforeAll(deneme.ac);
afterAll(deneme.kapat);

/** A phone: it repeats what got no answer, applies what it is told, and pays what it has to pay itself. */
class Telefon {
  d = { ...yeniDurum(), kale: KALE, dem: 9e6, ate: 9e6, canta: {} as Record<string, number> };
  /** What answers have promised, and taken. */
  beklenen = { dem: 9e6, ate: 9e6, elmas: this.d.elmas, hiz60: 0 };
  bagis = 0;
  edilen = 0;
  alinan = 0;
  private tamam = 0;
  private sira = 0;
  private no = 0;

  constructor(
    private readonly k: { id: number; anahtar: string },
    private readonly zar: () => number,
  ) {}
  /** The reply, or undefined for a refusal. */
  // biome-ignore lint/suspicious/noExplicitAny: each call knows its reply
  async iste(yol: string, govde: object = {}): Promise<any> {
    const istek = yol.startsWith("GET") ? undefined : { ik: `istek-${this.k.id}-${++this.no}`, ...govde };
    for (;;) {
      const yanit = await deneme.iste(yol, this.k.anahtar, istek).catch(() => undefined);
      const kayip = this.zar() < 0.1; // on its way back
      if (yanit && yanit.kod !== 429 && !kayip) {
        expect(yanit.kod, yol).toBeLessThan(500);
        if (yanit.y.olaylar) this.uygula(yanit.y.olaylar);
        return yanit.kod === 200 ? yanit.y : undefined;
      }
      await new Promise((tamam) => setTimeout(tamam, 10));
    }
  }
  private uygula(olaylar: Olay[]): void {
    for (const { posta: _, ...olay } of olaylar.filter(({ id }) => id > this.tamam)) {
      BV.olayUygula(this.d, olay as Olay);
      this.tamam = olay.id;
    }
  }
  private paket = () => ({
    ...{ durum: structuredClone(this.d), x: null, y: null, ittifak: "", disarda: null },
    ...{ olayTamam: this.tamam, sira: ++this.sira },
  });
  async esitle(): Promise<void> {
    await this.iste("GET /olaylar");
    await this.iste("PUT /kale", this.paket());
  }
  ittifaki = async (): Promise<Ittifak | null> => (await this.iste("GET /ittifak")).ittifak;

  private async bagisla(): Promise<void> {
    const n = this.zar() < 0.7 ? 10_000 : 1_000_000;
    const k = this.zar() < 0.5 ? "dem" : "ate";
    const y = await this.iste("POST /ittifak/bagis", { ...this.paket(), dem: 0, ate: 0, [k]: n });
    if (!y) return;
    this.d[k] -= n;
    this.beklenen[k] -= n;
    this.bagis += y.puan;
  }
  private async yardimlas(): Promise<void> {
    const kod = this.zar() < 0.5 ? "depo" : "koc";
    this.d.bina[kod]!++;
    this.d.insaat = [{ kod, bitis: Date.now() + 9_000_000 }];
    await this.iste("POST /yardim/iste", { ...this.paket(), tur: "insaat", kod, toplamSn: 9000, kalanSn: 9000 });
    const y = await this.iste("POST /yardim/et");
    this.edilen += y?.adet ?? 0;
    this.beklenen.dem += y?.dem ?? 0;
    const { yeni } = await this.iste("POST /yardim/liste", { tuket: 1 });
    for (const { adet } of yeni) this.alinan += adet;
  }
  private async sandiklar(): Promise<void> {
    if (
      this.zar() < 0.3 &&
      (await this.iste("POST /elmas/play", { urun: "elmas_e1", jeton: `test-${this.k.id}-${this.no}` }))
    )
      this.beklenen.elmas += 6000;
    const { liste } = await this.iste("GET /ittifak/hediyeler");
    const kapali = liste.find((s: { acildi: boolean }) => !s.acildi);
    if (!kapali || !(await this.iste("POST /ittifak/hediye-ac", { id: kapali.id }))) return;
    this.beklenen.dem += 20_000;
    this.beklenen.ate += 20_000;
  }
  private async gelGit(): Promise<void> {
    const { ittifak, liste } = await this.iste("GET /ittifak");
    const uyeler: Ittifak["uyeler"] = ittifak?.uyeler ?? [];
    const hesapId = uyeler[Math.floor(this.zar() * uyeler.length)]?.id;
    if (!ittifak && (liste.length > 3 || (liste.length && this.zar() < 0.8)))
      await this.iste("POST /ittifak/katil", { id: liste[Math.floor(this.zar() * liste.length)].id });
    else if (!ittifak) await this.iste("POST /ittifak/kur", { ad: `Oyuncu ${this.k.id}`, kisa: `O${this.k.id}` });
    else if (this.zar() < 0.3) await this.iste("POST /ittifak/ayril");
    else if (this.zar() < 0.5) await this.iste("POST /ittifak/at", { hesapId });
    else await this.iste("POST /ittifak/rol", { hesapId, rol: "Yardımcı" });
  }
  async oyna(): Promise<void> {
    const ne = this.zar();
    if (ne < 0.35) await this.bagisla();
    else if (ne < 0.55) await this.yardimlas();
    else if (ne < 0.7) await this.sandiklar();
    else if (ne < 0.8) {
      if (await this.iste("POST /ittifak/magaza-al", { k: "hiz60" })) this.beklenen.hiz60++;
    } else if (ne < 0.95) await this.gelGit();
    else await this.esitle();
  }
}

test("nothing is lost or paid twice, whoever comes and goes", async () => {
  const tohum = Number(process.env.TOHUM ?? 7);
  const telefonlar: Telefon[] = [];
  for (let i = 0; i < OYUNCU; i++)
    telefonlar.push(new Telefon((await deneme.iste("POST /hesap/yeni")).y, karisik(tohum + i)));
  for (const t of telefonlar) await t.esitle();
  let adimlar = 0;
  const oyun = telefonlar.map(async (t) => {
    for (let i = 0; i < ADIM; i++, adimlar++) await t.oyna();
  });
  for (let i = 1; i <= OLUM; i++) {
    while (adimlar < (i * OYUNCU * ADIM) / (OLUM + 1)) await new Promise((tamam) => setTimeout(tamam, 3));
    await deneme.oldur();
  }
  await Promise.all(oyun);

  const toplam = (f: (t: Telefon) => number) => telefonlar.reduce((n, t) => n + f(t), 0);
  for (const t of telefonlar) {
    await t.esitle();
    const { dem, ate, elmas, canta } = (await t.iste("GET /ben")).kale.durum;
    expect({ dem, ate, elmas, hiz60: canta.hiz60 ?? 0 }).toEqual(t.beklenen);
  }
  const kayitlar = new Map<number, Ittifak>();
  for (const t of telefonlar) {
    const i = await t.ittifaki();
    if (i) kayitlar.set(i.id, i);
  }
  const hazine = [...kayitlar.values()].reduce((n, i) => n + i.hazine, 0);
  expect([hazine > 0, hazine]).toEqual([true, toplam((t) => t.bagis)]);
  expect([toplam((t) => t.alinan) > 0, toplam((t) => t.alinan) <= toplam((t) => t.edilen)]).toEqual([true, true]);
});
