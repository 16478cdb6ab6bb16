/*
 * Registers the component and gives it pool hooks that do nothing beyond calling Pending.
 */
#include "ui/inventory/BargainViewer.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(BargainViewer);

void BargainViewer::OnGetFromPool() {
    Pending("BargainViewer::OnGetFromPool");
}
void BargainViewer::OnPutToPool() {
    Pending("BargainViewer::OnPutToPool");
}

}  // namespace Vantor::Cubora
