#pragma once

#include "shared/types/ItemMaterial.h"
#include "shared/types/ToolType.h"
#include "shared/types/WeaponType.h"

namespace Vantor::Cubora {

using namespace Orbweave;

struct ToolProperties {
    Orbweave::ToolType ToolType = Orbweave::ToolType::None;
};

struct WeaponProperties {
    Orbweave::WeaponType WeaponType = Orbweave::WeaponType::None;
};

// What makes an item a tool, a weapon, food and so on. A record is there when its type isn't None.
class ItemProperties {
public:
    const ToolProperties& Tool() const { return _tool; }
    ToolProperties& Tool() { return _tool; }
    const WeaponProperties& Weapon() const { return _weapon; }
    WeaponProperties& Weapon() { return _weapon; }
    // The tool's, else the weapon's, else the armour's.
    Orbweave::ItemMaterial ItemMaterial() const { return _itemMaterial; }
    void SetItemMaterial(Orbweave::ItemMaterial material) { _itemMaterial = material; }

private:
    ToolProperties _tool;
    WeaponProperties _weapon;
    Orbweave::ItemMaterial _itemMaterial = Orbweave::ItemMaterial::None;
};

}  // namespace Vantor::Cubora
