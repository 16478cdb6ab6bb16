/*
 * Helpers for scene objects, easing curves and screen shapes, none of which keeps state.
 * GetAspectRatio measures the screen and leaves the choice to NearestTo, which works on any
 * number.
 */
#include "common/EngineUtils.h"

#include "engine/core/Transform.h"
#include "engine/platform/Device.h"

namespace Vantor::Cubora {

// The root gets the layer even when inactive, but an inactive child is skipped with everything
// below it.
void EngineUtils::SetLayer(Engine::SceneObject& object, int layer) {
    object.SetRenderLayer(layer);
    for (Engine::Transform* child : object.GetTransform().Children()) {
        if (child->GetObject().ActiveSelf()) SetLayer(child->GetObject(), layer);
    }
}

float EaseHelper::EaseFunc(float t, EaseType type) {
    // Runs from -1 to 0 as t runs from 0 to 1, which lets the curves end at 1.
    float back = t - 1;
    switch (type) {
        case EaseType::Sqrt: return std::sqrt(t);
        case EaseType::Sqr: return 1 - back * back;
        case EaseType::Qubic: return back * back * back + 1;
        case EaseType::Quad: return 1 - back * back * back * back;
        case EaseType::QubicInQubicOut: return t < 0.5f ? 4 * t * t * t : 4 * back * back * back + 1;
        case EaseType::SqrInSqrOut: return t < 0.5f ? 2 * t * t : 1 - 2 * back * back;
        case EaseType::NormalDistribution5: {
            // A bell instead of a rise: x goes from -5 to 5, giving about 0.4 at t = 0.5 and
            // almost 0 at both ends.
            float x = (t - 0.5f) * 10;
            return std::exp(-x * x / 2) / 2.5066283f;
        }
        default: return t;
    }
}

double AspectRatioHelper::GetAspectRatioRaw() {
    return static_cast<double>(Engine::Device::ScreenWidth()) / Engine::Device::ScreenHeight();
}

AspectRatioHelper::AspectRatio AspectRatioHelper::GetAspectRatio() {
    return NearestTo(GetAspectRatioRaw());
}

AspectRatioHelper::AspectRatio AspectRatioHelper::NearestTo(double ratio) {
    constexpr double Ratios[] = {1.333, 1.777, 1.6, 1.5, 2, 1.666, 2.111};  // in the order of their names
    size_t nearest = 0;
    for (size_t i = 1; i < std::size(Ratios); i++) {
        if (std::fabs(Ratios[i] - ratio) < std::fabs(Ratios[nearest] - ratio)) nearest = i;
    }
    // Undefined holds 0, hence the + 1: 1920 / 1080 is nearest to index 1 and gives
    // AspectRatio_16_9, which is 2.
    return static_cast<AspectRatio>(nearest + 1);
}

}  // namespace Vantor::Cubora
