/*
 * Trims the text and then drops every double quote, so spaces just inside the quotes remain.
 */
#include "tools/spare/playtests/Arguments.h"

#include "shared/util/Utils.h"

namespace Vantor::Cubora {

std::string Helper::FixArgsParam(const std::string& text) {
    std::string fixed(Orbweave::Utils::Trim(text));
    std::erase(fixed, '"');
    return fixed;
}

}  // namespace Vantor::Cubora
