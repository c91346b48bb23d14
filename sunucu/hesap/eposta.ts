// Outgoing mail goes through a service of the installation's own: EPOSTA is its address, which gets {kime, baslik, govde}.
// Without one it appears in the console, where a developer looks for his code.

export function epostaGonder(kime: string, baslik: string, govde: string): void {
  const adres = process.env.EPOSTA;
  if (!adres) {
    console.log(`E-posta yerine: ${kime} için ${govde}`);
    return;
  }
  // Nobody waits for it: how long a reply takes must not tell whether a mail was sent.
  fetch(adres, {
    method: "POST",
    headers: { "content-type": "application/json" },
    body: JSON.stringify({ kime, baslik, govde }),
    signal: AbortSignal.timeout(20_000),
  }).then(
    ({ ok, status }) => ok || console.error(`The mail service answered ${status}`),
    (e: Error) => console.error(`The mail service did not answer: ${e.name}`),
  );
}
