"""The game's tunes. Each has two harmonies and a few motifs that return, changed, over them; parts join and leave."""
from functools import lru_cache
from typing import NamedTuple

import numpy as np

from sounding import RATE, anyof, band, fade, flute, harp, hiss, lay, pitch_of, room, struck, times, tone


# ---- instruments: a pitch in Hz and seconds

def pad(pitch, seconds):
    """Soft strings that swell and fade."""
    sound = sum(tone(seconds, pitch * part * detune) / part ** 1.8 for part in (1, 2, 3, 4) for detune in (0.997, 1.003))
    return sound * np.sin(np.pi * times(seconds) / seconds) ** 1.2


def bell(pitch, seconds):
    return fade(struck(seconds, [pitch, 2 * pitch, 3.01 * pitch, 5.4 * pitch], 0.9, 0.0005), 0.002, seconds, 2.5)


def marimba(pitch, seconds):
    return fade(struck(seconds, [pitch, 4 * pitch], 0.22, 0.0005), 0.002, seconds, 3)


def keys(pitch, seconds):
    """Felt hammers on doubled strings."""
    t = times(seconds)
    sound = sum(tone(seconds, pitch * part * detune) * np.exp(-t * 0.7 * part) / part ** 1.5
                for part in range(1, 6) for detune in (0.9993, 1.0007))
    return fade(sound / 2, 0.006, seconds, 1.6)


def bass(pitch, seconds):
    return fade(tone(seconds, pitch) + 0.3 * tone(seconds, 2 * pitch), 0.02, seconds, 3)


def drum(pitch, seconds):
    return fade(tone(seconds, pitch * (1 + np.exp(-times(seconds) * 30))) + 0.2 * band(hiss(seconds), 300, 2000), 0.002, seconds, 6)


@lru_cache(maxsize=400)
def note(instrument, pitch, seconds):
    return instrument(pitch, seconds)


class Tune(NamedTuple):
    verse: str  # chords
    bridge: str
    scale: str  # what the melody may use
    beat: float  # seconds
    melody: object
    second: object  # takes the melody over in some rounds
    figure: object  # plays broken chords
    drums: str = ""  # a letter a beat: low, high or a rest


LANDS = {
    "Meadow": Tune("C3 G3 E4|A2 E3 C4|F2 C3 A3|G2 D3 B3", "F2 C3 A3|E2 C3 G3|D3 A3 F4|G2 D3 C4", "C4 D4 E4 G4 A4 C5 D5 E5 G5", 0.52, keys, flute, harp),
    "Grove": Tune("D3 A3 F4|A#2 F3 D4|F2 C3 A3|C3 G3 E4", "G2 D3 A#3|D3 A3 F4|A#2 F3 D4|C3 G3 F4", "D4 F4 G4 A4 C5 D5 F5 G5", 0.56, harp, flute, keys),
    "Dunes": Tune("A2 E3 C4|A2 F3 C4|G2 D3 B3|A2 E3 B3", "D3 A3 F4|C3 G3 E4|G2 D3 B3|E2 B2 A3", "A3 C4 D4 E4 G4 A4 B4 C5 E5", 0.54, flute, harp, marimba, "l--h-lh-"),
    "Frost": Tune("E3 B3 G4|C3 G3 E4|G2 D3 B3|D3 A3 F#4", "A2 E3 C4|E3 B3 G4|C3 G3 D4|D3 A3 G4", "E4 G4 A4 B4 D5 E5 G5 A5 B5", 0.64, bell, keys, harp),
    "Tide": Tune("F2 C3 A3|A#2 F3 D4|D3 A3 F4|A#2 F3 C4", "G2 D3 A#3|A2 F3 C4|A#2 F3 D4|C3 G3 F4", "F4 G4 A4 C5 D5 F5 G5 A5", 0.62, harp, bell, keys),
    "Heights": Tune("D3 A3 F#4|C3 G3 E4|G2 D3 B3|D3 A3 E4", "B2 F#3 D4|G2 D3 B3|E3 B3 G4|A2 E3 D4", "D4 E4 G4 A4 B4 D5 E5 A5", 0.58, flute, keys, harp),
    "Canopy": Tune("G2 D3 A#3|C3 G3 E4|G2 D3 A#3|F2 C3 A3", "A#2 F3 D4|C3 G3 E4|D3 A3 F4|C3 G3 D4", "G3 A#3 C4 D4 F4 G4 A#4 C5 D5", 0.5, marimba, flute, marimba, "l-h-lh-h"),
    "Embers": Tune("C2 G2 D#3|C2 G#2 D#3|C#2 G#2 F3|C2 G2 D3", "F2 C3 G#3|C#2 G#2 F3|A#1 F2 C#3|C2 G2 F3", "C3 D#3 F3 G3 G#3 C4 D#4 F4", 0.66, bell, keys, keys, "l-------"),
}
MINIGAMES = {
    "Scramble": Tune("C3 G3 E4|G2 D3 B3|A2 E3 C4|F2 C3 A3", "D3 A3 F4|F2 C3 A3|C3 G3 E4|G2 D3 B3", "C4 D4 E4 G4 A4 C5 D5 E5 G5", 0.25, marimba, flute, harp, "l-h-llh-"),
    "Rampart": Tune("D3 A3 F4|C3 G3 E4|A#2 F3 D4|C3 G3 E4", "G2 D3 A#3|D3 A3 F4|A#2 F3 D4|A2 E3 D4", "D4 F4 G4 A4 C5 D5 F5 G5", 0.27, keys, bell, marimba, "l-hll-h-"),
    "Flurry": Tune("G2 D3 B3|E3 B3 G4|C3 G3 E4|D3 A3 F#4", "A2 E3 C4|B2 G3 D4|C3 G3 E4|D3 A3 G4", "G4 A4 B4 D5 E5 G5 A5 B5", 0.26, bell, harp, marimba, "l-h-l-hh"),
    "Gambit": Tune("A2 E3 C4|F2 C3 A3|C3 G3 E4|G2 D3 B3", "D3 A3 F4|A2 E3 C4|F2 C3 A3|G2 D3 C4", "A3 C4 D4 E4 G4 A4 C5 D5 E5", 0.28, harp, keys, marimba, "l--lh-l-"),
    "Laurels": Tune("F2 C3 A3|A#2 F3 D4|C3 G3 E4|F2 C3 A3", "D3 A3 F4|A#2 F3 D4|G2 D3 A#3|C3 G3 F4", "F4 G4 A4 C5 D5 F5 G5 A5", 0.29, flute, marimba, keys, "l-h-l-h-"),
}
TUNES = LANDS | MINIGAMES

BEATS = 8  # a chord
RHYTHMS = [(0, 2, 3, 4), (0, 1, 2, 4, 6), (0, 3, 4, 6), (1, 2, 4), (0, 2, 4, 5, 6), (0, 1, 3, 4)]
FIGURES = [{0: 0, 2: 1, 4: 2, 6: 1}, {0: 0, 1: 1, 2: 2, 4: 1, 5: 2, 6: 1}, {0: 0, 3: 2, 6: 1}]
# A round of four chords: its harmony, its theme, who plays that, and whether bass and drums join in.
FORM = [("verse", None, None, False), ("verse", 0, "melody", False), ("verse", 0, "melody", True), ("bridge", 1, "second", True),
        ("verse", 0, "second", True), ("bridge", None, None, False), ("verse", 2, "melody", False), ("bridge", 1, "melody", True),
        ("bridge", 3, "second", True), ("verse", 0, "melody", True), ("verse", 2, "second", False)]
TAIL = 6  # seconds


def pick(choices):
    return choices[int(anyof(0, len(choices)))]


def motif():
    """Beats, with the steps of the scale from the first note."""
    beats = pick(RHYTHMS)
    return list(zip(beats, np.cumsum([0] + [pick((-2, -1, -1, 1, 1, 2)) for _ in beats[1:]])))


def theme():
    """A call, an answer, the call again, and a long last note."""
    call = motif()
    return [call, motif(), call, motif()[:2]]


def nearest_of_chord(scale, place, chord):
    fitting = [i for i, name in enumerate(scale) if name[:-1] in {n[:-1] for n in chord}] or [place]
    return min(fitting, key=lambda i: abs(i - place))


def compose(name):
    """Left and right. The tunes of the lands run from their end into their start."""
    tune = TUNES[name]
    scale, bar = tune.scale.split(), BEATS * tune.beat
    length = int(len(FORM) * 4 * bar * RATE)
    sides = [np.zeros(length + TAIL * RATE) for _ in range(2)]

    def play(instrument, pitch, seconds, at, loud, place):
        """`place`: 0 left to 1 right."""
        for side, share in zip(sides, (1 - place, place)):
            lay(side, note(instrument, pitch, round(seconds, 2)) * (loud * np.sqrt(share)), at)

    def accompany(chord, start, figure, full):
        for i, pitch in enumerate(chord):
            play(pad, pitch, bar * 1.4, start, 0.075, 0.25 + 0.25 * i)
        for beat, i in figure.items():
            play(tune.figure, chord[i] * 2, 1.8, start + (beat + anyof(0, 0.03)) * tune.beat, anyof(0.12, 0.18), 0.3)
        if not full:
            return
        for beat in (0, 4):
            play(bass, chord[0], 4 * tune.beat, start + beat * tune.beat, 0.16, 0.5)
        for beat, hit in enumerate(tune.drums):
            if hit != "-":
                play(drum, 70 if hit == "l" else 170, 0.3, start + beat * tune.beat, 0.22 if hit == "l" else 0.1, 0.55)

    def sing(instrument, notes, chord, start):
        """The first and the last note belong to the chord."""
        first = nearest_of_chord(scale, len(scale) // 2 + pick((-1, 0, 1)), chord)
        for (beat, step), (end, _) in zip(notes, notes[1:] + [(BEATS, 0)]):
            place = int(np.clip(first + step, 0, len(scale) - 1))
            place = nearest_of_chord(scale, place, chord) if end == BEATS else place
            seconds, loud = ((end - beat) * tune.beat + 0.1, 0.15) if instrument is flute else (2.6, 0.33)
            play(instrument, pitch_of(scale[place]), seconds, start + (beat + anyof(0, 0.03)) * tune.beat, loud * anyof(0.8, 1), 0.62)

    themes = [theme() for _ in range(4)]
    for number, (harmony, which, player, full) in enumerate(FORM):
        figure = pick(FIGURES)
        for i, chord in enumerate(getattr(tune, harmony).split("|")):
            start = (number * 4 + i) * bar
            accompany([pitch_of(n) for n in chord.split()], start, figure, full)
            if player:
                sing(getattr(tune, player), themes[which][i], chord.split(), start)

    sides = [room(side, 2.2, 0.4, 2800)[:len(side)] for side in sides]
    if name in LANDS:
        return [lay(side[:length].copy(), side[length:]) for side in sides]
    return sides
