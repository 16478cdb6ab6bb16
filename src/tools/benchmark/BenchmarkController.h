#pragma once
#include "tools/benchmark/ActionRecorder.h"

namespace Vantor::Orbweave {
struct SharedWorldInfo;
}

namespace Vantor::Cubora {

class IServiceLocator;

// Runs the game's benchmark: a shared world, named by the server, in which the player is led along a recorded walk.
//
// Started with "-record", the game records the player's walk in each world instead, until he leaves it.
class BenchmarkController : public Engine::Subscriber {
public:
    explicit BenchmarkController(IServiceLocator* container);

    Cubora::ActionRecorder& ActionRecorder() { return _actionRecorder; }
    // From the menu: fetches the world if need be, and enters it.
    void RunBenchmark();

private:
    void OnGameInjected();
    void OnGameEjected();
    void OnStartWorldBuilded();
    static void OnBenchmarkWorldReceived(const Orbweave::SharedWorldInfo& worldInfo);

    IServiceLocator* const _container;
    Cubora::ActionRecorder _actionRecorder;
    bool _hasBegun = false;  // in this world
};

}  // namespace Vantor::Cubora
