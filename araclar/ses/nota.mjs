// Notation: a piece is data, and this file turns it into timed notes.
//
// A piece names its tempo (`hiz`, beats a minute), beats in a bar (`olcu`), stressed beats (`vurgu`), scale (`makam`), hall
// (`oda`), players (`calgi`: level `ses` in dB, place `yer` from -1 left to 1 right, share of the hall `oda`, lowest note
// `taban` of chords) and sections (`bolum`: chords `akor`, strength `guc`, tempo `hiz`, both also [from, to], and one text
// for each player). `dongu` makes it a loop.
//
// Tokens of a text: a pitch ("f#4"), a drum stroke ("D", "t", "k"), or a place in the chord that sounds: "R" root, "V" the
// fifth above it, "O" octave, a number = so many chord notes above `taban`, "=" the whole chord. "-" rests, "_" holds on.
// ":1.5" sets the length in beats for itself and what follows. "|" ends a bar, and a bar that doesn't add up is an error.
// A text shorter than its section repeats; a lone "=" holds each chord as long as it lasts.
// Marks: "!" accent, "." softer, "'" short, "," takes a breath, "*" grace note from above, "~" tremolo.

const BASAMAK = { c: 0, d: 2, e: 4, f: 5, g: 7, a: 9, b: 11 };
const ISARET = { "#": 1, b: -1 };

// biome-ignore format: a table
const AKOR = {
  "": [0, 4, 7], m: [0, 3, 7], 5: [0, 7], 7: [0, 4, 7, 10], m7: [0, 3, 7, 10], maj7: [0, 4, 7, 11],
  sus4: [0, 5, 7], sus2: [0, 2, 7], 6: [0, 4, 7, 9], m6: [0, 3, 7, 9], add9: [0, 2, 4, 7], madd9: [0, 2, 3, 7],
};

/** Scales as steps from the tonic; the names are those of the makams whose equal-tempered shape they have. */
// biome-ignore format: a table
const MAKAM = {
  buselik: [0, 2, 3, 5, 7, 8, 10], nihavent: [0, 2, 3, 5, 7, 8, 10, 11], huseyni: [0, 2, 3, 5, 7, 8, 9, 10],
  kurdi: [0, 1, 3, 5, 7, 8, 10], hicaz: [0, 1, 4, 5, 7, 8, 10], rast: [0, 2, 4, 5, 7, 9, 10, 11], cargah: [0, 2, 4, 5, 7, 9, 11],
};

/** "f#4" -> 66, "f#" -> 6. */
function perde(ad) {
  const [, harf, isaret, sekizli] = /^([a-g])([#b]?)(\d?)$/.exec(ad) ?? [];
  if (!harf) throw new Error(`No such pitch: "${ad}"`);
  return BASAMAK[harf] + (ISARET[isaret] ?? 0) + (sekizli ? 12 * (Number(sekizli) + 1) : 0);
}

/** The same numbers for the same seed, on every machine. */
export function zar(tohum) {
  let a = 0;
  for (const h of tohum) a = Math.imul(a ^ h.charCodeAt(0), 0x9e3779b1) + 0x7f4a7c15;
  return () => {
    a = (a + 0x6d2b79f5) | 0;
    let t = Math.imul(a ^ (a >>> 15), 1 | a);
    t = (t + Math.imul(t ^ (t >>> 7), 61 | t)) ^ t;
    return ((t ^ (t >>> 14)) >>> 0) / 4294967296;
  };
}

/** Text -> [{ bas, boy, ad, im }] in beats, and the length of the whole text. */
function oku(metin, olcu, yer) {
  const notalar = [];
  let bas = 0;
  let boy = 1;
  let cizgi = 0;
  for (const parca of metin.trim().split(/\s+/)) {
    if (parca === "|") {
      if (Math.abs(bas - cizgi - olcu) > 1e-6)
        throw new Error(`${yer}: a bar of ${bas - cizgi} beats before beat ${bas}`);
      cizgi = bas;
      continue;
    }
    const [, ad, uzun, im] = /^([^:!.',*~]+)(?::([\d.]*\d))?([!.',*~]*)$/.exec(parca) ?? [];
    if (!ad) throw new Error(`${yer}: cannot read "${parca}"`);
    if (uzun) boy = Number(uzun);
    if (ad === "_") notalar.at(-1).boy += boy;
    else if (ad !== "-") notalar.push({ bas, boy, ad, im });
    bas += boy;
  }
  return { notalar, boy: bas };
}

/** "Dm | C/E G | Bb" -> [{ bas, boy, ad, kok, alt, sesler }]; chords share their bar equally. */
function akorlar(metin, olcu) {
  return metin.split("|").flatMap((bolme, i) => {
    const adlar = bolme.trim().split(/\s+/);
    return adlar.map((ad, j) => {
      const [, kok, tur, alt] = /^([A-G][#b]?)([^/]*)(?:\/([A-G][#b]?))?$/.exec(ad) ?? [];
      if (!AKOR[tur]) throw new Error(`No such chord: "${ad}"`);
      const k = perde(kok[0].toLowerCase() + kok.slice(1));
      const b = alt ? perde(alt[0].toLowerCase() + alt.slice(1)) : k;
      const boy = olcu / adlar.length;
      return { bas: i * olcu + j * boy, boy, ad, kok: k, alt: b, sesler: AKOR[tur].map((s) => (s + k + 12) % 12) };
    });
  });
}

const ustunde = (sinif, taban) => taban + ((((sinif - taban) % 12) + 12) % 12);

/** Four neighbouring chord notes that lie closest to the chord before, so that each voice moves little. */
function dizilis(akor, taban, onceki, adet) {
  const hepsi = [];
  for (let p = taban - 4; p < taban + 30; p++) if (akor.sesler.includes(p % 12)) hepsi.push(p);
  let iyi;
  let enAz = Infinity;
  for (let i = 0; i + adet <= hepsi.length; i++) {
    const aday = hepsi.slice(i, i + adet);
    const yol = onceki ? aday.reduce((t, p, j) => t + Math.abs(p - onceki[j]), 0) : 0;
    const ceza = yol + 0.6 * adet * Math.abs(aday[0] - taban);
    if (ceza < enAz) [enAz, iyi] = [ceza, aday];
  }
  return iyi;
}

/**
 * A piece -> its length and, for each instrument, the notes in seconds: { t, d, p: pitch or stroke, v: 0..1, ses: voice }.
 * Throws when a written note lies outside the piece's makam.
 */
export function cozumle(parca) {
  const { olcu, vurgu = [0] } = parca;
  const [karar, makam] = parca.makam.split(" ");
  const dizi = MAKAM[makam].map((s) => (s + perde(karar)) % 12);
  const cikis = Object.fromEntries(Object.keys(parca.calgi).map((ad) => [ad, []]));
  const sonDizilis = {};
  let saat = 0;

  for (const [no, bolum] of parca.bolum.entries()) {
    const { akor: akorMetni, guc = 0.7, hiz = 1, ...sesler } = bolum;
    const akor = akorlar(akorMetni, olcu);
    const boy = akor.at(-1).bas + akor.at(-1).boy;
    const [h0, h1] = [hiz].flat().length > 1 ? hiz : [hiz, hiz];
    const [g0, g1] = [guc].flat().length > 1 ? guc : [guc, guc];
    const vurus = 60 / parca.hiz;
    // Tempo changes evenly over the section, so its inverse has to be summed up.
    const an = (b) =>
      saat + (h0 === h1 ? (b * vurus) / h0 : ((vurus * boy) / (h1 - h0)) * Math.log(1 + ((h1 - h0) * b) / boy / h0));

    for (const [calgi, metin] of Object.entries(sesler)) {
      const ayar = parca.calgi[calgi];
      if (!ayar) throw new Error(`Section ${no + 1}: no instrument "${calgi}"`);
      const taban = perde(ayar.taban ?? "c3");
      const yaz = (bas, uzun, p, im, ses = 0) => {
        const t = an(bas);
        const icinde = bas % olcu;
        let v = g0 + ((g1 - g0) * bas) / boy;
        if (typeof p === "number") v *= 1 + (p - 69) * 0.006; // tunes grow as they climb
        v *= icinde < 1e-6 ? 1.06 : vurgu.includes(icinde) ? 1 : 0.86;
        if (im.includes("!")) v *= 1.25;
        if (im.includes(".")) v *= 0.6;
        let d = an(bas + uzun) - t;
        if (im.includes("'")) d *= 0.5;
        if (im.includes(",")) d -= Math.min(0.25, d * 0.3);
        const nota = { t, d, p, v: Math.min(1, v), ses };
        if (im.includes("~")) {
          const adet = Math.max(2, Math.round(d / 0.105));
          for (let i = 0; i < adet; i++)
            cikis[calgi].push({
              ...nota,
              t: t + (d * i) / adet,
              d: d / adet,
              v: nota.v * (i ? 0.5 + 0.16 * (i % 2) : 1),
            });
          return;
        }
        if (im.includes("*") && typeof p === "number") {
          let ust = p + 1;
          while (!dizi.includes(ust % 12)) ust++;
          const kisa = Math.min(0.085, d / 4);
          cikis[calgi].push({ ...nota, d: kisa, p: ust, v: nota.v * 0.8, sus: true });
          Object.assign(nota, { t: t + kisa, d: d - kisa });
        }
        cikis[calgi].push(nota);
      };

      if (metin === "=") {
        for (const a of akor) {
          sonDizilis[calgi] = dizilis(a, taban, sonDizilis[calgi], ayar.adet ?? 4);
          for (const [i, p] of sonDizilis[calgi].entries()) yaz(a.bas, a.boy, p, "", i);
        }
        continue;
      }
      const yazi = oku(metin, olcu, `Section ${no + 1}, ${calgi}`);
      if (yazi.boy > boy + 1e-6)
        throw new Error(`Section ${no + 1}, ${calgi}: ${yazi.boy} beats in a section of ${boy}`);
      for (let tekrar = 0; tekrar < boy - 1e-6; tekrar += yazi.boy) {
        for (const n of yazi.notalar) {
          const bas = tekrar + n.bas;
          if (bas > boy - 1e-6) break;
          const a = akor.findLast((x) => x.bas <= bas + 1e-6);
          const uzun = Math.min(n.boy, boy - bas);
          if (/^[a-g][#b]?\d$/.test(n.ad)) {
            const p = perde(n.ad);
            if (!dizi.includes(p % 12) && !a.sesler.includes(p % 12))
              throw new Error(`Section ${no + 1}, ${calgi}: ${n.ad} is neither in ${parca.makam} nor in ${a.ad}`);
            yaz(bas, uzun, p, n.im);
          } else if (n.ad === "=") {
            sonDizilis[calgi] = dizilis(a, taban, sonDizilis[calgi], ayar.adet ?? 4);
            for (const [i, p] of sonDizilis[calgi].entries()) yaz(bas, uzun, p, n.im, i);
          } else if ("RVO".includes(n.ad)) {
            const kok = ustunde(a.alt, taban);
            yaz(bas, uzun, n.ad === "R" ? kok : n.ad === "O" ? kok + 12 : ustunde((a.kok + 7) % 12, kok), n.im);
          } else if (/^\d+$/.test(n.ad)) {
            let p = taban - 1;
            for (let kalan = Number(n.ad); kalan >= 0; kalan--)
              do p++;
              while (!a.sesler.includes(p % 12));
            yaz(bas, uzun, p, n.im);
          } else yaz(bas, uzun, n.ad, n.im);
        }
      }
    }
    saat = an(boy);
  }
  return { sure: saat, sesler: cikis };
}

/** Semitones that rub for longer than a passing note: [time, instruments and pitches]. For whoever writes the music. */
export function surtunme({ sesler }, enAz = 0.45) {
  const notalar = Object.entries(sesler).flatMap(([ad, l]) =>
    l.filter((n) => typeof n.p === "number").map((n) => ({ ...n, ad })),
  );
  notalar.sort((a, b) => a.t - b.t);
  const bulunan = [];
  notalar.forEach((a, i) => {
    for (let j = i + 1; j < notalar.length && notalar[j].t < a.t + a.d - enAz; j++) {
      const b = notalar[j];
      const ortak = Math.min(a.t + a.d, b.t + b.d) - b.t;
      if (ortak > enAz && [1, 11].includes(Math.abs(a.p - b.p) % 12))
        bulunan.push([b.t, `${a.ad} ${a.p} / ${b.ad} ${b.p}, ${ortak.toFixed(1)} s`]);
    }
  });
  return bulunan;
}
