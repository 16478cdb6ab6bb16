/*
 * Takes a locator and fire positions to process, calling Pending for each and keeping neither.
 */
#include "environment/WeatherController.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

WeatherController::WeatherController(IServiceLocator*) {
    Pending("WeatherController::WeatherController");
}
void WeatherController::AddFireToProcess(const BlockDataPosition&) {
    Pending("WeatherController::AddFireToProcess");
}

}  // namespace Vantor::Cubora
