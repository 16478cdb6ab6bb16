"""Builds jointed models out of boxes: meshes with bones, their pictures, animations and templates.

A file in models/ describes one creature in a page; make_models.py builds them all. Lengths are pixels, 32 to a block, as
in the block atlas. A model stands on y = 0 and looks along z; its right is x.
"""
import json

import numpy as np

from pixels import ASSETS, clouds, noise, paint, ramp, rgb, save, seed_of

BLOCK = 32
# normal, right and up of each side, as seen from outside
SIDES = {"front": ((0, 0, 1), (-1, 0, 0), (0, 1, 0)), "back": ((0, 0, -1), (1, 0, 0), (0, 1, 0)),
         "right": ((1, 0, 0), (0, 0, 1), (0, 1, 0)), "left": ((-1, 0, 0), (0, 0, -1), (0, 1, 0)),
         "top": ((0, 1, 0), (1, 0, 0), (0, 0, 1)), "bottom": ((0, -1, 0), (1, 0, 0), (0, 0, -1))}
# Models take no light from a direction, so it is painted on.
LIGHT = {"top": 0.2, "front": 0.06, "left": 0.0, "right": -0.04, "back": -0.06, "bottom": -0.26}


# ---- pictures

class Coat:
    """What covers a box: a colour with a grain ("fur", "skin", "cloth", "plate", "hair"), and details drawn on top."""

    def __init__(self, colour, grain="skin", rough=1.0, spread=0.26):
        self.colour, self.grain, self.rough, self.spread = colour, grain, rough, spread
        self.details = []

    def draw(self, side, at, art, colours, mirror=False):
        """Pixels from text rows, `at` pixels from the side's upper left; a dot leaves what is there. A mirrored drawing
        comes again on the other half."""
        self.details.append((side, at, [row for row in art.split()], colours, mirror))
        return self

    def flanks(self, at, art, colours):
        """The same drawing on both flanks, `at` pixels from their upper front corner."""
        return self.draw("left", at, art, colours).draw("right", at, art, colours, "flipped")

    def bands(self, colour, every, width=1, start=0, along="y", slant=0.0):
        """Rings round the box, one after another along "y" or "z"; along "x" they are upright staves."""
        self.details.append(("bands", colour, every, width, start, along, slant))
        return self

    def dip(self, colour, rows, sides=("front", "back", "left", "right", "bottom"), end="bottom", ragged=0):
        """Another colour at one end: hooves, gloves, a worn hem."""
        self.details.append(("dip", colour, rows, sides, end, ragged))
        return self

    def patches(self, colour, share=0.4, size=3):
        """Spots that run over all sides."""
        self.details.append(("patches", colour, share, size))
        return self

    def _level(self, side, height, width, seed):
        size = max(height, width, 4)
        if self.grain == "fur":
            field = 0.6 * noise(seed, (max(size // 2, 2), max(size // 5, 2)), size) + 0.4 * clouds(seed + 1, 3, 2, size)
            amount = 0.34
        elif self.grain == "hair":
            field, amount = noise(seed, (max(size // 2, 2), 2), size), 0.4
        elif self.grain == "cloth":
            y, x = np.mgrid[0:size, 0:size]
            field, amount = 0.7 * clouds(seed, 3, 2, size) + 0.3 * ((x + y) % 2), 0.2
        elif self.grain == "plate":
            y, x = np.mgrid[0:size, 0:size]
            field, amount = 0.6 * ((x + 2 * y) % 11 < 3) + 0.4 * clouds(seed, 2, 2, size), 0.16
        else:
            field, amount = clouds(seed, 2, 2, size), 0.16
        level = 0.55 + LIGHT[side] + self.rough * amount * (field[:height, :width] - 0.5)
        if side not in ("top", "bottom"):
            level += np.linspace(0.05, -0.07, height)[:, None]
            level[0] += 0.07
            level[-1] -= 0.07
        level[:, 0] += 0.03
        level[:, -1] -= 0.04
        return level

    def side(self, side, width, height, name):
        seed = seed_of(name + side)
        level = self._level(side, height, width, seed)
        picture = paint(ramp(self.colour, self.spread, 9), level, 0)
        for detail in self.details:
            if detail[0] == "dip":
                _, colour, rows, sides, end, ragged = detail
                if side not in sides:
                    continue
                depth = rows + np.round(ragged * (noise(seed, max(width // 2, 2), max(width, 4))[0, :width] - 0.3))
                rows_from_end = np.arange(height)[::-1, None] if end == "bottom" else np.arange(height)[:, None]
                where = (rows_from_end < depth[None, :]) if side not in ("top", "bottom") else np.ones((height, width), bool)
                picture[where] = paint(ramp(colour, self.spread, 9), level, 0)[where]
            elif detail[0] == "patches":
                _, colour, share, size = detail
                big = max(width, height, 8)
                where = clouds(seed + 5, max(big // (4 * size), 2), 2, big)[:height, :width] > 1 - share
                picture[where] = paint(ramp(colour, self.spread, 9), level, 0)[where]
            elif detail[0] == "bands":
                where = _banded(side, height, width, *detail[2:])
                picture[where] = paint(ramp(detail[1], self.spread, 9), level, 0)[where]
            elif detail[0] == side:
                self._stamp(picture, level, *detail[1:])
        return picture

    def _stamp(self, picture, level, at, art, colours, mirror):
        height, width = level.shape
        for dy, row in enumerate(art):
            for dx, letter in enumerate(row):
                x, y = at[0] + dx, at[1] + dy
                if letter == "." or not (0 <= x < width and 0 <= y < height):
                    continue
                for place in {width - 1 - x} if mirror == "flipped" else {x, width - 1 - x} if mirror else {x}:
                    picture[y, place] = np.clip(rgb(colours[letter]) * (1 + 0.5 * (level[y, place] - 0.6)), 0, 255)


def _banded(side, height, width, every, thick, start, along, slant):
    y, x = np.mgrid[0:height, 0:width]
    if along == "z":
        ways = {"left": (x, y), "right": (width - 1 - x, y), "top": (y, x), "bottom": (y, x)}
    else:
        ways = dict.fromkeys(("front", "back", "left", "right"), (y, x) if along == "y" else (x, y))
    if side not in ways:
        return np.zeros((height, width), bool)
    place, across = ways[side]
    return (place + np.floor(across * slant) - start) % every < thick


# ---- shapes

class Box:
    def __init__(self, bone, size, centre, coat, grow, bend, mirror):
        self.bone, self.size, self.centre, self.coat = bone, np.array(size, float), np.array(centre, float), coat
        self.grow, self.bend, self.mirror = grow, bend, mirror
        self.corner = None  # in the picture
        self.tilt = np.eye(3)
        self.ends = {}  # side: the factor by which the box narrows towards it, or one for each of x, y and z

    def place(self, way):
        """A point of the surface; `way` runs from -1 to 1 on each axis."""
        offset = way * (self.size / 2 + self.grow)
        for side, factor in self.ends.items():
            normal = np.array(SIDES[side][0])
            offset = offset * (1 + (np.array(factor) - 1) * (1 - np.abs(normal)) * (way @ normal + 1) / 2)
        return self.centre + self.tilt @ offset

    def pixels(self):
        return [max(int(round(n)), 1) for n in self.size]

    def sides(self):
        """Each side's place in the picture, from the box's corner: x, y, width, height."""
        w, h, d = self.pixels()
        return {"top": (d, 0, w, d), "bottom": (d + w, 0, w, d), "right": (0, d, d, h), "front": (d, d, w, h),
                "left": (d + w, d, d, h), "back": (2 * d + w, d, w, h)}


class Model:
    def __init__(self, name, folder):
        self.name, self.folder = name, folder
        self.bones, self.parts, self.holders = {"Rig": (None, np.zeros(3))}, {}, []
        self.clips, self.sizes = {}, {}
        self.head = None
        self.carried = {}  # bone: its further components

    def bone(self, name, at, parent="Rig"):
        """A joint; `at` counts from the model's feet."""
        self.bones[name] = (parent, np.array(at, float))

    def part(self, name, picture=None, material=None, active=True, at=None):
        """A renderer of its own, found by its name. Parts of one picture share its layout. `at`: the place that the game
        reads from it; its boxes follow their bones all the same."""
        self.parts[name] = {"boxes": [], "picture": picture or self.name, "material": material, "active": active, "at": at}
        self._part = name

    def box(self, bone, size, at=(0, 0, 0), coat="skin", grow=0.0, bend=None, mirror=None, part=None):
        """`at` is the centre, from the bone. `bend`: a bone that the lower end follows. `mirror`: the box on the other
        side whose picture it shares."""
        box = Box(bone, size, self.bones[bone][1] + at, coat, grow, bend, mirror)
        self.parts[part or self._part]["boxes"].append(box)
        return box

    def holder(self, name, bone, at, turn=(0, 0, 0)):
        """An empty object for things that are held."""
        self.holders.append((name, bone, np.array(at, float), turn))

    # ---- the picture's layout

    def boxes_of(self, picture):
        return [box for part in self.parts.values() if part["picture"] == picture for box in part["boxes"]]

    def lay_out(self, picture):
        """Rows of boxes, high ones first."""
        own = [box for box in self.boxes_of(picture) if not box.mirror]
        size = lambda box: (2 * (box.pixels()[0] + box.pixels()[2]), box.pixels()[1] + box.pixels()[2])
        for edge in (32, 64, 128, 256, 512):
            x = y = row = 0
            for box in sorted(own, key=lambda b: -size(b)[1]):
                width, height = size(box)
                if x + width > edge:
                    x, y, row = 0, y + row, 0
                box.corner = (x, y)
                x, row = x + width, max(row, height)
                if x > edge:
                    break
            else:
                if y + row <= edge:
                    self.sizes[picture] = edge
                    return
        raise ValueError("the boxes of " + picture + " don't fit")

    def draw(self, coats, path, picture=None):
        """A picture alone, for a look that the game puts on the model's own material."""
        picture, name = picture or self.name, path.rsplit("/", 1)[1]
        if picture not in self.sizes:
            self.lay_out(picture)
        edge = self.sizes[picture]
        image = np.zeros((edge, edge, 4))
        for index, box in enumerate(self.boxes_of(picture)):
            if box.mirror:
                continue
            for side, (x, y, width, height) in box.sides().items():
                x, y = x + box.corner[0], y + box.corner[1]
                coat, label = (box.coat, "") if isinstance(box.coat, Coat) else (coats[box.coat], box.coat)
                drawn = coat.side(side, width, height, f"{name}{box.bone}{label}{index}")
                image[y:y + height, x:x + width, :drawn.shape[2]] = drawn
                if drawn.shape[2] == 3:
                    image[y:y + height, x:x + width, 3] = 255
        save(image, path + ".png")

    def paint(self, coats, picture=None, name=None, tint=None, shader="UnlitColoredTextured"):
        """Draws a picture and its material. The same model may have several: `name` tells them apart. `tint`: a colour
        that the game may change."""
        path = f"{self.folder}/{name or picture or self.name}"
        self.draw(coats, path, picture)
        values = {"_MainTex": inside(path)}
        if tint:
            values["_Color2"] = [round(n / 255, 4) for n in rgb(tint)] + [1]
        write(path + ".material", {"shader": shader, "values": values})

    # ---- meshes

    def mesh(self, part):
        boxes, edge = self.parts[part]["boxes"], self.sizes[self.parts[part]["picture"]]
        names = [name for name in self.bones if any(name in (b.bone, b.bend) for b in boxes)]
        out = {"vertices": [], "uv": [], "triangles": [[]], "bones": [], "weights": [],
               "bindPoses": [[1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0] + [-n / BLOCK for n in self.bones[b][1]] + [1] for b in names]}
        for box in boxes:
            source = box.mirror or box
            joint = self.bones[box.bend][1][1] if box.bend else None
            for side, (normal, right, up) in SIDES.items():
                look = {"left": "right", "right": "left"}.get(side, side) if box.mirror else side
                x, y, width, height = source.sides()[look]
                x, y = x + source.corner[0], y + source.corner[1]
                half = box.size / 2 + box.grow
                cuts = [0, 1]
                if joint is not None and side not in ("top", "bottom"):
                    cuts.insert(1, float(np.clip((joint - (box.centre[1] - half[1])) / (2 * half[1]), 0.05, 0.95)))
                for low, high in zip(cuts, cuts[1:]):
                    first = len(out["uv"]) // 2
                    for u, v in ((0, low), (0, high), (1, high), (1, low)):
                        way = np.array(normal) + np.array(right) * (2 * u - 1) + np.array(up) * (2 * v - 1)
                        place = box.place(way)
                        inner = 0.02  # keeps off the neighbour's pixels
                        across = x + inner + (1 - u if box.mirror else u) * (width - 2 * inner)
                        down = y + height - inner - v * (height - 2 * inner)
                        out["vertices"] += [round(float(n) / BLOCK, 5) for n in place]
                        out["uv"] += [round(across / edge, 5), round(1 - down / edge, 5)]
                        share = 0.0 if joint is None else 0.5 if v not in (0, 1) else float(place[1] < joint)
                        out["bones"] += [names.index(box.bone), names.index(box.bend) if box.bend else 0, 0, 0]
                        out["weights"] += [1 - share, share, 0, 0]
                    out["triangles"][0] += [first, first + 1, first + 2, first, first + 2, first + 3]
        return out, names

    # ---- files

    def build(self, states, template=None, root=(0, -0.5, 0), components=()):
        """Writes meshes, animator and template, and returns the last. `root`: where the feet are, from the creature's place."""
        children = []
        for name, part in self.parts.items():
            mesh, bones = self.mesh(name)
            path = f"{self.folder}/{name}"
            write(path + ".mesh", mesh)
            material = part["material"] or inside(f"{self.folder}/{part['picture']}")
            child = {"name": name, "components": [{"type": "SkinnedMeshRenderer", "mesh": inside(path),
                                                   "materials": [material], "bones": bones}]}
            if not part["active"]:
                child["components"][0]["enabled"] = False
            if part["at"]:
                child["components"].insert(0, {"type": "Transform", "position": [n / BLOCK for n in part["at"]]})
            children.append(child)
        children += [self._bone_tree(name, np.zeros(3)) for name, (parent, _) in self.bones.items() if not parent]
        write(f"{self.folder}/{self.name}.animator", {**states, "clips": _whole(self.clips)})
        animator = {"type": "Animator", "controller": inside(f"{self.folder}/{self.name}")}
        if self.head:
            animator["head"] = self.head
        tree = {"components": [{"type": "Transform", "position": list(root)}, animator, *components], "children": children}
        write(f"{self.folder}/{template or self.name}.json", tree)
        return tree

    def _bone_tree(self, name, parent_at):
        at = self.bones[name][1]
        out = {"name": name, "components": [{"type": "Transform", "position": [float(n) / BLOCK for n in at - parent_at]}]}
        out["components"] += self.carried.get(name, [])
        below = [self._bone_tree(bone, at) for bone, (parent, _) in self.bones.items() if parent == name]
        below += [{"name": holder, "components": [{"type": "Transform", "position": [float(n) / BLOCK for n in place],
                                                   "rotation": list(turn)}]}
                  for holder, bone, place, turn in self.holders if bone == name]
        if below:
            out["children"] = below
        return out

    # ---- movements

    def clip(self, name, length, loop=False, events=(), **moves):
        """Moves of bones by name: `turn(...)`, `shift(...)`, or both in a list."""
        curves = []
        for bone, move in moves.items():
            if bone not in self.bones:
                raise ValueError("no bone " + bone)
            for one in move if isinstance(move, list) else [move]:
                curves.append({"path": bone, **one(self.bones, bone)})
        self.clips[name] = {"length": length, "loop": loop, "curves": curves,
                            "events": [{"time": at, "call": call} for at, call in events]}


def _keys(x, y, z):
    """Values spread evenly over the clip, or a table of times."""
    tables = [a if isinstance(a, dict) else {i / max(len(a) - 1, 1): v for i, v in enumerate(a)}
              if isinstance(a, (list, tuple)) else {0: a} for a in (x, y, z)]
    times = sorted({round(t, 4) for table in tables for t in table})

    def at(table, time):
        known = sorted(table)
        return float(np.interp(time, known, [table[k] for k in known]))
    return [[t] + [round(at(table, t), 4) for table in tables] for t in times]


def turn(x=0, y=0, z=0, shape="smooth"):
    """Degrees: x nods forward, y turns right, z leans left."""
    curve = {"rotation": _keys(x, y, z)}
    return lambda bones, bone: curve if shape == "smooth" else {**curve, "shape": shape}


def shift(x=0, y=0, z=0):
    """Pixels from the bone's place at rest."""
    def curve(bones, bone):
        parent, at = bones[bone]
        rest = at - bones[parent][1] if parent else at
        return {"position": [[t] + [round(float(r + n) / BLOCK, 5) for r, n in zip(rest, move)]
                             for t, *move in _keys(x, y, z)]}
    return curve


def stretch(x=1, y=None, z=None):
    """Factors of size; one alone counts for all three."""
    curve = {"scale": _keys(x, x if y is None else y, x if z is None else z)}
    return lambda bones, bone: curve


def swing(degrees):
    return turn(x=[degrees, -degrees, degrees])


def creature_states(run=False, more=None):
    """What every land creature does. Clips: idle, walk, attack, dead, and run if it has one."""
    back = [{"state": "Idle", "after": 1, "over": 0.15}]
    moving = "IsRunning, !FastRun" if run else "IsRunning"
    states = {
        "Idle": {"clip": "idle", "to": [{"state": "Walk", "when": moving, "over": 0.15}]},
        "Walk": {"clip": "walk", "speedBy": "MoveMultiplier", "to": [{"state": "Idle", "when": "!IsRunning", "over": 0.2}]},
        "Attack": {"clip": "attack", "to": back},
        "Dead": {"clip": "dead", "to": [{"state": "Idle", "when": "!IsDead", "over": 0.1}]}}
    parameters = {"IsRunning": False, "IsDead": False, "Attack": "trigger", "MoveMultiplier": 1.0}
    if run:
        parameters["FastRun"] = False
        states["Run"] = {"clip": "run", "to": [{"state": "Idle", "when": "!FastRun", "over": 0.2}]}
        states["Idle"]["to"].append({"state": "Run", "when": "FastRun", "over": 0.15})
        states["Walk"]["to"].append({"state": "Run", "when": "FastRun", "over": 0.15})
    layer = {"name": "Base", "start": "Idle", "states": states,
             "any": [{"state": "Dead", "when": "IsDead", "over": 0.1}, {"state": "Attack", "when": "Attack", "over": 0.08}]}
    for name, value in (more or {}).items():
        {"parameters": parameters, "states": states}[name].update(value)
    return {"parameters": parameters, "layers": [layer]}


def inside(path):
    """The name under which a bundle knows its file."""
    return path.split("/", 2)[2] if path.startswith("StreamingAssets/") else path


def _whole(data):
    """Whole numbers without their point."""
    if isinstance(data, dict):
        return {key: _whole(value) for key, value in data.items()}
    if isinstance(data, list):
        return [_whole(value) for value in data]
    return int(data) if isinstance(data, float) and data.is_integer() else data


def _lines(data, depth=0):
    """JSON with a curve, a state or a component to a line."""
    flat = json.dumps(data)
    if len(flat) <= 120 or not isinstance(data, (dict, list)) or "path" in data:
        return flat
    pad = "\n" + " " * (depth + 1)
    if isinstance(data, dict):
        return "{" + ",".join(f"{pad}{json.dumps(key)}: {_lines(value, depth + 1)}" for key, value in data.items()) + "}"
    return "[" + ",".join(pad + _lines(value, depth + 1) for value in data) + "]" if isinstance(data[0], dict) else flat


def write(path, data):
    target = ASSETS / path
    target.parent.mkdir(parents=True, exist_ok=True)
    text = json.dumps(_whole(data), separators=(",", ":")) if path.endswith(".mesh") else _lines(data)
    target.write_text(text + "\n")
