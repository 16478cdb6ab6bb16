#pragma once

#include <optional>

#include "engine/core/Component.h"
#include "shared/types/EnchantmentTableRecords.h"

namespace Engine {
class Image;
class Text;
class Toggle;
}  // namespace Engine

namespace Vantor::Cubora {

// One offer of an enchanting table, which the player may choose.
class EnchantItemViewer : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;

    // The first enchantment, and a hint where there are more.
    static std::string GetEnchantName(const Orbweave::EnchantRecord& enchant);

    // Both switch it off.
    void Init(const Orbweave::EnchantRecord& enchant, int lapisCost, bool isAffordable);
    void Remove();
    const std::optional<Orbweave::EnchantRecord>& Enchant() const { return _enchant; }
    Engine::Toggle& Toggle() const;

private:
    Engine::Ref<Engine::Text> _name, _level, _cost;
    Engine::Ref<Engine::Image> _costIcon;
    Engine::Ref<Engine::Toggle> _toggle;
    std::optional<Orbweave::EnchantRecord> _enchant;
};

}  // namespace Vantor::Cubora
