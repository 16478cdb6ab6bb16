#pragma once
#include <cstdint>
#include <span>
#include <vector>

#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

struct GameData;
class IServiceLocator;

// The bytes of a world's record, as they are stored and sent to guests.
namespace WorldRecord {

constexpr int32_t Version = 10;

// Raises the world's data version to the one written. While a world is played, the clocks are the running ones.
std::vector<uint8_t> Write(GameData& gameData, IServiceLocator& container);

struct Reading {
    bool IsWhole = false;
    bool HasSeed = false;  // without it the world would go on as another one
    int32_t Length = 0;    // of what could be read
};
// Of any version, into a new game data. Damage is logged; the fields before it are filled.
Reading Read(std::span<const uint8_t> bytes, GameData& gameData, IServiceLocator& container);

// Blocks from the middle: the columns around a place at the end of the integers can't be counted.
constexpr int32_t FarthestPlace = 1 << 24;
// For a stored place.
Orbweave::Vector3i InsideWorld(Orbweave::Vector3i place);

}  // namespace WorldRecord

}  // namespace Vantor::Cubora
