"""Builds the furniture that comes with the game into Furniture/Blocks: an index, and a record and an icon a piece."""
import struct

import numpy as np
from PIL import Image, ImageDraw

import solids
from pixels import ASSETS

FOLDER = ASSETS / "Furniture" / "Blocks"
ICON, FINE = 128, 4
FRONT_TO_EAST = 3               # the angle that turns a piece's south side to the front of its cube
FULL, UNTURNED = 0xFF, 7 << 3   # a cell's size, and its directions: facing south, without an overlay


def cloth(colour):
    return 35, colour, f"wool_{colour}"


def paint(colour):
    return 236, colour, f"concrete_{colour}"


# A block's id, its decor and its tile.
AIR = None
OAK, SPRUCE, BIRCH, DARK = (5, 0, 54), (5, 1, 55), (5, 2, 56), (5, 5, 59)
QUARTZ, GOLD, IRON, BRICKS, STONE = (155, 0, 122), (41, 0, 116), (42, 0, 117), (45, 0, 125), (98, 0, 137)
LOG, CLAY = (17, 0, 48), (172, 0, 146)
WHITE, ORANGE, SKY, YELLOW, LIME, PINK, CYAN, BLUE, BROWN, GREEN, RED, BLACK = 0, 1, 3, 4, 5, 6, 9, 11, 12, 13, 14, 15


def legs(block, xs, top, zs):
    return [(block, x, (0, top), z) for x in xs for z in zs]


def books(y, colours):
    return [(paint(colour), 1 + x, (y, y + (x * 7 + y) % 3 // 2 + 1), (1, 2)) for x, colour in enumerate(colours)]


# A piece's name is that of its text without "Piece". With the edge of its cube, whether it stands against the wall,
# and its boxes in the order of building: a block, then x (to the right), y (up) and z (away from the front).
PIECES = {
    "Chair": (12, False, legs(SPRUCE, (0, 5), 3, (0, 5)) + [
        (OAK, (0, 5), 4, (0, 5)), (cloth(RED), (1, 4), 4, (0, 4)), (SPRUCE, 0, (5, 11), 5), (SPRUCE, 5, (5, 11), 5),
        (OAK, (1, 4), (9, 10), 5), (OAK, (1, 4), 7, 5)]),
    "Table": (12, False, legs(SPRUCE, (1, 10), 6, (1, 10)) + [
        (OAK, (0, 11), 7, (0, 11)), (cloth(WHITE), (4, 7), 7, (0, 11)), (cloth(WHITE), (4, 7), 6, 0),
        (cloth(WHITE), (4, 7), 6, 11), (paint(BLUE), (5, 6), (8, 9), (5, 6)), (cloth(YELLOW), 5, 10, 5),
        (cloth(RED), 6, (10, 11), 6)]),
    "Armchair": (10, False, legs(DARK, (0, 7), 0, (0, 6)) + [
        (cloth(GREEN), (0, 7), (1, 4), (0, 6)), (AIR, (1, 6), 4, (0, 5)), (cloth(LIME), (1, 6), 3, (0, 5)),
        (cloth(GREEN), (0, 7), (5, 7), 6), (cloth(GREEN), (1, 6), 8, 6), (cloth(LIME), (1, 6), (4, 7), 5),
        (DARK, 0, 5, (0, 5)), (DARK, 7, 5, (0, 5))]),
    "Sofa": (14, True, legs(DARK, (0, 13), 0, (0, 6)) + [
        (cloth(BLUE), (0, 13), (1, 5), (0, 6)), (AIR, (1, 12), (4, 5), (0, 5)), (cloth(SKY), (1, 12), 3, (0, 5)),
        (cloth(BLUE), (1, 12), (6, 8), 6), (cloth(SKY), (1, 12), (4, 7), 5), (cloth(YELLOW), (1, 3), (4, 6), 4),
        (cloth(ORANGE), (10, 12), (4, 6), 4)]),
    "Lamp": (15, False, [
        (DARK, (1, 5), 0, (1, 5)), (GOLD, (2, 4), 1, (2, 4)), (DARK, 3, (2, 9), 3), (cloth(ORANGE), (0, 6), 10, (0, 6)),
        (cloth(YELLOW), (1, 5), (11, 13), (1, 5)), (cloth(YELLOW), (2, 4), 14, (2, 4))]),
    "Dresser": (11, True, legs(SPRUCE, (0, 10), 0, (1, 5)) + [
        (SPRUCE, (0, 10), (1, 7), (1, 5)), (OAK, (0, 10), 8, (0, 5))] + [
        box for x in (1, 6) for y in (2, 5) for box in ((BIRCH, (x, x + 3), (y, y + 1), 1), (GOLD, (x + 1, x + 2), y + 1, 0))]),
    "Bookcase": (13, True, [
        (SPRUCE, (0, 10), (0, 12), (0, 3))] + [(AIR, (1, 9), (y, y + 2), (0, 2)) for y in (1, 5, 9)]
        + books(1, (RED, RED, BLUE, WHITE, GREEN, YELLOW, CYAN, BROWN, ORANGE))
        + books(5, (GREEN, WHITE, ORANGE, RED, SKY, BLUE)) + books(9, (BLUE, YELLOW, RED, CYAN, WHITE, PINK, GREEN, RED))),
    "Fireplace": (12, True, [
        (STONE, (0, 11), 0, (0, 5)), (BRICKS, (1, 10), (1, 7), (2, 5)), (paint(BLACK), (3, 8), (1, 5), 5),
        (AIR, (3, 8), (1, 4), (2, 4)), (AIR, (4, 7), 5, (2, 4)), (DARK, (0, 11), 8, (1, 5)), (BRICKS, (3, 8), (9, 11), (3, 5)),
        (LOG, (4, 7), 1, (2, 3)), (paint(ORANGE), (4, 7), 2, 3), (paint(YELLOW), 5, (2, 4), 3), (paint(ORANGE), 6, 3, 3),
        (paint(RED), 7, 3, 4), (paint(RED), 4, 3, 4)]),
    "Piano": (13, True, legs(DARK, (0, 12), 3, (0,)) + [
        (DARK, (0, 12), (0, 10), (3, 5)), (SPRUCE, (0, 12), 11, (2, 5)), (DARK, (0, 12), (4, 5), (0, 2)),
        (QUARTZ, (1, 11), 5, (0, 2)), (paint(WHITE), (5, 7), (8, 9), 3), (GOLD, 5, 0, 2), (GOLD, 7, 0, 2)]
        + [(paint(BLACK), x, 5, (1, 2)) for x in (2, 4, 7, 9, 11)]),
    "Clock": (16, True, [
        (DARK, (0, 6), (0, 1), (0, 3)), (SPRUCE, (1, 5), (2, 8), (1, 3)), (AIR, (2, 4), (3, 7), 1), (GOLD, 3, (4, 7), 2),
        (GOLD, (2, 4), 4, 2), (GOLD, 3, 3, 2), (DARK, (0, 6), (9, 14), (0, 3)), (DARK, (2, 4), 15, (0, 3)),
        (QUARTZ, (1, 5), (10, 13), 0), (QUARTZ, (2, 4), (9, 14), 0), (paint(BLACK), 3, (11, 13), 0), (paint(BLACK), 4, 11, 0)]),
    "Plant": (13, False, [
        (CLAY, (2, 4), (0, 1), (2, 4)), (CLAY, (1, 5), (2, 3), (1, 5)), (cloth(BROWN), (2, 4), 3, (2, 4)), (LOG, 3, (4, 6), 3),
        (cloth(GREEN), (1, 5), (7, 11), (1, 5)), (cloth(GREEN), (0, 6), (8, 10), (2, 4)), (cloth(GREEN), (2, 4), (8, 10), (0, 6)),
        (cloth(LIME), (2, 4), 12, (2, 4)), (paint(ORANGE), 2, 9, 0), (paint(ORANGE), 6, 8, 3), (paint(ORANGE), 5, 11, 1),
        (paint(ORANGE), 0, 10, 4), (paint(ORANGE), 4, 9, 6)]),
    "Bath": (14, False, legs(GOLD, (1, 12), 0, (1, 6)) + [
        (QUARTZ, (1, 12), (1, 2), (1, 6)), (QUARTZ, (0, 13), (3, 5), (0, 7)), (AIR, (1, 12), 5, (1, 6)),
        (paint(SKY), (1, 12), 4, (1, 6)), (cloth(WHITE), (3, 4), 5, (4, 5)), (paint(YELLOW), 9, 5, 4),
        (IRON, 0, (6, 8), 4), (IRON, (1, 2), 8, 4), (IRON, 2, 7, 4)]),
}


def cells_of(boxes):
    def span(ends):
        return range(ends[0], ends[1] + 1) if isinstance(ends, tuple) else [ends]
    cells = {(x, y, z): block for block, xs, ys, zs in boxes for x in span(xs) for y in span(ys) for z in span(zs)}
    return {place: block for place, block in cells.items() if block}


def record(number, name, edge, at_wall, cells):
    wide, high, deep = (max(place[axis] for place in cells) + 1 for axis in range(3))
    assert max(wide, high, deep) <= edge, name
    back = edge - deep if at_wall else (edge - deep) // 2
    data = struct.pack(">Bii", 0, number, len(name)) + name.encode()
    data += struct.pack(">7i??ii", edge, wide, high, deep, -back, (edge - wide) // 2, FRONT_TO_EAST, False, True, 0,
                        wide * high * deep)
    for y, x, z in np.ndindex(high, wide, deep):
        block = cells.get((x, y, z))
        data += bytes([block[0], block[1], 0, FULL, UNTURNED, 0, 0, 0] if block else 8)
    return data


# The sides that an icon shows: where each looks, and its corners.
SIDES = [("up", solids.UP, (0, 1, 0), [(0, 1, 0), (1, 1, 0), (1, 1, 1), (0, 1, 1)]),
         ("south", solids.SOUTH, (0, 0, -1), [(0, 0, 0), (1, 0, 0), (1, 1, 0), (0, 1, 0)]),
         ("east", solids.EAST, (1, 0, 0), [(1, 0, 0), (1, 0, 1), (1, 1, 1), (1, 1, 0)])]


def icon(cells):
    faces = []
    for place in sorted(cells, key=lambda p: p[0] + p[1] - p[2]):   # from far to near
        for shade, side, normal, corners in SIDES:
            if tuple(np.add(place, normal)) not in cells:
                tile = solids.texture(solids.faces_of(cells[place][2])[side])
                colour = np.minimum(tile[..., :3].mean((0, 1)) * solids.SHADE[shade], 255)
                faces.append((tuple(int(c) for c in colour), [solids.project(*np.add(place, c)) for c in corners]))
    points = np.array([point for _, corners in faces for point in corners])
    low, high, side = points.min(0), points.max(0), ICON * FINE
    scale = side * 0.94 / (high - low).max()
    picture = Image.new("RGBA", (side, side))
    pen = ImageDraw.Draw(picture)
    outlines = [[tuple((point - (low + high) / 2) * scale + side / 2) for point in corners] for _, corners in faces]
    for outline in outlines:
        pen.line(outline + outline[:2], "#3B2114", 4 * FINE, "curve")
    for (colour, _), outline in zip(faces, outlines):
        pen.polygon(outline, colour)
    return picture.resize((ICON, ICON), Image.LANCZOS)


def main():
    FOLDER.mkdir(parents=True, exist_ok=True)
    for number, (name, (edge, at_wall, boxes)) in enumerate(PIECES.items()):
        cells = cells_of(boxes)
        (FOLDER / f"{number}.fi").write_bytes(record(number, name, edge, at_wall, cells))
        icon(cells).save(FOLDER / f"{number}.png")
    (FOLDER / "list.bin").write_bytes(bytes([len(PIECES), *range(len(PIECES))]))


if __name__ == "__main__":
    main()
