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
const bekleyen: (() => void)[] = [];
let suren = 0;

export async function sifrele(sifre: string, tuz = randomBytes(16).toString("hex")): Promise<SifreOzeti> {
  if (bekleyen.length >= EN_COK_BEKLEYEN) throw new Ret(429, retYazisi("cokSik"));
  if (suren >= AYNI_ANDA) await new Promise<void>((sira) => bekleyen.push(sira));
  else suren++;
  try {
    return { tuz, ozet: (await yap(sifre, tuz, 32, {})).toString("hex") };
  } finally {
    const siradaki = bekleyen.shift();
    if (siradaki) siradaki();
    else suren--;
  }
}

export const ayniSifre = (girilen: SifreOzeti | undefined, kayitli: SifreOzeti | undefined): boolean =>
  girilen !== undefined &&
  girilen.tuz === kayitli?.tuz &&
  timingSafeEqual(Buffer.from(girilen.ozet, "hex"), Buffer.from(kayitli.ozet, "hex"));
