/*
 * Makes capitals by ICU's root locale, without any language's own rules: i becomes I.
 */
#include "engine/text/UpperCase.h"

#include <unicode/locid.h>
#include <unicode/unistr.h>

namespace Engine {

std::string UpperCase(const std::string& text) {
    std::string upper;
    icu::UnicodeString::fromUTF8(text).toUpper(icu::Locale::getRoot()).toUTF8String(upper);
    return upper;
}

}  // namespace Engine
