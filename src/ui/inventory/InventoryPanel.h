#pragma once

#include <functional>
#include <memory>

#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"
#include "shared/types/BlockInventoryType.h"
#include "ui/Panel.h"
#include "ui/widgets/Selection.h"

namespace Vantor::Cubora {

class ArmorBackpackPanel;
class CraftBackpackPanel;
class CreativeBackpackPanel;
class FurnitureBackpackPanel;
class IClientPlayerController;
class InventoryInnerPanel;
struct InventoryPanelOptions;
class PlayerPositionTracker;
class SearchBackpackPanel;
class SharedFurnitureBackpackPanel;
class SurvivalBackpackPanel;

// A row of tabs, each with its page: backpack, crafting, armour, and in creative worlds the catalogue. The hotbar shows
// beneath. Opened with InventoryPanelOptions.
class InventoryPanel : public Panel {
public:
    enum class InventoryLayoutType { Survival = 0, Creative = 1 };

    InventoryPanel();
    ~InventoryPanel() override;

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void Open(PanelOptionsPtr options) override;
    void Close(bool bySystemButton) override;
    void AdjustForScreen() override;

    static InventoryLayoutType LayoutType();

private:
    using Tab = Engine::Ref<BaseTab>;

    void BindTabs();
    // A page about what the player owns; in creative worlds the hotbar shows counts beside it.
    void BindOwnTab(const Tab& tab, InventoryInnerPanel& page, std::function<void()> open);
    // A page of the catalogue; a creative inventory opens on the one used last.
    void BindCatalogueTab(const Tab& tab, InventoryInnerPanel& page, std::function<void()> open);
    void BindTab(const Tab& tab, InventoryInnerPanel& page, std::function<void()> open);
    void BindFurnitureTabs();
    void HideTabsOfMinigames();
    BaseTab& OpeningTab() const;

    Engine::Ref<Engine::RectTransform> _container;
    Engine::Ref<Engine::Canvas> _creativeTabsContainer;
    Tab _armor, _craft, _survivalBackpack, _others, _mechanisms, _food, _equipment, _decor, _blocks, _furniture,
        _sharedFurniture, _search;
    Engine::Ref<ArmorBackpackPanel> _armorPanel;
    Engine::Ref<CraftBackpackPanel> _craftPanel;
    Engine::Ref<SurvivalBackpackPanel> _survivalBackpackPanel;
    Engine::Ref<CreativeBackpackPanel> _creativeBackpackPanel;
    Engine::Ref<FurnitureBackpackPanel> _furniturePanel;
    Engine::Ref<SharedFurnitureBackpackPanel> _sharedFurniturePanel;
    Engine::Ref<SearchBackpackPanel> _searchBackpackPanel;
    std::vector<Engine::Ref<Engine::GridLayout>> _gridsToResizeCells;
    // Of the cell size that goes with the screen's shape.
    float _cellScale = 1;

    std::shared_ptr<InventoryPanelOptions> _panelOptions;
    IClientPlayerController* _player = nullptr;
    std::unique_ptr<PlayerPositionTracker> _playerPositionTracker;
    Tab _activeTab, _previouslyOpenedCreativeTab;
};

}  // namespace Vantor::Cubora
