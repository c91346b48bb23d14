// What the frame's buttons feel like: the room that a keyboard needs, and the answer to a press.
import "./tema.css";

const alanMi = (e: EventTarget | Element | null): boolean =>
  e instanceof HTMLElement && e.id !== "arai" && (e.matches("input,textarea") || e.isContentEditable);
const sohbetGirisi = (e: EventTarget | Element | null): boolean => e instanceof Element && !!e.closest("#bvchat .gir");

/** So little height that a window shows only what is written and the field. */
const BASIK = 300;
/** Keyboards that lie over the page leave the windows a smaller part of it. */
function gorunenKur(): void {
  const goz = window.visualViewport;
  const kok = document.documentElement;
  let uygulama = 0; // what the phone app says of its keyboard; it lies over the page for the chat alone
  const olc = () => {
    if (goz && Math.abs(goz.scale - 1) > 0.01) return; // zoomed: that is no keyboard
    const ust = Math.round(goz?.offsetTop ?? 0);
    const boy = Math.round(goz?.height ?? innerHeight);
    const alt = Math.max(0, innerHeight - boy - ust);
    kok.style.setProperty("--goz-ust", `${ust}px`);
    kok.style.setProperty("--goz-alt", `${alt}px`);
    const ustte = document.body.classList.contains("bvkust") ? uygulama : 0;
    kok.classList.toggle("bv-basik", boy - ustte < BASIK);
  };
  goz?.addEventListener("resize", () => {
    olc();
    const alan = document.activeElement;
    if (alanMi(alan)) alan?.scrollIntoView({ block: "nearest" }); // its window has just become smaller
  });
  goz?.addEventListener("scroll", olc);
  addEventListener("resize", olc);
  window.bvKlavyeH = (px) => {
    uygulama = Math.max(0, Math.trunc(Number(px) || 0));
    kok.style.setProperty("--bvkh", `${uygulama}px`);
    olc();
  };
  olc();
}

/** While the player types, menus make room; the chat stands on top of the keyboard where the phone app tells its height. */
function klavyeKur(): void {
  const sinif = document.body.classList;
  const bildirir = () => !!window.BrenvaldApp?.klavyeBildirir;
  const bildir = (acik: boolean) => {
    try {
      window.BrenvaldApp?.klavyeUstAc?.(acik);
    } catch {}
  };
  const birakildi = (alan: EventTarget | null) => {
    setTimeout(() => {
      if (!alanMi(document.activeElement)) sinif.remove("bvklavye");
    }, 50);
    if (sinif.contains("bvkust") && sohbetGirisi(alan))
      setTimeout(() => {
        if (sohbetGirisi(document.activeElement)) return;
        sinif.remove("bvkust");
        bildir(false);
      }, 350);
  };
  // Only Chromium tells of a field that leaves the page with the focus in it.
  let yazilan: Node | null = null;
  const sayfa = new MutationObserver(() => {
    if (yazilan?.isConnected) return;
    sayfa.disconnect();
    birakildi(yazilan);
  });
  document.addEventListener("focusin", (o) => {
    if (alanMi(o.target)) {
      sinif.add("bvklavye");
      yazilan = o.target as Node;
      sayfa.observe(document.body, { childList: true, subtree: true });
    }
    if (bildirir() && sohbetGirisi(o.target)) {
      sinif.add("bvkust");
      bildir(true);
    }
  });
  document.addEventListener("focusout", (o) => {
    sayfa.disconnect();
    birakildi(o.target);
  });
  /** The message went out and left an empty field: the keyboard may close. */
  const birak = () =>
    setTimeout(() => {
      const e = document.activeElement;
      if ((e instanceof HTMLInputElement || e instanceof HTMLTextAreaElement) && sohbetGirisi(e) && !e.value) e.blur();
    });
  document.addEventListener("click", (o) => {
    if (sinif.contains("bvkust") && (o.target as Element).closest("#bvchat .gon")) birak();
  });
  document.addEventListener("keydown", (o) => {
    if (o.key === "Enter" && bildirir() && sohbetGirisi(o.target)) birak();
  });
}

/** Round buttons of the frame show that they were pressed, also after a tap shorter than a frame. */
function basiliKur(): void {
  let basili: Element | null = null;
  let zaman = 0;
  addEventListener(
    "pointerdown",
    (o) => {
      const d = (o.target as Element).closest?.("#bvzum button,#kzum button,#bvserit,#bvsag .ybul,#arad");
      if (!d || (d as HTMLButtonElement).disabled) return;
      clearTimeout(zaman);
      basili?.classList.remove("bvbas");
      basili = d;
      d.classList.add("bvbas");
    },
    true,
  );
  const birak = () => {
    const d = basili;
    if (d) zaman = window.setTimeout(() => d.classList.remove("bvbas"), 220);
  };
  addEventListener("pointerup", birak, true);
  addEventListener("pointercancel", birak, true);
}

declare global {
  interface Window {
    /** The phone app tells the keyboard's height in pixels. */
    bvKlavyeH?: (px: number) => void;
  }
}

export function temaKur(): void {
  gorunenKur();
  klavyeKur();
  basiliKur();
}
