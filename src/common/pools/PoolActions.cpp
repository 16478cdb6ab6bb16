/*
 * Supplies pools with the component on a copied template, and destroys the whole copy later.
 */
#include "common/pools/PoolActions.h"

#include "common/SceneCopies.h"
#include "shared/util/Errors.h"

namespace Vantor::Cubora {

Pool::IPoolable* GoActionsBase::Creator(int) {
    // Checked before copying, so a wrong template leaves no copy behind.
    if (!ComponentOf(*_template))
        throw Orbweave::InvalidOperationError("The template " + _template->Name() + " isn't of its pool's kind");
    return ComponentOf(*Helper::AddChild(_container ? &_container->GetTransform() : nullptr, *_template));
}

void GoActionsBase::Destroyer(Pool::IPoolable* object) {
    Engine::Destroy(&dynamic_cast<Engine::Component&>(*object).GetObject());
}

}  // namespace Vantor::Cubora
