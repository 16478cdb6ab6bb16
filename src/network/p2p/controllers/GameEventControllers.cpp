#include "network/p2p/controllers/GameEventControllers.h"

#include <fmt/format.h>

#include "frame/events/IEngineEvents.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "network/PlayerCodes.h"
#include "network/chat/ChatManager.h"
#include "network/p2p/Blow.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "network/p2p/NetworkPlayerProxy.h"
#include "network/p2p/Peer2PeerManager.h"
#include "network/p2p/ServerCallbacks.h"
#include "network/transport/KnownValue.h"
#include "network/transport/RelayNetwork.h"
#include "player/IClientPlayerController.h"
#include "player/avatar/PlayerMob.h"
#include "player/avatar/remote/DummyPlayerController.h"
#include "services/AdvertisingController.h"

namespace Vantor::Cubora {

using Peer2Peer::MessageType;

// --- Settings and clock

void GameSettingsEventController::Send() {
    const auto settings = IServiceLocator::Current().GameSettings();
    auto event = GameSettingsChangeEvent::Create(GlobalTargets::AllClients, ReliabilityModes::Unreliable);
    event.AlwaysDay = settings->AlwaysDay();
    event.Difficulty = settings->Difficulty();
    event.Send();
}
void GameSettingsEventController::OnEvent(const GameSettingsChangeEvent& event) {
    IServiceLocator& locator = IServiceLocator::Current();
    // Until the host's world is here, the settings are this player's own.
    if (!locator.GameData()->IsPeer2PeerClient) return;
    if (locator.World())
        locator.GameSettings()->SetAlwaysDay(event.AlwaysDay);
    else
        locator.GameData()->WorldData.AlwaysDay = event.AlwaysDay;
    locator.GameSettings()->SetDifficulty(event.Difficulty);
}

void SyncTimeEventController::Send(int64_t time) {
    if (!RelayNetwork::IsConnected()) return;
    auto event = SyncTimeEvent::Create(GlobalTargets::AllClients, ReliabilityModes::Unreliable);
    event.Time = time;
    event.Send();
}
void SyncTimeEventController::OnEvent(const SyncTimeEvent& event) {
    if (event.Time < 0) throw FormatError("A time before the world began");
    if (const auto events = IServiceLocator::Current().EngineEvents()) events->SetServerTime(event.Time);
}

// --- Chat

void ChatEventController::Send(const std::string& message, MessageType type, const std::string& recipient) {
    auto event = ChatMessageEvent::Create(GlobalTargets::Everyone, ReliabilityModes::Unreliable);
    event.Message = message;
    event.MessageType = static_cast<int32_t>(type);
    event.Sender = IServiceLocator::Current().Network()->UserId();
    event.Recipient = recipient;
    Helper::CodePlayerId(recipient, event.Receiver);  // nobody else reads it
    event.Send();
}

void ChatEventController::OnEvent(const ChatMessageEvent& event) {
    const auto network = IServiceLocator::Current().Network();
    if (!event.Recipient.empty() && event.Recipient != network->UserId()) return;
    if (KnownValue<MessageType>(event.MessageType) == MessageType::Player) return ShowPlayerMessage(event);
    const bool isFromHost = RelayNetwork::IsHost(event.RaisedBy);
    ChatManager* chat = network->ChatManager();
    if (isFromHost && chat) chat->HandleMessage(event.Message);
}

// Who says it is who sent it, whatever the line claims.
void ChatEventController::ShowPlayerMessage(const ChatMessageEvent& event) {
    const auto network = IServiceLocator::Current().Network();
    int64_t recipient = 0;
    Helper::CodePlayerId(event.Recipient, recipient);
    if (ChatManager* chat = network->ChatManager())
        chat->HandleMessage(event.RaisedBy, recipient, !event.Recipient.empty(), event.Message);
    INetworkPlayer* sender = network->PlayerManager()->GetPlayer(Helper::DecodePlayerId(event.RaisedBy));
    if (auto* avatar = dynamic_cast<DummyPlayerController*>(sender)) avatar->ShowMessage(event.Message);
}

// --- Blows

void HitPlayerEventController::OnEvent(const HitPlayerEvent& event) {
    const auto sender = Peer2PeerManager::Current().Find(Helper::DecodePlayerId(event.RaisedBy));
    if (!sender || !sender->IsAttached()) return;  // nobody strikes unseen
    const Blow blow(event.Damage, event.Direction);
    if (const auto player = IServiceLocator::Current().LocalPlayer())
        player->PlayerMob().ProduceImpact(blow.Damage, blow.Direction, nullptr, event.DamageType, nullptr);
}

// --- Commercial breaks

void ShowAdEventController::Send(int delay) {
    auto event = ShowAdEvent::Create(GlobalTargets::Everyone);
    event.Delay = delay;
    event.Send();
}

void ShowAdEventController::OnEvent(const ShowAdEvent& event) {
    constexpr int LongestNotice = 60;
    IServiceLocator& locator = IServiceLocator::Current();
    if (event.Delay < 0 || event.Delay > LongestNotice) return;
    if (locator.GameData()->IsPeer2PeerServer) {
        const std::string notice = event.Delay ? fmt::format("Ads in {0} seconds", event.Delay) : "Ads started...";
        Engine::Need(locator.Network()->Peer2PeerManager()).ServerRpc().SendChatMessage(notice, MessageType::System);
    }
    if (event.Delay == 0) AdvertisingController::Instance().ShowWithTimeCheckInterstitial(true);
}

}  // namespace Vantor::Cubora
