"""Draws a model at rest into a picture, for menus."""
import numpy as np
from PIL import Image

from pixels import ASSETS


def portrait(layers, size=(256, 384), yaw=-24, pitch=8):
    """`layers`: each a mesh, the path of its picture and a tint."""
    width, height = 2 * size[0], 2 * size[1]
    picture, depth = np.zeros((height, width, 4)), np.full((height, width), -np.inf)
    a, b = np.radians(yaw), np.radians(pitch)
    view = (np.array([[1, 0, 0], [0, np.cos(b), -np.sin(b)], [0, np.sin(b), np.cos(b)]])
            @ np.array([[-np.cos(a), 0, -np.sin(a)], [0, 1, 0], [-np.sin(a), 0, np.cos(a)]]))
    scale = height / 2.12
    for mesh, path, tint in layers:
        texture = np.array(Image.open(ASSETS / (path + ".png")).convert("RGBA"), float) * (*tint, 1)
        points = np.reshape(mesh["vertices"], (-1, 3)) @ view.T * (scale, -scale, 1) + (width / 2, height * 0.955, 0)
        for corners, uv in zip(points.reshape(-1, 4, 3), np.reshape(mesh["uv"], (-1, 4, 2))):
            _face(picture, depth, corners, uv, texture)
    return np.array(Image.fromarray(picture.astype(np.uint8)).convert("RGBa").reduce(2).convert("RGBA"))


def _face(picture, depth, corners, uv, texture):
    edges = np.array([corners[1] - corners[0], corners[3] - corners[0]])
    if abs(np.linalg.det(edges[:, :2])) < 1e-6:
        return
    low = np.maximum(corners.min(0)[:2].astype(int), 0)
    high = np.minimum(corners.max(0)[:2].astype(int) + 1, depth.shape[::-1])
    y, x = np.mgrid[low[1]:high[1], low[0]:high[0]]
    along = (np.stack([x, y], -1) + 0.5 - corners[0, :2]) @ np.linalg.inv(edges[:, :2])
    z = corners[0, 2] + along @ edges[:, 2]
    seen = ((along >= 0) & (along <= 1)).all(-1) & (z > depth[y, x])
    u, v = (uv[0] + along[seen] @ np.array([uv[1] - uv[0], uv[3] - uv[0]])).T
    picture[y[seen], x[seen]] = texture[((1 - v) * len(texture)).astype(int), (u * len(texture)).astype(int)]
    depth[y[seen], x[seen]] = z[seen]
