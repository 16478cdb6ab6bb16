#pragma once
#include <string>
#include <vector>

#include "shared/types/SystemLanguage.h"

namespace Vantor::Cubora {

// A text of the server in one language.
struct LocalizedString {
    Orbweave::SystemLanguage Language{};
    std::string Value;
};

// The first in the game's language, else the first in English, else empty.
std::string GetStringByLanguage(const std::vector<LocalizedString>& texts);

}  // namespace Vantor::Cubora
