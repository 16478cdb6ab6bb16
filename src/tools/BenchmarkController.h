#pragma once

namespace Vantor::Cubora {

class IServiceLocator;

// Runs the game's benchmark.
class BenchmarkController {
public:
    explicit BenchmarkController(IServiceLocator* container);
    void RunBenchmark();
};

}  // namespace Vantor::Cubora
