// What the voice rooms answer: the alliance's own, and the one of everybody.
import { retYazisi } from "../../harita/core/retler";
import type { SesOdasi } from "../../harita/core/sozlesme";
import { kalanMs, sureSoyle } from "../../harita/core/yardimci";
import { haritadaOl } from "../hesap/engel";
import { yoneticiMi } from "../hesap/yonetici";
import { BV } from "../kural";
import type { Oyuncu } from "../tipler";
import { type Cagri, DK, hesapli, Ret, type Satir, sinirla, yetkinYok, yonetimIcin } from "../yol";
import { BOT_ADLARI } from "./bot-adlari";
import { type Odadaki, odaDurumu, odadakiler, odaya, rolu, vipMi } from "./durum";
import { GENEL, odadaGorundu, odadanCikar, SUSTURMA_MS, YASAK_MS } from "./oda";
import { sesVar, sesYolu } from "./ses-yolu";

const NEDENLER = ["küfür", "taciz", "nefret", "reklam", "diğer"];
const SIKAYET = 500;

const sakla = ({ dunya, oda }: Odadaki) => dunya.odalar.set(oda.id, oda);

function koltukDenetle({ dunya, oda, h, sahip }: Odadaki, no: number): void {
  const ben = oda.kisiler[h.id];
  if (!ben) throw new Ret(403, retYazisi("odaDisi"));
  if (!Number.isInteger(no) || no < 0 || no >= oda.koltuk) throw new Ret(400, "Geçersiz");
  if (oda.id === GENEL && !oda.herkes && !sahip && !vipMi(h))
    throw new Ret(403, "Koltuklara yalnız VIP oyuncular oturabilir");
  if (oda.id !== GENEL && no === 0 && BV.ikRutbe(rolu(dunya, oda, h)) < 5)
    throw new Ret(403, "Bu koltuk ittifak liderinin");
  if (oda.susturulan[h.id]) throw new Ret(403, "Bu odada susturuldun");
  if (Object.entries(oda.kisiler).some(([id, k]) => k.no === no && Number(id) !== h.id))
    throw new Ret(409, "Koltuk dolu");
}

/** May he do this to that player? Room admins silence and seat down, and never each other. */
function yonetebilir({ dunya, oda, h, sahip, yonetir }: Odadaki, o: Oyuncu, is: string): boolean {
  if (!yonetir || o === h) return false;
  if (oda.id === GENEL)
    return sahip || (!yoneticiMi(o) && !oda.yetkililer.includes(o.id) && ["sustur", "indir"].includes(is));
  return o.ittifak === h.ittifak && BV.ikRutbe(rolu(dunya, oda, h)) > BV.ikRutbe(rolu(dunya, oda, o));
}
const YONETIM: Record<string, (o: Odadaki["oda"], hedef: number) => void> = {
  sustur(oda, hedef) {
    oda.susturulan[hedef] = Date.now() + SUSTURMA_MS;
    if (oda.kisiler[hedef]) oda.kisiler[hedef].mik = 0;
  },
  ac(oda, hedef) {
    delete oda.susturulan[hedef];
  },
  indir(oda, hedef) {
    if (oda.kisiler[hedef]) oda.kisiler[hedef] = { no: -1, mik: 0 };
  },
  at(oda, hedef) {
    delete oda.kisiler[hedef];
    oda.atilan[hedef] = Date.now() + YASAK_MS;
  },
};

/** The room, for whoever may come in. */
function kapida(h: Oyuncu, { dunya }: Cagri, ad: SesOdasi): Odadaki {
  haritadaOl(h);
  const o = odaya(dunya, h, ad);
  const atildi = kalanMs(o.oda.atilan[h.id]);
  if (atildi) throw new Ret(403, `${sureSoyle(atildi)} bu odaya giremezsin`);
  return o;
}

/** A repeated reply shows the room as it is. */
const simdisi = (ad: SesOdasi): Pick<Satir, "simdi"> => ({ simdi: (h, { dunya }) => odaDurumu(odaya(dunya, h, ad)) });

const ODA = (ad: SesOdasi) => ({
  ...hesapli(`GET /ittifak/${ad}`, (h, _g, c) => (sesVar(c) ? odaDurumu(odaya(c.dunya, h, ad)) : { kapali: true })),
  ...hesapli(`GET /ittifak/${ad}/kisiler`, (h, _g, { dunya }) => ({ kisiler: odadakiler(odaya(dunya, h, ad)) })),
  ...hesapli(
    `POST /ittifak/${ad}/gir`,
    (h, _g, c) => {
      const o = kapida(h, c, ad);
      o.oda.kisiler[h.id] ??= { no: -1, mik: 0 };
      sakla(o);
      odadaGorundu(c.dunya, o.oda, h.id);
      return { ...c.ses!, durum: odaDurumu(o) };
    },
    {
      simdi: (h, c) => ({ ...c.ses, durum: odaDurumu(kapida(h, c, ad)) }), // an old token opens nothing, and is not kept
      async once(_g, c) {
        if (!sesVar(c)) throw new Ret(503, "Ses bağlantısı koptu");
        const h = c.dunya.anahtardan(c.anahtar);
        if (!h) return {};
        const { oda } = c.dunya.islem(() => kapida(h, c, ad));
        sinirla(`ses|${h.id}`, 30, DK);
        return { ses: await sesYolu(oda.id, h.id, c.dunya.adi(h)) };
      },
    },
  ),
  ...hesapli(`POST /ittifak/${ad}/cik`, (h, _g, { dunya }) => {
    if (ad === "ses-genel") odadanCikar(dunya, GENEL, h.id);
    else if (h.ittifak) odadanCikar(dunya, h.ittifak, h.id);
    return {};
  }),
  ...hesapli(
    `POST /ittifak/${ad}/otur`,
    (h, g, { dunya }) => {
      const o = odaya(dunya, h, ad);
      const no = Number(g.no);
      koltukDenetle(o, no);
      o.oda.kisiler[h.id] = { no, mik: 0 };
      sakla(o);
      return odaDurumu(o);
    },
    simdisi(ad),
  ),
  ...hesapli(
    `POST /ittifak/${ad}/kalk`,
    (h, _g, { dunya }) => {
      const o = odaya(dunya, h, ad);
      if (o.oda.kisiler[h.id]) o.oda.kisiler[h.id] = { no: -1, mik: 0 };
      sakla(o);
      return odaDurumu(o);
    },
    simdisi(ad),
  ),
  ...hesapli(`POST /ittifak/${ad}/mik`, (h, g, { dunya }) => {
    const o = odaya(dunya, h, ad);
    const ben = o.oda.kisiler[h.id];
    if (!ben || ben.no < 0) return {};
    if (ad === "ses-genel" && g.acik === true && !o.oda.kayitsiz && !h.eposta)
      throw new Ret(403, "Mikrofon için kaydol");
    ben.mik = g.acik === true && !o.oda.susturulan[h.id] ? 1 : 0;
    sakla(o);
    return {};
  }),
  ...hesapli(
    `POST /ittifak/${ad}/mod`,
    (h, g, { dunya }) => {
      const o = odaya(dunya, h, ad);
      if (ad === "ses" ? !o.yonetir : !o.sahip) throw yetkinYok();
      if (g.koltuk !== 10 && g.koltuk !== 15) throw new Ret(400, "Geçersiz");
      o.oda.koltuk = g.koltuk;
      for (const k of Object.values(o.oda.kisiler)) if (k.no >= g.koltuk) Object.assign(k, { no: -1, mik: 0 });
      sakla(o);
      return odaDurumu(o);
    },
    simdisi(ad),
  ),
  ...hesapli(
    `POST /ittifak/${ad}/yonet`,
    (h, g, { dunya }) => {
      const o = odaya(dunya, h, ad);
      const is = String(g.is);
      if (!Object.hasOwn(YONETIM, is)) throw new Ret(400, "Geçersiz");
      const hedef = dunya.oyuncular.get(Number(g.hedef));
      if (!hedef || !yonetebilir(o, hedef, is)) throw yetkinYok();
      YONETIM[is]!(o.oda, hedef.id);
      sakla(o);
      return odaDurumu(o);
    },
    simdisi(ad),
  ),
  ...hesapli(`POST /ittifak/${ad}/sikayet`, (h, g, c) => {
    const { dunya } = c;
    const { oda } = odaya(dunya, h, ad);
    const hedef = dunya.oyuncular.get(Number(g.hedef));
    const neden = NEDENLER.find((n) => n === g.neden);
    if (!hedef || hedef === h || !neden) throw new Ret(400, "Geçersiz");
    yonetimIcin("sikayet", h, c);
    const id = dunya.no("sikayet");
    const etiket = oda.id === GENEL ? "" : dunya.etiket(h);
    dunya.sesSikayetleri.set(id, { id, hesap: h.id, hedef: hedef.id, neden, etiket, z: Date.now() });
    dunya.sesSikayetleri.delete(id - SIKAYET);
    return {};
  }),
});

/** What only the owner of the general room decides. */
function sahibinOl(o: Odadaki): Odadaki {
  if (!o.sahip) throw yetkinYok();
  return o;
}

/** What the owner of everybody's room sets there; the answer is the room as it is then. */
const sahibinAyari =
  <G>(ayarla: (o: Odadaki, g: G) => void) =>
  (h: Oyuncu, g: G, { dunya }: Cagri) => {
    const o = sahibinOl(odaya(dunya, h, "ses-genel"));
    ayarla(o, g);
    sakla(o);
    return odaDurumu(o);
  };

export const SES = {
  ...ODA("ses"),
  ...ODA("ses-genel"),
  ...hesapli(
    "POST /ittifak/ses-genel/bot",
    sahibinAyari((o, g) => {
      const sayi = Number(g.sayi);
      if (!Number.isInteger(sayi) || sayi < 0 || sayi > BOT_ADLARI.length) throw new Ret(400, "Geçersiz");
      o.oda.bot = sayi;
    }),
    simdisi("ses-genel"),
  ),
  ...hesapli(
    "POST /ittifak/ses-genel/kayitsiz-yaz",
    sahibinAyari((o, g) => {
      o.oda.kayitsiz = g.acik === true;
    }),
    simdisi("ses-genel"),
  ),
  ...hesapli(
    "POST /ittifak/ses-genel/koltuk-izin",
    sahibinAyari((o, g) => {
      o.oda.herkes = g.herkes === true;
    }),
    simdisi("ses-genel"),
  ),
  ...hesapli(
    "POST /ittifak/ses-genel/yetkili",
    sahibinAyari((o, g) => {
      const hedef = o.dunya.oyuncular.get(Number(g.hedef));
      if (!hedef || hedef === o.h) throw new Ret(400, "Geçersiz");
      const digerleri = o.oda.yetkililer.filter((id) => id !== hedef.id);
      o.oda.yetkililer = g.ver === true ? [...digerleri, hedef.id].slice(-50) : digerleri;
    }),
    simdisi("ses-genel"),
  ),
};
