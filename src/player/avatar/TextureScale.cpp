/*
 * Crops a picture, makes its alpha hard if asked, and scales what is left. The texture overload
 * sends its pixels through the same steps and uploads them.
 */
#include "player/avatar/TextureScale.h"

#include <algorithm>

namespace Vantor::Cubora {

Engine::Picture TextureScale::Bilinear(Engine::Picture picture, int newWidth, int newHeight, Cut cut) {
    // The crop comes off both sides: a width of 64 with cropX 4 leaves 56. Negative crops count as
    // 0.
    const int left = std::max(cut.cropX, 0), bottom = std::max(cut.cropY, 0);
    Engine::Picture source(picture.width - 2 * left, picture.height - 2 * bottom);
    for (int y = 0; y < source.height; y++) std::copy_n(&picture.At(left, bottom + y), source.width, &source.At(0, y));
    for (Engine::Color32& pixel : source.pixels)
        if (cut.alpha01 && pixel.a > 0) pixel.a = UINT8_MAX;
    return Engine::ScaleBilinear(source, newWidth, newHeight);
}

void TextureScale::Bilinear(Engine::Texture& texture, int newWidth, int newHeight, Cut cut) {
    const Engine::Picture scaled = Bilinear(texture.Pixels(), newWidth, newHeight, cut);
    texture.Resize(newWidth, newHeight);
    texture.SetPixels(scaled.pixels);
    texture.Apply();
}

}  // namespace Vantor::Cubora
