/*
 * Makes a dead player wait for a countdown and then lets them respawn with a click. Open hands a
 * new death to Begin, OnUpdate counts down and unlocks the button, and the click raises
 * ResurrectActivated. _death is null when there is nothing to wait for, and an interactable button
 * means that the wait is over.
 */
#include "ui/minigames/MinigameResurrectPanel.h"

#include "engine/core/Engine.h"
#include "frame/texts/Localized.h"
#include "network/chat/ForeignText.h"
#include "player/stats/DamageMeaning.h"
#include "services/AdvertisingController.h"
#include "shared/util/Ticks.h"
#include "ui/hud/HudOptions.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(MinigameResurrectPanel);

constexpr std::string_view REPLACING_MARK = "NICKNAME";

void MinigameResurrectPanel::Fields(Engine::FieldList& fields) {
    fields("deathReasonText", _deathReasonText)("resurrectButton", _resurrectButton);
    fields("resurrectButtonText", _resurrectButtonText);
}

void MinigameResurrectPanel::OnCreate() {
    _resurrectButton->clicked.Add(this, &MinigameResurrectPanel::OnResurrectClicked);
    AdvertisingController::Instance().OnInterstitialClose.Add(this, &MinigameResurrectPanel::OnInterstitialClosed);
}

void MinigameResurrectPanel::Open(PanelOptionsPtr options) {
    Panel::Open(std::move(options));
    AdvertisingController::Instance().ShowWithTimeCheckInterstitial(false);
    const auto death = Options<MinigameResurrectPanelOptions>();
    // Opening the panel again for the same death keeps the countdown that is already running.
    if (death && death != _death) Begin(death);
}

void MinigameResurrectPanel::Begin(std::shared_ptr<MinigameResurrectPanelOptions> death) {
    _death = std::move(death);
    _resurrectTime = Engine::Clock::Now() + _death->ResurrectTimeout;
    _deathReasonText->SetText(GetDeathReason());
    _deathReasonText->GetObject().SetActive(true);
    _resurrectButton->GetObject().SetActive(true);
    _resurrectButton->SetInteractable(false);
    // Writes the first number at once instead of leaving the old text until the next frame. The
    // button must be locked before, or this call would return early.
    OnUpdate();
}

std::string MinigameResurrectPanel::GetDeathReason() const {
    if (_death->IsSelfInflictedDeath) return Helper::GetCauseOfDeath(_death->CauseOfDeath, "");
    return ReplaceAll(Localized(UIElement::SlainByTheEggWarsPlayer), REPLACING_MARK,
                      ForeignText(_death->HitterNickname, LongestNickname));
}

void MinigameResurrectPanel::OnUpdate() {
    if (!_death || _resurrectButton->Interactable()) return;
    const float left = _resurrectTime - Engine::Clock::Now();
    if (left <= 0 || _death->ShouldBeCanceled) {
        _resurrectButton->SetInteractable(true);
        return _resurrectButtonText->SetText(Localized(UIElement::RespawnButton));
    }
    // Rounded up, so 2.3 seconds read as 3 and a 0 is never shown while the button is locked.
    _resurrectButtonText->SetText(std::to_string(int(std::ceil(left))));
    if (left < _death->ResurrectTimeout - DEATH_MESSAGE_TIME) _deathReasonText->GetObject().SetActive(false);
}

// The engine's clock may have stood still meanwhile.
void MinigameResurrectPanel::OnInterstitialClosed() {
    if (!_death) return;
    // Counts whole seconds since the death: 3.9 give 3, so a timeout of 10 leaves 7. If more time
    // has passed than the timeout, the next update unlocks the button.
    const int64_t elapsed = (Engine::Clock::LocalTicks() - _death->DeathTime) / TicksPerSecond;
    _resurrectTime = Engine::Clock::Now() + float(_death->ResurrectTimeout - elapsed);
}

void MinigameResurrectPanel::OnResurrectClicked() {
    _resurrectButton->GetObject().SetActive(false);
    // _death is emptied before the event, so a second click raises nothing and a handler may begin
    // a new death without having it erased afterwards.
    if (const auto death = std::exchange(_death, nullptr)) death->ResurrectActivated.Raise();
}

}  // namespace Vantor::Cubora
