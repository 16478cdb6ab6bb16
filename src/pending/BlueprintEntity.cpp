#include "blueprints/BlueprintEntity.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void BlueprintEntity::ClearActiveEntities() {
    Pending("BlueprintEntity::ClearActiveEntities");
}

}  // namespace Vantor::Cubora
