#pragma once

#include "ui/inventory/armor/ArmorSlotsPanel.h"
#include "ui/inventory/slots/SurvivalItemsPanel.h"

namespace Vantor::Cubora {

class ArmorPreviewProvider;

// The armour page: a tap on a piece of the backpack puts it on, one on a worn piece takes it off.
class ArmorBackpackPanel : public InventoryInnerPanel {
public:
    void Fields(Engine::FieldList& fields) override;
    void Open(IClientPlayerController& player) override;
    void Close() override;

private:
    void OnArmorItemViewerClicked(BaseItemViewer& viewer);
    void OnArmorTakeOffRequest(const Item& item);

    Engine::Ref<SurvivalItemsPanel> _itemsPanel;
    Engine::Ref<ArmorSlotsPanel> _slotsPanel;
    Engine::Ref<ArmorPreviewProvider> _previewProvider;
};

// A drag on it turns the figure.
class NewArmorPlayerPreview : public Engine::Component,
                              public Engine::IBeginDragHandler,
                              public Engine::IDragHandler,
                              public Engine::IEndDragHandler {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnBeginDrag(Engine::PointerEvent&) override { FadeRotateIcon(0.1f); }
    void OnDrag(Engine::PointerEvent& event) override;
    void OnEndDrag(Engine::PointerEvent&) override { FadeRotateIcon(1); }

private:
    void FadeRotateIcon(float alpha);

    Engine::Ref<ArmorPreviewProvider> _provider;
    Engine::Ref<Engine::Image> _rotateIcon;
};

}  // namespace Vantor::Cubora
