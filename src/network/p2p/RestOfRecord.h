#pragma once
#include <cstdint>
#include <vector>

#include "shared/types/ItemData.h"

namespace Vantor::Orbweave {
class PlayerData;
}

namespace Vantor::Cubora {
using namespace Orbweave;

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
