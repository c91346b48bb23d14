// Passwords are kept as salted slow hashes. Node makes them beside the server's own work.

import { randomBytes, type ScryptOptions, scrypt, timingSafeEqual } from "node:crypto";
import { promisify } from "node:util";
import { retYazisi } from "../../harita/core/retler";
import type { SifreOzeti } from "../tipler";
import { Ret } from "../yol";

const yap = promisify<string, string, number, ScryptOptions, Buffer>(scrypt);
/** Node reads files with the same few threads: hashing leaves half of them free, and a flood is turned away. */
const AYNI_ANDA = 2;
const EN_COK_BEKLEYEN = 200;
/** Several lines, which take turns: a login waits for one of a machine's thousand registrations, not for all. */
const bekleyen = new Map<string, (() => void)[]>();
let suren = 0;

function siradaki(): void {
  const [ilk] = bekleyen;
  if (!ilk) return void suren--;
  const [sira, onlar] = ilk;
  bekleyen.delete(sira);
  onlar.shift()!();
  if (onlar.length) bekleyen.set(sira, onlar);
}
export async function sifrele(sifre: string, sira = "", tuz = randomBytes(16).toString("hex")): Promise<SifreOzeti> {
  const onlar = bekleyen.get(sira) ?? [];
  if (onlar.length >= EN_COK_BEKLEYEN) throw new Ret(429, retYazisi("cokSik"));
  if (suren < AYNI_ANDA) suren++;
  else {
    bekleyen.set(sira, onlar);
    await new Promise<void>((basla) => onlar.push(basla));
  }
  try {
    return { tuz, ozet: (await yap(sifre, tuz, 32, {})).toString("hex") };
  } finally {
    siradaki();
  }
}

export const ayniSifre = (girilen: SifreOzeti | undefined, kayitli: SifreOzeti | undefined): boolean =>
  girilen !== undefined &&
  girilen.tuz === kayitli?.tuz &&
  timingSafeEqual(Buffer.from(girilen.ozet, "hex"), Buffer.from(kayitli.ozet, "hex"));
