/*
 * Builds effect objects from a type, a level and optional times. GetPotion searches the table of
 * lasting kinds first, which leads to MakeLasting, and sends the rest through a switch for instant
 * effects, hunger and absorption. For effects that last, times that aren't positive are replaced
 * by the kind's before the object is made. Restore and GetFood both go through GetPotion, one with
 * stored values, the other with rows of the food table.
 */
#include "items/PotionSet.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>

#include "frame/DebugVantor.h"
#include "frame/RandomManager.h"
#include "items/potions/PotionKinds.h"
#include "shared/util/EnumNames.h"

namespace Vantor::Cubora {

namespace {

constexpr int64_t ArrowDurationDivisor = 8;
// Stands in LastingPotion::ticks for a form that the kind lacks, such as level 0 of Haste.
constexpr int64_t NoSuchLevel = -1;

// The arrays ticks and paces share one index, the form. An entry left out is 0: for a pace that
// means no pulses, and for ticks it is out of reach, as the kinds with two times take any level.
struct LastingPotion {
    PotionType type;
    std::array<int64_t, 3> ticks;  // plain, long and strong
    // Without a strong form, every level but 0 is the long one.
    bool takesAnyLevel = false;
    // Where this is false, MakeLasting clears the caller's status flag.
    bool canBeStatus = true;
    std::array<PeriodicPotion::Pace, 3> paces{};  // of those that work in pulses
};

// clang-format off
constexpr LastingPotion LastingPotions[] = {
    {.type = PotionType::Regeneration,   .ticks = {900, 2400, 450},   .paces = {{{50, 18}, {50, 48}, {25, 18}}}},
    {.type = PotionType::Poison,         .ticks = {900, 2400, 450},   .canBeStatus = false, .paces = {{{25, 36}, {25, 96}, {25, 38}}}},
    {.type = PotionType::Decay,          .ticks = {800, 800},         .takesAnyLevel = true, .canBeStatus = false, .paces = {{{20, 40}, {20, 40}}}},
    {.type = PotionType::Swiftness,      .ticks = {3600, 9600, 1800}},
    {.type = PotionType::Strength,       .ticks = {3600, 9600, 1800}},
    {.type = PotionType::Leaping,        .ticks = {3600, 9600, 1800}},
    {.type = PotionType::Haste,          .ticks = {NoSuchLevel, 140, 140}},
    {.type = PotionType::Slowness,       .ticks = {1800, 4800},       .takesAnyLevel = true, .canBeStatus = false},
    {.type = PotionType::Weakness,       .ticks = {2700, 7200},       .takesAnyLevel = true, .canBeStatus = false},
    {.type = PotionType::FireResistance, .ticks = {3600, 9600},       .takesAnyLevel = true},
    {.type = PotionType::NightVision,    .ticks = {3600, 9600},       .takesAnyLevel = true},
    {.type = PotionType::Invisibility,   .ticks = {3600, 9600},       .takesAnyLevel = true},
    {.type = PotionType::WaterBreathing, .ticks = {3600, 9600},       .takesAnyLevel = true},
};

// One possible effect of a food. A food with several effects has several rows, and GetFood decides
// on each by itself.
struct FoodEffect {
    ItemId food;
    float chance;
    PotionType type;
    int level;
    int64_t ticks = 0;  // 0: those of the kind
};

constexpr FoodEffect FoodEffects[] = {
    {ItemId::Raw_Chicken,      0.3f, PotionType::Hunger,       int(ExhaustionType::FoodPoisoning)},
    {ItemId::Rotten_Flesh,     0.8f, PotionType::Hunger,       int(ExhaustionType::FoodPoisoning)},
    {ItemId::Golden_Apple,     1,    PotionType::Regeneration, 2, 100},
    {ItemId::Golden_Apple,     1,    PotionType::Absorption,   2, 2400},
    {ItemId::Spider_Eye,       1,    PotionType::Poison,       0, 80},
    {ItemId::Poisonous_Potato, 0.6f, PotionType::Poison,       0, 80},
    {ItemId::Pufferfish,       1,    PotionType::Poison,       2, 1200},
    {ItemId::Pufferfish,       1,    PotionType::Hunger,       int(ExhaustionType::FoodPoisoningFromPufferfish)},
};
// clang-format on

// The times that weren't given are the kind's.
Potion::Dose WithUsualTicks(Potion::Dose dose, int64_t ticks) {
    // Each time is filled in on its own, so a given duration stays even if fullDuration has to
    // come from the kind.
    if (dose.duration <= 0) dose.duration = ticks;
    if (dose.fullDuration <= 0) dose.fullDuration = ticks;
    return dose;
}

std::shared_ptr<Potion> MakeLasting(const LastingPotion& kind, Potion::Dose dose, bool isArrow) {
    // Kinds without a strong form fold their levels into two: Slowness at level 2 has form 1 and
    // lasts 4800 ticks. For the others the level is the index, and a negative one becomes a huge
    // number, which the check below turns away before the arrays are read.
    const size_t form = kind.takesAnyLevel ? dose.level != 0 : static_cast<size_t>(dose.level);
    if (form >= kind.ticks.size() || kind.ticks[form] == NoSuchLevel)
        throw std::out_of_range(fmt::format("{} has no level {}", ToString(kind.type), dose.level));
    // An arrow shortens the usual time, not one that the caller gave. Swiftness at level 0 drops
    // from 3600 to 450 ticks, and Regeneration from 900 to 112, as the division is of integers.
    // Haste keeps its 140.
    dose =
        WithUsualTicks(dose, kind.ticks[form] / (isArrow && kind.type != PotionType::Haste ? ArrowDurationDivisor : 1));
    dose.isStatusEffect &= kind.canBeStatus;
    // The pace goes by the form, even where the caller gave another duration.
    if (kind.paces[form].interval) return std::make_shared<PeriodicPotion>(dose, kind.paces[form]);
    return std::make_shared<DurablePotion>(dose);
}

// The level is an ExhaustionType here and decides the usual time: 600 ticks, or 300 for
// pufferfish.
std::shared_ptr<Potion> MakeHunger(Potion::Dose dose) {
    dose.isStatusEffect = false;
    switch (ExhaustionType(dose.level)) {
        case ExhaustionType::HungerStatusEffect:
        case ExhaustionType::FoodPoisoning: return std::make_shared<FoodHunger>(WithUsualTicks(dose, 600));
        case ExhaustionType::FoodPoisoningFromPufferfish:
            return std::make_shared<FoodHunger>(WithUsualTicks(dose, 300));
        default: throw std::out_of_range(fmt::format("exType {} is no kind of hunger", dose.level));
    }
}

}  // namespace

std::shared_ptr<Potion> PotionSet::GetPotion(PotionType type, int level, bool isArrow, int64_t duration,
                                             int64_t fullDuration, bool isStatusEffect) {
    const Potion::Dose dose{type, level, duration, fullDuration, isStatusEffect};
    if (const auto* kind = std::ranges::find(LastingPotions, type, &LastingPotion::type);
        kind != std::end(LastingPotions))
        return MakeLasting(*kind, dose, isArrow);
    // Leaves the times at 0 and the status flag off, whatever the caller passed. Harm is negative
    // healing.
    auto instant = [&](int healing) { return std::make_shared<PotionInstant>(Potion::Dose{type, level}, healing); };
    switch (type) {
        case PotionType::Healing: return instant(level ? 8 : 4);
        case PotionType::Harming: return instant(level ? -12 : -6);
        case PotionType::Akward:
        case PotionType::Thick:
        case PotionType::Mundane:
        case PotionType::Experience: return instant(0);
        case PotionType::Hunger: return MakeHunger(dose);
        // There is no usual time: if none is given the duration stays 0, at which Potion::Tick
        // does nothing.
        case PotionType::Absorption: return std::make_shared<Absorption>(WithUsualTicks(dose, 0));
        default: return nullptr;
    }
}

std::shared_ptr<Potion> PotionSet::Restore(const PotionData& data) {
    // GetPotion would take 0 as a request for the usual time and start a finished effect afresh,
    // so such data is dropped first.
    if (data.Duration <= 0) return nullptr;
    try {
        return GetPotion(data.PotionType, data.Lvl, false, data.Duration, data.FullDuration);
    } catch (const std::out_of_range& error) {
        DebugVantor::LogWarning(fmt::format("A stored effect is left out: {}", error.what()));
        return nullptr;
    }
}

std::vector<std::shared_ptr<Potion>> PotionSet::GetFood(ItemId itemId) {
    std::vector<std::shared_ptr<Potion>> potions;
    for (const FoodEffect& effect : FoodEffects) {
        // A certain effect draws no random number. Golden_Apple gives both of its effects each
        // time, while Rotten_Flesh gives hunger when the number is at most 0.8.
        if (effect.food == itemId && (effect.chance == 1 || RandomManager::NextFloat() <= effect.chance))
            potions.push_back(GetPotion(effect.type, effect.level, false, effect.ticks, effect.ticks));
    }
    return potions;
}

}  // namespace Vantor::Cubora
