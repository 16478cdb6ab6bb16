"""What leads through a blueprint: a frame around the next cell, and the arrow over the first one."""
import numpy as np

from make_tools import Mesh, sides
from modelling import write
from pixels import save
from rigs import drawn, node

FOLDER = "World/Blueprint/"
CORNERS = ((0, 0), (0, 1), (1, 1), (1, 0))
DARK, AMBER, LIGHT = (74, 44, 10, 255), (255, 190, 52, 255), (255, 236, 160, 255)

ARROW = """
....######....
....#oo++#....
....#oo++#....
....#oo++#....
....#oo++#....
....#oo++#....
#####oo++#####
#oooooo++++++#
.#ooooo+++++#.
..#oooo++++#..
...#ooo+++#...
....#oo++#....
.....#o+#.....
......##......
"""


def shown(name, mesh, picture):
    write(FOLDER + name + ".mesh", {key: mesh.data[key] for key in ("vertices", "uv", "triangles")})
    save(picture, FOLDER + name + ".png")
    write(FOLDER + name + ".material", {"shader": "Sprite", "values": {"_MainTex": FOLDER + name}})
    return drawn(FOLDER + name, FOLDER + name, True)


def frame():
    """Thin edges with strong corners, a little larger than the block."""
    cube = Mesh()
    for corners, _ in sides((-0.51,) * 3, (0.51,) * 3):
        cube.quad(corners, [(0.002 + 0.996 * u, 0.002 + 0.996 * v) for u, v in CORNERS], 255)
    y, x = np.minimum(np.mgrid[0:32, 0:32], 31 - np.mgrid[0:32, 0:32])
    near, far = np.minimum(x, y), np.maximum(x, y)
    picture = np.full((32, 32, 4), (*AMBER[:3], 36))
    picture[(near == 0) | ((near < 3) & (far < 8))] = AMBER
    picture[(near == 1) & (far < 7)] = LIGHT
    return shown("Selection", cube, picture)


def arrow():
    """Flat: the game turns it to the player."""
    colours = {".": (0, 0, 0, 0), "#": DARK, "o": LIGHT, "+": AMBER}
    picture = np.array([[colours[dot] for dot in row] for row in ARROW.split()])
    plate = Mesh()
    plate.quad([(0.4 - 0.8 * u, 0.7 + 0.8 * v, 0) for u, v in CORNERS], CORNERS, 255)
    return shown("Pointer", plate, picture)


write("Mobs/Blueprint.json", node("Blueprint", {"type": "EntityGo", "Id": "Blueprint"}, children=[node("Selection", frame())]))
write(FOLDER + "Arrow.json", node("Arrow", arrow()))
