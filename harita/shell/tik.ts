// What stands between a hurried finger and what it can't take back. An action asks for it by name:
//
//   pencereAc("bvx", icerik, { ver: birKez((e) => …), kullan: kaymadiysa((e) => …) });
//
// Whoever collects rewards may tap on as he likes: those actions ask for nothing.

/** A finger that trembles taps twice within this time. */
const TITREME_MS = 350;
/** Whoever taps on at one place pauses no longer than this. */
const DURAK_MS = 700;

/** When the finger tapped: a busy phone can hear of it much later. */
const dokunusAni = (): number => globalThis.event?.timeStamp ?? performance.now();

/** The last tap that did something: on what, where, and until when it was at work. When somebody last tapped. */
const son: { ne: string; yer?: DOMRect; bitti: number; dokundu: number } = {
  ne: "",
  bitti: -Infinity,
  dokundu: -Infinity,
};
const ustuste = (a: DOMRect, b?: DOMRect): boolean =>
  !!b && a.left < b.right && b.left < a.right && a.top < b.bottom && b.top < a.bottom;

const bekleyen =
  (hizli: (simdi: number, ne: string) => boolean) =>
  <E extends HTMLElement, A extends unknown[]>(eylem: (e: E, ...a: A) => unknown) =>
  (e: E, ...a: A): unknown => {
    const simdi = dokunusAni();
    const ne = JSON.stringify(e.dataset);
    const yer = e.getBoundingClientRect();
    const yanlislikla = hizli(simdi, ne) && ustuste(yer, son.yer); // a tap elsewhere is always meant
    son.dokundu = simdi;
    if (yanlislikla) return undefined;
    Object.assign(son, { ne, yer });
    const bitti = () => {
      son.bitti = son.dokundu = performance.now();
    };
    const sonuc = eylem(e, ...a);
    bitti();
    return sonuc instanceof Promise ? sonuc.finally(bitti) : sonuc;
  };

const kaydi = (simdi: number, ne: string): boolean => ne !== son.ne && simdi - son.dokundu < DURAK_MS;
const titredi = (simdi: number): boolean => simdi - son.bitti < TITREME_MS;

/**
 * For what players tap on as fast as they like until it is used up or has moved away: what lies there then they don't mean, until
 * they pause. What it is about stands in the button's `veri`.
 */
export const kaymadiysa = bekleyen(kaydi);
/** For whatever is to happen once a tap: the second half of a double tap does nothing, on the same button or on the next row. */
export const birKez = bekleyen(titredi);
/** For the bag, where both would cost something dear. */
export const birKezKaymadiysa = bekleyen((simdi, ne) => kaydi(simdi, ne) || titredi(simdi));
