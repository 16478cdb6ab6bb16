"""The sixteen paintings: small landscapes and still lifes, 32 pixels a part, on one sheet of 16 x 16 parts."""
import numpy as np

from atlas_tables import PAINTING_BACK, PAINTINGS
from pixels import TILE, clouds, mix, noise, pick, ramp, rgb, save
from sprites import Sprite, curve
from tiles_ground import bevel, planks

SHEET = "Art/Ironholm/MaterialTextures/Painting.png"


class Scene:
    """A picture of parts x parts; places in units of a 32nd of its longer side."""

    def __init__(self, width, height):
        self.width, self.height = width * TILE, height * TILE
        side = max(self.width, self.height)
        self.sprite = Sprite(side)
        self.k = side / 32
        self.ys, self.xs = np.mgrid[0:side, 0:side] / self.k

    def sky(self, *colours):
        bottom = self.height / self.k
        steps = np.clip(self.ys / bottom * (len(colours) - 1), 0, len(colours) - 1.001)
        bands = np.round(steps * 3 + (clouds(8, 4, 2, self.ys.shape[0]) - 0.5) * 0.8) / 3
        low = np.clip(np.floor(bands).astype(int), 0, len(colours) - 2)
        table = np.array([[mix(a, b, t / 3) for t in range(4)] for a, b in zip(colours, colours[1:])])
        part = np.clip(np.round((bands - low) * 3).astype(int), 0, 3)
        self.sprite.picture[..., :3] = table[low, part]
        self.sprite.picture[..., 3] = 255
        return self

    def land(self, top, swing, colour, seed, waves=3, light=0.12, grain=0.25):
        """A hilly ground from a wavy upper edge down."""
        size = self.ys.shape[0]
        edge = top - swing * (noise(seed, (waves, 1), size)[0] - 0.5) * 2 - swing * 0.3 * noise(seed + 1,
            (waves * 3, 1), size)[0]
        inside = self.ys >= edge[None, :]
        level = 0.62 - (self.ys - edge[None, :]) * 0.035 + (clouds(seed, 6, 3, size) - 0.5) * grain
        level = np.where(self.ys - edge[None, :] < 1.2 / self.k * 1.5, level + light, level)
        self.sprite.picture[inside, :3] = pick(ramp(colour, 0.2), level)[inside]
        return self

    def peaks(self, base, points, colour, cap="f4f7fb"):
        """Mountains as triangles (x, height, half width), bright on the left side."""
        for x, high, half in points:
            s = self.sprite
            left = s.polygon([(x - half, base), (x, base - high), (x + half * 0.12, base - high * 0.6),
                (x - half * 0.08, base)])
            right = s.polygon([(x, base - high), (x + half, base), (x - half * 0.08, base),
                (x + half * 0.12, base - high * 0.6)])
            s.add(right, colour, round=0.1, tone=-0.22)
            s.add(left, colour, round=0.1, tone=0.1)
            if cap:
                snow = s.polygon([(x, base - high), (x + half * 0.34, base - high * 0.66),
                    (x + half * 0.12, base - high * 0.72),
                                  (x, base - high * 0.58), (x - half * 0.14, base - high * 0.74),
                                      (x - half * 0.34, base - high * 0.66)])
                s.add(snow & (left | right), cap, round=0.1, tone=0.2)
        return self

    def water(self, top, colour, glow="ffffff", seed=3, shore=None):
        """A sea from `top` down, or a lake in the mask `shore`."""
        inside = self.ys >= top if shore is None else shore
        size = self.ys.shape[0]
        level = 0.5 + (noise(seed, (4, 24), size) - 0.5) * 0.5 - (self.ys - top) * 0.012
        self.sprite.picture[inside, :3] = pick(ramp(colour, 0.16), level)[inside]
        lines = inside & (noise(seed + 1, (5, 32), size) > 0.86)
        self.sprite.picture[lines, :3] = mix(colour, glow, 0.55)
        return self

    def disc(self, x, y, r, colour):
        self.sprite.add(self.sprite.ellipse(x, y, r), colour, round=0.1, tone=0.1)
        return self

    def tree(self, x, foot, high, colour="4f8f2e", kind="round"):
        s = self.sprite
        s.add(s.stroke([(x, foot), (x, foot - high * 0.5)], high * 0.09), "6b4a2c", round=0.3)
        if kind == "fir":
            for i in range(3):
                y, r = foot - high * (0.18 + i * 0.24), high * (0.25 - i * 0.06)
                s.add(s.polygon([(x - r, y), (x, y - high * 0.36), (x + r, y)]), colour, round=r * 0.6)
        else:
            for dx, dy, r in ((0, 0.72, 0.28), (-0.19, 0.56, 0.2), (0.19, 0.58, 0.2)):
                s.add(s.ellipse(x + dx * high, foot - dy * high, r * high), colour, round=r * high * 0.8)
        return self

    def house(self, x, foot, w, h, wall="e6d3b0", roof="b4483a"):
        s = self.sprite
        s.add(s.box(x, foot - h, x + w, foot), wall, round=0.2)
        s.add(s.polygon([(x - w * 0.14, foot - h), (x + w * 0.5, foot - h * 1.75), (x + w * 1.14, foot - h)]), roof,
            round=0.6)
        s.add(s.box(x + w * 0.4, foot - h * 0.55, x + w * 0.62, foot), "6b4527", round=0.1)
        s.add(s.box(x + w * 0.12, foot - h * 0.7, x + w * 0.3, foot - h * 0.42) | s.box(x + w * 0.72, foot - h * 0.7,
            x + w * 0.9, foot - h * 0.42),
              "ffd25c", round=0.1)
        return self

    def framed(self):
        picture = self.sprite.picture[:self.height, :self.width, :3].copy()
        wood = np.tile(planks("frame", "8a5a30"), (self.height // TILE, self.width // TILE, 1))
        ys, xs = np.mgrid[0:self.height, 0:self.width]
        edge = np.minimum(np.minimum(xs, self.width - 1 - xs), np.minimum(ys, self.height - 1 - ys))
        picture[edge < 2] = wood[edge < 2]
        picture[edge == 2] = picture[edge == 2] * 0.6
        return bevel(picture, 0, 0, self.width, self.height, 1.3, 0.66)


def apple(p):
    p.sky("5b4a6b", "7d5f72", "a4746c").land(22, 0.2, "a9713f", 3)
    s = p.sprite
    s.add(s.polygon(curve([(16, 11), (22, 9), (26, 14), (24, 22), (19, 26), (16, 25), (13, 26), (8, 22), (6, 14),
        (10, 9), (16, 11)])), "d8352c",
          round=6, shine=0.03)
    s.add(s.stroke([(16, 11), (17, 6)], 1.6), "6b4a2c", round=1)
    s.add(s.ellipse(21, 7, 3.4, 1.6, -25), "6aae38", round=1.5)


def moon(p):
    p.sky("151a3d", "232a5a", "3d3f78").disc(21, 10, 5, "f7efcf")
    p.disc(19.5, 8.8, 4.2, "232a5a")
    p.sprite.dots([(6, 6), (11, 12), (8, 17), (26, 18), (14, 5), (28, 5)], "fff6d0")
    p.land(24, 2, "2c3a5c", 4).tree(7, 28, 12, "24473f", "fir").tree(13, 29, 9, "1f3d3a", "fir")


def cat(p):
    p.sky("f0c98a", "eab274")
    s = p.sprite
    s.add(s.polygon(curve([(8, 31), (9, 23), (16, 20), (23, 23), (24, 31)])) | s.box(8, 28, 24, 32), "4a4550", round=5)
    s.add(s.polygon([(8, 4), (13, 8), (19, 8), (24, 4), (25, 15), (20, 21), (12, 21), (7, 15)]), "5a5562", round=5)
    s.add(s.ellipse(12, 13, 2) | s.ellipse(20, 13, 2), "b9e04a", round=1.5)
    s.add(s.box(11.6, 11.5, 12.6, 14.8) | s.box(19.6, 11.5, 20.6, 14.8), "1c1a22", round=0.1)
    s.add(s.polygon([(15, 16), (17, 16), (16, 17.4)]), "ef8fa2", round=0.1)


def harbour(p):
    p.sky("f7d08a", "f3a86f").disc(23, 5, 2.4, "fff3c4").water(9.5, "4f8fb8", "ffe2a0")
    s = p.sprite
    s.add(s.polygon([(5, 10.4), (15, 10.4), (13.4, 13), (6.6, 13)]), "7a4526", round=1)
    s.add(s.stroke([(10, 10.5), (10, 2.5)], 0.5), "5b3a22", round=0.2)
    s.add(s.polygon([(10.4, 2.8), (15, 9), (10.4, 9)]), "f6f0e2", round=1.4)
    s.add(s.polygon([(9.6, 3.8), (6, 9), (9.6, 9)]), "e0d4bd", round=1.2)


def meadow(p):
    p.sky("7cc0ee", "b9e0f5").land(8, 1.6, "7ab648", 5).land(11, 1, "5c9a36", 6)
    p.tree(7, 11, 7).tree(26, 12, 8)
    p.sprite.dots([(12, 12), (15, 13), (18, 12), (21, 13), (10, 14)], "f6d24a")
    p.sprite.dots([(13, 14), (16, 11), (23, 14)], "ef5f5a")


def desert(p):
    p.sky("f9c56b", "fbe2a6").disc(6, 4, 2, "fffbe0").land(9, 2, "e2a95c", 7, 2).land(12, 1.4, "cf8f45", 9, 2)
    s = p.sprite
    for x, f, h in ((22, 12, 7), (27, 13.4, 4.6)):
        s.add(s.stroke([(x, f), (x, f - h)], 1.4) | s.stroke([(x, f - h * 0.4), (x + 1.9, f - h * 0.4),
            (x + 1.9, f - h * 0.75)], 1)
              | s.stroke([(x, f - h * 0.3), (x - 1.9, f - h * 0.3), (x - 1.9, f - h * 0.62)], 1), "4f8a3c", round=0.7)


def vase(p):
    p.sky("d9c7a8", "cdb28a", "b08f68").land(25, 0.1, "8a5a36", 3)
    s = p.sprite
    for dx, top, colour in ((-3.6, 8, "e2382f"), (0, 5, "fcd12e"), (3.6, 9, "f2a0c2"), (-1.6, 12, "f1f1ec"),
            (2.4, 13, "6aa8ee")):
        s.add(s.stroke(curve([(8, 18), (8 + dx * 0.6, 14), (8 + dx, top)]), 0.5), "4f8f2e", round=0.2)
        s.add(s.ellipse(8 + dx, top, 1.8), colour, round=1.4)
        s.add(s.ellipse(8 + dx, top, 0.6), "7a4a24", round=0.3)
    s.add(s.polygon(curve([(6.2, 17), (6.6, 19), (4.6, 22), (5.6, 26), (10.4, 26), (11.4, 22), (9.4, 19), (9.8, 17),
        (6.2, 17)])), "3d7fb4", round=2.4)


def tower(p):
    p.sky("2e3566", "5a4a80", "b8688a", "f0a070").land(26, 0.8, "3f5a3c", 4)
    s = p.sprite
    s.add(s.box(5, 10, 11, 27), "a39aa0", round=2.5)
    s.add(s.polygon([(3.6, 10), (8, 2.6), (12.4, 10)]), "b4483a", round=1.6)
    s.add(s.box(7.2, 13, 8.8, 16) | s.box(7.2, 19, 8.8, 21.5), "ffd25c", round=0.1)
    p.tree(13.6, 28.5, 6, "2f5a3a", "fir").tree(2.4, 29, 7, "2f5a3a", "fir")


def mill(p):
    p.sky("8fd0f2", "d5eefa").land(21, 2, "86bb4e", 5).land(26, 1, "649e3c", 8)
    s = p.sprite
    s.add(s.polygon([(12, 25), (13.4, 12), (18.6, 12), (20, 25)]), "f1e6d0", round=2.5)
    s.add(s.polygon([(12.6, 12.4), (16, 8), (19.4, 12.4)]), "a8563a", round=1.4)
    s.add(s.box(15, 21, 17, 25), "6b4527", round=0.2)
    for a in (0.5, 0.5 + np.pi / 2, 0.5 + np.pi, 0.5 + np.pi * 1.5):
        dx, dy = np.cos(a), np.sin(a)
        s.add(s.polygon([(16, 12), (16 + dx * 8.6, 12 + dy * 8.6), (16 + dx * 8.6 - dy * 2.1, 12 + dy * 8.6 + dx * 2.1),
            (16 + dx * 2 - dy * 2.1, 12 + dy * 2 + dx * 2.1)]),
              "fbf6ea", round=0.6)
        s.add(s.stroke([(16, 12), (16 + dx * 9, 12 + dy * 9)], 0.7), "7a5230", round=0.3)
    p.tree(5, 27, 7).tree(27, 28, 9)


def waterfall(p):
    p.sky("9fd4ec", "dff2ee").land(10, 3, "6f9a5a", 3)
    s = p.sprite
    s.add(s.polygon([(0, 7), (9, 8), (12, 12), (12, 26), (0, 28)]), "857d84", round=4)
    s.add(s.polygon([(32, 6), (22, 8), (20, 12), (20, 26), (32, 28)]), "77707a", round=4)
    fall = s.box(11.5, 11, 20.5, 27)
    s.picture[fall, :3] = pick(ramp("8fd2f4", 0.2), 0.6 + (noise(5, (16, 3), s.size) - 0.5) * 0.9)[fall]
    p.water(25, "3f92c4")
    for x in (11, 13.4, 16, 18.4, 21):
        s.add(s.ellipse(x, 25.4, 1.9, 1.2), "f4fbff", round=1)
    p.tree(4, 8.6, 7, "3f7350", "fir").tree(27, 8, 8, "3f7350", "fir")


def pig(p):
    p.sky("a9dcf4", "e2f4fa").land(20, 1, "7ab648", 6)
    s = p.sprite
    for x in (9, 13, 20, 24):
        s.add(s.box(x - 1.2, 22, x + 1.4, 27.5), "dd8a94", round=1.2)
    s.add(s.polygon(curve([(6, 17), (9, 12), (17, 11), (25, 13), (27, 18), (25, 23), (16, 24.5), (8, 23), (6, 17)])),
        "f2a6ae", round=5)
    s.add(s.ellipse(8, 15, 4.8), "f4b0b7", round=4)
    s.add(s.polygon([(5, 12), (5.6, 8.4), (8.4, 11)]) | s.polygon([(9, 11), (12, 8.6), (12, 12.4)]), "e08c98",
        round=0.8)
    s.add(s.ellipse(5.6, 16.6, 2.4, 1.9), "e58f9b", round=1.5)
    s.dots([(4.7, 16.2), (6.2, 16.2)], "8a3f4c")
    s.dots([(6.1, 13.2), (9.6, 13.2)], "2c2230")
    s.add(s.stroke(curve([(27, 16), (29, 14), (28, 12.6), (30, 12)]), 0.8), "e08c98", round=0.3)


def village(p):
    p.sky("8cc9f0", "cfeaf7").peaks(9, ((6, 6, 7), (17, 7.5, 9), (28, 6, 8)), "8b93ad").land(8.5, 0.8, "86bb4e",
        5).land(12, 0.6, "6aa03c", 7)
    p.house(4, 11.5, 4.4, 2.7).house(11, 12.4, 5, 3, "ead9b8", "3f78a8").house(21, 11.8, 4.6, 2.8, "e2c89c", "c98a32")
    p.tree(18, 13, 4.4).tree(28, 13, 5.2).tree(1.8, 13, 4.4)


def ocean(p):
    p.sky("3a4a86", "8a5f9a", "ee8f7a", "fbc878").disc(16, 12.6, 3.4, "fff0b4").water(13.5, "3b5f96", "ffcf8a")
    ripple = noise(7, (1, 32), p.sprite.size)
    glow = (p.ys > 13.5) & (np.abs(p.xs - 16) < (ripple * 1.9 - 0.7) * 2.6)
    p.sprite.picture[glow, :3] = rgb("ffe0a0")
    s = p.sprite
    s.add(s.polygon([(21, 13.6), (30, 13.6), (28.6, 16), (22.2, 16)]), "4a2c22", round=0.8)
    for x, h in ((23.4, 6.5), (26, 8), (28.2, 6)):
        s.add(s.stroke([(x, 13.8), (x, 13.6 - h)], 0.3), "3a241c", round=0.1)
        s.add(s.polygon([(x - 0.9, 13.4 - h), (x + 1.1, 13.9 - h), (x + 1.3, 12.8), (x - 0.9, 12.8)]), "f7e6cc",
            round=0.8)


def autumn(p):
    p.sky("f6e0b8", "f4cf9c").land(10, 1.6, "c98f3c", 5).land(15, 1, "a9752f", 6)
    p.water(18, "5f93ae", "fff0c8", 4, p.sprite.ellipse(18, 20.5, 6.5, 2.2))
    for x, f, h, c in ((3, 17, 9, "d9662a"), (8, 15, 7, "e8a02e"), (12, 14, 5.4, "c4402c"), (21, 14.5, 6, "e8a02e"),
            (26, 16, 8, "c4402c"),
                       (30, 18, 9.4, "d9662a"), (6, 21, 9, "c4402c")):
        p.tree(x, f, h, c)


def dragon_cave(p):
    p.sky("1b1a2e", "2a2340", "402c48")
    s = p.sprite
    s.add(s.polygon(curve([(0, 0), (0, 14), (4, 9), (7, 12), (10, 5), (15, 7), (19, 3), (24, 8), (28, 5), (32, 13),
        (32, 0), (0, 0)], 4)), "3d3550", round=3)
    p.land(25, 1.6, "4a3c52", 4)
    for x, y, r, c in ((5, 24, 3.0, "5fe3e0"), (9, 26, 2.0, "5fe3e0"), (27, 24, 3.4, "e06be0"),
            (23, 26.5, 2.0, "e06be0")):
        for dx, w, h in ((0, 0.5, 2.1), (-0.7, 0.4, 1.3), (0.7, 0.4, 1.5)):
            s.add(s.polygon([(x + dx * r - w * r, y), (x + dx * r * 1.5, y - h * r), (x + dx * r + w * r, y)]), c,
                round=1.2)
    s.add(s.ellipse(16, 25, 6.4, 3), "f3c23a", round=2)
    for x, y in ((12, 23), (15, 22), (19, 23), (17, 25), (13, 26), (21, 25)):
        s.add(s.ellipse(x, y, 1.1), "ffe27a", round=0.8)
    s.add(s.box(14, 18.6, 19, 22), "8a5a30", round=0.6)
    s.add(s.box(16, 19.4, 17, 20.8), "f3c23a", round=0.2)


def summit(p):
    p.sky("4f86cf", "86bdea", "d4ecf6").disc(25, 6, 2.6, "fffbe0")
    p.peaks(24, ((6, 13, 9), (26, 11, 9)), "8f9cc0").peaks(25, ((16, 20, 13),), "7480a6").land(22, 1.2, "5f8f4c",
        5).land(27, 0.8, "4a7a3a", 6)
    for x, f, h in ((3, 28, 8), (7, 30, 7), (26, 29, 9), (30, 30, 7), (21.6, 27, 5), (11.6, 27, 5)):
        p.tree(x, f, h, "2f6648", "fir")


PICTURES = [apple, moon, cat, harbour, meadow, desert, vase, tower, mill, waterfall, pig, village, ocean, autumn,
    dragon_cave, summit]


def main():
    sheet = np.zeros((16 * TILE, 16 * TILE, 3))

    def put(picture, column, row, height):
        top = (16 - row - height) * TILE
        sheet[top:top + picture.shape[0], column * TILE:column * TILE + picture.shape[1]] = picture

    for paint, (width, height, column, row) in zip(PICTURES, PAINTINGS):
        scene = Scene(width, height)
        paint(scene)
        put(scene.framed()[:, ::-1], column, row, height)   # the mesher hangs the parts from right to left
    put(planks("back", "8a5a30"), *PAINTING_BACK, 1)
    save(sheet, SHEET)


if __name__ == "__main__":
    main()
