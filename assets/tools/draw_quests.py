#!/usr/bin/python3
"""Draws the signs of quests, compass and map: UI/Quests/Signs.png with UI/Quests/Signs.atlas."""
import math

from PIL import Image, ImageChops, ImageFilter

from draw_hud import HUD, Shape, painted, write_atlas

GOLD = ("#ffe680", "#f0a010")


def star(size, points, outer, inner):
    corners = []
    for i in range(2 * points):
        radius, angle = (inner if i % 2 else outer), math.pi * i / points
        corners += [50 + radius * math.sin(angle), 50 - radius * math.cos(angle)]
    return Shape(size).polygon(*corners)


def box(shape, left, top, right, bottom, ink=255, radius=0):
    shape.pen.rounded_rectangle(shape.at(left, top, right, bottom), shape.at(radius)[0], fill=ink)
    return shape


def scroll(size, top, bottom):
    sheet = box(box(box(Shape(size), 24, 16, 76, 84), 14, 10, 86, 26, radius=8), 14, 74, 86, 90, radius=8)
    for y, right in ((35, 67), (47, 67), (59, 55)):
        box(sheet, 33, y, right, y + 5, ink=0, radius=2)
    return painted(sheet, top, bottom)


def house():
    walls = box(Shape(64).polygon(50, 10, 92, 50, 8, 50), 22, 48, 78, 88)
    return painted(box(walls, 43, 62, 57, 90, ink=0), "#ffffff", "#cfe6b8")


def gravestone():
    stone = box(box(Shape(64).disc(50, 38, 27), 23, 38, 77, 84), 14, 78, 86, 90, radius=3)
    for y, inset in ((38, 36), (52, 40)):
        box(stone, inset, y, 100 - inset, y + 6, ink=0)
    return painted(stone, "#e6e6ea", "#9a9aa8")


def pin(size):
    return Shape(size).disc(50, 35, 28).polygon(26, 49, 74, 49, 50, 95).disc(50, 35, 11, 0)


def shine(size=192):
    rays = star(size, 12, 49, 27).mask.filter(ImageFilter.GaussianBlur(8)).resize((size, size), Image.LANCZOS)
    fade = Image.radial_gradient("L").resize((size, size)).point(lambda v: min(255, max(0, 620 - 3 * v)))
    picture = Image.new("RGBA", (size, size), "#ffd84a")
    picture.putalpha(ImageChops.multiply(rays, fade))
    return picture


def sprites():
    yield "Shine", shine()
    yield "Pin", painted(pin(160), "#ff7a5c", "#d0402a", shine=(36, 20, 5))
    yield "Scroll", scroll(128, "#fff6dc", "#e8c47c")
    yield "Experience", painted(star(128, 4, 45, 19), "#d8ff8a", "#5cb82b", shine=(45, 42, 5))
    yield "Journal", scroll(64, "#ffffff", "#ffffff")
    yield "Home", house()
    yield "Grave", gravestone()
    yield "Goal", painted(pin(64), *GOLD)
    yield "Portal", painted(box(box(Shape(64), 20, 8, 80, 92, radius=22), 38, 28, 62, 72, ink=0, radius=10), "#ffb070", "#d8481c")


if __name__ == "__main__":
    write_atlas(HUD.parent / "Quests", "Signs", (512, 384), sprites())
