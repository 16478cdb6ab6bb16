/*
 * Gives callers a text in one step by asking the service locator for the controller at each call,
 * so the result follows the language of the moment. Plurals and capitals go through the engine
 * with the language's code, since their rules differ between languages.
 */
#include "frame/texts/Localized.h"

#include <fmt/format.h>

#include "engine/text/Language.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/ILocalizationController.h"
#include "frame/texts/LanguageCode.h"

namespace Vantor::Cubora {

std::string Localized(UIElement element) {
    return IServiceLocator::Current().LocalizationController()->GetDescription(element);
}

std::string LocalizedFormat(UIElement element, fmt::format_args values) {
    std::string pattern = Localized(element);
    try {
        // A text that names "{1}" when only one value came along throws here, and the reader then
        // sees the raw pattern.
        return fmt::vformat(pattern, values);
    } catch (const fmt::format_error&) {
        return pattern;
    }
}

static std::string ChosenLanguageCode() {
    return LanguageCode(IServiceLocator::Current().LocalizationController()->SystemLanguage());
}

std::string LocalizedCount(UIElement element, int64_t count) {
    // The form is picked before the number goes in: with "one={0} day|{0} days" in English, 1 ends
    // as "1 day" and 5 as "5 days".
    const std::string form = Engine::PluralForm(Localized(element), double(count), ChosenLanguageCode());
    return ReplaceAll(form, "{0}", std::to_string(count));
}

std::string Capitals(const std::string& text) {
    return Engine::UpperCase(text, ChosenLanguageCode());
}

std::string ReplaceAll(std::string text, std::string_view mark, std::string_view value) {
    // An empty mark would be found at every position, and the loop might never end.
    if (mark.empty()) return text;
    // The search goes on behind the inserted value, so a value that contains the mark is not
    // replaced again: "#" to "##" turns "a#b" into "a##b" and stops.
    for (size_t at = text.find(mark); at != std::string::npos; at = text.find(mark, at + value.size())) {
        text.replace(at, mark.size(), value);
    }
    return text;
}

}  // namespace Vantor::Cubora
