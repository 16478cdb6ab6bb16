"""Wound in linen, with a collar of gold and turquoise and ends that trail."""
from creatures import Creature, blow, glow
from modelling import Coat, shift, turn
from models.humanoid import fall, jointed, legs

mummy = jointed(Creature("Mummy"), arm=6, build=15)
mummy.bone("Loose", (5, 52, -7), "Head")
linen = lambda slant=0.25: Coat("#dccb9c", "cloth", 1.4).bands("#9a8458", 4, slant=slant).patches("#c0aa78", 0.22, 2)
gold = Coat("#e2b23a", "plate").bands("#2aa6a0", 4, 2, along="x").dip("#e2b23a", 1)
mummy.lump("Head", (14, 15, 14), (0, 49.5, 0), linen().draw("front", (1, 5), "kkkkkk...... kkkkkkkkkkkk kkkkkkkkkkkk ......kkkkkk . . ...kkkkk ....kkkk", {"k": "#2c2220"}))
mummy.lump("Head", (16, 5, 16), (0, 58, 0), gold, bottom=0.92)
mummy.lump("Body", (15, 20, 9), (0, 32, 0), linen(-0.4), bottom=0.8)
mummy.lump("Body", (21, 6, 13), (0, 39.6, 0), gold, top=0.65)
mummy.lump("Body", (5, 13, 1), (0, 18, 4.8), Coat("#2aa6a0", "cloth").dip("#e2b23a", 2), bottom=0.6)
mummy.lump("Arm", (6, 22, 6), (10.5, 30.5, 0), linen().dip("#5a4636", 3), bend="Forearm")
mummy.lump("Leg", (7, 22, 7), (4, 11, 0), linen(-0.3), bend="Shin", bottom=0.85)
mummy.rod("Loose", [(5, 52, -7), (7, 44, -10), (6, 34, -10)], [3, 3, 2], linen(), flat=0.2)
mummy.lump("Forearm", (0.6, 3, 11), (11, 25, -8), linen(), (12, 0, 0))
mummy.lights()
mummy.lump("Head", (3, 2, 1), (3, 50.6, 7), glow("#5af0d8"))
mummy.lump("Head", (2, 2, 1), (-3, 49.6, 7), glow("#5af0d8"))

mummy.move("idle", 4, True, Body=turn(z=[-2, 2, -2]), Head=turn(z=[-6, -9, -6]), Arm=turn(x=-35, y=-25), Forearm=turn(x=-75, z=-40), Loose=turn(z=[-8, 8, -8]))
mummy.move("walk", 1.25, True, Body=[turn(x=4, y=[-10, 10, -10], z=[7, -7, 7]), shift(y=[0, 1, 0, 1, 0])], Head=turn(z=-8),
           ArmR=turn(x=[-95, -85, -95]), ArmL=turn(x=[-80, -92, -80]), Loose=turn(x=[15, 40, 15, 40, 15]), **legs(24, 10))
mummy.move("attack", 0.8, Body=turn(x=blow(4, -14, 24)), Arm=turn(x=blow(-80, -170, -55), y=blow(0, 0, -14), z=blow(0, 28, 0)), LegR=turn(x=blow(0, 6, -20)))
fall(mummy)
mummy.finish()
