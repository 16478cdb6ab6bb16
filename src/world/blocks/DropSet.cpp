/*
 * Turns a broken block or a dead creature into item stacks by drawing the rows of a loot table.
 * For a block, the game mode, silk touch, the tool and a few special kinds may settle the result
 * before DrawBlockLoot looks for a table; a creature is looked up by its entity. The tables end in
 * Draw, which gets a number from DrawCount, applies WithFortune and lets AddCopies make the
 * stacks. Both stored tables are built in the constructor, and block draws write chances back into
 * theirs. Changing the order of random draws changes what a seed gives.
 */
#include "world/blocks/DropSet.h"

#include <algorithm>

#include "entities/effects/IEffectManager.h"
#include "frame/RandomManager.h"
#include "frame/records/GameData.h"
#include "items/Item.h"
#include "items/ItemSet.h"
#include "player/ItemHandling.h"
#include "world/blocks/BlockActions.h"
#include "world/blocks/kinds/SoilBlocks.h"

namespace Vantor::Cubora {

using BlockActions::EffectsOf;

namespace {

constexpr uint8_t ShrubGrass = 1, ShrubWarmGrass = 4, SunflowerGrass = 2;

// By the level of fortune, 0 to 3.
struct FortuneChances {
    ItemId Item;
    int DecorId;
    float Chances[4];
};

constexpr int AnyDecor = -1;
// The first match wins, so the sapling with decor 3 has to stand before the row for any decor, or
// it would get that row's higher chances: at level 1, 0.0625 instead of 0.0278.
constexpr FortuneChances ChancesByFortune[] = {
    {ItemId::Flint, AnyDecor, {0.1f, 0.14f, 0.25f, 1}},
    {ItemId::Apple, AnyDecor, {0.005f, 0.00556f, 0.00625f, 0.00833f}},
    {ItemId::Sapling, 3, {0.025f, 0.0278f, 0.03125f, 0.0417f}},
    {ItemId::Sapling, AnyDecor, {0.05f, 0.0625f, 0.0833f, 0.1f}},
};

float ChanceAtFortune(const LootItem& row, int level) {
    // Levels beyond the four columns keep the row's own probability, which also keeps the index
    // below inside the array.
    if (row.FortuneType != FortuneType::Chance || !row.Item || level < 0 || level > 3) return row.Probability;
    for (const FortuneChances& entry : ChancesByFortune)
        if (entry.Item == row.Item->ItemId && (entry.DecorId == AnyDecor || entry.DecorId == row.Item->DecorId))
            return entry.Chances[level];
    return row.Probability;
}

int DrawCommonCount(const LootItem& row, int looting) {
    int count = RandomManager::Next(row.MinCount, row.MaxCount + 1);
    // Looting adds a second draw that starts at MinCount again. A row of 0 to 2 with looting 1
    // gives 0 to 2 plus 0 to 1, so 3 at most; the check keeps the bounds in order when MinCount is
    // larger.
    if (looting != 0 && row.MinCount <= looting + 1) count += RandomManager::Next(row.MinCount, looting + 1);
    return count;
}

// Here and below effects are null without a player; those of `looting` also for a block.
int DrawCount(const LootItem& row, const IEffectManager* effects, const IEffectManager* looting) {
    int fortune = effects ? effects->FortuneLvl() : 0;
    float chance = fortune > 0 ? ChanceAtFortune(row, fortune) : row.Probability;
    auto hits = [](float probability) { return RandomManager::NextFloat() <= probability; };
    switch (row.LootType) {
        case LootType::Common: return hits(chance) ? DrawCommonCount(row, looting ? looting->CommonDrop() : 0) : 0;
        case LootType::Uncommon:
            // The bonus is a second try, made only when the first one misses, and the row gives
            // one item at most. Rare and equipment rows add their bonus to the chance of a single
            // try instead.
            return hits(chance) || (looting && looting->UncommonDrop() > 0 && hits(looting->UncommonDrop()));
        case LootType::Rare: return hits(chance + (looting ? looting->RareDrop() : 0));
        case LootType::Equiped: return hits(chance + (looting ? looting->EquipmentDrop() : 0));
        case LootType::Experience: return RandomManager::Next(row.ExpMinCount, row.ExpMaxCount + 1);
    }
    return 0;
}

int WithFortune(int count, FortuneType fortuneType, const IEffectManager* effects) {
    if (effects && fortuneType == FortuneType::Additional) return count + effects->FortuneLvl();
    if (effects && fortuneType == FortuneType::Multiplayer) return count * effects->FortuneMultiplyer();
    return count;
}

// What fills a whole stack falls out one by one.
void AddCopies(const Item& item, int count, DropSet::Items& items) {
    // With a maximum stack of 64, a count of 63 becomes one stack and a count of 64 becomes 64
    // clones. Items with a maximum of 1 take the second way from a count of 1 on.
    if (count < item.MaxStackCount) {
        items.emplace_back(item.Clone())->SetStackCount(count);
        return;
    }
    for (int i = 0; i < count; ++i) items.push_back(item.Clone());
}

// Nothing where the catalogue has no such item.
DropSet::Items TheBlockItself(ItemId itemId, uint8_t decorId) {
    std::shared_ptr<Item> item = itemId == ItemId::Air ? nullptr : ItemSet::GetItemClone(itemId, decorId);
    return item ? DropSet::Items{std::move(item)} : DropSet::Items{};
}

LootData SnowLayerLoot(uint8_t layers) {
    constexpr int ByLayers[] = {4, 1, 1, 1, 2, 2, 3, 3};
    // A value past the end reads the first entry, as 0 does: 0 gives 4 snowballs, 3 gives 1, 7
    // gives 3.
    int count = ByLayers[layers < std::size(ByLayers) ? layers : 0];
    return {{LootItem::Some(ItemId::Snowball, count, count)}};
}

LootData FlowerPotLoot(uint8_t content) {
    constexpr uint8_t Fern = 2;
    LootData loot{{LootItem::One(ItemId::Flower_Pot_Block)}};
    ItemId plant;
    uint8_t decorId;
    if (!BlockFlowerPot::GetPlant(content, plant, decorId)) return loot;
    if (plant == ItemId::Shrub) decorId = Fern;  // of its kinds only this one fits
    loot.LootItems.push_back(LootItem::Of(ItemSet::GetItemClone(plant, decorId)));
    return loot;
}

DropSet::Items Draw(const LootData& lootData, const IEffectManager* effects, const IEffectManager* looting) {
    DropSet::Items items;
    for (const LootItem& row : lootData.LootItems) {
        int count = DrawCount(row, effects, looting);
        // A miss ends here, before fortune is applied, so Additional fortune can't make an item
        // out of nothing.
        if (count < 1) continue;
        count = WithFortune(count, row.FortuneType, effects);
        if (row.Item) AddCopies(*row.Item, count, items);
    }
    return items;
}

// With it, whatever can be built again would double.
DropSet::Items DrawWithoutLooting(const LootData& lootData, const IPlayerController* playerController) {
    return Draw(lootData, EffectsOf(playerController), nullptr);
}

}  // namespace

DropSet::DropSet(const GameData& gameData)
    : _gameData(gameData), _blocks(MakeBlockLoot()), _creatures(MakeCreatureLoot()) {}

DropSet::Items DropSet::GetLoot(const LootData& lootData, const IPlayerController* playerController) {
    const IEffectManager* effects = EffectsOf(playerController);
    return Draw(lootData, effects, effects);
}

DropSet::Items DropSet::GetDrop(ItemId itemId, uint8_t decorId, bool silkTouch,
                                const IPlayerController* playerController, uint8_t additionalData) {
    using enum ItemId;
    if (_gameData.WorldData.GameType == GameType::Creative) return {};
    const IEffectManager* effects = EffectsOf(playerController);
    // Comes before the tool and the special kinds, so a block that allows silk touch comes back
    // with its own decor even where the switch would return nothing.
    if (silkTouch && effects && effects->SilkTouchEnabled()) return TheBlockItself(itemId, decorId);

    bool isSheared = Helper::GetToolType(playerController) == ToolType::Shears;
    switch (itemId) {
        case Leaves:
        case Cobweb:
            if (isSheared) return TheBlockItself(itemId, decorId);
            break;
        case Shrub:
            if (isSheared) return TheBlockItself(itemId, decorId == ShrubWarmGrass ? ShrubGrass : decorId);
            break;
        case Dead_Bush:
            // A bush that no player broke drops itself too; one that a player broke without shears
            // goes on to its table.
            if (isSheared || !playerController) return TheBlockItself(itemId, decorId);
            break;
        case Vines:
            if (!isSheared) return {};
            break;
        case Sunflower:
            if (decorId == SunflowerGrass && !isSheared) return {};
            break;
        case Snow: return DrawWithoutLooting(SnowLayerLoot(additionalData), playerController);
        case Flower_Pot_Block: return DrawWithoutLooting(FlowerPotLoot(additionalData), playerController);
        case GiftBox: return GetDropForGiftBox(decorId);
        default: break;
    }
    return DrawBlockLoot(itemId, decorId, playerController);
}

DropSet::Items DropSet::DrawBlockLoot(ItemId itemId, uint8_t decorId, const IPlayerController* playerController) {
    auto [first, last] = _blocks.equal_range(itemId);
    // Entries of one id keep the order in which they were put in, so where ranges of decor overlap
    // the earlier entry wins. A block without an entry drops itself, while an entry with no rows
    // drops nothing.
    auto found = std::find_if(first, last, [&](const auto& entry) {
        return decorId >= entry.second.FirstDecor && decorId <= entry.second.LastDecor;
    });
    if (found == last) return TheBlockItself(itemId, decorId);

    // A reference into the stored table, as the chances written below are kept there. Level 0 is
    // written too, which puts the first column back after a player with fortune.
    LootData& loot = found->second.Loot;
    // The chance of the last player's fortune stays, also for draws without a player.
    if (const IEffectManager* effects = EffectsOf(playerController))
        for (LootItem& row : loot.LootItems) row.Probability = ChanceAtFortune(row, effects->FortuneLvl());
    return DrawWithoutLooting(loot, playerController);
}

DropSet::Items DropSet::GetDrop(EntityId entityId, const IPlayerController* playerController, uint8_t decorId,
                                bool isBurning) const {
    // Sheep never reach the creature table, and burning makes no difference to them.
    if (entityId == EntityId::Sheep)
        return GetLoot({{LootItem::Of(ItemSet::GetItemClone(ItemId::Wool, decorId))}}, playerController);
    auto found = _creatures.find(entityId);
    if (found == _creatures.end()) return {};
    const CreatureLoot& creature = found->second;
    bool isBurnt = isBurning && !creature.Burning.LootItems.empty();
    return GetLoot(isBurnt ? creature.Burning : creature.Loot, playerController);
}

}  // namespace Vantor::Cubora
