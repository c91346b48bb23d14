import { kopru } from "../core/kopru";
import { bilgi } from "./bilgi";

/** Copies a text; through a field of its own where the platform refuses the clipboard. False when nothing helped. */
export async function panoyaYaz(metin: string): Promise<boolean> {
  try {
    await navigator.clipboard.writeText(metin);
    return true;
  } catch {
    const alan = document.createElement("textarea");
    alan.value = metin;
    alan.style.cssText = "position:fixed;opacity:0";
    document.body.append(alan);
    alan.select();
    const oldu = document.execCommand("copy");
    alan.remove();
    return oldu;
  }
}

/** A place, as players read it, for a chat or a friend. */
export async function koorKopyala(metin: string): Promise<void> {
  const oldu = kopru("panoyaYaz", metin) === true || (await panoyaYaz(metin));
  bilgi(oldu ? `Koordinat kopyalandı: ${metin}` : `Koordinat: ${metin}`);
}
