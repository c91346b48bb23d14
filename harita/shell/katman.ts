// The full-screen layer of a window: created once, shown by its class `acik`, closed by its backdrop and close marks.
import "./katman.css";

/**
 * The layer with this id, new or as it stands. A tap on its backdrop, on `.kx` or on `.kp` closes it; those inside an
 * element marked `data-ic` belong to a layer within.
 */
export function katman(id: string): HTMLElement {
  let k = document.getElementById(id);
  if (k) return k;
  k = document.createElement("div");
  k.id = id;
  k.className = "bvkat";
  const kap = k;
  k.addEventListener("click", (o) => {
    const kapat = (o.target as Element).closest(".kx,.kp");
    if (o.target === kap || (kapat && !kapat.closest("[data-ic]"))) kap.classList.remove("acik");
  });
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
export const katmanAcik = (id: string): boolean => !!document.getElementById(id)?.classList.contains("acik");
