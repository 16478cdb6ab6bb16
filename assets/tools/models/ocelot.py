"""Slender, with a long tail. The first of its coats is the wild one; tamed cats wear the others."""
from creatures import Creature
from modelling import Coat, creature_states, shift, swing, turn

cat = Creature("Ocelot")
cat.bone("Body", (0, 14, 0))
cat.bone("Head", (0, 17, 11), "Body")
cat.bone("Tail", (0, 17, -12), "Body")
cat.bone("Tip", (0, 17, -20), "Tail")
for name, x, z in (("LegFL", -2.5, 9), ("LegFR", 2.5, 9), ("LegBL", -2.5, -9), ("LegBR", 2.5, -9)):
    cat.bone(name, (x, 11, z))
cat.head = "Head"

cat.box("Body", (10, 9, 24), (0, 0, 0), "fur")
cat.box("Head", (12, 9, 9), (0, 1.5, 4), "head")
cat.box("Head", (6, 3, 2), (0, -1.5, 9.5), "muzzle")
ear = cat.box("Head", (3, 3, 2), (4, 7.5, 3), "ear")
cat.box("Head", (3, 3, 2), (-4, 7.5, 3), "ear", mirror=ear)
cat.box("Tail", (3, 3, 9), (0, 0, -4), "tail")
cat.box("Tip", (3, 3, 8), (0, 0, -4), "tip")
for pair in "FB":
    right = cat.box(f"Leg{pair}R", (4, 12, 4), (0, -5, 0), "leg")
    cat.box(f"Leg{pair}L", (4, 12, 4), (0, -5, 0), "leg", mirror=right)

SPOTS = "..m....mm...m....mm...m. .mm..m.....mm..m.....mm. .....mm.m......mm.m..... m.m.....mm.m.m....mm..m. ..mm.m.......mm......mm."
STRIPES = ".mm..mm..mm..mm..mm..mm. " * 3 + "..m...m..m....m..m...m.. " * 2
# fur, marks, belly and paws, eyes, pattern
LOOKS = {
    "0Ocelot": ("#dcab55", "#4a3220", "#f0e2bf", "#7fb53a", SPOTS),
    "1Ginger": ("#e08a3c", "#b45c24", "#f6ead6", "#6fb04a", STRIPES),
    "2Black": ("#38343e", "#38343e", "#ece9e4", "#f0c93c", ""),
    "3Grey": ("#9aa0a8", "#5a6069", "#e2e2de", "#58a8e0", STRIPES),
}


def coats(fur, marks, light, eyes, pattern):
    ink = {"m": marks, "e": eyes, "k": "#201a22", "n": "#e08a92", "l": light}
    rows = pattern.split()
    body = Coat(fur, "fur").dip(light, 2, ragged=2).draw("left", (0, 1), pattern, ink).draw("right", (0, 1), pattern, ink)
    body.draw("top", (0, 0), " ".join("".join(column) for column in zip(*rows)), ink, mirror=True)
    head = Coat(fur, "fur", 0.6).draw("front", (0, 0), "...m.m .....m ...... ..ek.. ..ek.. m..... .m.lll", ink, mirror=True)
    return {"fur": body, "head": head, "muzzle": Coat(light).draw("front", (2, 0), "nn", ink),
            "tail": Coat(fur, "fur"), "tip": Coat(marks, "fur"),
            "ear": Coat(fur).draw("front", (1, 1), "n n", ink), "leg": Coat(fur, "fur").dip(light, 3)}


cat.paint(coats(*LOOKS["0Ocelot"]))
for name, look in LOOKS.items():
    cat.draw(coats(*look), "Art/Cats/" + name)

cat.clip("idle", 4, True, Body=shift(y=[0, 0.2, 0, 0.2, 0]), Head=turn(y=[0, 20, 0, -16, 0]),
         Tail=turn(x=-30, y=[-14, 14, -14]), Tip=turn(x=[45, 60, 45]))
cat.clip("walk", 0.7, True, Body=turn(z=[2, -2, 2]), Tail=turn(x=35, y=[10, -10, 10]), Tip=turn(x=25),
         LegFL=swing(32), LegFR=swing(-32), LegBL=swing(-32), LegBR=swing(32))
cat.clip("run", 0.4, True, Rig=shift(y=[0, 2.5, 0]), Body=turn(x=[5, -5, 5]), Tail=turn(x=[0, 15, 0]),
         LegFL=swing(55), LegFR=swing(48), LegBL=swing(-55), LegBR=swing(-48))
cat.clip("attack", 0.45, Rig=[turn(x=[0, -18, 6, 0]), shift(y=[0, 3, 1, 0], z=[0, 0, 4, 0])],
         LegFR=turn(x=[0, -95, -25, 0]), LegFL=turn(x=[0, -60, -40, 0]))
cat.clip("dead", 0.7, Rig=[turn(z={0: 0, 0.5: 82, 0.7: 94, 1: 90}), shift(x=[0, 4, 9], y={0: 0, 0.5: 5, 1: 5})],
         Head=turn(x=[0, -15, 10]), LegFL=turn(x=[0, 30, 10]), LegBR=turn(x=[0, -25, -8]))
cat.finish(creature_states(run=True))
