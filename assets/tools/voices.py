"""What each kind of creature cries when it is hurt or strikes. The young have the same voice an octave higher."""
import numpy as np

from sounding import anyof, band, bubbles, fade, glide, grains, hiss, mix, room, struck, tone, voice

MM, OO, OH, AH, EH, EE = (260, 900), (330, 800), (500, 900), (760, 1250), (600, 1850), (330, 2300)


def cry(seconds, pitches, vowels, breath=0.15, quaver=(0, 0), rasp=0):
    """`quaver`: how often a second and how far the pitch shakes. `rasp`: how often a second the throat rattles."""
    def make():
        pitch = glide(seconds, *pitches) * (1 + quaver[1] * tone(seconds, quaver[0]))
        sound = voice(seconds, pitch, vowels, breath)
        return fade(sound * (1 + 0.8 * tone(seconds, rasp)) * glide(seconds, 1, 1, 1, 0.8, 0), 0.03, seconds, 0.8)
    return make


def again(recipe, *starts):
    return lambda: mix(*((recipe() * 0.85 ** i, at) for i, at in enumerate(starts)))


def both(*recipes):
    return lambda: mix(*(sound / np.max(np.abs(sound)) for sound in (recipe() for recipe in recipes)))


def far(recipe, seconds=0.6):
    return lambda: room(recipe(), seconds, 0.5)


def clatter(pitch, count, seconds, ring=0.02):
    return lambda: mix(*((anyof(0.4, 1) * struck(ring * 6, [pitch * n for n in (1, 1.7, 2.9)], ring, 0.2), seconds * (i / count) ** 1.3)
                         for i in range(count)))


def chitter(low, high, rate, seconds=0.35):
    return lambda: fade(band(hiss(seconds), low, high) * (1 + tone(seconds, glide(seconds, rate, rate * 0.6), "saw")) ** 2, 0.02, seconds, 2)


def whistle(seconds, *pitches):
    return lambda: fade(tone(seconds, glide(seconds, *pitches), "triangle"), 0.01, seconds, 1.5)


def ring(pitch, seconds):
    return lambda: fade(struck(seconds, [pitch * n for n in (1, 2, 2.4, 3, 4.2, 5.4)], seconds / 2, 0.004), 0.002, seconds, 2)


def gurgle(low, high, count):
    return lambda: bubbles(0.18, count, low, high)


def crunch():
    return fade(grains(0.2, 30, 700, 6000), 0.003, 0.2)


VOICES = {
    "Pig": again(cry(0.2, (260, 480, 300), (OH, EH), 0.6, rasp=45), 0, 0.22),
    "Cow": cry(0.8, (105, 150, 145, 100), (MM, OO, OH, OO)),
    "Sheep": cry(0.6, (290, 310, 270), (MM, EH, EH, AH), 0.25, (9, 0.05), 9),
    "Chicken": again(cry(0.1, (480, 760, 560), (OH, AH), 0.3), 0, 0.12, 0.27),
    "Rabbit": again(whistle(0.08, 1500, 2300, 1700), 0, 0.1),
    "Horse": cry(0.7, (480, 760, 600, 280), (EE, EH, AH), 0.4, (12, 0.08)),
    "Camel": cry(0.7, (130, 170, 90), (OH, AH, OO), 0.4, rasp=19),
    "Elephant": cry(0.8, (330, 520, 540, 430), (EH, EE, EH), 0.2, rasp=60),
    "Turtle": cry(0.3, (170, 130), (EH, MM), 1.2),
    "Wolf": again(cry(0.16, (300, 520, 260), (OO, AH, OO), 0.5), 0, 0.22),
    "Ocelot": cry(0.45, (560, 860, 480), (EE, AH, OO), 0.25),
    "Lion": cry(0.8, (90, 170, 120, 70), (OH, AH, OH), 0.9, rasp=31),
    "GrizzlyBear": cry(0.7, (70, 105, 60), (OO, OH, OO), 0.8, rasp=22),
    "PolarBear": cry(0.7, (95, 130, 75), (OH, AH, OO), 1.1, rasp=26),
    "Bird": again(whistle(0.07, 2600, 3900, 3000), 0, 0.09, 0.2),
    "Eagle": cry(0.6, (1300, 1900, 1600, 1200), (EE, EH), 0.3, (38, 0.03)),
    "PeacefulFish": gurgle(500, 1100, 5),
    "AggressiveFish": both(gurgle(350, 800, 4), clatter(1500, 3, 0.2, 0.008)),
    "Spider": chitter(1500, 6000, 34),
    "Scorpion": both(chitter(3000, 9000, 60, 0.25), clatter(1100, 2, 0.2, 0.01)),
    "Mantis": again(chitter(2200, 4200, 90, 0.12), 0, 0.15, 0.3),
    "Slime": both(gurgle(160, 480, 9), whistle(0.2, 120, 260, 90)),
    "Zombie": cry(0.65, (95, 112, 70), (OH, AH, OO), 0.6, (6, 0.04), 28),
    "ZombieTrader": cry(0.6, (135, 150, 85), (EH, OH, MM), 0.5, (7, 0.05), 33),
    "Mummy": cry(0.75, (80, 88, 62), (MM, OO, MM), 2.0, rasp=14),
    "Skeleton": clatter(760, 8, 0.3),
    "BlackSkeleton": both(clatter(330, 6, 0.35, 0.04), cry(0.5, (62, 50), (AH, OO), 2.5)),
    "Creeper": both(clatter(190, 2, 0.18, 0.05), chitter(3500, 10000, 17, 0.3)),
    "Witch": again(cry(0.11, (470, 560, 400), (EH, EE), 0.5, rasp=70), 0, 0.13, 0.26, 0.4),
    "Enderman": far(both(cry(0.5, (210, 420, 390), (OO, OO), 0.1), cry(0.5, (297, 560, 300), (OO, OH), 1.0))),
    "Ghast": far(both(ring(147, 1.6), cry(1.1, (220, 294, 277, 196), (OO, OH, OO), 0.1, (5, 0.02)))),
    "IronGolem": both(ring(233, 0.5), chitter(2000, 7000, 3, 0.4)),
    "Trader": cry(0.25, (170, 215, 150), (OH, OO), 0.2),
    "Ghost": far(cry(0.7, (330, 470, 260), (OO, OO), 0.4, (6, 0.04))),
    "CursedFrank": both(cry(0.6, (66, 84, 56), (MM, AH, OH), 0.3), chitter(900, 5000, 100, 0.2)),
    "PumpkinJack": again(cry(0.15, (190, 150), (OH, OO), 0.7), 0, 0.18, 0.36),
    "CookieGood": both(crunch, whistle(0.2, 700, 1100, 800)),
    "CookieAngry": both(crunch, cry(0.3, (260, 300, 200), (EH, AH), 0.4, rasp=40)),
    "Creebez": both(clatter(260, 2, 0.2, 0.03), again(ring(1900, 0.25), 0, 0.07, 0.15)),
}
