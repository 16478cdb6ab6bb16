#pragma once

#include "engine/ui/Layout.h"
#include "engine/ui/Slider.h"
#include "engine/ui/TextField.h"
#include "ui/inventory/craft/CraftAnimation.h"
#include "ui/inventory/craft/RecipeOutputItemsPanel.h"

namespace Vantor::Cubora {

// The crafting page: the recipes on offer, the pattern of the selected one, and the button that makes it once.
class CraftBackpackPanel : public InventoryInnerPanel {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void OnUpdate() override;

    using InventoryInnerPanel::Open;
    void Open(IClientPlayerController& player, CraftMode mode);
    void Close() override;

private:
    void ResizeCraftPanel();
    void MoveCraftButton();
    float PreviewContentWidth() const;

    void FillPanel(bool toReload);
    void ClearPanel(bool reload);
    void ReloadPanel();
    // Nothing happens for an output that isn't listed.
    void SelectRecipe(const ItemSet::Template& recipeOutput);
    // If it has run out, what took its place isn't made until the player chooses it.
    void KeepSelected(const std::shared_ptr<const IRecipe>& recipe);
    void OnRecipiesVisibilityChangeButtonClicked(float value);
    void OnSearchRecipie(const std::string& text);

    void OnCraftButtonClicked();
    void ShowInBar(const Item& made);
    void OnCrafted(const std::shared_ptr<const IRecipe>& recipe);
    static void CheckUnlockedAchievements(ItemId craftedItemId);

    Engine::Ref<RecipeOutputItemsPanel> _outputItemsPanel;
    std::vector<Engine::Ref<CraftSlotsPanel>> _slotsPanels;  // one for each mode
    Engine::Ref<CraftOutputPreview> _preview;
    Engine::Ref<CraftAnimation> _craftAnimation;
    FlyingSpritesSettings _flyingSpritesSettings;
    Engine::Ref<Engine::Button> _craft;
    Engine::Ref<Engine::SceneObject> _recipiesVisibilityPanel, _searchPanel, _noRecipesHint, _nothingFound;
    Engine::Ref<Engine::Slider> _changeRecipiesVisibility;
    Engine::Ref<Engine::Text> _recipiesVisibilityText;
    Engine::Ref<Engine::TextField> _searchField;
    // Three areas side by side: the list, the pattern, and the output with the button.
    Engine::Ref<Engine::RowLayout> _innerPanelsLayout;
    Engine::Ref<Engine::RectTransform> _recipiesPanel, _slotsPanel;
    Engine::Ref<Engine::GridLayout> _slotsGrid, _craftPreviewGrid;

    Engine::Ref<CraftSlotsPanel> _activeSlotsPanel;
    std::shared_ptr<const IRecipe> _selectedRecipe;
    std::shared_ptr<const IRecipe> _interruptedRecipe;  // selected again when the panel comes back
    std::string _searchWord;
    int _craftColumns = 1;
    bool _showAllRecipies = false, _isFirstOpening = true;
    bool _mustChoose = false;
    bool _isOutdated = false;  // the backpack has changed since the list was filled
    Engine::Subscriber _opening;
};

}  // namespace Vantor::Cubora
