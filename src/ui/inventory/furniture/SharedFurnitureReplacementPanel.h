#pragma once
#include "engine/graphics/Sprite.h"
#include "engine/ui/Graphic.h"
#include "ui/DialogPanelOptions.h"
#include "ui/dialogs/DialogPanel.h"

namespace Vantor::Cubora {

struct SharedFurnitureReplacementPanelOptions : TwoButtonPanelOptions {
    Engine::Ref<Engine::Sprite> Icon;
    std::string ItemName;
};

// Asks whether a piece of furniture shall take the place of another, in a world that has no room left.
class SharedFurnitureReplacementPanel : public DialogPanel {
public:
    SharedFurnitureReplacementPanel() : DialogPanel(PanelType::SharedFurnitureReplacementPanel) {}
    void Fields(Engine::FieldList& fields) override;
    void Open(PanelOptionsPtr options) override;

private:
    Engine::Ref<Engine::Text> _itemName;
    Engine::Ref<Engine::Image> _icon;
};

}  // namespace Vantor::Cubora
