#pragma once
#include "engine/ui/Selectable.h"
#include "engine/ui/Text.h"

namespace Engine {

namespace Input {
struct Happening;
}

// A text that the player types. It has the keyboard from a tap, or `Activate`, until Enter or a tap elsewhere.
class TextField final : public Selectable,
                        public IPointerClickHandler,
                        public ISelectHandler,
                        public IDragHandler,
                        public IHasText {
public:
    enum class Content { Any, Digits, Password };

    void Fields(FieldList& fields) override;
    void OnCreate() override;
    void OnDisable() override;

    const std::string& GetText() const override { return _text; }
    // Raises the event like typing does, when the text changes.
    void SetText(const std::string& text) override;
    void SetTextSilently(const std::string& text);
    Event<const std::string&> valueChanged;
    // By Enter, or when it loses the keyboard: before the tap that took it arrives elsewhere.
    Event<const std::string&> endEdit;
    // By Enter, after that.
    Event<> submitted;

    // Each typed or pasted character passes all filters: they give it back, another one, or 0 to drop it. Those beyond
    // U+FFFF count as surrogates (see IsSurrogate).
    using Filter = std::function<char32_t(const std::string& text, int index, char32_t added)>;
    void AddFilter(Filter filter) { _filters.push_back(std::move(filter)); }

    void Activate();
    void Deactivate();
    bool Focused() const { return _focused; }
    // In UTF-16 units; 0: none.
    void SetCharacterLimit(int limit) { _limit = limit; }

    void OnPointerClick(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    bool WantsDrag(const PointerEvent& event) const override { return _focused; }
    void OnSelect() override;
    void OnDeselect() override;

protected:
    bool Highlighted() const override { return _focused; }

private:
    friend struct TextFieldSystem;
    void Key(const Input::Happening& pressed);
    void Write(const std::string& text);
    // Puts `text` in place of what is marked.
    void Replace(const std::u16string& text);
    void Change(std::u16string units);
    void MoveCaret(int to, bool marks);
    void Show();
    void ShowCaret();
    int CharacterUnder(const PointerEvent& event) const;
    int First() const { return std::min(_caret, _mark); }
    int Last() const { return std::max(_caret, _mark); }

    std::string _text;
    std::u16string _units;
    int _caret = 0, _mark = 0;  // marked is what lies between them
    Ref<Engine::Text> _label, _placeholder;
    Ref<RectTransform> _caretBar, _markBar;  // below the label's parent
    Content _content = Content::Any;
    bool _multiline = false, _focused = false;
    bool _marksAll = false;  // when it gets the keyboard, so that typing replaces the old text
    bool _hasJustMarked = false;
    int _limit = 0;
    float _caretSince = 0;
    std::vector<Filter> _filters;
};
constexpr const char* MembersText(TextField::Content) {
    return "Any, Digits, Password";
}

}  // namespace Engine
