// Joining a rally by its number: from the alliance window, from a link in the chat.
import { BV } from "../../core/bv";
import type { Toplu } from "../../core/sozlesme";
import { depo } from "../../core/yardimci";
import { bilgi } from "../../shell/bilgi";

const doldu = (t: Toplu): boolean => t.uyeler.length >= t.kisi;
export const katilinir = (t: Toplu): boolean => t.durum !== "yolda" && !doldu(t) && !t.ben;

export async function bvTopluKatilNo(id: number | string): Promise<void> {
  try {
    const { liste } = await BV.topluListe();
    const t = (liste ?? []).find((x) => Number(x.id) === Number(id));
    if (!t || t.durum === "yolda") bilgi("Bu Brenvald artık açık değil (yola çıktı ya da kapandı)");
    else if (doldu(t) && !t.ben) bilgi("Brenvald dolu");
    else if (window.bvTopluKatilGercek) window.bvTopluKatilGercek(t);
    else {
      depo.yaz("brenvald_toplukatil", JSON.stringify({ t: Date.now(), tp: t }));
      location.href = "turkiye.html";
    }
  } catch (e) {
    bilgi((e as Error).message || "Bağlantı yok");
  }
}

declare global {
  interface Window {
    bvTopluKatilNo?: typeof bvTopluKatilNo;
  }
}
