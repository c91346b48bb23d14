// What a banned or frozen player sees in place of the game.

import { BV } from "./bv";
import { cevir, parcalari, tarihDili } from "./dil";
import { DESTEK_ADRESI } from "./kurulum";
import { depo, isim } from "./yardimci";
import "./yasak.css";

export interface Yasak {
  /** No end when null. */
  bitis: number | null;
  /** A freeze, which the player asked for himself. */
  tatil?: true;
}

const TARIH: Intl.DateTimeFormatOptions = {
  day: "numeric",
  month: "long",
  year: "numeric",
  hour: "2-digit",
  minute: "2-digit",
};
const kalin = (metin: string) => Object.assign(document.createElement("b"), { textContent: metin });

function metin({ bitis, tatil }: Yasak): string {
  if (bitis == null) {
    const suresiz = isim(cevir("süresiz"));
    return tatil ? `Bu hesap ${suresiz} donduruldu. Kalen saldırıya kapalı.` : `Bu hesap ${suresiz} yasaklandı.`;
  }
  const tarih = isim(new Date(bitis).toLocaleString(tarihDili(), TARIH));
  return tatil
    ? `Hesabın ${tarih} tarihine kadar donduruldu. O zamana kadar oyuna giremezsin; kalen saldırıya kapalı.`
    : `Yasak ${tarih} tarihinde biter. O zamana kadar oyuna giremezsin.`;
}
/** The sentence in the player's language, with its marked part in bold. */
const vurgulu = (cumle: string): (string | Node)[] => parcalari(cumle).map((p, i) => (i % 2 ? kalin(p) : p));

const OLAYLAR = ["click", "pointerdown", "touchstart", "keydown"] as const;
const yut = (o: Event) => {
  o.stopPropagation();
  if (o.type === "keydown") o.preventDefault();
};

export function yasakKarti(yasak: Yasak | null): void {
  let ortu = document.getElementById("bvyasak");
  if (!yasak) {
    ortu?.remove();
    for (const o of OLAYLAR) removeEventListener(o, yut, true);
    return;
  }
  if (!ortu) {
    ortu = document.createElement("div");
    ortu.id = "bvyasak";
    ortu.setAttribute("role", "alertdialog");
    document.body.append(ortu);
    for (const o of OLAYLAR) addEventListener(o, yut, true); // before anything below, and before keys reach a focused field
  }
  const kart = document.createElement("div");
  const simge = Object.assign(document.createElement("i"), { textContent: yasak.tatil ? "🏖️" : "⛔" });
  const baslik = document.createElement("h3");
  baslik.textContent = yasak.tatil ? "Hesabın donduruldu" : "Hesabın yasaklandı";
  const govde = document.createElement("p");
  govde.dataset.cevirme = "";
  govde.append(...vurgulu(metin(yasak)));
  const yardim = document.createElement("small");
  if (DESTEK_ADRESI)
    yardim.append("Bir yanlışlık olduğunu düşünüyorsan oyuncu ID’n ile birlikte yaz:", document.createElement("br"));
  const no = BV.benimNo();
  if (no) yardim.append("ID ", kalin(String(no)), DESTEK_ADRESI && " · ");
  yardim.append(kalin(DESTEK_ADRESI));
  kart.append(simge, baslik, govde, yardim);
  ortu.replaceChildren(kart);
}

/** A ban that is known from before covers the screen at once, before the server is asked. */
export function saklananYasak(): void {
  const yasak = depo.json<Yasak>("brenvald_yasak");
  if (yasak && (yasak.bitis == null || yasak.bitis > Date.now())) BV.yasakGoster(yasak);
}
