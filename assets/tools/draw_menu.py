"""Draws the menu's pictures: the title, the game's name, and the cards of the game modes. Names choose some of them."""
import sys

import numpy as np
from PIL import Image, ImageChops, ImageDraw, ImageFilter

from scenery import ASSETS, Light, Scene, hills, paint, smooth

FOLDER = ASSETS / "UI/Menu"
GRASS = "grass_side/grass_top"
FLOWERS = ["poppy", "dandelion", "oxeye_daisy", "allium", "pink_tulip", "blue_orchid"] + ["tall_grass"] * 7

MORNING = Light(sun=(-0.72, 0.44, -0.42), sunlight=("ffe0a8", 1.5), shade=("b4c8ff", 0.6), zenith="3d8fe0", horizon="c8e4f6",
                glow="ffd9a0", cloud="fff6ea", haze=560, sea="1478b8")
NOON = Light(sun=(-0.6, 0.7, -0.5), sunlight=("fff0d0", 1.05), shade=("c4d4ff", 0.8), zenith="3d94ea", horizon="c4e6fa",
             glow="fff0c0", cloud="ffffff", haze=260, sea="1884c8")
DUSK = Light(sun=(0.55, 0.13, 0.8), sunlight=("ff9a50", 1.3), shade=("9a96e0", 0.55), zenith="33408f", horizon="f59a6a",
             glow="ffc060", cloud="ffb49a", haze=170, sea="203c80")


# --- What scenes are built of

def land(scene, heights, snow=999):
    """Grass on soil and stone; sand by the sea, bare rock where it is steep."""
    heights = np.clip(heights, 1, scene.cells.shape[1] - 1).astype(int)
    steep = np.hypot(*np.gradient(heights.astype(float)))[:, None] > 1.25
    top = heights[:, None]
    below = top - 1 - np.arange(scene.cells.shape[1])[None, :, None]
    layers = [(below < 0, None), ((top > snow) & (below < 3), "snow"), (top <= (scene.sea or 0) + 1.5, "sand"),
              (steep & (top > snow - 12), "stone"), (below == 0, GRASS), ((below < 3) & ~steep, "dirt"), (below >= 0, "stone")]
    scene.cells[:] = np.select([np.broadcast_to(where, below.shape) for where, _ in layers], [scene.id(name) for _, name in layers])


def crown(scene, leaves, x, y, z, radius, height):
    reach = int(radius) + 1
    for dx, dy, dz in np.ndindex(2 * reach + 1, 2 * height + 1, 2 * reach + 1):
        dx, dy, dz = dx - reach, dy - height, dz - reach
        if (dx * dx + dz * dz) / radius ** 2 + (dy / (height + 0.5)) ** 2 <= 1:
            scene.fill(leaves, x + dx, y + dy, z + dz)


def tree(scene, wood, x, z, height):
    y = scene.ground(x, z)
    scene.fill(f"{wood}_log", x, y, z, 1, height, 1)
    if wood != "spruce":
        return crown(scene, f"{wood}_leaves", x, y + height, z, 1.6 + height * 0.27, 2)
    for level in range(2, height + 3):
        left = height + 2 - level
        crown(scene, "spruce_leaves", x, y + level, z, 0.6 + left * 0.3 + 0.7 * (left % 2), 0)


def scatter(scene, seed, count, allowed):
    """Places on grass, each with a random number."""
    random = np.random.default_rng(seed)
    for _ in range(count):
        x, z, number = (int(random.integers(limit)) for limit in (scene.cells.shape[0], scene.cells.shape[2], 1000))
        if allowed(x, z) and scene.top(x, z) == GRASS:
            yield x, z, number


def forest(scene, seed, count, allowed, woods=("oak", "birch", "spruce", "oak", "spruce")):
    for x, z, number in scatter(scene, seed, count, allowed):
        tree(scene, woods[number % len(woods)], x, z, 4 + number % 3 + 2 * (woods[number % len(woods)] == "spruce"))


def meadow(scene, seed, count):
    for x, z, number in scatter(scene, seed, count, lambda x, z: True):
        scene.fill("*" + FLOWERS[number % len(FLOWERS)], x, scene.ground(x, z), z)


def house(scene, x, y, z, width, depth, roof="bricks"):
    """With its gable and door towards the viewer."""
    scene.fill("cobblestone", x, y - 4, z, width, 4, depth)
    scene.fill("oak_planks", x, y, z, width, 4, depth)
    for dx, dz in np.ndindex(2, 2):
        scene.fill("spruce_log", x + dx * (width - 1), y, z + dz * (depth - 1), 1, 4, 1)
    for step in range(width // 2 + 2):
        scene.fill(roof, x - 1 + step, y + 3 + step, z - 1, width + 2 - 2 * step, 1, depth + 2)
        if width - 2 * step > 0:
            scene.fill(None, x + step, y + 3 + step, z - 1, width - 2 * step, 1, 1)
            scene.fill("oak_planks", x + step, y + 3 + step, z, width - 2 * step, 1, 1)
    middle = x + width // 2
    scene.fill("door_lower", middle, y, z)
    scene.fill("door_upper", middle, y + 1, z)
    scene.fill("!lantern_side", middle, y + 4, z)
    for dz in range(2, depth - 1, 2):
        scene.fill("!lantern_side", x, y + 1, z + dz, width, 1, 1)


def tower(scene, x, y, z, width, height, wall, roof):
    scene.fill(wall, x, y, z, width, height, width)
    scene.fill(wall, x - 1, y + height - 2, z - 1, width + 2, 2, width + 2)
    for level in range(height - 5, 4, -5):
        scene.fill("!lantern_side", x + width // 2, y + level, z, 1, 1, width)
        scene.fill("!lantern_side", x, y + level, z + width // 2, width, 1, 1)
    for step in range(width // 2 + 2):
        scene.fill(roof, x - 1 + step, y + height + 2 * step, z - 1 + step, width + 2 - 2 * step, 2, width + 2 - 2 * step)


def castle(scene, x, y, z, size, wall, roofs):
    scene.fill(wall, x, y - 6, z, size, 13, size)
    for step in range(0, size, 2):
        scene.fill(wall, x + step, y + 7, z, 1, 1, 1)
        scene.fill(wall, x, y + 7, z + step, 1, 1, 1)
    scene.fill("dark_oak_planks", x + size // 2 - 1, y, z, 3, 4, 1)
    scene.fill("dark_oak_planks", x + size // 2, y + 4, z)
    for number, (dx, dz) in enumerate(np.ndindex(2, 2)):
        tower(scene, x - 1 + dx * (size - 1), y - 6, z - 1 + dz * (size - 1), 3, 16 + 2 * dz, wall, roofs[number % len(roofs)])
    tower(scene, x + size // 2 - 2, y, z + size // 2 - 2, 5, 17, wall, roofs[-1])


def balloon(scene, x, y, z, colours):
    for dx, dy, dz in np.ndindex(9, 11, 9):
        if np.hypot(dx - 4, dz - 4) <= (1.2, 1.9, 2.6, 3.3, 3.9, 4.3, 4.4, 4.3, 3.9, 3.1, 1.9)[dy]:
            scene.fill(colours[dy // 2 % len(colours)], x + dx - 4, y + dy + 2, z + dz - 4)
    scene.fill("hay_side", x, y, z)


def grid(scene):
    return np.mgrid[:scene.cells.shape[0], :scene.cells.shape[2]].astype(np.float32)


def mound(x, z, at, radius, edge):
    return smooth(radius + edge, radius, np.hypot(x - at[0], z - at[1]) + (hills(x / 9, z / 9, 3) - 0.5) * 9)


# --- The scenes

def bay(settled=True):
    """A castle on its holm to the right, a village to the left, mountains behind; the middle stays calm for buttons."""
    scene = Scene(440, 96, 330, sea=9.85)
    x, z = grid(scene)
    rough = hills(x / 26, z / 26, 20)
    ridges = 1 - np.abs(hills(x / 70 + 3, z / 70, 31, 4) * 2 - 1)
    shore = smooth(150, 215, z + np.abs(x - 215) * 0.45 + (rough - 0.5) * 50)
    heights = 3 + shore * (10 + rough * 9) + smooth(190, 285, z) * ridges ** 2.6 * (30 + smooth(10, 110, np.abs(x - 220)) * 46)
    for at, radius, edge, height in [((274, 104), 15, 12, 23), ((272, 96), 20, 20, 13), ((150, 76), 30, 18, 14), ((122, 112), 22, 34, 27),
                                     ((183, 36), 12, 14, 15), ((266, 42), 10, 14, 14), ((335, 120), 20, 30, 18), ((214, 128), 3, 14, 12)]:
        heights = np.maximum(heights, 3 + mound(x, z, at, radius, edge) * (height - 3) + (rough - 0.5) * 2)
    land(scene, heights, snow=52)
    if settled:
        castle(scene, 266, 23, 96, 17, "stone_bricks", ["bricks"])
    homes = [(166, 66, 7, 8, "bricks"), (150, 60, 7, 7, "spruce_planks"), (160, 86, 7, 9, "dark_oak_planks"), (139, 74, 9, 9, "bricks")]
    for hx, hz, width, depth, roof in homes:
        house(scene, hx, scene.ground(hx + 3, hz), hz, width, depth, roof)
    scene.fill("spruce_planks", 182, 10, 70, 16, 1, 3)
    for post in range(187, 198, 5):
        scene.fill("spruce_log/spruce_rings", post, 3, 69, 1, 9, 1)
    for bx, bz, wood, height in [(177, 40, "oak", 6), (270, 46, "birch", 6), (276, 41, "oak", 7), (256, 86, "oak", 4)]:
        tree(scene, wood, bx, bz, height)
    forest(scene, 4, 2300, lambda x, z: (z > 98 or x < 135) and np.hypot(x - 274, z - 104) > 17)
    meadow(scene, 5, 9000)
    balloon(scene, 142, 62, 150, ["concrete_14", "concrete_0"])
    return scene


def title():
    return paint(bay(), MORNING, (222, 27, -4), (222, 29, 100), 44, 2520, 1080, 1.5)


def singleplayer():
    return paint(bay(), MORNING, (163, 20, 42), (159, 19, 70), 44, 720, 600)


def clearing(seed):
    """Level ground in the middle, hills and woods behind."""
    scene = Scene(140, 64, 140)
    x, z = grid(scene)
    land(scene, 8 + smooth(17, 70, np.hypot(x - 70, z - 30)) * (2 + 20 * hills(x / 25, z / 25, seed)))
    return scene


def survival():
    scene = clearing(8)
    house(scene, 63, 8, 34, 7, 7, "spruce_planks")
    scene.fill("path_side/path_top", 66, 7, 27, 1, 1, 7)
    scene.fill("path_side/path_top", 67, 7, 26, 5, 1, 5)
    scene.fill("magma", 69, 7, 28)
    scene.fill("!*campfire_flame", 69, 8, 28)
    scene.fill("crafting_front/crafting_top", 71, 8, 33)
    scene.fill("furnace_front_lit/furnace_top", 72, 8, 33)
    scene.fill("chest_front/chest_top", 64, 8, 32)
    scene.fill("oak_log/oak_rings", 72, 8, 29)
    scene.lamp(69, 9, 28, 16)
    scene.lamp(66, 11, 32, 6)
    forest(scene, 3, 330, lambda x, z: z > 40 and np.hypot(x - 66, z - 37) > 9 and not 72 < x < 72 + z * 0.25, ["spruce"])
    meadow(scene, 2, 2200)
    return paint(scene, DUSK, (72.5, 11.2, 20), (67.5, 11.4, 34), 46, 720, 600)


def creative():
    scene = clearing(5)
    castle(scene, 63, 8, 44, 15, "quartz_side", ["concrete_3", "concrete_6", "concrete_4", "concrete_5", "concrete_14"])
    for band, colour in enumerate((14, 1, 4, 5, 3, 10)):
        for turn in np.linspace(0, np.pi, 300):
            scene.fill(f"concrete_{colour}", round(64 + np.cos(turn) * (41 - band)), round(8 + np.sin(turn) * (41 - band)), 84)
    scene.fill("path_side/path_top", 69, 7, 10, 3, 1, 34)
    forest(scene, 6, 170, lambda x, z: z > 42 and np.hypot(x - 70, z - 52) > 18, ["oak", "birch"])
    meadow(scene, 2, 4000)
    return paint(scene, NOON, (80, 14, 6), (69, 22, 50), 50, 720, 600)


def ball(scene, tile, x, y, z, radius, height=None, widest=0.5):
    """An egg where it is higher than wide, and widest below its middle."""
    height = height or radius
    for dx, dy, dz in np.ndindex(*(2 * int(n) + 1 for n in (radius, height, radius))):
        dx, dy, dz = dx - int(radius), dy / (2 * int(height)), dz - int(radius)
        width = radius * np.sqrt(max(0, 1 - ((dy - widest) / (1 - widest if dy > widest else max(widest, 0.45))) ** 2))
        if np.hypot(dx, dz) <= width + 0.2:
            scene.fill(tile(dx, int(dy * 2 * height), dz), x + dx, y + int(round(dy * 2 * int(height))), z + dz)


def eggs():
    """The egg that a team guards, and that of another."""
    scene = clearing(5)
    for x, z, colour in ((68, 34, 14), (88, 62, 11)):
        y = scene.ground(x, z)
        scene.fill("stone_bricks", x - 5, y, z - 5, 11, 1, 11)
        scene.fill("quartz_side", x - 3, y + 1, z - 3, 7, 1, 7)
        spots = lambda dx, dy, dz, c=colour: "concrete_0" if (dx // 2 * 5 + dy // 2 * 3 + dz // 2 * 7) % 6 == 0 else f"concrete_{c}"
        ball(scene, spots, x, y + 2, z, 5, 7, 0.4)
    forest(scene, 6, 200, lambda x, z: z > 50 and np.hypot(x - 88, z - 62) > 12, ["oak", "birch"])
    meadow(scene, 2, 4000)
    return paint(scene, NOON, (62, 16, 6), (71, 15, 40), 46, 720, 600)


def beds():
    """The bed that a team guards, and that of another."""
    scene = clearing(8)
    for x, z, colour in ((64, 30, 14), (84, 58, 11)):
        y = scene.ground(x + 4, z + 6)
        scene.fill("spruce_planks", x, y + 1, z, 9, 2, 13)
        for dx, dz in np.ndindex(2, 2):
            scene.fill("spruce_log", x + dx * 8, y, z + dz * 12, 1, 5 + dz * 3, 1)
        scene.fill("spruce_planks", x + 1, y + 1, z + 12, 7, 6, 1)
        scene.fill("concrete_0", x, y + 3, z + 1, 9, 1, 11)
        scene.fill(f"concrete_{colour}", x, y + 3, z, 9, 2, 8)
        scene.fill("quartz_side", x + 1, y + 4, z + 9, 7, 1, 3)
    forest(scene, 3, 260, lambda x, z: z > 48 and np.hypot(x - 88, z - 64) > 13)
    meadow(scene, 2, 3000)
    return paint(scene, MORNING, (59, 19, 9), (70, 10, 40), 44, 720, 600)


def snowballs():
    """A snowman between two walls of snow, and heaps of snowballs."""
    scene = clearing(11)
    forest(scene, 9, 230, lambda x, z: z > 52, ["spruce"])
    scene.cells[scene.cells == scene.id(GRASS)] = scene.id("snow")
    for y, radius in ((7, 4.45), (13, 3.45), (18, 2.45)):
        ball(scene, lambda *_: "snow", 70, y, 38, radius)
    for dx in (-1, 1):
        scene.fill("concrete_15", 70 + dx, 21, 36)
    scene.fill("concrete_1", 70, 20, 34, 1, 1, 2)
    scene.fill("concrete_14", 68, 17, 36, 5, 1, 5)
    scene.fill("concrete_14", 72, 14, 35, 1, 3, 1)
    scene.fill("concrete_15", 68, 23, 36, 5, 1, 5)
    scene.fill("concrete_15", 69, 24, 37, 3, 2, 3)
    for x, colour in ((54, 14), (79, 11)):
        scene.fill("snow", x, 8, 40, 9, 4, 2)
        scene.fill(f"concrete_{colour}", x + 4, 12, 40, 1, 5, 1)
        scene.fill(f"concrete_{colour}", x + 5, 14, 40, 3, 3, 1)
        for notch in range(0, 9, 2):
            scene.fill("snow", x + notch, 12, 40, 1, 1, 2)
    return paint(scene, NOON, (64, 15, 12), (70, 15, 40), 50, 720, 600)


def meadow_world():
    """Stands in for a world that has no picture yet."""
    scene = clearing(11)
    forest(scene, 9, 230, lambda x, z: z > 44)
    meadow(scene, 2, 4000)
    return paint(scene, NOON, (70, 13, 14), (72, 15, 60), 50, 800, 450)


# --- The name

LETTERS = {
    "I": "#### .##. .##. .##. .##. .##. .##. ####",
    "R": "#####. ##..## ##..## ##..## #####. ##.##. ##..## ##..##",
    "O": ".####. ##..## ##..## ##..## ##..## ##..## ##..## .####.",
    "N": "##...## ###..## ###..## ####.## ##.#### ##..### ##..### ##...##",
    "H": "##..## ##..## ##..## ###### ###### ##..## ##..## ##..##",
    "L": "##... ##... ##... ##... ##... ##... ##### #####",
    "M": "##....## ###..### ######## ######## ##.##.## ##....## ##....## ##....##",
}


def grown(mask, by):
    return mask.filter(ImageFilter.GaussianBlur(by / 2)).point(lambda value: min(255, max(0, (value - 5) * 40)))


def bevelled(mask, top, bottom):
    """The shape in a colour that runs downwards, lit from the top left."""
    height = np.asarray(mask.filter(ImageFilter.GaussianBlur(7)), float)
    down, across = np.gradient(height)
    rows = np.flatnonzero(np.asarray(mask).any(1))
    share = smooth(rows[0], rows[-1], np.arange(mask.height))[:, None, None]
    colour = np.array(top) * (1 - share) + np.array(bottom) * share + (down * 5 + across * 3)[..., None]
    return Image.fromarray(np.clip(colour, 0, 255).astype(np.uint8))


def lettering(name):
    """The first half is riveted iron, the second warm timber; the letters stand on an arch."""
    cell, rim, thickness = 44, 70, 40
    size = (sum(LETTERS[letter].index(" ") + 1 for letter in name) * cell + 2 * rim, 8 * cell + 2 * rim + 100)
    halves, rivets, left = [Image.new("L", size), Image.new("L", size)], Image.new("L", size), rim + cell // 2
    for number, letter in enumerate(name):
        rows, top = LETTERS[letter].split(), rim + round((number - (len(name) - 1) / 2) ** 2 * 4)
        for y, x in np.ndindex(len(rows), len(rows[0])):
            if rows[y][x] == "#":
                halves[number * 2 // len(name)].paste(255, (left + x * cell, top + y * cell, left + (x + 1) * cell, top + (y + 1) * cell))
        for y in (1.6, 6.4) if number * 2 < len(name) else ():
            x = left + (2 if letter == "I" else 1) * cell
            ImageDraw.Draw(rivets).ellipse((x - 13, top + y * cell - 13, x + 13, top + y * cell + 13), 255)
        left += (len(rows[0]) + 1) * cell
    halves = [grown(half, 7) for half in halves]
    sides = [half.copy() for half in halves]
    for side in sides:
        for _ in range(thickness // 4):
            side.paste(255, mask=ImageChops.offset(side, 0, 4))
    picture = Image.new("RGBA", size, (43, 24, 14, 0))
    picture.paste((43, 24, 14, 255), mask=grown(ImageChops.lighter(*sides), 30))
    picture.paste((74, 92, 122, 255), mask=sides[0])
    picture.paste((170, 84, 22, 255), mask=sides[1])
    picture.paste(bevelled(halves[0], (250, 253, 255), (150, 174, 204)), mask=halves[0])
    picture.paste(bevelled(halves[1], (255, 230, 120), (243, 146, 34)), mask=halves[1])
    picture.paste((84, 102, 132, 255), mask=ImageChops.offset(rivets, 2, 5))
    picture.paste(bevelled(rivets, (214, 226, 240), (190, 206, 226)), mask=rivets)
    return picture.resize((size[0] // 2, size[1] // 2), Image.LANCZOS)


def logo():
    return lettering("IRONHOLM")


def icon():
    """What the window shows of itself in lists: the first letters of both halves."""
    letters = lettering("IH")
    letters = letters.crop(letters.getbbox())
    side = max(letters.size)
    picture = Image.new("RGBA", (side, side), (43, 24, 14, 0))
    picture.paste(letters, ((side - letters.width) // 2, (side - letters.height) // 2))
    return picture.resize((128, 128), Image.LANCZOS)


def rounded():
    """White with round corners: the shape of pictures, and the frame around them."""
    shape = Image.new("L", (2048, 2048))
    ImageDraw.Draw(shape).rounded_rectangle((2, 2, 2045, 2045), 96, 255)
    picture = Image.new("RGBA", (512, 512), "white")
    picture.putalpha(shape.resize(picture.size, Image.LANCZOS))
    return picture


PICTURES = {"Rounded.png": rounded, "Title.jpg": title, "Singleplayer.jpg": singleplayer, "Survival.jpg": survival, "Creative.jpg": creative,
            "World.jpg": meadow_world, "EggWars.jpg": eggs, "BedWars.jpg": beds, "SnowballFight.jpg": snowballs, "Logo.png": logo, "Icon.png": icon}


def main():
    FOLDER.mkdir(exist_ok=True)
    for name, draw in PICTURES.items():
        if len(sys.argv) == 1 or name.split(".")[0] in sys.argv:
            draw().save(FOLDER / name, quality=90)
            border = ', "border": [32, 32, 32, 32]' if draw is rounded else ""
            (FOLDER / (name + ".settings")).write_text(f'{{"filter": "bilinear", "readable": {str(draw is icon).lower()}{border}}}\n')


if __name__ == "__main__":
    main()
