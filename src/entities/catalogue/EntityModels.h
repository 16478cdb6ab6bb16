#pragma once
#include <memory>

#include "shared/types/EntityId.h"

namespace Vantor::Cubora {

class Entity;
class ICreatureController;
class IServiceLocator;

// A new entity of a kind: an object of the kind's own class, or a creature with the kind's brains. With `dummy` it is a
// guest's copy.
std::unique_ptr<Entity> CreateEntityModel(IServiceLocator* container, Orbweave::EntityId id, bool dummy);
// Null for a kind without brains of its own.
std::unique_ptr<ICreatureController> CreateBrainsOfKind(IServiceLocator* container, Orbweave::EntityId id);

}  // namespace Vantor::Cubora
