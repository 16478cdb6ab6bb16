#pragma once

#include <cstdlib>
#include "redstone/RedstoneComponent.h"

namespace Vantor::Cubora {

// What the kinds ask of their neighbours when they link.
namespace RedstoneHelpers {

// Whether it is of one of the classes, or derived from one.
template <class... Kinds>
bool IsA(const RedstoneComponent& component) {
    return (dynamic_cast<const Kinds*>(&component) || ...);
}

// Whether it is of one of the classes and takes power from the component.
template <class... Kinds>
bool IsNeighbourInput(const RedstoneComponent& component, const RedstoneComponent& neighbour) {
    return IsA<Kinds...>(neighbour) && neighbour.TakesFrom(component);
}

// Whether it is of one of the classes and gives power to the component.
template <class... Kinds>
bool IsNeighbourOutput(const RedstoneComponent& component, const RedstoneComponent& neighbour) {
    return IsA<Kinds...>(neighbour) && neighbour.GivesTo(component);
}

// To one of the six cells that share a face.
constexpr bool IsUnitStep(Vector3i step) {
    return step.manhattan() == 1;
}

// To one of the four sides.
constexpr bool IsLevelStep(Vector3i step) {
    return step.y == 0 && IsUnitStep(step);
}

// To one of the four sides, also one higher or lower.
constexpr bool IsWireDirection(Vector3i step) {
    return step.y >= -1 && step.y <= 1 && IsUnitStep({step.x, 0, step.z});
}

}  // namespace RedstoneHelpers

}  // namespace Vantor::Cubora
