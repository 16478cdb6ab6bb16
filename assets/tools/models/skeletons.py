"""The rattlebow, a hooded archer of bare bones, and the cinder knight, whose burnt ones still glow inside its armour."""
from creatures import INK, Creature, blow, glow
from modelling import Coat, shift, swing, turn
from models.humanoid import fall, jointed, legs


def frame(kind, colour, light):
    body = jointed(Creature(kind), arm=4, build=14)
    bone = Coat(colour, rough=1.4)
    skull = Coat(colour).draw("front", (1, 3), "kkkk. kkkk. kkkk. .kk.. .....k", INK, mirror=True)
    body.lump("Head", (13, 10, 12), (0, 51, 1), skull)
    body.lump("Head", (9, 4, 9), (0, 44.2, 2.4), Coat(colour).draw("front", (0, 0), ".k.k.k.k. kkkkkkkkk .k.k.k.k.", INK))
    body.lump("Body", (3, 21, 3), (0, 33, -2), Coat(colour).bands("#6a6258", 3))
    for y, width in ((37, 13), (33.4, 12), (29.8, 9)):
        body.lump("Body", (width, 2, 8), (0, y, 0.5), bone, front=(0.7, 1, 1))
    body.lump("Body", (11, 4, 6), (0, 23, 0), bone, bottom=0.7)
    body.rod("Arm", [(9, 40, 0), (9, 30, 0)], [3.5, 2.5], bone)
    body.rod("Forearm", [(9, 30, 0), (9, 22, 0)], [3.5, 2.5], bone)
    body.lump("Forearm", (4, 4, 4), (9, 20, 0), bone)
    body.rod("Leg", [(4, 22, 0), (4, 12, 0)], [4, 3], bone)
    body.rod("Shin", [(4, 11.5, 0), (4, 2, 0)], [4.5, 2.5], bone)
    body.lump("Shin", (5, 2, 8), (4, 1, 1.6), bone)
    body.lights()
    body.pair("Head", (2, 2, 1), (3.4, 51.4, 7), glow(light))
    body.back_to(kind)
    fall(body)
    return body


archer = frame("Skeleton", "#e4dcc2", "#7fe8ff")
hood = Coat("#35508a", "cloth").dip("#263a66", 2, ragged=3)
archer.lump("Head", (16, 4, 16), (0, 57.4, 1), hood, top=0.7)
archer.pair("Head", (2, 13, 14), (7.2, 49, 0), hood)
archer.lump("Head", (14, 13, 3), (0, 49, -6), hood)
archer.rod("Head", [(0, 56, -5), (0, 54, -12), (0, 47, -14)], [7, 4, 1], hood)
archer.lump("Body", (23, 5, 12), (0, 40.6, -0.5), hood, top=0.65)
archer.lump("Body", (17, 21, 1), (0, 29, -6.4), hood, (7, 0, 0), top=0.85)
archer.lump("Body", (5, 16, 4), (3, 35, -9), Coat("#7a4a28", "cloth").bands("#c79a54", 7, start=1), (0, 0, -22))
archer.lump("Body", (4, 5, 3), (7, 44.6, -9), Coat("#c8402f", "hair"), (0, 0, -22), bottom=0.5)
archer.part("bow")
archer.rod("ForearmL", [(-9, 25, -15), (-9, 20, -9), (-9, 18.5, 0), (-9, 20, 9), (-9, 25, 15)], [1.5, 2, 2.6, 2, 1.2], Coat("#8a5a2c"))
archer.lump("ForearmL", (0.5, 0.5, 30), (-9, 25, 0), Coat("#f0ead8"))
archer.part("arrow")
archer.lump("ForearmL", (1, 18, 1), (-7.4, 21, 1), Coat("#c9a86a").dip("#c8402f", 4, end="top"))
archer.lump("ForearmL", (2.5, 4, 2.5), (-7.4, 10, 1), Coat("#aab3bc"), bottom=0.1)
CARRY = dict(ArmL=turn(x=-16), ForearmL=turn(x=-30))
archer.move("idle", 3, True, Body=turn(x=[2, 4, 2]), Head=turn(y=[0, 24, 24, -24, -24, 0], z=[0, 5, 0]), ArmR=turn(z=[4, 7, 4]), **CARRY)
archer.move("walk", 0.9, True, Body=[turn(x=5, y=[-6, 6, -6]), shift(y=[0, 1, 0, 1, 0])], Head=turn(z=[4, -4, 4]), ArmR=swing(28),
            ForearmR=turn(x=-20), **CARRY, **legs(30, 42))
archer.move("attack", 1.3, Body=turn(y={0: 0, 0.2: 40, 0.7: 40, 1: 0}), Head=turn(y={0: 0, 0.2: -40, 0.7: -40, 1: 0}),
            ArmL=turn(x={0: -16, 0.2: -90, 0.7: -90, 1: -16}, y={0: 0, 0.2: -36, 0.7: -36, 1: 0}), ForearmL=turn(x={0: -30, 0.2: 0, 0.7: 0, 1: -30}),
            ArmR=turn(x={0: 0, 0.2: -90, 0.7: -90, 1: 0}, y={0: 0, 0.2: -70, 0.48: -15, 0.54: 20, 1: 0}),
            ForearmR=turn(z={0: 0, 0.2: -10, 0.48: -110, 0.54: -70, 1: 0}), LegL=turn(x=[0, -14, -14, 0]), LegR=turn(x=[0, 12, 12, 0]))
archer.finish()

knight = frame("BlackSkeleton", "#48424a", "#ffb03a")
iron = Coat("#6a4038", "plate").dip("#b0703c", 1)
knight.lump("Head", (15, 6, 14), (0, 56.4, 1), iron, top=0.7)
knight.pair("Head", (2, 9, 9), (7, 49, -1), iron)
knight.rod("Head", [(6, 56, 1), (12, 58, 1), (12, 66, 3)], [4, 3, 0.6], Coat("#cdbf9f"), pair=True)
knight.lump("Arm", (9, 6, 10), (10, 41, 0), iron, (0, 0, -16), top=0.6)
knight.lump("Body", (15, 10, 10), (0, 20, 0), Coat("#7e2622", "cloth").bands("#48191a", 4, along="x").dip("#2c2428", 2, end="top"), top=0.75)
knight.lump("Shin", (6, 8, 6), (4, 7, 0.4), iron, bottom=0.8)
knight.lump("ForearmR", (2, 9, 2), (9, 20, 3.4), iron)
knight.lump("ForearmR", (1.5, 5, 22), (9, 20, 15), Coat("#3a363e", "plate"), front=(1, 0.6, 1))
knight.rod("ForearmR", [(9, 20, 3), (9, 20, -5)], [2, 2], iron)
knight.back_to("Lights")
knight.lump("Body", (6, 8, 4), (0, 33.4, 1), glow("#ff7a22"), bottom=0.5)
knight.lump("ForearmR", (1, 1.5, 21), (9, 17.6, 15), glow("#ff7a22"), (-2.6, 0, 0))
GUARD = dict(ArmR=turn(x=-12, z=8), ForearmR=turn(x=-28))
knight.move("idle", 3, True, Body=turn(x=[3, 6, 3]), Head=turn(y=[0, 16, 0, -16, 0]), ArmL=turn(z=-9), **GUARD)
knight.move("walk", 1.05, True, Body=[turn(x=7, y=[-7, 7, -7]), shift(y=[0, 1, 0, 1, 0])], ArmL=swing(-26), **GUARD, **legs(28, 38))
knight.move("attack", 0.8, Body=turn(x=blow(3, -10, 22), y=blow(0, 22, -18)), ArmR=turn(x=blow(-12, -135, -25), z=blow(8, 32, 0)),
            ForearmR=turn(x=blow(-28, -30, 5)), LegL=turn(x=blow(0, 0, -24)), LegR=turn(x=blow(0, 0, 16)))
knight.finish()
knight.also("BlackSkeleton", size=1.17)
