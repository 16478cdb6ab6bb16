#pragma once
#include <algorithm>
#include <random>

#include "common/Utils.h"
#include "entities/ai/IDropManager.h"
#include "items/DropableItem.h"
#include "network/p2p/NetworkPlayerProxy.h"
#include "network/p2p/Peer2PeerManager.h"
#include "network/transport/RelayNetwork.h"
#include "player/building/IBuildManager.h"
#include "support/SharedTime.h"
#include "support/TogetherTest.h"
#include "together/CutLine.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/UIManager.h"
#include "world/blocks/Block.h"
#include "world/blocks/BlockSet.h"
#include "world/storage/AABBRaycastResult.h"

namespace Vantor::Cubora {

// This game's world is open to the others, who come in by its room's id. OpenWorldsTest does it by clicks.
class HostedWorld : public TogetherTest {
protected:
    using TogetherTest::TogetherTest;

    static Peer2PeerManager& Session() { return *Locator().Network()->Peer2PeerManager(); }
    static void Open() {
        ASSERT_TRUE(Session().StartServer(false));
        Until([] { return RelayNetwork::ConnectionId() != 0; });
    }
    // The same through the relay for all, of that port.
    static void OpenThrough(int relay) {
        RelayNetwork::SetNetworkSettings({.Host = "127.0.0.1", .Port = relay});
        ASSERT_TRUE(Session().StartServer(true));
        Until([] { return RelayNetwork::ConnectionId() != 0; });
    }
    // By the relay of this port.
    static void Enter(std::string room, int port) {
        RelayNetwork::Peer().SetLocalHost("127.0.0.1", port);
        Session().StartClient(room, false);
        AwaitLand();
    }
    static void AwaitLand() {
        Until([] { return Locator().GameInjected() && World().IsWorldBuilded() && MissingChunks() == 0; });
        Until([] { return !UIManager::Instance().LoadingScreenPanel().IsOpen(); });
    }
    static int PlayersHere() { return Locator().Network()->PlayerManager()->Count(); }

    Companion& InviteGuest(const std::string& name, int port = SharedTime::Ports().Relay) {
        Companion& guest = Invite(name);
        guest.Do([](std::string room, int relay) { Enter(room, relay); }, Session().RoomId(), port);
        return guest;
    }
    // Three, at the same time; the first may have a line of her own.
    void InviteAll(int firstPort = SharedTime::Ports().Relay, int port = SharedTime::Ports().Relay) {
        InviteAll(std::array{firstPort, port, port});
    }
    void InviteAll(std::array<int, 3> ports) {
        for (const char* name : {"Ann", "Ben", "Eve"}) _guests.push_back(&Invite(name));
        for (size_t i = 0; i < ports.size(); i++)
            _guests[i]->Begin([](std::string room, int relay) { Enter(room, relay); }, Session().RoomId(), ports[i]);
        for (Companion* guest : _guests) guest->Finish();
    }

    // --- Lines that take time, as those of friends elsewhere do

    // Either way, in seconds of play.
    CutLine& AddLine(double delay, int relay = SharedTime::Ports().Relay) {
        return *_lines.emplace_back(std::make_unique<CutLine>(relay, delay));
    }
    // Another each time, as luck has it.
    double SomeDelay() { return std::uniform_real_distribution(0.0, 0.15)(_delays); }
    // Three, each over a line of his own.
    void InviteAllFromAfar() {
        std::array<int, 3> ports;
        for (int& port : ports) port = AddLine(SomeDelay()).Port();
        InviteAll(ports);
        AwaitEachOther();
    }
    // Who builds asks where everybody stands.
    void AwaitEachOther() {
        const auto await = [](size_t count) {
            Until([count] {
                const auto players = Session().GetPlayers();
                return players.size() == count &&
                       std::ranges::all_of(players, [](const auto* one) { return one->Player(); });
            });
        };
        for (Companion* guest : _guests) guest->Begin(await, _guests.size() + 1);
        await(_guests.size() + 1);
        for (Companion* guest : _guests) guest->Finish();
    }

    // --- Deeds, wherever the player stands

    static ItemId BlockAt(Vector3i cell) { return World().GetBlockData(cell).ItemId(); }
    static void Dig(Vector3i cell) { Locator().GeneralBuildManager()->Dig(cell, &Player(), false); }
    static void Use(Vector3i cell) {
        BlockOf(World().GetBlockData(cell)).Use(&Player(), cell, Engine::Vector3::Up, Locator());
    }
    // One of the stack, on that ground, or on another side of it.
    static bool Build(const std::shared_ptr<Item>& stack, Vector3i ground,
                      Engine::Vector3 look = Engine::Vector3::Forward, Engine::Vector3 side = Engine::Vector3::Up) {
        const AABBRaycastResult hit{.SurroundingBlock = {ground, World().GetBlockData(ground), true, false},
                                    .Normal = side,
                                    .Point = Utils::ToV3(ground) + side * 0.5f,
                                    .Distance = 1};
        const BuildRequest request{.Hit = hit,
                                   .Player = Player(),
                                   .LookDirection = look,
                                   .ItemId = stack->ItemId,
                                   .IsBlock = stack->IsBlock,
                                   .Item = stack};
        return Locator().GeneralBuildManager()->Build(request).Success;
    }

    // What this player has: in the backpack and on the ground.
    static int CountOf(ItemId id) {
        int count = Owned(id);
        for (const auto& lying : Locator().DropManager()->Items())
            if (lying->ItemId == id) count += lying->StackCount();
        return count;
    }

    std::vector<Companion*> _guests;
    std::vector<std::unique_ptr<CutLine>> _lines;

private:
    std::minstd_rand _delays{unsigned(Luck())};
};

}  // namespace Vantor::Cubora
