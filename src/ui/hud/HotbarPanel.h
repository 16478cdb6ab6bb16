#pragma once
#include <vector>

#include "ui/Panel.h"
#include "ui/inventory/slots/SelectableItemViewer.h"

namespace Vantor::Cubora {

class ClientPlayerController;
class Hotbar;

class HotbarItemViewer : public SelectableItemViewer {
public:
    bool CanShowDurability() const override;
    void Dispose() override;
};

// The row of quick slots: a tap selects one, a hold drops from it. It shows the hotbar of the HUD's player.
class HotbarPanel : public Panel {
public:
    HotbarPanel() : Panel(PanelType::HotbarPanel) {}

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void Open(PanelOptionsPtr options) override;
    void Close(bool bySystemButton) override;

    // Where stacks run out.
    static bool ShouldShowCount();

private:
    using Stack = std::shared_ptr<Item>;

    Cubora::Hotbar& Hotbar() const;
    void AddViewer(int slot);
    void Highlight(int slot);
    void OnItemInitialize(const Stack& item, int slot, bool selected);
    void OnItemRemove(int slot);
    void OnItemSelected(const Stack& item, int slot);
    void WithdrawName();
    void OnShowStackCounts(bool show);
    void OnItemUpdated(const Stack& item);
    void OnBackpackClicked();

    Engine::Ref<Engine::Button> _backpackButton;
    Engine::Ref<Engine::Transform> _grid;
    Engine::Ref<SelectableGroup> _selectableGroup;
    Engine::Ref<HotbarItemViewer> _viewerTemplate;

    Engine::Ref<ClientPlayerController> _player;
    std::vector<Engine::Ref<HotbarItemViewer>> _viewers;  // by slot
    PanelOptionsPtr _name;                                // the last alert that named what was selected
    bool _showCount = false;
    bool _following = false;  // a viewer is being selected because the hotbar's slot is
};

}  // namespace Vantor::Cubora
