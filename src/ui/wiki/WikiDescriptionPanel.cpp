/*
 * Fills the page about one item with its name, icon, description and table of properties. The base
 * class decides when: it calls ShowItem on opening and after each step to a neighbour, so ShowItem
 * has to replace all that the previous item left. The texts and rows come from the Wiki functions.
 */
#include "ui/wiki/WikiDescriptionPanel.h"

#include "items/Item.h"
#include "ui/inventory/slots/SlotLook.h"
#include "ui/widgets/GridCellSizeResolver.h"
#include "ui/wiki/Wiki.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(WikiDescriptionProperty);
REGISTER_COMPONENT(WikiDescriptionPanel);

// Of the window, beside the table: frame, picture and scroll bar.
constexpr float DescriptionSideWidth = 560;

void WikiDescriptionProperty::Fields(Engine::FieldList& fields) {
    fields("title", _title)("property", _property);
}

void WikiDescriptionProperty::Init(const std::string& title, const std::string& value) {
    // The blank keeps the title apart from the value that follows.
    _title->SetText(title + " ");
    _property->SetText(value);
}

void WikiDescriptionPanel::Fields(Engine::FieldList& fields) {
    // The base binds the header and the two arrow buttons, which its own methods dereference.
    WikiItemPanel::Fields(fields);
    fields("window", _window)("icon", _icon)("descriptionText", _descriptionText);
    fields("propertyTemplate", _descriptionProperties.Template)("propertiesGrid", _descriptionProperties.Parent);
}

void WikiDescriptionPanel::AdjustForScreen() {
    using enum AspectRatioHelper::AspectRatio;
    Engine::GridLayout& grid = *_descriptionProperties.Parent->GetComponent<Engine::GridLayout>();
    const Engine::Vector2 row = GridCellSizeResolver::AdjustGridSize(grid, {{AspectRatio_4_3, {650, 100}},
                                                                            {AspectRatio_16_9, {800, 65}},
                                                                            {AspectRatio_3_2, {950, 65}},
                                                                            {AspectRatio_16_10, {950, 65}},
                                                                            {AspectRatio_5_3, {950, 65}},
                                                                            {AspectRatio_18_9, {950, 65}},
                                                                            {AspectRatio_19_9, {950, 65}}});
    // The window follows the width of a row and keeps its height: a row of 800 gives 800 + 560 =
    // 1360.
    _window->SetSize({row.x + DescriptionSideWidth, _window->Height()});
}

void WikiDescriptionPanel::ShowItem(const ItemSet::Template& item) {
    SetHeader(item->GetDescription());
    SlotLook::ShowIcon(*_icon, *item, false);
    _descriptionText->SetText(Wiki::DescriptionOf(*item));
    // Hides the previous item's rows, which Add then uses again from the first on. Without this
    // the new rows would be added after the old ones.
    _descriptionProperties.Clear();
    for (const Wiki::Property& row : Wiki::PropertiesOf(*item)) _descriptionProperties.Add().Init(row.Title, row.Value);
}

}  // namespace Vantor::Cubora
