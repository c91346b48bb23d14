// A game server of the test's own. It can be stopped and started again, and the test reads the codes that it "mails".
import { type ChildProcess, spawn } from "node:child_process";
import { once } from "node:events";
import { renameSync, rmSync } from "node:fs";
import { test as temel } from "@playwright/test";
import Database from "libsql";
import { hazirOyuncu } from "../araclar/oyuncu.mjs";
import type { HazirOyuncu } from "../sunucu/hesap/oyuncular";
import type { Tur } from "./ortak";

export interface Yer {
  x: number;
  y: number;
}

class Sunucu {
  private islem!: ChildProcess;
  private cikti = "";
  private port = "0";
  constructor(
    private readonly veri: string,
    private readonly ortam: Record<string, string>,
  ) {}

  get adres(): string {
    return `http://localhost:${this.port}`;
  }
  async baslat(): Promise<void> {
    const ayar = { PORT: this.port, VERI: this.veri, GELISTIRME: "1", DENETLE: "1", TOHUM: "0", HIZLI: "4" };
    const env = { ...process.env, ...ayar, ...this.ortam };
    this.islem = spawn(process.execPath, ["dist-sunucu/ana.js"], { env, stdio: ["ignore", "pipe", "inherit"] });
    this.islem.stdout!.on("data", (parca) => {
      this.cikti += parca;
    });
    let port: string | undefined;
    while (!port) {
      const [parca] = await once(this.islem.stdout!, "data"); // it may have something else to tell first
      port = /localhost:(\d+)/.exec(String(parca))?.[1];
    }
    this.port = port;
  }
  async durdur(): Promise<void> {
    if (this.islem.exitCode === null && this.islem.kill()) await once(this.islem, "exit");
  }
  /** As a power cut does it: nothing can be finished. */
  async oldur(): Promise<void> {
    if (this.islem.kill("SIGKILL")) await once(this.islem, "exit");
  }
  /** Copies the data as the README says, while the game goes on. */
  kopyala(): void {
    const db = new Database(this.veri);
    db.exec(`vacuum into '${this.veri}.kopya'`);
    db.close();
  }
  /** Puts the copy in the place of the data, which is the copy from then on. */
  async kopyayaDon(): Promise<void> {
    await this.durdur();
    rmSync(`${this.veri}-wal`, { force: true });
    renameSync(this.veri, `${this.veri}.asil`);
    renameSync(`${this.veri}.kopya`, this.veri);
    renameSync(`${this.veri}.asil`, `${this.veri}.kopya`);
    await this.baslat();
  }
  /** The code that was mailed last to an address. */
  kod(eposta: string): string {
    const kodlar = [...this.cikti.matchAll(/yerine: (\S+) için .+\n\n(\d{6})$/gm)];
    return kodlar.filter((m) => m[1] === eposta).at(-1)?.[2] ?? "";
  }
  oyuncu(tur: Tur): Promise<HazirOyuncu> {
    return hazirOyuncu(this.adres, this.veri, tur);
  }
  /** A request with a player's key, as another device of his would send it. */
  // biome-ignore lint/suspicious/noExplicitAny: each test knows its reply
  async sor(oyuncu: { anahtar: string }, yol: string, govde?: object, method = govde ? "POST" : "GET"): Promise<any> {
    const headers = { authorization: `Bearer ${oyuncu.anahtar}` };
    for (;;) {
      const yanit = await fetch(`${this.adres}/api${yol}`, { method, headers, body: govde && JSON.stringify(govde) });
      if (yanit.status !== 429) return yanit.json();
      await new Promise((gec) => setTimeout(gec, 500)); // with its clock put forward, the page has used up what may be asked
    }
  }
  /** Stores a player's castle so many km from a place, on the first side where nobody stands, and none of the islands covers it. */
  async kaleKoy(o: HazirOyuncu, { kale }: HazirOyuncu, km: number, durum: object, adalar: Yer[] = []): Promise<Yer> {
    for (let aci = 0; aci < 6; aci += 0.4) {
      const yer = { x: Math.round(kale.x! + km * Math.cos(aci)), y: Math.round(kale.y! + km * Math.sin(aci)) };
      if (adalar.some((a) => Math.hypot(a.x - yer.x, a.y - yer.y) < 25)) continue;
      const paket = { durum, ...yer, ittifak: "", disarda: null, olayTamam: 0 };
      if (!(await this.sor(o, "/kale", paket, "PUT")).konum) return yer;
    }
    throw new Error("no free place there");
  }
}

export const test = temel.extend<object, { ortam: Record<string, string>; sunucu: Sunucu }>({
  /** Other settings of the server, by the names of its environment. */
  ortam: [{}, { scope: "worker", option: true }],
  sunucu: [
    async ({ ortam }, kullan, { workerIndex }) => {
      const sunucu = new Sunucu(`test-results/sunucu-${workerIndex}-${Date.now()}.db`, ortam);
      await sunucu.baslat();
      await kullan(sunucu);
      await sunucu.durdur();
    },
    { scope: "worker" },
  ],
  baseURL: ({ sunucu }, kullan) => kullan(sunucu.adres),
  // These tests look at accounts: without pictures a castle opens in half the time. The companion choice needs its own.
  // The classes of the land are no picture: without them the world ends at the border, where no weak creature stands in
  // some of the six-hour windows.
  page: async ({ page }, kullan) => {
    await page.route(/\/(ses|gorsel)\/(?!hayvan|kesik|zemin\/k-sinif)/, (yol) => yol.abort());
    await kullan(page);
  },
});
