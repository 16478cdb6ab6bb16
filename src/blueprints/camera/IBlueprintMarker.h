#pragma once
#include <memory>

#include "blueprints/Blueprint.h"
#include "engine/maths/Maths.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

// The box that the player moves over the world: around what becomes a blueprint, or where one will stand.
class IBlueprintMarker {
public:
    virtual ~IBlueprintMarker() = default;

    // Of its middle.
    virtual Engine::Vector3 Position() const = 0;
    // Before it is turned.
    virtual Orbweave::Vector3i Size() const = 0;
    // As the camera sees it: its width across the view, its height and its depth along the view.
    virtual Orbweave::Vector3i SizeInView() const = 0;
    virtual Blueprint::Rotation Rotation() const = 0;
    // The cell from which the blueprint is taken or built.
    virtual Orbweave::Vector3i Origin() const = 0;
    // Whether it may stand where it is.
    virtual bool Valid() const = 0;
    // Whether a blueprint that is placed here would replace what somebody has built.
    virtual bool CoversBuildings() const = 0;

    virtual void SetActive(bool active) = 0;
    // A quarter turn to the right.
    virtual void Rotate() = 0;
    // Along the level axis that is nearest to the camera's view, or across it.
    virtual void SizeXZ(int delta, bool horizontal) = 0;
    virtual void SizeY(int delta) = 0;

    virtual std::shared_ptr<Blueprint> CaptureBlueprint() const = 0;
};

}  // namespace Vantor::Cubora
