#pragma once

#include <map>
#include <memory>
#include <vector>

#include "shared/types/EntityId.h"
#include "world/blocks/LootData.h"

namespace Vantor::Cubora {

class IPlayerController;
struct GameData;

NAMED_ENUM(FishingLootType, int32_t, None = 0, Fish = 1, Garbage = 2, Treasure = 3)

// Decides what falls out of broken blocks, dead creatures, gift boxes and the sea. The same seed gives the same drops.
// Main thread.
class DropSet {
public:
    // Each is a stack of its own.
    using Items = std::vector<std::shared_ptr<Item>>;

    explicit DropSet(const GameData& gameData);

    // What a broken block gives. `silkTouch` is that of its kind; the player who broke it may be missing.
    Items GetDrop(ItemId itemId, uint8_t decorId, bool silkTouch, const IPlayerController* playerController,
                  uint8_t additionalData);
    // What a dead creature gives. The decor is that of its wool.
    Items GetDrop(EntityId entityId, const IPlayerController* playerController, uint8_t decorId, bool isBurning) const;
    static Items GetDropForGiftBox(uint8_t decorId);
    // Null for an empty line.
    static std::shared_ptr<Item> GetFishingLoot(const IPlayerController& playerController, FishingLootType& lootType);

    // Draws any table. Without a player no enchantment plays a part.
    static Items GetLoot(const LootData& lootData, const IPlayerController* playerController);

private:
    // Of the rows of a block, the first that holds its decor counts.
    struct BlockLoot {
        uint8_t FirstDecor;
        uint8_t LastDecor;
        LootData Loot;
    };
    struct CreatureLoot {
        LootData Loot;
        // Without rows a burning creature gives the same.
        LootData Burning = {};
    };
    static std::multimap<ItemId, BlockLoot> MakeBlockLoot();
    static std::map<EntityId, CreatureLoot> MakeCreatureLoot();

    Items DrawBlockLoot(ItemId itemId, uint8_t decorId, const IPlayerController* playerController);

    const GameData& _gameData;
    std::multimap<ItemId, BlockLoot> _blocks;
    std::map<EntityId, CreatureLoot> _creatures;
};

}  // namespace Vantor::Cubora
