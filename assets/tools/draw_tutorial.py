#!/usr/bin/python3
"""Draws the tutorial's arrow and its mouse into UI/Tutorial."""
from pathlib import Path

from PIL import Image

from draw_hud import INK, Shape, painted

TUTORIAL = Path(__file__).resolve().parent.parent / "UI" / "Tutorial"
SIZE = 128
HONEY, LIGHT_HONEY = "#f5a623", "#ffd35c"


def rounded(box, radius, **style):
    shape = Shape(SIZE)
    shape.pen.rounded_rectangle(shape.at(*box), shape.at(radius)[0], fill=255, **style)
    return shape


def shaft():
    return painted(rounded((32, 5, 68, 100), 7), LIGHT_HONEY, LIGHT_HONEY).crop((32, 0, 96, SIZE))


def tip():
    return painted(Shape(SIZE).polygon(9, 22, 91, 22, 50, 88), LIGHT_HONEY, HONEY)


def mouse():
    """Its left button is lit."""
    body = rounded((22, 6, 78, 94), 28)
    picture = painted(body, "#ffffff", "#e6d5b0")
    button = rounded((22, 6, 78, 94), 28)
    button.pen.rectangle(button.at(50, 0, 100, 100), fill=0)
    button.pen.rectangle(button.at(0, 46, 100, 100), fill=0)
    seams = Shape(SIZE).polygon(48.5, 5, 51.5, 5, 51.5, 46, 48.5, 46).polygon(21, 44.5, 79, 44.5, 79, 47.5, 21, 47.5)
    for colour, shape in (HONEY, button), (INK, seams):
        picture.paste(colour, mask=shape.mask.resize(picture.size, Image.LANCZOS))
    return picture


def main():
    TUTORIAL.mkdir(exist_ok=True)
    for name, picture in ("Shaft", shaft()), ("Tip", tip()), ("Mouse", mouse()):
        picture.save(TUTORIAL / f"{name}.png", optimize=True)
        (TUTORIAL / f"{name}.png.settings").write_text('{"filter": "bilinear"}\n')


if __name__ == "__main__":
    main()
