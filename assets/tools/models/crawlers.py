"""Those with many legs: the spider, the scorpion and the mantis, which is pink as an orchid."""
from creatures import INK, Creature, blow, glow
from modelling import Coat, shift, turn


def crawler(kind, height, legs, width, coat):
    """`legs`: hip, knee and foot of each on the right."""
    bug = Creature(kind)
    bug.bone("Body", (0, height, 0))
    for i, points in enumerate(legs):
        bug.joints(f"Leg{i}", points[0])
        bug.rod(f"Leg{i}", points, [width, width, width * 0.35], coat)
    return bug


def scuttle(bug, count, seconds, height, tail=-25, **more):
    """Every other leg is in the air. Dead, it lies on its back with its legs drawn in."""
    steps = {}
    for i in range(count):
        for side, way in (("R", 1), ("L", -1)):
            first = (i % 2 == 0) == (side == "R")
            reach, lift = way * (16 if first else -16), way * 16
            steps[f"Leg{i}{side}"] = turn(y=[reach, -reach, reach], z=[0, lift, 0, 0, 0] if first else [0, 0, 0, lift, 0])
    bug.move("walk", seconds, True, Body=shift(y=[0, 0.6, 0, 0.6, 0]), **steps, **more)
    bug.move("dead", 0.9, Rig=[turn(z={0: 0, 0.6: 180, 1: 180}), shift(y={0: 0, 0.3: height * 1.3, 0.6: height, 1: height})],
             Sting=turn(x=[0, -90, -90]), Chest=turn(x=[0, 62, 62]),
             Tail=turn(x=[0, tail, tail]), **{f"Leg{i}": turn(z=[0, 10, -45, -30, -48]) for i in range(count)})


PLUM, AMBER = "#4a2f5c", "#f0922c"
spider = crawler("Spider", 11, [[(5, 11, z), (15, 22, z * 1.2 + reach * 0.5), (24, 0, z * 1.2 + reach)] for z, reach in ((7, 16), (4, 5), (1, -6), (-2, -17))],
                 3, Coat("#3a2848", "fur").bands(AMBER, 11, 2, 1))
spider.bone("Head", (0, 11, 7), "Body")
spider.bone("Tail", (0, 13, -4), "Body")
spider.joints("Fang", (3, 9, 16), "Head")
spider.lump("Body", (13, 9, 13), (0, 11, 2), Coat(PLUM, "fur"), top=0.8)
spider.lump("Head", (13, 10, 9), (0, 12, 12), Coat("#5c3c70", "fur"))
MARK = ".........a ........aa ......aaa. ....aaa... . .........a .......aaa .....aaa.. . .........a ........aa"
spider.lump("Tail", (20, 9, 20), (0, 22.5, -14), Coat(PLUM, "fur").draw("top", (0, 4), MARK, {"a": AMBER}, mirror=True).dip(AMBER, 2, ragged=3), top=0.62)
spider.lump("Tail", (20, 10, 20), (0, 13, -14), Coat(PLUM, "fur"), bottom=0.62)
spider.rod("Fang", [(3, 9, 16), (3.6, 6, 19), (1.6, 2, 19)], [3, 2.5, 0.5], Coat("#efe6cc"))
spider.lights()
spider.pair("Head", (3, 3, 1), (2.3, 12.6, 16.5), glow("#b8f04a"))
spider.pair("Head", (1.5, 1.5, 1), (5.2, 15, 16.5), glow("#b8f04a"))
spider.move("idle", 2.6, True, Body=shift(y=[0, -0.8, 0]), Tail=turn(x=[0, 5, 0]), Fang=turn(z=[0, 14, 0, 14, 0, 0, 0]), Leg0R=turn(z=[0, 0, 0, 14, 0]))
spider.move("attack", 0.6, Rig=[turn(x=blow(0, -26, 4)), shift(y=blow(0, 6, 1), z=blow(0, -3, 9))], Fang=turn(z=blow(0, 45, -15)),
            Leg0=turn(x=blow(0, -50, -10), y=blow(0, -15, -25)), Tail=turn(x=blow(0, 24, 0)))
scuttle(spider, 4, 0.5, 25, Tail=turn(y=[4, -4, 4]))
spider.finish()

SHELL, SEAM = "#a8482a", "#5e2418"
scorpion = crawler("Scorpion", 6, [[(5, 6, z), (12, 10, z + reach * 0.5), (17, 0, z + reach)] for z, reach in ((4, 3), (0, -2), (-4, -7))], 2, Coat("#d08a44"))
scorpion.bone("Tail", (0, 7, -10), "Body")
scorpion.bone("Sting", (0, 24, -15), "Tail")
scorpion.joints("Arm", (5, 6, 9), "Body")
scorpion.joints("Claw", (11, 7, 20), "Arm")
shell = Coat(SHELL, "plate")
scorpion.lump("Body", (14, 7, 17), (0, 6.5, -3), Coat(SHELL).bands(SEAM, 4, along="z"), top=(0.75, 1, 1), back=0.7)
scorpion.lump("Body", (12, 6, 8), (0, 6.5, 9), shell, front=0.8)
ringed = Coat(SHELL).bands(SEAM, 4)
scorpion.rod("Tail", [(0, 7, -10), (0, 14, -17), (0, 24, -15)], [6, 5, 4], ringed)
scorpion.rod("Sting", [(0, 24, -15), (0, 28, -8)], [4, 3.5], ringed)
scorpion.lump("Sting", (6, 6, 6), (0, 27.5, -5), Coat("#e8c040"), (25, 0, 0), front=0.6)
scorpion.rod("Sting", [(0, 27, -3), (0, 22, 2)], [2.5, 0.3], Coat("#2c2024"))
scorpion.rod("Arm", [(5, 6, 9), (13, 7, 11), (12, 7, 16)], [3, 3, 3], shell)
scorpion.lump("Arm", (7, 5, 6), (12, 7, 18), shell)
scorpion.lump("Arm", (3, 4, 8), (14, 7, 24.5), Coat(SEAM), (0, -10, 0), front=0.3)
scorpion.lump("Claw", (3, 3, 6), (9.6, 7, 23.5), Coat(SEAM), front=0.3)
scorpion.lights()
scorpion.pair("Body", (2, 2, 1), (2.4, 7.4, 13), glow("#ffe060"))
scorpion.move("idle", 2.4, True, Tail=turn(z=[-6, 6, -6]), Sting=turn(x=[0, 10, 0]), Claw=turn(y=[0, -30, 0, 0, 0]))
scorpion.move("attack", 0.7, Body=[turn(x=blow(0, -6, 8)), shift(z=blow(0, -2, 5))], Tail=turn(x=blow(0, -24, 55)), Sting=turn(x=blow(0, -35, -5)),
              Arm=turn(x=blow(0, -25, 0), y=blow(0, 28, -8)), Claw=turn(y=blow(0, -45, 0)))
scuttle(scorpion, 3, 0.42, 11, -65, Tail=turn(z=[7, -7, 7]), Arm=turn(y=[4, -4, 4]))
scorpion.finish()

PETAL, PALE = "#eec4d8", "#fbf0ec"
mantis = crawler("Mantis", 16, [[(3, 16, z), (12, 22, z + reach * 0.5), (17, 0, z + reach)] for z, reach in ((1, 9), (-4, -12))], 2.5, Coat("#d878a4").bands("#fbf0ec", 9, 2))
mantis.bone("Chest", (0, 17, 1), "Body")
mantis.bone("Head", (0, 37, 7), "Chest")
mantis.joints("Wing", (2, 21, -1), "Body")
mantis.joints("Arm", (4, 32, 6), "Chest")
mantis.joints("Blade", (6, 33, 17), "Arm")
mantis.lump("Body", (10, 9, 26), (0, 17, -10), Coat(PALE).bands(PETAL, 4, along="z"), (8, 0, 0), back=0.45)
mantis.lump("Wing", (7, 1, 24), (3, 23, -12), Coat(PETAL, "hair").draw("top", (2, 14), ".p. pkp pkp .p.", INK | {"p": "#e85a9a"}), (8, -5, -18), back=0.4)
mantis.rod("Chest", [(0, 17, 1), (0, 32, 6), (0, 37, 7)], [5, 7, 3], Coat(PETAL))
mantis.lump("Head", (12, 9, 6), (0, 40, 9), Coat(PETAL).dip("#8a2c5c", 2), bottom=(0.3, 1, 0.8))
mantis.rod("Head", [(1.5, 44, 10), (4, 51, 11), (8, 53, 15)], [1, 1, 0.5], Coat("#8a2c5c"), pair=True)
mantis.rod("Arm", [(4, 32, 6), (6, 24, 10), (6, 33, 17)], [3, 3, 4], Coat(PETAL))
mantis.rod("Blade", [(6, 33, 17), (6, 26, 21), (6, 17, 19)], [2.5, 2.5, 0.4], Coat("#b02c6c").bands("#6e1c48", 3), flat=1.8)
mantis.lights()
mantis.pair("Head", (4, 5, 5), (6, 43, 10.4), glow("#c8f050").draw("front", (1, 1), "k k k", INK), tilt=(0, 0, -18))
mantis.move("idle", 3, True, Chest=turn(z=[-5, 5, -5]), Head=turn(z=[0, 22, 22, -18, 0]), Arm=turn(x=[0, -8, 0]))
mantis.move("attack", 0.7, Chest=turn(x=blow(0, -18, 32)), Arm=turn(x=blow(0, -75, -30), y=blow(0, 30, -6)), Blade=turn(x=blow(0, -70, -35)),
            Wing=turn(x=blow(0, 55, 20), y=blow(0, -40, -15)))
scuttle(mantis, 2, 0.55, 23, Chest=turn(x=[8, 12, 8, 12, 8]), Head=turn(x=-8))
mantis.finish()
