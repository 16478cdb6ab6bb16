"""Icons of food, materials, potions and curiosities."""
import numpy as np

from items_tools import GREEN, ITEMS, effect_sign, item
from pixels import mix, noise
from sprites import curve, turn
from tiles_made import DYES

FRUIT = curve([(16, 10.6), (22, 8), (27, 12), (27, 19), (23, 26), (18.6, 28.6), (16, 27.4), (13.4, 28.6), (9, 26),
    (5, 19), (5, 12), (10, 8), (16, 10.6)], 6)


def crumbs(s, mask, colour, count, seed=1, size=0.8):
    """Small specks inside a mask."""
    rng = np.random.default_rng(seed)
    ys, xs = np.nonzero(mask)
    for i in rng.integers(0, len(ys), count):
        x, y = xs[i] / s.unit - s.margin, ys[i] / s.unit - s.margin
        s.add(s.ellipse(x, y, size) & mask, colour, round=0.6)


def sparkle(s, x, y, radius):
    """The mask of a star with four points."""
    return s.polygon([turn([(x, y - radius * (0.36 if i % 2 else 1))], i * 45, (x, y))[0] for i in range(8)])


# ---- fruit and vegetables

@item("apple")
def apple(s, colour="de372c"):
    s.add(s.polygon(FRUIT), colour, round=8, shine=0.04)
    s.add(s.stroke(curve([(16, 11.4), (16, 7), (18, 3.6)]), 1.8), "6b4a2c", round=0.9)
    s.add(s.ellipse(22, 5.6, 4.2, 2, -24), GREEN if colour == "de372c" else "d9a72a", round=2)


@item("potato")
def potato(s, kind="raw"):
    colour = {"raw": "dcb06a", "baked": "c98a3e", "poisonous": "a9b04e"}[kind]
    body = s.polygon(curve([(2.6, 21), (5, 14), (12, 10.6), (18, 6.4), (25.6, 6), (29.4, 12), (26.6, 19), (19, 23),
                            (13, 26.4), (5.6, 26), (2.6, 21)], 6))
    s.add(body, colour, round=8)
    for x, y in ((7.4, 19), (22, 10), (23, 16.6), (13, 22)):
        s.add(s.ellipse(x, y, 1.2, 0.8, 30), mix(colour, "5a3a20", 0.45), round=0.4)
    if kind == "baked":
        s.add(s.polygon(curve([(10, 12.4), (16, 13.4), (22.6, 12), (20, 16.6), (15, 18), (11, 16.4), (10, 12.4)], 6)),
            "f8e3a4", round=2)
        s.add(s.polygon([(14, 12.4), (18.4, 12), (18.8, 15.2), (14.6, 15.8)]), "fbd23f", round=1)


@item("carrot")
def carrot(s, colour="f28a26"):
    for dx, dy in ((-1, -6), (3, -5.4), (5.6, -1.4)):
        s.add(s.stroke(curve([(21.6, 10.4), (21.6 + dx * 0.5, 10.4 + dy * 0.7), (22 + dx, 9.6 + dy)]), 2.6, 1.4), GREEN,
            round=1.2)
    s.add(s.polygon(curve([(17.4, 8.4), (23.6, 9), (24, 15), (17, 22.4), (4.6, 28.4), (10, 16), (17.4, 8.4)], 6)),
        colour, round=4, shine=0.03)
    for a, b in (((13.4, 13.6), (16, 15)), ((18.6, 18), (16, 16.6)), ((9.4, 20), (11.4, 21))):
        s.add(s.stroke([a, b], 0.8), mix(colour, "7a3a10", 0.45), round=0.1)


@item("beetroot")
def beetroot(s):
    for dx, dy in ((-6, -7), (0, -8.4), (6, -7)):
        s.add(s.stroke(curve([(16, 13), (16 + dx * 0.5, 9), (16 + dx, 13 + dy)]), 1.8), "b02a44", round=0.9)
        s.add(s.ellipse(16 + dx * 1.1, 12.6 + dy, 2.8, 2.2, dx * 4), GREEN, round=2)
    s.add(s.polygon(curve([(16, 11.4), (22, 12), (25, 17), (22, 23), (17, 26), (16, 30.6), (15, 26), (10, 23), (7, 17),
        (10, 12), (16, 11.4)], 6)), "a8284a", round=6, shine=0.04)


@item("melon")
def melon(s, gold=None):
    arc = [(3.4, 9), (28.6, 9)] + curve([(28.6, 9), (27, 17), (22, 23.6), (16, 26), (10, 23.6), (5, 17), (3.4, 9)], 6)
    s.add(s.polygon(arc), "fbcb3a" if gold else "5ca32f", round=1.6)
    inner = [(16 + (x - 16) * 0.88, 9 + (y - 9) * 0.86) for x, y in arc]
    s.add(s.polygon(inner), "fdf0a8" if gold else "e4efb0", round=0.1)
    flesh = [(16 + (x - 16) * 0.8, 9 + (y - 9) * 0.77) for x, y in arc]
    s.add(s.polygon(flesh), "ef5148", round=3)
    for x, y in ((9, 12.4), (14, 13.6), (19, 12), (23.4, 13), (12, 17.4), (17, 18.4), (21, 17)):
        s.add(s.ellipse(x, y, 0.8, 1.2), "fbd94a" if gold else "3a2026", round=0.4)


@item("bread")
def bread(s):
    s.add(s.polygon(curve([(4, 22), (5.4, 16), (12, 9.6), (20, 5), (26, 5.4), (28.6, 10), (26, 16.6), (19, 23),
        (11, 27.4), (5.6, 26.6), (4, 22)], 6)), "cf8a3c", round=6, shine=0.02)
    for x, y in ((10.4, 15.6), (15.4, 12), (20.4, 8.6)):
        s.add(s.stroke(curve([(x, y), (x + 4, y + 2), (x + 6, y + 6)]), 2.2), "f3d190", round=1)


@item("cookie")
def cookie(s):
    disc = s.ellipse(16, 16, 11.6)
    s.add(disc, "d49a52", round=4)
    for x, y, r in ((11, 11, 2.1), (19, 9.4, 1.7), (22, 16, 2.1), (14.6, 17, 1.7), (10, 20.4, 1.9), (18.4, 22.4, 2.1)):
        s.add(s.ellipse(x, y, r), "5b3320", round=1.6)


@item("pie")
def pie(s):
    s.add(s.polygon([(4, 15), (28, 15), (24.6, 25.4), (7.4, 25.4)]), "cf9a52", round=3)
    for x in np.arange(7.4, 26, 3.4):
        s.add(s.stroke([(x, 17), (x + (16 - x) * 0.12, 24.6)], 0.8), "a06d30", round=0.1)
    s.add(s.ellipse(16, 14.4, 13, 6), "e0b068", round=2.4)
    s.add(s.ellipse(16, 13.8, 10.6, 4.4), "ea8a2c", round=3)
    s.add(s.polygon(curve([(12.6, 13.6), (13.6, 11), (16, 11.6), (18.6, 10.8), (19.4, 13.4), (16, 15.8), (12.6, 13.6)],
        5)), "fff6e6", round=2)


# ---- meat and fish

@item("porkchop", "beef", "bear", "lion")
def chop(s, done, kind=None):
    raw, cooked, rim, shape = {
        "porkchop": ("f4a3a0", "c9854c", "f9d4c6", [(7, 9), (14, 4.6), (23, 6), (28, 13), (25, 20), (17, 23), (11, 28),
            (5, 25), (4.4, 16), (7, 9)]),
        "beef": ("d2453e", "8a4a2c", "f6d8c8", [(5, 12), (11, 6), (20, 5.4), (27, 9), (28.4, 17), (23, 23), (15, 25.6),
            (7, 23), (4, 18), (5, 12)]),
        "bear": ("a8343c", "6f3a26", "e6b9a2", [(6, 7), (15, 4.4), (25, 7), (28, 15), (26, 24), (17, 28), (8, 25),
            (4, 16), (6, 7)]),
        "lion": ("e07a4c", "b06a34", "f8dfae", [(4, 15), (9, 7), (19, 5), (26, 10), (27.6, 18), (20, 24), (11, 25),
            (5, 21), (4, 15)])}[kind]
    cooked_now = done == "cooked"
    colour = cooked if cooked_now else raw
    outline = curve(shape, 6)
    s.add(s.polygon(outline), mix(rim, cooked, 0.45) if cooked_now else rim, round=2.4)
    inner = [(16 + (x - 16) * 0.8, 15.6 + (y - 15.6) * 0.8) for x, y in outline]
    s.add(s.polygon(inner), colour, round=4)
    if cooked_now:
        for a, b in (((9, 12), (14, 19)), ((14, 10), (19, 17.6)), ((19, 9), (23.4, 15))):
            s.add(s.stroke([a, b], 1.3) & s.polygon(inner), mix(colour, "2c1810", 0.5), round=0.1)
    else:
        s.add(s.stroke(curve([(9, 17), (13, 13), (19, 12.6), (23, 14.6)]), 1.2) & s.polygon(inner), rim, round=0.3)
    if kind == "beef":
        s.add(s.ellipse(12, 18, 2.6, 2), "f8f0e2", round=1.6)
    if kind == "bear":
        s.add(s.ellipse(16, 15.6, 3.6), "f8f0e2", round=2.4)
        s.add(s.ellipse(16, 15.6, 1.5), "d9a08a", round=1)
    if kind == "lion":
        s.add(s.stroke([(24, 20.4), (27.6, 25)], 3), "f8f0e2", round=1.5)
        s.add(s.ellipse(29, 25, 1.8) | s.ellipse(26.8, 27.2, 1.8), "f8f0e2", round=1.4)


for _kind in ("porkchop", "beef", "bear", "lion"):
    ITEMS[_kind] = lambda s, done, kind=_kind: chop(s, done, kind)


@item("chicken")
def chicken(s, done):
    """The whole bird, with its legs in the air."""
    colour = "c98238" if done == "cooked" else "f5c3b0"

    def leg(x, y, tone):
        s.add(s.stroke([(x + 3, y - 3), (x + 8, y - 8)], 2.2) | s.ellipse(x + 7.6, y - 9.4, 1.6)
              | s.ellipse(x + 9.4, y - 7.6, 1.6), "f8f0e2", round=1.2, tone=tone)
        s.add(s.stroke([(x - 2, y + 2), (x + 4, y - 4)], 9.4, 3.6), colour, round=4, tone=tone)
    leg(15.6, 14, -0.16)
    s.add(s.polygon(curve([(2.4, 21), (4.6, 13), (12, 9.6), (20, 12), (26, 19), (24, 26), (14, 27.6), (5, 26.4),
                           (2.4, 21)], 6)), colour, round=7, shine=0.04)
    leg(20, 19.6, 0.06)
    s.add(s.stroke([(6.6, 19), (8.4, 23.4), (12, 22)], 1.2), mix(colour, "7a3a20", 0.4), round=0.3)


@item("rabbit")
def rabbit(s, done):
    colour = "b8783c" if done == "cooked" else "ef9c92"
    s.add(s.stroke([(9, 22), (5, 27.4)], 3), "f8f0e2", round=1.5)
    s.add(s.polygon(curve([(8, 20), (7, 13), (12, 6), (19, 4), (25, 8), (27, 15), (22, 18), (17, 23), (12, 24),
        (8, 20)], 6)), colour, round=6, shine=0.04)
    s.add(s.ellipse(18.6, 11.4, 3.6, 2.8, -30), mix(colour, "ffffff", 0.28), round=2.4)


@item("rotten_flesh")
def rotten_flesh(s):
    body = s.polygon(curve([(5, 11), (11, 5), (17, 8), (23, 5), (27.4, 11), (24, 16), (27, 22), (20, 27), (14, 23),
        (8, 26), (4.4, 20), (8, 15.6), (5, 11)], 6))
    s.add(body, "a85a3c", round=4)
    crumbs(s, body, "76a04a", 11, 3, 1.6)
    crumbs(s, body, "6b2f26", 8, 5, 1.0)


@item("fish")
def fish(s, kind="cod", done="raw"):
    body, belly, fin = {"cod": ("6f94b4", "d6e4ea", "4f7390"), "salmon": ("e0705c", "f6c3ae", "a8463c"),
        "clown": ("f5822a", "f5822a", "d9601a"),
                        "puffer": ("f3c93a", "fbf1cf", "d99a26")}[kind]
    if done == "cooked":
        body, belly, fin = ("d9b478", "f4e6c4", "a8824c") if kind == "cod" else ("c85a2a", "f09a5c", "8a3a1e")
    if kind == "puffer":
        for a in np.linspace(0, 2 * np.pi, 14, False):
            s.add(s.polygon([(16 + 13.4 * np.cos(a), 16 + 13.4 * np.sin(a)),
                (16 + 9 * np.cos(a + 0.2), 16 + 9 * np.sin(a + 0.2)),
                             (16 + 9 * np.cos(a - 0.2), 16 + 9 * np.sin(a - 0.2))]), fin, round=0.8)
        s.add(s.ellipse(16, 16, 10), body, round=8)
        s.add(s.ellipse(16, 16, 10) & s.ellipse(16, 23, 8.6, 6.4), belly, round=4)
        for x in (11.6, 20.4):
            s.add(s.ellipse(x, 13, 2.5), "ffffff", round=2)
            s.add(s.ellipse(x, 13.2, 1.2), "2c2530", round=0.6)
        s.add(s.ellipse(16, 17.6, 2, 1.2), "c9602a", round=0.8)
        return
    s.add(s.polygon([(24, 8), (30, 2), (29.6, 10.4), (22, 12)]), fin, round=1.6)
    s.add(s.polygon([(11, 12), (14, 5.6), (20, 7), (18.6, 12)]) | s.polygon([(15, 20), (22, 22.6), (20, 16)]), fin,
        round=1.5)
    shape = s.polygon(curve([(2.6, 24), (5, 16.6), (12, 10.4), (20, 7.6), (25.6, 7), (25, 12.6), (21, 19.6), (14, 25),
        (6.6, 27), (2.6, 24)], 6))
    s.add(shape, body, round=5, shine=0.02)
    s.add(shape & s.polygon([(3, 27), (10, 21), (18, 17), (26, 9), (27, 20), (12, 30)]), belly, round=3)
    if kind == "clown":
        for a, b in (((9, 11), (14.6, 25.6)), ((17.6, 7), (22, 19))):
            s.add(s.stroke([a, b], 3) & shape, "ffffff", round=1)
    if done == "cooked":
        for x, y in ((13.6, 12.4), (17, 10.4), (20.4, 9)):
            s.add(s.stroke([(x, y), (x + 3, y + 8)], 1.3) & shape, "5a2f1a", round=0.1)
    elif kind == "salmon":
        crumbs(s, shape & s.polygon([(3, 20), (12, 8), (26, 5), (22, 11), (10, 20)]), "9a3a34", 9, 4, 0.7)
    s.add(s.ellipse(7, 20.4, 1.7), "ffffff", round=1)
    s.add(s.ellipse(6.8, 20.6, 0.9), "2c2530", round=0.5)
    s.add(s.stroke(curve([(11, 14.4), (12.6, 19), (11.4, 23.4)]), 0.8), mix(body, "2c2530", 0.35), round=0.1)


# ---- bowls, bottles and buckets

@item("bowl")
def bowl(s, soup=None, filling=None):
    s.add(s.polygon(curve([(2.6, 15), (5, 23), (11, 28.6), (21, 28.6), (27, 23), (29.4, 15)], 6)), "a5693a", round=5)
    s.add(s.ellipse(16, 15, 13.4, 5.6), "c98a52", round=1.6)
    s.add(s.ellipse(16, 15.2, 11, 4.2), soup or "6f4526", round=1.4 if soup else 3)
    if filling == "mushrooms":
        for x, y, colour in ((20.4, 9.4, "9a6a42"), (11.6, 11, "d8352c")):
            s.add(s.box(x - 1.5, y, x + 1.5, y + 5), "f6ecd8", round=1.2)
            s.add(s.ellipse(x, y + 1, 5, 5.4) & s.box(0, 0, 32, y + 1), colour, round=3)
        s.add(s.ellipse(10, 9, 1) | s.ellipse(13.4, 10, 0.9), "ffffff", round=0.1)
    elif filling == "meat":
        s.add(s.stroke([(20, 11), (25, 5)], 2.2) | s.ellipse(24.6, 3.8, 1.6) | s.ellipse(26.4, 5.6, 1.6), "f8f0e2",
              round=1.2)
        s.add(s.stroke([(17.6, 13.6), (21, 9.6)], 7.4, 4), "8a4a2c", round=3)
        s.add(s.ellipse(9.4, 14.4, 2.5, 1.8) | s.ellipse(13, 17, 2.5, 1.6), "f2761e", round=1.4)
        s.add(s.ellipse(23, 16.4, 1.8, 1.2), GREEN, round=1)
    elif filling == "cream":
        s.add(s.stroke(curve([(11, 15.4), (15, 13.4), (20.4, 14.6), (17, 16.6), (15, 15.6)]), 1.1), "fbe6ea", round=0.1)


BOTTLE = [(13, 9), (19, 9), (24, 11.6), (26, 15), (26, 28), (23.6, 30.6), (8.4, 30.6), (6, 28), (6, 15), (8, 11.6)]


@item("potion")
def potion(s, colour=None, kind="drink", sign=None):
    """An upright bottle to drink from, or a ball with a slanting neck to throw."""
    if kind == "splash":
        tilt = lambda points: turn(points, 35, (15, 20))
        body, neck = s.ellipse(15, 20, 10.6), s.polygon(tilt([(12, 3), (18, 3), (18, 12), (12, 12)]))
        collar, cork = (s.polygon(tilt([(15 - w, a), (15 + w, a), (15 + w, b), (15 - w, b)]))
                        for w, a, b in ((4.4, 4, 7), (2.6, 0.4, 4)))
        middle = 15
    else:
        body, neck = s.polygon(BOTTLE), s.box(13, 4, 19, 10)
        collar, cork, middle = s.box(11.6, 4.6, 20.4, 7.2), s.box(13.4, 0.8, 18.6, 4.6), 16
    s.add(body | neck, "cfe4ee", round=2.4)
    if colour:
        inner = s.box(0, 14, 32, 32) & (s.depth(body) > 1.6)
        s.add(inner, colour, round=2.4, contrast=0.8)
        s.add(inner & s.box(0, 0, 32, 15), mix(colour, "ffffff", 0.45), round=0.1)
        s.add(cork, "a8703a", round=1.4)
    if sign:
        effect_sign(s, sign, colour, middle, 22)
    s.add(s.stroke([(middle - 7.2, 18), (middle - 7.2, 22)], 1.3), "ffffff", round=0.1)
    s.add(collar, "f0b53a" if kind == "splash" else "a9c6d4", round=1.2)


@item("xp_bottle")
def xp_bottle(s):
    potion(s, "a7e63a", "splash")
    for x, y in ((12.6, 20), (19, 19), (15.6, 25)):
        s.add(s.ellipse(x, y, 1.7), "f3ff8a", round=1.5)


@item("bucket")
def bucket(s, load=None):
    s.add(s.stroke(curve([(5, 11), (8, 3.6), (16, 1.4), (24, 3.6), (27, 11)]), 1.6), "8f96a6", round=0.8)
    s.add(s.polygon([(4.4, 10), (27.6, 10), (24, 29), (8, 29)]), "c3c9d4", round=5, shine=0.02)
    s.add(s.ellipse(16, 10.4, 11.8, 4.4), "e2e6ec", round=1.2)
    s.add(s.ellipse(16, 10.8, 9.8, 3.1), load or "5f6575", round=1.4)
    if load:
        s.add(s.ellipse(13, 10, 3.6, 0.8), mix(load, "ffffff", 0.6), round=0.3)
        s.add(s.polygon(curve([(18.6, 13), (24.4, 11.6), (24, 17), (22.6, 19.4), (21, 16), (19.6, 17), (18.6, 13)], 5)),
            load, round=1.4)


# ---- things found and made

@item("ingot")
def ingot(s, colour):
    s.add(s.polygon([(2.4, 20), (7, 11), (20, 6.6), (29.6, 11), (29.6, 17), (14, 25.6), (2.4, 24)]), colour, round=0.1,
        tone=-0.14)
    s.add(s.polygon([(7, 11), (20, 6.6), (29.6, 11), (16, 17)]), colour, round=1.2, tone=0.14)
    s.add(s.polygon([(7, 11), (16, 17), (14, 25.6), (2.4, 24), (2.4, 20)]), colour, round=1.2, tone=-0.02)
    s.add(s.stroke([(10.4, 11.6), (20, 8.4)], 1.0), mix(colour, "ffffff", 0.75), round=0.1)


@item("nugget")
def nugget(s, colour):
    for x, y, r in ((19, 11.6, 6.0), (11.6, 19, 6.6)):
        s.add(s.polygon([(x - r, y), (x - r * 0.4, y - r * 0.8), (x + r * 0.5, y - r * 0.7), (x + r, y + r * 0.1),
            (x + r * 0.4, y + r * 0.8), (x - r * 0.6, y + r * 0.7)]), colour, round=0.1)
        s.add(s.polygon([(x - r, y), (x - r * 0.4, y - r * 0.8), (x + r * 0.5, y - r * 0.7), (x + r * 0.1, y)]), colour,
            round=0.1, tone=0.24)
        s.add(s.polygon([(x + r, y + r * 0.1), (x + r * 0.4, y + r * 0.8), (x - r * 0.6, y + r * 0.7),
            (x + r * 0.1, y)]), colour, round=0.1, tone=-0.16)


@item("gem")
def gem(s, colour, cut="diamond"):
    if cut == "diamond":
        crown, tip = [(3, 12), (9, 5), (23, 5), (29, 12)], (16, 28.6)
        s.add(s.polygon([crown[0], tip, crown[3]]), colour, round=0.1, tone=-0.12)
        s.add(s.polygon([(10.6, 12), tip, (21.4, 12)]), colour, round=0.1, tone=0.12)
        s.add(s.polygon([(3, 12), (10.6, 12), tip]), colour, round=0.1, tone=0.0)
        s.add(s.polygon(crown), colour, round=0.1, tone=0.05)
        s.add(s.polygon([(9, 5), (23, 5), (21.4, 12), (10.6, 12)]), colour, round=0.1, tone=0.3)
        s.add(s.polygon([(3, 12), (9, 5), (10.6, 12)]), colour, round=0.1, tone=0.14)
    else:
        s.add(s.polygon([(10, 3), (22, 3), (27, 11), (27, 21), (22, 29), (10, 29), (5, 21), (5, 11)]), colour,
            round=0.1, tone=-0.14)
        s.add(s.polygon([(10, 3), (22, 3), (18.6, 9), (13.4, 9), (11, 13), (11, 19), (5, 21), (5, 11)]), colour,
            round=0.1, tone=0.16)
        s.add(s.polygon([(13.4, 9), (18.6, 9), (21, 13), (21, 19), (18.6, 23), (13.4, 23), (11, 19), (11, 13)]), colour,
            round=0.1, tone=0.08)
    s.add(s.stroke([(12.6, 7.4), (12, 10)], 1.5), "ffffff", round=0.1)


@item("lump")
def lump(s, colour):
    s.add(s.polygon([(5, 18), (8, 10), (15, 5), (23, 7), (28, 14), (26, 23), (18, 27.6), (9, 25.6)]), colour, round=5)
    s.add(s.polygon([(8, 10), (15, 5), (19, 11), (12, 15)]), colour, round=0.1, tone=0.26)
    s.add(s.polygon([(19, 11), (23, 7), (28, 14), (22, 18)]), colour, round=0.1, tone=0.06)
    s.add(s.polygon([(12, 15), (19, 11), (22, 18), (15, 22)]), colour, round=0.1, tone=-0.05)


@item("charcoal")
def charcoal(s):
    for a, b, tone in (((6, 21), (22, 8), 0.0), ((10, 26), (26, 14), 0.08)):
        s.add(s.stroke([a, b], 8), "4a3a34", round=4, tone=tone, grain=(noise(7, 18, s.size) - 0.5) * 0.35)
        s.add(s.ellipse(a[0] - 0.4, a[1] + 0.4, 3.4, 3.8, -40), "8a6a50", round=1)
        s.add(s.ellipse(a[0] - 0.4, a[1] + 0.4, 1.6, 1.9, -40), "5c4234", round=1)


@item("flint")
def flint(s):
    s.add(s.polygon([(16, 2), (25, 13), (22, 25), (15, 30), (8, 24), (7, 13)]), "565461", round=2)
    s.add(s.polygon([(16, 2), (17, 14), (12, 23), (8, 24), (7, 13)]), "565461", round=0.1, tone=0.2)
    s.add(s.polygon([(17, 14), (25, 13), (22, 25), (15, 30), (12, 23)]), "565461", round=0.1, tone=-0.14)


@item("shard")
def shard(s, colour):
    s.add(s.polygon([(6, 27), (4, 17), (12, 9), (14, 20)]), colour, round=2)
    s.add(s.polygon([(12, 28), (10, 15), (17, 3), (22, 13), (19, 27)]), colour, round=3, tone=0.06, shine=0.05)
    s.add(s.polygon([(19, 28), (20, 17), (27, 11), (28.4, 22), (25, 28)]), colour, round=2, tone=-0.05)


@item("dust")
def dust(s, colour, glitter=None):
    heap = s.polygon(curve([(3, 26), (6, 21), (11, 19), (14, 12), (18, 11), (21, 18), (26, 21), (29, 26), (16, 28),
        (3, 26)], 6))
    s.add(heap, colour, round=7, grain=(noise(5, 16, s.size) - 0.5) * 0.4)
    crumbs(s, heap, glitter or mix(colour, "ffffff", 0.5), 12, 3, 0.7)
    for x, y in ((8, 15), (23, 13), (16, 7)):
        s.add(s.ellipse(x, y, 1.1), colour, round=0.8)


@item("dye")
def dye(s, number):
    """0 is black and 15 white: the colours run the other way round."""
    colour = DYES[15 - int(number)]
    s.add(s.polygon(curve([(3, 15), (5, 23), (11, 27.6), (21, 27.6), (27, 23), (29, 15)], 6)), "f1e6d6", round=5)
    s.add(s.ellipse(16, 15, 13, 5), "fbf5ea", round=1.4)
    s.add(s.ellipse(16, 15.2, 10.8, 3.6), colour, round=0.1, tone=-0.12)
    s.add(s.polygon(curve([(6, 15), (11, 11), (14, 6.6), (18, 6), (21, 11), (26, 15), (16, 18), (6, 15)], 6)), colour,
        round=6, grain=(noise(5, 16, s.size) - 0.5) * 0.25)


@item("ink")
def ink(s):
    """A pot with a quill in it."""
    s.add(s.polygon(curve([(17, 13), (19, 6), (24, 2.4), (29.6, 1.4), (27, 8), (22, 11.4), (17, 13)], 6)), "f6f3ee",
          round=2)
    s.add(s.stroke([(15, 17), (26, 4)], 1.1), "b9b0a4", round=0.5)
    s.add(s.polygon([(10, 17), (20, 17), (26, 21), (26, 29.6), (4, 29.6), (4, 21)]), "26242e", round=3, shine=0.04)
    s.add(s.box(9.4, 14, 20.6, 17.6), "8f96a6", round=1.4)


@item("lapis")
def lapis(s):
    lump(s, "2f55c8")
    crumbs(s, s.depth(s.picture[..., 3] > 0) > 2, "f7d65a", 9, 2, 0.8)


@item("bone_meal")
def bone_meal(s):
    """An open sack with a bone on it."""
    s.add(s.ellipse(16, 10, 8.4, 6.4), "f6f4f0", round=5, grain=(noise(5, 16, s.size) - 0.5) * 0.25)
    s.add(s.polygon(curve([(7, 12), (4.6, 21), (6, 28.6), (16, 30), (26, 28.6), (27.4, 21), (25, 12)], 6)), "a98352",
          round=5)
    s.add(s.stroke(curve([(6.6, 11.4), (16, 13.4), (25.4, 11.4)]), 3.6), "c9a46c", round=1.8)
    knobs = [s.ellipse(x, y, 1.7) for x in (11, 21) for y in (20.8, 23.6)]
    s.add(np.any([s.box(11, 21, 21, 23.4), *knobs], 0), "f8f4ea", round=1)


@item("embers")
def embers(s):
    """A powder that burns."""
    s.add(s.polygon(curve([(7, 24), (5, 16), (7.4, 10), (11, 14), (12.6, 7), (17.6, 1.6), (19, 8), (22, 12), (25, 8),
                           (27.4, 16), (25, 24)], 5)), "ea5a1e", round=3)
    s.add(s.polygon(curve([(11, 24), (11.4, 18), (16.4, 10), (18, 16), (21.6, 17), (21, 24)], 5)), "ffd24a", round=2)
    heap = s.polygon(curve([(3, 28), (8, 23.4), (16, 20.4), (24, 23.4), (29, 28), (16, 29.6), (3, 28)], 6))
    s.add(heap, "f08a22", round=4, grain=(noise(5, 16, s.size) - 0.5) * 0.4)
    crumbs(s, heap, "fff0a0", 9, 3, 0.7)


@item("stick")
def stick(s, colour="a5693a"):
    s.add(s.stroke([(5.6, 27), (26.4, 5)], 3.6), colour, round=1.8)
    s.add(s.stroke([(14, 18), (10.4, 13.4)], 2.2), colour, round=1.1)


@item("string")
def string(s):
    s.add(s.stroke(curve([(5, 8), (12, 4), (21, 6), (22, 13), (13, 16), (9, 21), (14, 27), (23, 26), (28, 21)]), 1.7),
        "f1eee8", round=0.9)


@item("feather")
def feather(s, colour="f6f3ee"):
    s.add(s.polygon(curve([(27.6, 3.6), (28, 11), (22, 19), (12, 23.6), (8, 22), (10, 13), (18, 6), (27.6, 3.6)], 6)),
        colour, round=4)
    s.add(s.stroke(curve([(4.6, 28.4), (14, 18), (25.6, 5.6)]), 1.3), "b9b0a4", round=0.6)
    for a, b in (((14, 18.4), (12.6, 13)), ((18.6, 13.6), (25, 13.4)), ((12, 20.4), (18, 20.4))):
        s.add(s.stroke([a, b], 0.7), "cfc7bb", round=0.1)


@item("leather")
def leather(s, colour="b9713c", spots=None):
    hide = s.polygon(curve([(4, 5), (9, 8), (16, 6.4), (23, 8), (28, 5), (26, 12), (25, 17), (28.6, 27), (21, 24),
        (16, 26.4), (11, 24), (3.4, 27), (7, 17), (6, 12), (4, 5)], 6))
    s.add(hide, colour, round=4)
    if spots:
        crumbs(s, hide, spots, 7, 6, 2.0)
    s.add(s.stroke(curve([(9, 12), (9.6, 17), (8.4, 22)]), 0.8) | s.stroke(curve([(23, 12), (22.4, 17), (23.6, 22)]),
        0.8), mix(colour, "3a2016", 0.4), round=0.1)


@item("bone")
def bone(s):
    s.add(s.stroke([(9, 23), (23, 9)], 4), "f2ead8", round=2)
    for x, y in ((6.4, 22), (10, 25.6), (22, 6.4), (25.6, 10)):
        s.add(s.ellipse(x, y, 3.2), "f2ead8", round=2.6)


@item("rabbit_foot")
def rabbit_foot(s):
    """A lucky paw on a ring, its pads towards the viewer."""
    s.add(s.ellipse(26, 5.6, 4.2) & ~s.ellipse(26, 5.6, 2.6), "f3c23a", round=0.8)
    toes = [(5, 19), (6.6, 25), (12.6, 27)]
    fur = s.stroke([(21.6, 10), (12, 19.6)], 7.4, 13.4)
    s.add(np.any([fur, *(s.ellipse(x, y, 3.6) for x, y in toes)], 0), "dcc19a", round=4,
          grain=(noise(3, 14, s.size) - 0.5) * 0.2)
    s.add(s.ellipse(12.6, 19.2, 3.6, 3, 45), "e58a94", round=2)
    for x, y in toes:
        s.add(s.ellipse(x + 0.4, y - 0.4, 1.7), "e58a94", round=1.2)
    s.add(s.stroke([(19.6, 6.4), (25.2, 12)], 3.8), "f3c23a", round=1.8)


@item("tear")
def tear(s):
    s.add(s.polygon(curve([(16, 2.6), (19, 10), (24, 18), (22, 26), (16, 29), (10, 26), (8, 18), (13, 10), (16, 2.6)],
        6)), "cfeef2", round=7, shine=0.08)


@item("ball")
def ball(s, colour, kind="plain"):
    disc = s.ellipse(16, 16, 10.8)
    s.add(disc, colour, round=10, shine=0.06)
    if kind == "slime":
        s.add(s.ellipse(19, 19, 4.4), mix(colour, "1d4a20", 0.3), round=4)
    elif kind == "magma":
        crumbs(s, disc, "ffc53d", 9, 4, 1.7)
        crumbs(s, disc, "7a2c1c", 8, 6, 1.3)
    elif kind == "pearl":
        s.add(s.ellipse(16, 16, 5.6), mix(colour, "0c3038", 0.5), round=4)
        s.add(s.ellipse(16, 16, 2.5), "7fe8d4", round=2)
    elif kind == "clay":
        s.add(s.stroke(curve([(8, 18), (13, 21.6), (20, 20)]), 1), mix(colour, "4a5468", 0.45), round=0.1)


@item("seeds")
def seeds(s, colour, shape="round"):
    for i, (x, y) in enumerate(((9, 9), (19, 6.6), (25, 14), (13.4, 16), (6.4, 21), (20, 22), (13, 26.4),
            (26.4, 24.6))):
        rx, ry = {"round": (2.6, 2.2), "drop": (3.2, 2.0), "long": (3.0, 1.6)}[shape]
        s.add(s.ellipse(x, y, rx, ry, i * 47), colour, round=2)


@item("wheat")
def wheat(s):
    for dx, top in ((-7, 8), (7, 8), (0, 4)):
        s.add(s.stroke(curve([(16, 29), (16 + dx * 0.4, 20), (16 + dx, top + 4)]), 1.7), "d3a23a", round=0.8)
        for i in range(4):
            for side in (-1, 1):
                s.add(s.ellipse(16 + dx * (1 - i * 0.06) + side * 1.7, top + 1.6 + i * 3, 1.5, 2.3, side * 24),
                    "f2c544", round=1.4)
        s.add(s.ellipse(16 + dx, top - 0.6, 1.2, 2.2), "f2c544", round=1.2)
    s.add(s.box(12.4, 21, 19.6, 24), "b5552f", round=1.4)


@item("egg")
def egg(s, colour="f4e6cf", *spots):
    shape = s.polygon(curve([(16, 3.4), (21.6, 8), (25, 16), (23.4, 24), (16, 28.6), (8.6, 24), (7, 16), (10.4, 8),
        (16, 3.4)], 6))
    s.add(shape, colour, round=9, shine=0.04)
    for i, spot in enumerate(spots):
        for x, y, r in (((12, 11, 2.1), (20, 17, 2.4), (11.6, 22, 2.0)),
                ((17.6, 9.4, 1.5), (12, 17, 1.7), (19, 24, 1.9)))[i % 2]:
            s.add(s.ellipse(x, y, r) & shape, spot, round=1.6)


@item("creature")
def creature(s, skin, mark, ears, face):
    """A spawn egg: an egg with the creature's ears and face."""
    paint = lambda mask, colour=skin, **more: s.add(mask, colour, **({"round": 2} | more))
    for side in (-1, 1):
        x = lambda dx: 16 + side * dx
        if ears == "point":
            paint(s.polygon([(x(2.6), 8), (x(8.4), 1), (x(9.4), 11)]))
            paint(s.polygon([(x(5), 7.4), (x(7.7), 4), (x(8), 9)]), mark, round=1)
        elif ears == "round":
            paint(s.ellipse(x(7.6), 7, 3.6))
            paint(s.ellipse(x(7.6), 7.2, 1.8), mark, round=1)
        elif ears == "long":
            paint(s.ellipse(x(4.6), 5, 2.3, 5.4, side * 10))
            paint(s.ellipse(x(4.6), 5.4, 1.1, 3.6, side * 10), mark, round=1)
        elif ears == "floppy":
            paint(s.ellipse(x(9.6), 11, 4.2, 2.5, side * 28))
        elif ears == "horns":
            paint(s.stroke(curve([(x(5.6), 8), (x(9.6), 6.6), (x(10.4), 2.4)]), 2.8, 1.4), "efe6d2", round=1.2)
        elif ears == "legs":
            for y in (13, 17, 21):
                paint(s.stroke(curve([(x(7), y), (x(12.4), y - 3.4), (x(14.4), y + 2.4)]), 1.7, 1.2), mark, round=0.8)
        elif ears == "claws":
            paint(s.stroke(curve([(x(7), 20), (x(12.6), 17), (x(11.4), 11)]), 2.2), round=1)
            paint(s.polygon([(x(9), 12), (x(12), 5.4), (x(14.4), 11.6), (x(12), 9.6)]), mark, round=1)
        elif ears == "wings":
            paint(s.polygon(curve([(x(7), 15), (x(13.4), 12), (x(14.4), 18), (x(9), 23)], 5)), mark, round=2)
        elif ears == "fins":
            paint(s.polygon([(x(7), 14), (x(14), 10), (x(13), 17), (x(8.4), 20)]), mark, round=1.4)
        elif ears == "curls":
            paint(s.stroke(curve([(x(5), 8), (x(11), 7), (x(13.4), 12), (x(10), 16)]), 4, 2), mark, round=1.6)
        elif ears == "antlers":
            paint(s.stroke(curve([(x(4), 8), (x(9), 5.6), (x(12), 1)]), 1.9, 1.1) | s.stroke([(x(7), 6.4), (x(6), 1.4)], 1.3), mark, round=0.8)
        elif ears == "stalks":
            paint(s.stroke([(x(3), 8), (x(6), 4)], 2.4), mark, round=1)
            paint(s.ellipse(x(6.6), 3.6, 2.8), "f4f0c8")
            s.add(s.ellipse(x(6.2), 3.8, 1.2), "231c28", round=0.1)
        elif ears == "bell":
            paint(s.polygon([(x(6), 12), (x(14.4), 5), (x(13.4), 13), (x(8), 17)]), mark, round=1.4)
    if ears == "toadstool":
        paint(s.ellipse(16, 10.4, 13.4, 9) & s.box(0, 0, 32, 10.6), mark, round=3)
        paint(s.ellipse(10, 7.4, 1.9) | s.ellipse(17, 4.6, 1.6) | s.ellipse(23, 7.8, 1.7), "fff8ec", round=0.1)
    elif ears == "hood":
        paint(s.polygon(curve([(16, 1), (25, 7), (27.4, 18), (27, 28), (5, 28), (4.6, 18), (7, 7), (16, 1)], 6)), mark, round=3)
    elif ears == "chimney":
        paint(s.box(19.6, 2.4, 23.6, 13) | s.box(18.6, 1, 24.6, 3.4), "454c5c", round=1.2)
    elif ears == "straw":
        paint(s.polygon([(10, 10), (11.4, 3.4), (20.6, 3.4), (22, 10)]), mark)
        paint(s.ellipse(16, 9.4, 12.4, 2.2), mark, round=1.4)
    elif ears == "fuse":
        paint(s.stroke(curve([(16, 6), (16.4, 2.6), (20, 1.4)]), 1.5), "d9c7a0", round=0.7)
        paint(s.ellipse(21.4, 1.8, 2.4), "ffb32c", round=1.6)
    elif ears == "comb":
        paint(s.ellipse(13, 4.6, 2.2) | s.ellipse(16.4, 3.4, 2.4) | s.ellipse(19.6, 5, 2), mark)
    elif ears == "mane":
        paint(s.ellipse(16, 15, 13, 12.6), mark, round=3)
    elif ears == "bell":
        paint(s.ellipse(16, 3.6, 3) & ~s.ellipse(16, 3.6, 1.2), round=1)
        paint(s.ellipse(16, 28.6, 2.8), "ff9a2c")
        paint(s.polygon([(8, 18), (24, 18), (29, 27), (3, 27)]))
    shape = s.polygon(curve([(16, 4.4), (21.4, 8.6), (24.8, 16), (23.2, 24), (16, 28.4), (8.8, 24), (7.2, 16),
        (10.6, 8.6), (16, 4.4)], 6))
    if ears in ("toadstool", "straw", "hood"):
        shape &= s.box(0, 9.6, 32, 32)
    elif ears == "bell":
        shape &= s.box(0, 0, 32, 26)
    s.add(shape, skin, round=9, shine=0.02)
    if ears == "mop":
        paint(s.polygon([(6, 3), (26, 3), (24, 13), (21, 9.6), (18.6, 12), (15, 9), (12, 11.6), (10, 10), (8, 13)]) & shape, mark)
    if face == "keg":
        paint((s.box(0, 9, 32, 11) | s.box(0, 24, 32, 26)) & shape, mark, round=0.8)
    elif face == "mask":
        paint(s.polygon([(9.6, 10.6), (22.4, 10.6), (22.4, 18), (16, 27), (9.6, 18)]), "eee6d2")
    elif face in ("patches", "wrapped", "wool"):
        if face == "patches":
            paint((s.ellipse(21, 11, 4.4, 5) | s.ellipse(9.6, 23, 4, 3.4)) & shape, mark)
        elif face == "wool":
            paint((s.ellipse(16, 8, 8, 4.6) | s.ellipse(10, 11, 3) | s.ellipse(22, 11, 3)) & shape, "fbf8f0")
        else:
            for y in (9, 13.6, 21, 25):
                paint(s.stroke([(6, y + 1.6), (26, y - 1)], 0.9) & shape, mark, round=0.1)
    eye, glint = {"angry": ("e0301f", None), "hollow": ("1f1b24", None), "glow": ("f7e36a", "ffffff"),
        "sad": ("2a2028", None), "keg": ("ffc83c", None), "fangs": ("b8f04a", None), "grate": ("9ae4ff", None),
        "mask": ("1f1b24", "ffd24a")}.get(face, ("231c28", "ffffff"))
    for x in () if ears == "stalks" else (12.2, 19.8):
        s.add(s.ellipse(x, 15.4, 1.9, 1.2 if face == "sad" else 2.1), eye, round=0.1)
        if glint:
            s.add(s.ellipse(x - 0.5, 14.7, 0.7), glint, round=0.1)
    if face in ("snout", "patches"):
        paint(s.ellipse(16, 20.4, 4, 2.7), mark if face == "snout" else "f0b3a6")
        s.add(s.ellipse(14.6, 20.4, 0.8) | s.ellipse(17.4, 20.4, 0.8), "4a2a30", round=0.1)
    elif face == "beak":
        paint(s.polygon([(12.8, 18.6), (19.2, 18.6), (16, 23)]), "f5a02a", round=1.4)
    elif face == "muzzle":
        paint(s.ellipse(16, 20.6, 4.2, 3), mark)
        s.add(s.ellipse(16, 19.2, 1.5, 1.0), "231c28", round=0.1)
    elif face in ("angry", "hollow", "glow", "wrapped"):
        s.add(s.box(12.4, 20.4, 19.6, 22.4), "231c28", round=0.1)
        s.add(s.box(13.6, 20.4, 14.8, 22.4) | s.box(17.2, 20.4, 18.4, 22.4), "f2ead8", round=0.1)
    elif face == "moustache":
        paint(s.polygon(curve([(16, 19.4), (20, 19), (22.6, 22), (18.4, 22.6), (16, 21), (13.6, 22.6), (9.4, 22),
            (12, 19), (16, 19.4)], 5)), "6b4527", round=1.4)
    elif face == "sad":
        s.add(s.stroke(curve([(12.8, 22.6), (16, 20.4), (19.2, 22.6)]), 1.2), "231c28", round=0.1)
    elif face == "nose":
        paint(s.ellipse(16, 20, 1.9, 3.4), "c08868")
    elif face == "keg":
        s.add(s.stroke([(11, 21.6), (13.5, 19.6), (16, 21.6), (18.5, 19.6), (21, 21.6)], 1.2), "ffc83c", round=0.1)
    elif face == "fangs":
        paint(s.polygon([(11.6, 19.6), (15, 19.6), (14.2, 26)]) | s.polygon([(17, 19.6), (20.4, 19.6), (17.8, 26)]), "efe6cc", round=1)
    elif face == "grate":
        s.add(s.box(11, 19, 21, 25.4), "2e323e", round=0.1)
        for x in (12, 15, 18):
            s.add(s.box(x, 20, x + 2, 24.4), "ffb030", round=0.1)
    elif face != "mask":
        s.add(s.stroke(curve([(13.6, 20.6), (16, 22), (18.4, 20.6)]), 1.0), "231c28", round=0.1)


@item("brick")
def brick(s, colour):
    s.add(s.polygon([(3, 18), (13, 10), (29, 13), (29, 20), (19, 27), (3, 24)]), colour, round=0.1, tone=-0.15)
    s.add(s.polygon([(3, 18), (13, 10), (29, 13), (19, 20.6)]), colour, round=1.4, tone=0.14)
    s.add(s.polygon([(3, 18), (19, 20.6), (19, 27), (3, 24)]), colour, round=1.4)


@item("paper")
def paper(s):
    s.add(s.polygon([(7, 4), (24, 3), (26, 27), (9, 28.4)]), "f7f1e2", round=2)
    for y in (9, 13, 17, 21):
        s.add(s.stroke([(10.6, y + 0.6), (21.8 + (y - 9) * 0.06, y)], 0.8), "c9bda2", round=0.1)


@item("book")
def book(s, cover="a5562f", magic=None):
    """Its cover, leaning a little; one with `magic` has a star on it and sparkles."""
    shape = lambda *points: s.polygon(turn(points, -10))
    sheet = lambda x0, y0, x1, y1: shape((x0, y0), (x1, y0), (x1, y1), (x0, y1))
    s.add(sheet(6.6, 6, 27, 29), cover, round=1, tone=-0.24)
    s.add(sheet(8, 5, 26, 27.6), "f4ecd9", round=0.8)
    s.add(shape((17, 24), (20.4, 24), (20.4, 31.4), (18.7, 29.8), (17, 31.4)), "d8322c", round=0.8)
    s.add(sheet(5.4, 3, 24.4, 24.6), cover, round=1.6, tone=0.06)
    s.add(shape((5, 3), (8.8, 3), (8.8, 24.6), (7.6, 26.4), (8.8, 29), (5, 28)), cover, round=1.6, tone=-0.16)
    for y in (6.4, 20):
        s.add(sheet(5, y, 8.8, y + 1.4), magic or "e3b964", round=0.1)
    if magic:
        s.add(sparkle(s, 16.2, 13.8, 7.4), magic, round=1.6)
        s.add(sparkle(s, 27.6, 4.4, 3.6) | sparkle(s, 3.4, 26, 3), "fff0a0", round=0.6)
    else:
        s.add(sheet(11.6, 7.4, 21.6, 13.4), "e9d3a0", round=0.8)
        s.add(sheet(13.2, 10, 20, 11), cover, round=0.1, tone=-0.2)


@item("spider_eye")
def spider_eye(s, fermented=None):
    colour = "b56a5a" if fermented else "b3243a"
    s.add(s.polygon(curve([(5, 15), (9, 8), (17, 6), (25, 9), (27.6, 16), (24, 24), (15, 27), (7, 23), (5, 15)], 6)),
        colour, round=7, shine=0.04)
    s.add(s.ellipse(14.6, 15.4, 4.6), "5d0f20" if not fermented else "6b3a2c", round=3)
    s.add(s.ellipse(13.4, 14, 1.4), "ffe0d8", round=0.6)
    if fermented:
        for x, y in ((21, 12), (20.4, 21), (9, 21)):
            s.add(s.ellipse(x, y, 2), "8fae4a", round=1.5)


@item("mushroom_cap")
def wart(s):
    for x, y, r in ((10, 12, 5), (21, 10, 5.6), (15.6, 20, 6)):
        s.add(s.stroke([(x, y), (16, 28)], 2), "7a1f2a", round=1)
    for x, y, r in ((10, 12, 5), (21, 10, 5.6), (15.6, 20, 6)):
        s.add(s.ellipse(x, y, r, r * 0.84), "c0282e", round=5, shine=0.04)


@item("cocoa")
def cocoa(s):
    for x, y, a in ((9, 11, 30), (20, 8.6, -20), (24, 19, 50), (13, 21, 10)):
        s.add(s.ellipse(x, y, 5, 3.6, a), "9a5a2e", round=3.4, shine=0.04)
        s.add(s.stroke(turn([(x - 3.4, y), (x + 3.4, y)], a, (x, y)), 0.8), "5f331c", round=0.1)


@item("star")
def star(s):
    s.add(sparkle(s, 16, 16, 14.6), "e9f1d8", round=4)
    s.add(s.ellipse(16, 16, 4), "ffffff", round=3)
    s.add(s.ellipse(16, 16, 2), "9fd8f0", round=1.6)


@item("rocket")
def rocket(s, number):
    colour = "e9e4da" if number == "0" else DYES[int(number) - 1]
    s.add(s.stroke([(12, 20), (5, 28.4)], 1.8), "a5693a", round=0.9)
    s.add(s.stroke([(11.6, 21), (20, 12)], 8.6), "f3ecdf" if number != "0" else "c9b48c", round=4)
    s.add(s.stroke([(14, 18.4), (17.6, 14.6)], 8.6), colour, round=4)
    s.add(s.polygon([(28.6, 3.4), (25.4, 15), (17, 6.6)]), colour if number != "0" else "b5552f", round=3, shine=0.04)
    s.add(s.stroke(curve([(9, 24), (8, 28), (12, 29.4)]), 0.9), "5c4030", round=0.4)


@item("coin")
def coin(s):
    s.add(s.ellipse(16, 16, 13), "f5b92e", round=2.4)
    s.add(s.ellipse(16, 16, 9.8), "fbd04a", round=1)
    s.add(s.ellipse(16, 16, 9.8) & ~s.ellipse(16.6, 16.6, 9.6), "c98a1c", round=0.1)
    s.add(s.polygon([(16, 9), (21.6, 13), (21.6, 19), (16, 23), (10.4, 19), (10.4, 13)]), "e39f20", round=1.2)
    s.add(s.polygon([(16, 11), (20, 13.8), (16, 16.4), (12, 13.8)]), "ffe88a", round=0.6)


@item("xp")
def xp(s):
    s.add(s.ellipse(16, 16, 11), "8fd62a", round=9)
    s.add(s.ellipse(16, 16, 6.4), "d8f55a", round=5)
    s.add(s.ellipse(13.4, 13, 2.2), "ffffff", round=1.6)


@item("bell")
def bell(s):
    for x, tilt in ((10.4, 14), (21.6, -14)):
        shape = curve([(x, 8), (x + 4, 10), (x + 5, 17), (x + 7, 22), (x - 7, 22), (x - 5, 17), (x - 4, 10), (x, 8)], 5)
        s.add(s.ellipse(*turn([(x, 23.4)], tilt, (x, 8))[0], 2.2), "b5762a", round=1.6)
        s.add(s.polygon(turn(shape, tilt, (x, 8))), "fbcb3a", round=4, shine=0.05)
    s.add(s.polygon(curve([(16, 7), (9, 2.6), (5, 6), (9, 10.6), (16, 7)],
        5)) | s.polygon(curve([(16, 7), (23, 2.6), (27, 6), (23, 10.6), (16, 7)], 5)), "d8322c", round=2.6)
    s.add(s.ellipse(16, 7, 2.4), "e8504a", round=2)


@item("easter_egg")
def easter_egg(s):
    egg(s, "6cc5ee")
    shape = s.picture[..., 3] > 0
    s.add(s.stroke([(3, 12), (8, 9.6), (12, 12.4), (16, 9.6), (20, 12.4), (24, 9.6), (29, 12)], 2) & shape, "fbd84a",
        round=1)
    s.add(s.box(0, 15.6, 32, 19) & shape, "f27fa8", round=1.4)
    for x in (9, 13.6, 18.4, 23):
        s.add(s.ellipse(x, 17.3, 1) & shape, "ffffff", round=0.6)
    s.add(s.stroke([(3, 22), (8, 24.4), (12, 21.6), (16, 24.4), (20, 21.6), (24, 24.4), (29, 22)], 2) & shape, "8ed65a",
        round=1)


@item("butterfly")
def butterfly(s):
    for side in (-1, 1):
        s.add(s.polygon(curve([(16, 15), (16 + side * 6, 5), (16 + side * 13, 4), (16 + side * 13.6, 11),
            (16 + side * 9, 16.6), (16, 17)], 6)), "f5902a", round=4)
        s.add(s.polygon(curve([(16, 17), (16 + side * 8, 17), (16 + side * 11.4, 21), (16 + side * 8, 27.4),
            (16 + side * 4, 24), (16, 19)], 6)), "ef5f8a", round=4)
        s.add(s.ellipse(16 + side * 9.4, 9, 2.2), "fff0b0", round=1.6)
        s.add(s.ellipse(16 + side * 7.2, 21.6, 1.6), "fff0b0", round=1.2)
        s.add(s.stroke(curve([(16, 8), (16 + side * 2.4, 4), (16 + side * 5, 2.4)]), 0.8), "3a2a34", round=0.3)
    s.add(s.stroke([(16, 8.6), (16, 24)], 2.4, 1.6), "3a2a34", round=1.1)


# ---- small block things that look best flat

@item("door")
def door(s, kind):
    wood, frame = ("b07a42", "7d4f28") if kind == "wooden" else ("cdd0d9", "8f95a3")
    s.add(s.box(8, 1, 24, 31), wood, round=1.6)
    for x in (10, 17):
        for y in (3.4, 9):
            s.add(s.box(x, y, x + 5, y + 4.4), "bfe0ee", round=0.6)
        s.add(s.box(x, 16, x + 5, 28.4), frame, round=0.1, tone=0.1)
        s.add(s.box(x + 0.8, 16.8, x + 5, 28.4), wood, round=1)
    s.add(s.ellipse(21.8, 15, 1.1), "fbcb3a" if kind == "wooden" else "4b4853", round=0.8)


@item("sign")
def sign(s):
    s.add(s.box(14.4, 18, 17.6, 31), "8b5a2f", round=1.4)
    s.add(s.box(3, 4, 29, 20), "c1955a", round=1.8)
    for y in (8.6, 12, 15.4):
        s.add(s.stroke([(7, y), (25 - (y == 15.4) * 6, y)], 1.1), "5c4030", round=0.1)


@item("painting")
def painting(s):
    s.add(s.box(3, 5, 29, 27), "a8703a", round=2)
    s.add(s.box(5.6, 7.6, 26.4, 24.4), "8fd0f2", round=0.1)
    s.add(s.ellipse(21, 12, 2.4), "fff0a0", round=1.6)
    s.add(s.polygon([(5.6, 24.4), (5.6, 19), (12, 12.6), (17, 18), (20, 16), (26.4, 21), (26.4, 24.4)]), "5c9a36",
        round=2)


@item("item_frame")
def item_frame(s):
    s.add(s.box(3, 3, 29, 29), "b98149", round=2)
    s.add(s.box(7, 7, 25, 25), "7a4a2c", round=0.1)
    s.add(s.box(8, 8, 25, 25), "95603a", round=1)


@item("torch")
def torch(s, glow="ffb32c", core="fff3b0"):
    s.add(s.stroke([(9, 29), (18, 13)], 4), "a5693a", round=2)
    if glow:
        s.add(s.polygon(curve([(14, 12), (15, 6), (20, 1.6), (21, 5.4), (25, 8), (23, 14), (18, 16), (14, 12)], 5)),
            glow, round=4)
        s.add(s.ellipse(19.2, 10.6, 2.7, 3.4, 20), core, round=2)


@item("lever")
def lever(s):
    s.add(s.stroke([(16, 23), (23, 6)], 3.4), "a5693a", round=1.7)
    s.add(s.ellipse(23.4, 5.6, 2.8), "c24a36", round=2.2)
    s.add(s.polygon([(4, 22), (28, 22), (29.4, 29), (2.6, 29)]), "918e95", round=2.4,
        grain=(noise(5, 10, s.size) - 0.5) * 0.5)


@item("hook")
def hook(s):
    """A board with an iron hook, and the end of a thread in it."""
    s.add(s.box(3, 2, 12, 30), "b98149", round=2)
    s.add(s.ellipse(7.5, 6, 1.2) | s.ellipse(7.5, 26, 1.2), "5c6274", round=0.8)
    s.add(s.stroke([(22, 22.4), (30.4, 28)], 1), "f1eee8", round=0.5)
    s.add(s.stroke(curve([(8, 12), (14, 12), (16, 15), (17, 21), (22, 23.4), (26.6, 20), (26.6, 13)]), 3.2, 2),
          "aab0be", round=1.6, shine=0.03)
    s.add(s.ellipse(8, 12, 3), "7d828e", round=2)


@item("brewing_stand")
def brewing_stand(s):
    s.add(s.polygon([(3, 25), (29, 25), (31, 30), (1, 30)]), "85828a", round=2,
        grain=(noise(5, 10, s.size) - 0.5) * 0.4)
    for x, colour in ((7, "e0487a"), (25, "4bb0ea")):
        s.add(s.stroke([(16, 9), (x, 12)], 1.6), "7d828e", round=0.8)
        s.add(s.box(x - 1.4, 11, x + 1.4, 16), "cfe4ee", round=1)
        s.add(s.ellipse(x, 19.6, 4.4), "cfe4ee", round=3)
        s.add(s.ellipse(x, 20.2, 3.2) & s.box(0, 19, 32, 32), colour, round=3)
    s.add(s.stroke([(16, 3.6), (16, 25)], 3.2), "f5b53a", round=1.6, shine=0.04)


@item("pumpkin")
def pumpkin(s):
    for x, r in ((6.6, 5), (25.4, 5), (11, 6), (21, 6), (16, 6.4)):
        s.add(s.ellipse(x, 18, r, 10), "ea8a2c", round=5)
    s.add(s.polygon([(14.4, 8.6), (15, 3), (19, 2.6), (18, 8.6)]), "6f8f3a", round=1.5)
    for x in (10.6, 21.4):
        s.add(s.polygon([(x - 3.4, 18), (x, 12.6), (x + 3.4, 18)]), "ffe06a", round=1)
    s.add(s.polygon([(7, 20.6), (25, 20.6), (21, 25.6), (11, 25.6)]), "ffe06a", round=1.4)


@item("snowdrift")
def snowdrift(s):
    s.add(s.polygon(curve([(1.6, 24), (5, 19.6), (11, 17), (17, 19), (23, 17.6), (28, 20), (30.4, 24), (24, 27.6),
                           (9, 27.6), (1.6, 24)], 6)), "eaf3fb", round=4)
    for x, y, r in ((9, 8, 4.4), (22, 9.6, 3.2)):
        arms = [s.stroke(turn([(x - r, y), (x + r, y)], angle, (x, y)), 1.1) for angle in (30, 90, 150)]
        s.add(np.any(arms, 0), "d6ebfb", round=0.1, tone=0.2)


@item("snowball")
def snowball(s):
    ball(s, "eaf3fb")
    for x, y in ((11, 18), (19, 21), (20, 12)):
        s.add(s.ellipse(x, y, 1.4, 0.9, 20), "b9d0e6", round=0.5)
