#pragma once
#include "engine/maths/Maths.h"

namespace Engine {
class Transform;
}

namespace Vantor::Cubora {

class NetworkPlayerProxy;

// Turns a model's head to where its player looks.
class IHeadController {
public:
    virtual ~IHeadController() = default;

    // Against the camera's direction, as when it looks at the face.
    virtual bool InverseMode() const = 0;  // spare
    virtual void SetInverseMode(bool value) = 0;
    // Up and down too.
    virtual bool ResetHead() const = 0;         // spare
    virtual void SetResetHead(bool value) = 0;  // spare
    // Zero before the first look.
    virtual Engine::Vector3 LookAtPosition() const = 0;

    virtual void SetCamera(Engine::Transform* cameraTransform) = 0;
    // Who tells the other players.
    virtual void SetProxy(NetworkPlayerProxy* proxy) = 0;
    // Where another player looks.
    virtual void SetPosition(Engine::Vector3 position) = 0;
};

}  // namespace Vantor::Cubora
