#!/usr/bin/python3
"""Draws the grid of the blueprint marker, and the pictures of the blueprint panels in UI/Blueprints."""

import math
from pathlib import Path

from PIL import Image, ImageDraw

ASSETS = Path(__file__).resolve().parent.parent
FINE = 4  # drawn so many times larger, then shrunk


def grid():
    """One cell of a face. The corner pixel colours the box's edges; the marker's tint turns it all red."""
    picture = Image.new("RGBA", (32, 32), (170, 220, 255, 44))
    ImageDraw.Draw(picture).rectangle((0, 0, 31, 31), outline=(225, 244, 255, 130))
    for corner in ((0, 0), (0, 31), (31, 0), (31, 31)):
        picture.putpixel(corner, (255, 255, 255, 255))
    return picture


def paper(width, height):
    """Grey, for the theme's colour to tint."""
    picture = Image.new("RGB", (width * FINE, height * FINE), (150, 165, 190))
    pen = ImageDraw.Draw(picture)
    for step in range(0, max(width, height), 20):
        colour, at = (178, 190, 210) if step % 100 == 0 else (161, 175, 198), step * FINE
        pen.line((at, 0, at, picture.height), fill=colour, width=FINE)
        pen.line((0, at, picture.width, at), fill=colour, width=FINE)
    return picture


def sketch():
    """A cottage, as a builder would draw it."""
    picture = paper(640, 480)
    pen = ImageDraw.Draw(picture)

    def draw(*points):
        flat = [((300 + (x - z) * 34) * FINE, (372 - (x + z) * 13 - y * 38) * FINE) for x, y, z in points]
        pen.line(flat, fill="white", width=4 * FINE, joint="curve")

    draw((0, 0, 4), (0, 0, 0), (5, 0, 0), (5, 3, 0), (0, 3, 0), (0, 5, 2), (0, 3, 4), (0, 0, 4))
    draw((0, 0, 0), (0, 3, 0))
    draw((5, 3, 0), (5, 5, 2), (0, 5, 2))
    draw((0, 0, 1.4), (0, 2.1, 1.4), (0, 2.1, 2.6), (0, 0, 2.6))
    for x in (0.9, 3.0):
        draw((x, 1.1, 0), (x + 1.1, 1.1, 0), (x + 1.1, 2.2, 0), (x, 2.2, 0), (x, 1.1, 0))
    return picture.resize((640, 480), Image.LANCZOS)


def rays():
    picture = Image.new("RGBA", (128, 128))
    for x in range(128):
        for y in range(128):
            fade = max(0.0, 1 - math.hypot(x - 63.5, y - 63.5) / 63)
            ray = max(0.0, math.cos(12 * math.atan2(y - 63.5, x - 63.5)))
            picture.putpixel((x, y), (255, 226, 130, round(255 * min(1.0, fade * (1.6 * ray + 1.4 * fade * fade)))))
    return picture


def save(picture, name, settings):
    path = ASSETS / f"{name}.png"
    path.parent.mkdir(exist_ok=True)
    picture.save(path, optimize=True)
    Path(f"{path}.settings").write_text(settings + "\n")


def main():
    save(grid(), "Art/BlueprintGrid", '{"filter": "point", "wrap": "repeat"}')
    smooth = '{"filter": "bilinear", "readable": false}'
    save(paper(640, 480).resize((640, 480), Image.LANCZOS), "UI/Blueprints/Paper", smooth)
    save(sketch(), "UI/Blueprints/Sketch", smooth)
    save(rays(), "UI/Blueprints/Rays", smooth)


if __name__ == "__main__":
    main()
