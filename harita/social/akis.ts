// Lines that grow at their end, as people talk. Who reads at the end sees what comes; who has scrolled up stays where he is.
// Lines that are still there keep their elements: pictures don't flicker, and a thousand polls cost nothing.
import type { Isaret } from "../shell/isaret";

const akislar = new WeakMap<Element, string[]>();
/** So near to the end counts as being there. */
const YAKIN = 40;

/** Shows these lines, each an element of its own. `sona`: the reader has just written one. */
export function akisYaz(kap: HTMLElement, satirlar: readonly Isaret[], sona = false): void {
  const eskiMetinler = akislar.get(kap) ?? [];
  if (!akislar.has(kap)) kap.innerHTML = "<div></div>";
  const ic = kap.firstElementChild as HTMLElement;
  const eskiler = [...ic.children] as HTMLElement[];
  const metinler = satirlar.map(String);
  akislar.set(kap, metinler);
  // The list counts from its end (`column-reverse`): so it stays there whenever its size or that of a line changes.
  const sonda = sona || kap.scrollTop > -YAKIN;
  // Browsers keep a reader in place by themselves, but not one who has just scrolled.
  const gorunen = sonda ? [] : eskiler.filter((e) => e.offsetTop + e.offsetHeight > kap.scrollTop);
  const yerler = gorunen.map((e) => e.offsetTop - kap.scrollTop);

  let i = 0;
  let yeniler = "";
  /** New lines that follow each other are made in one go. */
  const ekle = () => {
    if (!yeniler) return;
    const kalip = document.createElement("template");
    kalip.innerHTML = yeniler;
    yeniler = "";
    ic.insertBefore(kalip.content, eskiler[i] ?? null);
  };
  for (const metin of metinler) {
    const yer = eskiMetinler.indexOf(metin, i);
    if (yer < 0) {
      yeniler += metin;
      continue;
    }
    ekle();
    for (; i < yer; i++) eskiler[i]!.remove();
    i++;
  }
  ekle();
  for (; i < eskiler.length; i++) eskiler[i]!.remove();

  if (sonda) kap.scrollTop = 0;
  else {
    const k = gorunen.findIndex((e) => e.isConnected);
    if (k >= 0) kap.scrollTop = gorunen[k]!.offsetTop - yerler[k]!;
  }
}
