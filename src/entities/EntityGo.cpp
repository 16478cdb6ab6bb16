/*
 * Registers the component and names its stored fields; only EntityRenderers is optional.
 */
#include "entities/EntityGo.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(EntityGo);

void EntityGo::Fields(Engine::FieldList& fields) {
    fields("Id", Id).Optional("EntityRenderers", EntityRenderers);
}

}  // namespace Vantor::Cubora
