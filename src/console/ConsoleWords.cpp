/*
 * Turns a typed line into lower-case words and reads names and positions from them; nothing is
 * kept between calls.
 */
#include "console/ConsoleWords.h"

#include <utility>

#include "common/WholeNumber.h"
#include "engine/text/LowerCase.h"

namespace Vantor::Cubora {

static std::optional<int32_t> ParseCoordinate(std::string word, int32_t origin) {
    const bool isSignAlone = word.size() == 1;
    // The sign counts wherever it stands in the word and is taken out: with origin 10, "!5" and
    // "5!" both give 15.
    if (!std::erase(word, ConsoleWords::SIGN_FOR_COORDINATE)) return ParseWholeNumber(word);
    if (isSignAlone) return origin;
    const std::optional<int32_t> step = ParseWholeNumber(word);
    // The sum is tested in 64 bits first, since an overflow of int32_t in the return below would
    // be undefined.
    if (!step || !std::in_range<int32_t>(int64_t{origin} + *step)) return std::nullopt;
    return origin + *step;
}

ConsoleWords::Words ConsoleWords::Split(const std::string& line) {
    Words words(1);
    for (char c : Engine::LowerCase(line)) {
        if (c == ' ')
            words.emplace_back();
        else
            words.back() += c;
    }
    return words;
}

std::string ConsoleWords::Trim(const std::string& line) {
    constexpr const char* Blanks = " \t\r\n";
    const size_t first = line.find_first_not_of(Blanks);
    return first == std::string::npos ? "" : line.substr(first, line.find_last_not_of(Blanks) + 1 - first);
}

std::string ConsoleWords::Plain(std::string name) {
    std::erase_if(name, [](char c) { return c == ' ' || c == '_' || c == '(' || c == ')'; });
    return Engine::LowerCase(std::move(name));
}

std::optional<Vector3i> ConsoleWords::ParsePosition(const Words& words, size_t first, Vector3i origin) {
    // at() throws when fewer than three words stand from `first` on, so the caller must have
    // counted them.
    const auto x = ParseCoordinate(words.at(first), origin.x), y = ParseCoordinate(words.at(first + 1), origin.y),
               z = ParseCoordinate(words.at(first + 2), origin.z);
    if (!x || !y || !z) return std::nullopt;
    return Vector3i(*x, *y, *z);
}

}  // namespace Vantor::Cubora
