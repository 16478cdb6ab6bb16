/*
 * Fills a GameData from the tag tree of an older world. Read takes the world's plain values first,
 * because players are deserialized against the same game object, and then goes on to players,
 * portals and blueprints. Several fields get a fallback before their tag is taken, so the order of
 * statements in the helpers matters. The result tells whether the count of lost records stayed at
 * 0.
 */
#include "world/persistence/legacy/LegacyWorldRecord.h"

#include "blueprints/BlueprintManager.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "world/persistence/ISaveManager.h"
#include "world/persistence/WorldRecord.h"
#include "world/persistence/legacy/TagValues.h"
#include "world/processes/PortalManager.h"

namespace Vantor::Cubora::LegacyWorldRecord {

namespace {

constexpr int32_t BiomeMapVersionWithoutTag = 2;

void ReadIdentity(const NbtCompound& root, WorldData& world) {
    // Holds when the tag is missing, so it must be set before the Take of BiomeMapVersion.
    world.BiomeMapVersion = BiomeMapVersionWithoutTag;
    Take(root, "WorldName", world.WorldName);
    Take(root, "DataVersion", world.DataVersion);
    Take(root, "BiomeMapVersion", world.BiomeMapVersion);
    Take(root, "WorldId", world.WorldId);
    Vector3i spawn;
    Take(root, "SpawnPosX", spawn.x);
    Take(root, "SpawnPosY", spawn.y);
    Take(root, "SpawnPosZ", spawn.z);
    world.WorldSpawnPosition = spawn;
    Take(root, "Seed", world.RandomSeed);
    Take(root, "WorldType", world.WorldType);
    Take(root, "IconDigest", world.IconDigest);
}

void ReadProgress(const NbtCompound& root, WorldData& world) {
    Take(root, "Time", world.Time);
    Take(root, "DayTime", world.DayTime);
    Take(root, "GameType", world.GameType);
    // GameType gives WasCreative its start value, and the world's own WasCreative tag then
    // replaces it. Swapped, the two lines would let GameType win.
    Take(root, "GameType", world.WasCreative);
    Take(root, "WasCreative", world.WasCreative);
    Take(root, "AlwaysDay", world.AlwaysDay);
    Take(root, "IsNew", world.IsNew);
    Take(root, "Size", world.Size);
    Take(root, "Last_played", world.LastTimePlayed);
    Take(root, "Difficulty", world.LevelDifficulty);
    // The count goes through a local that starts at 0, which is what a missing tag leaves.
    int64_t changedBlocks = 0;
    Take(root, "ChangedBlocksCount", changedBlocks);
    world.ChangedBlocksCount = changedBlocks;
}

void ReadOrigin(const NbtCompound& root, ClientSharedWorldInfo& shared) {
    Take(root, "PregeneratedId", shared.UniqeId);
    // Asked once the id is in. Both values are assumptions for a shared world: a SharingType tag
    // still replaces the first, while no tag read here changes IsDownloaded.
    if (shared.IsShared()) {
        shared.SharingType = SharedWorldSortType::EditorsChoice;
        shared.IsDownloaded = true;
    }
    Take(root, "SharingType", shared.SharingType);
    Take(root, "IsReviewed", shared.IsReviewed);
    Take(root, "BenchmarkWorld", shared.IsBenchmark);
    Take(root, "Likes", shared.Likes);
    Take(root, "Downloads", shared.Downloads);
}

WeatherData WeatherOfTags(const NbtCompound& tags) {
    // Automatic stays for a record without a CreativeWeatherType.
    WeatherData weather{.CreativeWeatherType = WeatherType::Automatic};
    Take(tags, "WeatherType", weather.WeatherType);
    Take(tags, "WeatherTimeToStart", weather.TimeWhenStartWeatherEvent);
    Take(tags, "WeatherTimeToEnd", weather.TimeWhenEndWeatherEvent);
    Take(tags, "CreativeWeatherType", weather.CreativeWeatherType);
    return weather;
}

PortalData PortalOfTags(const NbtCompound& tags) {
    PortalData portal;
    portal.Position = PlaceOfTags(tags, "");
    portal.DimensionType = DimensionType(tags.At("DimensionType").ByteValue());
    portal.IsDirectionX = tags.At("IsDirectionX").ByteValue() == 1;
    // PlayerX speaks for the whole position; without it PlayerPosition keeps its default.
    if (tags.Contains("PlayerX")) portal.PlayerPosition = PlaceOfTags(tags, "Player");
    ForEachCompound(tags, "PortalCorners",
                    [&](const NbtCompound& corner) { portal.Corners.push_back(PlaceOfTags(corner, "Corner")); });
    return portal;
}

void ReadPortals(const NbtCompound& root, WorldData& world, IServiceLocator& container) {
    ForEachCompound(root, "Portals", [&](const NbtCompound& tags) { world.Portals.push_back(PortalOfTags(tags)); });
    try {
        // Runs once the list is complete, so the check sees all portals together. An exception
        // from it doesn't end the load.
        if (const auto portals = container.PortalManager()) portals->CheckPortals(world.Portals);
    } catch (const std::exception&) {
        // Each is checked again when it is used.
    }
}

}  // namespace

bool Read(const NbtCompound& root, const std::string& worldName, GameData& game, IServiceLocator& container) {
    // Created before anything is read, so that its count covers the whole load.
    const LostRecords lost;
    WorldData& world = game.WorldData;
    // The fallback name; a WorldName tag replaces it in ReadIdentity.
    world.WorldName = worldName;
    ReadIdentity(root, world);
    ReadProgress(root, world);
    ReadOrigin(root, world.SharedInfo);
    // The weather is built completely before it is assigned, so an exception midway leaves the old
    // value in place.
    if (const NbtTag* weather = root.Find("WeatherData"))
        ReadAlone([&] { world.WeatherData = WeatherOfTags(weather->AsCompound()); });

    const auto readPlayer = [&](const NbtCompound& tags) {
        game.SetPlayerData(container.SaveManager()->DeserializePlayer(game, tags));
    };
    // A record can have a single Player, a list of Players or both; the single one is then handed
    // over first.
    if (const NbtTag* single = root.Find("Player")) ReadAlone([&] { readPlayer(single->AsCompound()); });
    ForEachCompound(root, "Players", readPlayer);
    // ReadIdentity takes the spawn as the tags give it; only here is it brought inside the world.
    world.WorldSpawnPosition = WorldRecord::InsideWorld(world.WorldSpawnPosition);
    ReadPortals(root, world, container);
    ReadAlone([&] {
        // Must come before the instances are loaded; if it throws, that step is skipped.
        BlueprintManager::Deserialize(container, root, game);
        if (const auto blueprints = container.BlueprintManager()) blueprints->LoadAllBlueprintInstances();
    });
    return lost.Count() == 0;
}

}  // namespace Vantor::Cubora::LegacyWorldRecord
