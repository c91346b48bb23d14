import { expect, test } from "vitest";
import { type Kalem, KayitKalemi } from "./kalem";
import { Oynatici } from "./oynat";
import type { Firca, Resim } from "./yuzey";

/** A canvas that notes what is done with it. */
function tuval() {
  const olan: string[] = [];
  const gecis =
    (ad: string) =>
    (...n: number[]) => ({ ad: `${ad}(${n})`, addColorStop: (...d: unknown[]) => olan.push(`durak ${d}`) });
  const yaz = (v: unknown) => (typeof v === "object" && v && "ad" in v ? v.ad : v);
  const opaklar = [1];
  const g = new Proxy(
    {
      canvas: { width: 20, height: 10 },
      createLinearGradient: gecis("duz"),
      createRadialGradient: gecis("yuvarlak"),
      get globalAlpha() {
        return opaklar.at(-1);
      },
    },
    {
      get(t, ad: string) {
        if (ad in t) return t[ad as keyof typeof t];
        return (...n: unknown[]) => {
          if (ad === "save") opaklar.push(opaklar.at(-1)!);
          if (ad === "restore") opaklar.pop();
          olan.push(`${ad}(${n.filter((v) => v !== false).map(yaz)})`);
        };
      },
      set(_, ad: string, v) {
        if (ad === "globalAlpha" && v > 1) return true;
        if (ad === "globalAlpha") opaklar[opaklar.length - 1] = v;
        return !!olan.push(`${ad}=${yaz(v)}`);
      },
    },
  );
  return { g: g as unknown as Firca, olan };
}

function herSey(g: Kalem, resim: Resim): void {
  g.save();
  g.globalAlpha = 0.5;
  g.save();
  g.globalAlpha *= 0.5;
  g.globalAlpha = 7; // a canvas ignores it, and keeps what it had
  g.translate(1, 2);
  g.rotate(0.5);
  g.scale(-1, 1);
  g.beginPath();
  g.moveTo(1, 2);
  g.lineTo(3, 4);
  g.quadraticCurveTo(1, 2, 3, 4);
  g.arc(1, 2, 3, 0, 7);
  g.ellipse(1, 2, 3, 4, 0, 0, 7, true);
  g.rect(1, 2, 3, 4);
  g.roundRect(1, 2, 3, 4, 5);
  g.closePath();
  g.clip();
  const renk = g.createLinearGradient(1, 2, 3, 4);
  renk.addColorStop(0, "red");
  renk.addColorStop(1, "blue");
  const isik = g.createRadialGradient(1, 2, 3, 4, 5, 6);
  g.fillStyle = isik;
  g.fill();
  g.strokeStyle = renk;
  g.stroke();
  g.restore();
  g.globalAlpha *= 0.5;
  g.fillStyle = "red";
  g.fillRect(1, 2, 3, 4);
  g.lineWidth = 2;
  g.lineCap = "round";
  g.lineJoin = "round";
  g.setLineDash([3, 4]);
  g.lineDashOffset = 5;
  g.shadowColor = "blue";
  g.shadowBlur = 3;
  g.globalCompositeOperation = "lighter";
  g.drawImage(resim, 1, 2);
  g.drawImage(resim, 1, 2, 3, 4);
  g.drawImage(resim, 1, 2, 3, 4, 5, 6, 7, 8);
  g.restore();
}

test("what was written down is painted as if it had been drawn", () => {
  const resim = { width: 1, height: 1 } as Resim;
  const kalem = new KayitKalemi(() => 4);
  const { g, olan } = tuval();
  const oynatici = new Oynatici([g]);
  const ciz = () => {
    olan.length = 0;
    herSey(kalem, resim);
    oynatici.oynat(kalem.al(), new Map([[4, resim]]));
    return [...olan];
  };
  const dogrudan = tuval();
  herSey(dogrudan.g, resim);
  expect(ciz()).toEqual(dogrudan.olan);
  // Texts come once, until there are too many: then all of them come anew.
  expect(ciz()).toEqual(dogrudan.olan);
  for (let i = 0; i < 5000; i++) kalem.fillStyle = `#${i}`;
  oynatici.oynat(kalem.al(), new Map());
  expect(ciz()).toEqual(dogrudan.olan);
});

test("what was kept is painted again until something else is kept, also when its texts have been given up", () => {
  const resim = { width: 1, height: 1 } as Resim;
  const kalem = new KayitKalemi(() => 4);
  const { g, olan } = tuval();
  const oynatici = new Oynatici([g]);
  const boya = (resimler = new Map<number, Resim>()) => {
    olan.length = 0;
    kalem.yuzey(0, 20, 10);
    kalem.duranCiz(3, 4);
    kalem.fillStyle = "blue";
    kalem.fillRect(5, 6, 7, 8);
    oynatici.oynat(kalem.al(), resimler);
    return olan.filter((o) => !/^(save|restore|clearRect)/.test(o) && !o.endsWith(",1,1)"));
  };
  kalem.duranBasla();
  kalem.fillStyle = "red";
  kalem.fillRect(1, 2, 3, 4);
  kalem.drawImage(resim, 1, 2);
  const ustu = ["fillStyle=blue", "fillRect(5,6,7,8)"];
  const hepsi = ["translate(3,4)", "fillStyle=red", "fillRect(1,2,3,4)", "drawImage([object Object],1,2)", ...ustu];
  expect(boya(new Map([[4, resim]]))).toEqual(hepsi);
  expect(boya()).toEqual(hepsi);
  for (let i = 0; i < 5000; i++) kalem.fillStyle = `#${i}`;
  oynatici.oynat(kalem.al(), new Map());
  expect(boya()).toEqual(hepsi);
  kalem.duranBasla();
  expect(boya()).toEqual(["translate(3,4)", ...ustu]);
});
