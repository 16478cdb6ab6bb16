/*
 * Gives each kind of pooled slot its own parent to wait under. PutToPool hands the slot to the
 * pool manager, and OnPutToPool drops the callbacks before parking it; the world objects must
 * exist by then.
 */
#include "ui/inventory/slots/PooledItemViewers.h"

#include "frame/services/IServiceLocator.h"
#include "world/render/WorldObjects.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(SimpleItemViewer);
REGISTER_COMPONENT(FoldedCreativeItemViewer);
REGISTER_COMPONENT(NewSurvivalItemViewer);

void SimpleItemViewer::OnPutToPool() {
    BaseItemViewer::OnPutToPool();
    ParkUnder(IServiceLocator::Current().WorldObjects()->SimpleItemViewersContainer);
}

void FoldedCreativeItemViewer::OnPutToPool() {
    // Skips SimpleItemViewer's version, which would park the slot under the wrong container first.
    BaseItemViewer::OnPutToPool();
    ParkUnder(IServiceLocator::Current().WorldObjects()->FoldedCreativeItemViewersContainer);
}

void NewSurvivalItemViewer::Initialize(ShownItem item, InteractionParams interactionParams) {
    BaseItemViewer::Initialize(std::move(item), std::move(interactionParams));
    // After the base call, since the count is read from the item just set. Later changes of the
    // count show only after another update.
    UpdateCount();
}

void NewSurvivalItemViewer::OnPutToPool() {
    BaseItemViewer::OnPutToPool();
    ParkUnder(IServiceLocator::Current().WorldObjects()->NewSurvivalItemViewersContainer);
}

}  // namespace Vantor::Cubora
