#pragma once

#include <vector>
#include "world/storage/BlockInfo.h"

namespace Vantor::Cubora {

class IWorld;

// What a piston does to the kinds of blocks.
namespace PistonBlocksInteractions {

bool IsPushable(ItemId itemId);
// Rails break only when they are pushed up or down.
bool IsDestroyable(ItemId itemId, Direction direction);
// Whether it leaves an item when it breaks.
bool IsDropping(ItemId itemId);
// Whether it drags its six neighbours along.
bool IsSticky(ItemId itemId);

}  // namespace PistonBlocksInteractions

// The cells that travel with a piston's head, and those that break in their way.
class PushedBlocksGroup {
public:
    struct Stroke {
        bool Push = true;
        // The head drags what is stuck to it.
        bool Sticky = false;
    };

    // Of the piston at `start`. When it pulls, its head is one of the cells.
    PushedBlocksGroup(IWorld& world, Vector3i start, Direction faceDir, Stroke stroke);
    // Of one cell.
    PushedBlocksGroup(const BlockData& data, Vector3i position) : ToMove{{position, data}}, CanMove(true) {}

    std::vector<BlockInfo> ToMove;
    // Also air and liquids.
    std::vector<BlockInfo> ToDestroy;
    bool CanMove = false;
    // It reaches into land that isn't there.
    bool IsCutOff = false;

private:
    BlockData Look(Vector3i position);
    bool Grow();
    // False when the cell doesn't give way.
    bool PushInto(Vector3i position);
    void DragAlong(Vector3i position);
    void Break(const BlockInfo& cell);
    bool IsMoving(Vector3i position) const;

    IWorld* _world = nullptr;
    Vector3i _start;
    Direction _faceDirection = Direction::None;
    Stroke _stroke;
};

}  // namespace Vantor::Cubora
