"""A trader whom the blight has taken: toadstools on the hat, and still the apron of the old trade. It can be cured."""
from creatures import glow, with_act
from modelling import Coat, creature_states, shift, turn
from models.trader import PLAIN, TRADES, coats, villager
from models.zombie import zombie

SKIN = "#93909f"
# the picture's name in the game, and the trade whose clothes it shows
SKINS = {"zombie": "Librarian", "zombie2": "Farmer", "zombie3": "Butcher", "zombie4": "Armorer", "zombie5": "ToolSmith"}


def blighted(look):
    worn = coats(SKIN, "#3c3840", 0, *look[3:])
    worn["head"].draw("front", (2, 6), "kkkk kkkk kkkk .kk.", {"k": "#28222c"}, mirror=True)
    worn["head"].draw("front", (4, 12), "ktkktktk kkkkkkkk .kktkkk.", {"k": "#33262c", "t": "#ece5c8"})
    for name in ("brim", "crown", "chest", "apron", "arm", "leg"):
        worn[name].patches("#4e4a44", 0.33, 1)
    worn["leg"].dip(SKIN, 5, ragged=5)
    return worn


trader = villager("ZombieTrader")
for bone, (x, y, z), size in (("Head", (5, 62, 2), 8), ("Head", (-8, 57, 6), 5), ("Body", (-11, 42, -2), 6)):
    trader.lump(bone, (2, 4, 2), (x, y + 1, z), Coat("#e4dcc2"))
    trader.lump(bone, (size, 3, size), (x, y + 4, z), Coat("#9a4ab8").patches("#e8d0f0", 0.25, 1), top=0.5)
trader.lights()
trader.pair("Head", (2, 2, 1), (4, 50.4, 7.8), glow("#e08aff"))
trader.paint(blighted(PLAIN))
for name, trade in SKINS.items():
    trader.draw(blighted(TRADES[trade]), "Art/Coats/" + name)

trader.clips = dict(zombie.clips)
trader.move("cure", 2, Rig=[turn(y=[0, 5, -5, 8, -8, 10, -10, 12, -12, 6, 0]), shift(y=[0, 0, 2, 5, 0])], Body=turn(x=[10, 30, 20, -14, 0]),
            Head=turn(x=[0, 25, 10, -30, 0]), Arm=turn(x=[-40, -110, -110, -20, 0], z=[0, -15, 0, 110, 10]), Forearm=turn(x=[-20, -90, -90, 0, -10]))
trader.finish(with_act(creature_states(), "Cure", "Transmutation"))
trader.also("ZombieTraderBaby", size=0.46, head=1.35)
