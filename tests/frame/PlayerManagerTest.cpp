/*
 * Checks the list of players, which is keyed by id, and the signals it sends. Entering a world
 * announces those already listed and leaving it empties the list. Distances and the list of
 * players nearby take in only the dimension of the local player.
 */
#include "network/p2p/PlayerManager.h"

#include <gtest/gtest.h>

#include "shared/types/PlayerData.h"
#include "support/IdlePlayer.h"
#include "support/TestLocator.h"

using namespace Vantor::Cubora;

namespace {
struct Player : IdlePlayer {
    std::string id;
    Vector3i place;
    mutable Vantor::Orbweave::PlayerData record{0};
    explicit Player(std::string id) : id(std::move(id)) {}
    std::string PlayerId() const override { return id; }
    Vector3i CurrentPosWorld() const override { return place; }
    Vantor::Orbweave::PlayerData* PlayerData() const override { return &record; }
};
}  // namespace

TEST(PlayerManager, ListsOnePlayerAnIdAndTellsOfEach) {
    TestLocator locator;
    PlayerManager players(&locator);
    std::string heard;
    players.OnPlayerAdded.Add([&](INetworkPlayer* player) { heard += "+" + player->PlayerId(); });
    players.OnPlayerRemoved.Add([&](INetworkPlayer* player) { heard += "-" + player->PlayerId(); });

    Player anna("anna"), again("anna"), nameless("");
    players.AddPlayer(&anna);
    players.AddPlayer(&again);
    players.AddPlayer(&nameless);
    // Both annas are announced but only the first is listed, together with the nameless player,
    // who cannot be looked up by the empty id.
    EXPECT_EQ(players.Count(), 2);
    EXPECT_EQ(players.GetPlayer("anna"), &anna);
    EXPECT_EQ(players.GetPlayer(""), nullptr);
    // This object is not the one listed under its id, so nothing is removed and no signal is sent.
    players.RemovePlayer(&again);
    EXPECT_EQ(heard, "+anna+anna+");

    heard.clear();
    locator.InjectedGame().Fire();
    players.RemovePlayer("anna");
    locator.EjectedGame().Fire();
    EXPECT_EQ(heard, "+anna+-anna") << "leaving a world empties the list silently";
    EXPECT_EQ(players.Count(), 0);
}

TEST(PlayerManager, KnowsWhoIsNearestInTheLocalPlayersDimension) {
    TestLocator locator;
    PlayerManager players(&locator);
    EXPECT_EQ(players.DistanceToNearest({}), std::numeric_limits<float>::infinity());
    Player host("host"), near("near"), below("below");
    host.place = {100, 0, 0};
    near.place = {0, 3, 4};
    below.record.DimensionType = DimensionType::Nether;
    players.AddLocalPlayer(&host);
    players.AddPlayer(&near);
    players.AddPlayer(&below);
    // The place (0, 3, 4) is 5 away, the root of 9 + 16. The player in the Nether stands at the
    // origin itself but does not count.
    EXPECT_EQ(players.DistanceToNearest({}), 5);
    EXPECT_EQ(players.GetPlayersHere(), (std::vector<INetworkPlayer*>{&host, &near}));
}
