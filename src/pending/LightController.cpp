/*
 * Light queries ignore the chunk and light data: GetLightIntensity returns a value-initialised RR,
 * and Visual on any RR gives zero.
 */
#include "world/storage/LightController.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

LightController::LightController(IServiceLocator*) {
    Pending("LightController::LightController");
}

uint8_t LightController::RR::Visual(const IServiceLocator&) const {
    // The logged name leaves out RR, so search the log for LightController::Visual.
    Pending("LightController::Visual");
    return 0;
}

LightController::RR LightController::GetLightIntensity(LightData, Direction, Vector3i, const Chunk*, Vector3i, Vector3i,
                                                       const IServiceLocator&) {
    Pending("LightController::GetLightIntensity");
    return {};
}

}  // namespace Vantor::Cubora
