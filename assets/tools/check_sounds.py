#!/usr/bin/env python3
"""Measures every sound and tune as it comes out of its file: loudness, clipping, and clicks at the ends or at a loop's
seam. Fails when one is off. With a file name it also draws their spectrograms there.

  check_sounds.py [PICTURE.png]
"""
import io
import subprocess
import sys
import wave

import numpy as np
from PIL import Image, ImageDraw

from music import LANDS, TUNES
from pixels import ASSETS
from sounding import loudest_moment
from sounds import LOOPS

EFFECT_DECIBELS = (-19, -11)  # of the loudest moment
CELL = (160, 80)


def read(path):
    """A row a sample, a column a channel."""
    with wave.open(io.BytesIO(subprocess.run(["oggdec", "-Q", "-o", "-", path], capture_output=True, check=True).stdout)) as file:
        return np.frombuffer(file.readframes(file.getnframes()), "<i2").reshape(-1, file.getnchannels()) / 32768


def faults(name, sound):
    if np.abs(sound).max() > 0.995:
        yield "clips"
    if name in LOOPS or name in LANDS:
        if np.abs(sound[0] - sound[-1]).max() > max(np.quantile(np.abs(np.diff(sound, axis=0)), 0.999), 0.01):
            yield "clicks at its seam"
    elif np.abs(sound[[0, -1]]).max() > 0.02:
        yield "clicks at an end"
    decibels = 20 * np.log10(loudest_moment(sound[:, 0]) if name not in TUNES else 1)
    if name not in TUNES and not EFFECT_DECIBELS[0] <= decibels <= EFFECT_DECIBELS[1]:
        yield f"has {decibels:.1f} dB"


def spectrogram(sound, size):
    window = np.hanning(1024)
    mono = np.pad(sound.mean(1), len(window) // 2)
    starts = np.linspace(0, len(mono) - len(window), size[0]).astype(int)
    power = np.abs(np.fft.rfft(mono[starts[:, None] + np.arange(len(window))] * window))
    rows = np.geomspace(len(window) // 2, 2, size[1]).astype(int)
    return Image.fromarray(np.uint8(np.clip((20 * np.log10(power[:, rows].T + 1e-6) + 30) / 70, 0, 1) * 255))


def main(picture=None):
    sounds = {path.stem.replace("Voice", path.parent.name + "Voice"): read(path)
              for path in sorted((ASSETS / "StreamingAssets").rglob("*.ogg"))}
    found = [f"{name} {fault}" for name, sound in sounds.items() for fault in faults(name, sound)]
    print("\n".join(found) or f"{len(sounds)} clips are sound")
    if picture:
        sheet = Image.new("L", (12 * CELL[0], -(-len(sounds) // 12) * CELL[1]))
        for i, (name, sound) in enumerate(sounds.items()):
            corner = (i % 12 * CELL[0], i // 12 * CELL[1])
            sheet.paste(spectrogram(sound, (CELL[0] - 4, CELL[1] - 4)), corner)
            ImageDraw.Draw(sheet).text(corner, name, 255)
        sheet.save(picture)
    return bool(found)


if __name__ == "__main__":
    sys.exit(main(*sys.argv[1:]))
