/*
 * Shows a family of items as one slot that can unfold into a slot for each item. Initialize only
 * stores the items; the slots are taken from the pool on unfolding and given back on folding.
 */
#include "ui/inventory/catalogue/CreativeItemViewerContainer.h"

#include "frame/pools/IPoolManager.h"
#include "frame/services/IServiceLocator.h"
#include "ui/inventory/slots/PooledItemViewers.h"
#include "world/render/WorldObjects.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(CreativeItemViewerContainer);

void CreativeItemViewerContainer::Fields(Engine::FieldList& fields) {
    BaseItemViewerContainer::Fields(fields);
    fields("foldedIcon", _foldedIcon)("unfoldedIcon", _unfoldedIcon);
}

void CreativeItemViewerContainer::Initialize(const ItemSet::Templates& items, InteractionParams itemViewerParams) {
    BaseItemViewerContainer::Initialize(items, std::move(itemViewerParams));
    _items = items;
    _itemViewers.clear();
}

void CreativeItemViewerContainer::ShowFolded(bool folded) {
    BaseItemViewerContainer::ShowFolded(folded);
    _foldedIcon->SetEnabled(folded);
    _unfoldedIcon->SetEnabled(!folded);
}

void CreativeItemViewerContainer::Unfold() {
    BaseItemViewerContainer::Unfold();
    int place = GetTransform().SiblingIndex();
    for (const ItemSet::Template& item : _items) {
        BaseItemViewer& viewer =
            *_itemViewers.emplace_back(IServiceLocator::Current().PoolManager()->GetNewCreativeItemViewer());
        viewer.GetTransform().SetParent(GetTransform().Parent(), false);
        // The index is raised before use, so the items follow the family in their own order: with
        // the family at 4, three items land at 5, 6 and 7, ahead of whatever came next.
        viewer.GetTransform().SetSiblingIndex(++place);
        viewer.Initialize(item, ContainedItemViewersParams);
    }
}

void CreativeItemViewerContainer::Fold() {
    BaseItemViewerContainer::Fold();
    // The member is emptied before the loop starts, so folding again finds no slots and none goes
    // back to the pool twice.
    for (const auto& viewer : std::exchange(_itemViewers, {})) {
        viewer->Dispose();
        viewer->PutToPool();
    }
}

void CreativeItemViewerContainer::OnPutToPool() {
    BaseItemViewerContainer::OnPutToPool();
    ParkUnder(IServiceLocator::Current().WorldObjects()->CreativeItemViewerContainersContainer);
}

}  // namespace Vantor::Cubora
