/*
 * Fills and empties the slots of block panels. A slot takes its item and tap handler together in
 * Initialize, passes each tap to the base class first and then to that handler, and drops both in
 * Dispose.
 */
#include "ui/containers/TileEntityItemViewers.h"

#include "engine/ui/Graphic.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(TileEntitySelectableItemViewer);
REGISTER_COMPONENT(TileEntityResultItemViewer);

void TileEntitySelectableItemViewer::Fields(Engine::FieldList& fields) {
    SelectableItemViewer::Fields(fields);
    fields.Optional("placeholder", _placeholder);
}

void TileEntitySelectableItemViewer::Initialize(ShownItem item, TapHandler onItemClicked) {
    _onItemClicked = std::move(onItemClicked);
    SelectableItemViewer::Initialize(std::move(item), InteractionParams{});
    UpdateCount();
    // Worked out only here, so a slot whose item changes must be initialized again for the picture
    // to follow.
    if (_placeholder) _placeholder->SetEnabled(!Item() && _placeholder->GetSprite());
}

void TileEntitySelectableItemViewer::Dispose() {
    ShowEmpty();
    _onItemClicked = {};
}

// Through a copy of the handler: panels fill the slot anew from within it.
void TileEntitySelectableItemViewer::OnItemClicked(BaseItemViewer& viewer) {
    SelectableItemViewer::OnItemClicked(viewer);
    if (const TapHandler handler = _onItemClicked) handler(viewer);
}

}  // namespace Vantor::Cubora
