#pragma once
#include <deque>
#include <string>

#include "engine/graphics/Texture.h"

namespace Vantor::Cubora {

// Owns the icons that were asked for last. One that has to make room is released, wherever it is shown.
class IconsCache {
public:
    explicit IconsCache(size_t capacity) : _capacity(capacity) {}

    void Add(const std::string& digest, Engine::Ref<Engine::Texture> texture);
    // Null without one.
    Engine::Ref<Engine::Texture> GetTexture(const std::string& digest);
    void Clear();

private:
    struct TexturePair {
        std::string Digest;
        Engine::Ref<Engine::Texture> Texture;
    };
    void DropOldest();

    std::deque<TexturePair> _cache;
    size_t _capacity;
};

}  // namespace Vantor::Cubora
