/*
 * Registers the view as a component and names its two pool hooks to Pending; neither hook changes
 * the view's state.
 */
#include "ui/FlyingSpriteView.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(FlyingSpriteView);

void FlyingSpriteView::OnGetFromPool() {
    Pending("FlyingSpriteView::OnGetFromPool");
}
void FlyingSpriteView::OnPutToPool() {
    Pending("FlyingSpriteView::OnPutToPool");
}

}  // namespace Vantor::Cubora
