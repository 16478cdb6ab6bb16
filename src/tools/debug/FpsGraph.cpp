/*
 * Moves a row of frame-rate values one place on with each update and hands it to the image's
 * material, where it is drawn; a text shows the ceiling from the settings.
 */
#include "tools/debug/FpsGraph.h"

#include <algorithm>

#include "engine/core/Engine.h"
#include "frame/events/Signal.h"
#include "frame/records/ShaderProperties.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(FpsGraph);

void FpsGraph::OnStart() {
    IServiceLocator& locator = IServiceLocator::Current();
    locator.GameSettings()->SubscribeFPS60EnabledChange(this, &FpsGraph::ShowCeiling);
    locator.EjectedGame().Subscribe(this, &FpsGraph::OnGameEjected);
}

void FpsGraph::OnGameEjected() {
    DropSubscriptions();
}

void FpsGraph::ShowCeiling(bool enabled, int maxFps) {
    _fpsMaxText->SetText(enabled && maxFps > 30 ? "60" : "30");
}

void FpsGraph::OnUpdate() {
    // With a target of 60, a frame of 1/30 s gives 2 frames due and a bar of 0.5. Faster frames
    // stop at 1, and a negative target gives 0.
    const float framesDue = Engine::Clock::Delta() * float(Engine::Clock::TargetFrameRate());
    std::shift_left(_fpsData.begin(), _fpsData.end(), 1);
    _fpsData.back() = framesDue < 0 ? 0 : 1 / std::max(framesDue, 1.0f);
    _image->GetMaterial()->SetFloats(Constants::FpsDataProperty, _fpsData);
}

}  // namespace Vantor::Cubora
