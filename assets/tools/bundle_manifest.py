#!/usr/bin/env python3
"""Lists the bundles of assets/StreamingAssets with a digest of what is in them. Run it after changing one: devices keep
downloaded bundles until their digest changes."""
import hashlib
import json
from pathlib import Path

BUNDLES = Path(__file__).resolve().parent.parent / "StreamingAssets"
ROOT = "AssetBundles"


def digest(folder):
    md5 = hashlib.md5()
    for file in sorted(p for p in folder.rglob("*") if p.is_file()):
        content = file.read_bytes()
        md5.update(f"{file.relative_to(folder).as_posix()}\n{len(content)}\n".encode() + content)
    return md5.hexdigest()


if __name__ == "__main__":
    found = {p.name: digest(p) for p in sorted(BUNDLES.iterdir()) if p.is_dir() and p.name != ROOT}
    (BUNDLES / ROOT).mkdir(exist_ok=True)
    (BUNDLES / ROOT / "assetbundlemanifest.json").write_text(json.dumps(found, indent=2) + "\n")
