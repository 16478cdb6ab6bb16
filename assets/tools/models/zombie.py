"""The shambler, a villager who came back: earthy rags over ashen skin, one eye still burning."""
from creatures import Creature, blow, glow
from modelling import Coat, shift, swing, turn
from models.humanoid import fall, figure, jointed, legs

zombie = jointed(Creature("Zombie"))
figure(zombie)
zombie.box("Head", (10, 4, 2), (0, 1, 7.6), "jaw")
zombie.box("Body", (5, 7, 1), (-3, 12, 4.6), "ribs")
zombie.lights()
zombie.lump("Head", (2, 2, 1), (-4, 50, 7.8), glow("#ffc83c"))
zombie.lump("Head", (1, 1, 1), (4.5, 50.5, 7.8), glow("#ffc83c"))

SKIN, RAG, TROUSERS = "#8b9b9f", "#8a4a34", "#4f4a3c"
head = Coat(SKIN, "skin", 1.8).patches("#748a80", 0.3, 2)
head.draw("front", (2, 6), "kkkk kkkk kkkk", {"k": "#28261f"}, mirror=True)
head.draw("front", (3, 7), "y", {"y": "#ffd84a"}).draw("front", (11, 7), "yo oy", {"y": "#ffe27a", "o": "#f08a2c"})
head.draw("front", (7, 9), "n", {"n": "#4c565a"}, mirror=True)
head.draw("top", (0, 0), "hhhhhhhhhhhhhhhh " * 9 + "hh.hhhh..hhh.hhh h..hh.....h...hh", {"h": "#2f2a2c"})
for side in ("left", "right", "back"):
    head.draw(side, (0, 0), "hhhhhhhhhhhhhhhh hhhhhhhhhhhhhhhh hh.hhhhhh.hhhhhh h...hhhh...hh.hh ....h.h....h...h", {"h": "#2f2a2c"})
head.draw("front", (0, 0), "hhhhhhhhhhhhhhhh h.hh.hhh..hh.hhh ..h...h....h..h.", {"h": "#2f2a2c"})
jaw = Coat("#7d8c90", "skin").draw("front", (0, 0), "kkkkk ktktk", {"t": "#ece5c8", "k": "#33262c"}, mirror=True)
chest = Coat(RAG, "cloth", 1.6).dip(SKIN, 2, ragged=4).dip("#6f4526", 2, end="top").patches("#7a4c2a", 0.25, 2)
chest.draw("front", (9, 5), "...s ..ss .sss ssss .sss ..s", {"s": "#7b8a8e"})
ribs = Coat("#5b3038", "skin").draw("front", (0, 1), "bbbb. ..... bbbbb ..... .bbbb", {"b": "#ddd3b4"})
arm = Coat(SKIN, "skin", 1.8).dip(RAG, 9, end="top", ragged=4).dip("#65747a", 3)
leg = Coat(TROUSERS, "cloth", 1.4).dip(SKIN, 6, ragged=5).dip("#62717a", 2)
zombie.paint({"head": head, "jaw": jaw, "chest": chest, "ribs": ribs, "arm": arm, "leg": leg})

REACH = {"ArmR": turn(x=[-78, -84, -78], z=[2, 5, 2]), "ForearmR": turn(x=[-12, -20, -12]),
         "ArmL": turn(x=[-52, -60, -52], z=[-4, -8, -4]), "ForearmL": turn(x=[-34, -24, -34])}
zombie.clip("idle", 3.2, True, Body=turn(x=[8, 10, 8], z=[-2, 2, -2]), Head=turn(x=[-6, -2, -6], y=[0, 10, 0, -14, 0], z=[8, 5, 8]),
            ArmR=turn(x=[-18, -24, -18], z=[4, 6, 4]), ForearmR=turn(x=-20), ArmL=turn(x=[2, -4, 2], z=[-4, -6, -4]),
            ForearmL=turn(x=-12), LegR=turn(x=-4), LegL=turn(x=5), ShinL=turn(x=6))
zombie.clip("walk", 1.1, True, Body=[turn(x=[12, 9, 12, 9, 12], y=[-7, 7, -7], z=[-5, 5, -5]), shift(y=[0, 0.8, 0, 0.8, 0])],
            Head=turn(x=[-10, -4, -10], z=[11, 4, 11]), **REACH, **legs(27, 38))
zombie.clip("attack", 0.7, Body=turn(x={0: 10, 0.3: -10, 0.5: 26, 1: 10}, y={0: 0, 0.3: -16, 0.5: 12, 1: 0}),
            Head=turn(x={0: -6, 0.3: 12, 0.5: -24, 1: -6}), ArmR=turn(x={0: -80, 0.3: -165, 0.5: -48, 1: -80}, z=blow(0, 28, 0)),
            ForearmR=turn(x={0: -12, 0.3: -40, 0.5: -6, 1: -12}), ArmL=turn(x={0: -55, 0.3: -140, 0.5: -40, 1: -55}, z=blow(0, -28, 0)),
            ForearmL=turn(x={0: -30, 0.3: -45, 0.5: -10, 1: -30}), LegR=turn(x={0: 0, 0.3: 8, 0.5: -22, 1: 0}),
            LegL=turn(x={0: 0, 0.5: 16, 1: 0}), ShinR=turn(x={0: 4, 0.5: 16, 1: 4}))
fall(zombie)
zombie.finish()
zombie.also("ZombieBaby", size=0.46, head=1.4)
