"""The folk of midwinter: a sweet gingerling, a burnt one, and the snapbox, a present that bites."""
from creatures import INK, Creature, blow, glow
from modelling import Coat, shift, swing, turn


def toddle(model, seconds, run=None, **more):
    for name, length, degrees in (("walk", seconds, 32), ("run", run, 50)):
        if length:
            model.move(name, length, True, Rig=[turn(z=[7, -7, 7]), shift(y=[0, 1.5, 0, 1.5, 0])], LegR=swing(-degrees), LegL=swing(degrees),
                       ArmR=turn(y=[25, -25, 25]), ArmL=turn(y=[25, -25, 25]), **more)
    model.move("dead", 0.8, Rig=[turn(x={0: 0, 0.6: -92, 0.75: -85, 1: -90}), shift(y=[0, 3, 3], z=[0, 8, 16])], Arm=turn(z=[0, 50, 30]), Lid=turn(x=[0, -20, -70]))


def gingerling(kind, dough, icing, face):
    cookie = Creature(kind)
    cookie.bone("Body", (0, 14, 0))
    cookie.bone("Head", (0, 29, 0), "Body")
    cookie.joints("Arm", (7, 25, 0), "Body")
    cookie.joints("Leg", (4, 14, 0))
    baked, ink = lambda: Coat(dough, rough=1.8), INK | {"i": icing, "g": "#4fb04a"}
    cookie.lump("Head", (19, 10, 6), (0, 37, 0), baked().draw("front", (2, 0), face, ink, mirror=True))
    cookie.lump("Head", (19, 4, 6), (0, 44, 0), baked().dip(icing, 2, ("front", "back", "left", "right", "top"), "top", 3), top=(0.55, 1, 1))
    cookie.lump("Head", (19, 4, 6), (0, 30, 0), baked(), bottom=(0.55, 1, 1))
    cookie.lump("Body", (15, 16, 5.6), (0, 20.5, 0), baked().draw("front", (6, 4), "rrr rrr . . ggg ggg", ink).dip(icing, 1))
    cookie.lump("Body", (14, 3, 8), (0, 28, 0), Coat(icing, "cloth").bands("#d8372b", 4, 2, along="x"))
    cookie.rod("Arm", [(7, 25, 0), (16, 20, 0)], [6, 5.5], baked().bands(icing, 20, 1, 9), flat=0.8)
    cookie.rod("Leg", [(4, 14, 0), (6, 1.8, 0)], [7, 7], baked().bands(icing, 20, 1, 11), flat=0.72)
    cookie.move("idle", 2.4, True, Body=turn(z=[-3, 3, -3]), Head=turn(z=[5, -5, 5]), ArmR=turn(z=[0, 0, 70, 45, 70, 0, 0]))
    cookie.move("attack", 0.6, Body=turn(x=blow(0, -14, 28)), Arm=turn(y=blow(0, 15, -75), z=blow(0, 85, 20)))
    toddle(cookie, 0.6)
    return cookie


gingerling("CookieGood", "#cf8c48", "#fff8ec", ". ..iii ..ikk ..ikk . pp pp.i ....i .....iii").finish()
burnt = gingerling("CookieAngry", "#553428", "#b8d84a", ".ii ..iii .kkkii .kkkk. ..kkk . ...kkkkk ..ktktkt ..kkkkkk")
burnt.lights()
burnt.pair("Head", (2, 2, 1), (4.4, 38, 3), glow("#ff5a3a"))
burnt.finish()

box = Creature("Creebez")
box.bone("Body", (0, 18, 0))
box.bone("Lid", (0, 39, -11), "Body")
box.joints("Leg", (5, 19, 0))
GOLD = "#f2c94c"
paper = lambda: Coat("#3a6ec8").patches("#8ab8f0", 0.2, 1).bands(GOLD, 30, 4, 9, "x")
box.lump("Body", (22, 19, 22), (0, 27.5, 0), paper().dip("#5a1c2c", 0, ("top",)))
box.lump("Lid", (24, 7, 24), (0, 44.5, 0), paper().dip("#5a1c2c", 0, ("bottom",)).draw("top", (10, 0), "yyyy " * 24, INK))
box.lump("Body", (19, 5, 19), (0, 39, -1), Coat("#3a1420"))
box.pair("Lid", (7, 8, 4), (4.6, 51, 0), Coat(GOLD, "cloth"), tilt=(0, 0, -50), bottom=0.3)
for x in (2.4, 7.6):
    box.pair("Lid", (3.6, 4, 1.5), (x, 39.2, 11), Coat("#fff8ec"), bottom=0.1)
box.pair("Body", (3.4, 3.4, 1.5), (5, 38.6, 9.8), Coat("#fff8ec"), top=0.1)
box.lump("Leg", (3, 18, 3), (5, 10, 0), Coat("#fff8ec").bands("#d8372b", 4, 2, slant=0.7))
box.lump("Leg", (5, 3, 9), (5, 1.5, 2), Coat("#2f7a48"), front=0.4)
box.lights()
box.pair("Lid", (5, 2.4, 1), (6.4, 45, 12), glow("#fff0a0"), tilt=(0, 0, 16))
box.move("idle", 2, True, Body=turn(z=[-3, 3, -3]), Lid=turn(x=[0, 0, -12, 0, -12, 0, 0]))
box.move("attack", 0.7, Body=[turn(x=blow(0, -10, 28)), shift(z=blow(0, -2, 6))], Lid=turn(x=blow(0, -70, 2)))
toddle(box, 0.8, 0.5, Lid=turn(x=[0, -14, 0, -14, 0]))
box.finish()
