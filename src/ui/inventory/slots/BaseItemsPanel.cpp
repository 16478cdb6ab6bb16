/*
 * Keeps the slots as children of the layout, with no list of its own, so the order of the children
 * is the order of the slots. Closing empties that layout only of kinds whose PutToPool moves them
 * away.
 */
#include "ui/inventory/slots/BaseItemsPanel.h"

#include <ranges>

#include "engine/ui/Canvas.h"
#include "engine/ui/ScrollView.h"

namespace Vantor::Cubora {

void BaseItemsPanel::Fields(Engine::FieldList& fields) {
    fields("layoutContainer", LayoutContainer);
}

void BaseItemsPanel::SetShown(bool shown) {
    GetComponent<Engine::Canvas>()->SetEnabled(shown);
}

void BaseItemsPanel::Open() {
    SetShown(true);
}

void BaseItemsPanel::Close() {
    // A list made beforehand, because pooling may reparent slots during the loop. Going from the
    // last leaves the earlier ones at their index.
    const std::vector<BaseItemViewer*> viewers = Viewers();
    for (BaseItemViewer* viewer : viewers | std::views::reverse) {
        viewer->Dispose();
        viewer->PutToPool();
    }
    SetShown(false);
}

std::vector<BaseItemViewer*> BaseItemsPanel::Viewers() const {
    std::vector<BaseItemViewer*> viewers;
    for (const Engine::Transform* child : LayoutContainer->Children())
        if (auto viewer = child->GetComponent<BaseItemViewer>()) viewers.push_back(viewer.Get());
    return viewers;
}

// Counts all children, while Viewers() skips those without a viewer. The child at this index must
// exist and have one.
BaseItemViewer& BaseItemsPanel::operator[](int index) const {
    return *LayoutContainer->Child(index)->GetComponent<BaseItemViewer>();
}

void BaseItemsPanel::Append(BaseItemViewer& viewer) {
    viewer.GetTransform().SetParent(LayoutContainer.Get(), false);
}

void BaseItemsPanel::ScrollToTop() {
    if (auto scroll = GetComponent<Engine::ScrollView>()) scroll->Stop();
    LayoutContainer->SetAnchoredPosition({});
}

}  // namespace Vantor::Cubora
