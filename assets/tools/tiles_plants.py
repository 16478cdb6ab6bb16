"""Atlas tiles of plants, crops, torches and flames: sprites on a clear ground, rooted at the lower edge."""
import numpy as np

from pixels import TILE, clouds, mix, pick, ramp, rgb, seed_of
from sprites import Sprite, curve
from tiles_ground import TILES, XS, YS, tile

STEM, LEAF = "4f8f2e", "6aae38"


def stalk(s, x, top, lean=0.0, width=1.8, colour=STEM, foot=32):
    s.add(s.stroke(curve([(x, foot), (x + lean * 0.3, (foot + top) / 2 + 2), (x + lean, top)]), width, width * 0.8),
        colour, round=1)


def blade(s, x, y, dx, dy, width=2.6, colour=LEAF, tone=0.0):
    """A leaf from its foot to its tip, bent outwards."""
    middle = (x + dx * 0.35, y + dy * 0.62)
    s.add(s.stroke(curve([(x, y), middle, (x + dx, y + dy)]), width, 0.6), colour, round=1.2, tone=tone)


def blossom(s, x, y, colour, middle, petals=5, reach=3.4, size=2.5, angle=0.0):
    for i in range(petals):
        a = angle + i * 2 * np.pi / petals
        s.add(s.ellipse(x + np.cos(a) * reach, y + np.sin(a) * reach * 0.9, size), colour, round=2,
            tone=-0.1 * np.sin(a))
    if middle:
        s.add(s.ellipse(x, y, max(1.5, size * 0.72)), middle, round=2)


# ---- flowers

@tile("poppy")
def poppy(name):
    s = Sprite()
    stalk(s, 16, 14, 0.5)
    blade(s, 16, 29, -6, -7)
    blade(s, 16, 27, 6, -6)
    blossom(s, 16.5, 11, "e0322b", "3b2430", 5, 3.6, 3.1, -np.pi / 2)
    return s


@tile("blue_orchid")
def blue_orchid(name):
    s = Sprite()
    stalk(s, 16, 8, 1)
    for dx, dy in ((-8, -6), (8, -7)):
        blade(s, 16, 30, dx, dy, 3.2)
    for x, y, r in ((17, 8, 1.9), (12, 13, 2.0), (21, 15, 2.0)):
        blossom(s, x, y, "38aef0", "f3fbff", 5, r * 1.25, r * 0.95)
    return s


@tile("allium")
def allium(name):
    s = Sprite()
    stalk(s, 16, 14)
    blade(s, 16, 31, -6, -11)
    blade(s, 16, 31, 6, -10)
    s.add(s.ellipse(16, 10, 6.4), "b566e0", round=6)
    for x, y in ((12, 7), (16, 5), (20, 8), (11, 11), (15, 10), (19, 12), (14, 14), (18, 15), (22, 11)):
        s.add(s.ellipse(x, y, 1.0), "dcA6f5", round=1)
    return s


@tile("azure_bluet")
def azure_bluet(name):
    s = Sprite()
    for x, y, lean in ((9, 16, -1), (16, 12, 0), (23, 17, 1)):
        stalk(s, 16 + (x - 16) * 0.5, y, (x - 16) * 0.5, 1.4)
    blade(s, 13, 31, -6, -6)
    blade(s, 19, 31, 6, -6)
    for x, y in ((9, 15), (16, 11), (23, 16), (13, 20), (20, 22)):
        blossom(s, x, y, "eef2fa", "f6cf45", 4, 2.0, 1.7, np.pi / 4)
    return s


def _tulip(colour):
    s = Sprite()
    stalk(s, 16, 14)
    blade(s, 15, 31, -6, -14, 3.2)
    blade(s, 17, 31, 6, -11, 3.2, tone=-0.08)
    s.add(s.polygon(curve([(11.5, 5), (11, 11), (13, 15.5), (19, 15.5), (21, 11), (20.5, 5), (18, 8), (16, 4), (14, 8),
        (11.5, 5)], 4)),
          colour, round=4)
    return s


for _name, _colour in (("red", "e2382f"), ("orange", "f38a2a"), ("white", "f1f1ec"), ("pink", "f2a0c2")):
    TILES[_name + "_tulip"] = lambda name, colour=_colour: _tulip(colour)


@tile("oxeye_daisy")
def oxeye_daisy(name):
    s = Sprite()
    stalk(s, 16, 12)
    blade(s, 16, 30, -6, -7)
    blade(s, 16, 27, 6, -6)
    blossom(s, 16, 10, "f6f4ee", "f4c22f", 8, 4.3, 1.9)
    return s


@tile("dandelion")
def dandelion(name):
    s = Sprite()
    stalk(s, 16, 17)
    for dx, dy in ((-8, -5), (8, -5), (-5, -9), (5, -8)):
        blade(s, 16, 31, dx, dy, 2.4)
    blossom(s, 16, 15, "fcd12e", "f2a922", 9, 3.6, 1.8)
    return s


@tile("sunflower")
def sunflower(name):
    s = Sprite()
    stalk(s, 16, 10, 0, 2.4)
    for x, dx, dy, y in ((16, -9, -4, 27), (16, 9, -4, 23)):
        blade(s, x, y, dx, dy, 4.2)
    blossom(s, 16, 9, "fbc52a", None, 12, 6.3, 2.0)
    s.add(s.ellipse(16, 9, 4.4), "7a4a24", round=3)
    s.dots([(14, 7), (17, 7), (15, 9), (18, 9), (14, 11), (17, 11)], "c58a45")
    return s


@tile("lilac")
def lilac(name):
    s = Sprite()
    stalk(s, 16, 10, 0, 2.2, "7a5a3a")
    for dx, dy, y in ((-10, -6, 30), (10, -6, 29), (-9, -3, 23), (9, -3, 22)):
        blade(s, 16, y, dx, dy, 4.2)
    rng = np.random.default_rng(4)
    for x, y, r in ((16, 9, 5), (9, 16, 3.4), (23, 15, 3.4)):
        s.add(s.ellipse(x, y, r * 0.82, r * 1.35), "c487dc", round=4)
        for _ in range(int(r * 2.6)):
            a, d = rng.random() * 6.3, rng.random() ** 0.5 * 0.85
            s.add(s.ellipse(x + np.cos(a) * d * r * 0.8, y + np.sin(a) * d * r * 1.3, 1.0), "ecc4f6", round=1)
    return s


def _bush(colour, middle, count, size, petals=5, leaf="4e9433"):
    s = Sprite()
    rng = np.random.default_rng(9)
    for x, y, r in ((10, 24, 7), (22, 24, 7), (16, 18, 8), (10, 15, 6), (22, 15, 6), (16, 10, 6.5)):
        s.add(s.ellipse(x, y, r, r * 0.85), leaf, round=4, tone=-0.1)
    for _ in range(26):
        x, y = rng.uniform(5, 26), rng.uniform(6, 28)
        blade(s, x, y, rng.uniform(-3, 3), -3, 2.2, leaf, rng.uniform(-0.02, 0.2))
    spots = [(10, 12), (21, 10), (16, 19), (7, 22), (25, 19), (15, 5), (21, 27), (11, 28)][:count]
    for x, y in spots:
        blossom(s, x, y, colour, middle, petals, size * 0.9, size * 0.85)
    return s


@tile("rose_bush")
def rose_bush(name):
    return _bush("de2f36", "8a1626", 8, 1.9)


@tile("peony")
def peony(name):
    return _bush("f3b3d4", "fbe3ef", 6, 2.8, 6, "5c9a4a")


# ---- grass and other wild plants

def _tuft(name, colour, count, low, high, spread=13, width=2.0):
    s = Sprite()
    rng = np.random.default_rng(seed_of(name))
    for i in range(count):
        x = 16 + (i / (count - 1) - 0.5) * 2 * spread * 0.72
        tall = rng.uniform(low, high) * (1 - abs(x - 16) / 46)
        blade(s, x, 32, (x - 16) * 0.45 + rng.uniform(-2.5, 2.5), -tall, width, colour, rng.uniform(-0.16, 0.14))
    return s


@tile("tall_grass")
def tall_grass(name):
    return _tuft(name, "6db33f", 11, 13, 23)


@tile("warm_tall_grass")
def warm_tall_grass(name):
    return _tuft(name, "a9b23e", 11, 13, 23)


@tile("double_grass")
def double_grass(name):
    return _tuft(name, "6db33f", 13, 22, 32, 13, 2.4)


def _fern(fronds):
    """Fronds that arch outwards, as (reach to the side, height), with gaps between their leaflets."""
    s = Sprite()
    for reach, tall in fronds:
        spine = np.array(curve([(16, 32), (16 + reach * 0.35, 32 - tall * 0.6), (16 + reach, 32 - tall)], 24))
        way = np.concatenate([[0], np.cumsum(np.hypot(*np.diff(spine, axis=0).T))])
        for at in np.arange(way[-1] - 2.5, 7, -3.2):
            i = np.searchsorted(way, at)
            along = (spine[i] - spine[i - 1]) / (way[i] - way[i - 1])
            size = min(1.4 + (way[-1] - at) * 0.26, 4.4)
            for side in (-1, 1):
                tip = spine[i] + (side * np.array([-along[1], along[0]]) + along * 0.5) * size
                s.add(s.stroke([tuple(spine[i]), tuple(tip)], 1.8, 1.1), "4f9f45", round=1, tone=-0.08 * side)
        s.add(s.stroke([tuple(point) for point in spine], 1.4, 1.1), "8cc85a", round=1)
    return s


@tile("fern")
def fern(name):
    return _fern(((-14, 12), (14, 11), (1, 24)))


@tile("double_fern")
def double_fern(name):
    return _fern(((-15, 11), (15, 12), (-8, 28), (7, 31)))


@tile("dead_bush")
def dead_bush(name):
    s = Sprite()
    for points in ([(16, 32), (16, 22), (13, 14), (14, 7)], [(16, 24), (21, 17), (22, 9)], [(15, 21), (8, 17), (6, 10)],
                   [(21, 17), (27, 15)], [(14, 16), (9, 9)], [(17, 27), (24, 24), (27, 20)],
                       [(16, 27), (8, 25), (4, 20)]):
        s.add(s.stroke(points, 2.0, 1.0), "9a6b3c", round=1)
    return s


@tile("brown_mushroom", "red_mushroom")
def mushroom(name):
    s = Sprite()
    s.add(s.polygon(curve([(13.5, 31.5), (14, 24), (13.5, 18), (18.5, 18), (18, 24), (19, 31.5), (13.5, 31.5)], 5)),
        "efe2cc", round=3)
    if name == "brown_mushroom":
        s.add(s.polygon(curve([(6, 20), (8, 14), (16, 11), (24, 14), (26, 20), (16, 22), (6, 20)])), "a8744b", round=6)
    else:
        s.add(s.polygon(curve([(6, 20), (8, 11), (16, 7), (24, 11), (26, 20), (16, 22), (6, 20)])), "dd2f2a", round=7)
        for x, y, r in ((12, 12, 1.8), (19, 10, 1.4), (21, 16, 1.8), (15, 18, 1.4), (9, 17, 1.1)):
            s.add(s.ellipse(x, y, r), "fbf3ea", round=1.5)
    return s


@tile("sugar_canes")
def sugar_canes(name):
    s = Sprite()
    for x, tone in ((7, 0.0), (16, 0.08), (25, -0.06)):
        s.add(s.box(x - 1.8, 0, x + 1.8, 32), "93c45c", round=2, tone=tone)
        for y in (6 + x % 5, 17 + x % 4, 28 - x % 3):
            s.add(s.box(x - 2, y, x + 2, y + 1), "5f8f3c", round=0.1)
    for x, y, dx, dy in ((8, 12, 6, -7), (6, 23, -5, -7), (17, 20, 6, -8), (15, 9, -5, -6), (24, 26, -5, -7),
            (26, 14, 5, -7)):
        blade(s, x, y, dx, dy, 2.4, "7ab648")
    return s


@tile("lily_pad")
def lily_pad(name):
    s = Sprite()
    ring = [(16, 16)] + [(16 + 14 * np.cos(a), 16 + 14 * np.sin(a)) for a in np.linspace(-1.25, 2 * np.pi - 1.95, 40)]
    s.add(s.polygon(ring), "4c9a3a", round=3)
    for a in np.linspace(-1.0, 2 * np.pi - 2.2, 8):
        s.add(s.stroke([(16 + 2 * np.cos(a), 16 + 2 * np.sin(a)), (16 + 12 * np.cos(a), 16 + 12 * np.sin(a))], 1.1),
            "7cc055", round=1)
    return s


@tile("vines", "garland")
def vines(name):
    s = Sprite()
    rng = np.random.default_rng(12)
    for i, x in enumerate((3, 9, 15, 21, 28)):
        points = [(x + 1.6 * np.sin(t * 2 * np.pi + i), t * 32) for t in np.linspace(0, 1, 9)]
        s.add(s.stroke(points, 1.6), "3f7a2c" if name == "vines" else "2f6b35", round=1)
        for t in np.arange(0.06 + i % 2 * 0.06, 1, 0.125):
            side = 1 if rng.random() < 0.5 else -1
            px, py = x + 1.6 * np.sin(t * 2 * np.pi + i), t * 32
            leaf = "5da637" if name == "vines" else "3c8a44"
            s.add(s.ellipse(px + side * 2.1, py, 2.3, 1.6, side * 35), leaf, round=2, tone=rng.uniform(-0.12, 0.1))
    if name == "garland":
        for i, (x, y) in enumerate(((4, 5), (15, 3), (26, 7), (9, 13), (21, 15), (4, 21), (15, 23), (27, 22), (10, 29),
                (22, 29))):
            s.add(s.ellipse(x, y, 2.1), ("ff5a47", "ffd84a", "54b8ff", "ff8fd0", "8ee05a")[i % 5], round=2, shine=0.12)
    return s


@tile("cobweb")
def cobweb(name):
    s = Sprite()
    spokes = [i * np.pi / 4 + 0.12 for i in range(8)]
    for a in spokes:
        s.add(s.stroke([(16, 16), (16 + 23 * np.cos(a), 16 + 23 * np.sin(a))], 1.1), "eef0f4", round=1)
    for r in (5, 10, 15):
        for a, b in zip(spokes, spokes[1:] + [spokes[0] + 2 * np.pi]):
            m = (a + b) / 2
            s.add(s.stroke(curve([(16 + r * np.cos(a), 16 + r * np.sin(a)),
                (16 + r * 0.8 * np.cos(m), 16 + r * 0.8 * np.sin(m)),
                                  (16 + r * np.cos(b), 16 + r * np.sin(b))], 5), 1.0), "dcdfe6", round=1)
    return s


SAPLINGS = {"oak": ("5a9e33", "7d5c37"), "spruce": ("3f7350", "54392a"), "birch": ("8cb84a", "e5e0d4"),
    "jungle": ("3f9a2c", "75603a"),
            "acacia": ("86a83a", "8a7a6c"), "dark_oak": ("3c7a2b", "43301f")}


def _sapling(name):
    wood = name[:-8]
    leaf, bark = SAPLINGS[wood]
    s = Sprite()
    stalk(s, 16, 12, 0, 2.6, bark)
    if wood == "spruce":
        for y, r in ((26, 9), (19, 7.4), (12, 5.6), (6, 3.6)):
            s.add(s.polygon([(16 - r, y), (16, y - r * 1.1), (16 + r, y), (16 + r * 0.4, y - 1), (16, y + 1),
                (16 - r * 0.4, y - 1)]), leaf, round=3)
        return s
    crowns = {"oak": ((16, 11, 7), (10, 17, 5), (22, 16, 5.2)), "birch": ((16, 8, 5), (12, 15, 4.6), (20, 15, 4.6),
        (16, 20, 4)),
              "jungle": ((9, 12, 5.5), (23, 11, 5.5), (16, 7, 5.5)), "acacia": ((9, 13, 5), (22, 8, 5.6), (15, 10, 4)),
              "dark_oak": ((16, 10, 8), (8, 14, 5.5), (24, 14, 5.5), (16, 18, 6))}[wood]
    if wood in ("jungle", "acacia"):
        for x, y, _ in crowns[:2]:
            s.add(s.stroke([(16, 24), (x, y)], 2, 1.4), bark, round=1)
    for x, y, r in crowns:
        s.add(s.ellipse(x, y, r, r * (0.6 if wood == "acacia" else 0.85)), leaf, round=4)
    rng = np.random.default_rng(seed_of(name))
    for x, y, r in crowns:
        for _ in range(int(r * 1.5)):
            a, d = rng.random() * 6.3, rng.random() ** 0.5 * 0.8
            px, py = x + np.cos(a) * d * r, y + np.sin(a) * d * r * (0.5 if wood == "acacia" else 0.8)
            s.add(s.ellipse(px, py, 1.4, 0.9, 35), leaf, round=1, tone=0.2 if rng.random() < 0.6 else -0.25)
    return s


for _wood in SAPLINGS:
    TILES[_wood + "_sapling"] = _sapling


# ---- crops: four rows of plants seen from the side

@tile(*(f"wheat_{i}" for i in range(8)))
def wheat(name):
    age = int(name[-1])
    s = Sprite()
    colour = mix("5fae3c", "e3bb42", max(0, (age - 3) / 4))
    tall = 5 + age * 3.4
    for i, x in enumerate((4, 9, 14, 19, 24, 28)):
        lean = (1.2, -0.8, 0.6, -1, 1, -0.6)[i]
        high = tall * (1, 0.9, 1.04, 0.93, 1, 0.88)[i]
        s.add(s.stroke([(x, 32), (x + lean, 32 - high)], 1.8, 1.4), ramp(colour, 0.28), round=1)
        blade(s, x, 31, (-3, 3)[i % 2], -high * 0.55, 1.6, "5fae3c" if age < 6 else "cfa63a")
        if age >= 4:
            ear = ramp(mix("9cc04a", "ecc34a", (age - 4) / 3), 0.28)
            top = 32 - high
            s.add(s.ellipse(x + lean, top + 1.5, 1.8, 2.0 + (age - 3) * 0.8), ear, round=2)
            if age == 7:
                s.add(s.stroke([(x + lean, top - 2), (x + lean + 0.6, top - 4)], 1), ear, round=1)
    return s


def _leafy(name, leaf, root, style):
    stage = int(name[-1])
    s = Sprite()
    tall = (6, 10, 14, 18)[stage]
    for i, x in enumerate((5, 13, 20, 27)):
        for dx, part in ((-3.5, 0.75), (3.5, 0.8), (0, 1)):
            if style == "carrot":
                tip = (x + dx, 31 - tall * part)
                s.add(s.stroke([(x, 31), tip], 1.5), leaf, round=1, tone=dx * 0.02)
                for t in (0.5, 0.75, 1):
                    px, py = x + (tip[0] - x) * t, 31 + (tip[1] - 31) * t
                    s.add(s.ellipse(px, py, 1.6, 1.0), leaf, round=1, tone=0.1 - abs(dx) * 0.03)
            else:
                s.add(s.ellipse(x + dx * 0.8, 31 - tall * part * 0.75, 1.8 + stage * 0.45, 2.2 + stage * 0.7, dx * 7),
                    leaf, round=2,
                      tone=dx * -0.02)
                is_ripe_beet = style == "beet" and stage == 3
                s.add(s.stroke([(x, 32), (x + dx * 0.8, 31 - tall * part * 0.6)], 1.2), root if is_ripe_beet else leaf,
                      round=1)
        if stage == 3:
            if style == "potato":
                s.add(s.ellipse(x, 30.6, 2.6, 2.0), root, round=2)
            else:
                s.add(s.ellipse(x, 30.8, 2.2, 2.4), root, round=2)
    return s


for _i in range(4):
    TILES[f"carrots_{_i}"] = lambda name: _leafy(name, "5cad3a", "f28a26", "carrot")
    TILES[f"potatoes_{_i}"] = lambda name: _leafy(name, "4c9a3a", "d7ab62", "potato")
    TILES[f"beetroots_{_i}"] = lambda name: _leafy(name, "4f9a44", "b02a44", "beet")


@tile("nether_wart_0", "nether_wart_1", "nether_wart_2")
def nether_wart(name):
    stage = int(name[-1])
    s = Sprite()
    for i, x in enumerate((5, 12, 19, 26)):
        top = 32 - (5, 10, 16)[stage] * (1, 0.85, 1.05, 0.9)[i]
        s.add(s.stroke([(x, 32), (x, top + 2)], 2.2), "7a1f2a", round=1)
        s.add(s.ellipse(x, top + 1.5, 1.8 + stage * 0.9, 1.6 + stage * 0.7), "c0282e", round=2.5)
        if stage:
            s.add(s.ellipse(x - 2.4, (32 + top) / 2 + 2, 1.6), "a8242e", round=2)
            s.add(s.ellipse(x + 2.4, (32 + top) / 2 + 4, 1.5), "c0282e", round=2)
    return s


@tile("stem", "stem_grown")
def stem(name):
    s = Sprite()
    if name == "stem":
        s.add(s.stroke(curve([(16, 32), (15, 24), (17, 15), (14, 6)]), 2.4, 1.4), "6aa83a", round=1)
        for x, y, dx, dy in ((16, 26, -6, -5), (16, 21, 7, -5), (16.5, 14, -7, -4), (15, 10, 6, -3)):
            blade(s, x, y, dx, dy, 3.6, "7cb848")
        return s
    # bends over to the fruit on the right
    s.add(s.stroke(curve([(15, 32), (14, 25), (17, 19), (24, 17), (32, 19)]), 2.6, 2.2), "b39a45", round=1)
    for x, y, dx, dy in ((14, 28, -6, -4), (16, 20, -5, -5), (23, 17, 3, -6)):
        blade(s, x, y, dx, dy, 3.4, "9aa845")
    return s


@tile("cocoa_0", "cocoa_1", "cocoa_2")
def cocoa(name):
    """Fruit skin all over, so that every part of the pod is covered; the stem hangs in the upper right corner."""
    colour = ("7fae4a", "c9963f", "b5622a")[int(name[-1])]
    rib = np.abs(XS / 6.4 % 1 - 0.5) * 2
    picture = np.zeros((TILE, TILE, 4))
    picture[..., :3] = pick(ramp(colour, 0.24), 0.62 - rib * 0.22 - YS / 32 * 0.14 + (clouds(3, 5, 2) - 0.5) * 0.2)
    picture[..., 3] = 255
    corner = (XS >= 22) & (YS < 8)
    picture[corner] = 0
    s = Sprite()
    s.add(s.stroke(curve([(23, 7), (25, 2), (31, 1)], 6), 2.4), "7d8a3a", round=1)
    on = corner & (s.picture[..., 3] > 0)
    picture[on] = s.picture[on]
    return picture


# ---- light

FLAME = np.array([rgb(c) for c in ("c93a14", "f0701e", "ffa22c", "ffcf4a", "ffee96", "fffbe0")])


@tile("torch", "redstone_torch", "redstone_torch_off")
def torch(name):
    """A stick four pixels wide and twenty high; its top six glow."""
    s = Sprite()
    s.add(s.box(14, 12, 18, 32), "9b6c3a", round=2)
    glow = {"torch": ("ffe27a", "fff9d8", "ff9d2e"), "redstone_torch": ("ff5a3c", "ffc4ae", "c9221a"),
            "redstone_torch_off": ("6d2a26", "8a3a34", "4a1c1c")}[name]
    s.picture[12:18, 14:18] = [*rgb(glow[0]), 255]
    s.picture[13:16, 15:17] = [*rgb(glow[1]), 255]
    s.picture[17, 14:18] = [*rgb(glow[2]), 255]
    return s


def flames(seed, phase, count=7):
    """Licking tongues of flame; `phase` 0-1 runs once round the loop."""
    rng = np.random.default_rng(seed)
    ys, xs = (np.mgrid[0:TILE, 0:TILE] + 0.5) / TILE
    low, turn_ = 1 - ys, phase * 2 * np.pi
    heat = np.full((TILE, TILE), -1.0)
    for i in range(count):
        start, pace = rng.random() * 2 * np.pi, rng.integers(1, 3)
        high = rng.uniform(0.5, 0.92) * (1 + 0.2 * np.sin(turn_ * pace + start))
        wide = rng.uniform(0.11, 0.19)
        sway = 0.055 * np.sin(low * 7 - turn_ + start) * low * 1.6
        dx = np.abs((xs - (i + 0.5) / count - sway + 0.5) % 1 - 0.5) / wide
        top = high * (1 - np.clip(dx, 0, 1) ** 1.3)
        heat = np.maximum(heat, 1 - low / np.maximum(top, 0.01))
        spark = ((start + phase * pace) % 1) * 0.7 + 0.35
        heat[(np.abs(low - spark) < 0.03) & (dx < 0.2)] = 0.3
    picture = np.zeros((TILE, TILE, 4))
    picture[..., :3] = pick(FLAME, heat * 1.02)
    picture[..., 3] = np.where(heat > 0, 255, 0)
    return picture


@tile("campfire_flame", "campfire_signal_flame")
def campfire_flame(name):
    return flames(5 if name == "campfire_flame" else 9, 0.3, 6)


@tile("campfire_log", "campfire_end", "campfire_ember")
def campfire(name):
    if name == "campfire_end":
        return TILES["oak_rings"]("oak_rings")
    if name == "campfire_log":
        return np.rot90(TILES["oak_log"]("oak_log")).copy()
    glow = clouds(4, 5, 2)
    return pick(np.array([rgb(c) for c in ("2b2228", "3b2c2e", "57332c", "a8401c", "f07a24", "ffc24a")]),
        np.clip(glow * 1.15 - 0.12, 0, 0.99))
