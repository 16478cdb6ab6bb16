#pragma once

#include <functional>
#include <memory>
#include <vector>
#include "redstone/pistons/PushedBlocksGroup.h"
#include "shared/types/Chunk2i.h"
#include "world/processes/moving/IMovingManager.h"

namespace Vantor::Cubora {

class IPushedBlockController;
class IServiceLocator;
class ITileEntity;
struct EvolvedBlocks;

// One stroke of a piston. Its blocks leave the grid at once, travel one cell, and are written back together. Used with
// the circuits held still.
class PistonMove {
public:
    PistonMove(IServiceLocator& container, int16_t dimension, Direction direction)
        : _container(container), _dimension(dimension), _direction(direction) {}

    // Holds the group's cells until Release; false, holding nothing, when another move has one of them.
    bool Reserve(const PushedBlocksGroup& group);
    void Release();
    // Takes the group's blocks out of the world, and breaks what is in their way.
    void Lift(const PushedBlocksGroup& group);
    // A head that is in no cell.
    void AddHead(Vector3i from, const BlockData& head) { _travellers.push_back({from, head}); }
    // Shows the blocks on their way. `onArrived` comes in a later frame; false when there is nothing to wait for.
    bool Start(std::function<void()> onArrived);

    // Writes the blocks into their new cells; a head only `withHead`. Any thread, but only the main one builds them
    // as a player would and lets them fall.
    void Land(bool withHead);
    bool Touches(Chunk2i column) const;
    // Writes and announces a cell, also of a column that is about to be saved and unloaded.
    void Write(Vector3i position, const BlockData& cell) const;
    BlockData Read(Vector3i position) const;

private:
    struct Traveller {
        Vector3i From;
        BlockData Cell;
        std::shared_ptr<ITileEntity> Tile = nullptr;
    };

    Traveller Take(const BlockInfo& cell) const;
    void Destroy(Vector3i position) const;
    void Build(const Traveller& traveller, Vector3i destination) const;
    void DropAsItem(Vector3i position, const BlockData& cell) const;
    void CheckAroundEmptied(Vector3i position) const;

    IServiceLocator& _container;
    const int16_t _dimension;
    const Direction _direction;
    Id _id;
    std::vector<Traveller> _travellers;
    std::vector<std::shared_ptr<IPushedBlockController>> _pushedBlocks;
};

}  // namespace Vantor::Cubora
