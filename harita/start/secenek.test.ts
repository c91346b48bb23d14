import { expect, it, vi } from "vitest";
import { ayarListesi } from "./secenek";

const ACILDI = [["📱 Telefon bildirimleri açıldı"]];

it.each([
  ["allows them", (yaz: () => void) => yaz(), ACILDI],
  ["allows them a moment later", (yaz: () => void) => void setTimeout(yaz, 50), ACILDI],
  ["refuses them", () => {}, []],
])("notifications are told to be on only when the phone %s", (_, cevapla, soylenen) => {
  vi.useFakeTimers();
  const bvBilgi = vi.fn();
  let acik = false;
  const telBildirim = (yeni: boolean) =>
    cevapla(() => {
      acik = yeni;
    });
  vi.stubGlobal("window", { bvBilgi, BrenvaldApp: { telBildirim, telBildirimAcik: () => acik } });
  vi.stubGlobal("addEventListener", vi.fn());
  ayarListesi().find(([etiket]) => etiket.includes("Telefon"))![1]();
  vi.runAllTimers();
  expect(bvBilgi.mock.calls).toEqual(soylenen);
});
