// The neighbours' alliances, in every state that their windows can show: the first one has a member of each rank,
// applications, markers, chests, rallies and a goal that one more help completes.
import type { IttifakRolu } from "../../harita/core/sozlesme";
import { isim, kepHaftasi } from "../../harita/core/yardimci";
import type { Dunya } from "../dunya";
import { ittifakIsmi } from "../ittifak/gunluk";
import { urunAdi } from "../ittifak/hedef";
import { kuleCanMax } from "../ittifak/kule";
import { sandikDussun } from "../ittifak/sandik";
import { uyeEkle } from "../ittifak/uyelik";
import { yardimIste } from "../ittifak/yardim-istegi";
import { BV } from "../kural";
import { kusatmaGuncelle } from "../savas/kule-savasi";
import { GENEL, odaBul } from "../ses/oda";
import { sohbeteYaz } from "../sosyal/sohbet";
import type { IttifakK, Oyuncu } from "../tipler";
import { DK, GUN, SAAT } from "../yol";
import { botOrdusu } from "./botlar";

const ITTIFAKLAR: [kisa: string, ad: string, amblem: string, uye: number, onayli: boolean][] = [
  ["KRT", "Kartal Yuvası", "a01", 18, false],
  ["ASL", "Aslan Pençesi", "a05", 11, false],
  ["AYI", "Ayı Postu", "a09", 6, true],
  ["BOZ", "Bozkırlılar", "a11", 3, false],
];
const ILISKILER: Record<string, IttifakK["iliski"]> = {
  KRT: { ASL: "savas", AYI: "dost" },
  ASL: { KRT: "savas" },
  AYI: { KRT: "dost" },
};
const ROLLER: IttifakRolu[] = ["Kurucu", "Yardımcı", "Komutan", "Muhafız"];

export function duranKoy(dunya: Dunya, h: Oyuncu, kule: string, kusatma?: true): void {
  const { koc, at } = dunya.kaleler.get(h.id)!.suru;
  const ordu = { koc: Math.round(koc / 4), at: Math.round(at / 4) };
  const sefer = dunya.no("sefer");
  dunya.duranlar.set(sefer, { sefer, hesap: h.id, yer: { kule }, ordu, ...(kusatma && { kusatma }) });
}

const TOPLU_DK = 7;
/** A rally against a neighbour; `uyeler` have joined it already. */
export function topluKur(dunya: Dunya, h: Oyuncu, hedef: Oyuncu, kisi: 3 | 10, uyeler: Oyuncu[] = []): void {
  const id = dunya.no("sefer");
  const simdi = Date.now();
  const kalkis = simdi + TOPLU_DK * DK;
  const katilan = [h, ...uyeler].map((o) => {
    const { koc, at, ari } = botOrdusu(o.ozet!.sv, 0.4);
    return { hesap: o.id, ordu: { koc, at, ari }, varis: simdi };
  });
  dunya.toplular.set(id, {
    id,
    hesap: h.id,
    hedef: hedef.id,
    kisi,
    dostlu: true,
    acilis: simdi,
    kalkis,
    uyeler: katilan,
  });
  const yer = BV.koorGos(hedef.x, hedef.y);
  const m = `⚔ Brenvald hazırlanıyor › ${isim(dunya.adi(hedef))} · ${yer} · ${TOPLU_DK} dk içinde yola çıkıyor.`;
  sohbeteYaz(dunya, h, h.ittifak, m, { toplu: id, bitis: kalkis });
}

function kur(dunya: Dunya, [kisa, ad, amblem, , onayli]: (typeof ITTIFAKLAR)[number], uyeler: Oyuncu[]): IttifakK {
  const id = dunya.no("ittifak");
  const simdi = Date.now();
  const lider = uyeler[0]!;
  const sv = kisa === "KRT" ? 3 : 2;
  const tam = kuleCanMax({ sv });
  const ittifak: IttifakK = {
    id,
    ad,
    kisa,
    amblem,
    sv: kisa === "KRT" ? 4 : 2,
    xp: 3200,
    hazine: 12_000,
    minSv: kisa === "ASL" ? 8 : 1,
    onayli,
    duyuru: kisa === "KRT" ? "Hoş geldin! Kuleyi birlikte koruyoruz." : "",
    tek: { sal: 2, sav: 3, gan: 1, kor: 1 },
    z: simdi - 90 * GUN,
    uyeler: {},
    kule: {
      x: lider.x! + 18,
      y: lider.y! + 12,
      sv,
      can: kisa === "KRT" ? tam / 2 : tam,
      t: simdi,
      kalkan: kisa === "BOZ" ? simdi + 8 * SAAT : 0,
      depo: { dem: 1_800_000, ate: 1_400_000 },
    },
    isaretler: [],
    iliski: ILISKILER[kisa] ?? {},
  };
  uyeler.forEach((h, i) => {
    const bagis = 40_000 * h.ozet!.sv * (1 + (i % 4));
    uyeEkle(dunya, ittifak, h, { rol: ROLLER[i] ?? "Üye", bagis, puan: Math.round(bagis / 1000), z: 0 });
  });
  return ittifak;
}

function kartalYuvasi(dunya: Dunya, i: IttifakK, uyeler: Oyuncu[], bosta: Oyuncu[], dusman: Oyuncu[]): void {
  const simdi = Date.now();
  const [lider, yardimci, komutan, muhafiz, ...digerleri] = uyeler as [Oyuncu, Oyuncu, Oyuncu, Oyuncu, ...Oyuncu[]];
  const ad = (h: Oyuncu) => isim(dunya.adi(h));
  for (const h of [yardimci, komutan]) duranKoy(dunya, h, i.kisa);
  const isaretler = [
    ["topla", "Burada buluşalım", lider, -20, 25],
    ["savun", "Kulemiz yaralı", komutan, 16, 20],
    ["dikkat", "Aslanlar dolaşıyor", yardimci, 44, -31],
  ] as const;
  i.isaretler = isaretler.map(([tur, yazi, h, dx, dy], n) => {
    const nokta = { x: Math.round(lider.x! + dx), y: Math.round(lider.y! + dy) };
    return { id: dunya.no("isaret"), tur, yazi, ...nokta, kim: dunya.adi(h), bitis: simdi + (12 - 3 * n) * SAAT };
  });
  i.hafta = { h: kepHaftasi(), n: { bagis: 1640, zafer: 20, brenvald: 3, yardim: 199 } };
  dunya.ittifaklar.set(i.id, i);
  for (const h of bosta) dunya.basvurular.set(h.id, { hesap: h.id, ittifak: i.id, z: simdi });
  sandikDussun(dunya, lider, 65_000);
  sandikDussun(dunya, muhafiz, 6000);
  const [asl, ayi] = ITTIFAKLAR.slice(1).map(([kisa, ad]) => ittifakIsmi({ kisa, ad }));
  const gunluk: [string, number][] = [
    [`🛒 ${ad(komutan)} ittifak mağazasından aldı · ${urunAdi("hiz60")}`, 2],
    ["🛡️ Kule savunuldu", 5],
    [`🔬 ${ad(yardimci)} teknoloji yükseltti · ${BV.IK_TEK[1]!.ad} · Sv 3`, 9],
    [`⚔️ ${asl} ile savaş ilan edildi`, 26],
    [`🎖️ ${ad(muhafiz)} artık ${BV.IK_ROL_AD.Muhafız}`, 40],
    [`👋 ${ad(digerleri[0]!)} katıldı`, 51],
    [`🤝 ${ayi} dost seçildi`, 75],
  ];
  dunya.gunlukler.set(
    i.id,
    gunluk.map(([m, saat]) => ({ m, z: simdi - saat * SAAT })),
  );
  const [bir, iki, uc, dort] = digerleri as [Oyuncu, Oyuncu, Oyuncu, Oyuncu];
  topluKur(dunya, lider, dusman[0]!, 10, [bir]);
  topluKur(dunya, yardimci, dusman[1]!, 3, [iki, uc]);
  yardimIste(dunya, komutan, "insaat", "depo", 5 * 3600);
  yardimIste(dunya, muhafiz, "arastirma", "koc", 9 * 3600);
  yardimIste(dunya, dort, "egitim", "at", 2 * 3600);
}

/** Somebody sits and talks in both voice rooms. */
function odalar(dunya: Dunya, i: IttifakK, uyeler: Oyuncu[], baskalari: Oyuncu[]): void {
  for (const [id, kisiler] of [
    [GENEL, baskalari.slice(0, 4)],
    [i.id, uyeler.slice(0, 4)],
  ] as const) {
    const oda = odaBul(dunya, id);
    kisiler.forEach((h, n) => {
      oda.kisiler[h.id] = { no: n && n + 1, mik: n % 2 ? 1 : 0 };
    });
    dunya.odalar.set(id, oda);
  }
}

export function ittifaklariKur(dunya: Dunya, bot: Oyuncu[]): void {
  let sira = 0;
  const hepsi = ITTIFAKLAR.map((satir) => {
    const uyeler = bot.slice(sira, sira + satir[3]).sort((a, b) => b.ozet!.sv - a.ozet!.sv);
    sira += satir[3];
    return { i: kur(dunya, satir, uyeler), uyeler };
  });
  const [krt, asl, ayi] = hepsi as [(typeof hepsi)[0], (typeof hepsi)[0], (typeof hepsi)[0]];
  kartalYuvasi(dunya, krt.i, krt.uyeler, bot.slice(sira), asl.uyeler.slice(2));
  odalar(dunya, krt.i, krt.uyeler, asl.uyeler);
  for (const h of asl.uyeler.slice(0, 2)) duranKoy(dunya, h, ayi.i.kisa, true);
  kusatmaGuncelle(dunya, ayi.i);
}
