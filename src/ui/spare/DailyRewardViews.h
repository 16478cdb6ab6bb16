#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include "ui/menu/reward/DailyRewardBanner.h"
#include "ui/windows/BaseWindow.h"

namespace Vantor::Cubora {

// A day as a link of a chain, whose first one has a shape of its own.
class DailyRewardElementView : public BaseWindow {
public:
    using BaseWindow::Show;

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void Show(const RewardDay& day, bool first);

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
    void UpdateTime(const std::string& text) { _timeText->SetText(text); }

private:
    Engine::Ref<Engine::Text> _timeText;
    Engine::Ref<Engine::Button> _button;
};

}  // namespace Vantor::Cubora
