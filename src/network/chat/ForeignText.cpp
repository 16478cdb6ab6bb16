#include "network/chat/ForeignText.h"

#include "engine/text/RichText.h"

namespace Vantor::Cubora {

// Marks of the direction of writing, and of lines.
static bool IsHidden(char16_t unit) {
    return (unit >= 0x200E && unit <= 0x200F) || (unit >= 0x2028 && unit <= 0x202E) ||
           (unit >= 0x2066 && unit <= 0x2069) || unit == 0x061C || unit == 0xFFFC;
}

std::string ForeignText(const std::string& text, size_t limit) {
    // No character takes more than four bytes.
    std::u16string units = Engine::ToUtf16(text.substr(0, 4 * limit));
    std::erase_if(units, IsHidden);
    for (char16_t& unit : units)
        if (unit < ' ' || (unit >= 0x7F && unit < 0xA0)) unit = ' ';
    return Engine::Escape(Engine::ToUtf8(std::u16string_view(units).substr(0, limit)));
}

}  // namespace Vantor::Cubora
