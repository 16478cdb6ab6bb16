/*
 * Makes the columns of a world from its seed. Fill hands one dimension to the nether maker and the
 * rest to FillUpper, which draws layer upon layer from plots: ground, lakes and trees worked out
 * beforehand by MakePlot. Plots are kept in a small cache under a lock, because a column also
 * needs those of its eight neighbours. Lakes and trees are rolled with dice set up from the seed,
 * a purpose and the column's corner, so the number and order of rolls are part of what a seed
 * means.
 */
#include "native/terrain/World.h"

#include "native/terrain/Dice.h"
#include "native/terrain/Plants.h"
#include "native/terrain/Soil.h"

namespace Vantor::NativePlugin::Terrain {

namespace {

/// How many trees grow in a column of a biome, and which.
struct Wood {
    BiomeId biome;
    // The average before unfit places are dropped. AddTrees makes 14 tries, so a count above 14
    // would have no further effect.
    float count;
    std::array<TreeKind, 4> kinds;  ///< the first two are twice as common
};

using enum BiomeId;
constexpr Wood Woods[] = {
    {plains, 0.12f, {TreeKind::Oak, TreeKind::Oak, TreeKind::BigOak, TreeKind::Oak}},
    {mutated_plains, 0.15f, {TreeKind::Oak, TreeKind::Oak, TreeKind::BigOak, TreeKind::Birch}},
    {Forest, 6, {TreeKind::Oak, TreeKind::Oak, TreeKind::BigOak, TreeKind::Birch}},
    {forest_hills, 6, {TreeKind::Oak, TreeKind::Birch, TreeKind::BigOak, TreeKind::Oak}},
    {mutated_forest, 3, {TreeKind::Oak, TreeKind::Birch, TreeKind::Birch, TreeKind::BigOak}},
    {birch_forest, 6.5f, {TreeKind::Birch, TreeKind::Birch, TreeKind::Birch, TreeKind::Birch}},
    {birch_forest_hills, 6.5f, {TreeKind::Birch, TreeKind::Birch, TreeKind::Birch, TreeKind::Oak}},
    {roofed_forest, 9, {TreeKind::DarkOak, TreeKind::DarkOak, TreeKind::DarkOak, TreeKind::Oak}},
    {Swamp, 3, {TreeKind::SwampOak, TreeKind::SwampOak, TreeKind::SwampOak, TreeKind::SwampOak}},
    {Taiga, 7, {TreeKind::Spruce, TreeKind::Pine, TreeKind::Spruce, TreeKind::Spruce}},
    {taiga_hills, 7, {TreeKind::Spruce, TreeKind::Pine, TreeKind::Spruce, TreeKind::Pine}},
    {taiga_cold, 5, {TreeKind::Spruce, TreeKind::Pine, TreeKind::Spruce, TreeKind::Spruce}},
    {taiga_cold_hills, 5, {TreeKind::Spruce, TreeKind::Pine, TreeKind::Spruce, TreeKind::Spruce}},
    {redwood_taiga, 5, {TreeKind::GiantSpruce, TreeKind::Spruce, TreeKind::GiantSpruce, TreeKind::Boulder}},
    {redwood_taiga_hills, 5, {TreeKind::GiantSpruce, TreeKind::Spruce, TreeKind::Pine, TreeKind::Boulder}},
    {jungle, 13, {TreeKind::Jungle, TreeKind::Bush, TreeKind::GiantJungle, TreeKind::BigOak}},
    {jungle_hills, 13, {TreeKind::Jungle, TreeKind::Bush, TreeKind::GiantJungle, TreeKind::BigOak}},
    {jungle_edge, 3, {TreeKind::Jungle, TreeKind::Bush, TreeKind::Oak, TreeKind::BigOak}},
    {Savanna, 0.9f, {TreeKind::Acacia, TreeKind::Acacia, TreeKind::Acacia, TreeKind::Oak}},
    {savanna_rock, 0.7f, {TreeKind::Acacia, TreeKind::Acacia, TreeKind::Acacia, TreeKind::Acacia}},
    {extreme_hills, 0.5f, {TreeKind::Spruce, TreeKind::Oak, TreeKind::Spruce, TreeKind::Oak}},
    {extreme_hills_with_trees, 4, {TreeKind::Spruce, TreeKind::Oak, TreeKind::Spruce, TreeKind::BigOak}},
    {ice_flats, 0.1f, {TreeKind::Spruce, TreeKind::Spruce, TreeKind::Spruce, TreeKind::Spruce}},
    {Tundra, 0.2f, {TreeKind::Spruce, TreeKind::Boulder, TreeKind::Spruce, TreeKind::Spruce}},
    {ice_mountains, 0.3f, {TreeKind::Spruce, TreeKind::Spruce, TreeKind::Spruce, TreeKind::Spruce}},
    {mutated_ice_flats, 1.5f, {TreeKind::IceSpike, TreeKind::IceSpike, TreeKind::IceSpike, TreeKind::IceSpike}},
    {mesa_rock, 0.7f, {TreeKind::Oak, TreeKind::Oak, TreeKind::Oak, TreeKind::Oak}},
};

// Null for a biome without a row, where AddTrees then plants nothing.
const Wood* WoodOf(BiomeId biome) {
    for (const Wood& wood : Woods)
        if (wood.biome == biome) return &wood;
    return nullptr;
}

bool IsSandy(BiomeId biome) {
    return biome == Desert || biome == desert_hills || biome == mesa || biome == beaches || biome == cold_beach;
}

}  // namespace

// Searches the text for quoted keys instead of parsing it, so nesting is not looked at and the
// first occurrence of a key counts.
Options Options::Read(std::string_view json) {
    auto valueAt = [&](std::string_view key) {
        const size_t at = json.find(key);
        // Steps over blanks and the colon to the first character of the value; npos if the key or
        // its value is missing.
        return at == json.npos ? json.npos : json.find_first_not_of(" \t\r\n:", at + key.size());
    };
    // Worlds that weren't made in the settings panel have version 1 and flags that nobody chose.
    if (const size_t version = valueAt("\"Version\""); version != json.npos && json[version] == '1') return {};
    // Only a value that begins with "false" switches a flag off.
    auto isOn = [&](std::string_view key) {
        const size_t at = valueAt(key);
        return at == json.npos || json.substr(at, 5) != "false";
    };
    // Filled by position, so this order must be that of the fields in Options.
    return {isOn("\"UseDecorations\""), isOn("\"UseDungeons\""), isOn("\"UseWaterLakes\""), isOn("\"UseLavaLakes\""),
            isOn("\"UseVillages\"")};
}

// Members are set up in the order the class declares them: Seed and Land must stay ahead of the
// makers and of _villages, which keeps a reference to Land.
World::World(int64_t seed, bool isFlat, const Options& options, int version)
    : Seed(uint64_t(seed)),
      IsFlat(isFlat),
      Chosen(options),
      Land(Seed, isFlat),
      _maker(Seed),
      _nether(Seed),
      _villages(Seed, Land, isFlat),
      _version(version) {}

std::shared_ptr<const Plot> World::PlotAt(int x, int z) {
    // The shift rounds down and the cast keeps the remainder from being negative: x = -16 is
    // column -1, which lands at place 15. Column 25 shares place 1 with column 1.
    const auto place = [](int at) { return size_t(uint32_t(at >> 4) % CacheSide); };
    auto& slot = _cache[place(x) * CacheSide + place(z)];
    {
        std::lock_guard lock(_cacheLock);
        // Columns 24 apart share a slot, so the corner decides whether this is the plot asked for.
        if (slot && slot->ground.x == x && slot->ground.z == z) return slot;
    }
    // Made without the lock, so that others can use the cache meanwhile. Two threads may make the
    // same plot at once; the later one takes the slot, and whoever holds the earlier keeps it
    // alive.
    auto plot = std::make_shared<const Plot>(MakePlot(x, z));
    std::lock_guard lock(_cacheLock);
    return slot = plot;
}

std::shared_ptr<const Village> World::VillageAt(int x, int z) {
    return Chosen.UseVillages ? _villages.At(x, z) : nullptr;
}

// Planned once for a whole village square and with its village in hand, which may be null. The
// temporary pointer keeps that village alive until PlanWilds returns.
std::shared_ptr<const Wilds> World::WildsAt(int x, int z) {
    if (!Chosen.UseDungeons || IsFlat) return nullptr;
    const int column = Villages::SquareOf(x), row = Villages::SquareOf(z);
    return _wilds.Get(column, row, [&] {
        return std::make_shared<const Wilds>(PlanWilds(Seed, Land, column, row, VillageAt(x, z).get(), _version));
    });
}

// The order matters: lots shape the ground, lakes are fitted to the finished ground, and trees
// keep clear of both lakes and built places.
Plot World::MakePlot(int x, int z) {
    std::vector<Lot> lots;
    if (const auto village = VillageAt(x, z)) lots = village->LotsNear(x, z);
    if (const auto wilds = WildsAt(x, z)) wilds->AddLots(x, z, lots);
    Plot plot{_maker.Make(Land, x, z, lots, !IsFlat), {}};
    AddLakes(plot);
    if (Chosen.UseDecorations && !IsFlat) AddTrees(plot);
    return plot;
}

// Gives a column one lake at most. A lake that turns out not to fit is dropped, and no other kind
// is tried in its stead.
void World::AddLakes(Plot& plot) const {
    Ground& ground = plot.ground;
    Dice dice(Seed, Lakes, ground.x, ground.z);
    auto add = [&](bool isLava, int below) {
        Lake lake{dice.Between(6, 9), 0, dice.Between(6, 9), dice.Between(3, 5), dice.Between(2, 3), isLava};
        // Starts the wrong way round, so that the first covered place sets both.
        int low = 127, high = 0;
        for (int x = 0; x < 16; x++)
            for (int z = 0; z < 16; z++) {
                if (!lake.Covers(x, z, 2)) continue;
                // Leaves the whole lambda: a single built or sandy place rules out the lake.
                if (ground.isBuilt[size_t(z + 16 * x)] || IsSandy(ground.BiomeAt(x, z))) return;
                low = std::min(low, ground.TopAt(x, z));
                high = std::max(high, ground.TopAt(x, z));
            }
        if (below > 0) {
            lake.y = below;
            // Keeps a deep lake at least 10 below the lowest top: depth 40 passes under a top of
            // 50 but not of 49.
            if (below > low - 10) return;
        } else {
            lake.y = low;
            // The ground may differ by 3 at most, so tops from 70 to 73 pass and 70 to 74 don't.
            // Flat worlds are excused from the sea level.
            if (high - low > 3 || (low <= SeaLevel && !IsFlat) || low < 5) return;
        }
        ground.lakes.push_back(lake);
    };
    // All chances are rolled before the options are looked at, so switching a kind off doesn't
    // shift the rolls that follow.
    const bool hasWater = dice.Chance(0.02f), hasLava = dice.Chance(0.0025f), hasDeep = dice.Chance(0.12f);
    const int depth = dice.Between(14, 50);
    const bool isDeepLava = dice.Chance(0.5f);
    if (hasWater && Chosen.UseWaterLakes)
        add(false, 0);
    else if (hasLava && Chosen.UseLavaLakes)
        add(true, 0);
    else if (hasDeep && !IsFlat && (isDeepLava ? Chosen.UseLavaLakes : Chosen.UseWaterLakes))
        add(isDeepLava, depth);
}

void World::AddTrees(Plot& plot) const {
    const Ground& ground = plot.ground;
    Dice dice(Seed, Trees, ground.x, ground.z);
    for (int i = 0; i < 14; i++) {
        // Each try makes all its rolls before anything can reject it, so a refused tree leaves the
        // later tries unchanged.
        const int x = dice.Below(16), z = dice.Below(16), kind = dice.Below(6);
        const float roll = dice.Unit();
        const uint32_t seed = dice.Next();
        const Wood* wood = WoodOf(ground.BiomeAt(x, z));
        // With 0.12 for plains a try passes when its roll is below about 0.0086, which over 14
        // tries averages 0.12 trees.
        if (!wood || roll * 14 >= wood->count) continue;
        const int top = ground.TopAt(x, z);
        // Rolls 0 and 2 take the first kind, 1 and 3 the second, 4 the third and 5 the fourth.
        const TreeKind type = wood->kinds[size_t(kind < 4 ? kind & 1 : kind - 2)];
        // Lets swamp oaks stand just below sea level; other trees need a top above it.
        const bool isWet = type == TreeKind::SwampOak && top == SeaLevel - 1;
        if ((top <= SeaLevel && !isWet) || top > 104 || ground.SteepAt(x, z) > 9 || ground.isBuilt[size_t(z + 16 * x)])
            continue;
        bool isFree = true;
        for (const Lake& lake : ground.lakes) isFree = isFree && !lake.Covers(x, z, 1);
        const bool isWide = type == TreeKind::GiantJungle || type == TreeKind::GiantSpruce ||
                            type == TreeKind::DarkOak || type == TreeKind::BigOak;
        for (const Tree& tree : plot.trees) {
            const int dx = tree.x - ground.x - x, dz = tree.z - ground.z - z;
            // Squared distances: 4 blocks for wide trees, 2 for bushes, 3 for others. An oak 2 and
            // 2 away gives 8 and is refused. Only this column's trees are compared, and only the
            // new tree's kind sets the distance.
            isFree = isFree && dx * dx + dz * dz >= (isWide ? 16 : type == TreeKind::Bush ? 4 : 9);
        }
        if (isFree) plot.trees.push_back({ground.x + x, top + 1, ground.z + z, type, seed});
    }
}

Vector2i World::SpawnPlace() {
    auto isGood = [&](int x, int z) {
        // Asks the landscape alone, which spares making a plot for places that fail anyway.
        const Site site = Land.SiteAt(x, z);
        constexpr BiomeId Mild[] = {plains, mutated_plains, Forest, mutated_forest, birch_forest, Taiga, Savanna};
        const bool isMild = std::find(std::begin(Mild), std::end(Mild), site.biome) != std::end(Mild);
        return isMild && site.river < 0.05f && site.height > SeaLevel + 2 && site.height < 80;
    };
    // Rings of wider and wider squares around the world's middle.
    constexpr int Step = 48, Farthest = 200;
    // Only the rim of each square is visited: the outer rows step by 1, the others jump from one
    // end to the other. Ring 2 has 5 + 2 + 2 + 2 + 5 = 16 places.
    if (!IsFlat)
        for (int ring = 0; ring < Farthest; ring++)
            for (int i = -ring; i <= ring; i++)
                for (int k = -ring; k <= ring; k += std::abs(i) == ring ? 1 : 2 * ring) {
                    const int x = Step * i, z = Step * k;
                    if (!isGood(x, z) || !isGood(x + 16, z + 16) || !isGood(x - 16, z - 16)) continue;
                    // Step is a multiple of 16, so the place is itself the corner of its column.
                    // The plot shows what the site can't: lakes and the final top.
                    const auto plot = PlotAt(x & ~15, z & ~15);
                    bool isDry = true;
                    for (const Lake& lake : plot->ground.lakes) isDry = isDry && !lake.Covers(x & 15, z & 15, 1);
                    if (isDry && plot->ground.TopAt(x & 15, z & 15) > SeaLevel) return {x, z};
                }
    // For flat worlds, and when no ring has a good place.
    return {8, 8};
}

std::optional<Vector2i> World::NearestVillage(Vector2i from, int radius) const {
    if (!Chosen.UseVillages || radius < 0) return std::nullopt;
    const std::optional<Vector2i> centre = _villages.Nearest(from, radius);
    // Rounds down to the column's corner, also below zero: 37 becomes 32 and -5 becomes -16.
    return centre ? std::optional(Vector2i(centre->x & ~15, centre->z & ~15)) : std::nullopt;
}

float World::TemperatureAt(Vector3i position) const {
    const Site site = Land.SiteAt(position.x, position.z);
    // It rains in every jungle, however warm.
    const bool isJungle = site.biome == jungle || site.biome == jungle_hills || site.biome == jungle_edge;
    const float climate = isJungle ? std::min(site.temperature, DryFrom - 0.01f) : site.temperature;
    // Cools by 0.002 for each block above 80, so height 130 is 0.1 colder; lower down height makes
    // no difference.
    return climate - 0.002f * float(std::max(position.y - 80, 0));
}

BiomeId World::Fill(nChunk& record) {
    *record._hasVillage = 0;
    if (record.Dimension == 1)
        _nether.Fill(record);
    else
        FillUpper(record);
    std::array<int, 256> counts{};
    uint8_t most = record.Biomes[0];
    // Counts and compares in one pass. On a tie the biome that reached the count first stays.
    for (int i = 0; i < 256; i++)
        if (++counts[record.Biomes[i]] > counts[most]) most = record.Biomes[i];
    return BiomeId(most);
}

void World::FillUpper(nChunk& record) {
    Canvas canvas(record);
    // Held for the whole call, since `ground` points into it and the cache may give its slot to
    // another plot meanwhile.
    const std::shared_ptr<const Plot> plot = PlotAt(canvas.x, canvas.z);
    const Ground& ground = plot->ground;
    LaySoil(canvas, ground, Seed, IsFlat);

    const auto wilds = WildsAt(canvas.x, canvas.z);
    if (wilds) {
        wilds->mine.Draw(canvas);
        AddDungeon(canvas, ground, Seed);
    }

    // Always in the same order across the world, so that it doesn't matter which column is drawn.
    for (int dx = -16; dx <= 16; dx += 16)
        for (int dz = -16; dz <= 16; dz += 16) {
            // Neighbours' trees are drawn too, because crowns reach over the border. A tree
            // reaching further than 16 blocks could be cut off.
            const std::shared_ptr<const Plot> near = PlotAt(canvas.x + dx, canvas.z + dz);
            for (const Tree& tree : near->trees) tree.Draw(canvas);
        }
    if (wilds)
        for (const Landmark& mark : wilds->landmarks) mark.Draw(canvas);
    // The square may have a village that doesn't come near this column; the flag is set only where
    // it is drawn.
    if (const auto village = VillageAt(canvas.x, canvas.z); village && village->Touches(canvas)) {
        village->Draw(canvas, ground);
        *record._hasVillage = 1;
    }
    if (Chosen.UseDecorations) PlantSurface(canvas, ground, Seed);
    if (!IsFlat) CoverWithSnow(canvas, ground, Seed);
    canvas.Settle();
    // Must be done before returning, as Fill counts these to find the most frequent biome.
    for (size_t i = 0; i < 256; i++) record.Biomes[i] = uint8_t(ground.biomes[i]);
}

}  // namespace Vantor::NativePlugin::Terrain
