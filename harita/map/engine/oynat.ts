// Paints what a recording brush has written down.
import { resimCiz } from "./boylar";
import { CubukYol } from "./cubuk";
import { type KayitKalemi, Komut } from "./kalem";
import type { Firca, Resim } from "./yuzey";

type Kayit = ReturnType<KayitKalemi["al"]>;
/** A part of a record, with all that its numbers stand for. */
interface Parca {
  komutlar: Float32Array;
  yazilar: readonly string[];
  resimler: ReadonlyMap<number, Resim>;
}

export class Oynatici {
  private yazilar: string[] = [];
  private duran: Parca | undefined;
  constructor(private readonly yuzeyler: readonly Firca[]) {}

  private yuzey(no: number, en: number, boy: number): Firca {
    const g = this.yuzeyler[no]!;
    if (g.canvas.width === en && g.canvas.height === boy) {
      g.clearRect(0, 0, en, boy);
      // On a graphics chip, what is only cleared and then copied shows in Chromium what stood there before.
      g.clearRect(0, 0, 1, 1);
    } else Object.assign(g.canvas, { width: en, height: boy });
    return g;
  }

  /** `resimler` by the numbers under which the brush knows them; what is missing there is left out. */
  oynat({ komutlar, yazilar, bastan }: Kayit, resimler: ReadonlyMap<number, Resim>): void {
    if (bastan) this.yazilar = [];
    this.yazilar.push(...yazilar);
    this.ciz({ komutlar, yazilar: this.yazilar, resimler }, this.yuzeyler[0]!);
  }

  private ciz({ komutlar: v, yazilar: yazi, resimler }: Parca, g: Firca): void {
    let gecisler: CanvasGradient[] = [];
    const boya = (no: number) => (no < 0 ? gecisler[-1 - no]! : yazi[no]!);
    const yol = new CubukYol();
    /** The transformation in force, and those that were saved, by numbers. */
    let [yer, sonYer] = [0, 0];
    const yerler: number[] = [];
    for (let i = 0, sonraki = 0; i < v.length; i = sonraki) {
      const n = (k: number) => v[i + 2 + k]!;
      sonraki = i + 2 + v[i + 1]!;
      switch (v[i] as Komut) {
        case Komut.save:
          g.save();
          yerler.push(yer);
          break;
        case Komut.restore:
          g.restore();
          yer = yerler.pop() ?? 0;
          break;
        case Komut.translate:
          g.translate(n(0), n(1));
          yer = ++sonYer;
          break;
        case Komut.rotate:
          g.rotate(n(0));
          yer = ++sonYer;
          break;
        case Komut.scale:
          g.scale(n(0), n(1));
          yer = ++sonYer;
          break;
        case Komut.clip:
          g.clip();
          break;
        case Komut.beginPath:
          g.beginPath();
          yol.bosalt();
          break;
        case Komut.closePath:
          g.closePath();
          yol.kapat();
          break;
        case Komut.moveTo:
          g.moveTo(n(0), n(1));
          yol.git(yer, n(0), n(1));
          break;
        case Komut.lineTo:
          g.lineTo(n(0), n(1));
          yol.cek(yer, n(0), n(1));
          break;
        case Komut.quadraticCurveTo:
          g.quadraticCurveTo(n(0), n(1), n(2), n(3));
          yol.baska();
          break;
        case Komut.arc:
          g.arc(n(0), n(1), n(2), n(3), n(4), n(5) > 0);
          yol.yay(yer, n(0), n(1), n(2), n(2), 0, n(3), n(4), n(5) > 0);
          break;
        case Komut.ellipse:
          g.ellipse(n(0), n(1), n(2), n(3), n(4), n(5), n(6), n(7) > 0);
          yol.yay(yer, n(0), n(1), n(2), n(3), n(4), n(5), n(6), n(7) > 0);
          break;
        case Komut.rect:
          g.rect(n(0), n(1), n(2), n(3));
          yol.baska();
          break;
        case Komut.roundRect:
          g.roundRect(n(0), n(1), n(2), n(3), n(4));
          yol.baska();
          break;
        case Komut.fill:
          g.fill();
          break;
        case Komut.stroke:
          if (!yol.ciz(yer, g) && !yol.ayriCiz(yer, g)) g.stroke();
          break;
        case Komut.fillRect:
          g.fillRect(n(0), n(1), n(2), n(3));
          break;
        case Komut.drawImage: {
          const resim = resimler.get(n(0));
          if (!resim) break;
          if (v[i + 1] === 3) g.drawImage(resim, n(1), n(2));
          else if (v[i + 1] === 5) g.drawImage(resim, n(1), n(2), n(3), n(4));
          else g.drawImage(resim, n(1), n(2), n(3), n(4), n(5), n(6), n(7), n(8));
          break;
        }
        case Komut.setLineDash:
          g.setLineDash([...v.subarray(i + 2, i + 2 + v[i + 1]!)]);
          break;
        case Komut.globalAlpha:
          g.globalAlpha = n(0);
          break;
        case Komut.lineWidth:
          g.lineWidth = n(0);
          break;
        case Komut.lineDashOffset:
          g.lineDashOffset = n(0);
          break;
        case Komut.shadowBlur:
          g.shadowBlur = n(0);
          break;
        case Komut.shadowColor:
          g.shadowColor = yazi[n(0)]!;
          break;
        case Komut.fillStyle:
          g.fillStyle = boya(n(0));
          break;
        case Komut.strokeStyle:
          g.strokeStyle = boya(n(0));
          break;
        case Komut.globalCompositeOperation:
          g.globalCompositeOperation = yazi[n(0)] as GlobalCompositeOperation;
          break;
        case Komut.lineCap:
          g.lineCap = yazi[n(0)] as CanvasLineCap;
          break;
        case Komut.lineJoin:
          g.lineJoin = yazi[n(0)] as CanvasLineJoin;
          break;
        case Komut.createLinearGradient:
          gecisler.push(g.createLinearGradient(n(0), n(1), n(2), n(3)));
          break;
        case Komut.createRadialGradient:
          gecisler.push(g.createRadialGradient(n(0), n(1), n(2), n(3), n(4), n(5)));
          break;
        case Komut.addColorStop:
          gecisler[n(0)]!.addColorStop(n(1), yazi[n(2)]!);
          break;
        case Komut.boydaCiz: {
          const resim = resimler.get(n(0));
          if (resim) resimCiz(g, resim, { x: n(1), y: n(2), w: n(3), h: n(4) });
          break;
        }
        case Komut.yuzey:
          g = this.yuzey(n(0), n(1), n(2));
          gecisler = [];
          break;
        case Komut.duranBasla: {
          const bas = sonraki;
          while (sonraki < v.length && v[sonraki] !== Komut.yuzey) sonraki += 2 + v[sonraki + 1]!;
          this.duran = { komutlar: v.slice(bas, sonraki), yazilar: yazi, resimler };
          break;
        }
        case Komut.duranCiz:
          if (!this.duran) break;
          g.save();
          g.translate(n(0), n(1));
          this.ciz(this.duran, g);
          g.restore();
      }
    }
  }
}
