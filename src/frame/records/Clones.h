#pragma once
#include <array>

#include "shared/util/NamedEnum.h"

namespace Vantor::Cubora {

// Whose look the creatures have; the name begins that of their templates.
NAMED_ENUM(CloneKind, int32_t, Skarn = 1, Ironholm = 5)

// What kind of edition this build is.
struct Clones {
    static constexpr CloneKind Clone = CloneKind::Ironholm;
    // The kinds whose creature templates are loaded.
    static constexpr std::array MobVariants{Clone};
    static constexpr bool IsRelease = true;
    static constexpr bool IsMultiplayer = false;
    static constexpr bool IsConveter = false;  // spare
    static constexpr bool IsEditor = false;    // spare
};

}  // namespace Vantor::Cubora
