// A game server of a test's own, and players who talk to it, over the network or over a line that loses messages.
import { cpSync, mkdtempSync, readFileSync } from "node:fs";
import { createServer, type Server } from "node:http";
import type { AddressInfo } from "node:net";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { gunzipSync, strFromU8 } from "fflate";
import type { DurumPaketi, Olay } from "../harita/core/sozlesme";
import { uyu } from "../harita/core/yardimci";
import { type Api, adim, apiKur, YOLLAR } from "./api";
import { demoKur } from "./demo/demo";
import { Dunya, ozet } from "./dunya";
import { type HazirOyuncu, hazirOyuncu } from "./hesap/oyuncular";
import { vadeKur } from "./saat";
import { Ret } from "./yol";

export class Deneme {
  readonly klasor = mkdtempSync(join(tmpdir(), "sunucu-"));
  dosya = join(this.klasor, "veri.db");
  private api!: Api;
  private sunucu!: Server;

  constructor(private readonly tohum = 0) {}

  ac = async (): Promise<void> => {
    this.api = apiKur({ tohum: this.tohum, dosya: this.dosya, gelistirme: true, denetle: true, vekil: true });
    this.sunucu = createServer(this.api.isle);
    await new Promise<void>((tamam) => this.sunucu.listen(0, "127.0.0.1", tamam));
  };
  kapat = async (): Promise<void> => {
    this.api.kapat();
    this.sunucu.closeAllConnections();
    await new Promise((tamam) => this.sunucu.close(tamam));
  };
  /** Killed and started again: only what was on the disk at that moment is there, and open requests get no answer. */
  oldur = async (ekler = ["", "-wal", ".kilit"]): Promise<void> => {
    const kalan = `${this.dosya}x`;
    for (const ek of ekler) cpSync(this.dosya + ek, kalan + ek, { preserveTimestamps: true });
    this.sunucu.closeAllConnections();
    await this.kapat();
    this.dosya = kalan;
    await this.ac();
  };

  al = (adres: string, istek?: RequestInit): Promise<Response> =>
    fetch(`http://127.0.0.1:${(this.sunucu.address() as AddressInfo).port}/api${adres}`, istek);
  /** "POST /yol" as somebody with this key, from a device of the staff, or from another place in the world. */
  iste = async (yol: string, anahtar?: string, govde?: object | string, cihaz?: string, nereden?: string) => {
    const [method, adres] = yol.split(" ") as [string, string];
    const yanit = await this.al(adres, {
      method,
      headers: {
        ...(anahtar && { authorization: `Bearer ${anahtar}` }),
        ...(cihaz && { "x-bv-yon": cihaz }),
        ...(nereden && { "x-forwarded-for": nereden }),
      },
      body: typeof govde === "object" ? JSON.stringify(govde) : govde,
    });
    // biome-ignore lint/suspicious/noExplicitAny: each test knows the reply that it asked for
    return { kod: yanit.status, y: (await yanit.json()) as any };
  };
  oyuncu = async (tur = "orta"): Promise<HazirOyuncu> =>
    (await this.iste("POST /hazir-oyuncu", readFileSync(`${this.dosya}.anahtar`, "utf8"), { tur })).y;
  olaylar = async (anahtar: string): Promise<Olay[]> => (await this.iste("GET /olaylar", anahtar)).y.olaylar;
}
export const paket = (o: HazirOyuncu, ek: Partial<DurumPaketi> = {}): DurumPaketi => ({
  durum: o.kale.durum!,
  x: null,
  y: null,
  ittifak: "",
  disarda: null,
  olayTamam: 0,
  ...ek,
});

/** The same server inside the test: its clock goes by the test alone, and every message takes its time or gets lost. */
export class Hat {
  readonly dunya = new Dunya(join(mkdtempSync(join(tmpdir(), "sunucu-")), "veri.db"));
  private readonly vadeler = vadeKur(this.dunya);
  private simdi = Date.now();
  /** How often a message gets lost, either way. */
  kayip = 0;
  /** What was done for players, by request key: the first request to each. */
  readonly yapilan = new Map<unknown, { yol: string; govde: Record<string, unknown> }>();

  constructor(private readonly zar: () => number) {
    this.dunya.islem(() => demoKur(this.dunya, 1));
  }
  kapat(): void {
    this.dunya.kapat();
  }
  /** Whatever a phone's clock says, the server's says this. */
  saatiyle<T>(is: () => T): T {
    const telefonun = Date.now;
    Date.now = () => this.simdi;
    try {
      return is();
    } finally {
      Date.now = telefonun;
    }
  }
  gec(ms: number): void {
    this.simdi += ms;
    this.saatiyle(this.vadeler);
  }
  oyuncu = (tur: string): HazirOyuncu =>
    this.saatiyle(() => this.dunya.islem(() => hazirOyuncu(this.dunya, tur, "", { tuz: "", ozet: "" })));

  /** One request without a way: nothing gets lost, and nobody asks too often. */
  cevapla(yol: string, govde: Record<string, unknown>, anahtar: string, cihaz = ""): [kod: number, metin: string] {
    const { dunya } = this;
    const satir = YOLLAR[yol];
    if (satir && "ortak" in satir) return [200, satir.ortak(dunya)];
    if (satir && "izle" in satir) return [200, satir.izle(dunya.anahtardan(ozet(anahtar)), dunya).yap()];
    if (!satir || !("isle" in satir)) throw new Error(`Nobody answers ${yol} here`);
    const cagri = { dunya, anahtar: anahtar && ozet(anahtar), cihaz, adres: "", gelistirme: false };
    try {
      const metin = adim(yol, satir, govde, cagri);
      if (!this.yapilan.has(govde.ik)) this.yapilan.set(govde.ik, { yol, govde });
      return [200, metin];
    } catch (e) {
      if (!(e instanceof Ret)) throw e;
      return [e.kod, JSON.stringify({ hata: e.message })];
    }
  }
  fetch = async (adres: string, { method = "GET", body, headers }: RequestInit = {}): Promise<Response> => {
    const { pathname, searchParams } = new URL(adres, "http://oyun");
    const metinde = body instanceof Uint8Array ? strFromU8(gunzipSync(body)) : body; // a castle comes compressed
    const govde = metinde ? JSON.parse(String(metinde)) : Object.fromEntries(searchParams);
    const anahtar = new Headers(headers).get("authorization")?.slice(7) ?? "";
    await uyu(this.zar() * 900);
    if (this.zar() < this.kayip) throw new TypeError("lost on the way there");
    const [status, metin] = this.saatiyle(() => this.cevapla(`${method} ${pathname.slice(4)}`, govde, anahtar));
    await uyu(this.zar() * 900);
    if (this.zar() < this.kayip) throw new TypeError("lost on the way back");
    return {
      ok: status < 300,
      status,
      headers: new Headers({ "accept-encoding": "gzip" }),
      text: async () => metin,
      json: async () => JSON.parse(metin),
    } as Response;
  };
}
