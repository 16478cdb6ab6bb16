#!/usr/bin/python3
"""Draws the daily reward's pictures into UI/Shop/: a heap of coins, a bag of them, and the mark of a collected day."""
from PIL import Image

from draw_ui import INK, UI, Picture, star

FOLDER = UI / "Shop"
SIZE = 256


def disc(p, x, y, r):
    return p.box(x - r, y - r, x + r, y + r, r)


def upright_coin(p, x, y, r):
    p.add(disc(p, x, y, r + 6), INK)
    p.add(disc(p, x, y, r), "c47a12")
    p.add(disc(p, x, y - r * 0.06, r * 0.94), ("ffe27a", "f7b42c"))
    p.add((disc(p, x, y - r * 0.06, r * 0.74) < 0) & (disc(p, x, y - r * 0.06, r * 0.64) >= 0), "d18a1a")
    p.add(p.polygons([star(x, y - r * 0.04, r * 0.5)]), "fff6c8")


def oval(p, x, y, wide, high):
    return ((p.x - x) / wide) ** 2 + ((p.y - y) / high) ** 2 < 1


def stack(p, x, y, count):
    for i in range(count):
        left, top = x + (3, -2, 2, -3)[i % 4], y - 19 * i
        for grow, colour in ((6, INK), (0, "d98f1c")):
            side = (abs(p.x - left) < 48 + grow) & (p.y > top) & (p.y < top + 14)
            p.add(side | oval(p, left, top, 48 + grow, 18 + grow) | oval(p, left, top + 14, 48 + grow, 18 + grow), colour)
        p.add(oval(p, left, top, 48, 18), ("ffe88e", "f9c13e"))
        p.add(oval(p, left, top, 33, 11) & ~oval(p, left, top + 1, 28, 8), "e0a028")


def heap(p):
    stack(p, 146, 160, 7)
    stack(p, 66, 190, 4)
    upright_coin(p, 178, 184, 56)


def bag(p):
    frill = [(74, 30), (104, 42), (128, 24), (152, 42), (182, 30), (156, 92), (100, 92)]
    p.add(p.polygons([frill, (frill + frill[:1], 14)]), INK)
    p.add(p.polygons([frill]), ("d9a566", "a8703c"))
    for grow, colour in ((7, INK), (0, ("d9a566", "9a6234"))):
        p.add(oval(p, 128, 162, 88 + grow, 78 + grow) | (p.box(32 - grow, 150, 224 + grow, 240 + grow, 48 + grow) < 0), colour)
    p.add(p.box(84, 72, 172, 104, 16), INK)
    p.add(p.box(90, 78, 166, 98, 10), ("f58468", "c83c24"))
    upright_coin(p, 128, 174, 42)


def collected(p):
    p.add(disc(p, 128, 128, 96), INK)
    p.add(disc(p, 128, 128, 88), "3d7a1c")
    p.add(disc(p, 128, 123, 83), ("93d84f", "62ae2e"))
    tick = [(84, 128), (116, 160), (172, 96)]
    p.add(p.polygons([(tick, 40)]), "3d7a1c")
    p.add(p.polygons([(tick, 26)]), "ffffff")


def main():
    FOLDER.mkdir(exist_ok=True)
    for name, draw in {"Coins": heap, "CoinBag": bag, "Collected": collected}.items():
        picture = Picture(SIZE, SIZE)
        draw(picture)
        Image.fromarray(picture.done()).save(FOLDER / f"{name}.png")
        (FOLDER / f"{name}.png.settings").write_text('{"filter": "bilinear", "readable": false}\n')


if __name__ == "__main__":
    main()
