"""Slender, with a long tail. The first of its coats is the wild one; tamed cats wear the others."""
from creatures import collar, four_legged, gaits, pounce, sits, topple
from modelling import Coat

cat = four_legged("Ocelot", 11, 2.6, 8, -8, (0, 17, 10), 4, "leg")
cat.bone("Tail", (0, 16, -11), "Body")
cat.joints("Ear", (4, 22, 13), "Head")
cat.lump("Body", (10, 9, 24), (0, 14, 0), "fur", back=0.9)
cat.lump("Head", (12, 9, 9), (0, 18.5, 14), "head")
cat.lump("Head", (6, 3, 2), (0, 15.6, 19.4), "muzzle")
cat.lump("Ear", (4, 4, 2), (3.8, 24.8, 13), "ear", top=0.25)
cat.rod("Tail", [(0, 16, -11), (0, 15, -18), (0, 22, -22)], [3, 2.6, 2.6], "tail")
cat.rod("Tail", [(0, 22, -22), (0, 27, -20)], [2.8, 2], "tip")
collar(cat, (11.4, 10, 2), (0, 15, 9.4), -10)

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
            "ear": Coat(fur).draw("front", (1, 1), "nn nn", ink), "leg": Coat(fur, "fur").dip(light, 3)}


cat.paint(coats(*LOOKS["0Ocelot"]))
for name, look in LOOKS.items():
    cat.draw(coats(*look), "Art/Cats/" + name)

gaits(cat, 0.55, 0.38, stride=32)
pounce(cat, 0.45, 6)
topple(cat, 5, 14)
cat.finish(sits(cat, 7, 32))
