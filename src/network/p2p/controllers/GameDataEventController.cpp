#include "network/p2p/controllers/GameDataEventController.h"

#include "common/PathHelper.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Texture.h"
#include "frame/events/IEngineEvents.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "frame/tasks/TaskErrors.h"
#include "furniture/FurnitureSerializer.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "network/p2p/Peer2PeerManager.h"
#include "player/IClientPlayerController.h"
#include "shared/types/PlayerData.h"
#include "world/persistence/ISaveManager.h"
#include "world/persistence/WorldRecord.h"
#include "world/storage/DiffController.h"

namespace Vantor::Cubora {

static FurnitureSerializer FurnitureOf(const WorldData& world) {
    return FurnitureSerializer(PathHelper::GetFurnitureSavePath(world.WorldName, world.WorldId));
}

// --- The host

void GameDataEventController::Send(int64_t connectionId) {
    IServiceLocator& locator = IServiceLocator::Current();
    for (INetworkPlayer* player : locator.Network()->PlayerManager()->GetPlayers()) player->SavePlayer();
    auto event = GameDataEvent::Create(connectionId);
    GameData sent = *locator.GameData();
    sent.Diffs = std::make_shared<DiffController>();  // each column comes with its own
    event.Data = WorldRecord::Write(sent, locator);
    event.Difficulty = locator.GameSettings()->Difficulty();
    AddFurniture(event);
    event.Send();
}

void GameDataEventController::AddFurniture(GameDataEvent& event) {
    FurnitureSerializer furniture = FurnitureOf(IServiceLocator::Current().GameData()->WorldData);
    for (int id : furniture.LoadIds()) {
        event.FurnitureInfo.push_back(furniture.LoadInfo(id));
        auto& info = event.FurnitureInfo.back();
        event.FurnitureBlockData.push_back(info ? info->BlockDatas : std::vector<BlockData>());
        const auto icon = furniture.LoadIcon(id);
        event.FurnitureIcons.push_back(icon ? Engine::EncodePng(icon->Pixels()) : std::vector<uint8_t>());
    }
}

// --- A guest

void GameDataEventController::OnEvent(const GameDataEvent& event) {
    IServiceLocator& locator = IServiceLocator::Current();
    const bool isSound = LogErrorsOf([&] {
        if (locator.GameInjected()) return TakeBackThings(event.Data);
        if (!locator.MenuInjected()) return;  // on the way with what came before
        DeserializeGameData(event.Data);
        LogErrorsOf([&] { SetFurniture(event); });  // without it one can still play
    });
    if (!isSound) return Peer2PeerManager::Current().OnWorldUnreadable();
    locator.GameSettings()->SetDifficulty(event.Difficulty);
    Peer2PeerManager::Current().OnGameData();
}

// Only this once is anything of the host's world saved here: what is built lies in a folder that goes with the visit.
void GameDataEventController::DeserializeGameData(const std::vector<uint8_t>& record) {
    IServiceLocator& locator = IServiceLocator::Current();
    auto game = std::make_shared<Cubora::GameData>();
    const auto saves = locator.SaveManager();
    saves->DeserializeWorld(record, *game);
    game->Peer2PeerId = Peer2PeerManager::Current().RoomId();
    game->IsPeer2PeerClient = true;
    game->IsPeer2PeerEnabled = false;
    game->Blueprints.clear();                                 // they guide whoever planned them
    game->WorldData.IsNew = false;                            // its host settles it
    game->WorldData.MultiplayerType = MultiplayerType::None;  // some hosts write Peer2Peer, but no server decides here
    locator.SetGameData(game);
    saves->SetSaveSettings({.Player = true, .World = true, .Chunks = true});
    saves->SerializeWorld(*game);
    saves->SetSaveSettings({});
}

// The line was broken for a while. This player is still in his copy of the world, and goes on with what the host knows.
void GameDataEventController::TakeBackThings(const std::vector<uint8_t>& record) {
    IServiceLocator& locator = IServiceLocator::Current();
    Cubora::GameData hosts;
    locator.SaveManager()->DeserializeWorld(record, hosts);
    locator.EngineEvents()->SetServerTime(hosts.WorldData.Time);
    locator.EngineEvents()->SetTime(hosts.WorldData.Time);
    bool isNew = false;
    const auto own = hosts.GetPlayerData(locator.Network()->UserId(), isNew);
    if (!isNew) locator.LocalPlayer()->TakeBack(*own);
}

void GameDataEventController::SetFurniture(const GameDataEvent& event) {
    FurnitureSerializer furniture = FurnitureOf(IServiceLocator::Current().GameData()->WorldData);
    FurnitureSerializer::Ids ids;
    for (size_t i = 0; i < event.FurnitureInfo.size(); ++i) {
        if (!event.FurnitureInfo[i]) continue;
        FurnitureInfo info = *event.FurnitureInfo[i];
        info.BlockDatas = event.FurnitureBlockData[i];
        if (info.Id < 0 || info.Id > 255 || !LogErrorsOf([&] { furniture.Save(info); })) continue;
        ids.push_back(info.Id);
        if (const auto icon = IFurnitureSerializer::DecodeIcon(event.FurnitureIcons[i])) furniture.Save(info.Id, *icon);
    }
    furniture.Save(ids);
}

}  // namespace Vantor::Cubora
