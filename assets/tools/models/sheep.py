"""A cloud on dark legs, with curled horns. The wool is white, for the game to dye, and comes off."""
from creatures import blow, eyes, four_legged, gaits, topple
from modelling import Coat, turn

SOOT, SHORN = "#4c4044", "#e2c4b0"
sheep = four_legged("Sheep", 15, 5, 8, -9, (0, 26, 12), 5, Coat(SOOT, "fur").dip(SHORN, 4, ("front", "back", "left", "right"), "top", 3).dip("#2a2226", 2))
sheep.bone("Tail", (0, 27, -14), "Body")
sheep.joints("Ear", (5, 30, 18), "Head")
sheep.lump("Body", (15, 13, 26), (0, 21, 0), Coat(SHORN, "fur").patches("#eedcca", 0.4, 1), top=0.85)
sheep.rod("Body", [(0, 23, 9), (0, 29, 15)], [9, 8], Coat(SHORN, "fur"))
sheep.lump("Head", (11, 11, 9), (0, 30, 19), eyes(Coat(SOOT, "fur", 0.6), (1, 3), "www wkk wkk"))
sheep.lump("Head", (7, 5, 5), (0, 26.6, 25), Coat("#5e5054").draw("front", (2, 1), "ppp .p. .k.", {"p": "#d99a98", "k": "#2a2226"}), front=0.9)
sheep.lump("Ear", (6, 3, 2), (8, 28, 20), Coat(SOOT), (0, 0, -28))
sheep.rod("Head", [(4, 35, 19), (9, 36, 15), (11, 31, 13), (11, 27, 17)], [4, 4, 3, 1.5], Coat("#d2a860").bands("#b08644", 2), pair=True)

sheep.part("Wool")
CURLS = ("..cc....cc....cc....cc....cc.. .c.....c.....c.....c.....c.... " + ". " * 2 + ".....cc....cc....cc....cc....c ....c.....c.....c.....c.....c. " + ". " * 2) * 4
wool = Coat("#f4f1ea", "cloth", 0.8, 0.2)
for side in ("front", "back", "left", "right", "top"):
    wool.draw(side, (0, 1), CURLS, {"c": "#d9d4cc"})
sheep.lump("Body", (26, 13, 30), (0, 23, -1), wool)
sheep.lump("Body", (26, 6, 30), (0, 32.5, -1), wool, top=0.72)
sheep.lump("Body", (26, 4, 30), (0, 14.5, -1), wool, bottom=0.8)
sheep.lump("Body", (18, 16, 5), (0, 23, 14.5), wool, front=0.7)
sheep.pair("Body", (10, 10, 10), (9, 28, 6), wool, tilt=(20, 20, 25))
sheep.pair("Body", (11, 11, 11), (8.5, 27, -9), wool, tilt=(-20, 30, 20))
sheep.lump("Head", (11, 5, 10), (0, 37, 19.5), wool, top=0.7)
sheep.lump("Tail", (6, 8, 5), (0, 25, -17.5), wool, (20, 0, 0), bottom=0.7)

gaits(sheep, 0.75, stride=30, graze=55)
sheep.move("attack", 0.5, Head=turn(x=blow(0, -20, 35)))
topple(sheep, 11, 22)
sheep.finish()
