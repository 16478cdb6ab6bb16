"""What hands hold that needs more than its icon: bow and crossbow with strings to draw, arrow, fishing rod, shield."""
import numpy as np

from make_tools import CELL, material, solid
from modelling import BLOCK, Coat, Model, write
from pixels import rgb, save
from rigs import GEAR, curves, place

ATLAS = "Art/Ironholm/MaterialTextures/Blocks"
model = Model("Gear", GEAR.rstrip("/"))
model.bone("Pull", (0, 0, 0))


def box(size, at, coat):
    model.box("Rig", size, at, coat)


model.part("Bow")
box((2.2, 6, 2.4), (0, 0, 0), "wrap")
for way in (1, -1):
    for length, y, z, thick in ((4, 4.6, 0.3, 2), (3.5, 7.8, 1.3, 1.9), (3, 10.4, 2.7, 1.7), (2.5, 12.5, 4.2, 1.6)):
        box((thick - 0.3, length, thick), (0, way * y, z), "wood")
    box((1.2, 2, 2), (0, way * 14, 5.8), "iron")
    box((0.3, 14, 0.3), (0, way * 7, 6.4), "string")

model.part("Crossbow")
box((2.6, 3, 21), (0, 2, 4.5), "wood")
box((2.2, 5, 3), (0, -1, -1), "wrap")
box((3.4, 3.8, 2), (0, 2.2, 14.2), "iron")
box((1.2, 1.6, 1.2), (0, 4, 0), "iron")
for way in (1, -1):
    for length, x, z in ((4, 3.4, 13.8), (3.5, 6.6, 12.6), (3, 9.3, 11)):
        box((length, 1.5, 1.7), (way * x, 3.4, z), "iron")
    box((10, 0.35, 0.35), (way * 5, 4, 10), "string")

model.part("Arrow")
box((0.6, 0.6, 22), (0, 0, -11), "shaft")
for width, z in ((1.8, -21), (1.1, -22.4), (0.5, -23.6)):
    box((width, width, 1.4), (0, 0, z), "iron")
for size in ((2.2, 0.2, 3.5), (0.2, 2.2, 3.5)):
    box(size, (0, 0, -2.6), "feather")

model.part("FishingRod")
box((1.7, 8, 1.7), (0, 0, 0), "wrap")
box((2.4, 2.4, 1.4), (-1.8, 4.5, 0), "iron")
for thick, y in ((1.2, 9), (0.9, 19), (0.6, 28.6)):
    box((thick, 10, thick), (0, y, 0), "shaft")
    box((thick + 0.4, 0.6, thick + 0.4), (0, y + 4.8, 0), "iron")

model.paint({"wood": Coat("#96602f", "hair"), "wrap": Coat("#6a3028", "cloth"), "iron": Coat("#aab0bb", "plate"),
             "string": Coat("#efe8d6"), "shaft": Coat("#b98a4e", "hair"), "feather": Coat("#e9e4d8", "hair")},
            shader="HandItemOpaque")


def rigid(part):
    mesh, _ = model.mesh(part)
    return {key: mesh[key] for key in ("vertices", "uv", "triangles")}


def strung(part, middle):
    """The second bone pulls the middle of the string."""
    mesh, _ = model.mesh(part)
    near = np.abs(np.reshape(mesh["vertices"], (-1, 3)) * BLOCK - middle).max(axis=1) < 0.25
    mesh["bones"] = [n for pulled in near for n in (int(pulled), 0, 0, 0)]
    mesh["bindPoses"].append(mesh["bindPoses"][0][:12] + [-n / BLOCK for n in middle] + [1])
    return mesh


write(GEAR + "Bow.mesh", strung("Bow", (0, 0, 6.4)))
write(GEAR + "Crossbow.mesh", strung("Crossbow", (0, 4, 10)))
write(GEAR + "Arrow.mesh", rigid("Arrow"))
write("Models/FishingRod.mesh", rigid("FishingRod"))
material("FishingRod", GEAR + "Gear")

SLACK, SPANNED = 10 / BLOCK, 0.8 / BLOCK
write(GEAR + "Crossbow.animator", {
    "parameters": {"Charging": False, "Charged": False},
    "clips": {name: {"length": 2, "curves": curves(Cord=place(y=0.125, z=z))}
              for name, z in (("slack", SLACK), ("span", [SLACK, SPANNED]), ("spanned", SPANNED))},
    "layers": [{"name": "Base", "start": "Slack",
                "states": {"Slack": {"clip": "slack"}, "Span": {"clip": "span"}, "Spanned": {"clip": "spanned"}},
                "any": [{"state": "Spanned", "when": "Charged"}, {"state": "Span", "when": "Charging, !Charged"},
                        {"state": "Slack", "when": "!Charging, !Charged"}]}]})


def shield():
    """Round, since hands hold it any way up: planks, a red band, a rim and a boss of iron."""
    y, x = np.mgrid[0:CELL, 0:CELL] - (CELL - 1) / 2
    radius, column = np.hypot(x, y), np.floor(x).astype(int)
    picture = np.zeros((CELL, CELL, 4))
    grain = 0.94 + 0.05 * ((column // 5 * 7 + np.floor(y / 4) + column * 3) % 3) - 0.2 * (column % 5 == 0)
    gleam = 1 - (x + y) / np.maximum(radius, 1) * 0.1
    for where, colour, shade in ((radius < 16, "#a9afba", gleam), (radius < 13.6, "#5c3a22", 1), (radius < 12.7, "#b9783c", grain),
                                 ((radius < 12.7) & (abs(y) < 3), "#c8362f", grain), (radius < 5.4, "#6d7380", 1),
                                 (radius < 4.4, "#d9dde6", gleam)):
        picture[where, :3] = np.clip(rgb(colour) * (np.ones_like(x) * shade)[where, None], 0, 255)
        picture[where, 3] = 255
    save(picture, "Art/Models/Shield.png")
    mesh = solid(picture, 0, 1, True)
    mesh.data["vertices"] = [round(n * (1 if i % 3 == 2 else 0.55), 5) for i, n in enumerate(mesh.data["vertices"])]
    mesh.save("Shield")
    material("Shield", "Art/Models/Shield")


shield()
write(GEAR + "Block.material", {"shader": "HandItem", "values": {"_MainTex": ATLAS}})
write(GEAR + "ClearBlock.material", {"shader": "HandItemTransparent", "values": {"_MainTex": ATLAS}})
