#pragma once
#include "engine/core/Component.h"
#include "engine/ui/Graphic.h"

namespace Vantor::Cubora {

// Crops the picture of the raw image on its object, so that it fills a rectangle of any shape undistorted.
class CoverPicture : public Engine::Component {
public:
    void OnCreate() override;
    void OnLateUpdate() override;

private:
    Engine::Ref<Engine::RawImage> _image;
};

}  // namespace Vantor::Cubora
