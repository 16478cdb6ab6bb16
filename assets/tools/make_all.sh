#!/usr/bin/env bash
# Remakes every picture, model, sound and table under assets/, and installs what that needs.
set -euo pipefail
cd "$(dirname "$0")"
../../cmake/install_packages.sh "$PWD/packages.txt"

# In this order: later ones use what earlier ones made.
scripts=(
    draw_blocks.py
    paintings.py
    draw_icons.py
    draw_extras.py
    draw_glint.py
    draw_ui.py
    draw_menu.py
    draw_rewards.py
    draw_hud.py
    draw_quests.py
    draw_minigames.py
    draw_tutorial.py
    draw_sleep.py
    draw_blueprints.py
    lead_knot.py
    make_materials.py
    draw_containers.py
    draw_beacon.py
    draw_flags.py
    make_particles.py
    make_sky.py
    make_tools.py
    make_furniture.py
    make_houses.py
    make_models.py
    draw_comic.py
    make_sounds.py
    check_sounds.py
    entity_settings.py
    item_texts.py
    translate.py
    bundle_manifest.py
)
for script in "${scripts[@]}"; do
    echo "$script"
    /usr/bin/python3 "$script"
done
