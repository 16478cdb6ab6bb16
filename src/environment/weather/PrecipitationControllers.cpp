/*
 * Turns repeated calls to show or hide into single switches of a particle effect, with hooks that
 * run just when the state flips. For rain the hooks start or stop the sound and begin a run of
 * ticks, reported as a start or an end according to the state. The particles themselves are
 * switched at once; only the reported run is gradual.
 */
#include "environment/weather/PrecipitationControllers.h"

#include "environment/ISoundManager.h"
#include "environment/sky/SkyColors.h"
#include "environment/weather/Precipitation.h"
#include "environment/weather/Weather.h"
#include "frame/events/IEngineEvents.h"
#include "frame/events/Signal.h"
#include "frame/services/IServiceLocator.h"

namespace Vantor::Cubora {

namespace {
const PrecipitationData RainData{.BseEmissionRate = 20,
                                 .Lifetime = 6.5f,
                                 .StartSpeed = 20,
                                 .Size = {1, 1.2f},
                                 .Color = SkyColors::Rgb(23, 41, 94, 93 / 255.0f)};
const PrecipitationData SnowData{.BseEmissionRate = 7, .Lifetime = 18, .StartSpeed = 7, .Size = {0.1f, 0.5f}};
}  // namespace

PrecipitationController::PrecipitationController(Engine::Ref<Cubora::Precipitation> effect,
                                                 const PrecipitationData& data)
    : _precipitation(std::move(effect)) {
    _precipitation->Init(data);
}

void PrecipitationController::Show() {
    if (std::exchange(_isActive, true)) return _precipitation->UpdatePosition();
    _precipitation->Show();
    OnShown();
}

void PrecipitationController::Hide() {
    if (!std::exchange(_isActive, false)) return;
    _precipitation->Hide();
    OnHidden();
}

// The effect is taken from the world objects, so these must exist before a controller is made.
SnowController::SnowController() : PrecipitationController(Weather::OfWorldObjects().Snow, SnowData) {}

RainController::RainController() : PrecipitationController(Weather::OfWorldObjects().Rain, RainData) {}

void RainController::OnShown() {
    IServiceLocator::Current().SoundsManager()->PlayRaining();
    BeginTransition();
}

void RainController::OnHidden() {
    IServiceLocator::Current().SoundsManager()->StopRaining();
    BeginTransition();
}

void RainController::BeginTransition() {
    // Rain that stops 20 ticks into its start counts again from 1, and the old subscription goes
    // before the new one is made.
    _transitionTicks = 0;
    DropSubscriptions();
    IServiceLocator::Current().EngineEvents()->OnTick().Subscribe(this, &RainController::OnTick);
}

void RainController::OnTick(int64_t) {
    // Listeners get 1 to 50; the tick after that only ends the subscription.
    if (_transitionTicks == TransitionTicks) return DropSubscriptions();
    (IsActive() ? OnStartRain : OnFinishRain).Raise(++_transitionTicks);
}

}  // namespace Vantor::Cubora
