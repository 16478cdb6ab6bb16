#!/usr/bin/env python3
"""Writes the sounds of sounds.py, the voices of voices.py and the tunes of music.py, all or those named, and the tables
by which the game finds them. Needs Debian's vorbis-tools.

  make_sounds.py [ButtonClick StoneStep Meadow ...]
"""
import json
import re
import sys

from music import LANDS, MINIGAMES, TUNES, compose
from pixels import ASSETS, seed_of
from sounding import seed, write, write_tune
from sounds import LOOPS, SOUNDS
from voices import VOICES

BUNDLES = "StreamingAssets/"
ALL_EDITIONS = 2 ** 32 - 1
# A biome gets the first tune whose pattern is found in its name.
TUNE_OF_BIOMES = [
    ("Embers", "hell"), ("Frost", "tundra|ice|frozen|cold"), ("Tide", "ocean|river|beach|mushroom"),
    ("Dunes", "desert|savanna|mesa"), ("Canopy", "jungle|rainforest|swamp"), ("Heights", "extreme|sky"),
    ("Grove", "forest|taiga"), ("Meadow", ""),
]


def takes(name):
    """Clip names with their recipes."""
    recipes = SOUNDS[name]
    return [(f"{name}{i + 1}", recipe) for i, recipe in enumerate(recipes)] if isinstance(recipes, list) else [(name, recipes)]


def biome_sets():
    header = (ASSETS.parent / "src/shared/types/BiomeId.h").read_text()
    sets = dict.fromkeys(LANDS, 0)
    for biome, number in re.findall(r"(\w+) = (\d+)", header):
        sets[next(tune for tune, pattern in TUNE_OF_BIOMES if re.search(pattern, biome.lower()))] |= 1 << int(number)
    return sets


def write_table(bundle, kind, rows):
    lines = [json.dumps({"Id": i + 1, **row, "Version": 1, "CloneId": ALL_EDITIONS}) for i, row in enumerate(rows)]
    text = f'{{"components": [{{"type": "{kind}", "Datas": [\n' + ",\n".join(lines) + "\n]}]}\n"
    (ASSETS / BUNDLES / bundle / (kind + ".json")).write_text(text)


def write_tables():
    write_table("sounds", "SoundPackMap", [{"ClipPath": "Sounds/" + clip, "ClipType": name} for name in SOUNDS for clip, _ in takes(name)])
    write_table("biomemusic", "BiomeMusicPackMap",
                [{"ClipPath": "Music/" + tune, **{f"BiomeId{i + 1}": bits >> 64 * i & 2 ** 64 - 1 for i in range(4)}}
                 for tune, bits in biome_sets().items()])
    write_table("backgroundmusic", "BackgroundMusicPackMap", [{"ClipPath": "Music/" + tune, "EnabledForMinigames": True} for tune in MINIGAMES])


def main(names):
    for name in names or [*TUNES, *SOUNDS, *VOICES]:
        if name in VOICES:
            seed(seed_of(name))
            write(VOICES[name](), f"{BUNDLES}entities/Entities/{name}/Voice")
            continue
        if name in TUNES:
            seed(seed_of(name))
            # The game plays the lands' tunes at a fifth of the volume, the others at all of it.
            bundle, loud = ("biomemusic", 0.17) if name in LANDS else ("backgroundmusic", 0.06)
            write_tune(compose(name), f"{BUNDLES}{bundle}/Music/{name}", loud)
            continue
        for clip, recipe in takes(name):
            seed(seed_of(clip))
            write(recipe(), f"{BUNDLES}sounds/Sounds/{clip}", name in LOOPS)
    write_tables()


if __name__ == "__main__":
    main(sys.argv[1:])
