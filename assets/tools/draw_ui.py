#!/usr/bin/python3
"""Draws the interface's frames, widget parts and icons into one sheet: UI/Theme.png with UI/Theme.atlas.

A picture is a stack of soft shapes, drawn four times as fine and averaged. Frames tell which borders keep their size.
"""
import json
import math
from pathlib import Path

import numpy as np
from PIL import Image, ImageDraw

UI = Path(__file__).resolve().parent.parent / "UI"
FINE = 4
GAP = 2

INK = "3b2114"      # outlines, all over the interface
WOOD = ("b87a44", "8a5530")
PAPER = ("fbeecf", "f0dcb2")
FACES = {           # face from top to bottom, lip below it
    "Green": ("93d84f", "62ae2e", "3d7a1c"),
    "Honey": ("ffcb5b", "f0a02c", "b46c15"),
    "Blue": ("6cc0f0", "3b8fd0", "235f98"),
    "Red": ("f58468", "d9492f", "98291c"),
    "Plain": ("fff4dc", "e6cd9f", "b08b5c"),
}


def rgb(text):
    return np.array([int(text[i:i + 2], 16) for i in (0, 2, 4)], float) / 255


class Picture:
    """Layers on a transparent ground; lengths in pixels, y down."""

    def __init__(self, width, height):
        self.width, self.height = width, height
        self.colour = np.zeros((height * FINE, width * FINE, 3))
        self.alpha = np.zeros((height * FINE, width * FINE))
        y, x = np.mgrid[0:height * FINE, 0:width * FINE]
        self.x, self.y = (x + 0.5) / FINE, (y + 0.5) / FINE

    def box(self, left, top, right, bottom, radius):
        """Distance from a rounded box's edge, negative inside."""
        radius = min(radius, (right - left) / 2, (bottom - top) / 2)
        dx = np.abs(self.x - (left + right) / 2) - (right - left) / 2 + radius
        dy = np.abs(self.y - (top + bottom) / 2) - (bottom - top) / 2 + radius
        return np.hypot(np.maximum(dx, 0), np.maximum(dy, 0)) + np.minimum(np.maximum(dx, dy), 0) - radius

    def inset(self, by, radius, drop=0, rise=0):
        return self.box(by, by + drop, self.width - by, self.height - by - rise, radius)

    def add(self, mask, colour, alpha=1.0):
        """`colour`: one, or two from the top of the mask to its bottom."""
        mask = (mask < 0).astype(float) if mask.dtype != bool else mask.astype(float)
        if isinstance(colour, tuple):
            rows = np.where(mask.any(axis=1))[0]
            if len(rows) == 0:
                return self
            t = np.clip((np.arange(mask.shape[0]) - rows[0]) / max(1, rows[-1] - rows[0]), 0, 1)[:, None, None]
            paint = rgb(colour[0]) * (1 - t) + rgb(colour[1]) * t
        else:
            paint = rgb(colour)
        a = mask * alpha
        out = a + self.alpha * (1 - a)
        safe = np.where(out > 0, out, 1)[..., None]
        self.colour = (paint * a[..., None] + self.colour * (self.alpha * (1 - a))[..., None]) / safe
        self.alpha = out
        return self

    def shade(self, distance, reach, colour, alpha, towards=(0, 0)):
        """Darkens or lights a shape from its edge inwards, fading out over `reach`."""
        fade = np.clip(1 + distance / reach, 0, 1) * (distance < 0)
        a = fade ** 1.5 * alpha
        self.colour = np.where((self.alpha > 0)[..., None], self.colour * (1 - a[..., None]) + rgb(colour) * a[..., None], self.colour)
        return self

    def polygons(self, shapes):
        """A mask of polygons, circles (x, y, r) and lines ([points], width)."""
        image = Image.new("L", (self.width * FINE, self.height * FINE), 0)
        d = ImageDraw.Draw(image)
        for shape in shapes:
            fill = 255
            if isinstance(shape, dict):
                fill, shape = 0, shape["cut"]
            if len(shape) == 3 and not isinstance(shape[0], tuple):
                x, y, r = (v * FINE for v in shape)
                d.ellipse([x - r, y - r, x + r, y + r], fill=fill)
            elif len(shape) == 2 and isinstance(shape[0], list):
                points, width = shape
                for (x0, y0), (x1, y1) in zip(points, points[1:]):
                    d.line([(x0 * FINE, y0 * FINE), (x1 * FINE, y1 * FINE)], fill=fill, width=int(width * FINE))
                for x, y in points:
                    r = width / 2
                    d.ellipse([(x - r) * FINE, (y - r) * FINE, (x + r) * FINE, (y + r) * FINE], fill=fill)
            else:
                d.polygon([(x * FINE, y * FINE) for x, y in shape], fill=fill)
        return np.asarray(image) > 127

    def done(self):
        h, w = self.height, self.width
        a = self.alpha.reshape(h, FINE, w, FINE)
        c = (self.colour * self.alpha[..., None]).reshape(h, FINE, w, FINE, 3).mean((1, 3))
        a = a.mean((1, 3))
        colour = np.where(a[..., None] > 0, c / np.maximum(a, 1e-6)[..., None], 0)
        # Colour runs on under the transparent edge, so that smoothing never mixes in black.
        empty = a <= 0
        for _ in range(3):
            if not empty.any():
                break
            total, weight = np.zeros_like(colour), np.zeros_like(a)
            for dy, dx in ((0, 1), (0, -1), (1, 0), (-1, 0)):
                total += np.roll(np.where(empty[..., None], 0, colour), (dy, dx), (0, 1))
                weight += np.roll(~empty, (dy, dx), (0, 1))
            grown = empty & (weight > 0)
            colour[grown] = total[grown] / weight[grown][:, None]
            empty = empty & ~grown
        return np.clip(np.dstack([colour, a]) * 255 + 0.5, 0, 255).astype(np.uint8)


SPRITES = {}


def sprite(name, picture, border=None):
    assert name not in SPRITES, name
    SPRITES[name] = (picture.done(), border)


# ---- frames

def button(face, pressed=False, size=(96, 100), radius=24, lip=10):
    """A key: outline, lip, and a face that goes down when pressed."""
    top, bottom, edge = FACES[face]
    p = Picture(*size)
    down = lip - 4 if pressed else 0
    w, h = size
    p.add(p.box(0, down, w, h, radius), INK)
    p.add(p.box(4, down + 4, w - 4, h - 4, radius - 4), edge)
    cap = p.box(4, down + 4, w - 4, h - 4 - (lip - down), radius - 4)
    p.add(cap, (top, bottom))
    p.add((cap < 0) & (p.box(4, down + 8, w - 4, h + 40, radius - 4) >= 0), "ffffff", 0.55)
    p.add((cap < -3) & (p.y < (h + down) * 0.46), "ffffff", 0.10)
    return p


def frames():
    for face in FACES:
        sprite(f"Button{face}", button(face), (30, 30, 40, 32))
        sprite(f"Button{face}Down", button(face, True), (30, 30, 40, 38))

    # A window: carved wood around paper.
    p = Picture(144, 144)
    p.add(p.inset(0, 34), INK)
    wood = p.inset(5, 29)
    p.add(wood, WOOD)
    p.add((wood < 0) & (p.box(5, 9, 139, 200, 29) >= 0), "ffe2b0", 0.55)
    p.add((wood < 0) & (p.box(5, -60, 139, 133, 29) >= 0), "5e3518", 0.55)
    p.add(p.inset(19, 18), INK, 0.85)
    paper = p.inset(22, 15)
    p.add(paper, PAPER)
    p.shade(paper, 7, "b98d54", 0.5)
    sprite("Window", p, (50, 50, 50, 50))

    # Paper alone, for lists and tips on it.
    p = Picture(72, 76)
    p.add(p.inset(0, 18), "b98d54")
    p.add(p.box(0, 4, 72, 76, 18), "a87a45")
    p.add(p.box(3, 3, 69, 68, 15), ("fffaf0", "fdf1d9"))
    sprite("Card", p, (24, 24, 28, 24))
    p = Picture(72, 76)
    p.add(p.inset(0, 18), "c96f10")
    p.add(p.box(4, 4, 68, 68, 14), ("fff3c4", "ffe08a"))
    sprite("CardChosen", p, (24, 24, 28, 24))

    # Sunk into the paper: fields and slots.
    for name, tone, edge in (("Well", ("dcc193", "e6cfa4"), "9c7443"), ("Field", ("fffdf6", "fffaec"), "9c7443"),
                             ("FieldChosen", ("ffffff", "fffdf3"), "f0a02c")):
        p = Picture(64, 64)
        p.add(p.inset(0, 16), edge)
        inner = p.inset(4, 12)
        p.add(inner, tone)
        p.add((inner < 0) & (p.box(4, 10, 60, 120, 12) >= 0), "7d5730", 0.28)
        sprite(name, p, (22, 22, 22, 22))

    # Slots for items; the chosen one glows.
    for name, edge, tone in (("Slot", "8b6236", ("c9a877", "d9bd8f")), ("SlotChosen", "fff1b0", ("f2c566", "ffdf94"))):
        p = Picture(96, 96)
        p.add(p.inset(0, 18), INK if name == "SlotChosen" else "7a5028")
        p.add(p.inset(3, 15), edge)
        inner = p.inset(8, 11)
        p.add(inner, tone)
        p.add((inner < 0) & (p.box(8, 15, 88, 200, 11) >= 0), "6b4522", 0.35)
        sprite(name, p, (28, 28, 28, 28))

    # The sign that hangs over a window's upper edge.
    p = Picture(160, 104)
    p.add(p.inset(0, 26), INK)
    p.add(p.box(5, 5, 155, 99, 21), "a85a12")
    face = p.box(5, 5, 155, 89, 21)
    p.add(face, ("ffc04a", "f0922a"))
    p.add((face < 0) & (p.box(5, 10, 155, 200, 21) >= 0), "fff0c0", 0.7)
    p.add((face < -6) & (p.y < 46), "ffffff", 0.12)
    sprite("Sign", p, (40, 40, 40, 40))

    # Over the running game: dark glass.
    p = Picture(64, 64)
    p.add(p.inset(0, 20), "1d120c", 0.62)
    p.add((p.inset(0, 20) < 0) & (p.inset(3, 17) >= 0), "fff0d0", 0.22)
    sprite("Glass", p, (24, 24, 24, 24))
    p = Picture(64, 64)
    p.add(p.inset(0, 20), "fff0d0", 0.50)
    p.add((p.inset(0, 20) < 0) & (p.inset(3, 17) >= 0), "ffffff", 0.75)
    sprite("GlassDown", p, (24, 24, 24, 24))

    p = Picture(16, 16)
    p.add(p.inset(-20, 0), "ffffff")
    sprite("White", p, (4, 4, 4, 4))
    p = Picture(64, 64)
    p.add(p.inset(0, 32), "ffffff")
    sprite("Round", p, (31, 31, 31, 31))
    p = Picture(48, 48)
    p.add(p.inset(0, 16), "ffffff")
    sprite("Soft", p, (20, 20, 20, 20))


def widgets():
    # Tabs: the chosen one stands out.
    p = Picture(88, 84)
    p.add(p.inset(0, 24), INK)
    wood = p.inset(4, 20)
    p.add(wood, ("c08a54", "a8733f"))
    p.add((wood < 0) & (p.box(4, 8, 84, 144, 20) >= 0), "ffe2b0", 0.4)
    sprite("Tab", p, (28, 28, 28, 28))
    sprite("TabChosen", button("Honey", size=(88, 92), lip=8), (28, 28, 36, 28))

    # A switch and its knob, slider, progress.
    for name, tone in (("Track", ("8b6236", "a97c4a")), ("TrackOn", ("62ae2e", "8ad247"))):
        p = Picture(56, 44)
        p.add(p.inset(0, 22), INK)
        inner = p.inset(4, 18)
        p.add(inner, tone)
        p.add((inner < 0) & (p.box(4, 9, 52, 120, 18) >= 0), "2b160a", 0.35)
        sprite(name, p, (22, 22, 21, 21))
    p = Picture(36, 28)
    p.add(p.inset(0, 14), ("a6e464", "6cb935"))
    p.add((p.inset(0, 14) < -3) & (p.y < 11), "ffffff", 0.35)
    sprite("Fill", p, (14, 14, 13, 13))
    p = Picture(72, 76)
    p.add(p.inset(0, 24), INK)
    p.add(p.box(4, 4, 68, 72, 20), "b08b5c")
    face = p.box(4, 4, 68, 64, 20)
    p.add(face, ("ffffff", "f0dcb2"))
    for x in (27, 36, 45):
        p.add(p.box(x - 2, 24, x + 2, 45, 2), "c9a877")
    sprite("Knob", p)

    p = Picture(28, 48)
    p.add(p.inset(0, 14), "7a5028", 0.35)
    sprite("BarTrack", p, (13, 13, 14, 14))
    p = Picture(28, 48)
    p.add(p.inset(2, 12), INK)
    p.add(p.inset(5, 9), ("d59a5c", "b87a44"))
    sprite("BarHandle", p, (13, 13, 14, 14))

    # Tick boxes.
    p = Picture(72, 72)
    p.add(p.inset(0, 20), INK)
    inner = p.inset(5, 15)
    p.add(inner, ("f4e2bd", "fff4dc"))
    p.add((inner < 0) & (p.box(5, 12, 67, 140, 15) >= 0), "7d5730", 0.3)
    sprite("Box", p)

    # The joystick: a dark dish and a wooden knob.
    p = Picture(256, 256)
    dish = p.inset(2, 126)
    p.add(dish, "1d120c", 0.42)
    p.add((dish < 0) & (dish > -6), "fff0d0", 0.45)
    for angle in range(0, 360, 90):
        a = math.radians(angle)
        x, y = 128 + math.sin(a) * 98, 128 - math.cos(a) * 98
        tip = [(x + math.sin(a + s) * 15, y - math.cos(a + s) * 15) for s in (0, 2.3, -2.3)]
        p.add(p.polygons([tip]), "fff0d0", 0.55)
    sprite("JoystickDish", p)
    p = Picture(128, 132)
    p.add(p.box(0, 0, 128, 132, 64), INK, 0.9)
    p.add(p.box(5, 5, 123, 127, 59), "b08b5c")
    face = p.box(5, 5, 123, 118, 57)
    p.add(face, ("fff6e2", "ecd5a8"))
    p.add((face < -8) & (face > -14), "c9a877", 0.7)
    sprite("JoystickKnob", p)

    # A ring that turns while something loads.
    p = Picture(128, 128)
    for i in range(8):
        a = math.radians(i * 45)
        x, y = 64 + math.sin(a) * 46, 64 - math.cos(a) * 46
        r = 8 + i * 0.75
        p.add(p.box(x - r - 3, y - r - 3, x + r + 3, y + r + 3, 7), INK, 0.35 + i * 0.09)
        p.add(p.box(x - r, y - r, x + r, y + r, 4), "ffcb5b", 0.3 + i * 0.1)
    sprite("Spinner", p)


# ---- icons: white, with the interface's outline, in a field of 64

def ring(x, y, r, width, start=0.0, end=360.0):
    return [[(x + math.sin(math.radians(a)) * r, y - math.cos(math.radians(a)) * r)
             for a in np.linspace(start, end, 40)], width]


def star(x, y, r, points=5, inner=0.45):
    return [(x + math.sin(i * math.pi / points) * (r if i % 2 == 0 else r * inner),
             y - math.cos(i * math.pi / points) * (r if i % 2 == 0 else r * inner)) for i in range(points * 2)]


def rounded(left, top, right, bottom, r):
    out = []
    for cx, cy, a0 in ((right - r, top + r, 0), (right - r, bottom - r, 90), (left + r, bottom - r, 180), (left + r, top + r, 270)):
        out += [(cx + math.sin(math.radians(a)) * r, cy - math.cos(math.radians(a)) * r) for a in range(a0, a0 + 91, 15)]
    return out


def gear(x, y, r, teeth=8):
    out = []
    for i in range(teeth):
        for part, reach in ((-0.32, 0.76), (-0.2, 1), (0.2, 1), (0.32, 0.76)):
            a = (i + part) * 2 * math.pi / teeth
            out.append((x + math.sin(a) * r * reach, y - math.cos(a) * r * reach))
    return out


def heart(x, y, r):
    out = []
    for i in range(60):
        t = i / 60 * 2 * math.pi
        out.append((x + 16 * math.sin(t) ** 3 * r / 16,
                    y - (13 * math.cos(t) - 5 * math.cos(2 * t) - 2 * math.cos(3 * t) - math.cos(4 * t)) * r / 16))
    return out


# Its upper edge, then feather by feather.
WING = [(2, 50), (2, 30), (10, 19), (29, 9), (27, 21), (21, 24), (23, 32), (16, 34), (16, 42), (9, 43)]

ICONS = {
    "Back": [([(38, 14), (20, 32), (38, 50)], 11)],
    "Forward": [([(26, 14), (44, 32), (26, 50)], 11)],
    "Up": [([(14, 40), (32, 22), (50, 40)], 11)],
    "Down": [([(14, 24), (32, 42), (50, 24)], 11)],
    "Close": [([(17, 17), (47, 47)], 11), ([(47, 17), (17, 47)], 11)],
    "Check": [([(14, 33), (27, 46), (50, 19)], 11)],
    "Plus": [([(32, 14), (32, 50)], 11), ([(14, 32), (50, 32)], 11)],
    "Minus": [([(14, 32), (50, 32)], 11)],
    "Menu": [([(15, 18), (49, 18)], 8), ([(15, 32), (49, 32)], 8), ([(15, 46), (49, 46)], 8)],
    "Settings": [gear(32, 32, 25), {"cut": (32, 32, 8)}],
    "Search": [ring(27, 27, 14, 8), ([(38, 38), (50, 50)], 9)],
    "Play": [([(23, 15), (23, 49), (49, 32), (23, 15)], 6), [(23, 15), (23, 49), (49, 32)]],
    "Pause": [rounded(16, 13, 28, 51, 4), rounded(36, 13, 48, 51, 4)],
    "Refresh": [ring(32, 34, 17, 8, 80, 360), [(31, 4), (31, 30), (49, 17)]],
    "Edit": [([(18, 46), (42, 22)], 12), [(10, 54), (13, 41), (23, 51)], ([(46, 18), (48, 16)], 12)],
    "Trash": [rounded(17, 24, 47, 54, 5), rounded(12, 14, 52, 21, 3), rounded(25, 9, 39, 16, 3),
              {"cut": ([(27, 31), (27, 47)], 4)}, {"cut": ([(37, 31), (37, 47)], 4)}],
    "Lock": [rounded(14, 28, 50, 54, 6), ring(32, 26, 12, 7, -90, 90), ([(20, 26), (20, 30)], 7), ([(44, 26), (44, 30)], 7),
             {"cut": (32, 39, 4)}, {"cut": ([(32, 40), (32, 47)], 4)}],
    "Star": [star(32, 34, 26)],
    "Heart": [heart(32, 31, 24)],
    "Home": [[(32, 9), (56, 32), (8, 32)], rounded(16, 28, 48, 53, 3), {"cut": rounded(27, 37, 37, 54, 2)}],
    "Chat": [rounded(9, 12, 55, 44, 11), [(18, 40), (18, 56), (34, 42)], {"cut": (21, 28, 3.5)}, {"cut": (32, 28, 3.5)}, {"cut": (43, 28, 3.5)}],
    "Map": [[(9, 16), (23, 10), (23, 48), (9, 54)], [(25, 10), (39, 16), (39, 54), (25, 48)], [(41, 16), (55, 10), (55, 48), (41, 54)]],
    "Compass": [ring(32, 32, 21, 7), [(43, 21), (36, 36), (21, 43), (28, 28)]],
    "Book": [rounded(10, 13, 31, 51, 4), rounded(33, 13, 54, 51, 4), {"cut": ([(17, 23), (25, 23)], 3)}, {"cut": ([(17, 31), (25, 31)], 3)},
             {"cut": ([(39, 23), (47, 23)], 3)}, {"cut": ([(39, 31), (47, 31)], 3)}],
    "Bag": [rounded(11, 24, 53, 55, 8), ring(32, 24, 11, 6, -90, 90), {"cut": ([(22, 33), (42, 33)], 4)}],
    "Hammer": [([(17, 51), (38, 26)], 9), [(24, 20), (38, 7), (56, 24), (43, 37)]],
    "People": [(22, 21, 9), rounded(8, 33, 36, 53, 10), (44, 23, 8), rounded(39, 35, 57, 53, 8)],
    "Person": [(32, 20, 11), rounded(13, 35, 51, 56, 13)],
    "Globe": [ring(32, 32, 21, 6), ring(32, 32, 9, 0.1), ([(12, 32), (52, 32)], 4), ([(32, 12), (32, 52)], 4),
              ([(32 + 10 * math.sin(t), 32 - 21 * math.cos(t)) for t in np.linspace(0, 2 * math.pi, 30)], 4)],
    "Share": [(17, 32, 8), (46, 16, 8), (46, 48, 8), ([(17, 32), (46, 16)], 5), ([(17, 32), (46, 48)], 5)],
    "Download": [([(32, 10), (32, 36)], 10), [(16, 28), (48, 28), (32, 45)], ([(14, 52), (50, 52)], 7)],
    "Upload": [([(32, 44), (32, 22)], 10), [(16, 28), (48, 28), (32, 11)], ([(14, 52), (50, 52)], 7)],
    "Camera": [rounded(8, 18, 56, 51, 8), rounded(22, 11, 42, 24, 4), {"cut": (32, 34, 11)}, (32, 34, 6)],
    "Sound": [[(10, 25), (20, 25), (33, 13), (33, 51), (20, 39), (10, 39)], ring(33, 32, 11, 5, 45, 135), ring(33, 32, 20, 5, 45, 135)],
    "Info": [(32, 15, 6), ([(32, 29), (32, 50)], 10)],
    "Question": [ring(32, 22, 11, 8, -95, 130), ([(36, 32), (32, 38)], 8), (32, 51, 5)],
    "Sun": [(32, 32, 12)] + [([(32 + math.sin(a) * 19, 32 - math.cos(a) * 19), (32 + math.sin(a) * 24, 32 - math.cos(a) * 24)], 6)
                             for a in np.linspace(0, 2 * math.pi, 8, False)],
    "Jump": [[(32, 8), (54, 32), (10, 32)], rounded(23, 30, 41, 42, 2), rounded(14, 48, 50, 56, 3)],
    "Sneak": [[(32, 56), (54, 32), (10, 32)], rounded(23, 22, 41, 34, 2), rounded(14, 8, 50, 16, 3)],
    "Fly": [[(32 + side * x, y) for x, y in WING] for side in (-1, 1)],
}


def icons():
    for name, shapes in ICONS.items():
        p = Picture(64, 64)
        mask = p.polygons(shapes)
        # The outline: everything within four pixels of the shape.
        wide = Image.fromarray((mask * 255).astype(np.uint8))
        from PIL import ImageFilter
        blurred = np.asarray(wide.filter(ImageFilter.GaussianBlur(3.2 * FINE / 2)))
        p.add(blurred > 10, INK)
        p.add(mask, ("ffffff", "f6e6c6"))
        sprite(f"Icon{name}", p)

    # A coin, and hearts, in colour.
    p = Picture(64, 64)
    p.add(p.inset(2, 30), INK)
    p.add(p.inset(6, 26), "c47a12")
    p.add(p.box(6, 6, 58, 54, 26), ("ffe27a", "f7b42c"))
    p.add((p.inset(13, 20) < 0) & (p.inset(16, 17) >= 0), "d18a1a")
    p.add(p.polygons([star(32, 31, 13)]), "fff6c8")
    sprite("Coin", p)


# ---- the sheet

def pack(width=1024):
    """Rows of sprites by height."""
    x = y = GAP
    row = 0
    places = {}
    for name, (pixels, _) in sorted(SPRITES.items(), key=lambda item: (-item[1][0].shape[0], item[0])):
        h, w = pixels.shape[:2]
        if x + w + GAP > width:
            x, y, row = GAP, y + row + GAP, 0
        places[name] = (x, y)
        x, row = x + w + GAP, max(row, h)
    height = 1 << (y + row + GAP - 1).bit_length()
    return width, height, places


def main():
    frames()
    widgets()
    icons()
    width, height, places = pack()
    sheet = np.zeros((height, width, 4), np.uint8)
    entries = []
    for name in sorted(SPRITES):
        pixels, border = SPRITES[name]
        x, y = places[name]
        h, w = pixels.shape[:2]
        # The outermost pixels stand once more around the sprite: smoothing reaches over its edge.
        padded = np.pad(pixels, ((1, 1), (1, 1), (0, 0)), mode="edge")
        sheet[y - 1:y + h + 1, x - 1:x + w + 1] = padded
        entry = {"name": name, "x": x, "y": height - y - h, "w": w, "h": h}
        if border:
            entry["border"] = border
        entries.append(json.dumps(entry))
    UI.mkdir(exist_ok=True)
    Image.fromarray(sheet).save(UI / "Theme.png", optimize=True)
    (UI / "Theme.png.settings").write_text('{"readable": false}\n')
    (UI / "Theme.atlas").write_text('{"texture": "Theme.png", "sprites": [\n' + ",\n".join(entries) + "\n]}\n")


if __name__ == "__main__":
    main()
