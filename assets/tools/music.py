"""The game's tunes: a slow harmony, a harp that wanders through it, and a flute that joins in now and then."""
import numpy as np

from sounding import RATE, anyof, band, flute, harp, lay, pitch_of, room, times, tone

# Chords, notes a melody may use, seconds a beat, and how full it is.
TUNES = {
    "Meadow": (["C3 G3 E4", "A2 E3 C4", "F2 C3 A3", "G2 D3 B3"], "C4 D4 E4 G4 A4 C5 D5 E5 G5", 0.42, 0.55),
    "Hearth": (["D3 A3 F4", "A#2 F3 D4", "F2 C3 A3", "C3 G3 E4"], "D4 F4 G4 A4 C5 D5 F5 G5", 0.5, 0.45),
    "Starlight": (["E3 B3 G4", "C3 G3 E4", "G2 D3 B3", "D3 A3 F#4"], "E4 F#4 G4 B4 D5 E5 F#5 G5 B5", 0.62, 0.35),
}
BEATS = 8  # a chord
ROUNDS = 5


def pad(pitch, seconds):
    """Soft strings that swell and fade."""
    t = times(seconds)
    sound = sum(tone(seconds, pitch * detune, "triangle") for detune in (0.997, 1, 1.004))
    return band(sound, 60, 900) * np.sin(np.pi * t / seconds) ** 0.8


def walk(scale, place):
    """Mostly to a neighbour, and back towards the middle from the ends."""
    step = int(np.round(anyof(-2.2, 2.2) - 0.25 * (place - len(scale) / 2)))
    return int(np.clip(place + step, 0, len(scale) - 1))


def compose(name):
    """Left and right."""
    chords, scale, beat, fullness = TUNES[name]
    scale = scale.split()
    bar = BEATS * beat
    length = int((len(chords) * ROUNDS * bar + 4) * RATE)
    sides = [np.zeros(length), np.zeros(length)]

    def play(sound, at, place):
        """`place`: 0 left to 1 right."""
        for side, share in zip(sides, (1 - place, place)):
            lay(side, sound * np.sqrt(share), at)
    high = len(scale) // 2
    for index in range(len(chords) * ROUNDS):
        start, notes = index * bar, chords[index % len(chords)].split()
        for i, note in enumerate(notes):
            play(0.16 * pad(pitch_of(note), bar * 1.25), start, 0.3 + 0.2 * i)
        for i in range(BEATS):
            # The first round is harmony alone; later the harp fills in more and more.
            if i % 2 == 0 and index >= len(chords) // 2:
                play(0.3 * harp(pitch_of(notes[i // 2 % len(notes)]) * 2, 1.6), start + i * beat, 0.35)
            if anyof(0, 1) < fullness * min(index / len(chords), 1):
                high = walk(scale, high)
                play(anyof(0.25, 0.4) * harp(pitch_of(scale[high]), 1.8), start + (i + anyof(0, 0.03)) * beat, 0.65)
        if index % 4 == 2 and index > len(chords):
            for i in (0, 3, 4, 6):
                high = walk(scale, high)
                play(0.13 * flute(pitch_of(scale[high]), beat * (2.6 if i else 3)), start + i * beat, 0.5)
    return [room(side, 1.8, 0.35, 2600)[:length] for side in sides]
