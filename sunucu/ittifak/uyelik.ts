// Joining and leaving, and the end of an alliance: everything that depends on who belongs to it changes here, in one step.
import { isim } from "../../harita/core/yardimci";
import type { Dunya } from "../dunya";
import { girisEngeli } from "../hesap/engel";
import { BV } from "../kural";
import { topluDagilsin } from "../savas/donus";
import { dostMu, type Hedef, hedefBul, hedefIsmi } from "../savas/hedef";
import { kusatmaGuncelle } from "../savas/kule-savasi";
import { seferBitmedi } from "../savas/varis";
import { odadanCikar, odayiKapat } from "../ses/oda";
import type { DuranK, IttifakK, Oyuncu, SeferK, UyeK } from "../tipler";
import { GUN } from "../yol";
import { gunlugeYaz, ittifakIsmi } from "./gunluk";
import { isleriniBildir } from "./yardim-istegi";

const SINIR = 50;
const EN_UST_SV = 10;
/** Experience from a level to the next; 0 at the top. */
export const xpGerek = (sv: number): number => (sv < EN_UST_SV ? 2000 * sv ** 2 : 0);
export const sinir = (i: IttifakK): number => SINIR + 5 * (i.sv - 1);
export const uyeSayisi = (i: IttifakK): number => Object.keys(i.uyeler).length;
export const uyeleri = (dunya: Dunya, i: IttifakK): Oyuncu[] =>
  Object.keys(i.uyeler).flatMap((id) => dunya.oyuncular.get(Number(id)) ?? []);

export const mektup = (dunya: Dunya, h: Oyuncu, baslik: string, govde: string): void =>
  dunya.olayEkle(h, { tip: "posta", posta: { baslik, govde, tur: "brenvald", z: Date.now() } });

export function uyeEkle(dunya: Dunya, i: IttifakK, h: Oyuncu, uye: Partial<UyeK> = {}): void {
  dunya.basvurular.delete(h.id);
  h.ittifak = i.id;
  dunya.oyuncular.set(h.id, h);
  i.uyeler[h.id] = { rol: "Üye", puan: 0, bagis: 0, z: Date.now(), ...uye };
  dunya.ittifaklar.set(i.id, i);
  isleriniBildir(dunya, h); // he may have applied hours ago
  // Nobody besieges his own tower.
  kuledenDonsun(dunya, i, (d) => d.hesap === h.id);
  kusatmaBitsin(dunya);
}

/** Who besieges a tower learns why his army is back. */
const kusatmaMektubu = (kule: Hedef, govde: string) => {
  return { baslik: `↩ Ordun geri dönüyor · ${hedefIsmi(kule)}`, govde, tur: "brenvald", z: Date.now() };
};
/** Armies at the tower, and those on their way there, go home. */
function kuledenDonsun(
  dunya: Dunya,
  i: IttifakK,
  kim: (d: DuranK | SeferK) => boolean,
  neden = "İttifak değişti: ordun döndü",
): void {
  for (const d of dunya.duranlar.values()) {
    if (d.yer.kule !== i.kisa || !kim(d)) continue;
    dunya.duranlar.delete(d.sefer);
    const h = dunya.oyuncular.get(d.hesap);
    const kule = d.kusatma && hedefBul(dunya, d.yer);
    const posta = kule && { posta: kusatmaMektubu(kule, `${neden}.`) };
    if (h) dunya.olayEkle(h, { tip: "kuleBirlik", sefer: d.sefer, kalan: d.ordu, bitti: true, ...posta });
  }
  for (const s of dunya.seferler.values()) {
    if (s.hedef.kule !== i.kisa || !kim(s)) continue;
    dunya.seferler.delete(s.id);
    const h = dunya.oyuncular.get(s.hesap);
    if (h) seferBitmedi(dunya, s, h, neden);
  }
  kusatmaGuncelle(dunya, i);
}

/** Rallies that still wait belong to the alliance: his own one ends, from the others he steps back. */
function toplulardanCikar(dunya: Dunya, h: Oyuncu): void {
  for (const t of dunya.toplular.values()) {
    if (t.sefer !== undefined || t.kisi === 1) continue;
    if (t.hesap === h.id) {
      topluDagilsin(dunya, t);
      dunya.olayEkle(h, { tip: "seferHata", toplu: t.id, hata: "Brenvald kapandı: ittifakından ayrıldın" });
    } else if (t.uyeler.some((u) => u.hesap === h.id))
      dunya.toplular.set(t.id, { ...t, uyeler: t.uyeler.filter((u) => u.hesap !== h.id) });
  }
}
/** Support that stands with somebody who is no friend any more goes home: else it would fight its own owner. */
export function destekDonsun(dunya: Dunya): void {
  for (const d of dunya.duranlar.values()) {
    const kim = dunya.oyuncular.get(d.hesap);
    const sahip = hedefBul(dunya, d.yer)?.sahip;
    if (!kim || !sahip || kim === sahip || dostMu(dunya, kim, sahip)) continue;
    dunya.duranlar.delete(d.sefer);
    mektup(dunya, kim, "🛡 Desteğin dönüyor", "İttifak değişti: ordun döndü");
  }
}
/** Who besieges somebody that has become a friend goes home: else the tower would still fall. */
export function kusatmaBitsin(dunya: Dunya): void {
  for (const d of dunya.duranlar.values()) {
    const kim = dunya.oyuncular.get(d.hesap);
    const kule = d.kusatma && hedefBul(dunya, d.yer);
    if (!kim || !kule?.ittifak || !dostMu(dunya, kim, kule.ittifak)) continue;
    dunya.duranlar.delete(d.sefer);
    kusatmaGuncelle(dunya, kule.ittifak);
    const posta = kusatmaMektubu(kule, "Dost ittifaka saldırılamaz");
    dunya.olayEkle(kim, { tip: "kuleBirlik", sefer: d.sefer, kalan: d.ordu, bitti: true, posta });
  }
}
/** The help with his jobs stays noted: some of it may still wait for his phone, and nobody helps with the same job twice. */
function bagiKopar(dunya: Dunya, h: Oyuncu): void {
  toplulardanCikar(dunya, h);
  h.ittifak = 0;
  dunya.oyuncular.set(h.id, h);
}

/** He is out. When he led, the next in rank who still plays follows him; after the last one nothing is left. */
export function uyeCikar(dunya: Dunya, i: IttifakK, h: Oyuncu, yazi: string): void {
  const lider = i.uyeler[h.id]?.rol === "Kurucu";
  delete i.uyeler[h.id];
  dunya.ittifaklar.set(i.id, i);
  kuledenDonsun(dunya, i, (d) => d.hesap === h.id);
  odadanCikar(dunya, i.id, h.id);
  bagiKopar(dunya, h);
  destekDonsun(dunya);
  if (!uyeSayisi(i)) return ittifakBitir(dunya, i);
  gunlugeYaz(dunya, i, yazi);
  if (lider) liderSec(dunya, i);
}
/** Who has been away for so long, or is kept out for as long, leads only where nobody else is left. */
const UZAK_MS = 14 * GUN;
function liderSec(dunya: Dunya, i: IttifakK): void {
  const simdi = Date.now();
  const oynar = (h: Oyuncu) => Number(dunya.sonIstek(h) > simdi - UZAK_MS && !girisEngeli(h, simdi + UZAK_MS));
  const [yeni] = uyeleri(dunya, i).sort((a, b) => {
    const [x, y] = [i.uyeler[a.id]!, i.uyeler[b.id]!];
    const sira = oynar(b) - oynar(a) || BV.ikRutbe(y.rol) - BV.ikRutbe(x.rol);
    return sira || y.puan - x.puan || (b.ozet?.guc ?? 0) - (a.ozet?.guc ?? 0);
  });
  if (!yeni) return ittifakBitir(dunya, i);
  i.uyeler[yeni.id]!.rol = "Kurucu";
  dunya.ittifaklar.set(i.id, i);
  gunlugeYaz(dunya, i, `👑 ${isim(dunya.adi(yeni))} yeni lider oldu`);
  mektup(dunya, yeni, "👑 İttifakın yeni lideri sensin", `${ittifakIsmi(i)} artık sana emanet.`);
}

/** Tower, chat, chests, log, relations, applications and voice room end with it. */
export function ittifakBitir(dunya: Dunya, i: IttifakK): void {
  kuledenDonsun(dunya, i, () => true, "Hedef artık orada değil");
  for (const h of uyeleri(dunya, i)) bagiKopar(dunya, h);
  destekDonsun(dunya);
  dunya.ittifaklar.delete(i.id);
  dunya.gunlukler.delete(i.id);
  odayiKapat(dunya, i.id);
  for (const b of dunya.basvurular.values()) if (b.ittifak === i.id) dunya.basvurular.delete(b.hesap);
  for (const s of dunya.sandiklar.values()) if (s.ittifak === i.id) dunya.sandiklar.delete(s.id);
  for (const s of dunya.sohbetler.values()) if (s.kanal === i.id) dunya.sohbetler.delete(s.id);
  for (const o of dunya.ittifaklar.values())
    if (Object.hasOwn(o.iliski, i.kisa)) {
      delete o.iliski[i.kisa];
      dunya.ittifaklar.set(o.id, o);
    }
}

/** Before an account is deleted. */
export function ittifaktanAl(dunya: Dunya, h: Oyuncu): void {
  const i = dunya.ittifaki(h);
  if (i) uyeCikar(dunya, i, h, `🚪 ${isim(dunya.adi(h))} oyundan ayrıldı`);
}
