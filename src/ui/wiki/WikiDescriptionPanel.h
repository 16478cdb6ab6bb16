/*
 * Shows an item's description and properties on a page that its base class opens and steps from
 * item to item.
 */
#pragma once
#include "ui/widgets/ViewList.h"
#include "ui/wiki/WikiItemPanel.h"

namespace Vantor::Cubora {

// A row of an item's table.
class WikiDescriptionProperty : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;
    void Init(const std::string& title, const std::string& value);

private:
    Engine::Ref<Engine::Text> _title, _property;
};

// What an item is for, and its numbers.
class WikiDescriptionPanel : public WikiItemPanel {
public:
    WikiDescriptionPanel() : WikiItemPanel(PanelType::WikiDescriptionPanel) {}

    void Fields(Engine::FieldList& fields) override;
    void AdjustForScreen() override;

private:
    // The base calls this only with an item that is not null.
    void ShowItem(const ItemSet::Template& item) override;

    Engine::Ref<Engine::Image> _icon;
    Engine::Ref<Engine::Text> _descriptionText;
    Engine::Ref<Engine::RectTransform> _window;
    // Its rows outlive a change of item: when 3 rows follow 9, the other 6 stay hidden for later
    // use.
    ViewList<WikiDescriptionProperty> _descriptionProperties;
};

}  // namespace Vantor::Cubora
