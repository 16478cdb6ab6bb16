#pragma once
#include <cstdint>
#include <vector>

#include "network/transport/PlayerState.h"
#include "shared/types/PlayerData.h"

namespace Vantor::Cubora {
using namespace Orbweave;

// Calls `visit` with each single value that travels by itself: with its place in a record, and that in a state. Of the
// rotation one angle does.
template <class Visit>
void ForEachToldValue(Visit visit) {
    using Record = PlayerData;
    using State = RelayPlayerData;
    visit(&Record::SpawnPosition, &State::SpawnPosition);
    visit(&Record::RespawnPosition, &State::RespawnPosition);
    visit(&Record::FoodLevel, &State::FoodLevel);
    visit(&Record::SaturationLevel, &State::SaturationLevel);
    visit(&Record::ExhaustionLevel, &State::ExhaustionLevel);
    visit(&Record::HealthLevel, &State::HealthLevel);
    visit(&Record::ArmorLevel, &State::ArmorLevel);
    visit(&Record::OxygenLevel, &State::OxygenLevel);
    visit(&Record::Absorption, &State::Absorption);
    visit(&Record::TotalExperience, &State::TotalExperience);
    visit(&Record::IsFlying, &State::IsFlying);
    visit(&Record::DimensionType, &State::Dimension);
    visit(&Record::SelectedId, &State::SelectedId);
}

// What the values of a PlayerState have no place for in a player's record: it travels as the last of them. Whatever a
// record gains goes along by itself.
namespace RestOfRecord {

// `stacks` are all that he has, of which the state tells the first ones by themselves.
std::vector<uint8_t> Write(const PlayerData& record, std::vector<ItemData> stacks);
// Takes it over, and returns the stacks: empty ones where the state tells all. Without bytes, or for those of an
// unknown version, nothing changes. Throws for what isn't sound, which changes nothing either.
std::vector<ItemData> Read(const std::vector<uint8_t>& bytes, PlayerData& record);

}  // namespace RestOfRecord

}  // namespace Vantor::Cubora
