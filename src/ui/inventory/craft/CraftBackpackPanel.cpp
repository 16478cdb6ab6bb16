/*
 * Runs the crafting page: it lists recipes for the active grid, shows the selected one's pattern
 * and output, and crafts it on a click. Open picks the grid, fills the list and selects the first
 * entry. A change of search, filter or backpack goes through ReloadPanel, which clears and refills
 * everything. Backpack changes only raise a flag that OnUpdate acts on. After a craft the same
 * recipe is selected again if it is still listed; otherwise _mustChoose blocks the button until
 * the player picks one.
 */
#include "ui/inventory/craft/CraftBackpackPanel.h"

#include <algorithm>
#include <cmath>

#include "crafting/CraftManager.h"
#include "frame/texts/Localized.h"
#include "player/Backpack.h"
#include "player/Hotbar.h"
#include "player/IClientPlayerController.h"
#include "services/FirebaseAnalyticsController.h"
#include "services/GameServices.h"
#include "ui/UIManager.h"
#include "ui/inventory/WorldKind.h"
#include "ui/inventory/slots/SlotLook.h"
#include "world/blocks/Is.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(CraftBackpackPanel);

void CraftBackpackPanel::Fields(Engine::FieldList& fields) {
    fields("outputItemsPanel", _outputItemsPanel)("slotsPanels", _slotsPanels)("preview", _preview)("craft", _craft);
    fields("craftAnimation", _craftAnimation)("flyingSpritesSettings", _flyingSpritesSettings);
    fields("recipiesVisibilityPanel", _recipiesVisibilityPanel)("recipiesVisibilityText", _recipiesVisibilityText);
    fields("changeRecipiesVisibility", _changeRecipiesVisibility)("showAllRecipies", _showAllRecipies);
    fields("searchPanel", _searchPanel)("searchField", _searchField)("noRecipesHint", _noRecipesHint);
    fields("nothingFound", _nothingFound);
    fields("innerPanelsLayout", _innerPanelsLayout)("recipiesPanel", _recipiesPanel)("slotsPanel", _slotsPanel);
    fields("slotsGrid", _slotsGrid)("craftPreviewGrid", _craftPreviewGrid);
}

void CraftBackpackPanel::OnCreate() {
    _craft->clicked.Add(this, &CraftBackpackPanel::OnCraftButtonClicked);
    _changeRecipiesVisibility->valueChanged.Add(this, &CraftBackpackPanel::OnRecipiesVisibilityChangeButtonClicked);
    _searchField->valueChanged.Add(this, &CraftBackpackPanel::OnSearchRecipie);
}

// What is picked up meanwhile can be used at once.
void CraftBackpackPanel::OnUpdate() {
    if (!_isOutdated) return;
    // A copy, because ReloadPanel resets _selectedRecipe.
    const auto selected = _selectedRecipe;
    ReloadPanel();
    if (selected) SelectRecipe(selected->GetOutputItem());
}

void CraftBackpackPanel::Open(IClientPlayerController& player, CraftMode mode) {
    InventoryInnerPanel::Open(player);
    // Opening twice without a Close must not leave two subscriptions.
    _opening.DropSubscriptions();
    // Only sets a flag, so several changes between two updates cost one reload.
    player.Backpack().BackpackUpdated.Add(&_opening, [this](const auto&) { _isOutdated = true; });
    // Chosen before FillPanel, which takes the grid size from it.
    for (const auto& grid : _slotsPanels)
        if (grid->Mode() == mode) _activeSlotsPanel = grid;
    _mustChoose = false;
    if (std::exchange(_isFirstOpening, false)) ResizeCraftPanel();
    _recipiesVisibilityPanel->SetActive(!WorldKind::IsCreative());
    FillPanel(false);
    if (const auto recipe = std::exchange(_interruptedRecipe, nullptr)) KeepSelected(recipe);
    // After ResizeCraftPanel, whose new padding sets only the top and would lose the left side set
    // here.
    MoveCraftButton();
    _craftAnimation->Initialize(*_activeSlotsPanel, _preview->GetIconTransform(), _flyingSpritesSettings);
}

void CraftBackpackPanel::Close() {
    // From here on changes go unnoticed, which does no harm because Open fills the list anew.
    _opening.DropSubscriptions();
    _isOutdated = false;
    _craftAnimation->Finish();
    _searchField->Deactivate();
    ClearPanel(false);
    InventoryInnerPanel::Close();
}

// --- Sizes

float CraftBackpackPanel::PreviewContentWidth() const {
    // The last column has no gap after it: two cells of 200 with a gap of 20 give 220 * 2 - 20 =
    // 420.
    const float gap = _craftPreviewGrid->Spacing().x;
    return (_craftPreviewGrid->CellSize().x + gap) * static_cast<float>(_craftColumns) - gap;
}

// The list gets as many whole columns as fit, and the output the rest.
void CraftBackpackPanel::ResizeCraftPanel() {
    constexpr int UsualRecipeColumns = 4;
    constexpr float CreativePreviewRows = 1.3f;
    // What the list and the output share, once the pattern and the two gaps between the three
    // areas are taken off.
    const float room = GetRectTransform()->Width() - _slotsPanel->Width() - 2 * _innerPanelsLayout->Spacing();
    const float gap = _slotsGrid->Spacing().x, column = _slotsGrid->CellSize().x + gap;
    const Engine::Vector2 previewCell = _craftPreviewGrid->CellSize(), previewGap = _craftPreviewGrid->Spacing();

    float rows = CreativePreviewRows;
    if (!WorldKind::IsCreative()) {
        // Two columns only if they fit beside a list of the usual width. With a list pitch of 110
        // and gap of 10 that list takes 430; preview cells of 200 with a gap of 20 need more than
        // 420. A room of 900 leaves 470, so two columns in one row; 800 leaves 370, so one column
        // in two rows.
        _craftColumns = room - (UsualRecipeColumns * column - gap) > 2 * previewCell.x + previewGap.x ? 2 : 1;
        rows = _craftColumns == 2 ? 1 : 2;
    }
    // Uses _craftColumns through PreviewContentWidth, so it must follow the choice above. A room
    // of 900 gives (900 - 420) / 110, cut to 4.
    int columns = static_cast<int>((room - PreviewContentWidth()) / column);
    // With two craft columns a list wider than usual gives one column back to the output, so 6
    // becomes 5; with one craft column nothing changes.
    if (columns > UsualRecipeColumns) columns += 1 - _craftColumns;

    Engine::RectTransform& preview = *_craftPreviewGrid->GetRectTransform();
    _recipiesPanel->SetSize({column * static_cast<float>(columns) - gap, _recipiesPanel->Height()});
    // The output takes all that the whole columns leave: 900 - 430 = 470.
    preview.SetSize({room - _recipiesPanel->Width(), preview.Height()});
    _craftPreviewGrid->SetPadding({.top = std::trunc((preview.Height() - rows * previewCell.y - previewGap.y) / 2)});
    _slotsGrid->SetColumnCount(columns);
    Engine::Layout::Rebuild(*_innerPanelsLayout->GetRectTransform());
}

// To the right edge by hand, to the middle at a table.
void CraftBackpackPanel::MoveCraftButton() {
    const float spare = _craftPreviewGrid->GetRectTransform()->Width() - PreviewContentWidth();
    Engine::Padding padding = _craftPreviewGrid->Padding();
    // An output 470 wide with 420 of content has 50 to spare: a left padding of 50 by hand, 25 at
    // a table.
    padding.left = std::trunc(_activeSlotsPanel->Mode() == CraftMode::Default ? spare : spare / 2);
    _craftPreviewGrid->SetPadding(padding);
}

// --- The list

void CraftBackpackPanel::FillPanel(bool toReload) {
    _isOutdated = false;
    if (!WorldKind::IsCreative()) {
        _recipiesVisibilityText->SetText(
            Localized(_showAllRecipies ? UIElement::AllRecipies : UIElement::CraftableRecipies));
        _searchPanel->SetActive(_showAllRecipies);
    }
    // In a creative world the filter is off whatever the switch says.
    const RecipeQuery query{.GridSize = _activeSlotsPanel->GetSize(),
                            .ShowAll = _showAllRecipies || WorldKind::IsCreative(),
                            .SearchWord = _searchWord};
    const auto select = [this](BaseItemViewer& viewer) {
        SlotLook::Announce(*viewer.Item());
        // Cleared before SelectRecipe, which dims the button while it is set.
        _mustChoose = false;
        SelectRecipe(viewer.Item());
    };
    _outputItemsPanel->Open(GetRecipeOutputInfos(Player->Backpack(), query), toReload, {.Clicked = select});
    // Opened before a recipe is selected, because marking the ingredients reads the grid's Player.
    _activeSlotsPanel->Open(*Player);
    const std::vector<RecipeOutputInfo>& listed = _outputItemsPanel->Recipes();
    // With an empty list _selectedRecipe stays null from ClearPanel, and the button is disabled
    // below.
    if (!listed.empty()) SelectRecipe(listed.front().Recipe->GetOutputItem());
    _craft->SetInteractable(_selectedRecipe != nullptr);
    // At most one of the two messages shows: this one when the list is limited to what the
    // backpack touches, the other when all recipes were asked for.
    _noRecipesHint->SetActive(listed.empty() && !query.ShowAll);
    _nothingFound->SetActive(listed.empty() && query.ShowAll);
}

void CraftBackpackPanel::ClearPanel(bool reload) {
    _selectedRecipe = nullptr;
    _outputItemsPanel->Close(reload);
    // All grids, not just the active one, so none keeps a pattern when the mode changes.
    for (const auto& grid : _slotsPanels) grid->Close();
    _preview->Dispose();
}

void CraftBackpackPanel::ReloadPanel() {
    ClearPanel(true);
    FillPanel(true);
}

void CraftBackpackPanel::SelectRecipe(const ItemSet::Template& recipeOutput) {
    const std::vector<RecipeOutputInfo>& listed = _outputItemsPanel->Recipes();
    // Searched by output, which is enough because the list holds one recipe for each.
    const auto found =
        std::ranges::find(listed, recipeOutput, [](const auto& info) { return info.Recipe->GetOutputItem(); });
    if (found == listed.end()) return;
    _selectedRecipe = found->Recipe;
    _preview->Initialize(recipeOutput, {.Clicked = [](BaseItemViewer& viewer) { SlotLook::Announce(*viewer.Item()); }});
    _activeSlotsPanel->UpdateSlots(*_selectedRecipe);
    // Dimmed is not disabled: a click still comes through and is answered with an alert.
    _craft->SetDimmed(found->AvailableCount == 0 || _mustChoose);
}

void CraftBackpackPanel::KeepSelected(const std::shared_ptr<const IRecipe>& recipe) {
    SelectRecipe(recipe->GetOutputItem());
    // Compares recipes, not outputs. After a reload the first entry is selected, so if this recipe
    // is gone _selectedRecipe is that other one.
    _mustChoose = _selectedRecipe != recipe;
    if (_mustChoose) _craft->SetDimmed(true);
}

void CraftBackpackPanel::OnRecipiesVisibilityChangeButtonClicked(float value) {
    _showAllRecipies = value != 0;
    _searchField->SetTextSilently("");
    // Called directly, so the list reloads for the new filter even if the field was already empty.
    OnSearchRecipie("");
}

void CraftBackpackPanel::OnSearchRecipie(const std::string& text) {
    _searchWord = text;
    _mustChoose = false;
    ReloadPanel();
}

// --- Crafting

void CraftBackpackPanel::OnCraftButtonClicked() {
    // Keeps the recipe alive and known while the reload in OnCrafted resets _selectedRecipe.
    const std::shared_ptr<const IRecipe> recipe = _selectedRecipe;
    if (!recipe || _mustChoose) return UIManager::Instance().ShowAlert(Localized(UIElement::Select_Recipe));
    // Asked before crafting, since using up ingredients may free a slot.
    const bool barWasFull = Player->Hotbar().GetEmptySlot() == Hotbar::NoSlot;
    if (CraftManager::Instance().Craft(*Player, *recipe, IServiceLocator::Current())) {
        if (barWasFull) ShowInBar(*recipe->GetOutputItem());
        return OnCrafted(recipe);
    }
    UIManager::Instance().ShowAlert(Localized(UIElement::CraftNotEnoughIngridients));
}

// The place of an ingredient that was used up goes to what was made of it.
void CraftBackpackPanel::ShowInBar(const Item& made) {
    const auto& stacks = Player->Backpack().GetItems();
    // Looks up the backpack's own stack, as the bar is given that and not the recipe's template.
    const auto stack = std::ranges::find_if(stacks, [&](const auto& each) { return each->IsSameItem(made); });
    if (stack != stacks.end()) Player->Hotbar().AddItem(**stack);
}

void CraftBackpackPanel::OnCrafted(const std::shared_ptr<const IRecipe>& recipe) {
    const Item& output = *recipe->GetOutputItem();
    const CraftType type =
        _activeSlotsPanel->Mode() == CraftMode::CraftTable ? CraftType::Crafting_Table : CraftType::Stock;
    FirebaseAnalyticsController::Instance().SendCraft(&output, type, 0, std::nullopt, "Completed");
    CheckUnlockedAchievements(output.ItemId);
    // A quest that the craft completed may have put its own panel in this one's place.
    if (!GetObject().ActiveInHierarchy()) {
        // Skips the reload and the animation, as the panel is hidden; Open takes the recipe from
        // here once.
        _interruptedRecipe = recipe;
        return;
    }
    // The reload selects the first entry, KeepSelected then returns to the crafted recipe, and
    // only after that does Play read the icons from the refilled pattern.
    ReloadPanel();
    KeepSelected(recipe);
    _craftAnimation->Play();
    SlotLook::Announce(output);
}

void CraftBackpackPanel::CheckUnlockedAchievements(ItemId craftedItemId) {
    using enum ItemId;
    // Nothing here remembers what is unlocked, so each matching craft asks for it again.
    const auto unlock = [](AchievementName name) {
        GameServices::Instance().AchievementsController().UnlockAchievement(name, WorldKind::Record().WasCreative, 0);
    };
    if (Is::OneOf(craftedItemId, Wooden_Pickaxe, Stone_Pickaxe, Iron_Pickaxe, Golden_Pickaxe, Diamon_Pickaxe))
        unlock(AchievementName::CreatePickaxe);
    if (Is::OneOf(craftedItemId, Wooden_Axe, Stone_Axe, Iron_Axe, Golden_Axe, Diamon_Axe))
        unlock(AchievementName::CreateAxe);
    if (craftedItemId == Crafting_Table) unlock(AchievementName::CreateCraftTable);
}

}  // namespace Vantor::Cubora
