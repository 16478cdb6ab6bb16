#!/usr/bin/python3
"""Draws the sky that passes while the player sleeps: the pictures in UI/Sleep."""
import math
import random
from pathlib import Path

from PIL import Image, ImageDraw

SLEEP = Path(__file__).resolve().parent.parent / "UI" / "Sleep"
EDGE = 32  # of sun and moon, in their coarse pixels


def disc(picture, x, y, radius, colour):
    for px in range(picture.width):
        for py in range(picture.height):
            if math.hypot(px + 0.5 - x, py + 0.5 - y) <= radius:
                picture.putpixel((px, py), colour)


def sun():
    picture = Image.new("RGBA", (EDGE, EDGE), (255, 240, 160, 0))
    for ray in range(8):
        angle = ray * math.pi / 4
        disc(picture, 16 + 13.5 * math.cos(angle), 16 + 13.5 * math.sin(angle), 1.7, (255, 250, 205, 255))
    disc(picture, 16, 16, 10, (255, 150, 40, 255))
    disc(picture, 16, 16, 9, (255, 226, 96, 255))
    disc(picture, 15, 15, 6.5, (255, 250, 205, 255))
    return picture


def moon():
    clear = (255, 250, 230, 0)
    picture = Image.new("RGBA", (EDGE, EDGE), clear)
    disc(picture, 16, 16, 11, (214, 200, 236, 255))
    disc(picture, 17, 15, 10, (255, 250, 230, 255))
    disc(picture, 22, 12, 9, clear)
    return picture


def stars():
    dice = random.Random(5)
    picture = Image.new("RGBA", (200, 80), (255, 255, 255, 0))
    pen = ImageDraw.Draw(picture)
    for count in range(46):
        x, y = dice.randrange(2, 198), dice.randrange(2, 78)
        if math.hypot(x - 100, y - 40) < 24:  # the moon's place
            continue
        if count % 4 == 0:
            pen.point([(x - 1, y), (x + 1, y), (x, y - 1), (x, y + 1)], fill=(255, 255, 255, 130))
        pen.point((x, y), fill=(255, 255, 255, dice.randrange(150, 256)))
    return picture


def hills():
    dice = random.Random(3)
    picture = Image.new("RGBA", (256, 48))
    pen = ImageDraw.Draw(picture)
    for base, phase, colour in ((20, 0.0, (58, 24, 66, 150)), (32, 2.2, (36, 18, 44, 255))):
        for x in range(0, 256, 4):
            top = base + 2 * round(2.0 * math.sin(x / 27 + phase) + 1.0 * math.sin(x / 11 + 2 * phase))
            pen.rectangle((x, top, x + 3, 47), fill=colour)
            if dice.random() < 0.11:
                pen.rectangle((x + 1, top - 4, x + 2, top), fill=colour)
                pen.rectangle((x - 2, top - 8, x + 5, top - 4), fill=colour)
                pen.rectangle((x, top - 11, x + 3, top - 8), fill=colour)
    return picture


def glow():
    picture = Image.new("RGBA", (128, 128))
    for x in range(128):
        for y in range(128):
            fade = max(0.0, 1 - math.hypot(x - 63.5, y - 63.5) / 63)
            picture.putpixel((x, y), (255, 255, 255, round(255 * fade * fade * (3 - 2 * fade))))
    return picture


def main():
    SLEEP.mkdir(exist_ok=True)
    for name, picture in (("Sun", sun()), ("Moon", moon()), ("Stars", stars()), ("Hills", hills()), ("Glow", glow())):
        picture.save(SLEEP / f"{name}.png", optimize=True)
        sampling = "bilinear" if name == "Glow" else "point"
        (SLEEP / f"{name}.png.settings").write_text(f'{{"filter": "{sampling}"}}\n')


if __name__ == "__main__":
    main()
