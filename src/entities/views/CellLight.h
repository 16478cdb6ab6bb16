#pragma once

#include "engine/maths/Maths.h"
#include "world/storage/LightController.h"

namespace Vantor::Cubora {

class VoxelPtr;

// The light that falls on a model.
struct ModelLight {
    uint8_t Level = 0;  // 0-255
    // For its materials. The less alpha, the more of it is the sky's and takes on the sky's mood.
    Engine::Color32 Tint{0, 0, 0, 255};

    ModelLight() = default;
    // While so much of the sky's light is left, 0-1.
    ModelLight(LightController::RR light, float daylight);
    static ModelLight OfSky(float daylight) { return {{0, LightController::MaxLightIntensity}, daylight}; }
    bool operator==(const ModelLight&) const = default;
};

// In the cell at this time of the day. Only for a cell with a value.
ModelLight VisualLightOf(const VoxelPtr& cell, const IServiceLocator& container);

}  // namespace Vantor::Cubora
