"""Paints scenes built of the game's own blocks: a small ray tracer with sunlight, shadows, haze and water."""
import pathlib

import numpy as np
from PIL import Image

import atlas_tables

ASSETS = pathlib.Path(__file__).resolve().parent.parent
TILE = 32
FAR = 1e6
F = np.float32


def linear(colour):
    return (np.array([int(colour[i:i + 2], 16) for i in (0, 2, 4)], F) / 255) ** 2.2


def unit(vector):
    vector = np.asarray(vector, F)
    return vector / np.linalg.norm(vector, axis=-1, keepdims=True)


def smooth(low, high, value):
    share = np.clip((value - low) / (high - low), 0, 1)
    return share * share * (3 - 2 * share)


def noise(x, z, seed):
    """Soft values from 0 to 1, one hill a unit."""
    grid = np.random.default_rng(seed).random((64, 64), F)
    i, j = np.floor(x).astype(int), np.floor(z).astype(int)
    u, v = smooth(0, 1, x - i), smooth(0, 1, z - j)
    return sum(grid[(i + a) % 64, (j + b) % 64] * (u if a else 1 - u) * (v if b else 1 - v) for a in (0, 1) for b in (0, 1))


def hills(x, z, seed, octaves=3):
    return sum(noise(x * 2 ** o, z * 2 ** o, seed + o) / 2 ** o for o in range(octaves)) / (2 - 2 ** (1 - octaves))


class Scene:
    """Blocks in a box. A block is named by its tile, or "side/top"; with "!" it glows, with "*" it is a plant."""

    def __init__(self, width, height, depth, sea=None):
        self.cells = np.zeros((width, height, depth), np.uint8)
        self.sea = sea
        self.names = [None]
        self.lamps = []

    def id(self, name):
        if name not in self.names:
            self.names.append(name)
        return self.names.index(name)

    def fill(self, name, x, y, z, width=1, height=1, depth=1):
        self.cells[max(x, 0):max(x + width, 0), max(y, 0):y + height, max(z, 0):max(z + depth, 0)] = self.id(name)

    def ground(self, x, z):
        """The first free height."""
        return int(np.flatnonzero(self.cells[x, :, z]).max(initial=-1)) + 1

    def top(self, x, z):
        return self.names[self.cells[x, self.ground(x, z) - 1, z]]

    def lamp(self, x, y, z, strength):
        self.lamps.append((np.array([x + 0.5, y + 0.5, z + 0.5], F), strength))


class Light:
    def __init__(self, sun, sunlight, shade, zenith, horizon, glow, cloud, haze, sea):
        self.sun, self.haze = unit(sun), haze
        self.sunlight, self.shade = linear(sunlight[0]) * sunlight[1], linear(shade[0]) * shade[1]
        self.zenith, self.horizon, self.glow, self.cloud, self.sea = map(linear, (zenith, horizon, glow, cloud, sea))

    def clear_sky(self, rays):
        height = smooth(-0.03, 0.36, rays[:, 1:2]) ** 0.7
        towards = np.clip(rays @ self.sun, 0, 1)[:, None]
        return self.horizon * (1 - height) + self.zenith * height + self.glow * (0.3 * towards ** 4 + 0.6 * towards ** 40)

    def sky(self, rays):
        """With square clouds, each a few sheets above one another so that it has sides."""
        colour = self.clear_sky(rays)
        rise = np.maximum(rays[:, 1], 0.01)
        clouded = np.zeros(len(rays), bool)
        for sheet, level in enumerate(np.linspace(5, 5.34, 8)):
            x, z = (np.floor(rays[:, axis] / rise * level / 1.3) for axis in (0, 2))
            new = (hills(x / 3.1 + 7, z / 2.6, 12, 2) > 0.69) & ~clouded
            share = (new * smooth(0.03, 0.2, rise) * 0.92)[:, None]
            tone = self.cloud * 0.72 + self.zenith * 0.2 if sheet == 0 else self.cloud * 1.1
            colour = colour * (1 - share) + tone * share
            clouded |= new
        return colour


class Tracer:
    def __init__(self, scene, light):
        self.scene, self.light = scene, light
        atlas = np.asarray(Image.open(ASSETS / "Art/Ironholm/MaterialTextures/Blocks.png").convert("RGBA"), F) / 255
        atlas[..., :3] **= 2.2
        places = atlas_tables.layout()
        names = [name or "stone" for name in scene.names]
        self.tiles = np.zeros((len(names), 2, TILE, TILE, 4), F)
        for number, name in enumerate(names):
            faces = name.strip("!*").split("/")
            for face, tile in enumerate((faces[0], faces[-1])):
                column, row = places[tile]
                self.tiles[number, face] = atlas[(31 - row) * TILE:(32 - row) * TILE, column * TILE:(column + 1) * TILE]
        self.glows = np.array(["!" in name for name in names])
        self.plants = np.array(["*" in name for name in names])
        self.solid = np.pad((scene.cells > 0) & ~self.plants[scene.cells], 2)
        self.room = self.measure_room()

    def measure_room(self):
        """For each cell, how many cells around it are surely empty: rays leap over them."""
        near = self.scene.cells > 0
        room = np.zeros(near.shape, np.uint8)
        for _ in range(14):
            for axis in range(3):
                view = np.moveaxis(near, axis, 0)
                view[1:] |= view[:-1].copy()
                view[:-1] |= view[1:].copy()
            room += ~near
        return room

    def texel(self, kind, face, u, v):
        column, row = (np.clip((share * TILE).astype(int), 0, TILE - 1) for share in (u, 1 - v))
        return self.tiles[kind, face, row, column]

    def meet(self, kind, inside, rays, axis):
        """The colour that a ray meets in a cell which it enters at `inside`. Plants are two crossed sheets."""
        u = np.where(axis == 0, inside[:, 2], inside[:, 0])
        colour = self.texel(kind, (axis == 1).astype(int), u, np.where(axis == 1, inside[:, 2], inside[:, 1]))
        plant = np.flatnonzero(self.plants[kind])
        colour[plant] = 0
        start, way = inside[plant], rays[plant]
        for slope, offset in ((1, 0), (-1, 1)):
            length = (start[:, 0] * slope + offset - start[:, 2]) / (way[:, 2] - way[:, 0] * slope + 1e-9)
            point = start + way * length[:, None]
            found = self.texel(kind[plant], 0, point[:, 0], point[:, 1])
            shown = (length > 0) & (np.abs(point - 0.5) < 0.5).all(1) & (found[:, 3] > 0.5)
            colour[plant[shown]] = found[shown]
        return colour

    def cast(self, starts, rays):
        """Distance, kind, axis of the face, and colour of what each ray hits first."""
        count, size = len(rays), np.array(self.scene.cells.shape)
        distance, kinds, axes, colours = np.full(count, FAR, F), np.zeros(count, int), np.zeros(count, int), np.zeros((count, 3), F)
        rays = np.where(np.abs(rays) < 1e-6, F(1e-6), rays)
        entries = ((rays < 0) * size.astype(F) - starts) / rays
        live, axis, t = np.arange(count), entries.argmax(1), np.maximum(entries.max(1), 0) + F(1e-3)
        for _ in range(900):
            point = starts + rays * t[:, None]
            cell = np.floor(point).astype(np.int32)
            going = ((cell >= 0) & (cell < size)).all(1)
            index = tuple(np.clip(cell, 0, size - 1).T)
            kind = self.scene.cells[index]
            filled = np.flatnonzero(going & (kind > 0))
            colour = self.meet(kind[filled], (point - cell)[filled], rays[filled], axis[filled])
            hit = filled[colour[:, 3] > 0.5]
            distance[live[hit]], kinds[live[hit]], axes[live[hit]] = t[hit], kind[hit], axis[hit]
            colours[live[hit]] = colour[colour[:, 3] > 0.5, :3]
            going[hit] = False
            room = self.room[index].astype(F)[:, None]
            exits = (cell.astype(F) + np.where(rays > 0, 1 + room, -room) - point) / rays
            axis, t = exits.argmin(1), t + exits.min(1) + F(1e-3)
            live, axis, t, starts, rays = live[going], axis[going], t[going], starts[going], rays[going]
            if not len(live):
                break
        return distance, kinds, axes, colours

    def openness(self, points):
        """1 in the open, less in corners."""
        corner = np.floor(points - 0.5).astype(int)
        share = points - 0.5 - corner
        covered = 0
        for step in np.ndindex(2, 2, 2):
            index = np.clip(corner + step + 2, 0, np.array(self.solid.shape) - 1)
            covered = covered + self.solid[tuple(index.T)] * np.where(step, share, 1 - share).prod(1)
        return np.clip(1 - 1.15 * covered, 0.15, 1)[:, None]

    def sunshine(self, points):
        return (self.cast(points, np.broadcast_to(self.light.sun, points.shape))[0] == FAR)[:, None]

    def normals(self, rays, axes):
        return -np.sign(rays) * np.eye(3, dtype=F)[axes]

    def lit(self, points, rays, kinds, axes, colours):
        normals = self.normals(rays, axes)
        normals[self.plants[kinds]] = (0, 1, 0)
        facing = np.clip(normals @ self.light.sun, 0, 1)[:, None] ** 0.7
        lifted = points + normals * np.where(self.plants[kinds], F(1), F(0.02))[:, None]
        sides = 0.8 + 0.2 * normals[:, 1:2] - 0.1 * np.abs(normals[:, :1])
        openness = self.openness(points + normals * 0.5)
        light = self.light.shade * sides * openness + self.light.sunlight * facing * self.sunshine(lifted) * (0.5 + openness / 2)
        for place, strength in self.scene.lamps:
            way = place - points
            squared = (way * way).sum(1, keepdims=True) + 1
            light += linear("ffa64d") * strength / squared * np.clip((way * normals).sum(1, keepdims=True) / squared ** 0.5 + 0.2, 0, 1)
        return colours * np.where(self.glows[kinds][:, None], 2.4, light)

    def water(self, points, rays, depth, bed):
        ripple = np.stack([hills(points[:, 0] * 0.5, points[:, 2] * 1.1, seed, 2) - 0.5 for seed in (1, 5)], 1)
        normals = unit(np.stack([ripple[:, 0] * 0.07, np.ones(len(points)), ripple[:, 1] * 0.1], 1))
        slant = -(rays * normals).sum(1, keepdims=True)
        mirrored = rays + 2 * slant * normals
        mirrored[:, 1] = np.abs(mirrored[:, 1])
        murk = 1 - np.exp(-depth[:, None] * 0.11 - 0.35)
        below = bed * np.array([0.4, 0.95, 1]) * (1 - murk) + self.light.sea * murk * (0.65 + 0.35 * self.sunshine(points))
        gloss = 0.1 + 0.75 * (1 - np.clip(slant, 0, 1)) ** 5
        return below * (1 - gloss) + self.see(points, mirrored.astype(F), False) * gloss

    def see(self, starts, rays, with_water=True):
        distance, kinds, axes, colours = self.cast(starts, rays)
        picture = self.light.sky(rays)
        hit = distance < FAR
        points = starts + rays * (distance[:, None] - 0.002)
        picture[hit] = self.lit(points[hit], rays[hit], kinds[hit], axes[hit], colours[hit])
        if with_water and self.scene.sea:
            surface = (self.scene.sea - starts[:, 1]) / np.minimum(rays[:, 1], -1e-7)
            wet = surface < np.minimum(distance, 3000)
            picture[wet] = self.water((starts + rays * surface[:, None])[wet], rays[wet], (distance - surface)[wet], picture[wet])
            distance[wet] = surface[wet]
        haze = ((1 - np.exp(-(distance / self.light.haze) ** 1.9)) * (distance < FAR))[:, None]
        return picture * (1 - haze) + self.light.clear_sky(rays) * haze


def view_rays(eye, target, angle, width, height, fineness):
    """Rows of rays from `eye`, `angle` degrees high, fineness² a pixel."""
    forward = unit(np.subtract(target, eye))
    right = unit(np.cross((0, 1, 0), forward))
    columns, rows = int(width * fineness), int(height * fineness)
    y, x = np.mgrid[1:-1:rows * 1j, -1:1:columns * 1j].reshape(2, -1, 1) * np.tan(np.radians(angle / 2))
    return unit(forward + right * x * width / height + np.cross(forward, right) * y).reshape(rows, columns, 3)


def paint(scene, light, eye, target, angle, width, height, fineness=2):
    return develop(Tracer(scene, light), eye, view_rays(eye, target, angle, width, height, fineness), width, height)


def develop(tracer, eye, rays, width, height):
    rows, columns, _ = rays.shape
    rays = rays.reshape(-1, 3)
    parts = [tracer.see(np.broadcast_to(np.array(eye, F), part.shape), part) for part in np.array_split(rays, len(rays) // 60000 + 1)]
    seen = np.concatenate(parts).reshape(rows, columns, 3)
    seen = np.where(seen < 0.7, seen, 0.7 + 0.3 * np.tanh((seen - 0.7) / 0.3))
    return Image.fromarray((np.clip(seen, 0, 1) ** (1 / 2.2) * 255).astype(np.uint8)).resize((width, height), Image.LANCZOS)
