// Measures the game server under many players: how many requests it answers a second, and how long the slowest take.
import { Agent, request } from "node:http";
import { gunzipSync } from "node:zlib";
import { hazirOyuncu } from "./oyuncu.mjs";
import { sunucuAc } from "./sunucu.mjs";

const BAGLANTI = 64;
const SURE_MS = 5000;

const agent = new Agent({ keepAlive: true, maxSockets: BAGLANTI });
function iste(adres, method, yol, anahtar, govde) {
  return new Promise((ok, olmadi) => {
    const headers = { authorization: `Bearer ${anahtar}`, ...(method === "GET" && { "accept-encoding": "gzip" }) };
    const i = request(`${adres}/api${yol}`, { agent, method, headers }, (y) => {
      const parcalar = [];
      y.on("data", (p) => parcalar.push(p));
      y.on("end", () => ok({ kod: y.statusCode, govde: Buffer.concat(parcalar) }));
    });
    i.on("error", olmadi);
    i.end(govde && JSON.stringify(govde));
  });
}
/** As many players at once as there are connections, each doing one thing after the other while there is something. */
const hepBirden = (is) =>
  Promise.all(
    Array.from({ length: BAGLANTI }, async () => {
      while (await is());
    }),
  );

/** What phones ask for, as shares of all requests: half of them have the map in front. */
const GUN = [
  [0.35, "GET", "/harita/yuruyusler"],
  [0.38, "GET", "/harita/kaleler"],
  [0.42, "GET", "/harita/toplamalar"],
  [0.74, "GET", "/olaylar"],
  [0.92, "PUT", "/kale"],
  [0.96, "POST", "/ciftlik/topla"],
  [1, "GET", "/sefer/giden"],
];

async function olc(oyuncu, yuruyus) {
  const { adres, veri, kapat } = await sunucuAc({ GELISTIRME: "1" });
  try {
    const { kale } = await hazirOyuncu(adres, veri, "orta");
    const paket = { durum: kale.durum, x: null, y: null, ittifak: "", disarda: null, olayTamam: 0 };
    const anahtarlar = [];
    await hepBirden(async () => {
      const { anahtar } = JSON.parse((await iste(adres, "POST", "/hesap/yeni")).govde);
      await iste(adres, "PUT", "/kale", anahtar, paket);
      return anahtarlar.push(anahtar) < oyuncu;
    });
    await hepBirden(async () => {
      if (yuruyus-- <= 0) return false;
      const [x0, y0, x1, y1] = Array.from({ length: 4 }, () => Math.floor(1500 * Math.random()));
      const yol = { x0, y0, x1, y1, sure: 3600, tur: "savas", n: 1000 };
      return iste(adres, "POST", "/yuruyus", anahtarlar[yuruyus % anahtarlar.length], yol);
    });
    const yolda = JSON.parse(gunzipSync((await iste(adres, "GET", "/harita/yuruyusler")).govde)).liste.length;
    const sureler = [];
    let hata = 0;
    const son = performance.now() + SURE_MS;
    await hepBirden(async () => {
      const zar = Math.random();
      const [, method, yol] = GUN.find(([pay]) => zar < pay);
      const anahtar = anahtarlar[Math.floor(Math.random() * anahtarlar.length)];
      const bas = performance.now();
      const { kod } = await iste(
        adres,
        method,
        yol,
        anahtar,
        method === "GET" ? undefined : { ...paket, olayTamam: Date.now() - 1000, bina: -1 },
      );
      sureler.push(performance.now() - bas);
      if (kod !== 200) hata++;
      return performance.now() < son;
    });
    sureler.sort((a, b) => a - b);
    return {
      "kayıtlı kale": oyuncu,
      "yoldaki ordu": yolda,
      "istek/sn": Math.round((sureler.length / SURE_MS) * 1000),
      "100'de en yavaşı": `${sureler[Math.floor(sureler.length * 0.99)].toFixed(0)} ms`,
      hata,
    };
  } finally {
    kapat();
  }
}

/** With few and with many stored players. */
export async function sunucuOlc() {
  console.table([await olc(1000, 300), await olc(10_000, 3000)]);
  agent.destroy();
}
