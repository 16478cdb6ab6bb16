#pragma once
#include "ui/containers/ContainerPanel.h"
#include "ui/inventory/slots/SurvivalItemsPanel.h"

namespace Vantor::Cubora {

class Dropper;
class IPlayerController;

// The few slots of a dropper, or of what builds on it, beside the backpack.
class DropperPanel : public ContainerPanel {
public:
    explicit DropperPanel(PanelType type = PanelType::DropperPanel) : ContainerPanel(type) {}

    void Fields(Engine::FieldList& fields) override;
    void Open(PanelOptionsPtr options) override;
    void Close(bool bySystemButton) override;

private:
    using Move = void (Dropper::*)(IPlayerController&, const Item&, int);

    BaseItemViewer::InteractionParams MovesBy(Move move);

    Engine::Ref<SurvivalItemsPanel> _backpackViewer, _dropperViewer;
    std::shared_ptr<Dropper> _dropper;
};

class DispenserPanel : public DropperPanel {
public:
    DispenserPanel() : DropperPanel(PanelType::DispenserPanel) {}
};

// Of hopper carts too.
class HopperPanel : public DropperPanel {
public:
    HopperPanel() : DropperPanel(PanelType::HopperPanel) {}
};

}  // namespace Vantor::Cubora
