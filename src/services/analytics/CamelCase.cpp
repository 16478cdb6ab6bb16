/*
 * Puts a space before a character that isn't lower case but borders one that is: "EggWars" becomes
 * "Egg Wars" and "TNTBlock" becomes "TNT Block". The first character never gets one.
 */
#include "services/analytics/CamelCase.h"

namespace Vantor::Cubora {

std::string Helper::SplitCamelCase(const std::string& text) {
    // Characters of several bytes are never cut.
    auto lower = [&](size_t i) { return i < text.size() && ((text[i] >= 'a' && text[i] <= 'z') || text[i] & 0x80); };
    std::string split;
    for (size_t i = 0; i < text.size(); i++) {
        bool word = i > 0 && !lower(i) && (lower(i - 1) || lower(i + 1));
        if (word) split += ' ';
        split += text[i];
    }
    return split;
}

}  // namespace Vantor::Cubora
