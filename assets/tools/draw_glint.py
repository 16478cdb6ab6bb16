"""Draws the sheen that wanders over enchanted things."""
import numpy as np

from pixels import clouds, rgb, save

SIZE = 64


def glint():
    """Two slanted bands of violet light on black, which repeat without a seam."""
    y, x = np.mgrid[0:SIZE, 0:SIZE]
    wave = (x + y + 10 * (clouds(71, 4, 2, SIZE) - 0.5)) / SIZE * 2 * np.pi
    light = np.clip(np.cos(wave) * 0.7 + np.cos(2 * wave + 1) * 0.4, 0, 1) ** 2
    steps = np.round(light * 6) / 6
    return np.dstack([steps[..., None] * rgb("9a4dff"), np.full((SIZE, SIZE), 255.0)])


if __name__ == "__main__":
    save(glint(), "Art/Glint.png")
