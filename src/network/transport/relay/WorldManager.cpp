/*
 * Decides which room a player belongs to and lets that room do the sending. A hello finds or
 * creates the room; messages that come before it are deferred in the player, and leaving removes
 * him and perhaps the room. One lock covers the worlds, their rooms and the changing fields of the
 * players. The private `GetOrCreateWorld` and the methods of Room rely on its being held.
 */
#include "network/transport/relay/WorldManager.h"

#include <algorithm>

#include "shared/types/GlobalTargets.h"
#include "shared/util/Errors.h"

namespace Vantor::Cubora::Relay {

using namespace Orbweave;

namespace {

constexpr uint8_t NoWorldYet = 1;  // a response code
constexpr size_t LargestDeferred = 64 << 10;
constexpr std::ptrdiff_t KeptEmptyWorlds = 100;

}  // namespace

size_t WorldManager::ProcessHello(Player& player, const HelloMessage& hello) {
    std::lock_guard lock(_lock);
    // A connection is one player's for good.
    if (player.HasLeft || (player.HasSaidHello && hello.UserId != player.UserId)) return 0;
    player.HasSaidHello = true;
    player.UserId = hello.UserId;
    player.Version = hello.Version;

    // Who is already in a room stays there, even if his new hello names another world.
    Room* room = player.World ? player.World : GetOrCreateWorld(hello, player.MayHost);
    if (!room) {
        HelloMessage answer = hello;
        answer.Peer2PeerClientType = 1;
        answer.ResponseCode = NoWorldYet;
        return Outgoing(answer, player.Version).SendTo(player);
    }
    // The owner's user id alone doesn't make a host: the connection must be allowed to host as
    // well.
    if (room->Owner == hello.UserId && !player.MayHost) return 0;
    return room->AddPlayerToWorld(player, hello);
}

Room* WorldManager::GetOrCreateWorld(const HelloMessage& hello, bool mayHost) {
    Room::Key key{hello.MultiplayerType, hello.WorldId, hello.RoomId};
    for (const auto& world : _worlds)
        if (world->Id == key) return world.get();
    // A client of type 1 wants to join, never to create. Like one who may not host, he gets the
    // answer that there is no world yet.
    if (hello.Peer2PeerClientType == 1 || !mayHost) return nullptr;

    const auto isEmpty = [](const auto& world) { return world->IsEmpty(); };
    // Makes way for the new world by giving up the oldest empty one. Worlds with players in them
    // aren't counted and are never given up here.
    if (std::ranges::count_if(_worlds, isEmpty) >= KeptEmptyWorlds)
        _worlds.erase(std::ranges::find_if(_worlds, isEmpty));
    // Only Peer2Peer keeps the room id from the hello. For other types the members learn the new
    // one from the hello that the room sends back.
    if (key.MultiplayerType != MultiplayerType::Peer2Peer) key.RoomId = Guid::NewGuid();
    return _worlds.emplace_back(std::make_unique<Room>(key, hello.UserId)).get();
}

size_t WorldManager::TellToWorld(Player& player, Peer2PeerMessage message) {
    // `Targets` matters only without a single receiver. The exception reaches the connection,
    // which charges for a broken message.
    if (message.Receiver == 0 && message.Targets > static_cast<uint8_t>(GlobalTargets::Others))
        throw ArgumentError("No such targets: " + std::to_string(message.Targets));
    Outgoing outgoing(message, player.Version);  // takes its time, so the others needn't wait for it
    std::lock_guard lock(_lock);
    if (player.HasLeft) return 0;
    if (player.World) return player.World->Forward(player, std::move(outgoing));
    // Dropped messages count too. After 40 KiB, another 30 KiB go over the limit and are dropped,
    // and so is everything later, however small: what is kept has no gaps.
    player.DeferredSize += sizeof message + message.RawMessage.size();
    if (player.DeferredSize <= LargestDeferred) player.Deferred.push_back(std::move(message));
    return 0;
}

void WorldManager::Leave(Player& player) {
    std::lock_guard lock(_lock);
    // Set even without a room, so that a hello or message that arrives afterwards has no effect.
    player.HasLeft = true;
    Room* room = std::exchange(player.World, nullptr);
    if (!room) return;
    room->Remove(player);
    // Spectator worlds outlive their last player, so that the owner can return to them;
    // `KeptEmptyWorlds` bounds how many.
    if (room->IsEmpty() && room->Id.MultiplayerType != MultiplayerType::Spectator)
        std::erase_if(_worlds, [room](const auto& world) { return world.get() == room; });
}

WorldManager::Standing WorldManager::StandingOf(const Player& player) const {
    std::lock_guard lock(_lock);
    if (!player.World) return Standing::Outside;
    return player.World->Owner == player.UserId ? Standing::Host : Standing::Guest;
}

size_t WorldManager::UnsentTo(int64_t userId) const {
    std::lock_guard lock(_lock);
    size_t bytes = 0;
    // The same user id can be in several worlds through different connections, so these are added
    // up.
    for (const auto& world : _worlds)
        if (const Player* player = world->Find(userId)) bytes += player->Session->Unsent();
    return bytes;
}

}  // namespace Vantor::Cubora::Relay
