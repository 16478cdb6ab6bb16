/*
 * Shows the chat of a session and sends what the player types, to everybody or to one selected
 * player. While open, it follows the ChatManager's players with a pool of toggles; the selected
 * one decides the recipient and puts a name before the text in the input field. On sending, that
 * address is removed and the rest trimmed, then passed to the peers in a shared world or otherwise
 * to the multiplayer mode. The ChatManager's event redraws the conversation. Toggles outlive
 * closing and are reused, an id of 0 marking a free one.
 */
#include "ui/chat/ChatPanel.h"

#include "engine/graphics/Sprite.h"
#include "engine/resources/Assets.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/Localized.h"
#include "network/PlayerCodes.h"
#include "network/chat/ChatManager.h"
#include "network/chat/EmojiAssets.h"
#include "network/minigames/BaseMultiplayerModeManager.h"
#include "network/p2p/ClientCallbacks.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "network/p2p/Peer2PeerManager.h"
#include "network/p2p/ServerCallbacks.h"
#include "player/IClientPlayerController.h"
#include "services/GameAnalyticsController.h"
#include "ui/chat/ChatPlayerToggle.h"
#include "ui/chat/EmojiButton.h"
#include "ui/widgets/GridCellSizeResolver.h"
#include "ui/widgets/PlainCharacters.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(ChatPanel);

namespace {

constexpr int ShownLines = 100;
constexpr int64_t Everybody = -1;

// Null once the session has ended.
ChatManager* Chat() {
    return IServiceLocator::Current().Network()->ChatManager();
}

int64_t OwnNumber() {
    // Stays 0 when there is no local player.
    int64_t id = 0;
    if (const auto player = IServiceLocator::Current().LocalPlayer()) Helper::CodePlayerId(player->PlayerId(), id);
    return id;
}

std::string Trimmed(const std::string& text) {
    // The length limit is counted in UTF-16 units, not in UTF-8 bytes. Leading blanks go first so
    // that they don't use up the limit, and trailing ones last, so that a cut just after a blank
    // leaves none. For "  hi " the first hit is 2, the rest is "hi ", and its last hit at 1 keeps
    // two units: "hi".
    const std::u16string units = Engine::ToUtf16(text);
    const size_t first = units.find_first_not_of(u" \t\u00A0\u3000");
    if (first == units.npos) return "";
    const std::u16string_view line = std::u16string_view(units).substr(first, ChatManager::MaxMessageLength);
    return Engine::ToUtf8(line.substr(0, line.find_last_not_of(u" \t\u00A0\u3000") + 1));
}

}  // namespace

// --- Opening and closing

void ChatPanel::Fields(Engine::FieldList& fields) {
    fields("chatPlayerToggleTemplate", _chatPlayerToggleTemplate)("emojiButtonTemplate", _emojiButtonTemplate);
    fields("grid", _grid)("toggleGroup", _toggleGroup)("hint", _hint);
    fields("chatText", _chatText)("scrollRect", _scrollRect)("inputField", _inputField)("sendButton", _sendButton);
    fields("emojiButtonHolder", _emojiButtonHolder)("showEmojiButton", _showEmojiButton);
}

void ChatPanel::OnCreate() {
    _sendButton->clicked.Add(this, &ChatPanel::SendMessage);
    _inputField->submitted.Add(this, &ChatPanel::SendMessage);
    RefuseSurrogates(*_inputField);
    _showEmojiButton->clicked.Add(this, [this] { _emojiButtonHolder->SetActive(!_emojiButtonHolder->ActiveSelf()); });
    InitEmojiBar();
}

void ChatPanel::Open(PanelOptionsPtr options) {
    Panel::Open(std::move(options));
    if (ChatManager* chat = Chat()) {
        // Players already present are added by hand, since the events report only later changes.
        // The subscriptions last while the panel is open, and the next Open makes them anew.
        for (const auto& [id, player] : chat->Players()) AddPlayerToggle(id, player);
        chat->PlayerAdded.Add(WhileOpen(), [this](int64_t id, const auto& player) { AddPlayerToggle(id, player); });
        chat->PlayerRemoved.Add(WhileOpen(), [this](int64_t id) { RemovePlayerToggle(id); });
        chat->PlayerRenamed.Add(WhileOpen(), [this](int64_t id, const auto& name) { RenamePlayerToggle(id, name); });
        chat->MessageReceived.Add(WhileOpen(), [this] { OnMessageReceived(); });
        OnMessageReceived();
    }
    ShowHint();
    _inputField->Activate();
}

void ChatPanel::Close(bool bySystemButton) {
    // Freed toggles stay in the list for the next Open, which fills them again from the players
    // present then.
    for (const auto& toggle : _playerToggles)
        if (toggle->PlayerId() != 0) toggle->Disable();
    _emojiButtonHolder->SetActive(false);
    Panel::Close(bySystemButton);
}

void ChatPanel::AdjustForScreen() {
    using enum AspectRatioHelper::AspectRatio;
    constexpr Engine::Vector2 Wide{450, 80}, Usual{400, 80};
    GridCellSizeResolver::AdjustGridSize(*_grid, {{AspectRatio_4_3, Wide},
                                                  {AspectRatio_3_2, Usual},
                                                  {AspectRatio_16_10, Usual},
                                                  {AspectRatio_5_3, Usual},
                                                  {AspectRatio_16_9, Usual},
                                                  {AspectRatio_18_9, Usual},
                                                  {AspectRatio_19_9, Usual}});
}

void ChatPanel::OnMessageReceived() {
    // The whole text is set anew with each message. Once the session has ended, the last text
    // stays.
    if (const ChatManager* chat = Chat()) _chatText->SetText(chat->GetMessages(ShownLines));
    _scrollRect->SetVerticalPosition(0);
}

// --- Emojis

void ChatPanel::InitEmojiBar() {
    const auto pictures = Engine::Assets::Load<Engine::Atlas>("Emoji/EmojiOne");
    // The buttons are made once, in OnCreate, and opening the panel merely shows or hides their
    // holder.
    for (const auto& [picture, shortcut] : EmojiAssets::Load().ToResourceShortcutDictionary()) {
        const auto button = Engine::Instantiate(_emojiButtonTemplate, &_emojiButtonHolder->GetTransform());
        button->Init(shortcut, pictures->Find(picture));
        button->EmojiButtonPressed.Add(this, &ChatPanel::OnEmojiButtonPressed);
    }
}

void ChatPanel::OnEmojiButtonPressed(const std::string& shortcut) {
    // The blanks keep the shortcut apart from neighbouring words; those left at the ends are
    // trimmed on sending. Appending leaves an address at the start intact.
    _inputField->SetText(_inputField->GetText() + " " + shortcut + " ");
    _inputField->Activate();
}

// --- Players

// Who writes to himself is the only one to read it.
void ChatPanel::AddPlayerToggle(int64_t id, const SpectatorData& data) {
    if (id == OwnNumber()) return;
    FreeToggle().Init(id, data);
    ShowHint();
}

ChatPlayerToggle& ChatPanel::FreeToggle() {
    // An inactive toggle is reused before a new one is made, so the list grows only to the largest
    // number of players shown at once. The event is connected at creation and not at reuse, or one
    // tap would be reported several times.
    for (const auto& toggle : _playerToggles)
        if (!toggle->GetObject().ActiveSelf()) return *toggle;
    const auto toggle = Engine::Instantiate(_chatPlayerToggleTemplate, &_grid->GetTransform());
    toggle->PlayerSelected.Add(this, &ChatPanel::OnPlayerSelected);
    toggle->SetToggleGroup(_toggleGroup.Get());
    return *_playerToggles.emplace_back(toggle);
}

void ChatPanel::RemovePlayerToggle(int64_t id) {
    ChatPlayerToggle* toggle = ToggleOf(id);
    if (!toggle) return;
    toggle->Disable();
    // The pool's order in the grid follows arrival: when A leaves A, B, C, its toggle moves behind
    // C, and the next player to take it appears last rather than first.
    toggle->GetTransform().SetAsLastSibling();
    ShowHint();
}

void ChatPanel::RenamePlayerToggle(int64_t id, const std::string& nickName) {
    if (ChatPlayerToggle* toggle = ToggleOf(id)) toggle->Rename(nickName);
}

ChatPlayerToggle* ChatPanel::ToggleOf(int64_t id) const {
    // Free toggles carry the id 0, so 0 must not be looked up here: it would find one of them.
    const auto found = std::ranges::find_if(_playerToggles, [&](const auto& one) { return one->PlayerId() == id; });
    return found == _playerToggles.end() ? nullptr : found->Get();
}

void ChatPanel::OnPlayerSelected(int64_t id, bool on) {
    if (on) {
        _selectedPlayer = ToggleOf(id);
        _inputField->SetText(Address());
        _inputField->Activate();
    } else if (_selectedPlayer && _selectedPlayer->PlayerId() == id) {
        _selectedPlayer = nullptr;
        _inputField->SetText("");
    }
}

void ChatPanel::ShowHint() {
    // Free toggles are in the list too, so its size says nothing; an id other than 0 shows that
    // somebody else is here.
    const bool isAlone = std::ranges::none_of(_playerToggles, [](const auto& one) { return one->PlayerId() != 0; });
    _hint->SetText(Localized(isAlone ? UIElement::ChatAlone : UIElement::ChatHint));
}

// --- Sending

std::string ChatPanel::Address() const {
    return _selectedPlayer ? _selectedPlayer->Nickname() + ":" : "";
}

void ChatPanel::SendMessage() {
    _inputField->Activate();
    std::string text = _inputField->GetText();
    // With "Bob" selected, "Bob: hi" becomes " hi" and is trimmed to "hi". With nobody selected
    // the address is empty and nothing is erased. The selection decides who gets the line, so it
    // stays private even if the player deleted the address.
    if (text.starts_with(Address())) text.erase(0, Address().size());
    const std::string message = Trimmed(text);
    if (message.empty()) return;

    const bool isPrivate = bool(_selectedPlayer);
    if (!Rules::IsShared(*IServiceLocator::Current().GameData()))
        SendToServer(message);
    else if (!SendToPeers(message))
        return;
    GameAnalyticsController& analytics = GameAnalyticsController::Instance();
    // The flag is set by the first line sent, so SendChatUsed goes out once in the panel object's
    // life, however often it is opened.
    if (!std::exchange(_analyticSend, true)) analytics.SendChatUsed();
    analytics.SendChatMessage(isPrivate);
    // The address is put back, so the next line goes to the same player.
    _inputField->SetText(Address());
    _inputField->Activate();
}

bool ChatPanel::SendToPeers(const std::string& message) const {
    const IServiceLocator& locator = IServiceLocator::Current();
    std::string recipient;
    if (_selectedPlayer) {
        // The toggles know players by number, but a message needs the network id. Each id is
        // converted the same way and compared, and the first match is taken.
        for (const INetworkPlayer* player : locator.Network()->PlayerManager()->GetPlayers()) {
            int64_t id = 0;
            Helper::CodePlayerId(player->PlayerId(), id);
            if (recipient.empty() && id == _selectedPlayer->PlayerId()) recipient = player->PlayerId();
        }
        // An empty recipient is what a line for everybody is sent with. A private line must
        // therefore stop here, or it would go out to all.
        if (recipient.empty()) return false;
    }
    Peer2PeerManager& session = *locator.Network()->Peer2PeerManager();
    // The host and the guests send through different callbacks, chosen here behind their common
    // base.
    GlobalCallbacks& others =
        Rules::IsHost(*locator.GameData()) ? static_cast<GlobalCallbacks&>(session.ServerRpc()) : session.ClientRpc();
    others.SendChatMessage(message, Peer2Peer::MessageType::Player, recipient);
    // What is for one player doesn't come back.
    if (_selectedPlayer && Chat()) Chat()->HandleMessage(OwnNumber(), _selectedPlayer->PlayerId(), true, message);
    return true;
}

void ChatPanel::SendToServer(const std::string& message) const {
    // Everybody's -1 goes along with a false private flag; a selected player's number goes with a
    // true one.
    if (BaseMultiplayerModeManager* mode = IServiceLocator::Current().Network()->MultiplayerManager())
        mode->SendChatMessage(bool(_selectedPlayer), _selectedPlayer ? _selectedPlayer->PlayerId() : Everybody,
                              message);
}

}  // namespace Vantor::Cubora
