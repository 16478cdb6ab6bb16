"""Short legs, a big head, and a snout to push with. The saddle is a part of its own."""
from creatures import Creature
from modelling import Coat, creature_states, shift, swing, turn

pig = Creature("Pig")
pig.bone("Body", (0, 17, 0))
pig.bone("Head", (0, 20, 12), "Body")
pig.bone("EarL", (-6, 28, 17), "Head")
pig.bone("EarR", (6, 28, 17), "Head")
pig.bone("Tail", (0, 21, -14), "Body")
for name, x, z in (("LegFL", -5.5, 9), ("LegFR", 5.5, 9), ("LegBL", -5.5, -9), ("LegBR", 5.5, -9)):
    pig.bone(name, (x, 10, z))

pig.box("Body", (20, 16, 28), (0, 0.5, 0), "hide")
pig.box("Head", (17, 15, 14), (0, 0.5, 6), "head")
pig.box("Head", (9, 6, 3), (0, -2.5, 14.5), "snout")
ear = pig.box("EarR", (5, 6, 2), (0.5, 1, 0), "ear")
pig.box("EarL", (5, 6, 2), (-0.5, 1, 0), "ear", mirror=ear)
pig.box("Tail", (2, 5, 2), (0, 2, -1), "tail")
pig.box("Tail", (4, 2, 2), (1, 4.5, -2.5), "tail")
front = pig.box("LegFR", (7, 11, 7), (0, -4.5, 0), "leg")
back = pig.box("LegBR", (7, 11, 7), (0, -4.5, 0), "leg")
pig.box("LegFL", (7, 11, 7), (0, -4.5, 0), "leg", mirror=front)
pig.box("LegBL", (7, 11, 7), (0, -4.5, 0), "leg", mirror=back)

pig.part("Sedlo", picture="Saddle", active=False, at=(0, 31, -1))
pig.box("Body", (20, 9, 14), (0, 5, -1), "saddle", grow=0.6)
pig.box("Body", (10, 3, 3), (0, 10.5, 5), "pad")
pig.box("Body", (12, 4, 3), (0, 11, -7), "pad")

PINK, DARK, ROSE = "#e8a294", "#7d4238", "#d77f78"
head = Coat(PINK, "skin", 1.2)
head.draw("front", (2, 5), "kk kw kk", {"k": "#2e1f2b", "w": "#fff6ec"}, mirror=True)
head.draw("front", (1, 8), "rrr .rr", {"r": "#e58a86"}, mirror=True)
head.draw("front", (5, 13), "mmmmmmm", {"m": "#b9645c"})
snout = Coat("#dd8478", "skin").draw("front", (2, 2), "n n", {"n": "#8a413d"}, mirror=True)
pig.paint({"hide": Coat(PINK, "skin", 1.5).dip("#dc9083", 3, ragged=3), "head": head, "snout": snout,
           "ear": Coat(ROSE, "skin").draw("front", (1, 2), "iii iii iii", {"i": "#c4655f"}), "tail": Coat(ROSE),
           "leg": Coat("#e2978a", "skin").dip(DARK, 3)})
pig.paint({"saddle": Coat("#8a5230", "cloth").dip("#5f3722", 2).dip("#c79a54", 1, end="top"),
           "pad": Coat("#a5633a", "cloth")}, "Saddle")

pig.clip("idle", 4, True, Body=shift(y=[0, 0.3, 0, 0.3, 0]), Head=turn(x=[0, 0, 4, 0, 0], y=[0, 12, 0, -14, 0]),
         EarR=turn(z={0: 0, 0.3: 0, 0.34: -20, 0.38: 0, 1: 0}), EarL=turn(z={0: 0, 0.72: 0, 0.76: 20, 0.8: 0, 1: 0}),
         Tail=turn(z=[0, 20, 0, -20, 0]))
pig.clip("walk", 0.62, True, Body=[shift(y=[0, 1, 0, 1, 0]), turn(z=[2.5, -2.5, 2.5])],
         Head=turn(x=[3, -3, 3, -3, 3], z=[-2, 2, -2]), EarR=turn(z=[-4, 8, -4, 8, -4]), EarL=turn(z=[4, -8, 4, -8, 4]),
         Tail=turn(z=[25, -25, 25]), LegFL=swing(36), LegFR=swing(-36), LegBL=swing(-36), LegBR=swing(36))
pig.clip("attack", 0.5, Body=turn(x=[0, -8, 10, 0]), Head=turn(x=[0, 25, -30, 0]), LegFL=turn(x=[0, -20, 15, 0]),
         LegFR=turn(x=[0, -20, 15, 0]))
pig.clip("dead", 0.8, Rig=[turn(z={0: 0, 0.45: 80, 0.6: 94, 0.75: 88, 1: 90}), shift(x=[0, 4, 9], y={0: 0, 0.3: 3, 0.5: 10, 1: 10})],
         Head=turn(x=[0, -20, 5], z=[0, -15, 0]), LegFL=turn(x=[0, 35, 10]), LegFR=turn(x=[0, -25, -8]),
         LegBL=turn(x=[0, -35, -12]), LegBR=turn(x=[0, 25, 6]), EarR=turn(z=[0, 30, 10]))
pig.finish(creature_states())
