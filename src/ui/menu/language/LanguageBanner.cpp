/*
 * Shows one language with its flag and toggle, and is used again through a pool. SetLanguageData
 * fills it anew for each use, and its toggle has the localization controller change the language.
 * OnPutToPool undoes the tie to the panel's group.
 */
#include "ui/menu/language/LanguageBanner.h"

#include "engine/graphics/Sprite.h"
#include "engine/ui/Toggle.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/ILocalizationController.h"
#include "ui/localization/ButtonLocalization.h"
#include "world/render/WorldObjects.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(LanguageBanner);

void LanguageBanner::Fields(Engine::FieldList& fields) {
    fields("localization", _localization)("flag", _flag)("toggle", _toggle);
}

void LanguageBanner::OnCreate() {
    if (!_toggle) return;
    _toggle->valueChanged.Add(this, [this](bool on) {
        // A toggle that turns off reports as well, and that must not choose its language.
        if (on) IServiceLocator::Current().LocalizationController()->ChangeLanguage(_language);
    });
}

void LanguageBanner::SetLanguageData(Engine::ToggleGroup& toggleGroup, SystemLanguage language, UIElement name,
                                     Engine::Ref<Engine::Sprite> flag) {
    // Set before SetOn below, whose handler reads it; a banner from the pool would otherwise
    // choose the language of its last use.
    _language = language;
    _localization->SetUiElement(name);
    // The flag is tested before the next line moves it away. Without one, the image is hidden.
    _flag->SetEnabled(bool(flag));
    _flag->SetSprite(std::move(flag));
    _toggle->SetOn(language == IServiceLocator::Current().LocalizationController()->SystemLanguage());
    _toggle->SetGroup(&toggleGroup);
}

void LanguageBanner::OnGetFromPool() {
    GetObject().SetActive(true);
}

void LanguageBanner::OnPutToPool() {
    if (_toggle) _toggle->SetGroup(nullptr);
    GetObject().SetActive(false);
    if (const auto& container = IServiceLocator::Current().WorldObjects()->LanguageBannerContainer)
        GetTransform().SetParent(&container->GetTransform(), false);
}

}  // namespace Vantor::Cubora
