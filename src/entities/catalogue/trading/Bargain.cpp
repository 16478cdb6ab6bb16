/*
 * Draws the concrete stacks of one trade offer from its base ranges, and tells whether an item is
 * among those asked for. Generate settles what the player gets first, because the level of a drawn
 * enchanted book decides the emerald price on the other side. IsContributeItem looks only at the
 * last draw, so it finds nothing before the first Generate.
 */
#include "entities/catalogue/trading/Bargain.h"

#include <algorithm>
#include <array>

#include "frame/RandomManager.h"
#include "items/EnchantSet.h"
#include "items/Item.h"
#include "shared/util/EnumNames.h"

namespace Vantor::Cubora {

namespace {

// The least and the most emeralds for a book, by the level of its enchantment.
constexpr std::array<std::pair<int, int>, 5> BookPrices{{{5, 19}, {8, 32}, {11, 45}, {14, 58}, {17, 64}}};

std::shared_ptr<Item> DrawStack(const Goods& goods) {
    auto stack = goods.Item->Clone();
    stack->SetStackCount(RandomManager::Next(goods.MinCount, goods.MaxCount + 1));
    return stack;
}

// Returns the level.
int EnchantBook(Item& book) {
    static const std::vector<EnchantmentType> types = ValuesOf<EnchantmentType>();
    // The draw starts at 1, so the first value of the enum is left out.
    const EnchantmentType type = types[RandomManager::Next(1, int(types.size()))];
    const int level = RandomManager::Next(1, EnchantSet::GetEnchantData(type).MaxLevel + 1);
    EnchantSet::EnchantItem(book, type, level);
    return level;
}

}  // namespace

void Bargain::Generate() {
    const auto obtain = DrawStack(_baseObtain);
    int bookLevel = 0;
    if (_baseObtain.Enchanted && obtain->ItemId == ItemId::Enchanted_Book)
        bookLevel = EnchantBook(*obtain);
    else if (_baseObtain.Enchanted)
        EnchantSet::SetRandomEnchant(*obtain);
    _generatedObtain = obtain;

    _generatedContribute.clear();
    for (Goods goods : _baseContribute) {
        // The loop works on a copy, so the base range survives for the next draw. A book of level
        // 3 costs 11 to 45 emeralds.
        if (bookLevel > 0 && goods.Item->ItemId == ItemId::Emerald)
            std::tie(goods.MinCount, goods.MaxCount) = BookPrices.at(bookLevel - 1);
        _generatedContribute.push_back(DrawStack(goods));
    }
}

bool Bargain::IsContributeItem(const Item& item) const {
    return std::ranges::any_of(_generatedContribute, [&](const Stack& asked) { return item.IsSameItem(*asked); });
}

}  // namespace Vantor::Cubora
