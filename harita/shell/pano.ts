/** Copies a text; through a field of its own where the platform refuses the clipboard. */
export async function panoyaYaz(metin: string): Promise<void> {
  try {
    await navigator.clipboard.writeText(metin);
  } catch {
    const alan = document.createElement("textarea");
    alan.value = metin;
    alan.style.cssText = "position:fixed;opacity:0";
    document.body.append(alan);
    alan.select();
    document.execCommand("copy");
    alan.remove();
  }
}
