"""Draws the signs of the beacon's powers into UI/Beacon."""
import json
import pathlib

from PIL import Image, ImageDraw, ImageFilter

FOLDER = pathlib.Path(__file__).resolve().parent.parent / "UI" / "Beacon"
SIZE = 96
FINE = 4  # drawn so much larger, for smooth edges
INK = "#4A2C1A"


def chevron(x):
    return [(x, 22), (x + 16, 22), (x + 38, 48), (x + 16, 74), (x, 74), (x + 22, 48)]


HEART = [(48, 84), (14, 48), (10, 34), (15, 21), (28, 15), (40, 18), (48, 28), (56, 18), (68, 15), (81, 21), (86, 34), (82, 48)]

# Each sign is a list of coloured polygons, the lowest first.
SIGNS = {
    "Speed": [("#4FB4E8", chevron(14)), ("#A8E4FF", chevron(44))],
    "Haste": [("#B07A3C", [(12, 77), (62, 27), (69, 34), (19, 84)]),
              ("#F4C84A", [(26, 14), (52, 12), (73, 23), (84, 44), (82, 70), (71, 47), (61, 35), (49, 25)])],
    "Resistance": [("#F4B83A", [(48, 10), (82, 20), (80, 52), (68, 73), (48, 87), (28, 73), (16, 52), (14, 20)]),
                   ("#FFE48C", [(48, 19), (48, 77), (34, 67), (24, 50), (22, 26)])],
    "JumpBoost": [("#7CD04A", [(48, 9), (80, 44), (60, 44), (60, 66), (36, 66), (36, 44), (16, 44)]),
                  ("#4E9A32", [(24, 76), (72, 76), (72, 86), (24, 86)])],
    "Strength": [("#B07A3C", [(11, 77), (28, 60), (36, 68), (19, 85)]),
                 ("#E4ECF2", [(86, 10), (83, 29), (44, 66), (30, 52), (67, 13)]),
                 ("#D8503C", [(16, 48), (23, 41), (55, 73), (48, 80)])],
    "Regeneration": [("#F0607C", HEART),
                     ("#FFFFFF", [(43, 36), (53, 36), (53, 45), (62, 45), (62, 55), (53, 55), (53, 64), (43, 64),
                                  (43, 55), (34, 55), (34, 45), (43, 45)])],
}


def draw_sign(polygons):
    sign = Image.new("RGBA", (SIZE * FINE, SIZE * FINE))
    for color, points in polygons:
        ImageDraw.Draw(sign).polygon([(x * FINE, y * FINE) for x, y in points], fill=color)
    outline = Image.new("RGBA", sign.size, INK)
    outline.putalpha(sign.getchannel("A").filter(ImageFilter.GaussianBlur(2 * FINE)).point(lambda a: 255 * (a > 12)))
    return Image.alpha_composite(outline, sign).resize((SIZE, SIZE), Image.LANCZOS)


FOLDER.mkdir(exist_ok=True)
for name, polygons in SIGNS.items():
    draw_sign(polygons).save(FOLDER / f"{name}.png")
    (FOLDER / f"{name}.png.settings").write_text(json.dumps({"filter": "bilinear", "readable": False}) + "\n")
