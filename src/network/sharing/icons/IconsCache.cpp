#include "network/sharing/icons/IconsCache.h"

namespace Vantor::Cubora {

void IconsCache::Add(const std::string& digest, Engine::Ref<Engine::Texture> texture) {
    if (_cache.size() >= _capacity) DropOldest();
    _cache.push_back({digest, std::move(texture)});
}

Engine::Ref<Engine::Texture> IconsCache::GetTexture(const std::string& digest) const {
    for (const TexturePair& pair : _cache)
        if (pair.Digest == digest && pair.Texture) return pair.Texture;
    return nullptr;
}

void IconsCache::Clear() {
    while (!_cache.empty()) DropOldest();
}

void IconsCache::DropOldest() {
    if (_cache.front().Texture) _cache.front().Texture->Release();
    _cache.pop_front();
}

}  // namespace Vantor::Cubora
