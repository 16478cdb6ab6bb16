#pragma once
#include "engine/graphics/Sprite.h"
#include "frame/records/DeferredContainer.h"

namespace Vantor::Cubora {

struct SkinPackMapData;

// One skin. Its pictures are loaded when they are first asked for, and are null where the bundle lacks them.
class SkinMapValue {
public:
    SkinMapValue() = default;
    explicit SkinMapValue(const SkinPackMapData& record);
    virtual ~SkinMapValue() = default;

    int Id() const { return _id; }
    int Gender() const { return _gender; }
    int Version() const { return _version; }
    Engine::Color32 HairColor() const { return _hairColor; }
    std::string SortingIndex;

    // For the body and the hands.
    Engine::Ref<Engine::Texture> Texture() const { return _texture.Value(); }
    // For menus.
    Engine::Ref<Engine::Sprite> Preview() const { return _preview.Value(); }
    // The picture that players take away.
    virtual Engine::Ref<Engine::Sprite> Export() const { return _export.Value(); }

private:
    template <class T>
    using Deferred = DeferredContainer<Engine::Ref<T>, std::string>;

    int _id = 0, _gender = 0, _version = 0;
    Engine::Color32 _hairColor;
    mutable Deferred<Engine::Texture> _texture;
    mutable Deferred<Engine::Sprite> _preview, _export;
};

}  // namespace Vantor::Cubora
