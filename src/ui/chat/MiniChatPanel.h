#pragma once
#include "engine/ui/Text.h"
#include "ui/Panel.h"

namespace Vantor::Cubora {

class ResizeChatButton;

// The latest lines of the chat, in a small box over the game. Opened with MiniChatPanelOptions.
class MiniChatPanel : public Panel {
public:
    MiniChatPanel() : Panel(PanelType::MiniChatPanel) {}
    void Fields(Engine::FieldList& fields) override;
    void Open(PanelOptionsPtr options) override;

private:
    void OnMessageReceived();
    void FixTextAlignment();

    Engine::Ref<Engine::RectTransform> _chatRect;
    Engine::Ref<Engine::Text> _chatText;
    Engine::Ref<ResizeChatButton> _resizeChatButton;
};

}  // namespace Vantor::Cubora
