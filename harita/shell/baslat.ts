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
