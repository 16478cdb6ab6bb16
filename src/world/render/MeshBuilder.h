#pragma once

namespace Vantor::Cubora {

// Builds the meshes of chunk sections on workers.
class MeshBuilder {
public:
    // Drops the queued work.
    static void ClearTasks();
    static void Stop();
};

}  // namespace Vantor::Cubora
