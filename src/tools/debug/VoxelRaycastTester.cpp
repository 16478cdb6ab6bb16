/*
 * Draws on every update a white line between two points with a box at each, and a blue copy of the
 * line beside it.
 */
#include "tools/debug/VoxelRaycastTester.h"

#include "tools/debug/DrawHelper.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(VoxelRaycastTester);

void VoxelRaycastTester::Fields(Engine::FieldList& fields) {
    fields("start", Start);
    fields("end", End);
}

void VoxelRaycastTester::OnUpdate() {
    using Engine::Vector3;
    constexpr Engine::Color Blue{0, 0, 1};
    const Vector3 half{0.05f, 0.05f, 0.05f}, aside{10.5f, 0.5f, 0.5f};
    // Only the position is added, so turning or scaling the object doesn't move the points.
    const Vector3 here = GetTransform().Position(), start = here + Start, end = here + End;
    for (Vector3 place : {start, end}) DrawHelper::DrawBox({place, half}, Engine::Color::White, 0);
    DrawHelper::DrawPath({start, end}, Engine::Color::White, 0);
    // A start at (1, 2, 3) is drawn here at (11.5, 2.5, 3.5).
    DrawHelper::DrawPath({start + aside, end + aside}, Blue, 0);
}

}  // namespace Vantor::Cubora
