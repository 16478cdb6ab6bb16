#pragma once

namespace Vantor::Cubora {

// Decides when sections are meshed.
class IMeshBuilderUpdater {
public:
    virtual ~IMeshBuilderUpdater() = default;
    // For good: the world is being left.
    virtual void StopRunning() = 0;
};

}  // namespace Vantor::Cubora
