#include "entities/views/EntityGo.h"

#include "engine/core/SceneObject.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(EntityGo);

void EntityGo::Fields(Engine::FieldList& fields) {
    fields("Id", Id).Optional("EntityRenderers", EntityRenderers);
}

void EntityGo::OnGetFromPool() {
    GetObject().SetActive(true);
}

void EntityGo::OnPutToPool() {
    GetObject().SetActive(false);
}

}  // namespace Vantor::Cubora
