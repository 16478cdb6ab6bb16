"""Beasts of prey: the lion, the two bears and the wolf."""
from creatures import INK, collar, eyes, four_legged, gaits, pounce, rear, sits, topple
from modelling import Coat

CLAWS = lambda coat, width, row: coat.draw("front", (1, row), ("t." * width)[:width - 1] + " " + ("t." * width)[:width - 1], INK)


def muzzle(beast, size, at, colour, narrow=0.85):
    """A nose with fangs, and the jaw below it."""
    (width, height, length), (_, y, z) = size, at
    nose = "k" * (width // 2 - width // 4)
    beast.lump("Head", size, at, Coat(colour).draw("front", (width // 4 + width % 2, 0), nose + " " + nose, INK, mirror=True), front=narrow)
    beast.pair("Head", (1.2, 2.4, 1.2), (width * 0.3, y - height / 2 - 0.4, z + length / 2 - 1), Coat("#fff8ec"), bottom=0.3)
    beast.bone("Jaw", (0, y - height / 2, z - length / 2), "Head")
    beast.lump("Jaw", (width - 2, 2, length), (0, y - height / 2 - 0.9, z - 1), Coat(colour).dip("#b04a50", 0, ("top",)), front=narrow)


TAWNY, MANE = "#dcab58", "#8a4420"
lion = four_legged("Lion", 18, 5.5, 11, -13, (0, 28, 15), 7, CLAWS(Coat(TAWNY, "fur").dip("#ecd09a", 4), 7, 18), foot=0.9)
lion.bone("Tail", (0, 28, -18), "Body")
lion.joints("Ear", (6, 38, 23), "Head")
lion.lump("Body", (18, 18, 35), (0, 23, -1), Coat(TAWNY, "fur").dip("#ecd09a", 3, ragged=2), back=0.8)
lion.lump("Head", (24, 24, 13), (0, 31, 16), Coat(MANE, "hair", 1.6), back=0.7)
lion.lump("Head", (22, 22, 9), (0, 30.5, 17), Coat("#a85a26", "hair", 1.6), (0, 0, 45), back=0.8)
lion.lump("Head", (14, 14, 8), (0, 31, 24), eyes(Coat(TAWNY, "fur", 0.5), (1, 3), "kkk.. .ykk. .ykk."))
muzzle(lion, (8, 5, 5), (0, 28, 30.4), "#f2e0b8")
lion.lump("Ear", (4, 4, 2), (6, 39.6, 24), Coat(TAWNY).draw("front", (1, 1), "kk kk", {"k": MANE}), top=0.7)
lion.rod("Tail", [(0, 28, -18), (0, 19, -25), (0, 20, -31)], [2.5, 2, 2], Coat(TAWNY))
lion.rod("Tail", [(0, 20, -31), (0, 23, -36)], [4.5, 1.5], Coat(MANE, "hair"))
gaits(lion, 0.8, stride=30)
pounce(lion, 0.7, 12)
topple(lion, 10, 23)
lion.finish()


def bear(kind, fur, back, snout, neck, hump):
    """`neck`: how far the head reaches out. `hump`: how far the shoulders rise."""
    beast = four_legged(kind, 16, 8.5, 11, -13, (0, 30, 17), 11, CLAWS(Coat(fur, "fur").dip(snout if hump < 3 else "#3e2a20", 5, ragged=4), 11, 16), foot=0.95)
    z = 21 + neck
    beast.joints("Ear", (6, 37, z - 2), "Head")
    coat = Coat(fur, "fur", 1.3).dip(back, 4, ("left", "right", "top"), "top", 5)
    beast.lump("Body", (29, 25, 24), (0, 25.5, -10), coat, top=0.8)
    beast.lump("Body", (28, 23 + hump, 19), (0, 24.5 + hump / 2, 9), coat, top=0.72)
    beast.lump("Body", (5, 5, 4), (0, 29, -22), coat)
    beast.lump("Head", (18, 17, 6 + neck), (0, 29.5, 16 + neck / 2), Coat(fur, "fur"), front=0.8)
    beast.lump("Head", (17, 15, 12), (0, 30, z + 1), eyes(Coat(fur, "fur", 0.6), (3, 3), "bb.. .bbb .kw. .kk.", b=back), top=0.9)
    muzzle(beast, (8, 5, 7), (0, 27.6, z + 10), snout)
    beast.lump("Ear", (5, 5, 3), (6.6, 38.6, z - 1), Coat(fur).draw("front", (1, 2), "kkk kkk", {"k": "#5a4444"}), top=0.7)
    gaits(beast, 0.85, stride=30, graze=20)
    rear(beast, 0.9, 52)
    topple(beast, 14, 25)
    beast.finish()


bear("GrizzlyBear", "#5e3e2c", "#94765a", "#c49c6c", neck=0, hump=8)
bear("PolarBear", "#eeeee6", "#d4dde6", "#c9ced2", neck=6, hump=0)

SLATE, SNOW = "#6a7488", "#e8e4da"
wolf = four_legged("Wolf", 13, 3, 7, -8, (0, 20, 10), 4, Coat(SLATE, "fur").dip(SNOW, 7, ragged=3))
wolf.bone("Tail", (0, 19, -11), "Body")
wolf.joints("Ear", (3.4, 26, 13), "Head")
wolf.lump("Body", (10, 9, 16), (0, 16.5, -4), Coat(SLATE, "fur").dip("#444c60", 3, ("left", "right", "top"), "top", 2).dip(SNOW, 2), back=0.85)
wolf.lump("Body", (13, 14, 10), (0, 16.5, 6.5), Coat("#8690a2", "hair").dip(SNOW, 8, ("front", "bottom"), ragged=3), bottom=0.6)
wolf.lump("Head", (11, 9, 8), (0, 22.5, 14.5), eyes(Coat(SLATE, "fur", 0.6).dip(SNOW, 4), (1, 1), ".w. kk. .yk"))
wolf.pair("Head", (3, 5, 4), (6, 20, 13), Coat(SNOW, "fur"), tilt=(0, 0, 35), bottom=0.3)
muzzle(wolf, (5, 3, 6), (0, 21, 21), SNOW, 0.8)
wolf.lump("Ear", (4, 6, 2), (3.6, 29.6, 13), Coat("#444c60").draw("front", (1, 2), "pp pp pp", INK), (0, 0, -8), top=0.2)
wolf.rod("Tail", [(0, 19, -11), (0, 15, -17)], [2.5, 5], Coat(SLATE, "hair"))
wolf.rod("Tail", [(0, 15, -17), (0, 11, -23)], [5, 1], Coat(SLATE, "hair").dip(SNOW, 5, ragged=2))
collar(wolf, (14, 13, 2.5), (0, 19, 10.6), -18)
gaits(wolf, 0.6, 0.42, stride=32, graze=28)
pounce(wolf, 0.5, 8)
topple(wolf, 6, 16)
wolf.finish(sits(wolf, 8, 34))
