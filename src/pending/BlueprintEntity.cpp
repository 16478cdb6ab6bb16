#include "blueprints/BlueprintEntity.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

const std::vector<BlueprintEntity*>& BlueprintEntity::ActiveEntities() {
    Pending("BlueprintEntity::ActiveEntities");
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
