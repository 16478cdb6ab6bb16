#pragma once
#include <unordered_map>

#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

class Chunklet;
class IWorld;

// Leaves on show only the sections that hold the surface of the land around a chunk, and undoes that. Main thread.
class MinimapSections {
public:
    // In chunks.
    static int RadiusFor(int renderDistance);

    void ShowSurface(IWorld& world, Orbweave::Vector3i centre, int radius);
    // The culler may switch them all again.
    void Restore(IWorld& world);

private:
    void Hide(Chunklet& section);

    std::unordered_map<Orbweave::Vector3i, bool> _chunkletStates;  // whether those that it hid were drawn before
};

}  // namespace Vantor::Cubora
