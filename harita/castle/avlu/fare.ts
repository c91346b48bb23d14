// The mouse drags the courtyard as a finger does.

/** Closer than this to where it was pressed, the mouse clicks. */
const ESIK = 6;

export function fareKur(k: HTMLElement): void {
  k.addEventListener("dragstart", (o) => o.preventDefault()); // the browser would drag the pictures
  k.addEventListener("pointerdown", ({ pointerType, button, clientX, clientY }) => {
    if (pointerType !== "mouse" || button !== 0) return;
    const { scrollLeft, scrollTop } = k;
    let kaydi = false;
    const oynat = (o: PointerEvent) => {
      const dx = o.clientX - clientX;
      const dy = o.clientY - clientY;
      kaydi ||= Math.hypot(dx, dy) > ESIK;
      if (kaydi) k.scrollTo(scrollLeft - dx, scrollTop - dy);
    };
    const yut = (o: Event) => o.stopPropagation();
    const birak = () => {
      removeEventListener("pointermove", oynat);
      if (!kaydi) return;
      // The click that ends a drag opens no building.
      addEventListener("click", yut, true);
      setTimeout(() => removeEventListener("click", yut, true));
    };
    addEventListener("pointermove", oynat);
    addEventListener("pointerup", birak, { once: true });
  });
}
