"""The objects of templates, written as nested calls; and the things that a hand may hold, for body and arms alike."""
from modelling import _keys

GEAR = "Player/Gear/"


def node(name, *components, at=(0, 0, 0), turn=(0, 0, 0), scale=1, children=()):
    scale = list(scale) if isinstance(scale, tuple) else [scale] * 3
    place = {"type": "Transform", "position": list(at), "rotation": list(turn), "scale": scale}
    return {"name": name, "components": [place, *components], "children": list(children)}


def drawn(mesh, material, enabled=False, bones=None):
    kind = {"type": "SkinnedMeshRenderer", "bones": bones} if bones else {"type": "MeshRenderer"}
    return {**kind, "mesh": mesh, "materials": [material], "enabled": enabled}


def gear(name, **more):
    return drawn(GEAR + name, GEAR + "Gear", **more)


def find(tree, name):
    if tree.get("name") == name:
        return tree
    return next(filter(None, (find(child, name) for child in tree.get("children", ()))), None)


def on_layer(tree, layer):
    return {**tree, "layer": layer, "children": [on_layer(child, layer) for child in tree.get("children", ())]}


def place(x=0, y=0, z=0):
    """A curve of positions in blocks, told like `turn`."""
    return lambda bones, bone: {"position": _keys(x, y, z)}


def curves(**moves):
    return [{"path": path, **move(None, path)} for path, both in moves.items()
            for move in (both if isinstance(both, list) else [both])]


def rocket(name, **pose):
    return node(name, drawn("Models/Rocket", "Materials/Tools/Rocket"), **pose)


def bow(**pose):
    """It shoots towards -z. The game takes its second child for the string."""
    string = node("String", at=(0, 0, 0.2), children=[node("NockedArrow", gear("Arrow"))])
    return node("Bow", gear("Bow", bones=["Limbs", "String"]), children=[node("Limbs"), string], **pose)


DRAW = place(z=[0.2, 0.52])


def crossbow(**pose):
    """It shoots towards z."""
    controller = {"type": "CrossbowController", "Crossbow": ".", "Arrow": "Bolt", "Rocket": "LoadedRocket", "Animator": "."}
    return node("Crossbow", gear("Crossbow", bones=["Stock", "Cord"]), controller,
                {"type": "Animator", "controller": GEAR + "Crossbow"}, **pose,
                children=[node("Stock"), node("Cord", at=(0, 0.125, 0.3125)),
                          node("Bolt", gear("Arrow"), at=(0, 0.15, 0.03), turn=(0, 180, 0), scale=0.8),
                          rocket("LoadedRocket", at=(0, 0.16, 0.2), turn=(90, 0, 0))])


def held_item():
    """Takes the shape of what is held; a torch has its flame there."""
    flame = node("Flame", {"type": "ParticleInHandManager"}, at=(0.25, 0.6, 0), scale=3.5)
    return node("Item", {"type": "MeshRenderer"}, children=[flame])


def left_hand_loads(turn):
    return [node("LeftArrow", gear("Arrow"), turn=turn, scale=0.8), rocket("LeftRocket", turn=(turn[0] - 90, *turn[1:]))]


def hand_fields(holder):
    return {"HandItemHolder": holder, "BlockMaterial": GEAR + "Block", "TransparentBlockMaterial": GEAR + "ClearBlock",
            "Bow": "Bow", "Arrow": "NockedArrow", "Crossbow": "Crossbow", "ArrowLeftHand": "LeftArrow",
            "RocketLeftHand": "LeftRocket", "ShieldLeft": "Shield"}
