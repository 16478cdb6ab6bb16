/*
 * Opens the quest journal on a click and pulses an image while the journal has something to show.
 * Init ties the button to a journal, Setup tells it whether it is on screen, and both end in
 * ShowShine, as does each activated quest. ShowShine works everything out afresh from that state,
 * so the order of these calls doesn't matter to it.
 */
#include "ui/quests/QuestButton.h"

#include "quests/QuestsJournal.h"
#include "ui/UIManager.h"
#include "ui/quests/QuestPanelOptions.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(QuestButton);

constexpr float ShineScale = 1.2f, ShineSeconds = 1;

void QuestButton::Fields(Engine::FieldList& fields) {
    fields("button", _button)("shineImage", _shineImage);
}

void QuestButton::OnCreate() {
    _button->clicked.Add(this, [this] {
        if (!_questsJournal) return;
        UIManager::Instance().Show(PanelType::QuestJournalPanel,
                                   std::make_shared<QuestJournalPanelOptions>(_questsJournal));
    });
    _pulse = Engine::Tween::Scale(&_shineImage->GetTransform(), Engine::Vector3::One * ShineScale, ShineSeconds)
                 .SetEase(Engine::Ease::Linear)
                 .SetLoops(-1, true);
    ShowShine();
}

void QuestButton::Init(QuestsJournal& journal) {
    // Lets go of the earlier journal first, so that a repeated Init doesn't leave two
    // subscriptions.
    Dispose();
    _questsJournal = &journal;
    journal.QuestActivated.Add(&_whileFollowing, [this](const auto&) { ShowShine(); });
    journal.ShowWaitingNotice();
    ShowShine();
}

void QuestButton::Dispose() {
    _whileFollowing.DropSubscriptions();
    _questsJournal = nullptr;
}

void QuestButton::Setup(bool isOnScreen) {
    _isOnScreen = isOnScreen;
    ShowShine();
}

void QuestButton::ShowShine() {
    const bool shines = _isOnScreen && _questsJournal && _questsJournal->ShowNotification;
    _shineImage->SetEnabled(shines);
    if (_pulse.Active()) shines ? _pulse.Play() : _pulse.Pause();
}

}  // namespace Vantor::Cubora
