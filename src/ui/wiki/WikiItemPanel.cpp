/*
 * Keeps a page in step with the selection it shares with the wiki's list. Opening the page and
 * each successful step end in InitItem, which shows the item and enables an arrow only if there is
 * a neighbour on its side.
 */
#include "ui/wiki/WikiItemPanel.h"

namespace Vantor::Cubora {

void WikiItemPanel::Fields(Engine::FieldList& fields) {
    fields("header", _header)("previousItemButton", _previousItemButton)("nextItemButton", _nextItemButton);
}

void WikiItemPanel::OnCreate() {
    _previousItemButton->clicked.Add(this, [this] { Step(-1); });
    _nextItemButton->clicked.Add(this, [this] { Step(1); });
}

void WikiItemPanel::Open(PanelOptionsPtr options) {
    Panel::Open(std::move(options));
    InitItem();
}

WikiPanelOptions& WikiItemPanel::Selection() const {
    return Engine::Need(Options<WikiPanelOptions>().get());
}

void WikiItemPanel::Step(int step) {
    if (Selection().SelectNeighbour(step)) InitItem();
}

void WikiItemPanel::InitItem() {
    // With nothing selected the page's content is left alone, but the arrows are still set.
    if (Selection().SelectedItem) ShowItem(Selection().SelectedItem);
    _previousItemButton->SetInteractable(Selection().Neighbour(-1) != nullptr);
    _nextItemButton->SetInteractable(Selection().Neighbour(1) != nullptr);
}

}  // namespace Vantor::Cubora
