/*
 * Makes the slot itself answer taps by folding and unfolding, while the caller's callbacks are
 * only stored for the slots of the contained items.
 */
#include "ui/inventory/slots/BaseItemViewerContainer.h"

namespace Vantor::Cubora {

void BaseItemViewerContainer::Fields(Engine::FieldList& fields) {
    BaseItemViewer::Fields(fields);
    fields("defaultBackground", _defaultBackground)("unfoldedBackground", _unfoldedBackground);
}

void BaseItemViewerContainer::Initialize(const ItemSet::Templates& items, InteractionParams itemViewerParams) {
    // Held stays empty here, so a press on the container never starts a hold.
    Initialize(items.at(0), {.Clicked = [this](BaseItemViewer& viewer) { OnContainerClicked(viewer); }});
    ContainedItemViewersParams = std::move(itemViewerParams);
    // Sets the state directly rather than through Fold(), so a derived class's work for folding
    // doesn't run on a fresh slot.
    ShowFolded(true);
}

void BaseItemViewerContainer::ShowFolded(bool folded) {
    _isFolded = folded;
    _defaultBackground->SetEnabled(folded);
    _unfoldedBackground->SetEnabled(!folded);
}

void BaseItemViewerContainer::OnPutToPool() {
    BaseItemViewer::OnPutToPool();
    ContainedItemViewersParams = {};
}

}  // namespace Vantor::Cubora
