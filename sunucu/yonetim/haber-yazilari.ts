// What the news of a version says, in every language of the game.

/** [title, text, "your gift: ", gems, iron, lava, silver], each as the game says it */
const YAZILAR: Record<string, readonly [string, string, string, string, string, string, string]> = {
  tr: [
    "Brenvald güncellendi",
    "Yeni sürüm hazır. Kalen seni bekliyor!",
    "Hediyen: ",
    "+# Elmas",
    "+# Demir",
    "+# Lav",
    "+# Gümüş",
  ],
  en: [
    "Brenvald has been updated",
    "The new version is ready. Your castle awaits you!",
    "Your gift: ",
    "+# Diamonds",
    "+# Iron",
    "+# Lava",
    "+# Silver",
  ],
  de: [
    "Brenvald wurde aktualisiert",
    "Die neue Version ist da. Deine Burg erwartet dich!",
    "Dein Geschenk: ",
    "+# Diamanten",
    "+# Eisen",
    "+# Lava",
    "+# Silber",
  ],
  es: [
    "Brenvald se ha actualizado",
    "La nueva versión está lista. ¡Tu castillo te espera!",
    "Tu regalo: ",
    "+# diamantes",
    "+# Hierro",
    "+# Lava",
    "+# Plata",
  ],
  fr: [
    "Brenvald a été mis à jour",
    "La nouvelle version est prête. Ton château t'attend !",
    "Ton cadeau : ",
    "+# diamants",
    "+# Fer",
    "+# Lave",
    "+# Argent",
  ],
  ru: [
    "Бренвальда обновлена",
    "Новая версия готова. Твой замок ждёт тебя!",
    "Твой подарок: ",
    "+# алмазов",
    "+# железа",
    "+# лавы",
    "+# серебра",
  ],
  ar: [
    "تم تحديث برينفالد",
    "الإصدار الجديد جاهز. قلعتك بانتظارك!",
    "هديتك: ",
    "+# ألماسة",
    "+# حديد",
    "+# حمم",
    "+# فضة",
  ],
  hi: [
    "ब्रेनवाल्ड अपडेट हो गया",
    "नया संस्करण तैयार है। आपका किला आपका इंतज़ार कर रहा है!",
    "आपका उपहार: ",
    "+# हीरे",
    "+# लोहा",
    "+# लावा",
    "+# चाँदी",
  ],
  zh: ["Brenvald 已更新", "新版本已就绪。你的城堡在等你！", "你的礼物：", "+# 钻石", "+# 铁", "+# 熔岩", "+# 白银"],
  ko: [
    "브렌발드 업데이트 완료",
    "새 버전이 준비되었습니다. 성이 기다리고 있어요!",
    "받은 선물: ",
    "다이아 +#",
    "철 +#",
    "용암 +#",
    "은 +#",
  ],
  th: [
    "เบรนวัลด์อัปเดตแล้ว",
    "เวอร์ชันใหม่พร้อมแล้ว ปราสาทของคุณกำลังรออยู่!",
    "ของขวัญของคุณ: ",
    "เพชร +#",
    "เหล็ก +#",
    "ลาวา +#",
    "เงิน +#",
  ],
  ja: [
    "Brenvaldが更新されました",
    "新しいバージョンの準備ができました。城があなたを待っています!",
    "ギフト: ",
    "ダイヤ +#",
    "鉄 +#",
    "溶岩 +#",
    "銀 +#",
  ],
  pt: [
    "Brenvald foi atualizado",
    "A nova versão está pronta. Seu castelo espera por você!",
    "Seu presente: ",
    "+# diamantes",
    "+# Ferro",
    "+# Lava",
    "+# Prata",
  ],
  id: [
    "Brenvald telah diperbarui",
    "Versi baru sudah siap. Kastilmu menunggumu!",
    "Hadiahmu: ",
    "+# berlian",
    "+# Besi",
    "+# Lava",
    "+# Perak",
  ],
  vi: [
    "Brenvald đã được cập nhật",
    "Phiên bản mới đã sẵn sàng. Lâu đài đang chờ bạn!",
    "Quà của bạn: ",
    "+# kim cương",
    "+# Sắt",
    "+# Dung nham",
    "+# Bạc",
  ],
  it: [
    "Brenvald è stato aggiornato",
    "La nuova versione è pronta. Il tuo castello ti aspetta!",
    "Il tuo regalo: ",
    "+# diamanti",
    "+# Ferro",
    "+# Lava",
    "+# Argento",
  ],
  pl: [
    "Brenvald został zaktualizowany",
    "Nowa wersja jest gotowa. Twój zamek czeka na ciebie!",
    "Twój prezent: ",
    "+# diamentów",
    "+# żelaza",
    "+# lawy",
    "+# srebra",
  ],
  zt: ["Brenvald 已更新", "新版本已就緒。你的城堡在等你！", "你的禮物：", "+# 鑽石", "+# 鐵", "+# 熔岩", "+# 白銀"],
  ms: [
    "Brenvald telah dikemas kini",
    "Versi baharu sudah sedia. Istana anda menunggu!",
    "Hadiah anda: ",
    "+# berlian",
    "+# Besi",
    "+# Lava",
    "+# Perak",
  ],
  nl: [
    "Brenvald is bijgewerkt",
    "De nieuwe versie is klaar. Je kasteel wacht op je!",
    "Je cadeau: ",
    "+# diamanten",
    "+# ijzer",
    "+# lava",
    "+# zilver",
  ],
  sv: [
    "Brenvald har uppdaterats",
    "Den nya versionen är klar. Ditt slott väntar på dig!",
    "Din present: ",
    "+# diamanter",
    "+# järn",
    "+# lava",
    "+# silver",
  ],
  uk: [
    "Brenvald оновлено",
    "Нова версія готова. Твій замок чекає на тебе!",
    "Твій подарунок: ",
    "+# діамантів",
    "+# заліза",
    "+# лави",
    "+# срібла",
  ],
  tl: [
    "Na-update na ang Brenvald",
    "Handa na ang bagong bersyon. Hinihintay ka ng iyong kastilyo!",
    "Regalo mo: ",
    "+# Diyamante",
    "+# Bakal",
    "+# Lava",
    "+# Pilak",
  ],
};

const KAYNAK = ["elmas", "dem", "ate", "gum"] as const;

function yaz(dil: string, surum: string, hediye: Partial<Record<(typeof KAYNAK)[number], number>>) {
  const [baslik, govde, hediyen, ...miktarlar] = YAZILAR[dil]!;
  const sayi = new Intl.NumberFormat(dil === "zt" ? "zh-Hant" : dil === "tl" ? "fil" : dil);
  const verilen = KAYNAK.flatMap((k, i) => (hediye[k] ? miktarlar[i]!.replace("#", sayi.format(hediye[k])) : []));
  return {
    baslik: `${baslik} · ${surum}`,
    govde: verilen.length ? `${govde}\n${hediyen}${verilen.join(" · ")}` : govde,
  };
}
/** "?" or a language that the game does not know: in Turkish and in English. */
export function haberYazisi(dil: string, surum: string, hediye: Parameters<typeof yaz>[2]) {
  if (Object.hasOwn(YAZILAR, dil)) return yaz(dil, surum, hediye);
  const [tr, en] = [yaz("tr", surum, hediye), yaz("en", surum, hediye)];
  return { baslik: tr.baslik, govde: `${tr.govde}\n\n${en.govde}` };
}
