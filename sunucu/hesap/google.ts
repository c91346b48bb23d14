// What Google vouches for: whose address a sign-in in the phone app proves, and which purchases in its store were paid.
import { readFileSync } from "node:fs";
import { createRemoteJWKSet, errors, importPKCS8, jwtVerify, SignJWT } from "jose";
import { konsola } from "../konsol";
import type { Alis, GoogleHesabi } from "../tipler";
import { SAAT } from "../yol";

/** The phone gives up after eight seconds. */
const SURE_MS = 6000;
const IMZALAR = createRemoteJWKSet(new URL("https://www.googleapis.com/oauth2/v3/certs"), { timeoutDuration: SURE_MS });
const HESAPLAR = "accounts.google.com";

/** What JSON.parse says holds a piece of what it has read, and that can be a key. */
function nedeni(e: unknown): string {
  const { message, cause } = e as Error & { cause?: { code?: string } }; // fetch itself says no more than "fetch failed"
  return e instanceof SyntaxError ? "no valid JSON" : (cause?.code ?? message);
}

/** Whose sign-in this is. GOOGLE is the client id for which the app asks. */
export async function googleHesabi(jeton: string): Promise<GoogleHesabi | undefined> {
  const { GOOGLE: audience } = process.env;
  if (!audience) return undefined;
  const kosul = { audience, issuer: [HESAPLAR, `https://${HESAPLAR}`], clockTolerance: "5m" };
  try {
    const { payload } = await jwtVerify(jeton, IMZALAR, kosul);
    return payload.email_verified === true ? { no: String(payload.sub), adres: String(payload.email) } : undefined;
  } catch (e) {
    if (e instanceof errors.JWTClaimValidationFailed && e.claim === "aud")
      konsola("A sign-in with Google was refused: it was made for another client id than GOOGLE names");
    else if (!(e instanceof errors.JOSEError) || [errors.JOSEError.code, errors.JWKSTimeout.code].includes(e.code))
      konsola(`Google's keys did not come: ${nedeni(e)}`);
    return undefined;
  }
}

/** Google's answer. Why it refuses, the console tells with the one word that Google has for it. */
async function sor(adres: string, istek: RequestInit): Promise<Response> {
  const yanit = await fetch(adres, { ...istek, signal: AbortSignal.timeout(SURE_MS) });
  if (!yanit.ok) {
    const { error } = (await yanit.json().catch(() => ({}))) as { error?: string | { errors?: { reason: string }[] } };
    const neden = typeof error === "object" ? error.errors?.[0]?.reason : error;
    konsola(`${new URL(adres).host} answered ${yanit.status} ${neden ?? ""}`);
  }
  return yanit;
}

let izin: { jeton: string; bitis: number } | undefined;
/** The store answers a service account alone; the file with its key has the name that Google's own tools expect. */
async function magazaIzni(): Promise<string | undefined> {
  if (izin && izin.bitis > Date.now()) return izin.jeton;
  const hesap = JSON.parse(readFileSync(process.env.GOOGLE_APPLICATION_CREDENTIALS ?? "", "utf8"));
  const assertion = await new SignJWT({ scope: "https://www.googleapis.com/auth/androidpublisher" })
    .setProtectedHeader({ alg: "RS256" })
    .setIssuer(hesap.client_email)
    .setAudience(hesap.token_uri)
    .setIssuedAt("-5m") // Google gives nothing for one from the future, and a server's clock can be fast
    .setExpirationTime("55m")
    .sign(await importPKCS8(hesap.private_key, "RS256"));
  const body = new URLSearchParams({ grant_type: "urn:ietf:params:oauth:grant-type:jwt-bearer", assertion });
  const yanit = await sor(hesap.token_uri, { method: "POST", body });
  if (!yanit.ok) return undefined;
  const { access_token: jeton } = (await yanit.json()) as { access_token: string };
  izin = { jeton, bitis: Date.now() + SAAT / 2 };
  return jeton;
}
const sorulamadi = (e: unknown) =>
  konsola(`The store can't be asked what was paid (PLAY, GOOGLE_APPLICATION_CREDENTIALS): ${nedeni(e)}`);
/** At the start, so that a missing key is seen before somebody has paid. */
export function magazayiDene(): void {
  if (process.env.PLAY) magazaIzni().catch(sorulamadi);
}

/** What the store says of a purchase. */
interface Satis {
  orderId?: string;
  /** 0: paid. */
  purchaseState?: number;
  /** 0: with a test card. */
  purchaseType?: number;
  acknowledgementState?: number;
  /** 1: used up, which the phone does when the server has credited it. */
  consumptionState?: number;
}
/**
 * 402 for what nobody has paid, or not yet; 503 when the store did not say, and the phone shall ask again soon. PLAY is the app's
 * package name.
 */
export async function playAlisi(urun: string, jeton: string): Promise<Alis | 402 | 503> {
  const { PLAY } = process.env;
  if (!PLAY) return 402;
  const yol = [PLAY, "purchases/products", urun, "tokens", encodeURIComponent(jeton)].join("/");
  const adres = `https://androidpublisher.googleapis.com/androidpublisher/v3/applications/${yol}`;
  try {
    const anahtar = await magazaIzni();
    if (!anahtar) return 503;
    const headers = { authorization: `Bearer ${anahtar}`, "content-type": "application/json" };
    const yanit = await sor(adres, { headers });
    if (yanit.status === 401) izin = undefined;
    if (!yanit.ok) return [400, 404, 410].includes(yanit.status) ? 402 : 503; // it knows no such purchase
    const satis = (await yanit.json()) as Satis;
    if (satis.purchaseState !== 0 || satis.consumptionState === 1) return 402;
    // Who keeps his phone from using it up would have his money back after three days, and the gems too.
    if (!satis.acknowledgementState)
      sor(`${adres}:acknowledge`, { method: "POST", headers, body: "{}" }).catch(sorulamadi);
    return { siparis: satis.orderId, deneme: satis.purchaseType === 0 };
  } catch (e) {
    sorulamadi(e);
    return 503;
  }
}
