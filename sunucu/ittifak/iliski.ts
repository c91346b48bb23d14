// Friends and enemies among alliances. War is declared by one, friendship takes both.

import type { Iliski } from "../../harita/core/sozlesme";
import { sade } from "../../harita/core/yardimci";
import type { Dunya } from "../dunya";
import { hesapli, Ret, SAAT, sinirla } from "../yol";
import { gunlugeYaz, ittifakIsmi } from "./gunluk";
import { destekDonsun, kusatmaBitsin } from "./uyelik";
import { uyeligi, yetkiliOl } from "./yetki";

type Kim = Parameters<typeof ittifakIsmi>[0];
const YAZI: Record<Iliski | "yok", [biz: (o: Kim) => string, onlar: (o: Kim) => string]> = {
  dost: [(o) => `🤝 ${ittifakIsmi(o)} dost seçildi`, (o) => `🤝 ${ittifakIsmi(o)} bizi dost seçti`],
  savas: [(o) => `⚔️ ${ittifakIsmi(o)} ile savaş ilan edildi`, (o) => `⚔️ ${ittifakIsmi(o)} bize savaş ilan etti`],
  yok: [(o) => `🕊️ ${ittifakIsmi(o)} ile ilişki bitti`, (o) => `🕊️ ${ittifakIsmi(o)} bizimle ilişkisini bitirdi`],
};

/** Few keyboards have all letters of a tag: İST is found by IST, too, unless another one is written so. */
function yazilanIttifak(dunya: Dunya, etiket: string) {
  const benzer = [...dunya.ittifaklar.values()].filter((i) => sade(i.kisa) === sade(etiket));
  return dunya.ittifakBul(etiket) ?? (benzer.length === 1 ? benzer[0] : undefined);
}

export const ILISKI = {
  ...hesapli("GET /ittifak/iliski", (h, _g, { dunya }) => {
    const i = uyeligi(dunya, h)?.i;
    const hepsi = i ? [...dunya.ittifaklar.values()].filter((o) => o !== i) : [];
    const liste = hepsi.map(({ kisa, ad, amblem, iliski }) => {
      return { kisa, ad, amblem, benden: i!.iliski[kisa] ?? "", ondan: iliski[i!.kisa] ?? "" } as const;
    });
    return { liste: liste.filter(({ benden, ondan }) => benden || ondan) };
  }),
  ...hesapli("POST /ittifak/iliski", (h, g, { dunya }) => {
    const { i } = yetkiliOl(dunya, h, "dip");
    const tur = (["dost", "savas", "yok"] as const).find((t) => t === g.tur);
    if (!tur) throw new Ret(400, "Geçersiz");
    const o = yazilanIttifak(dunya, String(g.kisa ?? "").toLocaleUpperCase("tr"));
    if (!o) throw new Ret(404, "Böyle bir ittifak yok");
    if (o === i) throw new Ret(400, "Kendi ittifakın");
    if ((i.iliski[o.kisa] ?? "yok") === tur) return {};
    sinirla(`iliski|${i.id}`, 20, SAAT); // it is told to the others, too
    if (tur === "yok") delete i.iliski[o.kisa];
    else i.iliski[o.kisa] = tur;
    dunya.ittifaklar.set(i.id, i);
    destekDonsun(dunya);
    kusatmaBitsin(dunya);
    gunlugeYaz(dunya, i, YAZI[tur][0](o));
    gunlugeYaz(dunya, o, YAZI[tur][1](i));
    return {};
  }),
};
