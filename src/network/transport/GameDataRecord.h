#pragma once
#include <cstdint>
#include <span>
#include <vector>

namespace Vantor::Cubora {

struct GameDataEvent;

// The one field by which the event travels.
std::vector<uint8_t> WriteGameDataRecord(const GameDataEvent& event);
// Throws FormatError for what is none.
void ReadGameDataRecord(std::span<const uint8_t> record, GameDataEvent& event);

}  // namespace Vantor::Cubora
