"""The models of tools and of what is shot or sailed: icons as solid things, stood upright, and a boat of boxes.

Tools of all materials share one shape; each material has a sheet with all of them.
"""
import json

import numpy as np
from PIL import Image

import tiles_made  # noqa: F401  (registers its tiles)
from pixels import ASSETS, rgb, save
from tiles_ground import draw

CELL = 32            # pixels of a model, each of them four of the icon's
PIXEL = 0.42 / CELL  # a tool is somewhat over half a block long
THICKNESS = 0.03

TIERS = ["Wooden", "Stone", "Iron", "Diamond", "Golden"]
# The icons of each tier, in the order of the sheet.
TOOLS = {"Pickaxe": [270, 274, 257, 278, 285], "Axe": [271, 275, 258, 279, 286], "Showel": [269, 273, 256, 277, 284],
         "Hoe": [290, 291, 292, 293, 294], "Sword": [268, 272, 267, 276, 283]}
SINGLE = {"Bow": 261, "Hammer": 508, "Trowel": 1004, "Crossbow": 520, "Rocket": 1003}


def load_icons():
    icons = {}
    for atlas in ("ItemsAtlas", "ItemsAtlas2", "ItemsAtlas3"):
        sheet = np.array(Image.open(ASSETS / f"Art/Atlases/{atlas}.png").convert("RGBA"))
        for s in json.loads((ASSETS / f"Art/Atlases/{atlas}.json").read_text())["sprites"]:
            top = len(sheet) - s["y"] - s["h"]
            icons[s["name"]] = halved(sheet[top:top + s["h"], s["x"]:s["x"] + s["w"]])
    return icons


def halved(icon):
    """Half as large: a pixel stays where at least two of its four are opaque."""
    parts = icon.reshape(CELL, 2, CELL, 2, 4).swapaxes(1, 2).reshape(CELL, CELL, 4, 4).astype(float)
    opaque = parts[..., 3:] > 0
    colour = (parts * opaque).sum(2) / np.maximum(opaque.sum(2), 1)
    colour[opaque.sum(2)[..., 0] < 2] = 0
    return np.round(colour).astype(np.uint8)


def stripes(opaque):
    """Rectangles that cover the pixels: (left, top, right, bottom), ends not included."""
    done = []
    for y, row in enumerate(opaque):
        edges = np.flatnonzero(np.diff(np.concatenate(([0], row.astype(int), [0]))))
        for left, right in zip(edges[::2], edges[1::2]):
            above = next((s for s in done if s[0] == left and s[2] == right and s[3] == y), None)
            if above:
                above[3] = y + 1
            else:
                done.append([int(left), y, int(right), y + 1])
    return done


class Mesh:
    def __init__(self):
        self.data = {"vertices": [], "uv": [], "colors": [], "triangles": [[]]}

    def quad(self, corners, uvs, shade):
        """Clockwise as seen."""
        first = len(self.data["vertices"]) // 3
        for corner, uv in zip(corners, uvs):
            self.data["vertices"] += [round(float(n), 5) for n in corner]
            self.data["uv"] += [round(float(n), 5) for n in uv]
            self.data["colors"] += [0, shade, shade, 255]
        self.data["triangles"][0] += [first, first + 1, first + 2, first, first + 2, first + 3]

    def save(self, name):
        path = ASSETS / f"Models/{name}.mesh"
        path.parent.mkdir(parents=True, exist_ok=True)
        path.write_text(json.dumps(self.data, separators=(",", ":")) + "\n")


def solid(icon, cell, cells):
    """`cell` of `cells` in a row is where the icon stands in its texture."""
    opaque = icon[:, :, 3] > 0
    mesh, half = Mesh(), THICKNESS / 2
    grip, turn = (CELL / 4, CELL * 3 / 4), np.pi / 4  # the end of the handle

    def place(x, y, z):
        across, up = (x - grip[0]) * PIXEL, (grip[1] - y) * PIXEL
        return (across * np.cos(turn) - up * np.sin(turn), across * np.sin(turn) + up * np.cos(turn), z)

    def uv(x, y):
        return (cell + x / CELL) / cells, 1 - y / CELL

    for left, top, right, bottom in stripes(opaque):
        front = [(left, bottom), (left, top), (right, top), (right, bottom)]
        mesh.quad([place(x, y, -half) for x, y in front], [uv(x, y) for x, y in front], 255)
        back = front[::-1]
        mesh.quad([place(x, y, half) for x, y in back], [uv(x, y) for x, y in back], 255)
    # The sides are the pixels that they end, drawn out. One for each straight edge.
    padded = np.pad(opaque, 1)
    for dx, dy, shade in ((0, -1, 235), (0, 1, 150), (1, 0, 190), (-1, 0, 190)):
        edge = opaque & ~padded[1 + dy:1 + dy + CELL, 1 + dx:1 + dx + CELL]
        for line, row in enumerate(edge if dy else edge.T):
            ends = np.flatnonzero(np.diff(np.concatenate(([0], row.astype(int), [0]))))
            for start, end in zip(ends[::2], ends[1::2]):
                outer, middle = line + (dx + dy > 0), line + 0.5
                a, b = ((start, outer), (end, outer)) if dy else ((outer, start), (outer, end))
                u, v = ((start, middle), (end, middle)) if dy else ((middle, start), (middle, end))
                if dy > 0 or dx < 0:
                    a, b, u, v = b, a, v, u
                mesh.quad([place(*a, -half), place(*a, half), place(*b, half), place(*b, -half)],
                          [uv(*u), uv(*u), uv(*v), uv(*v)], shade)
    return mesh


def material(name, texture):
    path = ASSETS / f"Materials/Tools/{name}.material"
    path.parent.mkdir(parents=True, exist_ok=True)
    path.write_text(json.dumps({"shader": "HandItemOpaque", "values": {"_MainTex": texture}}) + "\n")


def sides(low, high):
    """Of a box, each with its shade; the last two are top and bottom."""
    (x0, y0, z0), (x1, y1, z1) = low, high
    return ((((x0, y0, z0), (x0, y1, z0), (x1, y1, z0), (x1, y0, z0)), 205),
            (((x1, y0, z1), (x1, y1, z1), (x0, y1, z1), (x0, y0, z1)), 205),
            (((x0, y0, z1), (x0, y1, z1), (x0, y1, z0), (x0, y0, z0)), 180),
            (((x1, y0, z0), (x1, y1, z0), (x1, y1, z1), (x1, y0, z1)), 180),
            (((x0, y1, z0), (x0, y1, z1), (x1, y1, z1), (x1, y1, z0)), 255),
            (((x0, y0, z1), (x0, y0, z0), (x1, y0, z0), (x1, y0, z1)), 110))


def pumpkin():
    """The one that is thrown: a small block with a face."""
    tiles = ("pumpkin_lit", "pumpkin_side", "pumpkin_top")
    mesh = Mesh()
    for (corners, shade), tile in zip(sides((-0.2, -0.2, -0.2), (0.2, 0.2, 0.2)), (0, 1, 1, 1, 2, 2)):
        mesh.quad(corners, [((tile + u) / len(tiles), v) for u, v in ((0, 0), (0, 1), (1, 1), (1, 0))], shade)
    mesh.save("Pumpkin")
    save(np.concatenate([draw(tile) for tile in tiles], axis=1), "Art/Models/Pumpkin.png")
    material("Pumpkin", "Art/Models/Pumpkin")


def boat():
    """A flat bottom, four sides and two benches, each a box that shows the planks."""
    mesh = Mesh()

    def box(low, high):
        for corners, shade in sides(low, high):
            along = max(range(3), key=lambda i: abs(corners[0][i] - corners[2][i]))
            across = next(i for i in ((1, 0, 2) if along != 1 else (0, 2)) if i != along and corners[0][i] != corners[2][i])
            mesh.quad(corners, [((c[along] + 1) / 2, (c[across] + 1) / 2) for c in corners], shade)

    box((-0.42, 0, -0.75), (0.42, 0.1, 0.75))
    box((-0.52, 0.05, -0.7), (-0.42, 0.42, 0.7))
    box((0.42, 0.05, -0.7), (0.52, 0.42, 0.7))
    box((-0.42, 0.05, -0.8), (0.42, 0.42, -0.7))
    box((-0.42, 0.05, 0.7), (0.42, 0.42, 0.8))
    box((-0.42, 0.24, -0.42), (0.42, 0.3, -0.2))
    box((-0.42, 0.24, 0.3), (0.42, 0.3, 0.52))
    mesh.save("Boat")
    rows, columns = np.mgrid[0:32, 0:32]
    wood = np.array([176, 128, 76]) * (0.88 + 0.12 * ((columns * 7 + rows // 8 * 11) % 5 / 4))[:, :, None]
    wood[rows % 8 == 0] *= 0.62
    save(wood, "Art/Models/Boat.png")
    material("Boat", "Art/Models/Boat")


def missile(name, pieces):
    """Of plain boxes along y, point up, so that it is seen from every side in flight. A piece is its colour, its middle
    in x, its ends in y, its width and depth, and the share of both that is left at its top."""
    mesh, colours = Mesh(), sorted({piece[0] for piece in pieces})
    for colour, x, (low, high), (width, depth), taper in pieces:
        spot = ((colours.index(colour) + 0.5) / len(colours), 0.5)
        for corners, shade in sides((-width / 2, low, -depth / 2), (width / 2, high, depth / 2)):
            narrowed = [(x + a * (taper if y == high else 1), y, b * (taper if y == high else 1)) for a, y, b in corners]
            mesh.quad(narrowed, [spot] * 4, shade)
    mesh.save(name)
    save(np.array([[rgb(colour) for colour in colours]]).repeat(4, 0).repeat(4, 1), f"Art/Models/{name}.png")
    material(name, f"Art/Models/{name}")


ARROW = [("#b98a52", 0, (-0.42, 0.18), (0.028, 0.028), 1), ("#b9bec8", 0, (0.16, 0.3), (0.085, 0.085), 0.05),
         ("#f4efe2", 0, (-0.4, -0.24), (0.15, 0.008), 0.3), ("#f4efe2", 0, (-0.4, -0.24), (0.008, 0.15), 0.3),
         ("#c8402f", 0, (-0.44, -0.39), (0.04, 0.04), 1)]
TRIDENT = [("#3f8f8a", 0, (-0.3, 0.74), (0.04, 0.04), 1), ("#d9a13a", 0, (-0.34, -0.28), (0.06, 0.06), 1),
           ("#d9a13a", 0, (0.62, 0.7), (0.06, 0.06), 1), ("#7fd0c6", 0, (0.7, 0.76), (0.27, 0.05), 1),
           *[("#7fd0c6", x, (0.76, top - 0.1), (0.035, 0.035), 1) for x, top in ((-0.115, 1), (0, 1.08), (0.115, 1))],
           *[("#eaf7f2", x, (top - 0.12, top), (0.07, 0.05), 0.05) for x, top in ((-0.115, 1), (0, 1.08), (0.115, 1))]]

# In water up to y = 0. The line ends at its tip.
BOBBER = [("#f6f1ea", 0, (-0.12, -0.08), (0.11, 0.11), 1), ("#f6f1ea", 0, (-0.08, 0.02), (0.18, 0.18), 1),
          ("#e0392e", 0, (0.02, 0.07), (0.18, 0.18), 1), ("#e0392e", 0, (0.07, 0.12), (0.18, 0.18), 0.55),
          ("#8b5a2f", 0, (0.12, 0.27), (0.024, 0.024), 1), ("#e0392e", 0, (0.27, 0.3), (0.036, 0.036), 1)]


def main():
    icons = load_icons()
    for cell, (name, ids) in enumerate(TOOLS.items()):
        solid(icons[str(ids[0])], cell, len(TOOLS)).save(name)
    for tier, name in enumerate(TIERS):
        save(np.concatenate([icons[str(ids[tier])] for ids in TOOLS.values()], axis=1), f"Art/Models/{name}.png")
        material(name, f"Art/Models/{name}")
    for name, number in SINGLE.items():
        icon = icons[str(number)]
        solid(icon, 0, 1).save(name)
        save(icon, f"Art/Models/{name}.png")
        material(name, f"Art/Models/{name}")
    missile("Arrow", ARROW)
    missile("Trident", TRIDENT)
    missile("Bobber", BOBBER)
    boat()
    pumpkin()


if __name__ == "__main__":
    main()
