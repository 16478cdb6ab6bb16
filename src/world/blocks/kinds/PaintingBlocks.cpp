/*
 * Lets a painting choose its picture and hang itself on a wall. Construct stores the chosen
 * picture as the decor, and Build hands that block to the painting controller, which decides
 * whether it fits and collects the changed cells. They are then announced as one batch.
 */
#include "common/DirectionExtension.h"
#include "frame/services/IServiceLocator.h"
#include "player/building/IBuildManager.h"
#include "world/blocks/PaintingController.h"
#include "world/blocks/kinds/KindTable.h"
#include "world/storage/EvolvedBlocks.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

using namespace KindTable;

PaintingController& Paintings(IServiceLocator& container) {
    return container.GeneralBuildManager()->PaintingController();
}

class BlockPainting : public Block {
public:
    using Block::Block;

    Engine::Box GetBoundBox(const BlockData&) const override { return {{}, Engine::Vector3::One * 0.5f}; }

    // The picture is left to chance and to the room on the wall.
    bool Construct(const BlockPlacing& placing, BlockData& newBlock) const override {
        // The face looks away from the wall: a painting on a wall to its North faces South, while
        // Overlay keeps North.
        Direction face = Anti(placing.NormalDirInv);
        uint8_t picture = 0;
        Paintings(placing.Container).GetPaintingSize(face, placing.Position.WorldPos, picture);
        newBlock = BlockData({.ItemId = ItemId::Painting,
                              .DecorId = picture,
                              .Height = 1,
                              .Width = 1,
                              .Face = face,
                              .Overlay = placing.NormalDirInv});
        return true;
    }

    bool Build(const BlockBuilding& building, bool& sendChanges) const override {
        sendChanges = true;
        // Only air gives way to a painting. sendChanges is already true here, also for a refusal.
        if (building.Position.BlockData().ItemId() != ItemId::Air) return false;
        EvolvedBlocks updated;
        if (!Paintings(building.Container).Build(building.Position, building.BlockToBuild, updated, building.CheckOnly))
            return false;
        // A mere check runs through the same controller call, but announces nothing.
        if (!building.CheckOnly) building.Container.World()->RaiseUpdatedBlockEvents(updated);
        return true;
    }
};

// clang-format off
constexpr BlockKind PaintingKinds[] = {
    {ItemId::Painting, Thin({.IsCollider = false, .BlockType = Shape::Painting, .SubMeshId = SubmeshID::Painting, .IsLikeVines = true, .MaxDecorId = 16, .Hardness = 0}), Kind<BlockPainting>},
};
// clang-format on

}  // namespace

std::span<const BlockKind> PaintingBlocks() {
    return PaintingKinds;
}

}  // namespace Vantor::Cubora
