#include "tools/BenchmarkController.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

BenchmarkController::BenchmarkController(IServiceLocator*) {
    Pending("BenchmarkController::BenchmarkController");
}

}  // namespace Vantor::Cubora
