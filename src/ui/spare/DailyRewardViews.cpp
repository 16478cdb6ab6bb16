/*
 * Shows one day of a reward chain, and a button with a time on it that passes its clicks on as an
 * event. The owner hands a RewardDay to the element, which picks its sprites, marks and texts from
 * it and then opens itself. Nothing of the day is kept, so a changed day needs another Show.
 */
#include "ui/spare/DailyRewardViews.h"

#include "engine/core/SceneObject.h"
#include "engine/graphics/Sprite.h"
#include "engine/resources/Assets.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(DailyRewardElementView);
REGISTER_COMPONENT(DailyRewardButtonView);

void DailyRewardElementView::Fields(Engine::FieldList& fields) {
    BaseWindow::Fields(fields);
    fields("firstLook", _firstLook)("defaultLook", _defaultLook)("background", _background)("frame", _frame);
    fields("colectedMark", _colectedMark)("chest", _chest)("amountText", _amountText)("dayText", _dayText);
}

void DailyRewardElementView::OnCreate() {
    BaseWindow::OnCreate();
    SetWindowName("");
}

void DailyRewardElementView::Show(const RewardDay& day, bool first) {
    const Look& look = first ? _firstLook : _defaultLook;
    // Today takes the collected background even before its reward is taken. The mark and the chest
    // go by Collected alone, so an untaken today still shows the chest.
    _background->SetSprite(day.Collected || day.Today ? look.Collected : look.NotCollected);
    _frame->SetSprite(look.Frame);
    _frame->GetObject().SetActive(day.Today);
    _colectedMark->SetActive(day.Collected);
    _chest->SetActive(!day.Collected);
    _dayText->SetText(day.Name);
    _amountText->SetText(std::to_string(day.Amount));
    Show();
}

void DailyRewardButtonView::Fields(Engine::FieldList& fields) {
    BaseWindow::Fields(fields);
    fields("timeText", _timeText)("button", _button);
}

void DailyRewardButtonView::OnCreate() {
    BaseWindow::OnCreate();
    _button->clicked.Add(this, [this] { Clicked.Raise(); });
}

}  // namespace Vantor::Cubora
