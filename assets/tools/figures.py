"""Puts the game's own models, posed, into the scenes of scenery.py, where they take light and cast shadows."""
import json

import numpy as np
from PIL import Image

from scenery import ASSETS, F, FAR, Tracer

CREATURES = "StreamingAssets/entities/"
GROUP = 48  # triangles that share a bounding ball


def load(path):
    return json.loads((ASSETS / path).read_text())


def placed(at=(0, 0, 0), turn=(0, 0, 0), scale=1):
    """As the game turns things: about z, then x, then y."""
    (sx, sy, sz), (cx, cy, cz) = np.sin(np.radians(turn)), np.cos(np.radians(turn))
    matrix = np.eye(4)
    matrix[:3, :3] = (np.array([[cy, 0, sy], [0, 1, 0], [-sy, 0, cy]]) @ np.array([[1, 0, 0], [0, cx, -sx], [0, sx, cx]])
                      @ np.array([[cz, -sz, 0], [sz, cz, 0], [0, 0, 1]])) * scale
    matrix[:3, 3] = at
    return matrix


def component(node, kind):
    return next((found for found in node.get("components", []) if found["type"] == kind), {})


class Part:
    """Triangles in the scene's space, with one picture."""

    def __init__(self, mesh, points, picture, tint=(1, 1, 1, 1), glows=False):
        corners = np.reshape(mesh["triangles"][0], (-1, 3))
        self.corners, self.uv = points[corners, :3], np.reshape(mesh["uv"], (-1, 2))[corners]
        self.picture = (np.asarray(Image.open(ASSETS / (picture + ".png")).convert("RGBA"), F) / 255 * tint) ** 2.2
        self.glows = glows


class Figure:
    """A template with its feet at `at`; further arguments turn the bones that they name."""

    def __init__(self, template, at, yaw, root="", **pose):
        self.bones, self.parts = {}, []
        figure = load(root + template + ".json")
        for child in figure["children"]:
            self.pose(child, placed(at, (0, yaw, 0)), pose)
        for child in figure["children"]:
            renderer = component(child, "SkinnedMeshRenderer")
            if renderer.get("enabled", bool(renderer)):
                self.dress(child["name"], renderer, root)

    def pose(self, node, parent, pose):
        at = component(node, "Transform").get("position", (0, 0, 0))
        self.bones[node["name"]] = parent @ placed(at, pose.get(node["name"], (0, 0, 0)))
        for child in node.get("children", []):
            self.pose(child, self.bones[node["name"]], pose)

    def dress(self, name, renderer, root):
        mesh, material = load(root + renderer["mesh"] + ".mesh"), load(root + renderer["materials"][0] + ".material")["values"]
        moves = np.array([self.bones[bone] @ np.reshape(bind, (4, 4)).T for bone, bind in zip(renderer["bones"], mesh["bindPoses"])])
        blend = np.einsum("vb,vbij->vij", np.reshape(mesh["weights"], (-1, 4)), moves[np.reshape(mesh["bones"], (-1, 4))])
        points = np.einsum("vij,vj->vi", blend, homogeneous(mesh))
        self.parts.append(Part(mesh, points, root + material["_MainTex"], material.get("_Color2", (1, 1, 1, 1)), name == "Lights"))

    def holding(self, tool, material, turn=(0, 0, -140)):
        mesh = load(f"Models/{tool}.mesh")
        points = homogeneous(mesh) @ (self.bones["ForearmR"] @ placed((0, -0.29, 0), turn, 2.4)).T
        self.parts.append(Part(mesh, points, load(f"Materials/Tools/{material}.material")["values"]["_MainTex"]))
        return self


def homogeneous(mesh):
    return np.pad(np.reshape(mesh["vertices"], (-1, 3)), ((0, 0), (0, 1)), constant_values=1)


def creature(kind, at, yaw, **pose):
    return Figure(f"Entities/{kind}/Skarn{kind}", at, yaw, CREATURES, **pose)


class Stage(Tracer):
    """A scene with figures. Their triangles are told as axes beyond the three of the blocks."""

    def __init__(self, scene, light, figures):
        self.glowing = scene.id("!glowstone")
        super().__init__(scene, light)
        self.groups, self.facing = [], list(np.zeros((3, 3)))
        for part in (part for figure in figures for part in figure.parts):
            for first in range(0, len(part.corners), GROUP):
                self.add(part, part.corners[first:first + GROUP], part.uv[first:first + GROUP])
        self.facing = np.array(self.facing, F)

    def add(self, part, corners, uv):
        middle = corners.mean((0, 1))
        triangles = []
        for (a, b, c), places in zip(corners, uv):
            normal = np.cross(b - a, c - a)
            if np.linalg.norm(normal) > 1e-9:
                normal /= np.linalg.norm(normal)
                triangles.append((len(self.facing), a, np.linalg.inv([b - a, c - a, normal]), places))
                self.facing.append(normal)
        self.groups.append((part, middle, np.linalg.norm(corners - middle, axis=2).max(), triangles))

    def cast_at_figures(self, starts, rays, distance, kinds, axes, colours):
        """Writes what is nearer than `distance` into the arrays."""
        for part, middle, radius, triangles in self.groups:
            way = middle.astype(F) - starts
            along = np.einsum("ij,ij->i", way, rays)
            near = np.flatnonzero((np.einsum("ij,ij->i", way, way) - along ** 2 < radius ** 2 + 0.01) & (along > -radius))
            start, ray = starts[near].astype(float), rays[near].astype(float)
            for number, corner, into, uv in triangles if len(near) else ():
                origin, step = (start - corner) @ into, ray @ into
                length = -origin[:, 2] / np.where(step[:, 2] == 0, 1e-9, step[:, 2])
                u, v = (origin + step * length[:, None])[:, :2].T
                hit = np.flatnonzero((length > 0) & (length < distance[near]) & (u >= 0) & (v >= 0) & (u + v <= 1))
                x, y = (uv[0] + u[hit, None] * (uv[1] - uv[0]) + v[hit, None] * (uv[2] - uv[0])).T
                rows, columns = part.picture.shape[:2]
                found = part.picture[((1 - y) * rows).astype(int) % rows, (x * columns).astype(int) % columns]
                hit, found = hit[found[:, 3] > 0.2], found[found[:, 3] > 0.2]
                distance[near[hit]], axes[near[hit]], colours[near[hit]] = length[hit], number, found[:, :3]
                kinds[near[hit]] = self.glowing if part.glows else 0

    def cast(self, starts, rays):
        hits = super().cast(starts, rays)
        self.cast_at_figures(starts, rays, *hits)
        return hits

    def normals(self, rays, axes):
        return np.where(axes[:, None] < 3, super().normals(rays, np.minimum(axes, 2)), self.facing[axes])

    def outline(self, eye, rays):
        """Where figures are seen, as a grey picture."""
        flat = rays.reshape(-1, 3)
        starts = np.broadcast_to(np.array(eye, F), flat.shape)
        count = len(flat)
        distance, axes = np.full(count, FAR, F), np.zeros(count, int)
        self.cast_at_figures(starts, flat, distance, np.zeros(count, int), axes, np.zeros((count, 3), F))
        met = np.flatnonzero(axes)
        seen = np.zeros(count, np.uint8)
        dry = starts[met, 1] + flat[met, 1] * distance[met] > (self.scene.sea or 0)
        seen[met] = 255 * (dry & (super().cast(starts[met], flat[met])[0] > distance[met]))
        return Image.fromarray(seen.reshape(rays.shape[:2]))
