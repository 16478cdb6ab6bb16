"""The bog hag: bent under a basket of bottles, with a toadstool for a hat."""
from creatures import INK, Creature, blow, glow, with_act
from modelling import Coat, creature_states, shift, swing, turn
from models.humanoid import fall, jointed, legs

hag = jointed(Creature("Witch"), arm=5, build=14)
hag.bone("Head", (0, 40, 3), "Body")
SKIN, HAIR = "#c9b08c", "#d4d4c8"
robe = Coat("#44603e", "cloth", 1.5).patches("#5c7444", 0.3, 2)
face = Coat(SKIN).dip(HAIR, 13, ("left", "right", "back"), "top").draw("front", (0, 2), "hkk.... h.kkk.. h.kkk.. h...... h.l.... h..k... h...ktk .....kk", INK | {"h": HAIR, "l": "#a08664"}, mirror=True)
hag.lump("Head", (14, 13, 12), (0, 45.5, 5), face)
hag.rod("Head", [(0, 46.5, 11), (0, 44.6, 16), (0, 42, 17)], [3, 2.5, 1], Coat("#c99878"))
hag.pair("Head", (3, 16, 6), (7.6, 41, 4), Coat(HAIR, "hair", 1.6), bottom=0.4)
spotted = Coat("#c42f3c")
for side in ("front", "back", "left", "right"):
    spotted.draw(side, (3, 1), "..........www......... .www......www......ww. wwwww.............wwww .www...........w...ww.", INK)
hag.lump("Head", (28, 6, 28), (0, 55, 4), spotted.dip("#e8d8b8", 1), top=0.72)
hag.lump("Head", (20, 4, 20), (0, 60, 4), Coat("#c42f3c").draw("top", (3, 3), ".ww. wwww .ww.", INK), top=0.5)
hag.lump("Body", (15, 17, 11), (0, 32, 0), robe)
hag.lump("Body", (21, 19, 18), (0, 15.5, 0), Coat("#44603e", "cloth", 1.5).dip("#33422e", 4, ragged=5).dip("#b89a5a", 2, ("front", "back", "left", "right"), "top"), top=0.66)
hag.lump("Body", (15, 15, 9), (0, 32, -10), Coat("#a87c42", "cloth").bands("#7a5428", 3), bottom=0.75)
hag.lump("Arm", (7, 17, 7), (9.5, 32.5, 0), robe, bend="Forearm", top=0.7)
hag.lump("Forearm", (4, 5, 4), (9.5, 22, 0), Coat(SKIN))
hag.lump("Shin", (5, 8, 5), (4, 5, 0), Coat("#3a2c28"))
hag.lump("Shin", (5, 3, 10), (4, 1.5, 3), Coat("#3a2c28"), front=0.4)
hag.lump("ForearmR", (2, 4, 2), (9.5, 22, 3.6), Coat("#d8e4e0"))
hag.lights()
hag.pair("Head", (2, 1.6, 1), (3.4, 48, 11), glow("#d8f050"))
hag.lump("ForearmR", (6, 6, 6), (9.5, 17.6, 3.6), glow("#d05ae8"), top=0.55)
for x, colour in ((-4.4, "#6ae06a"), (0, "#ff7a5a"), (4.4, "#5ab8ff")):
    hag.lump("Body", (3.4, 6, 3.4), (x, 41.5, -11.5), glow(colour), (-10, 0, -x * 3), top=0.45)

BENT = dict(ArmR=turn(x=-20), ForearmR=turn(x=-55))
hag.move("idle", 3, True, Body=turn(x=[12, 15, 12]), Head=turn(x=-14, y=[0, 18, 0, -18, 0]), ArmL=turn(x=-14), ForearmL=turn(x=[-30, -50, -30]), **BENT)
hag.move("walk", 0.75, True, Body=[turn(x=14, z=[5, -5, 5]), shift(y=[0, 1, 0, 1, 0])], Head=turn(x=-16, z=[-4, 4, -4]), ArmL=swing(-25), **BENT, **legs(20, 25))
hag.move("attack", 1, Body=turn(x=blow(12, -8, 22), y=blow(0, 28, -16)), Head=turn(x=blow(-14, 0, -20)), ArmR=turn(x=blow(-20, -150, -75), z=blow(0, 38, 0)),
         ForearmR=turn(x=blow(-55, -50, 0)), ArmL=turn(x=blow(-14, -70, 10)))
hag.move("drink", 1.6, Body=turn(x=[12, -4, -8, -4, 12]), Head=turn(x=[-14, -24, -32, -24, -14]), ArmR=turn(x=[-20, -52, -60, -52, -20], y=[0, -32, -32, -32, 0]),
         ForearmR=turn(x=[-55, -50, -56, -50, -55]))
fall(hag)
hag.finish(with_act(creature_states(), "Drink", "Drink"))
