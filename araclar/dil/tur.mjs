// A walk through the running game: opens every window, taps whatever can be tapped there once, and gives back every text that
// it saw. The game is in English then, so that names which players wrote carry the marks that keep them as they are.
import { readFileSync } from "node:fs";
import { resolve } from "node:path";
import { runnerImport } from "vite";
import { girisYap, oyunda } from "../oyun.mjs";

const SURE = 30_000;
/** Leads away from the game, or ends it. */
const DOKUNMA = /Çıkış|çık$|Dostu değiştir|Hesabımı sil|Güncelle|Rehber.*izle|Play|Kaleye gir|^🗺|ID:/i;

/** Runs in the page: tells every text that the translator gets, as it is written in Turkish. */
function kaydedici() {
  const DISARIDA = "script,style,textarea,noscript,[data-cevirme],#bvchat .lis,#bvserit .ic,#bvmesaj .lis";
  const gorulen = new Set();
  const gor = (metin, e) => {
    const oz = String(metin ?? "").trim();
    if (!/[A-Za-zÇĞİÖŞÜçğıöşü]{2}/.test(oz) || gorulen.has(oz)) return;
    gorulen.add(oz);
    window.metinGoruldu(
      oz,
      e?.closest?.("[id^=bv]")?.id ?? location.pathname,
      e?.parentElement?.textContent.replace(/\s+/g, " ").slice(0, 200),
    );
  };
  const kaynak = (d, nitelik) => window.BV_DIL.kaynak(d, nitelik);
  const bak = (d) => {
    const e = d instanceof Element ? d : d.parentElement;
    if (!e || e.closest(DISARIDA)) return;
    if (d === e) {
      for (const ad of ["placeholder", "title", "aria-label", "alt"]) gor(kaynak(e, ad), e);
      for (const alt of e.childNodes) bak(alt);
    } else if (d instanceof Text) gor(kaynak(d), e);
  };
  const izle = () => {
    bak(document.documentElement);
    new MutationObserver((degisenler) => {
      for (const { type, target, addedNodes } of degisenler) {
        if (type === "childList") addedNodes.forEach(bak);
        else bak(target);
      }
    }).observe(document, {
      subtree: true,
      childList: true,
      characterData: true,
      attributeFilter: ["placeholder", "title", "aria-label", "alt"],
    });
    for (const { prototype: p } of [CanvasRenderingContext2D, OffscreenCanvasRenderingContext2D]) {
      const { fillText } = p;
      p.fillText = function (metin, ...yer) {
        gor(metin);
        fillText.call(this, metin, ...yer);
      };
    }
  };
  // What the server answers is part of what a tap shows.
  const { fetch } = window;
  window.sorulan = 0;
  window.fetch = (...istek) => {
    window.sorulan++;
    return fetch(...istek).finally(() => window.sorulan--);
  };
  // In front of the translator, which stands as soon as its table has been taken.
  let kur;
  Object.defineProperty(window, "BV_DIL_KUR", {
    get: () => kur,
    set(asil) {
      kur = (tablo) => {
        asil(tablo);
        izle();
      };
    },
  });
}

/** Runs in the page: opens something and taps everything in it that was not tapped before. */
async function gez([acici, yasak, sure]) {
  const denenen = new Set(JSON.parse(localStorage.denenen ?? "[]"));
  const uyu = (ms) => new Promise((t) => setTimeout(t, ms));
  const acik = () =>
    [...document.querySelectorAll("#panel,#bvhalka,.bvkat.acik")].filter((e) => e.childElementCount).at(-1);
  /** What a tap does, whoever and how many it is about. */
  const imza = (e, kat) => {
    const metinler = document.createTreeWalker(e, NodeFilter.SHOW_TEXT);
    let yazi = "";
    while (metinler.nextNode()) {
      const m = metinler.currentNode;
      if (!m.parentElement.closest("[data-cevirme]")) yazi += window.BV_DIL.kaynak(m);
    }
    yazi = yazi.trim().replace(/\u2068[^\u2069]*\u2069/g, "");
    if (new RegExp(yasak, "i").test(yazi)) return undefined;
    const { is, k = "" } = e.dataset;
    return [kat.id, is, k.replace(/^\d+$/, "#"), e.className, yazi.replace(/\d+/g, "#").slice(0, 40)].join("|");
  };
  const son = Date.now() + sure;
  for (let bos = 0; Date.now() < son && bos < 2; ) {
    if (!acik()) {
      bos++;
      // Some open for somebody or something only: taps lead there.
      (async () => window[acici]?.())().catch(() => {});
      for (let i = 0; i < 12 && !acik(); i++) await uyu(50);
    }
    const kat = acik();
    if (!kat) break;
    const e = [...kat.querySelectorAll("button:not(:disabled),[data-is],summary,a")].find((x) => {
      if (!x.offsetWidth || x.matches(".kx,.kp,.ulkeler *")) return false;
      x.imza = imza(x, kat);
      return x.imza && !denenen.has(x.imza);
    });
    if (e) {
      bos = 0;
      denenen.add(e.imza);
      e.click();
      for (let i = 0; i < 20 && (!i || window.sorulan); i++) await uyu(50);
    } else if (!window.bvGeri?.()) window.bvPanelKapat?.();
    await uyu(20);
  }
  localStorage.denenen = JSON.stringify([...denenen]);
}

/** Runs in the page: one place of each kind that stands on the map. */
async function yerler() {
  const ilk = {};
  const ekle = (tur, liste) => {
    for (const y of liste) ilk[`${tur} ${!!y.ittifak} ${!!y.kalkanli} ${!!y.yikim} ${!!y.sahip}`] ??= y;
  };
  ekle("ev", [await window.BV.sunucuKonum()].filter(Boolean));
  ekle("kule", await window.BV.kuleler());
  ekle("ada", (await window.BV.adaListe()).adalar);
  ekle("etkinlik", await window.BV.etkinlikler());
  const kaleler = await window.BV.gercekKaleler();
  ekle("kale", kaleler);
  ekle(
    "maden",
    kaleler.slice(0, 1).map((k) => ({ x: k.x - 22, y: k.y + 14 })),
  );
  ekle(
    "deniz",
    (await window.BV.adaListe()).adalar.slice(0, 1).map((a) => ({ x: a.x + 24, y: a.y })),
  );
  return Object.values(ilk).map(({ x, y }) => [x, y]);
}

const KISILER = [
  ["yeni", 390, 844],
  ["orta", 844, 390],
  ["zengin", 390, 844],
];
/** Calls `gor(text, window, sentence)` for every text of the game that the walk sees. */
export function tur(gor) {
  const pencereler = ["harita/pencereler.ts", "harita/admin/pencereler.ts"]
    .flatMap((liste) => [...readFileSync(liste, "utf8").matchAll(/"(bv\w+)"/g)])
    .map((m) => m[1])
    .filter((ad) => !["bvBaskaCihaz", "bvAdaSayfa"].includes(ad)); // the end of the game; an island that must be named
  return oyunda(async ({ adres, veri, b }) => {
    const { telefonKur } = (await runnerImport(resolve("araclar/telefon/telefon.ts"))).module;
    const yuru = async ([kim, width, height]) => {
      const kisi = await b.newContext({ viewport: { width, height }, isMobile: true, hasTouch: true, locale: "tr-TR" });
      await kisi.exposeFunction("metinGoruldu", gor);
      await kisi.addInitScript(() => {
        localStorage.brenvald_dil = "en";
      });
      await kisi.addInitScript(kaydedici);
      await kisi.addInitScript(telefonKur);
      await girisYap(kisi, adres, veri, kim);
      const s = await kisi.newPage();
      // A tap that leads to another page leads nowhere: the walk goes on where it is.
      let yolda = false;
      await kisi.route(/\.html/, (yol) => (yolda ? yol.continue() : yol.fulfill({ status: 204 })));
      for (const sayfa of ["kale", "turkiye"]) {
        yolda = true;
        await s.goto(`${adres}/${sayfa}.html`, { waitUntil: "domcontentloaded", timeout: 120_000 });
        yolda = false;
        await s.waitForFunction(() => !document.querySelector("#bvyukle,#bvperde"), null, { timeout: 120_000 });
        await s.waitForTimeout(1500);
        const gezdir = (acici) => s.evaluate(gez, [acici, DOKUNMA.source, SURE]);
        for (const acici of pencereler) await gezdir(acici);
        if (sayfa === "turkiye")
          for (const [x, y] of await s.evaluate(yerler)) {
            await s.evaluate(([x, y]) => window.bvKoorGit?.(x, y), [x, y]);
            await s.waitForTimeout(900);
            await s.touchscreen.tap(width / 2, height / 2);
            await s.waitForTimeout(400);
            await gezdir("");
          }
      }
      await kisi.close();
    };
    await Promise.all(KISILER.map(yuru));
  });
}
