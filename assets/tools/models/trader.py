"""Village folk: all wear a hat and an apron, whose colours and badge tell the trade."""
from creatures import Creature
from modelling import Coat, shift, swing, turn, write
from models.humanoid import fall, figure, jointed, legs


def villager(kind):
    model = jointed(Creature(kind))
    figure(model)
    model.box("Head", (4, 3, 2), (0, 5.5, 9), "nose")
    model.box("Head", (21, 2, 21), (0, 14, 0), "brim")
    model.box("Head", (15, 5, 15), (0, 17.5, 0), "crown")
    model.box("Body", (12, 21, 1), (0, 6, 5.2), "apron")
    return model


LIGHT, TAN, BROWN, DARK = "#e9b995", "#d39a6c", "#a86f48", "#7c4e34"
INK = {"y": "#f2c94c", "g": "#5d9a3a", "b": "#7a4a26", "w": "#f4efe2", "s": "#c9d1d8", "d": "#6d7680", "r": "#c8402f",
       "u": "#3f86c9", "k": "#2c2630", "p": "#ee9d9a"}
# skin, hair, beard, hat, shirt, apron, badge
PLAIN = (TAN, "#5a3a22", 0, "#8a6a44", "#b9a47c", "#7d6448", "")
TRADES = {
    "Farmer": (TAN, "#b9772e", 1, "#e0bd5c", "#c2553c", "#4f7a3a", "..yy.. .yyyy. y.yy.y .yyyy. y.yy.y .yyyy. ..yy.. ..yy.."),
    "Fisherman": (BROWN, "#d8d8d0", 2, "#2f4f7a", "#dfe6ea", "#e2b432", "...... ..uu.. .uuuu. .ukuu. .uuuu. ..uu.. .uuuu. .u..u."),
    "Shepherd": (LIGHT, "#6b4a2e", 0, "#ece6d6", "#8a9a5a", "#8a6238", "...... .wwww. wwwwww wwkkww wwkkww .wwww. .k..k. .k..k."),
    "Fletcher": (TAN, "#2f2a2c", 1, "#3f7a3c", "#5f8f4a", "#c9a86a", "..dd.. .dddd. ..bb.. ..bb.. ..bb.. .rbbr. rrbbrr r....r"),
    "Librarian": (LIGHT, "#9a9a98", 1, "#8c2f39", "#efe8d4", "#8c2f39", "...... ww..ww wwwwww kkwwkk wwwwww kkwwkk wwwwww yyyyyy"),
    "Cartographer": (DARK, "#2f2a2c", 0, "#2f7a78", "#e6dcc0", "#2f6a70", "wwwwww wggwww wgwwrw wwwrww wwrwuw wrwuuw wwwuuw wwwwww"),
    "Cleric": (BROWN, "#e6e2da", 2, "#5a3f96", "#6c4fae", "#ece4cf", "..bb.. ..dd.. ..dd.. .drrd. drrrrd drwrrd drrrrd .dddd."),
    "Armorer": (DARK, "#3a2a22", 2, "#aab3bc", "#5b6470", "#3a3438", "ssssss ssuuss suuuus ssuuss ssuuss .ssss. .ssss. ..ss.."),
    "WeaponSmith": (LIGHT, "#b5482a", 2, "#34303a", "#9a3a30", "#3a3438", "..ss.. ..ss.. ..ss.. ..ss.. ..ss.. yyyyyy ..bb.. ..yy.."),
    "ToolSmith": (TAN, "#4a3426", 1, "#c9702c", "#6f7f8c", "#4a3a30", "ssssss ssssss ddyydd ..yy.. ..yy.. ..yy.. ..yy.. ..yy.."),
    "Butcher": (LIGHT, "#3a2a22", 1, "#f0ece4", "#c24a44", "#f0ece4", "..rr.. .rrrr. rrpprr rrpprr .rrrr. ..dd.. ..dd.. .dddd."),
    "Leatherworker": (BROWN, "#2f2a2c", 0, "#6a3f22", "#d9c49a", "#b9793c", "...... .bbb.. .kbb.. .bbb.. .kbb.. .bbbbb .bbbbb .kkkkk"),
}


def coats(skin, hair, beard, hat, shirt, apron, badge):
    ink = INK | {"h": hair, "m": "#8f4a40"}
    head = Coat(skin).dip(hair, 9, ("left", "right"), "top", 2).dip(hair, 13, ("back",), "top", 2)
    head.draw("front", (0, 0), "hhhhhhhh " * 4 + "hh...... h..hhh.. ........ ...wk... ...wk...", ink, mirror=True)
    head.draw("front", (0, 11), ("........ ........ ......mm", "........ ....hhhh ...hh.mm",
                                 "hh...... hhhhhhhh hhhhhhmm hhhhhhhh hhhhhhhh")[beard], ink, mirror=True)
    chest = Coat(shirt, "cloth").dip("#4a3526", 3).draw("front", (3, 0), "aa " * 4, {"a": apron}, mirror=True)
    return {"head": head, "nose": Coat(skin, spread=0.4), "brim": Coat(hat, "cloth"),
            "crown": Coat(hat, "cloth").dip("#4a3526", 1), "chest": chest,
            "apron": Coat(apron, "cloth").draw("front", (3, 3), badge, ink).dip(shirt, 1),
            "arm": Coat(shirt, "cloth").dip(skin, 6), "leg": Coat("#56504a", "cloth").dip("#3e2c20", 6)}


trader = villager("Trader")
trader.paint(coats(*PLAIN))
for trade, look in TRADES.items():
    trader.draw(coats(*look), "Art/Traders/" + trade)
write("World/TraderTexturesSet.json", {"components": [{"type": "TraderTexturesSet", "TradersTextures": [
    {"Trader": trade, "Texture": "Art/Traders/" + trade} for trade in TRADES]}]})

trader.clip("idle", 4, True, Body=shift(y=[0, 0.3, 0, 0.3, 0]), Head=turn(y=[0, 14, 0, -16, 0]),
            ArmR=turn(z=[3, 5, 3]), ArmL=turn(z=[-3, -5, -3]), ForearmR=turn(x=-10), ForearmL=turn(x=-10))
trader.clip("walk", 0.9, True, Body=[turn(y=[-4, 4, -4]), shift(y=[0, 0.7, 0, 0.7, 0])], ArmR=swing(24), ArmL=swing(-24),
            ForearmR=turn(x=-16), ForearmL=turn(x=-16), **legs(22, 30))
trader.clip("attack", 0.6, Head=turn(y=[0, 18, -18, 0]), ArmR=turn(x=[0, -95, -80, 0]), ForearmR=turn(x=[0, -50, -20, 0]))
fall(trader)
trader.finish()
trader.also("TraderBaby", size=0.46, head=1.35)
trader.also("Shopkeeper")
