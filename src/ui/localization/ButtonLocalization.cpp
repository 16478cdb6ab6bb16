/*
 * Writes the text of a UIElement into the Text component of the same object, at creation, whenever
 * the language changes and when the element is replaced.
 */
#include "ui/localization/ButtonLocalization.h"

#include "engine/core/SceneObject.h"
#include "engine/ui/Text.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/ILocalizationController.h"
#include "frame/texts/Localized.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(ButtonLocalization);

void ButtonLocalization::Fields(Engine::FieldList& fields) {
    fields("key", _uiElement)("capitals", _capitals);
}

void ButtonLocalization::OnCreate() {
    // Without a service locator the label keeps the text it has, and no language change is
    // followed.
    if (!IServiceLocator::Instance()) return;
    IServiceLocator::Current().LocalizationController()->LanguageChanged.Add(this, &ButtonLocalization::ChangeText);
    ChangeText();
}

void ButtonLocalization::SetUiElement(UIElement element) {
    _uiElement = element;
    ChangeText();
}

void ButtonLocalization::ChangeText() {
    // With None the present text stays as it is.
    if (_uiElement == UIElement::None) return;
    std::string text =
        IServiceLocator::Current().LocalizationController()->GetDescription(_uiElement, false, &GetObject());
    GetComponent<Engine::Text>()->SetText(_capitals ? Capitals(text) : text);
}

}  // namespace Vantor::Cubora
