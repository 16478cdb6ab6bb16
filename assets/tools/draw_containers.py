"""Draws the pictures of the furnace's and the brewing stand's panels into UI/Containers."""
import json
import pathlib

import numpy
from PIL import Image, ImageDraw, ImageFilter

FOLDER = pathlib.Path(__file__).resolve().parent.parent / "UI" / "Containers"
FINE = 4  # drawn so much larger, for smooth edges


def canvas(width, height, color=(255, 255, 255, 0)):
    picture = Image.new("RGBA", (width * FINE, height * FINE), color)
    return picture, ImageDraw.Draw(picture)


def fine(*numbers):
    return [number * FINE for number in numbers]


def save(name, picture):
    picture.resize((picture.width // FINE, picture.height // FINE), Image.LANCZOS).save(FOLDER / f"{name}.png")
    (FOLDER / f"{name}.png.settings").write_text(json.dumps({"filter": "bilinear", "readable": False}) + "\n")


def tongue(draw, x, foot, width, height, lean, color):
    """A drop that stands on its round end, with its tip bent aside."""
    angle = numpy.linspace(0, 2 * numpy.pi, 160)
    rise = (numpy.cos(angle) + 1) / 2
    across = numpy.sin(angle) * numpy.sin(angle / 2) ** 1.4 * width * 0.7 + lean * rise**3
    draw.polygon([tuple(fine(x + a, foot - r * height)) for a, r in zip(across, rise)], fill=color)


def flame():
    picture, draw = canvas(128, 128, (226, 76, 30, 0))
    tongue(draw, 42, 120, 44, 78, -16, "#E24C1E")
    tongue(draw, 86, 120, 44, 70, 16, "#E24C1E")
    tongue(draw, 64, 124, 72, 120, 8, "#E24C1E")
    tongue(draw, 64, 122, 52, 84, -7, "#F9A01F")
    tongue(draw, 64, 120, 28, 46, 4, "#FFE88A")
    return picture


def bricks(name, stones, mortar):
    width, height, row, length = 580, 620, 62, 116
    picture, draw = canvas(width, height, mortar)
    chance = numpy.random.default_rng(7)
    for line in range(height // row):
        for x in range(-(line % 2) * length // 2, width, length):
            box = fine(x + 3, line * row + 3, x + length - 3, (line + 1) * row - 3)
            draw.rounded_rectangle(box, 8 * FINE, fill=stones[chance.integers(len(stones))])
    outline = Image.new("L", picture.size)
    ImageDraw.Draw(outline).rounded_rectangle(fine(0, 0, width, height), 28 * FINE, fill=255)
    draw.rounded_rectangle(fine(0, 0, width, height), 28 * FINE, outline="#4A2C1A", width=6 * FINE)
    picture.putalpha(outline)
    save(name, picture)


def glow():
    picture, _ = canvas(96, 96, (255, 150, 40, 0))
    light = Image.new("L", picture.size)
    ImageDraw.Draw(light).ellipse(fine(18, 18, 78, 78), fill=255)
    picture.putalpha(light.filter(ImageFilter.GaussianBlur(8 * FINE)))
    return picture


def pipes(thickness):
    """From the ingredient at the top to the three bottles."""
    picture, draw = canvas(420, 220)
    for x in (30, 210, 390):
        draw.line(fine(210, 0, 210, 110, x, 110, x, 220), fill="white", width=thickness * FINE, joint="curve")
    return picture


def bubbles():
    picture, draw = canvas(80, 150)
    for x, y, radius in ((28, 134, 10), (54, 112, 13), (24, 88, 9), (50, 62, 15), (22, 36, 12), (56, 16, 9)):
        draw.ellipse(fine(x - radius, y - radius, x + radius, y + radius), fill="white")
    return picture


save("Flame", flame())
bricks("Bricks", ("#9A9289", "#8E867E", "#A59C92"), "#6B625B")
bricks("HotBricks", ("#B08A6C", "#A47E62", "#BA9474"), "#8A4A26")
save("Glow", glow())
save("Pipes", pipes(40))
save("PipesInside", pipes(26))
save("Bubbles", bubbles())
