#pragma once

#include <memory>

#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

class Door;
class Entity;
class IServiceLocator;

// The doors that creatures open or break.
namespace WoodenDoors {

// Null for any other block, also for a door that is only planned.
std::shared_ptr<Door> At(IServiceLocator& container, Orbweave::Vector3i cell);
// The cell next to its feet if it faces that squarely, else that of its feet.
Orbweave::Vector3i CellAhead(const Entity& entity);

}  // namespace WoodenDoors

}  // namespace Vantor::Cubora
