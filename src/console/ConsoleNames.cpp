/*
 * Fills the two tables of names by which commands and hints know blocks and enchantments, all in
 * the constructor. Names come from the localization controller and go through ConsoleWords::Plain,
 * so that they can be typed.
 */
#include "console/ConsoleNames.h"

#include <algorithm>

#include "console/ConsoleWords.h"
#include "frame/texts/ILocalizationController.h"
#include "shared/util/EnumNames.h"
#include "world/blocks/BlockSet.h"

namespace Vantor::Cubora {

namespace {

// Parts and passing states of other blocks, and what only works when it is placed by hand.
bool IsBeyondCommands(ItemId id) {
    using enum ItemId;
    constexpr ItemId Internal[] = {Bed,       Piston_Head,           Burning_Furnace,  Wooden_door, Wall_Sign,
                                   Iron_Door, Glowing_Redstone_Ore,  Portal,           Furniture,   GiftBox,
                                   Void,      Mesh_Builder_Reserved, Piston_Extension, Cake_Block};
    // The search for "Redstone" is case-sensitive and covers whole families without listing them.
    return std::ranges::count(Internal, id) || NameOf(id).find("Redstone") != std::string_view::npos;
}

}  // namespace

ConsoleNames::ConsoleNames(const ILocalizationController& texts) {
    // An int, as a uint8_t would wrap from 255 to 0 and the loop would never end.
    for (int value = 0; value <= UINT8_MAX; value++) {
        const auto id = static_cast<ItemId>(value);
        if (NameOf(id).empty() || IsBeyondCommands(id)) continue;
        // Equal names are dropped only within one kind. If two kinds share a name, a search from
        // the front finds the lower id.
        const auto first = std::ssize(Blocks);
        for (int decor = 0; decor <= BlockSet::GetBlock(id, 0).MaxDecorId(); decor++) {
            std::string name = ConsoleWords::Plain(texts.GetDescription(id, uint8_t(decor), true));
            if (std::ranges::find(Blocks.begin() + first, Blocks.end(), name, &BlockName::Name) == Blocks.end())
                Blocks.push_back({std::move(name), id, uint8_t(decor)});
        }
    }
    for (EnchantmentType type : ValuesOf<EnchantmentType>()) {
        if (type == EnchantmentType::None) continue;
        // Each enchantment but None needs a UIElement of the same name, as value() throws on an
        // empty optional.
        const UIElement key = ParseEnum<UIElement>(NameOf(type)).value();
        Enchants.push_back({ConsoleWords::Plain(texts.GetDescription(key, true)), type});
    }
}

}  // namespace Vantor::Cubora
