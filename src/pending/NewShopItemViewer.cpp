/*
 * Registers NewShopItemViewer as a component; returning one to the pool only notes the call.
 */
#include "ui/inventory/NewShopItemViewer.h"
#include "pending/Pending.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(NewShopItemViewer);

void NewShopItemViewer::OnPutToPool() {
    Pending("NewShopItemViewer::OnPutToPool");
}

}  // namespace Vantor::Cubora
