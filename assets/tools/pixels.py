"""The shared drawing library: colour ramps, tileable noise, light from the top left, and PNG files.

Pictures are numpy arrays of floats, rows from the top. A material is a ramp of a few colours; a height field or a
brightness picks from it, which keeps every picture within a small palette.
"""
import zlib
from pathlib import Path

import numpy as np
from PIL import Image

ASSETS = Path(__file__).resolve().parent.parent
TILE = 32


# ---- colour

def rgb(text):
    text = text.lstrip("#")
    return np.array([int(text[i:i + 2], 16) for i in (0, 2, 4)], float)


def _to_lab(colour):
    c = np.asarray(colour, float) / 255
    c = np.where(c <= 0.04045, c / 12.92, ((c + 0.055) / 1.055) ** 2.4)
    lms = np.cbrt(c @ np.array([[0.4122214708, 0.2119034982, 0.0883024619],
                                [0.5363325363, 0.6806995451, 0.2817188376],
                                [0.0514459929, 0.1073969566, 0.6299787005]]))
    return lms @ np.array([[0.2104542553, 1.9779984951, 0.0259040371],
                           [0.7936177850, -2.4285922050, 0.7827717662],
                           [-0.0040720468, 0.4505937099, -0.8086757660]])


def _from_lab(lab):
    lms = (np.asarray(lab, float) @ np.array([[1, 1, 1],
                                              [0.3963377774, -0.1055613458, -0.0894841775],
                                              [0.2158037573, -0.0638541728, -1.2914855480]])) ** 3
    c = lms @ np.array([[4.0767416621, -1.2684380046, -0.0041960863],
                        [-3.3077115913, 2.6097574011, -0.7034186147],
                        [0.2309699292, -0.3413193965, 1.7076147010]])
    c = np.clip(c, 0, 1)
    return np.where(c <= 0.0031308, 12.92 * c, 1.055 * c ** (1 / 2.4) - 0.055) * 255


def mix(a, b, amount):
    """Between two colours, evenly to the eye."""
    a, b = (rgb(x) if isinstance(x, str) else np.asarray(x, float) for x in (a, b))
    return _from_lab(_to_lab(a) * (1 - amount) + _to_lab(b) * amount)


def ramp(middle, spread=0.3, steps=7, warm=0.014):
    """Dark to light around a colour: shadows turn towards violet, lights towards yellow."""
    lab = _to_lab(rgb(middle) if isinstance(middle, str) else middle)
    warm *= 1 if lab[2] > -0.005 else 0.25
    out = []
    for t in np.linspace(-1, 1, steps):
        lightness = lab[0] + t * spread * (0.62 if t < 0 else 0.5)
        chroma = 1 + (0.05 if t < 0 else -0.28) * abs(t)
        out.append(_from_lab([np.clip(lightness, 0.06, 0.99), lab[1] * chroma + (0.006 * -t if t < 0 else 0),
                              lab[2] * chroma + t * warm]))
    return np.array(out)


def pick(colours, level):
    """The ramp's colour for each brightness 0-1."""
    index = np.clip(np.floor(np.asarray(level) * len(colours)), 0, len(colours) - 1).astype(int)
    return colours[index]


# ---- tileable fields, size x size

def seed_of(name):
    return zlib.crc32(name.encode())


def noise(seed, cells, size=TILE):
    """Smooth noise 0-1 with the given number of cells a side (or across, down)."""
    across, down = (cells, cells) if np.isscalar(cells) else cells
    grid = np.random.default_rng(seed).random((down, across))

    def axis(count):
        at = (np.arange(size) + 0.5) * count / size
        low = np.floor(at).astype(int)
        t = at - low
        return low % count, (low + 1) % count, t * t * (3 - 2 * t)
    y0, y1, ty = axis(down)
    x0, x1, tx = axis(across)
    top = grid[np.ix_(y0, x0)] * (1 - tx) + grid[np.ix_(y0, x1)] * tx
    bottom = grid[np.ix_(y1, x0)] * (1 - tx) + grid[np.ix_(y1, x1)] * tx
    return top * (1 - ty[:, None]) + bottom * ty[:, None]


def clouds(seed, cells=4, octaves=3, size=TILE):
    """Layered noise, stretched to 0-1."""
    across, down = (cells, cells) if np.isscalar(cells) else cells
    total = sum(noise(seed + i, (across << i, down << i), size) / (1.7 ** i) for i in range(octaves))
    return (total - total.min()) / (total.max() - total.min())


def even(field, reach=5.0, amount=0.85):
    """Takes out broad light and dark areas, which would show as a pattern where tiles repeat."""
    across = np.fft.fftfreq(field.shape[1])[None, :] ** 2 + np.fft.fftfreq(field.shape[0])[:, None] ** 2
    broad = np.fft.ifft2(np.fft.fft2(field) * np.exp(-2 * (np.pi * reach) ** 2 * across)).real
    return field - amount * (broad - field.mean())


def cells(seed, count, size=TILE, stretch=(1, 1), jitter=0.85):
    """Rounded cells of a jittered grid: distance to the own centre, distance to the border, cell number."""
    across, down = (count, count) if np.isscalar(count) else count
    rng = np.random.default_rng(seed)
    points = []
    for j in range(down):
        for i in range(across):
            dx, dy = (rng.random(2) - 0.5) * jitter
            points.append(((i + 0.5 + dx + (0.5 if j % 2 else 0)) * size / across, (j + 0.5 + dy) * size / down))
    ys, xs = np.mgrid[0:size, 0:size] + 0.5
    distances = []
    for px, py in points:
        dx = (xs - px + size / 2) % size - size / 2
        dy = (ys - py + size / 2) % size - size / 2
        distances.append(np.hypot(dx * stretch[0], dy * stretch[1]))
    distances = np.array(distances)
    order = np.sort(distances, axis=0)
    return order[0], (order[1] - order[0]) / 2, np.argmin(distances, axis=0)


def light(height, strength=1.0, wrap=True):
    """Brightness change of a height field lit from the top left."""
    if wrap:
        left, right = np.roll(height, 1, 1), np.roll(height, -1, 1)
        up, down = np.roll(height, 1, 0), np.roll(height, -1, 0)
    else:
        padded = np.pad(height, 1, mode="edge")
        left, right, up, down = padded[1:-1, :-2], padded[1:-1, 2:], padded[:-2, 1:-1], padded[2:, 1:-1]
    return strength * ((right - left) * 0.8 + (down - up)) / 2


def calm(levels, passes=1):
    """Takes single stray pixels out of a picture of whole levels."""
    levels = levels.copy()
    for _ in range(passes):
        around = np.array([np.roll(np.roll(levels, dy, 0), dx, 1) for dx, dy in ((1, 0), (-1, 0), (0, 1), (0, -1))])
        alone = (around != levels).all(0)
        levels = np.where(alone, np.sort(around, 0)[1], levels)
    return levels


def paint(colours, level, passes=1):
    """A ramp laid over a brightness field, without stray pixels."""
    return colours[calm(np.clip(np.floor(level * len(colours)), 0, len(colours) - 1).astype(int), passes)]


# ---- pictures

def opaque(colour):
    return np.dstack([colour, np.full(colour.shape[:2], 255.0)])


def bleed(picture, rounds=8):
    """Carries colours some pixels under the transparent ones, so that filtering shows no dark seam."""
    picture = picture.copy()
    known = picture[..., 3] > 0
    if not known.any():
        return picture
    for _ in range(rounds):
        total, count = np.zeros(picture.shape[:2] + (3,)), np.zeros(picture.shape[:2])
        for dx, dy in ((1, 0), (-1, 0), (0, 1), (0, -1)):
            near = np.roll(np.roll(known, dy, 0), dx, 1)
            total += np.roll(np.roll(picture[..., :3], dy, 0), dx, 1) * near[..., None]
            count += near
        grow = ~known & (count > 0)
        picture[grow, :3] = (total[grow].T / count[grow]).T
        known |= grow
    picture[~known, :3] = picture[known, :3].mean(0).round()
    return picture


def over(below, above):
    """Lays one picture over another."""
    a, b = above[..., 3:] / 255, below[..., 3:] / 255
    alpha = a + b * (1 - a)
    colour = (above[..., :3] * a + below[..., :3] * b * (1 - a)) / np.maximum(alpha, 1e-6)
    return np.dstack([np.where(alpha > 0, colour, below[..., :3]), alpha * 255])


def save(picture, name):
    """Writes a PNG under assets/, as small as it gets without loss."""
    path = ASSETS / name
    path.parent.mkdir(parents=True, exist_ok=True)
    image = Image.fromarray(np.clip(np.round(picture), 0, 255).astype(np.uint8))
    image.save(path, optimize=True)
    return path
