#!/usr/bin/python3
"""Draws what only the minigames show: UI/Minigames/Minigames.png with its atlas. What takes a team's or a place's
colour is white here."""
from PIL import Image

from draw_hud import HUD, Shape, painted, write_atlas
from draw_quests import box


def pennant(size):
    pole = box(Shape(size), 18, 8, 28, 94, radius=4)
    return painted(pole.polygon(26, 12, 90, 32, 26, 56), "#ffffff", "#e2e2e2")


def cup(size):
    shape = Shape(size).disc(24, 30, 17).disc(24, 30, 9, 0).disc(76, 30, 17).disc(76, 30, 9, 0)
    box(shape, 24, 10, 76, 34, radius=3).disc(50, 34, 26)
    box(shape, 45, 56, 55, 78)
    return painted(box(box(shape, 34, 74, 66, 84, radius=3), 26, 82, 74, 92, radius=3), "#ffffff", "#d0d0d0", shine=(39, 28, 6))


def ribbon(size):
    """The left one; the right one is its mirror image."""
    tail = Shape(size).polygon(4, 30, 98, 30, 98, 70, 4, 70, 20, 50)
    picture = painted(tail, "#ffffff", "#d8d8d8")
    # Without the rim where the two meet.
    return picture.crop((0, size * 24 // 100, size * 94 // 100, size * 76 // 100))


def sprites():
    yield "Pennant", pennant(64)
    yield "Cup", cup(160)
    yield "CupSmall", cup(64)
    yield "RibbonLeft", ribbon(192)
    yield "RibbonRight", ribbon(192).transpose(Image.FLIP_LEFT_RIGHT)


if __name__ == "__main__":
    write_atlas(HUD.parent / "Minigames", "Minigames", (512, 320), sprites())
