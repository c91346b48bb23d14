// Whoever taps on at one place means what he has tapped first: what has come to lie under his finger since then he has not
// read, and does not press.

/** The taps of a series lie no further apart: a quick one on the next button is meant. */
const ARA_MS = 400;
const YER_PX = 24;
/** Whoever taps on for so long has seen what came, and means it: all but what he can't take back. */
const OKUMA_MS = 2000;

interface Basilan {
  pencere: Element | null;
  ne: unknown;
  /** What stands on it. */
  soz: string;
  /** It answers a question or costs gems: that is read first, with a finger at rest. */
  okunur: boolean;
}
interface Dokunus {
  /** Which finger, as long as it is down. */
  parmak: number | undefined;
  x: number;
  y: number;
  an: number;
  ne: Basilan;
  /** With which its series began. */
  ilk: Dokunus | undefined;
  /** It pressed something, or rested: one that stops a gliding list has put nothing under the next. */
  basti?: boolean;
  /** When the page first heard that something else had come under this series. */
  geldi?: number;
}
/** The newest first. There can be several fingers, and a busy phone tells of clicks when the next taps have begun. */
let dokunuslar: Dokunus[] = [];
const dokunusu = ({ timeStamp, clientX, clientY }: MouseEvent): Dokunus | undefined =>
  dokunuslar.find(
    ({ x, y, an }) => timeStamp >= an && timeStamp - an < ARA_MS && Math.hypot(clientX - x, clientY - y) < YER_PX,
  );

/** A window that is drawn again keeps its actions, also when the next row moves up; one that opens brings others. */
function basilan(e: HTMLElement): Basilan {
  const b = e.closest("label") ?? e.closest<HTMLElement>("[data-is],[id],button,a,[role=button]") ?? e;
  const kapatir = e.matches(".bvkat") || e.closest(".kx,.kp");
  const soz = kapatir ? "✕" : b.matches("button") ? b.textContent : "";
  const okunur = !!soz && !kapatir && (b.matches(".evet") || !!b.querySelector(".p-kaynak") || soz.includes("💎"));
  // One price in place of another, or a question about it, is to be read as well.
  const ne = okunur ? JSON.stringify([b.id, b.dataset, soz]) : b.dataset.is || b.id || b;
  return { pencere: b.closest(".bvkat"), ne, soz, okunur };
}
const ayniMi = (a: Basilan, b: Basilan): boolean => a.pencere === b.pencere && a.ne === b.ne;

/** Has it come under the finger since the first tap? */
export function altinaGeldi(o: MouseEvent): boolean {
  const d = dokunusu(o);
  const ne = basilan(o.target as HTMLElement);
  if (d) {
    d.basti = true;
    if (!d.ilk?.basti && !ne.okunur) d.ilk = undefined;
  }
  // A question can open while the finger is down. A price that falls meanwhile is still the one he presses.
  const ilk = d?.ilk ?? (ne.okunur && ne.pencere !== d?.ne.pencere ? d : undefined);
  if (!d || !ilk) {
    if (d) d.ne = ne; // browsers lead a tap beside a button to it
    return false;
  }
  if (ayniMi(ilk.ne, ne)) return false;
  // Where the first still lies, nothing has moved: he has missed a button, or means the next one.
  const orada = document.elementFromPoint(ilk.x, ilk.y);
  if (orada && ayniMi(ilk.ne, basilan(orada as HTMLElement))) return false;
  // Whoever closes one window after the other, or raises a building on its card and in the window that this opens, means
  // each, except with the second half of a double tap.
  const ayniSoz = !!ne.soz && ne.soz === ilk.ne.soz && d.an - ilk.an >= ARA_MS;
  ilk.geldi ??= performance.now();
  if (ne.okunur || (!ayniSoz && o.timeStamp - ilk.geldi < OKUMA_MS)) return true;
  Object.assign(d, { ne, ilk: undefined });
  return false;
}

export function ciftDokunusKur(): void {
  const basildi = (o: PointerEvent) => {
    if (!o.isPrimary) {
      dokunuslar = dokunuslar.filter((d) => d.parmak === undefined); // two fingers at once move the view
      return;
    }
    const once = dokunusu(o);
    const ne = basilan(o.target as HTMLElement);
    const d = { parmak: o.pointerId, x: o.clientX, y: o.clientY, an: o.timeStamp, ne, ilk: once?.ilk ?? once };
    dokunuslar = [d, ...dokunuslar.slice(0, 9)];
  };
  const kaydirdi = (o: PointerEvent) => {
    dokunuslar = dokunuslar.filter((d) => d.parmak !== o.pointerId); // a finger that scrolls has tapped nothing
  };
  const birakti = (o: PointerEvent) => {
    const d = dokunuslar.find(({ parmak }) => parmak === o.pointerId);
    if (!d) return;
    // The castle's courtyard scrolls by itself: there no browser takes the finger away.
    if (Math.hypot(o.clientX - d.x, o.clientY - d.y) >= YER_PX) kaydirdi(o);
    // What a finger at rest has opened came under it as well: a quick tap follows its end.
    else if (o.timeStamp - d.an >= ARA_MS) Object.assign(d, { an: o.timeStamp, ilk: undefined, basti: true });
    d.parmak = undefined;
  };
  const tiklandi = (o: MouseEvent) => {
    if (!o.detail || !altinaGeldi(o)) return; // keys, screen readers and scripts mean what they press
    o.preventDefault();
    o.stopImmediatePropagation();
  };
  /** A key presses once, however long it is held. */
  const tusTutuluyor = (o: KeyboardEvent) => {
    if (o.repeat && o.key === "Enter" && !(o.target instanceof HTMLTextAreaElement)) o.preventDefault();
  };
  addEventListener("keydown", tusTutuluyor, true);
  addEventListener("pointerdown", basildi, true);
  addEventListener("pointerup", birakti, true);
  addEventListener("pointercancel", kaydirdi, true);
  addEventListener("click", tiklandi, true);
}
