/*
 * Picks the controller for the platform's game services: the Game Center one where that service
 * exists, otherwise the Google Play one, which OncePerRun makes on first use.
 */
#include "services/GameServices.h"

#include "services/OncePerRun.h"
#include "services/outside/PlatformServices.h"
#include "services/platform/AndroidGooglePlayController.h"
#include "services/platform/IosGameCenterController.h"

namespace Vantor::Cubora {

GameServicesControllerBase& GameServices::Instance() {
    if (GameCenterService::Exists()) return OncePerRun::Get<IosGameCenterController>();
    return OncePerRun::Get<AndroidGooglePlayController>();
}

}  // namespace Vantor::Cubora
