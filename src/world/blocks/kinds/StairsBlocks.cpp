/*
 * Places stairs and lists their kinds. Construct picks the face and whether the stairs hang upside
 * down; Build then leaves the work to StairsBuilder, which collects the cells it changed, and
 * announces those to the world. A build that only checks goes through the same builder but raises
 * no events.
 */
#include "common/DirectionExtension.h"
#include "common/Vector3Extension.h"
#include "frame/services/IServiceLocator.h"
#include "player/building/StairsBuilder.h"
#include "world/blocks/kinds/HalfPlacing.h"
#include "world/blocks/kinds/KindTable.h"
#include "world/storage/EvolvedBlocks.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

using namespace KindTable;

class BlockStairs : public Block {
public:
    using Block::Block;

    bool Construct(const BlockPlacing& placing, BlockData& newBlock) const override {
        constexpr uint8_t UpsideDown = 5;
        // The stairs face against the look direction. Additional data is 5 for the upper half and
        // 0 for the lower. Writing uint8_t{0} keeps the conditional a byte; with a plain 0 it
        // would be an int, which braces don't narrow silently.
        newBlock = BlockData({.ItemId = placing.ItemId,
                              .Face = Anti(ToDirection4(placing.LookDirection)),
                              .AdditionalData = IsPlacedInUpperHalf(placing) ? UpsideDown : uint8_t{0}});
        return true;
    }

    // Replaces Block::Build without calling it, so a step added there doesn't reach stairs. The
    // flag is set to true even when building fails, so callers should look at the result first.
    bool Build(const BlockBuilding& building, bool& sendChanges) const override {
        sendChanges = true;
        EvolvedBlocks updated;
        bool isBuilt = StairsBuilder::Build(building.BlockToBuild, building.Position.WorldPos, updated,
                                            building.Container, building.CheckOnly);
        // Events go out only for a real and successful build; a check must leave no trace for
        // listeners.
        if (isBuilt && !building.CheckOnly) building.Container.World()->RaiseUpdatedBlockEvents(updated);
        return isBuilt;
    }
};

// clang-format off
constexpr BlockKind StairsKinds[] = {
    {ItemId::Oak_Wood_Stairs, Stairs(Planks({})), Kind<BlockStairs>},
    {ItemId::Cobblestone_Stairs, Stairs(Mined({.BlastResistance = 30, .CanBeIgnited = false})), Kind<BlockStairs>},
    {ItemId::Brick_Stairs, Stairs(Mined({.BlastResistance = 30, .CanBeIgnited = false})), Kind<BlockStairs>},
    {ItemId::Stone_Brick_Stairs, Stairs(Mined({.Hardness = 1.5f, .BlastResistance = 30, .CanBeIgnited = false})), Kind<BlockStairs>},
    {ItemId::Nether_Brick_Stairs, Stairs(Mined({.BlastResistance = 30, .CanBeIgnited = false, .Built = BuildSound::Stone})), Kind<BlockStairs>},
    {ItemId::Sandstone_Stairs, Stairs(Mined({.Hardness = 0.8f, .BlastResistance = 4, .CanBeIgnited = false}, DigSound::Sand)), Kind<BlockStairs>},
    {ItemId::Spruce_Wood_Stairs, Stairs(Planks({})), Kind<BlockStairs>},
    {ItemId::Birch_Wood_Stairs, Stairs(Planks({})), Kind<BlockStairs>},
    {ItemId::Jungle_Wood_Stairs, Stairs(Planks({})), Kind<BlockStairs>},
    {ItemId::Quartz_Stairs, Stairs(Mined({.Hardness = 0.8f, .BlastResistance = 4, .CanBeIgnited = false})), Kind<BlockStairs>},
    {ItemId::Acacia_Wood_Stairs, Stairs(Planks({})), Kind<BlockStairs>},
    {ItemId::Dark_Oak_Wood_Stairs, Stairs(Planks({})), Kind<BlockStairs>},
    {ItemId::Red_Sandstone_Stairs, Stairs(Mined({.Hardness = 0.8f, .BlastResistance = 4, .CanBeIgnited = false}, DigSound::Sand)), Kind<BlockStairs>},
};
// clang-format on

}  // namespace

// Materials are told apart by item id, the six woods included, which is why Construct passes on no
// decor.
std::span<const BlockKind> StairsBlocks() {
    return StairsKinds;
}

}  // namespace Vantor::Cubora
