/*
 * Answers yes-or-no questions about the world being played from a GameData record alone, without
 * keeping or changing anything. Four private predicates turn its peer-to-peer state, multiplayer
 * type and team spawn points into terms that the gameplay rules combine, while the rules on who
 * decides rest on IsGuest. Nothing is cached, so an answer holds for the record as it is at the
 * time of the call.
 */
#include "frame/records/WorldRules.h"

#include "frame/records/GameData.h"
#include "shared/util/Utils.h"

namespace Vantor::Cubora {

namespace {

// True on a game server too: it rules out peer-to-peer play and nothing else, so a rule that must
// also exclude servers adds !IsOnServer.
bool IsWithoutFriends(const GameData& game) {
    return !game.IsPeer2Peer();
}

bool IsOnServer(const GameData& game) {
    return game.WorldData.MultiplayerType != MultiplayerType::None;
}

bool IsWatched(const GameData& game) {
    return game.WorldData.MultiplayerType == MultiplayerType::Spectator;
}

// Teams play there, or have their places there.
bool IsMapOfTeams(const GameData& game) {
    const WorldData& world = game.WorldData;
    // A Spectator world counts once it has team spawn points; with an empty list, only
    // IsMinigameWorld can still make it one.
    return Utils::IsMinigameWorld(world.MultiplayerType) || (IsWatched(game) && !world.TeamSpawnPoints.empty());
}

}  // namespace

// clang-format off
bool Rules::IsShared(const GameData& game) { return game.IsPeer2Peer(); }
bool Rules::IsHost(const GameData& game) { return game.IsPeer2PeerServer; }
bool Rules::IsGuest(const GameData& game) { return game.IsPeer2PeerClient; }

bool Rules::KeepsWorld(const GameData& game) { return !IsGuest(game); }
bool Rules::RunsCreatures(const GameData& game) { return !IsGuest(game); }
bool Rules::SetsDifficulty(const GameData& game) { return !IsGuest(game); }

bool Rules::LandGoesOn(const GameData& game) { return !game.WorldData.LoadWholeWorld && !IsMapOfTeams(game); }
bool Rules::ClockMayStop(const GameData& game) { return IsWithoutFriends(game); }
bool Rules::CircuitsRun(const GameData& game) { return IsWithoutFriends(game) && !IsWatched(game); }
bool Rules::HoppersWork(const GameData& game) { return IsWithoutFriends(game); }
bool Rules::BlocksEvolve(const GameData& game) { return IsWithoutFriends(game); }
// In a Spectator world without peer-to-peer play this is false while HasWeather is true, because
// only this one also asks IsOnServer.
bool Rules::LiquidsFlow(const GameData& game) { return IsWithoutFriends(game) && !IsOnServer(game); }
bool Rules::HasWeather(const GameData& game) { return IsWithoutFriends(game); }
bool Rules::CreaturesHaveHabits(const GameData& game) { return IsWithoutFriends(game); }
bool Rules::CreaturesLeaveLoot(const GameData& game) { return IsWithoutFriends(game); }

bool Rules::PlayersGrowHungry(const GameData& game) { return !IsOnServer(game); }
bool Rules::MayTakeThings(const GameData& game) { return !IsMapOfTeams(game); }
bool Rules::PortalsWork(const GameData& game) { return IsWithoutFriends(game); }
bool Rules::BedsWork(const GameData& game) { return IsWithoutFriends(game); }
bool Rules::PotionsWork(const GameData& game) { return IsWithoutFriends(game); }
bool Rules::MayUseCreatures(const GameData& game) { return IsWithoutFriends(game); }
bool Rules::MayUseVehicles(const GameData& game) { return IsWithoutFriends(game); }
bool Rules::TntCartsExplode(const GameData& game) { return IsWithoutFriends(game) && !IsOnServer(game); }
bool Rules::MayMakeFurniture(const GameData& game) { return IsWithoutFriends(game) && !IsOnServer(game); }
// Turns the usual test round: peer-to-peer play is enough by itself, and without it the world must
// be of type Spectator.
bool Rules::MayRespawnAtWill(const GameData& game) { return !IsWithoutFriends(game) || IsWatched(game); }
bool Rules::HasActionButton(const GameData& game) { return IsWithoutFriends(game); }
// clang-format on

}  // namespace Vantor::Cubora
