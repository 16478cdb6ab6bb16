/*
 * Runs the inventory screen as a set of tabs, each bound once at creation to the page it opens and
 * closes. Opening the panel stores the options and the player, then selects one tab; the selection
 * handler does the rest, so both must be in place before that. Closing deselects the tab, which
 * closes its page, but the panel remembers the tab for a return. The catalogue tab used last is
 * remembered separately, and the kind of world decides the layout and which tabs are hidden.
 */
#include "ui/inventory/InventoryPanel.h"

#include "frame/panels/ContainerPanelOptions.h"
#include "player/Hotbar.h"
#include "player/IClientPlayerController.h"
#include "services/AdvertisingController.h"
#include "tileentities/CraftingTable.h"
#include "ui/hud/PlayerPositionTracker.h"
#include "ui/inventory/SurvivalBackpackPanel.h"
#include "ui/inventory/WorldKind.h"
#include "ui/inventory/armor/ArmorBackpackPanel.h"
#include "ui/inventory/catalogue/CreativeBackpackPanel.h"
#include "ui/inventory/catalogue/SearchBackpackPanel.h"
#include "ui/inventory/craft/CraftBackpackPanel.h"
#include "ui/inventory/furniture/FurnitureBackpackPanel.h"
#include "ui/inventory/furniture/SharedFurnitureBackpackPanel.h"
#include "ui/widgets/GridCellSizeResolver.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(InventoryPanel);

InventoryPanel::InventoryPanel() : Panel(PanelType::InventoryPanel, {PanelType::HotbarPanel}) {}
// Defined here because the unique_ptr to the position tracker needs the complete type to delete
// it, and the header only declares that type.
InventoryPanel::~InventoryPanel() = default;

void InventoryPanel::Fields(Engine::FieldList& fields) {
    fields("container", _container)("creativeTabsContainer", _creativeTabsContainer);
    fields("survivalBackpack", _survivalBackpack)("survivalBackpackPanel", _survivalBackpackPanel);
    fields("craft", _craft)("craftPanel", _craftPanel)("armor", _armor)("armorPanel", _armorPanel);
    fields("others", _others)("mechanisms", _mechanisms)("food", _food)("equipment", _equipment);
    fields("decor", _decor)("blocks", _blocks)("creativeBackpackPanel", _creativeBackpackPanel);
    fields("search", _search)("searchBackpackPanel", _searchBackpackPanel);
    fields("furniture", _furniture)("furniturePanel", _furniturePanel);
    fields("sharedFurniture", _sharedFurniture)("sharedFurniturePanel", _sharedFurniturePanel);
    fields("gridsToResizeCells", _gridsToResizeCells)("cellScale", _cellScale);
}

// Creative layout needs both a creative world and either no multiplayer mode or the spectator's. A
// creative world with SnowballFight therefore gets the survival layout, although IsCreative is
// still true for it.
InventoryPanel::InventoryLayoutType InventoryPanel::LayoutType() {
    const MultiplayerType company = WorldKind::Multiplayer();
    const bool buildsFreely = company == MultiplayerType::None || company == MultiplayerType::Spectator;
    return WorldKind::IsCreative() && buildsFreely ? InventoryLayoutType::Creative : InventoryLayoutType::Survival;
}

void InventoryPanel::OnCreate() {
    BindTabs();
    BindFurnitureTabs();
    HideTabsOfMinigames();
}

void InventoryPanel::BindTabs() {
    // The handlers read _player when a tab is selected, not now: it is still null while the tabs
    // are bound.
    BindOwnTab(_survivalBackpack, *_survivalBackpackPanel, [this] { _survivalBackpackPanel->Open(*_player); });
    BindOwnTab(_armor, *_armorPanel, [this] { _armorPanel->Open(*_player); });
    BindOwnTab(_craft, *_craftPanel, [this] {
        _craftPanel->Open(*_player, _panelOptions->OpenForCraftTableForce ? CraftMode::CraftTable : CraftMode::Default);
    });
    // Six tabs share one page and differ just in the category they pass to it. Each handler keeps
    // its own copy of the category, since this array is gone once the method returns.
    const std::pair<Tab, BlockInventoryType> categories[] = {
        {_others, BlockInventoryType::Other},     {_mechanisms, BlockInventoryType::Mechanisms},
        {_food, BlockInventoryType::Food},        {_equipment, BlockInventoryType::Equipment},
        {_decor, BlockInventoryType::Decoration}, {_blocks, BlockInventoryType::Blocks},
    };
    for (const auto& [tab, category] : categories)
        BindCatalogueTab(tab, *_creativeBackpackPanel,
                         [this, type = category] { _creativeBackpackPanel->Open(*_player, type); });
    BindCatalogueTab(_search, *_searchBackpackPanel, [this] { _searchBackpackPanel->Open(*_player); });
}

void InventoryPanel::BindFurnitureTabs() {
    BindCatalogueTab(_furniture, *_furniturePanel,
                     [this] { _furniturePanel->Open(*_player, _panelOptions->NewlyCreatedFurniture); });
    BindCatalogueTab(_sharedFurniture, *_sharedFurniturePanel, [this] { _sharedFurniturePanel->Open(*_player); });
    // The page has to be told which piece to replace before the tab is selected, because selecting
    // opens it. By then Open has cleared NewlyCreatedFurniture, so the page gets null for a new
    // piece.
    _sharedFurniturePanel->FurnitureReplacementRequested.Add(this, [this](const std::shared_ptr<const Item>& piece) {
        _furniturePanel->PrepareToReplaceItemFromSharedFurniture(piece);
        _furniture->Select();
    });
}

// The handler keeps its own copy of the tab, but the page is held by reference and has to live as
// long as the tab can raise events.
void InventoryPanel::BindTab(const Tab& tab, InventoryInnerPanel& page, std::function<void()> open) {
    tab->Selected.Add(this, [this, tab, open = std::move(open)](ISelectable*) {
        _activeTab = tab;
        open();
    });
    tab->Deselected.Add(this, [&page](ISelectable*) { page.Close(); });
    // Pages start hidden, whatever state their canvas was loaded in. A page shared by several tabs
    // is closed here once for each, so Close must bear being repeated.
    page.Close();
}

void InventoryPanel::BindOwnTab(const Tab& tab, InventoryInnerPanel& page, std::function<void()> open) {
    BindTab(tab, page, std::move(open));
    // Decided once, at binding: outside creative worlds the two extra handlers are never added.
    if (!WorldKind::IsCreative()) return;
    tab->Selected.Add(this, [this](ISelectable*) { _player->Hotbar().RaiseOnShowStackCounts(true); });
    tab->Deselected.Add(this, [this](ISelectable*) { _player->Hotbar().RaiseOnShowStackCounts(false); });
}

void InventoryPanel::BindCatalogueTab(const Tab& tab, InventoryInnerPanel& page, std::function<void()> open) {
    BindTab(tab, page, std::move(open));
    // The furniture and search tabs come through here too, so the inventory can open on them again
    // next time.
    tab->Selected.Add(this, [this, tab](ISelectable*) { _previouslyOpenedCreativeTab = tab; });
}

// Runs only at creation, so the tabs follow the mode the world had then. SnowballFight loses both
// crafting and armour, the egg and bed games only crafting, and a spectator the two furniture
// tabs.
void InventoryPanel::HideTabsOfMinigames() {
    const auto hide = [](const Tab& tab) { tab->GetObject().SetActive(false); };
    if (WorldKind::IsMinigame()) hide(_craft);
    if (WorldKind::Multiplayer() == MultiplayerType::SnowballFight) hide(_armor);
    if (WorldKind::Multiplayer() != MultiplayerType::Spectator) return;
    hide(_furniture);
    hide(_sharedFurniture);
}

void InventoryPanel::Open(PanelOptionsPtr options) {
    constexpr float SurvivalTop = -165, CreativeTop = -200;
    Panel::Open(std::move(options));
    const bool isCreative = LayoutType() == InventoryLayoutType::Creative;
    _creativeTabsContainer->SetEnabled(isCreative);
    // Only the top edge moves and x is kept: -200 instead of -165 leaves 35 more units above the
    // container when the creative tabs show.
    _container->SetOffsetMax({_container->OffsetMax().x, isCreative ? CreativeTop : SurvivalTop});

    // Back from a panel that had covered it, the player goes on where they were.
    const bool returns = Options<InventoryPanelOptions>() == _panelOptions;
    // Compared by pointer just above, so this must come after: the same options object means a
    // return, while a new one starts afresh even with equal contents.
    _panelOptions = Options<InventoryPanelOptions>();
    _player = &Engine::Need(Engine::Need(_panelOptions.get()).Player);
    // The tracker gets the table's position and GoBack as its callback. A return with the same
    // options builds a new one, since Close destroys the old.
    if (_panelOptions->OpenForCraftTableForce) {
        const Vector3i table = Engine::Need(_panelOptions->CraftingTable.get()).WorldPos();
        _playerPositionTracker = std::make_unique<PlayerPositionTracker>(*_player, table, &Panel::GoBack);
    }
    (returns && _activeTab ? *_activeTab : OpeningTab()).Select();
    // Cleared after the selection has handed the piece to the furniture page, so that it is passed
    // on once and a later opening with these options doesn't offer it again.
    _panelOptions->NewlyCreatedFurniture = nullptr;
}

// The order is the priority: a crafting table wins over a new piece of furniture, and both win
// over the layout. Until a catalogue tab has been used, a creative inventory opens on _others.
BaseTab& InventoryPanel::OpeningTab() const {
    if (_panelOptions->OpenForCraftTableForce) return *_craft;
    if (_panelOptions->NewlyCreatedFurniture) return *_furniture;
    if (LayoutType() == InventoryLayoutType::Survival) return *_survivalBackpack;
    return _previouslyOpenedCreativeTab ? *_previouslyOpenedCreativeTab : *_others;
}

void InventoryPanel::Close(bool bySystemButton) {
    // _activeTab is kept after this, as Open needs it to go back to the same page.
    if (_activeTab) _activeTab->Deselect();
    _playerPositionTracker.reset();
    Panel::Close(bySystemButton);
    if (!WorldKind::IsMinigame()) AdvertisingController::Instance().ShowWithTimeCheckInterstitial(false);
}

void InventoryPanel::AdjustForScreen() {
    using Ratio = AspectRatioHelper::AspectRatio;
    static const std::map<Ratio, Engine::Vector2> CellSizes = {
        {Ratio::AspectRatio_4_3, {188, 188}},  {Ratio::AspectRatio_16_10, {188, 188}},
        {Ratio::AspectRatio_3_2, {180, 180}},  {Ratio::AspectRatio_5_3, {180, 180}},
        {Ratio::AspectRatio_16_9, {180, 180}}, {Ratio::AspectRatio_18_9, {196, 196}},
        {Ratio::AspectRatio_19_9, {196, 196}},
    };
    // Scaling works on a copy, so each call starts from the table's values and repeated calls
    // don't add up. With a scale of 0.5, a 16:9 screen gets cells of 90 by 90 instead of 180 by
    // 180.
    std::map<Ratio, Engine::Vector2> sizes = CellSizes;
    for (auto& [ratio, size] : sizes) size = size * _cellScale;
    for (const auto& grid : _gridsToResizeCells) GridCellSizeResolver::AdjustGridSize(*grid, sizes);
    Engine::Layout::Settle();
}

}  // namespace Vantor::Cubora
