// Measures the game server under many players: how many requests it answers a second, and how long the slowest take.
import { Agent, request } from "node:http";
import { Worker } from "node:worker_threads";
import { gunzipSync } from "node:zlib";
import { hazirOyuncu } from "./oyuncu.mjs";
import { sunucuAc } from "./sunucu.mjs";

const BAGLANTI = 64;
const SURE_MS = 5000;

const agent = new Agent({ keepAlive: true, maxSockets: BAGLANTI });
/** The marks of lists that a phone has already, as its browser keeps them. */
const imzalar = new Map();
/** Every phone has an address of its own, as the proxy in front would tell it. */
const adresler = new Map();
const adresi = (kim) => {
  if (!adresler.has(kim))
    adresler.set(kim, [10, 16, 8, 0].map((b) => (b === 10 ? b : (adresler.size >> b) & 255)).join("."));
  return adresler.get(kim);
};
function iste(adres, method, yol, anahtar, govde) {
  return new Promise((ok, olmadi) => {
    const headers = {
      "x-forwarded-for": adresi(anahtar ?? `${Math.random()}`),
      ...(anahtar && { authorization: `Bearer ${anahtar}` }),
      ...(method === "GET" && { "accept-encoding": "gzip" }),
    };
    const liste = anahtar + yol;
    if (imzalar.has(liste)) headers["if-none-match"] = imzalar.get(liste);
    const i = request(`${adres}/api${yol}`, { agent, method, headers }, (y) => {
      if (y.headers.etag) imzalar.set(liste, y.headers.etag);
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

/** So many requests a second, however long the answers take. */
async function sikligiyla(adet, is) {
  const bas = performance.now();
  const isler = [];
  for (let devam = true; devam; ) {
    while (isler.length < ((performance.now() - bas) / 1000) * adet) isler.push(is());
    await new Promise((ok) => setTimeout(ok, 1));
    devam = performance.now() - bas < SURE_MS;
  }
  await Promise.all(isler);
}

/** What phones ask for, as shares of all requests: half of them have the map in front. */
const GUN = [
  [0.35, "GET", "/harita/yuruyusler"],
  [0.38, "GET", "/harita/kaleler"],
  [0.42, "GET", "/harita/toplamalar"],
  [0.435, "GET", "/ittifak"],
  [0.74, "GET", "/olaylar"],
  [0.92, "PUT", "/kale"],
  [0.96, "POST", "/ciftlik/topla"],
  [1, "GET", "/sefer/giden"],
];
/** The same when everybody has the chat open: one of forty requests is somebody who writes. */
const SOHBET = [
  [0.45, "GET", "/sohbet"],
  [0.6, "GET", "/mesaj"],
  [0.9, "GET", "/olaylar"],
  [0.95, "PUT", "/kale"],
  [0.985, "POST", "/sohbet", () => ({ kanal: "genel", yazi: `Selam ${Math.random()}` })],
  [1, "POST", "/mesaj", (oyuncu) => ({ kimeId: 1 + Math.floor(oyuncu * Math.random()), yazi: "Orada mısın?" })],
];

/** Somebody who means harm, beside all the others. */
const saldirgan = (adres, paket) =>
  new Promise((bitti, olmadi) => {
    const w = new Worker(new URL("./sunucu-saldirgan.mjs", import.meta.url), {
      workerData: { adres, paket, ms: SURE_MS },
    });
    w.once("exit", bitti);
    w.once("error", olmadi);
  });

/** Without `siklik` as many requests as the server can take. */
async function olc(ne, gun, oyuncu, yuruyus, siklik, saldirganli) {
  const { adres, veri, kapat } = await sunucuAc({ VEKIL: "1" });
  try {
    const [{ kale }, yeni] = [await hazirOyuncu(adres, veri, "orta"), await hazirOyuncu(adres, veri, "yeni")];
    // As much as a usual castle holds, and no more than a new one can be.
    const { ar, dostK, dostP, insaat, ...durum } = { ...kale.durum, ...yeni.kale.durum };
    const paket = { durum, x: null, y: null, ittifak: "", disarda: null, olayTamam: 0 };
    const anahtarlar = [];
    const yerler = new Map();
    await hepBirden(async () => {
      const { anahtar } = JSON.parse((await iste(adres, "POST", "/hesap/yeni")).govde);
      yerler.set(anahtar, JSON.parse((await iste(adres, "PUT", "/kale", anahtar, paket)).govde).konum);
      return anahtarlar.push(anahtar) < oyuncu;
    });
    await hepBirden(async () => {
      if (yuruyus-- <= 0) return false;
      const kim = anahtarlar[yuruyus % anahtarlar.length];
      const { x: x0, y: y0 } = yerler.get(kim);
      const [x1, y1] = [x0, y0].map((n) => Math.floor(n + 300 * (Math.random() - 0.5)));
      return iste(adres, "POST", "/yuruyus", kim, { x0, y0, x1, y1, sure: 3600, tur: "savas", n: 1000 });
    });
    const yolda = JSON.parse(gunzipSync((await iste(adres, "GET", "/harita/yuruyusler")).govde)).liste.length;
    const sureler = [];
    let hata = 0;
    const son = performance.now() + SURE_MS;
    const sor = async () => {
      const zar = Math.random();
      const [, method, yol, yazi] = gun.find(([pay]) => zar < pay);
      const anahtar = anahtarlar[Math.floor(Math.random() * anahtarlar.length)];
      const bas = performance.now();
      const { kod } = await iste(
        adres,
        method,
        yol,
        anahtar,
        method === "GET" ? undefined : (yazi?.(oyuncu) ?? { ...paket, olayTamam: Date.now() - 1000, bina: -1 }),
      );
      sureler.push(performance.now() - bas);
      if (kod >= 400 && kod !== 429) hata++; // who writes too fast is told so
      return performance.now() < son;
    };
    const saldiri = saldirganli && saldirgan(adres, paket);
    await (siklik ? sikligiyla(siklik, sor) : hepBirden(sor));
    await saldiri;
    sureler.sort((a, b) => a - b);
    return {
      önlerinde: ne,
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

/** With few and with many stored players, and with chats open. */
export async function sunucuOlc() {
  const harita = [
    await olc("harita", GUN, 1000, 300),
    await olc("harita", GUN, 10_000, 3000),
    await olc("harita", GUN, 10_000, 3000, 300),
    await olc("harita, bir saldırgan", GUN, 10_000, 3000, 300, true),
  ];
  console.table([...harita, await olc("sohbet", SOHBET, 3000, 300)]);
  agent.destroy();
}
