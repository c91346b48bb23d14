// Google sign-in on the phone: the app asks the player and answers once.
import { kopru, kopruVar } from "./kopru";

declare global {
  interface Window {
    /** An id token, or "hata:" and a reason. */
    bvGoogleSonuc?: ((sonuc: string) => void) | null;
  }
}

function hataMetni(neden: string): string {
  if (neden === "iptal") return "iptal";
  if (neden === "hesapyok") return "Telefonda Google hesabı bulunamadı";
  if (/cooldown|too many|toomany|28431|28433/i.test(neden))
    return "Google kısa süre bekletiyor (çok deneme). E-posta ile kaydolabilirsin.";
  return `Google ile giriş olmadı (${neden.slice(0, 75)})`;
}

export function googleSor(): Promise<string> {
  return new Promise((tamam, ret) => {
    if (!kopruVar("googleGiris")) {
      ret(new Error("Google ile kayıt yalnız uygulamada"));
      return;
    }
    window.bvGoogleSonuc = (sonuc) => {
      window.bvGoogleSonuc = null;
      const metin = String(sonuc);
      if (metin.startsWith("hata:")) ret(new Error(hataMetni(metin.slice(5))));
      else tamam(metin);
    };
    kopru("googleGiris");
  });
}
