#!/usr/bin/env python3
"""Packs a folder of assets into the one file that a content server hands out.

  pack_bundle.py FOLDER FILE
"""
import struct
import sys
from pathlib import Path


def main(folder, target):
    folder = Path(folder)
    files = sorted(p for p in folder.rglob("*") if p.is_file())
    names = [p.relative_to(folder).as_posix().encode() for p in files]
    contents = [p.read_bytes() for p in files]
    with open(target, "wb") as out:
        out.write(b"IRONPACK" + struct.pack("<I", len(files)))
        for name, content in zip(names, contents):
            out.write(struct.pack("<II", len(name), len(content)))
        out.write(b"".join(names))
        out.write(b"".join(contents))


if __name__ == "__main__":
    if len(sys.argv) != 3:
        sys.exit(__doc__)
    main(sys.argv[1], sys.argv[2])
