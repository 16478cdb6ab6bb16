#pragma once
#include <functional>

#include "frame/panels/PanelOptions.h"
#include "items/ItemSet.h"

namespace Vantor::Cubora {

enum class GameWikiItemsCategory : int32_t { All, Food, Equipment, Decoration, Blocks, Mechanisms, Other };
enum class SwitchCategoryType : int32_t { Next = 1, Previous = -1 };

// One record goes from the wiki's list to its pages and back; each of them moves the selection in it.
struct WikiPanelOptions : PanelOptions {
    Cubora::GameWikiItemsCategory GameWikiItemsCategory = Cubora::GameWikiItemsCategory::All;
    ItemSet::Template SelectedItem;  // may be null
    int SelectedIndex = 0;
    // The item at a position of the list; null beyond its ends.
    std::function<ItemSet::Template(int)> GetItem;

    ItemSet::Template Neighbour(int step) const { return GetItem ? GetItem(SelectedIndex + step) : nullptr; }
    // False, with nothing changed, at the ends of the list.
    bool SelectNeighbour(int step) {
        ItemSet::Template item = Neighbour(step);
        if (!item) return false;
        SelectedItem = std::move(item);
        SelectedIndex += step;
        return true;
    }
};

}  // namespace Vantor::Cubora
