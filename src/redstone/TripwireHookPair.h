#pragma once

#include <array>
#include <vector>
#include "engine/maths/Maths.h"
#include "shared/types/BlockData.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class Chunk;
class IServiceLocator;

struct TripwireHook {
    Vector3i WorldPos;
    // Towards the block that it hangs on; the wire runs the other way.
    Direction OverlayDirection = Direction::None;

    bool operator==(const TripwireHook&) const = default;
};

// Two hooks that face each other. While wire fills the lane between them, whatever is on it gives both full power.
class TripwireHookPair {
public:
    // In test mode it reads the stand-alone world's cells and writes none.
    TripwireHookPair(TripwireHook first, TripwireHook second, IServiceLocator* container, bool testModeEnabled);

    bool IsConnected() const { return _isConnected; }
    bool Activated() const { return _activated; }
    bool ContainsElement(Vector3i worldPos) const { return worldPos == _hooks[0] || worldPos == _hooks[1]; }

    void CheckConnection();
    // A wire that tears gives a pulse, one that is cut doesn't.
    void OnBlockChanged(Vector3i worldPos, const BlockData& newData);
    void CutWire(Vector3i worldPos);
    void OnTick(int64_t tick);
    // The hooks may not know whether it is tripped: its next tick tells them.
    void TellAnew() { _isTold = false; }
    // Switches the hooks off.
    void Dispose();

private:
    bool IsInLane(Vector3i worldPos) const;
    bool IsLandThere() const;
    bool IsTripped() const;
    bool IsTrippedByPlayer() const;
    bool IsTrippedIn(Chunk& chunk) const;
    void SetConnected(bool isConnected);
    void UpdateBlockState() const;

    std::array<Vector3i, 2> _hooks;
    std::vector<Vector3i> _trapLane;
    std::vector<Vector2i> _chunkPositions;
    Engine::Box _lineBounds;
    bool _activated = false, _isConnected = false, _isTold = false;
    IServiceLocator* _container;
    bool _testModeEnabled;
};

}  // namespace Vantor::Cubora
