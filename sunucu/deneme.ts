// A game server of a test's own, and players who talk to it.
import { mkdtempSync, readFileSync, rmSync } from "node:fs";
import { createServer, type Server } from "node:http";
import type { AddressInfo } from "node:net";
import { tmpdir } from "node:os";
import { join } from "node:path";
import type { DurumPaketi, Olay } from "../harita/core/sozlesme";
import { type Api, apiKur } from "./api";
import type { HazirOyuncu } from "./hesap/oyuncular";

export class Deneme {
  readonly klasor = mkdtempSync(join(tmpdir(), "sunucu-"));
  readonly dosya = join(this.klasor, "veri.db");
  private api!: Api;
  private sunucu!: Server;

  constructor(private readonly tohum = 0) {}

  ac = async (): Promise<void> => {
    this.api = apiKur({ tohum: this.tohum, dosya: this.dosya, gelistirme: true, denetle: true });
    this.sunucu = createServer(this.api.isle);
    await new Promise<void>((tamam) => this.sunucu.listen(0, "127.0.0.1", tamam));
  };
  kapat = async (): Promise<void> => {
    this.api.kapat();
    this.sunucu.closeAllConnections();
    await new Promise((tamam) => this.sunucu.close(tamam));
  };
  sil = (): void => rmSync(this.klasor, { recursive: true });

  /** "POST /yol" as somebody with this key. */
  iste = async (yol: string, anahtar?: string, govde?: object | string) => {
    const [method, adres] = yol.split(" ") as [string, string];
    const yanit = await fetch(`http://127.0.0.1:${(this.sunucu.address() as AddressInfo).port}/api${adres}`, {
      method,
      headers: anahtar ? { authorization: `Bearer ${anahtar}` } : {},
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
