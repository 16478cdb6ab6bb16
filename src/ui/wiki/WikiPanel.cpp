/*
 * Lists a category's items, filtered by the search text, and keeps the selection in the record
 * that the item pages share. Opening, switching the category and typing all go through
 * CreateBanners, which rebuilds _items and refills the list. The list hands its rows to
 * OnContentChanged, and a row's toggle reports to OnBannerStateChanged, which updates the record
 * and the page buttons. Rows and GetItem both look items up in _items by position, so it must
 * match what is listed.
 */
#include "ui/wiki/WikiPanel.h"

#include <fmt/format.h>

#include "engine/core/Engine.h"
#include "frame/texts/Localized.h"
#include "items/Item.h"
#include "services/FirebaseAnalyticsController.h"
#include "ui/UIManager.h"
#include "ui/inventory/slots/SlotLook.h"
#include "ui/widgets/GridCellSizeResolver.h"
#include "ui/wiki/Wiki.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(WikiBanner);
REGISTER_COMPONENT(WikiPanel);

// Used to set up the list, and as the number of rows above the selected one at which Open starts.
constexpr int BannersCount = 12;
constexpr float ScrollToSelectedSpeed = 8000;
// Of the window, beside a row: frame, scroll bar and buttons.
constexpr float WikiSideWidth = 640;

// --- A row

void WikiBanner::Fields(Engine::FieldList& fields) {
    fields("toggle", _toggle)("icon", _icon)("name", _name);
}

void WikiBanner::OnCreate() {
    // Reads _item and _index when the toggle changes, so a reused row reports the item it holds
    // now.
    _toggle->valueChanged.Add(this, [this](bool selected) { StateChanged.Raise(_item, _index, selected); });
}

void WikiBanner::Init(ItemSet::Template item, int index) {
    // A reused row may still be on. Turning it off aloud would report its old item as deselected
    // and so disable the page buttons.
    _toggle->SetOnSilently(false);
    _item = std::move(item);
    _index = index;
    SlotLook::ShowIcon(*_icon, *_item, false);
    _name->SetText(_item->GetDescription());
}

// --- The list

void WikiPanel::Fields(Engine::FieldList& fields) {
    fields("window", _window)("list", _list)("grid", _grid)("toggleGroup", _toggleGroup)("searchField", _searchField);
    fields("categoryName", _categoryName)("nothingFound", _nothingFound);
    fields("nextCategoryButton", _nextCategoryButton)("previousCategoryButton", _previousCategoryButton);
    fields("descriptionButton", _descriptionButton)("recipeButton", _recipeButton)("recipeButtonText",
                                                                                   _recipeButtonText);
}

void WikiPanel::OnCreate() {
    _nextCategoryButton->clicked.Add(this, [this] { SwitchCategory(SwitchCategoryType::Next); });
    _previousCategoryButton->clicked.Add(this, [this] { SwitchCategory(SwitchCategoryType::Previous); });
    _descriptionButton->clicked.Add(
        this, [this] { UIManager::Instance().Show(PanelType::WikiDescriptionPanel, _panelOptions); });
    _recipeButton->clicked.Add(this, [this] { UIManager::Instance().Show(PanelType::WikiRecipePanel, _panelOptions); });
    _list->Initialize(BannersCount, "UI/WikiBanner");
    _list->cellBound.Add(this, &WikiPanel::OnContentChanged);
    _searchField->valueChanged.Add(this, [this](const std::string&) {
        // A position in the former results means nothing in the new ones.
        _panelOptions->SelectedIndex = 0;
        CreateBanners();
    });
}

void WikiPanel::Open(PanelOptionsPtr options) {
    Panel::Open(std::move(options));
    _panelOptions = Options<WikiPanelOptions>();
    // The item pages step through the list by this function. The record can outlive the panel, so
    // self is tested first. An index of -1 turns into a huge size_t and fails the same test as one
    // past the end; both give null.
    Engine::Need(_panelOptions.get()).GetItem = [self = Engine::Ref(this)](int index) {
        return self && size_t(index) < self->_items.size() ? self->_items[size_t(index)] : nullptr;
    };
    // From the very top, the way to a late row would take many seconds.
    const int selected = _panelOptions->SelectedIndex;
    // With row 30 selected the list starts at 30 - 12 = 18 and scrolls from there; with row 5 it
    // starts at 0.
    CreateBanners(std::max(selected - BannersCount, 0));
    _startTime = Engine::Clock::RealNow();
    // Taken from the record, so that the buttons don't depend on the selected row being bound
    // already.
    OfferPagesOf(_panelOptions->SelectedItem.get());
    if (selected != 0) _list->ScrollTo(selected, ScrollToSelectedSpeed);
}

void WikiPanel::Close(bool bySystemButton) {
    Panel::Close(bySystemButton);
    FirebaseAnalyticsController::Instance().SendWikiQuit(int64_t(Engine::Clock::RealNow() - _startTime));
}

void WikiPanel::AdjustForScreen() {
    using enum AspectRatioHelper::AspectRatio;
    const Engine::Vector2 row = GridCellSizeResolver::AdjustGridSize(*_grid, {{AspectRatio_4_3, {700, 150}},
                                                                              {AspectRatio_3_2, {750, 150}},
                                                                              {AspectRatio_16_10, {825, 150}},
                                                                              {AspectRatio_5_3, {825, 150}},
                                                                              {AspectRatio_16_9, {900, 150}},
                                                                              {AspectRatio_18_9, {1000, 150}},
                                                                              {AspectRatio_19_9, {1000, 150}}});
    _window->SetSize({row.x + WikiSideWidth, _window->Height()});
}

void WikiPanel::SwitchCategory(SwitchCategoryType step) {
    GameWikiItemsCategory& category = _panelOptions->GameWikiItemsCategory;
    // Adding the count before the remainder keeps the value from going negative: back from 0 gives
    // (0 - 1 + 7) % 7 = 6, and on from 6 gives 14 % 7 = 0.
    category = GameWikiItemsCategory((int(category) + int(step) + Wiki::CategoryCount) % Wiki::CategoryCount);
    _panelOptions->SelectedIndex = 0;
    CreateBanners();
}

void WikiPanel::CreateBanners(int first) {
    const GameWikiItemsCategory category = _panelOptions->GameWikiItemsCategory;
    _items = Wiki::CategoryToItems(category);
    const std::string& text = _searchField->GetText();
    ItemSet::Templates found = text.empty() ? _items : Wiki::Search(_items, text);
    _nothingFound->SetActive(found.empty());
    // If nothing was found, _items keeps the whole category. The tests for emptiness must come
    // before found is moved away.
    if (!found.empty()) _items = std::move(found);
    _categoryName->SetText(Wiki::GetCategoryName(category));
    _list->StopScrolling();
    _list->Clear();
    _list->SetTotalCount(int(_items.size()));
    // Comes last, since binding a row reads _items, and the list needs its new total count.
    _list->Refill(first);
}

void WikiPanel::OnContentChanged(Engine::SceneObject& row, int index) {
    WikiBanner& banner = *row.GetComponent<WikiBanner>();
    // Rows are handed in again when they are reused, and only a new one has no listener.
    // Subscribing each time would make a row report one change several times.
    if (banner.StateChanged.Empty()) {
        banner.SetToggleGroup(_toggleGroup.Get());
        banner.StateChanged.Add(this, &WikiPanel::OnBannerStateChanged);
    }
    banner.Init(_items.at(size_t(index)), index);
    // Must follow Init, which turns the row off. This goes through the toggle's ordinary setter,
    // so that the listener can store the item in the record.
    if (index == _panelOptions->SelectedIndex) banner.SetState(true);
}

void WikiPanel::OnBannerStateChanged(const ItemSet::Template& item, int index, bool selected) {
    // Deselecting disables the buttons but leaves the last selected item and its position in the
    // record.
    if (selected) {
        _panelOptions->SelectedItem = item;
        _panelOptions->SelectedIndex = index;
    }
    OfferPagesOf(selected ? item.get() : nullptr);
}

void WikiPanel::OfferPagesOf(const Item* item) {
    // Null counts as no recipes, so it disables both buttons. With 3 recipes "(3)" is added to the
    // button's text, with none nothing is.
    const size_t recipes = item ? Wiki::RecipesOf(*item).size() : 0;
    _recipeButton->SetInteractable(recipes > 0);
    _recipeButtonText->SetText(Localized(UIElement::Recipes) + (recipes ? fmt::format("({0})", recipes) : ""));
    _descriptionButton->SetInteractable(item != nullptr);
}

}  // namespace Vantor::Cubora
