#pragma once

#include "engine/ui/RecyclingList.h"
#include "ui/inventory/craft/RecipeList.h"
#include "ui/inventory/slots/BaseItemsPanel.h"

namespace Vantor::Cubora {

// The recipes on offer as a grid, with slots only for those in view.
class RecipeOutputItemsPanel : public BaseItemsPanel {
public:
    void Fields(Engine::FieldList& fields) override;

    // From the top, or with `toReload` as near as possible to where it stood at Close(true).
    void Open(std::vector<RecipeOutputInfo> outputInfos, bool toReload,
              BaseItemViewer::InteractionParams interactionParams);
    void Close(bool reload);
    // Only logs: the slots are the list's, not a pool's.
    void Close() override;

    const std::vector<RecipeOutputInfo>& Recipes() const { return _allRecipes; }

private:
    static constexpr int LoopVerticalScrollPoolSize = 96;
    static constexpr const char* RecipeOutputItemViewerTemplateResourcesPath = "ItemViewers/RecipeOutputItemViewer";

    void FillScrollRect(bool reload);
    void OnContentChanged(Engine::SceneObject& element, int index);

    Engine::Ref<Engine::RecyclingList> _list;
    std::vector<RecipeOutputInfo> _allRecipes;
    BaseItemViewer::InteractionParams _itemViewerParams;
    size_t _recipesCountBeforeReload = 0;
};

}  // namespace Vantor::Cubora
