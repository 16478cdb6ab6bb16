#pragma once

#include "engine/core/Component.h"
#include "engine/core/Routine.h"
#include "environment/sky/SkyColors.h"

namespace Engine {
class ParticleSystem;
}

namespace Vantor::Cubora {

class Atmosphere;
class ClientPlayerController;
class EnvironmentManager;

// Stays over the player, holds the sky's colour for the time of day, and runs the stars.
class SkyController : public Engine::Component {
public:
    static constexpr Engine::Color DayColor = SkyColors::Rgb(162, 195, 206);
    static constexpr Engine::Color NightColor = SkyColors::Rgb(0, 21, 45);

    void Fields(Engine::FieldList& fields) override;
    void Init(ClientPlayerController* player, const EnvironmentManager* environment);
    void Processed(int64_t tickOfDay);

    // At the horizon of the player's dimension.
    Engine::Color SkyColor() const;
    void UpdateSkyColor();

    void OnDuskInProgress(float progress);
    void OnDownInProgress(float progress);
    void OnNightHasStarted() { OnDuskInProgress(1); }
    void OnDayHasStarted();
    void OnDimentionChanged();

private:
    void OnUpdated();
    void FollowPlayer();
    bool IsPlayerInNether() const;
    void ChangeColor();
    void ShowAir();

    Engine::Ref<Engine::ParticleSystem> _stars;
    Engine::Ref<Atmosphere> _atmosphere;
    ClientPlayerController* _player = nullptr;
    const EnvironmentManager* _environment = nullptr;
    Engine::Color _upperWorld = DayColor;
};

}  // namespace Vantor::Cubora
