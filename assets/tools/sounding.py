"""Makes sounds out of numbers: tones, noise, struck bodies, bubbles, voices and tunes. A sound is an array of floats.

sounds.py describes the game's sounds with it, music.py its tunes; make_sounds.py writes them as Ogg Vorbis files.
"""
import subprocess
import tempfile
import wave
from pathlib import Path

import numpy as np

from pixels import ASSETS

RATE = 32000
HEADROOM = 0.75  # packing lets peaks grow
_rng = np.random.default_rng(0)


def seed(number):
    """The same number gives the same sounds again."""
    global _rng
    _rng = np.random.default_rng(number)


def anyof(low, high):
    return float(_rng.uniform(low, high))


def times(seconds):
    return np.arange(int(seconds * RATE)) / RATE


def glide(seconds, *values):
    """Runs through the values, which are spread evenly."""
    return np.interp(times(seconds), np.linspace(0, seconds, len(values)), values)


# ---- sources

def tone(seconds, pitch, shape="sine"):
    """`pitch` in Hz: a number, or one for every sample."""
    phase = np.cumsum(np.broadcast_to(pitch, int(seconds * RATE)) / RATE) % 1
    if shape == "saw":
        return 2 * phase - 1
    if shape == "square":
        return np.where(phase < 0.5, 1.0, -1.0)
    if shape == "triangle":
        return 4 * np.abs(phase - 0.5) - 1
    return np.sin(2 * np.pi * phase)


def hiss(seconds):
    return _rng.uniform(-1, 1, int(seconds * RATE))


def struck(seconds, pitches, ring=0.1, detune=0.03):
    """A body that was hit: higher parts fade sooner."""
    t = times(seconds)
    total = np.zeros(len(t))
    for i, pitch in enumerate(pitches):
        pitch *= 1 + anyof(-detune, detune)
        total += np.sin(2 * np.pi * pitch * t) * np.exp(-t / (ring * (pitches[0] / pitch) ** 0.6)) / (i + 1) ** 0.7
    return total * np.minimum(t / 0.001, 1)


def grains(seconds, count, low, high, length=0.012, early=2.0):
    """Many small crackles; a larger `early` puts more of them at the start."""
    total = np.zeros(int(seconds * RATE))
    for _ in range(count):
        size = int(length * anyof(0.5, 1.6) * RATE)
        start = int((len(total) - size) * anyof(0, 1) ** early)
        grain = hiss(size / RATE + 0.001)[:size] * np.exp(-np.arange(size) / size * 5)
        total[start:start + size] += grain * anyof(0.3, 1)
    return band(total, low, high)


def bubble(pitch, seconds=0.08, rise=1.6):
    t = times(seconds)
    return tone(seconds, pitch * (1 + (rise - 1) * t / seconds)) * np.exp(-t * 5 / seconds) * np.minimum(t / 0.003, 1)


def bubbles(seconds, count, low, high, length=0.07):
    total = np.zeros(int((seconds + length * 2) * RATE))
    for _ in range(count):
        lay(total, bubble(anyof(low, high), length * anyof(0.5, 1.5), anyof(1.2, 2.2)) * anyof(0.2, 1), anyof(0, seconds))
    return total


def voice(seconds, pitch, vowels, breath=0.1):
    """A throat: `vowels` are pairs of resonances in Hz, passed through one after another."""
    source = tone(seconds, pitch, "saw") + breath * hiss(seconds)
    parts = []
    for first, second in vowels:
        parts.append(band(source, first * 0.8, first * 1.25) + 0.6 * band(source, second * 0.85, second * 1.2)
                     + 0.08 * band(source, 2400, 3600))
    place = glide(seconds, 0, len(parts) - 1)
    return sum(part * np.clip(1 - np.abs(place - i), 0, 1) for i, part in enumerate(parts))


# ---- changes

def band(sound, low, high, steep=2):
    """Keeps what lies between two pitches. The end runs into the start, so loops stay loops."""
    pitch = np.fft.rfftfreq(len(sound), 1 / RATE) + 1e-9
    keep = 1 / np.sqrt(1 + (low / pitch) ** (2 * steep)) / np.sqrt(1 + (pitch / high) ** (2 * steep))
    return np.fft.irfft(np.fft.rfft(sound) * keep, len(sound))


def fade(sound, rise=0.002, fall=None, curve=3.0):
    """Rises, then dies away; `fall` are the seconds until it is nearly gone."""
    t = np.arange(len(sound)) / RATE
    fall = fall or len(sound) / RATE
    shape = np.minimum(t / max(rise, 1e-5), 1) * np.exp(-np.maximum(t - rise, 0) / fall * curve)
    return sound * shape * np.minimum((len(sound) - np.arange(len(sound))) / (0.004 * RATE), 1)


def lay(total, sound, at=0.0):
    """Adds a sound to a longer one, in place."""
    start = int(at * RATE)
    part = sound[:max(len(total) - start, 0)]
    total[start:start + len(part)] += part
    return total


def mix(*sounds):
    """Sounds, or pairs of a sound and the second at which it starts."""
    placed = [(s if isinstance(s, tuple) else (s, 0.0)) for s in sounds]
    total = np.zeros(max(len(s) + int(at * RATE) for s, at in placed))
    for sound, at in placed:
        lay(total, sound, at)
    return total


def room(sound, seconds=0.4, amount=0.25, dark=3000):
    """Walls around it."""
    tail = band(fade(hiss(seconds), 0.001, seconds, 5), 150, dark)
    far = np.zeros(len(sound) + len(tail))
    block = 2 << len(tail).bit_length()
    answer = np.fft.rfft(tail / np.sqrt(np.sum(tail ** 2)), block)
    for start in range(0, len(sound), block - len(tail)):
        echo = np.fft.irfft(np.fft.rfft(sound[start:start + block - len(tail)], block) * answer)
        far[start:start + block] += echo[:len(far) - start]
    return lay(far * amount, sound)


# ---- tunes

def pitch_of(note):
    """"A4" is 440 Hz; sharps as "F#3"."""
    return 440 * 2 ** (("C C#D D#E F F#G G#A A#B ".index(note[:-1].ljust(2)) // 2 - 9) / 12 + int(note[-1]) - 4)


def harp(pitch, seconds=1.2):
    return fade(struck(seconds, [pitch, 2 * pitch, 3 * pitch, 4.02 * pitch], 0.45, 0.001), 0.002, seconds, 3)


def flute(pitch, seconds=1.0):
    t = times(seconds)
    sound = tone(seconds, pitch * (1 + 0.004 * np.sin(2 * np.pi * 5 * t))) + 0.2 * tone(seconds, 2 * pitch)
    return sound * np.clip(np.minimum(t / 0.08, (seconds - t) / 0.15), 0, 1)


def tune(notes, beat=0.25, instrument=harp, length=1.2):
    """Notes with a space between; "-" is a rest, "C4+E4" sounds together."""
    total = np.zeros(int((len(notes.split()) * beat + length) * RATE))
    for i, group in enumerate(notes.split()):
        for note in group.split("+") if group != "-" else []:
            lay(total, instrument(pitch_of(note), length), i * beat)
    return total


# ---- files

def loudest_moment(sound):
    """The mean level of the loudest twentieth of a second, as far as small loudspeakers give it."""
    moment = int(0.05 * RATE)
    energy = np.cumsum(np.pad(band(sound, 150, 9000) ** 2, moment))
    return np.sqrt(np.max(energy[moment:] - energy[:-moment]) / moment)


def write(sound, name, loops=False):
    """Writes assets/NAME.ogg, as loud as the others in its loudest moment. All but loops begin and end in silence."""
    sound = np.tanh(sound * (0.25 / loudest_moment(sound)) / HEADROOM) * HEADROOM
    if not loops:
        t = np.arange(len(sound)) / RATE
        sound = np.pad(sound * np.minimum(np.minimum(t / 0.001, t[::-1] / 0.012), 1), int(0.004 * RATE))
    _encode(sound, name, 2)


def write_tune(sides, name, loud):
    """Left and right, with `loud` as their mean level."""
    sound = np.array(sides).T
    _encode(np.tanh(sound * (loud / np.sqrt(np.mean(sound ** 2)))) * 0.95, name, 0)


def _encode(sound, name, quality):
    path = Path(ASSETS) / (name + ".ogg")
    path.parent.mkdir(parents=True, exist_ok=True)
    with tempfile.NamedTemporaryFile(suffix=".wav") as raw:
        with wave.open(raw.name, "wb") as file:
            file.setnchannels(1 if sound.ndim == 1 else 2)
            file.setsampwidth(2)
            file.setframerate(RATE)
            file.writeframes((sound * 32767).astype("<i2").tobytes())
        subprocess.run(["oggenc", "-Q", "--serial", "1", "-q", str(quality), "-o", str(path), raw.name], check=True)
