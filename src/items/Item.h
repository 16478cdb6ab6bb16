#pragma once

#include <memory>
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

// A stack of one kind of item, wherever it is: in a slot, in a hand, in the world, or as the catalogue's template.
class Item {
public:
    Item(int stackCount, Orbweave::ItemId itemId, uint8_t decorId, bool isBlock,
         const Cubora::ItemProperties& properties = {}, int burningTime = 0, int maxStackCount = 64, int experience = 0,
         uint8_t height = 15, uint8_t width = 15, std::string itemName = "",
         ItemContainerType containerType = ItemContainerType::None);
    Item(const Item&) = delete;
    Item& operator=(const Item&) = delete;

    // What using it on the world places a block.
    bool IsBlock;
    Orbweave::ItemId ItemId;
    uint8_t DecorId;
    // Given to a stack while it lies in the world.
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

    // Raised also when the value stays the same.
    Engine::Event<Item&> OnStackCountChanged;
    Engine::Event<Item&> OnDurabilityChange;
    Engine::Event<Item&> OnItemBroken;

    // A stack of its own, that doesn't lie in the world.
    std::shared_ptr<Item> Clone() const;
    // Whether the two can be one stack: same kind, potion and enchantments.
    bool IsSameItem(const Item& item) const;

    void Use(ItemAction itemAction, const BlockData& onWichUsed, GameType gameType);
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

private:
    void OnDurabilityChanged();

    int _stackCount;
};

}  // namespace Vantor::Cubora
