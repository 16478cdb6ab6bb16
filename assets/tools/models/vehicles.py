"""The boat, the carts with their loads, lit TNT and the rocket: things that move without legs."""
import numpy as np

import tiles_made  # noqa: F401  (registers its tiles)
from creatures import Creature
from modelling import LIGHT, Coat
from tiles_ground import draw

STILL = {"parameters": {}, "layers": [{"name": "Base", "start": "Idle", "states": {"Idle": {"clip": "idle"}}}]}
SOUND = {"type": "AudioSource", "spatialBlend": 1}


class Tiled(Coat):
    """A block's own tiles, at the size of the box."""

    def __init__(self, side, top, bottom):
        super().__init__("#ffffff")
        self.tiles = {"top": top, "bottom": bottom, None: side}

    def side(self, side, width, height, name):
        tile = draw(self.tiles.get(side, self.tiles[None]))[:, :, :3]
        rows, columns = (np.linspace(0, len(tile) - 1, n).round().astype(int) for n in (height, width))
        return tile[np.ix_(rows, columns)] * (0.84 + 0.8 * LIGHT[side])


def finish(model, floor, shader="UnlitColoredTextured"):
    """`floor`: where y = 0 is, in blocks from the entity's place."""
    model.paint({}, shader=shader)
    model.clip("idle", 1, True)
    model.build(STILL, "Skarn" + model.name, root=(0, floor, 0), components=[SOUND])


# ---- A skiff with a pointed bow. The rower sits over the origin, a passenger one block ahead.

PLANK, DECK = Coat("#b07f4c", "hair", 0.6).bands("#86592f", 4, start=3), Coat("#c79a62", "hair", 0.6).bands("#9a6d3f", 7, along="z")
RIM, OAR = Coat("#2f6f78", "plate"), Coat("#d8b67c", "hair", 0.5)

boat = Creature("Boat")
# It lies nine pixels deep, so its floor is above that.
boat.lump("Rig", (33, 10, 50), (0, 5, 0), DECK, bottom=(0.7, 1, 0.9))
boat.lump("Rig", (32, 10, 22), (0, 5, 36), DECK, front=(0.12, 1, 1), bottom=(0.7, 1, 1))
boat.pair("Rig", (3, 16, 50), (17, 10.5, 0), PLANK, tilt=(0, 0, -10))
boat.pair("Rig", (4, 2, 52), (18.5, 19, 0), RIM)
boat.pair("Rig", (3, 16, 29), (9, 10.5, 36), PLANK, tilt=(0, -35, -8))
boat.pair("Rig", (4, 2, 30), (9.8, 19.1, 36.8), RIM, tilt=(0, -35, 0))
boat.lump("Rig", (4, 23, 4), (0, 13, 48.5), RIM, tilt=(14, 0, 0), top=0.7)
boat.lump("Rig", (37, 16, 3), (0, 10.5, -25), PLANK, bottom=(0.85, 1, 1))
boat.lump("Rig", (41, 2, 4), (0, 19.2, -25.5), RIM)
boat.lump("Rig", (35, 2, 8), (0, 15, -19), DECK)
boat.lump("Rig", (35, 2, 5), (0, 15, 21), DECK)
# The game turns each paddle about its oarlock, with the handle along z.
boat.joints("Paddle", (19, 21, 6))
boat.pair("Rig", (3, 3, 5), (19, 20.5, 6), Coat("#55565f", "plate"))
boat.lump("Paddle", (2, 2, 32), (19, 21, 2), OAR)
boat.lump("Paddle", (1, 7, 12), (19, 21, -19), Coat("#d8b67c", "hair", 0.5).bands("#2f6f78", 12, 3, along="z"), front=(1, 0.4, 1))
finish(boat, -0.5)

# ---- Carts: a riveted tub on four wheels, whose place is where these touch the rails.

IRON = Coat("#737884", "plate").bands("#4d515c", 13, 2, along="x")
EDGE, WHEEL = Coat("#b4693a", "plate"), Coat("#33353d", "plate")


def cart(kind):
    model = Creature(kind)
    model.lump("Rig", (22, 3, 28), (0, 6.5, 0), Coat("#4a4d57", "plate"))
    model.pair("Rig", (2, 15, 28), (12.2, 12.5, 0), IRON, tilt=(0, 0, -7), top=(1, 1, 1.1))
    model.pair("Rig", (3, 2, 33), (13.2, 20.5, 0), EDGE)
    for way in (1, -1):
        model.lump("Rig", (24, 15, 2), (0, 12.5, 14.2 * way), IRON, tilt=(7 * way, 0, 0), top=(1.08, 1, 1))
        model.lump("Rig", (24, 2, 3), (0, 20.5, 15 * way), EDGE)
        model.lump("Rig", (6, 3, 3), (0, 6.5, 15.5 * way), WHEEL)
        for turn in (0, 45):
            model.pair("Rig", (3 - turn / 200, 7, 7), (12, 4.6, 8 * way), WHEEL, tilt=(turn, 0, 0))
        model.pair("Rig", (1, 3, 3), (13.8, 4.6, 8 * way), EDGE)
    return model


TNT = Tiled("tnt_side", "tnt_top", "tnt_bottom")
FUSE = Coat("#e8d9b0", "cloth").dip("#2c2530", 1, sides=("front", "back", "left", "right", "top"), end="top")

finish(cart("Cart"), 0)

chest = cart("CartChest")
BOARDS = Coat("#a8712f", "hair", 0.7).bands("#4f3a28", 17, 2, start=2, along="x")
chest.lump("Rig", (21, 16, 23), (0, 16, 0), BOARDS)
chest.lump("Rig", (22, 7, 24), (0, 28, 0), BOARDS, top=(0.8, 1, 1))
chest.lump("Rig", (20, 1, 22), (0, 24.2, 0), Coat("#2e2119"))
chest.pair("Rig", (2, 5, 4), (11, 24.5, 0), Coat("#e3c04c", "plate"))
finish(chest, 0)

hopper = cart("CartHopper")
SLATE = Coat("#4a4e58", "plate")
hopper.lump("Rig", (22, 16, 24), (0, 17, 0), Coat("#23242b", "plate"), bottom=0.4)
hopper.pair("Rig", (3, 7, 28), (11.5, 27.5, 0), SLATE, tilt=(0, 0, -14))
for end in (1, -1):
    hopper.lump("Rig", (23, 7, 3), (0, 27.5, 12.5 * end), SLATE, tilt=(14 * end, 0, 0))
finish(hopper, 0)

powder = cart("CartTNT")
powder.lump("Rig", (32, 32, 32), (0, 24, 0), TNT).grow = -5.2
powder.lump("Rig", (2, 6, 2), (0.5, 37, 0), FUSE, tilt=(0, 0, -15))
finish(powder, 0)

lit = Creature("PrimedTNT")
lit.lump("Rig", (32, 32, 32), (0, 16, 0), TNT).grow = -0.2
lit.lump("Rig", (2, 6, 2), (0.5, 34, 0), FUSE, tilt=(0, 0, -15))
finish(lit, -0.5)

# ---- Its nose points up. What is grey takes the colour of its burst.

rocket = Creature("Rocket")
rocket.lump("Rig", (6, 12, 6), (0, 0, 0), Coat("#f0f0f0", "plate").bands("#d9a13a", 6, 1, start=2))
rocket.lump("Rig", (8, 7, 8), (0, 9.5, 0), Coat("#d3382c", "plate"), top=0.1)
rocket.lump("Rig", (12, 5, 1), (0, -5, 0), Coat("#d3382c"), top=(0.5, 1, 1))
rocket.lump("Rig", (1, 5, 12), (0, -5, 0), Coat("#d3382c"), top=(1, 1, 0.5))
finish(rocket, 0, "UnlitColoredTextureColorizer")
