"""A great cracked bell that drifts through the underworld and weeps fire. It swings back before it spits."""
from creatures import INK, Creature, blow, glow
from modelling import Coat, shift, stretch, turn

# Drawn at half its size, which keeps the picture small.
bell = Creature("Ghast")
bell.bone("Body", (0, 48, 0))
bell.bone("Tail", (0, 30, 0), "Body")
bell.bone("Mouth", (0, 24, 20), "Body")
bell.joints("Wing", (15, 44, -4), "Body")
BRONZE, GREEN = "#b98a48", "#6fb09a"
metal = lambda: Coat(BRONZE, "plate").patches(GREEN, 0.3, 2)
FACE = """...........kkk.... ........kkkkk..... .....kkkkk........ .................. .......kkkkkkk.... .....kkkkkkkkk.... ....kkkkkkkkkk....
          ....kkkkkkkkk..... .....kkkkkkk...... ......ggg......... ......ggg......... ......gg.......... ......gg.......... .......g.......... .......g.........."""
CRACK = "...k. ..k.. ..k.. .k... .kk.. ...k. ...k. ..k.k .k... .k... k...."
bell.lump("Body", (36, 26, 36), (0, 33, 0), Coat(BRONZE, "plate").dip(GREEN, 2, end="top", sides=("front", "back", "left", "right"), ragged=6)
          .draw("front", (0, 3), FACE, INK | {"g": GREEN}, mirror=True).flanks((20, 12), CRACK, INK), top=0.86)
bell.lump("Body", (31, 7, 31), (0, 49.5, 0), metal(), top=0.55)
bell.lump("Body", (50, 9, 50), (0, 15.5, 0), metal(), top=0.72)
bell.lump("Body", (51, 4, 51), (0, 9, 0), Coat("#d8ac58", "plate").bands("#7a5428", 6, 2, along="x").dip("#2c1c1c", 0, ("bottom",)))
bell.rod("Body", [(6, 52, 0), (6, 59, 0), (0, 62, 0)], [4, 4, 4], metal(), pair=True)
bell.lump("Mouth", (12, 9, 3), (0, 24.5, 17.4), Coat("#241c26"), top=0.6)
bell.rod("Tail", [(0, 12, 0), (0, 3, 0)], [3, 3], Coat("#3c3a44"))
rag = Coat("#5a4a58", "hair", 1.4).dip("#8a7480", 3, ragged=4)
for tip, width in (((42, 56, -8), 9), ((44, 44, -9), 8), ((37, 33, -10), 7)):
    bell.rod("Wing", [(15, 44, tip[2] + 4), tip], [width * 0.5, width], rag, flat=0.2)
bell.lights()
fire = glow("#ff9a2c")
bell.lump("Tail", (11, 10, 11), (0, 1, 0), fire, (0, 45, 0), bottom=0.4)
bell.pair("Body", (3, 3, 2), (7.4, 36, 16.6), glow("#ffe070"))
bell.lump("Mouth", (7, 4, 1), (0, 23, 19), fire, top=0.5)

for name, seconds, lean in (("idle", 3.6, 0), ("walk", 2.6, 8)):
    bell.move(name, seconds, True, Body=[turn(x=lean, z=[-6, 6, -6]), shift(y=[0, 1.5, 0, 1.5, 0])], Tail=turn(z=[0, -16, 0, 16, 0]), Wing=turn(z=[18, -16, 18, -16, 18]))
bell.move("attack", 1.8, Body=turn(x=blow(0, 24, -26)), Tail=turn(x=blow(0, 25, -30)), Mouth=stretch(blow(1, 2, 1.6), blow(1, 2, 1.6), blow(1, 1.6, 1.6)), Wing=turn(z=blow(0, 50, -25)))
bell.move("dead", 1.4, Body=[turn(x=[0, -14, -8], z=[0, -20, 38]), shift(y=[0, 2, -6])], Wing=turn(z=[0, 40, -60]), Tail=stretch([1, 0.6, 0.01]))
bell.finish()
bell.also("Ghast", size=2)
