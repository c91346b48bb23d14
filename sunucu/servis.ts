// Services of the installation's own, for mail, translations and the sound of the voice rooms: each gets JSON by POST.

/** The answer of one; undefined when it failed. The console tells why, and nothing of what was asked. */
export async function servisSor(ad: string, adres: string, govde: object, ms: number): Promise<Response | undefined> {
  try {
    const yanit = await fetch(adres, {
      method: "POST",
      headers: { "content-type": "application/json" },
      body: JSON.stringify(govde),
      signal: AbortSignal.timeout(ms),
    });
    if (yanit.ok) return yanit;
    console.error(`The ${ad} service answered ${yanit.status}`);
  } catch (e) {
    const { name, cause } = e as Error & { cause?: Error & { code?: string } }; // fetch itself says no more than "fetch failed"
    console.error(`The ${ad} service did not answer: ${cause?.code ?? cause?.message ?? name}`);
  }
  return undefined;
}
