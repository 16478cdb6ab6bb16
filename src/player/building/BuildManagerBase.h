/*
 * Joins two directions of work in one object. Requests come in through Build and Dig and change
 * cells; the world reports changed cells to OnBlockChanged and OnLiquidBlockChanged, which see to
 * the fences, rails, portals and concrete powder around them. A method that takes an EvolvedBlocks
 * works on its caller's list, so that several changes can be announced together.
 */
#pragma once

#include <memory>
#include <vector>

#include "engine/core/Event.h"
#include "player/building/IBuildManager.h"
#include "world/blocks/PaintingController.h"

namespace Vantor::Cubora {

class FallingManager;
class IWorld;

// Builds and digs for every actor of the world, and has the neighbours of each changed cell react. It is the base of
// nothing: BuildManager, with which a player points, hands the work to it.
class BuildManagerBase : public IBuildManager, public Engine::Subscriber {
public:
    explicit BuildManagerBase(IServiceLocator* container);
    // Defined in a source file that includes FallingManager.h: here the class is only declared,
    // and a unique_ptr can't delete an incomplete type.
    ~BuildManagerBase() override;

    Cubora::PaintingController& PaintingController() override { return _paintingController; }

    NetBuildResult Build(const BuildRequest& request) override;
    // Using a block isn't done here, so the answer is false whatever is passed.
    bool Use(Vector3i, IPlayerController*, Engine::Vector3, IServiceLocator&) override { return false; }

    void Dig(Vector3i worldBlockPos, IPlayerController* playerController, bool ignoreCheckNeighbours) override;
    void Dig(EvolvedBlocks& updated, Vector3i worldBlockPos, IPlayerController* playerController,
             DigFlags flags) override;
    void ProcessDestroy(const BlockDataPosition& position, IPlayerController* playerController, EvolvedBlocks& updated,
                        DestroyFlags flags) override;
    void ProcessDestroy(const BlockDataPosition& position, const BlockData& block, IPlayerController* playerController,
                        EvolvedBlocks& updated, DestroyFlags flags) override;
    void CheckAndRemoveFire(Vector3i pos) override;
    void RemoveFence(Vector3i worldPos) override;
    void RemovePainting(const BlockDataPosition& position, const BlockData& block) override;

    // True if at least one cell began to fall. The search goes upwards from the given cell, so
    // pass the lowest one that may have lost its ground.
    bool CheckFallingBlock(const BlockDataPosition& position, bool checkVines) override;
    bool CheckFallingBlock(Vector3i position, bool checkVines) override;
    void CheckGroundPtr(const VoxelPtr& ptr) override;
    bool VinesHasTrunk(const BlockDataPosition& position, TrunkFlags flags) override;
    void RemoveNeighborsFenceConnections(Vector3i pos) override;
    void TryUpdateNeighbors(Vector3i worldBlockPos, Chunk* chunk, const BlockData& oldBlock, const BlockData& newBlock,
                            EvolvedBlocks& updated, NeighborFlags flags) override;

protected:
    // Takes one of the stack from a player who plays for survival.
    virtual void RemoveItem(IPlayerController& playerController, const std::shared_ptr<Item>& item);

private:
    using Positions = std::vector<Vector3i>;
    using Cells = std::vector<BlockData>;

    IWorld& World() const;
    void OnInjectedGame();
    void OnEjectedGame();
    // On a worker.
    void OnBlockChanged(Chunk* chunk, const Positions& positions, const Cells& oldData, const Cells& newData);
    // Index i of `positions` and of `newData` stands for the same cell.
    void OnLiquidBlockChanged(Chunk* chunk, const Positions& positions, const Cells& oldData, const Cells& newData);

    NetBuildResult BuildInternal(const BuildRequest& request, Vector3i hitPos);
    void PayForBlock(const BuildRequest& request, const BlockData& newBlock, Vector3i position);

    // Not owned. Routines and tasks that are put off to the main thread go on using it after the
    // call that started them.
    IServiceLocator* _container;
    // Made once with the builder, then told of each game that is injected and disposed when it is
    // ejected.
    std::unique_ptr<FallingManager> _fallingManager;
    Cubora::PaintingController _paintingController;
};

}  // namespace Vantor::Cubora
