#include "world/blocks/DropSet.h"

#include "entities/IEffectManager.h"
#include "frame/RandomManager.h"
#include "frame/records/GameData.h"
#include "items/Item.h"
#include "items/ItemSet.h"
#include "player/IPlayerController.h"
#include "player/avatar/PlayerMob.h"
#include "world/blocks/kinds/SoilBlocks.h"

namespace Vantor::Cubora {

namespace {

const IEffectManager& EffectsOf(const IPlayerController* playerController) {
    static const IEffectManager NoEffects;
    return playerController ? *playerController->PlayerMob().Effects() : NoEffects;
}

bool HasShears(const IPlayerController* playerController) {
    std::shared_ptr<Item> item = playerController ? playerController->ItemInHand() : nullptr;
    return item && item->ItemProperties.Tool.ToolType == ToolType::Shears;
}

bool KeepsItself(bool silkTouch, const IPlayerController* playerController) {
    return silkTouch && EffectsOf(playerController).SilkTouchEnabled();
}

// By the level of fortune, 0 to 3.
struct FortuneChances {
    ItemId Item;
    int DecorId;  // -1 for any
    float Chances[4];
};

constexpr FortuneChances ChancesByFortune[] = {
    {ItemId::Flint, -1, {0.1f, 0.14f, 0.25f, 1}},
    {ItemId::Apple, -1, {0.005f, 0.00556f, 0.00625f, 0.00833f}},
    {ItemId::Sapling, 3, {0.025f, 0.0278f, 0.03125f, 0.0417f}},
    {ItemId::Sapling, -1, {0.05f, 0.0625f, 0.0833f, 0.1f}},
};

void ApplyFortune(LootItem& row, int level) {
    if (row.FortuneType != FortuneType::Chance || level < 0 || level > 3) return;
    for (const FortuneChances& entry : ChancesByFortune)
        if (entry.Item == row.ItemId && (entry.DecorId == -1 || entry.DecorId == row.DecorId)) {
            row.Probability = entry.Chances[level];
            return;
        }
}

// Takes its random numbers always in the same order.
int DrawCount(const LootItem& row, float probability, const IEffectManager& effects) {
    switch (row.LootType) {
        case LootType::Common: {
            if (RandomManager::NextFloat() > probability) return 0;
            int count = RandomManager::Next(row.MinCount, row.MaxCount + 1);
            int looting = effects.CommonDrop();
            if (looting != 0 && row.MinCount <= looting + 1) count += RandomManager::Next(row.MinCount, looting + 1);
            return count;
        }
        case LootType::Uncommon:
            if (RandomManager::NextFloat() <= probability) return 1;
            return effects.UncommonDrop() > 0 && RandomManager::NextFloat() <= effects.UncommonDrop();
        case LootType::Rare: return RandomManager::NextFloat() <= probability + effects.RareDrop();
        case LootType::Equiped: return RandomManager::NextFloat() <= probability + effects.EquipmentDrop();
        case LootType::Experience: return RandomManager::Next(row.ExpMinCount, row.ExpMaxCount + 1);
    }
    return 0;
}

// A layer of snow gives snowballs by its height.
int SnowballsOf(uint8_t layers) {
    if (layers >= 1 && layers <= 3) return 1;
    if (layers == 4 || layers == 5) return 2;
    if (layers == 6 || layers == 7) return 3;
    return 4;
}

}  // namespace

DropSet::DropSet(const GameData& gameData)
    : _gameData(gameData), _blocks(MakeBlockLoot()), _creatures(MakeCreatureLoot()) {}

std::vector<DropSet::Drawn> DropSet::Draw(const LootData& lootData, const IPlayerController* playerController) {
    const IEffectManager& effects = EffectsOf(playerController);
    std::vector<Drawn> drawn;
    for (LootItem row : lootData.LootItems) {
        int fortune = effects.FortuneLvl();
        if (fortune > 0) ApplyFortune(row, fortune);
        int count = DrawCount(row, row.Probability, effects);
        if (count < 1) continue;
        if (row.FortuneType == FortuneType::Additional) count += fortune;
        if (row.FortuneType == FortuneType::Multiplayer && playerController) count *= effects.FortuneMultiplyer();
        drawn.push_back({row.ItemId, row.DecorId, count, row.Template});
    }
    return drawn;
}

LootData* DropSet::FindLoot(ItemId itemId, uint8_t decorId) {
    auto [first, last] = _blocks.equal_range(itemId);
    for (auto entry = first; entry != last; ++entry)
        if (decorId >= entry->second.FirstDecor && decorId <= entry->second.LastDecor) return &entry->second.Loot;
    return nullptr;
}

std::vector<DropSet::Drawn> DropSet::DrawDrop(ItemId itemId, uint8_t decorId, bool silkTouch,
                                              const IPlayerController* playerController, uint8_t additionalData) {
    using enum ItemId;
    if (_gameData.WorldData.GameType == GameType::Creative) return {};
    const std::vector<Drawn> itself{{itemId, decorId}};
    if (KeepsItself(silkTouch, playerController)) return itself;

    bool isSheared = HasShears(playerController);
    switch (itemId) {
        case Leaves:
        case Cobweb:
            if (isSheared) return itself;
            break;
        case Shrub: {
            constexpr uint8_t WarmGrass = 4, Grass = 1;
            if (isSheared) return {{Shrub, decorId == WarmGrass ? Grass : decorId}};
            break;
        }
        case Dead_Bush:
            if (isSheared || !playerController) return itself;
            break;
        case Vines:
            if (!isSheared) return {};
            break;
        case Sunflower: {
            constexpr uint8_t DoubleGrass = 2;
            if (decorId == DoubleGrass && !isSheared) return {};
            break;
        }
        case Snow: {
            int count = SnowballsOf(additionalData);
            return Draw({{LootItem::Some(Snowball, count, count)}}, playerController);
        }
        case Flower_Pot_Block: {
            LootData pot{{LootItem::One(Flower_Pot_Block)}};
            ItemId plant;
            uint8_t plantDecor;
            if (BlockFlowerPot::GetPlant(additionalData, plant, plantDecor))
                pot.LootItems.push_back(LootItem::One(plant).Decor(plantDecor));
            return Draw(pot, playerController);
        }
        default: break;
    }

    LootData* loot = FindLoot(itemId, decorId);
    if (!loot) return itself;
    // The chance of the last player's fortune stays, also for draws without a player.
    if (playerController)
        for (LootItem& row : loot->LootItems) ApplyFortune(row, EffectsOf(playerController).FortuneLvl());
    return Draw(*loot, playerController);
}

std::vector<DropSet::Drawn> DropSet::DrawDrop(EntityId entityId, const IPlayerController* playerController,
                                              uint8_t decorId, bool isBurning) const {
    if (entityId == EntityId::Sheep) return Draw({{LootItem::One(ItemId::Wool).Decor(decorId)}}, playerController);
    auto found = _creatures.find(entityId);
    if (found == _creatures.end()) return {};
    const CreatureLoot& creature = found->second;
    return Draw(isBurning && !creature.Burning.LootItems.empty() ? creature.Burning : creature.Loot, playerController);
}

std::vector<std::shared_ptr<Item>> DropSet::MakeItems(const std::vector<Drawn>& drawn) {
    std::vector<std::shared_ptr<Item>> items;
    for (const Drawn& loot : drawn) {
        auto copy = [&] {
            return loot.Template ? loot.Template->Clone() : ItemSet::GetItemClone(loot.Id, loot.DecorId);
        };
        std::shared_ptr<Item> item = copy();
        if (!item) continue;
        // What doesn't fit into one stack falls out one by one.
        if (loot.Count >= item->MaxStackCount) {
            for (int i = 0; i < loot.Count; ++i) items.push_back(copy());
            continue;
        }
        if (loot.Count > 0) item->SetStackCount(loot.Count);
        items.push_back(std::move(item));
    }
    return items;
}

std::vector<std::shared_ptr<Item>> DropSet::GetLoot(const LootData& lootData,
                                                    const IPlayerController* playerController) {
    return MakeItems(Draw(lootData, playerController));
}

std::vector<std::shared_ptr<Item>> DropSet::GetDrop(ItemId itemId, uint8_t decorId, bool, bool silkTouch,
                                                    const IPlayerController* playerController, uint8_t additionalData) {
    // A box that was opened gives what was in it.
    bool isCreative = _gameData.WorldData.GameType == GameType::Creative;
    if (itemId == ItemId::GiftBox && !isCreative && !KeepsItself(silkTouch, playerController))
        return GetDropForGiftBox(decorId);
    return MakeItems(DrawDrop(itemId, decorId, silkTouch, playerController, additionalData));
}

std::vector<std::shared_ptr<Item>> DropSet::GetDrop(EntityId entityId, const IPlayerController* playerController,
                                                    uint8_t decorId, bool isBurning) {
    return MakeItems(DrawDrop(entityId, playerController, decorId, isBurning));
}

}  // namespace Vantor::Cubora
