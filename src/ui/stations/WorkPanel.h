#pragma once

#include "player/IStation.h"
#include "ui/containers/ContainerPanel.h"
#include "ui/containers/TileEntityItemViewers.h"
#include "ui/inventory/slots/SurvivalItemsPanel.h"

namespace Vantor::Cubora {

// What the panels of anvil and enchanting table share: two slots that the backpack fills, a result, and that nothing
// stays on the station. The slots show the station's own stacks.
class WorkPanel : public ContainerPanel, public IStation {
public:
    void Fields(Engine::FieldList& fields) override;
    void Close(bool bySystemButton) override;
    std::vector<std::shared_ptr<const Item>> LaidStacks() const override;

protected:
    using ContainerPanel::ContainerPanel;

    // After Panel::Open; it begins with the target's slot chosen.
    void Begin(IClientPlayerController& player, std::shared_ptr<ITileEntity> station, UIElement kind);
    // The slot that the backpack fills; else the sacrifice's.
    bool IsTargetChosen() const { return _isTargetChosen; }
    void ShowInputs(const std::shared_ptr<Item>& target, const std::shared_ptr<Item>& sacrifice);
    void ShowResult(const std::shared_ptr<Item>& result);

    // Whether the backpack's list shows it while that slot is chosen.
    virtual bool Lists(const Item& item) const { return true; }
    // A tap on a stack of the backpack asks for one piece, a hold for more.
    virtual void Lay(const Item& stack, int count, bool isHeld) = 0;
    // What the chosen slot holds goes back to the backpack.
    virtual void ClearSelectedSlot() = 0;
    virtual void TakeResult() = 0;
    // Everything goes back to the backpack.
    virtual void DropSlots() = 0;
    // Shows the station as it is now.
    virtual void ShowStation() = 0;

private:
    void OnInventoryItem(const BaseItemViewer& viewer, std::optional<float> holdFill);
    void OnSlotSelected(bool isTarget);
    void Refresh();

    Engine::Ref<SurvivalItemsPanel> _backpack;
    Engine::Ref<TileEntitySelectableItemViewer> _targetSlot, _sacrificeSlot;
    Engine::Ref<TileEntityResultItemViewer> _result;
    Engine::Ref<Engine::Image> _successMark;
    bool _isTargetChosen = true, _isWorking = false;
};

}  // namespace Vantor::Cubora
