/*
 * Turns a directional light in steps with the world's ticks and blends its colour through dusk and
 * dawn. Init must come first, as the colour methods use the light it finds.
 */
#include "environment/spare/SunLightController.h"

#include "engine/core/SceneObject.h"
#include "environment/sky/SkyColors.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(DirectionalLight);
REGISTER_COMPONENT(SunLightController);

namespace {

constexpr int64_t TicksOfATurn = 12'000, TicksBetweenTurns = 100;
constexpr float Slope = 50, FirstHeading = 270, DegreesPerTick = -0.015f;

constexpr Engine::Color DayLight = SkyColors::Rgb(255, 244, 214);
constexpr Engine::Color NightLight = SkyColors::Rgb(0, 21, 45);
constexpr Engine::Color SunriseLight = SkyColors::Rgb(0, 255, 255);
constexpr Engine::Color SunsetLight = SkyColors::Rgb(255, 255, 0);

Engine::Color Between(Engine::Color from, Engine::Color middle, Engine::Color to, float progress) {
    // Each half of the progress covers one blend: 0.25 is midway between from and middle, 0.75
    // midway between middle and to.
    return progress < 0.5f ? Lerp(from, middle, 2 * progress) : Lerp(middle, to, 2 * progress - 1);
}

}  // namespace

void SunLightController::Init(const IPlayerController*) {
    _light = GetComponent<Cubora::DirectionalLight>();
}

void SunLightController::Processed(int64_t tick) {
    tick %= TicksOfATurn;
    // Ticks within the same hundred are skipped.
    if (std::exchange(_lastProcessedTime, tick / TicksBetweenTurns) == tick / TicksBetweenTurns) return;
    // Tick 18000 wraps to 6000 and gives 270 - 90 = 180 degrees.
    GetTransform().SetEulerAngles({Slope, FirstHeading + static_cast<float>(tick) * DegreesPerTick, 0});
}

void SunLightController::OnDuskInProgress(float progress) {
    _light->Color = Between(DayLight, SunsetLight, NightLight, progress);
}

void SunLightController::OnDownInProgress(float progress) {
    _light->Color = Between(NightLight, SunriseLight, DayLight, progress);
}

}  // namespace Vantor::Cubora
