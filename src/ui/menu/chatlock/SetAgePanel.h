#pragma once
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "frame/records/Constants.h"
#include "ui/Panel.h"

namespace Vantor::Cubora {

// A mark of the age slider's scale.
class SetAgeBanner : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override { fields("text", _text); }
    void SetAge(int age) { _text->SetText(std::to_string(age)); }

private:
    Engine::Ref<Engine::Text> _text;
};

// Asks the player's age, by which the chat is allowed or not. Opened with SetAgePanelOptions, whose action leads on.
class SetAgePanel : public Panel {
public:
    static constexpr int MaxAge = 100, EnableChatAge = Constants::ValidAge;

    SetAgePanel() : Panel(PanelType::SetAgePanel) {}
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void Open(PanelOptionsPtr options) override;

private:
    void OnSliderValueChange(float value) { _ageText->SetText(std::to_string(int(value))); }
    void Confirm(bool canChangeChatStatus);

    Engine::Ref<Engine::Button> _okButton;
    Engine::Ref<Engine::Text> _okButtonText, _messageText, _ageText;
    Engine::Ref<Engine::Slider> _slider;
    Engine::Ref<Engine::RectTransform> _grid;
    Engine::Ref<SetAgeBanner> _ageBannerTemplate;
};

}  // namespace Vantor::Cubora
