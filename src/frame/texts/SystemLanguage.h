#pragma once
#include "shared/util/NamedEnum.h"

namespace Vantor::Cubora {

// The platform's codes of the languages that the game supports. They are stored.
NAMED_ENUM(SystemLanguage, int32_t, Arabic = 1, English = 10, French = 14, German = 15, Indonesian = 20, Italian = 21,
           Korean = 23, Polish = 27, Portuguese = 28, Russian = 30, Spanish = 34, Thai = 36, Turkish = 37,
           Vietnamese = 39, ChineseSimplified = 40)

}  // namespace Vantor::Cubora
