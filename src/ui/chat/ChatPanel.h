#pragma once
#include <string>
#include <vector>

#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextField.h"
#include "engine/ui/Toggle.h"
#include "ui/Panel.h"

namespace Vantor::Cubora {

class ChatPlayerToggle;
class EmojiButton;
struct SpectatorData;

// The chat of a world with several players: what was said, a field to write to all or to one of them, and emojis.
class ChatPanel : public Panel {
public:
    ChatPanel() : Panel(PanelType::ChatPanel) {}
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void Open(PanelOptionsPtr options) override;
    void Close(bool bySystemButton) override;
    void AdjustForScreen() override;

private:
    void InitEmojiBar();
    void OnEmojiButtonPressed(const std::string& shortcut);
    void OnMessageReceived();

    void AddPlayerToggle(int64_t id, const SpectatorData& data);
    void RemovePlayerToggle(int64_t id);
    void RenamePlayerToggle(int64_t id, const std::string& nickName);
    ChatPlayerToggle& FreeToggle();
    // Null for a player without one.
    ChatPlayerToggle* ToggleOf(int64_t id) const;
    void OnPlayerSelected(int64_t id, bool on);
    void ShowHint();

    void SendMessage();
    // False when there is nobody to take it.
    bool SendToPeers(const std::string& message) const;
    void SendToServer(const std::string& message) const;
    // What stands before a line for one player.
    std::string Address() const;

    Engine::Ref<ChatPlayerToggle> _chatPlayerToggleTemplate;
    Engine::Ref<EmojiButton> _emojiButtonTemplate;
    Engine::Ref<Engine::GridLayout> _grid;
    Engine::Ref<Engine::ToggleGroup> _toggleGroup;
    Engine::Ref<Engine::Text> _chatText, _hint;
    Engine::Ref<Engine::ScrollView> _scrollRect;
    Engine::Ref<Engine::TextField> _inputField;
    Engine::Ref<Engine::Button> _sendButton, _showEmojiButton;
    Engine::Ref<Engine::SceneObject> _emojiButtonHolder;

    std::vector<Engine::Ref<ChatPlayerToggle>> _playerToggles;
    Engine::Ref<ChatPlayerToggle> _selectedPlayer;
    bool _analyticSend = false;  // of the first line
};

}  // namespace Vantor::Cubora
