"""Writes the materials of the block textures, one row each, to Materials/Blocks, and the set that holds them.

The order of a family is that of the render layers. What a material shows follows its name, so that another set of
textures finds its place: see `texture_of`.
"""
import json
from pathlib import Path

ASSETS = Path(__file__).resolve().parent.parent
FOLDER = ASSETS / "Materials" / "Blocks"
TEXTURES = "Art/Ironholm/MaterialTextures/"
GHOST = {"_Color": [0.45, 0.75, 1, 0.62]}

# name, shader, values
CHUNKLET = [
    ("BlocksTexture", "Blocks", {}),
    ("ChunkletStillWater", "Water", {}),
    ("ChunkletWater", "WaterFlowing", {}),
    ("ChunkletFire", "Fire", {}),
    ("ChunkletPainting", "Blocks", {}),
    ("ChunkletStillLava", "Lava", {}),
    ("ChunkletLava", "LavaFlowing", {}),
    ("BlocksTextureTransparent", "BlocksTransparent", {}),
    ("BlueprintBlocks", "Blueprint", GHOST),
    ("BlocksTextureLeaves", "BlocksFoliage", {}),
    ("ChunkletBlueprintWater", "BlueprintLiquid", GHOST),
    ("ChunkletBlueprintLava", "BlueprintLiquid", GHOST),
    ("ChunkletBlueprintPainting", "Blueprint", GHOST),
    ("ChunkletBlueprintFire", "BlueprintFire", GHOST),
]
LAYERS = ["Blocks", "StillWater", "Water", "Fire", "Painting", "StillLava", "Lava", "BlocksTransparent", "Blocks", "Leaves",
          "Water", "Lava", "Painting", "Fire"]
OWN = ("Blocks", "Leaves", "BlocksTransparent")  # these show the block atlas


def preview(kind, blocks, shader_of):
    """A family that is seen by itself, in light that doesn't follow the day."""
    rows = []
    for layer in LAYERS:
        own = layer in OWN
        name = f"{blocks}{layer}" if own else f"{kind}Preview{layer}"
        if name not in (row[0] for row in rows):
            rows.append((name, shader_of(layer), {}))
    return rows


def blueprint_shader(layer):
    return "BlueprintFire" if layer == "Fire" else "BlueprintPreview"


def furniture_shader(layer):
    return {"Fire": "Fire", "BlocksTransparent": "HandItemTransparent", "Water": "HandItemTransparent",
            "StillWater": "HandItemTransparent"}.get(layer, "HandItem")


def texture_of(name):
    if any(part in name for part in ("BlueprintBlocks", "BlueprintPreviewCamera", "BlocksTexture")):
        return "Blocks"
    return next(texture for texture in ("Water", "Lava", "Painting", "Fire") if texture in name)


def write_set(families):
    """The built-in set, with a material for each render layer."""
    fields = {"type": "BlockTextureMaterials", "Id": "0", "Name": "Default", "BlockTexture": TEXTURES + "Blocks"}
    fields |= {name: TEXTURES + name for name in ("Water", "Lava", "Painting", "Fire")}
    lines = [f'   "{name}": [\n' + ",\n".join(f'    {{"HighMaterial": "Materials/Blocks/{row}"}}' for row in rows) + "]"
             for name, rows in families.items()]
    head = json.dumps(fields)[:-1]
    path = ASSETS / TEXTURES / "BlockTextureMaterialsDefault.json"
    path.write_text('{"components": [\n  ' + head + ",\n" + ",\n".join(lines) + "\n  }]}\n")


def main():
    FOLDER.mkdir(parents=True, exist_ok=True)
    blueprint = preview("Blueprint", "BlueprintPreviewCamera", blueprint_shader)
    furniture = preview("Furniture", "BlocksTextureFurniture", furniture_shader)

    def by_layer(kind, blocks):
        return [f"{blocks}{layer}" if layer in OWN else f"{kind}Preview{layer}" for layer in LAYERS]

    write_set({"Chunklet": [row[0] for row in CHUNKLET],
               "BlueprintPreview": by_layer("Blueprint", "BlueprintPreviewCamera"),
               "FurniturePreview": by_layer("Furniture", "BlocksTextureFurniture")})
    for name, shader, values in CHUNKLET + blueprint + furniture:
        material = {"shader": shader, "values": {"_MainTex": TEXTURES + texture_of(name)} | values}
        if texture_of(name) == "Fire":
            material["scale"] = [1, 0.25]  # meshes know a strip of frames; the picture has four of them
        (FOLDER / f"{name}.material").write_text(json.dumps(material) + "\n")


if __name__ == "__main__":
    main()
