#pragma once

namespace Vantor::Cubora {

// Colours of the creatures' wool and skins.
class ColorExtra {
public:
    static void InitColoredPalettes();
};

}  // namespace Vantor::Cubora
