"""The fusewick: a powder keg on stilts, with its wick alight. Before it bursts it squats, swells and shakes."""
from creatures import Creature, glow
from modelling import Coat, shift, stretch, swing, turn

keg = Creature("Creeper")
keg.bone("Body", (0, 19, 0))
keg.bone("Lid", (0, 45, -8), "Body")
keg.bone("Spark", (4, 55, -3), "Lid")
keg.joints("Leg", (5, 20, 0))
keg.joints("Shin", (6, 11, -4), "Leg")
keg.joints("Arm", (11, 32, 0), "Body")
IRON = "#3c3a44"
staves = lambda: Coat("#b8402c", "fur", 0.7).bands("#86281f", 4, along="x", start=3)
keg.lump("Body", (23, 11, 22), (0, 32, 0), staves().draw("front", (2, 0), "kkk...... kkkkk.... kkkkkkkk. kkkkkkkk. kkkkkkkk. .kkkkkk..", {"k": "#2a1618"}, mirror=True))
keg.lump("Body", (23, 8, 22), (0, 41.5, 0), staves().dip(IRON, 2), top=0.76)
keg.lump("Body", (23, 8, 22), (0, 22.5, 0), staves().dip(IRON, 2, end="top"), bottom=0.76)
keg.lump("Lid", (19, 2, 18), (0, 46, 0), Coat(IRON, "plate"))
keg.rod("Lid", [(0, 47, 0), (0, 52, 0), (4, 55, -3)], [3, 2.5, 2], Coat("#dcc898").bands("#a88c58", 2))
stilt = Coat("#4e4650", "plate")
keg.rod("Leg", [(5, 20, 0), (6, 11, -4)], [4, 3], stilt)
keg.rod("Shin", [(6, 11, -4), (6, 1.5, 0)], [3.5, 2.5], stilt)
keg.lump("Shin", (7, 2, 9), (6, 1, 2), Coat("#d8a23a"), back=(0.4, 1, 1))
keg.rod("Arm", [(11, 32, 0), (15, 28, 1), (15, 24, 4)], [2.5, 2.5, 1.5], stilt)
keg.lights()
fire = glow("#ffc83c")
keg.pair("Body", (5, 2.4, 1), (5.2, 34, 11), fire, tilt=(0, 0, 18))
for x, lean in ((1.5, 35), (4.5, -35)):
    keg.pair("Body", (4.4, 1.4, 1), (x, 28.6, 11 + x / 100), fire, tilt=(0, 0, lean))
keg.lump("Spark", (4, 4, 4), (4.6, 56, -3.4), glow("#fff0a0"), (35, 0, 45))
keg.lump("Spark", (4, 4, 4), (4.6, 56, -3.4), glow("#ff8a22"), (0, 45, 0))

FLICKER = [turn(y=[0, 90, 180, 270, 360], shape="linear"), stretch([1, 1.3, 0.8, 1.2, 0.9, 1.3, 1])]
keg.move("idle", 1.6, True, Body=[turn(z=[-3, 3, -3]), shift(y=[0, -0.8, 0, -0.8, 0])], Spark=FLICKER, Arm=turn(z=[0, 10, 0]))
keg.move("walk", 0.85, True, Body=[turn(x=6, z=[8, -8, 8]), shift(y=[0, 1.6, 0, 1.6, 0])], Lid=turn(x=[0, -7, 0, -7, 0]), Spark=FLICKER,
         LegR=swing(-28), LegL=swing(28), ShinR=turn(x=[0, 0, 0, -35, 0]), ShinL=turn(x=[0, -35, 0, 0, 0]), ArmR=swing(30), ArmL=swing(-30))
# It bursts at half time, which is as long as a fuse burns.
SHAKE = {i / 40: (-1) ** i * i * 0.45 for i in range(21)} | {0.6: 0, 1: 0}
swell = lambda rest, full: {0: rest, 0.1: rest + (full - rest) * 0.4, 0.5: full, 0.65: rest, 1: rest}
keg.move("attack", 3, Body=[turn(z=SHAKE), stretch(swell(1, 1.5), swell(1, 1.2), swell(1, 1.5)), shift(y=swell(0, -5))],
         Lid=turn(x={t: -abs(n) * 3 * (n > 0) for t, n in SHAKE.items()}), Spark=[FLICKER[0], stretch(swell(1, 2.6))],
         Arm=turn(z=swell(0, 130)), Leg=[turn(z=swell(0, 32)), shift(y=swell(0, -3))])
keg.move("dead", 1, Rig=[turn(x={0: 0, 0.5: -96, 0.7: -86, 1: -90}), shift(y=[0, 10, 11], z=[0, 16, 24])], Lid=turn(x=[0, -10, -70]),
         Spark=stretch([1, 0.01, 0.01]), LegR=turn(x=[0, -50, -20]), LegL=turn(x=[0, -20, 10]))
keg.finish()
