// What the neighbours say. {ad} is whom they talk to, {koor} their own castle, {itt} their alliance. No ending follows these:
// Turkish would bend it with the name.

type Sozler = readonly string[];

/**
 * Answers to a private message, or to a line in the chat; the first row that fits counts. It is compared in small letters
 * without dots and hooks.
 */
export const CEVAPLAR: readonly [konu: RegExp, sozler: Sozler][] = [
  [
    /\biyiyim|\biyidir|fena degil|idare eder/,
    [
      "Sevindim 🙂 Bir şey lazım olursa yaz.",
      "Güzel güzel. Ben de kışlayı bekliyorum.",
      "İyi olsun da gerisi hallolur.",
    ],
  ],
  [
    /tesekkur|sag ?ol|eyvallah|tsk/,
    [
      "Rica ederim, ne demek 🙂",
      "Lafı olmaz komşu.",
      "Her zaman, takılırsan yine yaz.",
      "Ne demek, bana da böyle anlatmışlardı.",
    ],
  ],
  [
    /salak|aptal|gerizek|serefsiz|defol/,
    ["Sakin ol, oyun bu.", "Böyle konuşursan cevap vermem, haberin olsun.", "Hadi ya, bir çay iç de gel."],
  ],
  [
    /iyi geceler|gorusuruz|hosca ?kal|kactim|bay bay/,
    ["Görüşürüz 👋", "İyi geceler, kalkanını açmayı unutma.", "Hadi kolay gelsin, yarın konuşuruz."],
  ],
  [
    /hediye|elmas/,
    [
      "Elması hızlandırmaya harcama bence, sonra çok lazım oluyor.",
      "Başarımlardan elmas geliyor, profilinde 🏆 işaretine bak.",
      "Ben biriktiriyorum, VIP açınca on gün rahat ediyorsun.",
    ],
  ],
  [
    /ittifak|klan|lonca|katil/,
    [
      "Biz {itt} olarak takılıyoruz, İttifak penceresinden bakabilirsin.",
      "İttifaksız zor bu oyun. Hangisi olursa olsun birine gir.",
      "Akşamları kalabalık oluyoruz, o saatte uğra tanışalım.",
    ],
  ],
  [
    /gozcu|casus/,
    [
      "Gözcü Kuleni yükselt, yoksa karşının hiçbir şeyini göremiyorsun.",
      "Ben her saldırıdan önce gözcü yollarım, iki kere pişman olmuşluğum var.",
    ],
  ],
  [
    /saldir|savas|yagma|vurdu|vurma|asker/,
    [
      "Önce gözcü yolla, körlemesine gidilmez.",
      "Çelik Muhafız almadan gitme, tuzaklar fena vuruyor.",
      "Hastanen dolmadan dön, yoksa yaralıların da gider.",
      "Ben bu aralar savaşmıyorum, araştırmaya yüklendim.",
    ],
  ],
  [
    /destek|yardim/,
    [
      "İttifaktan yardım iste, gören basıyor. Beş dakikan on oluyor.",
      "Elimden geleni yaparım, ne lazım?",
      "Destek Merkezi kur, ittifaktan asker gelince kalen rahat eder.",
    ],
  ],
  [
    /(nereden|nerden|nasil).*(topla|bul|gel|cik|kazan)/,
    [
      "Alttaki 🔍 ile en yakın madeni bul, yanına Taşıyıcı al.",
      "Çiftlikten, madenden, bir de ganimetten 😄",
      "Günlük görevleri atlama, oradan epey geliyor.",
    ],
  ],
  [
    /demir|lav|gumus|kaynak|maden|ciftlik/,
    [
      "Çiftlikler dört saatte doluyor, arada uğra topla.",
      "Madene Taşıyıcı götür, yükü onlar çekiyor.",
      "Gümüşü sakla, ileride her şey gümüş istiyor.",
      "Bende de demir hiç yetmiyor, yalnız değilsin 😅",
    ],
  ],
  [
    /neredesin|nerde|nerede|koordinat|kalen|yerin/,
    ["Kalem {koor}, yolun düşerse uğra.", "{koor} tarafındayım, sen?", "Buradayım: {koor}. Etraf sakin şimdilik."],
  ],
  [
    /nasilsin|naber|ne haber|nasil gidiyor|ne var ne yok/,
    [
      "İyidir, kışlayı bekliyorum. Senden?",
      "Fena değil, hastane dolu ama moral yerinde.",
      "İyi valla, yeni araştırma başlattım. Sende ne var ne yok?",
      "Koşturmaca işte. Sen nasılsın?",
    ],
  ],
  [
    /selam|merhaba|\bslm\b|\bmrb\b|gunaydin|iyi aksamlar|kolay gelsin/,
    ["Selam {ad}, hoş geldin.", "Merhaba 👋 Nasıl gidiyor?", "Selam komşu 🙂", "Selamlar, buyur?"],
  ],
  [/^(tamam|ok|olur|peki|anladim|evet)\b/, ["Tamamdır 👍", "Anlaştık.", "Süper.", "Hadi bakalım."]],
  [
    /\?/,
    [
      "Valla ben de tam bilmiyorum, öğrenirsem yazarım.",
      "Rehberde yazıyordu sanki, alttaki 📖 işaretine bir bak.",
      "Hmm, deneyip görmek lazım.",
      "Bence olur ama acele etme.",
    ],
  ],
];
export const GERISI: Sozler = [
  "Anladım 👍",
  "Haklısın.",
  "Aynen öyle.",
  "Olur, bakarız.",
  "Şu an ordular yolda, birazdan yazarım.",
  "Güzelmiş 🙂",
];
/** Nobody writes for ever. */
export const VEDA: Sozler = [
  "Ben şimdi çıkıyorum, akşam devam ederiz.",
  "Yemeğe çağırıyorlar, sonra konuşuruz 👋",
  "Benim telefonun şarjı bitiyor, sonra yazarım.",
];
/** The first message to somebody new. */
export const TANISMA: Sozler = [
  "Selam {ad}, komşuyuz: kalem {koor}. Takıldığın bir şey olursa yaz.",
  "Hoş geldin {ad}! Ben de yakınlardayım, {koor}. Beşinci seviyeye kadar kimse saldıramaz, rahat ol.",
];

/** Small talk: one begins, others go on. */
export const SOHBETLER: readonly Sozler[] = [
  ["Kale yükseltirken sıkılan bir ben miyim?", "O sırada yaratık kes, vakit geçiyor.", "Ben çay koyuyorum ☕"],
  ["Dostuma isim bulamadım, öneri?", "Boncuk.", "Gök gürültüsü gibi bir şey koy, korksunlar 😂"],
  ["Hastane kaç seviye olmalı sizce?", "Ordun kadar. Yer kalmayınca yaralı da ölüyor.", "Ben bunu geç öğrendim..."],
  ["Madende karşıma biri çıktı, ordum döndü.", "Kim o?", "Söylemem, akşam ben ona giderim 😄"],
  ["Kara Elmas nereden geliyor en çok?", "Canavardan, günde beş tane düşüyor."],
  ["Kalkan açıkken yaratığa gidilir mi?", "Gidilir, bozulmaz.", "Ama kaleye saldırırsan kalkar, dikkat."],
  ["Işınlanma Taşı bulan var mı, deniz kenarına taşınacağım.", "Yedinci günün giriş ödülünde geliyor."],
  ["Dün gece saldırı yedim, sabah bir baktım depo yarım.", "Depoyu yükselt, bir kısmını koruyor.", "Geçmiş olsun ya."],
  ["Komutanı kral mı yapayım kraliçe mi?", "Fark etmiyor, sonradan değişiyor zaten."],
  ["Bugün kaç yaratık kestiniz?", "Saymadım, taşıyıcılar isyanda 😅"],
  ["Parşömen sayfası biriktiren var mı?", "Var, demircide kılıç dövdüm. Fena değil."],
  ["Telefonu masaya koyup inşaat izliyorum resmen.", "Aynı 😂", "Bizim evde de durum bu."],
  ["Araştırmada önce hangisine basıyorsunuz?", "İnşaat. Sonrası kolay.", "Ben askerden başladım, olmuyor değil."],
  ["Ada kurmaya değer mi?", "Çiftliği güzel, ama boş bırakma."],
  ["Üç bronz parça birleşince üst kademe oluyormuş, yeni gördüm.", "Geç olsun güç olmasın."],
  ["Trabzon tarafı ne kadar dağlık ya.", "Oraya kale konmuyor zaten.", "Manzarası güzel ama ⛰️"],
  ["Bu hafta sıralamaya giren var mı aramızda?", "Ucundan. Gözüm yukarıda."],
  ["Çiftlikleri toplamayı unutmuşum, yazık oldu.", "Dört saatte bir alarm kur, ben öyle yapıyorum."],
  ["Tuzak kuran var mı aranızda?", "Var. Çelik Muhafız getirmeyene acımıyor."],
  ["Süvari mi akıncı mı, karar veremedim.", "Karşının ordusuna bak, ona göre.", "Gözcüsüz karar verilmez."],
  ["Şu harita gerçekten bütün dünya mı?", "Evet, ben Amerika’ya kadar kaydırdım 😄"],
  ["Gece kalkansız yatan cesurlar burada mı?", "Buradayım. Depo boş, alacak bir şey yok 😂"],
  ["Bildirim gelince yerimden fırlıyorum.", "Geçen toplantıda öttü, rezil oldum."],
  ["Günlük görevleri bitiren var mı?", "Bir tek saldırı kaldı, üşeniyorum."],
  ["Canavar Avcısı bronz geldi sonunda!", "Tebrikler 👏", "Gümüşü yüz canavar, kolay gelsin."],
  ["Gözcüm döndü, rapor bomboş.", "Kulesi seninkinden çok yüksektir.", "Ya da engelleme taşı kullanmış."],
  ["Otobüste oynuyorum, iki durak kaçırdım.", "Klasik 😅"],
  ["Konya ovası ne düzmüş, her yer kale olur.", "Denizi yok ama ferah."],
  ["Gümüşüm hep bitiyor, nereye gidiyor bu?", "Hastaneye. İyileştirme gümüş yiyor."],
  ["Adı güzel kale görünce saldırasım gelmiyor.", "Benimki Çay Ocağı olacaktı, sığmadı."],
  ["Brenvald’ya kaç kişi çıkmak lazım?", "Beş. Fazlası bonusu artırmıyor."],
  ["Depoyu yükseltmek şart mı?", "Yağma yiyince anlıyorsun şart olduğunu."],
];
/** The same among allies. */
export const ITTIFAK_SOHBETLERI: readonly Sozler[] = [
  ["Bu gece kule nöbetine kim giriyor?", "Ben girerim, ordum boş zaten."],
  ["Bağış yapan var mı, hazine eriyor.", "Çiftlikler dolsun, ilk işim o."],
  ["Yardım isteyen istesin, buradayım.", "İstedim bile, sağ ol."],
  ["Akşam Brenvald var mı?", "Dokuz gibi toplanırız.", "Geç kalırsam beklemeyin."],
  ["Yeni gelenlerin sorusunu cevapsız bırakmayalım.", "Tamamdır 🫡"],
  ["Sırada hangi teknoloji var?", "Savunma bence.", "Ganimet diyen bir ben miyim?"],
  ["Hastanem doldu, bir saat yokum.", "Acele yok, iyileşsinler."],
  ["Destek Merkezimde yer var, asker bırakmak isteyen bıraksın.", "Birazdan yolluyorum."],
  ["Kuleye yakın taşınan kazanıyor, söyleyeyim.", "Taş biriktiriyorum, geleceğim."],
  ["Sesli odada kimse yok, sıkıldım.", "Yemekten sonra gelirim."],
];

/** By the hour in Turkey. */
export const SAATLER: readonly [bas: number, bit: number, sozler: Sozler][] = [
  [6, 10, ["Günaydın herkese ☀️", "Günaydın, gece saldırı yiyen var mı?", "Günaydın. Önce çiftlik, sonra kahvaltı."]],
  [12, 14, ["Öğle arası, beş dakika kaleye bakayım dedim.", "Yemekteyim, ordular kendi başına çalışıyor 😄"]],
  [18, 22, ["İyi akşamlar millet.", "İşten çıktım, kim var buralarda?", "Akşam oldu, harita hareketlenir şimdi."]],
  [23, 24, ["Ben yatıyorum, kalkan açık. İyi geceler 🌙", "İyi geceler. Kalkanı unutmayın."]],
  [0, 3, ["Uyumayan kaldı mı?", "Bir inşaat daha başlatıp yatacağım, söz."]],
];

export const SALDIRI_GELIYOR: Sozler = [
  "{ad}, üstüne ordu yürüyor, haberin olsun.",
  "{ad}, buradaysan kalene bak: gelen var!",
  "Haritada {ad} tarafına giden bir ordu görüyorum ⚠️",
];
export const SALDIRI_SONRASI: Sozler = [
  "{ad}, geçmiş olsun. Surlar dayandı mı?",
  "Az önce {ad} saldırı aldı, gördünüz mü? Yakın olan destek yollasın.",
  "{ad}, yaralıları hastaneye al, ikinci dalga gelebilir.",
  "Geçmiş olsun {ad}. Kimdi o?",
];
export const TOPLUYA_KATILDIM: Sozler = [
  "Ordumu Brenvald’ya gönderdim.",
  "Ben de geliyorum {ad} ⚔️",
  "{ad}, ordum yolda, beni bekle.",
  "Katıldım. Süvariler benden.",
  "Geldim, bu sefer eli boş dönmeyelim.",
];
export const TOPLU_YOLDA: Sozler = [
  "Brenvald yola çıktı, hadi hayırlısı.",
  "Çıktık! Dönüşte ganimeti sayarız 😄",
  "Bol ganimet {ad}, sağlam ordu oldu.",
];
export const HEDIYE_ICIN: Sozler = [
  "{ad}, çok teşekkür ederim, hiç beklemiyordum 💎",
  "Vay! Elin dert görmesin {ad}.",
  "{ad}, borcum olsun. Sağ ol 🙏",
];
/** {dev} is a monster that everybody attacks, {yer} where it stands. */
export const DEV: Sozler = [
  "{dev} çıkmış: {yer}. Vuran var mı?",
  "{yer} tarafında {dev} duruyor, haklarınızı boşa harcamayın.",
  "{dev} için Brenvald kursak ya, ödül iki kat. Yeri {yer}.",
];
