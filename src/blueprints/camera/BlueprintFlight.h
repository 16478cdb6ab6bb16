#pragma once
#include <array>

#include "engine/maths/Maths.h"
#include "frame/tasks/TaskContainer.h"
#include "shared/types/Guid.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class BlueprintManager;
class IServiceLocator;

// The player's camera circles a finished building once, with the interface hidden. The blueprint manager owns it.
class BlueprintFlight {
public:
    static constexpr float SpinTime = 10;  // seconds

    struct Ring {
        Engine::Vector3 target;
        float radius = 0;
        std::array<Engine::Vector3, 8> waypoints;
    };
    // Around the box with this lowest corner.
    static Ring RingAround(Vector3i position, Vector3i size);

    // Start and end of each flight are told through the manager's FlyingStateChanged.
    BlueprintFlight(IServiceLocator* container, BlueprintManager& manager);
    ~BlueprintFlight() { _flight.Dispose(); }

    // In a later frame; during a flight, that one gives way. Any thread.
    void Start(Guid id, Vector3i position, Vector3i size);
    // False ends a flight early.
    void SetFlying(bool flying);

private:
    Engine::Routine Fly(Guid id, Ring ring);

    IServiceLocator& _container;
    Engine::Event<bool>& _flyingStateChanged;
    bool _isFlying = false, _isAboutToStart = false;
    TaskContainer<Guid, Ring> _flight;
};

}  // namespace Vantor::Cubora
