#pragma once

#include "ui/inventory/slots/BaseItemViewer.h"
#include "ui/widgets/Selection.h"

namespace Vantor::Cubora {

// A slot that a tap selects, one at a time in its group.
class SelectableItemViewer : public BaseItemViewer, public ISelectable {
public:
    // May be null.
    Engine::Ref<SelectableGroup> Group;

    void Fields(Engine::FieldList& fields) override;

    bool IsSelected() const override { return _isSelected; }
    void SetIsSelected(bool value) override { _isSelected = value; }
    void Select() override;
    void Deselect() override;

protected:
    void OnItemClicked(BaseItemViewer&) override { Select(); }

private:
    void ShowSelected(bool selected);

    Engine::Ref<Engine::Image> _defaultBackground, _selectedBackground;
    bool _isSelected = false;
};

}  // namespace Vantor::Cubora
