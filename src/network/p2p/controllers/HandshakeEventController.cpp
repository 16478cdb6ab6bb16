#include "network/p2p/controllers/HandshakeEventController.h"

#include <array>

#include "common/Utils.h"
#include "common/Vector3Extension.h"
#include "frame/DebugVantor.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "network/PlayerCodes.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/NetworkPlayerProxy.h"
#include "network/p2p/Peer2PeerManager.h"
#include "network/p2p/ServerCallbacks.h"
#include "network/p2p/controllers/ChunkEventController.h"
#include "network/p2p/controllers/GameDataEventController.h"
#include "player/IClientPlayerController.h"
#include "shared/types/PlayerData.h"
#include "world/storage/Standing.h"

namespace Vantor::Cubora {

namespace {

// In a new world the host still stands where the guest arrives, and they would look for each other from one place.
void SetBeforeHost(PlayerData& guest) {
    constexpr int Near = 2, Apart = 3;
    constexpr std::array<float, 8> Turns{0, 30, -30, 60, -60, 90, -90, 180};
    IServiceLocator& locator = IServiceLocator::Current();
    const auto host = locator.LocalPlayer();
    if (!host || host->PlayerData()->DimensionType != guest.DimensionType) return;
    const Vector3i from = host->CurrentPosWorld();
    if ((Utils::ToV3(from) - Utils::ToV3(guest.SpawnPosition)).Length() > Near) return;
    const Engine::Vector3 ahead = (host->TrForward() * Engine::Vector3(1, 0, 1)).Normalised();
    for (const float turn : Turns) {
        const Engine::Vector3 way = Engine::Quat::Euler(0, turn, 0) * ahead;
        if (!Standing::IsOpen(locator, from + RoundToV3i(way * (Apart / 2.0f)) + Vector3i::Up)) continue;
        for (const int step : {0, 1, -1}) {
            const Vector3i feet = from + RoundToV3i(way * float(Apart)) + Vector3i::Up * step;
            if (!Standing::IsPossible(locator, feet)) continue;
            guest.SpawnPosition = feet;
            guest.PlayerRotation.x = Engine::Quat::LookRotation(-way).EulerAngles().y;
            return;
        }
    }
}

}  // namespace

void HandshakeEventController::Send() {
    IServiceLocator& locator = IServiceLocator::Current();
    auto handshake = HandshakeEvent::Create(GlobalTargets::OnlyServer);
    handshake.UserId = locator.Network()->UserId();
    handshake.Performance = locator.GameSettings()->GetPerformance();
    handshake.Send();
}

void HandshakeEventController::OnEvent(const HandshakeEvent& event) {
    IServiceLocator& locator = IServiceLocator::Current();
    int64_t sender = 0;
    const bool isHimself = Helper::CodePlayerId(event.UserId, sender) && sender == event.RaisedBy;
    if (!isHimself || event.UserId == locator.Network()->UserId())
        return DebugVantor::LogError("A handshake names somebody else");
    if (!_greetings.Admits(sender)) return;
    auto& session = Engine::Need(locator.Network()->Peer2PeerManager());
    const auto former = session.Find(event.UserId);
    const bool isNewcomer = AddClientPlayer(event.UserId) || (former && former->IsNewcomer);
    const auto guest = session.CreateClientPlayer(event.UserId);
    guest->Performance = event.Performance;
    guest->IsNewcomer = isNewcomer;
    session.ServerRpc().Chunk().Forget(event.RaisedBy);
    if (!isNewcomer) session.ServerRpc().Chunk().NoteStayed(event.RaisedBy);
    session.ServerRpc().GameData().Send(event.RaisedBy);
    session.ServerRpc().SendUpdateGameSettings();  // who was away for a moment keeps his copy of the world
}

bool HandshakeEventController::AddClientPlayer(const std::string& playerId) {
    GameData& game = *IServiceLocator::Current().GameData();
    bool isNew = false;
    const auto record = game.GetPlayerData(playerId, isNew);
    if (!isNew) return false;
    record->SpawnPosition = record->RespawnPosition = game.WorldData.WorldSpawnPosition;
    SetBeforeHost(*record);
    return true;
}

}  // namespace Vantor::Cubora
