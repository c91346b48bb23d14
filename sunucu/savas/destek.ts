// Troops that stand with others: guests in the own castle, and own ones in castles, on islands and at towers.
import { askerToplam, isim } from "../../harita/core/yardimci";
import type { Dunya } from "../dunya";
import type { DuranK } from "../tipler";
import { hesapli, Ret } from "../yol";
import { dostMu, hedefBul } from "./hedef";
import { kusatmaGuncelle } from "./kule-savasi";
import { destekYeri } from "./sefer";

function birak(dunya: Dunya, d: DuranK): void {
  dunya.duranlar.delete(d.sefer);
  const ittifak = d.yer.kule === undefined ? undefined : dunya.ittifakBul(d.yer.kule);
  if (ittifak) kusatmaGuncelle(dunya, ittifak);
}

export const DESTEK = {
  ...hesapli("GET /destek", (h, _g, { dunya }) => {
    const hepsi = [...dunya.duranlar.values()];
    return {
      gelen: hepsi.flatMap(({ sefer, hesap, yer, ordu }) => {
        const o = dunya.oyuncular.get(hesap);
        return o && yer.hesap === h.id ? { id: sefer, ad: dunya.adi(o), n: askerToplam(ordu), ordu } : [];
      }),
      giden: hepsi.flatMap(({ sefer, hesap, yer, ordu, kusatma = false }) => {
        const hedef = hesap === h.id ? hedefBul(dunya, yer) : undefined;
        if (!hedef) return [];
        const { x, y, sv } = hedef;
        const ad = yer.ada === undefined ? hedef.ad : `🏝️ Ada desteği · ${hedef.ad}`;
        return {
          seferId: sefer,
          ordu,
          n: askerToplam(ordu),
          hedef: yer.hesap ?? 0,
          x,
          y,
          ...(yer.kule !== undefined && { kule: yer.kule }),
          ...(yer.ada !== undefined && { ada: yer.ada }),
          sv,
          ad,
          kusatma,
        };
      }),
    };
  }),
  ...hesapli("GET /destek/kap", (h, g, { dunya }) => {
    const yer = destekYeri(dunya, { hesap: Number(g.hedef) });
    const sahip = dunya.oyuncular.get(Number(g.hedef));
    // How many guests stand there is for a scout to find out.
    return sahip && (sahip === h || dostMu(dunya, h, sahip)) ? yer : { kap: yer.kap, bos: yer.kap };
  }),
  ...hesapli("POST /destek/geri", (h, g, { dunya }) => {
    const { seferId, id } = g;
    const d = dunya.duranlar.get(Number(seferId ?? id));
    // The owner calls his troops back, the host sends his guests home.
    if (!d || (seferId === undefined ? d.yer.hesap : d.hesap) !== h.id)
      throw new Ret(404, "Bu birlik artık orada değil");
    birak(dunya, d);
    const o = dunya.oyuncular.get(d.hesap);
    if (o && o !== h) {
      const govde = `${isim(dunya.adi(h))} destek birliğini geri gönderdi: ${askerToplam(d.ordu)} asker dönüyor.`;
      dunya.olayEkle(o, {
        tip: "posta",
        posta: { baslik: "🛡 Desteğin dönüyor", govde, tur: "brenvald", z: Date.now() },
      });
    }
    return {};
  }),
};
