/*
 * Fills no palettes; it just calls Pending.
 */
#include "entities/views/ColorExtra.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void ColorExtra::InitColoredPalettes() {
    Pending("ColorExtra::InitColoredPalettes");
}

}  // namespace Vantor::Cubora
