// Who follows whom. Two who follow each other are friends.
import type { Dunya } from "../dunya";
import { haritadaOl } from "../hesap/engel";
import { seviyesi } from "../hesap/kale-ozeti";
import type { Oyuncu, TakipK } from "../tipler";
import { hesapli, Ret } from "../yol";

const EN_COK = 200;
/** Somebody famous has more followers than a phone can list. */
const GORUNEN = 500;

const kaydi = (dunya: Dunya, id: number): TakipK => dunya.takipler.get(id) ?? { takip: [], takipci: [] };
const haric = (liste: number[], id: number) => liste.filter((x) => x !== id);

/** How lists show a player. */
export const oyuncuSatiri = (dunya: Dunya, o: Oyuncu) => ({
  id: o.id,
  ad: dunya.adi(o),
  sv: seviyesi(o),
  resim: o.resim,
  ittifak: dunya.etiket(o),
});

export function takipEt(dunya: Dunya, kim: number, kimi: number, ac: boolean): void {
  const [a, b] = [kaydi(dunya, kim), kaydi(dunya, kimi)];
  if (a.takip.includes(kimi) === ac) return;
  dunya.takipler.set(kim, { ...a, takip: ac ? [kimi, ...a.takip] : haric(a.takip, kimi) });
  dunya.takipler.set(kimi, { ...b, takipci: ac ? [kim, ...b.takipci] : haric(b.takipci, kim) });
}
export function takiptenCik(dunya: Dunya, { id }: Oyuncu): void {
  const { takip, takipci } = kaydi(dunya, id);
  for (const o of takip) takipEt(dunya, id, o, false);
  for (const o of takipci) takipEt(dunya, o, id, false);
  dunya.takipler.delete(id);
}

export const TAKIP = {
  ...hesapli("GET /takip", (h, _g, { dunya }) => {
    const { takip, takipci } = kaydi(dunya, h.id);
    const satirlar = (liste: number[]) =>
      liste.slice(0, GORUNEN).flatMap((id) => {
        const o = dunya.oyuncular.get(id);
        return o ? [oyuncuSatiri(dunya, o)] : [];
      });
    return { takip: satirlar(takip), takipci: satirlar(takipci) };
  }),
  ...hesapli("GET /takip/durum", (h, g, { dunya }) => ({
    takip: kaydi(dunya, h.id).takip.includes(Number(g.id)),
    kendi: Number(g.id) === h.id,
  })),
  ...hesapli("POST /takip", (h, g, { dunya }) => {
    const id = Number(g.id);
    const ac = g.ac === true;
    if (id === h.id) throw new Ret(400, "Kendini takip edemezsin");
    if (!dunya.oyuncular.has(id)) throw new Ret(404, "Böyle bir oyuncu yok");
    if (ac) haritadaOl(h);
    const { takip } = kaydi(dunya, h.id);
    if (ac && takip.length >= EN_COK && !takip.includes(id)) throw new Ret(409, "En çok 200 kişi takip edilir");
    takipEt(dunya, h.id, id, ac);
    return { takip: ac };
  }),
};
