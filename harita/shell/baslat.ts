/**
 * Runs a screen's start list in its order. A call that fails is reported and does not stop the next one: a player whose
 * music fails still gets his castle.
 */
export function baslat(liste: readonly (() => unknown)[]): void {
  for (const kur of liste) {
    const bildir = (e: unknown) => {
      console.error(e);
      window.BV?.taniGonder?.(`HATA ${kur.name} ${e}`);
    };
    try {
      const sonuc = kur();
      if (sonuc instanceof Promise) sonuc.catch(bildir);
    } catch (e) {
      bildir(e);
    }
  }
}

/**
 * Fetches what the page's head lists with `rel="kodla"`: pictures that its code will ask for. They begin when the code is
 * there, or a slow line would bring them in its place. What a page loads ahead is for itself alone: its workers
 * (`rel="isciye"`) find theirs where the browser keeps all files.
 */
export function kodlaGelenler(): void {
  for (const l of document.querySelectorAll<HTMLLinkElement>("link[rel=kodla]")) l.rel = "preload";
  for (const l of document.querySelectorAll<HTMLLinkElement>("link[rel=isciye]"))
    void fetch(l.href)
      .then((y) => y.arrayBuffer()) // unread, it might be given up half-way
      .catch(() => {});
}
