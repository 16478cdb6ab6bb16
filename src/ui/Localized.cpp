/*
 * Fetches interface texts from the current localization controller and fills values into them.
 */
#include "ui/Localized.h"

#include <fmt/format.h>

#include "frame/services/IServiceLocator.h"
#include "ui/ILocalizationController.h"

namespace Vantor::Cubora {

std::string Localized(UIElement element) {
    return IServiceLocator::Current().LocalizationController()->GetDescription(element);
}

std::string LocalizedFormat(UIElement element, fmt::format_args values) {
    std::string pattern = Localized(element);
    try {
        return fmt::vformat(pattern, values);
    } catch (const fmt::format_error&) {
        // A translation with a broken placeholder is shown as it stands.
        return pattern;
    }
}

std::string ReplaceAll(std::string text, std::string_view mark, std::string_view value) {
    // An empty mark matches everywhere, and the loop would never end.
    if (mark.empty()) return text;
    // Goes on behind the inserted value, so replacing "a" with "aa" ends.
    for (size_t at = text.find(mark); at != std::string::npos; at = text.find(mark, at + value.size())) {
        text.replace(at, mark.size(), value);
    }
    return text;
}

}  // namespace Vantor::Cubora
