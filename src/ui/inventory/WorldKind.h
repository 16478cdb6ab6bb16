#pragma once

#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"

namespace Vantor::Cubora {

// What the panels ask about the world being played.
namespace WorldKind {

inline const WorldData& Record() {
    return IServiceLocator::Current().GameData()->WorldData;
}
inline bool IsCreative() {
    return Record().GameType == GameType::Creative;
}
inline MultiplayerType Multiplayer() {
    return Record().MultiplayerType;
}
// The minigames in which teams guard an egg or a bed.
inline bool IsDefenceGame() {
    return Multiplayer() == MultiplayerType::EggWars || Multiplayer() == MultiplayerType::BedWars;
}
inline bool IsMinigame() {
    return IsDefenceGame() || Multiplayer() == MultiplayerType::SnowballFight;
}

}  // namespace WorldKind

}  // namespace Vantor::Cubora
