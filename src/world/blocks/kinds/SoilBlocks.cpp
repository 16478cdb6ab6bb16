/*
 * Covers farmland that takes seeds, flower pots that take a plant, and the placing rules of
 * leaves, melons and pumpkins. Farmland and pot both look up the held item in a small table, check
 * the cell, and hand the result to BlockActions::PlaceFromHand. Farmland puts the plant into the
 * cell above, while a pot rewrites its own cell with the plant packed into the additional data.
 * GetPlantCode packs that byte and BlockFlowerPot::GetPlant unpacks it, both from PotPlants.
 */
#include "world/blocks/kinds/SoilBlocks.h"

#include "frame/services/IServiceLocator.h"
#include "items/Item.h"
#include "player/avatar/PlayerMob.h"
#include "world/blocks/Is.h"
#include "world/blocks/kinds/KindTable.h"
#include "world/blocks/kinds/Materials.h"
#include "world/blocks/kinds/PlacedBlock.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

using namespace KindTable;

using enum ItemId;

// Pairs a held item with the cell data that planting it produces. AvailableItems and Use both
// search this list, so a new row makes a crop both recognised and plantable.
struct Planting {
    ItemId Item;
    BlockData Plant;
};

constexpr Planting Plantings[] = {
    {Seeds, BlockData(Crops)},
    {Pumpkin_Seeds, BlockData({.ItemId = Pumpkin_Stem, .Height = 1})},
    {Melon_Seeds, BlockData({.ItemId = Melon_Stem, .Height = 1})},
    {Carrot_Item, BlockData(Carrot_Block)},
    {Potato_Item, BlockData(Potato_Block)},
    {Beetroot_Seeds, BlockData(Beetroot_Block)},
};

// The result points into the constant table, so it stays valid and must not be freed; null means
// that the item can't be planted.
const Planting* FindPlanting(ItemId itemId) {
    for (const Planting& planting : Plantings)
        if (planting.Item == itemId) return &planting;
    return nullptr;
}

// Leaves that were placed carry a mark, and never decay.
class BlockLeaves : public Block {
public:
    using Block::Block;

    bool Construct(const BlockPlacing& placing, BlockData& newBlock) const override {
        Block::Construct(placing, newBlock);
        // Set after the base call, so that nothing Block::Construct writes can replace the mark.
        newBlock.SetAdditionalData(1);
        return true;
    }
};

class BlockMelon : public PlacedBlock {
public:
    using PlacedBlock::PlacedBlock;

protected:
    // Two cells decide: the ground must not be one of the listed blocks, and the target cell must
    // not hold a carpet or a glass pane. BlockPumpkin builds on this result, so a change here
    // affects pumpkins too.
    bool CanStand(const BlockBuilding& building) const override {
        return !Is::OneOf(Ground(building).ItemId(), Leaves, Furnace, Chest, Crafting_Table, Cactus, Oak_Fence,
                          Cobblestone_Wall, Nether_Brick_Fence, Flower, Flower_Pot_Block) &&
               !Is::OneOf(Target(building).ItemId(), Carpet, Glass_Pane);
    }
};

class BlockPumpkin : public BlockMelon {
public:
    using BlockMelon::BlockMelon;

protected:
    // Stricter than a melon: the ground must also be a collider, and a piston head is ruled out
    // even if it is one.
    bool CanStand(const BlockBuilding& building) const override {
        BlockData ground = Ground(building);
        return BlockMelon::CanStand(building) && BlockOf(ground).IsCollider() && ground.ItemId() != Piston_Head;
    }
};

// What stands in a pot: the low half of the state names the plant, the high half its decor.
struct PotPlant {
    // Must stay within 1 to 15, as it has four bits and 0 means an empty pot. Stored pots contain
    // these numbers, so existing ones can't be reassigned.
    uint8_t Code;
    ItemId Plant;
    // Whether the decor is stored as well. For plants without it the high half stays 0.
    bool HasDecor;
};

constexpr PotPlant PotPlants[] = {
    {1, Flower, true},          {2, Dandelion, false}, {3, Sapling, true},     {7, Red_Mushroom, false},
    {8, Brown_Mushroom, false}, {9, Cactus, false},    {10, Dead_Bush, false}, {11, Shrub, false},
};

// 0 for what fits into no pot.
uint8_t GetPlantCode(ItemId itemId, uint8_t decorId) {
    constexpr uint8_t DeadShrub = 0, Fern = 2;
    // A Shrub with decor 0 is treated as a Dead_Bush and gets code 10. The swap has to precede the
    // next check, which would otherwise reject it; a Shrub with decor 2 passes and gets 11, and
    // other shrubs get 0.
    if (itemId == Shrub && decorId == DeadShrub) itemId = Dead_Bush;
    if (itemId == Shrub && decorId != Fern) return 0;
    // A Flower with decor 5 gives 1 | 5 << 4 = 81. The decor must be below 16, since the cast to a
    // byte drops higher bits.
    for (const PotPlant& plant : PotPlants)
        if (plant.Plant == itemId) return static_cast<uint8_t>(plant.Code | (plant.HasDecor ? decorId << 4 : 0));
    return 0;
}

// clang-format off
constexpr BlockKind SoilKinds[] = {
    {ItemId::Grass_Block, Shovelled({.MaxDecorId = 2, .Hardness = 0.6f, .SilkTouch = true, .BlastResistance = 3, .Stepped = DigSound::None, .Destroyed = BreakSound::Grass, .Built = BuildSound::Grass}), Kind<BlockSoil>},
    {ItemId::Leaves, {.IsTransparent = Transparency::OnGoodDevices, .IsSolid = SolidSides::All, .SkyLightReduction = 1, .BlockLightReduction = 1, .MaxDecorId = 5, .Hardness = 0.2f, .HarvestTools = {Tool::Shears, Tool::None, Tool::Axe, Tool::Bucket, Tool::FlintAndSteel, Tool::Hoe, Tool::Pickaxe, Tool::Shovel}, .SilkTouch = true, .BlastResistance = 1, .FireEncouragement = 0.3f, .Flammability = 0.6f, .Dug = DigSound::Leaves, .Destroyed = BreakSound::Grass, .Built = BuildSound::Grass}, Kind<BlockLeaves>},
    {ItemId::Farmland, Shovelled({.Hardness = 0.6f, .BlastResistance = 3}), Kind<BlockFarmland>},
    {ItemId::Pumpkin, Chopped({.LightLevel = 15, .MaxDecorId = 1, .Hardness = 1, .BlastResistance = 5, .Destroyed = BreakSound::Pumpking}, DigSound::None), Kind<BlockPumpkin>},
    {ItemId::Pumpkin, Chopped({.MaxDecorId = 1, .Hardness = 1, .BlastResistance = 5, .Destroyed = BreakSound::Pumpking}, DigSound::None), Kind<BlockPumpkin>, 1, 1},
    {ItemId::Melon_block, Chopped({.Hardness = 1, .SilkTouch = true, .BlastResistance = 5, .Destroyed = BreakSound::Pumpking}, DigSound::None), Kind<BlockMelon>},
    {ItemId::Mycelium, Shovelled({.Hardness = 0.6f, .HarvestMaterials = AllFive, .SilkTouch = true, .BlastResistance = 2.5f, .Destroyed = BreakSound::Grass, .Built = BuildSound::Grass})},
    {ItemId::Flower_Pot_Block, Loose({.IsCube = false, .IsTransparentForLight = true, .IsSolid = SolidSides::None, .BlockType = Shape::FlowerPot, .SlabType = Slab::Down, .Hardness = 0}), Kind<BlockFlowerPot>},
    {ItemId::Hay_Bale, {.Hardness = 0.5f, .BlastResistance = 2.5f, .FireEncouragement = 0.6f, .Flammability = 0.2f, .Dug = DigSound::Leaves, .Destroyed = BreakSound::Grass, .Built = BuildSound::Grass}},
    {ItemId::Grass_Path, Shovelled({.Hardness = 0.6f, .SilkTouch = true, .BlastResistance = 3, .Stepped = DigSound::None, .Destroyed = BreakSound::Grass, .Built = BuildSound::Grass}), Kind<BlockSoil>},
};
// clang-format on

}  // namespace

bool BlockFarmland::AvailableItems(ItemId itemId) {
    // The pointer converts to bool: found is true, null is false.
    return FindPlanting(itemId);
}

bool BlockFarmland::Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3,
                        IServiceLocator& container) const {
    // A missing player or an empty hand leaves item null, and then planting is null too. Past the
    // check below, the player is therefore known to exist and can be dereferenced.
    std::shared_ptr<Item> item = playerController ? playerController->ItemInHand() : nullptr;
    const Planting* planting = item ? FindPlanting(item->ItemId) : nullptr;
    BlockDataPosition above = container.World()->GetBlockDataPosition(blockWorldPos, false).Up();
    // The chunk is tested before the block is read, because the cell above may have none. Only air
    // is replaced, so a crop that already grows there is kept.
    if (!planting || !above.Chunk || above.BlockData().ItemId() != Air) return false;

    BlockActions::PlaceFromHand(above, planting->Plant, *playerController, container);
    return true;
}

// Both outputs are written even when the result is false. For 81 the decor is 81 >> 4 = 5 and the
// code 81 & 15 = 1, which is Flower. For 0, or a code not in the table, the item stays Air and the
// pot counts as empty.
bool BlockFlowerPot::GetPlant(uint8_t additionalData, ItemId& plantItemId, uint8_t& plantDecorId) {
    plantItemId = Air;
    plantDecorId = additionalData >> 4;
    for (const PotPlant& plant : PotPlants)
        if (plant.Code == (additionalData & 15)) plantItemId = plant.Plant;
    return plantItemId != Air;
}

bool BlockFlowerPot::Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3,
                         IServiceLocator& container) const {
    std::shared_ptr<Item> item = playerController ? playerController->ItemInHand() : nullptr;
    // A sneaking player's tap is left unused. The null test on item comes first and also covers a
    // missing player.
    if (!item || playerController->PlayerMob().IsSneaking()) return false;
    BlockDataPosition position = container.World()->GetBlockDataPosition(blockWorldPos, false);
    BlockData pot = position.BlockData();
    uint8_t code = GetPlantCode(item->ItemId, item->DecorId);
    // Nonzero additional data means that the pot is taken, so a second plant is refused rather
    // than swapped in.
    if (!position.Chunk || code == 0 || pot.AdditionalData() != 0) return false;

    // The cell is written anew as a whole, so face and overlay must be copied from the old pot. A
    // filled pot measures 5 by 5, whereas Construct gives an empty one 6 by 6.
    BlockActions::PlaceFromHand(position,
                                BlockData({.ItemId = Flower_Pot_Block,
                                           .Height = 5,
                                           .Width = 5,
                                           .Face = pot.FaceDirection(),
                                           .Overlay = pot.OverlayDirection(),
                                           .AdditionalData = code}),
                                *playerController, container);
    return true;
}

bool BlockFlowerPot::Construct(const BlockPlacing& placing, BlockData& newBlock) const {
    newBlock = BlockData({.ItemId = placing.ItemId, .DecorId = placing.DecorId, .Height = 6, .Width = 6});
    return true;
}

// The ground must be a collider and none of the excluded shapes or ids, and the target cell must
// not hold a carpet or a lantern. Being a collider alone isn't enough: a chest or a bed is refused
// by name.
bool BlockFlowerPot::CanStand(const BlockBuilding& building) const {
    BlockData ground = Ground(building);
    ItemId id = ground.ItemId();
    return BlockOf(ground).IsCollider() && !Is::Stairs(id) && !Is::FenceGate(id) && !Is::TrapDoorType(ground) &&
           !Is::Torch(id) &&
           !Is::OneOf(id, Leaves, Glass, Bed, Chest, Crafting_Table, Furnace, Wooden_door, Iron_Door, Ice, Cactus,
                      Flower_Pot_Block, TNT, Glass_Pane) &&
           !Is::OneOf(Target(building).ItemId(), Carpet, Lantern);
}

Engine::Box BlockFlowerPot::GetBoundBox(const BlockData&) const {
    // The second vector holds half the edge length: an edge of 0.375 gives 0.1875 in each
    // direction.
    return {{0, -0.375f, 0}, Engine::Vector3::One * (0.375f / 2)};
}

// Pumpkin has two rows in the table: the general one with light level 15, and one limited to decor
// 1 that sets no light level. Keep their other properties in step when changing either.
std::span<const BlockKind> SoilBlocks() {
    return SoilKinds;
}

}  // namespace Vantor::Cubora
