/*
 * Shows completed quests one at a time in a single panel. Present opens it through the manager, or
 * passes the options straight to the open panel, whose Open then queues them. The collect button
 * moves on to the next quest in the queue and goes back once none is left.
 */
#include "ui/quests/QuestCompletedPanel.h"

#include "quests/QuestsJournal.h"
#include "ui/UIManager.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(QuestCompletedPanel);

constexpr Engine::Vector3 Punch{0.2f, 0.2f, 0.2f};
constexpr float PunchDelay = 0.1f, PunchSeconds = 1;
constexpr int PunchVibrato = 2;

void QuestCompletedPanel::Present(QuestsJournal& journal, std::shared_ptr<const Quest> quest) {
    constexpr PanelType Kind = PanelType::QuestCompletedPanel;
    UIManager& panels = UIManager::Instance();
    auto options = std::make_shared<QuestCompletedPanelOptions>(&journal, std::move(quest));
    // The manager would close it first, and show the earlier quest again on the way back.
    if (panels.IsOpen(Kind)) return panels.GetPanel(Kind)->Open(std::move(options));
    panels.Show(Kind, std::move(options));
}

void QuestCompletedPanel::Fields(Engine::FieldList& fields) {
    fields("questNameText", _questNameText)("collectButton", _collectButton)("tweenTarget", _tweenTarget);
    fields("rewardTemplate", _banners.Template)("grid", _banners.Parent);
}

void QuestCompletedPanel::OnCreate() {
    _collectButton->clicked.Add(this, &QuestCompletedPanel::TryClose);
}

void QuestCompletedPanel::Open(PanelOptionsPtr options) {
    if (IsOpen()) return _pendingQuests.push_back(std::move(options));
    Panel::Open(std::move(options));
    const Quest& quest = *Engine::Need(Options<QuestCompletedPanelOptions>().get()).CompletedQuest;
    _questNameText->SetText('"' + quest.QuestName() + '"');
    QuestRewardViewer::ShowAll(_banners, quest, "x");
    // A punch that was killed halfway leaves the target at an odd scale, so it is reset before the
    // next one starts.
    _tweenTarget->SetLocalScale(Engine::Vector3::One);
    _tween = Engine::Tween::Sequence().Insert(
        PunchDelay, Engine::Tween::PunchScale(_tweenTarget.Get(), Punch, PunchSeconds, PunchVibrato));
}

void QuestCompletedPanel::TryClose() {
    if (_pendingQuests.empty()) return GoBack();
    PanelOptionsPtr next = std::move(_pendingQuests.front());
    _pendingQuests.pop_front();
    _tween.Kill();
    // The base's Close, since this class's own would empty the queue and announce a new quest in
    // between. It has to come before Open, which would otherwise put the quest back in the queue.
    Panel::Close(false);
    Open(std::move(next));
}

void QuestCompletedPanel::Close(bool bySystemButton) {
    _tween.Kill();
    // The back key and blows skip those that wait; kept, they would turn up after some later quest.
    _pendingQuests.clear();
    // The options are read before the base closes, and just for an open panel, as one never opened
    // has none.
    if (IsOpen()) Options<QuestCompletedPanelOptions>()->QuestsJournal->AnnounceNewQuest();
    Panel::Close(bySystemButton);
}

}  // namespace Vantor::Cubora
