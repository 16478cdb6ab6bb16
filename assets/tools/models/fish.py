"""A golden fish, and the piranha with its red belly and its teeth."""
from creatures import INK, Creature, blow
from modelling import Coat, shift, turn


def fish(kind, width, height, scales, head, fins):
    swimmer = Creature(kind)
    swimmer.bone("Body", (0, 7, 2))
    swimmer.bone("Tail", (0, 7, -3), "Body")
    swimmer.bone("Jaw", (0, 5, 4), "Body")
    swimmer.joints("Fin", (width / 2, 5, 3), "Body")
    fin = Coat(fins, "hair")
    swimmer.lump("Body", (width, height, 7), (0, 7, 0.5), scales)
    swimmer.lump("Body", (width, height, 5), (0, 7, 6.5), head, front=(0.7, 0.55, 1))
    swimmer.lump("Tail", (width, height, 6), (0, 7, -5.4), scales, back=0.3)
    swimmer.lump("Tail", (0.8, 10, 6), (0, 7, -10.6), fin, front=(1, 0.2, 1))
    swimmer.lump("Body", (0.8, 4, 8), (0, 8 + height / 2, -1), fin, (-14, 0, 0), top=(1, 1, 0.4))
    swimmer.lump("Fin", (4, 0.6, 3), (width / 2 + 1.6, 4.6, 2), fin, (0, 25, -25), left=0.4)
    for name, seconds, degrees in (("idle", 1.4, 12), ("walk", 0.5, 30)):
        swimmer.move(name, seconds, True, Body=turn(y=[-degrees / 4, degrees / 4, -degrees / 4]), Tail=turn(y=[0, degrees, 0, -degrees, 0]),
                     Fin=turn(y=[-20, 20, -20]), Jaw=turn(x=[4, 16, 4]))
    swimmer.move("attack", 0.45, Body=shift(z=blow(0, -3, 6)), Jaw=turn(x=blow(4, 50, 0)), Tail=turn(y=blow(0, 40, -30)))
    swimmer.move("dead", 0.8, Body=turn(z=[0, 150, 180]), Tail=turn(y=[0, 30, -20, 0]), Jaw=turn(x=30))
    return swimmer


GOLD = "#f5922e"
fish("PeacefulFish", 4, 8, Coat(GOLD).bands("#fbd070", 3, along="z", slant=0.4).dip("#ffe9c0", 2),
     Coat(GOLD).dip("#ffe9c0", 2).flanks((1, 2), "wkk wkk", INK).draw("front", (1, 4), "pp pp", INK), "#ffd9a0").finish()

STEEL, RED = "#56728c", "#d8402f"
piranha = fish("AggressiveFish", 5, 11, Coat(STEEL).patches("#8aa4b8", 0.3, 1).dip(RED, 4, ragged=2),
               Coat(STEEL).dip("#40202a", 4).flanks((1, 1), "...k kkk. yky. .y..", INK), "#343c52")
piranha.lump("Jaw", (5.4, 3, 7), (0, 3.4, 7.4), Coat(RED), front=0.8)
for x, z in ((0.9, 10.3), (2, 8.6), (2.3, 6.8)):
    piranha.pair("Jaw", (1.3, 2.6, 1.3), (x, 5.8, z), Coat("#fff8ec"), top=0.1)
piranha.finish()
