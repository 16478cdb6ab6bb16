/*
 * Shows one enchanting offer as a line with a toggle: its name, required level and lapis cost.
 * Init fills the line and keeps a copy of the offer for whoever handles the toggle; Remove blanks
 * it but leaves its object active.
 */
#include "ui/stations/EnchantItemViewer.h"

#include <fmt/format.h>

#include "common/ResourceManager.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/Localized.h"
#include "shared/util/EnumNames.h"

namespace Vantor::Cubora {

using namespace Orbweave;

REGISTER_COMPONENT(EnchantItemViewer);

void EnchantItemViewer::Fields(Engine::FieldList& fields) {
    fields("name", _name)("level", _level)("cost", _cost)("costIcon", _costIcon)("toggle", _toggle);
}

Engine::Toggle& EnchantItemViewer::Toggle() const {
    return *_toggle;
}

std::string EnchantItemViewer::GetEnchantName(const EnchantRecord& enchant) {
    // at() throws on an offer without enchantments, so the caller has to sort those out first.
    const EnchantElement& first = enchant.Enchantments.at(0);
    // The type's enum name is looked up among the UI texts; where none matches, only the level
    // shows. A first enchantment of level 3 with another behind it ends in "3, ...?".
    const auto name = ParseEnum<UIElement>(ToString(first.EnchantmentType));
    return fmt::format("{0} {1}{2}", name ? Localized(*name) : "", first.Level,
                       enchant.Enchantments.size() > 1 ? ", ...?" : "");
}

void EnchantItemViewer::Init(const EnchantRecord& enchant, int lapisCost, bool isAffordable) {
    constexpr uint8_t Lapis = 4;
    // Switched off before the offer changes, so a choice doesn't carry over to the next one.
    _toggle->SetOn(false);
    _toggle->SetInteractable(isAffordable);
    _enchant = enchant;
    _name->SetText(GetEnchantName(enchant));
    _level->SetText(fmt::format("{0}: {1}", Localized(UIElement::CostXp), enchant.EnchantmentRequiredLevel));
    _cost->SetText(std::to_string(lapisCost));
    _costIcon->SetSprite(IServiceLocator::Current().ResourceManager()->GetItemIcon(ItemId::Dye, Lapis));
    _costIcon->SetEnabled(true);
}

void EnchantItemViewer::Remove() {
    _toggle->SetOn(false);
    _toggle->SetInteractable(false);
    _enchant.reset();
    for (const auto& text : {_name, _level, _cost}) text->SetText("");
    _costIcon->SetEnabled(false);
}

}  // namespace Vantor::Cubora
