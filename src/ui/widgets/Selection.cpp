/*
 * Tabs that exclude one another through a shared group. A click selects the tab, which first lets
 * the group deselect the former one, then marks itself and raises Selected. A tab without a group
 * stays selected until something calls Deselect.
 */
#include "ui/widgets/Selection.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(SelectableGroup);
REGISTER_COMPONENT(BaseTab);
REGISTER_COMPONENT(SimpleTab);

void SelectableGroup::OnSelected(ISelectable* selectable) {
    // The test against the newcomer keeps a member that is already the active one from being
    // deselected by its own selection.
    if (_active && _active != selectable) _active->Deselect();
    _active = selectable;
}

void BaseTab::Fields(Engine::FieldList& fields) {
    fields("button", Button).Optional("group", Group);
}

void BaseTab::OnCreate() {
    Button->clicked.Add(this, &BaseTab::OnButtonClicked);
}

void BaseTab::Select() {
    if (IsSelected()) return;
    if (Group) Group->OnSelected(this);
    SetIsSelected(true);
    Selected.Raise(this);
}

void BaseTab::Deselect() {
    if (!IsSelected()) return;
    SetIsSelected(false);
    Deselected.Raise(this);
}

void SimpleTab::Fields(Engine::FieldList& fields) {
    BaseTab::Fields(fields);
    fields("background", Background)("defaultBackground", DefaultBackground)("activeBackground", ActiveBackground);
}

void SimpleTab::Select() {
    BaseTab::Select();
    // Set even when the base class returned early, so the picture also comes right for a tab that
    // was marked through SetIsSelected.
    Background->SetSprite(ActiveBackground);
}

void SimpleTab::Deselect() {
    BaseTab::Deselect();
    Background->SetSprite(DefaultBackground);
}

}  // namespace Vantor::Cubora
