// The sound of the voice rooms goes through a service of the installation's own: SES is its address. It gets {oda, oyuncu, ad},
// the numbers of room and player and his name, and answers {url, token}, with which the phone app connects. There each speaker
// must go by his number: the app tells the game who speaks. Without a service the rooms are closed.
import { servisSor } from "../servis";
import { type Cagri, Ret } from "../yol";

/** The phone gives up after eight seconds. */
const SURE_MS = 6000;

/** Developers have the rooms without their sound. */
export const sesVar = ({ gelistirme }: Cagri): boolean => gelistirme || !!process.env.SES;
export async function sesYolu(oda: number, oyuncu: number, ad: string): Promise<NonNullable<Cagri["ses"]>> {
  const adres = process.env.SES;
  if (!adres) return { url: "yerel", token: "" };
  const yanit = await servisSor("voice", adres, { oda, oyuncu, ad }, SURE_MS);
  const { url, token } = ((await yanit?.json().catch(() => undefined)) ?? {}) as { url?: unknown; token?: unknown };
  if (typeof url === "string" && typeof token === "string") return { url, token };
  if (yanit) console.error("The voice service answered without url and token");
  throw new Ret(409, "Ses bağlantısı koptu");
}
