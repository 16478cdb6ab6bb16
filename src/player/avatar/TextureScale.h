#pragma once
#include "engine/graphics/Texture.h"

namespace Vantor::Cubora {

namespace TextureScale {

struct Cut {
    int cropX = 0, cropY = 0;  // pixels that go from each side first
    bool alpha01 = false;      // what isn't quite transparent becomes opaque
};

// Any thread.
Engine::Picture Bilinear(Engine::Picture picture, int newWidth, int newHeight, Cut cut);
// A readable texture, in place.
void Bilinear(Engine::Texture& texture, int newWidth, int newHeight, Cut cut);  // spare

}  // namespace TextureScale

}  // namespace Vantor::Cubora
