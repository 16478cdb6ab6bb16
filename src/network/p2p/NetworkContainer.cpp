/*
 * Builds the network services of the game and decides how long the changeable ones live. The
 * player manager, the session manager and the benchmark stay for the container's life; the chat
 * and the mode manager come and go with signals. A chat is made either when a peer-to-peer session
 * starts or when the components of another multiplayer game are registered, and it goes when the
 * session stops or the game is ejected. The mode manager stays until the menu is injected.
 */
#include "network/p2p/NetworkContainer.h"

#include "frame/DebugVantor.h"
#include "frame/events/Signal.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "network/chat/ChatManager.h"
#include "network/minigames/BedWarsManager.h"
#include "network/minigames/EggWarsManager.h"
#include "network/minigames/SnowballFightManager.h"
#include "network/minigames/SpectatorsManager.h"
#include "network/p2p/Peer2PeerManager.h"
#include "network/p2p/PlayerManager.h"
#include "network/sharing/PregeneratedBlueprintsController.h"
#include "network/sharing/PregeneratedWorldsController.h"
#include "network/webapi/INetRoot.h"
#include "network/webapi/UserData.h"
#include "player/IClientPlayerController.h"
#include "services/GameAnalyticsController.h"
#include "tools/benchmark/BenchmarkController.h"
#include "world/persistence/ISaveManager.h"

namespace Vantor::Cubora {

// Runs in the initializer list, where _netRoot comes before the two members read from netRoot, so
// a missing root throws here and isn't dereferenced.
static INetRoot* Checked(INetRoot* netRoot) {
    if (netRoot) return netRoot;
    DebugVantor::LogError("NetRoot is not set!");
    throw std::runtime_error("NetRoot is not set!");
}

NetworkContainer::NetworkContainer(IServiceLocator* container, INetRoot* netRoot)
    : _container(container),
      _netRoot(Checked(netRoot)),
      _playerManager(std::make_unique<Cubora::PlayerManager>(container)),
      _peer2PeerManager(std::make_unique<Cubora::Peer2PeerManager>(container)),
      _pregeneratedWorlds(netRoot->PregeneratedWorlds()),
      _pregeneratedBlueprints(netRoot->PregeneratedBlueprints()) {
    _pregeneratedWorlds->Init(container);
    _pregeneratedBlueprints->Init(container);
    _benchmarkController = std::make_unique<Cubora::BenchmarkController>(container);
    // A session may begin and end in the middle of a game.
    _peer2PeerManager->Peer2PeerStarted.Add(this, [this] {
        // A chat that is there already is kept rather than replaced.
        if (!_chatManager) _chatManager = std::make_unique<Cubora::ChatManager>(_container);
    });
    _peer2PeerManager->Peer2PeerStoped.Add(this, [this] { _chatManager = nullptr; });
    container->EjectedGame().Subscribe(this, [this] { _chatManager = nullptr; });
    container->InjectedMenu().Subscribe(this, [this] { _multiplayerManager = nullptr; });
}

// Defined where the types held by unique_ptr are complete, as their deletion needs.
NetworkContainer::~NetworkContainer() = default;

std::string NetworkContainer::UserId() const {
    // An account that comes in mid-play counts from the next world on.
    const auto* player = _playerManager->GetLocalPlayer();
    return player ? player->PlayerId() : UserData::Instance().PlayerId();
}
bool NetworkContainer::IsRenderOff() const {
    return _netRoot->IsRenderOff();
}

void NetworkContainer::CreateWorld(GameData& gameData) {
    gameData.WorldData.SharedInfo.SharingType = SharedWorldSortType::None;
    // Saved before LoadGame leads into the game, with the sharing type already reset.
    _container->SaveManager()->SerializeWorld(gameData);
    GameAnalyticsController::Instance().SendWorldCreated(gameData);
    _container->LoadGame();
}

void NetworkContainer::RegisterMultiplayerComponents(MultiplayerType type, bool peer2peer) {
    // Such a session gets its chat from Peer2PeerStarted and has no mode manager.
    if (peer2peer) return;
    switch (type) {
        case MultiplayerType::Spectator: _multiplayerManager = std::make_unique<SpectatorsManager>(_container); break;
        case MultiplayerType::SnowballFight:
            _multiplayerManager = std::make_unique<SnowballFightManager>(_container);
            break;
        case MultiplayerType::EggWars: _multiplayerManager = std::make_unique<EggWarsManager>(_container); break;
        case MultiplayerType::BedWars: _multiplayerManager = std::make_unique<BedWarsManager>(_container); break;
        // No mode manager is made for other types; one that is there stays, and the chat below is
        // made all the same.
        default: break;
    }
    _chatManager = std::make_unique<Cubora::ChatManager>(_container);
}

}  // namespace Vantor::Cubora
