/*
 * Filters the catalogue by the typed words and shows the hits in a scrolling list. The search runs
 * on each change of the field and once on opening, so text left from the last visit still applies.
 */
#include "ui/inventory/catalogue/SearchBackpackPanel.h"

#include "engine/text/Language.h"
#include "player/IClientPlayerController.h"
#include "ui/inventory/catalogue/CreativeBackpackPanel.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(SearchBackpackPanel);

void SearchBackpackPanel::OnCreate() {
    _inputField->valueChanged.Add(this, &SearchBackpackPanel::PerformSearch);
}

void SearchBackpackPanel::Open(IClientPlayerController& player) {
    // Comes first because PerformSearch reads Player.
    InventoryInnerPanel::Open(player);
    PerformSearch(_inputField->GetText());
    _inputField->SetEnabled(true);
}

void SearchBackpackPanel::Close() {
    _itemsPanel->Close();
    _inputField->SetEnabled(false);
    InventoryInnerPanel::Close();
}

void SearchBackpackPanel::PerformSearch(const std::string& input) {
    // Only the input is turned into a search key; names are compared as the backpack stores them.
    const std::string query = Engine::SearchKey(input);
    ItemSet::Templates found;
    for (const auto& [name, item] : Engine::Need(Player->CreativeBackpack()).GetAllItemsByNames())
        if (Engine::HasWords(name, query)) found.push_back(item);
    // Also opened without hits, which removes the previous ones.
    _itemsPanel->Open(found, CreativeBackpackPanel::Giving(*Player));
    _nothingFound->SetActive(found.empty());
}

}  // namespace Vantor::Cubora
