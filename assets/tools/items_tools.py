"""Icons of tools, weapons, armour and vehicles."""
import numpy as np

from pixels import mix, rgb
from sprites import FIELD, Sprite, curve, turn
from tiles_ground import TILES

ICON, MARGIN = 64, 1.6
ITEMS = {}
METALS = {"wooden": "b98149", "stone": "928f97", "iron": "d5d9e2", "golden": "fbcb3a", "diamond": "4bd9d5",
    "leather": "b0663a"}
GRIP, STRING, GREEN = "8b5a2f", "e9e6e0", "6aae38"


def item(*names):
    """Registers a function that draws icons; it gets the sprite and the rest of the row as words."""
    def register(function):
        for name in names:
            ITEMS[name] = function
        return function
    return register


def draw(name, *words):
    sprite = Sprite(ICON, MARGIN)
    ITEMS[name](sprite, *words)
    return sprite.outline().picture


def flat(tile):
    """A plant or another sprite of the block atlas, drawn finer."""
    Sprite.usual = (ICON, MARGIN)
    try:
        return TILES[tile](tile).outline().picture
    finally:
        Sprite.usual = (FIELD, 0.0)


# ---- marks that tell potions and tipped arrows apart

SIGNS = {
    "plus": "..###.. ..###.. ####### ####### ####### ..###.. ..###..",
    "swift": "##.##.. .##.##. ..##.## ..##.## ..##.## .##.##. ##.##..",
    "flame": "...#... ..##... ..###.# .###### ####### ###.### .#...#.",
    "skull": ".#####. ####### #..#..# #..#..# ####### .#####. .#.#.#.",
    "heart": ".##.##. ####### ####### ####### .#####. ..###.. ...#...",
    "moon": "..###.. .###... ###.... ###.... ####..# .###### ..####.",
    "down": "..###.. ..###.. ..###.. ####### .#####. ..###.. ...#...",
    "sword": ".....## ....### #..###. #####.. .###... .####.. #..##..",
    "slow": "####### .#####. ..###.. ...#... ..#.#.. .#...#. #######",
    "up": "...#... ..###.. .#####. ####### ..###.. ..###.. ..###..",
    "cross": "##...## ###.### .#####. ..###.. .#####. ###.### ##...##",
    "waves": ".##...# ####### #...##. ....... .##...# ####### #...##.",
    "ghost": "..###.. .#####. ##.#.## ##.#.## ####### ####### #.#.#.#",
    "query": ".#####. ##...## ....##. ...##.. ...##.. ....... ...##..",
    "drop": "...#... ...#... ..###.. .#####. .#####. .#####. ..###..",
    "dash": "....... ....... ....... ####### ####### ....... .......",
}


def effect_sign(s, sign, ground, x, y):
    """Around (x, y); dark on a light ground, light on a dark one."""
    cells = np.array([[on == "#" for on in line] for line in SIGNS[sign].split()]).repeat(2, 0).repeat(2, 1)
    left, top = (round((at + s.margin) * s.unit) - len(cells) // 2 for at in (x, y))
    is_light = rgb(ground) @ (0.3, 0.59, 0.11) > 170
    colour = mix(ground, "1c2238", 0.75) if is_light else mix(ground, "ffffff", 0.92)
    s.picture[top:top + len(cells), left:left + len(cells)][cells] = [*colour, 255]


# ---- tools are built upright and then leaned to the right

def lean(points):
    return turn(points, 45)


def handle(s, top=2, bottom=35, width=3.2, colour=GRIP):
    s.add(s.stroke(lean([(16, bottom), (16, top)]), width), colour, round=1.6)


@item("pickaxe")
def pickaxe(s, metal):
    handle(s, 4)
    s.add(s.polygon(lean(curve([(1.5, 11), (7, 3.6), (16, 0.4), (25, 3.6), (30.5, 11)]) + curve([(26, 9), (21.5, 6.8),
        (16, 6), (10.5, 6.8), (6, 9)]))),
          METALS[metal], round=2.2, shine=0.05)


@item("axe")
def axe(s, metal):
    handle(s, 1)
    edge = curve([(6.6, 20), (3.8, 16), (3.2, 11), (5, 6), (7.8, 3.8)], 6)
    head = s.polygon(lean([(21, 4.6), (21, 11), (14, 11.6), (10.6, 14)] + edge + [(11, 5.2), (14, 5.6)]))
    s.add(head, METALS[metal], round=2.4, shine=0.03)
    s.add(head & s.stroke(lean(edge), 4), METALS[metal], round=0.1, tone=0.26)


@item("shovel")
def shovel(s, metal):
    handle(s, 8, 32)
    s.add(s.stroke(lean([(12.4, 32.6), (19.6, 32.6)]), 2.8), GRIP, round=1.4)
    blade = s.polygon(lean(curve([(9.4, 12), (9.4, 4), (11.6, -0.6), (16, -4.6)], 6)
                           + curve([(16, -4.6), (20.4, -0.6), (22.6, 4), (22.6, 12)], 6)))
    s.add(blade, METALS[metal], round=1.8, shine=0.03)
    s.add(s.polygon(lean([(16, 2), (18, 9), (18, 15), (14, 15), (14, 9)])), METALS[metal], round=1.6, tone=-0.2)


@item("hoe")
def hoe(s, metal):
    handle(s, 3)
    s.add(s.polygon(lean([(18.8, 2.2), (18.8, 6.8), (10, 7.2), (8, 13), (4, 12.4), (5.2, 4.4), (9, 2)])),
          METALS[metal], round=2, shine=0.05)


@item("sword")
def sword(s, metal):
    s.add(s.stroke(lean([(16, 33), (16, 24)]), 3), GRIP, round=1.5)
    s.add(s.polygon(lean([(16, -5), (19.4, -1), (19.4, 22), (12.6, 22), (12.6, -1)])), METALS[metal], round=3.4,
        shine=0.03)
    s.add(s.stroke(lean([(16, 19), (16, 0)]), 0.8), METALS[metal], round=0.1, tone=-0.22)
    s.add(s.polygon(lean([(8.6, 21), (23.4, 21), (23.4, 25), (8.6, 25)])),
        "7b5636" if metal == "wooden" else mix(METALS[metal], "6a4a3a", 0.45), round=2)
    s.add(s.ellipse(*lean([(16, 34)])[0], 2.5), mix(METALS[metal], "6a4a3a", 0.35), round=2)


@item("hammer")
def hammer(s):
    handle(s, 4)
    s.add(s.polygon(lean([(6.6, 1.4), (25.4, 1.4), (25.4, 11), (6.6, 11)])), "8f96a6", round=2.6, shine=0.04)
    for x in (9.4, 22.6):
        s.add(s.stroke(lean([(x, 1.6), (x, 10.8)]), 1.0), "5c6274", round=0.1)


@item("trowel")
def trowel(s):
    s.add(s.stroke(lean([(16, 34), (16, 25)]), 4.2), "b4483a", round=2)
    s.add(s.stroke(lean([(16, 25), (16, 17)]), 1.8), "8f96a6", round=1)
    s.add(s.polygon(lean([(16, -5), (24, 14), (21, 18), (11, 18), (8, 14)])), "cfd5df", round=2.6, shine=0.04)


@item("picker")
def picker(s):
    """A dropper that takes up a block."""
    s.add(s.polygon(lean([(13.6, 33), (14.6, 13), (17.4, 13), (18.4, 33), (16, 36.5)])), "dcecf4", round=2.4,
        shine=0.05)
    s.add(s.polygon(lean([(14, 32), (14.4, 23), (17.6, 23), (18, 32), (16, 35.5)])), "4bb0ea", round=2)
    s.add(s.polygon(lean([(11.4, 10.6), (20.6, 10.6), (20.6, 14), (11.4, 14)])), "5c6274", round=1.5)
    s.add(s.polygon(lean(curve([(13, 10.6), (11.4, 4), (13, -2), (16, -4), (19, -2), (20.6, 4), (19, 10.6), (13, 10.6)],
        6))), "e0483c", round=4, shine=0.05)


@item("shears")
def shears(s):
    for side, tone in ((-1, -0.08), (1, 0.05)):
        s.add(s.polygon(turn([(16 - side * 1, 21), (16 - side * 5.2, 3), (16 - side * 1.4, 4.6), (16 + side * 2.4, 19)],
            0)), "cfd5df", round=2, tone=tone)
        s.add(s.ellipse(16 + side * 5, 25, 4.9, 4.6), "d0453a", round=2, tone=tone)
        s.erase(s.ellipse(16 + side * 5, 25, 2.1, 1.9))
    s.add(s.ellipse(16, 18.6, 1.5), "5c6274", round=1.2)


@item("flint_and_steel")
def flint_and_steel(s):
    s.add(s.polygon(curve([(4, 5), (13, 3.4), (19, 6), (20, 13), (15.5, 15), (14.6, 9.4), (8.8, 9), (8.6, 15),
        (14, 17.6), (11, 21), (4.6, 17), (4, 5)], 5)),
          "c3c9d4", round=2, shine=0.04)
    s.add(s.polygon([(17, 20), (24, 16), (29, 21), (28, 27.6), (20, 29), (16, 26)]), "4b4853", round=3)
    s.dots([(14.6, 17), (16, 15), (18.6, 16)], "ffd25c")


@item("bow")
def bow(s):
    s.add(s.stroke([(7, 4.6), (27.4, 25)], 0.9), STRING, round=0.5)
    s.add(s.stroke(curve([(6, 4), (13, 4.4), (21, 6.4), (25.6, 11), (27.6, 19), (28, 26)]), 3.4, 3.0), "a8703a",
        round=1.7)
    s.add(s.stroke(curve([(19.4, 5.8), (23.4, 8.6), (26.2, 12.6)]), 4.4), "7a3f2a", round=2)


@item("crossbow")
def crossbow(s, load="empty"):
    s.add(s.stroke([(25, 27), (9, 11)], 4.4), "8b5a2f", round=2)
    s.add(s.stroke([(24, 20), (20, 24)], 2.2), "7d828e", round=1)
    back = (18, 20) if load != "empty" else (15, 15)
    s.add(s.stroke([(4.6, 21), back, (21, 4.6)], 0.9), STRING, round=0.5)
    if load == "arrow":
        _arrow(s, (23, 25), (4, 6), "e9e6e0")
    elif load == "rocket":
        s.add(s.stroke([(19, 21), (9, 11)], 5), "e0483c", round=2.4)
        s.add(s.polygon([(3.6, 5.6), (11.4, 8), (6, 13.4)]), "f6f1e6", round=2)
    s.add(s.stroke(curve([(4, 22), (4.6, 13), (7, 8.4), (8.4, 7), (13, 4.6), (22, 4)]), 3), "a8adb9", round=1.5)


def _arrow(s, tail, tip, feathers, head="cfd5df"):
    (x0, y0), (x1, y1) = tail, tip
    length = np.hypot(x1 - x0, y1 - y0)
    ux, uy = (x1 - x0) / length, (y1 - y0) / length
    at = lambda along, side: (x0 + ux * along - uy * side, y0 + uy * along + ux * side)
    s.add(s.stroke([at(2, 0), at(length - 4, 0)], 1.9), "a8703a", round=1)
    s.add(s.polygon([at(0, -4), at(6.5, -4), at(9.5, 0), at(6.5, 4), at(0, 4), at(2.6, 0)]), feathers, round=2)
    s.add(s.stroke([at(2.6, 0), at(9, 0)], 1.0), "a8703a", round=0.5)
    s.add(s.polygon([at(length + 1, 0), at(length - 7, -4), at(length - 5, 0), at(length - 7, 4)]), head, round=2,
        shine=0.03)


@item("arrow")
def arrow(s, tip=None, sign=None):
    if not tip:
        return _arrow(s, (4, 28), (27.6, 4.4), "ece8e0")
    _arrow(s, (2.6, 24.6), (24.6, 2.6), mix(tip, "ffffff", 0.35), tip)
    s.add(s.ellipse(23.4, 23.4, 6.8), tip, round=1.2)
    effect_sign(s, sign, tip, 23.4, 23.4)


@item("trident")
def trident(s):
    handle(s, 10, 36, 2.8, "3f8f92")
    for x, tip in ((9, -1), (16, -5), (23, -1)):
        s.add(s.stroke(lean([(x, 11), (x, tip + 6)]), 2.4), "5fc4be", round=1.2)
        s.add(s.polygon(lean([(x, tip), (x + 2.8, tip + 7), (x, tip + 6), (x - 2.8, tip + 7)])), "8fe6dc", round=1.5)
    s.add(s.stroke(lean([(8.6, 11), (23.4, 11)]), 2.8), "5fc4be", round=1.4)


@item("shield")
def shield(s):
    outline = curve([(16, 2.4), (21, 4.6), (27, 5), (27.4, 15), (24, 23), (16, 29.6), (8, 23), (4.6, 15), (5, 5),
        (11, 4.6), (16, 2.4)], 6)
    s.add(s.polygon(outline), "a8adb9", round=2.4)
    inner = [(16 + (x - 16) * 0.8, 15.4 + (y - 15.4) * 0.82) for x, y in outline]
    s.add(s.polygon(inner), "b0703c", round=1.6, grain=0)
    for x in (11.4, 16, 20.6):
        s.add(s.polygon(inner) & s.box(x - 0.35, 2, x + 0.35, 30), "7a4a28", round=0.1)
    s.add(s.polygon(inner) & s.box(0, 12, 32, 16), "c2382f", round=1.4)
    s.add(s.ellipse(16, 14, 4), "cfd5df", round=3, shine=0.06)


@item("fishing_rod")
def fishing_rod(s, bait="hook"):
    s.add(s.stroke(curve([(5, 29), (14, 18), (22, 8), (27.6, 3)]), 3, 1.6), "a8703a", round=1.5)
    s.add(s.ellipse(10.6, 22, 2.4), "7d828e", round=2)
    end = (27.4, 17 if bait == "carrot" else 23)
    s.add(s.stroke(curve([(27.6, 3.4), (28.4, 10), end]), 0.7), "dfe2e8", round=0.3)
    if bait == "carrot":
        s.add(s.polygon(curve([(24.4, 18), (27, 16.6), (29.6, 18), (28.6, 24), (26.8, 29), (25, 24), (24.4, 18)], 5)),
            "f28a26", round=2.4)
        for dx in (-2, 0.2, 2.2):
            s.add(s.stroke([(27, 18), (27 + dx, 14)], 1.2), GREEN, round=0.6)
    else:
        s.add(s.ellipse(27.4, 21.4, 2.2), "e0483c", round=2)
        s.add(s.stroke(curve([(27.4, 23), (27.2, 27), (24.8, 27.6), (24, 25)]), 1), "a8adb9", round=0.5)


@item("bobber")
def bobber(s):
    s.add(s.ellipse(16, 17, 8.6), "f6f1ea", round=7)
    s.add(s.ellipse(16, 17, 8.6) & s.box(0, 0, 32, 17), "e0392e", round=7, shine=0.05)
    s.add(s.box(14.6, 4, 17.4, 9.6), "8b5a2f", round=1.4)
    s.add(s.stroke(curve([(16, 25.6), (16, 29), (12.6, 29.4), (12, 27)]), 1.2), "a8adb9", round=0.6)


@item("lead")
def lead(s):
    s.add(s.stroke(curve([(7, 27), (5, 18), (9, 9), (17, 6), (24, 10), (23, 17), (17, 19), (13, 15), (17, 11)]), 2.8),
        "c99a62", round=1.4)
    s.add(s.stroke(curve([(7, 27), (15, 28), (23, 26), (28, 21)]), 2.8), "c99a62", round=1.4)
    s.add(s.stroke([(24.6, 22.6), (27.4, 25.4)], 3.6), "8b5a2f", round=1.5)


@item("saddle")
def saddle(s):
    """A seat on a red blanket, with a stirrup."""
    s.add(s.polygon(curve([(3, 12), (16, 14), (29, 12), (29, 24), (16, 27), (3, 24)], 1) + [(3, 12)]), "c2382f",
        round=2.4)
    s.add(s.stroke([(4, 22.6), (16, 25.4), (28, 22.6)], 1.6), "fbcb3a", round=0.8)
    s.add(s.polygon(curve([(8, 11), (8.6, 19), (12, 23), (20, 23), (23.4, 19), (24, 11), (8, 11)], 6)), "9a5228",
        round=3)
    s.add(s.polygon(curve([(4.4, 5.6), (7, 3.6), (9.6, 7), (16, 9), (22.4, 7), (25, 2.4), (28.4, 4), (27.4, 10.6),
        (22, 14.4), (10, 14.4), (5, 11), (4.4, 5.6)], 6)),
          "c9783c", round=3.4, shine=0.03)
    s.add(s.stroke([(16, 15), (16, 22.4)], 1.5), "5f331c", round=0.7)
    s.add(s.stroke([(13, 29.6), (13.6, 23.6), (18.4, 23.6), (19, 29.6), (13, 29.6)], 1.5), "d5d9e2", round=0.7)


# ---- armour

def _trim(metal):
    return mix(METALS[metal], "6a4a3a", 0.35)


@item("helmet")
def helmet(s, metal):
    s.add(s.polygon(curve([(5, 25), (4.6, 15), (8, 7.6), (16, 5), (24, 7.6), (27.4, 15), (27, 25)], 8) + [(21, 25),
        (21, 17), (11, 17), (11, 25)]), METALS[metal], round=4, shine=0.04)
    s.add(s.stroke([(5.6, 15.4), (26.4, 15.4)], 2.2), _trim(metal), round=1.1)
    if metal != "leather":
        s.add(s.polygon([(14.4, 14), (17.6, 14), (17, 21), (15, 21)]), METALS[metal], round=1.2)


@item("chestplate")
def chestplate(s, metal):
    s.add(s.polygon([(3, 7), (9.6, 4), (12.4, 4), (16, 8.4), (19.6, 4), (22.4, 4), (29, 7), (28.6, 15), (24.4, 15.4),
        (24.6, 28), (7.4, 28), (7.6, 15.4), (3.4, 15)]),
          METALS[metal], round=4, shine=0.03)
    s.add(s.stroke([(16, 9.6), (16, 26.6)], 1), _trim(metal), round=0.1)
    s.add(s.stroke([(8.6, 24.6), (23.4, 24.6)], 1.6), _trim(metal), round=0.8)
    if metal != "leather":
        s.add(s.stroke(curve([(9.4, 16), (12.4, 18), (15, 16.6)]), 1) | s.stroke(curve([(17, 16.6), (19.6, 18),
            (22.6, 16)]), 1), _trim(metal), round=0.1)


@item("leggings")
def leggings(s, metal):
    s.add(s.polygon([(7, 3.6), (25, 3.6), (26.4, 28.6), (18.4, 28.6), (16.6, 14), (15.4, 14), (13.6, 28.6),
        (5.6, 28.6)]), METALS[metal], round=3.6, shine=0.03)
    s.add(s.box(7, 3.6, 25, 7.4), _trim(metal), round=1.6)
    s.add(s.box(14, 4, 18, 7), "fbcb3a" if metal != "golden" else "c2382f", round=1)
    if metal != "leather":
        s.add(s.ellipse(10, 19, 2.6) | s.ellipse(22, 19, 2.6), METALS[metal], round=2.4)


@item("boots")
def boots(s, metal):
    for x in (0, 14.6):
        s.add(s.polygon([(5.6 + x, 7.6), (12.8 + x, 7.6), (13.2 + x, 25), (1.8 + x, 25), (2.2 + x, 20.6),
            (5.4 + x, 18)]), METALS[metal], round=3, shine=0.03)
        s.add(s.box(5.2 + x, 7, 13.2 + x, 10.4), _trim(metal), round=1.6)
        s.add(s.box(1.6 + x, 24.4, 13.6 + x, 26.6), _trim(metal), round=0.9)


@item("horse_armor")
def horse_armor(s, metal):
    """A horse's head in its plates, with a red mane."""
    s.add(s.polygon(curve([(14, 4), (21, 3.6), (27, 9), (30, 18), (30.4, 27), (24, 27), (14, 4)], 6)), "c2382f",
          round=2.4)
    head = s.polygon([(12, 6), (11.4, 0.8), (16, 5)] + curve([(16, 5), (21, 8), (25, 15), (26.6, 29.6)], 6)
                     + [(9, 29.6), (12, 23.6), (15, 19.4), (13.6, 17.4), (9, 19.6), (6, 22), (2.6, 20.6), (1.6, 17)])
    s.add(head, METALS[metal], round=3, shine=0.03)
    for line in ([(15, 18), (19, 15.6), (23, 11.4)], [(13, 22), (19, 21), (25, 17.6)], [(4.4, 13), (8.4, 20)]):
        s.add(head & s.stroke(line, 1.2), _trim(metal), round=0.1, tone=-0.15)
    s.add(head & s.box(0, 26.4, 32, 32), _trim(metal), round=1.4)
    s.add(s.ellipse(11.6, 11, 1.5), "2c2530", round=0.5)


# ---- vehicles

@item("boat")
def boat(s):
    s.add(s.polygon([(2, 12), (30, 12), (27, 15.6), (5, 15.6)]), "5f3f24", round=0.5)
    s.add(s.polygon(curve([(1.6, 11.4), (4, 19), (9, 23.4), (16, 24.4), (23, 23.4), (28, 19), (30.4, 11.4), (26, 15),
        (16, 16.4), (6, 15), (1.6, 11.4)], 6)), "b98149", round=3.4)
    s.add(s.stroke(curve([(4.6, 18), (10, 21), (16, 21.6), (22, 21), (27.4, 18)]), 0.9), "7a4f2b", round=0.1)
    s.add(s.stroke([(20, 5), (9.6, 25)], 1.8), "cf9d5e", round=0.9)
    s.add(s.ellipse(8.4, 27, 3.6, 2, -62), "cf9d5e", round=1.5)


@item("cart")
def cart(s, load="empty"):
    if load == "chest":
        s.add(s.box(8, 4.6, 24, 16), "b5793a", round=2)
        s.add(s.box(8, 9, 24, 10), "5c3a1e", round=0.1)
        s.add(s.box(14.6, 7.6, 17.4, 12), "cfd5df", round=1)
    elif load == "hopper":
        s.add(s.polygon([(6, 4), (26, 4), (18.6, 11), (18.6, 14), (13.4, 14), (13.4, 11)]), "5a5a66", round=2)
        s.add(s.ellipse(16, 3.2, 10.6, 2.6), "7d828e", round=1)
        s.add(s.ellipse(16, 3.2, 8.4, 1.4), "2a2a33", round=0.1)
    elif load == "tnt":
        s.add(s.box(8, 3.6, 24, 16), "d3382c", round=2)
        s.add(s.box(8, 7.4, 24, 11.6), "f3ead8", round=0.6)
        s.dots([(10, 8.4), (11, 8.4), (12, 8.4), (11, 9.4), (15, 8.4), (17, 8.4), (16, 9), (15, 9.4), (17, 9.4),
            (20, 8.4), (21, 8.4), (22, 8.4), (21, 9.4)], "2c2530")
    s.add(s.polygon([(3, 12), (29, 12), (26.6, 25), (5.4, 25)]), "8f96a6", round=3, shine=0.03)
    s.add(s.box(2.4, 10.6, 29.6, 14), "aab0be", round=1.6)
    if load == "empty":
        s.add(s.polygon([(6, 8), (26, 8), (28, 11), (4, 11)]), "4a4d5a", round=0.5)
    for x in (9.4, 22.6):
        s.add(s.ellipse(x, 26, 3.4), "4b4853", round=2)
        s.add(s.ellipse(x, 26, 1.3), "aab0be", round=1)
