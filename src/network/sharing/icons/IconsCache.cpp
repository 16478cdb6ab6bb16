/*
 * Holds textures by digest in a deque ordered by use, the front being the next to go when room is
 * needed.
 */
#include "network/sharing/icons/IconsCache.h"

#include <algorithm>

namespace Vantor::Cubora {

void IconsCache::Add(const std::string& digest, Engine::Ref<Engine::Texture> texture) {
    if (_cache.size() >= _capacity) DropOldest();
    _cache.push_back({digest, std::move(texture)});
}

Engine::Ref<Engine::Texture> IconsCache::GetTexture(const std::string& digest) {
    // Entries whose texture is gone are passed over.
    const auto found =
        std::ranges::find_if(_cache, [&](const TexturePair& pair) { return pair.Digest == digest && pair.Texture; });
    if (found == _cache.end()) return nullptr;
    // Moves the hit to the back and keeps the order of the others.
    std::rotate(found, found + 1, _cache.end());
    return _cache.back().Texture;
}

void IconsCache::Clear() {
    while (!_cache.empty()) DropOldest();
}

void IconsCache::DropOldest() {
    if (_cache.front().Texture) _cache.front().Texture->Release();
    _cache.pop_front();
}

}  // namespace Vantor::Cubora
