/*
 * Colours the sky, runs the stars and chooses how the atmosphere looks. The clock's events set
 * _upperWorld, the colour under the open sky; ChangeColor then asks the environment what to show,
 * as a liquid or the Nether may override it, and passes that to player and fog. Each tick moves
 * the sky along with the player and refreshes the atmosphere.
 */
#include "environment/sky/SkyController.h"

#include "engine/particles/ParticleSystem.h"
#include "environment/sky/Atmosphere.h"
#include "environment/sky/EnvironmentManager.h"
#include "environment/weather/WeatherViewController.h"
#include "frame/events/IEngineEvents.h"
#include "frame/services/IServiceLocator.h"
#include "player/ClientPlayerController.h"
#include "shared/types/PlayerData.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(SkyController);

namespace {
constexpr float SkyHeight = 128;
constexpr float StarsRotateSpeed = 0.0025f;  // degrees a frame
}  // namespace

void SkyController::Fields(Engine::FieldList& fields) {
    fields("stars", _stars)("atmosphere", _atmosphere);
}

void SkyController::Init(ClientPlayerController* player, const EnvironmentManager* environment) {
    _player = player;
    _environment = environment;
    // Nothing may be left of the stars before the first dusk starts them.
    _stars->Stop(true, Engine::ParticleSystem::StopBehavior::StopEmittingAndClear);
    IServiceLocator::Current().EngineEvents()->OnUpdate().Add(this, &SkyController::OnUpdated);
}

void SkyController::Processed(int64_t) {
    FollowPlayer();
    const WeatherViewController* weather = _player->WeatherView();
    _atmosphere->MoveOvercast(weather && weather->IsOvercast());
    ShowAir();
}

void SkyController::OnUpdated() {
    // Living stars need the position each frame, or they would jerk along with the ticks.
    if (_stars->IsAlive(false)) FollowPlayer();
    if (_stars->IsPlaying()) _stars->GetTransform().Rotate({0, StarsRotateSpeed, 0});
}

void SkyController::FollowPlayer() {
    const Engine::Vector3 player = _player->TrPosition();
    GetTransform().SetPosition({player.x, SkyHeight, player.z});
}

bool SkyController::IsPlayerInNether() const {
    const PlayerData* data = _player->PlayerData();
    // This goes by the player's data and not by the camera's chunk, so the two can differ for a
    // while. Without data the answer is no.
    return data && data->DimensionType == DimensionType::Nether;
}

Engine::Color SkyController::SkyColor() const {
    return IsPlayerInNether() ? EnvironmentManager::InNetherColor : _upperWorld;
}

void SkyController::ChangeColor() {
    // Needs the environment's fog, which is made after this component's Init, so nothing in Init
    // may lead here.
    _player->SetSkyColor(_environment->GetColor());
    _environment->FogController()->ChangeFogColor();
    ShowAir();
}

void SkyController::ShowAir() {
    const DayNightTimeManager& clock = *IServiceLocator::Current().DayNightTime();
    // The first match wins, so a liquid inside the Nether still looks like the liquid.
    if (_environment->IsInWater()) return _atmosphere->ShowWater(clock.SkyLightLevelNormalized());
    if (_environment->IsInLava()) return _atmosphere->ShowLava();
    if (_environment->IsInNether() || IsPlayerInNether()) return _atmosphere->ShowNether();
    _atmosphere->ShowOpenSky(clock.Now());
}

void SkyController::UpdateSkyColor() {
    ChangeColor();
    // Replaying dusk starts the stars even in the Nether, so this has to run after the clock's
    // state has been applied.
    if (_environment->IsInNether()) _stars->Stop();
}

void SkyController::OnDuskInProgress(float progress) {
    // Blends between two fixed colours, so a repeated call with the same progress changes nothing,
    // unlike with the clouds.
    _upperWorld = Lerp(DayColor, NightColor, progress);
    ChangeColor();
    if (!_stars->IsPlaying()) _stars->Play();
}

void SkyController::OnDownInProgress(float progress) {
    _upperWorld = Lerp(NightColor, DayColor, progress);
    ChangeColor();
    // Ends the supply of stars; OnDayHasStarted clears those still out.
    _stars->Stop(false);
}

void SkyController::OnDayHasStarted() {
    OnDownInProgress(1);
    _stars->Clear();
}

void SkyController::OnDimentionChanged() {
    // Applies the clock's present state at once instead of waiting for its next event: a dusk at
    // 0.3 gives a sky 30 percent of the way to night.
    const DayNightTimeManager& clock = *IServiceLocator::Current().DayNightTime();
    switch (clock.State()) {
        case DayNightInterval::Day: OnDayHasStarted(); break;
        case DayNightInterval::Night: OnNightHasStarted(); break;
        case DayNightInterval::Dawn: OnDownInProgress(clock.StateProgress()); break;
        case DayNightInterval::Dusk: OnDuskInProgress(clock.StateProgress()); break;
    }
    UpdateSkyColor();
}

}  // namespace Vantor::Cubora
