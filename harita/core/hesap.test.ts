import { beforeEach, describe, expect, it, vi } from "vitest";
import { sahne } from "./test-ekrani";
import { uyu } from "./yardimci";

const A = { id: 1, anahtar: "a" };
const B = { id: 2, anahtar: "b", eposta: "b@ornek.com" };
const girisB = { ...B, kale: { durum: { kale: 9, elmas: 4321, _yoldas: { kod: "kartal", ad: "Gök" } }, x: 5, y: 6 } };

let s: ReturnType<typeof sahne>;
beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, "error").mockImplementation(() => {});
  s = sahne({ "POST /hesap/giris": () => girisB, "GET /hesap/durum": () => ({ var: true }) });
  return () => vi.useRealTimers();
});
const kalem = () => ({ kale: s.oku("brenvald_kale")?.kale, elmas: s.oku("brenvald_kale")?.elmas });

describe("a page that still holds the old castle", () => {
  beforeEach(() => {
    s.yaz("brenvald_hesap", A);
    s.yaz("brenvald_kale", { kale: 2, elmas: 5 });
  });

  it("writes nothing of it after a login to another account, and uploads the new one", async () => {
    const BV = await s.ac();
    const eski = BV.yukle();
    vi.stubGlobal("BV_DISARDA", { koc: 900 });
    s.yaz("brenvald_rehber", "9");
    s.yaz("brenvald_ada_us", "2:1767225600000");
    s.yaz("bv_cins", "k");
    await BV.hesapGiris("b@ornek.com", "gizli1");
    BV.kaydet(eski);
    expect(kalem()).toEqual({ kale: 9, elmas: 4321 });
    expect(s.oku("brenvald_yoldas")).toEqual({ kod: "kartal", ad: "Gök" });
    for (const k of ["brenvald_rehber", "brenvald_ada_us", "bv_cins"]) expect(localStorage.getItem(k)).toBeNull();
    s.sunucu["PUT /kale"] = () => ({});
    await BV.sunucuyaYaz(true);
    expect(s.gidenler("PUT /kale")[0]).toMatchObject({
      anahtar: "b",
      govde: { durum: { kale: 9 }, x: 5, disarda: null, olayTamam: 0 },
    });
    const yeni = BV.yukle();
    yeni.elmas = 7;
    BV.kaydet(yeni);
    expect(kalem().elmas).toBe(7);
  });

  it("ends what the phone does for the old account", async () => {
    const BV = await s.ac();
    const [sesCik, zamanla] = [vi.fn(), vi.fn()];
    vi.stubGlobal("BrenvaldApp", { sesCik, zamanla });
    await BV.hesapGiris("b@ornek.com", "gizli1");
    await BV.hesapGiris("b@ornek.com", "gizli1"); // again the same
    expect(sesCik).toHaveBeenCalledTimes(1);
    expect(zamanla.mock.calls).toEqual([["[]"]]);
    (await import("./baglanti")).cihaziBosalt();
    expect(sesCik).toHaveBeenCalledTimes(2);
  });

  it("gives way to a Google account's castle only after the player's yes", async () => {
    s.sunucu["POST /hesap/google"] = ({ govde }) => ({ durum: "giris", ...(!govde!.sor && girisB) });
    s.sunucu["PUT /kale"] = () => ({});
    const BV = await s.ac();
    vi.stubGlobal("BrenvaldApp", { googleGiris: () => queueMicrotask(() => window.bvGoogleSonuc!("jeton")) });
    await expect(BV.googleKaydol(async () => false)).rejects.toThrow("iptal");
    expect(s.gidenler("POST /hesap/google").map(({ govde }) => govde!.sor)).toEqual([1]);
    expect(kalem()).toEqual({ kale: 2, elmas: 5 });
    await BV.googleKaydol(async () => true);
    expect(kalem()).toEqual({ kale: 9, elmas: 4321 });
    const gecsinMi = vi.fn();
    await BV.googleKaydol(gecsinMi);
    expect(s.gidenler("POST /hesap/google").at(-1)!.govde).toMatchObject({ id: 2 });
    expect(gecsinMi, "a registered castle comes back").not.toHaveBeenCalled();
  });

  it.each([
    ["logout", "POST /hesap/cikis", "hesapCikis"],
    ["deletion", "POST /hesap/sil", "hesapSil"],
  ] as const)("leaves the emptied store empty after a %s", async (_, yol, islem) => {
    s.sunucu[yol] = () => {
      dispatchEvent(new Event("storage")); // another window saves
      return {};
    };
    const BV = await s.ac();
    const eski = BV.yukle();
    await BV[islem]();
    expect(s.konum.reload).not.toHaveBeenCalled();
    localStorage.clear();
    BV.oturumYenile();
    BV.kaydet(eski);
    BV.kaydet(BV.yukle());
    await BV.sunucuyaYaz(true);
    expect(s.oku("brenvald_kale")).toBeNull();
    expect(s.gidenler("POST /hesap/yeni")).toHaveLength(0);
    await expect(BV.hesap()).rejects.toThrow("oturum değişti");
  });

  it("goes stale when another screen logs in, and takes no late reply over", async () => {
    const BV = await s.ac();
    const baskaEkran = () => {
      s.yaz("brenvald_hesap", B);
      s.yaz("brenvald_kale", { kale: 9, elmas: 4321 });
      s.yaz("brenvald_oturum", "baska");
      s.yaz("brenvald_olay", "0");
    };
    s.sunucu["PUT /kale"] = () => {
      baskaEkran();
      return { sifir: { t: 1, durum: { kale: 1 } }, konum: { x: 1, y: 1 }, kaleAd: "Eski" };
    };
    await BV.sunucuyaYaz(true);
    expect(kalem()).toEqual({ kale: 9, elmas: 4321 });
    expect(s.oku("brenvald_konum")).toBeNull();
    expect(s.konum.reload).not.toHaveBeenCalled();
    expect(BV.hesapDegisti()).toBe(true);
    expect(await BV.olayCek()).toEqual([]);
    expect(s.gidenler("GET /olaylar")).toHaveLength(0);
  });
});

describe("a new nameless account", () => {
  it("is asked for once and does not replace a login that came meanwhile", async () => {
    s.sunucu["POST /hesap/yeni"] = () => {
      s.yaz("brenvald_hesap", B);
      return { id: 3, anahtar: "c" };
    };
    const BV = await s.ac();
    expect(await Promise.all([BV.hesap(), BV.hesap()])).toEqual([B, B]);
    expect(s.gidenler("POST /hesap/yeni")).toHaveLength(1);
    expect(s.oku("brenvald_hesap")).toEqual(B);
  });

  it("is not needed by who has a castle: Google opens it also where no more are to be had", async () => {
    s.sunucu["POST /hesap/yeni"] = () => 429;
    const BV = await s.ac();
    vi.stubGlobal("BrenvaldApp", { googleGiris: () => queueMicrotask(() => window.bvGoogleSonuc!("jeton")) });
    // Why it did not: he has none there, nor gets one here; he is banned; he wanted to log in alone.
    for (const [yanit, giris, okunan] of [
      [404, false, 429],
      [403, false, 403],
      [404, true, 404],
    ] as const) {
      s.sunucu["POST /hesap/google"] = () => yanit;
      await expect(BV.googleKaydol(undefined, giris)).rejects.toMatchObject({ kod: okunan });
    }
    s.sunucu["POST /hesap/google"] = () => ({ durum: "giris", ...girisB });
    await BV.googleKaydol();
    expect(kalem()).toEqual({ kale: 9, elmas: 4321 });
  });

  it("keeps what the player did before, on whichever page he began", async () => {
    s.sunucu["POST /hesap/yeni"] = () => ({ id: 3, anahtar: "c" });
    const BV = await s.ac();
    await BV.hesap(); // the map asks for other castles before anything was saved
    BV.kaydet({ ...BV.yukle(), dem: 7 });
    expect(s.oku("brenvald_kale")).toMatchObject({ dem: 7 });
  });

  it("does not lose its castle where the store is wiped while its first page is open", async () => {
    s.sunucu["POST /hesap/yeni"] = () => ({ id: 3, anahtar: "c" });
    s.sunucu["PUT /kale"] = () => ({});
    const BV = await s.ac();
    await BV.sunucuyaYaz(true); // nothing is stored yet, and what he does next must be
    BV.kaydet({ ...BV.yukle(), dem: 7 });
    await BV.sunucuyaYaz(true);
    localStorage.clear();
    s.yaz("brenvald_hesap", { id: 3, anahtar: "c" }); // the copy of the account comes back
    BV.kaydet(BV.yukle());
    await BV.sunucuyaYaz(true);
    expect(s.gidenler("PUT /kale").map(({ govde }) => govde)).toMatchObject([{}, { durum: { dem: 7 } }]);
  });

  it("is not made of an answer that is none, nor of a damaged cookie", async () => {
    Object.assign(s.konum, { port: "8080" });
    Object.assign(document, { cookie: "brenvald_hesap8080=%zz" });
    s.sunucu["POST /hesap/yeni"] = () => "<html>Otel girişi</html>";
    const BV = await s.ac();
    await expect(BV.hesap()).rejects.toThrow("Bağlantı yok");
    expect(s.oku("brenvald_hesap")).toBeNull();
  });
});

describe("a device with the account but without the castle", () => {
  it.each([
    ["lost", null],
    ["unreadable", '{"kale":9,'],
  ])("saves and uploads nothing before the server gave it back (%s)", async (_, metin) => {
    s.yaz("brenvald_hesap", B);
    s.yaz("brenvald_olay", "70");
    if (metin) s.yaz("brenvald_kale", metin);
    s.sunucu["PUT /kale"] = () => ({});
    const BV = await s.ac();
    const { kaleHazir } = await import("./sakli-kale");
    await expect(kaleHazir()).rejects.toThrow("Bağlantı yok");
    s.sunucu["GET /ben"] = () => "<html>Otel girişi</html>";
    s.sunucu["GET /hesap/durum"] = () => "<html>Otel girişi</html>";
    await expect(kaleHazir()).rejects.toThrow("Bağlantı yok");

    BV.kaydet(BV.yukle());
    await BV.sunucuyaYaz(true);
    expect(localStorage.getItem("brenvald_kale")).toBe(metin);
    expect(s.gidenler("PUT /kale")).toHaveLength(0);

    s.sunucu["GET /ben"] = () => ({ kale: girisB.kale });
    await kaleHazir();
    expect(kalem()).toEqual({ kale: 9, elmas: 4321 });
    expect(localStorage.getItem("brenvald_olay")).toBe("0");
    expect(localStorage.getItem("brenvald_kale_bozuk")).toBe(metin);
  });

  it.each([{}, { kale: { durum: {} } }])("starts a new game when the server has no castle either: %o", async (ben) => {
    s.yaz("brenvald_hesap", A);
    s.sunucu["GET /ben"] = () => ben;
    const BV = await s.ac();
    await (await import("./sakli-kale")).kaleHazir();
    BV.kaydet(BV.yukle());
    expect(kalem()).toEqual({ kale: 1, elmas: 1000 });
  });
});

describe("a refused key", () => {
  const reddet = () => ({ http: 401, hata: "Giriş gerekli" });
  it.each([
    ["empties the device of a nameless account that is gone", A, { var: false }, true],
    ["spares one that lives on", A, { var: true, kayitli: true }, false],
    ["spares a registered one", B, { var: false }, false],
  ])("%s", async (_, hesap, durum, silinir) => {
    s.yaz("brenvald_hesap", hesap);
    s.yaz("brenvald_kale", { kale: 2 });
    s.sunucu["GET /hesap/durum"] = () => durum;
    s.sunucu["GET /ben"] = reddet;
    const BV = await s.ac();
    await expect(BV.ben()).rejects.toThrow("başka bir cihazdan giriş yapılmış");
    await vi.advanceTimersByTimeAsync(10);
    expect(s.oku("brenvald_kale") === null).toBe(silinir);
    expect(s.konum.href).toBe(silinir ? "acilis.html" : "");
  });

  const C = { id: 3, anahtar: "c" };
  it.each([
    ["gives way to a new one where the server has lost a nameless account", A, "", { kayip: true }, C, C],
    ["gives way to a new one where the server has lost a registered account", B, "?id=2", { kayip: true }, C, C],
    ["stays until there is a new one", B, "?id=2", { kayip: true }, 503, B],
    ["stays where its player can log in", B, "?id=2", {}, C, B],
  ])("%s, and so does the castle", async (_, hesap, soru, durum, yeni, kalan) => {
    s.yaz("brenvald_hesap", hesap);
    s.yaz("brenvald_kale", { kale: 2 });
    s.sunucu["POST /hesap/yeni"] = () => yeni;
    s.sunucu["GET /ben"] = reddet;
    const BV = await s.ac();
    for (const cevap of [503, { var: true, ...durum }]) {
      s.sunucu["GET /hesap/durum"] = () => cevap; // it may be busy first
      await expect(BV.ben()).rejects.toThrow();
      await vi.advanceTimersByTimeAsync(10);
    }
    expect(s.gidenler(`GET /hesap/durum${soru}`).length).toBeGreaterThan(0);
    const yenilendi = s.konum.reload.mock.calls.length;
    expect([s.oku("brenvald_hesap"), kalem().kale, yenilendi]).toEqual([kalan, 2, kalan === C ? 1 : 0]);
  });

  it("leaves the castle as old as it was when the server took it last, however often it is saved since", async () => {
    s.yaz("brenvald_hesap", B);
    s.yaz("brenvald_kale", { kale: 2 });
    s.sunucu["PUT /kale"] = () => ({});
    const BV = await s.ac();
    await BV.sunucuyaYaz(true);
    s.sunucu["PUT /kale"] = reddet;
    for (let i = 0; i < 40; i++) {
      await vi.advanceTimersByTimeAsync(60_000);
      await BV.sunucuyaYaz(true);
    }
    await BV.hesapGiris("b@ornek.com", "gizli1");
    const [giris] = s.gidenler("POST /hesap/giris");
    expect(giris!.govde).toMatchObject({ id: 2, gecen: 40 * 60_000 });
  });

  describe("of a server that ran with an old copy for a while", () => {
    beforeEach(() => {
      s.yaz("brenvald_hesap", A);
      s.sunucu["POST /hesap/yeni"] = () => C;
      s.sunucu["GET /ben"] = reddet;
    });
    const taniyan = async (bilinen: string) => {
      s.sunucu["GET /hesap/durum"] = ({ anahtar }) =>
        anahtar === bilinen ? { var: true, adressiz: true } : { var: true, kayip: true };
      s.sunucu["GET /ciftlik"] ??= () => ({});
      const BV = await s.ac();
      await expect(BV.ben()).rejects.toThrow();
      await vi.advanceTimersByTimeAsync(10);
    };
    const kalan = () => [s.oku("brenvald_hesap"), kalem().kale, s.oku("brenvald_olay")];

    it("comes back with its castle, and misses no event that waited there", async () => {
      s.yaz("brenvald_kale", { kale: 2 });
      s.yaz("brenvald_olay", "70");
      await taniyan("");
      expect(kalan()).toEqual([C, 2, 70]);
      s.yaz("brenvald_kale", { kale: 3 });
      s.yaz("brenvald_olay", "90");
      await taniyan("a");
      expect(kalan()).toEqual([A, 3, 70]);
      await taniyan("c");
      expect(kalan()).toEqual([C, 3, 90]);
    });

    const D = { id: 4, anahtar: "d" };
    it.each([
      ["stays away from an account that another phone has taken over meanwhile", [], D],
      ["comes back to one that another phone had before, and its player can log in", ["a"], A],
    ])("%s", async (_, once, hesap) => {
      s.yaz("brenvald_kale", { kale: 2 });
      for (const bilinen of [...once, ""]) await taniyan(bilinen);
      s.sunucu["POST /hesap/yeni"] = () => D;
      s.sunucu["GET /ciftlik"] = reddet;
      await taniyan("a");
      expect(kalan().slice(0, 2)).toMatchObject([hesap, 2]);
    });

    it.each([
      ["goes up once more, and a page begins anew", ["brenvald_kale"], 1],
      ["stays on this page where not even the account has room", ["brenvald_kale", "brenvald_hesap"], 0],
    ])("a castle for which the device has no room %s", async (_, sigmayan, yenilenen) => {
      const asil = localStorage.setItem;
      vi.spyOn(localStorage, "setItem").mockImplementation((k, v) => {
        if (sigmayan.includes(k)) throw new Error("QuotaExceededError");
        asil(k, v);
      });
      s.sunucu["GET /hesap/durum"] = () => ({ var: true, kayip: true });
      s.sunucu["PUT /kale"] = ({ anahtar }) => (anahtar === "c" ? {} : uyu(2000).then(reddet)); // a slow line
      const BV = await s.ac();
      (await import("./nesil")).kaleYok("a");
      BV.kaydet({ ...BV.yukle(), elmas: 777 });
      void BV.sunucuyaYaz(true);
      await expect(BV.ben()).rejects.toThrow();
      await vi.advanceTimersByTimeAsync(20_000);
      if (!yenilenen) dispatchEvent(new Event("focus")); // its player comes back to it
      const gelen = s.gidenler("PUT /kale").filter(({ anahtar }) => anahtar === "c");
      expect([gelen[0]?.govde, s.konum.reload.mock.calls.length]).toMatchObject([{ durum: { elmas: 777 } }, yenilenen]);
    });

    it.each([
      ["without the new game that began where the castle lay on the server alone", { kale: girisB.kale }, undefined],
      ["without it also while its player is banned", { http: 403, hata: "Hesabın yasaklandı" }, undefined],
      ["with the game of a guest who had not begun before", {}, 1],
    ])("comes back %s", async (_, ben, kale) => {
      await taniyan("");
      s.yaz("brenvald_kale", { kale: 1 });
      s.sunucu["GET /ben"] = ({ anahtar }) => (anahtar === "a" ? ben : reddet());
      await taniyan("a");
      expect(kalan().slice(0, 2)).toEqual([A, kale]);
    });
  });

  it("is told at once and once, also when the castle is gone from the device; nothing is saved then", async () => {
    s.yaz("brenvald_hesap", B);
    s.sunucu["GET /ben"] = reddet;
    s.sunucu["GET /olaylar"] = reddet;
    const BV = await s.ac();
    await (await import("./sakli-kale")).kaleHazir();
    const baskaCihaz = vi.fn();
    vi.stubGlobal("bvBaskaCihaz", baskaCihaz); // the screen stands now
    BV.kaydet(BV.yukle());
    await BV.olayCek();
    await BV.olayCek();
    expect([s.oku("brenvald_kale"), baskaCihaz.mock.calls.length]).toEqual([null, 1]);
  });
});

it.each([
  ["was done when the account is gone", false],
  ["has failed when the account lives on", true],
])("a deletion whose answer got lost %s", async (_, duruyor) => {
  s.yaz("brenvald_hesap", B);
  s.sunucu["GET /hesap/durum"] = () => ({ var: duruyor });
  const BV = await s.ac();
  const silindi = await BV.hesapSil().then(
    () => true,
    () => false,
  );
  expect(silindi).toBe(!duruyor);
});

it("a ban holds until the server no longer speaks of it", async () => {
  s.yaz("brenvald_hesap", A);
  s.sunucu["GET /hesap/durum"] = () => ({ yasak: true, tatil: true });
  const BV = await s.ac();
  BV.yasakGoster = vi.fn();
  await BV.yasakBak();
  expect(s.oku("brenvald_yasak")).toEqual({ bitis: null, tatil: true });
  s.sunucu["GET /hesap/durum"] = () => ({});
  await BV.yasakBak();
  expect([s.oku("brenvald_yasak"), vi.mocked(BV.yasakGoster).mock.lastCall]).toEqual([null, [null]]);
});

it.each([
  ["forgets an address that the server no longer has", { var: true, adressiz: true }, ""],
  ["keeps one of which another server says nothing", { var: true }, B.eposta],
  ["keeps one that it has", { var: true, kayitli: true }, B.eposta],
  [
    "takes over the one that the staff has given him",
    { var: true, kayitli: true, eposta: "c@ornek.com" },
    "c@ornek.com",
  ],
  ["keeps one to log in with where the whole account is lost", { var: true, kayip: true }, B.eposta],
])("a phone %s", async (_, durum, kalan) => {
  s.yaz("brenvald_hesap", B);
  s.sunucu["GET /hesap/durum"] = () => durum;
  const BV = await s.ac();
  await BV.yasakBak();
  expect(BV.hesapEposta()).toBe(kalan);
  s.sunucu["GET /hesap/durum"] = () => ({ var: true, kayitli: true, eposta: B.eposta }); // the newer data are back
  await BV.yasakBak();
  expect(BV.hesapEposta()).toBe(B.eposta);
});

it.each([
  [undefined, "de"],
  ["ar", "ar"],
])("a new account keeps the language on the screen, unless the player has chosen one: %s", async (secilen, kalan) => {
  vi.stubGlobal("BV_DIL", { kod: "de", cevir: (m: string) => m });
  if (secilen) localStorage.setItem("brenvald_dil", secilen);
  s.sunucu["POST /hesap/yeni"] = () => ({ id: 3, anahtar: "c" });
  const BV = await s.ac();
  await BV.hesap();
  expect(localStorage.getItem("brenvald_dil")).toBe(kalan);
  vi.stubGlobal("BV_DIL", undefined);
});

describe("a device whose store is full", () => {
  it("plays on, tells it once, and the next page takes the castle from the server", async () => {
    const bilgi = vi.fn();
    vi.stubGlobal("bvBilgi", bilgi);
    s.yaz("brenvald_hesap", A);
    s.yaz("brenvald_kale", { elmas: 5 });
    s.sunucu["GET /olaylar"] = () => ({ olaylar: [{ id: 9, tip: "odul", delta: { elmas: 100 } }] });
    s.sunucu["PUT /kale"] = () => ({});
    const asil = localStorage.setItem;
    vi.spyOn(localStorage, "setItem").mockImplementation((k, v) => {
      if (k === "brenvald_kale") throw new Error("QuotaExceededError");
      asil(k, v);
    });
    const BV = await s.ac();
    for (let i = 0; i < 2; i++) await BV.olayCek();
    expect([BV.yukle().elmas, s.oku("brenvald_olay"), bilgi.mock.calls.length]).toEqual([105, null, 1]);
    await BV.sunucuyaYaz(true);
    expect(s.gidenler("PUT /kale").at(-1)!.govde).toMatchObject({ durum: { elmas: 105 }, olayTamam: 9 });
    expect(s.oku("brenvald_kale")).toBeNull();
    expect(BV.yukle().elmas).toBe(105);
  });
});

it("copies are saved also on a page that fetched its castle from the server", async () => {
  s.yaz("brenvald_hesap", B);
  s.sunucu["GET /ben"] = () => ({ kale: girisB.kale });
  const BV = await s.ac();
  await (await import("./sakli-kale")).kaleHazir();
  BV.kaydet({ ...BV.yukle(), elmas: 7 });
  expect(kalem().elmas).toBe(7);
});

it.each([
  ["whose answer got lost holds already", "1234", true, "değişti"],
  ["behind which the login failed holds already", "1234", false, "değişti"],
  ["whose answer got lost was refused", "9999", true, "Kod yanlış"],
])("a new password %s", async (_, kod, koptu, sonuc) => {
  let sifre = "";
  s.sunucu["POST /hesap/giris"] = ({ govde }) => (govde!.sifre === sifre ? B : 401);
  s.sunucu["POST /hesap/sifre-yeni"] = ({ govde }) => {
    if (govde!.kod === "1234") sifre = String(govde!.sifre);
    if (koptu) throw new TypeError("the line breaks before the answer");
    return { tamam: true };
  };
  const BV = await s.ac();
  const dene = () =>
    BV.sifreYeni("b@ornek.com", kod, "yeni12").then(
      () => "değişti",
      (e: Error) => e.message,
    );
  await dene();
  s.sunucu["POST /hesap/sifre-yeni"] = () => ({ hata: "Kod yanlış" }); // a code serves once
  expect(await dene()).toBe(sonuc);
});
