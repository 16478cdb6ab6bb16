/*
 * Asks for the age with a slider and settles the chat by it. OnCreate sets marks along the scale,
 * and Open fills in the caller's texts and binds the button. A press first runs Confirm, which
 * saves the age and the chat status, and then the caller's own action.
 */
#include "ui/menu/chatlock/SetAgePanel.h"

#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "frame/settings/PrefsManager.h"
#include "ui/menu/SetAgePanelOptions.h"
#include "ui/menu/chatlock/ChatPassword.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(SetAgeBanner);
REGISTER_COMPONENT(SetAgePanel);

void SetAgePanel::Fields(Engine::FieldList& fields) {
    fields("okButton", _okButton)("okButtonText", _okButtonText)("messageText", _messageText)("ageText", _ageText);
    fields("slider", _slider)("grid", _grid)("ageBannerTemplate", _ageBannerTemplate);
}

void SetAgePanel::OnCreate() {
    constexpr int YearsBetweenMarks = 10;
    _slider->SetMaxValue(MaxAge);
    _slider->valueChanged.Add(this, &SetAgePanel::OnSliderValueChange);
    for (int age = YearsBetweenMarks; age < MaxAge; age += YearsBetweenMarks) {
        const auto mark = Engine::Instantiate(_ageBannerTemplate, _grid.Get());
        mark->SetAge(age);
        // Places the mark in proportion to its age: on a grid 500 wide, age 30 lies at 500 / 100 *
        // 30 = 150. The marks run from 10 to 90.
        mark->GetRectTransform()->SetAnchoredPosition({_grid->Size().x / MaxAge * float(age), 0});
    }
}

void SetAgePanel::Open(PanelOptionsPtr options) {
    Panel::Open(std::move(options));
    const auto question = Options<SetAgePanelOptions>();
    // Shows the age for the value the slider already has, before it is moved.
    OnSliderValueChange(_slider->Value());
    _messageText->SetText(Engine::Need(question.get()).MessageText);
    _okButtonText->SetText(question->OkButtonText);
    _okButton->clicked.Add(WhileOpen(), [this, question] {
        Confirm(question->CanChangeChatStatus);
        if (question->OkButtonAction) question->OkButtonAction();
    });
}

void SetAgePanel::Confirm(bool canChangeChatStatus) {
    const int age = int(_slider->Value());
    PrefsManager::I().PlayerAge.Set(age);
    IGameSettings& settings = *IServiceLocator::Current().GameSettings();
    // Without the flag, a chat that is off stays off, but one that is on can still be switched
    // off. A stored password keeps it off at any age.
    if (canChangeChatStatus || settings.ChatStatus())
        settings.SetChatStatus(age >= EnableChatAge && !ChatPassword::IsSet());
}

}  // namespace Vantor::Cubora
