#pragma once
#include "engine/ui/Selectable.h"
#include "engine/ui/Text.h"
#include "ui/Panel.h"
#include "ui/wiki/WikiPanelOptions.h"

namespace Vantor::Cubora {

// A page about the item that is selected in the wiki, with arrows to its neighbours in the list.
class WikiItemPanel : public Panel {
public:
    // Overrides call these.
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void Open(PanelOptionsPtr options) override;

protected:
    using Panel::Panel;

    virtual void ShowItem(const ItemSet::Template& item) = 0;
    void SetHeader(const std::string& text) { _header->SetText(text); }

private:
    WikiPanelOptions& Selection() const;
    void Step(int step);
    void InitItem();

    Engine::Ref<Engine::Text> _header;
    Engine::Ref<Engine::Button> _previousItemButton, _nextItemButton;
};

}  // namespace Vantor::Cubora
