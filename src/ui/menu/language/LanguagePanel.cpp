/*
 * Fills the grid with banners from the pool for the available languages. Open first gives back
 * those of the last time, so that opening again doesn't double the list. The banners change the
 * language themselves.
 */
#include "ui/menu/language/LanguagePanel.h"

#include <algorithm>

#include "frame/pools/IPoolManager.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/LocalizationController.h"
#include "shared/util/EnumNames.h"

namespace Vantor::Cubora {

// The key of a language's name is called like the language, but for one.
static UIElement NameOfLanguage(SystemLanguage language) {
    // A new language needs a UIElement of the same name or a case here, since value() fails
    // without a result.
    return language == SystemLanguage::Thai ? UIElement::Thailand : ParseEnum<UIElement>(NameOf(language)).value();
}

REGISTER_COMPONENT(LanguagePanel);

void LanguagePanel::Fields(Engine::FieldList& fields) {
    fields("toggleGroup", _toggleGroup)("grid", _grid)("flags", _flags);
}

void LanguagePanel::Open(PanelOptionsPtr options) {
    Panel::Open(std::move(options));
    Clear();
    for (SystemLanguage language : LocalizationController::AvailableLanguages) InitBanner(language);
}

void LanguagePanel::Clear() {
    for (const auto& banner : _languageBanners) IServiceLocator::Current().PoolManager()->Put(banner.Get());
    _languageBanners.clear();
}

void LanguagePanel::InitBanner(SystemLanguage language) {
    const auto banner = IServiceLocator::Current().PoolManager()->GetLanguageBanner();
    // Without a banner from the pool, the language is left out of the list.
    if (!banner) return;
    banner->GetTransform().SetParent(_grid.Get(), false);
    // A language with no entry in the flags gets a null flag, and its banner hides the image.
    const auto flag = std::ranges::find(_flags, language, &LanguageFlags::Language);
    banner->SetLanguageData(*_toggleGroup, language, NameOfLanguage(language),
                            flag == _flags.end() ? nullptr : flag->Flag);
    _languageBanners.push_back(banner);
}

}  // namespace Vantor::Cubora
