/*
 * Fills the views of the daily reward: a banner and a framed element that each draw one RewardDay,
 * and a button with a time text. The two windows call BaseWindow first in Fields and OnCreate and
 * then add their own part. They take finished values and pass clicks on, leaving decisions about
 * rewards to their user.
 */
#include "ui/menu/reward/DailyRewardViews.h"

#include "engine/core/SceneObject.h"
#include "engine/graphics/Sprite.h"
#include "engine/resources/Assets.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(DailyRewardBanner);
REGISTER_COMPONENT(DailyRewardElementView);
REGISTER_COMPONENT(DailyRewardButtonView);

void DailyRewardBanner::Fields(Engine::FieldList& fields) {
    fields("background", _background)("collectedBackSprite", _collectedBackSprite);
    fields("todayBackSprite", _todayBackSprite)("nextDaySprite", _nextDaySprite);
    fields("coinsImage", _coinsImage)("checkImage", _checkImage)("coinsBagImage", _coinsBagImage);
    fields("coinsText", _coinsText)("dayText", _dayText);
}

void DailyRewardBanner::Init(const RewardDay& day) {
    // Today outranks collected when both are set.
    _background->SetSprite(day.Today ? _todayBackSprite : day.Collected ? _collectedBackSprite : _nextDaySprite);
    _checkImage->SetActive(day.Collected);
    // An uncollected 500 shows the bag; once collected, neither coin picture is shown, only the
    // check mark.
    _coinsImage->SetActive(!day.Collected && day.Amount < CoinsInABag);
    _coinsBagImage->SetActive(!day.Collected && day.Amount >= CoinsInABag);
    _dayText->SetText(day.Name);
    _coinsText->SetText(std::to_string(day.Amount));
}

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
    // The first element has its own set of sprites; the rest of the method is the same for both
    // looks.
    const Look& look = first ? _firstLook : _defaultLook;
    // Today shares the collected background even before it is collected; the frame below sets it
    // apart.
    _background->SetSprite(day.Collected || day.Today ? look.Collected : look.NotCollected);
    _frame->SetSprite(look.Frame);
    _frame->GetObject().SetActive(day.Today);
    _colectedMark->SetActive(day.Collected);
    _chest->SetActive(!day.Collected);
    _dayText->SetText(day.Name);
    _amountText->SetText(std::to_string(day.Amount));
    // The overload without arguments, called last so that the window appears already filled.
    Show();
}

void DailyRewardButtonView::Fields(Engine::FieldList& fields) {
    BaseWindow::Fields(fields);
    fields("timeText", _timeText)("button", _button);
}

void DailyRewardButtonView::OnCreate() {
    BaseWindow::OnCreate();
    // Relays the click, so users subscribe to the view and needn't know its button.
    _button->clicked.Add(this, [this] { Clicked.Raise(); });
}

}  // namespace Vantor::Cubora
