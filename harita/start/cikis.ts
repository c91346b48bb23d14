// Leaving the account: logout and deletion. Both end on the start page with empty stores.

import { cihaziBosalt } from "../core/baglanti";
import { cevir } from "../core/dil";
import { isim, sade } from "../core/yardimci";
import { bilgi } from "../shell/bilgi";
import { h, vurgulu } from "../shell/isaret";
import { type Pencere, pencereAc } from "../shell/pencere";
import { enCok, sonunuGonder } from "./hesap-kural";

export function cikisSor(): void {
  const BV = window.BV;
  if (!BV) return;
  const kayitli = !!BV.hesapEposta();
  const ayril = async () => {
    await enCok(BV.hesapCikis(), 3000);
    cihaziBosalt();
  };
  const cik = async () => {
    // The question promised that the castle is saved: without a connection its last changes would be lost unseen.
    if ((await sonunuGonder(BV)) || !kayitli) return ayril();
    window.bvOnay?.(
      "Bağlantı yok: kalenin son hâli kaydedilemedi. Yine de çıkılsın mı?",
      () => void ayril(),
      "Yine de çık",
    );
  };
  window.bvOnay?.(
    kayitli
      ? "Hesabından çıkılsın mı? Kalen kayıtlı, tekrar giriş yapınca geri gelir."
      : "Hesabın KAYITLI DEĞİL: çıkarsan kalen bu telefondan silinir ve geri gelmez. Önce Kaydol'a basman önerilir. Yine de çıkılsın mı?",
    () => void cik(),
    kayitli ? "Çıkış" : "Yine de çık",
  );
}

/** The word in the player's own language counts too. Keyboards put its accents on different letters: XÓA, XOÁ. */
const silSozu = (yazilan: string): boolean => ["SİL", cevir("SİL")].map(sade).includes(sade(yazilan.trim()));

export function silSor(): void {
  const BV = window.BV;
  if (!BV) return;
  let siliniyor = false;
  const icerik = () => ({
    ad: "Hesabımı sil",
    ic: h`<form id="hsf" class="p-form" data-is="sil" novalidate>
    <p>${"Kalen, askerlerin, kaynakların, elmasların, mesajların ve ittifak üyeliğin kalıcı olarak silinir. Bu işlem geri alınamaz."}</p>
    <p>${vurgulu(`Onaylamak için aşağıya ${isim(cevir("SİL"))} yaz:`)}</p><input maxlength="12" autocomplete="off" autocapitalize="characters" aria-label="SİL" autofocus></form>`,
    alt: h`<button class="dg kp">Vazgeç</button><button class="dg tehlike" form="hsf" ${siliniyor && h`disabled`}>${siliniyor ? "Siliniyor…" : "Kalıcı olarak sil"}</button>`,
  });
  const sil = async (_: HTMLElement, p: Pencere) => {
    if (!silSozu(p.kap.querySelector("input")!.value)) {
      bilgi("Onay için SİL yazmalısın");
      return;
    }
    siliniyor = true;
    p.ciz();
    try {
      await BV.hesapSil();
      cihaziBosalt();
    } catch (e) {
      siliniyor = false;
      bilgi((e as Error).message || "Silinemedi: bağlantı yok");
    }
  };
  pencereAc("bvhsil", icerik, { sil }, { dar: true });
}
