import stil from "../uretilen/gorsel/simge/simge.css?inline";
import { gorunumTam } from "./gorunum";

/**
 * The signs in texts (⚔ 💎 🏰 …) as pictures of the game's own, from a typeface that the build makes. It comes after the
 * page has shown itself; until then, and where a browser can't draw it, the device's own signs stand there.
 */
export async function simgeYaziKur(): Promise<void> {
  await gorunumTam();
  const e = document.createElement("style");
  e.textContent = stil;
  document.head.append(e);
}
