#pragma once

#include <optional>

#include "shared/types/EnchantmentTableRecords.h"
#include "tileentities/BaseTileEntity.h"
#include "tileentities/parts/WorkSlot.h"

namespace Vantor::Cubora {

// Offers enchantments for levels and lapis. The player remembers the offers for each kind of item until one is taken.
// It holds items only while its panel is open. Main thread.
class EnchantmentTable : public BaseTileEntity {
public:
    EnchantmentTable() = default;
    EnchantmentTable(IServiceLocator& container, Vector3i worldPos, std::string blockName)
        : BaseTileEntity(worldPos, std::move(blockName)), _container(&container) {}

    // --- The items

    // The lapis.
    WorkSlot Supply;
    // Null without one.
    const std::shared_ptr<Item>& SourceItem() const { return _source.Stack(); }
    // One piece of that stack of the backpack, unless the table has one.
    void AddSourceItem(IPlayerController& player, const Item& sourceItem);
    void TakeSourceItem(IPlayerController& player);
    // Both go back to the player.
    void DropItems(IPlayerController& player);

    // --- The offers

    // Three for a source that can be enchanted; some may be empty.
    const std::vector<EnchantRecord>& Enchants() const { return _enchants; }
    int32_t EnchantmentSeed() const { return _seed; }
    void SelectEnchant(const EnchantRecord& record) { _selectedEnchant = record; }
    void Deselect() { _selectedEnchant.reset(); }
    // What Enchant would make; null while something is missing.
    std::shared_ptr<Item> GetEnchantedItem() const;
    // False while something is missing.
    bool Enchant(IPlayerController& player);

private:
    void SetEnchants(IPlayerController& player);
    void ClearOffers();
    bool IsCreative() const;

    IServiceLocator* _container = nullptr;
    WorkSlot _source;
    int32_t _seed = 0;
    std::vector<EnchantRecord> _enchants;
    std::optional<EnchantRecord> _selectedEnchant;
};

}  // namespace Vantor::Cubora
