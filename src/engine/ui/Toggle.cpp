/*
 * Switches toggles on and off and keeps a group to one that is on. Toggles enter their group's
 * list while enabled, and every switch goes through Change, which turns the others off first.
 */
#include "engine/ui/Toggle.h"

namespace Engine {

REGISTER_COMPONENT(Toggle);
REGISTER_COMPONENT(ToggleGroup);

void Toggle::Fields(FieldList& fields) {
    Selectable::Fields(fields);
    fields("on", _on).Optional("group", _group).Optional("mark", _mark).Optional("unmark", _unmark);
}

void Toggle::OnEnable() {
    Selectable::OnEnable();
    if (_group) _group->_toggles.push_back(this);
    ShowMark();
}

void Toggle::OnDisable() {
    Selectable::OnDisable();
    if (_group) std::erase(_group->_toggles, this);
}

void Toggle::SetGroup(ToggleGroup* group) {
    if (_group == group) return;
    if (_group) std::erase(_group->_toggles, this);
    _group = group;
    // A toggle that isn't running is added by OnEnable later; adding it here too would list it
    // twice.
    if (_group && Running()) _group->_toggles.push_back(this);
}

void Toggle::Change(bool on, bool tell) {
    if (_on == on) return;
    if (on && _group) {
        // Walks a copy, since handlers may enable, disable or regroup toggles and so alter the
        // list.
        for (Toggle* other : std::vector(_group->_toggles)) {
            if (other != this) other->Change(false, tell);
        }
    }
    _on = on;
    ShowMark();
    if (tell) valueChanged.Raise(on);
}

void Toggle::ShowMark() {
    if (_mark) _mark->SetActive(_on);
    if (_unmark) _unmark->SetActive(!_on);
}

void Toggle::OnPointerClick(PointerEvent&) {
    if (!CanInteract()) return;
    // The one that is on stays on when clicked.
    if (_on && _group && !_group->AllowsNone()) return;
    SetOn(!_on);
}

void ToggleGroup::Fields(FieldList& fields) {
    fields("allowsNone", _allowsNone);
}

Toggle* ToggleGroup::ActiveToggle() const {
    for (Toggle* toggle : _toggles) {
        if (toggle->IsOn()) return toggle;
    }
    return nullptr;
}

}  // namespace Engine
