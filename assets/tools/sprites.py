"""Small solid-looking shapes: outlines in units of a 32 x 32 field, rounded, lit and coloured from a ramp."""
import math

import numpy as np
from PIL import Image, ImageDraw

from pixels import calm, over, pick, ramp

FIELD = 32
FINE = 8


def curve(points, steps=12):
    """A smooth line through the points."""
    points = [np.array(p, float) for p in points]
    ends = [2 * points[0] - points[1]] + points + [2 * points[-1] - points[-2]]
    out = []
    for a, b, c, d in zip(ends, ends[1:], ends[2:], ends[3:]):
        for i in range(steps):
            t = i / steps
            out.append(0.5 * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t
                              + (3 * b - a - 3 * c + d) * t ** 3))
    return [tuple(p) for p in out] + [tuple(points[-1])]


def turn(points, degrees, centre=(16, 16)):
    a = math.radians(degrees)
    return [(centre[0] + (x - centre[0]) * math.cos(a) - (y - centre[1]) * math.sin(a),
             centre[1] + (x - centre[0]) * math.sin(a) + (y - centre[1]) * math.cos(a)) for x, y in points]


class Sprite:
    """A picture built from shapes, the first at the back. `margin` keeps room around the field."""

    usual = (FIELD, 0.0)    # size and margin of a sprite made without them

    def __init__(self, size=None, margin=0.0):
        self.size, self.margin = (size, margin) if size else Sprite.usual
        self.unit = self.size / (FIELD + 2 * self.margin)
        self.picture = np.zeros((self.size, self.size, 4))

    # -- masks

    def _mask(self, draw):
        side = self.size * FINE
        image = Image.new("L", (side, side), 0)
        draw(ImageDraw.Draw(image), self.unit * FINE)
        covered = np.asarray(image, float).reshape(self.size, FINE, self.size, FINE).mean((1, 3))
        return covered > 127

    def polygon(self, points):
        m = self.margin
        return self._mask(lambda d, k: d.polygon([((x + m) * k, (y + m) * k) for x, y in points], fill=255))

    def ellipse(self, x, y, rx, ry=None, angle=0):
        ry = rx if ry is None else ry
        ring = [(x + rx * math.cos(t), y + ry * math.sin(t)) for t in np.linspace(0, 2 * math.pi, 48, False)]
        return self.polygon(turn(ring, angle, (x, y)))

    def box(self, x0, y0, x1, y1):
        return self.polygon([(x0, y0), (x1, y0), (x1, y1), (x0, y1)])

    def stroke(self, points, width, end=None):
        """A line as wide as `width`, running out to `end`."""
        end = width if end is None else end

        def draw(d, k):
            for i, (x, y) in enumerate(fine):
                r = (width + (end - width) * i / max(1, len(fine) - 1)) / 2
                x, y = x + self.margin, y + self.margin
                d.ellipse([(x - r) * k, (y - r) * k, (x + r) * k, (y + r) * k], fill=255)
        fine = []
        for (x0, y0), (x1, y1) in zip(points, points[1:]):
            n = max(1, int(math.hypot(x1 - x0, y1 - y0) * 4))
            fine += [(x0 + (x1 - x0) * i / n, y0 + (y1 - y0) * i / n) for i in range(n)]
        fine.append(points[-1])
        return self._mask(draw)

    # -- colour

    def depth(self, mask):
        """Distance of each inner pixel from the shape's edge, in field units."""
        edge = np.pad(mask, 1)
        ys, xs = np.nonzero(mask)
        around = ~edge & (np.roll(edge, 1, 0) | np.roll(edge, -1, 0) | np.roll(edge, 1, 1) | np.roll(edge, -1, 1))
        by, bx = np.nonzero(around)
        depth = np.zeros(mask.shape)
        if len(ys):
            depth[ys, xs] = np.sqrt(((ys[:, None] + 1 - by) ** 2 + (xs[:, None] + 1 - bx) ** 2).min(1))
        return depth / self.unit

    def add(self, mask, colours, round=4, tone=0.0, grain=None, shine=0.0, contrast=1.0, alpha=255):
        """Lays a shape on the picture. `colours` is a ramp or one colour, `round` how far from its edge the
        shape curves, `grain` a brightness field."""
        if not mask.any():
            return self
        colours = ramp(colours) if isinstance(colours, str) or np.ndim(colours) == 1 else colours
        depth = np.minimum(self.depth(mask), round) / max(round, 1e-6)
        height = np.sqrt(np.clip(1 - (1 - depth) ** 2, 0, 1)) * min(round, 6)
        height = np.pad(height, 1)
        slope_x = (height[1:-1, 2:] - height[1:-1, :-2]) / 2 * self.unit
        slope_y = (height[2:, 1:-1] - height[:-2, 1:-1]) / 2 * self.unit
        lit = (slope_x * 0.75 + slope_y) / np.sqrt(1 + slope_x ** 2 + slope_y ** 2)
        level = 0.56 + tone + 0.34 * contrast * lit
        if grain is not None:
            level = level + grain
        index = np.clip(np.floor(level * len(colours)), 0, len(colours) - 1).astype(int)
        index = np.where(mask, index, -1)
        index = np.where(mask & (calm(index) >= 0), calm(index), index)
        layer = np.zeros_like(self.picture)
        layer[mask, :3] = colours[index[mask]]
        layer[mask, 3] = alpha
        if shine:
            ys, xs = np.nonzero(mask)
            spot = mask & (lit > np.quantile(lit[mask], 1 - shine)) & (self.depth(mask) > 1.4)
            layer[spot, :3] = colours[-1] * 0.35 + 255 * 0.65
        self.picture = over(self.picture, layer)
        return self

    def dots(self, points, colour, alpha=255):
        """Single pixels of the field."""
        colour = np.asarray(pick(ramp(colour), 0.5) if isinstance(colour, str) else colour)
        n = max(1, round(self.unit))
        for x, y in points:
            x, y = int((x + self.margin) * self.unit), int((y + self.margin) * self.unit)
            self.picture[max(0, y):y + n, max(0, x):x + n] = [*colour, alpha]
        return self

    def erase(self, mask):
        self.picture[mask] = 0
        return self

    def outline(self, darkness=0.42):
        """A dark rim in the colour of what it surrounds."""
        solid = np.pad(self.picture[..., 3] > 8, 1)
        colour = np.pad(self.picture[..., :3], ((1, 1), (1, 1), (0, 0)))
        total, count = np.zeros(colour.shape), np.zeros(solid.shape)
        for dx, dy in ((1, 0), (-1, 0), (0, 1), (0, -1)):
            near = np.roll(np.roll(solid, dy, 0), dx, 1)
            total += np.roll(np.roll(colour, dy, 0), dx, 1) * near[..., None]
            count += near
        rim = ~solid & (count > 0)
        tone = np.array([34, 22, 40.0])
        for y, x in zip(*np.nonzero(rim)):
            if 0 < y <= self.size and 0 < x <= self.size:
                self.picture[y - 1, x - 1] = [*(total[y, x] / count[y, x] * darkness * 0.75 + tone * 0.45), 255]
        return self
