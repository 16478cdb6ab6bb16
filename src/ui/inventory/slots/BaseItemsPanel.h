#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "ui/inventory/slots/BaseItemViewer.h"

namespace Vantor::Cubora {

// A list of slots below a layout. It shows while its own canvas is on.
class BaseItemsPanel : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;

    void Open();
    // Gives every slot back to its pool.
    virtual void Close();

    // In the order in which they stand.
    std::vector<BaseItemViewer*> Viewers() const;
    BaseItemViewer& operator[](int index) const;

protected:
    void SetShown(bool shown);
    // Last in the list.
    void Append(BaseItemViewer& viewer);
    void ScrollToTop();

    Engine::Ref<Engine::RectTransform> LayoutContainer;
};

}  // namespace Vantor::Cubora
