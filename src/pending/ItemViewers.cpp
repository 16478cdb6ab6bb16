/*
 * Registers the item viewer components and gives two pool hooks that only note the call. The put
 * hook sits on BaseItemViewer, while the get hook belongs to ItemViewer.
 */
#include "ui/inventory/ItemViewers.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(SimpleItemViewer);
REGISTER_COMPONENT(NewSurvivalItemViewer);
REGISTER_COMPONENT(RecipeOutputItemViewer);
REGISTER_COMPONENT(NewShopItemViewer);
REGISTER_COMPONENT(CreativeItemViewerContainer);
REGISTER_COMPONENT(FoldedCreativeItemViewer);
REGISTER_COMPONENT(ItemViewer);
REGISTER_COMPONENT(CreativeItemViewer);

void BaseItemViewer::OnPutToPool() {
    Pending("BaseItemViewer::OnPutToPool");
}
void ItemViewer::OnGetFromPool() {
    Pending("ItemViewer::OnGetFromPool");
}

}  // namespace Vantor::Cubora
