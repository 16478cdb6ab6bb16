#pragma once
#include "engine/ui/RecyclingList.h"
#include "engine/ui/TextField.h"
#include "engine/ui/Toggle.h"
#include "ui/Panel.h"
#include "ui/wiki/WikiPanelOptions.h"

namespace Vantor::Cubora {

// A row of the wiki's list; on means selected.
class WikiBanner : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;

    // Leaves it off, and tells nobody.
    void Init(ItemSet::Template item, int index);
    void SetToggleGroup(Engine::ToggleGroup* group) { _toggle->SetGroup(group); }
    void SetState(bool selected) { _toggle->SetOn(selected); }
    // Its item, that item's position, and whether it is selected now.
    Engine::Event<const ItemSet::Template&, int, bool> StateChanged;

private:
    Engine::Ref<Engine::Toggle> _toggle;
    Engine::Ref<Engine::Image> _icon;
    Engine::Ref<Engine::Text> _name;
    ItemSet::Template _item;
    int _index = 0;
};

// The items of one category, or those of them that a search finds. It leads to the pages of the selected one.
class WikiPanel : public Panel {
public:
    WikiPanel() : Panel(PanelType::WikiPanel) {}

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void Open(PanelOptionsPtr options) override;
    void Close(bool bySystemButton) override;
    void AdjustForScreen() override;

private:
    void SwitchCategory(SwitchCategoryType step);
    // Lists the category, from this position on. A search that finds nothing says so, and shows all of it.
    void CreateBanners(int first = 0);
    void OnContentChanged(Engine::SceneObject& row, int index);
    void OnBannerStateChanged(const ItemSet::Template& item, int index, bool selected);
    // Null: nothing is selected.
    void OfferPagesOf(const Item* item);

    Engine::Ref<Engine::RectTransform> _window;
    Engine::Ref<Engine::Text> _categoryName, _recipeButtonText;
    Engine::Ref<Engine::ToggleGroup> _toggleGroup;
    Engine::Ref<Engine::RecyclingList> _list;
    Engine::Ref<Engine::GridLayout> _grid;
    Engine::Ref<Engine::Button> _nextCategoryButton, _previousCategoryButton, _descriptionButton, _recipeButton;
    Engine::Ref<Engine::TextField> _searchField;
    Engine::Ref<Engine::SceneObject> _nothingFound;

    std::shared_ptr<WikiPanelOptions> _panelOptions;
    ItemSet::Templates _items;  // that are listed
    float _startTime = 0;
};

}  // namespace Vantor::Cubora
