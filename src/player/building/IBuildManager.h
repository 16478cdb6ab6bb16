#pragma once

#include <memory>
#include "engine/maths/Maths.h"
#include "shared/types/BlockData.h"
#include "shared/types/NetRecords.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

struct AABBRaycastResult;
struct BlockDataPosition;
class Chunk;
struct EvolvedBlocks;
class IPlayerController;
class IServiceLocator;
class Item;
class PaintingController;
class VoxelPtr;

// An item that a player puts against the face of a block.
struct BuildRequest {
    const AABBRaycastResult& Hit;
    IPlayerController& Player;
    Engine::Vector3 LookDirection;
    // Void for an empty hand.
    Orbweave::ItemId ItemId = Orbweave::ItemId::Void;
    uint8_t DecorId = 0;
    bool IsBlock = false;
    // The stack that pays for it.
    std::shared_ptr<Cubora::Item> Item = nullptr;
    // Only asks whether and where it would be built.
    bool CheckOnly = false;
};

struct DigFlags {
    bool drop = true;
    // Light and meshes follow together with the frame's other changes.
    bool ignoreCheckNeighbours = false;
};

struct DestroyFlags {
    // False when the caller writes the replacement itself.
    bool setAir = true;
    bool drop = true;
    bool ignoreCheckNeighbours = false;
};

struct TrunkFlags {
    // What the vine hangs on has just begun to fall.
    bool upIsFalling = false;
    // Other vines count as a hold.
    bool checkUpper = false;
};

struct NeighborFlags {
    // The change itself goes into the batch too.
    bool isAddUpdatedBlock = true;
    bool checkOnly = false;
};

// Places and destroys blocks with all that follows for their neighbours. Who passes a batch announces it. Whatever
// takes a pointer to a player also works without one.
class IBuildManager {
public:
    virtual ~IBuildManager() = default;

    virtual Cubora::PaintingController& PaintingController() = 0;

    // --- Placing. Main thread.

    // Also sets out boats, carts, rockets and the creatures of eggs; their result is the empty one.
    virtual NetBuildResult Build(const BuildRequest& request) = 0;
    virtual bool Use(Vector3i blockWorldPos, IPlayerController* playerController, Engine::Vector3 normal,
                     IServiceLocator& container) = 0;

    // --- Destroying

    // With drops; announces the changes itself.
    virtual void Dig(Vector3i worldBlockPos, IPlayerController* playerController, bool ignoreCheckNeighbours) = 0;
    virtual void Dig(EvolvedBlocks& updated, Vector3i worldBlockPos, IPlayerController* playerController,
                     DigFlags flags) = 0;
    // The batch says air for the cell in any case: who replaces the block records that afterwards.
    virtual void ProcessDestroy(const BlockDataPosition& position, IPlayerController* playerController,
                                EvolvedBlocks& updated, DestroyFlags flags) = 0;
    // For a block that may have left its cell already.
    virtual void ProcessDestroy(const BlockDataPosition& position, const BlockData& block,
                                IPlayerController* playerController, EvolvedBlocks& updated, DestroyFlags flags) = 0;
    // Puts out the fires around the cell that have nothing to stand on or to burn.
    virtual void CheckAndRemoveFire(Vector3i pos) = 0;
    // Frees the creatures tied to it.
    virtual void RemoveFence(Vector3i worldPos) = 0;
    virtual void RemovePainting(const BlockDataPosition& position, const BlockData& block) = 0;

    // --- Neighbours

    // Lets an unsupported column fall; true when something does. With `checkVines`, what was attached comes off.
    virtual bool CheckFallingBlock(const BlockDataPosition& position, bool checkVines) = 0;
    virtual bool CheckFallingBlock(Vector3i position, bool checkVines) = 0;
    // Ground that hangs in the air comes down in a moment, and so does that beside it. Main thread.
    virtual void CheckGroundPtr(const VoxelPtr& ptr) = 0;
    // Whether an attached block has something to hold on to.
    virtual bool VinesHasTrunk(const BlockDataPosition& position, TrunkFlags flags) = 0;  // spare
    virtual void RemoveNeighborsFenceConnections(Vector3i pos) = 0;                       // spare
    // Fences and panes around a changed cell join anew, and mushrooms see whether they may stay.
    virtual void TryUpdateNeighbors(Vector3i worldBlockPos, Chunk* chunk, const BlockData& oldBlock,
                                    const BlockData& newBlock, EvolvedBlocks& updated, NeighborFlags flags) = 0;
};

}  // namespace Vantor::Cubora
