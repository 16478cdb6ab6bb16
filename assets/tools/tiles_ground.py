"""Atlas tiles of ground, stone, ores, bricks and wood."""
import numpy as np

from pixels import (TILE, cells, clouds, even, light, mix, noise, opaque, paint, pick, ramp, rgb, seed_of)
from sprites import Sprite

TILES = {}
YS, XS = np.mgrid[0:TILE, 0:TILE]

STONE, DIRT, GRASS, WARM_GRASS, SAND, RED_SAND = "8e8b92", "94643f", "6db33f", "a9b23e", "ead69c", "c9713a"
MOSS, SNOW, NETHER, SOUL = "6f9a3c", "e9f3fb", "8c3f42", "6a5142"
WOODS = {  # planks, bark, cut face
    "oak": ("c1955a", "7d5c37", "cfa86d"),
    "spruce": ("8d643c", "654534", "a1784b"),
    "birch": ("dfc98f", "ece7dc", "e6d3a0"),
    "jungle": ("bd7f58", "75603a", "cc9068"),
    "acacia": ("cf6f3a", "82766c", "dc8148"),
    "dark_oak": ("5f3f28", "43301f", "7b5636"),
}


def tile(*names):
    """Registers a function that draws the tiles of these names; it gets the name."""
    def register(function):
        for name in names:
            TILES[name] = function
        return function
    return register


def draw(name):
    """The tile as a 32 x 32 picture with alpha."""
    picture = TILES[name](name)
    picture = picture.picture if isinstance(picture, Sprite) else picture
    return opaque(picture) if picture.shape[2] == 3 else picture


# ---- building blocks of tiles

def soft(name, colour, patch=4, spread=0.16, depth=0.5, steps=6):
    """Calm ground: large soft patches, lit like gentle bumps."""
    height = clouds(seed_of(name), patch, 2)
    level = 0.5 + (height - 0.5) * depth + light(height, 0.6)
    return paint(ramp(colour, spread, steps), even(level))


def stamp(picture, points, colour, shade=None):
    """Small marks: pixels in a colour, each with a shade pixel below and to the right."""
    for x, y in points:
        if shade is not None:
            picture[(y + 1) % TILE, x % TILE] = shade
        picture[y % TILE, x % TILE] = colour
    return picture


def pebbles(picture, name, colours, count=7, size=(1.4, 2.6)):
    """Scattered rounded stones, lit from the top left."""
    rng = np.random.default_rng(seed_of(name + " pebbles"))
    placed = []
    for _ in range(count * 12):
        x, y, r = rng.random() * TILE, rng.random() * TILE, rng.uniform(*size)
        near = [np.hypot((x - a + 16) % 32 - 16, (y - b + 16) % 32 - 16) < r + c + 1.6 for a, b, c in placed]
        if any(near) or len(placed) >= count:
            continue
        placed.append((x, y, r))
        dx, dy = (XS + 0.5 - x + 16) % 32 - 16, (YS + 0.5 - y + 16) % 32 - 16
        inside = np.hypot(dx, dy * 1.25) < r
        shadow = (np.hypot(dx - 0.9, (dy - 1.0) * 1.25) < r) & ~inside
        ramp_ = colours[len(placed) % len(colours)]
        picture[shadow] = picture[shadow] * 0.72
        picture[inside] = pick(ramp_, 0.52 - (dx + dy)[inside] / r * 0.22)
    return picture


def bevel(picture, x0, y0, x1, y1, up=1.18, down=0.74, width=1):
    """Raises a rectangle: light upper and left edges, dark lower and right ones."""
    for i in range(width):
        picture[y0 + i, x0 + i:x1 - i] = np.minimum(picture[y0 + i, x0 + i:x1 - i] * up + 6, 255)
        picture[y0 + i:y1 - i, x0 + i] = np.minimum(picture[y0 + i:y1 - i, x0 + i] * up + 6, 255)
        picture[y1 - 1 - i, x0 + i:x1 - i] *= down
        picture[y0 + i:y1 - i, x1 - 1 - i] *= down
    return picture


def masonry(name, colours, rows, gap, across=2, mortar=None, rough=0.35, tones=0.13, round=1.6):
    """Courses of blocks, every second one shifted by half a block. `colours` is a ramp."""
    high, wide = TILE // rows, TILE // across
    rng = np.random.default_rng(seed_of(name))
    shift = rng.random((rows, across + 1)) - 0.5
    row = YS // high
    x = (XS + np.where(row % 2, wide // 2, 0)) % TILE
    column = x // wide
    fx, fy = x % wide, YS % high
    edge = np.minimum(np.minimum(fx, wide - 1 - gap - fx), np.minimum(fy, high - 1 - gap - fy)) + 1.0
    joint = edge <= 0
    height = np.sqrt(np.clip(1 - (1 - np.clip(edge, 0, round) / round) ** 2, 0, 1)) * 0.8
    grain = clouds(seed_of(name) + 9, 5, 3) - 0.5
    level = 0.52 + light(height, 0.42) + grain * rough + shift[row, column] * tones * 2
    picture = paint(colours, level)
    picture[joint] = (colours[0] * 0.92 if mortar is None else pick(mortar, 0.45 + grain * 0.6)[joint])
    return picture


def cobbles(name, colours, count=5, rough=0.2, gap=0.75):
    """Rounded stones lying close together."""
    _, border, number = cells(seed_of(name), count, jitter=0.7)
    rng = np.random.default_rng(seed_of(name) + 5)
    tone = (rng.random(count * count) - 0.5) * 0.26
    height = np.sqrt(np.clip(1 - (1 - np.clip(border - gap, 0, 2.8) / 2.8) ** 2, 0, 1)) * 1.5
    grain = clouds(seed_of(name) + 9, 6, 2) - 0.5
    level = 0.5 + light(height, 0.36) + tone[number] + grain * rough
    picture = paint(colours, level)
    deep = border <= gap
    picture[deep] = pick(colours, np.full(int(deep.sum()), 0.02)) * 0.86
    return picture


def scatter(name, count):
    """Places spread evenly over the tile, as (x, y)."""
    side = int(np.ceil(np.sqrt(count)))
    rng = np.random.default_rng(seed_of(name))
    return [(int((i % side + rng.random() + i // side % 2 / 2) * TILE / side) % TILE,
             int((i // side + rng.random()) * TILE / side) % TILE) for i in rng.permutation(side * side)[:count]]


def scratch(picture, lines, dark, bright=None):
    """Thin grooves through points, lit on their right."""
    for points in lines:
        for (x0, y0), (x1, y1) in zip(points, points[1:]):
            n = max(abs(x1 - x0), abs(y1 - y0))
            for i in range(n + 1):
                x, y = round(x0 + (x1 - x0) * i / n), round(y0 + (y1 - y0) * i / n)
                if bright is not None:
                    picture[y % TILE, (x + 1) % TILE] = bright
                picture[y % TILE, x % TILE] = dark
    return picture


def fired(colour):
    """Baked clay: smooth, in wavy layers."""
    layers = np.array([3, 3, 3, 3, 4, 4, 3, 3, 3, 1, 2, 2, 3, 3, 3, 3, 5, 4, 4, 3, 3, 3, 2, 2, 3, 3, 4, 3, 3, 1, 2, 3])
    wave = np.round(np.sin(XS / TILE * 2 * np.pi) * 1.4).astype(int)
    return ramp(colour, 0.13)[layers[(YS + wave) % TILE]]


# ---- earth

def _dirt(name="dirt", colour=DIRT):
    _, border, number = cells(seed_of(name), 6, jitter=1.0)
    tone = (np.random.default_rng(seed_of(name)).random(36) - 0.5) * 0.3
    height = np.sqrt(np.clip(border / 2.2, 0, 1))
    level = 0.47 + light(height, 0.24) + tone[number] + (clouds(seed_of(name), 5, 2) - 0.5) * 0.3
    picture = paint(ramp(colour, 0.2), even(level))
    return pebbles(picture, name, [ramp(mix(colour, "d8b48a", 0.28), 0.2), ramp(mix(colour, "b9a79a", 0.34), 0.2)],
                   6, (1.0, 1.9))


@tile("dirt")
def dirt(name):
    return _dirt()


@tile("coarse_dirt")
def coarse_dirt(name):
    picture = soft(name, "7f5638", 5, 0.2, 0.8)
    return pebbles(picture, name, [ramp("b08a68", 0.22), ramp("9a8a80", 0.22), ramp("6d4a35", 0.2)], 17, (1.3, 2.5))


def _turf(name, colour):
    """Grass from above: short tufts over soft patches."""
    colours = ramp(colour, 0.24, 7)
    height = clouds(seed_of(name), 6, 2)
    level = 0.45 + (height - 0.5) * 0.2
    rng = np.random.default_rng(seed_of(name) + 1)
    for i in range(64):
        x, y = (i % 8 * 4 + rng.integers(0, 4)) % TILE, (i // 8 * 4 + rng.integers(0, 4)) % TILE
        tall, lean = rng.integers(2, 4), rng.integers(-1, 2)
        for up in range(tall):
            level[(y - up) % TILE, (x + lean * (up == tall - 1)) % TILE] = 0.5 + 0.12 * up + (height[y, x] - 0.5) * 0.2
        level[(y + 1) % TILE, x] = 0.3
    return paint(colours, even(level), 0)


@tile("grass_top")
def grass_top(name):
    return _turf(name, GRASS)


@tile("warm_grass_top")
def warm_grass_top(name):
    return _turf(name, WARM_GRASS)


def _fringe(name, low=5, high=11):
    """How far a cover hangs down the side, column by column."""
    rng = np.random.default_rng(seed_of(name) + 3)
    hang = low + (high - low) * noise(seed_of(name), (8, 1))[0] + rng.integers(-1, 2, TILE)
    return np.clip(hang, 3, 13).astype(int)


def _covered(name, cover, colours, low=5, high=11, below=None):
    picture = _dirt() if below is None else below
    hang = _fringe(name, low, high)
    depth = hang[None, :] - YS
    on = depth > 0
    picture[on] = cover[on]
    tip = on & (depth == 1)
    picture[tip] = colours[1]
    tip = on & (depth == 2)
    picture[tip] = colours[2]
    for i, strength in ((0, 0.62), (-1, 0.8)):
        under = depth == i
        picture[under] = picture[under] * strength
    picture[0] = np.minimum(picture[0] * 1.1 + 8, 255)
    return picture


@tile("grass_side")
def grass_side(name):
    return _covered(name, _turf("grass_top", GRASS), ramp(GRASS, 0.24))


@tile("warm_grass_side")
def warm_grass_side(name):
    return _covered(name, _turf("warm_grass_top", WARM_GRASS), ramp(WARM_GRASS, 0.24))


def _snow():
    return soft("snow", SNOW, 3, 0.1, 0.6, 6)


@tile("snow")
def snow(name):
    return _snow()


@tile("snow_grass_side")
def snow_grass_side(name):
    return _covered(name, _snow(), ramp("c7dcf0", 0.12), 7, 12)


@tile("podzol_top")
def podzol_top(name):
    picture = soft(name, "7d5426", 5, 0.22, 0.9)
    rng = np.random.default_rng(seed_of(name))
    needles = [rgb(c) for c in ("b9873f", "9b6a2d", "5b3a1c", "c99a55")]
    for _ in range(46):
        x, y, flat, length = rng.integers(0, 32), rng.integers(0, 32), rng.random() < 0.5, rng.integers(2, 5)
        for i in range(length):
            picture[(y + (i // 2 if flat else i)) % 32, (x + (i if flat else i // 2)) % 32] = needles[length - 1]
    return picture


@tile("podzol_side")
def podzol_side(name):
    return _covered(name, podzol_top("podzol_top"), ramp("6b4520", 0.2), 4, 9)


@tile("mycelium_top")
def mycelium_top(name):
    picture = soft(name, "8b7489", 5, 0.2, 0.8)
    return pebbles(picture, name, [ramp("c3adc0", 0.2), ramp("a58fa6", 0.2)], 13, (1.0, 1.9))


@tile("mycelium_side")
def mycelium_side(name):
    return _covered(name, mycelium_top("mycelium_top"), ramp("7d667c", 0.2), 4, 10)


@tile("path_top")
def path_top(name):
    picture = soft(name, "b98d4e", 4, 0.18, 0.7)
    return pebbles(picture, name, [ramp("d3ad70", 0.18), ramp("a1773f", 0.18)], 9, (1.3, 2.6))


@tile("path_side")
def path_side(name):
    return _covered(name, path_top("path_top"), ramp("a67c42", 0.2), 4, 7)


def _field(name, colour):
    """Furrows between crumbly ridges."""
    across = (YS + np.round(noise(seed_of(name), (5, 4)) * 1.4).astype(int)) % 8
    colours = ramp(colour, 0.28)
    ridge = np.array([0.45, 0.72, 0.66, 0.55, 0.5, 0.36, 0.08, 0.16])[across]
    picture = paint(colours, ridge + (clouds(seed_of(name), 8, 2) - 0.5) * 0.3)
    return stamp(picture, [(x, y) for x, y in scatter(name, 36) if 1 < across[y, x] < 5], colours[6], colours[1])


@tile("farmland")
def farmland(name):
    return _field(name, "9a6c46")


@tile("farmland_wet")
def farmland_wet(name):
    return _field("farmland", "65412b")


@tile("farmland_side")
def farmland_side(name):
    return _dirt()


def _sand(name, colour):
    height = clouds(seed_of(name), (2, 6), 3)
    level = 0.5 + (height - 0.5) * 0.5 + light(height, 1.1)
    picture = paint(ramp(colour, 0.13, 6), even(level))
    rng = np.random.default_rng(seed_of(name))
    dark, bright = ramp(colour, 0.2)[1], ramp(colour, 0.2)[6]
    stamp(picture, rng.integers(0, 32, (7, 2)), dark)
    return stamp(picture, rng.integers(0, 32, (8, 2)), bright)


@tile("sand")
def sand(name):
    return _sand(name, SAND)


@tile("red_sand")
def red_sand(name):
    return _sand(name, RED_SAND)


@tile("gravel")
def gravel(name):
    """Loose pebbles of many colours on grit."""
    picture = pick(ramp("948879", 0.2), 0.2 + 0.5 * np.random.default_rng(seed_of(name)).random((TILE, TILE)))
    kinds = [ramp(c, 0.24) for c in ("c4bbae", "7d7880", "b39673", "d8d2c8", "99939a")]
    for layer in ("low", "high"):
        pebbles(picture, layer + name, kinds, 26, (1.5, 2.5))
    return picture


@tile("clay")
def clay(name):
    return soft(name, "a3adbd", 3, 0.12, 0.7)


@tile("soul_sand")
def soul_sand(name):
    picture = soft(name, SOUL, 4, 0.2, 0.8)
    dark, mid = ramp(SOUL, 0.3)[0], ramp(SOUL, 0.3)[1]
    for x, y in ((3, 4), (18, 2), (10, 15), (24, 19), (2, 24), (16, 26)):  # hollow faces
        for dx, dy in ((0, 0), (1, 0), (0, 1), (1, 1), (4, 0), (5, 0), (4, 1), (5, 1)):
            picture[(y + dy) % 32, (x + dx) % 32] = dark
        for dx, dy in ((1, 4), (2, 4), (3, 4), (4, 4), (2, 5), (3, 5)):
            picture[(y + dy) % 32, (x + dx) % 32] = mid
    return picture


@tile("netherrack")
def netherrack(name):
    _, border, number = cells(seed_of(name), 6, jitter=1.0)
    rng = np.random.default_rng(seed_of(name))
    height = np.sqrt(np.clip(border / 2.4, 0, 1)) + clouds(seed_of(name), 6, 2) * 0.7
    level = 0.46 + light(height, 0.42) + (rng.random(36)[number] - 0.5) * 0.2
    return paint(ramp(NETHER, 0.28), even(level))


@tile("magma")
def magma(name):
    _, border, number = cells(seed_of(name), 4, jitter=0.9)
    height = np.sqrt(np.clip((border - 1) / 2.6, 0, 1))
    picture = paint(ramp("5b2a2a", 0.26), 0.46 + light(height, 0.5) + (clouds(seed_of(name), 6, 2) - 0.5) * 0.4)
    glow = pick(np.array([rgb(c) for c in ("fff0a0", "ffc53d", "ff8a1f", "e2511c", "a8331f")]), border / 1.9)
    hot = border < 1.9
    picture[hot] = glow[hot]
    return picture


@tile("ice")
def ice(name):
    level = 0.55 + (even(clouds(seed_of(name), 4, 3)) - 0.5) * 0.32
    # Few and faint cracks, or a frozen sea is a wallpaper.
    cracks = [((3, 11), (9, 4), 0.74), ((9, 4), (12, 3), 0.68), ((21, 17), (24, 25), 0.72), ((24, 25), (29, 28), 0.66)]
    for (x0, y0), (x1, y1), strength in cracks:
        n = max(abs(x1 - x0), abs(y1 - y0))
        for i in range(n + 1):
            x, y = round(x0 + (x1 - x0) * i / n), round(y0 + (y1 - y0) * i / n)
            level[y, x] = strength
            level[y + 1, x] = min(level[y + 1, x], 0.44)
    return paint(ramp("9cc7f5", 0.16), level, 0)


@tile("packed_ice")
def packed_ice(name):
    _, border, number = cells(seed_of(name), 3, jitter=0.9)
    tone = np.random.default_rng(4).random(9)
    picture = paint(ramp("7fabea", 0.16), 0.4 + tone[number] * 0.3 + (clouds(5, 4, 2) - 0.5) * 0.2)
    picture[border < 0.7] = rgb("cfe4ff")
    return picture


def _sponge(name, colour):
    near, _, number = cells(seed_of("sponge"), 6, jitter=0.8)
    size = np.random.default_rng(5).uniform(0.9, 2.5, 36)[number]
    hole = near < size
    picture = paint(ramp(colour, 0.2), 0.56 + light(np.clip(near - size, 0, 2), 0.14) + (clouds(7, 5, 2) - 0.5) * 0.3)
    picture[hole] = ramp(colour, 0.34)[1]
    picture[hole & np.roll(~hole, 1, 0)] = ramp(colour, 0.34)[0]
    return picture


@tile("sponge")
def sponge(name):
    return _sponge(name, "dcc94e")


@tile("wet_sponge")
def wet_sponge(name):
    return _sponge(name, "9fa94a")


@tile("glowstone")
def glowstone(name):
    _, border, number = cells(seed_of(name), 5, jitter=0.95)
    tone = np.random.default_rng(8).random(25)
    height = np.clip(border / 2.2, 0, 1)
    colours = np.array([rgb(c) for c in ("8a5a2a", "b97b32", "dd9f3f", "f4c057", "ffdc7c", "fff0ac", "fffbe0")])
    return paint(colours, 0.34 + height * 0.3 + light(height, 0.3) + (tone[number] - 0.5) * 0.45)


@tile("hay_side")
def hay_side(name):
    level = 0.5 + (noise(seed_of(name), (16, 4)) - 0.5) * 0.8
    picture = paint(ramp("dcb435", 0.24), level)
    for y in (5, 23):
        picture[y:y + 4] = pick(ramp("b5552f", 0.22), 0.5 + (noise(4, (10, 8)) - 0.5) * 0.4)[y:y + 4]
        picture[y] = ramp("b5552f", 0.22)[5]
        picture[y + 4] = picture[y + 4] * 0.7
    return picture


@tile("hay_top")
def hay_top(name):
    near, border, number = cells(seed_of(name), 8, jitter=0.5)
    tone = np.random.default_rng(5).random(64)
    picture = paint(ramp("e2bd4a", 0.24), 0.72 - near * 0.14 + (tone[number] - 0.5) * 0.25)
    picture[border < 0.35] = ramp("c2932c", 0.24)[1]
    picture[14:18] = ramp("b5552f", 0.22)[3]
    picture[14] = ramp("b5552f", 0.22)[5]
    picture[18] = picture[18] * 0.7
    return picture


@tile("slime")
def slime(name):
    picture = np.zeros((32, 32, 4))
    picture[..., :3] = soft(name, "7ccb5f", 3, 0.12)
    picture[..., 3] = 190
    inner = (XS >= 8) & (XS < 24) & (YS >= 8) & (YS < 24)
    picture[inner, :3] = soft(name, "5dae48", 3, 0.12)[inner]
    picture[inner, 3] = 245
    edge = (XS < 1) | (XS > 30) | (YS < 1) | (YS > 30)
    picture[edge, :3] = rgb("a6e887")
    picture[edge, 3] = 225
    for x, y, w in ((4, 4, 5), (4, 5, 2), (11, 11, 3), (11, 12, 1)):
        picture[y, x:x + w] = [*rgb("e2ffd0"), 250]
    return picture


@tile("cloud")
def cloud(name):
    return soft(name, "f6f9fd", 3, 0.06)


@tile("nether_wart_block")
def nether_wart_block(name):
    """Round warts, packed tightly."""
    picture = soft(name, "5e1426", 5, 0.14)
    for layer, colour in (("low", "8e1c30"), ("middle", "ab2438"), ("high", "c9384a")):
        pebbles(picture, layer + name, [ramp(colour, 0.3)], 13, (2.4, 3.6))
    return picture


@tile("bedrock")
def bedrock(name):
    _, border, number = cells(seed_of(name), 5, jitter=1.0)
    tone = np.random.default_rng(3).random(25)
    height = np.sqrt(np.clip(border / 2.5, 0, 1))
    return paint(ramp("59555f", 0.42), 0.42 + light(height, 0.6) + (tone[number] - 0.5) * 0.75)


@tile("obsidian")
def obsidian(name):
    _, border, number = cells(seed_of(name), 4, jitter=0.95)
    tone = np.random.default_rng(6).random(16)
    height = np.clip(border, 0, 2.5)
    picture = paint(ramp("362a50", 0.26), 0.4 + (tone[number] - 0.5) * 0.45 + light(height, 0.12))
    glint = (border < 0.6) & (noise(12, 7) > 0.68)
    picture[glint] = rgb("7761a6")
    return picture


# ---- stone

def _stone(name="stone", colour=STONE):
    """Plain rock: broad flat patches with a few short chips."""
    height = clouds(seed_of("stone"), (3, 5), 2)
    level = 0.5 + (np.floor(height * 5) / 5 - 0.4) * 0.4
    picture = paint(ramp(colour, 0.15), even(level), 2)
    dark, bright = ramp(colour, 0.2)[1], ramp(colour, 0.2)[5]
    for x, y, w in ((3, 5, 5), (15, 2, 4), (24, 9, 5), (9, 13, 4), (19, 17, 6), (2, 21, 4), (12, 25, 5), (26, 27, 4)):
        for i in range(w):
            picture[(y + (i * 2 // w)) % 32, (x + i) % 32] = dark
            picture[(y + 1 + (i * 2 // w)) % 32, (x + i) % 32] = bright
    return picture


@tile("stone")
def stone(name):
    return _stone()


@tile("cobblestone")
def cobblestone(name):
    return cobbles(name, ramp("918e95", 0.3), 4)


@tile("moss_stone")
def moss_stone(name):
    picture = cobblestone("cobblestone")
    growth = clouds(21, 4, 3) + np.clip(0.9 - cells(seed_of("cobblestone"), 4, jitter=0.7)[1], 0, 1) * 0.35
    moss = paint(ramp(MOSS, 0.26), 0.5 + light(growth, 1.2) + (clouds(4, 8, 1) - 0.5) * 0.3)
    on = growth > 0.76
    picture[on] = moss[on]
    rim = on & ~np.roll(on, -1, 0)
    picture[rim] = ramp(MOSS, 0.26)[0]
    return picture


@tile("smooth_stone")
def smooth_stone(name):
    return bevel(soft(name, "a9a6ab", 3, 0.1, 0.5), 0, 0, 32, 32, 1.1, 0.8)


@tile("slab_side")
def slab_side(name):
    picture = soft("smooth_stone", "a9a6ab", 3, 0.1, 0.5)
    bevel(picture, 0, 0, 32, 16, 1.1, 0.78)
    return bevel(picture, 0, 16, 32, 32, 1.1, 0.78)


def _speckled(name, colour, specks, crystals):
    """Rock with mineral grains and single crystals; polished it is laid in four gleaming flags."""
    rock, polished = name.removeprefix("polished_"), name.startswith("polished_")
    _, _, number = cells(seed_of(rock), 7, jitter=1.0)
    kinds = [ramp(mix(c, colour, 0.72 if polished else 0.25), 0.18) for c in (colour, colour, *specks)]
    kind = np.random.default_rng(seed_of(rock)).integers(0, len(kinds), 49)[number]
    shape = even(clouds(seed_of(rock) + 2, 5, 2))
    slant = XS % 16 + YS % 16
    gleam = 0.5 + 0.3 * ((slant > 6) & (slant < 11)) + 0.15 * (slant == 13)
    level = gleam if polished else 0.5 + (shape - 0.5) * 0.32 + light(shape, 1.3)
    picture = np.choose(kind[..., None], [pick(k, level) for k in kinds])
    for i, (x, y) in enumerate(scatter(rock, 14 if polished else 30)):
        crystal = mix(crystals[i % len(crystals)], colour, 0.5 if polished else 0.1)
        stamp(picture, [(x, y), (x + 1, y), (x + i % 2, y + 1)][:1 if polished else 1 + i % 3], crystal)
    if polished:
        for x, y in ((0, 0), (16, 0), (0, 16), (16, 16)):
            bevel(picture, x, y, x + 16, y + 16, 1.12, 0.7)
    return picture


@tile("granite", "polished_granite")
def granite(name):
    return _speckled(name, "ac7462", ("c4917c", "8d5a49", "cfa595"), ("54383a", "f0d5c4"))


@tile("diorite", "polished_diorite")
def diorite(name):
    return _speckled(name, "d6d4d8", ("ecebee", "b4b2ba", "e2e0e5"), ("4a4850", "7b7983"))


@tile("andesite", "polished_andesite")
def andesite(name):
    return _speckled(name, "74837f", ("8a9993", "5f6d6b", "7f8e88"), ("c5d0ca", "414c4c"))


@tile("stone_bricks")
def stone_bricks(name):
    return masonry("stone_bricks", ramp("918e95", 0.26), 2, 1, 1, tones=0.03, round=2.2)


@tile("mossy_bricks")
def mossy_bricks(name):
    picture = stone_bricks(name)
    growth = clouds(33, 4, 3) + np.where((YS % 16 > 12) | (YS % 16 < 1), 0.18, 0)
    moss = paint(ramp(MOSS, 0.26), 0.5 + light(growth, 1.2) + (clouds(4, 8, 1) - 0.5) * 0.3)
    on = growth > 0.74
    picture[on] = moss[on]
    return picture


@tile("cracked_bricks")
def cracked_bricks(name):
    picture = stone_bricks(name)
    dark, bright = ramp("918e95", 0.3)[0] * 0.85, ramp("918e95", 0.26)[6]
    cracks = [[(3, 0), (5, 3), (4, 6), (8, 9), (7, 13)], [(5, 6), (1, 9)], [(21, 2), (19, 6), (23, 9), (22, 14)],
              [(23, 9), (28, 11)], [(8, 17), (11, 20), (9, 24), (13, 28), (12, 30)], [(25, 18), (22, 22), (26, 26)],
              [(22, 22), (18, 23)]]
    return scratch(picture, cracks, dark, bright)


@tile("chiseled_bricks")
def chiseled_bricks(name):
    colours = ramp("918e95", 0.26)
    picture = soft(name, "918e95", 4, 0.14)
    bevel(picture, 0, 0, 32, 32, 1.15, 0.7)
    for a, b in ((4, 28), (9, 23)):
        bevel(picture, a, a, b, b, 0.66, 1.26)
        bevel(picture, a + 1, a + 1, b - 1, b - 1, 1.2, 0.78)
    picture[13:19, 13:19] = colours[1]
    return bevel(picture, 13, 13, 19, 19, 0.7, 1.4)


@tile("bricks")
def bricks(name):
    return masonry(name, ramp("b4583f", 0.24), 4, 1, 2, ramp("cfc0b4", 0.16), 0.3, 0.2, 1.2)


@tile("nether_brick")
def nether_brick(name):
    return masonry(name, ramp("4c2830", 0.26), 4, 1, 2, ramp("26141c", 0.1), 0.25, 0.16, 1.2)


@tile("red_nether_brick")
def red_nether_brick(name):
    return masonry("nether_brick", ramp("8a2026", 0.26), 4, 1, 2, ramp("3c0f16", 0.1), 0.25, 0.16, 1.2)


@tile("hardened_clay")
def hardened_clay(name):
    return fired("a0634a")


def _sandstone(name, colour):
    kind = name.replace("red_", "")
    strata = np.array([2, 2, 3, 3, 3, 5, 4, 4, 2, 2, 3, 3, 5, 4, 4, 4, 2, 3, 3, 5, 4, 4, 3, 2, 2, 3, 4, 4, 5, 3, 3, 2,
        2])
    wave = clouds(seed_of("sandstone"), 4, 2)
    colours = ramp(colour, 0.17)
    if kind == "sandstone_smooth":  # dressed in two courses
        return masonry("sandstone", ramp(colour, 0.2), 2, 1, 1, rough=0.12, tones=0.03, round=1.4)
    if kind == "sandstone_top":
        picture = paint(colours, 0.56 + (wave - 0.5) * 0.3)
        cracks = [[(1, 11), (6, 12), (10, 16), (9, 20)], [(22, 1), (21, 6), (25, 10)], [(30, 22), (24, 23), (19, 28)]]
        return bevel(scratch(picture, cracks, colours[0], colours[5]), 0, 0, 32, 32, 1.08, 0.8)
    if kind == "sandstone_bottom":
        return cobbles("sandstone_bottom", ramp(colour, 0.18), 4, 0.2, 0.4)
    bend = np.round(noise(6, (4, 1)) * 2.4).astype(int)
    picture = paint(colours, strata[np.minimum(YS + bend, 32)] / 7 + 0.07)
    picture[0:5] = paint(colours, 0.68 + (wave - 0.5) * 0.2)[0:5]
    picture[5] = colours[1]
    if kind == "sandstone_chiseled":
        picture[8:26] = paint(colours, 0.56 + (wave - 0.5) * 0.2)[8:26]
        picture[7] = picture[26] = colours[1]
        for x, y in ((7, 11), (19, 11)):  # two stepped squares
            bevel(picture, x, y, x + 11, y + 12, 0.72, 1.1)
            bevel(picture, x + 3, y + 3, x + 8, y + 9, 1.1, 0.72)
    picture[31] = colours[1]
    return picture


@tile("sandstone", "sandstone_chiseled", "sandstone_smooth", "sandstone_top", "sandstone_bottom")
def sandstone(name):
    return _sandstone(name, "e3cf98")


@tile("red_sandstone", "red_sandstone_chiseled", "red_sandstone_smooth", "red_sandstone_top", "red_sandstone_bottom")
def red_sandstone(name):
    return _sandstone(name, "c8753f")


# ---- ores and mineral blocks

GEMS = {  # colour and shape; ores of like colours differ in shape
    "coal_ore": ("3b3840", "lump"), "iron_ore": ("d9a183", "chunk"), "gold_ore": ("fbd13f", "lump"),
    "diamond_ore": ("5fe3e0", "gem"), "lapis_ore": ("3763d6", "dots"), "redstone_ore": ("ee2f26", "dots"),
    "emerald_ore": ("2fd062", "prism"), "quartz_ore": ("efe6dd", "shard"),
}


@tile(*GEMS)
def ore(name):
    colour, shape = GEMS[name]
    ground = netherrack("netherrack") if name == "quartz_ore" else _stone()
    sprite = Sprite()
    colours = ramp(colour, 0.36)
    spots = {"lump": ((7, 7, 3.4), (22, 6, 2.6), (15, 15, 3.3), (27, 17, 2.7), (6, 22, 2.8), (20, 25, 3.5)),
             "gem": ((8, 7, 3.4), (23, 9, 3.0), (14, 19, 3.4), (26, 24, 3.1), (5, 27, 2.4)),
             "dots": ((6, 6, 1.9), (10, 8, 1.5), (8, 11, 1.3), (22, 5, 1.9), (25, 8, 1.5), (15, 15, 1.9), (18, 18, 1.6),
                      (14, 19, 1.4), (5, 22, 1.7), (8, 25, 1.8), (25, 21, 1.9), (22, 25, 1.5), (27, 26, 1.5)),
             "chunk": ((8, 8, 4.2), (23, 6, 2.8), (20, 17, 4.4), (7, 22, 3.2), (15, 27, 2.2), (26, 26, 2.6)),
             "prism": ((8, 10, 6), (22, 8, 4.6), (15, 23, 5.4), (26, 22, 4.2)),
             "shard": ((8, 7, 3.4), (22, 8, 3.0), (14, 19, 3.4), (26, 23, 3.1), (5, 26, 2.6))}[shape]
    rng = np.random.default_rng(seed_of(name))
    for x, y, r in spots:
        if shape == "gem":
            points = [(x, y - r * 1.25), (x + r, y - r * 0.2), (x + r * 0.6, y + r), (x - r * 0.6, y + r),
                (x - r, y - r * 0.2)]
            mask = sprite.polygon(points)
        elif shape == "shard":
            mask = sprite.polygon([(x - r, y + r * 0.9), (x - r * 0.2, y - r * 1.2), (x + r, y - r * 0.5),
                (x + r * 0.5, y + r)])
        elif shape == "chunk":
            mask = sprite.box(x - r, y - r * 0.7, x + r * 0.5, y + r * 0.4) | sprite.box(x - r * 0.3, y - r * 0.2, x + r,
                y + r * 0.9)
        elif shape == "prism":
            mask = sprite.polygon([(x, y - r), (x + 2.5, y - r + 2.4), (x + 2.5, y + r - 2.4), (x, y + r),
                (x - 2.5, y + r - 2.4), (x - 2.5, y - r + 2.4)])
        elif shape == "dots":
            mask = sprite.ellipse(x, y, r)
        else:
            mask = sprite.ellipse(x - 0.8, y, r * 0.95, r * 0.75, rng.integers(0, 90)) | sprite.ellipse(x + r * 0.5,
                y + r * 0.4, r * 0.65)
        sprite.add(mask, colours, round=1.6, contrast=1.25)
    solid = sprite.picture[..., 3] > 0
    dent = solid.copy()
    for dx, dy in ((1, 0), (-1, 0), (0, 1), (0, -1)):
        dent |= np.roll(np.roll(solid, dy, 0), dx, 1)
    dent &= ~solid
    ground[dent] = ground[dent] * 0.62
    ground[solid] = sprite.picture[solid, :3]
    if shape in ("gem", "lump", "prism") and name != "coal_ore":
        for x, y, r in spots:
            ground[int(y - r * 0.45), int(x - r * 0.4)] = mix(colours[-1], "ffffff", 0.8)
    return ground


def _metal(name, colour, shine=0.5):
    """A polished block: a frame, and a slanting reflection."""
    band = np.exp(-(((XS + YS - 20) / 7.0) ** 2)) + 0.7 * np.exp(-(((XS + YS - 36) / 3.0) ** 2))
    level = 0.5 + band * 0.26 * shine + (clouds(seed_of(name), (2, 8), 2) - 0.5) * 0.14
    picture = paint(ramp(colour, 0.24), level)
    return bevel(picture, 0, 0, 32, 32, 1.16, 0.68, 2)


@tile("gold_block")
def gold_block(name):
    picture = _metal(name, "f8cb3c", 0.9)
    for y, joints in ((2, (2, 16, 30)), (11, (2, 9, 23, 30)), (20, (2, 16, 30))):  # stacked bars
        for x0, x1 in zip(joints, joints[1:]):
            bevel(picture, x0, y, x1, y + (10 if y == 20 else 9), 1.12, 0.8)
    return picture


@tile("iron_block")
def iron_block(name):
    picture = _metal(name, "d9d9de", 0.8)
    for y in (10, 21):
        picture[y, 2:30] *= 0.8
        picture[y + 1, 2:30] = np.minimum(picture[y + 1, 2:30] * 1.08, 255)
    for x, y in ((4, 4), (27, 4), (4, 27), (27, 27)):
        picture[y, x] = rgb("8f8f99")
        picture[y - 1, x - 1] = rgb("ffffff")
    return picture


def _facets(name, colour):
    """Cut stone: a table in the middle and slanting facets around it."""
    dx, dy = XS - 15.5, YS - 15.5
    table = np.maximum(np.abs(dx), np.abs(dy)) < 8
    side = np.where(np.abs(dx) > np.abs(dy), np.where(dx < 0, 0.72, 0.4), np.where(dy < 0, 0.84, 0.28))
    corner = (np.abs(np.abs(dx) - np.abs(dy)) < 1.2) & ~table
    band = ((XS + YS) % 32 > 24) & ((XS + YS) % 32 < 29)
    level = np.where(table, 0.6 + band * 0.2, side) + np.where(corner, 0.1, 0)
    picture = paint(ramp(colour, 0.26), level)
    return bevel(picture, 0, 0, 32, 32, 1.15, 0.72)


@tile("diamond_block")
def diamond_block(name):
    return _facets(name, "5cdcd8")


@tile("emerald_block")
def emerald_block(name):
    return _facets(name, "2fc65c")


@tile("lapis_block")
def lapis_block(name):
    picture = paint(ramp("2a52c0", 0.24), 0.48 + (clouds(seed_of(name), 4, 3) - 0.5) * 0.6)
    rng = np.random.default_rng(2)
    stamp(picture, rng.integers(3, 29, (9, 2)), rgb("e9c65a"))
    return bevel(picture, 0, 0, 32, 32, 1.25, 0.7, 2)


@tile("redstone_block")
def redstone_block(name):
    """Glowing tracks run out from a core."""
    picture = paint(ramp("b01814", 0.2), 0.44 + (clouds(3, 5, 2) - 0.5) * 0.4)
    far = np.maximum(np.abs(XS - 15.5), np.abs(YS - 15.5))
    near = np.minimum(np.abs(XS - 15.5), np.abs(YS - 15.5))
    track = ((far > 9) & (far < 10)) | (near < 1) | (far < 5)
    picture[np.roll(track, (1, 1), (0, 1))] *= 0.7
    picture[track] = rgb("ff5a3a")
    picture[far < 3] = rgb("ffb088")
    return bevel(picture, 0, 0, 32, 32, 1.25, 0.66, 2)


@tile("coal_block")
def coal_block(name):
    """Pressed into nine briquettes."""
    picture = paint(ramp("302e33", 0.2), 0.5 + (clouds(seed_of(name), 6, 2) - 0.5) * 0.5)
    for y in (1, 11, 21):
        for x in (1, 11, 21):
            bevel(picture, x, y, x + 10, y + 10, 1.6, 0.5)
            picture[y + 2, x + 2:x + 4] = rgb("8f93a3")
    return bevel(picture, 0, 0, 32, 32, 1.2, 0.5)


def _quartz(level):
    return paint(ramp("ece4dc", 0.12), level)


def _dressed_quartz():
    return bevel(_quartz(0.58 + (clouds(seed_of("quartz"), (2, 5), 2) - 0.5) * 0.5), 0, 0, 32, 32, 1.05, 0.84)


@tile("quartz_side", "quartz_top")
def quartz(name):
    veins = [[(1, 19), (6, 16), (9, 11), (15, 9), (19, 3), (22, 1)], [(9, 11), (7, 6)],
             [(12, 30), (17, 26), (23, 24), (26, 18), (29, 16)], [(23, 24), (27, 27)]]
    return scratch(_dressed_quartz(), veins, rgb("d2c3ba"), rgb("fbf7f2"))


@tile("quartz_chiseled")
def quartz_chiseled(name):
    picture = _dressed_quartz()
    bevel(picture, 4, 4, 28, 28, 0.82, 1.06)
    for y in (9, 15, 21):
        picture[y, 8:24] *= 0.78
    picture[9:22, 8] *= 0.84
    picture[9:22, 23] *= 0.84
    return bevel(picture, 12, 11, 20, 20, 0.8, 1.06)


@tile("quartz_chiseled_top", "quartz_pillar_top")
def quartz_rings(name):
    picture = _dressed_quartz()
    for a in (4, 8, 12) if name == "quartz_pillar_top" else (5, 11):
        bevel(picture, a, a, 32 - a, 32 - a, 0.82, 1.06)
    return picture


@tile("quartz_pillar")
def quartz_pillar(name):
    flute = np.cos((XS % 8) / 8 * 2 * np.pi)
    return _quartz(0.5 + light(flute, 0.3) + 0.22 * flute)


# ---- wood

def planks(name, colour):
    """Four boards with grain, joints and nails."""
    colours = ramp(colour, 0.24)
    board = YS // 8
    rng = np.random.default_rng(seed_of("planks"))
    joints = (9, 25, 4, 19)
    tone = (rng.random((4, 2)) - 0.5) * 0.16
    part = np.choose(board, [XS >= j for j in joints]).astype(int)
    grain = noise(seed_of("grain"), (5, 32)) * 0.65 + noise(seed_of("grain") + 1, (9, 16)) * 0.35
    level = 0.54 + tone[board, part] + (grain - 0.5) * 0.36
    level[YS % 8 == 0] += 0.12
    picture = paint(colours, level, 1)
    picture[YS % 8 == 7] = colours[0]
    for row, x in enumerate(joints):
        top = row * 8
        picture[top:top + 7, x] = colours[0]
        picture[top:top + 7, (x + 1) % 32] = colours[5]
        for nail in (x - 3, x + 4):
            picture[top + 3, nail % 32] = colours[0]
            picture[top + 2, nail % 32] = colours[6]
    return picture


def bark(name, colour):
    """Upright ridges; spruce has scales, and birch is smooth with dark scars."""
    colours = ramp(colour, 0.26)
    if name == "spruce":
        _, border, number = cells(seed_of(name), (5, 4), stretch=(1, 0.42), jitter=1.0)
        tone = np.random.default_rng(seed_of(name)).random(20)
        picture = paint(colours, 0.42 + tone[number] * 0.28 + light(np.clip(border, 0, 1.6), 0.3))
        picture[border < 0.3] = colours[0]
        return picture
    if name == "birch":
        picture = paint(ramp(colour, 0.1), 0.6 + (clouds(5, (4, 3), 2) - 0.5) * 0.6)
        for x, y, w in ((2, 3, 7), (17, 6, 9), (26, 12, 6), (6, 14, 8), (14, 20, 5), (22, 24, 8), (1, 26, 6),
                (12, 29, 4)):
            for i in range(w):
                picture[y, (x + i) % 32] = rgb("4a4342")
                if 1 < i < w - 2:
                    picture[(y + 1) % 32, (x + i) % 32] = rgb("6b615d")
        return picture
    wobble = noise(seed_of(name), (3, 5)) * 5
    across = (XS + wobble)
    ridge = np.abs(((across / 32 * 6) % 1) - 0.5) * 2
    height = np.sqrt(np.clip(1 - ridge ** 2, 0, 1)) + noise(seed_of(name) + 1, (6, 8)) * 0.45
    level = 0.46 + light(height, 0.4) + (noise(seed_of(name) + 2, (12, 4)) - 0.5) * 0.3
    picture = paint(colours, level)
    picture[ridge > 0.86] = colours[0]
    if name == "jungle":
        moss = clouds(8, (5, 3), 2) > 0.78
        picture[moss] = pick(ramp("7d9440", 0.24), 0.5 + light(height, 0.3))[moss]
    return picture


def rings(name, cut, edge):
    dx, dy = np.abs(XS - 15.5), np.abs(YS - 15.5)
    far = (np.maximum(dx, dy) * 0.55 + np.hypot(dx, dy) * 0.45) + noise(seed_of(name), 4) * 1.3
    ring = far / 2.6 % 1
    colours = ramp(cut, 0.22)
    picture = paint(colours, 0.66 - 0.3 * (ring < 0.34) + (clouds(seed_of(name), 4, 2) - 0.5) * 0.16)
    skin = np.maximum(dx, dy) > 13.4
    picture[skin] = pick(ramp(edge, 0.24), 0.42 + (noise(3, 12) - 0.5) * 0.5)[skin]
    inner = (np.maximum(dx, dy) > 12.4) & ~skin
    picture[inner] = colours[1]
    return picture


for _wood, (_planks, _bark, _cut) in WOODS.items():
    TILES[_wood + "_planks"] = lambda name, colour=_planks: planks(name, colour)
    TILES[_wood + "_log"] = lambda name, wood=_wood, colour=_bark: bark(wood, colour)
    TILES[_wood + "_rings"] = lambda name, cut=_cut, edge=_bark: rings(name, cut, edge)
