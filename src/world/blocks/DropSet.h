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

// Decides what falls out of broken blocks, dead creatures, gift boxes and the sea. Main thread.
class DropSet {
public:
    explicit DropSet(const GameData& gameData);

    // What a broken block gives. `silkTouch` is that of its kind; the player who broke it may be missing.
    std::vector<std::shared_ptr<Item>> GetDrop(ItemId itemId, uint8_t decorId, bool isBlock, bool silkTouch,
                                               const IPlayerController* playerController, uint8_t additionalData);
    // What a dead creature gives. The decor is that of its wool.
    std::vector<std::shared_ptr<Item>> GetDrop(EntityId entityId, const IPlayerController* playerController,
                                               uint8_t decorId, bool isBurning);
    static std::vector<std::shared_ptr<Item>> GetDropForGiftBox(uint8_t decorId);
    // Null for an empty line.
    static std::shared_ptr<Item> GetFishingLoot(const IPlayerController& playerController, FishingLootType& lootType);

    // Draws any table. Without a player no enchantment plays a part.
    static std::vector<std::shared_ptr<Item>> GetLoot(const LootData& lootData,
                                                      const IPlayerController* playerController);

    // --- The same before there are items.

    struct Drawn {
        ItemId Id;
        uint8_t DecorId = 0;
        // As many as the catalogue's item has, unless drawn.
        int Count = -1;
        std::shared_ptr<const Item> Template = nullptr;

        bool operator==(const Drawn&) const = default;
    };
    std::vector<Drawn> DrawDrop(ItemId itemId, uint8_t decorId, bool silkTouch,
                                const IPlayerController* playerController, uint8_t additionalData);
    std::vector<Drawn> DrawDrop(EntityId entityId, const IPlayerController* playerController, uint8_t decorId,
                                bool isBurning) const;
    static std::vector<Drawn> Draw(const LootData& lootData, const IPlayerController* playerController);

private:
    // A block of these decors gives this.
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

    static std::vector<std::shared_ptr<Item>> MakeItems(const std::vector<Drawn>& drawn);
    LootData* FindLoot(ItemId itemId, uint8_t decorId);

    const GameData& _gameData;
    std::multimap<ItemId, BlockLoot> _blocks;
    std::map<EntityId, CreatureLoot> _creatures;
};

}  // namespace Vantor::Cubora
