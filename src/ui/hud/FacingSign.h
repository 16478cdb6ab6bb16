#pragma once
#include "engine/core/Component.h"
#include "engine/graphics/Camera.h"
#include "engine/ui/Graphic.h"

namespace Vantor::Cubora {

// Floats above a figure and turns to the camera of the local player.
class FacingSign : public Engine::Component {
public:
    void OnStart() override;
    void OnUpdate() override;

    virtual bool IsVisible() const = 0;

protected:
    // Draws it after water and glass.
    static void DrawAfterTransparentThings(Engine::Graphic& graphic);

private:
    Engine::Ref<Engine::Camera> _camera;
};

}  // namespace Vantor::Cubora
