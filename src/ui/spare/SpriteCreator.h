#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <string>
#include <vector>

#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture.h"

namespace Vantor::Cubora {

// Packs pictures into one texture.
namespace SpriteCreator {

constexpr float PixelPerUnit = 100;
constexpr int AtlasSize = 2048;

// A sprite for each readable texture, in their order; each knows the atlas and its place there. Without names they are
// called as their textures. What is too much for one atlas is made smaller, all pictures by the same factor.
std::vector<Engine::Ref<Engine::Sprite>> PackSprites(const std::vector<Engine::Ref<Engine::Texture>>& inSprites,
                                                     const std::vector<std::string>& names = {});

}  // namespace SpriteCreator

}  // namespace Vantor::Cubora
