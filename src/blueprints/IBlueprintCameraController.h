#pragma once

namespace Vantor::Cubora {

// The camera that flies around a blueprint.
class IBlueprintCameraController {
public:
    virtual ~IBlueprintCameraController() = default;
};

}  // namespace Vantor::Cubora
