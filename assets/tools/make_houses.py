"""Builds the houses that come with the game, into HouseGenerator. Their fronts look south."""
import re
import struct

from pixels import ASSETS

FOLDER = ASSETS / "HouseGenerator"
SOUTH, EAST, NORTH, WEST, UP, NONE = 0, 1, 2, 3, 4, 7
STEPS = {SOUTH: (0, -1), EAST: (1, 0), NORTH: (0, 1), WEST: (-1, 0)}
JOINS = {WEST: 1, NORTH: 2, EAST: 4, SOUTH: 8}
OAK, SPRUCE, BIRCH, JUNGLE, ACACIA, DARK = range(6)
WHITE, ORANGE, YELLOW, LIME, BLUE, GREEN, RED = 0, 1, 4, 5, 11, 13, 14

NAMES = (ASSETS.parent / "src/shared/types/ItemId.h").read_text()
IDS = {name: int(number) for name, number in re.findall(r"(\w+) = (\d+)", NAMES)}
STAIRS = {OAK: "Oak_Wood_Stairs", SPRUCE: "Spruce_Wood_Stairs", BIRCH: "Birch_Wood_Stairs",
          JUNGLE: "Jungle_Wood_Stairs", ACACIA: "Acacia_Wood_Stairs", DARK: "Dark_Oak_Wood_Stairs"}
FENCES = {IDS["Oak_Fence"], IDS["Cobblestone_Wall"]}
PANES = {IDS["Glass_Pane"], IDS["Iron_Bars"]}
WALLS = {IDS[name] for name in ("Wooden_Planks", "Wood", "Cobblestone", "Moss_Stone", "Stone", "Stone_Bricks",
                                "Sandstone", "Stained_Clay", "Hardened_Clay", "Bricks", "Bookshelf", "Concrete")}


def block(name, decor=0, height=15, width=15, face=SOUTH, overlay=NONE, extra=0):
    """The eight bytes of a cell: kind, state, decor, size, directions, additional data, and two that are 0."""
    return IDS[name], 0, decor, height << 4 | width, face | overlay << 3, extra, 0, 0


AIR = block("Air")


def planks(wood):
    return block("Wooden_Planks", wood)


def log(wood):
    return block("Wood", wood)


def stairs(kind, low, upside_down=False):
    return block(STAIRS.get(kind, kind), face=low, extra=5 if upside_down else 0)


def slab(wood, upper=False):
    return block("Wood_Slab", wood, height=7, extra=int(upper))


def lantern(hangs=False):
    return block("Lantern", overlay=UP if hangs else NONE)


def carpet(colour):
    return block("Carpet", colour, height=1)


PANE = block("Glass_Pane")


class House:
    def __init__(self, width, height, depth):
        self.size = width, height, depth
        self.cells = {}

    def put(self, x, y, z, cell):
        if all(0 <= at < size for at, size in zip((x, y, z), self.size)):
            self.cells[x, y, z] = cell

    def fill(self, x, y, z, cell):
        """Each of x, y and z is a number, or both ends of a range."""
        ends = [at if isinstance(at, tuple) else (at, at) for at in (x, y, z)]
        for cx in range(ends[0][0], ends[0][1] + 1):
            for cy in range(ends[1][0], ends[1][1] + 1):
                for cz in range(ends[2][0], ends[2][1] + 1):
                    self.put(cx, cy, cz, cell)

    def room(self, x, y, z, wall, post, floor):
        """Walls with posts at the corners, and a floor below them."""
        (x0, x1), (y0, y1), (z0, z1) = x, y, z
        self.fill(x, y, z, wall)
        self.fill((x0 + 1, x1 - 1), y, (z0 + 1, z1 - 1), AIR)
        self.fill((x0 + 1, x1 - 1), y0 - 1, (z0 + 1, z1 - 1), floor)
        for px in x:
            for pz in z:
                self.fill(px, y, pz, post)

    def gable(self, x, z, y, kind, wall, ridge, gables):
        """A roof of two slopes, down to the south and to the north, over walls between the two `gables`."""
        (x0, x1), (z0, z1) = x, z
        for i in range((z1 - z0) // 2 + 1):
            if z0 + i == z1 - i:
                self.fill(x, y + i, z0 + i, ridge)
                self.fill(gables, y + i - 1, z0 + i, wall)
                self.fill((gables[0] + 1, gables[1] - 1), y + i - 1, z0 + i, AIR)
                break
            self.fill(x, y + i, z0 + i, stairs(kind, SOUTH))
            self.fill(x, y + i, z1 - i, stairs(kind, NORTH))
            for edge in x:  # the rim has an underside
                if i:
                    self.put(edge, y + i - 1, z0 + i, stairs(kind, NORTH, True))
                    self.put(edge, y + i - 1, z1 - i, stairs(kind, SOUTH, True))
            for inner in range(z0 + i + 1, z1 - i):
                for gable in gables:
                    self.put(gable, y + i, inner, wall)

    def tent(self, x, z, y, kind, top):
        """A roof that slopes to all four sides."""
        (x0, x1), (z0, z1) = x, z
        i = 0
        while x0 + i < x1 - i and z0 + i < z1 - i:
            self.fill((x0 + i, x1 - i), y + i, z0 + i, stairs(kind, SOUTH))
            self.fill((x0 + i, x1 - i), y + i, z1 - i, stairs(kind, NORTH))
            self.fill(x0 + i, y + i, (z0 + i + 1, z1 - i - 1), stairs(kind, WEST))
            self.fill(x1 - i, y + i, (z0 + i + 1, z1 - i - 1), stairs(kind, EAST))
            i += 1
        self.fill((x0 + i, x1 - i), y + i, (z0 + i, z1 - i), top)

    def door(self, x, y, z, inwards=NORTH):
        for half in range(2):
            self.put(x, y + half, z, block("Wooden_door", half, width=6, face=inwards, overlay=(inwards + 2) % 4))

    def bed(self, x, y, z, head):
        for half in range(2):
            self.put(x + half * STEPS[head][0], y, z + half * STEPS[head][1],
                     block("Bed", half, height=11, face=(head + 2) % 4))

    def torch(self, x, y, z, wall):
        self.put(x, y, z, block("Torch", int(wall != NONE), width=1, overlay=wall))

    def ladder(self, x, y, z, wall):
        self.fill(x, y, z, block("Ladder", width=1, overlay=wall))

    def joined(self, x, y, z):
        """Fences and panes reach out to what stands beside them."""
        own, sides = self.cells[x, y, z][0], 0
        for side, (dx, dz) in STEPS.items():
            other = self.cells.get((x + dx, y, z + dz), AIR)[0]
            if other in WALLS or other == own or (own in PANES and other in PANES):
                sides |= JOINS[side]
        return sides

    def save(self, number):
        width, height, depth = self.size
        data = bytearray(struct.pack("<5i", 0, SOUTH, width, height, depth))
        for x in range(width):
            for y in range(height):
                for z in range(depth):
                    cell = list(self.cells.get((x, y, z), AIR))
                    if cell[0] in FENCES | PANES:
                        cell[5] = self.joined(x, y, z)
                    data += bytes(cell)
        FOLDER.mkdir(exist_ok=True)
        (FOLDER / f"HouseGenerator_{number}.data").write_bytes(data)


def cottage():
    """Small and bright, with a hedge of flowers and a chimney."""
    house = House(11, 10, 10)
    house.fill((0, 10), 0, (0, 9), block("Grass_Block"))
    house.fill((2, 8), 0, (2, 7), block("Cobblestone"))
    house.room((2, 8), (1, 3), (2, 7), planks(BIRCH), log(OAK), planks(OAK))
    house.gable((1, 9), (1, 8), 4, SPRUCE, planks(BIRCH), slab(SPRUCE), (2, 8))
    house.door(5, 1, 2)
    house.fill(5, 0, (0, 1), block("Gravel"))
    for x in (3, 7):
        house.put(x, 2, 2, PANE)
    for x in (2, 8):
        house.fill(x, 2, (4, 5), PANE)
        house.fill(x, 5, (4, 5), PANE)
    house.fill((4, 6), 2, 7, PANE)
    house.fill(9, (0, 7), 6, block("Bricks"))
    house.put(9, 8, 6, block("Cobblestone_Wall"))
    for x in (2, 3, 7, 8):
        house.put(x, 1, 1, block("Leaves"))
    for x, flower in ((0, 0), (1, 3), (9, 5), (10, 1)):
        house.put(x, 1, 0, block("Flower", flower))
    house.torch(4, 2, 1, NORTH)
    house.bed(3, 1, 5, NORTH)
    house.put(7, 1, 6, block("Furnace", face=WEST))
    house.put(7, 1, 5, block("Crafting_Table"))
    house.put(7, 1, 3, block("Chest", face=WEST))
    house.fill((4, 5), 1, (4, 5), carpet(YELLOW))
    house.torch(5, 3, 6, NORTH)
    return house


def timbered():
    """Two floors; the upper one stands out over the street, white between dark beams."""
    house = House(11, 14, 11)
    house.fill((0, 10), 0, (0, 10), block("Grass_Block"))
    house.fill((2, 8), 0, (2, 8), block("Cobblestone"))
    house.room((2, 8), (1, 3), (2, 8), block("Stone_Bricks"), log(DARK), planks(SPRUCE))
    house.fill((1, 9), 4, (1, 9), log(DARK))
    house.room((1, 9), (5, 7), (1, 9), block("Stained_Clay", WHITE), log(DARK), planks(SPRUCE))
    for x in (4, 6):
        for z in (1, 9):
            house.fill(x, (5, 7), z, log(DARK))
    for x in (1, 9):
        for z in (4, 6):
            house.fill(x, (5, 7), z, log(DARK))
    house.gable((0, 10), (0, 10), 8, DARK, block("Stained_Clay", WHITE), slab(DARK), (1, 9))
    for x in (1, 9):
        house.fill(x, (8, 11), 5, log(DARK))
        for z in (4, 6):
            house.put(x, 9, z, PANE)
    for x in (2, 8):  # brackets under the overhang
        house.put(x, 3, 1, stairs(DARK, SOUTH, True))
        house.put(x, 3, 9, stairs(DARK, NORTH, True))
    house.door(5, 1, 2)
    house.fill(5, 0, (0, 1), block("Stone_Bricks"))
    for x, z in ((3, 2), (7, 2), (4, 8)):
        house.put(x, 2, z, PANE)
    house.put(5, 6, 1, PANE)
    house.put(5, 6, 9, PANE)
    for x in (2, 3, 7, 8):
        house.put(x, 6, 1, PANE)
    for x in (1, 9):
        house.put(x, 6, 5, PANE)
    house.put(5, 3, 1, lantern(True))
    house.ladder(7, (1, 4), 7, NORTH)
    house.put(3, 1, 7, block("Furnace", face=SOUTH))
    house.put(4, 1, 7, block("Crafting_Table"))
    house.put(3, 1, 3, block("Oak_Fence", SPRUCE))
    house.put(3, 2, 3, carpet(RED))
    house.put(3, 1, 4, stairs(SPRUCE, SOUTH))
    house.torch(5, 3, 7, NORTH)
    house.bed(2, 5, 7, NORTH)
    house.bed(3, 5, 7, NORTH)
    house.put(8, 5, 2, block("Chest", face=WEST))
    house.fill(2, (5, 6), 3, block("Bookshelf"))
    house.fill((4, 6), 5, (4, 6), carpet(BLUE))
    house.torch(5, 7, 8, NORTH)
    return house


def cabin():
    """Of logs, with a porch to sit on and a fireplace."""
    house = House(13, 10, 12)
    house.fill((0, 12), 0, (0, 11), block("Grass_Block"))
    house.fill((1, 11), 0, (2, 10), log(SPRUCE))
    house.room((1, 11), (1, 3), (5, 10), planks(SPRUCE), log(SPRUCE), planks(OAK))
    house.fill((2, 10), 1, 5, log(SPRUCE))
    house.fill((2, 10), 1, 10, log(SPRUCE))
    for x in (1, 11):
        house.fill(x, 1, (6, 9), log(SPRUCE))
    house.gable((0, 12), (1, 11), 4, DARK, planks(SPRUCE), slab(DARK), (1, 11))
    house.fill((2, 10), 0, (2, 4), planks(SPRUCE))
    for x in (1, 4, 8, 11):
        house.fill(x, (1, 3), 2, log(SPRUCE))
    for x in (1, 11):
        house.fill(x, 4, (2, 4), planks(SPRUCE))
        house.fill(x, 1, (3, 4), block("Oak_Fence", SPRUCE))
    for x in (2, 3, 9, 10):
        house.put(x, 1, 2, block("Oak_Fence", SPRUCE))
    house.fill((5, 7), 0, 1, stairs(SPRUCE, SOUTH))
    house.door(6, 1, 5)
    for x in ((3, 4), (8, 9)):
        house.fill(x, 2, 5, PANE)
        house.fill(x, 2, 10, PANE)
    house.fill(1, 2, (7, 8), PANE)
    house.fill(11, 6, 6, PANE)
    house.fill((2, 3), 1, 4, stairs(OAK, SOUTH))
    house.put(6, 3, 3, lantern(True))
    house.put(6, 4, 3, planks(SPRUCE))
    house.fill(12, (0, 9), (7, 8), block("Cobblestone"))
    house.fill(11, (1, 2), (7, 8), block("Cobblestone"))
    house.put(11, 1, 7, block("Furnace", face=WEST))
    house.put(11, 1, 8, block("Furnace", face=WEST))
    house.bed(2, 1, 8, NORTH)
    house.put(4, 1, 9, block("Chest", face=SOUTH))
    house.put(10, 1, 6, block("Crafting_Table"))
    house.fill((5, 8), 1, (7, 8), carpet(GREEN))
    house.torch(6, 3, 9, NORTH)
    house.torch(5, 3, 6, SOUTH)
    return house


def tower():
    """A scholar's: three rooms, one above the other, under a pointed roof."""
    house = House(9, 19, 9)
    house.fill((0, 8), 0, (0, 8), block("Grass_Block"))
    house.fill((1, 7), 0, (1, 7), block("Cobblestone"))
    for floor in (1, 5, 9):
        house.room((1, 7), (floor, floor + 2), (1, 7), block("Stone_Bricks"), block("Cobblestone"), planks(SPRUCE))
        house.fill((1, 7), floor + 3, (1, 7), block("Stone_Bricks"))
        house.fill((2, 6), floor + 3, (2, 6), planks(SPRUCE))
        for at in (3, 5):
            house.fill(at, floor + 1, 7, PANE)
            house.fill((1, 1), floor + 1, at, PANE)
            house.fill((7, 7), floor + 1, at, PANE)
            if floor > 1:
                house.fill(at, floor + 1, 1, PANE)
    house.fill((0, 8), 12, (0, 8), planks(DARK))
    house.fill((1, 7), 12, (1, 7), planks(SPRUCE))
    for at in range(9):  # a ledge carries the roof
        house.put(at, 11, 0, stairs("Stone_Brick_Stairs", SOUTH, True))
        house.put(at, 11, 8, stairs("Stone_Brick_Stairs", NORTH, True))
        house.put(0, 11, at, stairs("Stone_Brick_Stairs", WEST, True))
        house.put(8, 11, at, stairs("Stone_Brick_Stairs", EAST, True))
    house.tent((0, 8), (0, 8), 13, DARK, planks(DARK))
    house.put(4, 18, 4, block("Oak_Fence", DARK))
    house.door(4, 1, 1)
    house.put(4, 0, 0, block("Stone_Bricks"))
    for x in (3, 5):
        house.torch(x, 2, 0, NORTH)
    house.ladder(6, (1, 8), 6, NORTH)
    house.fill(2, (1, 3), (2, 6), block("Bookshelf"))
    house.put(2, 2, 3, AIR)
    house.put(2, 2, 5, AIR)
    house.put(6, 1, 2, block("Crafting_Table"))
    house.put(6, 1, 3, block("Furnace", face=WEST))
    house.put(4, 5, 4, block("Enchantment_Table"))
    house.fill((2, 2), (5, 6), (2, 6), block("Bookshelf"))
    house.put(2, 6, 3, AIR)
    house.put(2, 6, 5, AIR)
    house.bed(2, 9, 5, NORTH)
    house.put(6, 9, 2, block("Chest", face=WEST))
    house.fill((3, 5), 9, (3, 5), carpet(BLUE))
    for floor in (1, 5, 9):
        house.torch(4, floor + 2, 6, NORTH)
    return house


def villa():
    """For hot countries: flat roofs, a terrace with an awning, and shade in the court."""
    house = House(13, 10, 11)
    house.fill((0, 12), 0, (0, 10), block("Sand"))
    house.fill((1, 11), 0, (1, 9), block("Sandstone", 2))
    house.room((1, 11), (1, 3), (3, 9), block("Sandstone", 2), block("Sandstone", 1), block("Stained_Clay", ORANGE))
    house.fill((1, 11), 4, (3, 9), block("Sandstone", 1))
    house.fill((2, 10), 4, (4, 8), planks(ACACIA))
    house.room((1, 6), (5, 7), (3, 9), block("Sandstone", 2), block("Sandstone", 1), planks(ACACIA))
    house.fill((1, 6), 8, (3, 9), block("Sandstone", 1))
    house.fill((2, 5), 8, (4, 8), planks(ACACIA))
    for x in range(1, 7):  # battlements
        for z in range(3, 10):
            if (x in (1, 6) or z in (3, 9)) and (x + z) % 2 == 0:
                house.put(x, 9, z, block("Stone_Slab", 1, height=7))
    for x in range(7, 12):
        for z in (3, 9):
            house.put(x, 5, z, block("Oak_Fence", ACACIA))
    house.fill(11, 5, (4, 8), block("Oak_Fence", ACACIA))
    for z in (5, 8):
        house.fill(10, (5, 6), z, block("Oak_Fence", ACACIA))
    for z in range(5, 9):
        house.fill((7, 10), 7, z, block("Wool", ORANGE if z % 2 else WHITE))
    house.door(6, 5, 6, WEST)
    house.door(6, 1, 3)
    for x in (1, 11):  # a porch
        house.fill(x, (1, 3), 1, block("Sandstone", 1))
    house.fill((1, 11), 4, (1, 2), slab(ACACIA))
    for x in (4, 8):
        house.fill(x, (1, 3), 1, block("Oak_Fence", ACACIA))
    for x in ((3, 4), (8, 9)):
        house.fill(x, 2, 3, PANE)
        house.fill(x, 2, 9, PANE)
    for x in (1, 11):
        house.fill(x, 2, (5, 7), PANE)
    house.fill((3, 4), 6, 3, PANE)
    house.fill((3, 4), 6, 9, PANE)
    house.fill(1, 6, (5, 7), PANE)
    house.ladder(2, (1, 4), 8, NORTH)
    for x in (2, 10):
        house.put(x, 1, 2, block("Cactus"))
        house.put(x, 0, 2, block("Sand"))
    house.bed(3, 5, 7, NORTH)
    house.put(2, 5, 4, block("Chest", face=NORTH))
    house.put(10, 1, 8, block("Furnace", face=WEST))
    house.put(10, 1, 7, block("Crafting_Table"))
    house.fill((4, 8), 1, (5, 7), carpet(RED))
    house.fill((5, 7), 1, 6, carpet(YELLOW))
    for x in (4, 8):
        house.torch(x, 3, 8, NORTH)
    house.torch(3, 7, 8, NORTH)
    return house


def farm():
    """A brick house and the barn beside it, with hay and a fenced yard."""
    house = House(16, 11, 13)
    house.fill((0, 15), 0, (0, 12), block("Grass_Block"))
    house.fill((1, 7), 0, (4, 10), block("Cobblestone"))
    house.room((1, 7), (1, 3), (4, 10), block("Bricks"), log(OAK), planks(OAK))
    house.fill((9, 14), 0, (4, 10), block("Dirt"))
    house.room((8, 14), (1, 4), (4, 10), block("Stained_Clay", RED), log(DARK), block("Dirt"))
    house.gable((7, 15), (3, 11), 5, DARK, block("Stained_Clay", RED), slab(DARK), (8, 14))
    house.gable((0, 7), (3, 11), 4, SPRUCE, block("Bricks"), slab(SPRUCE), (1, 7))
    house.fill(8, (1, 4), (4, 10), block("Stained_Clay", RED))
    house.fill(8, (1, 4), 4, log(DARK))
    house.fill(8, (1, 4), 10, log(DARK))
    house.fill((10, 12), (1, 3), 4, AIR)  # the barn's gate
    house.fill((9, 13), 4, 4, log(DARK))
    for x in (9, 13):
        house.fill(x, (1, 3), 4, log(DARK))
    house.door(4, 1, 4)
    house.fill(4, 0, (0, 3), block("Gravel"))
    house.fill((10, 12), 0, (0, 3), block("Gravel"))
    for x in (2, 6):
        house.put(x, 2, 4, PANE)
        house.put(x, 2, 10, PANE)
    house.fill(1, 2, (6, 8), PANE)
    house.fill(1, 5, 7, PANE)
    house.put(14, 6, 7, PANE)
    house.put(5, 2, 3, block("Torch", 1, width=1, overlay=NORTH))
    house.put(11, 4, 3, lantern(True))
    house.fill((12, 13), 1, (8, 9), block("Hay_Bale"))
    house.fill(13, 2, (8, 9), block("Hay_Bale"))
    house.put(9, 1, 9, block("Hay_Bale"))
    house.fill((9, 9), 1, 6, block("Oak_Fence", OAK))
    for x in range(16):
        if x not in (4, 10, 11, 12):
            house.put(x, 1, 0, block("Oak_Fence", OAK))
    for x in (0, 15):
        house.fill(x, 1, (1, 3), block("Oak_Fence", OAK))
    for x in (1, 2, 6, 7):
        house.put(x, 1, 2, block("Flower", x % 4))
    house.bed(2, 1, 8, NORTH)
    house.put(6, 1, 9, block("Furnace", face=WEST))
    house.put(6, 1, 8, block("Crafting_Table"))
    house.put(6, 1, 6, block("Chest", face=WEST))
    house.fill((3, 4), 1, (6, 8), carpet(LIME))
    house.torch(4, 3, 9, NORTH)
    house.torch(11, 3, 9, NORTH)
    return house


for number, house in enumerate((cottage(), timbered(), cabin(), tower(), villa(), farm())):
    house.save(number)
