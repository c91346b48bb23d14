// What happens to a castle while its player sleeps is reckoned twice: by the server, for whoever attacks it, and by his phone
// when it wakes.
import { mkdtempSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterAll, expect, it, vi } from "vitest";
import { BIRIMLER } from "../harita/core/kural/birlikler";
import type { Durum, Ordu } from "../harita/core/tipler";
import { durumTamamla, hastaneBosalt } from "../harita/core/yeni-durum";
import { karisik } from "../harita/map/dunya/tohum";
import { Dunya } from "./dunya";
import { BV } from "./kural";
import { paketAl } from "./paket";
import { SAAT } from "./yol";

const klasor = mkdtempSync(join(tmpdir(), "uyuyan-"));
const dunya = new Dunya(join(klasor, "veri.db"), true);
const AKSAM = Date.now();
vi.useFakeTimers({ toFake: ["Date"] });
afterAll(() => {
  vi.useRealTimers();
  dunya.kapat();
});

const TOHUMLAR = Array.from({ length: 150 }, (_, i) => i + 1);
it("server and phone come to the same castle after a night of battles", () => {
  const ayri = TOHUMLAR.flatMap((tohum) => {
    const zar = karisik(tohum);
    const n = (enCok: number) => Math.floor(zar() * enCok);
    const ordu = (enCok: number): Ordu => Object.fromEntries(BIRIMLER.map((b) => [b, n(3) ? n(enCok) : 0]));
    /** By so much the phone's clock is late, or fast; with the right time it also builds traps. */
    const fark = tohum % 3 ? (n(3) - 1) * n(5 * SAAT) : 0;
    const bitis = () => AKSAM - fark + n(10 * SAAT);

    vi.setSystemTime(AKSAM);
    const yarali = ordu(400);
    const kayit = {
      kale: 20,
      suru: ordu(2000),
      yarali,
      kuyruk: Object.fromEntries(BIRIMLER.filter(() => n(2)).map((b) => [b, { adet: n(900), bas: 0, bitis: bitis() }])),
      ...(n(2) && { iyilesme: { sure: 9, bitis: bitis(), birlik: { ...yarali, koc: 0 } } }),
      insaat: [{ kod: "koc", bitis: bitis() }],
      tuzak: { ok: n(500), tas: n(500) },
      ...(!fark && { tuzakQ: [1, 2, 3].map((i) => ({ i: `${i}`, k: "ok", n: n(300), bitis: AKSAM + i * 3 * SAAT })) }),
    };
    const h = dunya.islem(() => {
      const h = dunya.oyuncuAc();
      const durum = structuredClone(kayit) as never;
      paketAl(dunya, h, { durum, saat: AKSAM - fark, x: 1, y: 1, ittifak: "", disarda: null, olayTamam: 0 });
      return h;
    });
    for (let saat = n(3); saat < 11; saat += 1 + n(4)) {
      vi.setSystemTime(AKSAM + saat * SAAT);
      const { suru, dem } = dunya.guncel(h);
      const dusen = Object.fromEntries(BIRIMLER.map((b) => [b, n(1 + suru[b])]));
      const yaralanan = Object.fromEntries(BIRIMLER.map((b) => [b, Math.floor(dusen[b]! / 3)]));
      const giden = Object.fromEntries(BIRIMLER.map((b) => [b, -dusen[b]!]));
      const dustu = n(2) > 0;
      const delta = { suru: giden, yarali: yaralanan, dem: -n(dem), zafer: !dustu, ...(dustu && { tuzakOran: 1 }) };
      dunya.islem(() => dunya.olayEkle(h, { tip: "savunma", delta }));
    }

    const sabah = AKSAM + 11 * SAAT;
    vi.setSystemTime(sabah);
    const sunucuda = dunya.guncel(h);
    vi.setSystemTime(sabah - fark);
    hastaneBosalt(kayit as never);
    let telefonda = durumTamamla(kayit as never);
    BV.islerBitir(telefonda);
    for (const { posta: _, ...olay } of dunya.olaylar.get(h.id)!) telefonda = BV.olayUygula(telefonda, olay);
    BV.tuzakIsle(telefonda);

    const gorunen = ({ suru, yarali, tuzak, tuzakHasar, bina, dem, xp, yoldasSv }: Durum) =>
      JSON.stringify({ suru, yarali, tuzak, tuzakHasar, bina, dem, xp, yoldasSv });
    return gorunen(telefonda) === gorunen(sunucuda)
      ? []
      : [{ tohum, telefonda: gorunen(telefonda), sunucuda: gorunen(sunucuda) }];
  });
  expect(ayri).toEqual([]);
});
