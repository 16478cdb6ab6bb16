#pragma once

namespace Vantor::Cubora {
struct GameData;
}

// What holds for everybody in the world being played. Whoever plays alone may do all of it.
namespace Vantor::Cubora::Rules {

// --- Who plays

bool IsShared(const GameData& game);  // friends play along: this device is their host or a guest
bool IsHost(const GameData& game);
bool IsGuest(const GameData& game);

// --- Who decides: the host, or whoever plays alone

bool KeepsWorld(const GameData& game);  // a guest's copy is never saved, and goes when he leaves
bool RunsCreatures(const GameData& game);
bool SetsDifficulty(const GameData& game);

// --- What goes on by itself

bool LandGoesOn(const GameData& game);  // by generation; else there is nothing beyond the columns of the map
bool ClockMayStop(const GameData& game);
bool CircuitsRun(const GameData& game);
bool HoppersWork(const GameData& game);
bool BlocksEvolve(const GameData& game);  // by random ticks: growth, decay, spreading, melting
bool LiquidsFlow(const GameData& game);
bool HasWeather(const GameData& game);
bool CreaturesHaveHabits(const GameData& game);  // all that only one kind does: laying eggs, opening doors, lurking …
bool CreaturesLeaveLoot(const GameData& game);

// --- What players may do

bool PlayersGrowHungry(const GameData& game);
bool MayTakeThings(const GameData& game);  // that lie around; else they are the game server's to give
bool PortalsWork(const GameData& game);
bool BedsWork(const GameData& game);
bool PotionsWork(const GameData& game);
bool MayUseCreatures(const GameData& game);  // trade with them, feed, tame, shear, leash, cure or light them
bool MayUseVehicles(const GameData& game);   // ride or open them
bool TntCartsExplode(const GameData& game);
bool MayMakeFurniture(const GameData& game);
bool MayRespawnAtWill(const GameData& game);
bool HasActionButton(const GameData& game);

}  // namespace Vantor::Cubora::Rules
