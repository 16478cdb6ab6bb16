#pragma once

#include <memory>
#include <span>
#include <string>

#include "engine/core/Event.h"
#include "items/ItemContainerType.h"
#include "items/ItemProperties.h"
#include "shared/types/GameType.h"
#include "shared/types/Guid.h"
#include "shared/types/ItemId.h"
#include "shared/types/ItemMetaData.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class Block;
struct ItemCfg;
struct TileCfg;

// A stack of one kind of item, wherever it is: in a slot, in a hand, in the world, or as the catalogue's template.
class Item {
public:
    // Nothing yet; Init makes something of it.
    Item();
    Item(int stackCount, Orbweave::ItemId itemId, uint8_t decorId, bool isBlock,
         const Cubora::ItemProperties& properties = {}, int burningTime = 0, int maxStackCount = 64, int experience = 0,
         uint8_t height = 15, uint8_t width = 15, std::string itemName = "",
         ItemContainerType containerType = ItemContainerType::None);
    Item(const Item&) = delete;
    Item& operator=(const Item&) = delete;

    // Whether using it on the world places a block.
    bool IsBlock;
    Orbweave::ItemId ItemId;
    uint8_t DecorId;
    // Only while it lies in the world.
    Orbweave::Guid Guid;
    int BackpackId = 0;
    int MaxStackCount;
    int ExperienceCount;
    // Given by a player; empty when none.
    std::string ItemName;
    Cubora::ItemProperties ItemProperties;
    ItemContainerType ContainerType;
    // Ticks that it burns in a furnace.
    int BurningTime;
    // Of the block that it places, as a cell stores them.
    uint8_t Height, Width;
    // Null for most.
    std::shared_ptr<ItemMetaData> MetaData;

    int StackCount() const { return _stackCount; }
    void SetStackCount(int value);
    void SetGuid(const Orbweave::Guid& guid) { Guid = guid; }

    // Raised also when the value stays the same.
    Engine::Event<Item&> OnStackCountChanged;
    Engine::Event<Item&> OnDurabilityChange;
    // After every write that leaves no durability.
    Engine::Event<Item&> OnItemBroken;

    // A stack of its own, that doesn't lie in the world.
    std::shared_ptr<Item> Clone() const;
    std::shared_ptr<Item> Clone(uint8_t decorId) const;  // spare
    std::shared_ptr<Item> Clone(uint8_t decorId, std::shared_ptr<ItemMetaData> metaData) const;

    // Whether the two can be one stack: same kind, potion and enchantments.
    bool IsSameItem(const Item& item) const;
    bool IsPotionsEqual(const Item& item) const;
    bool IsEnchantEqual(const Item& enchanted) const;

    // Wears a tool or a weapon, but not in creative worlds and minigames.
    void Use(ItemAction itemAction, const BlockData& onWichUsed, GameType gameType);
    // Wears a piece of armour.
    void OnRecieveHit(DamageType damageType);
    void ChangeDurability(int delta);

    // The cell that placing it writes.
    BlockData MakeBlockData() const;
    const Block& BlockDataBlock() const;

    enum class CustomItemDescriptionType { None, OneEnchantsInDescription, HidePotionDuration };
    // The text that players see: the name, enchantments and what a potion does.
    std::string GetDescription(CustomItemDescriptionType details = CustomItemDescriptionType::None,
                               bool useEnglishFallback = false) const;
    std::string ToString() const;

    // --- Legacy chunk files. Both throw std::out_of_range for what reaches beyond its record; Init also for a variant
    // that the kind hasn't.
    void Init(const ItemCfg& record);
    // The header at the start of a tile entity's record.
    static TileCfg Deserialize_TC(std::span<const uint8_t> record);

private:
    friend class BaseProperties;

    void OnDurabilityChanged();

    int _stackCount;
};

}  // namespace Vantor::Cubora
