#pragma once
#include <optional>
#include <string>
#include <vector>

#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

// How the console reads what was typed.
namespace ConsoleWords {

using Words = std::vector<std::string>;

constexpr char SIGN_FOR_COORDINATE = '!';

// In lower case, cut at every single space: two in a row give an empty word. There is always one.
Words Split(const std::string& line);
std::string Trim(const std::string& line);
// A name as commands spell it: "Oak Planks" is "oakplanks".
std::string Plain(std::string name);
// Three words from `first` on. A word with the sign for coordinates counts from `origin`. None for what is no number,
// or lies beyond 32 bits.
std::optional<Vector3i> ParsePosition(const Words& words, size_t first, Vector3i origin);

}  // namespace ConsoleWords

}  // namespace Vantor::Cubora
