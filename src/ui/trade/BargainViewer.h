#pragma once

#include <vector>

#include "common/pools/IPoolable.h"
#include "ui/inventory/slots/SelectableItemViewer.h"

namespace Vantor::Cubora {

class Bargain;

// An item of an offer. Taps reach it only while it is selected; until then they go to its row.
class BargainItemViewer : public SelectableItemViewer {
public:
    void Fields(Engine::FieldList& fields) override;
    void Initialize(ShownItem item, InteractionParams interactionParams) override;
    void Select() override;
    void Deselect() override;

private:
    Engine::Ref<Engine::Image> _raycastImage;
};

// One of a trader's offers, as a row of the list.
class BargainViewer : public Engine::Component,
                      public ISelectable,
                      public Engine::IPointerClickHandler,
                      public Pool::IPoolable {
public:
    // May be null.
    Engine::Ref<SelectableGroup> Group;

    void Fields(Engine::FieldList& fields) override;
    void OnGetFromPool() override;
    void OnPutToPool() override;
    void OnPointerClick(Engine::PointerEvent&) override { Select(); }

    // Also anew, when its goods have changed.
    void Initialize(const Bargain& bargain);
    int Id() const { return _id; }

    bool IsSelected() const override { return _isSelected; }
    void SetIsSelected(bool selected) override { _isSelected = selected; }
    void Select() override;
    void Deselect() override;

private:
    void ShowSelected(bool selected);

    std::vector<Engine::Ref<SelectableItemViewer>> _contributeViewers;
    Engine::Ref<SelectableItemViewer> _obtainViewer;
    Engine::Ref<Engine::Image> _deselectedBackground, _selectedBackground;
    int _id = 0;
    bool _isSelected = false;
};

}  // namespace Vantor::Cubora
