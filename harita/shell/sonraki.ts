// While the player looks at one screen, what the next one begins with comes to his device.
import { gorunumTam } from "./gorunum";

function getir(e: Element): Promise<unknown> {
  const adres = e.getAttribute("src") ?? e.getAttribute("href")!;
  // A picture is asked for as pages ask for it: the server sends them the smaller format.
  if (!e.matches("img,[as=image]")) return fetch(adres, { priority: "low" }).then((y) => y.arrayBuffer());
  return new Promise((bitti) => {
    const img = document.createElement("img");
    img.onload = img.onerror = bitti;
    img.src = adres;
  });
}

let gelenler: Promise<void> | undefined;
/** Resolves when they are here. */
export async function sonrakilerGeldi(): Promise<void> {
  await gorunumTam();
  await gelenler;
}
/** One file after another, in the order in which the pages name them. Who wants to save data gets them when he goes there. */
export function sonrakiGetir(...sayfalar: string[]): Promise<void> {
  gelenler = getirHepsi(sayfalar);
  return gelenler;
}
async function getirHepsi(sayfalar: string[]): Promise<void> {
  await gorunumTam();
  if ((navigator as { connection?: { saveData?: boolean } }).connection?.saveData) return;
  try {
    for (const sayfa of sayfalar) {
      const yanit = await fetch(`${sayfa}.html`, { priority: "low" });
      const belge = new DOMParser().parseFromString(await yanit.text(), "text/html");
      for (const e of belge.querySelectorAll("script[src],link[crossorigin],link[as],img[src]"))
        if (matchMedia(e.getAttribute("media") ?? "all").matches) await getir(e);
    }
  } catch {} // then they come with their page
}
