#pragma once
#include "engine/graphics/Sprite.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "quests/Quest.h"
#include "ui/widgets/ViewList.h"

// The rows and tiles of the quest panels.

namespace Vantor::Cubora {

class ProgressBar;

// A row of the journal, which leads to the quest's page.
class QuestBanner : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;

    void Show(std::shared_ptr<const Quest> quest);

private:
    Engine::Ref<Engine::Button> _chooseButton;
    Engine::Ref<Engine::Text> _questName;
    Engine::Ref<Engine::Image> _questImage;
    Engine::Ref<ProgressBar> _progressBar;
    Engine::Ref<Engine::Toggle> _completeToggle;
    Engine::Ref<Engine::Sprite> _defaultQuestIcon;
    std::shared_ptr<const Quest> _quest;
};

// An item that a quest asks for.
class QuestItemViewer : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;
    void Show(const Item& item, const std::string& countText);

private:
    Engine::Ref<Engine::Image> _icon;
    Engine::Ref<Engine::Text> _countText;
};

class QuestRewardViewer : public Engine::Component {
public:
    // One tile for each reward, its count after the prefix. Gold that no server is there to pay isn't promised.
    static void ShowAll(ViewList<QuestRewardViewer>& tiles, const Quest& quest, const std::string& countPrefix);

    void Fields(Engine::FieldList& fields) override;
    void Show(const QuestReward& reward, const std::string& countText);

private:
    Engine::Ref<Engine::Image> _icon;
    Engine::Ref<Engine::Text> _countText;
    Engine::Ref<Engine::Sprite> _xpSprite, _coinsSprite;
};

// "3/10"
std::string QuestProgressText(int current, int required);

}  // namespace Vantor::Cubora
