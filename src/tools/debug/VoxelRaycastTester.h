#pragma once
#include "engine/core/Component.h"
#include "engine/maths/Maths.h"

namespace Vantor::Cubora {

// For those who look into a walk over the grid of cells: shows its two ends, as seen from this object, and its way,
// once more over the corners of the cells.
class VoxelRaycastTester : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnUpdate() override;

    Engine::Vector3 Start, End;
};

}  // namespace Vantor::Cubora
