import { gorunumTam } from "./gorunum";

/**
 * The signs in texts (⚔ 💎 🏰 …) as pictures of the game's own, from a typeface that the build makes. It comes after the
 * page has shown itself; until then, and where a browser can't draw it, the device's own signs stand there.
 */
export function simgeYaziKur(): void {
  void gorunumTam().then(() => {
    const yazi = new FontFace("Simge", 'url("gorsel/simgeler.ttf") format("truetype") tech(color-cbdt)', {
      unicodeRange: "U+2139, U+2190-2BFF, U+FE0F, U+1F000-1FAFF", // without the blank: it must not set the height of lines
    });
    document.fonts.add(yazi);
  });
}
