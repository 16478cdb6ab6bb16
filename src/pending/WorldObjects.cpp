/*
 * Registers WorldObjects through REGISTER_COMPONENT and has LoadMaterials pass its name to
 * Pending.
 */
#include "world/render/WorldObjects.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(WorldObjects);

void WorldObjects::LoadMaterials() {
    Pending("WorldObjects::LoadMaterials");
}

}  // namespace Vantor::Cubora
