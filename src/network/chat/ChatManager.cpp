/*
 * Keeps the list of people in the chat and the last lines said, and raises events when either
 * changes. Players and spectators arrive by different events but end up in one map under their
 * number, which is also how a message finds its author's name. The three HandleMessage forms cover
 * a known sender, a bare nickname and the server; each builds a coloured line and passes it to
 * AddMessage.
 */
#include "network/chat/ChatManager.h"

#include <fmt/format.h>

#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/Localized.h"
#include "frame/texts/UIElement.h"
#include "network/PlayerCodes.h"
#include "network/chat/EmojiAssets.h"
#include "network/chat/ForeignText.h"
#include "network/minigames/BaseMultiplayerModeManager.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "network/p2p/Peer2PeerManager.h"
#include "network/p2p/ServerCallbacks.h"
#include "player/IClientPlayerController.h"

namespace Vantor::Cubora {

namespace {

constexpr const char *PublicColour = "yellow", *PrivateColour = "#FF00FF", *ServerColour = "red";

// A host says these in English; each device shows them in its own language.
constexpr std::pair<std::string_view, UIElement> Notices[] = {
    {" connected", UIElement::PlayerJoinedText},
    {" disconnected", UIElement::PlayerLeftText},
};

// Stays 0 when the id is not a valid code.
int64_t NumberOf(const INetworkPlayer& player) {
    int64_t id = 0;
    Helper::CodePlayerId(player.PlayerId(), id);
    return id;
}

// "Ann connected" becomes the localized text with "Ann" put in. The space that begins each ending
// keeps " connected" from matching "disconnected". Other notices pass unchanged.
std::string Translated(const std::string& notice) {
    for (const auto& [ending, text] : Notices)
        if (notice.ends_with(ending)) return Localized(text, notice.substr(0, notice.size() - ending.size()));
    return notice;
}

}  // namespace

ChatManager::ChatManager(IServiceLocator* container)
    : _container(container), _serverChat(Localized(UIElement::ServerChat)) {
    FollowPlayers();
    FollowMode();
}

// --- Who may be talked to

void ChatManager::FollowPlayers() {
    IPlayerManager& players = Engine::Need(_container->Network()->PlayerManager());
    // Those already here are enlisted directly and not through OnPlayerAdded, so nobody announces
    // them as newly connected.
    for (INetworkPlayer* player : players.GetPlayers()) Enlist(*player);
    players.OnPlayerAdded.Add(this, &ChatManager::OnPlayerAdded);
    players.OnPlayerRemoved.Add(this, &ChatManager::OnPlayerRemoved);
}

void ChatManager::FollowMode() {
    BaseMultiplayerModeManager* mode = _container->Network()->MultiplayerManager();
    // Without a mode there are no spectators to follow.
    if (!mode) return;
    mode->SpectatorConnected.Add(this, &ChatManager::OnPlayerConnected);
    mode->SpectatorDisconnected.Add(this, &ChatManager::OnPlayerDisconnected);
    mode->SpectatorNameChanged.Add(this, &ChatManager::OnPlayerRenamed);
}

void ChatManager::OnPlayerAdded(INetworkPlayer* player) {
    if (Enlist(*player)) Announce(*player, " connected");
}

void ChatManager::OnPlayerRemoved(INetworkPlayer* player) {
    OnPlayerDisconnected(NumberOf(*player));
    player->NicknameChanged.Remove(this, &ChatManager::OnNicknameChanged);
    Announce(*player, " disconnected");
}

// False for one that is told of again.
bool ChatManager::Enlist(INetworkPlayer& player) {
    const int64_t id = NumberOf(player);
    // Checked before subscribing, so that a repeated player doesn't get a second nickname handler.
    if (_players.contains(id)) return false;
    player.NicknameChanged.Add(this, &ChatManager::OnNicknameChanged);
    OnPlayerConnected(id, {.NickName = player.Nickname(), .Gender = player.Gender, .Active = true, .IsPlayer = true});
    return true;
}

void ChatManager::OnNicknameChanged(INetworkPlayer* player) {
    OnPlayerRenamed(NumberOf(*player), player->Nickname());
}

void ChatManager::OnPlayerConnected(int64_t id, const SpectatorData& data) {
    // A number already in the map keeps its data and raises nothing.
    if (_players.emplace(id, data).second) PlayerAdded.Raise(id, data);
}

void ChatManager::OnPlayerDisconnected(int64_t id) {
    if (_players.erase(id) > 0) PlayerRemoved.Raise(id);
}

void ChatManager::OnPlayerRenamed(int64_t id, const std::string& nickname) {
    const auto player = _players.find(id);
    if (player == _players.end()) return;
    player->second.NickName = nickname;
    PlayerRenamed.Raise(id, nickname);
}

// Only the host sends, so a notice goes out once and not from every device. `what` has to match an
// ending in Notices to be translated.
void ChatManager::Announce(const INetworkPlayer& player, const std::string& what) const {
    if (!Rules::IsHost(*_container->GameData())) return;
    _container->Network()->Peer2PeerManager()->ServerRpc().SendChatMessage(player.Nickname() + what,
                                                                           Peer2Peer::MessageType::System);
}

// --- What was said

void ChatManager::HandleMessage(int64_t sender, int64_t receiver, bool isPrivate, const std::string& message) {
    const auto author = _players.find(sender);
    // Messages from a number not on the list are dropped, since there is no name to show.
    if (author == _players.end()) return;
    const auto local = _container->LocalPlayer();
    // Marks private messages addressed to this player with an arrow; one's own private messages to
    // others go without it.
    const bool isForMe = isPrivate && local && receiver == NumberOf(*local);
    AddMessage(fmt::format("<color={0}>{1}{2}:</color> {3}", isPrivate ? PrivateColour : PublicColour,
                           isForMe ? "->" : "", ForeignText(author->second.NickName, MaxNameLength),
                           ReplaceEmoji(ForeignText(message, MaxMessageLength))));
}

void ChatManager::HandleMessage(const std::string& nickname, const std::string& message) {
    AddMessage(fmt::format("<color={0}>{1}:</color> {2}", PublicColour, ForeignText(nickname, MaxNameLength),
                           ReplaceEmoji(ForeignText(message, MaxMessageLength))));
}

void ChatManager::HandleMessage(const std::string& message) {
    // Translated before the length is limited, because the ending must still be whole to be
    // recognised. Twice the usual length is allowed.
    AddMessage(fmt::format("<color={0}>{1}:</color> {2}", ServerColour, _serverChat,
                           ForeignText(Translated(message), 2 * MaxMessageLength)));
}

// The oldest line makes room once the limit is reached. The event comes last, so that a listener
// calling GetMessages already finds the new line.
void ChatManager::AddMessage(std::string line) {
    if (_messages.size() == MAX_MESSAGE_COUNT) _messages.pop_front();
    _messages.push_back(std::move(line));
    MessageReceived.Raise();
}

// The newest `count` lines, oldest first: 3 out of 5 start at index 2. A negative count gives
// none, and one too large gives them all.
std::string ChatManager::GetMessages(int count) const {
    const size_t shown = std::min(_messages.size(), static_cast<size_t>(std::max(count, 0)));
    std::string text;
    for (size_t i = _messages.size() - shown; i < _messages.size(); i++) text += _messages[i] + "\n";
    return text;
}

}  // namespace Vantor::Cubora
