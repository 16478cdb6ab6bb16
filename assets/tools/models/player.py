"""The player's body with clothes, hair and armour, each a part of its own; skins are pictures over the same layout."""
import json
from copy import deepcopy

from modelling import Coat, shift, turn, write
from models.humanoid import fall, figure, humanoid, legs, limbs
from pixels import ASSETS, rgb
from rigs import DRAW, bow, crossbow, curves, drawn, find, hand_fields, held_item, left_hand_loads, node, on_layer, place

SKIN = "#e0a880"
BODIES, FIRST_SKINS = {}, {}


def face(iris, brow, lips, skin=SKIN):
    shaded = lambda *factors: "#%02x%02x%02x" % tuple(int(n) for n in rgb(skin) * factors)
    head = Coat(skin, "skin", 0.9)
    head.draw("front", (3, 5), "bbb ... wdd wid wii", {"b": brow, "w": "#fbf5ee", "i": iris, "d": "#2e2428"}, mirror=True)
    head.draw("front", (2, 11), "rr", {"r": shaded(1, 0.88, 0.92)}, mirror=True)
    head.draw("front", (7, 10), "n", {"n": shaded(0.9, 0.83, 0.8)}, mirror=True)
    head.draw("front", (5, 12), "m.. .mm", {"m": lips}, mirror=True)
    return head


def armour(colour, trim, grain):
    inks = {"t": trim, "s": "#f6f0dc"}

    def piece(rows=""):
        """The same rows of seams and studs on all four sides."""
        coat = Coat(colour, grain).dip(trim, 1)
        for side in ("front", "back", "left", "right"):
            coat.draw(side, (0, 0), rows, inks, mirror=True)
        return coat
    return {"plate": piece(), "crest": Coat(trim, grain), "cap": piece(". . .s..s..s"),
            "shoulder": piece(". . .s.. . tttt"), "boot": piece("ttttt .s"),
            "greave": piece(". " * 8 + ".ttt t..s t... .ttt"),
            "breast": piece("....tttt ....t... .s...ttt . .......t .......t .......t .t.....t ..ttttt. . . tttttttt .s . tttttttt .s")}


def body(name, arm, build, coats, hair, hair_colour):
    folder = "Player/" + name
    model = humanoid(name, folder, arm, build)
    model.part(name)
    figure(model, arm, build)
    for part, coat, grow in (("Helmet", "plate", 1.3), ("Chestplate", "plate", 1.15), ("Leggings", "plate", 0.75),
                             ("Boots", "plate", 1.2)):
        model.part(part, "Armor", active=False)
        if part == "Helmet":
            model.box("Head", (16, 4, 16), (0, 14.2, 0), "cap", grow)
            model.box("Head", (16, 8, 8), (0, 7, -4), coat, grow - 0.15)
            for way in (1, -1):
                model.box("Head", (1, 7, 5), (way * 7.5, 7.6, 4.6), coat, grow - 0.3)
            model.box("Head", (2, 4, 1), (0, 9.4, 8.6), "crest")
            model.box("Head", (2, 2, 17), (0, 18.2, 0), "crest")
        elif part == "Chestplate":
            model.box("Body", (build, 19, 9), (0, 10.5, 0), "breast", grow)
            for side, way in (("R", 1), ("L", -1)):
                model.box("Arm" + side, (arm, 8, arm), (0, -1.5, 0), "shoulder", grow)
        elif part == "Leggings":
            model.box("Body", (build, 5, 9), (0, 1.5, 0), coat, grow)
            limbs(model, None, "greave", grow)
        else:
            for side in "RL":
                model.box("Shin" + side, (8, 7, 9), (0, -7.2, 0.6), "boot", grow)
    model.part("Quiver", "Gear", active=False)
    model.box("Body", (6, 14, 5), (3, 12, -7), "leather")
    model.box("Body", (5, 4, 4), (3, 20.5, -7), "feathers")
    model.part("Hair", "Hair")
    hair(model)
    model.part("Shirt", "Clothes")
    model.box("Body", (build, 17, 9), (0, 11.6, 0), "shirt", 0.45)
    for side in "RL":
        model.box("Arm" + side, (arm, 9, arm), (0, -2, 0), "sleeve", 0.45)
    model.part("Pants", "Clothes")
    model.box("Body", (build, 4, 9), (0, 1.4, 0), "belt", 0.4)
    limbs(model, None, "pants", 0.35)
    model.part("Socks", "Clothes")
    for side in "RL":
        model.box("Shin" + side, (8, 4, 8), (0, -5, 0), "socks", 0.55)
    model.part("Shoes", "Clothes")
    for side in "RL":
        model.box("Shin" + side, (8, 5, 9), (0, -8.4, 0.6), "shoes", 0.7)

    model.paint(coats)
    model.paint({"hair": Coat("#cfcfcf", "hair", 1.3, 0.3)}, "Hair", tint=hair_colour)
    model.paint({"shirt": coats["shirt"], "sleeve": coats["sleeve"], "belt": coats["belt"], "pants": coats["pants"],
                 "socks": Coat("#e8e0cf", "cloth"), "shoes": Coat("#6b4630", "skin").dip("#3b2a22", 1)}, "Clothes")
    model.paint({"leather": Coat("#7c4b2b", "cloth").dip("#c39a52", 2, end="top"), "feathers": Coat("#e9e4d8", "hair")}, "Gear")
    for metal, colour, trim, grain in (("Leather", "#8d5a35", "#6a4128", "cloth"), ("Iron", "#c3c8cf", "#8d939d", "plate"),
                                       ("Golden", "#f0c445", "#bb8a24", "plate"), ("Diamond", "#58d2cf", "#2a9aa6", "plate")):
        model.paint(armour(colour, trim, grain), "Armor", "Armor" + metal)
    for part in model.parts.values():
        if part["picture"] == "Armor":
            part["material"] = folder + "/ArmorLeather"
    movements(model)
    model.build(STATES, name, root=(0, 0, 0))
    equip(model, hides_hair=hair is boy_hair)
    preview(model)
    BODIES[name], FIRST_SKINS[name] = model, (hair_colour, coats)


def shield():
    return node("Shield", drawn("Models/Shield", "Materials/Tools/Shield"), at=(-0.17, -0.14, 0), turn=(0, 90, 0), scale=(3.1, 3.1, 1.4))


def preview(model):
    """The figure of the armour page."""
    figure = json.loads((ASSETS / model.folder / (model.name + ".json")).read_text())
    find(figure, "ForearmL")["children"] = [shield()]
    figure["components"].append({
        "type": "PlayerModelContainer", "armorBoots": "Boots", "armorChest": "Chestplate", "armorHelmet": "Helmet",
        "armorPants": "Leggings", "armorShield": "Shield", "body": model.name, "hair": "Hair",
        "clothes": ["Shirt", "Pants", "Socks", "Shoes"]})
    write(f"Player/Preview{model.name}.json", {**figure, "name": "Preview" + model.name})


def equip(model, hides_hair):
    """The templates that the game plays with, of the local player and of the others: the model below a root at the body's
    position, with all that hands hold."""
    figure = {**json.loads((ASSETS / model.folder / (model.name + ".json")).read_text()), "name": "Model"}
    figure["components"][0]["position"] = [0, -0.5, 0]
    fist = (0, -0.29, 0)
    find(figure, "ForearmR")["children"] = [
        node("HandHolderR", at=(0, -0.24, 0.17), turn=(0, 90, 50), scale=1.45,
             children=[node("IconHolder", at=(0.03, 0.07, 0), turn=(0, 0, -58))]),
        bow(at=fist, turn=(-90, 0, 0), scale=1.2),
        crossbow(at=fist, turn=(90, 0, 0))]
    find(figure, "ForearmL")["children"] = [
        node("HandHolderL", at=fist, children=left_hand_loads((-90, 0, 0))), shield()]
    # The eyes stay out of the model, so that no stride shakes the view. In flight the game draws them back by half a
    # block, which would be inside the wall behind: their mount is shallow.
    eyes = node("EyeMount", at=(0, 1.08, 0), scale=(1, 1, 0.1), children=[node("Eyes")])
    parts = ("HandHolderR", "HandHolderL", "Shield", "Quiver", "Helmet", "Chestplate", "Leggings", "Boots", "Hair", "Shirt",
             "Pants", "Socks", "Shoes")
    view = {"Head": "Eyes", "HeadController": "Model", "Allbody": model.name,
            "Gender": int(hides_hair), **{part: part for part in parts},
            **{metal: f"{model.folder}/Armor{metal}" for metal in ("Leather", "Iron", "Golden", "Diamond")}}
    hand = {"type": "TPHandController", **hand_fields("HandHolderR"), "IconHolder": "IconHolder"}

    own = {**figure, "components": [*figure["components"], {"type": "HeadController"}]}
    write(f"Player/Player{model.name}.json", on_layer(node(
        "Player" + model.name, {"type": "PlayerGo", "Id": "Player", **view}, hand, children=[own, eyes]), "Player"))

    other = {**deepcopy(figure), "components": [*figure["components"], {"type": "HeadControllerDummy"}]}
    find(other, "HandHolderR")["children"].append(held_item())
    signs = [{"name": name, "template": "UI/" + template, "components": [{"type": "RectTransform", "position": [0, height, 0]}]}
             for name, template, height in (("NickName", "Hud/NickName", 1.68), ("Speech", "Chat/Speech", 2.15))]
    kind = "Spectator" + model.name
    write(f"Mobs/{kind}.json", on_layer(node(
        kind, {"type": "SpectatorGO", "Id": kind, **view, "Hand": ".", "NickName": "NickName", "Speech": "Speech"},
        {**hand, "HandItemRenderer": "Item", "ParticleManager": "Flame"}, children=[other, eyes, *signs]), "Entity"))


def boy_hair(model):
    model.box("Head", (16, 5, 16), (0, 14, 0), "hair", 0.7)
    model.box("Head", (16, 7, 4), (0, 8, -6.2), "hair", 0.65)
    for way in (1, -1):
        model.box("Head", (2, 5, 11), (way * 7.2, 9.2, -2.4), "hair", 0.6)
    model.box("Head", (9, 2, 2), (-3, 10.6, 7.4), "hair", 0.6)
    model.box("Head", (7, 3, 9), (2, 17.4, 2), "hair")


def girl_hair(model):
    model.box("Head", (16, 5, 16), (0, 14, 0), "hair", 0.7)
    model.box("Head", (16, 17, 4), (0, 3, -6.4), "hair", 0.65)
    for way in (1, -1):
        model.box("Head", (2, 13, 8), (way * 7.3, 5, -3.2), "hair", 0.6)
        model.box("Head", (2, 7, 2), (way * 7.3, 8, 6.2), "hair", 0.6)
    model.box("Head", (12, 2, 2), (2, 10.8, 7.4), "hair", 0.6)


# ---- movements

def hold(model, name, length=1, loop=True, **moves):
    """A pose or movement of the arms alone."""
    model.clip(name, length, loop, **moves)


def movements(model):
    idle = {"ArmR": turn(x=[-2, 2, -2], z=[3, 5, 3]), "ArmL": turn(x=[2, -2, 2], z=[-3, -5, -3]),
            "ForearmR": turn(x=-8), "ForearmL": turn(x=-8)}
    stand = {"LegR": turn(x=0), "LegL": turn(x=0), "ShinR": turn(x=0), "ShinL": turn(x=0)}
    sit = {"LegR": turn(x=-82, y=12), "LegL": turn(x=-82, y=-12), "ShinR": turn(x=70), "ShinL": turn(x=70)}

    def arms(amount, bend=-20):
        return {"ArmR": turn(x=[amount, -amount, amount], z=4), "ArmL": turn(x=[-amount, amount, -amount], z=-4),
                "ForearmR": turn(x=[bend * 0.6, bend * 1.5, bend * 0.6]), "ForearmL": turn(x=[bend * 1.5, bend * 0.6, bend * 1.5])}
    model.clip("idle", 3, True, Body=shift(y=[0, 0.25, 0]), **idle, **stand)
    model.clip("walk", 0.72, True, Body=[turn(x=3, y=[5, -5, 5]), shift(y=[0, 1, 0, 1, 0])], **arms(32), **legs(34, 42))
    model.clip("run", 0.52, True, Body=[turn(x=13, y=[8, -8, 8]), shift(y=[0, 2.2, 0, 2.2, 0])], **arms(55, -60), **legs(52, 78))
    model.clip("sneak", 1.0, True, Body=[turn(x=28, y=[3, -3, 3]), shift(y=-3, z=-2)], **arms(18),
               LegR=turn(x=[-34, -6, -34]), LegL=turn(x=[-6, -34, -6]), ShinR=turn(x=[38, 30, 38]), ShinL=turn(x=[30, 38, 30]))
    model.clip("bowwalk", 0.9, True, Body=shift(y=[0, 0.6, 0, 0.6, 0]), **idle, **legs(20, 28))
    # Upright: the game lays the model flat.
    model.clip("fly", 1.4, True, Head=turn(x=-55), LegR=turn(x=[4, -4, 4]), LegL=turn(x=[-4, 4, -4]),
               ShinR=turn(x=6), ShinL=turn(x=6), ArmR=turn(x=[-168, -160, -168], z=6), ArmL=turn(x=12, z=-10),
               ForearmR=turn(x=0), ForearmL=turn(x=-8))
    model.clip("hover", 2.2, True, Body=shift(y=[0, 1.5, 0]), ArmR=turn(x=-6, z=[14, 22, 14]), ArmL=turn(x=-6, z=[-14, -22, -14]),
               ForearmR=turn(x=-14), ForearmL=turn(x=-14), LegR=turn(x=[-8, -2, -8]), LegL=turn(x=[2, 8, 2]), ShinR=turn(x=16), ShinL=turn(x=8))
    model.clip("jump", 0.5, Body=turn(x=6), LegR=turn(x=[0, -46, -38]), LegL=turn(x=[0, 14, 10]), ShinR=turn(x=[0, 58, 46]),
               ShinL=turn(x=[0, 22, 14]), ArmR=turn(x=[0, 24, 16], z=8), ArmL=turn(x=[0, -46, -34], z=-8))
    model.clip("ride", 1.2, True, Rig=shift(y=-14), Body=turn(x=[2, 5, 2]), ArmR=turn(x=-42, z=-6), ArmL=turn(x=-42, z=6),
               ForearmR=turn(x=-26), ForearmL=turn(x=-26), LegR=turn(x=-58, z=30), LegL=turn(x=-58, z=-30), ShinR=turn(x=52), ShinL=turn(x=52))
    model.clip("sit", 2, True, Rig=shift(y=-18), Body=turn(x=[0, 1, 0]), **idle, **sit)
    for name, right, left in (("row", 1, 1), ("rowleft", 0, 1), ("rowright", 1, 0)):
        stroke = lambda works: turn(x=[-35, -85, -60, -35] if works else -45)
        model.clip(name, 0.9, True, Rig=shift(y=-18), Body=turn(x=[-6, 10, 2, -6]), ArmR=stroke(right), ArmL=stroke(left),
                   ForearmR=turn(x=-30), ForearmL=turn(x=-30), **sit)
    fall(model, "death")

    hold(model, "dig", 0.34, ArmR=turn(x=[-30, -92, -30], y=[0, -14, 0]), ForearmR=turn(x=[-40, -8, -40]))
    hold(model, "attack", 0.3, False, ArmR=turn(x={0: -60, 0.35: -125, 0.65: -25, 1: -10}, y={0: 0, 0.35: 22, 0.65: -34, 1: 0}),
         ForearmR=turn(x={0: -20, 0.35: -45, 0.65: -4, 1: -10}))
    hold(model, "put", 0.28, False, ArmR=turn(x=[-10, -72, -10]), ForearmR=turn(x=[-10, -24, -10]))
    hold(model, "eat", 0.3, ArmR=turn(x=[-62, -68, -62], y=-30), ForearmR=turn(x=[-88, -96, -88]))
    model.clips["eat"]["curves"] += curves(HandHolderR=[place(-0.04, -0.2, -0.16), turn(0, 90, 178)])
    hold(model, "bow", 1, False, ArmR=turn(x=[-74, -88], y=-16), ForearmR=turn(x=0), ArmL=turn(x=[-74, -88], y=[52, 30]),
         ForearmL=turn(x=-6, z=[10, 64]))
    model.clips["bow"]["curves"] += curves(String=DRAW)
    hold(model, "trident", 0.4, False, ArmR=turn(x=[-40, -160], z=[0, -16]), ForearmR=turn(x=[-10, -4]))
    model.clips["trident"]["curves"] += curves(HandHolderR=turn(0, 90, 96))
    hold(model, "crossbowload", 1.2, False, events=[(0.3, "CrossbowArrowAnimationEvent")],
         ArmL=turn(x=-44, y=28), ForearmL=turn(x=-40), ArmR=turn(x=[-40, -30, -40], y=-24), ForearmR=turn(x=[-40, -84, -40]))
    hold(model, "crossbowshoot", 0.35, False, ArmR=turn(x={0: -88, 0.2: -102, 1: -86}, y=-12), ForearmR=turn(x=-4), ArmL=turn(x=-74, y=30), ForearmL=turn(x=-24))
    hold(model, "shieldleft", ArmL=turn(x=-72, y=16), ForearmL=turn(z=70))
    hold(model, "shieldright", ArmR=turn(x=-72, y=-16), ForearmR=turn(z=-70))
    model.clips["shieldright"]["curves"] += curves(HandHolderR=place(0.17, -0.16, 0))


MOVES = {"Idle": (0, "idle"), "WalkWithBow": (1, "bowwalk"), "Sneak": (2, "sneak"), "Walk": (3, "walk"), "Run": (4, "run"),
         "FlyMove": (5, "fly"), "FlyIdle": (6, "hover"), "Death": (10, "death"), "OnHorse": (20, "ride"), "InMinecart": (30, "sit"),
         "InBoatIdle": (40, "sit"), "InBoatLeft": (41, "rowleft"), "InBoatRight": (42, "rowright"), "InBoatRun": (43, "row"),
         "OnPig": (50, "ride")}
FLAGS = ("Dig", "Eat", "ArcheryEnabled", "ArcheryWithShieldIdle", "ArcheryWithShieldActive", "Jump", "TridentEnabled",
         "ShieldLeft", "ShieldRight", "CrossbowLoading")


def while_set(flag, clip, **more):
    return flag, {"clip": clip, "to": [{"state": "Empty", "when": "!" + flag, "over": 0.12}], **more}


def once(clip):
    return {"clip": clip, "to": [{"state": "Empty", "after": 1, "over": 0.1}]}


ACTIONS = dict([while_set("Dig", "dig"), while_set("Eat", "eat"), while_set("TridentEnabled", "trident"),
                while_set("CrossbowLoading", "crossbowload"),
                *(while_set(flag, "bow", timeBy="ArcheryCharge", tag="Charge")
                  for flag in ("ArcheryEnabled", "ArcheryWithShieldIdle", "ArcheryWithShieldActive"))])
STATES = {
    "parameters": {"MoveState": 0, "SpeedMultiplier": 1.0, "ArcheryCharge": 0.0, "Attack": "trigger", "PutBlock": "trigger",
                   "CrossbowShoot": "trigger", **{flag: False for flag in FLAGS}},
    "layers": [
        {"name": "Base", "start": "Idle",
         "states": {**{name: {"clip": clip, "speedBy": "SpeedMultiplier"} if name in ("Walk", "Run", "Sneak", "WalkWithBow")
                       else {"clip": clip} for name, (_, clip) in MOVES.items()}, "Jump": {"clip": "jump"}},
         "any": [{"state": name, "when": f"MoveState == {number}" + (", !Jump" if number in (0, 1, 2, 3, 4) else ""),
                  "over": 0.14} for name, (number, _) in MOVES.items()]
         + [{"state": "Jump", "when": "Jump, MoveState < 5", "over": 0.08}]},
        {"name": "ShieldLayer", "start": "Empty",
         "states": {"Empty": {}, **dict([while_set("ShieldLeft", "shieldleft"), while_set("ShieldRight", "shieldright")])},
         "any": [{"state": flag, "when": flag, "over": 0.12} for flag in ("ShieldLeft", "ShieldRight")]},
        {"name": "Hands", "start": "Empty",
         "states": {"Empty": {"to": [{"state": flag, "when": flag, "over": 0.1} for flag in ACTIONS]}, **ACTIONS,
                    "Attack": once("attack"), "PutBlock": once("put"), "CrossbowShoot": once("crossbowshoot")},
         "any": [{"state": name, "when": name, "over": 0.05} for name in ("Attack", "PutBlock", "CrossbowShoot")]}]}


def coats(iris, brow, lips, shirt, pants, sleeve=None):
    skin = Coat(SKIN, "skin", 0.9)
    return {"head": face(iris, brow, lips), "chest": Coat(SKIN, "skin", 0.9).dip("#d8d2c6", 7), "arm": skin,
            "leg": Coat(SKIN, "skin", 0.9).dip("#d8d2c6", 6, end="top"),
            "shirt": shirt, "sleeve": sleeve or shirt, "belt": Coat("#5a3b28", "cloth").draw("front", (6, 1), "gg gg", {"g": "#e6b94a"}, mirror=True),
            "pants": pants}


VEST = ("vvvvv..c " + "vvvvvv.. " * 3 + "vvvvvvvv " * 12).strip()
body("Boy", 7, 16, coats("#5b8f3d", "#8f6a34", "#b8735a",
                         Coat("#efe4c8", "cloth").draw("front", (0, 0), VEST, {"v": "#a8402f", "c": "#c9b98e"}, mirror=True)
                         .draw("back", (0, 0), "vvvvvvvv " * 16, {"v": "#a8402f"}, mirror=True),
                         Coat("#4d5a3a", "cloth"), Coat("#efe4c8", "cloth").dip("#c9b98e", 1)), boy_hair, "#d9a94e")
body("Girl", 6, 14, coats("#6a5aa8", "#3d2c33", "#c9655f", Coat("#7b3f78", "cloth").dip("#f0c65a", 2),
                          Coat("#8d8272", "cloth")), girl_hair, "#4a2f38")
