// The console's tabs: what they are called, which group they stand in, and who sees them.

/** [emoji, text, the moderator's right that opens it]; without a right it is the administrators'. */
export const YON_SEKMELER = {
  pano: ["📊", "Pano", "ozet"],
  ozet: ["📋", "Özet", "ozet"],
  oyuncu: ["👥", "Oyuncular", "oyuncu"],
  kale: ["🏰", "Kaleler", "ozet"],
  ittifak: ["🛡️", "İttifaklar", "ittifak"],
  mesaj: ["✉️", "Brenvald Mail", "mesaj"],
  duyuru: ["📢", "Duyuru", "duyuru"],
  sohbet: ["💬", "Sohbet", "sohbet"],
  etkinlik: ["🐉", "Etkinlik", "etkinlik"],
  hediye: ["🎁", "Toplu Hediye", "hediye"],
  ekonomi: ["💰", "Ekonomi", "odeme"],
  odeme: ["💳", "Ödemeler", "odeme"],
  suphe: ["🚨", "Şüphe", "suphe"],
  kayit: ["📜", "Kayıt", "kayit"],
  resim: ["🖼️", "Resimler", "resim"],
  mod: ["👮", "Moderatörler"],
  ayar: ["⚙️", "Oyun Ayarları"],
  donma: ["🧊", "Donma"],
  magaza: ["🏪", "Mağaza"],
} as const satisfies Record<string, readonly [emoji: string, yazi: string, yetki?: string]>;
export type SekmeAdi = keyof typeof YON_SEKMELER;
/** Two sections are no tabs: somebody leads to them. */
export type BolumAdi = SekmeAdi | "detay" | "liste";

const YON_GRUPLAR: readonly (readonly [resim: string, emoji: string, ad: string, uyeler: readonly BolumAdi[]])[] = [
  ["g-pano", "📊", "Pano", ["pano", "ozet", "donma"]],
  ["g-oyuncu", "👥", "Oyuncular", ["oyuncu", "detay"]],
  ["g-kale", "🏰", "Kale", ["kale"]],
  ["g-ittifak", "🛡️", "İttifak", ["ittifak"]],
  ["g-iletisim", "💬", "İletişim", ["mesaj", "duyuru", "sohbet"]],
  ["g-etkinlik", "🎉", "Etkinlik", ["etkinlik", "hediye"]],
  ["g-ekonomi", "💰", "Ekonomi", ["ekonomi", "odeme", "magaza"]],
  ["g-guvenlik", "🔒", "Güvenlik", ["suphe", "kayit", "resim", "mod"]],
  ["g-ayar", "⚙️", "Ayarlar", ["ayar"]],
];

/** The tabs of somebody with these rights; null for an administrator, who sees all. */
export const sekmeleri = (yetkiler: readonly string[] | null): SekmeAdi[] =>
  (Object.keys(YON_SEKMELER) as SekmeAdi[]).filter((k) => {
    const yetki: string | undefined = YON_SEKMELER[k][2];
    return !yetkiler || (yetki !== undefined && yetkiler.includes(yetki));
  });

export interface Menu {
  /** Each with the section that it opens. */
  gruplar: { ad: string; resim: string; emoji: string; hedef: BolumAdi }[];
  secili: string;
  /** Sections of the chosen group; none when there is only one. */
  altlar: BolumAdi[];
}
/** What stands in the menu while a section is open. */
export function menusu(sekmeler: readonly BolumAdi[], bolum: BolumAdi): Menu {
  const gruplar = YON_GRUPLAR.map(([resim, emoji, ad, uyeler]) => ({
    resim,
    emoji,
    ad,
    uyeler,
    acik: uyeler.filter((k) => sekmeler.includes(k)),
  })).filter(({ acik }) => acik.length);
  const secili = gruplar.find(({ uyeler }) => uyeler.includes(bolum)) ?? gruplar[0];
  const altlar: BolumAdi[] = [...(secili?.acik ?? []), ...(bolum === "detay" && secili ? [bolum] : [])];
  return {
    gruplar: gruplar.map(({ ad, resim, emoji, acik }) => ({ ad, resim, emoji, hedef: acik[0]! })),
    secili: secili?.ad ?? "",
    altlar: altlar.length > 1 ? altlar : [],
  };
}
