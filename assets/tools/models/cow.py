"""Russet and shaggy, with wide horns, a fringe and a bell."""
from creatures import INK, blow, eyes, four_legged, gaits, topple
from modelling import Coat, turn

RUST, DARK, CREAM = "#a8592c", "#7e3f22", "#f0e2c4"
cow = four_legged("Cow", 17, 7, 11, -13, (0, 31, 16), 8, Coat(RUST, "fur").dip(CREAM, 8, ragged=3).dip("#3e302c", 3))
cow.bone("Tail", (0, 35, -19), "Body")
cow.joints("Ear", (7, 35, 21), "Head")
cow.lump("Body", (24, 21, 22), (0, 26, -8), Coat(RUST, "fur").patches(CREAM, 0.36, 3), top=(0.85, 1, 0.95))
cow.lump("Body", (26, 26, 17), (0, 27, 9), Coat(RUST, "hair").dip(DARK, 5, ragged=6), top=0.78)
cow.lump("Body", (9, 4, 9), (0, 14.5, -6), Coat("#eba8a0"), bottom=0.7)
face = Coat(RUST, "fur", 0.6).draw("front", (6, 0), "cc " * 9, {"c": CREAM}, mirror=True)
cow.lump("Head", (16, 15, 12), (0, 32, 22), eyes(face, (2, 5), "wkk wkk .kk"))
cow.lump("Head", (13, 8, 6), (0, 27, 30), Coat("#e6b8a0").draw("front", (2, 2), "kk kk", INK | {"k": "#7a4a40"}, mirror=True), front=0.9)
cow.lump("Head", (17, 5, 9), (0, 39.5, 24.5), Coat("#c97a38", "hair", 1.5), (12, 0, 0), top=0.7)
cow.rod("Head", [(7, 38, 21), (15, 39, 22), (18, 46, 24)], [4, 3, 0.8], Coat("#efe6cc"), pair=True)
cow.lump("Ear", (6, 4, 2), (11, 33.5, 21), Coat(DARK, "fur").draw("front", (1, 1), "pppp pppp", INK), (0, 0, -18))
cow.lump("Head", (6, 6, 6), (0, 20.5, 21), Coat("#e0ac3a", "plate").dip("#8a6420", 1), top=0.55)
cow.rod("Tail", [(0, 35, -19), (0, 22, -22)], [2, 2], Coat(RUST))
cow.lump("Tail", (4, 7, 4), (0, 19, -22), Coat(DARK, "hair"), top=0.6)

gaits(cow, 0.9, stride=26, graze=42)
cow.move("attack", 0.6, Head=turn(x=blow(0, 35, -25)))
topple(cow, 12, 26)
cow.finish()
