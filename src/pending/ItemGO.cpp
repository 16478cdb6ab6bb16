/*
 * Registers ItemGO as a component; its two pool hooks only note the call and reset no state.
 */
#include "items/ItemGO.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(ItemGO);

void ItemGO::OnGetFromPool() {
    Pending("ItemGO::OnGetFromPool");
}
void ItemGO::OnPutToPool() {
    Pending("ItemGO::OnPutToPool");
}

}  // namespace Vantor::Cubora
