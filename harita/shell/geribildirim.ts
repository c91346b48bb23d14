// What the device itself says: a short buzz under the finger, the red frame of an attack.
import { yayimla } from "../core/kanca";
import { kopru, kopruVar } from "../core/kopru";
import { depo } from "../core/yardimci";

/** A switch of the settings list: label, what a tap does, and whether it is on. */
type Anahtar = [ad: string, cevir: () => void, acik: boolean];

const titreAcik = () => depo.oku("brenvald_titre") !== "0";
const kaleCanliAcik = () => depo.oku("brenvald_kalecanli") === "1";
const alarmAcik = (): boolean => depo.oku("brenvald_alarm") !== "0";

function titreKur(): void {
  document.addEventListener(
    "pointerdown",
    (o) => {
      if (!titreAcik() || !(o.target as Element).closest?.("button,a,.b,.sw,#yoldas,#minikale")) return;
      if (kopruVar("titret")) kopru("titret");
      else
        try {
          navigator.vibrate?.(8);
        } catch {}
    },
    true,
  );
}
function bvTitreAyar(): Anahtar {
  return ["Dokunma hissi", () => depo.yaz("brenvald_titre", titreAcik() ? "0" : "1"), titreAcik()];
}
function bvKaleCanliAyar(): Anahtar {
  const cevir = () => {
    const acik = !kaleCanliAcik();
    depo.yaz("brenvald_kalecanli", acik ? "1" : "0");
    document.body.classList.toggle("kcanli", acik);
  };
  return ["Kale hareketleri", cevir, kaleCanliAcik()];
}

/** The frame that warns of an attack. */
function bvAlarm(acilsin: boolean): void {
  let a = document.getElementById("bvalarm");
  if (!a) {
    a = document.createElement("div");
    a.id = "bvalarm";
    document.body.append(a);
  }
  a.classList.toggle("acik", acilsin && alarmAcik());
}

declare global {
  interface Window {
    bvTitreAyar?: typeof bvTitreAyar;
    bvKaleCanliAyar?: typeof bvKaleCanliAyar;
    bvAlarm?: typeof bvAlarm;
  }
}
export function geribildirimKur(): void {
  yayimla({ bvTitreAyar, bvKaleCanliAyar, bvAlarm });
  titreKur();
}
