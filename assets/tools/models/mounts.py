"""Those that carry a rider: the horse and the elephant, with saddle, bags and four kinds of armour, and the camel."""
from creatures import INK, four_legged, gaits, rear, topple
from modelling import Coat

ARMOURS = {"Leather": ("#9a6238", "#5f3722"), "Iron": ("#b8c0c8", "#3f5f9a"), "Golden": ("#eac040", "#b0342c"), "Diamond": ("#6adcd8", "#f4f8fa")}
SEAT_ABOVE_SADDLE = 4.5


def tack(beast, back, z, width, blanket):
    """`back`: how high it is where the rider sits."""
    beast.bone("SaddleBone", (0, back + 2 + SEAT_ABOVE_SADDLE, z), None)
    leather = Coat("#7a4628", "cloth")
    beast.part("Saddle", picture="Saddle", active=False)
    beast.lump("Body", (width + 3, width * 0.65, width * 0.9), (0, back + 1.2 - width * 0.325, z), Coat(blanket, "cloth").dip("#e8c050", 2), top=(0.86, 1, 1))
    beast.lump("Body", (12, 2, 14), (0, back + 1.6, z), leather)
    beast.lump("Body", (11, 5, 2), (0, back + 4, z - 7), leather, (-15, 0, 0), top=0.7)
    beast.lump("Body", (4, 4, 2), (0, back + 4, z + 7), leather)
    beast.part("Bag", picture="Saddle", active=False)
    beast.pair("Body", (4, 9, 8), (width / 2 + 2, back - 8, z - width * 0.45 - 5), Coat("#a87c42", "cloth").dip("#7a4628", 3, end="top"))
    beast.part("Armor", picture="Armor", active=False)


def paint_armour(beast):
    coats = lambda plate, trim: {"plate": Coat(plate, "plate").bands(trim, 9, along="z").dip(trim, 2), "mask": Coat(plate, "plate", 1.4)}
    beast.paint(coats(*ARMOURS["Iron"]), "Armor")
    for name, colours in ARMOURS.items():
        beast.draw(coats(*colours), f"{beast.name}Armor/Skarn/{beast.name}_armor_{name}", "Armor")


horse = four_legged("Horse", 26, 5.5, 13, -14, (0, 38, 14), 7, "leg", foot=0.62)
horse.bone("Tail", (0, 40, -20), "Body")
horse.joints("Ear", (3, 59, 23), "Head")
horse.lump("Body", (18, 18, 40), (0, 33, 0), "hide", top=(0.85, 1, 0.96))
horse.lump("Head", (9, 24, 14), (0, 46, 19), "hide", (25, 0, 0), top=0.7)
horse.lump("Head", (10, 10, 12), (0, 55, 27), "head", (22, 0, 0))
horse.lump("Head", (8, 8, 10), (0, 50.6, 36), "nose", (26, 0, 0), front=0.85)
horse.lump("Head", (3, 26, 6), (0, 49, 13.6), "mane", (29, 0, 0))
horse.lump("Head", (4, 3, 7), (0, 60.4, 27), "mane", (25, 0, 0))
horse.lump("Ear", (3, 5, 2), (3.4, 62.6, 23.6), "hide", top=0.3)
horse.rod("Tail", [(0, 40, -19), (0, 35, -25), (0, 17, -27)], [3, 6, 2.5], "mane")
tack(horse, 42, -1, 18, "#2f62b0")
horse.lump("Body", (20, 14, 43), (0, 35.5, 0), "plate", top=(0.85, 1, 0.96))
horse.lump("Head", (10.6, 14, 13.6), (0, 45, 19), "plate", (25, 0, 0), top=0.84)
horse.lump("Head", (9, 2, 17), (0, 56.8, 33), "mask", (28, 0, 0), front=0.7)
# hide, mane, socks and blaze, dapples
HORSES = (("#9a5a30", "#34282a", "#f0e8d8", None), ("#d4d2d0", "#8a8a94", "#6a6a74", "#aaacb4"), ("#403a42", "#e8dcc0", "#f0e8d8", None))


def horse_coats(hide, mane, socks, dapples):
    fur = lambda: Coat(hide, "fur", 0.7).patches(dapples or hide, 0.35, 1)
    ink = INK | {"s": socks}
    return {"hide": fur(), "leg": fur().dip(socks, 9, ragged=3).dip("#34282a", 3), "mane": Coat(mane, "hair", 1.4),
            "head": Coat(hide).flanks((1, 2), "kkw kkw", ink).draw("top", (4, 0), "ss " * 7, ink),
            "nose": Coat(hide).dip("#6a5050", 8, ("front",)).draw("top", (3, 0), "ss " * 10, ink).draw("front", (1, 2), "k k", ink, mirror=True)}


horse.paint(horse_coats(*HORSES[0]))
for number, look in enumerate(HORSES, 1):
    horse.draw(horse_coats(*look), f"Art/Coats/Horse_texure{number:03}")
paint_armour(horse)
gaits(horse, 0.95, 0.55, stride=26, graze=60)
rear(horse, 1.1, 42)
topple(horse, 9, 33)
horse.finish()

GREY = "#8e8c9a"
wrinkled = lambda every: Coat(GREY, rough=1.4).bands("#7c7a8a", every)
elephant = four_legged("Elephant", 42, 16, 22, -24, (0, 80, 34), 20, wrinkled(9).draw("front", (2, 40), ".tt...tt...tt... " + "tttt.tttt.tttt.. " * 3, INK), foot=0.9)
elephant.bone("Tail", (0, 80, -39), "Body")
elephant.bone("Trunk", (0, 72, 62), "Head")
elephant.joints("Ear", (17, 88, 44), "Head")
elephant.lump("Body", (56, 40, 78), (0, 58, -1), Coat(GREY, rough=1.6), bottom=0.85)
elephant.lump("Body", (56, 18, 78), (0, 87, -1), Coat(GREY, rough=1.6), top=0.74)
elephant.lump("Head", (38, 40, 28), (0, 83, 49), Coat(GREY).draw("front", (3, 15), ".kkk. kkkww kkkww kkkkk .kkk.", INK, mirror=True), top=0.8)
elephant.lump("Ear", (28, 40, 3), (30, 82, 40), Coat(GREY).draw("front", (4, 5), ("p" * 21 + " ") * 28, {"p": "#b8949c"}), (0, 28, 0), bottom=0.55)
elephant.rod("Trunk", [(0, 76, 61), (0, 52, 70), (0, 28, 69), (0, 19, 77)], [16, 12, 8, 6], wrinkled(4))
elephant.rod("Head", [(12, 66, 60), (15, 55, 72), (14, 58, 86)], [6, 5, 1], Coat("#f4ecd4"), pair=True)
elephant.rod("Tail", [(0, 80, -39), (0, 52, -44), (0, 42, -44)], [4, 2.5, 5], Coat("#6a6876", "hair"))
tack(elephant, 96, 2, 56, "#a82f48")
elephant.lump("Body", (58, 26, 81), (0, 66, -1), "plate")
elephant.lump("Head", (20, 24, 4), (0, 92, 62), "mask", (-5, 0, 0), bottom=0.6)
elephant.paint({})
elephant.draw({}, "Art/Coats/Elephant_texture")
paint_armour(elephant)
gaits(elephant, 1.8, stride=18)
rear(elephant, 1.4, 28)
topple(elephant, 28, 62)
elephant.finish()

SAND = "#d0a468"
camel = four_legged("Camel", 34, 6, 13, -14, (0, 43, 18), 6, Coat(SAND, "fur").bands("#9a7040", 40, 4, 18).dip("#7a5a3c", 2), foot=0.8)
camel.bone("Tail", (0, 46, -20), "Body")
camel.joints("Ear", (4, 68, 31), "Head")
camel.lump("Body", (20, 18, 40), (0, 41, 0), Coat(SAND, "fur"), bottom=0.8)
for z in (9, -10):
    camel.lump("Body", (16, 13, 15), (0, 56, z), Coat(SAND, "hair").dip("#9a6a3a", 5, ("front", "back", "left", "right", "top"), "top", 3), top=0.45)
camel.rod("Head", [(0, 42, 17), (0, 44, 29), (0, 63, 33)], [11, 10, 7], Coat("#b8884c", "hair"))
camel.lump("Head", (9, 9, 10), (0, 65, 35), Coat(SAND).flanks((0, 2), "kkk kkw", INK))
camel.lump("Head", (7, 6, 7), (0, 63.6, 43), Coat("#e4c898").draw("front", (1, 1), "k.. ... ... kkk", INK, mirror=True))
camel.lump("Ear", (3, 3, 1.5), (5.4, 69, 31), Coat(SAND))
camel.rod("Tail", [(0, 46, -20), (0, 30, -23)], [2, 3], Coat("#9a6a3a", "hair"))
gaits(camel, 1.3, stride=22, graze=25)
rear(camel, 0.8, 8)
topple(camel, 10, 41)
camel.finish()
