"""The knot that ties a creature's lead to a fence: a rope wound round the post, with its end on one side."""
import json

import numpy as np

from pixels import ASSETS, ramp, save

SIZE = 16
# The object is shown at half its size.
WIND = (0.92, 0.5)  # width and height of the rope round the post, which is 0.8 wide
END = (0.34, 0.34)  # of the knot on its side


def rope():
    """Strands that run up to the right, lit from above."""
    y, x = np.mgrid[0:SIZE, 0:SIZE]
    strand = (x + 2 * y) % 8 / 7
    light = np.where(strand < 0.15, 0, 1 - np.abs(strand - 0.45) * 1.6)
    colours = ramp("#8a6238", spread=0.32, steps=6)
    return colours[np.clip(np.round(light * 5), 0, 5).astype(int)]


def box(centre, size, mesh):
    """Six faces, clockwise as seen, each with the whole picture."""
    faces = [((0, 0, -1), (1, 0, 0), (0, 1, 0)), ((1, 0, 0), (0, 0, 1), (0, 1, 0)), ((0, 0, 1), (-1, 0, 0), (0, 1, 0)),
             ((-1, 0, 0), (0, 0, -1), (0, 1, 0)), ((0, 1, 0), (1, 0, 0), (0, 0, 1)), ((0, -1, 0), (1, 0, 0), (0, 0, -1))]
    half = np.array(size) / 2
    for normal, right, up in faces:
        first = len(mesh["vertices"]) // 3
        for u, v in ((0, 0), (0, 1), (1, 1), (1, 0)):
            corner = np.array(normal) + np.array(right) * (2 * u - 1) + np.array(up) * (2 * v - 1)
            mesh["vertices"] += [round(float(n), 4) for n in np.array(centre) + corner * half]
            mesh["uv"] += [u, v]
        mesh["triangles"][0] += [first, first + 1, first + 2, first, first + 2, first + 3]


def main():
    save(rope(), "Art/LeadKnot.png")
    mesh = {"vertices": [], "uv": [], "triangles": [[]]}
    box((0, 0, 0), (WIND[0], WIND[1], WIND[0]), mesh)
    box((0, -0.05, -(WIND[0] + END[0] / 2) / 2), (END[0], END[1], END[0] / 2), mesh)
    (ASSETS / "LeadKnot.mesh").write_text(json.dumps(mesh) + "\n")


if __name__ == "__main__":
    main()
