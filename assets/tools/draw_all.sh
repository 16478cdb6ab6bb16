#!/bin/sh
# Redraws every picture under assets/. The same scripts always give the same bytes.
set -e
cd "$(dirname "$0")"
for script in draw_blocks.py paintings.py draw_icons.py draw_extras.py lead_knot.py draw_glint.py draw_menu.py make_materials.py make_particles.py make_tools.py make_models.py bundle_manifest.py; do
for script in draw_blocks.py paintings.py draw_icons.py draw_extras.py lead_knot.py draw_glint.py draw_menu.py make_materials.py make_particles.py make_sky.py make_tools.py; do
for script in draw_blocks.py paintings.py draw_icons.py draw_extras.py lead_knot.py draw_glint.py draw_menu.py draw_hud.py make_materials.py make_particles.py make_sky.py make_tools.py; do
    /usr/bin/python3 "$script"
done
