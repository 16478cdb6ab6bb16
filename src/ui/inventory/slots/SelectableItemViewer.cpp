/*
 * Adds a selected state with its own background, whose changes are reported only when the state
 * really changes.
 */
#include "ui/inventory/slots/SelectableItemViewer.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(SelectableItemViewer);

void SelectableItemViewer::Fields(Engine::FieldList& fields) {
    BaseItemViewer::Fields(fields);
    fields("defaultBackground", _defaultBackground)("selectedBackground", _selectedBackground).Optional("group", Group);
}

void SelectableItemViewer::ShowSelected(bool selected) {
    _defaultBackground->SetEnabled(!selected);
    _selectedBackground->SetEnabled(selected);
    SetIsSelected(selected);
}

void SelectableItemViewer::Select() {
    if (IsSelected()) return;
    // The group hears of it while this slot still counts as unselected; the listeners and then the
    // owner hear of it once IsSelected() is true.
    if (Group) Group->OnSelected(this);
    ShowSelected(true);
    Selected.Raise(this);
    if (const auto selected = Params().Selected) selected(*this);
}

// Raises only the event: neither the group nor the owner's callbacks are told.
void SelectableItemViewer::Deselect() {
    if (!IsSelected()) return;
    ShowSelected(false);
    Deselected.Raise(this);
}

}  // namespace Vantor::Cubora
