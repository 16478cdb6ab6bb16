"""Whoever walks on two legs: the same joints and measures, and movements that fit them all."""
from modelling import Model, shift, swing, turn

SIDES = (("L", -1), ("R", 1))


def humanoid(name, folder, arm=7, build=16):
    return jointed(Model(name, folder), arm, build)


def jointed(model, arm=7, build=16):
    model.bone("Body", (0, 22, 0))
    model.bone("Head", (0, 42, 0), "Body")
    for side, way in SIDES:
        model.bone("Arm" + side, (way * (build / 2 + arm / 2), 39.5, 0), "Body")
        model.bone("Forearm" + side, (way * (build / 2 + arm / 2), 30, 0), "Arm" + side)
        model.bone("Leg" + side, (way * 4, 22, 0))
        model.bone("Shin" + side, (way * 4, 11, 0), "Leg" + side)
    model.head = "Head"
    return model


def figure(model, arm=7, build=16, grow=0.0, head=True):
    """The bare body, with coats "head", "chest", "arm" and "leg"."""
    if head:
        model.box("Head", (16, 16, 16), (0, 8, 0), "head", grow)
    model.box("Body", (build, 20, 9), (0, 10, 0), "chest", grow)
    limbs(model, "arm", "leg", grow, arm)


def limbs(model, arm_coat, leg_coat, grow=0.0, arm=7):
    for limb, coat, size, at, below in (("Arm", arm_coat, (arm, 21, arm), (0, -8, 0), "Forearm"),
                                        ("Leg", leg_coat, (8, 22, 8), (0, -11, 0), "Shin")):
        if coat:
            right = model.box(limb + "R", size, at, coat, grow, bend=below + "R")
            model.box(limb + "L", size, at, coat, grow, bend=below + "L", mirror=right)


def legs(amount, knee=None):
    """Steps that bend the knee while the leg swings forwards. Forwards is a negative angle."""
    knee = amount if knee is None else knee
    return {"LegR": swing(-amount), "LegL": swing(amount),
            "ShinR": turn(x={0: 4, 0.25: 3, 0.5: 6, 0.78: knee, 1: 4}), "ShinL": turn(x={0: 6, 0.28: knee, 0.5: 4, 0.75: 3, 1: 6})}


def fall(model, name="dead"):
    """Knees give way, then it lies on its back."""
    model.clip(name, 1.1, Rig=[turn(x={0: 0, 0.35: -12, 0.7: -94, 0.82: -87, 1: -90}),
                               shift(y={0: 0, 0.35: -3, 0.7: 4, 1: 4}, z={0: 0, 0.7: 10, 1: 12})],
               Head=turn(x=[0, 25, -18, 0], z=[0, 6, 14]), ArmR=turn(x=[0, -60, -20, 0], z=[0, -30, -55]),
               ArmL=turn(x=[0, -50, -10, 0], z=[0, 25, 40]), LegR=turn(x={0: 0, 0.35: -35, 0.7: -14, 1: -4}),
               LegL=turn(x={0: 0, 0.35: -30, 0.7: 0, 1: 0}), ShinR=turn(x={0: 0, 0.35: 60, 0.7: 22, 1: 8}),
               ShinL=turn(x={0: 0, 0.35: 55, 0.7: 4, 1: 2}))
