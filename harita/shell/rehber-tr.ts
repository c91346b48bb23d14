// The Turkish handbook. Every figure in it is the rules' own, so that it can't grow old. The Chinese ones are files of their
// own, `rehber-zh.js` and `rehber-zt.js` in `harita/public/dil`: what is reworded here is reworded there by hand.

import type { Cekirdek } from "../core/bv";
import { aynen, terim } from "../core/dil";
import type { Durum } from "../core/tipler";
import { tr } from "../core/yardimci";

/** [emoji, title, markup of bold parts and line breaks] */
export type RehberSatiri = readonly [emoji: string, baslik: string, yazi: string];

const yuzde = (kat: number) => `%${Math.round(Math.abs(kat - 1) * 100)}`;
const virgullu = (n: number) => String(n).replace(".", ",");

export function rehberTr(BV: Cekirdek): RehberSatiri[] {
  const k = BV.KOM_AYAR;
  const [yurek, yuruyus, kalkan] = k.yetenek;
  const yetenek = (a: (typeof k.yetenek)[number] | undefined, ne: string) =>
    `${terim(a?.ad)} (Sv ${a?.esik}): ${terim(ne)} en çok +%${a?.enCok}`;
  const brenvald = (n: number) => yuzde(BV.brenvaldKat(n));
  const saatlik = (sv: number, tur: "dem" | "gum") => BV.cftSaatlik(sv, tur);
  const dk = BV.DK;
  const vip = { kale: 1, vip: Date.now() + 60_000 };
  const ciftlik = (tur: "dem" | "ate" | "gum") => BV.CFT.filter((c) => c === tur).length;
  const yener = (b: "koc" | "at" | "ari") => BV.AD[BV.USTUN[b]!];
  const giyim = BV.KY_DOV;
  return [
    [
      "⚖️",
      "Adil oyun",
      `<b>Parayla sınırsız güç yok.</b> Bir oyuncu ayda en çok ${tr(BV.AYLIK_ELMAS)} 💎 harcayabilir. En büyük elmas paketi bile en fazla %${Math.max(...BV.ELMAS_PAKET.map((p) => p.ek))} fazla elmas verir.<br><br><b>Yeni oyuncu korunur:</b> kalen ${BV.YENI_KORUMA}. seviyeyi geçene kadar kimse sana saldıramaz, sen de kimseye saldıramazsın. Rahatça büyü!`,
    ],
    [
      "🏰",
      "Başlangıç: kalen ve dostun",
      `Dostun (aslan, kartal, ayı…) savaşta gücünü artırır ve tecrübeyle büyür. Komutanını (kral ya da kraliçe) profilinden seçersin.<br><br>Alttaki Kalem düğmesi kalene götürür, 🔍 haritada arar, 📖 bu rehberi açar.<br><br><b>İlk adımın:</b> görevleri sırayla yap. Her biri ödül verir ve sana oyunu öğretir.`,
    ],
    [
      "🌍",
      "Dünya haritası",
      `Harita bütün dünyayı kapsar: Türkiye, Avrupa, Rusya, Asya, Orta Doğu, Afrika ve Amerika. Kaleler yalnız karada durur; Işınlanma Taşı kaleni dağ ve deniz dışında istediğin yere taşır.<br><br><b>Kendi kalene dokun:</b> kalkan ve ışınlanma.<br><b>Başka bir kaleye dokun:</b> profil, mesaj, gözcü, saldırı ve Brenvald.<br><br>Kalenin yazısında ittifak kısaltması ve seviyesi durur; VIP oyuncularda 👑 vardır.`,
    ],
    [
      "💰",
      "Kaynaklar",
      `Demir ve Lav: bina ve asker.<br>Gümüş: yüksek seviye bina ve iyileştirme.<br>Elmas 💎: mağaza ve beklemeyi kısaltmak.<br>Kara Elmas 🖤: dostunun ve komutanının kıyafet ve mücevherlerini yükseltir; canavarlardan günde en çok ${BV.YARATIK_GUN * BV.yaratikKep(10)} tane düşer, VIP ödülü ve paketler de verir.<br><br>Kaynak nereden gelir? Toplama, çiftlikler, görevler, canavar avı ve ganimet. Çantandaki takasla birini ötekine çevirebilirsin.`,
    ],
    [
      "🔨",
      "Binalar ve askerler",
      `Hiçbir bina kale seviyesini geçemez: önce kaleni yükselt.<br><br><b>Beş birlik:</b> ${terim(Object.values(BV.AD).join(", "))}. Binası yükseldikçe bir seferde daha çok asker eğitirsin.<br><br>Depo kaynağını yağmadan korur: 1. seviyede %${BV.depoKoruSv(1)}, 50. seviyede %${BV.depoKoruSv(50)}.<br>Gözcü Kulesi savunmana en çok +%${Math.round(100 * BV.kuleSavunma({ bina: { kule: 50 } } as Durum))} katar.<br>Hastane yaralıları iyileştirir, Destek Merkezi ittifakından gelen askerleri ağırlar.<br><br>Acelen mi var? ⏳ Hızlandırmalar inşaatı, eğitimi ve iyileşmeyi kısaltır.`,
    ],
    [
      "🗺️",
      "Toplama, çiftlik, yaratık",
      `Aynı anda ${BV.orduHakki({ kale: 1 })} ordu çıkarırsın; kale 15'te ${BV.orduHakki({ kale: 15 })}, kale 20'de ${BV.orduHakki({ kale: 20 })}.<br><br><b>Çiftliklerin:</b> ${ciftlik("dem")} demir ocağı, ${ciftlik("ate")} lav kuyusu, ${ciftlik("gum")} gümüş ocağı. Baştan açıktır, beklemeden yükselir ama kale seviyesini geçmez. 1. seviyede saatte ${tr(saatlik(1, "dem"))} verir, her seviyede ${tr(saatlik(2, "dem") - saatlik(1, "dem"))} fazlası; gümüş bunun üçte biridir. ${BV.CFT_DEPO_SAAT} saatte dolar, uğra ve topla!<br><br>Canavarlar seviyeleriyle güçlenir; ödül, tecrübe ve bazen mücevher, Kara Elmas ya da komutan kitabı bırakır.`,
    ],
    [
      "⚔️",
      "Savaş ve korunma",
      `Gücünü asker, dost, komutan, mücevher, kıyafet, araştırma ve binalar belirler.<br><br><b>Kim kimi yener?</b> ${terim([BV.AD.koc, yener("koc"), yener("at"), yener("ari")].join(" → "))}: üstün olan ${aynen(virgullu(BV.USTUN_KAT))} kat güçlüdür.<br><br><b>Kalkan:</b> çantandakini kalene dokunup açarsın; yoksa 2 ya da 24 saatlik elmasla alınır. Süreler toplanmaz. Kalkan altında saldırır, gözcü ya da Brenvald gönderirsen kalkan kalkar ve ${BV.KALKAN_YASAK_DK} dakika yenisi açılmaz. Canavar, dev, toplama ve destek kalkanı bozmaz.<br><br><b>Gözcü:</b> rakibin kulesi seninkinden en çok ${BV.GOZ_TAM} seviye yüksekse tam rapor gelir, en çok ${BV.GOZ_FARK} seviye yüksekse kısıtlı; daha yükseği hiçbir şey göstermez.<br><br><b>Kayıplar:</b> kale savaşında düşenlerin %30'u hemen ölür, kalanlar hastanede yer varsa yaralanır. ${terim(BV.AD.gergedan)} tuzakları kırar: onsuz gidersen tuzaklar 1,5 kat vurur.<br><br>Kalene saldırıda kaybettiğin askerlerin bir kısmı Telafi Sandığı ile geri gelir.`,
    ],
    [
      "🏹",
      "Tuzaklar ve araştırma",
      `Tuzaklar savaştan önce vurur.<br>${(["ok", "tas", "cukur"] as const).map((t) => `<b>${BV.TUZAK[t][0]}:</b> ${BV.TUZAK_HEDEF_AD[t]} karşı güçlü`).join("<br>")}<br><br>Yerin kale seviyesi × ${tr(BV.tuzakKap({ kale: 1 }))} tuzaktır.<br><br>Araştırma Merkezi kalen ${BV.AR_KALE}. seviyeye gelince açılır. Asker araştırması seviye başına +%${BV.AR_PUAN} güç verir (en çok Sv ${BV.AR_UST}); toplama, taşıma, inşaat, eğitim, hastane ve sur araştırmaları en çok Sv ${BV.AR_EK_UST} olur. Dört asker araştırması aynı anda sürebilir.`,
    ],
    [
      "🛡️",
      "İttifak",
      `İttifak arkadaşların sana destek askeri gönderir, 🤝 yardımla inşaatını hızlandırır ve seninle sohbet eder (🌐 çevirir).<br><br>Brenvald birlikte saldırıdır: 1 kişiyle güç +${brenvald(1)}, 3 kişiyle +${brenvald(3)}, 5 ve üstünde +${brenvald(5)}. Brenvald Taşı tek başına da kurdurur.<br><br>İttifak kulesi çevresindeki üyeleri korur; ittifak kalkanı o alanı bir süre saldırıya kapatır.`,
    ],
    [
      "🎖️",
      "Komutan",
      `Kral ya da Kraliçe: görünümünü istediğin zaman bedelsiz değiştir, seviyesi kalır. Her ordunla gider; savaştan, canavardan ve kitaplardan tecrübe kazanır. Seviyesi kaleninkini geçemez, en çok ${k.svEnCok} olur.<br><br><b>Yetenekleri:</b><br>${yetenek(yurek, "saldırı")}<br>${yetenek(yuruyus, "yürüyüş hızı")}<br>${yetenek(kalkan, "savunma")}, kaleden uzaktayken de<br><br>Dostun gibi ${BV.KIYAFET.length} parça kıyafet giyer, her parçanın yanında ${BV.KM_TAS_YER} mücevher yuvası vardır. Çantaları ortaktır.`,
    ],
    [
      "💠",
      "Dost ekipmanı ve mücevher",
      `Dostunun ${BV.KIYAFET.length} kıyafet yeri var. Demirci ${giyim.sayfa} parşömen sayfası, ${tr(giyim.dem)} Demir ve ${tr(giyim.gum)} Gümüşle Bronz parça döver; Kara Elmas üst kademelere çıkarır. 3 aynı parça birleşip bir üst kademe olur.<br><br>Her parçanın yanında 3 mücevher yuvası var, parça giyili olmasa da işe yarar. Bir mücevheri Sv 2, 3, 4 ve 5 yapmak sırayla ${aynen(BV.DT_YUK.slice(0, -1).join(", "))} ve ${BV.DT_YUK.at(-1)} tane Sv 1 mücevher ister.<br><br><b>Dost Kristali:</b> dostun seferdeyken de kaleni savunur.<br><b>Gözcü Engelleme Taşı:</b> gelen gözcüleri 24 saat kör eder.<br><b>Dost kitapları:</b> +${tr(dk.dk1.xp)}, +${tr(dk.dk2.xp)} ve +${tr(dk.dk3.xp)} tecrübe. Dostun kale seviyeni geçemez.`,
    ],
    [
      "👑",
      "VIP ve günlük ödüller",
      `<b>VIP 10 gün sürer:</b> toplama, eğitim ve inşaat ${yuzde(BV.vipKat(vip))} kısalır, saldırı ve savunma +%${BV.VIP_GUC} artar, ${BV.orduHakki(vip) - BV.orduHakki({ kale: 1 })} ordu daha çıkarırsın. Her gün 50.000 Demir, 50.000 Lav ve 3 Kara Elmas gelir, kalenin adında 👑 durur. VIP sürerken yenisi açılmaz.<br><br>VIP 2 ve VIP 3 toplam 135.000 ve 720.000 elmas almış oyunculara 1,5 ve 2 kat günlük ödül verir.<br><br>Günlük giriş ödülü ${BV.GIRIS_ODUL.length} günlük bir zincirdir: her gün kaynak, bazı günler hızlandırma, kalkan ve Kara Elmas, son gün Işınlanma Taşı. Yalnız kayıtlı hesaplara verilir.<br><br>Haftalık ve aylık paketler her dönemde bir kez alınır.`,
    ],
    [
      "🎒",
      "Görev, çanta, mağaza",
      `Günlük görevler ve başlangıç görevleri kaynak ve elmas verir.<br><br><b>Çantandakiler:</b><br>🛡️ Kalkan · ⏳ Hızlandırma · 🌀 Işınlanma Taşı<br>🧪 Şifa İksiri: hastanedeki herkesi bedelsiz iyileştirir<br>♻️ Reset: son savaşta ölenlerin %${100 * BV.RESET_ORAN} kadarını ${BV.RESET_SAAT} saat içinde geri getirir<br>↩️ Geri Çağırma: yoldaki orduyu eve döndürür<br>💨 Ordu Hızlandırma: kalan yolu yarıya indirir<br>🎁 Telafi ve kaynak sandıkları<br><br>Mağaza ve çanta alt menüdedir; kaynak takası çantadadır.`,
    ],
    [
      "🏆",
      "Başarım ve sıralama",
      `Profilindeki 🏆 Başarımlar: ${terim(BV.BASARIM.map(([, ad]) => ad).join(", "))}. Her birinin Bronz, Gümüş ve Altın kademesi elmas, parşömen sayfası ve mücevher verir; ulaşınca ödülünü al.<br><br>Bir başarımı unvan seç: kalenin adının altında görünür.<br><br>Sıralamada en güçlü kaleler ve en çok asker öldürenler yarışır; kendi yerini de görürsün.`,
    ],
    [
      "🐉",
      "Etkinlikler ve Brenvald Mail",
      `Haritaya dev yaratıklar gelir (hidralar, lav canavarı); yerleri Brenvald Mail ile duyurulur. Ödülün verdiğin hasara göredir; devin zayıf olduğu birlik 1,5 kat vurur. En çok hasarı veren 3 kişi ek ödül alır, askerlerin kayıp vermez.<br><br>Dev yaratığa Brenvald kurarsanız herkes 2 kat ödül alır ve birer saldırı hakkı harcar.<br><br>Bazı canavarlar hediye taşır: 🎁 işaretine bak. Ödüller ve raporlar posta kutundadır.`,
    ],
    [
      "🔐",
      "Hesap ve ayarlar",
      `<b>Hesabını kaydet!</b> Google ya da e-postayla bağla (Profil › Ayarlar › Kaydol). Kayıtsız kale, telefon değişince ya da oyun silinince kaybolur. Kayıtlı kalene her telefondan dönersin.<br><br>Ayarlarda dil, kalenin ve dostunun adı, sesler ve uyarılar var. Dostunu ve komutanını herkese gösterip göstermemek sana kalmış.<br><br><b>Tatil modu:</b> oynayamayacağın zaman destekten iste; kalen ve madendeki orduların saldırıya kapanır. Soruların için destek hep açık, cevap Brenvald Mail'e gelir.`,
    ],
  ];
}
