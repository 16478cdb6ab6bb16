#!/usr/bin/env python3
"""Writes the sounds of sounds.py and the tunes of music.py: all of them, or those named. Needs Debian's vorbis-tools.

  make_sounds.py [ButtonClick StoneStep Meadow ...]
"""
import sys

from music import TUNES, compose
from pixels import seed_of
from sounding import seed, write
from sounds import SOUNDS

FOLDER = "StreamingAssets/sounds/Sounds/"


def main(names):
    for name in names or TUNES:
        if name in TUNES:
            seed(seed_of(name))
            write(compose(name), "StreamingAssets/backgroundmusic/Music/" + name, 0.16, 0)
    for name in names or SOUNDS:
        if name in TUNES:
            continue
        recipes = SOUNDS[name] if isinstance(SOUNDS[name], list) else [SOUNDS[name]]
        for take, recipe in enumerate(recipes):
            clip = name + (str(take + 1) if len(recipes) > 1 else "")
            seed(seed_of(clip))
            write(recipe(), FOLDER + clip)


if __name__ == "__main__":
    main(sys.argv[1:])
