#include "entities/views/ColorExtra.h"

#include <array>

#include "engine/graphics/Material.h"
#include "world/blocks/BlockMeaning.h"

namespace Vantor::Cubora {

const std::map<ColorId, Engine::Color>& ColorExtra::ColorMap() {
    static const auto colors = [] {
        std::map<ColorId, Engine::Color> all;
        for (int id = 0; id < Colors; id++) all[ColorId(id)] = Helper::ToColor32(ColorId(id));
        return all;
    }();
    return colors;
}

ColorId ColorExtra::DyeDecorToColorId(uint8_t dyeDecorId) {
    return ColorId(DyeDecorToColorIndex(dyeDecorId));
}

Engine::Color ColorExtra::DyeDecorToColor(uint8_t dyeDecorId) {
    return ColorMap().at(DyeDecorToColorId(dyeDecorId));
}

// The first place of each is for what isn't dyed.
void ColorExtra::InitColoredPalettes() {
    std::array<Engine::Vector4, Colors> palette;
    for (const auto& [id, color] : ColorMap()) palette[size_t(id)] = {color.r, color.g, color.b, 1};
    palette[0] = {1.56f, 0.992f, 0.973f, 1};  // by which the grass of dry land differs from the green
    Engine::Shader::SetGlobalVectors("_palette", palette);
    palette[0] = DefaultWaterColor;
    Engine::Shader::SetGlobalVectors("_waterPalette", palette);
}

}  // namespace Vantor::Cubora
