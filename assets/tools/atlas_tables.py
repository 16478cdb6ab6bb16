"""The tables of the block atlas: where each tile stands, and which tiles the faces of a block show.

Reads atlas_layout.txt, atlas_faces.txt and atlas_rows.txt; run as a program it writes atlas_tiles.json
and, from the same places, the game's own table AtlasTiles.inc.
"""
import json
from pathlib import Path

HERE = Path(__file__).resolve().parent
TILE_IDS = 414
FIRST_PAINTING, PAINTING_BACK = 248, (15, 15)
EMPTY = (0, 0)

# decor: width and height in parts, first column, lowest row of the 16 x 16 painting grid
PAINTINGS = [
    (1, 1, 0, 15), (1, 1, 1, 15), (1, 1, 2, 15),
    (2, 1, 0, 13), (2, 1, 2, 13), (2, 1, 6, 13),
    (1, 2, 0, 10), (1, 2, 1, 10),
    (2, 2, 4, 6), (2, 2, 2, 6), (2, 2, 0, 6),
    (4, 2, 0, 8), (4, 3, 12, 9), (4, 3, 12, 6),
    (4, 4, 4, 0), (4, 4, 0, 0),
]

# Blocks whose tile lies further right than the one their tile id names, by colour, kind or state.
SHIFTS = [
    {"blocks": ["Wool", "SlopeWool", "Carpet", "Stained_Clay", "SlopeStainedClay", "Concrete", "SlopeConcrete",
                "Concrete_Powder", "SlopeConcretePowder"], "columns": "decor"},
    {"blocks": ["Glass", "Glass_Pane", "SlopeGlass"], "columns": "decor - 1, from decor 1"},
    {"blocks": ["Red_Sandstone", "Red_Sandstone_Stairs", "Red_Sandstone_Slab", "SlopeSpecial 8-10"], "columns": 5},
    {"blocks": ["Redstone"], "columns": 5, "when": "powered"},
    {"blocks": ["Powered_Rail", "Activator_Rail", "Detector_Rail"], "columns": 1, "when": "powered"},
    {"blocks": ["Redstone_Comparator"], "columns": 1, "when": "powered"},
]


def _lines(name):
    for line in (HERE / name).read_text().splitlines():
        words = line.split("#")[0].split()
        if words:
            yield words


def layout():
    """Tile name -> (column, row), row 0 at the bottom."""
    places = {}
    for row, column, *names in _lines("atlas_layout.txt"):
        for i, name in enumerate(names):
            if name != ".":
                place = (int(column) + i, int(row))
                assert name not in places and place not in places.values(), f"{name} at {place}: taken"
                assert place[0] < 32 and place[1] < 32, f"{name} at {place}: outside"
                places[name] = place
    return places


def _six(names):
    """The faces south, east, north, west, up, down from the short forms of atlas_faces.txt."""
    if len(names) == 1:
        return names * 6
    if len(names) == 2:
        return names[:1] * 4 + names[1:] * 2
    if len(names) == 3:
        return names[:1] * 4 + names[1:]
    if len(names) == 4:
        return names[:1] + names[1:2] * 3 + names[2:]
    assert len(names) == 6, names
    return names


def face_names():
    """Tile id -> the names of its six tiles."""
    return {int(number): _six(names) for number, *names in _lines("atlas_faces.txt")}


def painting_parts(decor):
    """The places of a picture's parts in the painting grid: right column first, each from its lowest row up."""
    width, height, column, row = PAINTINGS[decor]
    return [(column + width - 1 - part // height, row + part % height) for part in range(width * height)]


def tile_ids():
    """For every tile id its six (column, row) pairs. Paintings stand at twice their place in the painting grid."""
    places = layout() | {"-": EMPTY}
    faces = [[EMPTY] * 6 for _ in range(TILE_IDS)]
    for number, names in face_names().items():
        faces[number] = [places[name] for name in names]
    number = FIRST_PAINTING
    for decor in range(len(PAINTINGS)):
        for part in painting_parts(decor):
            faces[number] = [(2 * c, 2 * r) for c, r in [part] + [PAINTING_BACK] * 5]
            number += 1
    return faces


def rows():
    """Row of the face tile table -> its six (column, row) pairs."""
    faces = tile_ids()
    return {name: faces[int(number)] for name, number in _lines("atlas_rows.txt")}


def cpp_table():
    """The places of all tile ids as the game compiles them in."""
    lines = ["// Written by assets/tools/atlas_tables.py. Column and row of each tile id's six faces, south to down."]
    for number, faces in enumerate(tile_ids()):
        lines.append(", ".join(f"{column:2}, {row:2}" for column, row in faces) + f",  // {number}")
    return "\n".join(lines) + "\n"


def main():
    def table(name, entries):
        return f' "{name}": ' + entries

    def lines(items):
        return "{\n" + ",\n".join(f'  {json.dumps(k)}: {json.dumps(v)}' for k, v in items) + "\n }"

    about = ("Places are [column, row] in the 32 x 32 block atlas, row 0 at the bottom. Faces are in the order south "
             "(front), east, north, west, up, down, each drawn as seen from outside with its top upwards; the lower "
             "edge of an up or down tile touches the front.")
    parts = [
        table("about", json.dumps(about)),
        table("shifts", "[\n  " + ",\n  ".join(json.dumps(s) for s in SHIFTS) + "\n ]"),
        table("tile_ids", "[\n" + ",\n".join("  " + json.dumps(f) for f in tile_ids()) + "\n ]"),
        table("rows", lines(rows().items())),
        table("tiles", lines(layout().items())),
    ]
    (HERE / "atlas_tiles.json").write_text("{\n" + ",\n".join(parts) + "\n}\n")
    (HERE.parents[1] / "src/world/tables/AtlasTiles.inc").write_text(cpp_table())


if __name__ == "__main__":
    main()
