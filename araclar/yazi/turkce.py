"""Makes harita/shell/turkce.woff2: the Turkish letters that the game's typeface lacks, built from its own letters and marks.

    pip install fonttools brotli && python3 araclar/yazi/turkce.py
"""
from math import cos, pi, sin

from fontTools.fontBuilder import FontBuilder
from fontTools.pens.recordingPen import DecomposingRecordingPen
from fontTools.pens.ttGlyphPen import TTGlyphPen
from fontTools.ttLib import TTFont
from fontTools.ttLib.tables._g_l_y_f import GlyphCoordinates
from fontTools.ttLib.tables.TupleVariation import TupleVariation
from fontTools.varLib.instancer import instantiateVariableFont

KAYNAK = "node_modules/@fontsource-variable/fredoka/files/fredoka-latin-wght-normal.woff2"
SONUC = "harita/shell/turkce.woff2"
EN_INCE, EN_KALIN = 300, 700


def sekiller(font, ad):
    """The contours of a glyph as lists of (x, y, on the curve)."""
    g = font["glyf"][ad]
    noktalar, sonlar, bayraklar = g.getCoordinates(font["glyf"])
    basi = 0
    for son in sonlar:
        yield [(x, y, b & 1) for (x, y), b in list(zip(noktalar, bayraklar))[basi : son + 1]]
        basi = son + 1


def kutu(sekil):
    xs, ys = [n[0] for n in sekil], [n[1] for n in sekil]
    return min(xs), min(ys), max(xs), max(ys)


def kaydir(sekil, dx, dy):
    return [(x + dx, y + dy, b) for x, y, b in sekil]


def yay(orta, alt, kalin):
    """A breve: a bow with round ends. Points beside the curve alone make it smooth."""
    r, n = 92, 9
    aci = [pi * (1.1 + 0.8 * i / n) for i in range(n + 1)]
    cy = alt + r + kalin / 2

    def nokta(a, yaricap):
        return orta + yaricap * cos(a), cy + yaricap * sin(a), 0

    dis = [nokta(a, r + kalin / 2) for a in aci]
    ic = [nokta(a, r - kalin / 2) for a in reversed(aci)]

    def uc(a, yon):
        x, y, _ = nokta(a, r)
        return [
            (x - yon * sin(a) * kalin * 0.62 + k * cos(a) * kalin / 3, y + yon * cos(a) * kalin * 0.62 + k * sin(a) * kalin / 3, 0)
            for k in ((1, -1) if yon > 0 else (-1, 1))
        ]

    return list(reversed(dis + uc(aci[-1], 1) + ic + uc(aci[0], -1)))


def harfler(font):
    """Each new letter: its contours and its width."""
    ad = font.getBestCmap()
    al = lambda harf: list(sekiller(font, ad[ord(harf)]))
    en = lambda harf: font["hmtx"][ad[ord(harf)]][0]
    orta = lambda sekil: (kutu(sekil)[0] + kutu(sekil)[2]) / 2
    kuyruk = al("¸")
    cizgi = kutu(al("¯")[0])
    kalin = cizgi[3] - cizgi[1]
    nokta = max(al("i"), key=lambda s: kutu(s)[1])
    bosluk = kutu(nokta)[1] - kutu(min(al("i"), key=lambda s: kutu(s)[1]))[3]
    ust = lambda harf: max(kutu(s)[3] for s in al(harf))
    sonuc = {}
    for yeni, harf in (("Ş", "S"), ("ş", "s")):
        govde = al(harf)
        dx = orta(govde[0]) - orta(kuyruk[0]) + 14
        dy = kutu(govde[0])[1] + kalin * 0.4 - kutu(kuyruk[0])[3] + kalin * 0.3
        sonuc[yeni] = govde + [kaydir(k, dx, dy) for k in kuyruk], en(harf)
    i = al("I")
    sonuc["İ"] = i + [kaydir(nokta, orta(i[0]) - orta(nokta), ust("I") + bosluk * 0.8 - kutu(nokta)[1])], en("I")
    for yeni, harf in (("Ğ", "G"), ("ğ", "g")):
        govde = al(harf)
        x = (min(kutu(s)[0] for s in govde) + max(kutu(s)[2] for s in govde)) / 2
        sonuc[yeni] = govde + [yay(x, ust(harf) + bosluk * 0.75, kalin)], en(harf)
    return sonuc


def main():
    ince, kalin = (harfler(instantiateVariableFont(TTFont(KAYNAK), {"wght": w})) for w in (EN_INCE, EN_KALIN))
    kaynak = TTFont(KAYNAK)
    adlar = {harf: f"uni{ord(harf):04X}" for harf in ince}
    fb = FontBuilder(kaynak["head"].unitsPerEm, isTTF=True)
    fb.setupGlyphOrder([".notdef", *adlar.values()])
    fb.setupCharacterMap({ord(h): a for h, a in adlar.items()})
    glifler, degisim, enler = {".notdef": TTGlyphPen(None).glyph()}, {}, {".notdef": (500, 0)}
    for harf, ad in adlar.items():
        kalem = TTGlyphPen(None)
        sekil, en = ince[harf]
        for s in sekil:
            kalem.moveTo((0, 0))
            for _ in s[1:]:
                kalem.lineTo((1, 1))
            kalem.closePath()
        g = kalem.glyph(dropImpliedOnCurves=False)
        duz = [n for s in sekil for n in s]
        g.coordinates = GlyphCoordinates([(round(x), round(y)) for x, y, _ in duz])
        g.flags = bytearray(b for *_, b in duz)
        g.endPtsOfContours = [sum(len(s) for s in sekil[: i + 1]) - 1 for i in range(len(sekil))]
        glifler[ad] = g
        sekil2, en2 = kalin[harf]
        fark = [(round(x2) - round(x), round(y2) - round(y)) for (x, y, _), (x2, y2, _) in zip(duz, (n for s in sekil2 for n in s), strict=True)]
        degisim[ad] = [TupleVariation({"wght": (0, 1, 1)}, [*fark, (0, 0), (en2 - en, 0), (0, 0), (0, 0)])]
        enler[ad] = (en, round(min(x for x, *_ in duz)))
    fb.setupGlyf(glifler)
    fb.setupHorizontalMetrics(enler)
    h = kaynak["hhea"]
    fb.setupHorizontalHeader(ascent=h.ascent, descent=h.descent, lineGap=h.lineGap)
    fb.setupNameTable({"familyName": "Fredoka Turkce", "styleName": "Regular", "copyright": kaynak["name"].getDebugName(0)})
    fb.setupFvar([("wght", EN_INCE, EN_INCE, EN_KALIN, "Weight")], [])
    fb.setupGvar(degisim)
    o = kaynak["OS/2"]
    fb.setupOS2(version=4, sTypoAscender=o.sTypoAscender, sTypoDescender=o.sTypoDescender, sTypoLineGap=o.sTypoLineGap, usWinAscent=o.usWinAscent, usWinDescent=o.usWinDescent, fsSelection=o.fsSelection)
    fb.setupPost()
    fb.font.flavor = "woff2"
    fb.save(SONUC)


main()
