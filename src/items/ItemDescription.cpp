/*
 * Builds the describing text of an item. GetDescription starts from the item's kind or own name
 * and appends enchantments, potion strength and duration, and, for rockets, the type that the
 * decor stands for. The helpers return plain strings, empty where there is nothing to tell, so the
 * parts can simply be joined in order; a part that needs a new line brings its own line break. One
 * Texts value carries the localization and the fallback choice through them.
 */
#include <fmt/format.h>

#include <algorithm>

#include "engine/core/Object.h"
#include "entities/catalogue/Rocket.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/ILocalizationController.h"
#include "items/Item.h"
#include "items/ItemSet.h"
#include "items/PotionSet.h"
#include "shared/util/EnumNames.h"
#include "world/blocks/BlockMeaning.h"
#include "world/blocks/BlockSet.h"

namespace Vantor::Cubora {

namespace {

using Details = Item::CustomItemDescriptionType;

constexpr int TicksPerSecond = 20, TicksPerMinute = 60 * TicksPerSecond;

// Texts in the chosen language.
struct Texts {
    const ILocalizationController& Localization;
    bool UseEnglishFallback;

    std::string Of(UIElement element) const { return Localization.GetDescription(element, UseEnglishFallback); }
    std::string Of(ItemId id, uint8_t decor) const {
        return Localization.GetDescription(id, decor, UseEnglishFallback);
    }
    // Some texts have the name of what they describe.
    std::string Named(const std::string& name) const {
        // A name without a matching UIElement gives the text of UIElement::None instead of
        // failing.
        return Of(ParseEnum<UIElement>(name).value_or(UIElement::None));
    }
};

std::string DescribeKind(const Item& item, const Texts& texts) {
    // An item's own name wins over the furniture and slope texts below.
    if (!item.ItemName.empty()) return item.ItemName;
    if (item.ItemId == ItemId::Furniture) {
        // A piece that is gone is just called furniture.
        ItemSet::Template piece = ItemSet::GetItem(item.ItemId, item.DecorId);
        return piece ? piece->ItemName : texts.Of(item.ItemId, 0);
    }
    ItemId id = item.ItemId;
    uint8_t decor = item.DecorId;
    bool isSlope = item.BlockDataBlock().BlockType() == BlockType::Slope;
    if (isSlope) id = Helper::ConvertSlopeIdToDefaultId(id, decor);
    std::string name = texts.Of(id, decor);
    return isSlope ? fmt::format("{0} ({1})", name, texts.Of(UIElement::Slope)) : name;
}

// Up to three to a line.
std::string DescribeEnchantments(const std::vector<EnchantElement>& enchantments, bool onlyFirst, const Texts& texts) {
    std::string text;
    // Half the count, held between 1 and 3: up to three enchantments stand one to a line, four or
    // five in twos, six or more in threes. With five, breaks come before indices 0, 2 and 4.
    size_t perLine = std::clamp<size_t>(enchantments.size() / 2, 1, 3);
    for (size_t i = 0; i < enchantments.size(); ++i) {
        if (i % perLine == 0) text += "\n";
        text += fmt::format("{0} {1}", texts.Named(ToString(enchantments[i].EnchantmentType)), enchantments[i].Level);
        if (onlyFirst) break;
        if (perLine > 1 && i + 1 < enchantments.size()) text += ", ";
    }
    return text;
}

std::string DescribePotion(const Item& item, bool hideDuration, const Texts& texts) {
    const PotionProperties& potion = item.ItemProperties.Potion;
    if (potion.PotionType == PotionType::None || potion.PotionType == PotionType::WaterBottle ||
        potion.PotionType == PotionType::Experience)
        return "";
    std::string text = potion.Lvl == 2 ? " 2" : "";
    if (!hideDuration) text += "\n";
    auto effect = PotionSet::GetPotion(potion.PotionType, potion.Lvl, item.ItemId == ItemId::Arrow);
    // Tested before the hidden duration, so a missing effect is reported in both modes.
    if (!effect) return text + "\nDoesn't present in potion set";
    if (hideDuration) return text;
    int64_t ticks = effect->Duration();
    if (ticks < 1) return text + texts.Of(UIElement::Instant);
    // 1800 ticks give 1800 / 1200 = 1 minute and 600 / 20 = 30 seconds, so (1:30); seconds are
    // padded to two digits.
    return text + fmt::format("({0}:{1:02})", ticks / TicksPerMinute, ticks % TicksPerMinute / TicksPerSecond);
}

}  // namespace

std::string Item::GetDescription(Details details, bool useEnglishFallback) const {
    Texts texts{*IServiceLocator::Current().LocalizationController(), useEnglishFallback};
    std::string text = DescribeKind(*this, texts);
    text += DescribeEnchantments(ItemProperties.Enchantment.Enchantments, details == Details::OneEnchantsInDescription,
                                 texts);
    text += DescribePotion(*this, details == Details::HidePotionDuration, texts);
    if (ItemId == Orbweave::ItemId::Rocket) text += " " + texts.Named(Orbweave::ToString(Rocket::DecorToType(DecorId)));
    return text;
}

}  // namespace Vantor::Cubora
