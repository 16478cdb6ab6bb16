#include "pending/Pending.h"
#include "ui/inventory/NewShopItemViewer.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(NewShopItemViewer);

void NewShopItemViewer::OnPutToPool() {
    Pending("NewShopItemViewer::OnPutToPool");
}

}  // namespace Vantor::Cubora
