#pragma once

#include <map>

#include "engine/maths/Maths.h"
#include "shared/types/ColorId.h"

namespace Vantor::Cubora {

// The sixteen colours of dyes.
class ColorExtra {
public:
    static constexpr Engine::Vector4 DefaultWaterColor{0, 0.352f, 0.784f, 1};

    static const std::map<Orbweave::ColorId, Engine::Color>& ColorMap();
    // Dyes are numbered the other way round.
    static int DyeDecorToColorIndex(uint8_t dyeDecorId) { return Colors - 1 - dyeDecorId; }
    static Orbweave::ColorId DyeDecorToColorId(uint8_t dyeDecorId);
    // Throws std::out_of_range for what is no dye.
    static Engine::Color DyeDecorToColor(uint8_t dyeDecorId);  // spare
    // Hands them to the shaders.
    static void InitColoredPalettes();

private:
    static constexpr int Colors = 16;
};

}  // namespace Vantor::Cubora
