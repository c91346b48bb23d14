// Whose is what the game keeps in the browser? That decides what leaves the phone when another castle or another account comes,
// so `depo` and `oturumDepo` take only names that have their place here.

/** What happened to a castle, beside its state. */
const KALENIN = [
  "brenvald_yolda",
  "brenvald_maden",
  "brenvald_seferoz",
  "brenvald_sefersonuc",
  "brenvald_toplukatil",
  "brenvald_ittifak",
  "brenvald_ittifak_bekle",
  "brenvald_its",
  "brenvald_mesaj",
  "brenvald_mesaj_kim",
  "brenvald_mesaj_son",
  "brenvald_sohbet",
  "brenvald_yardim",
  "brenvald_vipgun",
  "brenvald_girisgun",
  "brenvald_girisgos",
  "brenvald_agac",
  "brenvald_konumT",
  "brenvald_isin",
] as const;

/** A player's own, whatever becomes of his castle. */
const HESABIN = [
  "brenvald_kale",
  "brenvald_yoldas",
  "brenvald_konum",
  "brenvald_konum_h",
  "brenvald_olay",
  "brenvald_yonetici",
  "brenvald_yasak",
  "brenvald_resim",
  "brenvald_profil",
  "brenvald_goster",
  "brenvald_ulke",
  "brenvald_ses_bagli",
  "brenvald_hesap_eski",
  "brenvald_yuklendi",
  // His commander's face, until the server tells of him.
  "bv_cins",
  "bv_komdug",
  // The map opens where its player was: on an island of his, with one to be founded, or on his way to somebody.
  "brenvald_ada_us",
  "brenvald_ada_o",
  "brenvald_adakur",
  "brenvald_git",
  "brenvald_destekhedef",
  // The guide and the first rewards: the next player has his own.
  "brenvald_rehber",
  "brenvald_rehber_kapat_t",
  "brenvald_kodul",
  "brenvald_kodul_kapat",
] as const;

/** At a login, rewards that wait change places with the next player's. */
export const KALE_ANAHTARLARI = [...KALENIN, "brenvald_kazanc_bekleyen"] as const;
export const HESAP_ANAHTARLARI = [...KALENIN, ...HESABIN] as const;

/** Accounts', too, which a login leaves where they are. */
type Hesaplarin =
  // It writes its own.
  | "brenvald_hesap"
  | "brenvald_siralar"
  // They say whose they are.
  | "brenvald_kazanc_baska"
  | "brenvald_odenen"
  | "brenvald_ittifak_odeme"
  | "brenvald_giden"
  // The messages clear them away themselves when they find another account.
  | "brenvald_mesaj_hesap"
  | "brenvald_mesaj_sildi"
  | "brenvald_mesaj_oku"
  | "brenvald_mesaj_enson"
  | "brenvald_mesaj_yeni"
  | "brenvald_mesaj_resim"
  // The server knows to whom they apply.
  | "brenvald_mod"
  | "brenvald_yon2"
  | "brenvald_sira"
  | "brenvald_yardim_ik";

/** The device's: they stay for whoever plays on it. */
type Cihazin =
  // What its windows and screens tell each other.
  | "brenvald_oturum"
  | "brenvald_olayvar"
  | "brenvald_satinbak"
  | "brenvald_ipucu"
  | "brenvald_gunc_kod"
  | "brenvald_site_yeni"
  // What was chosen in the settings and on the screens.
  | "brenvald_dil"
  | "brenvald_dil_soruldu"
  | "brenvald_hafif"
  | "brenvald_net2"
  | "brenvald_kamera"
  | "brenvald_yan"
  | "brenvald_muzik"
  | "brenvald_muzik_ortak"
  | "brenvald_efekt"
  | "brenvald_titre"
  | "brenvald_kalecanli"
  | "brenvald_alarm"
  | "brenvald_ialarm"
  | "brenvald_gozuyari"
  | "brenvald_sagmenu"
  | "brenvald_sfk_dar"
  | "brenvald_sohbet_acik"
  | "brenvald_ses_oda"
  | "brenvald_ses_kural"
  | "brenvald_ses_kural_genel"
  | "brenvald_ses_cevir_dil"
  // Whom its players do not want to hear, and the creatures that they have killed.
  | "brenvald_engel"
  | "brenvald_engel_id"
  | "brenvald_sessiz"
  | "brenvald_yaratik_olu"
  // Left by the registration for the first commander.
  | "brenvald_kayit_cins"
  // Set by hand, to look into the game; and a castle that nobody could read.
  | "brenvald_dil_eksik"
  | "brenvald_karo_isci"
  | "brenvald_karo_kasa"
  | "brenvald_keskayit"
  | "brenvald_kesliste"
  | "brenvald_kale_bozuk"
  // Of older versions.
  | `brenvald_onb_${string}`
  | "brenvald_kayit"
  | "brenvald_dpr"
  | "brenvald_dpr_v6"
  | "brenvald_gunc_kapat"
  | "kaleyan"
  | "yan";

export type DepoAdi = (typeof KALE_ANAHTARLARI | typeof HESAP_ANAHTARLARI)[number] | Hesaplarin | Cihazin;

/** This tab's. */
export type OturumAdi =
  | "brenvald_git"
  | "brenvald_cip_an"
  | "brenvald_yolgit"
  | "brenvald_dost_don"
  | "brenvald_acilis_ana"
  | "brenvald_kopuk"
  | "brenvald_yeryok"
  | "brenvald_alinan"
  | "brenvald_giris_ik"
  | `brenvald_muzik_t_${string}`;
