#pragma once

#include "engine/ui/TextField.h"
#include "ui/inventory/InventoryInnerPanel.h"
#include "ui/inventory/catalogue/SearchItemsPanel.h"

namespace Vantor::Cubora {

// The page that lists every item of the catalogue whose name holds what was typed.
class SearchBackpackPanel : public InventoryInnerPanel {
public:
    void Fields(Engine::FieldList& fields) override {
        fields("inputField", _inputField)("itemsPanel", _itemsPanel)("nothingFound", _nothingFound);
    }
    void OnCreate() override;
    void Open(IClientPlayerController& player) override;
    void Close() override;

private:
    void PerformSearch(const std::string& input);

    Engine::Ref<Engine::TextField> _inputField;
    Engine::Ref<SearchItemsPanel> _itemsPanel;
    Engine::Ref<Engine::SceneObject> _nothingFound;
};

}  // namespace Vantor::Cubora
