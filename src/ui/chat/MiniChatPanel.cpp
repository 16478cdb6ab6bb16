/*
 * Keeps a small box filled with the latest chat lines. Each message sets the whole text anew, and
 * both a new text and a new size of the box lead to a fresh choice of alignment. The options place
 * the box and hand the player to the resize button.
 */
#include "ui/chat/MiniChatPanel.h"

#include "frame/services/IServiceLocator.h"
#include "network/chat/ChatManager.h"
#include "network/p2p/INetworkContainer.h"
#include "player/IClientPlayerController.h"
#include "ui/chat/ResizeChatButton.h"
#include "ui/hud/HudOptions.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(MiniChatPanel);

constexpr int LinesInReach = 100;

void MiniChatPanel::Fields(Engine::FieldList& fields) {
    fields("chatRect", _chatRect)("chatText", _chatText)("resizeChatButton", _resizeChatButton);
}

void MiniChatPanel::Open(PanelOptionsPtr options) {
    Panel::Open(std::move(options));
    if (const auto given = Options<MiniChatPanelOptions>()) {
        _chatRect->SetAnchoredPosition(given->Offset);
        _resizeChatButton->SetPlayer(given->Player);
    }
    _resizeChatButton->SizeChanged.Add(WhileOpen(), [this] { FixTextAlignment(); });
    if (ChatManager* chat = IServiceLocator::Current().Network()->ChatManager())
        chat->MessageReceived.Add(WhileOpen(), [this] { OnMessageReceived(); });
    // Fills the box with what was said before opening. Without a session the text is empty.
    OnMessageReceived();
}

void MiniChatPanel::OnMessageReceived() {
    const ChatManager* chat = IServiceLocator::Current().Network()->ChatManager();
    std::string lines = chat ? chat->GetMessages(LinesInReach) : "";
    if (!lines.empty()) lines.pop_back();  // the last line's end would leave an empty one
    // With nothing to show, the whole box disappears, not just its text.
    _chatRect->GetObject().SetActive(!lines.empty());
    _chatText->SetText(lines);
    FixTextAlignment();
}

// The latest lines stay in view.
void MiniChatPanel::FixTextAlignment() {
    const Engine::Vector2 room = _chatText->GetRectTransform()->Size();
    // The height is measured at the box's present width, because wrapping depends on it. A text
    // 120 high in a room of 100 is aligned to the bottom, so the oldest lines overflow at the top.
    const bool isFull = _chatText->PreferredSize(room.x).y > room.y;
    _chatText->SetAlignment(isFull ? Engine::Alignment::BottomLeft : Engine::Alignment::TopLeft);
}

}  // namespace Vantor::Cubora
