"""Those of the minigames who never fight: the distributor, a fountain of goods, and the wisps that stand for spectators."""
from creatures import INK, Creature, glow
from modelling import Coat, shift, turn

STILL = {"parameters": {}, "layers": [{"name": "Base", "start": "Idle", "states": {"Idle": {"clip": "idle"}}}]}

well = Creature("Distributor")
well.bone("Gem", (0, 45, 0))
well.bone("Wheel", (0, 20, 0))
stone, brass = Coat("#7c8494", "plate"), Coat("#d8a640", "plate")
well.lump("Rig", (28, 6, 28), (0, 3, 0), stone, top=0.8)
well.lump("Rig", (13, 22, 13), (0, 17, 0), Coat("#5a6272", "plate").bands("#d8a640", 9, 1, 3), top=0.8)
well.lump("Rig", (24, 7, 24), (0, 30.5, 0), brass, bottom=0.45)
for degrees in (0, 45):
    well.lump("Wheel", (18, 3 + degrees / 200, 18), (0, 17, 0), brass, (0, degrees, 0))
well.lights()
well.lump("Gem", (12, 9, 12), (0, 49.5, 0), "upper", top=0.05)
well.lump("Gem", (12, 9, 12), (0, 40.5, 0), "lower", bottom=0.05)
GEMS = {"Distributor": ("#6adcd8", "#3fb0c0"), "DistributorIron": ("#eceef2", "#b4bac8"), "DistributorGold": ("#ffd94a", "#e8a020"),
        "DistributorDiamond": ("#6adcd8", "#3fb0c0")}
gems = {kind: {"upper": Coat(upper), "lower": Coat(lower)} for kind, (upper, lower) in GEMS.items()}
well.paint(gems["Distributor"], "Lights")
for kind, coats in gems.items():
    well.draw(coats, "Art/Distributors/" + kind, "Lights")
well.move("idle", 5, True, Gem=[turn(y=[0, 360], shape="linear"), shift(y=[0, 2, 0, 2, 0])], Wheel=turn(y=[0, -360], shape="linear"))
well.finish(STILL, voice=False)

for kind, colour in (("SpectatorBoy", "#9ad8f4"), ("SpectatorGirl", "#f4c0dc")):
    wisp = Creature(kind)
    wisp.bone("Body", (0, 48, 0))
    wisp.joints("Wing", (5, 50, -2), "Body")
    wisp.lump("Body", (12, 11, 11), (0, 49, 0), glow(colour).draw("front", (2, 3), "kw.. kk.. kk.. .... ...k", INK, mirror=True))
    wisp.rod("Body", [(0, 45, -1), (0, 39, -4), (0, 37, -10)], [9, 5, 1], glow(colour))
    wisp.lump("Wing", (9, 7, 1), (10, 53, -3), glow("#fff8ec"), (0, 15, 25), left=0.3)
    wisp.move("idle", 1.2, True, Body=shift(y=[0, 1.5, 0]), Wing=turn(y=[-15, 35, -15, 35, -15]))
    wisp.finish(STILL, voice=False)
