/*
 * Answers which entity kinds may spawn for one mob type, given the biome, dimension, difficulty
 * and generator. GetPossibleSpawns chooses candidates by mob type: animals and monsters are
 * gathered by a helper each, while the other types have fixed lists. Whatever was gathered then
 * passes a last filter for allowed kinds. The calls share nothing but a constant table of
 * habitats, so the result rests on the arguments and on SpawnManagerExtentions.
 */
#include "entities/ai/spawning/PossibleSpawns.h"

#include <algorithm>
#include <functional>
#include "shared/types/DimensionType.h"

namespace Vantor::Cubora {

namespace {

using KindList = std::vector<EntityId>;

// One row of the table: biomes that share the same list of extra animals. The table is a
// function-local static, built on the first call and kept from then on, so a pointer to a row's
// kinds stays valid after WildlifeOf returns.
struct Habitat {
    std::vector<BiomeId> biomes;
    KindList kinds;
};

// Beside those that live everywhere; null where no animals live.
const KindList* WildlifeOf(BiomeId biome) {
    using enum BiomeId;
    using enum EntityId;
    // clang-format off
    static const Habitat Habitats[] = {
        {{Tundra, Swamp, ocean, extreme_hills, frozen_ocean, deep_ocean, redwood_taiga, redwood_taiga_hills,
          mutated_swampland},                                                  {}},
        {{Savanna},                                                            {Lion, Ocelot, Horse}},
        {{RainForest, Forest, birch_forest, birch_forest_hills, roofed_forest, mutated_birch_forest,
          mutated_birch_forest_hills},                                         {GrizzlyBear, Wolf}},
        {{plains},                                                             {Rabbit, GrizzlyBear, Horse}},
        {{ice_flats},                                                          {PolarBear, Rabbit}},
        {{ice_mountains},                                                      {PolarBear, Horse}},
        {{beaches},                                                            {Horse, Scorpion}},
        {{desert_hills},                                                       {Horse, Scorpion, Lion, Rabbit}},
        {{Desert},                                                             {Scorpion, Lion, Rabbit}},
        {{GrassDesert, HotGrassDesert},                                        {Lion, Rabbit}},
        {{forest_hills},                                                       {Wolf, GrizzlyBear}},
        {{smaller_extreme_hills, stone_beach, extreme_hills_with_trees, mutated_roofed_forest}, {GrizzlyBear}},
        {{jungle, jungle_hills, jungle_edge, mutated_jungle, mutated_jungle_edge}, {Ocelot, Lion}},
        {{savanna_rock},                                                       {Lion}},
        {{taiga_cold, taiga_cold_hills},                                       {PolarBear, Wolf, Rabbit}},
        {{Taiga, taiga_hills},                                                 {Wolf, Rabbit}},
        {{mutated_forest, mutated_taiga, mutated_redwood_taiga, mutated_redwood_taiga_hills}, {Rabbit}},
        {{mesa, mesa_rock, mesa_clear_rock, mutated_desert, mutated_mesa, mutated_mesa_rock,
          mutated_mesa_clear_rock},                                            {Lion, Scorpion, Rabbit}},
        {{mutated_plains, mutated_extreme_hills_with_trees},                   {Horse, GrizzlyBear}},
        {{mutated_ice_flats},                                                  {Rabbit, PolarBear}},
        {{frozen_river, cold_beach},                                           {PolarBear}},
        {{mutated_taiga_cold},                                                 {PolarBear, Rabbit, Wolf}},
        {{mutated_savanna, mutated_savanna_rock},                              {Horse, Lion}},
    };
    // clang-format on
    for (const Habitat& habitat : Habitats)
        if (std::ranges::count(habitat.biomes, biome)) return &habitat.kinds;
    // Only a biome found in no row gets here. That differs from a biome in the first row, whose
    // list is empty but whose pointer isn't null, so it still gets the common animals.
    return nullptr;
}

// Gathers candidates for both animal mob types at once and sorts out the wrong type at the end.
// Savanna in the Upper dimension starts with the seven common kinds, gains Lion, Ocelot and Horse,
// then IronGolem: eleven before the filter.
KindList PossibleAnimals(bool isNewGenerator, MobType mobType, BiomeId biome, DimensionType dimension) {
    using enum EntityId;
    const KindList* wildlife = WildlifeOf(biome);
    KindList kinds;
    // With the new generator a biome without a row stays empty here; with the old one it gets the
    // common kinds all the same.
    if (wildlife || !isNewGenerator) kinds = {Chicken, Cow, Pig, Sheep, Bird, Eagle, CursedFrank};
    if (wildlife) kinds.insert(kinds.end(), wildlife->begin(), wildlife->end());
    // Doesn't depend on wildlife, so the golem is a candidate even where the list is still empty.
    if (dimension == DimensionType::Upper) kinds.push_back(IronGolem);
    // The lists above mix mob types, so this keeps an Animal request from returning kinds of type
    // AggressiveAnimal, and the other way round.
    std::erase_if(kinds, [=](EntityId id) { return SpawnManagerExtentions::GetMobType(id) != mobType; });
    return kinds;
}

KindList PossibleMonsters(LevelDifficulty difficulty, BiomeId biome, DimensionType dimension) {
    using enum BiomeId;
    using enum EntityId;
    // Neither swamp biome is among these, so the two assignments below can't overwrite each other.
    constexpr BiomeId Snowy[] = {ice_flats,        ice_mountains,     cold_beach,        taiga_cold,
                                 taiga_cold_hills, mutated_ice_flats, mutated_taiga_cold};
    KindList kinds;
    // The Nether has its own list whatever the biome; any other dimension value takes the biome
    // branch.
    if (dimension == DimensionType::Nether) {
        kinds = {Mummy, BlackSkeleton, Mantis, Ghast};
    } else {
        if (biome == Swamp || biome == mutated_swampland) kinds = {Witch, CookieAngry};
        if (std::ranges::count(Snowy, biome)) kinds = {CookieAngry};
        // Appends, so the biome's special kinds stay in front. A swamp on Hard ends with 2 + 7
        // kinds, then Enderman and Skeleton: eleven.
        kinds.insert(kinds.end(), {Zombie, Spider, Creeper, Slime, Ghost, PumpkinJack, Creebez});
    }
    if (difficulty == LevelDifficulty::Hard) kinds.push_back(Enderman);
    kinds.push_back(Skeleton);
    return kinds;
}

}  // namespace

std::vector<EntityId> GetPossibleSpawns(bool isNewGenerator, LevelDifficulty difficulty, MobType mobType,
                                        BiomeId biomeId, int16_t dimType) {
    using enum EntityId;
    // Comes before the switch, so PossibleMonsters is never asked on Peaceful. Animals, traders
    // and peaceful fish aren't affected.
    if (difficulty == LevelDifficulty::Peaceful && (mobType == MobType::Hostile || mobType == MobType::AggressiveFish))
        return {};
    KindList kinds;
    switch (mobType) {
        case MobType::None: break;
        case MobType::Hostile: kinds = PossibleMonsters(difficulty, biomeId, DimensionType(dimType)); break;
        case MobType::Animal:
        case MobType::AggressiveAnimal:
            kinds = PossibleAnimals(isNewGenerator, mobType, biomeId, DimensionType(dimType));
            break;
        // The label is a MobType, while the bare name in the braces is the EntityId of the same
        // name, brought in by the using enum above.
        case MobType::PeacefulFish: kinds = {PeacefulFish}; break;
        case MobType::AggressiveFish: kinds = {AggressiveFish}; break;
        case MobType::CookieGood: kinds = {CookieGood}; break;
        case MobType::Trader:
            kinds = {Farmer, Fisherman, Shepherd,    Fletcher,  Librarian, Cartographer,
                     Cleric, Armorer,   WeaponSmith, ToolSmith, Butcher,   Leatherworker};
            break;
    }
    // Runs on the fixed lists as well, so a kind added to a list above still won't appear unless
    // IsAllowedEntityId accepts it. The result may be empty.
    std::erase_if(kinds, std::not_fn(SpawnManagerExtentions::IsAllowedEntityId));
    return kinds;
}

}  // namespace Vantor::Cubora
