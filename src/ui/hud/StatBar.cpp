/*
 * Animates one bar: a short punch for an ordinary change, and a steady throb for as long as the
 * limit flag is set.
 */
#include "ui/hud/StatBar.h"

#include "engine/core/Engine.h"
#include "engine/core/Transform.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(StatBar);

void StatBar::React(bool low) {
    SetLimit(low);
    if (low) return;
    // Ends the previous punch first, so that two never scale the same transform together.
    _twitch.Kill(true);
    _twitch = Engine::Tween::PunchScale(&GetTransform(), {0.05f, 0.18f, 0}, 0.3f);
}

void StatBar::SetLimit(bool limit) {
    _limit = limit;
    if (!limit) _bar->SetAlpha(1);
}

void StatBar::OnUpdate() {
    constexpr float RadiansPerSecond = 9;
    // Alpha swings between 0.3 and 1, about once in 0.7 seconds.
    if (_limit) _bar->SetAlpha(0.65f + 0.35f * std::cos(Engine::Clock::Now() * RadiansPerSecond));
}

}  // namespace Vantor::Cubora
