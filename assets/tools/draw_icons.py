"""Draws the item icons of icons.txt and packs them into the three item atlases."""
import json
import re
from multiprocessing import Pool

import numpy as np

import items_goods  # noqa: F401  (registers its drawings)
import items_tools
import solids
from pixels import ASSETS, bleed, save
from atlas_tables import HERE

ICON, GAP, ACROSS = 64, 2, 15
SHEETS = ("ItemsAtlas", "ItemsAtlas2", "ItemsAtlas3")


def rows():
    """Icon name -> the drawing and its words."""
    icons = {}
    for line in (HERE / "icons.txt").read_text().splitlines():
        words = line.split("#", 1)[0].split() if line.startswith("#") else line.split()
        if not words:
            continue
        number, first, last = re.fullmatch(r"(\d+)(?:_(\d+)(?:-(\d+))?)?", words[0]).groups()
        first = int(first or 0)
        for decor in range(first, int(last or first) + 1):
            name = f"{number}_{decor}" if decor else number
            assert name not in icons, f"{name} stands twice"
            icons[name] = [re.sub(r"#(\d+)", lambda m: str(int(m[1]) + decor - first), word) for word in words[1:]]
    return icons


def icon(words):
    drawing, *rest = words
    if drawing in solids.SHAPES:
        return solids.block(drawing, *rest)
    if drawing == "flat":
        return items_tools.flat(*rest)
    return items_tools.draw(drawing, *rest)


def write_sheet(name, pictures, size=ICON, across=ACROSS, gap=GAP):
    """One PNG and the places of its sprites, counted from the lower left corner."""
    step = size + gap
    down = -(-len(pictures) // across)
    sheet = np.zeros((down * step, across * step, 4))
    sprites = []
    for i, (key, picture) in enumerate(pictures):
        x, y = i % across * step, i // across * step
        sheet[y:y + size, x:x + size] = picture
        sprites.append({"name": key, "x": x, "y": sheet.shape[0] - y - size, "w": size, "h": size, "pivot": [0.5, 0.5]})
    save(bleed(sheet, 2), name + ".png")
    lines = ",\n".join(json.dumps(sprite) for sprite in sprites)
    (ASSETS / (name + ".json")).write_text(f'{{"texture": "{name.split("/")[-1]}.png", "sprites": [\n{lines}\n]}}\n')


def main():
    icons = rows()
    with Pool() as pool:
        pictures = list(zip(icons, pool.map(icon, icons.values(), chunksize=8)))
    share = -(-len(pictures) // len(SHEETS) // ACROSS) * ACROSS
    for i, sheet in enumerate(SHEETS):
        write_sheet("Art/Atlases/" + sheet, pictures[i * share:(i + 1) * share])


if __name__ == "__main__":
    main()
