#pragma once
#include <string>

#include "frame/texts/SystemLanguage.h"

namespace Vantor::Cubora {

// As the device and the engine name it: "de", "zh-cn". English's for a language that the game lacks.
std::string LanguageCode(SystemLanguage language);

}  // namespace Vantor::Cubora
