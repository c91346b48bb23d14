/** Listeners who fill the general room. */
export const BOT_ADLARI: readonly string[] = [
  ["Yiğit_34", "Ayça", "Kara Han", "Mavi", "Emre", "Deniz.K", "Poyraz", "Zeynep", "Kaan06", "Lodos"],
  ["Elif", "Serdar", "Bozkurt", "Naz", "Umut", "Atmaca", "Melis", "Ozan", "Kıvılcım", "Barış"],
  ["Ceren", "Tolga", "Gece Kuşu", "Asya", "Burak_55", "Yağmur", "Cem", "İpek", "Savaşçı", "Ekin"],
  ["Duru", "Onur", "Çınar", "Sude", "Levent", "Fındık", "Nehir", "Alper", "Ada", "Volkan"],
  ["Pelin", "Mert", "Şimşek", "Damla", "Arda", "Karadeniz61", "Ezgi", "Furkan", "Güneş", "Tarık"],
  ["Buse", "Hakan", "Kuzey", "Selin", "Oğuzhan", "Papatya", "Berk", "İrem", "Yılmaz", "Kardelen"],
  ["Sinan", "Ece.N", "Demir", "Gizem", "Taylan", "Zümrüt", "Utku", "Begüm", "Akıncı", "Mina"],
  ["Cihan", "Eylül", "Rüya", "Koray16", "Nilay", "Sarp", "Beste", "Kerem", "Ufuk", "Leyla"],
].flat();
