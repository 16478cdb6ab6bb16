"""The world's particle effects: their small pictures, materials and templates, one row each."""
import json

import numpy as np

from pixels import ASSETS, rgb, save

SIZE = 16
Y, X = np.mgrid[0:SIZE, 0:SIZE] - (SIZE - 1) / 2  # from the middle, y downwards


# ---- pictures: white, with the shades that the effect's colour is multiplied by

def picture(level, opaque):
    """`opaque` from 0 to 1."""
    grey = np.clip(np.round(level * 8) / 8, 0, 1) * 255
    return np.dstack([grey, grey, grey, np.round(np.clip(opaque, 0, 1) * 4) / 4 * 255])


def radius():
    return np.hypot(X, Y)


def puff():
    lumps = [(-3, 1, 4.2), (3, 1.5, 4.2), (0, -2.2, 5), (0, 2.5, 4.8)]
    near = np.min([np.hypot(X - a, Y - b) / r for a, b, r in lumps], axis=0)
    return picture(1.02 - 0.1 * near - 0.015 * Y, np.minimum((1.15 - near) * 1.5, 0.75))


def spark():
    return picture(1.2 - radius() / 10, (np.abs(X) + np.abs(Y) <= 3.5) | (np.minimum(np.abs(X), np.abs(Y)) < 1) & (radius() < 7))


def flame():
    width = np.interp(Y, [-8, -3, 3, 7, 8], [0.3, 2.2, 4.6, 3.4, 0])
    return picture(0.75 + (Y + 2) / 14 - np.abs(X) / 14, np.abs(X) <= width)


def heart():
    lobes = np.minimum(np.hypot(np.abs(X) - 3, Y + 2.5) / 3.7, 9)
    point = (np.abs(X) + (Y + 1) * 0.95 <= 6.3) & (Y > -2)
    return picture(1.05 - (np.hypot(X + 3, Y + 4) / 22), (lobes <= 1) | point)


def bubble():
    shine = np.hypot(X + 2.5, Y + 2.5) < 1.6
    return picture(np.where(shine, 1, 0.8), (np.abs(radius() - 5.6) < 1) | shine)


def drop():
    width = np.interp(Y, [-7, 0, 3.5, 6.5], [0.3, 2.4, 3.6, 1.5])
    return picture(0.95 - np.abs(X + 1) / 12, (np.abs(X) <= width) & (Y < 7))


def rune():
    lines = ["#..#..#.", ".#.#.#..", "..###...", "...#....", "..###...", ".#.#.#..", "..###...", "...#...."]
    marks = np.array([[c == "#" for c in line] for line in lines])
    return picture(np.ones((SIZE, SIZE)), np.kron(marks, np.ones((2, 2))) > 0)


def remains(colour):
    """A puff in the colour of a player's clothes."""
    return puff() * np.append(rgb(colour) / 255, 1)


def flat():
    return picture(np.ones((SIZE, SIZE)), np.ones((SIZE, SIZE), bool))


PICTURES = [puff, spark, flame, heart, bubble, drop, rune, flat]


# ---- effects: picture and settings; the first system is the main one

ONCE = {"looping": False, "rate": 0, "playAtStart": False, "worldSpace": True}
STEADY = {"looping": True, "playAtStart": False, "duration": 1, "worldSpace": True}
FADE = [[0, "#FFFFFF"], [0.7, "#FFFFFF"], [1, "#FFFFFF00"]]


def burst(count, life, **settings):
    return ONCE | {"duration": 0.1, "bursts": [{"time": 0, "count": count}], "startLifetime": life,
                   "maxParticles": count} | settings


def torch(colour, glow, size=1.0, held=False):
    """Held, the flame is smaller and goes with the hand."""
    return [("flame", STEADY | {
        "rate": 16, "startLifetime": [0.3, 0.5], "startSpeed": [0.25 * size, 0.45 * size],
        "startSize": [0.2 * size, 0.26 * size], "shape": "Box", "shapeScale": [0.04 * size] * 3, "endSize": 0.35,
        "gravity": -0.6 * size, "startColor": colour, "colorOverLifetime": [[0, "#FFFFFF"], [0.5, "#FFFFFF"], [1, glow]],
        "worldSpace": not held, "maxParticles": 12})]


# The game ends an effect on whole seconds of its clock: one whose duration it reads needs two, or may never be seen.
EFFECTS = {
    "TNT": [
        ("puff", burst(46, [0.9, 2.2], startSpeed=[2, 7], startSize=[0.9, 2], shape="Sphere", drag=0.9, endSize=1.6,
                       spin=[-60, 60], startColor=[[0, "#F6F2EA"], [1, "#77706A"]], colorOverLifetime=FADE)),
        ("spark", burst(40, [0.3, 0.8], startSpeed=[8, 15], startSize=[0.3, 0.55], shape="Sphere", drag=0.7, gravity=5,
                        startColor=[[0, "#FFE47A"], [1, "#FF8A2A"]])),
        ("puff", burst(22, [0.3, 0.55], startSpeed=[3, 6], startSize=[1.2, 2.2], shape="Sphere", drag=2, endSize=1.5,
                       startAngle=[0, 360], startColor=[[0, "#FFF0A0"], [1, "#FF7A1E"]], colorOverLifetime=FADE))],
    "BurningFurnace": [
        ("flame", STEADY | {"rate": 7, "startLifetime": [0.4, 0.8], "startSpeed": 0.1, "startSize": [0.12, 0.2],
                            "shape": "Box", "shapeScale": [0.4, 0.4, 0.1], "endSize": 0.3, "gravity": -0.6,
                            "startColor": [[0, "#FFD24A"], [1, "#FF7B22"]], "maxParticles": 10}),
        ("puff", STEADY | {"rate": 3, "startLifetime": [0.8, 1.4], "startSpeed": 0.1, "startSize": [0.12, 0.2],
                           "shape": "Box", "shapeScale": [0.4, 0.3, 0.4], "endSize": 1.5, "gravity": -0.7,
                           "startColor": "#6E6862", "colorOverLifetime": FADE, "maxParticles": 6})],
    "Fishing": [
        ("bubble", STEADY | {"rate": 22, "startLifetime": [0.3, 0.7], "startSpeed": [0.3, 1], "startSize": [0.1, 0.2],
                             "shape": "Circle", "shapeScale": [0.35, 0.35, 0.35], "gravity": -0.8,
                             "startColor": "#D6F0FF", "maxParticles": 24})],
    "Potion": [
        ("puff", burst(30, [0.8, 1.9], startSpeed=[1.2, 3.6], startSize=[0.35, 0.7], shape="Cone", coneAngle=75,
                       shapeScale=[0.3, 0.3, 0.3], drag=1.5,
                       spin=[-90, 90], endSize=1.5, gravity=-0.3, colorOverLifetime=FADE)),
        ("drop", burst(16, [0.3, 0.7], startSpeed=[2, 4], startSize=[0.1, 0.16], shape="Sphere", gravity=9,
                       startColor="#E4F4FF"))],
    "EnchantmentTable": [
        ("rune", STEADY | {"rate": 8, "startLifetime": [1.2, 2], "startSpeed": 0.1, "startSize": [0.18, 0.26],
                           "shape": "Sphere", "shapeScale": [0.8, 0.8, 0.4], "gravity": 0.25, "endSize": 0.6,
                           "startAngle": [0, 360], "spin": [-40, 40],
                           "startColor": [[0, "#D98CFF"], [1, "#B8F0FF"]], "colorOverLifetime": FADE,
                           "maxParticles": 16})],
    "TraderLvlup": [
        ("spark", burst(26, [0.7, 1.5], startSpeed=[0.2, 0.8], startSize=[0.2, 0.34], shape="Sphere",
                        shapeScale=[0.5, 0.5, 0.7], gravity=-3, spin=[-180, 180],
                        startColor=[[0, "#C8FFE0"], [1, "#FFD84A"]], colorOverLifetime=FADE))],
    "Torch": torch([[0, "#FFE07A"], [1, "#FF9A32"]], "#FF5A2000"),
    "TorchElectrium": torch([[0, "#FF8A72"], [1, "#FF3A2E"]], "#B0102000", 0.8),
    "Love": [
        ("heart", STEADY | {"rate": 3.5, "startLifetime": [0.9, 1.5], "startSpeed": 0.2, "startSize": [0.28, 0.42],
                            "shape": "Box", "shapeScale": [0.9, 0.9, 0.4], "gravity": -0.7, "startColor": "#F2415E",
                            "colorOverLifetime": FADE, "maxParticles": 8})],
    "Fireworks": [
        ("spark", burst(140, [1.1, 1.8], duration=2, startSpeed=[8, 10], startSize=[0.6, 0.9], shape="Sphere", drag=1.2,
                        gravity=1.8, endSize=0.4, spin=[-120, 120], colorOverLifetime=FADE)),
        ("spark", burst(50, [0.7, 1.3], startSpeed=[2, 5], startSize=[0.4, 0.7], shape="Sphere", drag=1.2, gravity=1.8,
                        endSize=0.2, startColor="#FFF6D0"))],
    "WaterSplash": [
        ("drop", burst(44, [0.45, 0.8], startSpeed=[2.2, 4.2], startSize=[0.14, 0.24], shape="Cone", coneAngle=28,
                       shapeScale=[0.4, 0.4, 0.4], gravity=9, startColor=[[0, "#F2FAFF"], [1, "#8CC8F8"]]))],
    "BubblesSplash": [
        ("bubble", burst(34, [0.5, 1.3], startSpeed=[0.3, 1.2], startSize=[0.1, 0.22], shape="Sphere",
                         shapeScale=[0.4, 0.4, 0.7], gravity=-1.5, startColor="#DDF3FF"))],
    "SnowballHit": [
        ("flat", burst(14, [0.25, 0.6], duration=2, startSpeed=[1.5, 3], startSize=[0.08, 0.14], shape="Sphere",
                       shapeScale=[0.15, 0.15, 0.15], gravity=9,
                       spin=[-300, 300], startColor=[[0, "#FFFFFF"], [1, "#D4E6F4"]]))],
    "SignalSmoke": [
        ("puff", STEADY | {"rate": 2.5, "startLifetime": 12, "startSpeed": 1, "startSize": [0.7, 1],
                           "shape": "Cone", "coneAngle": 3, "shapeScale": [0.2, 0.2, 0.2], "startAngle": [0, 360],
                           "endSize": 2.6, "spin": [-12, 12],
                           "startColor": [[0, "#A7A29C"], [1, "#7C7670"]], "colorOverLifetime": FADE,
                           "collidesWith": ["SignalSmokeCollider"], "dieOnHit": True, "maxParticles": 64})],
    "PlayerDeath": [
        ("puff", burst(40, [0.7, 1.4], startSpeed=[0.3, 1.2], startSize=[0.35, 0.6], shape="Sphere",
                       shapeScale=[0.4, 0.4, 0.9], gravity=-0.6, spin=[-200, 200], colorOverLifetime=FADE))],
    "PlayerDeathInWater": [
        ("puff", burst(24, [1, 2], startSpeed=[0.2, 0.6], startSize=[0.35, 0.6], shape="Sphere",
                       shapeScale=[0.4, 0.4, 0.9], drag=0.6, spin=[-90, 90], colorOverLifetime=FADE)),
        ("bubble", burst(30, [0.8, 1.8], startSpeed=[0.2, 0.8], startSize=[0.08, 0.18], shape="Sphere",
                         shapeScale=[0.5, 0.5, 0.9], gravity=-1.5, startColor="#DDF3FF"))],
    "TorchInHand": torch([[0, "#FFE07A"], [1, "#FF9A32"]], "#FF5A2000", 0.5, held=True),
    "TorchElectriumInHand": torch([[0, "#FF8A72"], [1, "#FF3A2E"]], "#B0102000", 0.4, held=True),
}

EXPLOSION = [
    ("puff", burst(24, [0.8, 1.6], duration=1.6, startSpeed=[1, 4], startSize=[0.7, 1.4], shape="Sphere", drag=2,
                   gravity=-1.2, endSize=1.8, spin=[-50, 50], startColor=[[0, "#8C857E"], [1, "#4E4945"]],
                   colorOverLifetime=FADE))]

# Small ones that stand around by the hundred aren't drawn from afar.
NEAR_ONLY = ("Torch", "TorchElectrium", "BurningFurnace", "EnchantmentTable")
LOD = {"type": "ParticleLod", "steps": [{"maxDistance": 24, "mode": "Billboard"}]}

# From where the game puts an effect up to where it is seen.
LIFTS = {"Torch": 0.02, "TorchElectrium": 0.02}

# Right before the eyes of who steps into water they would fill the picture.
LOOKS = dict.fromkeys(["WaterSplash", "BubblesSplash"], {"leastDistance": 0.8})

AFTER_WATER = 3001  # or a splash would be painted over by the sea that it rises from

UPWARDS = [-90, 0, 0]  # systems emit along their z axis


def system(picture_name, settings, order=0, look={}):
    return [{"type": "ParticleSystem"} | settings,
            {"type": "ParticleRenderer", "sortingOrder": order, "materials": [f"Materials/Particles/{picture_name}"]} | look]


def effect(systems, beside=(), lift=0, look={}):
    """The main system plays those below it, which are drawn over it. `beside`: further components of each system's object."""
    (name, settings), *others = systems
    main = {"components": [{"type": "Transform", "position": [0, lift, 0], "rotation": UPWARDS},
                           *system(name, settings, look=look), *beside],
            "children": [{"name": name, "components": [*system(name, settings, order, look), *beside]}
                         for order, (name, settings) in enumerate(others, 1)]}
    return {"children": [main | {"name": name}]} if lift else main


def entity_fire():
    """Licks up a burning body, which tells the flames' size, speed and lifetime."""
    flames = {"looping": True, "playAtStart": False, "duration": 1, "worldSpace": False, "rate": 26, "shape": "Box",
              "shapeScale": [0.7, 0.7, 0.7], "endSize": 0.3, "startColor": [[0, "#FFE07A"], [1, "#FF9A32"]],
              "colorOverLifetime": [[0, "#FFFFFF00"], [0.15, "#FFFFFF"], [0.5, "#FFD0A0"], [1, "#FF5A2000"]],
              "maxParticles": 32}
    return effect([("flame", flames)])


def explosion():
    smoke = effect(EXPLOSION)
    smoke["components"] += [{"type": "AudioSource", "spatialBlend": 1},
                            {"type": "ExplosionEffects", "smoke": ".", "audioSource": "."}]
    return smoke


def pieces(count, **settings):
    """Small copies of a block; the game gives them its mesh."""
    return burst(count, [0.5, 1], startSpeed=[1, 2.8], startSize=[0.08, 0.17], shape="Sphere",
                 shapeScale=[0.45, 0.45, 0.45], gravity=9, startAngle=[0, 360], spin=[-400, 400]) | settings


def block_system(settings):
    return [{"type": "ParticleSystem"} | settings, {"type": "ParticleRenderer", "mode": "Mesh"}]


def block_effect(kind, settings, children=(), **parts):
    container = {"type": "BlockParticlesContainer", "Type": kind, "Main": "."} | parts
    return {"components": block_system(settings) + [container],
            "children": [{"name": name, "components": block_system(below)} for name, below in children]
            + [{"name": "Ground"}] * bool(children)}


def beam():
    """A pillar of light. Its mesh is as high as a size of 1 has to be for the game's size per block."""
    height, half = 1 / 0.035, 0.2
    corners = [(-half, -half), (half, -half), (half, half), (-half, half)]
    mesh = {"vertices": [], "uv": [], "triangles": [[]]}
    for i, (x, z) in enumerate(corners):
        x1, z1 = corners[(i + 1) % 4]
        first = 4 * i
        mesh["vertices"] += [x, 0, z, x, height, z, x1, height, z1, x1, 0, z1]
        mesh["uv"] += [0, 0, 0, 1, 1, 1, 1, 0]
        mesh["triangles"][0] += [first, first + 1, first + 2, first, first + 2, first + 3]
    save_text("World/Particles/Beam.mesh", mesh)
    light = burst(1, 1e9, startSpeed=0, startSize=1, shape="Point", colorOverLifetime="#FFFFFFB0")
    sparks = STEADY | {"rate": 6, "startLifetime": [0.8, 1.4], "startSpeed": [0.5, 1.2], "startSize": [0.1, 0.2],
                       "shape": "Circle", "shapeScale": [0.5, 0.5, 0.5], "gravity": -1, "colorOverLifetime": FADE}
    return {"components": [{"type": "ParticlesSettingsGo", "MainParticleSystem": "light", "TargetSystems": ["light"],
                            "SecondarySystems": ["light/sparks"]}],
            "children": [{"name": "light",
                          "components": [{"type": "Transform", "position": [0, -0.5, 0]},
                                         {"type": "ParticleSystem"} | light,
                                         {"type": "ParticleRenderer", "mode": "Mesh", "mesh": "World/Particles/Beam",
                                          "keepsWidth": True, "materials": ["Materials/Particles/flat"]}],
                          "children": [{"name": "sparks",
                                        "components": [{"type": "Transform", "position": [0, 1, 0], "rotation": UPWARDS}]
                                        + system("spark", sparks)}]}]}


def save_text(path, value):
    path = ASSETS / path
    path.parent.mkdir(parents=True, exist_ok=True)
    path.write_text(json.dumps(value) + "\n")


def main():
    for draw in PICTURES:
        save(draw(), f"Art/Particles/{draw.__name__}.png")
        save_text(f"Materials/Particles/{draw.__name__}.material",
                  {"shader": "Particles", "queue": AFTER_WATER, "values": {"_MainTex": f"Art/Particles/{draw.__name__}"}})
    save(remains("f8eed8"), "Art/Particles/BoyDeath.png")
    save(remains("e6bce4"), "Art/Particles/GirlDeath.png")
    for name, systems in EFFECTS.items():
        save_text(f"World/Particles/{name}.json", effect(
            systems, [LOD] if name in NEAR_ONLY else [], LIFTS.get(name, 0), LOOKS.get(name, {})))
    save_text("World/Particles/ExplosionEffects.json", explosion())
    save_text("World/Particles/EntityFire.json", entity_fire())
    save_text("World/Particles/BeaconBeam.json", beam())
    shrinking = burst(1, 0.22, startSpeed=0, startSize=0.98, endSize=0, shape="Point")
    save_text("World/Particles/BlockDig.json", block_effect(
        "Dig", pieces(20), [("Falling", pieces(18, planes=["Ground"], bounce=0.3, startLifetime=[1, 1.8])),
                            ("Shrinking", shrinking)],
        DigWithCollision="Falling", DigCubeDecreaser="Shrinking", CollisionPlane="Ground"))
    # For as long as the player digs, and from all sides: a piece that begins inside the block isn't seen.
    chips = pieces(30, bursts=[], rate=45, looping=True, startSpeed=[1.5, 2.5], startLifetime=[0.35, 0.6],
                   startSize=[0.05, 0.1], shapeScale=[0.65, 0.65, 0.65])
    save_text("World/Particles/BlockHit.json", block_effect("Hit", chips))
    dust = pieces(22, startSpeed=[1.8, 2.6], startLifetime=[0.3, 0.45], startSize=[0.06, 0.11], gravity=5,
                  shapeScale=[0.65, 0.65, 0.65])
    save_text("World/Particles/BlockPut.json", block_effect("Put", dust))


if __name__ == "__main__":
    main()
