"""A round, spotted pig with lop ears. The saddle is a part of its own, and the game seats the rider by it."""
from creatures import blow, eyes, four_legged, gaits, topple
from modelling import Coat, turn

PINK, ROSE, SPOT = "#eeb09a", "#dd8478", "#6e5458"
pig = four_legged("Pig", 9, 5.5, 8, -9, (0, 18, 12), 7, Coat(PINK).dip("#6a4038", 2), foot=0.68)
pig.bone("Tail", (0, 21, -15), "Body")
pig.joints("Ear", (5.5, 25, 17), "Head")
hide = lambda: Coat(PINK, rough=1.2)
BLOTS = ". .............sssss ...sss......ssssssss ..sssss.....sssssssss ..sssss......sssssss ...sss.........sss"
pig.lump("Body", (23, 9, 29), (0, 17, -1), hide().flanks((3, 0), BLOTS, {"s": SPOT}))
pig.lump("Body", (23, 5, 29), (0, 24, -1), hide().patches(SPOT, 0.28, 3), top=(0.62, 1, 0.85))
pig.lump("Body", (23, 5, 29), (0, 10, -1), hide(), bottom=(0.68, 1, 0.85))
face = hide().draw("front", (9, 1), ".ssss ssssss ssssss ssssss ssssss .sssss", {"s": SPOT})
pig.lump("Head", (17, 15, 10), (0, 18.5, 17), eyes(face, (2, 3), ".wk. .kk. .kk. .... pp.."), front=0.85)
pig.lump("Head", (8, 6, 5), (0, 16, 24), Coat(ROSE).draw("front", (2, 2), "n n", {"n": "#7a3836"}, mirror=True), (-8, 0, 0), back=0.9)
pig.lump("Head", (6, 2, 4), (0, 12.4, 22.6), hide())
pig.lump("Ear", (7, 8, 1.5), (8.6, 25.4, 20.6), Coat(ROSE), (-62, 38, 0), bottom=0.25)
pig.rod("Tail", [(0, 21, -15), (2, 23, -18), (0, 26, -18), (-2, 24, -19)], [2, 2, 1.6, 1], Coat(ROSE))

pig.part("Sedlo", picture="Saddle", active=False, at=(0, 32, -1))
pig.lump("Body", (25, 7, 14), (0, 24, -1), Coat("#2f62b0", "cloth").dip("#e8c050", 1), top=(0.62, 1, 1))
leather = Coat("#8a5230", "cloth")
pig.lump("Body", (11, 2, 12), (0, 28, -1), leather)
pig.lump("Body", (4, 3, 2), (0, 30, 5), leather)
pig.lump("Body", (10, 4, 2), (0, 30, -7), leather, (-15, 0, 0), top=0.7)

gaits(pig, 0.55, stride=36, graze=28)
pig.move("attack", 0.5, Head=turn(x=blow(0, 25, -30)))
topple(pig, 11, 17)
pig.finish()
