#pragma once
#include "engine/core/Component.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/Graphic.h"

namespace Vantor::Cubora {

// Cuts the picture of the raw image on its object to the shape of a mask, however it is cropped and sized.
class RoundedPicture : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override { fields("mask", _mask); }
    void OnCreate() override;
    void OnLateUpdate() override;

private:
    Engine::Ref<Engine::Sprite> _mask;
    Engine::Ref<Engine::RawImage> _image;
    Engine::Vector2 _size;  // that the image's material was made for
    Engine::Rect _shown;
};

}  // namespace Vantor::Cubora
