"""Draws the clouds and the chat's smileys, with the table of their shortcuts."""
import json

import numpy as np

from draw_icons import write_sheet
from items_tools import ICON, MARGIN
from pixels import ASSETS
from sprites import Sprite, curve

CLOUDS, CLOUD_SIZE = 16, 16

# key, shortcuts, number of the sprite
SMILEYS = [
    (":blushing:", [":3", ":-3"], 0),
    (":cheeky:", [":P", ":-P"], 1),
    (":hearteyes:", [":x"], 2),
    (":cool:", ["8)", ":8-)"], 3),
    (":laugh:", [":D", ":-D"], 4),
    (":rofl:", ["=)"], 5),
    (":xd:", ["xD"], 6),
    (":laugh2:", ["=]"], 7),
    (":laugh3:", [":')", ":-')"], 9),
    (":frown:", [":<"], 10),
    (":wink:", [";)", ";-)"], 11),
    (":kiss:", [":*"], 12),
    (":xd2:", ["XD"], 13),
    (":smile:", [":)", ":-)"], 14),
    (":sad:", [":(", ":-("], 15),
]
# number: eyes, mouth, extras
FACES = {
    0: ("happy", "smile", "blush"), 1: ("open", "tongue", ""), 2: ("hearts", "grin", ""), 3: ("shades", "smirk", ""),
        4: ("open", "grin", ""),
    5: ("squeezed", "grin", "tears tilt"), 6: ("squeezed", "grin", ""), 7: ("happy", "grin", ""),
        9: ("happy", "grin", "tears"),
    10: ("open", "frown", "brows"), 11: ("wink", "smile", ""), 12: ("wink", "kiss", "heart"),
        13: ("squeezed", "tongue", ""), 14: ("open", "smile", ""),
    15: ("sad", "frown", "drop"),
}
INK, HEART, TEAR = "4a2c1c", "e8384a", "6cc5f2"


def heart(s, x, y, r):
    return s.polygon(curve([(x, y + r), (x - r, y - r * 0.1), (x - r * 0.55, y - r * 0.8), (x, y - r * 0.35),
        (x + r * 0.55, y - r * 0.8), (x + r, y - r * 0.1),
                            (x, y + r)], 5))


def smiley(eyes, mouth, extras):
    s = Sprite(ICON, MARGIN)
    s.add(s.ellipse(16, 16, 15), "fccb3c", round=9, contrast=0.8)
    ink = lambda mask: s.add(mask, INK, round=0.1)
    for side in (-1, 1):
        x, y = 16 + side * 5.4, 12.4
        if eyes == "open" or (eyes == "wink" and side < 0):
            ink(s.ellipse(x, y, 1.9, 2.7))
            s.add(s.ellipse(x - 0.5, y - 1, 0.8), "ffffff", round=0.1)
        elif eyes == "sad":
            ink(s.ellipse(x, y + 1, 1.8, 2.3))
            ink(s.stroke([(x - side * 2.6, y - 4.6), (x + side * 2, y - 3)], 1.1))
        elif eyes == "happy":
            ink(s.stroke(curve([(x - 2.7, y + 1.2), (x, y - 1.8), (x + 2.7, y + 1.2)]), 1.6))
        elif eyes == "wink":
            ink(s.stroke(curve([(x - 2.7, y - 0.4), (x, y + 1.2), (x + 2.7, y - 0.4)]), 1.6))
        elif eyes == "squeezed":
            ink(s.stroke([(x + side * 2.6, y - 2.6), (x - side * 2.2, y), (x + side * 2.6, y + 2.4)], 1.6))
        elif eyes == "hearts":
            s.add(heart(s, x, y, 4.2), HEART, round=2)
    if eyes == "shades":
        s.add(s.polygon([(3, 9), (29, 9), (28.4, 14), (25, 17), (19, 16.4), (17, 12), (15, 12), (13, 16.4), (7, 17),
            (3.6, 14)]), "2c2838", round=1.6, shine=0.04)
    if mouth == "smile":
        ink(s.stroke(curve([(9.4, 19.4), (12.4, 22.8), (16, 23.9), (19.6, 22.8), (22.6, 19.4)]), 1.7))
    elif mouth == "smirk":
        ink(s.stroke(curve([(11.6, 22.6), (17, 23.2), (21.4, 20)]), 1.7))
    elif mouth == "frown":
        ink(s.stroke(curve([(10.6, 24.4), (16, 20.6), (21.4, 24.4)]), 1.7))
    elif mouth == "kiss":
        ink(s.stroke(curve([(15, 18.6), (18, 19.6), (15.4, 21.4), (18, 23), (15, 24.6)], 5), 1.3))
    elif mouth in ("grin", "tongue"):
        shape = s.polygon(curve([(8.4, 18), (16, 18.8), (23.6, 18), (22, 23.4), (16, 27), (10, 23.4), (8.4, 18)], 6))
        ink(shape)
        s.add(shape & s.box(8, 17, 24, 20.4), "ffffff", round=0.1)
        s.add(shape & s.ellipse(16, 27, 5, 3.6), HEART, round=2)
        if mouth == "tongue":
            s.add(s.polygon(curve([(13, 22.4), (19, 22.4), (19.4, 27), (16, 30), (12.6, 27), (13, 22.4)], 5)), "ee5a6c",
                round=2.4)
    if "blush" in extras:
        s.add(s.ellipse(5.8, 18, 2.7, 1.7) | s.ellipse(26.2, 18, 2.7, 1.7), "f58a5a", round=0.1)
    if "tears" in extras:
        for side in (-1, 1):
            s.add(s.polygon(curve([(16 + side * 8.6, 13), (16 + side * 12.6, 17.6), (16 + side * 11, 21),
                (16 + side * 8.2, 18), (16 + side * 8.6, 13)], 5)), TEAR, round=2)
    if "drop" in extras:
        s.add(s.polygon(curve([(22.4, 15.4), (24.6, 19.6), (22.4, 22.4), (20.4, 19.6), (22.4, 15.4)], 5)), TEAR,
            round=2)
    if "brows" in extras:
        ink(s.stroke([(8, 7), (13, 9)], 1.4) | s.stroke([(24, 7), (19, 9)], 1.4))
    if "heart" in extras:
        s.add(heart(s, 25.4, 22, 4.2), HEART, round=2)
    return s.outline().picture


def cloud(number):
    """Puffs joined to one flat white shape; each pixel becomes a block of cloud."""
    rng = np.random.default_rng(number + 60)
    ys, xs = np.mgrid[0:CLOUD_SIZE, 0:CLOUD_SIZE] + 0.5
    mask = np.zeros((CLOUD_SIZE, CLOUD_SIZE), bool)
    puffs = 2 + number % 4
    for i in range(puffs):
        x, y = 8 + (i - (puffs - 1) / 2) * rng.uniform(2.2, 3.2), 8 + rng.uniform(-1.8, 1.8)
        wide, high = rng.uniform(2.2, 3.8), rng.uniform(1.9, 3.4)
        mask |= (np.abs(xs - x) < wide) & (np.abs(ys - y) < high)
    picture = np.zeros((CLOUD_SIZE, CLOUD_SIZE, 4))
    picture[mask] = 255
    return picture


def main():
    write_sheet("Art/Atlases/CloudAtlas", [(f"CloudAtlas_{i}", cloud(i)) for i in range(CLOUDS)], CLOUD_SIZE, 4)
    write_sheet("Emoji/EmojiOne", [(f"EmojiOne_{i}", smiley(*face)) for i, face in FACES.items()], ICON, 4)
    # Lines of text show them small.
    (ASSETS / "Emoji/EmojiOne.png.settings").write_text('{"filter": "bilinear"}\n')
    table = ",\n".join("  " + json.dumps({"Key": key, "Shortcuts": shortcuts,
        "ResourceId": f"EmojiOne_{number}"}) for key, shortcuts, number in SMILEYS)
    (ASSETS / "Emoji/Emoji.json").write_text('{"Emojis": [\n' + table + "\n]}\n")


if __name__ == "__main__":
    main()
