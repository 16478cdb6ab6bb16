#pragma once
#include <cstdint>
#include <map>
#include <span>
#include <string>
#include <vector>

#include "environment/WeatherData.h"
#include "network/webapi/SharedInfo.h"
#include "shared/types/DistributorData.h"
#include "shared/types/GameType.h"
#include "shared/types/LevelDifficulty.h"
#include "shared/types/MultiplayerType.h"
#include "shared/types/WorldAccessLevel.h"
#include "shared/types/WorldType.h"
#include "shared/util/Relaxed.h"
#include "world/processes/PortalData.h"

namespace Vantor::Orbweave {

// Options of the terrain generator.
struct GeneratorData {
    static constexpr int32_t SerializationSize = 9;

    int32_t Version = 0;
    bool UseDecorations = false;
    bool UseDungeons = false;
    bool UseWaterLakes = false;
    bool UseLavaLakes = false;
    bool UseVillages = false;

    friend bool operator==(const GeneratorData&, const GeneratorData&) = default;

    // Appends 9 bytes and returns that number.
    static int32_t Serialize(const GeneratorData& data, std::vector<uint8_t>& stream);
    // Returns the bytes read; throws when fewer than 9 are left.
    static int32_t Deserialize(std::span<const uint8_t> bytes, int32_t offset, GeneratorData& data);
    // The options text of the native world library.
    std::string PackJson() const;
};

// The stored record of a world. Times are in units of 100 ns since the year 1.
struct WorldData {
    int32_t DataVersion = 0;
    int32_t BiomeMapVersion = 0;
    int32_t WorldId = 0;  // also part of the folder's name
    std::string WorldName;
    int64_t Time = 0;     // the tick counter
    int64_t DayTime = 0;  // the same within its day, when the world was last left
    Orbweave::GameType GameType = Orbweave::GameType::Survival;
    Orbweave::WorldType WorldType = Orbweave::WorldType::Endless;
    int64_t RandomSeed = 0;
    double Size = 0;     // as measured when it was packed for sharing
    bool IsNew = false;  // until the first save
    bool AlwaysDay = false;
    int64_t LastTimePlayed = 0;
    Orbweave::WeatherData WeatherData;
    Vector3i WorldSpawnPosition;
    std::vector<PortalData> Portals;
    bool WasCreative = false;  // when it was made
    Orbweave::LevelDifficulty LevelDifficulty = Orbweave::LevelDifficulty::Peaceful;
    Orbweave::WorldAccessLevel WorldAccessLevel = Orbweave::WorldAccessLevel::Public;
    ClientSharedWorldInfo SharedInfo;
    Relaxed<int64_t> ChangedBlocksCount = 0;
    std::string IconDigest;
    Orbweave::MultiplayerType MultiplayerType = Orbweave::MultiplayerType::None;
    bool LoadWholeWorld = false;
    // --- Team minigames
    std::map<Team, Vector3i> TeamSpawnPoints;
    std::vector<DropPointData> DropPoints;
    std::map<Team, Vector3i> TeamSacredObjectPoints;
    std::vector<DistributorData> Distributors;
    std::vector<TraderData> Traders;
    // ---
    int64_t LastAnimalsSpawnPerion = 0;  // the tick counter / 2400 at the last round
    int32_t GeneratorVersion = 0;
    Orbweave::GeneratorData GeneratorData;

    WorldData Copy() const { return *this; }
};

}  // namespace Vantor::Orbweave
