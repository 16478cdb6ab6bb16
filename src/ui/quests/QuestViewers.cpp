/*
 * Fills the rows and tiles of the quest panels. A panel adds a view to its ViewList and calls
 * Show, which sets texts and icons from the quest, item or reward it is given. Item icons come
 * from the resource manager through IconOf, and the tiles get their count as finished text, so
 * each panel decides how it reads.
 */
#include "ui/quests/QuestViewers.h"

#include <fmt/format.h>

#include "common/ResourceManager.h"
#include "frame/services/IServiceLocator.h"
#include "items/Item.h"
#include "network/webapi/RestApiClient.h"
#include "ui/UIManager.h"
#include "ui/quests/QuestPanelOptions.h"
#include "ui/widgets/ProgressBar.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(QuestBanner);
REGISTER_COMPONENT(QuestItemViewer);
REGISTER_COMPONENT(QuestRewardViewer);

static Engine::Ref<Engine::Sprite> IconOf(const Item& item) {
    return IServiceLocator::Current().ResourceManager()->GetItemIcon(item.ItemId, item.DecorId);
}

std::string QuestProgressText(int current, int required) {
    return fmt::format("{0}/{1}", current, required);
}

// --- A quest

void QuestBanner::Fields(Engine::FieldList& fields) {
    fields("chooseButton", _chooseButton)("questName", _questName)("questImage", _questImage);
    fields("progressBar", _progressBar)("completeToggle", _completeToggle)("defaultQuestIcon", _defaultQuestIcon);
}

void QuestBanner::OnCreate() {
    _progressBar->Init(ProgressBar::ProgressBarType::TiledHorizontal);
    _chooseButton->clicked.Add(this, [this] {
        // Reads the quest at the time of the click, so the handler can be added before Show has
        // set one and follows a later change.
        UIManager::Instance().Show(PanelType::QuestDescriptionPanel,
                                   std::make_shared<QuestDescriptionPanelOptions>(_quest));
    });
}

void QuestBanner::Show(std::shared_ptr<const Quest> quest) {
    _quest = std::move(quest);
    _questName->SetText(_quest->QuestName());
    _completeToggle->SetOn(_quest->IsComplete());
    // The default icon stays if no condition has an item to show. If several have one, the last of
    // them wins.
    _questImage->SetSprite(_defaultQuestIcon);
    for (const auto& condition : _quest->QuestConditions) {
        if (const auto item = condition->ShownItem()) _questImage->SetSprite(IconOf(*item));
    }
    const int current = _quest->CurrentProgress(), required = _quest->RequiredProgress();
    // A quest with nothing to count hides its bar instead of showing 0/0.
    _progressBar->GetObject().SetActive(required != 0);
    _progressBar->SetProgress(float(current), float(required));
    _progressBar->UpdateText(QuestProgressText(current, required));
}

// --- What it asks for, and what it pays

void QuestItemViewer::Fields(Engine::FieldList& fields) {
    fields("icon", _icon)("countText", _countText);
}

void QuestItemViewer::Show(const Item& item, const std::string& countText) {
    _icon->SetSprite(IconOf(item));
    _countText->SetText(countText);
}

void QuestRewardViewer::ShowAll(ViewList<QuestRewardViewer>& tiles, const Quest& quest,
                                const std::string& countPrefix) {
    // Without this, a panel opened again would add its tiles to those of the last quest.
    tiles.Clear();
    for (const QuestReward& reward : quest.QuestRewards) {
        if (reward.RewardType == RewardType::Gold && !RestApiClient::Instance().HasHost()) continue;
        // A count of 5 reads "x5" with the prefix "x", and "5" with an empty one.
        tiles.Add().Show(reward, countPrefix + std::to_string(reward.Count));
    }
}

void QuestRewardViewer::Fields(Engine::FieldList& fields) {
    fields("icon", _icon)("countText", _countText)("xpSprite", _xpSprite)("coinsSprite", _coinsSprite);
}

void QuestRewardViewer::Show(const QuestReward& reward, const std::string& countText) {
    if (reward.RewardType == RewardType::Experience) _icon->SetSprite(_xpSprite);
    if (reward.RewardType == RewardType::Gold) _icon->SetSprite(_coinsSprite);
    // Comes last, so a reward's own item takes precedence over the icon of its type.
    if (reward.RewardItem) _icon->SetSprite(IconOf(*reward.RewardItem));
    _countText->SetText(countText);
}

}  // namespace Vantor::Cubora
