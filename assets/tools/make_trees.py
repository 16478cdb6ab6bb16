#!/usr/bin/env python3
"""Grows the trees that saplings become and writes them to src/world/generation/TreeTemplates.inc.

Run it from the root of the project. Sizes, trunks and the numbers of blocks are fixed; the crowns are made here."""
import math

# Kind: crown, and its trees: size x, y, z; trunk's corner x, z; its width; layers with logs; logs, leaves, vines.
TREES = {
    "Standard": ("round", [
        None,
        (7, 9, 7, 3, 3, 1, 7, 9, 103, 0), (5, 8, 5, 2, 2, 1, 6, 7, 61, 0),
        (5, 9, 5, 2, 2, 1, 7, 9, 61, 0), (4, 7, 6, 2, 2, 1, 5, 7, 38, 0)]),
    "Birch": ("tall", [
        (5, 7, 5, 2, 2, 1, 5, 5, 62, 0), (5, 8, 5, 2, 2, 1, 5, 5, 35, 0), (7, 12, 7, 3, 3, 1, 8, 8, 108, 0),
        (3, 6, 3, 1, 1, 1, 4, 4, 18, 0), (5, 9, 5, 2, 2, 1, 5, 5, 64, 0)]),
    "DarkOak": ("round", [
        (6, 6, 6, 2, 2, 2, 2, 8, 92, 0), (12, 12, 11, 5, 4, 2, 11, 54, 234, 0), (7, 8, 6, 3, 2, 1, 4, 4, 83, 0),
        (9, 14, 11, 3, 4, 2, 11, 43, 247, 0), (5, 8, 5, 2, 2, 1, 6, 6, 71, 0)]),
    "Jungle": ("round", [
        (10, 14, 11, 4, 5, 2, 12, 51, 137, 59), (15, 14, 10, 7, 4, 2, 11, 56, 185, 35),
        (12, 11, 10, 4, 4, 2, 9, 38, 116, 32)]),
    "NormalSpruce": ("cone", [
        (5, 5, 5, 2, 2, 1, 3, 3, 34, 0), (9, 10, 9, 4, 4, 1, 6, 6, 100, 0), (12, 15, 12, 5, 5, 2, 10, 40, 276, 0),
        (10, 10, 9, 5, 4, 1, 9, 9, 196, 0), (7, 9, 7, 3, 3, 1, 6, 6, 95, 0), (5, 14, 5, 2, 2, 1, 13, 13, 48, 0),
        (5, 7, 5, 2, 2, 1, 6, 6, 41, 0), (7, 14, 7, 3, 3, 1, 11, 11, 71, 0)]),
    "Savanna": ("flat", [
        (5, 8, 7, 2, 4, 1, 6, 9, 38, 0), (6, 7, 9, 3, 2, 1, 4, 9, 52, 0), (12, 8, 7, 3, 5, 1, 6, 17, 60, 0),
        (7, 8, 7, 6, 3, 1, 6, 6, 42, 0), (12, 8, 15, 4, 8, 2, 7, 31, 127, 0)]),
}

# What the tree tester begins with.
DRAFTS = {
    "Crown": ("round", [(7, 7, 7, 3, 3, 1, 4, 4, 71, 0)]),
    "Draft": ("round", [(11, 14, 11, 4, 4, 2, 11, 47, 137, 0)]),
}

STANDARD_0 = """\
..... ..... ..W.. ..... .....
..... ..... ..W.. ..... .....
..... ..... ..W.. ..... .....
..... .LL.. .LWL. ..LL. .....
..L.. .LLL. LLWLL .LLL. ..L..
.LLL. LLLLL LLWLL LLLLL .LLL.
..L.. .LLL. LLLLL .LLLL ..L..
..... ..L.. .LLL. .LL.. .....""".split("\n")


def noise(x, y, z):
    """0 to 1, the same for the same cell."""
    return (x * 73856093 ^ y * 19349663 ^ z * 83492791) % 1009 / 1009


def grow(crown, sx, sy, sz, bx, bz, width, layers, logs, leaves, vines):
    cells = {}
    inside = lambda c: 0 <= c[0] < sx and 0 <= c[1] < sy and 0 <= c[2] < sz
    middle = ((sx - 1) / 2, (sz - 1) / 2)

    # The trunk; a flat crown's leans towards the middle when it stands at the edge.
    x, z = bx, bz
    trunk = []
    for y in range(layers):
        if crown == "flat" and width == 1 and logs == layers and y >= layers // 2:
            x += (middle[0] > x + 0.5) - (middle[0] < x - 0.5)
            z += (middle[1] > z + 0.5) - (middle[1] < z - 0.5)
        trunk += [(x + i, y, z + j) for i in range(width) for j in range(width)]
    for cell in trunk[:logs]:
        cells[cell] = "W"
    tips = [(trunk[-1][0] - (width - 1) / 2, layers - 1, trunk[-1][2] - (width - 1) / 2)]

    # What is left of the logs becomes branches, each towards another side, in the upper layers.
    left, side = logs - len(cells), 0
    sides = [(1, 0), (0, 1), (-1, 0), (0, -1)]
    sides.sort(key=lambda s: -((sx - 1 - bx) if s[0] > 0 else bx if s[0] < 0 else (sz - 1 - bz) if s[1] > 0 else bz))
    while left > 0:
        dx, dz = sides[side % 4]
        start = max(1, layers - 2 - side // 4 * 2)
        x = bx + (width - 1 if dx > 0 else 0) + (0 if dx else side // 4 % width)
        z = bz + (width - 1 if dz > 0 else 0) + (0 if dz else side // 4 % width)
        y, grown = start, 0
        while left > 0 and grown < (5 if crown == "flat" else 3):
            x, z = x + dx, z + dz
            if grown % 2 and y < layers - 1:
                y += 1
            if not inside((x, y, z)) or not 0 < x < sx - 1 + (sx < 6) or not 0 < z < sz - 1 + (sz < 6):
                break
            if (x, y, z) not in cells:
                cells[x, y, z] = "W"
                left -= 1
            grown += 1
        if grown:
            tips.append((x, y, z))
        side += 1
        assert side < 40, "no room for the branches"

    def distance(x, y, z):
        """From the middle of the crown; the least become leaves."""
        rough = 0.25 * noise(x, y, z)
        if crown == "cone":
            low = 1 if layers < 5 else 2
            top = max(sy - low, 1)
            radius = (sy - y) / top * min(sx, sz) / 2 * (1.0 if (sy - y) % 2 else 0.72) + 0.35
            return math.hypot(x - (bx + (width - 1) / 2), z - (bz + (width - 1) / 2)) / radius + 0.1 * rough
        if crown == "flat":
            return min(math.hypot(x - t[0], z - t[2]) / 3 + abs(y - (t[1] + 1)) * 0.9 for t in tips) + rough
        height = (layers * (0.62 if crown == "round" else 0.55) + sy - 1) / 2
        tall = max(sy - 1 - height, 1) + 0.6
        whole = math.hypot((x - middle[0]) / (sx / 2), (z - middle[1]) / (sz / 2), (y - height) / tall)
        if len(tips) > 2:
            whole = min(whole, min(math.dist((x, y, z), (t[0], t[1] + 1, t[2])) / 3.2 for t in tips))
        return whole + rough

    low = {"cone": 1 if layers < 5 else 2, "flat": max(2, layers - 3)}.get(crown, max(1, layers // 2))
    free = [(x, y, z) for x in range(sx) for y in range(low, sy) for z in range(sz) if (x, y, z) not in cells]
    free.sort(key=lambda c: (distance(*c), c))
    assert len(free) >= leaves, "no room for the leaves"
    for cell in free[:leaves]:
        cells[cell] = "L"

    # Vines hang beside leaves and logs, with room below.
    beside = [(x, y, z) for x, y, z in free[leaves:]
              if y > 2 and any((x + i, y, z + j) in cells for i, j in ((1, 0), (-1, 0), (0, 1), (0, -1)))]
    beside.sort(key=lambda c: ((c[0], c[1] - 1, c[2]) in cells, noise(*c), c))
    assert len(beside) >= vines, "no room for the vines"
    for cell in beside[:vines]:
        cells[cell] = "V"
    return [" ".join("".join(cells.get((x, y, z), ".") for z in range(sz)) for x in range(sx)) for y in range(sy)]


def write(name, kinds):
    with open(f"src/world/generation/{name}.inc", "w") as out:
        out.write("// Made by assets/tools/make_trees.py: layers from the bottom up, in each the rows of x, in each z.\n")
        out.write("// W log, L leaves, V vines.\n")
        for kind, (crown, trees) in kinds.items():
            out.write(f"constexpr const char* {kind}Trees[] = {{\n")
            for tree in trees:
                layers = grow(crown, *tree) if tree else STANDARD_0
                if tree:
                    text = "".join(layers)
                    assert [text.count(c) for c in "WLV"] == list(tree[7:]), (kind, tree)
                    assert max(i for i, layer in enumerate(layers) if "W" in layer) == tree[6] - 1, (kind, tree)
                    assert layers[0].replace(" ", "").index("W") == tree[3] * tree[2] + tree[4], (kind, tree)
                out.write("\n".join(f'    "{layer}{chr(92)}n"' for layer in layers) + ",\n")
            out.write("};\n")


write("TreeTemplates", TREES)
write("TreeDrafts", DRAFTS)
