/*
 * Builds an Entity tagged EntityId::Blueprint and reports an empty list of active entities and a
 * value-initialised selection position.
 */
#include "blueprints/BlueprintEntity.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

BlueprintEntity::BlueprintEntity(IServiceLocator* container) : Entity(container, EntityId::Blueprint) {
    Pending("BlueprintEntity::BlueprintEntity");
}
const std::vector<BlueprintEntity*>& BlueprintEntity::ActiveEntities() {
    Pending("BlueprintEntity::ActiveEntities");
    // One empty vector serves all callers, since the returned reference must outlive the call.
    static const std::vector<BlueprintEntity*> none;
    return none;
}
void BlueprintEntity::ClearActiveEntities() {
    Pending("BlueprintEntity::ClearActiveEntities");
}
Vector3i BlueprintEntity::WorldSelectionPos() const {
    Pending("BlueprintEntity::WorldSelectionPos");
    return {};
}

}  // namespace Vantor::Cubora
