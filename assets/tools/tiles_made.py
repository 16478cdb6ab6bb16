"""Atlas tiles of coloured blocks, leaves, furniture and machines."""
import numpy as np

from pixels import TILE, cells, clouds, even, light, mix, noise, opaque, paint, pick, ramp, rgb, seed_of
from sprites import Sprite, curve
from tiles_ground import TILES, XS, YS, bevel, cobbles, fired, masonry, planks, scatter, soft, stamp, tile

# White to black, in the order of the colour ids
DYES = ["e9ecec", "f07f21", "bd47b0", "3ab0d8", "f8c72e", "73b71f", "ee8faa", "42474b", "8f8f87", "17868f", "7a2dab",
        "37419c", "75492a", "566d1e", "a32a24", "1f1f25"]
BRICK_RED = "a0634a"


def coloured(*families):
    """Registers one tile a dye colour for each family: name_0 to name_15."""
    def register(function):
        for family in families:
            for i in range(16):
                TILES[f"{family}_{i}"] = lambda name, colour=DYES[i]: function(colour)
        return function
    return register


@coloured("wool")
def wool(colour):
    """Knitted: columns of stitches, each two slanting loops."""
    aside = np.abs(XS % 8 - 3.5)
    along = (YS + aside - 0.5).astype(int) % 4
    level = np.array([0.76, 0.62, 0.48, 0.2])[along] + np.where(XS % 8 < 4, 0.04, -0.06)
    return pick(ramp(colour, 0.19), np.where(aside > 3, level - 0.2, level))


@coloured("stained_clay")
def stained_clay(colour):
    return fired(mix(colour, BRICK_RED, 0.36))


@coloured("concrete")
def concrete(colour):
    picture = np.tile(np.asarray(ramp(colour, 0.1)[3]), (TILE, TILE, 1))
    for x, y in np.random.default_rng(11).integers(2, 30, (9, 2)):
        picture[y, x] *= 0.94
    return bevel(picture, 0, 0, TILE, TILE, 1.07, 0.9)


@coloured("powder")
def powder(colour):
    """Loose grains, light and dark."""
    colours = ramp(mix(colour, "ffffff", 0.14), 0.22)
    grains = np.random.default_rng(4).random((TILE, TILE))
    picture = pick(colours, 0.5 + (grains - 0.5) * 0.3 + (even(clouds(12, 4, 2)) - 0.5) * 0.16)
    return stamp(picture, scatter("powder", 30), colours[6], colours[1])


def pane(colour, alpha, rim_alpha, shine="ffffff"):
    """Glass: a thin frame, a clear middle and two slanting lights."""
    picture = np.zeros((TILE, TILE, 4))
    picture[..., :3] = rgb(colour)
    picture[..., 3] = alpha
    for x, y, n in ((5, 11, 6), (5, 16, 11), (19, 27, 7)):
        for i in range(n):
            picture[y - i, x + i:x + i + 2] = [*rgb(shine), min(255, alpha + 110)]
    rim = (XS == 0) | (YS == 0) | (XS == 31) | (YS == 31)
    picture[rim] = [*mix(colour, "ffffff", 0.35), rim_alpha]
    low = ((XS == 31) & (YS > 0)) | (YS == 31)
    picture[low] = [*mix(colour, "40506a", 0.35), rim_alpha]
    inner = ((XS == 1) | (YS == 1) | (XS == 30) | (YS == 30)) & ~rim
    picture[inner, 3] = np.maximum(picture[inner, 3], rim_alpha * 0.55)
    return picture


@tile("glass")
def glass(name):
    return pane("d4ecf6", 26, 235)


@coloured("stained_glass")
def stained_glass(colour):
    return pane(colour, 158, 240)


# ---- leaves

LEAVES = {"oak": ("5a9e33", 4.0, 0.60), "spruce": ("3f7350", 3.4, 0.5), "birch": ("8cb84a", 3.6, 0.62),
          "jungle": ("3f9a2c", 4.8, 0.55), "acacia": ("86a83a", 3.0, 0.7), "dark_oak": ("3c7a2b", 4.2, 0.58)}


def leaves(name):
    """Overlapping leaves with gaps between them."""
    colour, length, slim = LEAVES[name[:-7]]
    rng = np.random.default_rng(seed_of(name))
    colours = ramp(colour, 0.34, 8)
    level, solid = np.zeros((TILE, TILE)), np.zeros((TILE, TILE), bool)
    for layer in range(3):
        for _ in range(int((34, 34, 24)[layer] * 4 / length)):
            x, y, angle = rng.random() * 32, rng.random() * 32, rng.uniform(0.35, 1.25) * np.pi
            if name == "spruce_leaves":
                angle = rng.uniform(0.15, 0.85) * np.pi
            dx, dy = (XS + 0.5 - x + 16) % 32 - 16, (YS + 0.5 - y + 16) % 32 - 16
            along, beside = dx * np.cos(angle) + dy * np.sin(angle), -dx * np.sin(angle) + dy * np.cos(angle)
            r = length * rng.uniform(0.75, 1.05)
            leaf = (along / r) ** 2 + (beside / (r * slim)) ** 2 < 1
            rim = leaf & ((along / (r - 1.1)) ** 2 + (beside / (r * slim - 1.0)) ** 2 >= 1)
            tone = 0.2 + layer * 0.2 + rng.uniform(-0.03, 0.06) - (dx + dy) / r * 0.1
            level = np.where(leaf, np.where(rim & (dx + dy > 0), tone - 0.2, tone
                + np.where(np.abs(beside) < 0.5, 0.1, 0)), level)
            solid |= leaf
    picture = opaque(pick(colours, level))
    picture[~solid] = [*colours[0] * 0.8, 0]
    return picture


for _wood in LEAVES:
    TILES[_wood + "_leaves"] = leaves


# ---- work blocks

OAK, DARK_OAK = "c1955a", "6b4527"


def boards(colour, frame=None, width=3):
    picture = planks("boards", colour)
    if frame:
        edge = np.minimum(np.minimum(XS, 31 - XS), np.minimum(YS, 31 - YS)) < width
        picture[edge] = pick(ramp(frame, 0.22), 0.5 + (noise(5, (4, 16)) - 0.5) * 0.3)[edge]
        bevel(picture, 0, 0, 32, 32, 1.2, 0.7)
        bevel(picture, width, width, 32 - width, 32 - width, 0.7, 1.1)
    return picture


def inlay(picture, sprite):
    """Lays a sprite on an opaque tile, with its shade below and to the right."""
    solid = sprite.picture[..., 3] > 0
    shade = np.roll(np.roll(solid, 1, 0), 1, 1) & ~solid
    picture[shade] = picture[shade] * 0.66
    picture[solid] = sprite.picture[solid, :3]
    return picture


@tile("crafting_top")
def crafting_top(name):
    picture = boards("cf9d5e", DARK_OAK, 3)
    for a in (12, 19):
        picture[5:27, a] *= 0.6
        picture[a, 5:27] *= 0.6
        picture[5:27, a + 1] = np.minimum(picture[5:27, a + 1] * 1.12, 255)
        picture[a + 1, 5:27] = np.minimum(picture[a + 1, 5:27] * 1.12, 255)
    return bevel(picture, 5, 5, 27, 27, 0.7, 1.15)


@tile("crafting_side", "crafting_front")
def crafting_side(name):
    picture = boards("b98a52", DARK_OAK, 3)
    picture[0:5] = pick(ramp("cf9d5e", 0.22), 0.55 + (noise(6, (5, 32)) - 0.5) * 0.3)[0:5]
    picture[5] *= 0.55
    s = Sprite()
    if name == "crafting_side":  # a saw and a mallet
        s.add(s.polygon([(6, 12), (15, 9), (16, 13), (7, 19)]), "c9ced6", round=1.5)
        s.add(s.box(14, 8, 18, 14), "8b4a2b", round=1.5)
        s.add(s.stroke([(22, 15), (22, 27)], 2), "8b4a2b", round=1)
        s.add(s.box(18, 11, 26, 16), "a3a6ad", round=1.5)
    else:  # hammer and chisel
        s.add(s.stroke([(10, 13), (13, 27)], 2.4), "8b4a2b", round=1)
        s.add(s.polygon([(4, 10), (14, 8), (15, 13), (5, 15)]), "a3a6ad", round=1.5)
        s.add(s.polygon([(20, 8), (25, 8), (24, 17), (21, 17)]), "c9ced6", round=1.5)
        s.add(s.box(20, 17, 25, 27), "8b4a2b", round=2)
    return inlay(picture, s)


def _furnace():
    """The casing of ovens and machines: small dressed stones, held by iron at the corners."""
    picture = masonry("furnace", ramp("85828b", 0.26), 4, 1, 2, rough=0.22, round=1.4)
    corner = (np.minimum(XS, 31 - XS) + np.minimum(YS, 31 - YS) < 8)
    picture[corner] = _iron("4c4c58")[corner]
    return stamp(picture, ((2, 2), (29, 2), (2, 28), (29, 28)), rgb("c3c5cd"), rgb("2c2c34"))


@tile("furnace_side")
def furnace_side(name):
    return bevel(_furnace(), 0, 0, 32, 32, 1.2, 0.66)


@tile("furnace_top")
def furnace_top(name):
    picture = soft(name, "8b888f", 4, 0.16)
    bevel(picture, 0, 0, 32, 32, 1.2, 0.66)
    return bevel(picture, 4, 4, 28, 28, 0.74, 1.16)


def _mouth(picture, x0, y0, x1, y1):
    """A dark opening with a rim of dressed stone."""
    picture[y0 - 2:y1 + 2, x0 - 2:x1 + 2] = soft("rim", "a5a2a9", 4, 0.12)[y0 - 2:y1 + 2, x0 - 2:x1 + 2]
    bevel(picture, x0 - 2, y0 - 2, x1 + 2, y1 + 2, 1.14, 0.66)
    picture[y0:y1, x0:x1] = rgb("2a242c")
    picture[y0, x0:x1] = rgb("16121a")
    return picture


@tile("furnace_front", "furnace_front_lit")
def furnace_front(name):
    picture = bevel(_furnace(), 0, 0, 32, 32, 1.2, 0.66)
    _mouth(picture, 8, 6, 24, 11)
    _mouth(picture, 7, 17, 25, 28)
    if name == "furnace_front_lit":
        flame = pick(np.array([rgb(c) for c in ("2a242c", "a82f16", "e8621c", "ffa426", "ffdc55", "fff6b8")]),
                     (YS - 16) / 13 * 0.95 + (noise(4, (8, 4)) - 0.5) * 0.9)
        picture[17:28, 7:25] = flame[17:28, 7:25]
        picture[6:11, 8:24] = np.maximum(picture[6:11, 8:24], rgb("5b2a1c"))
    for x in (11, 16, 21):
        picture[17:28, x] = picture[17:28, x] * 0.25 + rgb("4b474f") * 0.75
    return picture


@tile("dispenser_front", "dropper_front")
def dispenser(name):
    picture = bevel(_furnace(), 0, 0, 32, 32, 1.2, 0.66)
    s = Sprite()
    if name == "dropper_front":  # a plain slot
        return _mouth(picture, 10, 12, 22, 21)
    s.add(s.ellipse(16, 19, 9), "a5a2a9", round=2)  # a round mouth under two eyes
    s.add(s.ellipse(16, 19, 6), "2a242c", round=0.1)
    s.add(s.box(5, 4, 12, 9) | s.box(20, 4, 27, 9), "a5a2a9", round=1.5)
    s.add(s.box(7, 5, 11, 8) | s.box(21, 5, 25, 8), "2a242c", round=0.1)
    return inlay(picture, s)


@tile("bookshelf")
def bookshelf(name):
    picture = planks("boards", OAK)
    rng = np.random.default_rng(14)
    covers = ["b23b32", "3b6cb0", "4d8f3c", "d9a43b", "7b4aa0", "c46a2f", "3b8c8c", "8a5a3a", "d8cfbd"]
    for top, bottom in ((3, 14), (18, 29)):
        picture[top:bottom, 2:30] = rgb("3a2618")
        x, last = 2, -1
        while x < 30:
            wide = min(int(rng.integers(3, 5)), 30 - x)
            cover = last
            while cover == last:
                cover = int(rng.integers(len(covers)))
            last, high = cover, int(rng.integers(0, 3))
            if wide >= 2:
                colours = ramp(covers[cover], 0.22)
                picture[top + high:bottom, x:x + wide] = colours[3]
                picture[top + high:bottom, x] = colours[5]
                picture[top + high:bottom, x + wide - 1] = colours[1]
                picture[top + high + 2, x:x + wide] = mix(covers[cover], "f4dc8a", 0.65)
                picture[bottom - 3, x:x + wide] = mix(covers[cover], "f4dc8a", 0.65)
            x += wide
        picture[bottom, 2:30] = np.minimum(picture[bottom, 2:30] * 1.15, 255)
    return bevel(picture, 0, 0, 32, 32, 1.12, 0.7)


@tile("tnt_side")
def tnt_side(name):
    stick = np.sqrt(np.clip(1 - ((XS % 8 - 3.5) / 4.2) ** 2, 0, 1))
    picture = paint(ramp("d3382c", 0.26), 0.4 + light(stick, 0.35) + stick * 0.15)
    picture[XS % 8 == 7] = rgb("7c1a1a")
    picture[11:21] = rgb("f3ead8")
    picture[11], picture[20], picture[21] = rgb("fffaf0"), rgb("c9bba4"), picture[21] * 0.6
    lines = ("1111110.110011.111111", "0011000.111011.001100", "0011000.111111.001100", "0011000.110111.001100",
             "0011000.110011.001100", "0011000.110011.001100")
    for j, line in enumerate(lines):
        for i, on in enumerate(line):
            if on == "1":
                picture[13 + j, 6 + i] = rgb("2c2530")
    return picture


@tile("tnt_top", "tnt_bottom")
def tnt_top(name):
    x, y = XS % 8 - 3.5, YS % 8 - 3.5
    r = np.hypot(x, y)
    picture = paint(ramp("d3382c", 0.26), 0.5 - (x + y) * 0.05)
    picture[r > 3.9] = rgb("5b1518")
    picture[r < 2.2] = rgb("e8c99a") if name == "tnt_bottom" else rgb("b98b5c")
    if name == "tnt_top":
        picture[r < 1] = rgb("2c2530")
    return picture


CLOTH, GOLD = "34479f", "f3c95a"


@tile("enchantment_top")
def enchantment_top(name):
    """A night-blue cloth with a golden star in a ring."""
    picture = TILES["obsidian"]("obsidian")
    cloth = np.maximum(np.abs(XS - 15.5), np.abs(YS - 15.5)) < 13
    picture[cloth] = pick(ramp(CLOTH, 0.2), 0.5 + (clouds(3, 4, 2) - 0.5) * 0.4)[cloth]
    hem = cloth & (np.maximum(np.abs(XS - 15.5), np.abs(YS - 15.5)) > 11.6)
    picture[hem] = rgb(GOLD)
    picture[np.abs(np.hypot(XS - 15.5, YS - 15.5) - 9.4) < 0.6] = rgb(GOLD)
    s = Sprite()
    points = [(16 + r * np.cos(i * np.pi / 8), 16 + r * np.sin(i * np.pi / 8)) for i,
        r in enumerate((8, 2.8, 5, 2.8) * 4)]
    return bevel(inlay(picture, s.add(s.polygon(points), "ffe9a0", round=2)), 0, 0, 32, 32, 1.5, 0.7)


@tile("enchantment_side")
def enchantment_side(name):
    picture = TILES["obsidian"]("obsidian")
    hang = 10 - np.abs(XS % 8 - 3.5) * 0.9
    cloth = YS < hang
    picture[cloth] = pick(ramp(CLOTH, 0.2), 0.6 - YS * 0.03 + (clouds(3, 4, 2) - 0.5) * 0.3)[cloth]
    picture[cloth & (YS + 1.6 > hang)] = rgb(GOLD)
    s = Sprite()
    s.add(s.ellipse(16, 21, 5.4) & ~s.ellipse(18.6, 20, 4.4), "ffe9a0", round=2)   # a moon between two stars
    for x in (6, 26):
        s.add(s.polygon([(x, 18), (x + 0.9, 20.4), (x + 3, 21.4), (x + 0.9, 22.4), (x, 25), (x - 0.9, 22.4),
            (x - 3, 21.4), (x - 0.9, 20.4)]), "ffe9a0", round=1)
    return bevel(inlay(picture, s), 0, 0, 32, 32, 1.3, 0.7)


def _iron(colour="5a5a66", name="forged"):
    return soft(name, colour, 4, 0.16, 0.6)


def _hoop(picture, top, colour):
    """A riveted band around a vessel."""
    colours = ramp(colour, 0.26)
    picture[top:top + 5] = colours[[5, 3, 3, 3, 1], None]
    picture[top + 5] *= 0.6
    return stamp(picture, [(x, top + 2) for x in range(4, TILE, 8)], mix(colour, "ffffff", 0.7), colours[0])


@tile("anvil_side", "anvil_top", "anvil_top_worn", "anvil_top_broken")
def anvil(name):
    picture = _iron("63636f")
    if name != "anvil_side":  # the face is bright from use
        picture[6:26, 2:30] = _iron("9598a5")[6:26, 2:30]
        bevel(picture, 2, 6, 30, 26, 1.25, 0.68)
        cracks = {"anvil_top": [], "anvil_top_worn": [((8, 8), (15, 14), (13, 19))],
                  "anvil_top_broken": [((8, 8), (15, 14), (13, 22)), ((20, 8), (23, 15), (19, 24)),
                      ((15, 14), (23, 15))]}
        for line in cracks[name]:
            s = Sprite()
            mask = s.stroke(list(line), 1.3)
            picture[np.roll(mask, 1, 1)] = rgb("c9ccd6")
            picture[mask] = rgb("26262e")
    return picture


# ---- chest, bed, doors

CHEST = "b5793a"


def _chest(lid=False, left=True, right=True):
    picture = planks("chest", CHEST)
    if not lid:
        picture[11:13] = rgb("4b2f1a")
        picture[13] = np.minimum(picture[13] * 1.2, 255)
    frame = np.zeros((32, 32), bool)
    frame[:3], frame[-3:] = True, True
    frame[:, :3] |= left
    frame[:, -3:] |= right
    picture[frame] = pick(ramp("6e4422", 0.22), 0.5 + (noise(5, (6, 16)) - 0.5) * 0.3)[frame]
    picture[0] = np.minimum(picture[0] * 1.35, 255)
    picture[31] *= 0.65
    picture[3, 3 * left:32 - 3 * right] *= 0.62
    if left:
        picture[:, 0] = np.minimum(picture[:, 0] * 1.25, 255)
    if right:
        picture[:, 31] *= 0.68
    return picture


def _lock(picture, x0, x1):
    x0, x1 = max(x0, 0), min(x1, 32)
    picture[8:18, x0:x1] = rgb("c9ced6")
    picture[8, x0:x1], picture[17, x0:x1] = rgb("f2f5f8"), rgb("7d838e")
    return picture


@tile("chest_top")
def chest_top(name):
    return _chest(True)


@tile("chest_side")
def chest_side(name):
    return _chest()


@tile("chest_front")
def chest_front(name):
    picture = _lock(_chest(), 13, 19)
    picture[12:15, 15:17] = rgb("3a3440")
    return picture


@tile("chest_front_left")
def chest_front_left(name):  # the lock is shared with the half to its right
    return _lock(_chest(right=False), 29, 35)


@tile("chest_front_right")
def chest_front_right(name):
    return _lock(_chest(left=False), -3, 3)


BLANKET, LINEN, BEDWOOD = "c2382f", "f1ece2", "a87542"


def _cloth(colour, seed=5):
    return paint(ramp(colour, 0.16), 0.52 + (clouds(seed, 3, 2) - 0.5) * 0.45)


@tile("bed_foot_top")
def bed_foot_top(name):
    picture = _cloth(BLANKET)
    for y in (6, 7, 20, 21):
        picture[y] = mix(BLANKET, "ffe2c4", 0.32)
    picture[:, 0] = np.minimum(picture[:, 0] * 1.2, 255)
    picture[:, 31] *= 0.75
    picture[30:] *= 0.75
    return picture


@tile("bed_head_top")
def bed_head_top(name):
    picture = _cloth(BLANKET)
    picture[:20] = _cloth(LINEN, 8)[:20]
    picture[19] *= 0.86
    picture[20] = mix(BLANKET, "ffe2c4", 0.4)
    s = Sprite()
    s.add(s.polygon(curve([(3, 4), (16, 3), (29, 4), (29.5, 10), (28, 15), (16, 15.5), (4, 15), (2.5, 10), (3, 4)])),
        "ffffff", round=4,
          contrast=0.8)
    inlay(picture, s)
    picture[:, 0] = np.minimum(picture[:, 0] * 1.1, 255)
    picture[:, 31] *= 0.82
    return picture


def _bedside(cover, post):
    """A side of the bed: the mattress lies 22 pixels high on a wooden frame with a leg at one end."""
    picture = np.zeros((32, 32, 4))
    low = 31 - YS
    picture[low < 22] = [*rgb(cover), 255]
    cloth = (low >= 12) & (low < 22)
    picture[cloth, :3] = _cloth(cover)[cloth]
    picture[low == 21, :3] = mix(cover, "ffffff", 0.25)
    picture[low == 12, :3] = mix(cover, "401020", 0.4)
    frame = (low >= 6) & (low < 12)
    wood = pick(ramp(BEDWOOD, 0.22), 0.5 + (noise(5, (4, 32)) - 0.5) * 0.4)
    picture[frame, :3] = wood[frame]
    picture[low == 11, :3] = ramp(BEDWOOD, 0.22)[6]
    picture[low == 6, :3] = ramp(BEDWOOD, 0.22)[1]
    picture[low < 6] = 0
    leg = np.zeros((32, 32), bool)
    for x in post:
        leg |= (XS >= x) & (XS < x + 5) & (low < 6)
    picture[leg] = np.dstack([wood * 0.85, np.full((32, 32), 255.0)])[leg]
    return picture


@tile("bed_foot_end")
def bed_foot_end(name):
    return _bedside(BLANKET, (0, 27))


@tile("bed_head_end")
def bed_head_end(name):
    return _bedside(LINEN, (0, 27))


@tile("bed_foot_east")
def bed_foot_east(name):  # the foot end is on the left
    return _bedside(BLANKET, (0,))


@tile("bed_foot_west")
def bed_foot_west(name):
    return _bedside(BLANKET, (27,))


def _headside(left):
    picture = _bedside(BLANKET, (0 if left else 27,))
    linen = _bedside(LINEN, (0 if left else 27,))
    near = XS < 20 if left else XS >= 12
    picture[near] = linen[near]
    return picture


@tile("bed_head_east")
def bed_head_east(name):  # the head end is on the right
    return _headside(False)


@tile("bed_head_west")
def bed_head_west(name):
    return _headside(True)


@tile("bed_bottom")
def bed_bottom(name):
    return planks("oak", BEDWOOD)


def _panels(picture, panels):
    for x0, y0, x1, y1 in panels:
        bevel(picture, x0, y0, x1, y1, 0.66, 1.18)
        bevel(picture, x0 + 2, y0 + 2, x1 - 2, y1 - 2, 1.16, 0.74)
    return picture


def _door(colour, upper, iron=False):
    """Two tiles make one door: frame and panels run on from the lower to the upper half."""
    if iron:
        picture = soft("iron door", colour, 4, 0.12)
    else:
        picture = paint(ramp(colour, 0.2), 0.52 + (noise(7, (32, 3)) - 0.5) * 0.35)
    picture[:, 0] = np.minimum(picture[:, 0] * 1.25, 255)
    picture[:, 31] *= 0.66
    if upper:
        picture[0] = np.minimum(picture[0] * 1.25, 255)
    else:
        picture[31] *= 0.66
    out = opaque(picture)
    if upper:
        for x0 in (5, 18):
            for y0 in (5, 15):
                bevel(out[..., :3], x0 - 1, y0 - 1, x0 + 10, y0 + 9, 0.62, 1.2)
                out[y0:y0 + 8, x0:x0 + 9] = 0
        out[27:30, 5:27, :3] *= 0.9
    else:
        _panels(out[..., :3], ((4, 3, 15, 27), (17, 3, 28, 27)))
        out[2:6, 26:30] = [*rgb("e6c04a" if not iron else "5c616d"), 255]
        out[6, 26:30, :3] *= 0.6
    return out


@tile("door_lower", "door_upper")
def door(name):
    return _door("b07a42", name == "door_upper")


@tile("iron_door_lower", "iron_door_upper")
def iron_door(name):
    return _door("c3c5cd", name == "iron_door_upper", True)


@tile("door_edge", "trapdoor_edge")
def door_edge(name):
    return paint(ramp("a06d3a", 0.2), 0.5 + (noise(7, (32, 3) if name == "door_edge" else (3, 32)) - 0.5) * 0.4)


@tile("iron_door_edge", "iron_trapdoor_edge")
def iron_door_edge(name):
    return soft("iron door", "b3b5be", 4, 0.12)


@tile("trapdoor", "iron_trapdoor")
def trapdoor(name):
    iron = name == "iron_trapdoor"
    picture = soft("iron door", "c3c5cd", 4, 0.12) if iron else planks("trapdoor", "b07a42")
    bevel(picture, 0, 0, 32, 32, 1.25, 0.66)
    out = opaque(picture)
    for x0 in (6, 18):
        for y0 in (6, 18):
            bevel(out[..., :3], x0 - 1, y0 - 1, x0 + 9, y0 + 9, 0.62, 1.2)
            out[y0:y0 + 8, x0:x0 + 8] = [0, 0, 0, 0]
    for x, y in ((2, 2), (28, 2), (2, 28), (28, 28)):
        out[y:y + 2, x:x + 2, :3] = rgb("5c616d")
    return out


@tile("ladder")
def ladder(name):
    s = Sprite()
    for y in (4, 12, 20, 28):
        s.add(s.box(2, y - 2, 30, y + 1), "c1955a", round=1.5)
    for x in (5, 24):
        s.add(s.box(x, 0, x + 4, 32), "a87542", round=2)
    for y in (3, 11, 19, 27):
        s.dots([(6, y), (25, y)], "5c4030")
    return s


@tile("iron_bars")
def iron_bars(name):
    s = Sprite()
    for y in (0, 28):
        s.add(s.box(0, y, 32, y + 4), "6c6c78", round=1.5)
    for x in (2, 10, 18, 26):
        s.add(s.box(x, 0, x + 4, 32), "8c8c98", round=2)
    return s


# ---- signal machines

@tile("piston_face", "sticky_piston_face")
def piston_face(name):
    picture = boards("cf9d5e", "9b6c3a", 3)
    for x, y in ((3, 3), (27, 3), (3, 27), (27, 27)):
        picture[y:y + 2, x:x + 2] = rgb("70747f")
    if name == "sticky_piston_face":
        s = Sprite()
        s.add(s.polygon(curve([(5, 8), (14, 5), (25, 6), (27, 14), (25, 21), (27, 26), (17, 25), (11, 28), (6, 23),
            (7, 15), (5, 8)])),
              "7fcf5a", round=3, shine=0.03)
        inlay(picture, s)
    return picture


def _piston_side():
    """Stone body with the wooden head at the top."""
    picture = _furnace()
    bevel(picture, 0, 10, 32, 32, 1.2, 0.66)
    picture[:8] = pick(ramp("cf9d5e", 0.22), 0.55 + (noise(6, (5, 32)) - 0.5) * 0.4)[:8]
    bevel(picture, 0, 0, 32, 8, 1.15, 0.66)
    picture[8:10] = rgb("4a464e")
    picture[8:10, 12:20] = rgb("9a9da7")
    return picture


@tile("piston_up", "piston_east", "piston_west")
def piston_side(name):
    """The head points to the front: down on the upper tile, left on the east side, right on the west side."""
    return np.rot90(_piston_side(), {"piston_up": 2, "piston_east": 1, "piston_west": 3}[name]).copy()


@tile("piston_back")
def piston_back(name):
    picture = _furnace()
    bevel(picture, 0, 0, 32, 32, 1.2, 0.66)
    return bevel(picture, 8, 8, 24, 24, 0.62, 1.2)


@tile("piston_inner")
def piston_inner(name):
    picture = furnace_top(name)
    picture[10:22, 10:22] = rgb("39353d")
    picture[13:19, 13:19] = pick(ramp("cf9d5e", 0.22), np.full((6, 6), 0.5))
    return bevel(picture, 10, 10, 22, 22, 0.6, 1.3)


@tile("observer_front", "observer_back", "observer_side", "observer_top")
def observer(name):
    picture = bevel(masonry("observer", ramp("77757c", 0.24), 2, 1, 1, round=2), 0, 0, 32, 32, 1.25, 0.66)
    s = Sprite()
    if name == "observer_front":  # a watching face
        s.add(s.box(4, 6, 13, 13) | s.box(19, 6, 28, 13), "2b272e", round=0.1)
        s.add(s.box(7, 8, 11, 12) | s.box(21, 8, 25, 12), "d8d5dc", round=1)
        s.add(s.box(7, 19, 25, 25), "2b272e", round=0.1)
        s.add(s.box(9, 21, 23, 23), "8c8991", round=1)
    elif name == "observer_back":
        s.add(s.box(11, 11, 21, 21), "3b353d", round=0.1)
        s.add(s.box(13, 13, 19, 19), "c42f24", round=1.5)
    elif name == "observer_top":  # the arrow shows where the signal leaves
        s.add(s.polygon([(16, 4), (25, 14), (19, 14), (19, 28), (13, 28), (13, 14), (7, 14)]), "bdbac2", round=1.5)
    return inlay(picture, s)


@tile("daylight_top", "daylight_inverted_top")
def daylight(name):
    day = name == "daylight_top"
    picture = boards("b98a52", DARK_OAK, 3)
    cell = (np.minimum(np.minimum(XS, 31 - XS), np.minimum(YS, 31 - YS)) >= 4)
    glassy = pick(ramp("e9d9a0" if day else "5d7fb8", 0.2), 0.52 + ((XS + YS) % 16 < 4) * 0.22)
    picture[cell] = glassy[cell]
    line = cell & ((XS % 8 == 3) | (YS % 8 == 3))
    picture[line] = rgb("8a6b3f" if day else "33496f")
    return picture


@tile("daylight_side")
def daylight_side(name):
    picture = planks("daylight", DARK_OAK)
    picture[20:22] = pick(ramp("cf9d5e", 0.2), np.full((2, 32), 0.55))
    return picture


@tile("lamp", "lamp_on")
def lamp(name):
    on = name == "lamp_on"
    near, border, _ = cells(seed_of("lamp"), 4, jitter=0.2)
    colour = "ffc862" if on else "6d4030"
    picture = paint(ramp(colour, 0.3 if on else 0.22), 0.78 - near * (0.1 if on else 0.08))
    picture[border < 0.9] = rgb("a5642c" if on else "3f2420")
    edge = np.minimum(np.minimum(XS, 31 - XS), np.minimum(YS, 31 - YS)) < 2
    picture[edge] = rgb("8a5530" if on else "4b3026")
    return bevel(picture, 0, 0, 32, 32, 1.35, 0.7)


def _plate(name="plate"):
    return bevel(soft(name, "b3afb6", 3, 0.1, 0.5), 0, 0, 32, 32, 1.1, 0.76)


TORCH_ON, TORCH_OFF, DUST_ON, DUST_OFF = "ff4a2e", "7a2c25", "f2301c", "8f1d18"


@tile("repeater", "repeater_on")
def repeater(name):
    on = name.endswith("on")
    picture, s = _plate(), Sprite()
    s.add(s.polygon([(16, 3), (23, 11), (18, 11), (18, 30), (14, 30), (14, 11), (9, 11)]), DUST_ON if on else DUST_OFF,
        round=1.5)
    s.add(s.ellipse(16, 6, 2.6) | s.ellipse(16, 25, 2.6), TORCH_ON if on else TORCH_OFF, round=2, shine=0.1 if on
        else 0)
    return inlay(picture, s)


@tile("comparator", "comparator_on")
def comparator(name):
    on = name.endswith("on")
    picture, s = _plate(), Sprite()
    s.add(s.polygon([(16, 5), (26, 26), (6, 26)]), DUST_ON if on else DUST_OFF, round=1.5)
    s.add(s.polygon([(16, 12), (21, 23), (11, 23)]), "c9c5cc", round=1)
    for x, y in ((9, 25), (23, 25), (16, 6)):
        s.add(s.ellipse(x, y, 2.6), TORCH_ON if on else TORCH_OFF, round=2, shine=0.1 if on else 0)
    return inlay(picture, s)


@tile("repeater_side", "repeater_side_on", "comparator_side", "comparator_side_on")
def repeater_side(name):
    """The lowest six rows are the plate; above them stand the small torches."""
    picture = _plate()
    on = name.endswith("on")
    picture[:26] = ramp("8a6236", 0.2)[3]
    picture[:26, ::2] = ramp("8a6236", 0.2)[4]
    picture[:20] = ramp(TORCH_ON if on else TORCH_OFF, 0.2)[4]
    picture[26] = rgb("d5d2d8")
    return picture


@tile("lever_base")
def lever_base(name):
    return cobbles("cobblestone", ramp("918e95", 0.3), 4)


@tile("lever_side")
def lever_side(name):
    picture = pick(ramp("9b6c3a", 0.24), 0.5 + (noise(6, (16, 4)) - 0.5) * 0.5)
    picture[28:] = lever_base(name)[28:]
    return picture


@tile("tripwire_hook")
def tripwire_hook(name):
    picture = planks("hook", "b98a52")
    picture[4:18, 10:22] = pick(ramp("a3a6ad", 0.24), 0.5 + (noise(6, 6) - 0.5) * 0.4)[4:18, 10:22]
    return picture


@tile("tripwire")
def tripwire(name):
    s = Sprite()
    s.add(s.box(0, 15, 32, 17), "e4e2e6", round=1)
    s.picture[::, 3::8, :3] *= 0.8
    return s


def _wire(arms, on):
    s = Sprite()
    colours = ramp(DUST_ON if on else DUST_OFF, 0.26)
    rng = np.random.default_rng(6)
    mask = s.ellipse(16, 16, 5.2) if arms != "line" else np.zeros((32, 32), bool)
    for arm in {"cross": "nesw", "tee": "esw", "corner": "es", "line": "ns", "dot": ""}[arms]:
        mask |= {"n": s.box(13, 0, 19, 16), "s": s.box(13, 16, 19, 32), "e": s.box(16, 13, 32, 19),
            "w": s.box(0, 13, 16, 19)}[arm]
    frayed = rng.random((32, 32)) < 0.3
    core = np.roll(mask, 1, 0) & np.roll(mask, -1, 0) & np.roll(mask, 1, 1) & np.roll(mask, -1, 1)
    return s.add(mask & (core | ~frayed | (XS % 31 == 0) | (YS % 31 == 0)), colours, round=2.5,
        grain=(noise(5, 10) - 0.5) * 0.5)


for _arms in ("cross", "tee", "corner", "line", "dot"):
    TILES["wire_" + _arms] = lambda name, arms=_arms: _wire(arms, False)
    TILES[f"wire_{_arms}_on"] = lambda name, arms=_arms: _wire(arms, True)


def _track(name, sleeper="9b6c3a", steel="b9bcc6"):
    s = Sprite()
    for y in (1, 9, 17, 25):
        s.add(s.box(2, y + 1, 30, y + 5), sleeper, round=1.5)
    for x in (6, 23):
        s.add(s.box(x, 0, x + 3, 32), steel, round=1.2)
    return s


@tile("rail")
def rail(name):
    return _track(name)


@tile("rail_curve")
def rail_curve(name):
    """Joins the lower and the right side."""
    s = Sprite()
    for a in (12, 34, 56, 78):
        r0, r1, t, w = 2.5, 29.5, np.radians(a), 0.075
        s.add(s.polygon([(32 - r0 * np.cos(t), 32 - r0 * np.sin(t)), (32 - r1 * np.cos(t - w), 32 - r1 * np.sin(t - w)),
                         (32 - r1 * np.cos(t + w), 32 - r1 * np.sin(t + w))]), "9b6c3a", round=1.5)
    for r in (7.5, 24.5):
        arc = [(32 - r * np.cos(t), 32 - r * np.sin(t)) for t in np.linspace(0, np.pi / 2, 20)]
        s.add(s.stroke([(32 - r, 34)] + arc[1:-1] + [(34, 32 - r)], 3), "b9bcc6", round=1.2)
    return s


@tile("powered_rail", "powered_rail_on", "activator_rail", "activator_rail_on", "detector_rail", "detector_rail_on")
def signal_rail(name):
    on = name.endswith("_on")
    kind = name.split("_")[0]
    s = _track(name, steel={"powered": "f0c341", "activator": "a8a3a6", "detector": "c3c6cf"}[kind])
    if kind == "detector":
        s.add(s.box(10, 10, 22, 22), "8f8c93", round=1.5)
        s.add(s.box(13, 13, 19, 19), DUST_ON if on else DUST_OFF, round=1.5)
    elif kind == "powered":
        s.add(s.box(14, 0, 18, 32), DUST_ON if on else DUST_OFF, round=1.5)
    else:
        for y in (0, 8, 16, 24):
            s.add(s.box(14, y + 1, 18, y + 6), DUST_ON if on else DUST_OFF, round=1.5)
    return s


# ---- kitchen and yard

@tile("cauldron_side", "cauldron_inner")
def cauldron(name):
    if name == "cauldron_inner":
        return soft("forged", "45454f", 4, 0.14)
    picture = _iron("585864")
    for top in (0, 22):
        _hoop(picture, top, "b07345")
    return bevel(picture, 0, 0, 32, 32, 1.25, 0.66)


@tile("hopper_side", "hopper_inner", "hopper_top")
def hopper(name):
    if name == "hopper_inner":
        return soft("forged", "45454f", 4, 0.14)
    picture = bevel(_iron("55555f"), 0, 0, 32, 32, 1.3, 0.66)
    if name == "hopper_top":
        picture[4:28, 4:28] = soft("forged", "3a3a43", 4, 0.14)[4:28, 4:28]
        return bevel(picture, 4, 4, 28, 28, 0.6, 1.3)
    return _hoop(picture, 3, "8d909c")


@tile("brewing_base")
def brewing_base(name):
    picture = bevel(cobbles("cobblestone", ramp("85828a", 0.26), 4), 0, 0, 32, 32, 1.2, 0.66)
    arms = np.zeros((TILE, TILE), bool)
    arms[4:20, 8:24] = arms[10:14, 4:28] = arms[10:24, 14:18] = True
    picture[arms] = pick(ramp("f0b53a", 0.24), 0.5 + (clouds(4, 4, 2) - 0.5) * 0.4)[arms]
    return picture


@tile("brewing_stand")
def brewing_stand(name):
    """A stone foot four rows high; all above it is brass."""
    picture = pick(ramp("f0b53a", 0.24), 0.5 + 0.24 * np.cos(XS / 8 * 2 * np.pi) + (clouds(4, 4, 2) - 0.5) * 0.2)
    picture[28:] = cobbles("cobblestone", ramp("85828a", 0.26), 4)[28:]
    return picture


@tile("beacon", "beacon_top")
def beacon(name):
    picture = pane("c8ecf2", 70, 240)
    s = Sprite()
    if name == "beacon_top":
        s.add(s.polygon([(16, 6), (26, 16), (16, 26), (6, 16)]), "6ff0e6", round=6, shine=0.06)
    else:
        s.add(s.box(3, 25, 29, 31), "362a50", round=1.5)
        s.add(s.polygon([(16, 6), (24, 11), (24, 20), (16, 25), (8, 20), (8, 11)]), "6ff0e6", round=5, shine=0.06)
    solid = s.picture[..., 3] > 0
    picture[solid] = s.picture[solid]
    return picture


@tile("lantern_side", "lantern_top", "lantern_bottom")
def lantern(name):
    """The body reaches 25 pixels up, then the cap and the ring."""
    picture = bevel(_iron("50505c"), 0, 0, 32, 32, 1.3, 0.7)
    if name != "lantern_side":
        return bevel(picture, 8, 8, 24, 24, 1.3, 0.7)
    glow = 1 - np.hypot((XS - 15.5) / 12, (YS - 19) / 11)
    inside = (XS >= 8) & (XS < 24) & (YS >= 11) & (YS < 28)
    picture[inside] = pick(np.array([rgb(c) for c in ("e8871f", "ffb032", "ffd25c", "ffe88c", "fffbd4")]),
        glow * 1.25)[inside]
    for x in (15, 16):
        picture[11:28, x] = picture[11:28, x] * 0.35 + rgb("50505c") * 0.65
    picture[7] *= 0.6
    return picture


@tile("cake_top", "cake_side", "cake_cut", "cake_bottom")
def cake(name):
    icing = paint(ramp("fdf4ea", 0.08), 0.6 + (clouds(5, 3, 2) - 0.5) * 0.4)
    sponge = paint(ramp("d79a55", 0.2), 0.52 + (clouds(6, 8, 2) - 0.5) * 0.6)
    if name == "cake_bottom":
        return sponge
    if name == "cake_top":
        s = Sprite()
        for x, y in ((8, 8), (23, 7), (16, 16), (7, 23), (24, 24)):
            s.add(s.ellipse(x, y, 2.6), "e2323a", round=2.4, shine=0.12)
        return inlay(icing, s)
    picture = sponge
    if name == "cake_cut":
        picture[19:23] = rgb("e8505a")
        picture[23] = picture[23] * 0.8
    drip = 9 + (np.abs((XS + 3) % 8 - 4) < 2) * 5 + (np.abs((XS + 3) % 16 - 4) < 2) * 2
    on = YS < (9 if name == "cake_cut" else drip)
    picture[on] = icing[on]
    below = ~on & np.roll(on, 1, 0)
    picture[below] = picture[below] * 0.72
    return picture


@tile("melon_side", "melon_top")
def melon(name):
    if name == "melon_top":
        a = np.arctan2(YS - 15.5, XS - 15.5) / (2 * np.pi) * 8 + noise(5, 5) * 0.4
        stripe = np.abs(a % 1 - 0.5) * 2
    else:
        stripe = np.abs((XS + noise(5, (4, 5)) * 3) / 8 % 1 - 0.5) * 2
    picture = paint(ramp("6fae35", 0.34), 0.84 - stripe * 0.66 + (clouds(6, 5, 2) - 0.5) * 0.2)
    if name == "melon_top":
        picture[14:18, 14:18] = rgb("8a6a35")
        picture[14, 14:18] = rgb("b8954f")
    return picture


@tile("pumpkin_side", "pumpkin_top", "pumpkin_lit")
def pumpkin(name):
    if name == "pumpkin_top":
        a = np.arctan2(YS - 15.5, XS - 15.5) / (2 * np.pi) * 8
        rib = np.sqrt(np.clip(1 - (np.abs(a % 1 - 0.5) * 2) ** 2, 0, 1))
        picture = paint(ramp("e8892b", 0.24), 0.32 + rib * 0.34 + (clouds(6, 4, 2) - 0.5) * 0.15)
        s = Sprite()
        s.add(s.polygon([(13, 11), (18, 10), (21, 15), (20, 20), (14, 21), (11, 16)]), "7d8a3a", round=3)
        return inlay(picture, s)
    rib = np.sqrt(np.clip(1 - (np.abs(XS / 8 % 1 - 0.5) * 2.05) ** 2, 0, 1))
    picture = paint(ramp("e8892b", 0.24), 0.34 + rib * 0.2 + light(rib, 0.3) + (clouds(6, (5, 3), 2) - 0.5) * 0.16)
    if name == "pumpkin_lit":
        s = Sprite()
        face = s.polygon([(5, 13), (10, 6), (14, 13)]) | s.polygon([(18, 13), (22, 6), (27, 13)])
        face |= s.polygon([(14, 17), (16, 14), (18, 17)])
        face |= s.polygon([(4, 18), (9, 20), (11, 18), (14, 21), (16, 19), (18, 21), (21, 18), (23, 20), (28, 18),
            (25, 26), (19, 28),
                           (16, 26), (13, 28), (7, 26)])
        rim = (np.roll(face, 1, 0) | np.roll(face, 1, 1) | np.roll(face, -1, 0) | np.roll(face, -1, 1)) & ~face
        picture[rim] = rgb("9a4a18")
        picture[face] = pick(np.array([rgb(c) for c in ("ffb43a", "ffd95c", "fff3a0")]),
            np.clip(YS / 28, 0, 0.99))[face]
    return picture


@tile("cactus_side", "cactus_top", "cactus_bottom")
def cactus(name):
    """The outermost two columns hold only spines; the block is narrower than its cell."""
    colours = ramp("4f9a3a", 0.28)
    if name == "cactus_side":
        rib = np.sqrt(np.clip(1 - (np.abs((XS - 2) / 7 % 1 - 0.5) * 2.1) ** 2, 0, 1))
        picture = opaque(paint(colours, 0.28 + rib * 0.28 + light(rib, 0.3) + (clouds(4, (4, 3), 2) - 0.5) * 0.16))
        for i, x in enumerate((5, 12, 19, 26)):
            for y in range(3 + i % 2 * 4, 32, 8):
                picture[y, x, :3], picture[(y + 1) % 32, x + 1, :3] = rgb("f4ecc8"), colours[0]
        picture[:, :2], picture[:, 30:] = 0, 0
        for y in range(5, 32, 8):
            picture[y, 0:2], picture[(y + 3) % 32, 30:] = [*rgb("e4dcb0"), 255], [*rgb("e4dcb0"), 255]
        return picture
    near = np.maximum(np.abs(XS - 15.5), np.abs(YS - 15.5))
    picture = opaque(paint(colours, 0.68 - near * 0.02 + (clouds(5, 4, 2) - 0.5) * 0.3))
    picture[(near > 12.6) & (near <= 13.6), :3] = colours[1]
    if name == "cactus_top":
        ray = (np.abs(np.arctan2(YS - 15.5, XS - 15.5) / (2 * np.pi) * 8 % 1 - 0.5) > 0.42) & (near < 12)
        picture[ray, :3] = colours[6]
        picture[14:18, 14:18, :3] = rgb("f4ecc8")
    else:
        picture[..., :3] = picture[..., :3] * 0.5 + rgb("cfd69a") * 0.45
    picture[near > 14] = 0
    return picture


@tile("flower_pot", "flower_pot_top")
def flower_pot(name):
    picture = soft("pot", "b5593a", 4, 0.18)
    picture[22] *= 0.75
    if name == "flower_pot_top":
        picture[12:20, 12:20] = TILES["dirt"]("dirt")[12:20, 12:20] * 0.8
    return picture


@tile("item_frame")
def item_frame(name):
    picture = planks("frame", "b07a42")
    picture[6:26, 6:26] = _cloth("8a5a38", 6)[6:26, 6:26]
    return bevel(picture, 6, 6, 26, 26, 0.7, 1.1)


@tile("spawner")
def spawner(name):
    out = np.zeros((32, 32, 4))
    bar = (XS % 6 < 2) | (YS % 6 < 2)
    edge = np.minimum(np.minimum(XS, 31 - XS), np.minimum(YS, 31 - YS)) < 2
    height = ((XS % 6 == 0) | (YS % 6 == 0)) * 0.2
    out[bar | edge] = opaque(paint(ramp("3b4a5c", 0.26), 0.42 + height + (noise(4, 6) - 0.5) * 0.3))[bar | edge]
    return out


@tile("portal")
def portal(name):
    x, y = XS / 16 * np.pi, YS / 16 * np.pi
    swirl = np.sin(x * 2 + np.sin(y) * 2.2) + np.cos(y * 2 + np.sin(x) * 2)
    picture = np.zeros((32, 32, 4))
    picture[..., :3] = paint(ramp("8b3fd6", 0.34), 0.46 + swirl * 0.16 + (clouds(4, 6, 2) - 0.5) * 0.25)
    picture[..., 3] = 205
    return picture


GIFTS = [  # box, ribbon
    ("d23b35", "f6f1e6"), ("3f9b4a", "f3cc4a"), ("3d78c9", "f6f1e6"), ("f0c341", "c2352f"),
    ("ef8fb2", "ffffff"), ("8fd06a", "ef7fa8"), ("8fc6ee", "f6dc6a"), ("f7a85a", "6cb7e0"),
    ("2d3350", "f0c341"), ("6a4aa8", "c9d2e0"), ("3a3d46", "e0483c"), ("c9d2e0", "3d78c9")]


def _gift(name):
    box, ribbon = GIFTS[int(name.split("_")[2])]
    picture = paint(ramp(box, 0.16), 0.52 + (clouds(5, 3, 2) - 0.5) * 0.3)
    dots = ((XS - 3) % 8 < 2) & ((YS - 3 - (XS // 8 % 2) * 4) % 8 < 2)
    picture[dots] = mix(box, "ffffff", 0.3)
    colours = ramp(ribbon, 0.2)
    picture[:, 12:20] = colours[3]
    picture[:, 12], picture[:, 19] = colours[5], colours[1]
    if "top" in name:
        picture[12:20] = colours[3]
        picture[12], picture[19] = colours[5], colours[1]
        picture[12:20, 12:20] = colours[4]
        s = Sprite()
        for side in (-1, 1):
            s.add(s.polygon(curve([(16, 16), (16 + side * 6, 8), (16 + side * 12, 11), (16 + side * 12, 20),
                (16 + side * 6, 23), (16, 16)])),
                  ribbon, round=3)
        s.add(s.ellipse(16, 16, 3.2), ribbon, round=3)
        return bevel(inlay(picture, s), 0, 0, 32, 32, 1.2, 0.72)
    picture[:7] = np.minimum(picture[:7] * 1.08, 255)
    picture[7] *= 0.66
    return bevel(picture, 0, 0, 32, 32, 1.2, 0.72)


for _i in range(12):
    TILES[f"gift_side_{_i}"] = TILES[f"gift_top_{_i}"] = _gift


def _cracks():
    """Every crack pixel with the stage in which it opens, from the middle outwards."""
    rng = np.random.default_rng(23)
    opens = np.full((TILE, TILE), 99.0)
    arms = [(16.0, 16.0, i * 2 * np.pi / 7 + rng.uniform(-0.2, 0.2), 0.0) for i in range(7)]
    while arms:
        x, y, angle, far = arms.pop()
        while 0 <= x < TILE and 0 <= y < TILE and far < 24:
            at = int(y), int(x)
            opens[at] = min(opens[at], far / 2.3)
            if rng.random() < 0.12:
                angle += rng.uniform(-0.9, 0.9)
            if far > 4 and rng.random() < 0.07:
                arms.append((x, y, angle + rng.choice((-1, 1)) * rng.uniform(0.7, 1.2), far + 1.5))
            x, y, far = x + np.cos(angle) * 0.7, y + np.sin(angle) * 0.7, far + 0.7
    return opens


def _crack(name):
    stage = int(name.split("_")[1])
    gap = _cracks() <= stage + 1.7
    picture = np.zeros((TILE, TILE, 4))
    lit = np.zeros_like(gap)
    lit[1:, 1:] = gap[:-1, :-1]
    picture[lit] = [255, 255, 255, 70]
    picture[gap] = [24, 18, 28, 150 + stage * 9]
    return picture


for _i in range(9):
    TILES[f"crack_{_i}"] = _crack
