"""A mask of birch with antlers over a cloak of night-blue feathers, on a heron's legs. It carries what it takes before it."""
from creatures import INK, Creature, blow, glow
from modelling import Coat, creature_states, shift, swing, turn

shade = Creature("Enderman")
shade.bone("Body", (0, 42, 0))
shade.bone("Head", (0, 70, 2), "Body")
shade.joints("Arm", (11, 65, 1), "Body")
shade.joints("Forearm", (14, 47, 1), "Arm")
shade.joints("Leg", (4, 42, 0))
shade.joints("Shin", (5, 22, -5), "Leg")
shade.bone("Item.R", (0, 46, 19), None)
shade.bone("Item", (0, 46, 19), "Item.R")
feathers = lambda colour: Coat(colour, "hair", 1.3).dip("#4f9aa8", 2, ("front", "back", "left", "right"), ragged=5)
shade.lump("Body", (27, 14, 19), (0, 64, 0), feathers("#2c4470"), top=0.4)
shade.lump("Body", (22, 16, 16), (0, 52, -1), feathers("#25385e"), top=0.7)
shade.lump("Body", (19, 16, 14), (0, 39, -2), feathers("#1e2c4c"), (6, 0, 0), top=0.7)
shade.lump("Head", (13, 17, 10), (0, 78, 1), Coat("#1e2c4c", "hair"), top=0.8)
MASK = "...r.. ...r.. ...... .k.... .kkk.. .kkkk. ..kkk. ...... ..r... ..r... ..r... ...... .....k"
shade.lump("Head", (12, 12, 3), (0, 80.5, 7), Coat("#eee6d2").draw("front", (0, 0), MASK, INK | {"r": "#3f8a98"}, mirror=True))
shade.lump("Head", (12, 8, 3), (0, 70.5, 7), Coat("#eee6d2"), bottom=(0.15, 1, 1))
horn = Coat("#cdb88e")
shade.rod("Head", [(4, 85, 3), (11, 89, 2), (14, 98, 1)], [2.5, 2, 0.6], horn, pair=True)
shade.rod("Head", [(7, 87, 2.5), (6, 94, 4)], [1.6, 0.5], horn, pair=True)
shade.rod("Head", [(11, 89, 2), (18, 91, 3)], [1.6, 0.5], horn, pair=True)
twig = Coat("#a89c88").bands("#544c48", 7)
shade.rod("Arm", [(11, 65, 1), (14, 47, 1)], [3.5, 2.5], twig)
shade.rod("Forearm", [(14, 47, 1), (14, 32, 2)], [3, 2], twig)
for reach in (-3, 0.5, 4):
    shade.rod("Forearm", [(14, 32, 2), (13, 23, 2 + reach)], [1.8, 0.4], Coat("#eee6d2"))
shade.rod("Leg", [(4, 42, 0), (5, 22, -5)], [4.5, 3], twig)
shade.rod("Shin", [(5, 22, -5), (5, 1.5, 0)], [3.6, 2], twig)
shade.lump("Shin", (7, 2, 11), (5, 1, 3), twig, back=(0.3, 1, 1))
shade.lights()
shade.pair("Head", (2, 2, 1), (2.6, 81, 8.5), glow("#ffd24a"))


def strides(degrees):
    return dict(LegR=swing(-degrees), LegL=swing(degrees), ShinR=turn(x=[0, 0, 0, -degrees * 1.6, 0]), ShinL=turn(x=[0, -degrees * 1.6, 0, 0, 0]))


shade.move("idle", 5, True, Body=turn(x=[2, 5, 2], z=[-1.5, 1.5, -1.5]), Head=turn(z={0: 0, 0.3: 0, 0.35: 22, 0.6: 22, 0.65: 0, 1: 0}), Forearm=turn(x=[-8, -14, -8]))
shade.move("walk", 1.15, True, Body=[turn(x=7), shift(y=[0, 1.5, 0, 1.5, 0])], Head=shift(z=[2, -1, 2, -1, 2]), ArmR=swing(14), ArmL=swing(-14), **strides(24))
shade.move("run", 0.7, True, Body=[turn(x=28), shift(y=[-2, 1, -2, 1, -2])], Head=turn(x=-26), Arm=turn(x=[30, 38, 30], z=40), **strides(36))
shade.move("attack", 0.7, Body=turn(x=blow(10, -10, 38)), Head=turn(x=blow(-8, 14, -20)), Arm=turn(x=blow(0, -40, -85), z=blow(10, 115, -12)), Forearm=turn(x=blow(0, -30, -15)))
shade.move("dead", 1.2, Rig=[turn(x={0: 0, 0.3: 6, 0.75: 92, 1: 88}), shift(y=[0, -8, 8, 8], z=[0, -8, -36, -40])], Leg=turn(x=[0, 25, 0]), Shin=turn(x=[0, -60, 0]),
           Arm=turn(z=[0, 70, 50]), Head=turn(y=[0, 0, 70]))
shade.move("carry", 1, True, Arm=turn(x=-22, y=-16), Forearm=turn(x=-72, y=-10))
# The game moves the block 1.1 seconds after the reach began.
reach = lambda rest, there: {0: rest, 0.55: there, 0.72: there, 1: rest}
for name, bend, arms in (("low", 62, -62), ("middle", 30, -72), ("high", 4, -100)):
    shade.move(name, 1.5, Body=turn(x=reach(3, bend)), Arm=turn(x=reach(0, arms), y=reach(0, -12)), Head=turn(x=reach(0, -bend / 3)),
               **{"Item.R": shift(y=reach(0, 22 - bend * 0.85), z=reach(0, 14))})

states = creature_states(run=True)
states["parameters"] |= {"ItemInHand": 0, "PutTakeLevel": 0, "Take": "trigger", "Put": "trigger"}
table = states["layers"][0]["states"]
for level, name in ((1, "Low"), (2, "Middle"), (3, "High")):
    table[name] = {"clip": name.lower(), "to": [{"state": "Idle", "after": 1, "over": 0.2}]}
    states["layers"][0]["any"] += [{"state": name, "when": f"{act}, PutTakeLevel == {level}, !IsDead", "over": 0.15} for act in ("Take", "Put")]
states["layers"].append({"name": "Hands", "start": "Empty", "states": {
    "Empty": {"to": [{"state": "Carry", "when": "ItemInHand > 0, !IsDead", "over": 1.5}]},
    "Carry": {"clip": "carry", "to": [{"state": "Empty", "when": "ItemInHand == 0", "over": 1}, {"state": "Empty", "when": "IsDead", "over": 0.2}]}}})
shade.finish(states, empty_renderer="Item")
