/*
 * Works out the three offers of an enchanting table. CountBookshelves surveys the surroundings,
 * GetLevels turns that count and a seed into levels, and Draw fills an offer for each level with
 * random enchantments. The levels repeat for a seed, while the enchantments come from
 * RandomManager. MakeSelector boils an item and its shelf count down to a record that
 * HaveSameSelector can compare.
 */
#include "tileentities/parts/EnchantOffers.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <random>

#include "frame/RandomManager.h"
#include "items/EnchantSet.h"
#include "items/Item.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

constexpr int ShelfDistance = 2;

// Of the cell and the one above it.
int CountInPillar(IWorld& world, Vector3i foot, ItemId id) {
    return (world.GetBlockData(foot).ItemId() == id) + (world.GetBlockData(foot + Vector3i::Up).ItemId() == id);
}

// What the item can get at this power, and no offer so far has; the last offer is the one being drawn.
std::vector<EnchantElement> CandidatesFor(const Item& item, int power, const std::vector<EnchantRecord>& offers) {
    std::vector<EnchantElement> candidates = EnchantSet::GetPosibleEnchants(item, power, false);
    // Drops what equals an enchantment in any offer, what the last offer already has at whatever
    // level, and what clashes with the item's own enchantments. There must be an offer already, as
    // back() is read.
    std::erase_if(candidates, [&](const EnchantElement& candidate) {
        const EnchantmentType type = candidate.EnchantmentType;
        const auto hasIt = [&](const EnchantRecord& offer) {
            return std::ranges::count(offer.Enchantments, candidate) > 0;
        };
        return std::ranges::any_of(offers, hasIt) ||
               std::ranges::count(offers.back().Enchantments, type, &EnchantElement::EnchantmentType) > 0 ||
               !EnchantSet::IsCompatible(item, item.ItemProperties.Enchantment.Enchantments, type);
    });
    return candidates;
}

std::optional<EnchantElement> PickByWeight(const Item& item, const std::vector<EnchantElement>& candidates) {
    const std::vector<EnchantSet::EnchantmentWeight> weights = EnchantSet::GetEnchantmentWeight(item, false);
    std::vector<std::pair<EnchantElement, int>> lots;
    int sum = 0;
    for (const EnchantElement& candidate : candidates) {
        for (const EnchantSet::EnchantmentWeight& row : weights) {
            if (row.EnchantmentType != candidate.EnchantmentType) continue;
            lots.emplace_back(candidate, row.Weight);
            sum += row.Weight;
        }
    }
    // Walks along the lots until the draw falls into one. With weights 10, 5 and 5, a draw of 0.6
    // passes the first (0.5), and the remaining 0.1 lies within the second (0.25).
    float drawn = RandomManager::NextFloat();
    for (const auto& [candidate, weight] : lots) {
        const float probability = static_cast<float>(weight) / static_cast<float>(sum);
        if (drawn < probability) return candidate;
        drawn -= probability;
    }
    // Without lots the loop above has no rounds, so nothing is divided by a sum of 0, and the
    // caller stops filling the offer.
    return {};
}

// Up to 15 % more or less.
int ScatterPower(int power) {
    const float first = RandomManager::NextFloat(), second = RandomManager::NextFloat();
    // Two draws make small shifts likelier than large ones. Power 20 with draws of 0.9 and 0.8
    // becomes 20 * 1.105 = 22.1, so 22.
    const float scattered = (1 + (first + second - 1) * 0.15f) * static_cast<float>(power);
    return std::max(static_cast<int>(std::nearbyint(scattered)), 1);
}

void FillLastOffer(const Item& item, int power, std::vector<EnchantRecord>& offers) {
    while (const auto picked = PickByWeight(item, CandidatesFor(item, power, offers))) {
        offers.back().Enchantments.push_back(*picked);
        // Power 24 gives a chance of 25 / 50 for another enchantment; the next round has power 12
        // and a chance of 13 / 50. A book stops after one.
        const bool goesOn = RandomManager::NextFloat() <= static_cast<float>(power + 1) / 50;
        if (!goesOn || item.ItemId == ItemId::Book) return;
        power /= 2;
    }
}

}  // namespace

int EnchantOffers::CountBookshelves(IWorld& world, Vector3i table) {
    int count = 0;
    for (int x = -ShelfDistance; x <= ShelfDistance; x++) {
        for (int z = -ShelfDistance; z <= ShelfDistance; z++) {
            if (std::max(std::abs(x), std::abs(z)) != ShelfDistance) continue;
            // Between the table and (2, 0) lies (1, 0), which must be air on both levels; (2, 1)
            // has no such cell and counts without a check.
            const bool hasCellHalfway = x % 2 == 0 && z % 2 == 0;
            if (hasCellHalfway && CountInPillar(world, table + Vector3i(x / 2, 0, z / 2), ItemId::Air) < 2) continue;
            count += CountInPillar(world, table + Vector3i(x, 0, z), ItemId::Bookshelf);
        }
    }
    return std::min(count, MostBookshelves);
}

std::array<int, EnchantOffers::Count> EnchantOffers::GetLevels(int32_t seed, int bookshelves) {
    // The C++ standard fixes this generator's sequence but not the results of its distributions,
    // so the plain modulo gives the same levels everywhere. Swapping the two draws below would
    // change them.
    std::mt19937 dice(static_cast<uint32_t>(seed));
    const auto upTo = [&](int most) { return static_cast<int>(dice() % static_cast<uint32_t>(most + 1)); };
    const int luck = 1 + upTo(7);
    const int base = luck + upTo(bookshelves) + bookshelves / 2;
    // With 15 shelves the base is 8 to 30: 8 gives levels 2, 6 and 30, while 30 gives 10, 21 and
    // 30. Without shelves, a base of 1 gives 1 three times.
    return {std::max(base / 3, 1), 2 * base / 3 + 1, std::max(base, 2 * bookshelves)};
}

EnchantmentTableRecords EnchantOffers::MakeSelector(const Item& item, int bookshelves) {
    using Kind = EnchantSet::ItemType;
    // Void stays for armor, swords and tools, which are told apart by type and material; fields
    // not set here keep their defaults.
    EnchantmentTableRecords selector{.BookshelfCount = bookshelves, .ItemId = ItemId::Void};
    const ItemProperties& properties = item.ItemProperties;
    const Kind kind = EnchantSet::GetItemType(item);
    if (item.ItemId == ItemId::Book || kind == Kind::Bow || kind == Kind::Crossbow || kind == Kind::Trident)
        selector.ItemId = item.ItemId;
    if (kind == Kind::Armor) selector.ArmorType = properties.Armor.ArmorType;
    if (kind == Kind::Sword) selector.WeaponType = properties.Weapon.WeaponType;
    if (kind == Kind::Tool) selector.ToolType = properties.Tool.ToolType;
    if (kind == Kind::Armor || kind == Kind::Sword || kind == Kind::Tool)
        selector.ItemMaterial = properties.ItemMaterial();
    return selector;
}

bool EnchantOffers::HaveSameSelector(const EnchantmentTableRecords& a, const EnchantmentTableRecords& b) {
    return a.BookshelfCount == b.BookshelfCount && a.ItemId == b.ItemId && a.ItemMaterial == b.ItemMaterial &&
           a.ArmorType == b.ArmorType && a.ToolType == b.ToolType && a.WeaponType == b.WeaponType;
}

std::vector<EnchantRecord> EnchantOffers::Draw(const Item& item, const std::array<int, Count>& levels) {
    const int enchantability = EnchantSet::GetEnchantability(item);
    if (enchantability < 0) return {};
    // Drawn once and shared by the offers; an enchantability of 10 gives two draws of Next(3) plus
    // 1.
    const int bonus = RandomManager::Next(enchantability / 4 + 1) + RandomManager::Next(enchantability / 4 + 1) + 1;
    std::vector<EnchantRecord> offers;
    for (int level : levels) {
        // The size is read before the offer is added, so the costs are 1, 2 and 3. FillLastOffer
        // then works on this newest entry.
        offers.push_back({.EnchantmentRequiredLevel = level, .EnchantmentCost = static_cast<int>(offers.size()) + 1});
        FillLastOffer(item, ScatterPower(bonus + level), offers);
    }
    return offers;
}

}  // namespace Vantor::Cubora
