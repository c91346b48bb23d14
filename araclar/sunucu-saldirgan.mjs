// Does all the time whatever costs the server most, as heavy and as often as it lets him, with a key and without. He has a
// thread of his own: what his bodies cost himself must not count as the server's time.
import { workerData } from "node:worker_threads";

const { adres, paket, ms } = workerData;
const son = performance.now() + ms;
const listeler = (n) => Array.from({ length: n }, () => Array.from({ length: 100 }, () => []));

async function iste(method, yol, { anahtar, govde }) {
  const headers = { "x-forwarded-for": "10.255.255.255", ...(anahtar && { authorization: `Bearer ${anahtar}` }) };
  const yanit = await fetch(`${adres}/api${yol}`, { method, headers, body: govde });
  return yanit.json();
}
async function dongu(method, yol, ne = {}) {
  while (performance.now() < son) await iste(method, yol, ne).catch(() => {});
}

const { anahtar, id } = await iste("POST", "/hesap/yeni", {});
const durum = { ...paket.durum, q: listeler(14), posta: listeler(100) };
const kale = (durum) => ({ anahtar, govde: JSON.stringify({ ...paket, durum, olayTamam: Date.now() }) });
await Promise.all([
  dongu("PUT", "/kale", kale(durum)),
  dongu("PUT", "/kale", kale({ ...durum, posta: listeler(1600) })),
  dongu("GET", `/oyuncu/ekipman?id=${id}`),
  dongu("POST", "/hesap/sifre-iste", { govde: JSON.stringify({ eposta: "x".repeat(15_000) }) }),
]);
