"""A blue songbird and the eagle. Wings are built spread, and fold back along the body."""
from creatures import INK, Creature, with_act
from modelling import Coat, creature_states, shift, stretch, turn


def flier(kind, middle, neck, shoulder):
    bird = Creature(kind)
    bird.bone("Body", (0, middle, 0))
    bird.bone("Head", neck, "Body")
    bird.joints("Wing", shoulder, "Body")
    bird.joints("Leg", (1.5, middle - 2, 0), "Body")
    return bird


def finish(bird, middle, beat, ground):
    """`beat`: the moves of flight. `ground`: whether it ever walks."""
    folded = [turn(x=-70, y=86), stretch(0.8, 1, 0.8)]
    flight = dict(Leg=turn(x=70), **beat[1])
    bird.move("fly", beat[0], True, **flight)
    if ground:
        bird.move("idle", 2.5, True, Body=turn(x=-18), Leg=turn(x=18), Wing=folded, Head=turn(x=[16, 16, 16, 60, 16], y={0: 0, 0.1: 40, 0.25: 40, 0.3: -35, 0.5: -35, 0.55: 0, 1: 0}))
        bird.move("walk", 0.35, True, Rig=shift(y=[0, 3, 0]), Body=turn(x=[-12, -22, -12]), Leg=turn(x=18), Head=turn(x=14), Wing=folded)
    else:
        bird.clips["idle"] = bird.clips["walk"] = bird.clips["fly"]
    bird.move("falling", 0.7, True, Body=turn(x=55, y=[0, 360], shape="linear"), Wing=turn(z=[60, 75, 60]))
    bird.move("dead", 0.5, Body=[turn(z=[40, 170, 165]), shift(y=[0, -middle * 0.4])], Wing=turn(y=25, z=[30, -8]), Head=turn(y=[0, 50]))
    states = with_act(creature_states(), "Fly", "Fly", until="!Fly")
    states["parameters"] |= {"Fall": "trigger", "Dead_floor": "trigger"}
    layer = states["layers"][0]
    layer["any"] = [{"state": "Falling", "when": "Fall", "over": 0.2}]
    for name in ("Idle", "Walk", "Fly"):
        layer["states"][name]["to"][:0] = [{"state": "Dead", "when": "IsDead", "over": 0.1}]
    # The game goes on saying that a dead bird lies on the floor; a new life must not hear it.
    layer["states"]["Idle"]["to"].insert(1, {"state": "Idle", "when": "Dead_floor"})
    layer["states"]["Falling"] = {"clip": "falling", "to": [{"state": "Lying", "when": "Dead_floor", "over": 0.1}]}
    layer["states"]["Lying"] = {"clip": "dead"}
    del layer["states"]["Attack"]
    bird.finish(states)


BLUE, NAVY = "#3f9ae0", "#2a56a0"
bird = flier("Bird", 6, (0, 8, 3), (3, 8, 1.5))
bird.lump("Body", (7, 6, 9), (0, 6, 0), Coat(BLUE).dip("#f6b04a", 4, ("front", "bottom")).dip("#f6b04a", 2), back=0.6)
bird.lump("Body", (6, 1, 7), (0, 7, -7.4), Coat(NAVY, "hair"), (10, 0, 0), front=(0.4, 1, 1))
bird.lump("Head", (6, 5, 5), (0, 10.5, 4), Coat(BLUE).dip("#fff8ec", 2).flanks((0, 1), "kw kk", INK).draw("front", (0, 1), "k k", INK, mirror=True))
bird.lump("Head", (2, 2, 3), (0, 10, 7.8), Coat("#40343a"), front=0.2)
bird.rod("Head", [(0, 12.5, 4.5), (0, 15.5, 1)], [2.4, 0.6], Coat(NAVY))
bird.lump("Wing", (10, 1, 6), (8, 8, 0), Coat(NAVY, "hair").draw("top", (3, 0), "w " * 6, INK), right=(1, 1, 0.5))
bird.lump("Leg", (1, 4, 1), (1.5, 2, 0), Coat("#40343a"))
finish(bird, 6, (0.2, dict(Wing=turn(z=[55, -45, 55]), Body=shift(y=[-0.5, 0.5, -0.5]))), ground=True)

BROWN = "#5e4028"
eagle = flier("Eagle", 9, (0, 11, 8), (4, 12, 2))
eagle.joints("Tip", (20, 12, 2), "Wing")
eagle.lump("Body", (11, 10, 20), (0, 9, -1), Coat(BROWN, "fur"), back=0.55)
eagle.lump("Body", (15, 1.4, 11), (0, 10, -16), Coat("#f4efe2", "hair"), front=(0.35, 1, 1))
eagle.lump("Head", (9, 9, 10), (0, 11.5, 12), Coat("#f4efe2", "fur").flanks((0, 1), "kkkk .yk. .yk.", INK), front=0.75)
eagle.rod("Head", [(0, 11.6, 16.5), (0, 11, 20), (0, 8, 21)], [4, 3, 0.6], Coat("#f0b42e"))
eagle.lump("Wing", (17, 2, 14), (12, 12, 0), Coat(BROWN, "fur").bands("#9a7040", 14, 3, along="z"))
for angle, z in ((-8, 5), (6, 1.4), (20, -2.4), (36, -6)):
    eagle.lump("Tip", (17 - angle / 9, 1, 4), (27 - angle / 18, 12 + angle / 99, z - angle / 16), Coat("#40302a", "fur"), (0, angle, 0), right=0.5)
eagle.lump("Leg", (2.6, 7, 2.6), (2, 3.5, 0), Coat(BROWN).dip("#f0b42e", 4))
SOAR = lambda up, down: {0: 6, 0.08: up, 0.2: down, 0.32: up, 0.44: down, 0.56: 8, 0.8: 3, 1: 6}
finish(eagle, 9, (2.8, dict(Wing=turn(z=SOAR(34, -22)), Tip=turn(z=SOAR(-10, 12)), Body=turn(z=[0, 0, 5, -5, 0]))), ground=False)
