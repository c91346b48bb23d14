// Who may do what in an alliance: asked anew with every request, because somebody may have left a second ago.
import type { IttifakYetkisi } from "../../harita/core/kural/ittifak-kural";
import type { Dunya } from "../dunya";
import { BV } from "../kural";
import type { IttifakK, Oyuncu, UyeK } from "../tipler";
import { Ret, yetkinYok } from "../yol";

interface Uyelik {
  i: IttifakK;
  ben: UyeK;
}

export function uyeligi(dunya: Dunya, h: Oyuncu): Uyelik | undefined {
  const i = dunya.ittifaki(h);
  const ben = i?.uyeler[h.id];
  return i && ben && { i, ben };
}
/** What every member may do. */
export function uyeOl(dunya: Dunya, h: Oyuncu): Uyelik {
  const uyelik = uyeligi(dunya, h);
  if (!uyelik) throw new Ret(409, "Bir ittifakta değilsin");
  return uyelik;
}
/** What takes a right of `IK_YETKI`. */
export function yetkiliOl(dunya: Dunya, h: Oyuncu, yetki: IttifakYetkisi): Uyelik {
  const uyelik = uyeligi(dunya, h);
  if (!uyelik || !BV.ikYetki(uyelik.ben.rol, yetki)) throw yetkinYok();
  return uyelik;
}
/** The member whom this is about. */
export function hedefUye(dunya: Dunya, { i }: Uyelik, hesapId: unknown): { o: Oyuncu; uye: UyeK } {
  const o = dunya.oyuncular.get(Number(hesapId));
  const uye = o && o.ittifak === i.id ? i.uyeler[o.id] : undefined;
  if (!o || !uye) throw new Ret(404, "Üye bulunamadı");
  return { o, uye };
}
/** Only of a higher rank can somebody decide over a member. */
export function ustuOl({ ben }: Uyelik, { uye }: { uye: UyeK }): void {
  if (BV.ikRutbe(ben.rol) <= BV.ikRutbe(uye.rol)) throw yetkinYok();
}
