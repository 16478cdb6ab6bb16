"""Writes the places of the atlas's tiles as the program's own table: src/world/tables/AtlasTiles.inc.

Run it after atlas_tables.py; a test compares the two.
"""
import json
from pathlib import Path

HERE = Path(__file__).resolve().parent


def main():
    tile_ids = json.loads((HERE / "atlas_tiles.json").read_text())["tile_ids"]
    lines = ["// Written by assets/tools/atlas_cpp.py. Column and row of each tile id's six faces, south to down."]
    for number, faces in enumerate(tile_ids):
        lines.append(", ".join(f"{column:2}, {row:2}" for column, row in faces) + f",  // {number}")
    (HERE.parents[1] / "src/world/tables/AtlasTiles.inc").write_text("\n".join(lines) + "\n")


if __name__ == "__main__":
    main()
