#pragma once
#include "engine/ui/Text.h"
#include "ui/windows/BaseWindow.h"

// Ways to show the daily reward's schedule.
namespace Vantor::Cubora {

struct RewardDay {
    std::string Name;
    int Amount = 0;
    bool Collected = false, Today = false;
};

class DailyRewardBanner : public Engine::Component {
public:
    static constexpr int CoinsInABag = 500;

    void Fields(Engine::FieldList& fields) override;
    void Init(const RewardDay& day);

private:
    Engine::Ref<Engine::Image> _background;
    Engine::Ref<Engine::Sprite> _collectedBackSprite, _todayBackSprite, _nextDaySprite;
    Engine::Ref<Engine::SceneObject> _coinsImage, _checkImage, _coinsBagImage;
    Engine::Ref<Engine::Text> _coinsText, _dayText;
};

// A day as a link of a chain, whose first one has a shape of its own.
class DailyRewardElementView : public BaseWindow {
public:
    using BaseWindow::Show;

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void Show(const RewardDay& day, bool first);  // spare

private:
    struct Look {
        Engine::Ref<Engine::Sprite> Collected, NotCollected, Frame;
        void Fields(Engine::FieldList& fields) {
            fields("collected", Collected)("notCollected", NotCollected)("frame", Frame);
        }
    };

    Look _firstLook, _defaultLook;
    Engine::Ref<Engine::Image> _background, _frame;
    Engine::Ref<Engine::SceneObject> _colectedMark, _chest;
    Engine::Ref<Engine::Text> _amountText, _dayText;
};

// A button with the time until the next reward.
class DailyRewardButtonView : public BaseWindow {
public:
    Engine::Event<> Clicked;

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void UpdateTime(const std::string& text) { _timeText->SetText(text); }  // spare

private:
    Engine::Ref<Engine::Text> _timeText;
    Engine::Ref<Engine::Button> _button;
};

}  // namespace Vantor::Cubora
