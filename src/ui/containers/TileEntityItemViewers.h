#pragma once
#include "ui/inventory/slots/SelectableItemViewer.h"

namespace Vantor::Cubora {

// A fixed slot of a block's panel, which a tap selects. Template: "ItemViewers/TileEntitySlot".
class TileEntitySelectableItemViewer : public SelectableItemViewer {
public:
    using TapHandler = std::function<void(BaseItemViewer&)>;

    void Fields(Engine::FieldList& fields) override;
    // The handler finds the slot selected already.
    void Initialize(ShownItem item, TapHandler onItemClicked);
    void Dispose() override;
    bool CanShowDurability() const override { return true; }

protected:
    void OnItemClicked(BaseItemViewer& viewer) override;

private:
    using SelectableItemViewer::Initialize;

    TapHandler _onItemClicked;
    // A pale picture of what belongs there, while the slot is empty.
    Engine::Ref<Engine::Image> _placeholder;
};

// The slot of a result, which is never selected. Template: "ItemViewers/TileEntityResult".
class TileEntityResultItemViewer : public BaseItemViewer {
public:
    void Dispose() override { ShowEmpty(); }
    bool CanShowDurability() const override { return true; }
};

}  // namespace Vantor::Cubora
