// Private messages. A conversation is one record for both; who deletes it only hides for himself what was said so far.
import { MESAJ_HARF, SAKLANAN_MESAJ } from "../../harita/core/kural/sinirlar";
import type { OzelMesaj } from "../../harita/core/sozlesme";
import { bosYazi } from "../../harita/core/yardimci";
import type { Dunya } from "../dunya";
import { haritadaOl } from "../hesap/engel";
import { BV } from "../kural";
import type { MuhatapK, Oyuncu, YazismaK } from "../tipler";
import { DK, hesapli, izlenen, Ret, SAAT, sinirla, temizYazi } from "../yol";

/** Messages of one reply: the conversations in which somebody wrote last, whole. Half of it is for those whom he has answered. */
const GONDERILEN = 1000;
/** After this time a partner's new name or picture shows although nobody has written. */
const TAZELE_MS = 5 * DK;

const adi = (a: number, b: number) => `${Math.min(a, b)}-${Math.max(a, b)}`;
export const yazismasi = (dunya: Dunya, a: number, b: number): YazismaK | undefined => dunya.yazismalar.get(adi(a, b));

function degisti(dunya: Dunya, ben: number, o: number): void {
  const { kimler, surum }: MuhatapK = dunya.muhataplar.get(ben) ?? { kimler: [], surum: 0 };
  dunya.muhataplar.set(ben, { kimler: kimler.includes(o) ? kimler : [...kimler, o], surum: surum + 1 });
}
export function mesajYaz(dunya: Dunya, kimden: number, kime: number, m: string, z = Date.now()): void {
  const y = yazismasi(dunya, kimden, kime);
  const satir = { id: dunya.no("mesaj"), kim: kimden, m, z };
  dunya.yazismalar.set(adi(kimden, kime), {
    ...y,
    satirlar: [...(y?.satirlar ?? []).slice(1 - SAKLANAN_MESAJ), satir],
  });
  degisti(dunya, kimden, kime);
  degisti(dunya, kime, kimden);
}
/** Takes a player's conversations away, on both sides. */
export function mesajlariSil(dunya: Dunya, { id }: Oyuncu): void {
  for (const o of dunya.muhataplar.get(id)?.kimler ?? []) {
    dunya.yazismalar.delete(adi(id, o));
    const { kimler, surum } = dunya.muhataplar.get(o)!;
    dunya.muhataplar.set(o, { kimler: kimler.filter((k) => k !== id), surum: surum + 1 });
  }
  dunya.muhataplar.delete(id);
}

/** Phones file messages by the partner's name: of two who share one, the later partner's bears his number. */
function adlari(dunya: Dunya, kimler: Oyuncu[]): Map<number, string> {
  const alinan = new Set<string>();
  return new Map(
    kimler.map((o) => {
      const ad = dunya.adi(o);
      const tek = alinan.has(ad) ? `${ad} #${BV.oyuncuNo(o.id)}` : ad;
      alinan.add(tek);
      return [o.id, tek];
    }),
  );
}
function mesajlar(dunya: Dunya, h: Oyuncu): OzelMesaj[] {
  const kimler = (dunya.muhataplar.get(h.id)?.kimler ?? []).flatMap((id) => dunya.oyuncular.get(id) ?? []);
  const adlar = adlari(dunya, kimler);
  const yazismalar = kimler
    .map((o) => {
      const { satirlar = [], silen } = yazismasi(dunya, h.id, o.id) ?? {};
      return { o, satirlar: satirlar.filter((s) => s.id > (silen?.[h.id] ?? 0)) };
    })
    .filter(({ satirlar }) => satirlar.length)
    .sort((a, b) => b.satirlar.at(-1)!.id - a.satirlar.at(-1)!.id);
  const liste: OzelMesaj[] = [];
  let cevapsiz = 0;
  for (const { o, satirlar } of yazismalar) {
    const cevapli = satirlar.some((s) => s.kim === h.id);
    if (!cevapli) cevapsiz += satirlar.length;
    if (!cevapli && cevapsiz > GONDERILEN / 2) continue;
    if (liste.length + satirlar.length > GONDERILEN) break;
    const kim = { ad: adlar.get(o.id)!, kim: o.id, ...(o.resim && { resim: o.resim }) };
    for (const { id, kim: yazan, m, z } of satirlar) liste.push({ id, ...kim, ben: yazan === h.id, m, z });
  }
  return liste.sort((a, b) => a.id - b.id);
}

export const MESAJ = {
  ...izlenen("GET /mesaj", (h, dunya) => ({
    imza: h ? `${h.id}-${dunya.muhataplar.get(h.id)?.surum ?? 0}-${Math.floor(Date.now() / TAZELE_MS)}` : "0",
    yap: () => JSON.stringify({ mesajlar: h ? mesajlar(dunya, h) : [] }),
  })),
  ...hesapli("POST /mesaj", (h, g, { dunya }) => {
    const o = dunya.oyuncular.get(Number(g.kimeId));
    const m = temizYazi(g.yazi, MESAJ_HARF);
    if (!o) throw new Ret(404, "Böyle bir oyuncu yok");
    if (o.id === h.id) throw new Ret(400, "Kendine yazamazsın");
    if (bosYazi(m)) throw new Ret(400, "Geçersiz");
    haritadaOl(h);
    sinirla(`mesaj|${h.id}`, 5, 10_000);
    if (!yazismasi(dunya, h.id, o.id)) sinirla(`muhatap|${h.id}`, 30, SAAT); // nobody writes to the whole world
    mesajYaz(dunya, h.id, o.id, m);
    return {};
  }),
  ...hesapli("POST /mesaj/sil", (h, g, { dunya }) => {
    const kim = Number(g.kim);
    const y = yazismasi(dunya, h.id, kim);
    if (!y) return {};
    dunya.yazismalar.set(adi(h.id, kim), { ...y, silen: { ...y.silen, [h.id]: y.satirlar.at(-1)?.id ?? 0 } });
    degisti(dunya, h.id, kim);
    return {};
  }),
};
