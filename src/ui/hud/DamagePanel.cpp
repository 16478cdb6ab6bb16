/*
 * Shows hits as fading arrows drawn from a pool. Each opening with hit options takes an idle
 * indicator, or makes one if none is left, and turns it towards the source; when it hides, its
 * Disposed event brings it back to the pool. Several hits can thus show at once.
 */
#include "ui/hud/DamagePanel.h"

#include "engine/core/Engine.h"
#include "player/IClientPlayerController.h"
#include "player/avatar/PlayerGo.h"
#include "player/avatar/PlayerMob.h"
#include "ui/hud/HudOptions.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(DamageIndicator);
REGISTER_COMPONENT(DamagePanel);

float DamageIndicator::GetHitAngle(const Engine::Transform& player, Engine::Vector3 incomingDir) {
    const Engine::Vector3 forward = player.Forward();
    // Both directions are laid flat, so height doesn't matter, and the incoming one is reversed to
    // point back at its source. A hit that flies in from straight right gives 90.
    return Engine::SignedAngle({forward.x, 0, forward.z}, {-incomingDir.x, 0, -incomingDir.z}, Engine::Vector3::Up);
}

void DamageIndicator::Show(const Engine::Transform& player, Engine::Vector3 direction) {
    GetTransform().SetLocalEulerAngles({0, 0, -GetHitAngle(player, direction.Normalised())});
    _image->SetColor(Engine::Color::White);
    _image->SetEnabled(true);
    StartRoutine(Fade());
}

Engine::Routine DamageIndicator::Fade() {
    co_yield Engine::Seconds{0.5f};
    // Alpha falls by one per second, so from 0.5 the fade takes half a second, after half a second
    // at full strength.
    for (float alpha = 0.5f; alpha >= 0; alpha -= Engine::Clock::Delta()) {
        _image->SetAlpha(alpha);
        co_yield Engine::NextFrame;
    }
    Hide();
}

void DamageIndicator::Hide() {
    StopAllRoutines();
    _image->SetEnabled(false);
    Disposed.Raise(this);
}

void DamagePanel::Open(PanelOptionsPtr options) {
    Panel::Open(std::move(options));
    auto hit = Options<DamagePanelOptions>();
    if (!hit) return;
    if (_indicators.empty()) _indicators.push_back(Engine::Instantiate(_damageIndicatorTemplate, &GetTransform()));
    Engine::Ref<DamageIndicator> indicator = std::move(_indicators.back());
    _indicators.pop_back();
    indicator->Disposed.Add(this, &DamagePanel::OnIndicatorDisposed);
    indicator->Show(Engine::Need(hit->Player).PlayerMob().PlayerGo()->GetTransform(), hit->Direction);
}

void DamagePanel::OnIndicatorDisposed(DamageIndicator* indicator) {
    // An idle indicator raises Disposed again when it is disabled; still subscribed, it would
    // enter the pool twice.
    indicator->Disposed.RemoveAllOf(this);
    _indicators.emplace_back(indicator);
}

}  // namespace Vantor::Cubora
