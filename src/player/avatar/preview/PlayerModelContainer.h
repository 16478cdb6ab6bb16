#pragma once

#include "engine/graphics/Renderer.h"

namespace Vantor::Cubora {

class SkinMapValue;

// Names the parts of a player's figure that a preview dresses.
class PlayerModelContainer : public Engine::Component {
public:
    Engine::Ref<Engine::Renderer> ArmorBoots, ArmorChest, ArmorHelmet, ArmorPants, ArmorShield, Body, Hair;
    // Worn with the first skin only; the others have theirs painted on.
    std::vector<Engine::Ref<Engine::Renderer>> Clothes;

    void Wear(const SkinMapValue& skin);

    void Fields(Engine::FieldList& fields) override {
        fields("armorBoots", ArmorBoots)("armorChest", ArmorChest)("armorHelmet", ArmorHelmet);
        fields("armorPants", ArmorPants)("armorShield", ArmorShield)("body", Body)("hair", Hair)("clothes", Clothes);
    }
};

}  // namespace Vantor::Cubora
