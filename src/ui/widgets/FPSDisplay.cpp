/*
 * Moves an arrow along a scale by the smoothed frame rate, and switches the gauge on and off with
 * the game setting.
 */
#include "ui/widgets/FPSDisplay.h"

#include "engine/core/Engine.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(FPSDisplay);

void FPSDisplay::OnStart() {
    IGameSettings& settings = *IServiceLocator::Current().GameSettings();
    settings.OnFPSIndicatorChange.Add(this, &FPSDisplay::OnFPSShowChanged);
    // Applies the present setting at once, without waiting for a first change.
    OnFPSShowChanged(settings.FPSIndicator());
}

void FPSDisplay::OnFPSShowChanged(bool shown) {
    _fpsArrow->GetObject().SetActive(shown);
    _fpsBack->SetActive(shown);
    GetObject().SetActive(shown);
}

void FPSDisplay::OnUpdate() {
    constexpr float Smoothing = 0.1f, EndOfScale = 90;
    // Each frame closes a tenth of the gap to the latest frame time. At a steady 1/30 second the
    // rate settles at 30, which puts the arrow at 116 units; from 90 on it stays at 348.
    _deltaTime += (Engine::Clock::Delta() - _deltaTime) * Smoothing;
    const float rate = _deltaTime > 0 ? std::min(1 / _deltaTime, EndOfScale) : 0;
    _fpsArrow->SetLocalPosition({rate * UnitsPerFramePerSecond, 0, 0});
}

}  // namespace Vantor::Cubora
