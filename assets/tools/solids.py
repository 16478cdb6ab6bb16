"""Pictures of blocks as small solids, seen from above with the front on the left and the right side on the right.

A solid is a list of faces; a face is a parallelogram in the block's unit cell that shows a part of an atlas tile.
x runs to the right, y up, z away from the front.
"""
import functools

import numpy as np

import atlas_tables
import tiles_made  # noqa: F401  (each module registers its tiles)
import tiles_plants  # noqa: F401
from pixels import bleed
from sprites import Sprite
from tiles_ground import draw

SIZE, FINE = 64, 4
HALF, HIGH = 29.0, 33.0     # half the width of a cube and its height, in pixels
SHADE = {"up": 1.04, "south": 0.86, "east": 0.64, "slope": 0.96, "inside": 0.55}
SOUTH, EAST, NORTH, WEST, UP, DOWN = range(6)


@functools.lru_cache(None)
def texture(name):
    return bleed(draw(name))


@functools.lru_cache(None)
def faces_of(tile):
    """The six tiles of a tile id, or one tile on all faces."""
    return atlas_tables.face_names()[int(tile)] if str(tile).isdigit() else [tile] * 6


def project(x, y, z):
    return np.array([(x + z) * HALF, (x - z) * HALF / 2 - y * HIGH])


class Face:
    """origin + u * across + v * up, with (u, v) in 0-1 from the lower left; `part` is the shown part of the tile."""

    def __init__(self, tile, origin, across, up, shade, part=(0, 0, 1, 1), cut=None):
        self.tile, self.shade, self.part, self.cut = tile, shade, part, cut
        self.origin, self.across, self.up = (np.array(p, float) for p in (origin, across, up))

    def depth_at(self, u, v):
        """How near a point is to the viewer."""
        p = self.origin[:, None, None] + self.across[:, None, None] * u + self.up[:, None, None] * v
        return p[0] - p[2] + p[1] * 1.2


def box(tiles, x0, y0, z0, x1, y1, z1, whole=False, inside=False):
    """A box; each face shows the part of its tile that it covers, or the whole tile."""
    def part(a, b, c, d):
        return (0, 0, 1, 1) if whole else (a, b, c, d)
    dx, dy, dz = x1 - x0, y1 - y0, z1 - z0
    faces = []
    if inside:
        faces += [Face(tiles[NORTH], (x0, y0, z1), (dx, 0, 0), (0, dy, 0), SHADE["inside"], part(x0, y0, x1, y1)),
                  Face(tiles[WEST], (x0, y0, z0), (0, 0, dz), (0, dy, 0), SHADE["inside"] * 1.15, part(z0, y0, z1, y1)),
                  Face(tiles[DOWN], (x0, y0, z0), (dx, 0, 0), (0, 0, dz), SHADE["inside"], part(x0, z0, x1, z1))]
    if dx and dz:
        faces.append(Face(tiles[UP], (x0, y1, z0), (dx, 0, 0), (0, 0, dz), SHADE["up"], part(x0, z0, x1, z1)))
    if dx and dy:
        faces.append(Face(tiles[SOUTH], (x0, y0, z0), (dx, 0, 0), (0, dy, 0), SHADE["south"], part(x0, y0, x1, y1)))
    if dz and dy:
        faces.append(Face(tiles[EAST], (x1, y0, z0), (0, 0, dz), (0, dy, 0), SHADE["east"], part(z0, y0, z1, y1)))
    return faces


def render(faces, zoom=1.0, size=SIZE):
    """The solid on a clear ground, in the middle of the picture."""
    side = size * FINE
    corners = np.array([project(*(f.origin + f.across * a + f.up * b)) for f in faces for a in (0, 1) for b in (0, 1)])
    middle = (corners.min(0) + corners.max(0)) / 2
    ys, xs = (np.mgrid[0:side, 0:side] + 0.5) / FINE
    px, py = (xs - size / 2) / zoom + middle[0], (ys - size / 2) / zoom + middle[1]
    layers = []
    for face in faces:
        o, a, b = project(*face.origin), project(*face.across), project(*face.up)
        det = a[0] * b[1] - a[1] * b[0]
        if abs(det) < 1e-6:
            continue
        u = ((px - o[0]) * b[1] - (py - o[1]) * b[0]) / det
        v = (a[0] * (py - o[1]) - a[1] * (px - o[0])) / det
        inside = (u >= 0) & (u < 1) & (v >= 0) & (v < 1)
        if face.cut:
            inside &= face.cut(u, v)
        if not inside.any():
            continue
        picture = texture(face.tile)
        u0, v0, u1, v1 = face.part
        tx = np.clip(((u0 + (u1 - u0) * u) * 32).astype(int), 0, 31)
        ty = np.clip(((1 - (v0 + (v1 - v0) * v)) * 32).astype(int), 0, 31)
        colour = picture[ty, tx].astype(np.float32)
        colour[..., :3] *= face.shade
        colour[~inside, 3] = 0
        layers.append((face.depth_at(u, v).astype(np.float32), colour))
    depth = np.array([d for d, _ in layers])
    order = np.argsort(depth, axis=0, kind="stable")
    total = np.zeros((side, side, 4), np.float32)   # premultiplied
    stack = np.array([c for _, c in layers])
    for i in range(len(layers)):
        colour = np.take_along_axis(stack, order[i][None, ..., None], 0)[0]
        alpha = colour[..., 3:] / 255
        total = np.concatenate([np.minimum(colour[..., :3], 255) * alpha, alpha], 2) + total * (1 - alpha)
    shown = (total[..., 3] > 0).reshape(size, FINE, size, FINE).mean((1, 3))[..., None]
    small = total.reshape(size, FINE, size, FINE, 4).mean((1, 3))
    colour = small[..., :3] / np.maximum(small[..., 3:], 1e-4)
    alpha = np.where(shown >= 0.5, small[..., 3:] / np.maximum(shown, 1e-4), 0)   # hard edges, clear panes
    return np.dstack([colour, alpha * 255]).astype(float)


# ---- the shapes of blocks

def cube(t):
    clear = texture(t[SOUTH])[..., 3].min() < 250
    return box(t, 0, 0, 0, 1, 1, 1, inside=clear)


def slab(t, height=0.5):
    return box(t, 0, 0, 0, 1, height, 1)


def stairs(t):
    """The low step is at the front, the high one behind it."""
    return box(t, 0, 0, 0, 1, 0.5, 1) + box(t, 0, 0.5, 0.5, 1, 1, 1)


def slope(t, top=UP):
    clear = texture(t[SOUTH])[..., 3].min() < 250
    back = [Face(t[NORTH], (0, 0, 1), (1, 0, 0), (0, 1, 0), SHADE["inside"]),
            Face(t[DOWN], (0, 0, 0), (1, 0, 0), (0, 0, 1), SHADE["inside"])] if clear else []
    return back + [Face(t[top], (0, 0, 0), (1, 0, 0), (0, 1, 1), SHADE["slope"]),
                   Face(t[EAST], (1, 0, 0), (0, 0, 1), (0, 1, 0), SHADE["east"], cut=lambda u, v: v <= u)]


def carved_slope(t):
    """Of blocks that differ only by their sides."""
    return slope(t, SOUTH)


def fence(t):
    """Two tall posts and the rails that run through them."""
    return (box(t, 0.1, 0, 0.42, 0.26, 1.15, 0.58) + box(t, 0.84, 0, 0.42, 1, 1.15, 0.58)
            + box(t, -0.1, 0.8, 0.47, 1.2, 0.93, 0.53) + box(t, -0.1, 0.3, 0.47, 1.2, 0.43, 0.53))


def wall(t):
    return box(t, 0, 0, 0.3, 1, 0.8, 0.7) + box(t, 0.25, 0, 0.25, 0.75, 1, 0.75)


def gate(t):
    """A low frame with a cross in it, and iron hinges."""
    iron = faces_of(338)
    cross = Face(t[SOUTH], (0, 0.2, 0.47), (1.3, 0, 0), (0, 0.56, 0), SHADE["up"],
                 cut=lambda u, v: (abs(u - v) < 0.11) | (abs(u + v - 1) < 0.11))
    return (box(t, -0.1, 0, 0.44, 0.04, 0.92, 0.56) + box(t, 1.26, 0, 0.44, 1.4, 0.92, 0.56) + [cross]
            + box(t, 0, 0.72, 0.46, 1.3, 0.83, 0.52) + box(t, 0, 0.1, 0.46, 1.3, 0.21, 0.52)
            + box(iron, -0.1, 0.72, 0.42, 0.24, 0.83, 0.44) + box(iron, -0.1, 0.1, 0.42, 0.24, 0.21, 0.44))


def plate(t, height=0.0625, inset=0.0625):
    return box(t, inset, 0, inset, 1 - inset, height, 1 - inset)


def pane(t):
    return box(t, 0, 0, 0.43, 1, 1, 0.57, inside=True)


def button(t):
    return box(t, 0.3, 0, 0.38, 0.7, 0.16, 0.62)


def trapdoor(t):
    return box(t, 0, 0, 0, 1, 0.1875, 1, whole=True)


def layer(t, height=0.125):
    return box(t, 0, 0, 0, 1, height, 1)


def anvil(t, damage="0"):
    """Damage breaks first a corner off its face, then a whole end."""
    face = [box(t, 0, 0.62, 0.22, 1, 1, 0.78),
            box(t, 0, 0.62, 0.22, 0.72, 1, 0.78) + box(t, 0.72, 0.62, 0.5, 1, 1, 0.78)
            + box(t, 0.72, 0.62, 0.22, 1, 0.78, 0.5),
            box(t, 0, 0.62, 0.22, 0.5, 1, 0.78) + box(t, 0.5, 0.62, 0.22, 0.8, 0.74, 0.78)][int(damage)]
    return (box(t, 0.12, 0, 0.12, 0.88, 0.25, 0.88) + box(t, 0.25, 0.25, 0.3, 0.75, 0.32, 0.7)
            + box(t, 0.35, 0.32, 0.36, 0.65, 0.62, 0.64) + face)


def bed(_):
    foot, head = faces_of(77), faces_of(78)
    return [Face(foot[UP], (0, 0.6875, 0), (1, 0, 0), (0, 0, 1), SHADE["up"]),
        Face(head[UP], (0, 0.6875, 1), (1, 0, 0), (0, 0, 1), SHADE["up"]),
            Face(foot[SOUTH], (0, 0, 0), (1, 0, 0), (0, 1, 0), SHADE["south"]),
                Face(foot[EAST], (1, 0, 0), (0, 0, 1), (0, 1, 0), SHADE["east"]),
            Face(head[EAST], (1, 0, 1), (0, 0, 1), (0, 1, 0), SHADE["east"])]


def cactus(t):
    a, b = 0.0625, 0.9375
    return [Face(t[UP], (0, 1, 0), (1, 0, 0), (0, 0, 1), SHADE["up"]),
        Face(t[SOUTH], (0, 0, a), (1, 0, 0), (0, 1, 0), SHADE["south"]),
            Face(t[EAST], (b, 0, 0), (0, 0, 1), (0, 1, 0), SHADE["east"])]


def cake(t):
    return box(t, 0.0625, 0, 0.0625, 0.9375, 0.625, 0.9375, whole=True)


def cauldron(t):
    inner = [t[UP]] * 6
    back = [Face(t[UP], (0.1, 0.3, 0.9), (0.8, 0, 0), (0, 0.7, 0), 0.7),
        Face(t[UP], (0.1, 0.3, 0.1), (0, 0, 0.8), (0, 0.7, 0), 0.9),
            Face(t[UP], (0.1, 0.3, 0.1), (0.8, 0, 0), (0, 0, 0.8), 0.6)]
    rim = [t[SOUTH]] * 6
    return (back + box(rim, 0, 0.19, 0, 1, 1, 0.1) + box(rim, 0, 0.19, 0.9, 1, 1, 1) + box(rim, 0, 0.19, 0.1, 0.1, 1,
        0.9)
            + box(rim, 0.9, 0.19, 0.1, 1, 1, 0.9) + box(inner, 0, 0, 0, 0.25, 0.19, 0.25) + box(inner, 0.75, 0, 0, 1,
                0.19, 0.25)
            + box(inner, 0.75, 0, 0.75, 1, 0.19, 1))


def hopper(t):
    rim, inner = [t[SOUTH]] * 6, [t[DOWN]] * 6
    return ([Face(inner[0], (0.12, 0.7, 0.12), (0.76, 0, 0), (0, 0, 0.76), 0.8)] + box(rim, 0, 0.62, 0, 1, 1, 0.12)
            + box(rim, 0, 0.62, 0.88, 1, 1, 1) + box(rim, 0, 0.62, 0.12, 0.12, 1, 0.88) + box(rim, 0.88, 0.62, 0.12, 1,
                1, 0.88)
            + box(rim, 0.25, 0.25, 0.25, 0.75, 0.62, 0.75) + box(rim, 0.375, 0, 0.375, 0.625, 0.25, 0.625))


def campfire(t):
    log, end = [t[SOUTH]] * 6, ["campfire_end"] * 6
    across = [end[0], log[0], end[0], log[0], log[0], log[0]]
    along = [log[0], end[0], log[0], end[0], log[0], log[0]]
    flame = [Face("campfire_flame", (0.1, 0.2, 0.1), (0.8, 0, 0.8), (0, 0.95, 0), 1.0)]
    return (box(["campfire_ember"] * 6, 0.2, 0, 0.2, 0.8, 0.07, 0.8) + box(across, 0.06, 0, 0, 0.3, 0.22,
        1) + box(across, 0.7, 0, 0, 0.94, 0.22, 1)
            + box(along, 0, 0.2, 0.06, 1, 0.42, 0.3) + box(along, 0, 0.2, 0.7, 1, 0.42, 0.94) + flame)


def lantern(t):
    return (box(t, 0.16, 0, 0.16, 0.84, 0.78, 0.84) + box(t, 0.28, 0.78, 0.28, 0.72, 0.9, 0.72) + box(t, 0.44, 0.9,
        0.44, 0.56, 1.04, 0.56))


def pot(t):
    earth = ["dirt"] * 6
    return box(t, 0.3, 0, 0.3, 0.7, 0.375, 0.7) + [Face(earth[0], (0.36, 0.376, 0.36), (0.28, 0, 0), (0, 0, 0.28), 0.8,
        (0, 0, 0.3, 0.3))]


def repeater(t):
    lit = "redstone_torch_off"
    posts = [(0.5, 0.2), (0.5, 0.78)] if "repeater" in t[UP] else [(0.28, 0.2), (0.72, 0.2), (0.5, 0.8)]
    solid = box(t, 0, 0, 0, 1, 0.15, 1)
    for x, z in posts:
        stick = [lit] * 6
        solid += [Face(f.tile, f.origin, f.across, f.up, f.shade, (0.45, 0.3, 0.55, 0.6)) for f in
                  box(stick, x - 0.06, 0.15, z - 0.06, x + 0.06, 0.45, z + 0.06)]
    return solid


def daylight(t):
    return box(t, 0, 0, 0, 1, 0.375, 1)


SHAPES = {f.__name__: f for f in (cube, slab, stairs, slope, carved_slope, fence, wall, gate, plate, button, trapdoor,
                                  layer, anvil, bed, cactus, cake, cauldron, hopper, campfire, lantern, pot, repeater,
                                  pane, daylight)}
ZOOM = {"fence": 1.14, "gate": 1.14, "wall": 1.1, "pane": 1.12, "button": 1.5, "pot": 1.7, "bed": 0.66, "lantern": 1.05,
        "plate": 0.98}


def block(shape, tile, *words):
    """The icon of a block: its shape with the faces of a tile id, or with one tile all over."""
    icon = Sprite(SIZE)
    icon.picture = render(SHAPES[shape](faces_of(tile), *words), ZOOM.get(shape, 1.0))
    return icon.outline().picture
