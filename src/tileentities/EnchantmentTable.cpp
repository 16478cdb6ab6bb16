/*
 * Draws enchantment offers for an item laid on the table, and turns the chosen one into an
 * enchanted item. Laying the item down looks up or draws the offers; selecting one lets
 * GetEnchantedItem build a preview, and Enchant hands out that same result after payment. Drawn
 * offers are kept in the player's data, so taking the item out and putting it back doesn't draw
 * anew. Removing the source clears both offers and selection.
 */
#include "tileentities/EnchantmentTable.h"

#include <algorithm>

#include "frame/RandomManager.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "items/CatalogueItems.h"
#include "items/EnchantSet.h"
#include "items/Item.h"
#include "player/IPlayerController.h"
#include "player/IPlayerStats.h"
#include "player/ItemHandling.h"
#include "services/FirebaseAnalyticsController.h"
#include "services/analytics/ReportNames.h"
#include "shared/types/PlayerData.h"
#include "tileentities/parts/EnchantOffers.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

void EnchantmentTable::AddSourceItem(IPlayerController& player, const Item& sourceItem) {
    if (SourceItem()) return;
    _source.Add(&player, sourceItem, 1);
    // Comes after the slot is filled, because the offers are worked out from the source item.
    SetEnchants(player);
}

void EnchantmentTable::TakeSourceItem(IPlayerController& player) {
    _source.GiveBack(player, *_container);
    ClearOffers();
}

void EnchantmentTable::DropItems(IPlayerController& player) {
    Supply.GiveBack(player, *_container);
    TakeSourceItem(player);
}

void EnchantmentTable::ClearOffers() {
    _enchants.clear();
    Deselect();
}

// Finds the offers for the current source, which must be present. A remembered record with the
// same selector is reused with its seed; otherwise a new seed is drawn, and it sets the offers'
// levels together with the number of bookshelves.
void EnchantmentTable::SetEnchants(IPlayerController& player) {
    constexpr int Seeds = 1'000'000;
    const int bookshelves = EnchantOffers::CountBookshelves(*_container->World(), WorldPos());
    EnchantmentTableRecords record = EnchantOffers::MakeSelector(*SourceItem(), bookshelves);
    std::vector<EnchantmentTableRecords>& seen = player.PlayerData()->EnchantmentTables;
    const auto known =
        std::ranges::find_if(seen, [&](const auto& other) { return EnchantOffers::HaveSameSelector(other, record); });
    if (known != seen.end()) {
        record = *known;
    } else {
        record.Seed = RandomManager::Next(Seeds);
        record.Enchants = EnchantOffers::Draw(*SourceItem(), EnchantOffers::GetLevels(record.Seed, bookshelves));
        // An empty draw isn't remembered, so the same item is drawn for again next time.
        if (!record.Enchants.empty()) seen.push_back(record);
    }
    _seed = record.Seed;
    _enchants = std::move(record.Enchants);
    // A save doesn't keep the price in lapis, which follows from the offer's place.
    for (int place = 0; EnchantRecord & offer : _enchants) offer.EnchantmentCost = ++place;
}

bool EnchantmentTable::IsCreative() const {
    return _container->GameData()->WorldData.GameType == GameType::Creative;
}

// Builds a new item and leaves the source in its slot, so it can serve as a preview as well as the
// final result. A book changes its kind, while other items are cloned.
std::shared_ptr<Item> EnchantmentTable::GetEnchantedItem() const {
    if (!SourceItem() || !_selectedEnchant || (!Supply.Stack() && !IsCreative())) return nullptr;
    const std::shared_ptr<Item> result = SourceItem()->ItemId == ItemId::Book
                                             ? Utils::GetItemClone(ItemId::Enchanted_Book, 0, 1)
                                             : SourceItem()->Clone();
    // What the source already carries goes in first; the offer's enchantments are then applied on
    // top.
    result->ItemProperties.Enchantment = SourceItem()->ItemProperties.Enchantment;
    for (const EnchantElement& element : _selectedEnchant->Enchantments)
        EnchantSet::EnchantItem(*result, element.EnchantmentType, element.Level);
    return result;
}

bool EnchantmentTable::Enchant(IPlayerController& player) {
    const std::shared_ptr<Item> result = GetEnchantedItem();
    if (!result) return false;
    // Both prices are copied out now, because DropItems below clears the selection they come from.
    const int levels = IsCreative() ? 0 : _selectedEnchant->EnchantmentRequiredLevel;
    const int lapis = _selectedEnchant->EnchantmentCost;
    if (levels > 0) player.PlayerStats()->PayLevel(levels);
    // Forgets the offers just used, so that a similar item gets a fresh draw. Records with other
    // seeds stay.
    std::erase_if(player.PlayerData()->EnchantmentTables, [this](const auto& record) { return record.Seed == _seed; });

    Supply.UseUp(lapis);
    // Has to be read before DropItems hands the remaining lapis back and empties the slot.
    const bool hasLapisLeft = Supply.Stack() != nullptr;
    // The source has become the result. Left in its slot, it would be returned by DropItems as
    // well, and the player would have both.
    _source.Clear();
    DropItems(player);
    Helper::TakeItemToBackpack(player, result, *_container);
    FirebaseAnalyticsController::Instance().SendEnchanting(*result, "Enchantment_Table", ItemActionType::Enchant,
                                                           levels, hasLapisLeft ? lapis : 0);
    RaiseOnChange();
    return true;
}

}  // namespace Vantor::Cubora
