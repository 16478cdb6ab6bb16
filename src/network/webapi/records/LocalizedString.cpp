/*
 * Goes over the list for the chosen language and, only if that fails, again for English, so the
 * order of the languages doesn't matter. A text that is found counts even when empty.
 */
#include "network/webapi/records/LocalizedString.h"

#include <algorithm>

#include "frame/services/IServiceLocator.h"
#include "frame/texts/ILocalizationController.h"

namespace Vantor::Cubora {

std::string GetStringByLanguage(const std::vector<LocalizedString>& texts) {
    using Language = Orbweave::SystemLanguage;
    const auto chosen = Language(IServiceLocator::Current().LocalizationController()->SystemLanguage());
    for (Language language : {chosen, Language::English}) {
        const auto found = std::ranges::find(texts, language, &LocalizedString::Language);
        if (found != texts.end()) return found->Value;
    }
    return "";
}

}  // namespace Vantor::Cubora
