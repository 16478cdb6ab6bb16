"""Draws the flags of the languages into UI/Menu/Flags."""
import json
import math

from PIL import Image, ImageDraw, ImageFont

from pixels import ASSETS

FOLDER = ASSETS / "UI" / "Menu" / "Flags"
WIDTH, HEIGHT = 120, 80
FINE = 4  # drawn so much larger, for smooth edges
WHITE, RED, BLUE, GREEN, YELLOW, BLACK = "#FFFFFF", "#D8312F", "#23479B", "#1E9150", "#FFD23A", "#26221F"


def fine(points):
    return [(x * FINE, y * FINE) for x, y in points]


def rows(*colours):
    return [("polygon", colour, [(0, HEIGHT * i / len(colours)), (WIDTH, HEIGHT * i / len(colours)), (WIDTH, HEIGHT), (0, HEIGHT)])
            for i, colour in enumerate(colours)]


def columns(*colours):
    return [("polygon", colour, [(WIDTH * i / len(colours), 0), (WIDTH, 0), (WIDTH, HEIGHT), (WIDTH * i / len(colours), HEIGHT)])
            for i, colour in enumerate(colours)]


def around(x, y, radius, degrees):
    return x + radius * math.cos(math.radians(degrees)), y + radius * math.sin(math.radians(degrees))


def disc(colour, x, y, radius, first=0, last=360):
    return [("polygon", colour, [around(x, y, radius, angle) for angle in range(first, last + 1, 3)])]


def star(colour, x, y, radius, tip=-90):
    return [("polygon", colour, [around(x, y, radius * (0.382 if i % 2 else 1), tip + 36 * i) for i in range(10)])]


def bar(colour, start, end, width):
    return [("line", colour, [start, end], width)]


def saltire(colour, width):
    return bar(colour, (0, 0), (WIDTH, HEIGHT), width) + bar(colour, (0, HEIGHT), (WIDTH, 0), width)


def cross(colour, width):
    return bar(colour, (60, 0), (60, HEIGHT), width) + bar(colour, (0, 40), (WIDTH, 40), width)


def trigram(angle, broken):
    shapes = []
    for i, is_broken in enumerate(broken):
        middle = around(60, 40, 30 + 5 * i, angle)
        for side in (-90, 90):
            shapes += bar(BLACK, around(*middle, 1 if is_broken else 0, angle + side), around(*middle, 9, angle + side), 3)
    return shapes


def swirl():
    return (disc(RED, 60, 40, 20) + disc(BLUE, 60, 40, 20, 33, 213) + disc(RED, *around(60, 40, 10, 213), 10)
            + disc(BLUE, *around(60, 40, 10, 33), 10))


FLAGS = {
    "English": rows(BLUE) + saltire(WHITE, 16) + saltire(RED, 6) + cross(WHITE, 26) + cross(RED, 16),
    "Portuguese": columns(GREEN, GREEN, RED, RED, RED) + disc(YELLOW, 48, 40, 19) + disc(RED, 48, 40, 13) + disc(WHITE, 48, 40, 8),
    "Spanish": rows(RED, YELLOW, YELLOW, RED),
    "Russian": rows(WHITE, BLUE, RED),
    "Turkish": rows(RED) + disc(WHITE, 42, 40, 20) + disc(RED, 47, 40, 16) + star(WHITE, 68, 40, 10, 180),
    "ChineseSimplified": rows(RED) + star(YELLOW, 22, 22, 13) + [
        shape for x, y in ((42, 9), (50, 17), (50, 29), (42, 37))
        for shape in star(YELLOW, x, y, 4.5, math.degrees(math.atan2(22 - y, 22 - x)))],
    "French": columns(BLUE, WHITE, RED),
    "Arabic": rows(GREEN) + [("letter", WHITE, "ع")],  # it belongs to many countries
    "Vietnamese": rows(RED) + star(YELLOW, 60, 42, 24),
    "Indonesian": rows(RED, WHITE),
    "Polish": rows(WHITE, RED),
    "German": rows(BLACK, RED, YELLOW),
    "Italian": columns(GREEN, WHITE, RED),
    "Thai": rows(RED, WHITE, BLUE, BLUE, WHITE, RED),
    "Korean": rows(WHITE) + swirl() + trigram(213, (0, 0, 0)) + trigram(33, (1, 1, 1)) + trigram(327, (1, 0, 1))
              + trigram(147, (0, 1, 0)),
}


def draw(shapes):
    size = (WIDTH * FINE, HEIGHT * FINE)
    flag, shown = Image.new("RGBA", size), Image.new("L", size)
    pen = ImageDraw.Draw(flag)
    for kind, colour, what, *width in shapes:
        if kind == "polygon":
            pen.polygon(fine(what), colour)
        elif kind == "line":
            pen.line(fine(what), colour, width[0] * FINE)
        else:
            pen.text((60 * FINE, 26 * FINE), what, colour, ImageFont.truetype("NotoSansArabic-Bold.ttf", 62 * FINE), "mm")
    frame = (0, 0, size[0] - 1, size[1] - 1)
    pen.rounded_rectangle(frame, 10 * FINE, outline="#4A2C1A", width=3 * FINE)
    ImageDraw.Draw(shown).rounded_rectangle(frame, 10 * FINE, 255)
    flag.putalpha(shown)
    return flag.resize((WIDTH, HEIGHT), Image.LANCZOS)


def main():
    FOLDER.mkdir(parents=True, exist_ok=True)
    for name, shapes in FLAGS.items():
        draw(shapes).save(FOLDER / f"{name}.png")
        (FOLDER / f"{name}.png.settings").write_text(json.dumps({"filter": "bilinear"}) + "\n")


if __name__ == "__main__":
    main()
