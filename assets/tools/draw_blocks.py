"""Draws the pictures of blocks: the atlas, fire, water and lava."""
import numpy as np

import atlas_tables
import tiles_made  # noqa: F401  (each module registers its tiles)
import tiles_plants
from pixels import TILE, bleed, cells, clouds, even, paint, rgb, save
from tiles_ground import draw

FOLDER = "Art/Ironholm/MaterialTextures/"
FIRE_FRAMES = 9


def atlas():
    picture = np.zeros((32 * TILE, 32 * TILE, 4))
    for name, (column, row) in atlas_tables.layout().items():
        top = (31 - row) * TILE
        picture[top:top + TILE, column * TILE:(column + 1) * TILE] = bleed(draw(name))
    return picture


def fire():
    """Frames left to right, then down, in a 4 x 4 grid; the first nine are one loop."""
    picture = np.zeros((4 * TILE, 4 * TILE, 4))
    for i in range(16):
        y, x = i // 4 * TILE, i % 4 * TILE
        picture[y:y + TILE, x:x + TILE] = bleed(tiles_plants.flames(5, i % FIRE_FRAMES / FIRE_FRAMES))
    return picture


def water():
    """One tile four times, so that any quarter of the picture is a whole tile."""
    _, border, _ = cells(41, 4, jitter=0.9)
    _, fine, _ = cells(42, 5, jitter=0.9)
    colours = np.array([rgb(c) for c in ("2f6fd0", "3579da", "3d86e2", "4b97ea", "66aef2", "93cdf9")])
    level = 0.42 + (clouds(43, 3, 2) - 0.5) * 0.5 + 0.3 * (border < 0.55) + 0.14 * (fine < 0.4)
    tile = np.dstack([paint(colours, even(level, 2.5, 1), 1), np.full((TILE, TILE), 180.0) + 12 * (border < 0.55)])
    return np.tile(tile, (2, 2, 1))


def lava():
    _, border, number = cells(51, 4, jitter=0.95)
    tone = np.random.default_rng(5).random(16)
    colours = np.array([rgb(c) for c in ("b9300f", "d84a12", "ee6a17", "f98e22", "ffb436", "ffdb62", "fff2a4")])
    level = 0.66 - np.clip(border, 0, 4) * 0.13 + (tone[number] - 0.5) * 0.22 + (clouds(52, 4, 2) - 0.5) * 0.3
    return np.tile(paint(colours, even(level, 3, 1), 1), (2, 2, 1))


def main():
    atlas_tables.main()
    save(atlas(), FOLDER + "Blocks.png")
    save(fire(), FOLDER + "Fire.png")
    save(water(), FOLDER + "Water.png")
    save(lava(), FOLDER + "Lava.png")


if __name__ == "__main__":
    main()
