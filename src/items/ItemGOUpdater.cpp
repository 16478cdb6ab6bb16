#include "items/ItemGOUpdater.h"

#include "items/ItemGO.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(ItemGOUpdater);

void ItemGOUpdater::OnUpdate() {
    for (ItemGO* view : ActiveItems) view->UpdateCore();
}

}  // namespace Vantor::Cubora
