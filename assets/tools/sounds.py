"""The game's sounds by the names that its code plays. A name with several recipes or `takes` gives as many clips."""
import numpy as np

from sounding import (anyof, band, bubble, bubbles, fade, glide, grains, harp, hiss, mix, pitch_of, room, struck, times, tone,
                      tune, voice)

# What lies underfoot: crackles (count, lowest and highest Hz, length), body (Hz ...), ring, and how loud the body is.
GROUND = {
    "Grass": ((26, 900, 5200, 0.016), (95, 150), 0.03, 0.5),
    "Gravel": ((34, 900, 7500, 0.011), (140, 230), 0.02, 0.4),
    "Sand": ((60, 500, 4200, 0.022), (80,), 0.02, 0.3),
    "Snow": ((40, 350, 2400, 0.018), (110,), 0.02, 0.3),
    "Stone": ((9, 1500, 8000, 0.005), (210, 390, 640, 1130), 0.025, 1.3),
    "Wood": ((5, 700, 4000, 0.006), (150, 285, 470, 820), 0.06, 1.9),
    "Ladder": ((5, 1200, 5000, 0.005), (270, 455, 810, 1300), 0.05, 1.6),
    "Leaves": ((46, 2200, 9500, 0.010), (120,), 0.02, 0.12),
    "Wool": ((30, 150, 1100, 0.024), (85,), 0.03, 0.5),
    "Ice": ((10, 2500, 9000, 0.004), (740, 1310, 2150, 3300), 0.035, 0.9),
}


def ground(kind, force=1.0, seconds=0.16):
    (count, low, high, length), body, ring, weight = GROUND[kind]
    crackle = fade(grains(seconds, int(count * force), low, high, length, 1.6), 0.004, seconds, 2.2)
    thud = struck(seconds, [pitch * anyof(0.93, 1.07) / force ** 0.3 for pitch in body], ring * force ** 0.5)
    return mix(crackle / np.max(np.abs(crackle)), 0.45 * weight * thud)


def step(kind):
    """Heel, then toe."""
    return lambda: mix(ground(kind, 0.8, 0.12), (0.45 * ground(kind, 0.6, 0.1), anyof(0.05, 0.075)))


def dig(kind):
    return lambda: mix(ground(kind, 1.3, 0.2), (0.4 * ground(kind, 0.8, 0.12), anyof(0.07, 0.1)))


def put(kind):
    return lambda: ground(kind, 1.8, 0.2)


def crumble(kind):
    return lambda: mix(ground(kind, 2.2, 0.3), *((anyof(0.2, 0.6) * ground(kind, 1, 0.16), anyof(0.03, 0.28)) for _ in range(5)))


def slime(size=1.0):
    def make():
        t = times(0.22)
        return mix(fade(tone(0.22, 130 / size * (1 + 0.5 * np.sin(2 * np.pi * 11 * t))), 0.01, 0.2), 0.5 * bubbles(0.1, 5, 260, 620, 0.05))
    return make


def shards(count=16, seconds=0.5):
    return lambda: mix(fade(band(hiss(0.06), 2500, 12000), 0.001, 0.05),
                       *((anyof(0.1, 0.5) * struck(0.25, [anyof(1800, 5200), anyof(5200, 8800)], 0.05), anyof(0, 1) ** 2 * seconds)
                         for _ in range(count)))


def creak(seconds, low, high, knock):
    """Wood rubbing on wood, then the latch."""
    def make():
        rub = tone(seconds, glide(seconds, low, high, low * 1.2), "saw") * (0.6 + 0.4 * tone(seconds, 23))
        rub = band(rub, 400, 2300) * np.sin(np.pi * times(seconds) / seconds) ** 1.5
        return room(mix(0.5 * rub, (struck(0.2, [p * knock for p in (130, 240, 420, 900)], 0.05), seconds * 0.85)), 0.2, 0.15)
    return make


def pour(low, high, count, seconds=0.7):
    return lambda: mix(bubbles(seconds, count, low, high), 0.25 * fade(band(hiss(seconds), low * 2, high * 5), 0.08, seconds, 2))


def splash(size=1.0):
    return lambda: mix(fade(band(hiss(0.45 * size), 500 / size, 6500), 0.008, 0.3 * size, 4), 0.5 * bubbles(0.25 * size, 14, 350 / size, 1300 / size))


def pain(pitch, vowels):
    def make():
        return fade(voice(0.28, pitch * glide(0.28, 1.05, 1.2, 0.82), vowels, 0.25), 0.015, 0.28, 2.4)
    return make


def pop(start, end, seconds=0.09):
    return lambda: fade(tone(seconds, glide(seconds, start, end)), 0.004, seconds, 3)


def whoosh(low, high, seconds=0.25):
    def make():
        air = hiss(seconds)
        way = np.sin(np.pi * times(seconds) / seconds) ** 2
        return band(air, low, high) * way + 0.4 * band(air, high, high * 2) * way ** 4
    return make


def blast(seconds, low, weight=1.0):
    def make():
        rumble = fade(band(hiss(seconds), 30, 260), 0.004, seconds, 4)
        crack = fade(band(hiss(0.3), 300, 5000), 0.001, 0.2, 5)
        boom = fade(tone(0.7, glide(0.7, low * 2.4, low, low * 0.7)), 0.004, 0.6, 4)
        return np.tanh(2.2 * mix(rumble / np.max(np.abs(rumble)), 0.8 * crack, weight * boom))
    return make


def thunder():
    total = blast(3.2, 46)()
    for at in (0.25, 0.6, 1.1, 1.5):
        total = mix(total, (anyof(0.3, 0.7) * fade(band(hiss(1.4), 40, anyof(200, 500)), 0.04, 1.2, 4), at))
    return total


def rain():
    """Six seconds that join end to start."""
    seconds = 6
    total = 0.5 * band(hiss(seconds), 700, 7000, 1) + 0.5 * band(hiss(seconds), 200, 900, 1)
    for _ in range(420):
        drop = anyof(0.2, 1) ** 3 * fade(struck(0.03, [anyof(900, 4200)], 0.006), 0.001, 0.03)
        total += np.roll(np.pad(drop, (0, len(total) - len(drop))), int(anyof(0, len(total))))
    return total


def click(pitch=1.0, second=0.0):
    """A small switch."""
    def make():
        tick = mix(struck(0.05, [820 * pitch, 1900 * pitch, 3300 * pitch], 0.012), 0.3 * fade(band(hiss(0.02), 2000, 9000), 0.0005, 0.01))
        return mix(tick, (0.6 * tick, second)) if second else tick
    return make


def scrape(low, high, seconds, strokes=1):
    def make():
        one = band(hiss(seconds), low, high) * np.sin(np.pi * times(seconds) / seconds) * (0.7 + 0.3 * tone(seconds, 61, "square"))
        return mix(*((one, i * seconds * 1.15) for i in range(strokes)))
    return make


def chew():
    bite = lambda: fade(grains(0.1, 16, 400, 3800, 0.014), 0.004, 0.1, 2.5)
    return mix(*((anyof(0.6, 1) * bite(), i * 0.19 + anyof(0, 0.03)) for i in range(4)))


def gulp():
    return mix(*((fade(tone(0.13, glide(0.13, 210, 420, 250)), 0.02, 0.13, 2), i * 0.24) for i in range(3)))


def hoofs(gap, kind="Grass"):
    return lambda: mix(*((ground(kind, 1.4, 0.14), at * gap) for at in (0, 0.4, 1, 1.4)))


LOOPS = {"Raining"}

SOUNDS = {
    # the interface
    "ButtonClick": lambda: mix(0.7 * click(0.7)(), 0.5 * harp(pitch_of("A5"), 0.12)),
    "LvlUped": lambda: tune("G4 C5 E5 G5 C6+E6", 0.085),
    "ExpGoten": lambda: tune("E6 B6", 0.05, length=0.35),
    "QuestCompleted": lambda: tune("C5+E5 - C5+E5 G5 - E5+G5+C6", 0.13, length=1.4),
    "OpenRewardWindow": lambda: mix(tune("C4 G4 C5 D5 G5 C6", 0.07, length=1.6), 0.1 * whoosh(800, 5000, 0.8)()),
    "ClaimReward": lambda: tune("G5 B5 D6+G6", 0.08),
    "ItemPurchased": lambda: mix(*((struck(0.3, [2350 * p, 3710 * p, 5900 * p], 0.09), at) for p, at in ((1, 0), (1.12, 0.07), (0.94, 0.13)))),
    # the player
    "JumpStart": [whoosh(250, 1300, 0.16)] * 2, "JumpEnd": lambda: mix(ground("Wool", 2, 0.2), 0.5 * struck(0.2, [68, 105], 0.06)),
    "Pickup": pop(300, 620, 0.08), "Drop": pop(430, 230, 0.1),
    "ManPain": pain(125, [(640, 1190), (490, 1000)]), "WomanPain": pain(225, [(760, 1400), (560, 1250)]),
    "Eat": chew, "DrinkPotion": gulp,
    "ItemBroken": lambda: mix(crumble("Wood")(), 0.5 * struck(0.2, [1300, 2900], 0.03)),
    "FlintAndSteel": lambda: mix(scrape(2500, 9000, 0.06)(), (0.3 * fade(band(hiss(0.3), 900, 5000), 0.03, 0.3), 0.07)),
    "FarmSound": lambda: mix(scrape(300, 2400, 0.16)(), (ground("Grass", 1.4), 0.1)),
    "TrowelUse": scrape(1200, 6500, 0.22), "Scissors": lambda: mix(scrape(3000, 10000, 0.07)(), (click(1.5)(), 0.08), (scrape(3000, 10000, 0.06)(), 0.17), (click(1.6)(), 0.24)),
    # things that open and switch
    "ChestOpen": creak(0.42, 46, 74, 0.9), "ChestClose": creak(0.2, 60, 44, 0.7),
    "DoorOpen": creak(0.26, 82, 120, 1.1), "DoorClose": creak(0.14, 100, 70, 1.0),
    "PistonActivated": lambda: mix(whoosh(200, 1500, 0.16)(), (put("Stone")(), 0.12)),
    "PistonDeactivated": lambda: mix(0.8 * whoosh(150, 1000, 0.2)(), (0.7 * put("Wood")(), 0.15)),
    "LeverClip": click(0.55, 0.06), "PressurePlateClip": click(0.4), "ButtonClip": click(0.8, 0.035),
    "Portal": lambda: room(fade(mix(tone(1.8, glide(1.8, 90, 340, 130)), 0.6 * tone(1.8, glide(1.8, 136, 505, 190))) * (0.6 + 0.4 * tone(1.8, 7)), 0.5, 1.8, 2), 1, 0.6),
    # water, weather and fire
    "PoorWater": pour(380, 1100, 34), "ScoopWater": pour(300, 900, 16, 0.3), "PoorLava": pour(90, 260, 22), "ScoopLava": pour(80, 200, 12, 0.35),
    "Swimming": [splash(0.9)] * 3, "ItemSplash": splash(0.7), "BaitLanded": splash(0.4), "SplashPotion": lambda: mix(shards(9, 0.2)(), (0.7 * splash(0.7)(), 0.03)),
    "PullTheBait": lambda: mix(*((click(1.3)(), i * 0.035) for i in range(9)), (0.5 * splash(0.5)(), 0.3)), "CastABait": whoosh(700, 3200, 0.3),
    "Raining": rain, "Lightning": thunder, "Extinguish": lambda: fade(band(hiss(0.8), 1800, 11000), 0.01, 0.7, 4),
    "Fuse": lambda: fade(mix(band(hiss(1.6), 2800, 11000), grains(1.6, 120, 2000, 9000, 0.004, 1)), 0.05, 6, 1),
    "Explode": blast(1.9, 52), "RocketExplosion": lambda: mix(0.8 * blast(0.9, 90, 0.5)(), (0.5 * grains(1, 90, 2500, 11000, 0.006, 1.3), 0.12)),
    "RocketTakeoff": lambda: mix(fade(band(hiss(1), 600, 7000), 0.05, 1, 3), 0.25 * fade(tone(1, glide(1, 700, 1900)), 0.1, 0.9, 2)),
    # shots and hits
    "BowShoot": lambda: mix(struck(0.25, [175, 352, 530], 0.07), 0.6 * whoosh(900, 5000, 0.16)()),
    "SnowballShoot": whoosh(400, 2000, 0.18), "EggShoot": whoosh(500, 2400, 0.17), "PotionShoot": whoosh(350, 1800, 0.2),
    "Arrow": lambda: mix(struck(0.3, [210, 455, 890], 0.06), 0.3 * struck(0.3, [95], 0.1)),
    "EndermanTp": lambda: room(fade(tone(0.5, glide(0.5, 900, 140, 700)) * tone(0.5, 37), 0.01, 0.5, 3), 0.5, 0.5),
    # creatures and rides
    "PigBoost": lambda: mix(*((fade(voice(0.13, anyof(150, 190) * glide(0.13, 0.8, 1.3, 0.9), [(420, 1500), (700, 1800)], 0.8), 0.01, 0.13, 2), i * 0.17) for i in range(2))),
    "HorseTame": lambda: fade(voice(0.9, glide(0.9, 420, 640, 520, 250) * (1 + 0.06 * tone(0.9, 13)), [(700, 1800), (500, 1400)], 0.5), 0.05, 0.9, 2),
    "OcelotSit": lambda: fade(voice(0.4, glide(0.4, 480, 720, 430), [(500, 2300), (900, 1500), (500, 1100)], 0.1), 0.05, 0.4, 1.5),
    "Leash": scrape(400, 2600, 0.12, 2), "Unleash": scrape(500, 3200, 0.1),
    "RidingPig": hoofs(0.24), "RidingPigFast": hoofs(0.16), "RidingHorse": hoofs(0.3, "Stone"), "RidingHorseFast": hoofs(0.2, "Stone"),
    "RidingBoat": splash(1.3), "CartRolling": [lambda: mix(*((0.6 * ground("Ladder", 1, 0.1), i * 0.11) for i in range(4)), 0.5 * band(hiss(0.5), 200, 900))] * 2,
    # blocks
    **{kind + "Step": [step(kind)] * 4 for kind in GROUND if kind != "Ice"}, "SlimeStep": [slime()] * 3,
    **{kind + "Dig": [dig(kind)] * 3 for kind in GROUND if kind != "Ladder"}, "SlimeDig": [slime(1.2)] * 3,
    **{name + "Built": [put(kind)] * 2 for name, kind in (("Common", "Gravel"), ("Lilipad", "Leaves"), ("Wood", "Wood"), ("Sand", "Sand"),
                                                         ("Solid", "Stone"), ("Glass", "Ice"), ("Grass", "Grass"))},
    "BarsBuilt": [lambda: struck(0.4, [520, 1210, 2330, 3600], 0.12)] * 2, "SpawnerBuilt": [lambda: struck(0.5, [330, 790, 1610, 2900], 0.14)] * 2,
    "AnvilBuilt": [lambda: mix(struck(1.1, [410, 1130, 2210, 3650], 0.35), put("Stone")())] * 2, "SlimeBuilt": [slime(1.3)] * 2,
    **{name + "Destroyed": [crumble(kind)] * 2 for name, kind in (("Common", "Gravel"), ("Pumpking", "Wood"), ("Wool", "Wool"), ("Sand", "Sand"),
                                                                 ("Solid", "Stone"), ("Grass", "Grass"))},
    "GlassDestroyed": [shards()] * 2, "SlimeDestroyed": [slime(1.5)] * 2,
}
