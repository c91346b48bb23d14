// The full-screen layer of a window, shown by its class `acik`, closed by its backdrop and close marks.
import "./katman.css";

function yap(id: string, sinif: string): HTMLElement {
  const k = document.createElement("div");
  k.id = id;
  k.className = sinif;
  // A picture that is missing leaves its label alone.
  k.addEventListener(
    "error",
    (o) => {
      if (o.target instanceof HTMLImageElement) o.target.remove();
    },
    true,
  );
  document.body.append(k);
  return k;
}

/**
 * The layer with this id, new or as it stands. A tap on its backdrop, on `.kx` or on `.kp` closes it; those inside an
 * element marked `data-ic` belong to a layer within.
 */
export function katman(id: string): HTMLElement {
  const eski = document.getElementById(id);
  if (eski) return eski;
  const k = yap(id, "bvkat");
  k.addEventListener("click", (o) => {
    const kapat = (o.target as Element).closest(".kx,.kp");
    if (o.target === k || (kapat && !kapat.closest("[data-ic]"))) k.classList.remove("acik");
  });
  return k;
}
/** A layer that lives from its opening to its closing; an older one with this id makes room. */
export function geciciKatman(id: string, kapaninca?: () => void): HTMLElement {
  document.getElementById(id)?.remove();
  const k = yap(id, "bvkat acik");
  k.addEventListener("click", (o) => {
    if (o.target !== k && !(o.target as Element).closest(".kx")) return;
    k.remove();
    kapaninca?.();
  });
  return k;
}
export const katmanAcik = (id: string): boolean => !!document.getElementById(id)?.classList.contains("acik");
