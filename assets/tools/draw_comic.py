"""Draws the comic, a story without words: how the holm came by its name. Names choose some of its frames."""
import json
import sys

import numpy as np
from PIL import Image, ImageChops, ImageDraw, ImageFilter

from draw_menu import GRASS, bay, house, tree
from figures import Figure, Stage, creature
from modelling import write
from scenery import ASSETS, Light, develop, view_rays

FOLDER = "UI/Comics/"
INK, RED = (43, 24, 14), (208, 64, 42)
FINENESS = 1.5
DAY = Light(sun=(-0.25, 0.55, -0.8), sunlight=("ffe6b8", 1.2), shade=("c4d2ff", 0.8), zenith="3d8fe0", horizon="c8e4f6",
            glow="ffd9a0", cloud="fff6ea", haze=560, sea="1478b8")
NIGHT = Light(sun=(-0.5, 0.6, -0.6), sunlight=("9db8ff", 0.5), shade=("6470d0", 0.42), zenith="141c4a", horizon="3a4890",
              glow="8090e0", cloud="4c5694", haze=260, sea="141e50")
# The top of the holm.
X, Y, Z = 274, 23, 100


# --- The cast

def settler(at, yaw, **pose):
    return Figure("Player/Girl/Girl", at, yaw, **pose)


def stride(angle):
    return {"LegL": (angle, 0, 0), "ShinL": (abs(angle), 0, 0), "LegR": (-angle, 0, 0), "ShinR": (abs(angle) / 2, 0, 0)}


def shambler(at, yaw, arms):
    return creature("Zombie", at, yaw, ArmL=(arms, 0, -12), ArmR=(arms - 12, 0, 12), Head=(0, 0, 10), **stride(28))


def here(x, z, y=0):
    return X + x, Y + y, Z + z


def holm():
    """Before the castle: level grass with flowers."""
    scene = bay(settled=False)
    scene.fill("dirt", X - 11, Y - 4, Z - 9, 22, 3, 22)
    scene.fill(GRASS, X - 11, Y - 1, Z - 9, 22, 1, 22)
    scene.fill(None, X - 11, Y, Z - 9, 22, 3, 22)
    for number, (x, z) in enumerate([(-3, 1), (2, 2), (-5, 4), (4, 5), (-1, 6), (6, 1), (-7, 0), (1, 9), (-4, 9), (7, 8)]):
        scene.fill("*" + ("poppy", "tall_grass", "oxeye_daisy", "dandelion")[number % 4], *here(x, z))
    tree(scene, "oak", X + 7, Z + 10, 5)
    tree(scene, "birch", X - 11, Z + 11, 6)
    return scene


def homestead():
    scene = holm()
    house(scene, *here(-8, 7), 7, 6)
    scene.lamp(*here(-5, 4, 3), 9)
    return scene


# --- The frames: each gives its scene, light, figures, eye, target and angle of view.

def arrival():
    boat = np.array([236, 9.68, 66])
    ahead = np.array([np.sin(np.radians(150)), 0, np.cos(np.radians(150))])
    figures = [creature("Boat", boat, 150, PaddleL=(0, 20, 0), PaddleR=(0, -20, 0)),
               settler(boat - ahead * 0.45 + (0, 0.2, 0), 195, ArmL=(-10, 0, -115), ArmR=(0, 0, 12), Head=(-5, 5, 0)),
               creature("Pig", boat + ahead * 0.65 + (0, 0.3, 0), 160, Body=(-14, 0, 0), Head=(0, 35, 0))]
    return holm(), DAY, figures, (232.2, 11.5, 62), (240.5, 11.7, 69.6), 44


def dream():
    figures = [settler(here(-0.45, 0.3), 165, Head=(-14, 0, 6), ArmR=(-55, -35, 0), ForearmR=(-95, 0, 0), ArmL=(0, 0, -14)),
               creature("Pig", here(0.6, -0.2), 205, Head=(-18, -10, 0))]
    return holm(), DAY, figures, here(0, -5.2, 1.5), here(0, 0, 1.85), 48


def felling():
    scene = holm()
    tree(scene, "oak", X + 1, Z, 5)
    scene.fill("oak_log/oak_rings", *here(-2, 3), 2, 1, 1)
    figure = settler(here(0.1, 0), 150, ArmR=(-30, 0, 115), ForearmR=(0, 0, 25), ArmL=(-40, 0, -20), Head=(0, -10, 0), **stride(20))
    return scene, DAY, [figure.holding("Axe", "Stone", (0, 90, 90))], here(0, -5.6, 1.2), here(0.1, 0, 1.75), 48


def find():
    scene = holm()
    house(scene, *here(-7, 4), 7, 7)
    scene.fill(None, *here(-8, 3, 4), 9, 6, 9)
    scene.fill("coarse_dirt", *here(-1, -2, -1), 4, 1, 3)
    for x, z, y in [(1, 0, 0), (2, 0, 0), (2, -1, 0), (2, 1, 0), (2, 0, 1)]:
        scene.fill("iron_ore", *here(x, z, y))
    figures = [creature("Pig", here(0.75, -0.9), 200, Body=(-12, 0, 0), Head=(-12, -15, 8), LegFL=(-45, 0, 0)),
               settler(here(-0.7, -0.2), 160, ArmL=(-10, 0, -120), ArmR=(-10, 0, 120), Head=(8, 0, 0)).holding("Pickaxe", "Stone")]
    return scene, DAY, figures, here(-0.2, -6, 2), here(0.3, 0, 1.45), 44


def night():
    figures = [settler(here(-1.3, 0), 160, Body=(-10, 0, 0), ArmL=(-80, 28, 0), ArmR=(-80, -28, 0), ForearmL=(-55, 0, 0),
                       ForearmR=(-55, 0, 0), Head=(0, -15, 0)),
               creature("Pig", here(-2.1, 0.5), 165, Head=(14, 0, 0), EarL=(0, 0, 40), EarR=(0, 0, -40)),
               shambler(here(0.9, -0.2), 225, -80), shambler(here(2.3, 1.4), 215, -90), shambler(here(0.1, 2.6), 205, -70)]
    scene = homestead()
    scene.lamp(*here(-1, -3, 1), 5)
    return scene, NIGHT, figures, here(-0.2, -6.4, 1.3), here(-0.2, 0, 1.9), 48


def sentinel():
    scene = homestead()
    scene.fill("furnace_front_lit/furnace_top", *here(-4, 3))
    scene.lamp(*here(-1, -4, 2), 13)
    figures = [creature("IronGolem", here(-0.3, -0.3), 170, ArmL=(-10, 0, -75), ForearmL=(0, 0, -75), ArmR=(-10, 0, 75), ForearmR=(0, 0, 75)),
               settler(here(-1.8, -1.1), 170, ArmR=(-20, 0, 135), ArmL=(0, 0, -25), Head=(-8, -10, 0)).holding("Hammer", "Hammer"),
               creature("Pig", here(-1, -2), 165, Head=(-15, 0, 0)),
               shambler(here(1.3, -1.6, 0.15), 140, -115), shambler(here(2.2, 5, 0.1), 80, -155)]
    return scene, NIGHT, figures, here(-0.4, -8.4, 1.2), here(-0.4, 0, 2.5), 48


def home():
    scene, x, z = bay(), 261, 46
    y = scene.ground(x, z)
    scene.fill(GRASS, x - 5, y - 1, z - 7, 11, 1, 9)
    scene.fill(None, x - 5, y, z - 7, 11, 3, 9)
    figures = [creature("IronGolem", (x - 3.1, y, z + 0.8), 165, ArmL=(0, 0, -10), ArmR=(0, 0, 10), Head=(8, -15, 0)),
               settler((x - 1.6, y, z - 0.3), 185, ArmL=(-10, 0, -140), ForearmL=(0, 0, -20), ArmR=(0, 0, 10), Head=(0, 0, 6)),
               creature("Pig", (x - 0.3, y, z - 0.5), 215, Head=(-14, -15, 0))]
    return scene, DAY, figures, (x - 1, y + 1.4, z - 7.5), (x + 0.1, y + 2.75, z), 46


def draw_frame(staging, width, height):
    scene, light, figures, eye, target, angle = staging()
    stage, rays = Stage(scene, light, figures), view_rays(eye, target, angle, width, height, FINENESS)
    picture, seen = develop(stage, eye, rays, width, height), stage.outline(eye, rays)
    rim = ImageChops.subtract(widened(seen, 2.4 * FINENESS), seen)
    picture.paste(INK, mask=rim.resize(picture.size, Image.LANCZOS))
    return picture


# --- Balloons, drawn large and shrunk

SIDE = 1024


def widened(mask, by):
    return mask.filter(ImageFilter.GaussianBlur(by / 2)).point(lambda value: min(255, max(0, (value - 4) * 30)))


def balloon(kind, content, lean):
    """"Says", "Thinks" or "Cries". Its tail ends at the lower edge, `lean` of the width from the middle."""
    shape = Image.new("L", (SIDE, SIDE))
    pen = ImageDraw.Draw(shape)
    middle, tip = np.array([512, 430]), np.array([512 + lean * SIDE, 980])
    around = lambda count: [np.array([np.cos(turn), np.sin(turn)]) for turn in np.linspace(0, 2 * np.pi, count, endpoint=False)]
    disc = lambda at, radius: pen.ellipse((*(at - radius), *(at + radius)), 255)
    if kind == "Thinks":
        for way in [np.zeros(2)] + around(10):
            disc(middle + way * (320, 265), 125 if way.any() else 300)
        disc(tip - (lean * 150, 85), 50)
        disc(tip, 22)
    else:
        pen.polygon([tuple(tip), (420, 640), (604, 640)], 255)
        if kind == "Cries":
            pen.polygon([tuple(middle + way * (460, 390) * (0.74 if number % 2 else 1)) for number, way in enumerate(around(24))], 255)
        else:
            disc(middle, np.array([410, 360]))
    picture = Image.new("RGBA", shape.size, (*INK, 0))
    picture.paste((*INK, 255), mask=widened(shape, 20))
    picture.paste((255, 228, 120, 255) if kind == "Cries" else (255, 255, 255, 255), mask=shape)
    picture.alpha_composite(content, tuple(int(n) for n in middle - np.array(content.size) / 2))
    return picture.resize((SIDE // 3, SIDE // 3), Image.LANCZOS)


def icon(name):
    for atlas in sorted((ASSETS / "Art/Atlases").glob("ItemsAtlas*.json")):
        for sprite in json.loads(atlas.read_text())["sprites"]:
            if sprite["name"] != name:
                continue
            (x, y, width, height), sheet = (sprite[key] for key in "xywh"), Image.open(atlas.with_suffix(".png")).convert("RGBA")
            return sheet.crop((x, sheet.height - y - height, x + width, sheet.height - y)).resize((512, 512), Image.NEAREST)
    raise KeyError(name)


def sign(rows):
    """From text rows, in the blocks of which everything here is made."""
    mask = Image.fromarray(np.array([[255 * (cell == "#") for cell in f".{row}."] for row in rows.split()], np.uint8))
    mask = ImageChops.offset(mask.crop((0, 0, mask.width, mask.height + 2)), 0, 1)
    mask = mask.resize((mask.width * 56, mask.height * 56), Image.NEAREST)
    picture = Image.new("RGBA", mask.size, (*INK, 0))
    picture.paste((*INK, 255), mask=widened(mask, 18))
    picture.paste((*RED, 255), mask=mask)
    return picture


def castle_in_the_air():
    stage = Stage(bay(), DAY, [])
    eye = (250, 36, 52)
    picture = develop(stage, eye, view_rays(eye, (274, 34, 104), 36, 700, 580, 1), 700, 580).convert("RGBA")
    oval = Image.new("L", picture.size)
    ImageDraw.Draw(oval).ellipse((30, 30, 670, 550), 255)
    picture.putalpha(oval.filter(ImageFilter.GaussianBlur(10)))
    return picture


ALARM = "##..## ##..## ##..## ##..## ##..## ...... ##..## ##..##"
HEART = ".##...##. ####.#### ######### ######### .#######. ..#####.. ...###... ....#...."
BALLOONS = {
    "Land": lambda: balloon("Says", sign("## ## ## ## ## .. ## ##"), 0.2),
    "Castle": lambda: balloon("Thinks", castle_in_the_air(), 0),
    "Apple": lambda: balloon("Thinks", icon("260"), -0.1),
    "Iron": lambda: balloon("Cries", icon("265"), 0),
    "Alarm": lambda: balloon("Cries", sign(ALARM), 0.1),
    "Heart": lambda: balloon("Says", sign(HEART), -0.2),
}


# --- The pages

PAGE, GUTTER, BORDER = (1320, 790), 20, 8
PAGE_SECONDS, SECOND_FRAME_AFTER, BALLOON_AFTER, BALLOON_EVERY = 5, 1.9, 0.6, 0.8
# Each frame: its name, scene, share of the page's width, and what pops up in it: a picture, where its lower middle is
# (0 to 1 from the frame's lower left) and its width.
PAGES = [
    [("Arrival", arrival, 0.6, [("Land", 0.25, 0.55, 220)]),
     ("Dream", dream, 0.4, [("Castle", 0.38, 0.52, 345), ("Apple", 0.77, 0.3, 190)])],
    [("Felling", felling, 0.4, []),
     ("Find", find, 0.6, [("Iron", 0.62, 0.4, 280)])],
    [("Night", night, 0.5, [("Alarm", 0.26, 0.52, 240)]),
     ("Sentinel", sentinel, 0.5, [])],
    [("Home", home, 1, [("Heart", 0.48, 0.21, 160), ("UI/Menu/Logo", 0.26, 0.7, 580)])],
]
SECONDS = PAGE_SECONDS * len(PAGES)


def frame_size(page, share):
    return round((PAGE[0] - GUTTER * (len(page) - 1)) * share), PAGE[1]


def keys(*pairs):
    return [[round(min(second / SECONDS, 1), 4), *values] for second, *values in pairs]


def pop(path, second, start):
    scale = lambda after, size: (second + after, size, size, 1)
    return [{"path": path, "scale": keys(scale(0, start), scale(0.22, 1 + (1 - start) * 0.15), scale(0.36, 1)), "shape": "linear"},
            {"path": path, "field": "alpha", "keys": keys((second, 0), (second + 0.15, 1)), "shape": "linear"}]


def node(name, rectangle, *components, children=()):
    return {"name": name, "components": [{"type": "RectTransform", **rectangle}, *components], **({"children": children} if children else {})}


def stretched(margin):
    return {"anchors": "Stretch", "margins": [margin] * 4}


def balloon_node(name, x, y, width, frame):
    texture = name if "/" in name else FOLDER + name
    picture = Image.open(ASSETS / (texture + ".png"))
    place = {"anchors": "BottomLeft", "pivot": [0.5, 0], "position": [round(x * frame[0]), round(y * frame[1])],
             "size": [width, round(width * picture.height / picture.width)]}
    return node(name.split("/")[-1], place, {"type": "RawImage", "texture": texture, "catchesPointer": False})


def write_story():
    """The template of the pages, and the one animation that turns them."""
    pages, curves = [], []
    for number, page in enumerate(PAGES):
        begin, left, frames = number * PAGE_SECONDS, 0, []
        shown = [(0, 0)] * (number > 0) + [(begin, 1)] + [(begin + PAGE_SECONDS, 0)] * (page is not PAGES[-1])
        curves.append({"path": f"Page{number + 1}", "active": keys(*shown), "shape": "step"})
        for order, (name, _, share, balloons) in enumerate(page):
            size, second = frame_size(page, share), begin + order * SECOND_FRAME_AFTER
            path = f"Page{number + 1}/{name}"
            curves += pop(path, second, 0.88)
            curves.append({"path": path + "/Window/Picture", "scale": keys((second, 1, 1, 1), (begin + PAGE_SECONDS, 1.05, 1.05, 1)), "shape": "linear"})
            for turn, (said, *_) in enumerate(balloons):
                curves += pop(f"{path}/Window/Picture/{said.split('/')[-1]}", second + BALLOON_AFTER + turn * BALLOON_EVERY, 0.2)
            picture = node("Picture", stretched(0), {"type": "RawImage", "texture": FOLDER + name, "catchesPointer": False},
                           children=[balloon_node(*row, size) for row in balloons])
            frames.append(node(name, {"anchors": "Left", "pivot": [0.5, 0.5], "position": [left + size[0] / 2, 0], "size": list(size)},
                               {"type": "CanvasGroup"}, {"type": "Image", "color": "#2B180E", "catchesPointer": False},
                               children=[node("Window", stretched(BORDER), {"type": "Mask"}, children=[picture])]))
            left += size[0] + GUTTER
        pages.append({**node(f"Page{number + 1}", stretched(0), children=frames), "active": False})
    animator = {"type": "Animator", "controller": FOLDER + "Turning"}
    write(FOLDER + "Story.json", node("Story", {"anchors": "Center", "size": list(PAGE)}, animator, children=pages))
    write(FOLDER + "Turning.animator", {"clips": {"story": {"length": SECONDS, "loop": False, "curves": curves}},
                                        "layers": [{"name": "Base", "start": "Comics", "states": {"Comics": {"clip": "story"}}}]})


def main():
    pictures = {name + ".png": draw for name, draw in BALLOONS.items()}
    for page in PAGES:
        for name, staging, share, _ in page:
            pictures[name + ".jpg"] = lambda staging=staging, size=frame_size(page, share): draw_frame(staging, *size)
    (ASSETS / FOLDER).mkdir(exist_ok=True)
    for name, draw in pictures.items():
        if len(sys.argv) == 1 or name.split(".")[0] in sys.argv:
            draw().save(ASSETS / FOLDER / name, quality=92)
            (ASSETS / FOLDER / (name + ".settings")).write_text('{"filter": "bilinear", "readable": false}\n')
    write_story()


if __name__ == "__main__":
    main()
