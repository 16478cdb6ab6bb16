/*
 * Works out what bone meal does to a block and applies it. A player and a dispenser share one
 * path: the target cell is read, its kind picks a rule, the rule collects its block changes in a
 * batch, and the batch is then applied to the world in one go. The player's path adds the checks
 * on the held item and the payment. Rules don't set blocks themselves, so an empty batch leaves
 * the world's blocks as they were.
 */
#include "world/processes/FarmHelper.h"

#include "entities/ai/IDropManager.h"
#include "frame/RandomManager.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "items/Item.h"
#include "items/ItemSet.h"
#include "network/p2p/ChangeOutbox.h"
#include "player/Backpack.h"
#include "player/IPlayerController.h"
#include "player/building/RoomForPlayers.h"
#include "world/blocks/Is.h"
#include "world/processes/evolution/Growing.h"
#include "world/storage/EvolvedBlocks.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

constexpr uint8_t BoneMealDye = 15;
constexpr int LastForcedStemStage = 4;
constexpr int FewestStages = 2, MostStages = 5;
constexpr float BeetrootChance = 0.75f, TreeChance = 0.45f;
// Reaches this far both ways, so Plant looks at 11 x 3 x 11 = 363 cells, the fertilised one
// included.
constexpr Vector3i PlantingReach{5, 1, 5};

// What bone meal does to one block: a batch to apply, without success when it does nothing.
class BoneMeal {
public:
    BoneMeal(const BlockDataPosition& place, IServiceLocator& container) : _place(place), _container(container) {}

    // Kinds that aren't listed give an empty batch, as do listed ones that are already fully
    // grown.
    EvolvedBlocks Effect() const {
        using enum ItemId;
        switch (_block.ItemId()) {
            case Grass_Block:
            case Dirt:
                return Plant({BlockData(Shrub, 1), BlockData(Shrub, 1),
                              BlockData(Flower, uint8_t(RandomManager::Next(ItemSet::FlowerCount)))});
            case Dandelion:
            // The flower spreads as three copies of itself, decor id included.
            case Flower: return Plant({_block, _block, _block});
            case Sapling: return ApplyToSaplingBlock();
            case Shrub:
            case Sunflower: return ApplyToTallGrassLikeBlock();
            case Crops:
            case Carrot_Block:
            case Potato_Block:
            case Beetroot_Block: return ApplyToCarrotLikeBlock();
            case Sugar_Canes: return ApplyToSugarCaneBlock();
            case Pumpkin_Stem:
            case Melon_Stem: return ApplyToPumpkinLikeBlock();
            case Cocoa:
                return _block.DecorId() < Growing::RipeCocoa ? Becomes(Growing::Ripened(_block)) : EvolvedBlocks();
            default: return {};
        }
    }

private:
    static void Put(EvolvedBlocks& changes, const BlockDataPosition& place, const BlockData& block) {
        // The old block is read from the world here, so this has to run before the batch is
        // applied.
        IWorld::AddUpdatedBlock(changes, place.Chunk, place.WorldPos, place.BlockData(), block);
    }

    EvolvedBlocks Becomes(const BlockData& block) const {
        EvolvedBlocks changes;
        Put(changes, _place, block);
        return changes;
    }

    // Stops at the last stage: with last at 7, stage 5 plus 4 gives 7 and not 9.
    uint8_t StageAfter(int stages, int last) const { return uint8_t(std::min(_block.DecorId() + stages, last)); }
    // The upper bound is left out of the draw, hence the + 1: the result is 2, 3, 4 or 5.
    static int SomeStages() { return RandomManager::Next(FewestStages, MostStages + 1); }

    EvolvedBlocks ApplyToCarrotLikeBlock() const {
        if (_block.DecorId() >= Growing::RipeCrop) return {};
        const bool isSlow = _block.ItemId() == ItemId::Beetroot_Block;
        // For beetroot the comparison itself is the number of stages: 1 in about three of four
        // tries, otherwise 0. With 0 the batch still names the cell, at its old stage.
        const int stages = isSlow ? RandomManager::NextFloat() <= BeetrootChance : SomeStages();
        return Becomes(BlockData(_block.ItemId(), StageAfter(stages, Growing::RipeCrop)));
    }

    EvolvedBlocks ApplyToPumpkinLikeBlock() const {
        // Stems past stage 4 don't react. Younger ones may jump over several stages, but not
        // beyond the flowering one.
        if (_block.DecorId() > LastForcedStemStage) return {};
        const uint8_t stage = StageAfter(SomeStages(), Growing::FloweringStem);
        // The height follows from the stage and has to be set along with it: stage 3 gives 2 * 3 +
        // 1 = 7.
        return Becomes(BlockData({.ItemId = _block.ItemId(), .DecorId = stage, .Height = 2 * stage + 1}));
    }

    EvolvedBlocks ApplyToSaplingBlock() const {
        const GameData& game = *_container.GameData();
        // Refused outright when building at this cell would hit a player, before the chance of
        // growth is even drawn.
        if (Helper::IsBuildingOnPlayer(_container, _place.WorldPos)) return {};
        return Growing::GrowingSapling(_place, _container,
                                       game.WorldData.GameType == GameType::Creative ? 1 : TreeChance);
    }

    EvolvedBlocks ApplyToSugarCaneBlock() const {
        // Any cane of the plant may be clicked, so the search for the lowest one comes first and
        // the height is counted from there.
        BlockDataPosition root = _place;
        while (root.Down().BlockData().ItemId() == ItemId::Sugar_Canes) root = root.Down();
        EvolvedBlocks changes;
        // Two cells above the root make three canes at most. A single cane gets two more, a plant
        // of two gets one, and a full one gives an empty batch. Any other block in the way ends
        // the growth below it.
        for (const BlockDataPosition& above : {root.Up(), root.Up().Up()}) {
            const ItemId id = above.BlockData().ItemId();
            if (!above.Chunk || !Is::OneOf(id, ItemId::Air, ItemId::Sugar_Canes)) break;
            if (id == ItemId::Air) Put(changes, above, BlockData(ItemId::Sugar_Canes));
        }
        return changes;
    }

    EvolvedBlocks ApplyToTallGrassLikeBlock() const {
        const bool isShrub = _block.ItemId() == ItemId::Shrub;
        // With decor id 2 the plant turns into its tall form, or from that form back into a shrub
        // of decor id 1.
        if (_block.DecorId() == 2)
            return Becomes(isShrub ? BlockData(ItemId::Sunflower, 3) : BlockData(ItemId::Shrub, 1));
        // A double flower drops one copy of itself and stays as it is, so the batch is empty.
        if (Is::DoubleFlower(_block))
            _container.DropManager()->DropItem(_place.WorldPos,
                                               ItemSet::GetItemClone(_block.ItemId(), _block.DecorId(), 1));
        return {};
    }

    // On free ground nearby. It counts as done even where there is none.
    EvolvedBlocks Plant(std::initializer_list<BlockData> plants) const {
        std::vector<BlockDataPosition> beds;
        for (int x = -PlantingReach.x; x <= PlantingReach.x; x++)
            for (int y = -PlantingReach.y; y <= PlantingReach.y; y++)
                for (int z = -PlantingReach.z; z <= PlantingReach.z; z++) {
                    const BlockDataPosition bed = _place.Shift({x, y, z});
                    // A bed is an empty cell right above grass or dirt.
                    if (bed.BlockData().ItemId() == ItemId::Air &&
                        Is::OneOf(bed.Down().BlockData().ItemId(), ItemId::Grass_Block, ItemId::Dirt))
                        beds.push_back(bed);
                }
        // With more beds than plants, each plant draws one at random. Otherwise they are filled in
        // the order found: with two beds and three plants, the first two plants are set and the
        // third is left out.
        const bool hasChoice = beds.size() > plants.size();
        EvolvedBlocks changes{.Success = true};
        for (const BlockData& plant : plants) {
            if (beds.empty()) break;
            const auto bed = beds.begin() + (hasChoice ? RandomManager::Next(int(beds.size())) : 0);
            Put(changes, *bed, plant);
            // Takes the bed out of the draw, so two plants can't land in one cell.
            beds.erase(bed);
        }
        return changes;
    }

    const BlockDataPosition _place;
    // Initialised from _place, which therefore has to stay declared before it. The rules work on
    // this copy.
    const BlockData _block = _place.BlockData();
    IServiceLocator& _container;
};

EvolvedBlocks Fertilise(Vector3i blockWorldPos, IServiceLocator& container) {
    const BlockDataPosition place = container.World()->GetBlockDataPosition(blockWorldPos, false);
    // Spectators are turned away here as well, since a dispenser comes in without the player's
    // checks.
    if (!place.Chunk || container.GameData()->WorldData.MultiplayerType == MultiplayerType::Spectator) return {};
    EvolvedBlocks changes = BoneMeal(place, container).Effect();
    container.World()->UpdateBlockWithRender(changes);
    return changes;
}

// Adds each chunk's dimension to its cells, as positions within the batch don't carry one. A chunk
// without recorded blocks is passed over.
std::vector<Vector3iD> CellsOf(const EvolvedBlocks& changes) {
    std::vector<Vector3iD> cells;
    for (const Chunk* chunk : changes.Chunks)
        if (const UpdatedBlocks* blocks = changes.BlocksOf(*chunk))
            for (const Vector3i cell : blocks->WorldPositions) cells.emplace_back(cell, chunk->WorldPos().Dimension);
    return cells;
}

}  // namespace

bool FarmHelper::IsBoneMeal(const Item& item) {
    return item.ItemId == ItemId::Dye && item.DecorId == BoneMealDye;
}

bool FarmHelper::TryUseBoneMeal(IPlayerController* playerController, Vector3i blockWorldPos,
                                IServiceLocator& container) {
    const std::shared_ptr<Item> held = playerController ? playerController->ItemInHand() : nullptr;
    if (!held || !IsBoneMeal(*held)) return false;
    const WorldData& world = container.GameData()->WorldData;
    if (world.MultiplayerType == MultiplayerType::Spectator) return false;

    // Has to be read before fertilising, since afterwards a tree may stand in its place.
    const bool isSapling = container.World()->GetBlock(blockWorldPos).ItemId() == ItemId::Sapling;
    const EvolvedBlocks changes = Fertilise(blockWorldPos, container);
    // A sapling costs the item even when its chance fails; other blocks cost it on success alone.
    // In creative mode nothing is paid.
    const bool isPaidFor = (changes.Success || isSapling) && world.GameType != GameType::Creative;
    // Told in either case, with null when nothing is owed, and before the item leaves the
    // backpack.
    ChangeOutbox::NotePaid(CellsOf(changes), isPaidFor ? held.get() : nullptr);
    if (isPaidFor) playerController->Backpack().RemoveItem(*held, 1);
    return changes.Success;
}

bool FarmHelper::ApplyBoneMeal(Vector3i blockWorldPos, IServiceLocator& container) {
    // No player is involved, so nothing is taken here; the caller just learns whether it worked.
    return Fertilise(blockWorldPos, container).Success;
}

}  // namespace Vantor::Cubora
