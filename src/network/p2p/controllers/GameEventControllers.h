#pragma once
#include "network/p2p/GlobalCallbacks.h"
#include "network/transport/RelayEvents.h"

// The smaller matters of a session, a controller each.
namespace Vantor::Cubora {

// Eternal day and difficulty are the host's.
class GameSettingsEventController : public Engine::Object, public IRelayMessageListener<GameSettingsChangeEvent> {
public:
    void Send();
    void OnEvent(const GameSettingsChangeEvent& event) override;
};

// So is the clock.
class SyncTimeEventController : public Engine::Object, public IRelayMessageListener<SyncTimeEvent> {
public:
    void Send(int64_t time);
    void OnEvent(const SyncTimeEvent& event) override;
};

class ChatEventController : public Engine::Object, public IRelayMessageListener<ChatMessageEvent> {
public:
    void Send(const std::string& message, Peer2Peer::MessageType type, const std::string& recipient);
    void OnEvent(const ChatMessageEvent& event) override;

private:
    static void ShowPlayerMessage(const ChatMessageEvent& event);
};

// A blow that another device's game dealt to this player.
class HitPlayerEventController : public Engine::Object, public IRelayMessageListener<HitPlayerEvent> {
public:
    void OnEvent(const HitPlayerEvent& event) override;
};

// A commercial break, announced by the host and shown to all at once.
class ShowAdEventController : public Engine::Object, public IRelayMessageListener<ShowAdEvent> {
public:
    void Send(int delay);
    void OnEvent(const ShowAdEvent& event) override;
};

}  // namespace Vantor::Cubora
