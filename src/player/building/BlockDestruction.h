#pragma once

#include "player/building/IBuildManager.h"
#include "shared/types/GameType.h"
#include "world/storage/BlockDataPosition.h"

namespace Vantor::Cubora {

class Block;
class ITileEntityManager;

// The destruction of one block of a loaded chunk: first what falls out of it, then what becomes of its cell and of
// those around. On the thread of whoever destroys.
class BlockDestruction {
public:
    BlockDestruction(IServiceLocator& container, IBuildManager& builder, const BlockDataPosition& position,
                     const BlockData& block, IPlayerController* player, EvolvedBlocks& updated, DestroyFlags flags);

    static bool IsIndestructible(const BlockData& block);
    void Run();

private:
    // --- What it yields
    void Yield();
    void YieldFrame();
    void BreakPistonHead();
    void BreakPistonBase();
    void RemovePistonPart(Vector3i place);
    void StopPistonEngine(Vector3i base);
    // True when the tool was good enough.
    bool DropIfHarvested();
    void DropBlock(ItemId id, bool silkTouch);
    void DropContents();
    ITileEntityManager& Tiles() const;

    // --- Its cell
    void ApplyKindRule();
    void RemoveMelonOrPumpkin();
    void MeltIce();
    void UncoverGrass();
    void UpdateSurroundings();
    void RewardPlayer();
    void Record(const BlockData& newBlock);
    bool IsSnowyFlower() const;
    GameType Mode() const;

    IServiceLocator& _container;
    IBuildManager& _builder;
    const BlockDataPosition _position;
    const Vector3i _place;
    const BlockData _block;
    const Block& _kind;
    IPlayerController* const _player;
    EvolvedBlocks& _updated;
    DestroyFlags _flags;
};

}  // namespace Vantor::Cubora
