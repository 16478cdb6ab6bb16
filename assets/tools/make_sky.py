#!/usr/bin/env python3
"""Sun, moon, stars, rain, snow and lightning: their pictures, materials and templates."""
import json

import numpy as np

from pixels import ASSETS, save

SKY_QUEUE = 1900  # before all that stands in the world; the dome comes earlier still


def grid(size):
    """From -1 to 1, y downwards."""
    return (np.mgrid[0:size, 0:size] + 0.5) / size * 2 - 1


def coarse(values, cells):
    """In as many steps from -1 to 1."""
    return (np.floor(values * cells / 2) + 0.5) / cells * 2


def picture(colour, opaque):
    return np.dstack([np.broadcast_to(np.clip(colour, 0, 255), opaque.shape + (3,)), np.clip(opaque, 0, 1) * 255])


def shine(radius, strength):
    return strength * np.clip(1 - radius, 0, 1) ** 2.6


def sun():
    """A disc of large pixels with eight short rays, in a soft shine."""
    y, x = grid(256)
    cy, cx = coarse(y, 64), coarse(x, 64)
    radius = np.hypot(cx, cy)
    rays = np.maximum(np.cos(8 * np.arctan2(cy, cx)), 0) * np.clip((0.56 - radius) / 0.25, 0, 1)
    steps = np.select([radius < 0.25, radius < 0.3], [1, 0.7], np.round(rays * 3) / 3 * 0.36)
    return picture(255, 1 - (1 - steps) * (1 - shine(np.hypot(x, y), 0.8)))


def moon():
    y, x = grid(256)
    cy, cx = coarse(y, 64), coarse(x, 64)
    disc = np.hypot(cx, cy) < 0.32
    level = 1 - 0.2 * np.clip(np.hypot(cx + 0.1, cy + 0.1) / 0.42, 0, 1) ** 3
    for a, b, size in [(0.1, -0.12, 0.085), (-0.13, 0.05, 0.06), (0.05, 0.16, 0.07), (-0.08, -0.18, 0.04), (0.21, 0.06, 0.04)]:
        level -= 0.1 * (np.hypot(cx - a, cy - b) < size) + 0.08 * (np.hypot(cx - a + 0.015, cy - b + 0.015) < size * 0.75)
    colour = np.where(disc[..., None], np.round(level * 16)[..., None] / 16 * np.array((240, 244, 255)), (150, 180, 255))
    return picture(colour, np.maximum(disc, shine(np.hypot(x, y), 0.85)))


def glow():
    return picture(255, shine(np.hypot(*grid(64)), 1))


def star():
    y, x = grid(16)
    return picture(255, 1.7 - 1.9 * (np.abs(x) ** 0.8 + np.abs(y) ** 0.8) ** 1.25)


def bolt():
    """Across its width: a bright thread in a wide glow."""
    y, x = grid(64)
    return picture(np.dstack([190 + 65 * (np.abs(y) < 0.16), 205 + 50 * (np.abs(y) < 0.16), 255 + 0 * y]),
                   np.clip((0.2 - np.abs(y)) / 0.05, 0, 1) + 0.55 * np.clip(1 - np.abs(y), 0, 1) ** 2)


def flake():
    y, x = grid(8)
    return picture(255, (np.abs(x) + np.abs(y) <= 1.01) * np.where(np.hypot(x, y) < 0.6, 1, 0.75))


def rain():
    """Streaks in the half that trails the particle, so that none reaches through a roof before the particle hits it."""
    rng = np.random.default_rng(5)
    opaque = np.zeros((256, 64))
    for column, top in zip(rng.permutation(np.arange(3, 62, 7)), np.linspace(128, 232, 9).astype(int)):
        length = int(rng.uniform(12, 22))
        opaque[top:top + length, column:column + 2] = np.linspace(rng.uniform(0.7, 1), 0.1, length)[:, None]
    return picture(255, opaque)


# Picture, shader, queue and colour. The rain's colour lifts the dark blue of its particles.
MATERIALS = {
    "Dome": (None, "SkyDome", SKY_QUEUE - 2, None),
    "Star": (star, "Sky", SKY_QUEUE - 1, None),
    "Sun": (sun, "Sky", SKY_QUEUE, None),
    "Moon": (moon, "Sky", SKY_QUEUE, None),
    "Clouds": (None, "Clouds", 2000, None),
    "Rain": (rain, "Precipitation", 3001, [8.2, 5.2, 2.6, 2.0]),
    "Snow": (flake, "Precipitation", 3001, None),
    "Flash": (glow, "Sprite", 3001, None),
    "Bolt": (bolt, "Sprite", 3002, None),
}


def write(path, data):
    file = ASSETS / path
    file.parent.mkdir(parents=True, exist_ok=True)
    file.write_text(json.dumps(data, indent=1 if path.endswith(".json") else None) + "\n")


def node(name, *components, children=(), **more):
    return {"name": name, **more, "components": list(components), **({"children": list(children)} if children else {})}


def renderer(kind, material, **fields):
    return {"type": kind, "materials": ["Materials/Sky/" + material], **fields}


def body(name):
    return node(name, renderer("MeshRenderer", name, mesh="World/Sky/Disc"), {"type": name + "Controller"}, active=False, layer="Cloud")


def sky():
    stars = {"type": "ParticleSystem", "playAtStart": False, "rate": 0, "bursts": [{"time": 0, "count": 1200}], "maxParticles": 1200,
             "startLifetime": 1e6, "startSpeed": 0, "startSize": [1.5, 4.2], "shape": "Shell", "shapeScale": [340, 340, 340],
             "startColor": [[0, "#FFD9B0C0"], [0.15, "#FFFFFFFF"], [0.5, "#D0E0FFB0"], [1, "#A8C0FF50"]]}
    return node("Sky", {"type": "SkyController", "stars": "Stars", "atmosphere": "."}, {"type": "Atmosphere", "dome": "Dome", "stars": "Stars"},
                children=[node("Dome", {"type": "Transform", "scale": [10, 10, 10]}, renderer("MeshRenderer", "Dome"), layer="Cloud"),
                          node("Stars", stars, renderer("ParticleRenderer", "Star"), layer="Cloud")])


def precipitation(name, narrowing, **look):
    """The emitter is narrowed, so that the drops are dense where they can be seen."""
    system = {"type": "ParticleSystem", "playAtStart": False, "shape": "Box", "worldSpace": True, "collidesWith": ["Ground"],
              "dieOnHit": True, "sendMessages": True, "spin": [-60, 60]}
    place = {"type": "Transform", "rotation": [90, 0, 0], "scale": [narrowing, narrowing, 1]}
    return node(name, place, {"type": "Precipitation"}, system, renderer("ParticleRenderer", name, **look), active=False)


def flash():
    system = {"type": "ParticleSystem", "playAtStart": False, "looping": False, "duration": 1.2, "rate": 0, "shape": "Point", "startSpeed": 0,
              "bursts": [{"time": time, "count": 1} for time in (0, 0.2, 0.55, 1.0)], "startLifetime": 0.5, "startSize": [120, 190],
              "colorOverLifetime": [[0, "#E4E8FFFF"], [1, "#B0B8FF00"]]}
    return node("Flash", system, renderer("ParticleRenderer", "Flash"))


TEMPLATES = {
    "Player/Environment": node("Environment", {"type": "EnvironmentManager", "inWaterColor": "#17507C",
                                               **{part.lower() + "Template": "@World/Sky/" + part for part in ("Sun", "Moon", "Sky", "Clouds")}}),
    "World/Sky/Sun": body("Sun"),
    "World/Sky/Moon": body("Moon"),
    "World/Sky/Sky": sky(),
    "World/Sky/Clouds": node("Clouds", {"type": "CloudController", "cloudMaterial": "Materials/Sky/Clouds", "thickness": 4}),
    "World/Sky/Flash": flash(),
    "World/Sky/Bolt": node("Bolt", renderer("LineRenderer", "Bolt", startWidth=7, endWidth=3, startColor="#FFFFFF", endColor="#FFFFFF")),
    "World/Sky/Weather": node("Weather", {"type": "Weather", "Lightning": "Lightning", "Rain": "Rain", "Snow": "Snow"}, children=[
        node("Lightning", {"type": "Lightning", "particlesTemplate": "@World/Sky/Flash", "lineRendererTemplate": "@World/Sky/Bolt"}),
        precipitation("Rain", 0.62, mode="Stretch", stretch=20), precipitation("Snow", 0.56)]),
}


def main():
    for name, (draw, shader, queue, colour) in MATERIALS.items():
        values = {"_Color": colour} if colour else {}
        if draw:
            save(draw(), "Art/Sky/" + name + ".png")
            values["_MainTex"] = "Art/Sky/" + name
        if draw in (star, glow, rain, bolt):
            write(f"Art/Sky/{name}.png.settings", {"filter": "bilinear"})
        write(f"Materials/Sky/{name}.material", {"shader": shader, "queue": queue, "values": values})
    half = 62
    write("World/Sky/Disc.mesh", {"vertices": [0, -half, -half, 0, half, -half, 0, half, half, 0, -half, half],
                                  "uv": [0, 0, 0, 1, 1, 1, 1, 0], "triangles": [[0, 1, 2, 0, 2, 3]]})
    for path, template in TEMPLATES.items():
        write(path + ".json", template)


if __name__ == "__main__":
    main()
