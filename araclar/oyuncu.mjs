// Creates a prepared player in the running server and prints how to log in: npm run oyuncu -- yeni|orta|zengin
import { readFileSync } from "node:fs";

/** Asks a server for a prepared player. The key lies beside its data file. */
export async function hazirOyuncu(adres, veri, tur) {
  await fetch(`${adres}/api/surum`); // in npm run dev the game server starts with its first request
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
  const { PORT = "8080", VERI = "veri.db" } = process.env;
  try {
    const { eposta, sifre } = await hazirOyuncu(`http://localhost:${PORT}`, VERI, process.argv[2] ?? "yeni");
    console.log(`E-posta: ${eposta}\nŞifre:   ${sifre}`);
  } catch (e) {
    if (e.cause) console.error(`No server answers at port ${PORT}: start one with npm start or npm run dev.`);
    else if (e.code === "ENOENT")
      console.error(`The server at port ${PORT} has another data file than ${VERI}: set VERI.`);
    else console.error(e.message);
    process.exit(1);
  }
}
