// Creates a prepared player in the running server and prints how to log in: npm run oyuncu -- yeni|orta|zengin
import { existsSync, readFileSync } from "node:fs";

/** Asks a server for a prepared player. The key lies beside its data file. */
export async function hazirOyuncu(adres, veri, tur) {
  const yanit = await fetch(`${adres}/api/hazir-oyuncu`, {
    method: "POST",
    headers: { authorization: `Bearer ${readFileSync(`${veri}.anahtar`, "utf8")}` },
    body: JSON.stringify({ tur }),
  });
  const oyuncu = await yanit.json();
  if (!yanit.ok) throw new Error(oyuncu.hata);
  return oyuncu;
}

if (process.argv[1]?.endsWith("oyuncu.mjs")) {
  const { PORT = "8080", VERI = "veri.json" } = process.env;
  if (!existsSync(`${VERI}.anahtar`)) {
    console.error("No server has run here yet: start one with npm start or npm run dev.");
    process.exit(1);
  }
  try {
    const { eposta, sifre } = await hazirOyuncu(`http://localhost:${PORT}`, VERI, process.argv[2] ?? "yeni");
    console.log(`E-posta: ${eposta}\nŞifre:   ${sifre}`);
  } catch (e) {
    console.error(e.cause ? `No server answers at port ${PORT}.` : e.message);
    process.exit(1);
  }
}
