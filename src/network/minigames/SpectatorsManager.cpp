#include "network/minigames/SpectatorsManager.h"

#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "frame/texts/UIElement.h"
#include "network/minigames/PlayerReports.h"
#include "network/minigames/Spectator.h"
#include "player/ClientPlayerController.h"
#include "shared/messages/MinigameMessages.h"
#include "ui/menu/Menus.h"

namespace Vantor::Cubora {

SpectatorsManager::SpectatorsManager(IServiceLocator* container) : BaseMultiplayerModeManager(container) {}

UIElement SpectatorsManager::NicknameMessage() const {
    return UIElement::AboutNickNameMainMenu;
}

int SpectatorsManager::GetSendInterval(MultiplayerType) const {
    return 500;
}

void SpectatorsManager::HandleReconnect(bool withPause) {
    OnReconnect();
    Client().Reconnect(withPause);
}

void SpectatorsManager::Greet() {
    BaseMultiplayerModeManager::Greet();
    Send(InitSpectatorMessage());
    if (!ChatHistoryReceived) {
        ChatRequestMessage question;
        question.UserId = UserId();
        question.WorldId = WorldId;
        Send(question);
    }
}

void SpectatorsManager::Connect() {
    BaseMultiplayerModeManager::Connect();
    Reports().SendAllEquipment();
}

void SpectatorsManager::HandleReceivedMessage(MessageSource data) {
    if (TypeOf(data) == MessageType::EndGame) return GoToNextGame();
    BaseMultiplayerModeManager::HandleReceivedMessage(data);
    if (TypeOf(data) == MessageType::InitSpectator) {
        const int timeout = InitSpectatorMessage::Deserialize(data).ReconnectTimeoutInSec;
        if (timeout > 0) SilenceTimeout = static_cast<float>(timeout);
    } else if (TypeOf(data) == MessageType::RequestHello) {
        if (RequestHelloMessage::Deserialize(data).UserId == UserId()) Reports().SendAllEquipment();
    }
}

// The room of the game that was watched takes nobody any more.
void SpectatorsManager::GoToNextGame() {
    Menus::ShowPopUp(UIElement::WatchedGameEnded);
    HelloData.RoomId = Guid::Empty;
    SuggestReconnect(false);
}

int SpectatorsManager::NearbySpectatorsCount() const {
    switch (Container->GameSettings()->Performance()) {
        case DevicePerformance::ExtraLow:
        case DevicePerformance::Low: return 10;
        case DevicePerformance::Medium: return 20;
        case DevicePerformance::High: return 30;
    }
    return static_cast<int>(Spectators.size());
}

void SpectatorsManager::UpdateVisibleSpectators() {
    if (Container->GameData()->WorldData.LoadWholeWorld) return;
    const Vector3i own = Player->CurrentPosWorld();
    std::vector<std::pair<float, Spectator*>> nearest;
    for (const auto& [id, spectator] : Spectators)
        nearest.emplace_back(Vector3i::SqrDistance(spectator->VoxelPosition(), own), spectator);
    std::ranges::stable_sort(nearest, {}, [](const auto& each) { return each.first; });
    int left = NearbySpectatorsCount();
    for (const auto& [distance, spectator] : nearest) spectator->SetCanBeVisible(spectator->Chunk() && left-- > 0);
}

}  // namespace Vantor::Cubora
