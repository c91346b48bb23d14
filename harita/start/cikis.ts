// Leaving the account: logout and deletion. Both end on the start page with empty stores.
import { bekleyenler } from "../core/kazanc-kuyrugu";
import { kopru } from "../core/kopru";
import { hesaptanAyril } from "../core/nesil";
import { depo, oturumDepo } from "../core/yardimci";
import { h } from "../shell/isaret";
import { escKapat } from "./hesap-form";
import { enCok, sonunuGonder } from "./hesap-kural";

/** Empties the device. This page saves nothing from here on; a renewed session token stops every other open one. */
function temizle(oturum: boolean): void {
  hesaptanAyril();
  depo.bosalt();
  oturumDepo.bosalt();
  if (oturum) window.BV?.oturumYenile();
  kopru("hesapSakla", "");
  location.href = "acilis.html";
}

export function cikisSor(): void {
  const BV = window.BV;
  if (!BV) return;
  const kayitli = !!BV.hesapEposta();
  const ayril = async () => {
    await enCok(BV.hesapCikis(), 3000);
    temizle(true);
  };
  const cik = async () => {
    // The question promised that the castle is saved: without a connection its last changes, and rewards that still wait,
    // would be lost unseen.
    if (((await sonunuGonder(BV)) && !bekleyenler().length) || !kayitli) return ayril();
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

/** The word in the player's own language counts too. */
function silSozu(yazilan: string, ceviri: string): boolean {
  const s = yazilan.trim();
  return ["SİL", "SIL"].includes(s.toLocaleUpperCase("tr")) || s.toUpperCase() === ceviri.toUpperCase();
}

export function silSor(): void {
  const BV = window.BV;
  if (!BV) return;
  const pen = document.createElement("div");
  pen.id = "bvhsil";
  pen.className = "hf-pen ust";
  pen.innerHTML =
    String(h`<form class="hf" role="dialog" aria-modal="true" aria-label="Hesabımı sil" novalidate><h3>Hesabımı sil</h3>
    <p>Kalen, askerlerin, kaynakların, elmasların, mesajların ve ittifak üyeliğin <b>kalıcı olarak silinir</b>. Bu işlem <b>geri alınamaz</b>.</p>
    <p>Onaylamak için aşağıya <em>SİL</em> yaz:</p><input maxlength="12" autocomplete="off" autocapitalize="characters" aria-label="SİL">
    <div class="hf-iki"><button type="button" class="kp">Vazgeç</button><button class="hf-sil">Kalıcı olarak sil</button></div></form>`);
  document.body.append(pen);
  escKapat(pen);
  const form = pen.querySelector("form")!;
  const dugme = form.querySelector<HTMLButtonElement>(".hf-sil")!;
  pen.querySelector<HTMLElement>(".kp")!.onclick = () => pen.remove();
  form.onsubmit = async (o) => {
    o.preventDefault();
    if (dugme.disabled) return;
    if (!silSozu(form.querySelector("input")!.value, window.BV_DIL?.cevir("SİL") ?? "SİL")) {
      window.bvBilgi?.("Onay için SİL yazmalısın");
      return;
    }
    dugme.disabled = true;
    dugme.textContent = "Siliniyor…";
    try {
      await BV.hesapSil();
    } catch (e) {
      dugme.disabled = false;
      dugme.textContent = "Kalıcı olarak sil";
      window.bvBilgi?.((e as Error).message || "Silinemedi: bağlantı yok");
      return;
    }
    temizle(false);
  };
  form.querySelector("input")!.focus();
}
