"""A plump speckled hen with a dark tail. She flaps when she falls."""
from creatures import INK, Creature, blow, topple, with_act
from modelling import Coat, creature_states, shift, swing, turn

GOLD, CREAM, RED, HORN = "#dd9a3e", "#f7e9c8", "#d8372b", "#f0b42e"
hen = Creature("Chicken")
hen.bone("Body", (0, 7, 0))
hen.bone("Head", (0, 13, 4), "Body")
hen.bone("Tail", (0, 13, -5), "Body")
hen.joints("Wing", (6, 14, 1), "Body")
hen.joints("Leg", (2.5, 7, 0))
hen.lump("Body", (12, 10, 14), (0, 10.5, 0), Coat(GOLD, "fur").draw("front", (1, 2), "c..c. ..... .c..c ..... c..c.", {"c": CREAM}, mirror=True), bottom=0.72)
hen.lump("Head", (9, 5, 8), (0, 15, 5), Coat(CREAM, "hair"), top=0.75)
hen.lump("Head", (7, 6, 6), (0, 19.5, 5.5), Coat(CREAM).draw("front", (0, 1), "k k", INK, mirror=True).flanks((0, 1), "kw kk", INK))
hen.lump("Head", (3, 3, 4), (0, 19, 10.3), Coat(HORN), front=0.3)
hen.lump("Head", (2, 3, 2), (0, 16.4, 9.3), Coat(RED))
for z, height, lean in ((7.6, 3, 20), (5.6, 4.5, 0), (3.6, 3.5, -25)):
    hen.lump("Head", (1.5, height, 2), (0, 22 + height / 2, z), Coat(RED), (lean, 0, 0))
plume = Coat("#24564e", "hair", 1.4)
hen.rod("Tail", [(0, 13, -5), (0, 21, -9), (0, 20, -13)], [5, 3, 1], plume)
hen.rod("Tail", [(1.5, 12, -5), (3.5, 18, -11)], [4, 1.5], plume, pair=True)
hen.lump("Wing", (2, 7, 10), (6.4, 11.2, -0.5), Coat("#a85a28", "fur").flanks((1, 1), "c..c..c ....... .c..c..c ....... ..c..c", {"c": CREAM}), back=(1, 0.55, 1))
hen.lump("Leg", (1.5, 7, 1.5), (2.5, 3.6, 0), Coat(HORN))
hen.lump("Leg", (4, 1, 4), (2.5, 0.5, 1.2), Coat(HORN), back=(0.4, 1, 1))

PECK = {0: 0, 0.55: 0, 0.62: 1, 0.66: 0.7, 0.7: 1, 0.74: 0.7, 0.78: 1, 0.88: 0, 1: 0}
hen.move("idle", 4, True, Body=turn(x={t: 32 * n for t, n in PECK.items()}),
         Head=turn(x={t: 55 * n for t, n in PECK.items()}, y={0: 0, 0.1: 0, 0.13: 35, 0.28: 35, 0.32: -30, 0.46: -30, 0.5: 0, 1: 0}))
hen.move("walk", 0.45, True, Body=turn(z=[5, -5, 5]), Head=shift(z=[1.5, -1, 1.5, -1, 1.5]), Tail=turn(z=[-9, 9, -9]), LegR=swing(42), LegL=swing(-42))
hen.move("flap", 0.18, True, Body=turn(x=-14), Wing=turn(z=[35, 125, 35]), Leg=turn(x=-25))
hen.move("attack", 0.4, Head=turn(x=blow(0, -20, 50)), Wing=turn(z=blow(0, 70, 20)))
topple(hen, 6, 10, WingR=turn(z=[0, 80, 25]))
hen.finish(with_act(creature_states(), "Flap", "Wings", until="!Wings"))
