"""The arms as their owner sees them. Places are blocks from the eye; a hand's origin is the middle of its fist."""
from modelling import SIDES, Model, turn, write
from models.player import BODIES
from rigs import DRAW, bow, crossbow, curves, drawn, hand_fields, held_item, left_hand_loads, node, on_layer, place

RIGHT, LEFT = (0.58, -0.37, 0.92), (-0.5, -1.1, 0.6)  # at rest; the left one is out of sight
GRIP, GRIP_SCALE = (0, 68, 31), 1.2
CLIPS = {}


def clip(name, length, loop=False, events=(), **moves):
    CLIPS[name] = {"length": length, "loop": loop, "curves": curves(**moves),
                   "events": [{"time": at, "call": call} for at, call in events]}


def path(*poses):
    """Rows of time, place and angles."""
    column = lambda i: {pose[0]: pose[i] for pose in poses}
    return [place(*map(column, (1, 2, 3))), turn(*map(column, (4, 5, 6)))]


REST = (*RIGHT, 0, 0, 0)
def wrist(*bends):
    """Rows of time and of how far what is held tips forwards and inwards."""
    return turn({t: GRIP[0] - inwards for t, _, inwards in bends}, GRIP[1], {t: GRIP[2] + forwards for t, forwards, _ in bends})


clip("idle", 3.4, True, HandR=path((0, *REST), (0.5, RIGHT[0], RIGHT[1] - 0.01, RIGHT[2], 1, 0, 0), (1, *REST)))
RAISED = (0.58, -0.24, 0.86, -14, 0, 0)
clip("dig", 0.32, True, Holder=wrist((0, -14, 0), (0.4, 28, 10), (0.62, 24, 6), (1, -14, 0)),
     HandR=path((0, *RAISED), (0.4, 0.3, -0.26, 1.08, 6, -10, 4), (0.62, 0.36, -0.42, 1.0, 8, -6, 2), (1, *RAISED)))
clip("attack", 0.26, Holder=wrist((0, -10, -14), (0.4, 14, 40), (0.65, 22, 60), (1, 0, 0)),
     HandR=path((0, 0.62, -0.22, 0.86, -12, 4, 0), (0.4, 0.2, -0.28, 1.06, 2, -16, 6), (0.65, 0.14, -0.48, 0.94, 6, -22, 6), (1, *REST)))
clip("put", 0.24, Holder=wrist((0, 0, 0), (0.4, 20, 4), (1, 0, 0)),
     HandR=path((0, *REST), (0.4, 0.38, -0.36, 1.1, 6, -8, 2), (1, *REST)))
clip("eat", 0.26, True, HandR=path((0, 0.08, -0.33, 0.6, -8, -16, 12), (0.5, 0.07, -0.28, 0.55, -15, -16, 15),
                                   (1, 0.08, -0.33, 0.6, -8, -16, 12)))
AIM = path((0, 0.34, -0.32, 0.95, -6, -6, 0), (1, 0.22, -0.24, 1.0, -8, -6, 4))
clip("bow", 1, HandR=AIM, String=DRAW, Bow=turn(0, 176, 0),
     HandL=path((0, 0.26, -0.44, 0.72, -20, 30, 0), (1, 0.2, -0.36, 0.48, -20, 36, 0)))
clip("bowshield", 1, HandR=AIM, String=DRAW, Bow=turn(0, 176, 0))
clip("trident", 0.35, HandR=path((0, *REST), (1, 0.36, -0.04, 0.3, 0, 0, 0)), Holder=turn([GRIP[0], 0], [GRIP[1], 78], [GRIP[2], 88]))
LOAD = (0.32, -0.38, 0.86, -8, -24, 4)
clip("crossbowload", 1.2, events=[(0.3, "CrossbowArrowAnimationEvent")], HandR=path((0, *REST), (0.2, *LOAD), (1, *LOAD)),
     HandL=path((0, *LEFT, 0, 0, 0), (0.3, 0.06, -0.3, 1.04, 0, 0, 0), (1, 0.2, -0.32, 0.84, 0, 10, 0)))
clip("crossbowshoot", 0.3, HandR=path((0, *REST), (0.2, 0.58, -0.34, 0.78, -14, 0, 0), (1, *REST)))
clip("leftidle", 1, True, HandL=path((0, -0.72, -0.62, 0.84, 0, -22, 0)))
clip("leftactive", 1, True, HandL=path((0, -0.3, -0.36, 0.74, 0, -4, 0)))
clip("rightidle", 1, True, Holder=[turn(0, 30, 0), place(0.1, -0.06, 0.16)])
clip("rightactive", 1, True, Holder=[turn(0, 8, 0), place(0, 0, 0.16)], HandR=path((0, 0.3, -0.36, 0.74, 0, 0, 0)))

HELD = {"Dig": "dig", "Eat": "eat", "TridentEnabled": "trident", "CrossbowLoading": "crossbowload", "ArcheryEnabled": "bow",
        "ArcheryWithShieldIdle": "bowshield", "ArcheryWithShieldActive": "bowshield"}
ONCE = {"Attack": "attack", "PutBlock": "put", "CrossbowShoot": "crossbowshoot"}


def held(flag):
    charge = {"timeBy": "ArcheryCharge", "tag": "Charge"} if flag.startswith("Archery") else {}
    return {"clip": HELD[flag], "to": [{"state": "Idle", "when": "!" + flag, "over": 0.12}], **charge}


def shield_layer(side):
    idle, active = f"Shield{side}Idle", f"Shield{side}Active"
    return {"name": side, "start": "Empty",
            "states": {"Empty": {}, "Idle": {"clip": side.lower() + "idle"}, "Active": {"clip": side.lower() + "active"}},
            "any": [{"state": state, "when": when, "over": 0.12} for state, when in
                    (("Active", active), ("Idle", f"{idle}, !{active}"), ("Empty", f"!{idle}, !{active}"))]}


write("Player/Arms.animator", {
    "parameters": {"ArcheryCharge": 0.0, "ResetToIdle": "trigger", **dict.fromkeys(ONCE, "trigger"), **dict.fromkeys(HELD, False),
                   **{f"Shield{side}{pose}": False for side in ("Left", "Right") for pose in ("Idle", "Active")}},
    "layers": [{"name": "Base", "start": "Idle",
                "states": {"Idle": {"clip": "idle", "to": [{"state": flag, "when": flag, "over": 0.1} for flag in HELD]},
                           **{flag: held(flag) for flag in HELD},
                           **{name: {"clip": move, "to": [{"state": "Idle", "after": 1, "over": 0.06}]} for name, move in ONCE.items()}},
                "any": [{"state": "Idle", "when": "ResetToIdle", "over": 0.1}]
                + [{"state": name, "when": name, "over": 0.04} for name in ONCE]},
               shield_layer("Left"), shield_layer("Right")],
    "clips": CLIPS})


SHADES = {"front": 255, "back": 170, "right": 205, "left": 205, "top": 200, "bottom": 225}


def limb(body, part, coat, name, centre, fist=False):
    """One of the body's boxes alone, with its place in the same picture, and shaded since it is so near."""
    source = next(box for box in body.parts[part]["boxes"] if box.coat == coat)
    alone = Model(name, body.folder)
    alone.part(name)
    alone.sizes[name] = body.sizes[body.parts[part]["picture"]]
    alone.box("Rig", source.size, (0, centre, 0), coat, source.grow).corner = source.corner
    if fist:
        width, _, depth = source.pixels()
        palm = width + 0.9
        knuckles = [((palm / 4 - 0.2, 2.2, depth), ((i - 1.5) * palm / 4, -3.6 - (i in (1, 2)) * 0.3, 0)) for i in range(4)]
        for size, at in (((palm, 4.4, depth + 0.9), (0, -1, 0)), *knuckles, ((1.8, 2.8, 3), (-palm / 2 - 0.8, -1.4, 1.2))):
            finger = alone.box("Rig", size, at, coat)
            # All its sides show the skin at the arm's end.
            finger.corner, finger.sides = source.corner, lambda: dict.fromkeys(SIDES, (depth + 1, depth + 18, 4, 2))
    mesh, _ = alone.mesh(name)
    colours = [n for _ in alone.parts[name]["boxes"] for side in SIDES for n in (0, SHADES[side], SHADES[side], 255) * 4]
    write(f"{body.folder}/{name}.mesh", {**{key: mesh[key] for key in ("vertices", "uv", "triangles")}, "colors": colours})
    return f"{body.folder}/{name}"


for name, body in BODIES.items():
    skin, sleeve = limb(body, name, "arm", "Arm", 7.5, fist=True), limb(body, "Chestplate", "shoulder", "Sleeve", 12)
    write(skin + ".material", {"shader": "Hand", "values": {"_MainTex": f"{body.folder}/{name}"}})

    def arm(side, angles):
        return node("Arm" + side, drawn(skin, skin), turn=angles, scale=(0.64, 1.0, 0.62),
                    children=[node("Sleeve" + side, drawn(sleeve, body.folder + "/ArmorLeather"))])

    right = node("HandR", at=RIGHT, children=[
        arm("R", (-118, -20, 0)), node("Holder", at=(0, 0.04, 0.02), turn=GRIP, scale=GRIP_SCALE, children=[held_item()]),
        bow(at=(-0.02, 0.14, 0.04), turn=(-6, 150, 8)), crossbow(at=(-0.03, 0.04, 0.06), turn=(-14, -12, 14))])
    left = node("HandL", at=LEFT, children=[
        arm("L", (-122, 28, 0)), *left_hand_loads((0, 150, 0)),
        node("Shield", drawn("Models/Shield", "Materials/Tools/Shield"), at=(0, 0.04, 0.16), scale=(2.7, 2.7, 1.2))])
    controller = {"type": "FPHandController", **hand_fields("Holder"), "HandItemRenderer": "Item", "ParticleManager": "Flame",
                  "HandAnimator": ".", "LeftHand": "ArmL", "RightHand": "ArmR", "LeftArmor": "SleeveL", "RightArmor": "SleeveR",
                  "BobbingShiftFactor": -18, "HandItemToolLocalPos": [0, 0.1, 0], "TridentLocalPos": [0, -0.16, 0]}
    write(f"Player/{name}Hand.json", on_layer(node(
        name + "Hand", {"type": "Animator", "controller": "Player/Arms", "alwaysAnimate": True}, controller,
        children=[node("Eye", at=(0, 1.6, 0), children=[right, left])]), "Hand"))
