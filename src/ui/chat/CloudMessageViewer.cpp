/*
 * Shows a shortened chat line in a bubble and hides it after a time. Show sets the text and the
 * end time, OnUpdate watches that time, and an end time of 0 means that nothing is running.
 */
#include "ui/chat/CloudMessageViewer.h"

#include "engine/core/Engine.h"
#include "network/chat/EmojiAssets.h"
#include "network/chat/ForeignText.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(CloudMessageViewer);

constexpr float ShowTime = 4;
constexpr size_t MessageLength = 20;  // with the dots

void CloudMessageViewer::Fields(Engine::FieldList& fields) {
    fields("messageBubble", _messageBubble)("label", _label);
}

void CloudMessageViewer::OnStart() {
    FacingSign::OnStart();
    DrawAfterTransparentThings(*_messageBubble);
    DrawAfterTransparentThings(*_label);
}

void CloudMessageViewer::OnUpdate() {
    FacingSign::OnUpdate();
    if (_shownUntil > 0 && Engine::Clock::Now() >= _shownUntil) Forget();
}

void CloudMessageViewer::Show(const std::string& text) {
    // 19 UTF-16 units are shown whole; from 20 on, at most 17 are kept and three dots added, 20 in
    // all.
    const bool fits = Engine::ToUtf16(text).size() < MessageLength;
    _label->SetText(
        ReplaceEmoji(fits ? ForeignText(text, MessageLength) : ForeignText(text, MessageLength - 3) + "..."));
    if (!_isVisible) return;
    _shownUntil = Engine::Clock::Now() + ShowTime;
    ShowBubble(true);
}

void CloudMessageViewer::Forget() {
    _shownUntil = 0;
    ShowBubble(false);
}

void CloudMessageViewer::SetIsVisible(bool visible) {
    _isVisible = visible;
    // Hiding doesn't stop the time, so a bubble made visible again before its end comes back for
    // the rest of it.
    if (Engine::Clock::Now() < _shownUntil) ShowBubble(visible);
}

}  // namespace Vantor::Cubora
