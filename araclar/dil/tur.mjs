// A walk through the running game: opens every window and taps whatever can be tapped there once, and gives back every
// text that it saw. `npm run dil -- tur` compares them with what the source says.
import { readFileSync } from "node:fs";
import { girisYap, oyunda } from "../oyun.mjs";

const SURE = 30_000;
/** Leads away from the game, or ends it. */
const DOKUNMA = /Çıkış|çık$|Dostu değiştir|Hesabımı sil|Güncelle|Rehber.*izle|Play|Kaleye gir|^🗺|ID:/i;

/** Runs in the page: tells every text that appears where the translator would look. */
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
  const bak = (d) => {
    const e = d instanceof Element ? d : d.parentElement;
    if (!e || e.closest(DISARIDA)) return;
    if (d === e) {
      for (const ad of ["placeholder", "title", "aria-label"]) gor(e.getAttribute(ad), e);
      for (const alt of e.childNodes) bak(alt);
    } else if (d instanceof Text) gor(d.nodeValue, e);
  };
  new MutationObserver((degisenler) => {
    for (const { type, target, addedNodes } of degisenler) {
      if (type === "childList") addedNodes.forEach(bak);
      else bak(target);
    }
  }).observe(document, {
    subtree: true,
    childList: true,
    characterData: true,
    attributeFilter: ["placeholder", "title", "aria-label"],
  });
  for (const { prototype: p } of [CanvasRenderingContext2D, OffscreenCanvasRenderingContext2D]) {
    const { fillText } = p;
    p.fillText = function (metin, ...yer) {
      gor(metin);
      fillText.call(this, metin, ...yer);
    };
  }
}

/** Runs in the page: opens something and taps everything in it that was not tapped before. */
async function gez([acici, yasak, sure]) {
  const denenen = new Set(JSON.parse(localStorage.denenen ?? "[]"));
  const uyu = (ms) => new Promise((t) => setTimeout(t, ms));
  const acik = () =>
    [...document.querySelectorAll("#panel,#bvhalka,.bvkat.acik")].filter((e) => e.childElementCount).at(-1);
  const son = Date.now() + sure;
  for (let bos = 0; Date.now() < son && bos < 3; ) {
    if (!acik()) {
      bos++;
      window[acici]?.();
      await uyu(250);
    }
    const kat = acik();
    if (!kat) return;
    const e = [...kat.querySelectorAll("button:not(:disabled),[data-is],summary,a")].find((x) => {
      const yazi = x.textContent.trim();
      x.imza = [kat.id, x.dataset.is, x.dataset.k, x.className, yazi.replace(/\d+/g, "#").slice(0, 40)].join("|");
      return (
        x.offsetWidth && !denenen.has(x.imza) && !new RegExp(yasak, "i").test(yazi) && !x.matches(".kx,.kp,.ulkeler *")
      );
    });
    if (e) {
      bos = 0;
      denenen.add(e.imza);
      localStorage.denenen = JSON.stringify([...denenen]);
      e.click();
      await uyu(90);
    } else if (!window.bvGeri?.()) window.bvPanelKapat?.();
    await uyu(30);
  }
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
    .flatMap((liste) => [...readFileSync(liste, "utf8").matchAll(/^ {2}(bv\w+):/gm)])
    .map((m) => m[1])
    .filter((ad) => ad !== "bvBaskaCihaz"); // ends the game
  return oyunda(async ({ adres, veri, b }) => {
    const yuru = async ([kim, width, height], sayfa) => {
      const kisi = await b.newContext({ viewport: { width, height }, isMobile: true, hasTouch: true, locale: "tr-TR" });
      await kisi.exposeFunction("metinGoruldu", gor);
      await kisi.addInitScript(kaydedici);
      await girisYap(kisi, adres, veri, kim);
      let s;
      const ac = async () => {
        await s?.close(); // in a page that is still loading, Chromium drops the visit that begins
        s = await kisi.newPage();
        await s.goto(`${adres}/${sayfa}.html`, { waitUntil: "domcontentloaded", timeout: 120_000 });
        await s.waitForFunction(() => !document.querySelector("#bvyukle,#bvperde"), null, { timeout: 120_000 });
        await s.waitForTimeout(1500);
      };
      /** A tap may lead to another page. */
      const gezdir = (acici) => s.evaluate(gez, [acici, DOKUNMA.source, SURE]).catch(ac);
      await ac();
      for (const acici of pencereler) await gezdir(acici);
      if (sayfa === "turkiye")
        for (const [x, y] of await s.evaluate(yerler)) {
          await s.evaluate(([x, y]) => window.bvKoorGit?.(x, y), [x, y]);
          await s.waitForTimeout(900);
          await s.touchscreen.tap(width / 2, height / 2);
          await s.waitForTimeout(400);
          await gezdir("");
        }
      await kisi.close();
    };
    await Promise.all(KISILER.flatMap((kisi) => ["kale", "turkiye"].map((sayfa) => yuru(kisi, sayfa))));
  });
}
