#pragma once
#include <deque>
#include <map>
#include <string>

#include "engine/core/Event.h"
#include "network/minigames/SpectatorData.h"

namespace Vantor::Cubora {

class INetworkPlayer;
class IServiceLocator;

// What was said in a world with several players, and who may be talked to. The network container has one while such a
// world, or the session in it, lasts. Main thread.
class ChatManager : public Engine::Subscriber {
public:
    static constexpr size_t MAX_MESSAGE_COUNT = 100, MaxMessageLength = 100, MaxNameLength = 30;

    explicit ChatManager(IServiceLocator* container);

    // By the number that stands for their id.
    const std::map<int64_t, SpectatorData>& Players() const { return _players; }
    Engine::Event<int64_t, const SpectatorData&> PlayerAdded;
    Engine::Event<int64_t> PlayerRemoved;
    Engine::Event<int64_t, const std::string&> PlayerRenamed;
    Engine::Event<> MessageReceived;

    // What a player said; nothing of strangers.
    void HandleMessage(int64_t sender, int64_t receiver, bool isPrivate, const std::string& message);
    // What was said before this player came.
    void HandleMessage(const std::string& nickname, const std::string& message);
    // From the host or the server.
    void HandleMessage(const std::string& message);
    // The latest lines, as rich text.
    std::string GetMessages(int count) const;

private:
    void FollowPlayers();
    void FollowMode();
    void OnPlayerAdded(INetworkPlayer* player);
    void OnPlayerRemoved(INetworkPlayer* player);
    bool Enlist(INetworkPlayer& player);
    void OnNicknameChanged(INetworkPlayer* player);
    void OnPlayerConnected(int64_t id, const SpectatorData& data);
    void OnPlayerDisconnected(int64_t id);
    void OnPlayerRenamed(int64_t id, const std::string& nickname);
    void Announce(const INetworkPlayer& player, const std::string& what) const;
    void AddMessage(std::string line);

    IServiceLocator* const _container;
    const std::string _serverChat;  // the name that the host's lines bear
    std::map<int64_t, SpectatorData> _players;
    std::deque<std::string> _messages;  // the oldest first
};

}  // namespace Vantor::Cubora
