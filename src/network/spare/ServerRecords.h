#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.

#include <optional>
#include <vector>

#include "network/spare/BaseData.h"
#include "shared/types/AccessMode.h"
#include "shared/types/GameType.h"
#include "shared/types/JavaPlayer.h"
#include "shared/types/LevelDifficulty.h"
#include "shared/types/MultiplayerType.h"
#include "shared/types/WorldAccessLevel.h"
#include "shared/types/WorldStatus.h"
#include "shared/types/WorldType.h"

namespace Vantor::Cubora {

// What the balancer tells of the worlds on game servers.

struct WorldAddress {
    std::string Host;
    std::vector<int> Ports;
};

struct SpectatorModeParameters {
    bool IsBuildingEnabled = false;
};

// Where a world runs.
struct ServerGameData : BaseData {
    std::string ServerId;
    int WorldId = 0;
    Orbweave::WorldStatus WorldStatus = Orbweave::WorldStatus::Offline;
    Cubora::WorldAddress WorldAddress;
    SpectatorModeParameters SpectatorMode;
    Orbweave::MultiplayerType MultiplayerType = Orbweave::MultiplayerType::None;
};

struct WorldDataAccess {
    Orbweave::JavaPlayer Player;
    Orbweave::AccessMode AccessMode = Orbweave::AccessMode::None;
};

// What a world is like, and who may enter it.
struct InitWorldData : BaseData {
    using BaseData::BaseData;

    int WorldId = 0;
    std::optional<int> DataVersion, BiomeMapVersion;
    std::string WorldName;
    std::optional<Orbweave::GameType> GameType;
    std::optional<Orbweave::WorldType> WorldType;
    std::optional<Orbweave::WorldStatus> WorldStatus;
    std::optional<int64_t> Seed;
    Orbweave::WorldAccessLevel WorldAccessLevel{};
    std::vector<WorldDataAccess> WorldAccesses;
    std::optional<bool> IsNew;
    std::optional<int> OnlineCount, MaxOnlineCount;
    std::optional<Orbweave::LevelDifficulty> LevelDifficulty;
    Orbweave::JavaPlayer Owner;
};

}  // namespace Vantor::Cubora
