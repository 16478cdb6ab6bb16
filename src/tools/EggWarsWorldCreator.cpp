/*
 * Builds the template map of a team minigame and writes it to the save folder. Create fills the
 * record of spawns, eggs, traders and distributors, then saves a square of columns with bare
 * platforms. FillInWorld goes over the saved column files and has a Furnisher put into each what
 * the record places there, so the record must be filled before it runs. Save stores the world as
 * it stands and, if final, sets the record up for play. The first two leave the save settings
 * emptied, and Save sets them again.
 */
#include "tools/EggWarsWorldCreator.h"

#include <fmt/format.h>
#include <algorithm>
#include <charconv>
#include <filesystem>

#include "common/PathHelper.h"
#include "entities/EntityData.h"
#include "entities/ai/SpawnManagerExtentions.h"
#include "frame/DebugVantor.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "network/minigames/Teams.h"
#include "shared/util/EnumNames.h"
#include "world/blocks/BlockHelper.h"
#include "world/persistence/ISaveManager.h"
#include "world/persistence/SafeChunkSerializer.h"
#include "world/storage/Chunk.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

constexpr int MapDataVersion = 10, MapSide = 21, PlatformBottom = 50;

struct Place {
    int x, z;
    // WorldHeight is the first layer above the grass that BuildPlatform ends with, so what is
    // placed here stands on the ground.
    Vector3i At() const { return {x, EggWarsWorldCreator::WorldHeight, z}; }
};

struct TeamPlaces {
    Orbweave::Team Team;
    Place Spawn, Egg, Trader;
};
// Each team's places are the previous one's turned a quarter about (168, 168), where an offset (x,
// z) becomes (z, -x). Team_1's trader at (152, 56) is off by (-16, -112), which turns into (-112,
// 16), Team_2's (56, 184). Moving one place means moving its three counterparts to keep the sides
// even.
constexpr TeamPlaces Teams[] = {
    {Team::Team_1, {168, 56}, {168, 8}, {152, 56}},
    {Team::Team_2, {56, 168}, {8, 168}, {56, 184}},
    {Team::Team_3, {168, 280}, {168, 328}, {184, 280}},
    {Team::Team_4, {280, 168}, {328, 168}, {280, 152}},
};

struct DistributorPlace {
    EntityId Id;
    uint8_t Tier;
    // Drop lies one block from Position; it sets where the distributor faces and which ground
    // block becomes the resource.
    Place Position, Drop;
};
constexpr EntityId Iron = EntityId::DistributorIron, Gold = EntityId::DistributorGold,
                   Gem = EntityId::DistributorDiamond;
constexpr DistributorPlace Distributors[] = {
    // The islands, each with its outpost.
    {Iron, 1, {184, 40}, {184, 41}},
    {Gold, 0, {168, 40}, {168, 41}},
    {Gem, 0, {152, 40}, {152, 41}},
    {Gold, 1, {168, 104}, {168, 103}},
    {Iron, 1, {40, 152}, {41, 152}},
    {Gold, 0, {40, 168}, {41, 168}},
    {Gem, 0, {40, 184}, {41, 184}},
    {Gold, 1, {104, 168}, {103, 168}},
    {Iron, 1, {152, 296}, {152, 295}},
    {Gold, 0, {168, 296}, {168, 295}},
    {Gem, 0, {184, 296}, {184, 295}},
    {Gold, 1, {168, 232}, {168, 233}},
    {Iron, 1, {296, 184}, {295, 184}},
    {Gold, 0, {296, 168}, {295, 168}},
    {Gem, 0, {296, 152}, {295, 152}},
    {Gold, 1, {232, 168}, {233, 168}},
    // The centre
    {Gem, 1, {168, 152}, {168, 151}},
    {Gem, 1, {152, 168}, {151, 168}},
    {Gem, 1, {168, 184}, {168, 185}},
    {Gem, 1, {184, 168}, {185, 168}},
};

// Squares of whole columns, by their first one's corner.
struct Platform {
    int Columns;
    Vector2i Corner;
    bool Contains(Vector2i column) const {
        const Vector2i steps = column - Corner;
        // Both steps must lie from 0 to below the side. With columns 16 wide, {3, {144, 32}}
        // reaches 48 blocks: the column at (176, 64) is 32 in on both axes and counts, the one at
        // (192, 64) is 48 along x and doesn't.
        return std::min(steps.x, steps.z) >= 0 && std::max(steps.x, steps.z) < Columns * Chunk::SIZE_X;
    }
};
constexpr Platform Platforms[] = {
    {1, {160, 0}},   {3, {144, 32}},  {1, {160, 96}},   // Team_1: egg, island, outpost
    {1, {0, 160}},   {3, {32, 144}},  {1, {96, 160}},   // Team_2
    {1, {160, 320}}, {3, {144, 256}}, {1, {160, 224}},  // Team_3
    {1, {320, 160}}, {3, {256, 144}}, {1, {224, 160}},  // Team_4
    {5, {128, 128}},                                    // the centre
};

GameData& Game() {
    return *IServiceLocator::Current().GameData();
}

void WriteLayout(WorldData& world) {
    world.DataVersion = MapDataVersion;
    world.LoadWholeWorld = true;
    world.WorldSpawnPosition = Place{168, 168}.At();
    // Traders and distributors are appended below, so without clearing them a second run would
    // list them twice.
    world.TeamSpawnPoints.clear();
    world.TeamSacredObjectPoints.clear();
    world.Traders.clear();
    world.Distributors.clear();
    for (const TeamPlaces& team : Teams) {
        world.TeamSpawnPoints[team.Team] = team.Spawn.At();
        world.TeamSacredObjectPoints[team.Team] = team.Egg.At();
        world.Traders.push_back({EntityId::ShopkeeperEggWars, team.Team, team.Trader.At()});
    }
    for (const DistributorPlace& place : Distributors) {
        DistributorData& distributor = world.Distributors.emplace_back();
        distributor.Id = place.Id;
        distributor.Tier = place.Tier;
        distributor.Position = place.Position.At();
        distributor.DropPosition = place.Drop.At();
    }
}

void BuildPlatform(Chunk& chunk) {
    for (int x = 0; x < Chunk::SIZE_X; x++)
        for (int z = 0; z < Chunk::SIZE_Z; z++)
            for (int y = PlatformBottom; y < EggWarsWorldCreator::WorldHeight; y++) {
                const ItemId layer = y == PlatformBottom                         ? ItemId::Stone
                                     : y == EggWarsWorldCreator::WorldHeight - 1 ? ItemId::Grass_Block
                                                                                 : ItemId::Dirt;
                chunk.SetBlock({x, y, z}, BlockData(layer));
            }
}

ItemId ResourceOf(EntityId distributor) {
    switch (distributor) {
        case Iron: return ItemId::Block_of_Iron;
        case Gold: return ItemId::Block_of_Gold;
        case Gem: return ItemId::Block_of_Diamond;
        default: return ItemId::Air;
    }
}

// What the map's record places in a column.
class Furnisher {
public:
    Furnisher(Chunk& chunk, std::vector<EntityData>& creatures) : _chunk(chunk), _creatures(creatures) {}

    // Goes through the whole record for every column; IsHere drops what lies elsewhere. A
    // distributor and its resource block are tested separately, as they may fall into different
    // columns.
    void Furnish(const WorldData& world) {
        for (const DistributorData& distributor : world.Distributors) {
            AddCreature(distributor.Id, distributor.Position, distributor.DropPosition);
            if (const ItemId resource = ResourceOf(distributor.Id); resource != ItemId::Air)
                SetBlock(distributor.DropPosition + Vector3i::Down, BlockData(resource));
        }
        for (const TraderData& trader : world.Traders) {
            const auto spawn = world.TeamSpawnPoints.find(trader.Team);
            // A team without a spawn makes the trader look at its own position, which AddCreature
            // turns into yaw 0.
            AddCreature(trader.Id, trader.Position,
                        spawn == world.TeamSpawnPoints.end() ? trader.Position : spawn->second);
        }
        for (const auto& [team, egg] : world.TeamSacredObjectPoints) {
            const auto spawn = world.TeamSpawnPoints.find(team);
            // The egg faces its spawn: for Team_1, (168, 56) less (168, 8) leaves 48 along z.
            const Direction face =
                spawn == world.TeamSpawnPoints.end() ? Direction::South : Utils::ToFourDirections(spawn->second - egg);
            SetBlock(
                egg,
                BlockData({.ItemId = ItemId::Furniture, .DecorId = uint8_t(Utils::ToDecorColor(team)), .Face = face}));
        }
    }

private:
    bool IsHere(Vector3i position) const {
        return BlockHelper::WorldToChunkPosition(position) == _chunk.WorldPos().Pos;
    }

    void SetBlock(Vector3i position, const BlockData& cell) {
        // The chunk's cells count from the column's corner: x 168 in a column at 160 becomes 8.
        if (IsHere(position)) _chunk.SetBlock(position - _chunk.WorldPos().Pos, cell);
    }

    void AddCreature(EntityId id, Vector3i position, Vector3i lookedAt) {
        // One that lived meanwhile goes by the name that its kinds share.
        const auto stands = [&](const EntityData& other) {
            return SpawnManagerExtentions::GetDefaultID(other.Id) == SpawnManagerExtentions::GetDefaultID(id) &&
                   other.Pos == position;
        };
        // The list holds the creatures that the column already has, so filling in the world again
        // adds no second one at the same spot.
        if (!IsHere(position) || std::ranges::any_of(_creatures, stands)) return;
        const Vector3i way = lookedAt - position;
        EntityData& record = _creatures.emplace_back();
        record.Init(id, position, way == Vector3i::Zero ? 0 : YawOf(way));
        record.Guid = Guid::NewGuid();
    }

    // 0 faces +z, 90 faces +x.
    static float YawOf(Vector3i way) {
        // From (104, 168) to its drop at (103, 168) the way is -1 along x, which gives -90 and so
        // 270. The height difference plays no part.
        const float degrees = std::atan2(float(way.x), float(way.z)) * 180 / std::numbers::pi_v<float>;
        return degrees < 0 ? degrees + 360 : degrees;
    }

    Chunk& _chunk;
    std::vector<EntityData>& _creatures;
};

// A column that belongs to no world: it only passes through here into its file.
class LooseChunk {
public:
    explicit LooseChunk(Chunk2i address) : _chunk(IServiceLocator::Current()) { _chunk.Init(address); }
    ~LooseChunk() { _chunk.OnPutToPool(); }
    Chunk& operator*() { return _chunk; }

private:
    Chunk _chunk;
};

// The columns in the upper world's files.
std::vector<Vector2i> SavedColumns(const std::string& folder) {
    std::vector<Vector2i> columns;
    std::error_code noFolder;
    // With the error code, a folder that can't be opened yields an empty walk, and so no columns,
    // in place of an exception.
    for (const auto& entry : std::filesystem::directory_iterator(folder, noFolder)) {
        const std::string name = entry.path().filename().string();
        if (!name.starts_with("c.") || !name.ends_with(".scs")) continue;
        Vector2i corner;
        // Cuts off the four characters of ".scs" and reads the first number: "c.160.-16.scs" gives
        // 160 and stops at the dot.
        const char *end = name.data() + name.size() - 4, *dot = std::from_chars(name.data() + 2, end, corner.x).ptr;
        if (dot == end || *dot != '.') continue;
        const auto [last, error] = std::from_chars(dot + 1, end, corner.z);
        // The second number must reach right up to the ending, so "c.160.-16.1.scs", with a
        // further part, is left out.
        if (error == std::errc() && last == end) columns.push_back(corner);
    }
    return columns;
}

}  // namespace

void EggWarsWorldCreator::Create() {
    ISaveManager& saves = *IServiceLocator::Current().SaveManager();
    WriteLayout(Game().WorldData);
    saves.SetSaveSettings({.Player = true, .World = true, .Chunks = true});
    for (int x = 0; x < MapSide; x++)
        for (int z = 0; z < MapSide; z++) {
            LooseChunk column({Vector2i(x, z) * Chunk::SIZE_X, 0});
            Chunk& chunk = *column;
            // No generator runs on this column, so its biomes are filled here and the counter is
            // set to complete by hand.
            chunk.BiomeInitedCounter = Chunk::CompleteBiome;
            chunk.Biomes.fill(uint8_t(BiomeId::plains));
            const auto isHere = [&](const Platform& platform) { return platform.Contains(chunk.WorldPos().Pos); };
            if (std::ranges::any_of(Platforms, isHere)) BuildPlatform(chunk);
            saves.SerializeChunk(chunk, {});
        }
    saves.SerializeMinigameWorld(Game());
    saves.SetSaveSettings({});  // the old land would come back
    FillInWorld(0);
    DebugVantor::Log("Egg world template created. Ready to upload");
}

void EggWarsWorldCreator::FillInWorld(int16_t dimension) {
    IServiceLocator& locator = IServiceLocator::Current();
    ISaveManager& saves = *locator.SaveManager();
    const WorldData& world = Game().WorldData;
    // Loaded columns are saved first, under the settings the caller left, so that, where those
    // allow it, the edits below start from their latest state.
    locator.World()->SaveAllChunks({});
    saves.SerializeMinigameWorld(Game());
    // Emptied before the files are edited, so a later save of loaded columns doesn't put their old
    // state over the result.
    saves.SetSaveSettings({});

    const std::string folder = PathHelper::WorldPath(world.WorldName, world.WorldId);
    const auto files = std::make_shared<SaveStore>();
    SafeChunkSerializer serializer(locator, files);
    const std::vector<Vector2i> columns = SavedColumns(folder);
    // The predicate does the work: each column is opened, edited, and counted if Edit reports
    // success.
    const auto saved = std::ranges::count_if(columns, [&](Vector2i corner) {
        LooseChunk column({corner, dimension});
        return serializer.Edit(
            *column, [&](std::vector<EntityData>& creatures) { Furnisher(*column, creatures).Furnish(world); });
    });
    files->Commit(folder);
    DebugVantor::Log(fmt::format("Saved chunks: {}/{}", saved, columns.size()));
}

void EggWarsWorldCreator::Save(bool final, MultiplayerType multiplayerType) {
    IServiceLocator& locator = IServiceLocator::Current();
    if (!locator.World()->IsWorldBuilded()) return DebugVantor::LogError("World is still building. Wait for a bit...");
    ISaveManager& saves = *locator.SaveManager();
    saves.SetSaveSettings({.Player = true, .World = true, .Chunks = true});
    WorldData& world = Game().WorldData;
    // Changes the record before it is serialized below; a save that isn't final keeps the current
    // mode, so editing can go on.
    if (final) {
        world.LoadWholeWorld = false;
        world.MultiplayerType = multiplayerType;
        world.GameType = GameType::Survival;
    }
    const std::vector<ChunkSaveResult> results = locator.World()->SaveAllChunks({.Forced = true});
    saves.SerializeMinigameWorld(Game());

    std::map<ChunkSaveResult, size_t> counts;
    for (ChunkSaveResult result : results) counts[result]++;
    std::vector<std::pair<ChunkSaveResult, size_t>> groups(counts.begin(), counts.end());
    // Largest group first; equal counts keep the map's order by enum value, so 3, 40, 3 is listed
    // as 40, then the two threes in that order.
    std::ranges::stable_sort(groups, std::greater(), &std::pair<ChunkSaveResult, size_t>::second);
    std::string summary;
    for (const auto& [result, count] : groups) summary += fmt::format("\n{}:{}", ToString(result), count);
    DebugVantor::Log("Save completed " + summary);
}

}  // namespace Vantor::Cubora
