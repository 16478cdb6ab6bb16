/*
 * Ignores the service locator on construction, and a benchmark run measures nothing; both calls go
 * to Pending.
 */
#include "tools/BenchmarkController.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

BenchmarkController::BenchmarkController(IServiceLocator*) {
    Pending("BenchmarkController::BenchmarkController");
}
void BenchmarkController::RunBenchmark() {
    Pending("BenchmarkController::RunBenchmark");
}

}  // namespace Vantor::Cubora
