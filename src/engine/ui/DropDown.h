#pragma once
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"

namespace Engine {

// Shows the chosen option, and all of them in a list when tapped.
class DropDown final : public Selectable, public IPointerClickHandler {
public:
    void Fields(FieldList& fields) override;
    void OnEnable() override;
    void OnDisable() override;

    const std::vector<std::string>& Options() const { return _options; }
    void SetOptions(std::vector<std::string> options);
    void SetOption(int index, const std::string& text);
    // -1: none is chosen. The event comes from code, too, when the value changes.
    int Value() const { return _value; }
    void SetValue(int value);
    void SetValueSilently(int value);
    Event<int> valueChanged;

    bool Open() const { return static_cast<bool>(_shown); }
    void ShowList();
    void HideList();
    void OnPointerClick(PointerEvent& event) override;

private:
    void ShowChoice();

    std::vector<std::string> _options;
    int _value = 0;
    Ref<Engine::Text> _label;
    Ref<SceneObject> _list;  // inactive; a copy of it is shown
    Ref<Toggle> _item;       // inside the list, one for each option; its text is the first one below it
    Ref<SceneObject> _shown;
};

}  // namespace Engine
