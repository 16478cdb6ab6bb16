#pragma once

#include "engine/text/RichText.h"
#include "engine/ui/TextField.h"

namespace Vantor::Cubora {

// Keeps out of a field what names and signs can't hold: emoji, and all else beyond U+FFFF.
inline void RefuseSurrogates(Engine::TextField& field) {
    field.AddFilter([](const std::string&, int, char32_t added) { return Engine::IsSurrogate(added) ? U'\0' : added; });
}

}  // namespace Vantor::Cubora
