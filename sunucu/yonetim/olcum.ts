// What the game leaves behind for its staff to read: the figures of each day, castles that rose, and jumps that no rule
// explains. Nobody is refused anything here.
import type { Olay } from "../../harita/core/sozlesme";
import { askerToplam, kepGunu, sayi, tr } from "../../harita/core/yardimci";
import type { Dunya } from "../dunya";
import type { GunK, Kale, Oyuncu } from "../tipler";

const SAKLANAN_YUKSELIS = 50_000;
const SAKLANAN_SUPHE = 1000;

export function gunSay(dunya: Dunya, ne: keyof GunK, n = 1): void {
  const gun = kepGunu();
  const eski = dunya.gunler.get(gun);
  dunya.gunler.set(gun, { ...eski, [ne]: (eski?.[ne] ?? 0) + n });
}

/** More than this at once comes from no chest, mine or barracks; gems come by events alone. */
const SICRAMALAR: readonly [ad: string, enCok: number, deger: (d: Kale) => number, olay: (o: Olay) => number][] = [
  ["Elmas", 1000, (d) => sayi(d.elmas), (o) => sayi(o.delta?.elmas)],
  ["Demir", 50_000_000, (d) => sayi(d.dem), (o) => sayi(o.delta?.dem)],
  ["Lav", 50_000_000, (d) => sayi(d.ate), (o) => sayi(o.delta?.ate)],
  ["Gümüş", 50_000_000, (d) => sayi(d.gum), (o) => sayi(o.delta?.gum)],
  ["Asker", 1_000_000, (d) => askerToplam(d.suru), (o) => askerToplam(o.delta?.suru)],
  ["Kale seviyesi", 5, (d) => sayi(d.kale), () => 0],
];

/** Compares an upload with the one before it and with the events that it contains. */
export function paketIzi(dunya: Dunya, h: Oyuncu, eski: Kale, olaylar: readonly Olay[]): void {
  const yeni = dunya.kaleler.get(h.id)!;
  const z = Date.now();
  const [once, sonra] = [sayi(eski.kale, 1), sayi(yeni.kale, 1)];
  if (sonra > once) {
    const id = dunya.no("yukselis");
    dunya.yukselisler.set(id, { id, hesap: h.id, eski: once, yeni: sonra, z });
    dunya.yukselisler.delete(id - SAKLANAN_YUKSELIS);
  }
  if (olaylar.some((o) => o.tip === "devir")) return; // the castle of another phone came in
  const ayrinti = SICRAMALAR.flatMap(([ad, enCok, deger, olay]) => {
    const fark = deger(yeni) - deger(eski) - olaylar.reduce((t, o) => t + Math.max(0, olay(o)), 0);
    return fark > enCok ? `${ad} ${tr(deger(eski))} → ${tr(deger(yeni))} (açıklanamayan +${tr(fark)})` : [];
  });
  if (!ayrinti.length) return;
  const id = dunya.no("suphe");
  dunya.supheler.set(id, { id, hesap: h.id, ayrinti: ayrinti.join(" · "), z });
  dunya.supheler.delete(id - SAKLANAN_SUPHE);
}
