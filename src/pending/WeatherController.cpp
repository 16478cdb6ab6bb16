#include "environment/WeatherController.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void WeatherController::AddFireToProcess(const BlockDataPosition&) { Pending("WeatherController::AddFireToProcess"); }

}  // namespace Vantor::Cubora
