"""The iron sentinel: a stove in plate armour, with a fire behind its grate, a chimney, and anvils for fists."""
from creatures import INK, Creature, blow, glow
from modelling import Coat, shift, swing, turn
from models.humanoid import legs

iron = Creature("IronGolem")
iron.bone("Body", (0, 30, 0))
iron.bone("Head", (0, 68, 3), "Body")
iron.joints("Arm", (21, 62, 0), "Body")
iron.joints("Forearm", (23, 44, 0), "Arm")
iron.joints("Leg", (9, 30, 0))
iron.joints("Shin", (9, 16, 0), "Leg")
STEEL, DARK, BRASS = "#8496ac", "#454c5c", "#d8a640"
RIVETS = "y...y...y...y...y...y...y...y...y"
plate = lambda: Coat(STEEL, "plate", 1.3)
chest = plate().dip(BRASS, 2, ("front", "back", "left", "right"), "top")
for side in ("front", "back", "left", "right"):
    chest.draw(side, (1, 4), RIVETS, {"y": DARK})
iron.lump("Body", (34, 18, 26), (0, 55, 0), chest)
iron.lump("Body", (34, 5, 26), (0, 66.5, 0), plate(), top=0.7)
iron.lump("Body", (34, 12, 26), (0, 40, 0), plate(), bottom=0.66)
iron.lump("Body", (25, 7, 19), (0, 31, 0), Coat(DARK, "plate").dip(BRASS, 2, end="top"))
iron.lump("Body", (10, 15, 1), (0, 25, 10), Coat("#2f62b0", "cloth").draw("front", (2, 2), "y.yy.y yyyyyy .yyyy. .yyyy. .y..y.", INK).dip(BRASS, 1))
iron.lump("Body", (20, 16, 2), (0, 50.5, 13), Coat(DARK, "plate"))
iron.rod("Body", [(9, 60, -12), (10, 68, -14), (10, 84, -14)], [7, 6, 6], Coat(DARK, "plate"))
iron.lump("Body", (9, 3, 9), (10, 86, -14), Coat(BRASS).draw("top", (2, 2), "kkkkk " * 5, INK), bottom=0.7)
iron.lump("Head", (16, 11, 15), (0, 73.5, 4), plate().draw("front", (1, 3), "kkkkkkk kkkkkkk kkkkkkk . ..k.k.k ..k.k.k", INK, mirror=True))
iron.lump("Head", (16, 4, 15), (0, 81, 4), Coat(BRASS, "plate"), top=0.5)
iron.rod("Head", [(0, 82, 6), (0, 87, 3), (0, 85, -5)], [2.5, 3.5, 1], Coat("#2f62b0", "hair"))
iron.lump("Arm", (15, 11, 17), (22.5, 63, 0), plate().dip(BRASS, 2), (0, 0, -14), top=0.6)
iron.lump("Arm", (7, 16, 7), (23, 51, 0), Coat(DARK).bands("#2e323e", 3))
iron.lump("Forearm", (12, 14, 12), (23, 38, 0), plate().dip(BRASS, 2), top=0.75)
iron.lump("Forearm", (13, 8, 16), (23, 27, 0), Coat(DARK, "plate"), top=0.75)
iron.lump("Forearm", (8, 5, 8), (23, 25.6, 11.6), Coat(DARK, "plate"), front=0.25)
iron.lump("Leg", (8, 15, 8), (9, 23, 0), Coat(DARK).bands("#2e323e", 3))
iron.lump("Shin", (13, 13, 13), (9, 10.5, 0), plate().dip(BRASS, 2, end="top"), top=0.8)
iron.lump("Shin", (14, 4, 19), (9, 2, 2), Coat(DARK, "plate"), top=0.9)
iron.lights()
iron.pair("Head", (3, 2, 1), (3.6, 74.5, 11.5), glow("#9ae4ff"))
for x in (2, 6):
    iron.pair("Body", (2.6, 11, 1), (x, 50.5, 14), glow("#ffc040").dip("#ff7a22", 4))

iron.move("idle", 4, True, Body=shift(y=[0, -0.7, 0]), Head=turn(y={0: 0, 0.2: 0, 0.28: 35, 0.48: 35, 0.6: -35, 0.8: -35, 0.88: 0, 1: 0}), Forearm=turn(x=-12))
for name, seconds, degrees, lean in (("walk", 1.3, 22, 3), ("run", 0.85, 34, 12)):
    iron.move(name, seconds, True, Body=[turn(x=lean, y=[-8, 8, -8], z=[4, -4, 4]), shift(y=[-1, 1, -1, 1, -1])], ArmR=swing(degrees), ArmL=swing(-degrees),
              Forearm=turn(x=-10 - lean * 4), **legs(degrees))
iron.move("attack", 0.9, Body=[turn(x=blow(0, -12, 30)), shift(y=blow(0, 1, -4))], Arm=turn(x=blow(0, -160, -55), y=blow(0, 0, -16)), Forearm=turn(x=blow(-12, -35, -10)))
iron.move("dead", 1.3, Rig=shift(y={0: 0, 0.25: 0, 0.55: -24, 0.65: -22, 1: -23}), Leg=turn(x={0: 0, 0.25: 0, 0.55: -88, 1: -88}, y=[0, 14]),
          Body=turn(x=[0, -8, 26, 30]), Head=turn(x=[0, -10, 10, 32], z=[0, 0, 14]), Arm=turn(x=[0, -20, -45], z=[0, 30, 22]), Forearm=turn(x=[0, -30, -60]))
iron.finish()
