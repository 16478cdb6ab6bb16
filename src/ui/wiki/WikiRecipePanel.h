#pragma once
#include "ui/wiki/WikiItemPanel.h"

namespace Vantor::Cubora {

class IRecipe;

// A slot of a recipe, which names its item when it is tapped.
class WikiRecipeBanner : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    // Null empties it.
    void Init(ItemSet::Template item);

private:
    Engine::Ref<Engine::Button> _button;
    Engine::Ref<Engine::Image> _icon;
    ItemSet::Template _item;
};

// The recipes that make an item, one at a time.
class WikiRecipePanel : public WikiItemPanel {
public:
    WikiRecipePanel() : WikiItemPanel(PanelType::WikiRecipePanel) {}

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void AdjustForScreen() override;

private:
    void ShowItem(const ItemSet::Template& item) override;
    void FillRecipe(int index);

    Engine::Ref<Engine::Button> _previousRecipeButton, _nextRecipeButton;
    Engine::Ref<Engine::GridLayout> _ingridientsGrid;
    std::vector<Engine::Ref<WikiRecipeBanner>> _ingridients;
    Engine::Ref<WikiRecipeBanner> _result;
    Engine::Ref<Engine::SceneObject> _noRecipeHint;

    std::vector<std::shared_ptr<const IRecipe>> _recipes;
    int _recipeIndex = 0;
};

}  // namespace Vantor::Cubora
