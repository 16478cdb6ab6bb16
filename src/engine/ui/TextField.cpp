/*
 * Turns key and text happenings into edits of a text field and draws its caret and marking. Each
 * frame the system hands them to the selected field, where typing, deleting and pasting meet in
 * Replace and Change, which refresh the label before they raise valueChanged. The text is held
 * twice, as UTF-8 in _text and as UTF-16 in _units, and both must change together; _caret and
 * _mark are indices into the UTF-16 form.
 */
#include "engine/ui/TextField.h"

#include <SDL2/SDL.h>

#include "engine/core/Loop.h"
#include "engine/graphics/Graphics.h"
#include "engine/input/Input.h"
#include "engine/platform/Device.h"

namespace Engine {

REGISTER_COMPONENT(TextField);

struct TextFieldSystem {
    // What was typed in this frame goes to the field that has the keyboard.
    static void Step() {
        using Kind = Input::Happening::Kind;
        auto happenings = Input::Happenings();
        for (const auto& now : happenings) {
            if (now.kind != Kind::KeyDown && now.kind != Kind::Text) continue;
            // Looked up again for every happening, because an Enter earlier in the same frame may
            // have taken the keyboard away or given it to another field.
            auto selected = Pointer::Selected();
            auto field = selected ? selected->GetComponent<TextField>() : nullptr;
            if (!field || !field->_focused) continue;
            Guarded(field.Get(), [&] { now.kind == Kind::Text ? field->Write(now.text) : field->Key(now); });
        }
        // Runs without input too, since the blinking depends on the time alone.
        if (auto selected = Pointer::Selected()) {
            if (auto field = selected->GetComponent<TextField>()) field->ShowCaret();
        }
    }
};
[[maybe_unused]] static const bool TextFieldRegistered =
    RegisterSystem({Phase::Pointer, 10, nullptr, TextFieldSystem::Step, nullptr});

void TextField::Fields(FieldList& fields) {
    Selectable::Fields(fields);
    fields("text", _text)("label", _label)("content", _content)("multiline", _multiline)("characterLimit", _limit);
    fields.Optional("placeholder", _placeholder).Optional("caret", _caretBar).Optional("marked", _markBar);
    fields("marksAll", _marksAll);
}

void TextField::OnCreate() {
    _units = ToUtf16(_text);
    _caret = _mark = static_cast<int>(_units.size());
    Show();
}

void TextField::OnDisable() {
    Selectable::OnDisable();
    Deactivate();
}

void TextField::SetTextSilently(const std::string& text) {
    _text = text;
    _units = ToUtf16(text);
    _caret = _mark = static_cast<int>(_units.size());
    Show();
}

void TextField::SetText(const std::string& text) {
    // Setting the same text again raises nothing, so a handler that writes back the value it got
    // doesn't loop.
    if (text == _text) return;
    SetTextSilently(text);
    valueChanged.Raise(text);
}

void TextField::Activate() {
    if (CanInteract()) Pointer::Select(&GetObject());
}
void TextField::Deactivate() {
    if (_focused) Pointer::Select(nullptr);
}

void TextField::OnSelect() {
    if (!CanInteract()) return;
    _focused = true;
    _caretSince = Clock::RealNow();
    // The click of the same tap may still follow; the flag lets OnPointerClick swallow it, or it
    // would undo the marking at once.
    _hasJustMarked = _marksAll;
    if (_marksAll) {
        _mark = 0;
        _caret = static_cast<int>(_units.size());
    }
    if (Graphics::Window()) SDL_StartTextInput();
    ShowState(false);
    Show();
}

void TextField::OnDeselect() {
    if (!_focused) return;
    // Goes off before endEdit is raised, so a handler that calls Deactivate does nothing more.
    _focused = false;
    if (Graphics::Window()) SDL_StopTextInput();
    _mark = _caret;
    ShowState(false);
    Show();
    std::string text = _text;
    endEdit.Raise(text);
}

int TextField::CharacterUnder(const PointerEvent& event) const {
    auto* rect = _label ? _label->GetRectTransform() : nullptr;
    Vector2 local;
    // Without a usable position the caret's own index comes back, so a click leaves it where it
    // is.
    if (!rect || !rect->ScreenToLocal(event.position, local)) return _caret;
    Vector2 origin = _label->Origin();
    return _label->Arranged().CharacterAt({local.x - rect->GetRect().x, origin.y - local.y});
}

void TextField::OnPointerClick(PointerEvent& event) {
    if (_focused && !std::exchange(_hasJustMarked, false)) MoveCaret(CharacterUnder(event), false);
}

void TextField::OnDrag(PointerEvent& event) {
    if (_focused) MoveCaret(CharacterUnder(event), true);
}

void TextField::MoveCaret(int to, bool marks) {
    _caret = Clamp(to, 0, static_cast<int>(_units.size()));
    // Otherwise _mark stays behind as the fixed end, and the marking stretches from it to the
    // caret.
    if (!marks) _mark = _caret;
    _caretSince = Clock::RealNow();
    ShowCaret();
}

void TextField::Change(std::u16string units) {
    if (units == _units) return;
    _units = std::move(units);
    _text = ToUtf8(_units);
    Show();
    // A copy, because a handler may set another text while the event still hands out the
    // reference.
    std::string text = _text;
    valueChanged.Raise(text);
}

void TextField::Replace(const std::u16string& text) {
    std::u16string units = _units;
    int first = First();
    units.replace(first, Last() - first, text);
    // Set before Change, whose Show places the caret by it. In "hello" with caret 4 and mark 1,
    // writing "a" gives "hao" and puts both at 2.
    _caret = _mark = first + static_cast<int>(text.size());
    _caretSince = Clock::RealNow();
    Change(std::move(units));
}

void TextField::Write(const std::string& text) {
    std::u16string added = ToUtf16(text), accepted;
    std::string before = _text;
    for (size_t i = 0; i < added.size(); i++) {
        char32_t character = added[i];
        if (character >= 0xD800 && character < 0xDC00 && i + 1 < added.size()) {
            // Joins a surrogate pair, so that filters see one character: 0xD83D and 0xDE00 give
            // 0x1F600. It is split again below.
            character = 0x10000 + ((character - 0xD800) << 10) + (added[++i] - 0xDC00);
        }
        // Drops control characters such as tabs. A pasted "\r\n" becomes "\n", which only
        // multiline fields keep.
        if (character == '\r' || (character == '\n' && !_multiline) || (character < ' ' && character != '\n')) continue;
        if (_content == Content::Digits && (character < '0' || character > '9')) continue;
        for (const Filter& filter : _filters) {
            // Every filter gets the text as it was before this call, with the index where the
            // character would land; a 0 ends the chain.
            if (character) character = filter(before, First() + static_cast<int>(accepted.size()), character);
        }
        if (!character) continue;
        std::u16string unit;
        if (character > 0xFFFF) unit += static_cast<char16_t>(0xD800 + ((character - 0x10000) >> 10));
        unit += static_cast<char16_t>(character > 0xFFFF ? 0xDC00 + ((character - 0x10000) & 0x3FF) : character);
        // The marked units don't count, as they will be replaced. With a limit of 5, "hello" and
        // two units marked, pasting "abc" gives lengths 4, 5 and 6, so "c" and all after it are
        // left out.
        int length = static_cast<int>(_units.size() + accepted.size() + unit.size()) - (Last() - First());
        if (_limit > 0 && length > _limit) break;
        accepted += unit;
    }
    if (!accepted.empty()) Replace(accepted);
}

void TextField::Key(const Input::Happening& pressed) {
    const int key = pressed.number;
    const TextLayout& layout = _label->Arranged();
    int length = static_cast<int>(_units.size());
    auto selected = [&] { return ToUtf8(std::u16string_view(_units).substr(First(), Last() - First())); };
    switch (key) {
        case Key::Return:
        case Key::KeypadEnter:
            if (_multiline) return Write("\n");
            Deactivate();
            return submitted.Raise();
        case Key::Backspace:
            // With nothing marked, the neighbouring character is marked first, so that Replace has
            // only one way to delete.
            if (_caret == _mark) _mark = layout.Step(_caret, -1);
            return Replace({});
        case Key::Delete:
            if (_caret == _mark) _mark = layout.Step(_caret, 1);
            return Replace({});
        case Key::Left: return MoveCaret(layout.Step(_caret, -1), pressed.shift);
        case Key::Right: return MoveCaret(layout.Step(_caret, 1), pressed.shift);
        case Key::Home: return MoveCaret(0, pressed.shift);
        case Key::End: return MoveCaret(length, pressed.shift);
        default: break;
    }
    if (!pressed.control) return;
    if (key == 'a') {
        _mark = 0;
        MoveCaret(length, true);
    }
    if (key == 'v') Write(Device::Clipboard());
    // Passwords never reach the clipboard, though cutting still deletes them. Copying comes before
    // the deletion because selected() reads the present units.
    if ((key == 'c' || key == 'x') && _caret != _mark && _content != Content::Password)
        Device::SetClipboard(selected());
    if (key == 'x' && _caret != _mark) Replace({});
}

void TextField::Show() {
    if (!_label) return;
    _label->SetRich(false);
    _label->SetWraps(_multiline);
    // One bullet for each UTF-16 unit keeps the caret's index valid in the layout of the hidden
    // text.
    _label->SetText(_content == Content::Password ? ToUtf8(std::u16string(_units.size(), u'•')) : _text);
    if (_placeholder) _placeholder->GetObject().SetActive(_units.empty());
    ShowCaret();
}

void TextField::ShowCaret() {
    constexpr float BlinkSeconds = 0.5f, Width = 4;
    auto* rect = _label ? _label->GetRectTransform() : nullptr;
    if (!rect) return;
    auto* window = dynamic_cast<RectTransform*>(rect->Parent());
    const TextLayout& layout = _label->Arranged();
    float x = layout.CaretAt(_caret).x;
    if (!_multiline && window) {
        // The text moves aside to keep the caret in sight, and starts at its beginning for readers.
        float shift = rect->AnchoredPosition().x, room = window->Width() - Width;
        // With a room of 200, a caret at 250 allows shifts from -250 to -50, so 0 becomes -50.
        // Back at 100 the shift stays -50, and at 20 it becomes -20: the text moves only when the
        // caret would leave the window.
        float wanted = _focused ? Clamp(shift, std::min(-x, 0.0f), room - x) : 0;
        if (layout.Size().x <= room) wanted = 0;
        rect->SetAnchoredPosition({wanted, rect->AnchoredPosition().y});
    }
    auto place = [&](RectTransform* bar, int from, float width, bool shown) {
        if (!bar) return;
        bar->GetObject().SetActive(shown);
        if (!shown) return;
        Vector2 at = layout.CaretAt(from), origin = _label->Origin();
        // The bars lie beside the label under one parent, so the label's position is added; it
        // must already have its new shift.
        Vector3 local =
            rect->LocalPosition() + Vector3(rect->GetRect().x + at.x, origin.y - at.y + layout.FontSize() * 0.35f);
        bar->SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
        bar->SetPivot({0, 0.5f});
        bar->SetSizeDelta({width, layout.FontSize() * 1.25f});
        bar->SetLocalPosition(local);
    };
    // Lit for the first half of each second since the last move: at 0.3, dark at 0.7.
    bool lit = std::fmod(Clock::RealNow() - _caretSince, 2 * BlinkSeconds) < BlinkSeconds;
    place(_caretBar.Get(), _caret, Width, _focused && lit);
    float left = std::min(layout.CaretAt(First()).x, layout.CaretAt(Last()).x),
          right = std::max(layout.CaretAt(First()).x, layout.CaretAt(Last()).x);
    // The bar grows to the right, so it starts at whichever end lies further left.
    place(_markBar.Get(), layout.CaretAt(First()).x == left ? First() : Last(), right - left,
          _focused && _caret != _mark);
}

}  // namespace Engine
