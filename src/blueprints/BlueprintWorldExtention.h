#pragma once
#include <optional>
#include <span>
#include <vector>

#include "blueprints/BlueprintRotation.h"
#include "shared/types/BlockData.h"
#include "shared/types/NetRecords.h"
#include "world/storage/BlockDataPosition.h"

namespace Vantor::Cubora {

using namespace Orbweave;

struct EvolvedBlocks;
class IPlayerController;
class IServiceLocator;
class IWorld;

// Puts the cells of blueprints into the world, and turns planned blocks into real ones. Who passes a batch announces
// it. Any thread.
struct BlueprintWorldExtention {
    static constexpr CellWrite DirtyWrite{.Render = true, .Deferred = true};
    // Without a chunk above and below the world, too.
    static BlockDataPosition PlaceOf(IWorld& world, Vector3i worldPos);
    static void ClearFlags(BlockData& cell);
    // Large changes go out a layer a batch, so that none of their listeners holds up a frame.
    static void Announce(IWorld& world, std::span<const EvolvedBlocks> batches);

    // --- Placing; what containers in the way hold falls out.
    struct PlaceFlags {
        // As a real block, not as a planned one.
        bool instant = false;
        bool visible = false;
    };
    static void PlaceBlueprintBlock(EvolvedBlocks& updated, const BlockDataPosition& place, BlockData block,
                                    PlaceFlags flags);
    // Makes a bed, a door or a piston air when its other half would be outside a box of this size.
    static void ZeroIfOutOfBounds(Vector3i size, Vector3i cell, BlockData& block);

    // --- What spawners, signs and item frames hold: a record each, with its length in front, low byte first.
    static bool KeepsContents(ItemId itemId);
    static std::vector<uint8_t> SerializeTileEntities(IServiceLocator& container, std::span<const Vector3i> tiles);
    // A record without a place is passed over, and a damaged one costs only itself.
    static void DeserializeTileEntites(IServiceLocator& container, std::span<const uint8_t> records,
                                       std::span<const std::optional<Vector3i>> tiles);
    // To the friends in an open world, of blocks that stand by now.
    static void TellContents(IServiceLocator& container, std::span<const std::optional<Vector3i>> tiles);

    // --- Building
    struct BuildFlags {
        // By a player's tap, not as one of many.
        bool singleBuild = false;
        bool checkOnly = false;
    };
    // By the rules of its kind; only a planned block that is shown.
    static NetBuildResult BuildBlock(IPlayerController& playerController, Vector3i worldPos, const BlockData& planned,
                                     IServiceLocator& container, EvolvedBlocks& updated, BuildFlags flags);
    // Whether the local player could, also while it is hidden.
    static bool CanBuildBlock(IServiceLocator& container, Vector3i worldPos);
    // Whatever the rules say.
    static void ClearBlueprintFlags(Vector3i worldPos, IServiceLocator& container, EvolvedBlocks& updated);
    static void ShowAdjucentBlocks(Vector3i worldPos, IServiceLocator& container);
    // Rails in the corners of a finished box join those around it.
    static void MergeWithWorld(IServiceLocator& container, Vector3i position, Vector3i size,
                               BlueprintRotation rotation);
    // Notes that the player has built a first one. Main thread.
    static void BlueprintBuilded();

    // --- Erasing; nothing is announced.
    static void Erase(const BlockDataPosition& place);
    // Only the planned blocks of a box.
    static void EraceBlueprintBlocks(Vector3i position, Vector3i size, IServiceLocator& container);
};

}  // namespace Vantor::Cubora
