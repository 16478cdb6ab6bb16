"""The skins of both bodies, with their portraits and their list. The first of each wears the model's own clothes."""
from draw_icons import write_sheet
from modelling import Coat, write
from models.player import BODIES, FIRST_SKINS, face
from pixels import rgb, save
from portraits import portrait

BUNDLE = "StreamingAssets/skins/"
AROUND, BOTH = ("front", "back", "left", "right"), ("front", "back")
GOLD, LEATHER = "#e6b94a", "#5f3d27"


class Cloth(Coat):
    def __init__(self, colour, grain="cloth"):
        super().__init__(colour, grain)

    def patch(self, colour, x, y, width, height, sides=("front",)):
        """On both halves; a width of 8 reaches the middle."""
        for side in sides:
            self.draw(side, (x, y), ("c" * width + " ") * height, {"c": colour}, mirror=True)
        return self

    def band(self, colour, y, height=1):
        return self.patch(colour, 0, y, 8, height, AROUND)

    def stripes(self, colour, rows):
        for y in rows:
            self.band(colour, y, 2)
        return self

    def belt(self, colour=LEATHER, y=16):
        return self.band(colour, y, 2).patch(GOLD, 6, y, 2, 2)

    def neck(self, colour):
        return self.patch(colour, 5, 0, 3, 1).patch(colour, 6, 1, 2, 1)

    def buttons(self, colour, rows=(4, 8, 12)):
        for y in rows:
            self.patch(colour, 4, y, 1, 1)
        return self

    def bib(self, colour, top=7):
        return self.patch(colour, 3, 0, 2, top, BOTH).patch(colour, 3, top, 5, 20, BOTH).band(colour, 15, 5).buttons(GOLD, [top])


def arm(sleeve, cuff, hand, bare):
    """`bare`: rows below the sleeve."""
    return sleeve.band(cuff, 19 - bare, 2).dip(hand, bare)


def leg(trousers, boots, height, top=None):
    return trousers.dip(boots, height).band(top or boots, 21 - height).dip("#33272a", 1)


def beard(head, colour):
    head.draw("front", (0, 9), "b....... bb...... bbb..bbb bbbbb... bbbbbb.. bbbbbbbb bbbbbbbb", {"b": colour}, mirror=True)
    return head.dip(colour, 0, ("bottom",))


def glasses(head, colour):
    return head.draw("front", (0, 6), "..ggggg. ggg...gg ..g...g. ..g...g. ..ggggg.", {"g": colour}, mirror=True)


def freckles(head):
    return head.draw("front", (2, 10), "f.f .f.", {"f": "#c47a4e"}, mirror=True)


def skin(name, hair, head, chest, arms, legs):
    return name, hair, {"head": head, "chest": chest, "arm": arms, "leg": legs}


PALE, TAN, OLIVE, BROWN, DARK = "#f0c8a8", "#d39a6a", "#c79c6e", "#a56d45", "#7d4f34"
SKINS = {
    "Boy": [
        skin("Miner", "#33282a", face("#6b4226", "#2a2022", "#54301f", DARK), Cloth("#dba53a").neck(DARK).bib("#3d5f94").patch("#2f4a76", 6, 10, 2, 3),
             arm(Cloth("#dba53a"), "#b98424", DARK, 9), leg(Cloth("#3d5f94").patch("#6f8cb8", 2, 9, 2, 4), "#4a3a32", 5)),
        skin("Ranger", "#8a4a2a", face("#3f8a5a", "#6d3a22", "#b06a52", TAN), Cloth("#3f7442").band("#2c5534", 0, 3).neck(TAN).belt(y=14).band("#c9b26a", 19)
             .patch("#d8c89a", 6, 4, 2, 1).patch("#d8c89a", 6, 6, 2, 1), arm(Cloth("#3f7442").band(LEATHER, 12, 4), "#8a6238", TAN, 4), leg(Cloth("#8a7654"), LEATHER, 8, "#8a6238")),
        skin("Smith", "#c8602c", beard(face("#4a78a8", "#a84a20", "#8e4a3a", PALE), "#b5542a"), Cloth("#7d8590").neck(PALE).bib("#75492b", 5).belt("#3f2a1e", 14),
             arm(Cloth("#7d8590").band(PALE, 7, 8), "#8a5c36", "#5a3a24", 5), leg(Cloth("#3f434c").patch("#75492b", 0, 0, 4, 8), "#3f2a1e", 5)),
        skin("Sailor", "#2b2f3d", face("#3a4a5a", "#22252e", "#9a6248", OLIVE), Cloth("#efece2").stripes("#2f4d86", range(3, 17, 4)).band("#c8362f", 0, 2).patch("#c8362f", 6, 2, 2, 3).belt("#2a2a33", 18),
             arm(Cloth("#efece2").stripes("#2f4d86", (3, 7)), "#2f4d86", OLIVE, 8), leg(Cloth("#24355e"), "#2a2a33", 3, "#efece2")),
        skin("Scholar", "#e6e6ea", glasses(face("#5a6a8a", "#dcdce0", "#7a4630", BROWN), GOLD), Cloth("#5b3f8f").patch(GOLD, 5, 0, 1, 20).patch("#efe4c8", 6, 0, 2, 20).band("#a8402f", 14, 2),
             arm(Cloth("#5b3f8f"), GOLD, BROWN, 4), leg(Cloth("#5b3f8f").band(GOLD, 15).band("#3a3444", 16, 3), LEATHER, 3))],
    "Girl": [
        skin("Gardener", "#d4622e", freckles(face("#4c9a4a", "#a8481f", "#d4706a", PALE)), Cloth("#f3d45a").neck(PALE).bib("#4f8f52").patch("#f6f0e4", 6, 10, 1, 3).patch("#f6f0e4", 5, 11, 1, 1),
             arm(Cloth("#f3d45a"), "#f6f0e4", PALE, 11), leg(Cloth("#4f8f52"), "#cf4436", 7, "#e8705c")),
        skin("Explorer", "#2e2428", face("#5a3a22", "#241c20", "#8a3f3a", DARK), Cloth("#c9ad72").band("#e0703a", 0, 3).patch("#e0703a", 6, 3, 1, 3).patch("#a68a52", 1, 6, 4, 4).patch(LEATHER, 1, 6, 4, 1).belt(),
             arm(Cloth("#c9ad72"), "#a68a52", DARK, 10), leg(Cloth("#6b6a42").band(DARK, 10, 5), LEATHER, 6, "#efe4c8")),
        skin("Knight", "#ecc866", face("#3f74b8", "#b8923a", "#cf7068", PALE), Cloth("#aab0bb", "plate").patch("#2f5aa8", 2, 2, 6, 18, BOTH).patch(GOLD, 6, 5, 1, 6).patch(GOLD, 5, 6, 1, 4).patch(GOLD, 4, 7, 1, 2).belt(y=14),
             arm(Cloth("#aab0bb", "plate").band("#7d8390", 6).band("#7d8390", 11), "#7d8390", LEATHER, 4), leg(Cloth("#aab0bb", "plate").band("#2f5aa8", 0, 4).band("#d9dde6", 10, 2), "#7d8390", 5)),
        skin("Snowfarer", "#e8eef6", face("#3aa6b0", "#8a93a8", "#b85a5a", OLIVE), Cloth("#2f98a6").band("#f4f1ea", 0, 3).patch("#f4f1ea", 6, 3, 1, 17).band("#f4f1ea", 18, 2).buttons("#1f5a68", (6, 10, 14)),
             arm(Cloth("#2f98a6"), "#f4f1ea", "#c8465a", 4), leg(Cloth("#33405e"), "#8a6a4c", 7, "#f4f1ea").band("#f4f1ea", 15)),
        skin("Tinker", "#c8508a", glasses(face("#7a4a2a", "#4a2a38", "#a8484a", BROWN), "#3a3a44"), Cloth("#70452c", "skin").patch("#efe4c8", 5, 0, 3, 16).band("#e8dcc0", 0, 2).buttons(GOLD).belt("#2a2a33"),
             arm(Cloth("#70452c", "skin").band("#d98a2e", 4, 2), "#e8dcc0", BROWN, 4), leg(Cloth("#3a3f4e").patch("#d98a2e", 0, 3, 4, 1, AROUND), "#2a2a33", 7, GOLD))]}

def head(picture):
    """The head of a portrait that looks straight ahead."""
    middle, size = (int(picture.shape[0] * 0.215), picture.shape[1] // 2), 32
    return picture[middle[0] - size:middle[0] + size, middle[1] - size:middle[1] + size]


records, faces = [], []
for gender, name in enumerate(("Girl", "Boy")):
    body = BODIES[name]
    for number, (title, hair, coats) in enumerate([("Settler", *FIRST_SKINS[name]), *SKINS[name]]):
        texture, preview = f"Skins/{name}{number}", f"Previews/{name}{number}Portrait"
        body.draw(coats, BUNDLE + texture, name)
        layers = [(name, BUNDLE + texture, (1, 1, 1)), ("Hair", body.folder + "/Hair", rgb(hair) / 255)]
        if number == 0:
            layers += [(part, body.folder + "/Clothes", (1, 1, 1)) for part in ("Shirt", "Pants", "Socks", "Shoes")]
        parts = [(body.mesh(part)[0], *look) for part, *look in layers]
        save(portrait(parts), BUNDLE + preview + ".png")
        if number == 0:
            faces.append((name, head(portrait(parts, (160, 212), yaw=0, pitch=0))))
        records.append({"Name": title, "Id": number, "Gender": gender, "HairColor": hair, "TexturePath": texture,
                        "SpritePath": preview, "ExportSpritePath": texture, "Version": 1})
write(BUNDLE + "SkinPackMap.json", {"components": [{"type": "SkinPackMap", "Datas": records}]})
write_sheet("UI/Chat/Faces", faces, across=2)
