#pragma once
#include <fmt/core.h>
#include <string>

#include "frame/texts/UIElement.h"

namespace Vantor::Cubora {

// The text in the player's language. Any thread.
std::string Localized(UIElement element);

// The same with "{0}", "{1}" … filled in. A translation with a broken pattern is shown as it stands.
std::string LocalizedFormat(UIElement element, fmt::format_args values);
template <class... Values>
std::string Localized(UIElement element, const Values&... values) {
    return LocalizedFormat(element, fmt::make_format_args(values...));
}

// "{0}" is the number, in the text's form that goes with it: "one={0} day|{0} days".
std::string LocalizedCount(UIElement element, int64_t count);

// By the rules of the player's language.
std::string Capitals(const std::string& text);

// For texts with a mark of their own, such as "%" or "#".
std::string ReplaceAll(std::string text, std::string_view mark, std::string_view value);

}  // namespace Vantor::Cubora
