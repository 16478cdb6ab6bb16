#pragma once
#include <string>

namespace Vantor::Cubora {

constexpr size_t LongestNickname = 40;    // characters of it that minigames show
constexpr size_t LongestTileText = 1024;  // bytes on a sign, or of a container's name

// What a stranger has written, made fit for a line of rich text: it has no marks, no second line and no hidden
// characters that turn the rest of the line round, and isn't longer than so many characters.
std::string ForeignText(const std::string& text, size_t limit);

}  // namespace Vantor::Cubora
