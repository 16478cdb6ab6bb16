"""What the pages of creatures share: shapes set down by their place from the feet, pairs, lights, four legs and their gaits.

Of a pair, only the right one is described. A bone "Ear" made by `joints` is "EarR" and "EarL".
"""
import copy

import numpy as np

from modelling import Coat, Model, creature_states, inside, shift, swing, turn, write

FOLDER = "StreamingAssets/entities/Entities/"
FLIP = np.array([-1, 1, 1])
INK = {"k": "#241c26", "w": "#fff8ec", "r": "#c8402f", "p": "#e58f94", "y": "#f2c94c", "t": "#efe6cc"}


def _rotation(x, y, z):
    (sx, sy, sz), (cx, cy, cz) = np.sin(np.radians([x, y, z])), np.cos(np.radians([x, y, z]))
    return (np.array([[cy, 0, sy], [0, 1, 0], [-sy, 0, cy]]) @ np.array([[1, 0, 0], [0, cx, -sx], [0, sx, cx]])
            @ np.array([[cz, -sz, 0], [sz, cz, 0], [0, 0, 1]]))


class Creature(Model):
    """A kind's model in the bundle of entities. Its boxes take a Coat, or a name where the kind has several looks."""

    def __init__(self, kind):
        super().__init__(kind, FOLDER + kind)
        self.part(kind)
        self._painted, self._template = set(), None

    def joints(self, name, at, parent="Rig"):
        for side, way in (("R", 1), ("L", FLIP)):
            self.bone(name + side, np.array(at) * way, parent if parent in self.bones else parent + side)

    def lump(self, bone, size, at, coat, tilt=(0, 0, 0), bend=None, **ends):
        """A box round `at`; a pair of them on a pair of bones. `top=0.5` narrows it to half towards that side."""
        paired = bone not in self.bones
        side = "R" if paired else ""
        box = self.box(bone + side, size, np.array(at) - self.bones[bone + side][1], coat, bend=bend and bend + side)
        box.tilt, box.ends = tilt if isinstance(tilt, np.ndarray) else _rotation(*tilt), ends
        if paired:
            self._mirror(box, bone + "L", bend and bend + "L")
        return box

    def pair(self, bone, *shape, **more):
        """Two lumps on one bone."""
        self._mirror(self.lump(bone, *shape, **more), bone)

    def rod(self, bone, points, widths, coat, pair=False, flat=1.0):
        """A horn, a leg or a tail through the points, as wide at each as `widths` says, and `flat` times as deep."""
        for start, end, wide, narrow in zip(np.array(points, float), np.array(points[1:], float), widths, widths[1:]):
            length = np.linalg.norm(end - start)
            rising = end[1] >= start[1]
            x, y, z = (end - start) / length * (1 if rising else -1)
            tilt = _rotation(np.degrees(np.arctan2(z, y)), 0, -np.degrees(np.arcsin(x)))
            (self.pair if pair else self.lump)(bone, (wide, length + min(wide, narrow) * 0.5, wide * flat), (start + end) / 2, coat,
                                               tilt=tilt, **{"top" if rising else "bottom": narrow / wide})

    def _mirror(self, box, bone, bend=None):
        twin = self.box(bone, box.size, box.centre * FLIP - self.bones[bone][1], box.coat, bend=bend, mirror=box)
        twin.tilt, twin.ends = box.tilt * np.outer(FLIP, FLIP), box.ends

    def lights(self):
        """The boxes that follow have a material that the game doesn't darken, so they shine at night."""
        self.part("Lights", picture="Lights")

    def back_to(self, part):
        self._part = part

    def paint(self, coats, picture=None, **more):
        self._painted.add(picture or self.name)
        super().paint(coats, picture, **more)

    def move(self, name, length, loop=False, **moves):
        """A clip that passes over bones the creature lacks. A move of a pair of bones is mirrored for the left one."""
        own = {bone: move for bone, move in moves.items() if bone in self.bones}
        for bone, move in moves.items():
            if bone not in self.bones and bone + "R" in self.bones:
                own |= {bone + "R": move, bone + "L": [_mirrored(one) for one in (move if isinstance(move, list) else [move])]}
        self.clip(name, length, loop, **own)

    def finish(self, states=None, voice=True, empty_renderer=None):
        """Writes all its files. `empty_renderer`: a bone on which the game shows a mesh of its own."""
        if empty_renderer:
            self.carried[empty_renderer] = [{"type": "MeshRenderer", "enabled": False}]
        for picture in {part["picture"] for part in self.parts.values()} - self._painted:
            self.paint({}, picture)
        sound = {"type": "AudioSource", "spatialBlend": 1} | ({"clip": inside(self.folder + "/Voice")} if voice else {})
        self._template = self.build(states or creature_states(run="run" in self.clips), "Skarn" + self.name, components=[sound])

    def also(self, kind, size=1.0, head=1.0):
        """Another kind with the same meshes and movements: a child is smaller and has a larger head."""
        def grow_head(node):
            if node["name"] == "Head":
                node["components"][0]["scale"] = [head] * 3
            for child in node.get("children", ()):
                grow_head(child)

        tree = copy.deepcopy(self._template)
        rig = tree["children"].pop()
        grow_head(rig)
        tree["children"].append({"name": "Size", "components": [{"type": "Transform", "scale": [size] * 3}], "children": [rig]})
        write(f"{FOLDER}{kind}/Skarn{kind}.json", tree)


def _mirrored(move):
    def curve(bones, bone):
        right = move(bones, bone)
        return right | {"rotation": [[t, x, -y, -z] for t, x, y, z in right["rotation"]]} if "rotation" in right else right
    return curve


def glow(colour):
    return Coat(colour, rough=0.5, spread=0.1)


def eyes(coat, at, art="kw kk", **colours):
    return coat.draw("front", at, art, INK | colours, mirror=True)


def blow(rest, raised, struck):
    """An attack's course: it is raised for all to see, and lands at half time, when the game deals the damage."""
    return {0: rest, 0.33: raised, 0.5: struck, 0.62: struck, 1: rest}


def twitch(at, degrees):
    return {0: 0, at: 0, at + 0.04: degrees, at + 0.08: 0, 1: 0}


def with_act(states, state, when, until=None):
    """Adds a state that plays its clip once on a trigger, or for as long as a flag is set."""
    layer = states["layers"][0]
    states["parameters"][when] = False if until else "trigger"
    way = {"state": state, "when": when, "over": 0.2}
    back = {"when": until} if until else {"after": 1}
    for name in {"Idle", "Walk", "Run"} & set(layer["states"]):
        layer["states"][name]["to"].insert(0, way)
    layer["states"][state] = {"clip": state.lower(), "to": [{"state": "Idle", **back, "over": 0.2}]}
    return states


def topple(model, half_width, height, **more):
    """Rolls onto its side; `height` is that of the body's middle."""
    model.move("dead", 0.9, Rig=[turn(z={0: 0, 0.45: 78, 0.6: 94, 0.75: 88, 1: 90}),
                                 shift(x=[0, height * 0.6, height], y={0: 0, 0.5: half_width, 1: half_width})],
               Head=turn(x=[0, -20, 10]), LegFL=turn(x=[0, 35, 10]), LegFR=turn(x=[0, -30, -18]),
               LegBL=turn(x=[0, -35, -12]), LegBR=turn(x=[0, 25, 16]), **more)


# ---- four legs

def four_legged(kind, hip, x, front, back, neck, leg, coat, foot=0.8):
    """Legs, and the bones "Body" and "Head". The body turns round the hind hips, so that it can rear and sit."""
    beast = Creature(kind)
    beast.bone("Body", (0, hip, back))
    beast.bone("Head", neck, "Body")
    for end, z, parent in (("F", front, "Body"), ("B", back, "Rig")):
        beast.joints("Leg" + end, (x, hip, z), parent)
        beast.joints("Shin" + end, (x, hip * 0.45, z), "Leg" + end)
        beast.lump("Leg" + end, (leg, hip + 2, leg + (end == "B")), (x, hip / 2 + 1, z), coat, bend="Shin" + end, bottom=foot)
    return beast


def _steps(degrees, lifted):
    """The legs in `lifted` swing forwards, with a bent knee, in the first half of the clip; the others in the second."""
    moves = {}
    for leg in ("FL", "FR", "BL", "BR"):
        first = leg in lifted
        moves["Leg" + leg] = swing(degrees if first else -degrees)
        moves["Shin" + leg] = turn(x=[0, degrees * 1.2, 0, 0, 0] if first else [0, 0, 0, degrees * 1.2, 0])
    return moves


def gaits(beast, walk, run=None, stride=28, graze=8):
    """Idle, walk and gallop; `walk` and `run` are the seconds of a round, `graze` how far the resting head sinks."""
    beast.move("idle", 6, True, Body=shift(y=[0, 0.3, 0, 0.3, 0]), Tail=turn(z=[0, 14, -10, 14, -14, 0]),
               Head=turn(x={0: 0, 0.45: 0, 0.58: graze, 0.68: graze * 0.85, 0.78: graze, 0.92: 0, 1: 0},
                         y={0: 0, 0.12: 14, 0.3: -14, 0.45: 0, 1: 0}),
               EarR=turn(z=twitch(0.3, -25)), EarL=turn(z=twitch(0.72, 25)), Trunk=turn(x=[0, -14, 4, -20, 0]))
    beast.move("walk", walk, True, Body=[shift(y=[0, 0.7, 0, 0.7, 0]), turn(z=[1.5, -1.5, 1.5])], Head=turn(x=[3, -2, 3, -2, 3]),
               Tail=turn(z=[14, -14, 14]), Ear=turn(z=[-5, 6, -5, 6, -5]), Trunk=turn(z=[9, -9, 9]), **_steps(stride, ("FL", "BR")))
    if run:
        beast.move("run", run, True, Rig=shift(y=[0.5, 3, 0.5, 0, 0.5]), Body=turn(x=[4, -6, -2, 4, 4]), Head=turn(x=[2, 10, 2]),
                   Tail=turn(x=[25, 40, 25]), Ear=turn(x=-30), **_steps(stride * 1.6, ("FL", "FR")))


def pounce(beast, seconds, reach):
    """Crouches with its jaws open, then springs."""
    beast.move("attack", seconds, Rig=shift(y=blow(0, -1.5, 2), z=blow(0, -reach / 2, reach)), Body=turn(x=blow(0, 8, -16)),
               Head=turn(x=blow(0, -26, 16)), Jaw=turn(x=blow(0, 40, 4)), LegF=turn(x=blow(0, -40, -62)),
               LegB=turn(x=blow(0, -16, 30)), Tail=turn(x=blow(0, 60, 30)), Ear=turn(x=blow(0, -40, -40)))


def rear(beast, seconds, degrees):
    """Rises on its hind legs and comes down with the front ones."""
    beast.move("attack", seconds, Body=turn(x=blow(0, -degrees, -6)), Head=turn(x=blow(0, degrees * 0.55, 12)),
               Jaw=turn(x=blow(0, 40, 10)), LegFR=turn(x=blow(0, -65, -40), z=blow(0, 22, -8)),
               LegFL=turn(x=blow(0, -35, -20), z=blow(0, -22, 0)), ShinF=turn(x=blow(0, 45, 0)), Trunk=turn(x=blow(0, -100, -20)))


def sits(beast, drop, degrees):
    """The states of a pet: it sits when told, and now and then washes a paw."""
    seated = dict(Body=[turn(x=-degrees), shift(y=-drop)], LegF=turn(x=degrees), LegB=[turn(x=-84, y=14), shift(y=-drop - 1)])
    beast.move("sit", 3, True, **seated, Head=turn(x=degrees - 4, z=[0, 7, 0, -7, 0]), Tail=turn(x=degrees + 25, y=[22, -22, 22, -22, 22]))
    seated.pop("LegF")
    beast.move("wash", 2, **seated, LegFL=turn(x=degrees), LegFR=turn(x=[degrees, -60, -72, -60, -72, degrees]),
               Head=turn(x=[degrees, degrees + 26, degrees + 14, degrees + 26, degrees + 14, degrees]), Tail=turn(x=degrees + 25))
    states = with_act(creature_states(run=True), "Sit", "Sit", until="!Sit")
    states["parameters"]["SitAction"] = "trigger"
    table = states["layers"][0]["states"]
    table["Sit"]["to"].append({"state": "Wash", "when": "SitAction", "over": 0.2})
    table["Wash"] = {"clip": "wash", "to": [{"state": "Idle", "when": "!Sit", "over": 0.2}, {"state": "Sit", "after": 1, "over": 0.2}]}
    return states


def collar(beast, size, at, tilt=0):
    """White, for the game to dye."""
    beast.part("Collar", picture="Collar", active=False)
    beast.lump("Body", size, at, Coat("#f4f4f4", "cloth"), (tilt, 0, 0))
