/*
 * Announces the world being played to the local network and keeps a timed list of the worlds that
 * other hosts announce. OnUpdate drives both halves about once a second: it compares the current
 * world's text with the one being repeated, and drops worlds that have fallen silent. Incoming
 * texts pass from Hear to UpdateMessage, which files them in _worlds and raises LanWorldsUpdated.
 * Announcing and listening start and stop independently of each other.
 */
#include "network/p2p/lan/LanWorldsController.h"

#include "common/PathHelper.h"
#include "engine/core/Engine.h"
#include "engine/core/Scenes.h"
#include "frame/DebugVantor.h"
#include "frame/records/Constants.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "network/p2p/INetworkContainer.h"
#include "network/webapi/UserData.h"
#include "player/IClientPlayerController.h"
#include "shared/types/PlayerData.h"

namespace Vantor::Cubora {

namespace {

constexpr double SecondsBetweenChecks = 1;
constexpr size_t MostWorlds = 200;

}  // namespace

LanWorldsController& LanWorldsController::Instance() {
    if (auto found = Engine::Scenes::FindFirst<LanWorldsController>()) return *found;
    return *Engine::SceneObject::Create("EngineBroadcast")->AddComponent<LanWorldsController>();
}

void LanWorldsController::OnCreate() {
    GetObject().KeepAcrossScenes();
    _client.received.Add(this, &LanWorldsController::Hear);
}

void LanWorldsController::OnUpdate() {
    // _nextCheck starts at 0, so the first update checks at once. With a Timeout of 10 and now at
    // 100, worlds last heard before 90 go, while one heard at exactly 90 stays.
    const double now = Engine::Clock::Stopwatch();
    if (now < _nextCheck) return;
    _nextCheck = now + SecondsBetweenChecks;
    if (_announces) Announce();
    Forget(now - Timeout);
}

// --- The world being played.

void LanWorldsController::StartMulticast() {
    _announces = true;
    Announce();
}

void LanWorldsController::StopMulticast() {
    _announces = false;
    // Without this, starting again with the same world would find its text unchanged in Announce
    // and leave both servers stopped.
    _announcement.clear();
    _server.Stop();
    _groupServer.Stop();
}

void LanWorldsController::Announce() {
    const auto world = GetCurrentWorld();
    std::string text = world ? world->Announcement() : "";
    // Covers two cases: the world is unchanged and the servers go on repeating it, or there was no
    // world before and there is still none. A change restarts both servers with the new text.
    if (text == _announcement) return;
    _announcement = std::move(text);
    _server.Stop();
    _groupServer.Stop();
    if (!world) return;
    // Half of the timeout, 5 of 10 seconds by default, leaves a repeat room to come late before
    // listeners drop the world.
    _server.StartServer(_announcement, Timeout / 2);
    _groupServer.StartServer(world->GroupAnnouncement(), Timeout / 2);
}

std::optional<LanWorldData> LanWorldsController::GetCurrentWorld() const {
    const IServiceLocator* locator = IServiceLocator::Instance();
    // The game's data and the local player are read only once a game is injected, so this has to
    // stay the first test.
    if (!locator || !locator->GameInjected()) return std::nullopt;
    const auto game = locator->GameData();
    if (!Rules::IsHost(*game) || game->Peer2PeerId.empty()) return std::nullopt;
    if (game->WorldData.GameType == GameType::Survival) return std::nullopt;
    if (locator->LocalPlayer()->PlayerData()->DimensionType != DimensionType::Upper) return std::nullopt;

    // HeardFrom stays empty and WorldStatus and Provider keep their defaults. The protocol version
    // goes along because UpdateMessage ignores hosts with another one.
    return LanWorldData{.WorldId = game->Peer2PeerId,
                        .WorldName = PathHelper::GetPureName(game->WorldData.WorldName),
                        .GameType = game->WorldData.GameType,
                        .WorldType = game->WorldData.WorldType,
                        .Owner = {UserData::Instance().NickName(), locator->Network()->UserId()},
                        .ProtocolVersion = Constants::ProtocolVersion,
                        .Host = Engine::LanBroadcast::OwnAddress()};
}

// --- Those of others.

void LanWorldsController::StartListening() {
    if (!_client.Running()) _client.StartClient();
}

void LanWorldsController::StopListening() {
    _client.Stop();
    // Raises no Delete for the worlds dropped here; whoever shows them has to clear its own list.
    _worlds.clear();
}

void LanWorldsController::Hear(const std::string& from, const std::string& text) {
    // A text that is delivered after StopListening must not fill the emptied list again.
    if (!_client.Running()) return;
    try {
        LanWorldData world = LanWorldData::FromAnnouncement(text);
        world.HeardFrom = from;
        UpdateMessage(std::move(world));
    } catch (const std::exception& error) {
        DebugVantor::LogWarning(std::string("The local network says something else than a world: ") + error.what());
    }
}

void LanWorldsController::UpdateMessage(LanWorldData world) {
    const std::string& owner = world.Owner.PublicKey;
    // Our own announcement can come back to us, and is recognised by the owner's key. The
    // reference points into world, so it must not be read after the move below.
    if (owner.empty() || owner == IServiceLocator::Current().Network()->UserId()) return;
    if (world.ProtocolVersion != Constants::ProtocolVersion) return;
    std::string id = world.WorldId;
    const auto sameId = _worlds.find(id);
    // Somebody plays a copy of the other's folder.
    if (sameId != _worlds.end() && sameId->second.World.Owner.PublicKey != owner) id += owner;
    const bool isKnown = _worlds.contains(id);
    // A full list turns away new worlds only; known ones are still refreshed, or they would time
    // out.
    if (!isKnown && _worlds.size() >= MostWorlds) return;
    _worlds[id] = {std::move(world), Engine::Clock::Stopwatch()};
    LanWorldsUpdated.Raise(id, isKnown ? UpdateState::Update : UpdateState::Add);
}

void LanWorldsController::Forget(double heardBefore) {
    std::vector<std::string> gone;
    std::erase_if(_worlds, [&](const auto& each) {
        if (each.second.HeardAt >= heardBefore) return false;
        gone.push_back(each.first);
        return true;
    });
    // Raised after the erasing, so handlers find the worlds already gone and don't run while the
    // map is being walked.
    for (const std::string& id : gone) LanWorldsUpdated.Raise(id, UpdateState::Delete);
}

std::vector<LanWorldData> LanWorldsController::GetAllWorlds() const {
    std::vector<LanWorldData> worlds;
    for (const auto& [id, found] : _worlds) worlds.push_back(found.World);
    return worlds;
}

std::optional<LanWorldData> LanWorldsController::GetWorld(const std::string& worldId) const {
    const auto found = _worlds.find(worldId);
    if (found == _worlds.end()) return std::nullopt;
    return found->second.World;
}

}  // namespace Vantor::Cubora
