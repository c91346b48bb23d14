// How the console writes numbers and times.
import { aynen, tarihDili, terim } from "../core/dil";
import { iki, kalanMs, tr } from "../core/yardimci";

/** Epoch milliseconds, or an ISO text. */
type Zaman = number | string | null | undefined;

/** The same in milliseconds, to compute with. */
export const aniOku = (zaman: Zaman): number => new Date(zaman ?? 0).getTime();

export const sayiYaz = (n: number | null | undefined): string => tr(n || 0);

export function zamanYaz(zaman: Zaman, simdi: number = Date.now()): string {
  if (!zaman) return "—";
  const t = new Date(zaman);
  const dk = Math.round((simdi - t.getTime()) / 60_000);
  if (t.getTime() > simdi) return tarihYaz(zaman);
  if (dk < 60) return `${Math.max(1, dk)} dk önce`;
  if (dk < 1440) return `${Math.round(dk / 60)} sa önce`;
  return t.toLocaleDateString(tarihDili());
}
/** The same inside a sentence, which is one text with it. */
export const zamanSoz = (zaman: Zaman, simdi?: number): string => terim(zamanYaz(zaman, simdi));
export function sureMetni(ms: number): string {
  const dk = Math.max(0, Math.round(ms / 60_000));
  return dk < 60 ? `${dk} dk` : `${Math.floor(dk / 60)} sa ${dk % 60} dk`;
}
export function saatYaz(zaman: Zaman): string {
  const t = new Date(zaman ?? 0);
  return `${iki(t.getHours())}:${iki(t.getMinutes())}`;
}
/** Day, month, hour and minute. */
export const tarihYaz = (zaman: Zaman, ay: "long" | "short" = "long"): string =>
  new Date(zaman ?? 0).toLocaleString(tarihDili(), { day: "numeric", month: ay, hour: "2-digit", minute: "2-digit" });

/** When a ban, a holiday or a mute ends. The date is written in the reader's language already. */
export const bitisYaz = (bitis: Zaman): string => (bitis ? `bitiş ${aynen(tarihYaz(bitis))}` : "süresiz");
export const kalanGun = (bitis: Zaman, simdi: number = Date.now()): number =>
  Math.max(1, Math.ceil(kalanMs(aniOku(bitis), simdi) / 86_400_000));
