"""The player's camera with the flames before it, and the cursor around a block."""
import numpy as np

from make_tools import Mesh, sides
from modelling import write
from pixels import save
from rigs import drawn, node

CORNERS = ((0, 0), (0, 1), (1, 1), (1, 0))


def plain(mesh):
    return {key: mesh.data[key] for key in ("vertices", "uv", "triangles")}


def flames():
    """A row along the picture's lower edge; the game shifts it far to the right and stretches it."""
    mesh, width = Mesh(), 0.04
    for i in range(-4, 4):
        left, top = -0.37 + i * width, 0.24 + 0.05 * abs(i + 0.5)
        mesh.quad([(left + u * width, -0.28 + v * (top + 0.28), 0) for u, v in CORNERS],
                  [(0.005 + 0.24 * (u ^ i % 2), 0.02 + 0.96 * v) for u, v in CORNERS], 255)
    write("Player/Flames.mesh", plain(mesh))


def cursor():
    cube = Mesh()
    for corners, _ in sides((-0.5,) * 3, (0.5,) * 3):
        cube.quad(corners, [(0.002 + 0.996 * u, 0.002 + 0.996 * v) for u, v in CORNERS], 255)
    write("Player/Cursor/Cube.mesh", plain(cube))
    # A dark line with a light one inside, so that it shows on snow and in a cave.
    frame = np.zeros((64, 64, 4))
    for inset, colour in enumerate(((18, 16, 24, 220), (255, 255, 255, 110), (255, 255, 255, 22))):
        frame[inset:64 - inset, inset:64 - inset] = colour
    save(frame, "Player/Cursor/Frame.png")
    write("Player/Cursor/Frame.material", {"shader": "Sprite", "values": {"_MainTex": "Player/Cursor/Frame"}})
    write("Player/Cursor/Cracks.material", {"shader": "ShadowFast", "scale": [1 / 32, 1 / 32],
                                            "values": {"_MainTex": "Art/Ironholm/MaterialTextures/Blocks"}})
    write("Player/CubeCursor.json", {"active": False, **node(
        "CubeCursor", drawn("Player/Cursor/Cube", "Player/Cursor/Frame", True),
        {"type": "CubeCursor", "MeshRenderer": ".", "CubeCursorMaterial": "Player/Cursor/Frame",
         "BreakCursorMaterial": "Player/Cursor/Cracks"})})


def camera():
    world = ["all", "-UI", "-NonBluredUI", "-BlueprintPreview"]
    controller = {"type": "CameraController", "MainCamera": "MainCamera", "PlayerCamera": "PlayerCamera", "Fire": "Fire",
                  "ScreenshotCamera": ".", "RoofCollider": ".", "BlueprintPreviewController": "BlueprintPreview",
                  "BobbingSpeed": 7.5, "BobbingAmountFactor": 0.02,
                  "VerticalBobbing": 2.2, "FpsMask": world + ["-Player"], "TpsMask": world + ["-Hand"],
                  "CinemaMask": world + ["-Player", "-Hand"]}
    shots = {"type": "ScreenshotCamera", "ScreenshotLayers": ["Default", "Entity", "Cloud", "Ground"], "ScreenshotCamera": "MainCamera"}
    fire = {**node("Fire", drawn("Player/Flames", "Materials/Blocks/ChunkletFire")), "layer": "Hand"}
    write("Player/Camera.json", node("Camera", controller, shots, {"type": "BoxCollider"}, children=[
        node("MainCamera", {"type": "Camera", "main": True, "background": "#7FB8D8", "far": 1000}, children=[fire]),
        node("PlayerCamera", {"type": "Camera", "enabled": False, "mask": ["Player"]}),
        {"name": "BlueprintPreview", "template": "Templates/BlueprintPreview"}]))
    write("WaypointController.json", node("WaypointController", {"type": "WaypointController", "MaxRotationSpeed": 400, "RotationInertia": 0.4}))


flames()
cursor()
camera()
