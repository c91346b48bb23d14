// A castle with a full mailbox is a tenth as long when it is compressed. Phones whose data volume is used up send a few kilobytes
// a second: neither the castle nor an army would get through as it is in the time that a request has.
import type { gzipSync } from "fflate";

/** What is shorter is on its way in a moment. */
const UZUN = 4000;
let sik: typeof gzipSync | undefined;
let gecer = true;
/** Some firewalls refuse compressed bodies: they go as they are then, as long as that gets through. */
export function sikismisGecer(evet: boolean): void {
  gecer = evet;
}

/** The game server says with each answer that it unfolds such bodies. */
export const acarMi = (yanit: Response): boolean => yanit.headers.get("accept-encoding") === "gzip";
/** Only a server that says so gets them. */
export async function sikistirilsinMi(yanit: Response): Promise<void> {
  const acar = acarMi(yanit);
  if (acar === !!sik) return;
  sik = undefined;
  if (acar) ({ gzipSync: sik } = await import("./gzip"));
}

/** A body as it goes, and the headers that tell how. At once, because a page that is being left waits for nothing. */
export function sikistir(metin: string): { govde: string | Uint8Array<ArrayBuffer>; boy: number; nasil?: HeadersInit } {
  const duz = new TextEncoder().encode(metin);
  if (!sik || !gecer || duz.length < UZUN) return { govde: metin, boy: duz.length };
  const govde = sik(duz) as Uint8Array<ArrayBuffer>;
  return { govde, boy: govde.length, nasil: { "content-encoding": "gzip", "x-bv-boy": String(duz.length) } };
}
