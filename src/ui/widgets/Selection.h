#pragma once
#include "engine/core/Component.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Selectable.h"

// Tabs, slots and offers of which the player picks one at a time.

namespace Vantor::Cubora {

class ISelectable {
public:
    virtual ~ISelectable() = default;

    virtual bool IsSelected() const = 0;
    // Tells nobody.
    virtual void SetIsSelected(bool selected) = 0;
    virtual void Select() = 0;
    virtual void Deselect() = 0;

    Engine::Event<ISelectable*> Selected, Deselected;
};

// Keeps at most one of its members selected. They are components.
class SelectableGroup : public Engine::Component {
public:
    ISelectable* ActiveSelectable() const { return _active.Get(); }
    void SetActiveSelectable(ISelectable* selectable) { _active = selectable; }
    // A member is about to be selected.
    virtual void OnSelected(ISelectable* selectable);

private:
    Engine::Ref<ISelectable> _active;
};

class BaseTab : public Engine::Component, public ISelectable {
public:
    Engine::Ref<Engine::Button> Button;
    Engine::Ref<SelectableGroup> Group;  // may be null

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;

    bool IsSelected() const override { return _isSelected; }
    void SetIsSelected(bool selected) override { _isSelected = selected; }
    void Select() override;
    void Deselect() override;

protected:
    virtual void OnButtonClicked() { Select(); }

private:
    bool _isSelected = false;
};

// A tab that shows by its picture whether it is selected.
class SimpleTab : public BaseTab {
public:
    Engine::Ref<Engine::Image> Background;
    Engine::Ref<Engine::Sprite> DefaultBackground, ActiveBackground;

    void Fields(Engine::FieldList& fields) override;
    void Select() override;
    void Deselect() override;
};

}  // namespace Vantor::Cubora
