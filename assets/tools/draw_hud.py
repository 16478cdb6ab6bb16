#!/usr/bin/python3
"""Draws what the HUD shows beside the theme's parts: UI/Hud/Hud.png with UI/Hud/Hud.atlas."""
import json
import math
from pathlib import Path

from PIL import Image, ImageChops, ImageDraw, ImageFilter

HUD = Path(__file__).resolve().parent.parent / "UI" / "Hud"
FINE = 4
INK = "#3b2114"
PIP = 44  # the edge of one heart


class Shape:
    """A mask drawn in hundredths of its edge."""

    def __init__(self, size):
        self.size = size
        self.mask = Image.new("L", (size * FINE, size * FINE))
        self.pen = ImageDraw.Draw(self.mask)

    def at(self, *values):
        return [v * self.size * FINE / 100 for v in values]

    def disc(self, x, y, radius, ink=255):
        self.pen.ellipse(self.at(x - radius, y - radius, x + radius, y + radius), fill=ink)
        return self

    def polygon(self, *values):
        self.pen.polygon(self.at(*values), fill=255)
        return self


def painted(shape, top, bottom, outline=INK, shine=None, alpha=1.0):
    edge = shape.mask.size
    picture = Image.new("RGBA", edge, outline)
    rim = shape.mask.filter(ImageFilter.GaussianBlur(1.6 * FINE)).point(lambda v: 255 if v > 16 else 0)
    face = Image.composite(Image.new("RGBA", edge, bottom), Image.new("RGBA", edge, top),
                           Image.linear_gradient("L").resize(edge))
    picture.paste(face, mask=shape.mask)
    if shine:
        picture.paste("#ffffff", mask=ImageChops.multiply(Shape(shape.size).disc(*shine).mask, shape.mask).point(lambda v: v * 0.7))
    picture.putalpha(rim.point(lambda v: v * alpha))
    return picture.resize((shape.size, shape.size), Image.LANCZOS)


def heart(size=PIP):
    return Shape(size).disc(32, 36, 22).disc(68, 36, 22).polygon(15, 50, 50, 36, 85, 50, 50, 88)


def loaf(size=PIP):
    return Shape(size).disc(32, 36, 21).disc(68, 36, 21).disc(50, 32, 20).polygon(20, 40, 80, 40, 78, 86, 22, 86)


def shield():
    return Shape(PIP).polygon(16, 20, 50, 11, 84, 20, 82, 54, 70, 76, 50, 90, 30, 76, 18, 54)


def bubble():
    return Shape(PIP).disc(50, 50, 35)


def row(pip):
    strip = Image.new("RGBA", (PIP * 10, PIP))
    for i in range(10):
        strip.paste(pip, (i * PIP, 0))
    return strip


def crosshair():
    shape = Shape(56).disc(50, 50, 4)
    for a, b in ((10, 34), (66, 90)):
        shape.polygon(a, 47, b, 47, b, 53, a, 53).polygon(47, a, 53, a, 53, b, 47, b)
    return painted(shape, "#ffffff", "#ffffff", alpha=0.85)


def hit_arrow():
    arc = [v for step in range(-8, 9) for v in (50 + 90 * math.sin(step / 18), 130 - 90 * math.cos(step / 18))]
    return painted(Shape(160).polygon(*arc, 88, 58, 50, 50, 12, 58).polygon(38, 42, 50, 22, 62, 42), "#ff7a5c", "#d0402a")


def sprites():
    for name, shape, top, bottom in (("Health", heart(), "#ff6b5e", "#c9252b"), ("Hunger", loaf(), "#ffd27a", "#c9822c"),
                                     ("Armour", shield(), "#f2f5f8", "#8d9bad"), ("Oxygen", bubble(), "#c8f0ff", "#3b9fe0")):
        yield name, row(painted(shape, top, bottom, shine=(33, 31, 8)))
        yield name + "Empty", row(painted(shape, "#5a4234", "#5a4234", alpha=0.6))
    yield "HitArrow", hit_arrow()
    yield "Ring", painted(Shape(200).disc(50, 50, 47).disc(50, 50, 44, 0), "#ffffff", "#ffffff", alpha=0.75)
    yield "Disc", painted(Shape(200).disc(50, 50, 44), "#ffe9b0", "#f5a623", outline="#f5a623", alpha=0.45)
    yield "Crosshair", crosshair()
    yield "Absorption", painted(heart(96), "#ffe680", "#e8a010", shine=(33, 31, 8))
    yield "Starving", painted(loaf(96), "#c4cf7a", "#6f8a35")
    yield "Haste", painted(Shape(96).polygon(58, 8, 22, 56, 46, 56, 38, 92, 78, 40, 53, 40), "#fff3a0", "#f5a623")
    yield "Flask", painted(Shape(72).disc(50, 63, 27).polygon(40, 14, 60, 14, 60, 44, 40, 44).polygon(34, 10, 66, 10, 66, 20, 34, 20),
                           "#ffffff", "#d88af0", shine=(40, 56, 6))


def write_atlas(folder, title, size, pictures):
    sheet = Image.new("RGBA", size)
    places, x, y, height = [], 2, 2, 0
    for name, picture in pictures:
        if x + picture.width > sheet.width:
            x, y, height = 2, y + height + 4, 0
        sheet.paste(picture, (x, y))
        places.append({"name": name, "x": x, "y": sheet.height - y - picture.height, "w": picture.width, "h": picture.height})
        x, height = x + picture.width + 4, max(height, picture.height)
    folder.mkdir(exist_ok=True)
    sheet.save(folder / f"{title}.png", optimize=True)
    (folder / f"{title}.png.settings").write_text('{"filter": "bilinear", "readable": false}\n')
    (folder / f"{title}.atlas").write_text(f'{{"texture": "{title}.png", "sprites": [\n' + ",\n".join(map(json.dumps, places)) + "\n]}\n")


if __name__ == "__main__":
    write_atlas(HUD, "Hud", (1024, 512), sprites())
