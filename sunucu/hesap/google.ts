// What Google vouches for: whose address a sign-in in the phone app proves, and which purchases in its store were paid.
import { readFileSync } from "node:fs";
import { createRemoteJWKSet, errors, importPKCS8, jwtVerify, SignJWT } from "jose";
import type { Alis } from "../tipler";
import { SAAT } from "../yol";

/** The phone gives up after eight seconds. */
const SURE_MS = 6000;
const IMZALAR = createRemoteJWKSet(new URL("https://www.googleapis.com/oauth2/v3/certs"), { timeoutDuration: SURE_MS });
const HESAPLAR = "accounts.google.com";

/** The address that this sign-in proves. GOOGLE is the client id for which the app asks. */
export async function googleAdresi(jeton: string): Promise<string | undefined> {
  const { GOOGLE: audience } = process.env;
  if (!audience) return undefined;
  try {
    const { payload } = await jwtVerify(jeton, IMZALAR, { audience, issuer: [HESAPLAR, `https://${HESAPLAR}`] });
    return payload.email_verified === true ? String(payload.email) : undefined;
  } catch (e) {
    if (!(e instanceof errors.JOSEError) || e instanceof errors.JWKSTimeout)
      console.error(`Google's keys did not come: ${(e as Error).message}`);
    return undefined;
  }
}

async function sor<Y>(adres: string, istek: RequestInit): Promise<Y> {
  const yanit = await fetch(adres, { ...istek, signal: AbortSignal.timeout(SURE_MS) });
  if (!yanit.ok) throw new Error(`${new URL(adres).host}: ${yanit.status}`);
  return yanit.json() as Promise<Y>;
}

let izin: { jeton: string; bitis: number } | undefined;
/** The store answers a service account alone; the file with its key has the name that Google's own tools expect. */
async function magazaIzni(): Promise<string> {
  if (izin && izin.bitis > Date.now()) return izin.jeton;
  const hesap = JSON.parse(readFileSync(process.env.GOOGLE_APPLICATION_CREDENTIALS ?? "", "utf8"));
  const assertion = await new SignJWT({ scope: "https://www.googleapis.com/auth/androidpublisher" })
    .setProtectedHeader({ alg: "RS256" })
    .setIssuer(hesap.client_email)
    .setAudience(hesap.token_uri)
    .setIssuedAt()
    .setExpirationTime("1h")
    .sign(await importPKCS8(hesap.private_key, "RS256"));
  const body = new URLSearchParams({ grant_type: "urn:ietf:params:oauth:grant-type:jwt-bearer", assertion });
  const { access_token: jeton } = await sor<{ access_token: string }>(hesap.token_uri, { method: "POST", body });
  izin = { jeton, bitis: Date.now() + SAAT / 2 };
  return jeton;
}
/** Undefined for what nobody has paid, or not yet. PLAY is the app's package name. */
export async function playAlisi(urun: string, jeton: string): Promise<Alis | undefined> {
  const { PLAY } = process.env;
  if (!PLAY) return undefined;
  const yol = [PLAY, "purchases/products", urun, "tokens", encodeURIComponent(jeton)].join("/");
  try {
    const alis = await sor<{ purchaseState?: number; purchaseType?: number; orderId?: string }>(
      `https://androidpublisher.googleapis.com/androidpublisher/v3/applications/${yol}`,
      { headers: { authorization: `Bearer ${await magazaIzni()}` } },
    );
    return alis.purchaseState === 0 ? { siparis: alis.orderId, deneme: alis.purchaseType === 0 } : undefined;
  } catch (e) {
    console.error(`The store did not tell of a purchase: ${(e as Error).message}`);
    return undefined;
  }
}
