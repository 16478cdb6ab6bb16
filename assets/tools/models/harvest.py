"""The frights of autumn: the patchwork brute, the ghost and the harvest jack."""
from creatures import INK, Creature, blow, glow
from modelling import Coat, shift, stretch, swing, turn
from models.humanoid import fall, jointed, legs


def lumber(body, walk, run, degrees, **always):
    body.move("idle", 3.4, True, **dict(Body=turn(x=[3, 6, 3], z=[-2, 2, -2]), Head=turn(z=[9, 3, 9]), Arm=turn(z=[6, 9, 6])) | always)
    for name, seconds, step, lean in (("walk", walk, degrees, 5), ("run", run, degrees * 1.5, 18)):
        body.move(name, seconds, True, Body=[turn(x=lean, z=[6, -6, 6]), shift(y=[0, 1.2, 0, 1.2, 0])], ArmR=swing(step), ArmL=swing(-step),
                  Forearm=turn(x=-lean * 3), **legs(step), **always)
    fall(body)


brute = jointed(Creature("CursedFrank"), arm=10, build=24)
brute.bone("Head", (0, 54, 2), "Body")
brute.joints("Arm", (17, 50, 0), "Body")
brute.joints("Forearm", (17, 35, 0), "Arm")
SEAM = ".k..k..k..k..k..k..k..k. kkkkkkkkkkkkkkkkkkkkkkkk .k..k..k..k..k..k..k..k."
sack = lambda colour, patch: Coat(colour, "cloth", 1.6).patches(patch, 0.35, 3)
brute.lump("Body", (26, 34, 16), (0, 38, 0), sack("#b8945c", "#7a5a8a").draw("front", (1, 14), SEAM, INK).draw("front", (15, 4), "rr.rr rrrrr .rrr. ..r..", INK), bottom=0.72)
brute.lump("Head", (17, 17, 15), (0, 63, 3), Coat("#c9a86a", "cloth").draw("front", (2, 11), " ".join(row[:13] for row in SEAM.split()), INK).draw("front", (10, 4), "k...k .k.k. ..k.. .k.k. k...k", INK))
brute.pair("Head", (6, 7, 3), (7.6, 73, 2), Coat("#7a5a8a", "cloth"), tilt=(0, 0, -25), top=0.5)
brute.lump("Arm", (11, 32, 11), (17.5, 36, 0), sack("#4f7a78", "#b8945c").bands("#241c26", 40, 1, 15), bend="Forearm", top=0.7)
brute.lump("Leg", (9, 23, 11), (5, 11.5, 0), sack("#8a4a3c", "#b8945c"), bend="Shin")
brute.rod("Body", [(5, 48, -7), (9, 60, -16)], [1.2, 1.2], Coat("#c9d1d8"))
brute.lump("Body", (4, 4, 4), (9.4, 61, -17), Coat("#d8372b"), (30, 30, 0))
brute.lights()
brute.lump("Head", (6, 6, 1), (4, 65, 10.8), glow("#9af05a").draw("front", (1, 1), "k..k . . k..k", INK))
lumber(brute, 1.1, 0.65, 24)
brute.move("attack", 0.8, Body=turn(x=blow(4, -10, 24), y=blow(0, 30, -24)), ArmR=turn(x=blow(0, -150, -60), z=blow(0, 20, 0)), ArmL=turn(x=blow(0, -40, 20)))
brute.finish()

ghost = Creature("Ghost")
ghost.bone("Body", (0, 34, 0))
ghost.bone("Tail", (0, 24, 0), "Body")
ghost.joints("Arm", (9, 39, 1), "Body")
sheet = lambda: Coat("#cfe2ee", "hair", 0.6)
ghost.lump("Body", (18, 14, 16), (0, 47, 1), sheet().draw("front", (2, 2), "...kkk. .kkkkk. kkkkkk. kkkkk.. .kkk... . .......k ......kk ......kk ......kk .......k", {"k": "#26304a"}, mirror=True))
ghost.lump("Body", (18, 5, 16), (0, 56.5, 1), sheet(), top=0.5)
ghost.lump("Body", (23, 18, 20), (0, 31, 0.5), sheet().dip("#94b4d4", 3, ragged=6), top=0.78)
ghost.rod("Tail", [(0, 24, 0), (0, 13, -4), (0, 7, -13)], [15, 9, 1], Coat("#94b4d4", "hair"))
ghost.rod("Arm", [(9, 39, 1), (14, 36, 9), (14, 31, 14)], [6, 6, 1], sheet())
ghost.lump("ArmR", (6, 2, 6), (14, 28.6, 14), Coat("#3c3a44"), top=0.3)
ghost.lights()
ghost.pair("Body", (2, 2, 1), (4, 49.4, 9), glow("#8affe0"))
ghost.lump("ArmR", (5, 6, 5), (14, 24.6, 14), glow("#8affe0").dip("#3c3a44", 1))
for name, seconds, lean in (("idle", 3, 0), ("walk", 1.8, 10), ("run", 0.9, 26)):
    ghost.move(name, seconds, True, Body=[turn(x=lean, z=[-4, 4, -4]), shift(y=[0, 3, 0])], Tail=turn(x=lean, y=[-30, 30, -30]), Arm=turn(x=[-lean, -lean - 12, -lean]))
ghost.move("attack", 0.7, Body=[turn(x=blow(0, -16, 28)), shift(z=blow(0, -4, 10)), stretch(blow(1, 1.2, 1))], Arm=turn(x=blow(0, -90, -15), y=blow(0, 30, -15)))
ghost.move("dead", 1.2, Body=[stretch([1, 0.9, 1.3], [1, 1.2, 0.12], [1, 0.9, 1.3]), shift(y=[0, 4, -32]), turn(y=[0, 120, 200])])
ghost.finish()

jack = jointed(Creature("PumpkinJack"), arm=5, build=14)
rind = lambda: Coat("#e8802a").bands("#bc5a1c", 4, along="x", start=1)
straw, stick = Coat("#e6c660", "hair", 1.6), Coat("#6a4a2e", "fur")
jack.lump("Head", (20, 10, 18), (0, 50, 0), rind())
jack.lump("Head", (20, 3, 18), (0, 43.5, 0), rind(), bottom=0.7)
jack.lump("Head", (20, 3, 18), (0, 56.5, 0), rind(), top=0.7)
jack.rod("Head", [(0, 57, 0), (1, 62, 0), (5, 64, 0)], [4, 3, 1], Coat("#4f7a3a"))
jack.lump("Body", (18, 26, 12), (0, 28, 0), Coat("#4a3a68", "cloth").patches("#7a5a3c", 0.2, 2).bands("#c9a86a", 40, 2, 14).dip("#e6c660", 2, ragged=4), top=0.72)
jack.lump("Body", (17, 3, 13), (0, 41, 0), straw, top=0.5)
jack.lump("Arm", (6, 15, 6), (9.5, 33.5, 0), Coat("#4a3a68", "cloth").dip("#e6c660", 3, ragged=3), bend="Forearm", top=0.75)
jack.rod("Forearm", [(9.5, 27, 0), (9.5, 18, 0)], [2.5, 1.5], stick)
jack.lump("Leg", (3, 22, 3), (4, 11, 0), stick, bend="Shin")
jack.lump("Shin", (6, 5, 9), (4, 2.5, 1.5), Coat("#3a2c28"), top=0.7)
jack.part("Pumpkin", active=False, at=(9, 52, 12))
jack.lump("ForearmR", (10, 9, 10), (9.5, 14, 0), rind())
jack.lights()
candle = glow("#ffe060")
jack.pair("Head", (5, 4, 1), (4.6, 52.4, 9), candle, tilt=(0, 0, 14), top=(0.1, 1, 1))
for x, y in ((1.6, 47), (5, 47.8)):
    jack.pair("Head", (3.4, 2.6, 1), (x, y, 9), candle, bottom=(0.2, 1, 1))
lumber(jack, 1, 0.7, 26)
jack.move("attack", 1.1, Body=turn(x=blow(3, -12, 18), y=blow(0, 28, -18)), ArmR=turn(x=blow(0, -185, -100), z=blow(6, 26, 0)), ArmL=turn(x=blow(0, -70, 10)))
jack.finish()
