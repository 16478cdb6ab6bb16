/*
 * Implements the blocks that give light and can be placed or used: torch, lantern, campfire and
 * fire, and hands out their table. Torches and lanterns are first constructed, which picks the
 * block data from the tapped side and tests the hold, and then built, which repeats the test for
 * builds that don't come from a player. The direction of the hold travels between the two steps in
 * the overlay of the block data. Campfires pass their use on to a tile entity, and fire reacts to
 * a tap according to the held item.
 */
#include "world/blocks/kinds/LightBlocks.h"

#include "common/DirectionExtension.h"
#include "common/Vector3Extension.h"
#include "items/Item.h"
#include "player/IPlayerController.h"
#include "player/avatar/PlayerMob.h"
#include "shared/types/BlockDatas.h"
#include "tileentities/Campfire.h"
#include "world/blocks/BlockActions.h"
#include "world/blocks/Is.h"
#include "world/blocks/kinds/KindTable.h"
#include "world/blocks/kinds/Stations.h"
#include "world/blocks/kinds/TileEntityBlock.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

using namespace KindTable;

using enum ItemId;

// The decor tells the two forms of a torch apart. Only the hanging form also stores a wall
// direction, as its overlay.
constexpr uint8_t Standing = 0, OnWall = 1;

BlockData StandingTorch(ItemId itemId) {
    return BlockData({.ItemId = itemId, .DecorId = Standing, .Width = 1});
}
BlockData WallTorch(ItemId itemId, Direction wall) {
    return BlockData({.ItemId = itemId, .DecorId = OnWall, .Width = 1, .Overlay = wall});
}

// Works by exclusion: a floor that is not named here holds a torch, collider or not. Stairs and
// slabs do so only upside down, when their full side is on top.
bool FloorHoldsTorch(const BlockData& floor) {
    ItemId id = floor.ItemId();
    return !Is::Torch(id) && !Is::Sign(id) && (!Is::Stairs(id) || Is::StairsLikeBlockUpsideDown(floor)) &&
           (!Is::Slab(id) || Is::SlabUpsideDown(floor)) &&
           !Is::OneOf(id, Air, Sapling, Leaves, Shrub, Dead_Bush, Piston_Head, TNT, Chest, Redstone, Crafting_Table,
                      Farmland, Furnace, Burning_Furnace, Ladder, Cactus, Sugar_Canes, Glowstone, Iron_Bars, Glass_Pane,
                      Vines, Cauldron, Tripwire, Flower_Pot_Block, Lantern);
}

// The direction leads from the torch to the wall. Stairs hold a torch only if they face that same
// way, and slabs don't hold one in either half. The wall must also be a collider at least half a
// cell high.
bool WallHoldsTorch(const BlockData& wall, Direction direction) {
    ItemId id = wall.ItemId();
    return BlockOf(wall).IsCollider() && wall.Height() >= 0.5f && !Is::FenceOrWallUnder(wall) && !Is::Sign(id) &&
           !Is::Slab(id) && (!Is::Stairs(id) || wall.FaceDirection() == direction) &&
           !Is::OneOf(id, Glass_Pane, Cake_Block, Iron_Bars, Flower_Pot_Block, Glowstone, Leaves, Piston_Head, Tripwire,
                      Ladder, Cauldron, Farmland);
}

// Stands on a block or hangs from one.
class BlockLantern : public Block {
public:
    using Block::Block;

    Engine::Box GetBoundBox(const BlockData&) const override { return {{}, {0.35f, 0.505f, 0.35f}}; }

    bool Construct(const BlockPlacing& placing, BlockData& newBlock) const override {
        Direction side = placing.NormalDirInv;
        newBlock = {};
        // None is refused here because CanBuild would take it for Down. Sideways directions fail
        // inside CanBuild.
        if (side == Direction::None || !CanBuild(placing.Position, side)) return false;
        // Only a hanging lantern stores its direction. A standing one stores None, which CanBuild
        // reads as Down when Build passes the overlay back to it.
        newBlock = BlockData({.ItemId = placing.ItemId, .Overlay = side == Direction::Up ? side : Direction::None});
        return true;
    }

    bool Build(const BlockBuilding& building, bool& sendChanges) const override {
        sendChanges = true;
        // A player's lantern had this test in Construct; for other builds this is the place where
        // the hold is checked.
        if (!building.IsPlayer && !CanBuild(building.Position, building.BlockToBuild.OverlayDirection())) return false;
        return Block::Build(building, sendChanges);
    }

private:
    static bool CanBuild(const BlockDataPosition& bdp, Direction direction) {
        if (direction == Direction::None) direction = Direction::Down;
        if (!IsVertical(direction)) return false;
        // The neighbour must be solid on the side that faces the lantern: the top of the block
        // below, or the underside of the block above.
        return BlockOf(bdp.Shift(direction).BlockData()).IsSolid(Anti(direction));
    }
};

class BlockCampfire : public TileEntityBlock {
public:
    using TileEntityBlock::TileEntityBlock;

    bool Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3,
             IServiceLocator& container) const override {
        // An empty hand does nothing here, so the code after this can count on a player with an
        // item.
        if (!playerController || playerController->PlayerMob().IsSneaking() || !playerController->ItemInHand() ||
            Stations::IsWatching(container))
            return false;
        auto campfire = container.TileEntityManager()->GetCampfire(blockWorldPos);
        // Without a tile entity at this position the tap counts as unused.
        return campfire && campfire->Use(*playerController);
    }

    // Only dispensers and burning arrows light it this way.
    bool Ignite(IPlayerController* playerController, const BlockData& blockData, Vector3i blockWorldPos,
                Engine::Vector3 normal, IServiceLocator& container) const override {
        if (playerController) return Block::Ignite(playerController, blockData, blockWorldPos, normal, container);
        auto campfire = container.TileEntityManager()->GetCampfire(blockWorldPos);
        if (campfire) campfire->LitUp(true);
        return campfire != nullptr;
    }

    bool Construct(const BlockPlacing& placing, BlockData& newBlock) const override {
        Block::Construct(placing, newBlock);
        // Has to follow the base Construct, which fills newBlock and would overwrite the height.
        newBlock.CodeHeight(11);
        return true;
    }

protected:
    // Needs a full cube below. One campfire can't stand on another, for instance, because Thin
    // clears IsCube in its row.
    bool CanStand(const BlockBuilding& building) const override {
        const Block& ground = BlockOf(Ground(building));
        return ground.IsCollider() && ground.IsCube();
    }
};

class BlockFire : public Block {
public:
    using Block::Block;

    // A tap puts it out, unless it places a block there.
    bool Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3,
             IServiceLocator& container) const override {
        // Without a player the item stays null, and the fire goes out as it does for an empty
        // hand.
        std::shared_ptr<Item> item = playerController ? playerController->ItemInHand() : nullptr;
        if (item && item->ItemId == Flint_and_Steel) {
            // Flint and steel is used up as usual, but the fire stays and the tap is spent.
            playerController->UseItemInHand(false, ItemAction::Using, BlockDatas::AirBlock);
            return true;
        }
        // These items are for placing, so the tap is left unused and the fire is not put out here.
        if (item && (item->ItemId <= Painting || item->ItemId == Sign_item)) return false;
        container.World()
            ->GetBlockDataPosition(blockWorldPos, false)
            .SetBlock(BlockDatas::AirBlock, {.Render = true, .Announce = true});
        return true;
    }
};

// clang-format off
constexpr BlockKind LightKinds[] = {
    {ItemId::Torch, Thin({.IsCollider = false, .BlockType = Shape::Torch, .LightLevel = 14, .DestroyAfterFall = true, .IsLikeVines = true, .MaxDecorId = 1, .Hardness = 0, .CanGetFireFromLava = true, .Dug = DigSound::Wood}), Kind<BlockTorch>},
    {ItemId::Fire, Thin({.IsCollider = false, .BlockType = Shape::Fire, .SubMeshId = SubmeshID::Fire, .LightLevel = 15, .Hardness = 1, .Destroyed = BreakSound::None}), Kind<BlockFire>},
    {ItemId::Portal, {.IsCollider = false, .IsTransparent = Transparency::Transparent, .LightLevel = 11, .Hardness = 0.3f, .Destroyed = BreakSound::Glass}},
    {ItemId::Campfire, Thin(Chopped({.BlockType = Shape::Campfire, .LightLevel = 15, .SilkTouch = true, .BlastResistance = 10, .CanBeIgnited = false, .Built = BuildSound::Wood})), Kind<BlockCampfire>},
    {ItemId::Lantern, Thin({.IsCollider = false, .BlockType = Shape::Lantern, .LightLevel = 15, .DestroyAfterFall = true, .Hardness = 3.5f, .HarvestTools = {Tool::None, Tool::Pickaxe}, .HarvestMaterials = {Material::None, Material::Wooden, Material::Stone, Material::Iron, Material::Dimond, Material::Golden}, .DiggingAccelerators = {Material::None, Material::Wooden, Material::Stone, Material::Iron, Material::Dimond, Material::Golden}, .BlastResistance = 3.5f, .CanGetFireFromLava = true, .Dug = DigSound::Wood}), Kind<BlockLantern>},
};
// clang-format on

}  // namespace

// For a standing torch the direction has no effect: the floor is always the cell below, and the
// torch's own cell must not hold carpet or a glass pane. For a hanging one the direction picks the
// neighbour to test.
bool BlockTorch::CanBuildTorch(const BlockDataPosition& bdp, const BlockData& torch, Direction direction) {
    if (torch.DecorId() != Standing) return WallHoldsTorch(bdp.Shift(direction).BlockData(), direction);
    return FloorHoldsTorch(bdp.Down().BlockData()) && !Is::OneOf(bdp.BlockData().ItemId(), Carpet, Glass_Pane);
}

// Tries south, east, north and west in that order, so with walls to the east and west the torch
// hangs on the east one. If this returns false, newBlock still holds the last torch tried and must
// not be used.
bool BlockTorch::Check4Directions(const BlockDataPosition& position, ItemId itemId, BlockData& newBlock) {
    bool isInGrass = Is::FernOrTallGrass(position.BlockData());
    for (Direction wall : {Direction::South, Direction::East, Direction::North, Direction::West}) {
        // In fern or tall grass the torch always stands, so each round tests the floor and the
        // walls don't count.
        newBlock = isInGrass ? StandingTorch(itemId) : WallTorch(itemId, wall);
        if (CanBuildTorch(position, newBlock, wall)) return true;
    }
    newBlock = StandingTorch(itemId);
    return CanBuildTorch(position, newBlock, Direction::Down);
}

bool BlockTorch::ConstructTorch(const BlockPlacing& placing, BlockData& newBlock) {
    BlockData target = placing.Position.BlockData();
    // Up means the underside of a block was tapped, where no torch can hang, so another hold is
    // looked for around the cell. A cell on fire is treated the same way, whichever side was
    // tapped.
    if (target.ItemId() == Fire || placing.NormalDirInv == Direction::Up)
        return Check4Directions(placing.Position, placing.ItemId, newBlock);
    if (placing.NormalDirInv != Direction::Down) {
        newBlock = WallTorch(placing.ItemId, placing.NormalDirInv);
        if (CanBuildTorch(placing.Position, newBlock, placing.NormalDirInv)) return true;
        // Grass is the exception: a torch that finds no hold on the tapped side may still stand on
        // the floor there. Elsewhere a failed wall is final.
        if (!Is::FernOrTallGrass(target)) return false;
    }
    newBlock = StandingTorch(placing.ItemId);
    return CanBuildTorch(placing.Position, newBlock, Direction::Down);
}

bool BlockTorch::Build(const BlockBuilding& building, bool& sendChanges) const {
    sendChanges = true;
    const BlockData& torch = building.BlockToBuild;
    // A player's torch was checked when it was constructed.
    if (!building.IsPlayer && !CanBuildTorch(building.Position, torch, torch.OverlayDirection())) return false;
    // The block has to be accepted before its entity is registered, or a refused torch would leave
    // an entity without a block.
    if (!Block::Build(building, sendChanges)) return false;
    // A mere check must leave no trace, so it registers nothing.
    if (!building.CheckOnly) TileEntitiesOf(building).RegisterEntity(building.Position.WorldPos, building.EntityName);
    return true;
}

Engine::Box BlockTorch::GetBoundBox(const BlockData& data) const {
    if (data.DecorId() == Standing) return {{0, -0.17f, 0}, {0.105f, 0.325f, 0.105f}};
    Direction wall = data.OverlayDirection();
    // A hanging torch needs one of the horizontal directions, which end at West. Other data gets a
    // default box.
    if (data.DecorId() != OnWall || wall > Direction::West) return {};
    bool alongX = wall == Direction::East || wall == Direction::West;
    // The centre moves 0.4 from the middle of the cell towards the wall and 0.03 down. The longer
    // horizontal side of the box then follows the axis that the wall lies on, X for east and west.
    Engine::Vector3 centre = Utils::ToV3(Utils::ToV3i(wall)) * 0.4f + Engine::Vector3(0, -0.03f, 0);
    return {centre, alongX ? Engine::Vector3(0.4f, 0.24f, 0.105f) : Engine::Vector3(0.105f, 0.24f, 0.4f)};
}

std::span<const BlockKind> LightBlocks() {
    return LightKinds;
}

}  // namespace Vantor::Cubora
