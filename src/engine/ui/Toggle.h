#pragma once
#include "engine/ui/Selectable.h"

namespace Engine {

class ToggleGroup;

// On or off. A group lets one of its toggles be on at a time.
class Toggle final : public Selectable, public IPointerClickHandler {
public:
    void Fields(FieldList& fields) override;
    void OnEnable() override;
    void OnDisable() override;

    bool IsOn() const { return _on; }
    // The event comes only when it changes; the group's old one goes off first, with its own event.
    void SetOn(bool on) { Change(on, true); }
    void SetOnSilently(bool on) { Change(on, false); }
    // Joining and leaving tell nobody.
    ToggleGroup* Group() const { return _group.Get(); }
    void SetGroup(ToggleGroup* group);

    Event<bool> valueChanged;
    void OnPointerClick(PointerEvent& event) override;

private:
    friend class ToggleGroup;
    void Change(bool on, bool tell);
    void ShowMark();

    bool _on = false;
    Ref<ToggleGroup> _group;
    Ref<SceneObject> _mark, _unmark;  // shown while on, and while off
};

class ToggleGroup final : public Component {
public:
    void Fields(FieldList& fields) override;
    // Whether a click may switch the last one off. Code always may.
    bool AllowsNone() const { return _allowsNone; }
    bool AnyOn() const { return ActiveToggle() != nullptr; }
    // Null without one.
    Toggle* ActiveToggle() const;
    const std::vector<Toggle*>& Toggles() const { return _toggles; }

private:
    friend class Toggle;
    std::vector<Toggle*> _toggles;  // the active ones
    bool _allowsNone = false;
};

}  // namespace Engine
