/*
 * Carries the sun and the moon round the player on an upright circle, at an angle taken from the
 * tick of the day. Processed sets the angle, and OnUpdated moves the body along with the player in
 * between. The render distance gives the circle's radius and the body's scale. Init has to come
 * first, as the other steps use the player and environment it stores.
 */
#include "environment/sky/CelestialBodies.h"

#include <cmath>

#include "engine/graphics/Renderer.h"
#include "environment/sky/EnvironmentManager.h"
#include "environment/sky/SkyColors.h"
#include "frame/events/IEngineEvents.h"
#include "frame/records/Constants.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "player/IClientPlayerController.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(SunController);
REGISTER_COMPONENT(MoonController);

namespace {

constexpr int ChunksBeyondSight = 12;
// The bodies' models are made for this distance.
constexpr float ModelDistance = 256;

constexpr Engine::Color HighSun = SkyColors::Rgb(255, 255, 200);
constexpr Engine::Color LowSun = SkyColors::Rgb(255, 225, 0);
constexpr Engine::Color SunkenSun = SkyColors::Rgb(127, 112, 0);

}  // namespace

// Tick 0 gives 0, a quarter of the day a quarter turn, with the body straight overhead. Atmosphere
// uses it too, so the glow stays with the sun.
float CelestialBodyController::SunAngle(int64_t tickOfDay) {
    return static_cast<float>(tickOfDay) * (2 * Engine::Pi / Constants::DAY_DURATION);
}

void CelestialBodyController::Init(const IPlayerController* player, const EnvironmentManager* environment) {
    _player = player;
    _environment = environment;
    IServiceLocator& locator = IServiceLocator::Current();
    locator.EngineEvents()->OnUpdate().Add(this, &CelestialBodyController::OnUpdated);
    locator.GameSettings()->OnRenderDistanceChange.Add(this, &CelestialBodyController::OnRenderDistanceChanged);
    // Called once by hand, as the event reports only later changes.
    OnRenderDistanceChanged(0, locator.GameSettings()->RenderDistance());
}

void CelestialBodyController::OnRenderDistanceChanged(int, int current) {
    // A render distance of 9 gives (4 + 12) * 16 = 256 and scale 1; 17 gives 320 and 1.25. Scale
    // grows with distance, so the body looks equally large.
    _distanceToBody = (static_cast<float>(current - 1) / 2 + ChunksBeyondSight) * 16;
    GetTransform().SetLocalScale(Engine::Vector3::One * (_distanceToBody / ModelDistance));
}

void CelestialBodyController::Processed(int64_t tickOfDay) {
    if (!_environment->SeesSky()) return;
    // Only the first call that sees the sky switches the object on; after that UpdateLiquidState
    // shows and hides it.
    if (!std::exchange(_isOn, true)) GetObject().SetActive(true);
    _angle = SunAngle(tickOfDay) + _angleFromSun;
    SetCurrentSunPosition();
}

void CelestialBodyController::OnUpdated() {
    if (_isOn && _environment->SeesSky()) SetCurrentSunPosition();
}

void CelestialBodyController::SetCurrentSunPosition() {
    const Engine::Vector3 direction(std::cos(_angle), std::sin(_angle), 0);
    GetTransform().SetPosition(_player->TrPosition() + direction * _distanceToBody);
    // Turned by the same angle, so the same side keeps facing the player.
    GetTransform().SetRotation(Engine::Quat::Euler(0, 0, _angle * Engine::RadiansToDegrees));
}

void CelestialBodyController::UpdateLiquidState() {
    // Before the first Processed there is no angle yet, so the object is left alone.
    if (_isOn) GetObject().SetActive(_environment->SeesSky());
}

void SunController::Init(const IPlayerController* player, const EnvironmentManager* environment) {
    CelestialBodyController::Init(player, environment);
    _mesh = GetComponent<Engine::Renderer>();
}

void SunController::OnDownInProgress(float progress) {
    // At 0.25 the colour is halfway from SunkenSun to LowSun, at 0.75 halfway on to HighSun. Both
    // halves give LowSun at 0.5, so it doesn't jump.
    _mesh->OwnMaterial()->SetColor(progress < 0.5f ? Lerp(SunkenSun, LowSun, 2 * progress)
                                                   : Lerp(LowSun, HighSun, 2 * progress - 1));
}

}  // namespace Vantor::Cubora
